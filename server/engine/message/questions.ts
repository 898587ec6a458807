// What is unclear about a message, whether to ask, and what an answer does. Somebody who came to get something out
// of their head is not interrogated: two questions at most.

import { clockMinute, clockText, dayNumber, dayText, mondayOf, weekday } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import { facts, type Moment, momentOf } from '../intent/interpret.ts';
import { Line, Place } from '../intent/line.ts';
import { phraseIn } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';
import { dayAt } from '../intent/values.ts';
import { ASKED_TIME, ATTENDED } from '../intent/vocabulary.en.ts';
import type { Intent, Issue, Item, Message } from '../types.ts';
import { text } from '../values.ts';
import { asMessage, copied, isRecord, workOf } from './records.ts';

type Found = Omit<Issue, 'ref' | 'severity'>;
interface Asked {
  item: Item;
  intent: Intent | null;
  text: string;
  before: Item | undefined;
  m: Moment;
}

const SOUNDS: Record<string, string> = {
  ate: '08:00',
  for: '16:00',
  to: '14:00',
  too: '14:00',
  won: '13:00',
};
const SOUND = / ?\bat (ate|for|too?|won)(?=$|[,.] | on | tomorrow| today| tonight| next | and )/i;
const timeOf = (value: unknown): number | null => clockMinute(value);

/** In the order of asking. */
const CHECKS: ((a: Asked) => Found | null)[] = [
  ({ intent, text, m }) => {
    if (!intent) return null;
    const f = facts(text, m).facts;
    const said = f.day?.said ?? f.due?.said;
    const date = dayNumber(intent.startDate ?? intent.deadline);
    if (said === undefined || date === null || weekday(date) === said) return null;
    const ahead = (said - weekday(date) + 7) % 7;
    const near = ahead <= 3 ? date + ahead : date + ahead - 7;
    const other = dayText(near < m.today ? near + 7 : near);
    return {
      code: 'weekdayClash',
      field: 'date',
      provided: dayText(date),
      said: other,
      options: [dayText(date), other],
    };
  },
  ({ intent, text, m }) => {
    const word = intent?.startDate ? facts(text, m).facts.dayWord : undefined;
    if (!intent || word === undefined) return null;
    return {
      code: 'dayOrWord',
      field: 'date',
      word,
      title: `${intent.title} for ${word}`,
      options: [intent.startDate!, '__word'],
    };
  },
  ({ intent, text, m }) => {
    const sound = intent && !intent.at ? SOUND.exec(text) : null;
    if (!sound) return null;
    return {
      code: 'soundsLike',
      field: 'start',
      provided: SOUNDS[sound[1]!.toLowerCase()]!,
      said: dayText(m.today),
    };
  },
  ({ intent, item, before, m }) => {
    const other = before && workOf(before);
    if (!intent?.at || !other?.at || !/^[\s,]*(?:and )?then\b/i.test(item.evidence.text)) return null;
    if ((intent.startDate ?? dayText(m.today)) !== (other.startDate ?? dayText(m.today))) return null;
    const start = timeOf(other.at) ?? 0;
    if ((timeOf(intent.at) ?? 0) >= start) return null;
    const end = timeOf(other.endAt) ?? start + (other.estimateMin ?? 60);
    return {
      code: 'chronology',
      field: 'start',
      provided: intent.at,
      other: before!.ref,
      options: [clockText(end), intent.at],
    };
  },
  ({ intent, m }) => {
    const start = timeOf(intent?.at);
    if (
      !intent ||
      start === null ||
      m.now === null ||
      intent.recurrence ||
      intent.startDate !== dayText(m.today)
    )
      return null;
    if (start >= m.now - 30) return null;
    return { code: 'pastTime', field: 'date', provided: intent.at!, options: ['tomorrow', 'keep'] };
  },
  ({ item, text, m }) => {
    const op = item.op;
    if (op?.action !== 'move' || op.date !== undefined || op.start !== undefined) return null;
    // "to next week": one of its days.
    const t = tokens(text);
    const line = new Line(t);
    const week = t
      .map((_, i) => dayAt(new Place(line, i), m))
      .find((day) => day?.until !== undefined && day.from > m.today);
    const days = week
      ? [week.from, Math.floor((week.from + week.until!) / 2)]
      : [m.today + 1, mondayOf(m.today) + 7];
    return { code: 'when', field: 'date', options: [...new Set(days)].map(dayText) };
  },
  ({ intent }) => {
    if (intent?.kind !== 'event' || intent.at || intent.recurrence || !intent.onDay || intent.protect)
      return null;
    return phraseIn(ASKED_TIME, wordsOf(intent.title)) ? { code: 'missingTime', field: 'start' } : null;
  },
  ({ item, intent }) =>
    intent?.at && item.copies > 1
      ? {
          code: 'sameSlot',
          field: 'start',
          count: item.copies,
          provided: intent.at,
          options: ['sequential', 'together'],
        }
      : null,
  ({ item, intent }) => {
    const got = item.checklist?.length ?? 0;
    const said = +(/^(\d{1,2}) \S*s\b/.exec(intent?.title ?? '')?.[1] ?? 0);
    return got && said >= 2 && said <= 20 && said !== got && item.copies === 1
      ? { code: 'countMismatch', field: 'count', provided: said, got }
      : null;
  },
  ({ intent, before }) => {
    if (!intent || before) return null;
    const said = wordsOf(intent.title);
    const named =
      isDoing(said.slice(0, 1)) &&
      (/^(?:it|them)$/.test(said[1] ?? '') ||
        (/^(?:this|that|those|these)$/.test(said[1] ?? '') &&
          (said.length === 2 || /^(?:to|by|for|up)$/.test(said[2]!))));
    return named ? { code: 'unresolvedReference', field: 'title' } : null;
  },
];
const wordsOf = (text: string): string[] => tokens(text).map((x) => x.w);

