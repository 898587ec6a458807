// Asking the server about challenges, and all that follows from an answer: scores that it doesn't know yet, the days that
// are open, and their tasks.
import { metServer } from '../account/sync-lock.ts';
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { quietly } from '../frame/quietly.ts';
import { render, requestRender } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { missedSoon } from './missed.ts';
import { boardFrom, isPaced, totalFrom, type WindowsAnswer, windowsFrom } from './records.ts';
import { isNetwork, saidBy } from './refused.ts';
import { myScoreFor, scoreOf } from './score.ts';
import {
  boards,
  challenges,
  chOpen,
  chSessions,
  findChallenge,
  startLoad,
  takeChallenges,
  togethers,
} from './state.ts';
import { syncChallengeTasks } from './windows.ts';

/** The rule by which scores are counted here. */
const RULE = 2;

const reachable = (): boolean => !!token() && !demoOn() && !offline();

/** The days or weeks of one. Without an answer the last one stands. */
export async function askWindows(id: string): Promise<WindowsAnswer | null> {
  if (!reachable()) return null;
  try {
    const answer = windowsFrom(await api(`/api/challenges/${encodeURIComponent(id)}/sessions`));
    if (answer) chSessions.set(id, answer);
    return answer;
  } catch {
    return null;
  }
}

async function loadChallengeSessions(id: string): Promise<WindowsAnswer | null> {
  const answer = await askWindows(id);
  if (answer?.justMissed) missedSoon(id, askWindows);
  return answer;
}

/** Sent as if somebody were in it already: right after joining the list doesn't say so yet. */
export async function pushChallengeScore(id: string): Promise<void> {
  const challenge = findChallenge(id);
  if (!challenge) return;
  const score = scoreOf(challenge);
  try {
    await api('/api/challenges/score', { method: 'POST', body: { id: Number(id), score, v: RULE } });
    challenge.myScore = score;
  } catch {
    // The next load sees that it still differs.
  }
}

/** Tells the server of each score that has changed here. */
export async function reconcileScores(): Promise<void> {
  if (!reachable()) return;
  for (const challenge of challenges()) {
    const score = myScoreFor(challenge);
    if (score === null || score === challenge.myScore) continue;
    await pushChallengeScore(challenge.id);
    if (chOpen === challenge.id) await loadTogether(challenge.id);
  }
}

export async function loadChallenges(): Promise<void> {
  if (!reachable()) return;
  const counts = startLoad();
  let list: unknown;
  try {
    list = (await api('/api/challenges')).challenges;
  } catch {
    return;
  }
  if (!counts() || !takeChallenges(list)) return;
  await reconcileScores();
  for (const challenge of challenges())
    if (challenge.joined && isPaced(challenge)) await loadChallengeSessions(challenge.id);
  // What another device has begun, or thrown out, comes first.
  await metServer();
  if (quietly(syncChallengeTasks)) quietly(() => board.remindAll?.());
  requestRender();
}

/** What everybody has done together. Nothing is shown of it before there is an answer. */
export async function loadTogether(id: string): Promise<void> {
  try {
    const total = totalFrom((await api(`/api/challenges/board?id=${encodeURIComponent(id)}`)).together);
    if (total) togethers.set(id, total);
    requestRender();
  } catch {
    // What was known stays.
  }
}

export async function openBoard(id: string): Promise<void> {
  await pushChallengeScore(id);
  try {
    const { board: rows } = await api(`/api/challenges/board?id=${encodeURIComponent(id)}`);
    boards.set(id, boardFrom(rows));
    render();
  } catch (error) {
    toast(saidBy(error, t(isNetwork(error) ? 'errors.couldNotReachBoard' : 'errors.couldNotReadBoard')));
  }
}
