// The ambient sound that plays now, and the task it was chosen for.
import type { SoundId } from '../core/records/sound.ts';
import type { TaskRecord } from '../core/task.ts';
import { findTask } from '../tasks/measures.ts';

/** The one element an ambient sound plays through. There before the sound has begun. */
export let envEl: HTMLAudioElement | null = null;
/** Set once it has begun. */
export let envPlaying: SoundId | null = null;
/** Silenced for a moment, without losing its place. */
export let envUserPaused = false;

export function setEnvEl(el: HTMLAudioElement | null): void {
  envEl = el;
}

export function setEnvPlaying(id: SoundId | null): void {
  envPlaying = id;
  envUserPaused = false;
}

export function setEnvPaused(paused: boolean): void {
  envUserPaused = paused;
}

let chosenFor: TaskRecord | null = null;

export function setEnvForTask(task: TaskRecord | null): void {
  chosenFor = task;
}

/** As it stands now: it may have been renamed, and a merge puts a new record in its place. */
export const envForTask = (): TaskRecord | null => findTask(chosenFor?.id) ?? chosenFor;
