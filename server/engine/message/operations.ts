// What to do about a message, in order, and what there is to say about it.

import { clockMinute, clockText, DAY_MIN } from '../days.ts';
import { namesIn } from '../plan/names.ts';
import type { Intent, Item, Operation } from '../types.ts';
import { record, text } from '../values.ts';
import { decide } from './questions.ts';
import { copied, workOf } from './records.ts';

/**
 * Turns a told message into the flat list of operations it asks for, in the order of its items,
 * and into a small tally of what was said and left unclear. Planner requests and changes pass
 * through as bare operations, while new work becomes one operation for each copy. The first copy
 * of the latest new work is the anchor, and a later item said of "each" hangs on it and gets no
 * operation of its own. A message marked as a crisis gives no operations.
 */
const GOALS = new Set(['task', 'project', 'outcome', 'learning', 'event_prep', 'backlog']);

export const operations = (told: unknown, context: unknown, options: unknown): Operation[] => {
  const message = copied(told);
  const names = namesIn(text(record(context)?.locale, 20));
  const goals = record(options)?.goals === true;
  if (message.crisis) return [];
  const done: Operation[] = [];
  let anchor: Operation | undefined;
  for (const item of message.items) {
    const { ref, planner, rel } = item;
    const intent = workOf(item);
    if (planner) done.push({ ref, type: 'planner', text: item.evidence.text, reason: planner });
    else if (item.op) done.push({ ref, type: 'op' });
    else if (intent && rel?.each && anchor?.intent) {
      // "the day before each one" hangs on what it points at.
      anchor.intent = { ...anchor.intent, follow: [...(anchor.intent.follow ?? []), { rel, intent }] };
    } else if (intent) {
      // A goal must not have a clock time: with goals on, a project without one becomes a goal,
      // but the same project at 14:00 is an ordinary add.
      const type = goals && GOALS.has(intent.kind) && !intent.at ? 'goal' : 'add';
      const apart = message.issues.some(
        (x) => x.code === 'sameSlot' && x.ref === ref && x.answer === 'sequential',
      );
      const made = copiesOf(intent, item, apart, names).map(
        (one) => ({ ref, type, intent: one, ...extras(item) }) as const,
      );
      done.push(...made);
      // Planner requests and changes leave the anchor alone, so an "each" item can still reach
      // work said before them. Without an anchor that item is added as work of its own.
      [anchor] = made;
    }
  }
  return done;
};

const extras = ({ list, checklist, after, afterFixed }: Item): Partial<Operation> => ({
  ...(list?.length && { list }),
  ...(checklist?.length && { checklist }),
  ...(after && { after }),
  ...(afterFixed && { afterFixed }),
});

/** "3 interviews at 14:00": each by its own name, and one after the other when that was wanted. */
const copiesOf = (
  intent: Intent,
  { copies }: Item,
  apart: boolean,
  { ofMany }: ReturnType<typeof namesIn>,
): Intent[] => {
  if (copies < 2) return [intent];
  const [start, end] = [clockMinute(intent.at), clockMinute(intent.endAt)];
  // 14:00 to 15:30 gives 90 minutes. A missing end, or one not after the start, falls back to the
  // estimate and then to an hour.
  const length = start !== null && end !== null && end > start ? end - start : (intent.estimateMin ?? 60);
  return Array.from({ length: copies }, (_, i) => {
    const one: Intent = { ...intent, title: ofMany(intent.title, i + 1, copies) };
    const from = (start ?? 0) + i * length;
    // Three copies of an hour at 14:00 start at 14:00, 15:00 and 16:00. A copy that would run past
    // the end of the day keeps the time that was said.
    if (!apart || start === null || from + length > DAY_MIN) return one;
    return { ...one, at: clockText(from), ...(end !== null && { endAt: clockText(from + length) }) };
  });
};

export const summary = (told: unknown) => {
  const message = copied(told);
  const count = (code: string): number => message.issues.filter((x) => x.code === code).length;
  return {
    items: message.items.length,
    overridden: count('overridden'),
    invented: count('invented'),
    asks: message.issues.filter((x) => x.severity === 'answered').map((x) => x.code),
    decision: decide(told, {}).decision,
    reasons: message.coverage.reasons,
  };
};
