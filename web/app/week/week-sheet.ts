// "Your week": what has its own time in the coming seven days, and adding to it.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import { uid } from '../core/ids.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { endAfter, keptEnd } from '../day/shown.ts';
import { classesInWeek } from '../day/timetable.ts';
import { seg, settingsField } from '../frame/choice.ts';
import { helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { weekRowHTML } from './row.ts';

/**
 * Bounds the name twice, as the input's maxlength and by the slice in commitClass, so a stored
 * name keeps to it whatever put the text into the field.
 */
const NAME_MAX = 60;
/**
 * START and END fill the time inputs, stand in for an input that is empty when the form is sent,
 * and are put back after each entry.
 */
const START = '09:00';
const END = '10:30';
const WEEK = [0, 1, 2, 3, 4, 5, 6] as const;

type Kind = 'class' | 'protected';

/** What was chosen last stands for as long as the page lives: a timetable is entered in one go. */
const wkDays = new Set<number>([1]);
/**
 * Left as it is while scheduleOn() is false; commitClass then stores 'class' whatever stands here.
 */
let wkKind: Kind = 'class';

/**
 * Gives null while the sheet is not drawn, so callers have to allow for it.
 */
const field = (id: string) => document.getElementById(id) as HTMLInputElement | null;

/**
 * A day without entries yields false in place of its section, so only days with something on them
 * get a heading.
 */
function listHTML(): Markup {
  if (!S.timetable.length) return html`<p class="fnote">${esc(t('v2.schedule.nothingSet'))}</p>`;
  const days = WEEK.map((day) => {
    const entries = classesInWeek(day);
    return (
      entries.length > 0 &&
      html`<section class="wkday"><h3>${esc(weekdayName(day, 'long'))}</h3>${entries.map(weekRowHTML)}</section>`
    );
  });
  return html`<div class="wklist">${days}</div>`;
}

function kindHTML(): Markup {
  if (!scheduleOn()) return NONE;
  const kinds = [
    ['class', t('v2.schedule.kindClass')],
    ['protected', t('v2.schedule.kindKept')],
  ] as const;
  return html`<div class="field" id="wkKind">${seg(kinds, wkKind, (k) => press('wkPickKind', k), t('buttons.addOne'))}<p class="fnote">${esc(t('v2.schedule.kindNote'))}</p></div>`;
}

function daysHTML(): Markup {
  const days = WEEK.map((day) => {
    const is = wkDays.has(day);
    return html`<button type="button" class="${is && ('on' as Markup)}" aria-pressed="${esc(String(is))}" ${press('wkPickDay', day)}>${esc(weekdayName(day))}</button>`;
  });
  const title = t('v2.schedule.days');
  return settingsField(
    title,
    html`<div class="seg seg--week" role="group" id="wkDay" aria-label="${esc(title)}">${days}</div>`,
    t('v2.schedule.daysNote'),
  );
}

/**
 * The markup carries only the default times. What was entered lives in the inputs alone, where
 * commitClass reads it.
 */
function timeHTML(): Markup {
  const time = (id: string, label: string, value: string) =>
    html`<label><span class="opt">${esc(label)}</span><input class="input input--time" type="time" id="${esc(id)}" value="${esc(value)}"></label>`;
  return html`<fieldset class="field"><legend>${esc(t('forms.time'))}</legend><div class="fieldrow">${time('wkStart', t('v2.redesign.ob.starts'), START)}${time('wkEnd', t('v2.redesign.ob.ends'), END)}</div></fieldset>`;
}

/**
 * A function, so that each repaint reads the timetable, the chosen days and the kind anew. The
 * save button is drawn disabled, and wkSync decides afterwards whether it may be used.
 */
const weekBody = (): Markup => html`<span class="grab"></span>
  <div class="sheet-head"><h2 id="wkt">${esc(t('forms.yourWeek'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
  <div class="sheet-body" id="wkbody"><p class="fnote">${esc(t('help.timetableWeekNote'))}</p>${listHTML()}
    <form class="wkadd" ${on('submit', 'commitClass')}><h3 class="section-h">${esc(t('buttons.addOne'))}</h3>${kindHTML()}
      <div class="field"><label for="wkName">${esc(t('v2.schedule.what'))}</label><input class="input" id="wkName" autocomplete="off" maxlength="${NAME_MAX}" placeholder="${esc(t('placeholders.exampleClass'))}" ${on('input', 'wkSync')}></div>
      ${daysHTML()}${timeHTML()}
      <button type="submit" class="btn btn--primary btn--full" id="wkSave" disabled>${esc(t('buttons.addToMyWeek'))}</button></form></div>`;

export function openWeekSheet(): void {
  if (!guard()) return;
  quietly(() => board.noteFeature?.('timetable'));
  mountSheet(
    'wk',
    () =>
      html`<section class="sheet sheet--framed" id="wksheet" aria-labelledby="wkt">${weekBody()}</section>`,
  );
}

/** Draws the open sheet anew. For whatever changes the timetable. */
export function refreshWeek(): void {
  if (!openPanel('wk')) return;
  repaintSheet('wk', () => weekBody());
  // Has to follow the repaint, which has just drawn the button disabled.
  wkSync();
}

/**
 * Runs on each input in the name field and after each repaint. A name of spaces only, a missing
 * field or an empty set of days keeps the button disabled.
 */
export function wkSync(): void {
  const button = document.getElementById('wkSave') as HTMLButtonElement | null;
  if (button) button.disabled = !field('wkName')?.value.trim() || !wkDays.size;
}

export function wkPickDay(weekday: number): void {
  const day = Number(weekday);
  if (!(WEEK as readonly number[]).includes(day)) return;
  // delete() tells whether the day was in the set, which makes this a toggle: with {1}, picking 3
  // gives {1, 3}, and picking 3 again gives {1}. The set may become empty.
  if (!wkDays.delete(day)) wkDays.add(day);
  refreshWeek();
}

export function wkPickKind(kind: string): void {
  wkKind = kind === 'protected' ? kind : 'class';
  refreshWeek();
}

/**
 * Checks name and days again before anything is written, and asks guard() only once both are
 * there. If helpInstead() takes over, nothing is added.
 */
export function commitClass(): void {
  const name = field('wkName')?.value.trim().slice(0, NAME_MAX);
  if (!name || !wkDays.size || !guard() || helpInstead(field('wkName'))) return;
  const start = field('wkStart')?.value || START;
  const end = field('wkEnd')?.value || END;
  const to = endAfter(start, end);
  // Stops before the first push, so an end that does not fit leaves the timetable and the filled
  // form as they were.
  if (to === null) {
    toast(t('errors.endAfterStart'));
    field('wkEnd')?.focus();
    return;
  }
  const kind = scheduleOn() ? wkKind : 'class';
  // Each chosen day gets an entry with its own id. The plain sort() compares text, which is right
  // for the single digits 0 to 6: {5, 1, 3} is stored as 1, 3, 5.
  for (const day of [...wkDays].sort())
    S.timetable.push({ id: uid(), name, day, start, ...keptEnd(to), kind });
  save();
  // Days and kind stay chosen. The name must be emptied before refreshWeek(), whose wkSync() reads
  // it to set the button.
  for (const [id, value] of [
    ['wkName', ''],
    ['wkStart', START],
    ['wkEnd', END],
  ] as const) {
    const input = field(id);
    if (input) input.value = value;
  }
  refreshWeek();
  board.haptic?.(10);
  toast(t('success.added'));
  render();
  // The next one follows.
  field('wkName')?.focus();
}
