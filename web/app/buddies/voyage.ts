// Sailing together: one session that several people begin, pause and end as one. The server holds its start and its
// pauses; each page runs a session of its own from them.

import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { me, token } from '../core/device.ts';
import { live } from '../core/live-session.ts';
import { buddyPlanFrom, type PlanRecord, plans, putPlan, withNames } from '../core/plans.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api, failure } from '../core/sync/api.ts';
import { liveOn } from '../core/sync/live.ts';
import { offline } from '../core/sync/network.ts';
import { clockAhead } from '../core/sync/server-clock.ts';
import { CATS, SAIL_TITLE, sharedVoyageId, type TaskRecord, VOYAGE_NAME } from '../core/task.ts';
import { sessionElsewhere } from '../frame/busy.ts';
import { afterMoments } from '../frame/moments.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { isBooked } from '../progress/book.ts';
import { noteAwake, sleptLong } from '../session/awake.ts';
import { tick } from '../session/clock.ts';
import { letGo } from '../session/close.ts';
import { completeSession } from '../session/finish.ts';
import { paintSessionName } from '../session/naming.ts';
import { followDevicePause } from '../session/pause.ts';
import { tellDevicesPaused } from '../session/shared.ts';
import { startSession } from '../session/start.ts';
import { refreshLockCard } from '../sound/lock-card.ts';
import { findTask } from '../tasks/measures.ts';
import { answered, asking, isNews, tell, tellAgain } from './outbox.ts';

export const SAIL_MIN = 25;
const MIN_MINS = 15;
const MAX_MINS = 600;

/** Whoever comes later than this was not there from the start, and isn't credited with that time. */
const LATE_MS = 3 * 60_000;
/** Two clocks of one voyage differ by less than this; then the server's holds. */
const NEAR_MS = 10_000;

/** Voyages that this page has been on: none begins here twice. */
export const sailStarted = new Set<string>();

const voyageTask = (): TaskRecord | undefined => {
  const task = findTask(sess?.taskId);
  return task?.voyage && task.planId ? task : undefined;
};

/** The plan that the running session belongs to. */
function sailPlanOfSession(): PlanRecord | undefined {
  const id = findTask(sess?.taskId)?.planId;
  return id ? plans.find((plan) => plan.id === id) : undefined;
}

const notMe = (name: string): string => (name === me()?.username ? '' : name);

/* What the others are told */

export function tellBuddiesPaused(paused: boolean): void {
  const id = voyageTask()?.planId;
  if (id && !sailPlanOfSession()?.endedAt) tell('pause', { id, paused });
}

export function tellBuddiesNamed(id: string, title: string, cat: string): void {
  tell('name', { id, title, cat });
}

/** However somebody leaves, the voyage is over for all: from the other side it looks the same. */
export function tellBuddiesFinished(): void {
  const id = voyageTask()?.planId;
  if (!id) return;
  sailStarted.add(id);
  if (!sailPlanOfSession()?.endedAt) tell('finish', { id });
}

/* Setting off */

const taskOf = (plan: PlanRecord): TaskRecord => ({
  id: sharedVoyageId(plan.id),
  planId: plan.id,
  name: plan.title && plan.title !== SAIL_TITLE ? plan.title : VOYAGE_NAME,
  planWith: withNames(plan),
  cat: 'Life',
  priority: 3,
  status: 'queued',
  len: Math.min(MAX_MINS, Math.max(MIN_MINS, plan.mins || SAIL_MIN)),
  sessionsLeft: 1,
  bucket: 'now',
  openEnded: true,
  fixed: true,
  pinned: true,
  voyage: true,
  created: Date.now(),
});

/** The time before somebody came is none that they worked: to their clock it is a pause. */
function cameLate(ms: number): void {
  if (!sess || ms <= LATE_MS) return;
  sess.pausedMs = ms;
  void tellDevicesPaused();
  tick();
}

/** Once everybody has said yes it begins here, unless something runs already. */
export function startAgreedSailNow(): void {
  if (sess) return;
  const under = plans.filter((p) => p.sailNow && !p.endedAt && (p.sailing || p.state === 'agreed'));
  const elsewhere = sessionElsewhere();
  // The others have not heard that it is over.
  const left = under.find((p) => isBooked(p.startedAt));
  if (left && !elsewhere && isNews()) tell('finish', { id: left.id });
  const plan = under.find((p) => !sailStarted.has(p.id) && !isBooked(p.startedAt));
  if (!plan) return;
  // What a person's devices are on together is known by its start, however wrong their clocks are.
  const since = plan.startedAt ?? Date.now();
  const clockMs = Math.max(clockAhead(0), since - Date.now());
  const now = Date.now() + clockMs;
  // Another device of theirs may have heard a moment earlier. One that comes later is offered to take part.
  if (elsewhere && (live?.taskId !== sharedVoyageId(plan.id) || now - since > LATE_MS)) return;
  sailStarted.add(plan.id);
  const made = taskOf(plan);
  const task = findTask(made.id) ?? made;
  if (task === made) S.tasks.push(made);
  startSession(task, task.len ?? SAIL_MIN, { since, clockMs });
  cameLate(now - since);
  watchSharedVoyage();
  afterMoments(() => toast(t('messages.everyoneIn')));
}

