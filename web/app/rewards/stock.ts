// What the shop has in stock. Part of it changes every fortnight, for everybody alike, and nothing is gone for good;
// what waits for a rank waits for hours, never for coins.
import { dayDiffStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { SHOP, type ShopItem } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import { RANKS, rankIndex } from './ranks.ts';

const FIRST_DAY = '2026-01-05';
const ROTATION_DAYS = 14;

export const owns = (id: string): boolean => Array.isArray(S.owned) && S.owned.includes(id);

type ItemId = (typeof SHOP)[keyof typeof SHOP][number]['id'];

export const shopName = ({ id }: { id: ItemId }): string => t(`v2.shop.item.${id}`);

/** The name of the title that is worn. */
export const equippedTitle = (): string | null => {
  const title = SHOP.titles.find(({ id }) => id === S.equipped.title);
  return title ? shopName(title) : null;
};

/** The rank that an item still waits for. */
const rankGate = ({ rank }: ShopItem) =>
  RANKS.find(({ id }, i) => id === rank && i > rankIndex(S.memory.focusMin));

const daysIn = (): number => dayDiffStr(FIRST_DAY, todayStr());

const rotationIndex = (): number => Math.max(0, Math.floor(daysIn() / ROTATION_DAYS));

/** Days that this selection stays, today included. */
export const rotationEndsIn = (): number =>
  ROTATION_DAYS - (((daysIn() % ROTATION_DAYS) + ROTATION_DAYS) % ROTATION_DAYS);

/** FNV-1a: the same on every device, so that no schedule has to be kept. */
function hashStr(text: string): number {
  let hash = 2_166_136_261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16_777_619);
  return Math.abs(hash | 0);
}

/** `catalogue`: the item's own list. */
function inStock(item: ShopItem, catalogue: readonly ShopItem[]): boolean {
  if (item.home || item.always || owns(item.id)) return true;
  // Only what could be bought now takes a place.
  const pool = catalogue.filter((i) => !i.always && !i.hidden && !owns(i.id) && !rankGate(i));
  if (!pool.length) return true;
  const turn = Math.imul(hashStr(String(rotationIndex())), 2_654_435_761);
  const place = ({ id }: ShopItem) => Math.abs(hashStr(id) ^ turn);
  const places = Math.max(2, Math.ceil(pool.length / 2));
  return pool
    .sort((a, b) => place(a) - place(b))
    .slice(0, places)
    .includes(item);
}

interface ShopItemState {
  owned: boolean;
  stocked: boolean;
  locked: boolean;
  /** The rank it waits for, with its name. */
  need: string | null;
  needName: string | null;
}

export function shopState(item: ShopItem, catalogue: readonly ShopItem[]): ShopItemState {
  const rank = rankGate(item);
  return {
    owned: owns(item.id),
    stocked: inStock(item, catalogue),
    locked: !!rank,
    need: rank?.id ?? null,
    needName: rank ? t(rank.name) : null,
  };
}
