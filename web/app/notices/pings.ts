// What a running session and a break say on their way: a line on their own screen, and a notice when nobody looks. The
// plan follows what runs, so a reload, a pause or another tab of this browser leave none behind.
import { board } from '../base/board.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { type TextKey, t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { shownName, type TaskRecord } from '../core/task.ts';
import { toast } from '../frame/toast.ts';
import { plannedEnd } from '../session/awake.ts';
import { minutesLeft, minutesShown } from '../session/clock.ts';
import { nextEdge } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';
import { calmOn } from '../wellbeing/calm.ts';
import { layOnDevice, onDevice } from './device.ts';
import { handOver, type Screen, takeBack } from './handed.ts';
import { breakMoments, focusMoments, pickNudge, type Spoken, taskKind } from './moments.ts';
import { type PlanItem, pushPlanSet } from './push-plan.ts';
import { canNotify, inView, note, notifKnown, quietAt } from './show.ts';

const MIN = 60_000;
const TIME_UP_MS = 8000;
/** Later than this a line no longer fits, but for the one that ends it. */
const FITS_MS = 2 * MIN;
/** A page in view says a line first: the others of this browser then keep still. */
const OTHERS_FIRST_MS = 4000;

interface Line {
  at: Instant;
  text: TextKey;
  ends: boolean;
}

interface Plan {
  /** What it was laid for. */
  of: string;
  lines: Line[];
}

const plans: Record<Screen, Plan | null> = { focus: null, break: null };
interface Said {
  /** In the language that holds when it is read. */
  readonly text: string;
  /** It says that the time is up. */
  ends: boolean;
  /** The screen shows it elsewhere, too: here it is only heard. */
  shown?: boolean;
  /** The minutes that were left then: whoever only hears the line doesn't see the clock beside it. */
  left?: number;
}
/** What the open screens say, also when they are drawn anew. */
const shown: Record<Screen, Said | null> = { focus: null, break: null };

/** What runs here, with all that moves its end. Empty: nothing does, or another device speaks for it. */
function running(screen: Screen): string {
  const b = S.activeBreak;
  if (screen === 'break') return b ? [b.startTs, b.endTs].join() : '';
  return sess && !sess.paused && !sess.joined
    ? [sess.startTs, sess.pausedMs, sess.plannedSec, calmOn()].join()
    : '';
}

/** When the clock of what runs shows nothing any more. */
const endOf = (screen: Screen): Instant | undefined =>
  screen === 'break' ? S.activeBreak?.endTs : sess ? plannedEnd(sess) : undefined;

function layNudges(screen: Screen, moments: readonly Spoken[]): void {
  const now = Date.now();
  const lines = moments.map(({ m, kind }): Line => {
    const text = kind ? pickNudge(kind) : 'v2.push.timeUp';
    const ends = !kind || kind === 'brkEnd';
    // The moments are whole minutes. That time is up is said when the clock says so.
    return { at: (ends && endOf(screen)) || now + m * MIN, text, ends };
  });
  plans[screen] = { of: running(screen), lines };
  layOutside(screen);
  if (document.hidden) handLines(screen);
}

/** What is still to be said goes to the server: a page that is put away may not get to it. */
function handLines(screen: Screen): void {
  const now = Date.now();
  const ahead = (plans[screen]?.lines ?? []).filter((line) => line.at > now);
  handOver(
    screen,
    ahead.map(({ at, text }) => ({ m: (at - now) / MIN, key: text })),
    {
      startTs: screen === 'focus' ? (sess?.startTs ?? null) : null,
      task: taskLine(screen),
      every: screen === 'focus' ? S.sessPing : 'end',
      openEnded: screen === 'focus' && !!sess?.openEnded,
    },
  );
}

/** A name on a screen that others may see is the person's choice. */
function taskLine(screen: Screen): string {
  const task = findTask(screen === 'break' ? S.activeBreak?.taskId : sess?.taskId);
  return S.nudgeShowTask === true ? shownName(task?.name ?? '') : '';
}

const outsideTag = (screen: Screen, { at }: Line): string => `${screen}|${at}`;

/** The device says them with the page closed, and takes them back as soon as nothing runs. */
function layOutside(screen: Screen): void {
  if (!notifKnown()) return;
  const lines = canNotify() ? (plans[screen]?.lines ?? []) : [];
  const body = taskLine(screen);
  layOnDevice(
    screen,
    lines
      .filter(({ at, ends }) => ends || !quietAt(at))
      .map((line) => ({ at: line.at, title: t(line.text), body, tag: outsideTag(screen, line) })),
  );
}

