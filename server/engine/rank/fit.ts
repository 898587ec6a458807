// How long the next session of a task is, why it is that long, and how long it can be kept away.

import { within } from '../values.ts';
import { type Item, lengthOf, nearestEdge, type ReadEdge, type ReadMoment, slack } from './measures.ts';

export interface Reason {
  key: string;
  time?: number;
  mins?: number;
  name?: string;
}

const LOW_ENERGY_MIN = 25;
const BIG_MIN = 50;

const downTo5 = (minutes: number): number => Math.floor(minutes / 5) * 5;

/** The session's minutes, and what cut it when something did. */
function session(item: Item, moment: ReadMoment): { mins: number; cut: ReadEdge | 'energy' | null } {
  const length = lengthOf(item, moment);
  if (item.whole) return { mins: length, cut: null };
  let mins = length;
  let cut: ReadEdge | 'energy' | null = null;
  if (moment.energy === 'low' && mins > LOW_ENERGY_MIN) {
    mins = LOW_ENERGY_MIN;
    cut = 'energy';
  }
  const edge = nearestEdge(item, moment);
  if (edge && edge.room < mins) {
    mins = downTo5(edge.room);
    cut = edge;
  }
  return { mins: Math.max(mins, Math.min(10, length)), cut };
}

export function sessionMinutes(item: Item, moment: ReadMoment): number {
  return session(item, moment).mins;
}

export function reason(item: Item, moment: ReadMoment): Reason | null {
  if (item.timed) return null;
  const length = lengthOf(item, moment);
  const { mins, cut } = session(item, moment);
  if (cut === 'energy') return { key: 'v2.wb.fitEnergyShort', mins };
  if (cut?.kind === 'fixed') return { key: 'v2.wb.fitFixedShort', time: cut.mins, mins, name: cut.name };
  const others = moment.others.filter((o) => o.id !== item.id);
  const edge = nearestEdge(item, moment);
  if (edge && !cut && length <= edge.room && others.some((o) => o.mins > edge.room)) {
    if (edge.kind === 'fixed') return { key: 'v2.wb.fitFixed', time: edge.mins, name: edge.name };
    return { key: edge.kind === 'meal' ? 'v2.wb.fitMeal' : 'v2.wb.fitBed', time: edge.mins };
  }
  if (moment.energy === 'low' && others.some((o) => o.mins > length)) return { key: 'v2.wb.fitEnergy' };
  if (moment.energy === 'high' && length >= BIG_MIN && others.some((o) => o.mins < length)) {
    return { key: 'v2.wb.fitEnergyHigh' };
  }
  return null;
}

/** Minutes to keep a task away; 0 when it must start now. */
export function defer(item: Item, moment: ReadMoment): number {
  let mins = item.typedPriority === 3 ? 25 : item.typedPriority === 1 ? 240 : 120;
  mins = Math.min(mins, slack(item, moment) ?? mins);
  const now = moment.now % 1440;
  if (item.timed && item.timedAt !== null && item.timedAt > now) mins = Math.min(mins, item.timedAt - now);
  return mins < 5 ? 0 : downTo5(mins);
}

export interface Learned {
  minutes: number;
  longer: boolean;
  pct: number;
  n: number;
  cat: string;
}

/** What finished work of a kind says about a typed length; null when it says nothing new. */
export function learned(n: number, est: number, act: number, typed: number, cat: string): Learned | null {
  if (n < 3 || est <= 0 || act < 0 || typed <= 0) return null;
  if (act * 10 > est * 9 && act * 10 < est * 11) return null;
  const ratio = within(act / est, 1 / 3, 3);
  const minutes = Math.max(5, Math.round((typed * ratio) / 5) * 5);
  if (minutes === typed) return null;
  return { minutes, longer: ratio > 1, pct: Math.round(Math.abs(ratio - 1) * 100), n, cat };
}
