// Time that was agreed with others is spoken for, like a class.
import { dayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { plans } from './plans.ts';

const STANDS = ['', 'agreed', 'sailing'];
const SHORTEST = 15;
const USUAL = 60;

/** The plans with others that take time of a day, in minutes from its midnight. */
export function agreedPlansOn(day: Day = todayStr()): { from: number; to: number; name: string }[] {
  return plans.flatMap(({ at, state, mins, title }) => {
    if (!at || !STANDS.includes(state) || dayStr(at) !== day) return [];
    const start = new Date(at);
    const from = start.getHours() * 60 + start.getMinutes();
    return [{ from, to: from + Math.max(SHORTEST, mins || USUAL), name: title || t('v2.buddy.withSomeone') }];
  });
}
