// A full plan, and what a sentence does to it: said the way the sheet says it, with the engine and the server's planner
// in the same page.
import '../../lib/config.ts';
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { vi } from 'vitest';
import { Words } from '../../../server/base/words.ts';
import { install } from '../../../server/engine/install.fixture.ts';
import { planByRules } from '../../../server/model/ai-rules.ts';
import { dayAt } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { persistLocal } from '../core/disk.ts';
import { canonJSON } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { addRoutine } from '../routines/records.ts';
import { placeMinutes, taskDay } from '../tasks/measures.ts';
import { offerUndo, runUndo } from '../tasks/undo.ts';
import { skipQuestions } from './answers.ts';
import { toldLately } from './known.ts';
import { pending, setPending } from './pending.ts';
import { thingName } from './pieces.ts';
import { askPlanner } from './planner.ts';
import { runPlanner } from './sheet.ts';
import { snapshotPlan } from './snapshot.ts';

/**
 * A day with no hour and no zone. `at` joins an hour to it, and `planLines` compares it as text
 * with a record's `from`, which works because ISO days sort as dates do. The expected lines in the
 * tests are written for this day, so another one would shift them.
 */
const TODAY = '2026-10-14';

/** Told in the morning of Wednesday 14 October 2026, so that every record is one that the application makes. */
const PLAN = `Lecture Biology every Monday 10-12
Seminar Statistics every Wednesday 14:00-15:30
Work at the café every Saturday 9-14
Football every Thursday 18:00-19:30
Gym every Monday, Wednesday and Friday at 17:00 for an hour
Dentist tomorrow 11:00
Call with the landlord today at 16:00
Optician on 19 October at 9:30
Dinner with Ana on Friday at 19:00
Essay on Kant due Saturday, 8 hours
Tax return due 4 November, 3 hours
Pay rent tomorrow by 18:00, 10 minutes
Laundry today
Groceries today: milk, eggs, bread
Call mum today
Clean the kitchen today, 30 minutes
Reply to Jonas tomorrow
Book train tickets on Friday
Renew passport
Read chapter 4 tomorrow, 40 minutes
Physics problem set due Monday, 3 hours
Bike to the repair shop on Saturday
Write thank-you cards
Presentation slides due 22 October, 4 hours
Water the plants every Sunday
Run three times a week until December
Learn Spanish`;

/** What the server answers. No language model runs there. */
async function served(path: string, body: Record<string, unknown>): Promise<object> {
  if (path !== '/api/ai/plan') return { message: { items: [] }, meta: {} };
  const words = new Words(null);
  // One answer for each call, in the order asked. Only `value` is read from a result, so an
  // operation that answers with an error reaches the planner as null and does not throw here.
  const ask = async (calls: { fn: string; args: unknown[] }[]) =>
    calls.map(({ fn, args }) => {
      const result = globalThis.TOLVEK_ENGINE_OPS?.call(fn, args) as { value?: unknown };
      return result.value ?? null;
    });
  return planByRules(String(body['text']), body['context'] as Record<string, unknown>, ask, {
    language: 'en',
    say: (key, values) => words.say('en', `v2.advice.${key}`, values),
  });
}

const at = (hour: string): void => void vi.setSystemTime(new Date(`${TODAY}T${hour}`));
const box = () => document.getElementById('planText') as HTMLTextAreaElement;
/**
 * What the sheet shows, as one line. Paragraphs and buttons are joined with " | ", so a question
 * reads "When is …? | Thursday 15 October | … | Skip this question"; buttons of the class `chip`
 * are left out. With none of these there, the text of the first child is taken.
 */
const replyText = (): string => {
  const line = document.getElementById('planMsg');
  const parts = [...(line?.querySelectorAll('p, button:not(.chip)') ?? [])].map((part) =>
    part.textContent?.trim(),
  );
  return (parts.length ? parts.join(' | ') : (line?.firstChild?.textContent ?? '')).replace(
    /\s*\n+\s*/g,
    ' ',
  );
};

/**
 * Kept after the first opening, since telling all of `PLAN` through the planner is needed just
 * once; later openings start from a copy.
 */
let laid: typeof S | undefined;
let ids = 0;

