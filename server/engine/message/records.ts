// Messages come back from outside: their shape is made sound once, before anything reads them.

import type { Intent, Issue, Item, Message } from '../types.ts';
import { type Loose, record, records, text } from '../values.ts';

export const isRecord = (value: unknown): value is Loose => record(value) !== null;

const SEVERITIES = ['ask', 'answered', 'note'];

/** Makes a record a message, in place: what is no item or no issue falls out. */
export function asMessage(value: unknown): Message {
  const message: Loose = isRecord(value) ? value : {};
  message['v'] = 1;
  message['text'] = text(message['text']);
  const items = records(message['items'])
    .slice(0, 100)
    .filter((x) => typeof x['ref'] === 'string');
  for (const item of items) {
    if (!isRecord(item['evidence']) || typeof item['evidence']['text'] !== 'string')
      item['evidence'] = { text: '' };
    const copies = Math.floor(Number(item['copies']));
    item['copies'] = copies >= 1 && copies <= 20 ? copies : 1;
    if (!isRecord(item['intent']) || typeof item['intent']['title'] !== 'string') item['intent'] = null;
    if (item['op'] !== undefined && (!isRecord(item['op']) || typeof item['op']['action'] !== 'string'))
      delete item['op'];
  }
  message['items'] = items;
  message['issues'] = records(message['issues'])
    .slice(0, 200)
    .filter(
      (x) =>
        typeof x['code'] === 'string' &&
        typeof x['ref'] === 'string' &&
        SEVERITIES.includes(String(x['severity'])),
    );
  const coverage = isRecord(message['coverage']) ? message['coverage'] : {};
  const reasons = Array.isArray(coverage['reasons'])
    ? coverage['reasons'].filter((x) => typeof x === 'string')
    : [];
  message['coverage'] = { needsModel: coverage['needsModel'] === true, reasons };
  return message as unknown as Message;
}

/** A message of one's own to change: the caller's stays as it is. */
export function copied(value: unknown): Message {
  const message = asMessage(isRecord(value) ? { ...value } : {});
  return {
    ...message,
    items: message.items.map((item) => ({
      ...item,
      ...(item.intent ? { intent: { ...item.intent } } : {}),
      ...(item.op ? { op: { ...item.op } } : {}),
    })) as Item[],
    issues: message.issues.map((issue) => ({ ...issue })) as Issue[],
  };
}

/** The intent of new work; changes only carry the name of what they change. */
export function workOf(item: Item): Intent | null {
  return item.intent &&
    !item.op &&
    !item.planner &&
    'kind' in item.intent &&
    typeof item.intent.kind === 'string'
    ? (item.intent as Intent)
    : null;
}