function armFocusNudges(task: TaskRecord | undefined, minutes: number, first: 'start' | 'back' | null): void {
  const open = sess?.openEnded || task?.openEnded;
  // Too much right now: nothing is said.
  layNudges('focus', calmOn() ? [] : focusMoments(open ? null : minutes, S.sessPing, first, taskKind(task)));
}

function layBreak(fresh: boolean): void {
  const left = ((S.activeBreak?.endTs ?? 0) - Date.now()) / MIN;
  layNudges('break', left > 0 ? breakMoments(left, S.brkPing, fresh) : []);
}

/** `moment`: what is said first. */
export function armSessionPings(task: TaskRecord, minutes: number, moment: 'start' | 'back' | null): void {
  if (running('focus')) armFocusNudges(task, minutes, moment);
}

const hush = (screen: Screen): void => {
  plans[screen] = null;
  shown[screen] = null;
  layOutside(screen);
  takeBack(screen);
  if (screen === 'focus') layOnDevice('trans', []);
};
export const clearSessionPings = (): void => hush('focus');
export const clearFocusNudges = clearSessionPings;
export const clearBreakNudges = (): void => hush('break');

/** `fresh`: the break begins now. */
export function armBreakNudges(fresh: boolean): void {
  if (running('break')) layBreak(fresh);
}

/** What a screen says just now, for when it is drawn. */
export const screenLine = (screen: Screen): Said | null => shown[screen];

/**
 * Says it on the open screen. True when that will do: a line in between is for the corner of an eye, but what must be
 * heard needs somebody who is at this page.
 */
function paintNudge(screen: Screen, said: Said, matters: boolean): boolean {
  shown[screen] = said;
  const el = document.getElementById(screen === 'break' ? 'brknudge' : 'sessnudge');
  if (!el) return false;
  el.textContent = said.text;
  el.hidden = false;
  (screen === 'focus' ? board.renderSession : board.paintBreak)?.();
  return matters ? inView() : !document.hidden;
}

/** The server's clock and this device's differ a little. Lines are minutes apart. */
const SKEW_MS = 20_000;

/** Whether this page is the one to say it: each line is said once in this browser. */
function mine(screen: Screen, at: Instant): boolean {
  const told = dev().noticesHeard ?? {};
  const last = told[screen] ?? 0;
  if (last >= at - SKEW_MS && last <= Date.now()) return false;
  setDev({ noticesHeard: { ...told, [screen]: Date.now() } });
  return true;
}

/** The server's lines have the same. */
const TAGS = { focus: 'tolvek-session', break: 'tolvek-break' } as const;

/**
 * A line has come through the server. Whoever looks at this page has read it there, and what a page of this browser has
 * just said is not said again. Nothing when it is no line.
 */
export function answerLine(tag: string, at: Instant): 'seen' | 'just' | 'speaks' | null {
  const screen = tag === TAGS.focus ? 'focus' : tag === TAGS.break ? 'break' : null;
  if (!screen) return null;
  if (inView()) return 'seen';
  return mine(screen, at) ? 'speaks' : 'just';
}

function tell(screen: Screen, line: Line): void {
  const { at, text, ends } = line;
  const said = {
    get text() {
      return t(text);
    },
    ends,
    ...(screen === 'focus' && !ends && !sess?.openEnded && { left: minutesShown() }),
  };
  const seen = paintNudge(screen, said, ends);
  if (!mine(screen, at) || seen) return;
  if (!canNotify()) {
    // In its strip what runs has no line, and a clock that has passed its end is easily missed.
    if (ends && !document.hidden) toast(t(text), TIME_UP_MS);
    return;
  }
  if (!ends && quietAt(Date.now())) return;
  if (onDevice(screen, { at, title: '', body: '', tag: outsideTag(screen, line) })) return;
  note(t(text), taskLine(screen), TAGS[screen], { tab: 'now' }, { silent: !ends });
}

/** What is to be said of what runs, laid anew when that has changed. Nothing when nothing runs. */
function planOf(screen: Screen): Plan | null {
  const of = running(screen);
  if (!of) {
    hush(screen);
    return null;
  }
  if (plans[screen]?.of !== of) {
    if (screen === 'break') layBreak(false);
    else armFocusNudges(findTask(sess?.taskId), minutesLeft(), null);
  }
  return plans[screen];
}

const SCREENS = ['focus', 'break'] as const;

/** The page is put away. */
export function linesAway(): void {
  for (const screen of SCREENS) {
    const stood = plans[screen]?.of === running(screen);
    // One that is laid only now has been handed over with it.
    if (planOf(screen) && stood) handLines(screen);
  }
  pushPlanSet('nudge', warningsAhead());
}

/** The page is shown, and speaks for itself. */
export function linesBack(): void {
  for (const screen of SCREENS) takeBack(screen);
  pushPlanSet('nudge', []);
}

