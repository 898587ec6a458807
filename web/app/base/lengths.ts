// How long something takes, in the reader's own form. Every screen writes lengths by these.
import { lengthBy } from './length-form.ts';
import { numberText, t, uiLocale } from './words.ts';

/** "2h 5m", "2h", "45m". */
export const fmtHm = (minutes: number): string =>
  lengthBy(minutes, (form, { h, m }) => t(`v2.length.${form}`, { h: numberText(h), m }));

/** Hours alone, with half of one where there is: "2h", "2.5h". */
export const hoursText = (hours: number): string =>
  t('v2.length.h', { h: numberText(Math.round(hours * 10) / 10) });

/** Minutes as whole hours: what a week holds is no finer figure. */
export const wholeHours = (minutes: number): string => hoursText(Math.round(minutes / 60));

/** Minutes alone, however many: "90m". */
export const minutesText = (n: number): string => t('v2.length.m', { m: numberText(n) });

/** One unit, as it stands in a sentence or on a button: "15 hr", "20 min". */
export const hoursWord = (n: number): string => t('v2.length.hr', { n: numberText(Math.round(n)) });
export const minutesWord = (n: number): string => t('v2.length.min', { n: numberText(n) });
export const secondsWord = (n: number): string => t('v2.length.sec', { n: numberText(n) });

/** So many days, in words. */
export function daysWord(n: number): string {
  try {
    return new Intl.NumberFormat(uiLocale(), { style: 'unit', unit: 'day', unitDisplay: 'long' }).format(n);
  } catch {
    return String(n);
  }
}
