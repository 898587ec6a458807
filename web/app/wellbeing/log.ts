// A diary of the last weeks for the person alone: it stays on this device, and nothing else reads it.

import { board } from '../base/board.ts';
import { zhm } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { healthOk, healthRec } from '../core/health.ts';
import { LOG_KEY } from '../core/keys.ts';
import type { Day } from '../core/plain.ts';
import { withdrawnAt } from '../core/records/consent.ts';
import { present } from '../core/state.ts';
import { hasMoved, mealHad, mealRoutines } from '../day/meals.ts';
import { tsMin } from '../day/sleep-plan.ts';
import { todayDay } from '../day/waking-day.ts';
import { quietly } from '../frame/quietly.ts';
import { focusByDay } from '../progress/series.ts';
import { wbBlock, wbNote } from './card.ts';
import { healthAsk } from './consent.ts';
import { medDoses, medStatus } from './doses.ts';

/**
 * Keeps a small record for each day in this device's localStorage and draws the last week of it as
 * a table with one sentence below. Snapshots and single notes both read the whole log, change
 * today's entry and write everything back, which also drops days that are too old. Nothing is
 * recorded unless the diary was turned on after the latest withdrawal of consent. Reading needs no
 * such check, so what was kept can still be seen and deleted.
 */
const LOG_DAYS = 60;
const SHOWN = 7;
/** Less than that between two kinds of days is chance. */
const TELLING_MIN = 15;

type Energy = 'high' | 'okay' | 'low';

/**
 * Each field may be missing, since a day is filled in bit by bit. woke is in minutes after
 * midnight, focus in minutes, and the fields ending in Of are the totals their partners are
 * measured against.
 */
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

/** A withdrawal stops it on every device. There it waits to be turned on again, or deleted. */
const logOn = (): boolean => healthOk() && Number(dev().wbLog ?? 0) > withdrawnAt(healthRec());

/**
 * Missing, unreadable or oddly shaped storage gives an empty log. Only the outer shape is checked,
 * not the fields of a day.
 */
function logRead(): Log {
  const kept = quietly((): unknown => JSON.parse(localStorage.getItem(LOG_KEY) ?? '{}'));
  return isRecord(kept) ? (kept as Log) : {};
}

function logWrite(log: Log): void {
  const since = addDayStr(todayStr(), -LOG_DAYS);
  // Days are written year first with fixed widths, so comparing them as text compares them as
  // dates.
  const days = Object.entries(log).filter(([day]) => day >= since);
  quietly(() => localStorage.setItem(LOG_KEY, JSON.stringify(Object.fromEntries(days))));
}

function dosesOn(day: Day): { doses: number; dosesOf: number } {
  const doses = medDoses(day, 1);
  // The total covers the whole day, with doses that are still to come or were skipped: one taken
  // of two is 1 and 2.
  return { doses: doses.filter((dose) => medStatus(dose) === 'taken').length, dosesOf: doses.length };
}

/** Notes what today holds so far: when it is turned on, after every change, and each time its pane is opened. */
export function wbLogSnap(): void {
  if (!logOn()) return;
  const log = logRead();
  const day = todayStr();
  const woke = todayDay()?.wokeAt;
  const meals = mealRoutines();
  // The old entry goes in first, so the counts below replace theirs while energy, which is only
  // noted elsewhere, survives. woke and moved are written only when there is something to say, so
  // a later snapshot can't wipe them.
  log[day] = {
    ...log[day],
    ...(woke && { woke: tsMin(woke) }),
    meals: meals.filter(mealHad).length,
    mealsOf: meals.length,
    breakfast: meals.some((r) => r.name === 'Breakfast' && mealHad(r)),
    ...dosesOn(day),
    focus: focusByDay(1)[0] ?? 0,
    ...(hasMoved() && { moved: true }),
  };
  logWrite(log);
}

/** What leaves no other trace behind its day. */
export function wbLogNote({ energy, moved: has }: { energy?: Energy; moved?: true }): void {
  if (!logOn()) return;
  const log = logRead();
  const day = { ...log[todayStr()] };
  // Keeps the last six answers of a day; a seventh pushes out the first.
  if (energy) day.energy = [...(day.energy ?? []), energy].slice(-6);
  if (has) day.moved = true;
  logWrite({ ...log, [todayStr()]: day });
}