/** A page with the full plan in it, at 10:15. */
export async function openFullPlan(): Promise<void> {
  // Only these three are faked, so other timers go on by themselves. Nothing here runs the faked
  // timeouts, so what `finish` puts off until its offer has passed does not happen between two
  // sentences.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  at('08:00');
  document.body.innerHTML =
    '<main id="main"></main><div id="overlays"></div><div id="plansheet"><textarea id="planText"></textarea><div id="planMsg"></div><button id="planGo"></button></div>';
  localStorage.clear();
  localStorage.setItem('tolvek.token', 'x');
  setPending(null);
  // The engine reads the clock that the page does, wherever this runs
  const { timeZone: zone } = Intl.DateTimeFormat().resolvedOptions();
  install(globalThis, { zone, uid: () => `e${++ids}` });
  const ops = globalThis.TOLVEK_ENGINE_OPS!;
  globalThis.TOLVEK_ENGINE = {
    local: true,
    forgetDays() {},
    mark: () => 0,
    missed: () => false,
    // `call` hands back the whole result, since `checked` looks for `args` in it before `value`;
    // `value` below gives the bare value and throws on an error.
    call: async (fn: string, args: unknown[], want?: boolean) => ops.call(fn, args, want),
    value: async (fn: string, args: unknown[]) => {
      const result = ops.call(fn, args);
      if ('error' in result) throw new Error(result.error);
      return result.value;
    },
  } as never;
  vi.stubGlobal('fetch', async (path: string, { body }: { body: string }) => {
    // A failure is printed before it is thrown on, so its cause can be seen even where the page
    // turns it into a plain reply.
    const answer = await served(path, JSON.parse(body)).catch((e) => {
      console.log(e);
      throw e;
    });
    return new Response(JSON.stringify(answer), { status: 200 });
  });
  if (!laid) {
    replaceState(clone(DEFAULTS));
    Object.assign(S, { name: 'Sam', hours: { ...S.hours, start: '09:00', end: '18:00' } });
    // One line after another: each is read beside what the lines before it left, and a question
    // that is still open is skipped before the next line is told.
    for (const line of PLAN.split('\n')) {
      await askPlanner(line);
      await skipQuestions();
    }
    const named = (name: string) => S.tasks.filter((task) => thingName(task).startsWith(name));
    for (const task of named('Groceries')) task.name = 'Groceries';
    for (const task of named('Write thank-you')) task.bucket = 'later';
    Object.assign(named('Tax return')[0] as TaskRecord, { day: TODAY, snoozeUntil: null });
    // The goal gets another name than its work, which stays "Run": a reply can say "Run 10 km"
    // while the changed line begins with "Run:".
    for (const goal of S.goals) if (goal.name === 'Run') goal.name = 'Run 10 km';
    addRoutine('Medication', 'Other', 'morning', 0, false, '08:00');
    addRoutine('Read before bed', 'Reading', 'evening', 1, false, '22:00');
    laid = clone(S);
  }
  // Copied once more, so that what a test does to `S` does not reach the kept plan.
  replaceState(clone(laid));
  persistLocal();
  toldLately([]);
  // What laid the plan can't be taken back any more.
  offerUndo('', () => {});
  at('10:15');
  box().value = '';
}

export function leaveFullPlan(): void {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  globalThis.TOLVEK_ENGINE = undefined;
}

const dated = (day: string): string =>
  dayAt(day, 12).toLocaleDateString('en-GB', { weekday: 'short', day: 'numeric', month: 'short' });

/**
 * The hour is shown when `at` is text. A `dueAt` of 2026-10-15T18:00 loses its first ten letters,
 * so the deadline reads "due Thu 15 OctT18:00". Work that isn't queued shows its status in place
 * of its day and length.
 */
