// Two sessions run at once: one was begun where the other couldn't be seen. One thing at a time, so the person says which
// goes on. What was worked counts for both, and no minute twice.
import { board } from '../base/board.ts';
import { minutesWord } from '../base/lengths.ts';
import { esc, html, press } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { deviceNamed } from '../core/device-kind.ts';
import { type RunningSession, sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { syncNow } from '../core/sync/exchange.ts';
import { clockAhead } from '../core/sync/server-clock.ts';
import { isVoyage } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { findTask } from '../tasks/measures.ts';
import { removeTasks } from '../tasks/remove.ts';
import { awakeMin, saidLength } from './awake.ts';
import { runsElsewhereHTML } from './banners.ts';
import { letGo, saveBooked } from './close.ts';
import { bankForLater } from './later.ts';
import { sessTitle } from './naming.ts';
import {
  asRunning,
  live,
  liveTitle,
  othersOn,
  publishStart,
  sessionApi,
  tellDevicesPaused,
  twoRun,
} from './shared.ts';
import { bookSitting } from './sitting.ts';
import { standDown } from './stand.ts';

/** Whoever doesn't answer lets both go on, and isn't asked again. */
const asked = new Set<number>();

export function askWhichGoesOn(): void {
  if (!live || !twoRun()) {
    closeOverlay('twosess');
    return;
  }
  if (asked.has(live.startTs)) return;
  asked.add(live.startTs);
  const [here, there] = [sessTitle(), liveTitle()];
  const on = nameList(othersOn().map(deviceNamed));
  mountSheet(
    'twosess',
    () => html`<section class="sheet deep ask" id="twosesssheet" aria-labelledby="twosesst"><span class="grab"></span>
    <h2 id="twosesst">${esc(t('errors.sessionAlreadyRunning'))}</h2><p>${runsElsewhereHTML()}</p><p>${esc(t('v2.session.whichOne', { name: here }))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('goOnHere')}>${esc(t('v2.brk.continueWith', { name: here }))}</button>
    <button type="button" class="btn btn--secondary btn--full" ${press('goOnThere')}>${esc(t('v2.brk.continueWith', { name: there }))} (${esc(on)})</button></div></section>`,
  );
}

type Began = Pick<RunningSession, 'startTs' | 'clockMs'>;

const beganAt = ({ startTs, clockMs = 0 }: Began): number => startTs - clockMs;

/** Books a session that doesn't go on, as the one that runs. Since the other one began, the minutes are that one's. */
function setAside(session: RunningSession, other: Began): number {
  const mine = sess;
  const task = findTask(session.taskId);
  setSess(session);
  const alone = Math.max(0, Math.round((beganAt(other) - beganAt(session)) / 60_000));
  saidLength(Math.min(awakeMin(), alone));
  quietly(() => board.tellBuddiesFinished?.());
  const { mins } = bankForLater(task);
  // The other device is to find that it is over.
  if (!mins) bookSitting(task, 0, { partial: true, unfinished: true });
  setSess(mine === session ? null : mine);
  if (task?.fixedKey || isVoyage(task)) removeTasks(({ id }) => id === session.taskId);
  return mins;
}

export async function goOnHere(): Promise<void> {
  closeOverlay('twosess');
  // What the other one works on may have been made there.
  await syncNow();
  if (!sess || !live || !twoRun()) return;
  const { startTs } = live;
  setAside(asRunning(live), sess);
  save();
  // The other device is to find the record when it hears of the end.
  await board.pushCloud?.();
  await sessionApi('end', { startTs }).catch(() => undefined);
  const task = findTask(sess?.taskId);
  if (task) await publishStart(task);
  if (sess?.pausedMs) await tellDevicesPaused();
}

export function goOnThere(): void {
  closeOverlay('twosess');
  if (!sess || !live || !twoRun()) return;
  quietly(() => board.stopWatchingVoyage?.());
  standDown(true);
  S.block = null;
  const mins = setAside(sess, { startTs: live.startTs, clockMs: clockAhead(live.ahead) });
  saveBooked();
  letGo(() => {
    render();
    if (mins) toast(t('v2.reward.banked', { time: minutesWord(mins) }));
  });
}
