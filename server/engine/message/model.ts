// The answer of a language model. The model points at words; the engine reads them. What it adds of its own is left
// out, and said so.

import { clockMinute, dayNumber } from '../days.ts';
import { type Moment, momentOf, readClause } from '../intent/interpret.ts';
import { numberAt } from '../intent/line.ts';
import { upper } from '../intent/title.ts';
import { clean, tokens } from '../intent/tokens.ts';
import { MONTHS } from '../intent/words.en.ts';
import type { Intent, Issue, Item, Kind, Message, Op } from '../types.ts';
import { type Loose, oneOf, record, records, text } from '../values.ts';
import { changesOf } from './changes.ts';
import { listOf } from './lists.ts';
import { copied } from './records.ts';

const MOST = 24;

/** Readings that leave the kind open, and the kinds a model may then choose. */
const OPEN: readonly Kind[] = ['task', 'project', 'backlog'];
const CHOICES: readonly Kind[] = [...OPEN, 'outcome', 'learning', 'waiting', 'event'];
const ACTIONS =
  'replan dayEnd dayStart addItems move drop resize changeDuration changeDeadline rename addLink removeLink'.split(
    ' ',
  ) as Op['action'][];

export const fromModel = (
  reply: unknown,
  given: unknown,
  context: unknown,
  parse: unknown,
): Message | { crisis: true } => {
  const answer = record(reply);
  if (answer?.crisis === true) return { crisis: true };
  const whole = clean(given);
  const m = momentOf(context);
  const items: Item[] = [];
  const issues: Issue[] = [];
  for (const said of records(answer?.items, MOST)) {
    const quote = quoteIn(whole, clean(text(said.quote)));
    if (!quote) continue;
    const ref = `i${items.length + 1}`;
    const note = (code: string, field: string, provided: string | number): void => {
      issues.push({ code, ref, field, severity: 'note', provided });
    };
    const read = changeOf(said, quote, m, note) ?? workOf(said, quote, m, note);
    if (read) items.push({ ref, evidence: { text: quote }, copies: 1, ...read });
  }
  if (!items.length) return copied(parse);
  return { v: 1, text: whole, items, issues, coverage: { needsModel: false, reasons: [] } };
};

type Note = (code: string, field: string, provided: string | number) => void;
type Read = Omit<Item, 'ref' | 'evidence' | 'copies'>;

