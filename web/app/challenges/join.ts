// Joining a challenge, leaving it, and working on it out of turn.
import { board } from '../base/board.ts';
import { plural, t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { guard, guardRun } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { alreadyRunning, startThis } from '../session/start.ts';
import { isOpen } from '../tasks/measures.ts';
import { removeTasks } from '../tasks/remove.ts';
import { askWindows, loadChallenges, loadTogether, pushChallengeScore } from './load.ts';
import { isPaced } from './records.ts';
import { isNetwork, saidBy } from './refused.ts';
import { boards, chSessions, findChallenge, togethers } from './state.ts';
import { challengeTask, chLen, layWindow, untouched } from './windows.ts';

/** One at a time: a second press finds the first one on its way. */
let busy = false;

async function once(step: () => Promise<void>): Promise<void> {
  if (busy) return;
  busy = true;
  try {
    await step();
  } finally {
    busy = false;
  }
}

export const joinChallenge = (id: string): Promise<void> =>
  once(async () => {
    if (!guard()) return;
    const body = {
      id: Number(id),
      tzMin: -new Date().getTimezoneOffset(),
      // Only the name outlives a change of the clocks.
      tzName: globalThis.TOLVEK_CLOCK?.zone || Intl.DateTimeFormat().resolvedOptions().timeZone || '',
    };
    try {
      await api('/api/challenges/join', { method: 'POST', body });
    } catch (error) {
      const network = isNetwork(error);
      const missed = offline() ? 'errors.offlineWillWorkLater' : 'errors.couldNotReachTolvekMinute';
      toast(saidBy(error, t(network ? missed : 'errors.couldNotJoin')));
      quietly(() => board.track?.('join_failed', { network }));
      return;
    }
    const challenge = findChallenge(id);
    if (challenge) challenge.joined = true;
    let made = false;
    if (challenge && isPaced(challenge)) {
      await askWindows(id);
      made = layWindow(challenge, true);
      save();
    }
    await pushChallengeScore(id);
    await loadChallenges();
    void loadTogether(id);
    render();
    toast(t(made ? 'success.taskAddedToList' : 'success.youAreIn'));
  });

/** What was worked on stays, as a task like any other. It keeps its day, so that joining again hands out no second one. */
export const leaveChallenge = (id: string): Promise<void> =>
  once(async () => {
    try {
      await api('/api/challenges/leave', { method: 'POST', body: { id: Number(id) } });
    } catch (error) {
      toast(saidBy(error, t('errors.couldNotLeave')));
      return;
    }
    for (const known of [boards, togethers, chSessions]) known.delete(id);
    const challenge = findChallenge(id);
    if (challenge) challenge.joined = false;
    const gone = removeTasks((task) => task.chId === id && isOpen(task) && untouched(task)).length;
    for (const task of S.tasks) {
      if (task.chId !== id) continue;
      delete task.chId;
      delete task.chTitle;
    }
    save();
    await loadChallenges();
    render();
    toast(gone ? t('v2.ch.leftToast', { tasks: plural('v2.unit.tasks', gone) }) : t('success.leftTheBoard'));
  });

/** "Get ahead": on what there is of it, or on a task that carries its name. */
export function startChallengeSession(id: string): void {
  if (alreadyRunning() || !guardRun()) return;
  const challenge = findChallenge(id);
  let task = S.tasks.find((each) => each.chId === id && isOpen(each));
  if (!task && !challenge) return;
  if (!task && challenge) {
    const { title, sessionMin, endsAt } = challenge;
    task = challengeTask(challenge, {
      id: uid(),
      name: title,
      len: chLen(sessionMin, S.prefLen),
      ...(endsAt && { due: new Date(endsAt.at).toISOString() }),
    });
    S.tasks.push(task);
    save();
  }
  if (task) startThis(task.id);
}
