// How long the next session of a task is and why, how long it can be kept away, and what makes it hard to begin.

import { DAY_MS } from '../days.ts';
import { phraseIn } from '../intent/phrases.ts';
import { VAGUE } from '../intent/vocabulary.en.ts';
import { finite, floor, max, min, positive, record, round, text, within } from '../values.ts';
import { type Edge, type Item, lengthOf, type Now, nearestEdge, sizeOf, slack } from './measures.ts';

export interface Reason {
  key: string;
  time?: number;
  mins?: number;
  name?: string;
}

const LOW_ENERGY_MIN = 25;
const BIG_MIN = 50;

const downTo5 = (minutes: number): number => floor(minutes / 5) * 5;

/** The session's minutes, and what cut it when something did. */
const session = (item: Item, moment: Now): { mins: number; cut?: Edge | 'energy' } => {
  const length = lengthOf(item, moment);
  if (item.whole) return { mins: length };
  const energy = moment.energy === 'low' && length > LOW_ENERGY_MIN;
  const wanted = energy ? LOW_ENERGY_MIN : length;
  const edge = nearestEdge(item, moment);
  if (!edge || edge.room >= wanted) return energy ? { mins: wanted, cut: 'energy' } : { mins: wanted };
  return { mins: max(downTo5(edge.room), min(10, length)), cut: edge };
};

export const fit = (item: Item, moment: Now): number => session(item, moment).mins;

export const reason = (item: Item, moment: Now): Reason | null => {
  if (item.at !== null) return null;
  const length = lengthOf(item, moment);
  const { mins, cut } = session(item, moment);
  if (cut === 'energy') return { key: 'v2.wb.fitEnergyShort', mins };
  if (cut?.kind === 'fixed') return { key: 'v2.wb.fitFixedShort', time: cut.mins, mins, name: cut.name };
  const others = moment.others.filter((o) => o.id !== item.id && o.mins > 0);
  const edge = nearestEdge(item, moment);
  if (edge && !cut && length <= edge.room && others.some((o) => o.mins > edge.room)) {
    const { kind, mins: time, name } = edge;
    if (kind === 'fixed') return { key: 'v2.wb.fitFixed', time, name };
    return { key: kind === 'meal' ? 'v2.wb.fitMeal' : 'v2.wb.fitBed', time };
  }
  if (moment.energy === 'low' && others.some((o) => o.mins > length)) return { key: 'v2.wb.fitEnergy' };
  const big = moment.energy === 'high' && length >= BIG_MIN && others.some((o) => o.mins < length);
  return big ? { key: 'v2.wb.fitEnergyHigh' } : null;
};

/** Minutes to keep a task away; 0 when it must start now. */
export const defer = (item: Item, moment: Now): number => {
  const usual = { 3: 25, 2: 120, 1: 240 }[item.priority];
  const start = (item.at ?? 0) - moment.minute;
  return max(0, downTo5(min(usual, slack(item, moment), start > 0 ? start : usual)));
};

/** What makes a task hard to begin, from what can be seen of it: 0 to 100. */
export const friction = (item: Item, moment: Now): number => {
  if (!item.open) return 0;
  const since = max(item.created, item.deferAt);
  const days = since > 0 ? floor((moment.nowMs - since) / DAY_MS) : 0;
  const words = item.name.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];
  return (
    min(48, 12 * floor(item.deferrals)) +
    within(2 * (days - 2), 0, 20) +
    within(floor((sizeOf(item, moment) - 50) / 10), 0, 20) +
    (phraseIn(VAGUE, words) ? 12 : words.length === 1 ? 6 : 0)
  );
};

export interface Learned {
  minutes: number;
  longer: boolean;
  pct: number;
  n: number;
  cat: string;
}

/** What finished work of a kind says about a typed length; null when it says nothing new. */
export const learned = (totals: unknown, typed: unknown, cat: unknown): Learned | null => {
  const t = record(totals);
  const [n, est, act] = [finite(t?.n) ?? 0, positive(t?.est), finite(t?.act) ?? 0];
  const asked = positive(typed);
  if (n < 3 || est === null || asked === null || act < 0) return null;
  if (act * 10 > est * 9 && act * 10 < est * 11) return null;
  const ratio = within(act / est, 1 / 3, 3);
  const minutes = max(5, round((asked * ratio) / 5) * 5);
  if (minutes === asked) return null;
  return { minutes, longer: ratio > 1, pct: round(Math.abs(ratio - 1) * 100), n, cat: text(cat) };
};
