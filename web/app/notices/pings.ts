// What a running session and a break say on their way: a line on their own screen, and a notice when nobody looks. The
// plan follows what runs, so a reload, a pause or another tab of this browser leave none behind.

import { board } from '../base/board.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { type TextKey, t } from '../base/words.ts';
import { calmOn } from '../core/calm.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { shownName, type TaskRecord } from '../core/task.ts';
import { sayAloud } from '../frame/toast.ts';
import { plannedEnd } from '../session/awake.ts';
import { minutesLeft, minutesShown } from '../session/clock.ts';
import { type Said, type Screen, setLine } from '../session/said.ts';
import { nextEdge } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';
import { nativeSchedule, onDevice } from './device.ts';
import { handOver, takeBackHanded } from './handed.ts';
import { breakMoments, focusMoments, pickNudge, type Spoken, taskKind } from './moments.ts';
import { pushPlanSet } from './push-plan.ts';
import { canNotify, inView, note, noteTold, notifKnown, quietAt, wasTold } from './show.ts';

const MIN = 60_000;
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

function nudgePlan(screen: Screen, moments: readonly Spoken[]): Line[] {
  const now = Date.now();
  return moments.map(({ m, kind }) => {
    const text = kind ? pickNudge(kind) : 'v2.push.timeUp';
    const ends = !kind || kind === 'brkEnd';
    // The moments are whole minutes. That time is up is said when the clock says so.
    return { at: (ends && endOf(screen)) || now + m * MIN, text, ends };
  });
}

function layNudges(screen: Screen, moments: readonly Spoken[]): void {
  plans[screen] = { of: running(screen), lines: nudgePlan(screen, moments) };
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
  nativeSchedule(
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
  if (!running('focus')) return;
  armFocusNudges(task, minutes, moment);
  armTransition();
}

const hush = (screen: Screen): void => {
  plans[screen] = null;
  setLine(screen, null);
  layOutside(screen);
  takeBackHanded(screen);
  if (screen === 'focus') clearTransition();
};
export const clearSessionPings = (): void => hush('focus');
export const clearFocusNudges = clearSessionPings;
export const clearBreakNudges = (): void => hush('break');

/** `fresh`: the break begins now. */
export function armBreakNudges(fresh: boolean): void {
  if (running('break')) layBreak(fresh);
}

/**
 * Says it on the open screen. True when that will do: a line in between is for the corner of an eye, but what must be
 * heard needs somebody who is at this page.
 */
function paintNudge(screen: Screen, said: Said, matters: boolean): boolean {
  setLine(screen, said);
  const el = document.getElementById(screen === 'break' ? 'brknudge' : 'sessnudge');
  if (!el) return false;
  el.textContent = said.text;
  el.hidden = false;
  (screen === 'focus' ? board.renderSession : board.paintBreak)?.();
  return matters ? inView() : !document.hidden;
}

/** The server's lines have the same. */
const TAGS = { focus: 'tolvek-session', break: 'tolvek-break' } as const;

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
  // Each line is said once in this browser.
  const told = wasTold(TAGS[screen], at);
  if (!told) noteTold(TAGS[screen]);
  if (told || seen) return;
  if (!canNotify()) {
    // In its strip what runs has no line, and its clock is only seen.
    if (ends && !document.hidden) sayAloud(t(text));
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
  pushPlanSet('nudge', canNotify() ? warnings() : []);
}

/** The page is shown, and speaks for itself. */
export function linesBack(): void {
  for (const screen of SCREENS) takeBackHanded(screen);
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

/** Minutes before the next thing that has its own time. */
const TRANSITION_LEADS = [10, 5];

export const transitionOn = (): boolean => S.transitionWarn !== false;

interface Warning {
  at: Instant;
  name: string;
  lead: number;
  title: string;
  body: string;
  /** One for each lead: a later one takes its place. */
  tag: string;
}

const warningText = (name: string, lead: number): { title: string; body: string } => ({
  title: t('v2.transition.title', { name: name || t('v2.fit.fixedThing'), time: fmtHm(lead) }),
  body: t('v2.transition.body'),
});

/** What a session is told of in time to wind down. */
function warnings(): Warning[] {
  const task = findTask(sess?.taskId);
  const edge = running('focus') && transitionOn() ? nextEdge(task ?? null) : null;
  if (!edge || edge.kind === 'bed' || edge.name === task?.name) return [];
  const start = dayAt(todayStr(), 0, edge.at).getTime();
  const { name } = edge;
  return TRANSITION_LEADS.map((lead) => ({
    at: start - lead * MIN,
    name,
    lead,
    ...warningText(name, lead),
    tag: `trans|${lead}`,
  })).filter(({ at }) => !quietAt(at));
}

let armed: Warning[] = [];
let armedIn = 0;
let lookedAt: Instant = 0;

function clearTransition(): void {
  armed = [];
  armedIn = 0;
  nativeSchedule('trans', []);
}

/** Read anew each minute: the day may have changed meanwhile. */
function armTransition(): void {
  armedIn = Math.floor(Date.now() / MIN);
  armed = warnings();
  nativeSchedule('trans', canNotify() ? armed : []);
}

function warn(now: Instant): void {
  const since = lookedAt;
  lookedAt = now;
  for (const warning of armed) {
    const { at, name, lead, title, body, tag } = warning;
    if (at > now || at <= since || now - at > FITS_MS) continue;
    const said = {
      get text() {
        const { title, body } = warningText(name, lead);
        return `${title}. ${body}`;
      },
      ends: false,
    };
    const seen = paintNudge('focus', said, true);
    if (seen || !canNotify() || onDevice('trans', warning) || wasTold(tag, at)) continue;
    noteTold(tag);
    note(title, body, tag, { tab: 'now' });
  }
  if (running('focus') && armedIn !== Math.floor(now / MIN)) armTransition();
}

export function sayPings(now: Instant): void {
  sayLine('focus', now);
  sayLine('break', now);
  warn(now);
}

/** After a change of how often something is said: it holds for what runs now. */
export function layPingsAgain(): void {
  plans.focus = plans.break = null;
  armedIn = 0;
}