/** One plain thing that the days say together. */
export function wbLogLine(log: Log): string {
  // Days without a planned meal say nothing about meals and would count as complete, with 0 of 0.
  const days = Object.values(log).filter((d) => (d.mealsOf ?? 0) > 0);
  const mean = (some: DayLog[]) => Math.round(some.reduce((sum, d) => sum + (d.focus ?? 0), 0) / some.length);
  const ate = days.filter((d) => d.breakfast);
  const not = days.filter((d) => !d.breakfast);
  // The lengths are checked first because the mean of no days is not a number. With 120 minutes of
  // focus against 100 the gap of 20 is worth telling; with 110 it isn't.
  if (ate.length > 1 && not.length > 1 && Math.abs(mean(ate) - mean(not)) >= TELLING_MIN)
    return t('v2.wblog.breakfast', { with: fmtHm(mean(ate)), without: fmtHm(mean(not)) });
  if (days.length < 3) return t('v2.wblog.more');
  const all = days.filter((d) => (d.meals ?? 0) >= (d.mealsOf ?? 0)).length;
  return plural('v2.wblog.meals', days.length, { all });
}

const ENERGY = { high: 'v2.wb.energyHigh', okay: 'v2.wb.energyOkay', low: 'v2.wb.energyLow' } as const;

function rowHTML(day: Day, d: DayLog = {}): Markup {
  // The table has room for one answer, the latest of the day.
  const energy = d.energy?.at(-1);
  // woke is compared with undefined because 0 is a real time, midnight. For the totals and for
  // focus, 0 leaves the cell with a dot.
  const cells = [
    d.woke === undefined ? '' : zhm(d.woke),
    d.mealsOf ? `${d.meals ?? 0}/${d.mealsOf}` : '',
    energy ? t(ENERGY[energy] ?? ENERGY.okay) : '',
    d.dosesOf ? `${d.doses ?? 0}/${d.dosesOf}` : '',
    d.focus ? fmtHm(d.focus) : '',
  ];
  // Noon keeps clear of the hour that clock changes may skip or repeat around midnight.
  const name = dayAt(day, 12).toLocaleDateString(uiLocale(), { weekday: 'short', day: 'numeric' });
  return html`<tr><th scope="row">${esc(name)}</th>${cells.map((cell) => html`<td>${esc(cell || '·')}</td>`)}</tr>`;
}

function tableHTML(log: Log): Markup {
  // From six days ago to today, oldest first; days without an entry still get a row.
  const days = Array.from({ length: SHOWN }, (_, i) => addDayStr(todayStr(), i - SHOWN + 1));
  const heads = [
    t('v2.wblog.woke'),
    t('v2.wblog.meals2'),
    t('v2.wblog.energy'),
    t('v2.wblog.doses'),
    t('v2.wblog.focus'),
  ];
  return html`<div class="wblog"><table><thead><tr><td></td>${heads.map((head) => html`<th scope="col">${esc(head)}</th>`)}</tr></thead><tbody>${days.map((day) => rowHTML(day, log[day]))}</tbody></table></div>`;
}

export function wbLogHTML(): Markup {
  const log = logRead();
  const on = logOn();
  const button = (look: string, label: string, does: Markup) =>
    html`<button type="button" class="btn btn--${esc(look)}" ${does}>${esc(label)}</button>`;
  const turnOn = !on && button('secondary', t('v2.wblog.turnOn'), press('setWbLog', true));
  const title = html`<h3 class="section-h">${esc(t('v2.wblog.title'))}</h3>`;
  // Off and empty shows just the offer. Off with days still kept goes on to the table, with
  // buttons to turn it on again or delete them.
  if (!on && !Object.keys(log).length) return html`${title}${wbBlock(html`${turnOn}`, t('v2.wblog.offer'))}`;
  return html`${title}${wbBlock(
    html`${tableHTML(log)}${on && html`<p>${esc(wbLogLine(log))}</p>`}${wbNote(t(on ? 'v2.wblog.private' : 'v2.wblog.stopped'))}<div class="pair">${turnOn}${button('tertiary', t(on ? 'v2.wblog.delete' : 'v2.wblog.deleteKept'), press('deleteWbLog'))}</div>`,
  )}`;
}

export function setWbLog(on: boolean): void {
  // Only turning it on needs consent; turning it off must work without.
  if (on && !healthAsk(() => setWbLog(true))) return;
  // No earlier than any withdrawal this account knows of, whatever the clock says.
  setDev({ wbLog: on ? present() : undefined });
  if (on) board.track?.('feature_used', { feature: 'wellbeing_log' });
  // Has to follow setDev: it starts today's entry when the diary is now on, and does nothing when
  // it is off.
  wbLogSnap();
  board.refreshSettings?.();
}

export function deleteWbLog(): void {
  // Turning it off as well keeps the next snapshot from starting the log anew.
  quietly(() => localStorage.removeItem(LOG_KEY));
  setWbLog(false);
}
