// Readings that start from something given: a language model's words for a sentence, a row of a shared goal.

import { CATS } from '../constants.ts';
import { dayNumber } from '../days.ts';
import type { Intent } from '../types.ts';
import { finite, list, oneOf, record, round } from '../values.ts';
import { facts, interpret, momentOf } from './interpret.ts';
import { clean } from './tokens.ts';

/**
 * The model's words with the sentence's own facts: title, category, steps and, where none was said, a length come
 * from the model; every day, time, rhythm and amount is the reader's.
 */
export const reconcile = (reply: unknown, text: unknown, context: unknown) => {
  const intent = interpret(text, context);
  const overrides: { field: string; said: unknown; model: unknown }[] = [];
  const said = record(reply);
  if (!intent || !said) return { intent, overrides };
  const model = record(said['intent']) ?? said;
  const title = clean(model['title']).replace(/\s+/g, ' ').slice(0, 60).trim();
  if (title) {
    intent.title = title;
    delete intent.note;
  }
  intent.cat = oneOf(model['cat'], CATS) ?? intent.cat;
  const named = list(model['steps'], 20)
    .map((step) => clean(record(step)?.['name'] ?? step).slice(0, 90))
    .filter(Boolean)
    .slice(0, 6);
  if (named.length) intent.steps = named.map((name) => ({ name, due: null }));
  const minutes = round(finite(model['estimateMin']) ?? 0);
  if (facts(clean(text), momentOf(context)).facts.length === undefined && minutes >= 1 && minutes <= 24_000)
    intent.estimateMin = minutes;
  for (const field of ['startDate', 'deadline', 'endDate', 'at', 'endAt', 'dueAt'] as const) {
    const other = model[field];
    if (typeof other === 'string' && other && other !== intent[field])
      overrides.push({ field, said: intent[field] ?? null, model: other.slice(0, 40) });
  }
  return { intent, overrides };
};

/** A row of a shared goal: what somebody does, by when, and how many hours it may take. */
export const fromRow = (row: unknown, context: unknown): Intent | null => {
  const { what, due, hours, mine } = record(row) ?? {};
  const said = clean(what);
  if (!said) return null;
  const last = dayNumber(due) === null ? undefined : (due as string);
  const deadline = last ? { deadline: last } : {};
  const read: Intent = interpret(said, context) ?? {
    kind: 'task',
    title: said.slice(0, 60),
    cat: 'Other',
    priority: 2,
    source: said,
  };
  const { title, cat } = read;
  if (mine === false) return { kind: 'checkpoint', title, cat, priority: 2, source: said, ...deadline };
  if (ROLLING.includes(read.kind)) return { ...read, ...(last && { endDate: last }) };
  const minutes = round((finite(hours) ?? 0) * 60);
  // "Read 12 books", and the day in a field of its own: things to count, which share the hours
  const counted = last && interpret(`${said} by ${last}`, context);
  if (counted && counted.kind === 'total_quantity') {
    const each = round(minutes / (counted.requirement?.quantity ?? 1));
    if (!(each < LEAST_EACH)) return { ...counted, source: said, ...(each && { estimateMin: each }) };
  }
  const sized = minutes >= 1 && minutes <= 24_000 ? minutes : read.estimateMin;
  return {
    ...read,
    kind: (sized ?? 0) > 75 || !sized ? 'project' : 'task',
    ...(sized && { estimateMin: sized }),
    ...deadline,
  };
};
/** What takes less is no thing to count: six hours for 5,000 words are six hours. */
const LEAST_EACH = 5;
const ROLLING: readonly string[] = ['recurring_time', 'recurring_frequency', 'habit', 'total_quantity'];
