// The minutes that somebody typed for work that is over. An answer that can't be one is asked for again, not replaced.
import { t } from '../base/words.ts';
import { toast } from '../frame/toast.ts';

/** Null: the question stands. 0: nothing was typed, where that will do. */
export function minutesTyped(field: HTMLInputElement | null | undefined, least = 0): number | null {
  const minutes = Math.round(Number(field?.value) || 0);
  if (minutes >= least) return minutes;
  toast(t('errors.howLongDidItTake'));
  field?.select();
  return null;
}
