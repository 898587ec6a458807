// Which sound a session gets. Chosen for the person unless they choose, changed with one tap, and better with every
// sound that is kept on or skipped.
import { board } from '../base/board.ts';
import { own } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { SoundId } from '../core/records/sound.ts';
import { sess } from '../core/running.ts';
import { availableEnvs, envAvailable, envById, envName } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { refreshLockCard } from './lock-card.ts';
import { playEnv, probeEnvFiles, stopEnv, toggleEnvPlayback } from './player.ts';
import { envEl, envForTask, envPlaying, envUserPaused, setEnvForTask } from './playing.ts';

/** A skip this soon is a verdict on the sound; later it was simply enough of it. */
const VERDICT_MIN = 4;
const KEPT_MAX_MIN = 120;
/** Now and then something untried, or it would never learn that its first choice is not the best. */
const EXPLORE = 0.22;

/** When the listening that is being counted began; 0 when none is. */
let envStartedAt = 0;

/** What the work is and when: another sound may be right for reading in the evening. */
export function envContext(task: TaskRecord | null | undefined): string {
  const hour = new Date().getHours();
  return `${task?.cat || 'Other'}|${hour < 12 ? 'am' : hour < 18 ? 'pm' : 'eve'}`;
}

type Stat = (typeof S.envStats)[string];

function envStat(id: string, context: string): Stat {
  const key = `${id}@${context}`;
  const stat = own(S.envStats, key) ?? { kept: 0, picks: 0, skips: 0, n: 0 };
  S.envStats[key] = stat;
  return stat;
}

export function envScore(id: string, context: string): number {
  const here = envStat(id, context);
  const everywhere = Object.entries(S.envStats).filter(([key]) => key.startsWith(`${id}@`));
  // Few starts here: what the sound did elsewhere speaks too, at half its weight.
  const weight = Math.min(1, here.n / 4);
  const value = (what: 'kept' | 'picks' | 'skips') => {
    const all = everywhere.reduce((sum, [, stat]) => sum + stat[what], 0);
    return here[what] * weight + all * (1 - weight) * 0.5;
  };
  const studied = envById(id)?.ev === 'studied' ? 4 : 0;
  return value('kept') + value('picks') * 6 - value('skips') * 25 + studied;
}

export function envSuggest(task: TaskRecord | null | undefined, exclude?: string | null): SoundId | null {
  const context = envContext(task);
  const pool = availableEnvs()
    .filter((e) => e.id !== exclude)
    .map(({ id }) => ({ id, score: envScore(id, context), n: envStat(id, context).n }));
  const untried = pool.filter((e) => e.n === 0 && e.score >= 0);
  if (untried.length && Math.random() < EXPLORE)
    return untried[Math.floor(Math.random() * untried.length)]!.id;
  return (
    pool.reduce<(typeof pool)[number] | null>((a, b) => (a && a.score >= b.score ? a : b), null)?.id ?? null
  );
}

/** Starts the sound of a session, or goes on with the one that was silenced. */
export async function envForSession(task: TaskRecord | null | undefined): Promise<void> {
  if (S.envMode === 'off') return;
  if (envPlaying && envEl && envUserPaused) {
    await toggleEnvPlayback();
    envStartedAt = Date.now();
    return;
  }
  const asked = sess;
  await probeEnvFiles();
  // Ended, paused or silenced while we were looking.
  if (asked !== sess || sess?.paused || (S.envMode as string) === 'off') return;
  setEnvForTask(task ?? null);
  const picked = S.envMode === 'manual' ? envById(S.envPick) : null;
  const id = picked && envAvailable(picked) ? picked.id : envSuggest(task);
  if (!id || !(await playEnv(id))) return;
  count(id, S.envMode === 'manual');
  save();
  if (sess) board.renderSession?.();
}

/** A sound was started for a session. */
function count(id: SoundId, byHand: boolean): void {
  envStartedAt = Date.now();
  const stat = envStat(id, envContext(envForTask()));
  stat.n += 1;
  if (byHand) stat.picks += 1;
}

/** Learns from a listening that ends now. To be called before the sound is stopped. */
export function bankEnv(skipped = false): void {
  if (!envPlaying || !envStartedAt) return;
  const minutes = Math.max(0, (Date.now() - envStartedAt) / 60_000);
  const stat = envStat(envPlaying, envContext(envForTask()));
  if (skipped && minutes < VERDICT_MIN) stat.skips += 1;
  else stat.kept += Math.min(KEPT_MAX_MIN, minutes);
  envStartedAt = 0;
  save();
}

/** Something else, at once and without a question. */
export async function skipEnv(): Promise<void> {
  const was = envPlaying;
  const seconds = envStartedAt ? Math.floor((Date.now() - envStartedAt) / 1000) : 0;
  quietly(() => board.track?.('sound_skipped', { sound: was ?? 'none', seconds }));
  bankEnv(true);
  const next = envSuggest(envForTask(), was);
  stopEnv(true);
  if (!next) {
    toast(t('messages.nothingElseToTry'));
    repaint();
    return;
  }
  if (!(await playEnv(next))) {
    repaint();
    return;
  }
  count(next, false);
  if (S.envMode === 'manual') S.envPick = next;
  save();
  repaint();
  toast(t('messages.noted', { name: envName(envById(next)) }));
}

function repaint(): void {
  refreshLockCard();
  if (sess) board.renderSession?.();
  else render();
}

export async function chooseEnv(id: SoundId): Promise<void> {
  if (!guard()) return;
  S.envMode = 'manual';
  S.envPick = id;
  envStat(id, envContext(envForTask())).picks += 1;
  save();
  refreshSettings();
  if (!sess || sess.paused) {
    repaint();
    return;
  }
  bankEnv(false);
  if (await playEnv(id)) envStartedAt = Date.now();
  repaint();
}

export function setEnvMode(mode: 'auto' | 'manual' | 'off'): void {
  if (!guard()) return;
  S.envMode = mode;
  save();
  if (mode === 'off') {
    bankEnv(false);
    stopEnv();
    refreshLockCard();
  } else if (sess && !sess.paused && !envPlaying) void envForSession(envForTask());
  if (sess) board.renderSession?.();
  refreshSettings();
  render();
}