function sayLine(screen: Screen, now: Instant): void {
  const plan = planOf(screen);
  if (!plan) return;
  const upTo = document.hidden ? now - OTHERS_FIRST_MS : now;
  const due = plan.lines.filter((line) => line.at <= upTo);
  plan.lines = plan.lines.filter((line) => line.at > upTo);
  const line = due.at(-1);
  if (line && (line.ends || now - line.at < FITS_MS)) tell(screen, line);
}

/** Minutes before the next thing that has its own time; at its hour it is said, too. */
const TRANSITION_LEADS = [0, 5, 10];
/** So long somebody in the middle of work is told that it is on. */
const BEGUN_MS = 10 * MIN;
let lookedAt = 0;
let warned = '';
let warnedStart: Instant = 0;

/** Whether a session has told of what starts then. */
export const warnedOf = (start: Instant): boolean => start === warnedStart;

export const transitionOn = (): boolean => S.transitionWarn !== false;

const warning = (name: string, mins: number): { title: string; body: string } => ({
  title: t(mins > 0 ? 'v2.transition.title' : 'v2.remind.onNow', {
    name: name || t('v2.fit.fixedThing'),
    time: fmtHm(mins),
  }),
  body: t('v2.transition.body'),
});

function layWarnings(start: Instant, name: string): void {
  layOnDevice(
    'trans',
    TRANSITION_LEADS.map((lead) => ({
      ...warning(name, lead),
      at: start - lead * MIN,
      tag: `trans|${start}|${lead}`,
    })),
  );
}

interface Start {
  name: string;
  mins: number;
  at: number;
  start: Instant;
}

/** What starts next on its own, and when. */
function nextStart(): Start | null {
  const task = findTask(sess?.taskId);
  const edge = nextEdge(task ?? null);
  if (!edge || edge.kind === 'bed' || edge.name === task?.name) return null;
  return { ...edge, start: dayAt(todayStr(), 0, edge.at).getTime() };
}

/** What was ahead at the last look. */
let coming: Start | null = null;

/** What a session is told of: what has just begun in it, else what starts next. */
function startToTell(now: Instant): Start | null {
  const next = nextStart();
  const begun =
    !!coming &&
    now >= coming.start &&
    now - coming.start < BEGUN_MS &&
    (sess?.startTs ?? now) < coming.start &&
    !(next && next.mins <= Math.max(...TRANSITION_LEADS));
  if (!begun) coming = next;
  return coming && { ...coming, mins: begun ? 0 : coming.mins };
}

/** The same for the server, which says them only while the session runs. */
function warningsAhead(): PlanItem[] {
  const next = running('focus') && transitionOn() && canNotify() ? nextStart() : null;
  if (!next) return [];
  return TRANSITION_LEADS.map((lead) => {
    const at = next.start - lead * MIN;
    return {
      ...warning(next.name, lead),
      at,
      until: lead ? next.start : next.start + BEGUN_MS,
      tag: `trans|${lead}`,
      anyway: true as const,
    };
  }).filter(({ at }) => !quietAt(at));
}

/** In a session the next fixed thing is told of in time to wind down. Read anew: the day may have changed meanwhile. */
function warn(now: Instant): void {
  const minute = Math.floor(now / MIN);
  if (!transitionOn()) layOnDevice('trans', []);
  if (minute === lookedAt || !running('focus') || !transitionOn()) return;
  lookedAt = minute;
  const edge = startToTell(now);
  const start = edge?.start ?? 0;
  if (edge && canNotify() && !quietAt(start)) layWarnings(start, edge.name);
  else layOnDevice('trans', []);
  const lead = edge && TRANSITION_LEADS.find((n) => edge.mins <= n && edge.mins > n - 2);
  if (!edge || lead == null) return;
  const what = `${edge.at}|${edge.name}|${lead}`;
  if (what === warned) return;
  warned = what;
  warnedStart = start;
  const { title, body } = warning(edge.name, edge.mins);
  const device = onDevice('trans', { at: start - lead * MIN, title, body, tag: `trans|${start}|${lead}` });
  const said = {
    get text() {
      const now = warning(edge.name, edge.mins);
      return `${now.title}. ${now.body}`;
    },
    ends: false,
    shown: !edge.mins,
  };
  const seen = paintNudge('focus', said, true);
  if (!seen && !device && canNotify() && !quietAt(now)) note(title, body, `trans|${lead}`, { tab: 'now' });
}

export function sayPings(now: Instant): void {
  sayLine('focus', now);
  sayLine('break', now);
  warn(now);
}

/** After a change of how often something is said: it holds for what runs now. */
export function layPingsAgain(): void {
  plans.focus = plans.break = null;
}
