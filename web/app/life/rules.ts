// What is open, what is shown and what may be bought of the four places.
import { own } from '../base/records.ts';
import {
  LIFE_BASES,
  LIFE_FINISHES,
  LIFE_ORDER,
  LIFE_ZONES,
  type LifeBase,
  type LifePlace,
  lifeCost,
  lifeItemId,
  lifeLevelId,
} from '../core/records/life.ts';
import { S } from '../core/state.ts';
import { owns } from '../rewards/stock.ts';

/** The highest level owned, 0 for a place that isn't begun. */
export const lifeLevel = (place: LifePlace): number =>
  LIFE_ZONES[place].levels.reduce((highest, _, i) => (owns(lifeLevelId(place, i + 1)) ? i + 1 : highest), 0);

export const lifeOwnedAny = (): boolean => LIFE_ORDER.some((place) => lifeLevel(place) > 0);

export const basesOf = (place: LifePlace): LifeBase[] => LIFE_BASES.filter(({ z }) => z === place);

/** The finish that shows; '' for a plain thing that is owned, null for what isn't shown. */
export function lifeFinish({ id, f }: LifeBase): string | null {
  if (!f) return owns(lifeItemId(id)) ? '' : null;
  const chosen = own(S.equipped.life ?? {}, id);
  if (chosen === '-') return null;
  const owned = LIFE_FINISHES.filter((finish) => owns(lifeItemId(id, finish)));
  return owned.find((finish) => finish === chosen) ?? owned[0] ?? null;
}

export const lifeShown = (base: LifeBase): boolean =>
  lifeLevel(base.z) >= base.lv && lifeFinish(base) !== null;

export const focusedHours = (): number => Math.floor(Math.max(0, Number(S.memory.focusMin) || 0) / 60);

/** What an id names among the things that stand in a place. */
export const baseOf = (item: string): LifeBase | undefined =>
  LIFE_BASES.find(({ id }) => item === lifeItemId(id) || item.startsWith(`${lifeItemId(id)}_`));

/** Levels open one after another, and a thing needs the level that has room for it. */
function open(item: string): boolean {
  if (item.startsWith('tx_')) return true;
  const base = baseOf(item);
  if (base) return lifeLevel(base.z) >= base.lv;
  return LIFE_ORDER.some((place) => {
    const level = lifeLevel(place);
    const next = LIFE_ZONES[place].levels[level];
    return !!next && item === lifeLevelId(place, level + 1) && focusedHours() >= next.hours;
  });
}

export function mayBuy(item: string): boolean {
  const cost = lifeCost(item);
  return cost > 0 && !owns(item) && S.coins >= cost && open(item);
}
