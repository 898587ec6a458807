// "Did you do this?", of something fixed: a lecture that no session timed is counted as one sitting.
import { board } from '../base/board.ts';
import { hhmmToMin } from '../base/clock.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { FIXED_MAX_MIN, fixedCat, fixedIsDone, fixedLen, noteAttendance } from '../day/attended.ts';
import { fixedWhole } from '../day/fixed.ts';
import { attKey, fixedLabel } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { bankMinutes } from '../progress/bank.ts';
import { minutesTyped } from './minutes-typed.ts';

const NAME_MAX = 120;

/** After midnight it is the evening's that was done, not the one that the new day has to come. */
export function askFixedDone(id: string, opened: Day | ''): void {
  if (!guard()) return;
  const e = fixedWhole(id, opened);
  const day = opened && e ? e.on : '';
  if (!e || fixedIsDone(e, day)) return;
  closeOverlay('fx');
  mountSheet(
    'fxd',
    () => html`<section class="sheet ask" id="fxdsheet" aria-labelledby="fxdt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="fxdt">${esc(t('forms.didYouDoThis'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'fxd')}>${icon('x')}</button></div>
    <p>${esc(fixedLabel(e))}</p>
    <form class="field" ${on('submit', 'doFixedDone', id, day)}><label for="fxdmin">${esc(t('errors.howLongDidItTake'))}</label><input class="input" id="fxdmin" type="number" inputmode="numeric" min="1" max="${FIXED_MAX_MIN}" value="${fixedLen(e)}"><p class="fnote">${esc(t('help.roughMinutesFine'))}</p></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('doFixedDone', id, day)}>${esc(t('buttons.yesItIsDone'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'fxd')}>${esc(t('buttons.notYet'))}</button></div></section>`,
  );
}

export function doFixedDone(id: string, opened: Day | ''): void {
  // A second press finds the sheet on its way out.
  const sheet = openPanel('fxd');
  const typed = minutesTyped(sheet?.querySelector<HTMLInputElement>('#fxdmin'));
  if (typed === null) return;
  closeOverlay('fxd');
  const e = fixedWhole(id, opened);
  const day = opened && e ? e.on : '';
  if (!sheet || !e || fixedIsDone(e, day)) return;
  const len = fixedLen(e);
  const mins = Math.min(FIXED_MAX_MIN, Math.max(1, typed || len));
  noteAttendance({
    key: attKey(e, day || todayStr()),
    classId: e.id,
    name: e.name,
    start: e.start,
    status: 'attended',
    mins,
  });
  // What "Sail now" on it would have been: one sitting, whatever its length.
  bankMinutes(e.name.slice(0, NAME_MAX), fixedCat(e), mins, null, { len: Math.max(mins, len) });
  board.haptic?.(14);
}

/**
 * Whether the fixed thing that a session is on is still to come: it was started early and left before that began. Who sat
 * its whole length has done it ahead of its day.
 */
export function stillToCome({ fixedKey, fixedStart, len }: TaskRecord, mins: number): boolean {
  const day = fixedKey?.split('|')[0];
  const begins = day && dayAt(day, 0, hhmmToMin(fixedStart) ?? 0).getTime();
  return !!begins && begins > Date.now() && mins < (len ?? 0);
}

/** A session on it ended, which has paid already. The day it was for, unless that was done before or is still to come. */
export function fixedSessionDone(task: TaskRecord, mins: number): Day | null {
  const key = task.fixedKey ?? '';
  const [day, ...id] = key.split('|');
  if (!day || !id.length || stillToCome(task, mins)) return null;
  if (S.attendance.some((a) => a.status === 'attended' && a.key === key)) return null;
  noteAttendance({
    key,
    classId: id.join('|'),
    name: task.name,
    start: task.fixedStart ?? null,
    status: 'attended',
    mins: Math.max(1, Math.round(mins)),
    via: 'session',
  });
  return day;
}
