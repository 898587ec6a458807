// A question as it travels: functions of a day become tables of days, and equal questions get equal keys.

/** The context functions that travel as tables. Every other function stays behind. */
const DAY_FNS = ['dailyCapacityMin', 'busyMinutesOn'] as const;
type DayFn = (typeof DAY_FNS)[number];
const DAYS_AHEAD = 400;
const TABLE_MS = 30_000;

type Loose = Record<string, unknown>;

interface DayTable {
  /** The first day, "YYYY-MM-DD". */
  from: string;
  v: (number | null)[];
  h: string;
}

const isRecord = (value: unknown): value is Loose =>
  value !== null && typeof value === 'object' && !Array.isArray(value);

/** Whether the platform's own JSON is the canonical text: every record has its fields in order, and no odd one. */
function inOrder(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return true;
  if (Array.isArray(value)) return value.every(inOrder);
  let last = '';
  for (const key in value) {
    const each = (value as Loose)[key];
    // Keys that look like numbers come first whatever they were written as.
    if (key <= last || key < ':' || typeof each === 'function' || !inOrder(each)) return false;
    last = key;
  }
  return Object.getPrototypeOf(value) === Object.prototype;
}

/** One text for equal values, whatever the order of their fields. */
export function canon(value: unknown): string {
  if (typeof value === 'object' && value !== null && inOrder(value)) return JSON.stringify(value);
  if (value === undefined || value === null || typeof value === 'function') return 'null';
  if (typeof value !== 'object') return JSON.stringify(value) ?? 'null';
  if (Array.isArray(value)) return `[${value.map(canon).join(',')}]`;
  const fields = Object.keys(value)
    .filter((key) => (value as Loose)[key] !== undefined && typeof (value as Loose)[key] !== 'function')
    .sort();
  return `{${fields.map((key) => `${JSON.stringify(key)}:${canon((value as Loose)[key])}`).join(',')}}`;
}

function hash(text: string): number {
  let h = 5381;
  for (let i = 0; i < text.length; i++) h = (Math.imul(h, 33) ^ text.charCodeAt(i)) >>> 0;
  return h;
}

/** The days after a first one, counted on the calendar: no clock change can skip or repeat one. */
function daysFrom(first: string): string[] {
  const [year, month, date] = first.split('-').map(Number);
  const start = Date.UTC(year ?? 0, (month ?? 1) - 1, date ?? 1);
  if (Number.isNaN(start)) return [];
  return Array.from({ length: DAYS_AHEAD }, (_, i) =>
    new Date(start + i * 86_400_000).toISOString().slice(0, 10),
  );
}

const tables = new Map<string, { table: DayTable; today: string; at: number }>();

/** The next questions work their days out again: a class just added must not be planned over. */
export function forgetDays(): void {
  tables.clear();
}

function daysTable(name: DayFn, ask: (day: string) => unknown, today: string): DayTable {
  const kept = tables.get(name);
  if (kept && kept.today === today && Date.now() - kept.at < TABLE_MS) return kept.table;
  const v = daysFrom(today).map((day) => {
    try {
      const answer = ask(day);
      const minutes = answer === null ? Number.NaN : Number(answer);
      return Number.isFinite(minutes) ? Math.round(minutes) : null;
    } catch {
      return null;
    }
  });
  const table = { from: today, v, h: name.charAt(0) + hash(`${today}:${v.join(',')}`).toString(36) };
  tables.set(name, { table, today, at: Date.now() });
  return table;
}

/** The arguments with each context packed: its functions of a day as tables, the others left out. */
export function pack(args: readonly unknown[]): unknown[] {
  return args.map((arg) => {
    if (!isRecord(arg) || !Object.values(arg).some((each) => typeof each === 'function')) return arg;
    const packed: Loose = Object.fromEntries(
      Object.entries(arg).filter(([, each]) => typeof each !== 'function'),
    );
    const { today } = arg;
    if (typeof today === 'string') {
      const days: Partial<Record<DayFn, DayTable>> = {};
      for (const name of DAY_FNS) {
        const ask = arg[name];
        if (typeof ask === 'function') days[name] = daysTable(name, (day) => ask.call(arg, day), today);
      }
      packed['__days'] = days;
    }
    return packed;
  });
}

export type Tables = Record<string, Omit<DayTable, 'h'>>;

/** Packed arguments with each table replaced by its hash. The tables themselves go into `sent`, each once. */
export function refs(packed: readonly unknown[], sent: Tables = {}): unknown[] {
  return packed.map((arg) => {
    const days = isRecord(arg) ? arg['__days'] : undefined;
    if (!isRecord(days)) return arg;
    const named = Object.entries(days as Record<string, DayTable>).map(([name, { from, v, h }]) => {
      sent[h] = { from, v };
      return [name, { ref: h }];
    });
    return { ...(arg as Loose), __days: Object.fromEntries(named) };
  });
}