/** The words of the text a quote stands for; links reach the model as placeholders. */
const quoteIn = (whole: string, quote: string): string => {
  const plain = (s: string): string =>
    s
      .toLowerCase()
      .replace(/(https?:\/\/|www\.)\S+|\b(link|tel|mail|code)_\d+\b|<[^>]{0,40}>/g, '~')
      .replace(/[\s.,;:!?"']+/g, ' ')
      .trim();
  const wanted = plain(quote);
  if (!wanted || !` ${plain(whole)} `.includes(` ${wanted} `)) return '';
  // The text's own spelling, where it can be found as it stands.
  const at = whole.toLowerCase().indexOf(quote.toLowerCase());
  if (at >= 0) return whole.slice(at, at + quote.length);
  return quote.replace(/\b(LINK|TEL|MAIL|CODE)_\d+\b/g, ' ');
};

/** Whether the quote spells out a number, a day or a time in words the finders did not read. */
const spelled = (quote: string, value: string): boolean => {
  const t = tokens(quote);
  const said = t.flatMap((x, i) => [
    numberAt(t, i)?.n,
    MONTHS.get(x.w),
    x.kind === 'ordinal' ? Number.parseInt(x.w, 10) : undefined,
  ]);
  const wanted = value.split(/[-:]/).map(Number);
  return wanted.some((n) => n > 0 && (said.includes(n) || (n > 12 && said.includes(n - 12))));
};

const workOf = (said: Loose, quote: string, m: Moment, note: Note): Read | null => {
  const reading = readClause(quote, m);
  const title = titleIn(said.title, quote);
  if (!reading && !title) return null;
  const intent: Intent = reading?.intent ?? { kind: 'task', title, cat: 'Other', priority: 2, source: quote };
  // What the words say about when and how often settles the kind more often than not.
  const kind = oneOf(said.what, CHOICES);
  if (kind && OPEN.includes(intent.kind) && (kind !== 'event' || intent.startDate)) intent.kind = kind;
  if (title) {
    intent.title = title;
    delete intent.note;
  }

  /** The words' own value stands. What only the model has is kept when the quote spells it out. */
  const compare = (field: string, value: unknown, own: string | undefined, more: Partial<Intent>): void => {
    const sound = field === 'date' || field === 'deadline' ? dayNumber(value) : clockMinute(value);
    if (sound === null || value === own || value === '24:00') return;
    const kept = !own && spelled(quote, value as string);
    if (kept) Object.assign(intent, more);
    note(!own ? (kept ? 'modelOnly' : 'invented') : 'overridden', field, value as string);
  };
  const { day, at, end, due } = said as Record<string, string>;
  const isEvent = intent.kind === 'event';
  // A day that the words hold is theirs, whichever name the model gives it.
  const { startDate, deadline } = intent;
  compare('date', day, startDate ?? deadline, {
    startDate: day!,
    onDay: true,
    ...(isEvent && { deadline: day! }),
  });
  compare('start', at, intent.at ?? intent.dueAt?.slice(11), { at: at! });
  if (intent.at) compare('end', end, intent.endAt, { endAt: end! });
  if (due !== startDate) compare('deadline', due, deadline ?? intent.endDate, { deadline: due! });
  const listed = reading && (intent.kind === 'task' || intent.kind === 'project');
  const { list, checklist } = listed ? listOf(reading.title.whole) : {};
  const afterFixed = reading?.facts.afterFixed;
  return {
    intent,
    ...(list && { list }),
    ...(checklist && { checklist }),
    ...(afterFixed && { afterFixed }),
  };
};

/** A title counts when it is made of words of the quote. */
const titleIn = (given: unknown, quote: string, most = 60): string => {
  const known = new Set(tokens(quote).map((x) => x.raw.toLowerCase()));
  const title = clean(text(given, most));
  const words = tokens(title).filter((x) => /[\p{L}\p{N}]/u.test(x.raw));
  if (!words.length || !words.every((x) => known.has(x.raw.toLowerCase()) || known.has(x.w))) return '';
  return upper(title);
};

/** A change: its form is the engine's own reading; the model may name the action and the target. */
const changeOf = (said: Loose, quote: string, m: Moment, note: Note): Read | null => {
  const action = oneOf(said.op, ACTIONS) ?? oneOf(said.what, ACTIONS);
  if (!action) return null;
  const target = titleIn(said.target, quote, 80) && text(said.target, 80);
  const own = changesOf(quote, m)?.find((x) => x.op?.action === action);
  if (own) {
    const named = target && 'target' in own.op ? { ...own.op, target } : own.op;
    return { intent: { title: own.title }, op: named as Op };
  }
  const op = target ? changeTo(action, target, quote, m) : null;
  if (op) return { intent: { title: target }, op };
  note('invented', 'op', action);
  return null;
};

/** The change that the quote's own days, times and lengths make of a target; null when they make none. */
const changeTo = (action: Op['action'], target: string, quote: string, m: Moment): Op | null => {
  const reading = readClause(quote, m);
  const { startDate: date, at: start, deadline = date } = reading?.intent ?? ({} as Partial<Intent>);
  const length = reading?.facts.length;
  if (action === 'drop') return { action, target, ...(date && { targetDate: date }) };
  if (action === 'move' && (date || start))
    return { action, target, ...(date && { date }), ...(start && { start }) };
  if (action === 'changeDeadline' && deadline) return { action, target, deadline };
  if (action === 'changeDuration' && length) return { action, target, duration: length };
  return action === 'resize' && length ? { action, target, total: length } : null;
};
