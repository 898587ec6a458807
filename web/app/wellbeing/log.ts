// A diary of the last weeks for the person alone: it stays on this device, and nothing else reads it.

import { fmtHm, zhm } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { LOG_KEY } from '../core/keys.ts';
import type { Day } from '../core/plain.ts';
import { mealHad, mealRoutines, moved } from '../day/meals.ts';
import { tsMin } from '../day/sleep-plan.ts';
import { todayDay } from '../day/waking-day.ts';
import { quietly } from '../frame/quietly.ts';
import { refreshSettings } from '../frame/settings.ts';
import { focusByDay } from '../progress/series.ts';
import { wbBlock, wbNote } from './card.ts';
import { medDoses, medStatus } from './doses.ts';

const LOG_DAYS = 60;
const SHOWN = 7;
/** Less than that between two kinds of days is chance. */
const TELLING_MIN = 15;

type Energy = 'high' | 'okay' | 'low';

interface DayLog {
  woke?: number;
  meals?: number;
  mealsOf?: number;
  breakfast?: boolean;
  doses?: number;
  dosesOf?: number;
  focus?: number;
  moved?: boolean;
  energy?: Energy[];
}
type Log = Record<Day, DayLog>;

export const logOn = (): boolean => dev().wbLog === true;

export function logRead(): Log {
  const kept = quietly((): unknown => JSON.parse(localStorage.getItem(LOG_KEY) ?? '{}'));
  return isRecord(kept) ? (kept as Log) : {};
}

function logWrite(log: Log): void {
  const since = addDayStr(todayStr(), -LOG_DAYS);
  const days = Object.entries(log).filter(([day]) => day >= since);
  quietly(() => localStorage.setItem(LOG_KEY, JSON.stringify(Object.fromEntries(days))));
}

/** Notes what today holds so far. */
export function wbLogSnap(): Log {
  const log = logRead();
  const day = todayStr();
  const woke = todayDay()?.wokeAt;
  const meals = mealRoutines();
  const doses = medDoses(day, 1);
  log[day] = {
    ...log[day],
    ...(woke && { woke: tsMin(woke) }),
    meals: meals.filter(mealHad).length,
    mealsOf: meals.length,
    breakfast: meals.some((r) => r.name === 'Breakfast' && mealHad(r)),
    doses: doses.filter((dose) => medStatus(dose) === 'taken').length,
    dosesOf: doses.length,
    focus: focusByDay(1)[0] ?? 0,
    ...(moved() && { moved: true }),
  };
  logWrite(log);
  return log;
}

/** An answer that leaves no other trace: only the latest one is kept in the account. */
export function logEnergy(level: Energy): void {
  if (!logOn()) return;
  const log = logRead();
  const day = todayStr();
  log[day] = { ...log[day], energy: [...(log[day]?.energy ?? []), level].slice(-6) };
  logWrite(log);
}

/** One plain thing that the days say together. */
export function wbLogLine(log: Log): string {
  const days = Object.values(log).filter((d) => (d.mealsOf ?? 0) > 0);
  const mean = (some: DayLog[]) => Math.round(some.reduce((sum, d) => sum + (d.focus ?? 0), 0) / some.length);
  const ate = days.filter((d) => d.breakfast);
  const not = days.filter((d) => !d.breakfast);
  if (ate.length > 1 && not.length > 1 && Math.abs(mean(ate) - mean(not)) >= TELLING_MIN)
    return t('v2.wblog.breakfast', { with: fmtHm(mean(ate)), without: fmtHm(mean(not)) });
  if (days.length < 3) return t('v2.wblog.more');
  const all = days.filter((d) => (d.meals ?? 0) >= (d.mealsOf ?? 0)).length;
  return plural('v2.wblog.meals', days.length, { all });
}

const ENERGY = { high: 'v2.wb.energyHigh', okay: 'v2.wb.energyOkay', low: 'v2.wb.energyLow' } as const;

function rowHTML(day: Day, d: DayLog = {}): Markup {
  const energy = d.energy?.at(-1);
  const cells = [
    d.woke === undefined ? '' : zhm(d.woke),
    d.mealsOf ? `${d.meals ?? 0}/${d.mealsOf}` : '',
    energy ? t(ENERGY[energy] ?? ENERGY.okay) : '',
    d.dosesOf ? `${d.doses ?? 0}/${d.dosesOf}` : '',
    d.focus ? fmtHm(d.focus) : '',
  ];
  const name = dayAt(day, 12).toLocaleDateString(uiLocale(), { weekday: 'short', day: 'numeric' });
  return html`<tr><th scope="row">${esc(name)}</th>${cells.map((cell) => html`<td>${esc(cell || '·')}</td>`)}</tr>`;
}

export function wbLogHTML(): Markup {
  if (!logOn())
    return wbBlock(
      html`<button type="button" class="btn btn--secondary" ${press('setWbLog', true)}>${esc(t('v2.wblog.turnOn'))}</button>`,
      t('v2.wblog.offer'),
    );
  const log = wbLogSnap();
  const days = Array.from({ length: SHOWN }, (_, i) => addDayStr(todayStr(), i - SHOWN + 1));
  const heads = [
    t('v2.wblog.woke'),
    t('v2.wblog.meals2'),
    t('v2.wblog.energy'),
    t('v2.wblog.doses'),
    t('v2.wblog.focus'),
  ];
  return wbBlock(
    html`<div class="wblog"><table><thead><tr><td></td>${heads.map((head) => html`<th scope="col">${esc(head)}</th>`)}</tr></thead><tbody>${days.map((day) => rowHTML(day, log[day]))}</tbody></table></div><p>${esc(wbLogLine(log))}</p>${wbNote(t('v2.wblog.private'))}<button type="button" class="btn btn--tertiary" ${press('deleteWbLog')}>${esc(t('v2.wblog.delete'))}</button>`,
  );
}

export function setWbLog(on: boolean): void {
  setDev({ wbLog: on });
  refreshSettings();
}

export function deleteWbLog(): void {
  quietly(() => localStorage.removeItem(LOG_KEY));
  setWbLog(false);
}
