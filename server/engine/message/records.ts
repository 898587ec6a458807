// Messages come back from outside: their shape is made sound once, before anything reads them.

import type { Intent, Item, Message } from '../types.ts';
import { finite, floor, type Loose, list, oneOf, record, records, text } from '../values.ts';

const MOST_ITEMS = 100;
const MOST_ISSUES = 200;
const MOST_COPIES = 20;

const soundItem = (item: Loose): Loose => {
  const copies = floor(finite(item.copies) ?? 1);
  item.evidence = { text: text(record(item.evidence)?.text) };
  item.copies = copies >= 1 && copies <= MOST_COPIES ? copies : 1;
  if (typeof record(item.intent)?.title !== 'string') item.intent = null;
  if (typeof record(item.op)?.action !== 'string') delete item.op;
  return item;
};

const isIssue = ({ code, ref, severity }: Loose): boolean =>
  typeof code === 'string' && typeof ref === 'string' && !!oneOf(severity, ['ask', 'answered', 'note']);

/** Makes a record a message, in place: what is no item or no issue falls out. */
export const asMessage = (value: unknown): Message => {
  const message = record(value) ?? {};
  const coverage = record(message.coverage);
  const reasons = list(coverage?.reasons).filter((each) => typeof each === 'string');
  return Object.assign(message, {
    v: 1,
    text: text(message.text),
    items: records(message.items, MOST_ITEMS)
      .filter((item) => typeof item.ref === 'string')
      .map(soundItem),
    issues: records(message.issues, MOST_ISSUES).filter(isIssue),
    coverage: { needsModel: coverage?.needsModel === true, reasons },
  }) as unknown as Message;
};

/** A message of one's own to change: the caller's stays as it is. */
export const copied = (value: unknown): Message => {
  const message = record(value) ?? {};
  const own = (value: unknown): unknown => (record(value) ? { ...record(value) } : value);
  const items = records(message.items).map((item) => ({
    ...item,
    intent: own(item.intent),
    op: own(item.op),
  }));
  return asMessage({ ...message, items, issues: records(message.issues).map(own) });
};

/** The intent of new work; changes only carry the name of what they change. */
export const workOf = ({ intent, op, planner }: Omit<Item, 'ref'>): Intent | null =>
  intent && !op && !planner && 'kind' in intent && typeof intent.kind === 'string' ? intent : null;

/** Whether new work says when. */
export const isDated = ({ startDate, deadline, at, recurrence, windows }: Intent): boolean =>
  !!(startDate || deadline || at || recurrence || windows);

/** Keeps beside new work what was said before its note, and behind it. */
export const keepNote = (work: Intent, before: string, behind = ''): void => {
  work.note = `${before} ${work.note ?? ''} ${behind}`.trim().slice(0, 400);
};
