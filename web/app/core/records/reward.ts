// What is worn, where the harbour's things stand, crossings and weekly targets.

import type { Day } from '../plain.ts';

export interface Equipped {
  theme: string | null;
  title: string | null;
  boat?: 'skiff' | 'ketch' | null;
  lamp?: 'rose' | 'green' | null;
  paint?: 'red' | 'ochre' | null;
  jetty?: string[];
  /** Base id to a finish id, or "-" for put away. */
  life?: Record<string, string>;
  tex?: string | null;
}

export interface HarbourPlace {
  dx: number;
  flip: boolean;
  hidden: boolean;
}

export interface Crossing {
  from: Day;
  dest: number;
}

export interface CrossingMade {
  dest: number;
  at: Day;
}

export interface WeekTarget {
  from: Day;
  n: number;
}
