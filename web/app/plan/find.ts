// Finding something again by a part of its name: tasks, what was finished lately, and what stands fixed on a day.
import { zhmHeld } from '../base/clock.ts';
import { addDayStr, DAY_MS, dayStr, todayStr } from '../base/days.ts';
import { foldText } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { fixedIsDone } from '../day/attended.ts';
import { classesOnDay, keptFree } from '../day/timetable.ts';

const SEARCH_BACK_DAYS = 14;
const SEARCH_AHEAD_DAYS = 120;
const SEARCH_MAX = 60;

export const searchWords = (query: unknown): string[] => foldText(query).split(/\s+/).filter(Boolean);

/** Every word stands somewhere in the fields, in any order, also inside another word. */
function searchHit(words: readonly string[], ...fields: unknown[]): boolean {
  if (!words.length) return false;
  const text = foldText(fields.filter(Boolean).join(' '));
  return words.every((word) => text.includes(word));
}

/** A clock time as "HH:MM"; empty for anything else, such as the edit stamp that shares its field. */
const searchClock = (value: unknown): string =>
  typeof value === 'string' && /^\d{1,2}:\d{2}$/.test(value) ? value.padStart(5, '0') : '';

const clockMin = (clock: string): number => Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3));

export interface FoundRow {
  kind: 'task' | 'done' | 'fixed';
  /** Of something fixed: whether that day of it was done. */
  done?: boolean;
  id: string;
  name: string;
  place: string;
  /** Empty without a day, or without a clock time. */
  day: Day | '';
  at: string;
  end: string;
}

function foundTask(task: TaskRecord): FoundRow {
  const { location, place } = task as TaskRecord & { place?: string };
  const found: FoundRow = {
    kind: 'task',
    id: String(task.id),
    name: task.name,
    place: location || place || '',
    day: '',
    at: '',
    end: '',
  };
  if (task.status === 'done') return { ...found, kind: 'done', day: dayStr(task.doneAt) };
  const at = searchClock(task.at);
  const length = Math.round(task.len ?? 0);
  return {
    ...found,
    day: task.day || task.deadline || '',
    at,
    end: at && length > 0 ? zhmHeld(clockMin(at) + length) : '',
  };
}

/** What comes first, then what was, the latest of it first, then what has no day. */
function inOrder(today: Day): (a: FoundRow, b: FoundRow) => number {
  const band = (r: FoundRow) => (!r.day ? 2 : r.day >= today ? 0 : 1);
  const when = (r: FoundRow) => r.day + (r.at || '99');
  return (a, b) => {
    const [bandA, bandB] = [band(a), band(b)];
    if (bandA !== bandB) return bandA - bandB;
    const [whenA, whenB] = [when(a), when(b)];
    if (whenA !== whenB) return whenA < whenB === (bandA !== 1) ? -1 : 1;
    return a.name.localeCompare(b.name);
  };
}

export function planSearch(query: unknown, today = todayStr()): FoundRow[] {
  const words = searchWords(query);
  if (!words.length) return [];
  const finishedSince = Date.now() - SEARCH_BACK_DAYS * DAY_MS;
  const rows: FoundRow[] = [];
  for (const task of S.tasks) {
    if (task.status === 'done' && !((task.doneAt ?? 0) > finishedSince)) continue;
    const more = task as TaskRecord & { desc?: string; place?: string };
    if (searchHit(words, task.name, task.cat, task.note, more.desc, task.location || more.place))
      rows.push(foundTask(task));
  }
  for (let n = -SEARCH_BACK_DAYS; n <= SEARCH_AHEAD_DAYS && rows.length < 3 * SEARCH_MAX; n++) {
    const day = addDayStr(today, n);
    for (const e of classesOnDay(day)) {
      if (keptFree(e) || !searchHit(words, e.name, e.location)) continue;
      const end = e.assumed ? '' : searchClock(e.end);
      const place = e.location ?? '';
      rows.push({
        kind: 'fixed',
        done: fixedIsDone(e, day),
        id: String(e.id),
        name: e.name,
        place,
        day,
        at: searchClock(e.start),
        end,
      });
    }
  }
  return rows.sort(inOrder(today)).slice(0, SEARCH_MAX);
}
