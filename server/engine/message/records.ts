// Messages come back from outside: their shape is made sound once, before anything reads them.

import type { Intent, Issue, Item, Message } from '../types.ts';

export type Plain = Record<string, unknown>;
export const isRecord = (value: unknown): value is Plain =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
export const textOf = (value: unknown, most = 4000): string =>
  typeof value === 'string' ? value.slice(0, most) : '';
export const listOfRecords = (value: unknown, most: number): Plain[] =>
  Array.isArray(value) ? value.slice(0, most).filter(isRecord) : [];

const SEVERITIES = ['ask', 'answered', 'note'];

/** Makes a record a message, in place: what is no item or no issue falls out. */
export function asMessage(value: unknown): Message {
  const message: Plain = isRecord(value) ? value : {};
  message['v'] = 1;
  message['text'] = textOf(message['text']);
  const items = listOfRecords(message['items'], 100).filter((x) => typeof x['ref'] === 'string');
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
  message['issues'] = listOfRecords(message['issues'], 200).filter(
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
