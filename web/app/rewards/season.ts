// The reward season: every fortnight what pays best moves on, the same for everybody, and nothing is taken away.

const SEASONS = [
  { id: 'steady', start: 1, deep: 1, comeback: 1 },
  { id: 'depth', start: 0.9, deep: 1.6, comeback: 1 },
  { id: 'return', start: 1, deep: 1, comeback: 2 },
  { id: 'launch', start: 1.5, deep: 0.9, comeback: 1.2 },
] as const;
type Season = (typeof SEASONS)[number];
export type SeasonId = Season['id'];

const FIRST = Date.UTC(2026, 0, 5);
const FORTNIGHT = 14 * 86_400_000;

export function seasonNow(): Season {
  const n = Math.floor((Date.now() - FIRST) / FORTNIGHT) % SEASONS.length;
  return SEASONS[(n + SEASONS.length) % SEASONS.length]!;
}

export type Rewarded = 'start' | 'deep' | 'comeback';

/** What so many coins are in this season: never nothing. */
export const seasonCoins = (coins: number, kind: Rewarded): number =>
  Math.max(1, Math.round(coins * seasonMul(kind)));

/** What the season makes of a reward of this kind; 1 for any other. */
export function seasonMul(kind: unknown): number {
  return kind === 'start' || kind === 'deep' || kind === 'comeback' ? seasonNow()[kind] : 1;
}
