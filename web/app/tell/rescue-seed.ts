// The rescue sheet's own sentence: recognised when it is sent, in whatever language it was written in.
import { t } from '../base/words.ts';

export const SEED_NAME_MAX = 120;
const MARK = '\u0000';

/** The name it puts first, empty when there is none; nothing for any other sentence. */
export function rescueFirst(said: string): string | undefined {
  const text = said.trim();
  if (!text) return undefined;
  if (text === t('v2.rescue.seed').trim()) return '';
  const [before = '', after] = t('v2.rescue.seedDue', { name: MARK }).trim().split(MARK);
  if (after === undefined || !text.startsWith(before) || !text.endsWith(after)) return undefined;
  const length = text.length - before.length - after.length;
  return length >= 1 && length <= SEED_NAME_MAX
    ? text.slice(before.length, before.length + length)
    : undefined;
}

export const rescueSeed = (said: string): boolean => rescueFirst(said) !== undefined;