/* Following the others */

/** A pause by anybody holds for everybody, and so does its end. */
export function followSharedPause(): void {
  const plan = sailPlanOfSession();
  if (!sess || !plan?.startedAt || plan.endedAt || !isNews()) return;
  const { clockMs = 0 } = sess;
  const now = Date.now() + clockMs;
  const paused = plan.pausedAt !== null;
  const turned = paused !== sess.paused;
  const ending =
    turned && !paused ? Math.max(0, now - (sess.pauseStart ? sess.pauseStart + clockMs : now)) : 0;
  const own = sess.pausedMs + ending;
  // The server's pauses count, also those that this page slept through. Who came late has more of their own.
  const pausedMs = own - plan.pausedMs < NEAR_MS ? plan.pausedMs : own;
  if (!turned && pausedMs === sess.pausedMs) return;
  const pausedAt = Math.min(now, Math.max(plan.pausedAt ?? now, sess.startTs + pausedMs));
  if (!followDevicePause({ startTs: sess.startTs, paused, pausedMs, pausedAt })) return;
  void tellDevicesPaused();
  if (!turned) return;
  const by = notMe(plan.pausedBy);
  if (paused) toast(by ? t('messages.voyagePausedBy', { by }) : t('messages.voyagePaused'));
  else toast(by ? t('messages.voyageResumedBy', { by }) : t('messages.voyageResumed'));
}

/** What somebody called it, it is called for all. Written straight onto the task. */
export function followSharedName(): void {
  const plan = sailPlanOfSession();
  const task = findTask(sess?.taskId);
  if (!plan || !task || !isNews()) return;
  const name = plan.title && plan.title !== SAIL_TITLE ? plan.title : task.name;
  const cat = CATS.find((c) => c === plan.cat) ?? task.cat;
  // Somebody may have been taken off it.
  const planWith = withNames(plan);
  if (name === task.name && cat === task.cat && planWith === task.planWith) return;
  task.name = name;
  task.planWith = planWith;
  if (cat) task.cat = cat;
  save();
  paintSessionName();
  quietly(refreshLockCard);
}

/** After the reward has appeared, which would cover it. */
const SAID_AFTER_MS = 1200;

/** Somebody finished: it counts as finished here, with all that was worked until this page heard of it. */
export function stopEndedSailNow(): void {
  const plan = sailPlanOfSession();
  if (!sess || !plan?.endedAt) return;
  noteAwake();
  // A device that slept for hours meanwhile knows of no work.
  const over = Math.max(plan.endedAt, sess.startTs + sess.pausedMs) - (sess.clockMs ?? 0);
  if (sleptLong() && !(sess.paused && (sess.pauseStart ?? 0) < over)) {
    sess.paused = true;
    sess.pauseStart = over;
  }
  try {
    completeSession();
  } catch (error) {
    console.error(error);
    letGo(render);
  }
  const name = notMe(plan.endedBy);
  // "Both" are two.
  const said = !name
    ? t('v2.session.voyageOver')
    : plan.people.length > 1
      ? `${t('v2.session.voyageOver')} ${t('v2.session.voyageOverB', { name })}`
      : t('v2.session.voyageEndedBy', { name });
  setTimeout(() => afterMoments(() => toast(said)), SAID_AFTER_MS);
  if (name)
    quietly(() =>
      board.localNote?.(
        t('v2.session.voyageOverT'),
        t('v2.session.voyageOverB', { name }),
        `sailend${plan.id}`,
        {
          awaited: true,
        },
      ),
    );
}

/* The watch */

const WATCH_MS = 5000;
/** While the server tells of changes by itself. */
const WATCH_LIVE_MS = 15_000;

let sailWatch: ReturnType<typeof setTimeout> | undefined;

export function stopWatchingVoyage(): void {
  clearTimeout(sailWatch);
  sailWatch = undefined;
}

/** The tightest look there is: a minute behind, two people disagree about what they just did together. */
export function watchSharedVoyage(): void {
  if (sailWatch !== undefined) return;
  sailWatch = setTimeout(look, 0);
}

async function look(): Promise<void> {
  const id = voyageTask()?.planId;
  if (!id) {
    stopWatchingVoyage();
    return;
  }
  const turn = sailWatch;
  if (token() && !offline())
    try {
      const asked = asking();
      const answer = await api(`/api/plans/${encodeURIComponent(id)}`);
      const plan = buddyPlanFrom(answer.plan ?? answer);
      if (plan) {
        putPlan(plan);
        answered(asked);
        followVoyage();
      }
    } catch (error) {
      // No answer is no ending. Somebody who was taken off the plan goes on alone.
      if (failure(error).status === 404 && turn === sailWatch) {
        stopWatchingVoyage();
        const task = voyageTask();
        if (task) {
          task.planWith = '';
          save();
          paintSessionName();
        }
        return;
      }
    }
  // Stopped, or begun anew, meanwhile.
  if (turn === sailWatch) sailWatch = setTimeout(look, liveOn ? WATCH_LIVE_MS : WATCH_MS);
}

/** In this order: one that ended while paused still ends, and none that has ended begins again. */
export function followVoyage(): void {
  tellAgain();
  quietly(followSharedPause);
  quietly(followSharedName);
  quietly(stopEndedSailNow);
}
