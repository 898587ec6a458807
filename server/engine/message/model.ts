// The answer of a language model. The model points at words; the engine reads them. What it adds of its own is left
// out, and said so.

import { KINDS } from '../constants.ts';
import { clockMinute, dayNumber } from '../days.ts';
import { type Moment, momentOf, readClause } from '../intent/interpret.ts';
import { numberAt } from '../intent/line.ts';
import { clean, tokens } from '../intent/tokens.ts';
import { MONTHS } from '../intent/words.en.ts';
import type { Intent, Issue, Item, Kind, Message, Op } from '../types.ts';
import { type Loose, records, text } from '../values.ts';
import { changesOf } from './changes.ts';
import { listOf } from './lists.ts';
import { copied, isRecord } from './records.ts';

const MOST = 24;

export function fromModel(
  reply: unknown,
  given: unknown,
  context: unknown,
  parse: unknown,
): Message | { crisis: true } {
  if (isRecord(reply) && reply['crisis'] === true) return { crisis: true };
  const whole = clean(given);
  const m = momentOf(context);
  const items: Item[] = [];
  const issues: Issue[] = [];
  for (const said of isRecord(reply) ? records(reply['items']).slice(0, MOST) : []) {
    const quote = quoteIn(whole, text(said['quote']));
    if (!quote) continue;
    const ref = `i${items.length + 1}`;
    const item = changeOf(said, quote, ref, m, issues) ?? workOf(said, quote, ref, m, issues);
    if (item) items.push(item);
  }
  if (!items.length) return copied(parse);
  return { v: 1, text: whole, items, issues, coverage: { needsModel: false, reasons: [] } };
}

