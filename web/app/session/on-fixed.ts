// A session on something fixed: it is named after it and counts down to its end. Who starts late is asked how long.
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { FIXED_MAX_MIN, fixedCat, fixedIsDone } from '../day/attended.ts';
import { fixedFind } from '../day/fixed.ts';
import { endClock, type ShownEntry } from '../day/shown.ts';
import { attKey } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { alreadyRunning, startSession } from './start.ts';
import { voyageTask } from './voyage.ts';

/** Until then a session simply starts on time, with what is left. */
const LATE_MIN = 5;
const UNKNOWN_MIN = 25;
const NAME_MAX = 120;

const held = (minutes: number) => Math.min(FIXED_MAX_MIN, Math.max(1, Math.round(minutes)));

/** A minute of the day as a clock time; past midnight it is the next morning's. */
const clockOf = (minutes: number): ClockTime => zhm(((Math.round(minutes) % 1440) + 1440) % 1440);

/** Now, with its seconds. */
const exactMin = () => nowMin() + new Date().getSeconds() / 60;

interface Times {
  /** Minutes of the day; the end may lie past midnight. */
  from: number;
  to: number;
}

function timesOf(e: ShownEntry): Times | null {
  const from = hhmmToMin(e.start);
  return from !== null && e.to > from ? { from, to: e.to } : null;
}

const isToday = (day: Day | '') => !day || day === todayStr();

/** How long a session started now runs: to its end while that lies ahead today, else its whole length. */
export function fixedSessionMinutes(e: ShownEntry, day: Day | ''): number {
  const times = timesOf(e);
  if (!times) return UNKNOWN_MIN;
  const now = exactMin();
  return held(times.to - (isToday(day) && now < times.to ? now : times.from));
}

/** It has been on for a while. */
export function fixedLate(e: ShownEntry, day: Day | ''): Times | null {
  const times = isToday(day) ? timesOf(e) : null;
  const now = exactMin();
  return times && now - times.from >= LATE_MIN && now < times.to ? times : null;
}

function startFixed(e: ShownEntry, minutes: number, day: Day | ''): void {
  const task = {
    ...voyageTask(minutes, false),
    name: e.name.slice(0, NAME_MAX),
    fixedKey: attKey(e, day || todayStr()),
    fixedStart: e.start,
    cat: fixedCat(e),
  };
  S.tasks.push(task);
  save();
  closeOverlay('fx');
  closeOverlay('fxl');
  startSession(task, minutes);
}

export function sailFixed(id: string, day: Day | ''): void {
  if (!guard()) return;
  const e = fixedFind(id, day);
  if (!e || alreadyRunning()) return;
  if (fixedIsDone(e, day)) {
    closeOverlay('fx');
    toast(t('v2.fixed.over'));
    return;
  }
  const late = fixedLate(e, day);
  if (late) askFixedLate(e, day, late);
  else startFixed(e, fixedSessionMinutes(e, day), day);
}

function askFixedLate(e: ShownEntry, day: Day | '', { from, to }: Times): void {
  closeOverlay('fx');
  const full = held(to - from);
  const until = () => t('v2.fixed.lateEnd', { end: clockOf(to), time: fmtHm(held(to - exactMin())) });
  const whole = () => t('v2.fixed.lateFull', { end: clockOf(exactMin() + full), time: fmtHm(full) });
  mountSheet(
    'fxl',
    () => html`<section class="sheet ask" id="fxlsheet" aria-labelledby="fxlt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="fxlt">${esc(t('v2.fixed.lateT'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'fxl')}>${icon('x')}</button></div>
    <p>${esc(t('v2.fixed.lateB', { name: e.name, start: e.start, end: endClock(e) }))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('fixedLateGo', e.id, day, 'end')}>${esc(until())}</button>
    <button type="button" class="btn btn--secondary btn--full" ${press('fixedLateGo', e.id, day, 'full')}>${esc(whole())}</button></div>
    <form class="field" ${on('submit', 'fixedLateGo', e.id, day, 'own')}><span class="label">${esc(t('v2.fixed.lateOwn'))}</span>
    <div class="fieldrow"><input class="input input--time" type="time" id="fxlend" value="${esc(clockOf(to))}" aria-label="${esc(t('v2.fixed.lateEndAt'))}"><input class="input" type="number" id="fxlmins" inputmode="numeric" min="1" max="${FIXED_MAX_MIN}" placeholder="${esc(t('v2.fixed.lateMins'))}" aria-label="${esc(t('v2.fixed.lateMins'))}"><button type="submit" class="btn btn--secondary">${esc(t('v2.remind.start'))}</button></div>
    <p class="fnote" id="fxlnote" role="status">${esc(t('v2.fixed.lateOwnNote'))}</p></form></section>`,
  );
}

type LateAnswer = 'end' | 'full' | 'own';

/** The minutes that an answer means, or null for a time that can't be used. */
export function fixedLateMinutes(
  e: ShownEntry,
  answer: LateAnswer,
  typed: { end?: string; mins?: string } = {},
): number | null {
  const { from, to } = timesOf(e) ?? { from: 0, to: UNKNOWN_MIN };
  if (answer === 'full') return held(to - from);
  if (answer === 'end') return held(to - exactMin());
  const mins = Math.round(Number(typed.mins));
  if (mins > 0) return held(mins);
  const end = hhmmToMin(typed.end);
  const left = end === null ? 0 : end - exactMin();
  // Of what goes on past midnight, an early hour is the next morning's.
  const on = left <= 0 && to > 1440 ? left + 1440 : left;
  return on > 0 ? held(on) : null;
}

export function fixedLateGo(id: string, day: Day | '', answer: LateAnswer): void {
  // A second press finds the question on its way out.
  const sheet = openPanel('fxl');
  if (!sheet || !guard()) return;
  const e = fixedFind(id, day);
  if (!e || sess || fixedIsDone(e, day)) {
    closeOverlay('fxl');
    return;
  }
  const value = (field: string) => sheet.querySelector<HTMLInputElement>(field)?.value ?? '';
  const minutes = fixedLateMinutes(e, answer, { end: value('#fxlend'), mins: value('#fxlmins') });
  if (minutes !== null) {
    startFixed(e, minutes, day);
    return;
  }
  const note = sheet.querySelector('#fxlnote');
  if (note) note.textContent = t('v2.fixed.lateBad');
}
