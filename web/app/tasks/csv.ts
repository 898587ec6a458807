// Tasks out of the table that another application exports. Only open ones come across, each once.
import { dayStr, todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { TASK_NAME_MAX } from '../core/records/task.ts';

/**
 * How far down a header is looked for, as some exports put a few lines before it. Blank rows are
 * already gone by then and don't count.
 */
const HEADER_ROWS = 12;
/**
 * Counts tasks that were kept; rows that were passed over take nothing from it.
 */
const MOST = 500;

/** Rows of cells. Quoted cells may hold commas, quotes and line breaks. */
export function importCsvRows(text: string): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  // Sticky, so each match starts where the last one ended. The closing quote is optional: a cell
  // that never closes runs to the end of the text instead of failing. The second group tells what
  // ended the cell, and is empty only at the end of the text.
  const cells = /("(?:[^"]|"")*"?[^,\r\n]*|[^,\r\n]*)(,|\r\n?|\n|$)/gy;
  // A byte order mark would hide the opening quote of the first cell, which would then be split at
  // its commas.
  const source = text.replace(/^\ufeff/, '');
  while (cells.lastIndex <= source.length) {
    const [, cell = '', end = ''] = cells.exec(source) ?? [];
    // The pair is tried before the single quote, so "b, ""c""" becomes b, "c": doubled quotes
    // shrink to one and the enclosing ones vanish.
    row.push(cell.startsWith('"') ? cell.replace(/""|"/g, (q) => (q === '""' ? '"' : '')) : cell);
    if (end === ',') continue;
    if (row.some((c) => c.trim())) rows.push(row);
    row = [];
    // At the end of the text the pattern goes on matching nothing at the same place, so without
    // this the loop wouldn't stop.
    if (!end) break;
  }
  return rows;
}

export type ImportSource = 'jira' | 'outlook' | 'todoist' | 'ticktick' | 'notion';
export interface ImportedTask {
  name: string;
  deadline: Day | null;
}

/**
 * Headers in lower case, the preferred one first: the first that the table has is used.
 */
interface Columns {
  source: ImportSource;
  name: readonly string[];
  date: readonly string[];
  status?: string;
  done?: readonly string[];
  type?: string;
}

const has = (head: readonly string[], ...names: string[]) => names.some((name) => head.includes(name));

/** Which export a header row belongs to. Any table with a column of names is taken for a plain list. */
function columnsOf(head: readonly string[]): Columns | null {
  if (has(head, 'summary') && has(head, 'issue key', 'issue id'))
    return {
      source: 'jira',
      name: ['summary'],
      date: ['due date', 'due'],
      status: 'status',
      done: ['resolution'],
    };
  if (has(head, 'subject') && has(head, 'due date', 'complete', '% complete'))
    return {
      source: 'outlook',
      name: ['subject'],
      date: ['due date', 'start date'],
      status: 'status',
      done: ['complete'],
    };
  if (has(head, 'type') && has(head, 'content'))
    return { source: 'todoist', name: ['content'], date: ['date'], type: 'type' };
  if (has(head, 'title') && has(head, 'list name', 'kind'))
    return { source: 'ticktick', name: ['title'], date: ['due date', 'start date'], status: 'status' };
  // Title and content are also headers of the sources above, so those have to be tried before this
  // list.
  const name = ['name', 'task name', 'title', 'task', 'to-do', 'todo', 'content'];
  if (!has(head, ...name)) return null;
  return {
    source: 'notion',
    name,
    date: ['due', 'due date', 'date', 'deadline', 'due on', 'when'],
    status: 'status',
    done: ['done', 'completed', 'complete', 'checkbox', 'check'],
  };
}

const TICKED = ['yes', 'true', 'x', '1', 'checked', '✓', '✔'];
/** Statuses that mean it is over. */
const OVER: Partial<Record<ImportSource, readonly string[]>> = {
  notion: ['done', 'complete', 'completed', 'finished', 'archived', 'cancelled', 'canceled'],
  jira: ['done', 'closed', 'resolved', "won't do", 'wont do', 'cancelled', 'canceled'],
  outlook: ['completed', 'erledigt', 'terminée', 'completada', 'completata', 'voltooid', 'zakończone'],
};

/**
 * Both words come in lower case. For ticktick any status but 0 or blank is over. For jira the last
 * word is a resolution and not a tick: "fixed" closes an issue even when its status is still "to
 * do".
 */
function isOver(source: ImportSource, status: string, done: string): boolean {
  if (source === 'ticktick') return status !== '' && status !== '0';
  if (OVER[source]?.includes(status)) return true;
  return source === 'jira' ? done !== '' && done !== 'unresolved' : TICKED.includes(done);
}

const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];
const two = (n: string | number | undefined) => String(n).padStart(2, '0');

