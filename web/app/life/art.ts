// The drawings of everything that can be bought for the four places.
import { own } from '../base/records.ts';
import type { LifeBase } from '../core/records/life.ts';
import { DRIVE } from './drive.ts';
import { GARDEN } from './garden.ts';
import { HOUSE } from './house.ts';
import { type Art, LIFE_FIN } from './kit.ts';
import { MARINA } from './marina.ts';

const LIFE_ART = { ...GARDEN, ...DRIVE, ...MARINA, ...HOUSE } satisfies Record<string, Art>;
/** Everything that has a drawing, and so a name. */
export type LifeId = keyof typeof LIFE_ART;

/** A thing on its foot, in the first finish unless another one is known. */
export function lifeArt({ id }: LifeBase, finish?: string | null): string {
  const { c, d } = (finish && own(LIFE_FIN, finish)) || LIFE_FIN.coral;
  return own<Art>(LIFE_ART, id)?.(c, d) ?? '';
}
