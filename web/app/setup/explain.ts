// The first reward for beginning, and the first for coming back, are explained once, when they have been seen.
import { t } from '../base/words.ts';
import { secondRunOn } from '../core/flags.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { toast } from '../frame/toast.ts';

const SEEN_MS = 1700;

export function explainFirst(back: boolean): void {
  const key = back ? 'explainedReturn' : 'explainedStart';
  if (!secondRunOn() || S.flags[key]) return;
  S.flags[key] = present();
  save();
  setTimeout(() => toast(t(back ? 'v2.redesign.explainReturn' : 'v2.redesign.explainStart')), SEEN_MS);
}
