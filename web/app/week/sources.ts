// Imported calendar files. Each is a source, so that a whole term can be listed, renewed and taken out as one thing.
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { type CalSource, calSourceOf, type TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { entryOver } from '../day/timetable.ts';

const TEXT_MAX = 80;
const SESSIONS_MAX = 401;

/** The live list. */
export function calSources(): CalSource[] {
  if (!Array.isArray(S.calSources)) S.calSources = [];
  return S.calSources;
}

export const sourceEntries = (id: string): TimetableEntry[] =>
  S.timetable.filter((e) => e.source === 'ics' && calSourceOf(e).id === id);

const newId = () =>
  `ics${Date.now().toString(36)}${Math.floor(Math.random() * 36 ** 4)
    .toString(36)
    .padStart(4, '0')}`;

/**
 * The source that a file is again: it holds at least half of what that one still has ahead. Else a new one. Names say
 * nothing: two calendars can share one.
 */
export function sourceForImport(uids: ReadonlySet<string>): string {
  let best = { id: '', count: 0 };
  for (const { id } of calSources()) {
    const entries = sourceEntries(id).filter((e) => !entryOver(e));
    const events = new Set(entries.map((e) => e.uid || e.id));
    const count = [...events].filter((event) => uids.has(event)).length;
    if (count > best.count && 2 * count >= events.size) best = { id, count };
  }
  return best.id || newId();
}

const label = (text: string | null): string | null => text?.trim().slice(0, TEXT_MAX).trim() || null;

/** Written at every import, with what it brought. The caller saves. */
export function noteSource(
  id: string,
  name: string | null,
  file: string | null,
  brought: ReadonlySet<string> = new Set(),
): void {
  const sources = calSources();
  for (const source of sources) source.gone = source.gone?.filter((key) => !brought.has(key));
  const row: CalSource = {
    id,
    kind: 'ics',
    name: label(name),
    file: label(file),
    importedAt: Date.now(),
    v: 2,
  };
  const at = sources.findIndex((s) => s.id === id);
  const gone = sources[at]?.gone;
  if (gone?.length) row.gone = gone;
  if (at < 0) sources.push(row);
  else sources[at] = row;
}

/** How many times an entry stands ahead, today included. */
export function sessionsIn(e: TimetableEntry): number {
  const today = todayStr();
  if (e.date) return entryOver(e) ? 0 : 1;
  if (!e.from || !e.until) return 1;
  let count = 0;
  for (let on = e.from; on <= e.until && count < SESSIONS_MAX; on = addDayStr(on, 7))
    if (on >= today && !e.skip?.includes(on)) count++;
  return count;
}

export const sourceCount = (id: string): number =>
  sourceEntries(id).reduce((sum, e) => sum + sessionsIn(e), 0);

export const sourceName = (source: CalSource): string => source.name ?? t('v2.cal.importedUnnamed');
