// The rescue sheet's own sentence: recognised when it is sent, in whatever language it was written in.
import { t } from '../base/words.ts';

export const SEED_NAME_MAX = 120;
const MARK = '\u0000';

export function rescueSeed(said: string): boolean {
  const text = said.trim();
  if (!text) return false;
  if (text === t('v2.rescue.seed').trim()) return true;
  const [before = '', after] = t('v2.rescue.seedDue', { name: MARK }).trim().split(MARK);
  if (after === undefined || !text.startsWith(before) || !text.endsWith(after)) return false;
  const name = text.length - before.length - after.length;
  return name >= 1 && name <= SEED_NAME_MAX;
}
