// Five homes, one after another. A larger one asks for this one furnished, for focused hours and for coins; what
// one moves out of stays owned.
import { t } from '../base/words.ts';
import { HOMES, type Home, SHOP, type ShopItem } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import { owns } from '../rewards/stock.ts';

/** The place of the highest home owned. Everybody owns the first. */
export const homeIndex = (): number => HOMES.reduce((highest, home, i) => (owns(home.id) ? i : highest), 0);

export const currentHome = (): Home => HOMES[homeIndex()]!;
const nextHome = (): Home | null => HOMES[homeIndex() + 1] ?? null;

/** The pieces that belong to a home. */
export const decorFor = (homeId: string): ShopItem[] => SHOP.decors.filter((piece) => piece.home === homeId);

export function homeComplete(homeId: string): boolean {
  const pieces = decorFor(homeId);
  return pieces.length > 0 && pieces.every((piece) => owns(piece.id));
}

export type HomeId = 'h_room' | 'h_studio' | 'h_flat' | 'h_house' | 'h_manor';
export const homeName = (home: Home): string => t(`v2.home.${home.id as HomeId}.name`);
export const homeSub = (home: Home): string => t(`v2.home.${home.id as HomeId}.sub`);

export interface MoveNeed {
  id: 'furnish' | 'hours' | 'coins';
  done: boolean;
  label: string;
  /** What is missing, to be joined into a sentence. */
  need: string;
  now: number;
  goal: number;
  unit: string;
  pct: number;
}

interface MoveStatus {
  can: boolean;
  /** There is no home above this one. */
  done: boolean;
  why: string;
  next?: Home;
  filled?: boolean;
  hrs?: number;
  parts: MoveNeed[];
  /** Those not met, the nearest first. */
  open: MoveNeed[];
  nearest: MoveNeed | null;
}

export function moveStatus(): MoveStatus {
  const next = nextHome();
  if (!next) return { can: false, done: true, why: t('v2.home.lastOne'), parts: [], open: [], nearest: null };
  const home = currentHome();
  const pieces = decorFor(home.id);
  const filled = homeComplete(home.id);
  const hrs = Math.floor(Math.max(0, Number(S.memory.focusMin) || 0) / 60);
  const coins = Number(S.coins) || 0;
  const need = (
    id: MoveNeed['id'],
    done: boolean,
    label: string,
    missing: string,
    [now, goal]: [number, number],
    unit = '',
  ): MoveNeed => {
    const pct = Math.min(100, Math.round((now / Math.max(1, goal)) * 100));
    return { id, done, label, need: missing, now, goal, unit, pct };
  };
  const parts = [
    need('furnish', filled, t('v2.home.furnish'), t('v2.home.need.furnish'), [
      pieces.filter((piece) => owns(piece.id)).length,
      pieces.length || 1,
    ]),
    need(
      'hours',
      hrs >= next.hours,
      t('v2.home.hoursFocused'),
      t('v2.home.need.hours'),
      [hrs, next.hours],
      'h',
    ),
    need('coins', coins >= next.cost, t('v2.home.coinsSaved'), t('v2.home.need.coins'), [coins, next.cost]),
  ];
  const open = parts.filter((part) => !part.done).sort((a, b) => b.pct - a.pct);
  return {
    can: !open.length,
    done: false,
    why: open.map((part) => part.need).join(', '),
    next,
    filled,
    hrs,
    parts,
    open,
    nearest: open[0] ?? null,
  };
}
