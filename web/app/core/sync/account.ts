// Whose account this browser holds. Nobody ever sees a word of who was here before.

import { dev, forgetPerson, me, setDev, type User } from '../device.ts';
import { persistLocal } from '../disk.ts';
import { forgetKeys, TOKEN_KEY, USER_KEY } from '../keys.ts';
import { emptyOutside } from '../outside.ts';
import { clone } from '../plain.ts';
import { markClean } from '../stamps.ts';
import { DEFAULTS, replaceState } from '../state.ts';

/** Takes the person out of this browser and out of the page. What belongs to the device itself stays. */
export function forgetAccount(keep: readonly string[] = []): void {
  emptyOutside();
  replaceState(clone(DEFAULTS));
  markClean();
  forgetKeys('account', keep);
  forgetPerson();
}

/** Before the first paint: another account's state is thrown away, never merged, and its running session never paid. */
export function guardAccount(user: User | null = me()): void {
  if (user?.id === undefined || user.id === null || user.id === '') return;
  const id = String(user.id);
  const { lastUserId } = dev();
  if (lastUserId && String(lastUserId) !== id) {
    forgetAccount([TOKEN_KEY, USER_KEY]);
    persistLocal();
  }
  setDev({ lastUserId: id });
}