/** The words of the text a quote stands for; links reach the model as placeholders. */
function quoteIn(text: string, quote: string): string {
  const plain = (s: string): string =>
    s
      .toLowerCase()
      .replace(/(?:https?:\/\/|www\.)\S+|\b(?:link|tel|mail|code)_\d+\b|<[^>]{0,40}>/g, '~')
      .replace(/[\s.,;:!?"']+/g, ' ')
      .trim();
  const wanted = plain(clean(quote));
  if (!wanted || !` ${plain(text)} `.includes(` ${wanted} `)) return '';
  // The text's own spelling, where it can be found as it stands.
  const at = text.toLowerCase().indexOf(clean(quote).toLowerCase());
  if (at >= 0) return text.slice(at, at + clean(quote).length);
  return clean(quote).replace(/\b(?:LINK|TEL|MAIL|CODE)_\d+\b/g, ' ');
}

/** Whether the quote spells out a number, a day or a time in words the finders did not read. */
function spelled(quote: string, value: string): boolean {
  const t = tokens(quote);
  const wanted = value
    .split(/[-:]/)
    .map(Number)
    .filter((n) => n > 0);
  const said = t.flatMap((x, i) => [
    numberAt(t, i)?.n,
    MONTHS.get(x.w),
    x.kind === 'ordinal' ? x.n : undefined,
  ]);
  return wanted.some((n) => said.includes(n) || (n > 12 && said.includes(n - 12)));
}

function workOf(said: Loose, quote: string, ref: string, m: Moment, issues: Issue[]): Item | null {
  const reading = readClause(quote, m);
  const title = titleIn(text(said['title'], 60), quote);
  if (!reading && !title) return null;
  const intent: Intent = reading?.intent ?? { kind: 'task', title, cat: 'Other', priority: 2, source: quote };
  const kind = text(said['what'], 40) as Kind;
  // What the words say about when and how often settles the kind more often than not.
  const free = intent.kind === 'task' || intent.kind === 'project' || intent.kind === 'backlog';
  if (KINDS.includes(kind) && free && /^(?:task|project|outcome|learning|backlog|waiting|event)$/.test(kind))
    if (kind !== 'event' || intent.startDate) intent.kind = kind;
  if (title) {
    intent.title = title;
    delete intent.note;
  }
  const note = (code: string, field: string, provided: string): void => {
    issues.push({ code, ref, field, severity: 'note', provided });
  };
  const compare = (
    field: string,
    value: unknown,
    own: string | undefined,
    valid: boolean,
    set: (v: string) => void,
  ): void => {
    if (typeof value !== 'string' || !valid || value === own) return;
    if (own !== undefined) note('overridden', field, value);
    else if (spelled(quote, value)) {
      set(value);
      note('modelOnly', field, value);
    } else note('invented', field, value);
  };
  const day = said['day'];
  compare(
    'date',
    day,
    intent.startDate ?? (intent.deadline ? '' : undefined),
    dayNumber(day) !== null,
    (v) => {
      intent.startDate = v;
      intent.onDay = true;
      if (intent.kind === 'event') intent.deadline = v;
    },
  );
  const start = said['at'];
  compare(
    'start',
    start,
    intent.at ?? intent.dueAt?.slice(11),
    clockMinute(start) !== null && start !== '24:00',
    (v) => {
      intent.at = v;
    },
  );
  const due = said['due'];
  compare('deadline', due, intent.deadline ?? intent.endDate, dayNumber(due) !== null, (v) => {
    intent.deadline = v;
  });
  const item: Item = { ref, evidence: { text: quote }, copies: 1, intent };
  if (intent.kind === 'task' || intent.kind === 'project') {
    const listed = reading ? listOf(reading.title, reading.title.whole) : {};
    if (listed.list) item.list = listed.list;
    if (listed.checklist) item.checklist = listed.checklist;
  }
  if (reading?.facts.afterFixed) item.afterFixed = reading.facts.afterFixed;
  return item;
}

/** A title counts when it is made of words of the quote. */
function titleIn(title: string, quote: string): string {
  const known = new Set(tokens(quote).map((x) => x.raw.toLowerCase()));
  const said = tokens(clean(title));
  const words = said.filter((x) => /[\p{L}\p{N}]/u.test(x.raw));
  if (!words.length || !words.every((x) => known.has(x.raw.toLowerCase()) || known.has(x.w))) return '';
  const text = clean(title);
  return text.charAt(0).toUpperCase() + text.slice(1);
}

const ACTIONS: readonly Op['action'][] = [
  'replan',
  'dayEnd',
  'dayStart',
  'addItems',
  'move',
  'drop',
  'resize',
  'changeDuration',
  'changeDeadline',
  'rename',
  'addLink',
  'removeLink',
];

/** A change: its form is the engine's own reading; the model may name the action and the target. */
function changeOf(said: Loose, quote: string, ref: string, m: Moment, issues: Issue[]): Item | null {
  const action = text(said['op'], 40) || text(said['what'], 40);
  if (!ACTIONS.includes(action as Op['action'])) return null;
  const target = titleIn(text(said['target'], 80), quote) ? text(said['target'], 80) : '';
  const own = changesOf(quote, m)?.find((x) => x.op?.action === action);
  if (own?.op) {
    const op = { ...own.op } as Op;
    if (target && 'target' in op) op.target = target;
    return { ref, evidence: { text: quote }, copies: 1, intent: { title: own.title }, op };
  }
  const reading = readClause(quote, m);
  const f = reading?.intent;
  let op: Op | null = null;
  if (action === 'drop' && target)
    op = { action, target, ...(f?.startDate ? { targetDate: f.startDate } : {}) };
  else if (action === 'move' && target && (f?.startDate || f?.at))
    op = {
      action,
      target,
      ...(f.startDate && f.source !== '' ? { date: f.startDate } : {}),
      ...(f.at ? { start: f.at } : {}),
    };
  else if (action === 'changeDuration' && target && reading?.facts.length)
    op = { action, target, duration: reading.facts.length };
  else if (action === 'changeDeadline' && target && (f?.deadline ?? f?.startDate))
    op = { action, target, deadline: (f?.deadline ?? f?.startDate)! };
  else if (action === 'resize' && target && reading?.facts.length)
    op = { action, target, total: reading.facts.length };
  if (!op) {
    issues.push({ code: 'invented', ref, field: 'op', severity: 'note', provided: action });
    return null;
  }
  return { ref, evidence: { text: quote }, copies: 1, intent: { title: target }, op };
}
