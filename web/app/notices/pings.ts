// What a running session and a break say on their way: a line on their own screen, and a notice when nobody looks. The
// plan follows what runs, so a reload, a pause or another tab of this browser leave none behind.
import { board } from '../base/board.ts';
import { fmtHm } from '../base/clock.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { type TextKey, t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { minutesLeft } from '../session/clock.ts';
import { nextEdge } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';
import { calmOn } from '../wellbeing/calm.ts';
import { layOnDevice, onDevice } from './device.ts';
import { breakMoments, focusMoments, pickLine, type Spoken, workKind } from './moments.ts';
import { canNotify, inView, note, notifKnown, quietAt } from './show.ts';

const MIN = 60_000;
/** Later than this a line no longer fits, but for the one that ends it. */
const FITS_MS = 2 * MIN;
/** A page in view says a line first: the others of this browser then keep still. */
const OTHERS_FIRST_MS = 4000;

type Screen = 'focus' | 'break';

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
  text: string;
  /** It says that the time is up. */
  ends: boolean;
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

function lay(screen: Screen, moments: readonly Spoken[]): void {
  const now = Date.now();
  const lines = moments.map(({ m, kind }): Line => {
    const text = kind ? pickLine(kind) : 'v2.push.timeUp';
    return { at: now + m * MIN, text, ends: !kind || kind === 'brkEnd' };
  });
  plans[screen] = { of: running(screen), lines };
  layOutside(screen);
}

/** A name on a screen that others may see is the person's choice. */
function taskLine(screen: Screen): string {
  const task = findTask(screen === 'break' ? S.activeBreak?.taskId : sess?.taskId);
  return S.nudgeShowTask === true ? (task?.name ?? '') : '';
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

function layFocus(task: TaskRecord | undefined, minutes: number, first: 'start' | 'back' | null): void {
  const open = sess?.openEnded || task?.openEnded;
  // Too much right now: nothing is said.
  lay('focus', calmOn() ? [] : focusMoments(open ? null : minutes, S.sessPing, first, workKind(task)));
}

function layBreak(fresh: boolean): void {
  const left = ((S.activeBreak?.endTs ?? 0) - Date.now()) / MIN;
  lay('break', left > 0 ? breakMoments(left, S.brkPing, fresh) : []);
}

/** `moment`: what is said first. */
export function armSessionPings(task: TaskRecord, minutes: number, moment: 'start' | 'back' | null): void {
  if (running('focus')) layFocus(task, minutes, moment);
}

const hush = (screen: Screen): void => {
  plans[screen] = null;
  shown[screen] = null;
  layOutside(screen);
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
function paintLine(screen: Screen, said: Said, matters: boolean): boolean {
  shown[screen] = said;
  const el = document.getElementById(screen === 'break' ? 'brknudge' : 'sessnudge');
  if (!el) return false;
  el.textContent = said.text;
  el.hidden = false;
  (screen === 'focus' ? board.renderSession : board.paintBreak)?.();
  return matters ? inView() : !document.hidden;
}

/** Whether this page is the one to say it: each line is said once in this browser. */
function mine(screen: Screen, at: Instant): boolean {
  const told = dev().noticesHeard ?? {};
  const last = told[screen] ?? 0;
  if (last >= at && last <= Date.now()) return false;
  setDev({ noticesHeard: { ...told, [screen]: Date.now() } });
  return true;
}

function tell(screen: Screen, line: Line): void {
  const { at, text, ends } = line;
  const seen = paintLine(screen, { text: t(text), ends }, ends);
  if (!mine(screen, at) || seen || !canNotify() || (!ends && quietAt(Date.now()))) return;
  if (onDevice(screen, { at, title: '', body: '', tag: outsideTag(screen, line) })) return;
  note(t(text), taskLine(screen), `tolvek-${screen}`, { tab: 'now' }, { silent: !ends });
}

function sayLine(screen: Screen, now: Instant): void {
  const of = running(screen);
  if (!of) {
    hush(screen);
    return;
  }
  if (plans[screen]?.of !== of) {
    if (screen === 'break') layBreak(false);
    else layFocus(findTask(sess?.taskId), minutesLeft(), null);
  }
  const plan = plans[screen] as Plan;
  const upTo = document.hidden ? now - OTHERS_FIRST_MS : now;
  const due = plan.lines.filter((line) => line.at <= upTo);
  plan.lines = plan.lines.filter((line) => line.at > upTo);
  const line = due.at(-1);
  if (line && (line.ends || now - line.at < FITS_MS)) tell(screen, line);
}

/** Minutes before the next thing that has its own time. */
const WARN_LEADS = [5, 10];
let lookedAt = 0;
let warned = '';
let warnedStart: Instant = 0;

/** Whether a session has told of what starts then. */
export const warnedOf = (start: Instant): boolean => start === warnedStart;

export const transitionOn = (): boolean => S.transitionWarn !== false;

const warning = (name: string, mins: number): { title: string; body: string } => ({
  title: t('v2.transition.title', { name: name || t('v2.fit.fixedThing'), time: fmtHm(mins) }),
  body: t('v2.transition.body'),
});

function layWarnings(start: Instant, name: string): void {
  layOnDevice(
    'trans',
    WARN_LEADS.map((lead) => ({
      ...warning(name, lead),
      at: start - lead * MIN,
      tag: `trans|${start}|${lead}`,
    })),
  );
}

/** In a session the next fixed thing is told of in time to wind down. Read anew: the day may have changed meanwhile. */
function warn(now: Instant): void {
  const minute = Math.floor(now / MIN);
  if (!transitionOn()) layOnDevice('trans', []);
  if (minute === lookedAt || !running('focus') || !transitionOn()) return;
  lookedAt = minute;
  const task = findTask(sess?.taskId);
  const edge = nextEdge(task ?? null);
  const told = edge && edge.kind !== 'bed' && edge.name !== task?.name;
  const start = told ? dayAt(todayStr(), 0, edge.at).getTime() : 0;
  if (told && canNotify() && !quietAt(start)) layWarnings(start, edge.name);
  else layOnDevice('trans', []);
  const lead = told && WARN_LEADS.find((n) => edge.mins <= n && edge.mins > n - 2);
  if (!lead) return;
  const what = `${edge.at}|${edge.name}|${lead}`;
  if (what === warned) return;
  warned = what;
  warnedStart = start;
  const { title, body } = warning(edge.name, edge.mins);
  const device = onDevice('trans', { at: start - lead * MIN, title, body, tag: `trans|${start}|${lead}` });
  const seen = paintLine('focus', { text: `${title}. ${body}`, ends: false }, true);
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
