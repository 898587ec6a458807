// What a running session asks of the device it runs on: the world held off, reminders, its card on the lock screen and
// a sound. Standing it down and up again is the same whoever pauses, and on whichever device.
import { board } from '../base/board.ts';
import { sess } from '../core/running.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { bankEnv, envForSession } from '../sound/choice.ts';
import { refreshLockCard, stopCardHolder } from '../sound/lock-card.ts';
import { stopEnv } from '../sound/player.ts';
import { findTask } from '../tasks/measures.ts';
import { webSessionCardSoon } from './card.ts';
import { armTimer, minutesLeft } from './clock.ts';

/** Starts the sound for a task. With it the lock screen may have a clock to keep. */
export function soundFor(task: TaskRecord | undefined): void {
  void envForSession(task).then(armTimer, () => undefined);
}

/** Ends the sound, counting what was heard of it. */
export function quietSound(immediate: boolean): void {
  quietly(() => bankEnv());
  quietly(() => stopEnv(immediate));
}

/** `over`: it doesn't go on here. */
export function standDown(over = false): void {
  quietly(() => board.focusOff?.());
  quietly(() => board.clearSessionPings?.());
  if (over) quietly(stopCardHolder);
  quietSound(over);
  quietly(refreshLockCard);
  webSessionCardSoon();
}

/** After a pause. */
export function standUp(): void {
  if (!sess) return;
  quietly(() => board.leaveBreak?.());
  const task = findTask(sess.taskId);
  const minutes = minutesLeft();
  quietly(() => board.focusOn?.(minutes));
  if (!sess.joined && task) quietly(() => board.armSessionPings?.(task, minutes, 'back'));
  soundFor(task);
  quietly(refreshLockCard);
  webSessionCardSoon();
}
