// The name of a new account: whether it can be had is said while it is typed.
import { t } from '../../app/base/words.ts';
import { ask } from './ask.ts';
import { at, field } from './card.ts';

export const NAME = /^[a-z0-9_]{3,20}$/;

/** An account is being made, so the name must be nobody's. */
let wanted = false;
/** The last name that the server called free. */
let free = '';
let timer: ReturnType<typeof setTimeout> | undefined;

export const nameTyped = (): string => field('u').value.trim().toLowerCase();

function hint(text: string, good = false): void {
  const line = at('uhint');
  // Said once, and not anew with every letter.
  if (line.textContent !== text) line.textContent = text;
  line.className = good ? 'fnote hint--good' : 'fnote';
  line.hidden = !text;
}

async function check(name: string): Promise<void> {
  const { said } = await ask('GET', `/api/auth/available?u=${encodeURIComponent(name)}`);
  // Another one may stand there by now.
  if (nameTyped() !== name || !wanted) return;
  free = said.available === true ? name : '';
  if (free) hint(t('v2.site.login.available', { username: name }), true);
  else if (said.code === 'notAllowed') hint(t('v2.username.notAllowed'));
  else hint(said.reason || t('v2.site.login.notAvailable'));
}

/** Asks at once when the answer has not come yet. */
export async function nameIsFree(): Promise<boolean> {
  clearTimeout(timer);
  if (free !== nameTyped()) await check(nameTyped());
  return free === nameTyped();
}

function changed(): void {
  const name = nameTyped();
  free = '';
  clearTimeout(timer);
  if (!wanted || !name) hint('');
  else if (!NAME.test(name)) hint(t('v2.site.login.nameForm'));
  else {
    hint(t('v2.site.login.checking'));
    timer = setTimeout(() => check(name).catch(() => hint('')), 350);
  }
}

export function watchName(newAccount: boolean): void {
  wanted = newAccount;
  changed();
  field('u').addEventListener('input', changed);
}
