// Dated work from a typed sentence, by the engine that plans in Tolvek.
import { inDanger, listen } from './danger.ts';
import { EngineTrouble, type Item, moment, readText } from './engine.ts';

const MOST_CLAUSES = 8;
const MOST_ROWS = 12;

export interface Row {
  name: string;
  /** The day it stands on, the day it is due, or the weekday it comes back on. */
  day?: string;
  due?: string;
  weekday?: number;
  at?: string;
  minutes?: number;
}

const minutesOf = (at: string): number => {
  const [hours = 0, minutes = 0] = at.split(':').map(Number);
  return hours * 60 + minutes;
};

/** What is shown of each thing that was said: first what is fixed in the week, then its work. */
const shownOf = ({ entries, tasks }: Item): Row[] => [
  ...entries.map(
    ({ name, date, weekday, start, end }): Row => ({
      name,
      ...(date ? { day: date } : { weekday }),
      at: start,
      minutes: Math.max(0, minutesOf(end) - minutesOf(start)),
    }),
  ),
  ...tasks.map(({ name, day, deadline, at, minutes }): Row => ({ name, day, due: deadline, at, minutes })),
];

/** Of long work the first pieces are enough: nothing that was said is missing for it. */
export function rowsOf(items: readonly Item[]): Row[] {
  const all = items.flatMap((item) => shownOf(item).map((row, piece) => ({ row, piece })));
  const shown = new Set([...all].sort((a, b) => a.piece - b.piece).slice(0, MOST_ROWS));
  return all.filter((each) => shown.has(each)).map(({ row }) => row);
}

const DAY = /^\d{4}-\d\d-\d\d$/;

function written({ day = '', due = '', weekday, at, minutes }: Row, words: DOMStringMap): string {
  const locale = document.documentElement.lang === 'en' ? 'en-GB' : document.documentElement.lang;
  const dated = (value: string) =>
    new Date(`${value}T12:00:00Z`).toLocaleDateString(locale, {
      weekday: 'short',
      day: 'numeric',
      month: 'short',
      timeZone: 'UTC',
    });
  const parts: string[] = [];
  if (DAY.test(day)) parts.push(dated(day));
  else if (DAY.test(due)) parts.push((words['due'] ?? '').replace('{day}', dated(due)));
  else if (weekday !== undefined && weekday >= 0 && weekday < 7) {
    // 4 January 1970 was a Sunday.
    const name = new Date(Date.UTC(1970, 0, 4 + weekday)).toLocaleDateString(locale, {
      weekday: 'long',
      timeZone: 'UTC',
    });
    parts.push((words['every'] ?? '').replace('{day}', name));
  }
  if (at) parts.push(at);
  if (minutes) parts.push(new Intl.NumberFormat(locale, { style: 'unit', unit: 'minute' }).format(minutes));
  return parts.join(' · ');
}

export function startPlan(card: HTMLElement): void {
  const part = <T extends HTMLElement>(selector: string) => card.querySelector(selector) as T;
  const box = part<HTMLTextAreaElement>('textarea');
  const go = part<HTMLButtonElement>('form button');
  const status = part('[role="status"]');
  const list = part('.planned');
  const danger = part('.danger');
  const form = part('form');
  const label = go.textContent;
  let busy = false;

  const ready = () => {
    go.disabled = !busy && !box.value.trim();
  };
  const answer = (name: string, rows: readonly Row[] = []) => {
    status.textContent = status.dataset[name] ?? '';
    // What people type and what the engine answers is text, whatever it looks like.
    list.replaceChildren(
      ...rows.map((row) => {
        const item = document.createElement('li');
        const name = document.createElement('b');
        const when = document.createElement('span');
        name.textContent = row.name;
        when.textContent = written(row, list.dataset);
        item.append(name, when);
        return item;
      }),
    );
    list.hidden = !rows.length;
  };
  const plan = async (said: string) => {
    try {
      danger.hidden = !(await inDanger(said, form));
      if (!danger.hidden) {
        danger.focus();
        return;
      }
    } catch {
      answer('away');
      return;
    }
    try {
      const rows = rowsOf(await readText(said, moment(), MOST_CLAUSES));
      answer(rows.length ? 'done' : 'nothing', rows);
    } catch (error) {
      const why = error instanceof EngineTrouble ? error.why : 'failed';
      answer(why === 'closed' ? 'failed' : why);
    }
  };

  box.addEventListener('input', ready);
  box.addEventListener('focus', () => void listen(form).catch(() => {}), { once: true });
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    const said = box.value.trim().slice(0, box.maxLength);
    if (busy || !said) return;
    answer('');
    danger.hidden = true;
    busy = true;
    go.ariaDisabled = 'true';
    go.textContent = go.dataset['busy'] ?? '';
    void plan(said).then(() => {
      busy = false;
      go.ariaDisabled = null;
      go.textContent = label;
      ready();
    });
  });
  // A browser may have kept the text over a reload.
  ready();
}
