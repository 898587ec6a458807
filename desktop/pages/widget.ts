// The desktop widget: the running session, or what is next and how the day stands.

import { nowMin, zhm } from '../../web/app/base/clock.ts';
import { todayStr } from '../../web/app/base/days.ts';
import { lengthBy } from '../../web/app/base/length-form.ts';
import type { WidgetSize } from '../../web/lib/plugins.d.ts';
import { type DayRow, dayRows } from '../lib/day.ts';
import { localeOf } from '../lib/strings.ts';
import type { WidgetState } from '../main/program.ts';
import { $, opened, type PageData, wordsIn } from './page.ts';

interface WidgetData extends PageData {
  size: WidgetSize;
  /** What shines through the window. */
  fx: string;
  state: WidgetState;
}

const LEFT_ALONE_MS = 60_000;
const SECOND = 1000;

/**
 * The clock repaints every second, so text that hasn't changed is left alone and its node in the
 * page stays as it is.
 */
const put = (id: string, text: string) => {
  if ($(id).textContent !== text) $(id).textContent = text;
};
const two = (n: number) => String(n).padStart(2, '0');

/** A running clock: "24:59", "1:02:03". */
function clock(ms: number): string {
  // A session that has run past its end shows 0:00, never a negative time. 3,723,000 ms is 3723 s,
  // which gives h 1, m 2, s 3 and so "1:02:03".
  const all = Math.max(0, Math.floor(ms / SECOND));
  const [h, m, s] = [Math.floor(all / 3600), Math.floor(all / 60) % 60, all % 60];
  return h ? `${h}:${two(m)}:${two(s)}` : `${m}:${two(s)}`;
}
const timeOf = (at: number) => {
  const date = new Date(at);
  return zhm(date.getHours() * 60 + date.getMinutes());
};
const span = ({ from, to }: DayRow) => `${zhm(from)}–${zhm(to)}`;

function rowEl(row: DayRow): HTMLElement {
  const line = document.createElement('li');
  line.dataset['kind'] = row.kind;
  line.classList.toggle('on', row.on);
  // A row that is both running and over is marked as running only.
  line.classList.toggle('over', row.over && !row.on);
  line.title = `${span(row)}  ${row.name}`;
  const time = document.createElement('span');
  time.className = 'num';
  time.textContent = zhm(row.from);
  const name = document.createElement('span');
  name.className = 'name';
  name.textContent = row.name;
  line.append(time, document.createElement('i'), name);
  return line;
}

