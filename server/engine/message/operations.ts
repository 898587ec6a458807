// What to do about a message, in order, and what there is to say about it.

import { clockMinute, clockText } from '../days.ts';
import type { Intent, Item, Operation } from '../types.ts';
import { decide } from './questions.ts';
import { copied, isRecord, workOf } from './records.ts';

const GOALS = new Set(['task', 'project', 'outcome', 'learning', 'event_prep', 'backlog']);

export function operations(value: unknown, _context: unknown, options: unknown): Operation[] {
  const message = copied(value);
  if (message.crisis) return [];
  const goals = isRecord(options) && options['goals'] === true;
  const list: Operation[] = [];
  let anchor: Operation | null = null;
  for (const item of message.items) {
    const { ref } = item;
    if (item.planner) list.push({ ref, type: 'planner', text: item.evidence.text, reason: item.planner });
    else if (item.op) list.push({ ref, type: 'op' });
    else {
      const intent = workOf(item);
      if (!intent) continue;
      if (item.rel?.each && anchor?.intent) {
        // "the day before each one" hangs on what it points at.
        anchor.intent = {
          ...anchor.intent,
          follow: [...(anchor.intent.follow ?? []), { rel: item.rel, intent }],
        };
        continue;
      }
      const type = goals && GOALS.has(intent.kind) && !intent.at ? 'goal' : 'add';
      const apart = message.issues.some(
        (x) => x.code === 'sameSlot' && x.ref === ref && x.answer === 'sequential',
      );
      const made = copiesOf(intent, item, apart).map(
        (one): Operation => ({ ref, type, intent: one, ...extras(item) }),
      );
      list.push(...made);
      anchor = made[0] ?? null;
    }
  }
  return list;
}

const extras = (item: Item): Partial<Operation> => ({
  ...(item.list?.length ? { list: item.list } : {}),
  ...(item.checklist?.length ? { checklist: item.checklist } : {}),
  ...(item.after ? { after: item.after } : {}),
  ...(item.afterFixed ? { afterFixed: item.afterFixed } : {}),
});

function copiesOf(intent: Intent, item: Item, apart: boolean): Intent[] {
  if (item.copies < 2) return [intent];
  const start = clockMinute(intent.at);
  const end = clockMinute(intent.endAt);
  const length = start !== null && end !== null && end > start ? end - start : (intent.estimateMin ?? 60);
  return Array.from({ length: item.copies }, (_, i) => {
    const one: Intent = { ...intent, title: `${intent.title} (${i + 1} of ${item.copies})` };
    const from = start === null ? null : start + i * length;
    if (apart && from !== null && from + length <= 1440) {
      one.at = clockText(from);
      if (end !== null) one.endAt = clockText(from + length);
    }
    return one;
  });
}

export function summary(value: unknown) {
  const message = copied(value);
  const count = (code: string): number => message.issues.filter((x) => x.code === code).length;
  return {
    items: message.items.length,
    overridden: count('overridden'),
    invented: count('invented'),
    asks: message.issues.filter((x) => x.severity === 'answered').map((x) => x.code),
    decision: decide(message, null).decision,
    reasons: message.coverage.reasons,
  };
}
