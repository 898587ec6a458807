// What the application noticed about how this person works. Every number in it is divided by, so none may be off.

import type { Day, Instant } from '../plain.ts';

export interface Estimated {
  n: number;
  est: number;
  act: number;
}

export interface LearnProfile {
  v: 1;
  est: { all: Estimated; byCat: Record<string, Estimated> };
  focus: {
    n: number;
    target: number;
    actual: number;
    over: number;
    byLen: Record<string, { n: number; actual: number; over: number }>;
  };
  breaks: { offered: number; taken: number; skipped: number; recMin: number; tookMin: number; back: number };
  byHour: Record<string, { n: number; min: number; done: number }>;
  byCue: Record<string, { started?: number; rolled?: number }>;
  rolls: Record<string, number>;
  firstHour: Record<string, number>;
  firstDay: Day | '';
  feats: Record<string, Instant>;
  reading?: { n: number; pages: number; min: number };
  at: Instant;
}