/** A date as any of these applications writes it. */
export function importDay(cell: string): Day | null {
  const text = cell.trim();
  if (!text) return null;
  // With its offset it is an instant, and the day is the one here.
  const exact = /^(\d{4}-\d{2}-\d{2})[T ](\d{2}:\d{2}(?::\d{2}(?:\.\d+)?)?) ?(Z|[+-]\d{2}:?\d{2})$/i.exec(
    text,
  );
  // The offset gets its colon, +0000 becoming +00:00, which is the form the ISO format asks for.
  // If it still can't be parsed, the spellings below are tried.
  const instant = exact
    ? Date.parse(`${exact[1]}T${exact[2]}${(exact[3] as string).replace(/(\d{2}):?(\d{2})$/, '$1:$2')}`)
    : Number.NaN;
  if (!Number.isNaN(instant)) return dayStr(instant);
  // Has to come after the instant, or 22:00Z would keep its written day where it is already the
  // next. Without an offset the written day counts, whatever the hour.
  const iso = /^\d{4}-\d{2}-\d{2}/.exec(text);
  if (iso) return iso[0];
  const slashed = /^(\d{4})\/(\d{1,2})\/(\d{1,2})/.exec(text);
  if (slashed) return `${slashed[1]}-${two(slashed[2])}-${two(slashed[3])}`;
  // The day comes first here: 12.11.2026 is 2026-11-12.
  const dotted = /^(\d{1,2})\.(\d{1,2})\.(\d{4})/.exec(text);
  if (dotted) return `${dotted[3]}-${two(dotted[2])}-${two(dotted[1])}`;
  const named = /^(\d{1,2})\/([a-z]{3})\/(\d{2,4})/i.exec(text);
  // An unknown month gives -1 and leaves the text to the readers below.
  const month = named ? MONTHS.indexOf((named[2] as string).toLowerCase()) : -1;
  if (named && month >= 0) {
    const year = named[3] as string;
    return `${year.length === 2 ? `20${year}` : year}-${two(month + 1)}-${two(named[1])}`;
  }
  try {
    // The reader is optional. If it is absent, finds no date or throws, the platform's own parser
    // is asked next.
    const [said] = globalThis.TOLVEK_INTENT?.read(text, { today: todayStr() })?.dates ?? [];
    if (said) return said.day;
  } catch {
    // The platform may know it.
  }
  // It gives a date without a year one of its own choosing.
  const at = /\b\d{4}\b/.test(text) ? Date.parse(text) : Number.NaN;
  return Number.isNaN(at) ? null : dayStr(at);
}

export function importRead(text: string): { source: ImportSource | null; tasks: ImportedTask[] } {
  const rows = importCsvRows(text);
  // The first row that looks like a header decides. What stands before it is dropped, and no later
  // row is tried even if no task follows.
  for (const [at, header] of rows.slice(0, HEADER_ROWS).entries()) {
    const head = header.map((cell) => cell.trim().toLowerCase());
    const columns = columnsOf(head);
    if (!columns) continue;
    // A column the table lacks becomes -1; reading a row there gives nothing, which counts as
    // blank.
    const column = (names: readonly string[] = []) =>
      names.map((name) => head.indexOf(name)).find((i) => i >= 0) ?? -1;
    const { source, type } = columns;
    const [name, date, done] = [columns.name, columns.date, columns.done].map(column) as [
      number,
      number,
      number,
    ];
    const status = column(columns.status ? [columns.status] : []);
    const kind = column(type ? [type] : []);
    const tasks: ImportedTask[] = [];
    for (const row of rows.slice(at + 1)) {
      if (tasks.length >= MOST) break;
      const word = (i: number) => (row[i] ?? '').trim().toLowerCase();
      // Line breaks inside a quoted name become single spaces too, before the name is measured and
      // cut.
      const called = (row[name] ?? '').replace(/\s+/g, ' ').trim();
      // Where the source has a type column, sections and notes are passed over, and only rows of
      // type task stay.
      if (!called || (type && word(kind) !== 'task') || isOver(source, word(status), word(done))) continue;
      tasks.push({ name: called.slice(0, TASK_NAME_MAX), deadline: importDay(row[date] ?? '') });
    }
    return { source, tasks };
  }
  return { source: null, tasks: [] };
}
