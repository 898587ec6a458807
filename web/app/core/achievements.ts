// What a person can reach by working, each once.

import { type TextKey, t } from '../base/words.ts';
import type { State } from './state.ts';

interface Mile {
  id: string;
  icon: 'flag' | 'clock' | 'return';
  title: TextKey;
  earned(state: State): boolean;
}

const sessions = (n: number) => (state: State) => state.memory.sessions >= n;
const minutes = (n: number) => (state: State) => state.memory.focusMin >= n;
const returns = (n: number) => (state: State) => state.memory.returns >= n;
/** Days with a start only grow in number, and need not follow one another. */
const days = (n: number) => (state: State) => state.startDays.length >= n;

export const MILES = [
  { id: 's1', icon: 'flag', title: 'v2.milestone.s1', earned: sessions(1) },
  { id: 's10', icon: 'flag', title: 'v2.milestone.s10', earned: sessions(10) },
  { id: 's25', icon: 'flag', title: 'v2.milestone.s25', earned: sessions(25) },
  { id: 's50', icon: 'flag', title: 'v2.milestone.s50', earned: sessions(50) },
  { id: 'f60', icon: 'clock', title: 'v2.milestone.f60', earned: minutes(60) },
  { id: 'f300', icon: 'clock', title: 'v2.milestone.f300', earned: minutes(300) },
  { id: 'f600', icon: 'clock', title: 'v2.milestone.f600', earned: minutes(600) },
  { id: 'r1', icon: 'return', title: 'v2.milestone.r1', earned: returns(1) },
  { id: 'r5', icon: 'return', title: 'v2.milestone.r5', earned: returns(5) },
  { id: 'k3', icon: 'flag', title: 'v2.redesign.mileDays3', earned: days(3) },
  { id: 'k7', icon: 'flag', title: 'v2.redesign.mileDays7', earned: days(7) },
] as const satisfies readonly Mile[];

/** The title of an achievement; one earned under an older build keeps the words it was stored with. */
export function mileTitle(id: string, stored = ''): string {
  const mile = MILES.find((m) => m.id === id);
  return mile ? t(mile.title) : stored;
}
