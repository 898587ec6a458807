// How far the focus room has come. It fills with focused time and never loses anything.
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { weekStats } from './series.ts';

/** Focused minutes at which each tier is reached. */
const ROOM_THRESH = [30, 120, 300, 600, 1200] as const;
const TIERS = ROOM_THRESH.length;
type Tier = 0 | 1 | 2 | 3 | 4 | 5;

export const roomTier = (): Tier =>
  ROOM_THRESH.filter((minutes) => (S.memory.focusMin || 0) >= minutes).length as Tier;

export const roomNext = (): string => t(`v2.room.next.${roomTier()}`);

/** Minutes a week: the mean of this one and of those of the three before it that had any. */
export function paceMinPerWeek(): number {
  const before = [1, 2, 3].map((back) => weekStats(back).min).filter((min) => min > 0);
  const weeks = [weekStats(0).min, ...before];
  return Math.round(weeks.reduce((sum, min) => sum + min, 0) / weeks.length);
}

/** What comes into the room next, and in how many days at the present pace. Null when the room is full. */
export function nextRoomForecast(): { item: string; days: number | null } | null {
  const tier = roomTier();
  if (tier === TIERS) return null;
  const need = (ROOM_THRESH[tier as Exclude<Tier, 5>] ?? 0) - (S.memory.focusMin || 0);
  const pace = paceMinPerWeek();
  return {
    item: t(
      `v2.insights.unlock.${(['desk', 'lamp', 'window', 'cat', 'full'] as const)[tier as Exclude<Tier, 5>]}`,
    ),
    days: pace ? Math.max(1, Math.round(need / (pace / 7))) : null,
  };
}
