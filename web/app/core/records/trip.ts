// Finished shopping trips.

import type { Instant } from '../plain.ts';

export interface ShopTrip {
  id: string;
  at: Instant;
  name: string;
  items: { name: string; done: boolean }[];
}
