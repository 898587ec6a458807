// The next thing, told outside the page: on the phone's widget and lock screen, in the computer's tray and widget.
import type { WidgetBlock } from '../../lib/plugins.d.ts';
import { nowMin, zhm } from '../base/clock.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { can, desktopApp, nativeApp, plug } from '../core/host.ts';
import { outside } from '../core/outside.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { mainNow } from '../day/on-now.ts';
import { quietly } from '../frame/quietly.ts';
import { harbourState } from '../harbour/state.ts';
import { dvBlocks } from '../plan/day-blocks.ts';
import { todayFocusMin } from '../progress/book.ts';
import { type Commitment, commitmentsOn } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';
import { nextTask } from '../tasks/queue.ts';
import { fireScheme } from './scheme.ts';
import { widgetDay, widgetHarbour, widgetNext } from './widget.ts';

/** The phone's lock screen shows it unless somebody turned that off. */
export const lockNextCan = (): boolean => nativeApp() && deviceKind() === 'android';
export const lockNextOn = (): boolean => lockNextCan() && dev().lockNext !== false;

interface Next {
  name: string;
  when: string;
  /** When it is over; 0 for what has no end. */
  until: Instant;
}

const SOON_MIN = 30;

function timedNext(): Commitment | null {
  const now = nowMin();
  const ahead = commitmentsOn().filter((c) => c.kind === 'commitment' && !c.over && c.to > now);
  return mainNow(ahead, now, SOON_MIN, (c) => c.from) ?? ahead.sort((a, b) => a.from - b.from)[0] ?? null;
}

function nextUp(): Next | null {
  if (sess) return null;
  const c = quietly(timedNext);
  if (c) {
    const time = c.span || zhm(c.from);
    const when = c.from <= nowMin() ? t('v2.lock.onNow') : t('v2.lock.at', { time });
    return { name: c.label || c.name, when, until: dayAt(todayStr(), 0, c.to).getTime() };
  }
  const task = quietly(nextTask);
  return task ? { name: task.name, when: t('v2.now.suggested'), until: 0 } : null;
}

function dayForWidget(): WidgetBlock[] | null {
  if (!desktopApp()) return null;
  return dvBlocks(todayStr())
    .map((block) => ({
      from: Math.trunc(block.from),
      to: Math.trunc(block.to),
      name: String(block.label || block.name || '').slice(0, 80),
      kind: block.kind,
      done: !!(block.over || block.done || findTask(block.taskId)?.status === 'done'),
    }))
    .filter(({ name, from, to }) => name && to > from);
}

const NAME_MAX = 60;
/** An address that comes while the first paint settles makes an older phone app close itself. */
const widgetReady = (): boolean => performance.now() >= 8000;
let lastPushedNext: string | null = null;

/** The way to the widget of an Android app that is older than its plugin's verb: only what changed, for it shows. */
function pushNextToWidget(): void {
  const name = (nextTask()?.name ?? '').slice(0, NAME_MAX);
  if (!widgetReady() || name === lastPushedNext) return;
  lastPushedNext = name;
  fireScheme(`tolvek://next?task=${encodeURIComponent(name)}`);
}

let nextSent = '';

/** Hands it over when it changed. `force`: a setting did. */
export function sendNextUp(force = false): void {
  if (demoOn() || (!nativeApp() && !desktopApp())) return;
  if (!can(outside(), 'setNextTask')) {
    if (lockNextCan()) quietly(pushNextToWidget);
    return;
  }
  const next = nextUp();
  const lock = !!next && lockNextOn();
  const day = quietly(dayForWidget) ?? null;
  const sent = JSON.stringify([next, lock, day]);
  if (sent === nextSent && !force) return;
  nextSent = sent;
  widgetNext({ name: next?.name ?? '', lock, when: next?.when ?? '', until: next?.until ?? 0 });
  if (day) widgetDay(todayStr(), day);
}

/** Today's harbour, for the widgets that draw it. */
export function paintWidgets(): void {
  if (demoOn() || !plug(outside())) return;
  const { built, capacity, lights } = harbourState();
  widgetHarbour({ built, capacity, lights, minutes: Math.trunc(todayFocusMin()), day: todayStr() });
}
