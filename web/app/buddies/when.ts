// When something with others is: a day and a clock time, as one would say it.
import { dayDiffStr, dayStr, todayStr } from '../base/days.ts';
import { t, uiLocale } from '../base/words.ts';

function dayWord(at: number): string {
  const days = dayDiffStr(todayStr(), dayStr(at));
  if (days === 0) return t('common.today');
  if (days === 1) return t('common.tomorrow');
  const near = { weekday: 'long' } as const;
  const far = { weekday: 'short', day: 'numeric', month: 'numeric' } as const;
  return new Date(at).toLocaleDateString(uiLocale(), days < 7 ? near : far);
}

export const prettyWhen = (at: number | null): string =>
  at === null
    ? ''
    : t('v2.buddy.dayAtTime', {
        day: dayWord(at),
        time: new Date(at).toLocaleTimeString(uiLocale(), { hour: '2-digit', minute: '2-digit' }),
      });
