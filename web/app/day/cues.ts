// The six parts of the day that work and routines are cued to.
import { hhmmToMin } from '../base/clock.ts';
import { t } from '../base/words.ts';
import { ANCHORS, type AnchorId } from '../core/task.ts';

/** The middle of each part, for a reminder without a clock time. */
export const ANCHOR_AT: Record<AnchorId, string> = {
  breakfast: '08:00',
  morning: '10:00',
  midday: '12:30',
  afternoon: '15:30',
  dinner: '18:30',
  evening: '20:30',
};

/** The hour at which the next part begins. */
const UNTIL: readonly [number, AnchorId][] = [
  [9, 'breakfast'],
  [11, 'morning'],
  [14, 'midday'],
  [17, 'afternoon'],
  [20, 'dinner'],
];

/** The minute at which a part of the day begins. */
export const anchorFrom = (a: AnchorId): number => 60 * (UNTIL[ANCHORS.indexOf(a) - 1]?.[0] ?? 0);

export const isAnchor = (a: unknown): a is AnchorId => ANCHORS.includes(a as AnchorId);

const ofHour = (hour: number): AnchorId => UNTIL.find(([until]) => hour < until)?.[1] ?? 'evening';

export function anchorFor(hhmm: unknown): AnchorId {
  const min = hhmmToMin(hhmm);
  return min === null ? 'midday' : ofHour(Math.floor(min / 60));
}

export const anchorNow = (): AnchorId => ofHour(new Date().getHours());

/** The name of a part of the day. */
export const anchorLabel = (a: unknown): string => (isAnchor(a) ? t(`v2.cue.${a}`) : '');

/** The same as a moment that can open a sentence. */
export const anchorAt = (a: unknown): string => (isAnchor(a) ? t(`v2.cue.at.${a}`) : '');
