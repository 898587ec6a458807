// What the planning engine is told of the person, built anew for every question: capacity, timetable and working hours
// move during a day.
import type { EngineContext } from '../../lib/globals.d.ts';
import { hhmmToMin } from '../base/clock.ts';
import { dayAt, todayStr, validDay } from '../base/days.ts';
import { uiLocale } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { S } from '../core/state.ts';
import { dailyCapacityFor } from '../day/day-window.ts';
import { classMinutesOn } from '../day/timetable.ts';
import { committedMin, effectiveWeeklyCapacityMin } from '../day/week-capacity.ts';
import { rankNow } from './queue.ts';

/** Whether 3/4 is the third of April or the fourth of March to this reader. */
export function dateOrder(): 'mdy' | 'dmy' {
  try {
    const parts = new Intl.DateTimeFormat(uiLocale(), {
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
    }).formatToParts(new Date(2026, 10, 22));
    const at = (type: string) => parts.findIndex((part) => part.type === type);
    return at('month') < at('day') ? 'mdy' : 'dmy';
  } catch {
    return 'dmy';
  }
}

const LEAST_DONE = 3;

/** Minutes that one of a counted thing has taken, once three tasks of it are finished: the middle one. */
export function learnedUnitTable(): Record<string, number> {
  const taken = new Map<string, number[]>();
  for (const { status, unit, units = 0, spentMin = 0 } of S.tasks) {
    if (status !== 'done' || !unit || !(units > 0) || !(spentMin > 0)) continue;
    const each = taken.get(unit.toLowerCase()) ?? [];
    taken.set(unit.toLowerCase(), [...each, spentMin / units]);
  }
  return Object.fromEntries(
    [...taken]
      .filter(([, all]) => all.length >= LEAST_DONE)
      .map(([unit, all]) => [unit, all.sort((a, b) => a - b)[Math.floor(all.length / 2)] as number]),
  );
}

const learnedUnitMinutes = (unit: string): number | null =>
  new Map(Object.entries(learnedUnitTable())).get(unit.toLowerCase()) ?? null;

export function intentCtx(): EngineContext {
  return {
    today: todayStr(),
    uid,
    now: rankNow(),
    locale: uiLocale().slice(0, 2),
    dateOrder: dateOrder(),
    place: S.place || '',
    sessionLen: S.prefLen,
    weeklyCapacityMin: effectiveWeeklyCapacityMin(),
    committedMin: committedMin(),
    dailyCapacityMin: dailyCapacityFor,
    busyMinutesOn: classMinutesOn,
    unitMinutes: learnedUnitMinutes,
    unitTable: learnedUnitTable(),
  };
}

/**
 * The instant that a sentence names, as ISO text; null without a time or when it has passed. `reply`: what a language
 * model made of the sentence. Its clock time is the person's own, whatever zone it writes behind it.
 */
export async function whenSaid(said: string, reply?: { at?: unknown } | null): Promise<string | null> {
  const read = (await globalThis.TOLVEK_ENGINE?.value('intent.read', [
    said,
    { today: todayStr(), locale: uiLocale().slice(0, 2), dateOrder: dateOrder() },
  ]).catch(() => null)) as { dates?: { day: string }[]; clock?: { at: string | null } } | null | undefined;
  const [, modelDay, modelHour, modelMinute] =
    /^(\d{4}-\d{2}-\d{2})[T ](\d{1,2}):(\d{2})/.exec(typeof reply?.at === 'string' ? reply.at : '') ?? [];
  const day = read?.dates?.[0]?.day || modelDay || todayStr();
  const minute = hhmmToMin(read?.clock?.at ?? (modelHour && `${modelHour}:${modelMinute}`));
  if (minute === null || !validDay(day)) return null;
  const at = dayAt(day, 0, minute);
  return at.getTime() > Date.now() - 60_000 ? at.toISOString() : null;
}