void opened<WidgetData>((data) => {
  // With this start the time since the last scroll is infinite, so the first paint may already
  // scroll the list.
  let scrolledAt = Number.NEGATIVE_INFINITY;
  let drawnMinute = -1;
  // The list as last drawn, in serialised form. The empty string equals no serialised list, so
  // setting it forces a rebuild.
  let listed = '';

  /** Hides what the medium widget has no room for, and says how many. */
  function fitRows(rows: HTMLElement[], word: ReturnType<typeof wordsIn>): void {
    // The line is filled with the full count before measuring, so that any room it takes from the
    // list is already counted.
    put('more', word('wMore', { count: rows.length }));
    const { bottom } = $('day').getBoundingClientRect();
    // All rows are measured before one is hidden, as hiding a row can move those after it. One
    // pixel of tolerance keeps a row whose edge is off by a fraction.
    const gone = rows.filter((row) => row.getBoundingClientRect().bottom > bottom + 1);
    for (const row of gone) row.hidden = true;
    put('more', gone.length ? word('wMore', { count: gone.length }) : '');
  }

  function paintList(rows: DayRow[], word: ReturnType<typeof wordsIn>): void {
    const { size, state } = data;
    const shown = size === 'large' ? rows : rows.filter(({ over }) => !over);
    const { next } = state;
    const none = next
      ? [word('wNext', { name: next.name }), next.when].filter(Boolean).join(' · ')
      : word('wDayEmpty');
    // Everything the list's look depends on. The session counts because it changes the body's
    // class and may so change the room. The text for an empty list counts only while no row is
    // shown.
    const list = JSON.stringify([shown, shown.length ? '' : none, size, data.lang, !!state.session]);
    if (list !== listed) {
      listed = list;
      const lines = shown.map(rowEl);
      const empty = document.createElement('li');
      empty.textContent = none;
      $('day').replaceChildren(...(lines.length ? lines : [empty]));
      if (size === 'medium') fitRows(lines, word);
      else put('more', '');
    }
    // After a turn of the wheel the list stays where the person left it for a minute; only then
    // does it follow the day again.
    if (size !== 'large' || Date.now() - scrolledAt < LEFT_ALONE_MS) return;
    // The running row, else the first that isn't over, else the top. With two rows over and the
    // third running this is 2; with all of them over findIndex gives -1, which becomes 0.
    const at = Math.max(
      0,
      shown.findIndex(({ on }) => on) < 0
        ? shown.findIndex(({ over }) => !over)
        : shown.findIndex(({ on }) => on),
    );
    const row = $('day').children[at] as HTMLElement | undefined;
    if (row) $('day').scrollTop = row.offsetTop - $('day').offsetTop;
  }

  function paint(): void {
    const word = wordsIn(data);
    const { size, fx, state } = data;
    const { session, next } = state;
    const now = Date.now();
    const today = todayStr();
    // A state without a day counts as today's. One from another day, as after midnight, shows no
    // minutes and no lights until a fresh state comes.
    const current = !state.day || state.day === today;
    const minutes = current ? state.minutes : 0;
    const lights = current ? state.lights : 0;
    // Noted before the rows are worked out, so that the timer below compares with the very minute
    // that was drawn.
    drawnMinute = nowMin();
    document.documentElement.lang = data.lang || 'en';
    document.body.className = `${fx || 'flat'} ${size || 'medium'}${session ? ' session' : ''}`;
    put('sail', word('wSail'));
    put('open', word('open'));
    put('add', word('wAdd'));
    put('dayhead', word('wDay'));
    for (const [i, lamp] of [...$('lamps').children].entries()) lamp.classList.toggle('lit', i < lights);

    const rows = dayRows(state.plan, today, drawnMinute);
    const ahead = rows.find(({ over }) => !over);
    const show = (head: string, aside: string, line: string, under: string) => {
      put('head', head);
      put('aside', aside);
      put('line', line);
      put('under', under);
    };
    if (session) {
      const { name, startedAt, endsAt } = session;
      const ends = endsAt ? word('wEnds', { time: timeOf(endsAt) }) : '';
      // With a set end the clock counts down to it; without one it counts up from the start.
      const running = clock(endsAt ? endsAt - now : now - startedAt);
      show(word('wFocus'), ends, running, name || (endsAt ? '' : word('wCounting')));
    } else {
      const date = new Date(now).toLocaleDateString(localeOf(data.lang), {
        weekday: 'short',
        day: 'numeric',
        month: 'short',
      });
      const head = `${word('wToday')} · ${date}`;
      const focused = lengthBy(minutes, wordsIn(data, 'length'));
      if (size === 'large') show(head, '', focused, word('wLights', { n: lights }));
      else if (ahead) show(head, focused, ahead.name, (ahead.on ? `${word('wNow')} · ` : '') + span(ahead));
      else if (next) show(head, focused, next.name, next.when);
      else show(head, focused, focused, word('wNothing'));
    }
    $('line').classList.toggle('num', !!session || size === 'large');
    paintList(rows, word);
  }

  paint();
  // Loaded fonts can change the height of rows, so the list is built and fitted again even though
  // its content is the same.
  void document.fonts.ready.then(() => {
    listed = '';
    paint();
  });
  globalThis.page.onWidget((fresh) => {
    // The functions above read this one object, so it is filled in place. Fields that the fresh
    // data lacks keep their value.
    Object.assign(data, fresh);
    paint();
  });
  // A running session needs each second; otherwise a new minute is the only reason to repaint.
  setInterval(() => {
    if (data.state.session || nowMin() !== drawnMinute) paint();
  }, SECOND);
  $('day').addEventListener('wheel', () => (scrolledAt = Date.now()), { passive: true });
  for (const act of ['open', 'add', 'sail'])
    $(act).addEventListener('click', () => void globalThis.page.act(act));
  addEventListener('dblclick', ({ target }) => {
    if (!(target as HTMLElement).closest('button, ol')) void globalThis.page.act('open');
  });
});