function taskLine(task: TaskRecord): string {
  const clock = typeof task.at === 'string' ? ` ${task.at}` : '';
  const day =
    task.bucket === 'later'
      ? `later${task.remindOn ? ` ${dated(task.remindOn)}` : ''}`
      : dated(taskDay(task));
  const parts = [
    task.status === 'queued' ? `${day}${clock} ${fmtHm(placeMinutes(task))}` : `${task.status}`,
    task.deadline && task.kind !== 'event' && `due ${dated(task.deadline)}${task.dueAt?.slice(10) ?? ''}`,
    task.items?.map((item) => `${item.done ? '✓' : ''}${item.name}`).join('+'),
    task.steps?.map((step) => `${step.done ? '✓' : ''}${step.text}`).join('/'),
    task.note && `"${task.note}"`,
    task.link,
  ];
  return parts.filter(Boolean).join(', ');
}

/** The plan as a person would tell it, a line for each thing. */
export function planLines(): string[] {
  // Records of the same name share a line, in the order they have in the state and not by day, so
  // the pieces of one essay stand side by side.
  const things = new Map<string, string[]>();
  const add = (name: string, line: string) => things.set(name, [...(things.get(name) ?? []), line]);
  for (const task of S.tasks) add(thingName(task), taskLine(task));
  for (const { name, date, day, start, end, skip, from, until, kind } of S.timetable) {
    const on = date ? dated(date) : `every ${['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'][day]}`;
    const not = skip?.length ? ` not ${skip.map(dated).join(', ')}` : '';
    add(
      `[week] ${name}`,
      `${on} ${start}-${end}${from && from > TODAY ? ` from ${dated(from)}` : ''}${until ? ` until ${dated(until)}` : ''}${not}${kind === 'protected' ? ' free' : ''}`,
    );
  }
  for (const { name, endDate, status, doneMinutes, doneQuantity } of S.goals)
    add(`[goal] ${name}`, `${status} ${endDate ?? ''} ${doneMinutes ?? 0}min ${doneQuantity ?? 0}`);
  for (const { name, at, lastDone } of S.routines)
    add(`[routine] ${name}`, `${at ?? ''}${lastDone ? ` done ${dated(lastDone)}` : ''}`);
  for (const part of ['dayEnds', 'dayStarts'] as const)
    for (const [day, time] of Object.entries(S[part] ?? {})) add(`[${part}]`, `${dated(day)} ${time}`);
  return [...things].map(([name, lines]) => `${name}: ${lines.join('; ')}`);
}

/** What tells other devices which copy is newer. */
const isStamp = (key: string, value: unknown): boolean =>
  ['backAt', 'bucketAt', 'reopenedAt', 'editedAt', 'fieldAt'].includes(key) ||
  (key === 'at' && typeof value === 'number');

/** All that is planned, to the letter. */
const planBytes = (): string => {
  const all = JSON.stringify(snapshotPlan(), (key, value) => (isStamp(key, value) ? undefined : value));
  return canonJSON(JSON.parse(all));
};

/**
 * `gone` and `came` hold whole lines of `planLines`, so a thing that changed is in both: its old
 * line in one, its new line in the other.
 */
export interface Heard {
  reply: string;
  /** What is still in the box. */
  box: string;
  asked: boolean;
  gone: string[];
  came: string[];
  /** False when something is not as it was after the undo. */
  undone: boolean;
}

/** Said in the sheet, as it is open. */
export async function say(text: string): Promise<{ reply: string }> {
  box().value = text;
  await runPlanner();
  return { reply: replyText() };
}

/** `first`: lines that were told before, and stand in the plan already. */
export async function hear(text: string, first = ''): Promise<Heard> {
  await openFullPlan();
  for (const line of first.split('\n').filter(Boolean)) {
    await askPlanner(line);
    await skipQuestions();
  }
  if (first) offerUndo('', () => {});
  // Taken after `first` was told, so its work counts as part of the plan, neither as a change nor
  // as something to undo.
  const [before, bytes] = [planLines(), planBytes()];
  box().value = text;
  await runPlanner();
  const after = planLines();
  // Read before an open question is skipped below, so that the reply, the box and `asked` are
  // those of the sentence itself and not of the skipping.
  const heard = {
    reply: replyText(),
    box: box().value,
    asked: !!pending?.question,
    gone: before.filter((line) => !after.includes(line)),
    came: after.filter((line) => !before.includes(line)),
  };
  // Nobody answers: what waited stays as it was, and one press takes back the rest.
  if (pending?.question) await skipQuestions();
  runUndo();
  return { ...heard, undone: planBytes() === bytes };
}
