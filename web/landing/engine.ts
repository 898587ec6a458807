// The public pages' way to the planning engine: its open door, and one reading of what somebody typed.

const DOOR = '/api/engine/demo';
const PATIENCE_MS = 15_000;

/** Why nothing came back. `away` is a line that is down or a server that doesn't answer. */
export type Trouble = 'many' | 'closed' | 'failed' | 'away';

export class EngineTrouble extends Error {
  constructor(readonly why: Trouble) {
    super(why);
  }
}

export interface Call {
  fn: string;
  args: readonly unknown[];
}

export type Fields = Readonly<Record<string, unknown>>;

export const fieldsOf = (value: unknown): Fields =>
  value && typeof value === 'object' && !Array.isArray(value) ? (value as Fields) : {};
export const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

/** One value for each call, in their order; nothing for a call that the engine refuses. */
export async function askEngine(calls: readonly Call[], zone: string): Promise<unknown[]> {
  let answer: Response;
  let body: unknown;
  try {
    answer = await fetch((globalThis.TOLVEK_API ?? '') + DOOR, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ zone, calls }),
      signal: AbortSignal.timeout(PATIENCE_MS),
    });
    body = answer.ok ? await answer.text() : '';
  } catch {
    throw new EngineTrouble('away');
  }
  if (answer.status === 429) throw new EngineTrouble('many');
  if (answer.status === 503) throw new EngineTrouble('closed');
  if (!answer.ok) throw new EngineTrouble('failed');
  try {
    body = JSON.parse(body as string);
  } catch {
    throw new EngineTrouble('failed');
  }
  const results = listOf(fieldsOf(body)['results']);
  return calls.map((_, i) => {
    const { value, error } = fieldsOf(results[i]);
    return error === undefined ? value : undefined;
  });
}

export interface Moment {
  now: number;
  zone: string;
  /** The day there, "YYYY-MM-DD". */
  today: string;
  /** Minutes since midnight there. */
  minutes: number;
}

export function moment(): Moment {
  const now = Date.now();
  const zone = new Intl.DateTimeFormat().resolvedOptions().timeZone || 'Europe/Berlin';
  const parts = new Intl.DateTimeFormat('en-GB', {
    timeZone: zone,
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  }).formatToParts(now);
  const part = (type: string) => parts.find((each) => each.type === type)?.value ?? '';
  return {
    now,
    zone,
    today: `${part('year')}-${part('month')}-${part('day')}`,
    minutes: (Number(part('hour')) % 24) * 60 + Number(part('minute')),
  };
}

export interface PlannedTask {
  id: string;
  name: string;
  /** 0 where the engine names none. */
  minutes: number;
  day: string;
  at: string;
  deadline: string;
}

/** Something of every week, or of one day. */
export interface PlannedEntry {
  name: string;
  /** 0 is Sunday. */
  weekday: number;
  date: string;
  start: string;
  end: string;
}

/** One thing that was said, and what became of it. */
export interface Item {
  kind: string;
  title: string;
  deadline: string;
  at: string;
  endAt: string;
  recurrence: { days: readonly unknown[]; freq: string } | undefined;
  tasks: PlannedTask[];
  entries: PlannedEntry[];
}

function taskOf(value: unknown): PlannedTask {
  const { id, name, estMin, len, day, at, deadline } = fieldsOf(value);
  const minutes = Math.round(Number(estMin ?? len));
  return {
    id: textOf(id),
    name: textOf(name),
    minutes: Number.isFinite(minutes) ? Math.max(minutes, 0) : 0,
    day: textOf(day),
    at: textOf(at),
    deadline: textOf(deadline),
  };
}

function entryOf(value: unknown): PlannedEntry {
  const { name, day, date, start, end } = fieldsOf(value);
  return {
    name: textOf(name),
    weekday: Number(day),
    date: textOf(date),
    start: textOf(start),
    end: textOf(end),
  };
}

/**
 * Reads a text and plans what it says, in at most three requests. Only the first `most` things that it says are read:
 * each page has its own limit.
 */
export async function readText(said: string, { now, zone, today }: Moment, most: number): Promise<Item[]> {
  const context = {
    today,
    now,
    locale: document.documentElement.lang || 'en',
    dateOrder: 'dmy',
    sessionLen: 50,
    weeklyCapacityMin: 1200,
    committedMin: 0,
  };
  const [split] = await askEngine([{ fn: 'intent.split', args: [said, context] }], zone);
  const found = listOf(split).map(fieldsOf);
  const clauses = (found.length ? found : [{ text: said } as Fields]).slice(0, most);
  const read = await askEngine(
    clauses.map(({ text, clean, carryDay }) => ({
      fn: 'intent.interpret',
      // "On Friday dentist at 10 and lunch at 1": the day was said for both.
      args: [clean || text, carryDay ? { ...context, carryDay } : context],
    })),
    zone,
  );
  const intents = read.filter((intent) => intent && typeof intent === 'object').map(fieldsOf);
  if (!intents.length) return [];
  const planned = await askEngine(
    intents.map((intent) => ({ fn: 'planner.planned', args: [intent, context] })),
    zone,
  );
  return intents.map((intent, i) => {
    const { tasks, timetable } = fieldsOf(planned[i]);
    const { days, freq } = fieldsOf(intent['recurrence']);
    return {
      kind: textOf(intent['kind']),
      title: textOf(intent['title']),
      deadline: textOf(intent['deadline']),
      at: textOf(intent['at']),
      endAt: textOf(intent['endAt']),
      recurrence: intent['recurrence'] ? { days: listOf(days), freq: textOf(freq) } : undefined,
      tasks: listOf(tasks).map(taskOf),
      entries: listOf(timetable).map(entryOf),
    };
  });
}
