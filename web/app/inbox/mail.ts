// A mail of several lines, where no language model reads it: one task, named after its subject. The first sentence that
// names a day, an hour or a deadline says when, and the words stay with it as its note. Read like a typed line, each
// sentence would become a task, the greeting among them.

import { zhm } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { uiLocale } from '../base/words.ts';
import type { Day, Instant } from '../core/plain.ts';
import { NOTE_MAX } from '../core/records/task.ts';
import { dateOrder } from '../tasks/planning.ts';
import { addGiven, type Given } from './given.ts';

const MOST_SENTENCES = 40;
const MOST_LETTERS = 300;
/** Mail programs break lines that are longer. */
const BROKEN_AT = 60;

/** Its sentences, and the lines that are none. */
function sentencesOf(text: string): string[] {
  let whole = '';
  let last = 0;
  for (const line of text.split('\n')) {
    whole += last >= BROKEN_AT && line ? ` ${line}` : `\n${line}`;
    last = line.length;
  }
  return whole
    .split(/\n+|(?<=\p{Ll}\p{Ll}[.!?])\s+(?=\p{Lu})/u)
    .map((sentence) => sentence.trim().slice(0, MOST_LETTERS))
    .filter((sentence) => /\d|\p{L}{3}/u.test(sentence))
    .slice(0, MOST_SENTENCES);
}

interface Named {
  startDate?: Day;
  at?: string;
  endAt?: string;
  deadline?: Day;
  dueAt?: string;
  recurrence?: unknown;
  estimateMin?: number;
  kind?: string;
}

interface Times {
  dates?: { day: Day }[];
  clock?: { at: string | null };
}

type When = Pick<Given, 'day' | 'at' | 'deadline' | 'dueAt' | 'minutes'>;

/** What the engine reads in a sentence. Fails when it can't be reached. */
async function ask<T>(fn: string, sentence: string, ctx: object): Promise<T | null> {
  const engine = globalThis.TOLVEK_ENGINE;
  if (!engine) throw new Error('offline');
  return (await engine.value(fn, [sentence, ctx])) as T | null;
}

/** "Tomorrow at 20:00!" has no word of what, and is read for its times alone. */
async function readSentence(sentence: string, ctx: { today: Day }): Promise<Named | null> {
  const whole = await ask<Named>('intent.interpret', sentence, ctx);
  if (whole) return whole;
  const times = await ask<Times>('intent.read', sentence, ctx);
  const day = times?.dates?.[0]?.day;
  const at = times?.clock?.at;
  // "This week:" is no appointment.
  return at || (day && day !== ctx.today) ? { startDate: day ?? ctx.today, ...(at && { at }) } : null;
}

/** When a text is meant for, by the first sentence that says so. "Tomorrow" is the day after it was sent. */
export async function whenMeant(text: string, sentAt: Instant): Promise<When> {
  const sent = new Date(sentAt);
  const today = dayStr(sent);
  const nowHhmm = zhm(sent.getHours() * 60 + sent.getMinutes());
  const ctx = { today, nowHhmm, dateOrder: dateOrder(), locale: uiLocale() };
  const sentences = sentencesOf(text);
  const read = await Promise.all(sentences.map((sentence) => readSentence(sentence, ctx)));
  // What comes round again and again are hours of opening.
  const names = (it: Named | null | undefined): it is Named =>
    !!it && !it.recurrence && !!(it.startDate || it.at || it.deadline);
  const i = read.findIndex(names);
  const first = read[i];
  if (!first) return {};
  const { at, startDate } = first;
  if (!startDate && !at)
    return {
      ...(first.deadline && { deadline: first.deadline }),
      ...(first.dueAt && { dueAt: first.dueAt }),
    };

  /** An hour without a day, as in the second line of "Date: 14 October", "Time: 10:30". */
  const hourAlone = async (n: number) => {
    const named = await ask<Times>('intent.read', sentences[n] as string, ctx);
    return !named?.dates?.length;
  };
  let day = startDate ?? today;
  let hour = at ? first : undefined;
  const next = read[i + 1];
  if (!hour) {
    hour = read.find((it) => names(it) && it.at && it.startDate === day && day !== today) ?? undefined;
    if (!hour && names(next) && next.at && (await hourAlone(i + 1))) hour = next;
  } else if (day === today && names(next) && next.startDate && !next.at && (await hourAlone(i)))
    day = next.startDate;
  if (day < todayStr()) return {};
  if (!hour?.at) return { day, deadline: day };
  return { day, at: hour.at, ...(hour.endAt && hour.estimateMin && { minutes: hour.estimateMin }) };
}

/** False when there is nothing to name it by. */
export async function addMail(text: string, sentAt: Instant): Promise<boolean> {
  const [name = '', ...rest] = text.split('\n');
  const when = await whenMeant(text, sentAt);
  const link = globalThis.TOLVEK_ICS?.meetingLink(text);
  const note = rest.join('\n').trim().slice(0, NOTE_MAX);
  return addGiven({ name, ...when, ...(note && { note }), ...(link && { link }) }, 'email');
}