/** Writes onto the message what is unclear about it. Answered issues stay; open ones are found anew. */
export function check(value: unknown, context: unknown): Message {
  const message = asMessage(value);
  const m = momentOf(context);
  const kept = message.issues.filter(
    (issue) => issue.severity !== 'ask' || issue.asked || !FOUND_HERE.has(issue.code),
  );
  const open: Issue[] = [];
  const done = new Set(kept.map((issue) => `${issue.code} ${issue.ref}`));
  const asked = message.items.map(
    (item, i): Asked => ({
      item,
      intent: workOf(item),
      text: item.evidence.text,
      before: message.items[i - 1],
      m,
    }),
  );
  for (const find of CHECKS) {
    for (const one of asked) {
      const found = find(one);
      if (found && !done.has(`${found.code} ${one.item.ref}`))
        open.push({ ...found, ref: one.item.ref, severity: 'ask' });
    }
  }
  message.issues = [...kept, ...open];
  return message;
}
const FOUND_HERE = new Set(
  'weekdayClash dayOrWord soundsLike chronology pastTime when missingTime sameSlot countMismatch unresolvedReference'.split(
    ' ',
  ),
);

export interface Decision {
  decision: 'ask' | 'commit' | 'commitWithNote';
  question: Issue | null;
  pending: Issue[];
}
export function decide(value: unknown, options: unknown): Decision {
  const { issues } = copied(value);
  const quiet = isRecord(options) && options['quiet'] === true;
  const pending = issues.filter((issue) => issue.severity === 'ask' && !issue.asked);
  const answered = issues.filter((issue) => issue.severity === 'answered' || issue.asked).length;
  if (pending.length && !quiet && answered < 2) return { decision: 'ask', question: pending[0]!, pending };
  const noted = pending.length > 0 || issues.some((issue) => issue.severity === 'note' || issue.asked);
  return { decision: noted ? 'commitWithNote' : 'commit', question: null, pending };
}

function setDay(intent: Intent, day: string): void {
  if (intent.dueAt) intent.dueAt = day + intent.dueAt.slice(10);
  if (intent.startDate) intent.startDate = day;
  if (intent.deadline) intent.deadline = day;
  if (!intent.startDate && !intent.deadline) {
    intent.startDate = day;
    intent.onDay = true;
  }
}
function setTime(intent: Intent, time: string): void {
  const [from, to] = [timeOf(intent.at), timeOf(intent.endAt)];
  if (from !== null && to !== null) intent.endAt = clockText(timeOf(time)! + ((to - from + 1440) % 1440));
  intent.at = time;
  delete intent.windows;
}

export function answer(value: unknown, question: unknown, choice: unknown): Message {
  const message = copied(value);
  if (!isRecord(question)) return message;
  const said = typeof choice === 'number' ? String(choice) : text(choice, 200);
  const { code, ref } = question as { code?: unknown; ref?: unknown };
  let issue = message.issues.find((x) => x.code === code && x.ref === ref && x.severity === 'ask');
  if (!issue) {
    // Questions about the target are raised by the application and only marked here.
    if (typeof code !== 'string' || typeof ref !== 'string') return message;
    issue = { ...(question as unknown as Issue), field: text(question['field'], 40) };
    message.issues.push(issue);
  }
  issue.answer = said;
  if (code === 'missingTime' && timeOf(said) === null) {
    issue.severity = 'ask';
    issue.asked = true;
    return message;
  }
  issue.severity = 'answered';
  const item = message.items.find((x) => x.ref === ref);
  if (!item) return message;
  const day = dayNumber(said);
  const time = timeOf(said);
  if (item.op) {
    if (code === 'when' && item.op.action === 'move') {
      if (day !== null) item.op.date = said;
      else if (time !== null) item.op.start = said;
    }
    return message;
  }
  const intent = workOf(item);
  if (!intent) return message;
  if (code === 'dayOrWord' && said === '__word') {
    for (const key of ['startDate', 'deadline', 'onDay'] as const) delete intent[key];
    if (issue.title) intent.title = issue.title;
  } else if (code === 'pastTime') {
    const start = dayNumber(intent.startDate);
    if (said === 'tomorrow' && start !== null) setDay(intent, dayText(start + 1));
  } else if (code === 'soundsLike') {
    if (time === null) return message;
    setTime(intent, said);
    intent.title = intent.title.replace(SOUND, '').trim() || intent.title;
    if (!intent.startDate && issue.said) setDay(intent, issue.said);
    if (phraseIn(ATTENDED, wordsOf(intent.title)) && intent.kind === 'task') intent.kind = 'event';
  } else if (time !== null && (code === 'chronology' || code === 'missingTime')) setTime(intent, said);
  else if (day !== null && (code === 'weekdayClash' || code === 'dayOrWord')) setDay(intent, said);
  return message;
}
