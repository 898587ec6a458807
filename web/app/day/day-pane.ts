// The Settings pane "You": who and where somebody is, when they work, and how much a day can hold.
import { isHhmm } from '../base/clock.ts';
import { fmtHm, hoursText } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { seg, settingsField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { dayButton } from './day-button.ts';
import { dailyCapacity, type WINDOW_MODES, workDayOn } from './day-window.ts';
import { usualTrip } from './usual-trip.ts';
import { effectiveWeeklyCapacityMin } from './week-capacity.ts';

/**
 * Taken from the tuple in day-window.ts, so a mode added there fails to compile at the lookups
 * below until WINDOWS has words for it.
 */
export type WindowMode = (typeof WINDOW_MODES)[number];

/**
 * For each mode the word key of its label, then that of its note. windowHTML draws the buttons in
 * the order of these keys.
 */
const WINDOWS = {
  hours: ['window.hours', 'window.hoursDesc'],
  free: ['window.free', 'window.freeDesc'],
  awake: ['window.awake', 'window.awakeDesc'],
} as const;

export const windowLabel = (mode: WindowMode): string => t(WINDOWS[mode][0]);
const windowNote = (mode: WindowMode): string => t(WINDOWS[mode][1]);

/**
 * Weekdays count from Sunday as 0, the numbers that S.workDays holds.
 */
const EVERY_DAY = [0, 1, 2, 3, 4, 5, 6];
/** Hours a day on offer while the capacity is fixed. */
const CAP_HOURS = ['6', '8', '10', '12'] as const;

/** Stored, and the pane and the screen beneath drawn again. */
function changed(): void {
  // The caller has written its change to S before this runs, since it is S that gets saved and
  // drawn.
  save();
  refreshSettings();
  render();
}

/**
 * S.hours is left alone, so the set hours are still there when somebody comes back to them.
 */
export function setWindow(mode: WindowMode): void {
  S.window = mode;
  changed();
}

/** One end of the set hours. What is half typed is no time yet. */
export function setHours(end: 'start' | 'end', time: string): void {
  // An end before the start is accepted: windowBase reads 22:00 to 02:00 as 1320 to 1440, the part
  // before midnight.
  if (!isHhmm(time)) return;
  // The other end is carried over. If it was never set it stays unset, and windowBase falls back
  // to 480 for the start or 1320 for the end.
  S.hours = { ...S.hours, [end]: time };
  changed();
}

/** A week without a working day could hold nothing: the last one stays. All seven are the same as never having chosen. */
export function setWorkDay(weekday: number): void {
  // Flips the pressed day and keeps the rest. With nothing chosen yet workDayOn is true for all
  // seven, so pressing 3 leaves 0, 1, 2, 4, 5 and 6.
  const days = EVERY_DAY.filter((day) => (day === weekday ? !workDayOn(day) : workDayOn(day)));
  // An empty list must not be stored: chosenDays takes it for no choice, and all seven days would
  // be working days again.
  if (!days.length) return;
  S.workDays = days.length === EVERY_DAY.length ? null : days;
  changed();
}

/**
 * S.capHours stays as it was, so going to auto and back finds the same number of hours.
 */
export function setCapMode(mode: 'auto' | 'fixed'): void {
  S.capMode = mode;
  changed();
}

/**
 * Stored as given. The bounds are applied where it is read: dailyCapacityFor takes at most 16
 * hours, and 10 for a missing or zero value.
 */
export function setCapHours(hours: number): void {
  S.capHours = hours;
  changed();
}

/** Saved as it is typed, and never drawn again under the caret. */
export function setYou(field: 'name' | 'place', text: string): void {
  S[field] = text;
  // The country was kept for the earlier text of the place, so it is dropped as soon as that text
  // changes.
  if (field === 'place') S.placeCountry = '';
  save();
}

/**
 * The input event fires at each keystroke, which is why setYou saves without drawing. The setter
 * is given by its name as a string, so a rename has to reach both.
 */
const textField = (
  id: string,
  field: 'name' | 'place',
  label: string,
  hint: string,
  aside?: string,
): Markup =>
  html`<div class="field"><label for="${esc(id)}">${esc(label)}</label><input class="input" id="${esc(id)}" autocomplete="off" placeholder="${esc(hint)}" value="${esc(S[field] ?? '')}" ${on('input', 'setYou', field, VALUE)}>${aside && html`<p class="fnote">${esc(aside)}</p>`}</div>`;

/** How far errands usually are: the plan leaves time for the way. */
export const errandFieldHTML = (): Markup =>
  html`<div class="field"><label for="errandTrip">${esc(t('v2.errand.usualLabel'))}</label><div class="fieldrow"><input class="input" id="errandTrip" type="number" inputmode="numeric" min="0" max="120" step="5" value="${usualTrip()}" ${on('change', 'setUsualTrip', VALUE)}><span>${esc(t('v2.errand.minutesEach'))}</span></div><p class="fnote">${esc(t('v2.errand.usualNote'))}</p></div>`;

/** Who and where. */
export const youPaneHTML = (): Markup =>
  html`${textField('setName', 'name', t('forms.yourName'), '')}
    ${textField('setPlace', 'place', t('forms.location'), t('placeholders.locationExample'), t('help.locationPurpose'))}`;

/**
 * An end that was never set shows an empty field, although planning then uses 08:00 or 22:00.
 */
function hoursHTML(): Markup {
  const time = (end: 'start' | 'end', label: string) =>
    html`<label><span>${esc(label)}</span><input class="input input--time" type="time" value="${esc(S.hours?.[end] ?? '')}" ${on('change', 'setHours', end, VALUE)}></label>`;
  return html`<div class="fieldrow">${time('start', t('v2.redesign.ob.starts'))}${time('end', t('v2.redesign.ob.ends'))}</div>`;
}

function windowHTML(): Markup {
  const modes = (Object.keys(WINDOWS) as WindowMode[]).map((mode) => [mode, windowLabel(mode)] as const);
  // A stored mode that is missing or unknown shows as set hours, which is also how windowBase
  // plans it. Without this the lookup below would call undefined.
  const mode = S.window in WINDOWS ? S.window : 'hours';
  const title = t('forms.workWindow');
  // The table holds functions, so just the part of the chosen mode is built.
  const more = { hours: hoursHTML, free: () => NONE, awake: () => dayButton() }[mode]();
  return settingsField(
    title,
    html`${seg(modes, mode, (m) => press('setWindow', m), title)}<p class="fnote">${esc(windowNote(mode))}</p>${more}`,
    ...(mode === 'awake' ? [t('help.awakeNote')] : []),
  );
}

function workDaysHTML(): Markup {
  // While the schedule is off, workDay ignores the weekdays, so choosing them would change
  // nothing.
  if (!scheduleOn()) return NONE;
  const title = t('v2.schedule.workDays');
  // The week is shown from Monday, with Sunday (0) moved to its end.
  const days = [...EVERY_DAY.slice(1), 0].map((day) => {
    const is = workDayOn(day);
    return html`<button type="button" class="${is && ('on' as Markup)}" aria-pressed="${esc(String(is))}" aria-label="${esc(weekdayName(day, 'long'))}" ${press('setWorkDay', day)}>${esc(weekdayName(day))}</button>`;
  });
  return settingsField(
    title,
    html`<div class="seg seg--week" role="group" aria-label="${esc(title)}">${days}</div>`,
    t('v2.schedule.workDaysNote'),
  );
}

function capacityHTML(): Markup {
  const fixed = S.capMode === 'fixed';
  // The same fallback as in dailyCapacityFor, so the note names the hours that the plan uses.
  const hours = S.capHours || 10;
  const title = t('forms.dailyCapacity');
  const modes = [
    ['auto', t('capacity.workItOut')],
    ['fixed', t('capacity.fixed')],
  ] as const;
  const choice = seg(modes, fixed ? 'fixed' : 'auto', (m) => press('setCapMode', m), title);
  // The offers are strings because seg compares its choices as such; the press turns them back
  // into numbers. The cast below is for the type alone: stored hours may be none of the four.
  const many = CAP_HOURS.map((h) => [h, hoursText(Number(h))] as const);
  return settingsField(
    title,
    html`${choice}${fixed && seg(many, String(hours) as '10', (h) => press('setCapHours', Number(h)), title)}`,
    fixed
      ? t('help.fixedCapacityNote', { hours })
      : t('help.autoCapacityNote', { capacity: fmtHm(dailyCapacity()) }),
  );
}

/**
 * This is the week's mode. The day's is S.capMode, with its own setter and its own words for the
 * two choices.
 */
export function setCapacityMode(mode: 'dynamic' | 'manual'): void {
  S.capacityMode = mode;
  changed();
}

/** Typed key by key, so never drawn again under the caret. */
export function setManualCapacityHours(hours: string): void {
  // Held between 1 and 100 hours and kept in minutes: "7.5" gives 450, "250" gives 6000, and an
  // empty field or one that is no number gives 60.
  S.manualCapacityMin = Math.round(Math.min(100, Math.max(1, Number(hours) || 0)) * 60);
  save();
}

function weekCapacityHTML(): Markup {
  const manual = S.capacityMode === 'manual';
  const title = t('forms.weeklyCapacity');
  const modes = [
    ['dynamic', t('capacity.dynamic')],
    ['manual', t('capacity.manual')],
  ] as const;
  // Kept in minutes but shown in whole hours, to match the step of the field.
  const hours =
    manual &&
    html`<input class="input" type="number" inputmode="numeric" min="1" max="100" step="1" aria-label="${esc(t('help.weeklyCapacityPurpose'))}" value="${Math.round(S.manualCapacityMin / 60)}" ${on('input', 'setManualCapacityHours', VALUE)}>`;
  // Worked out in both modes, because each note names the resulting figure.
  const capacity = fmtHm(effectiveWeeklyCapacityMin());
  return settingsField(
    title,
    html`${seg(modes, manual ? 'manual' : 'dynamic', (m) => press('setCapacityMode', m), title)}${hours}`,
    t('help.weeklyCapacityPurpose'),
    t(manual ? 'help.manualCapacityNote' : 'help.dynamicCapacityNote', { capacity }),
  );
}

/** When they work, and how much. */
export const dayPaneHTML = (): Markup =>
  html`${windowHTML()}${workDaysHTML()}${capacityHTML()}${weekCapacityHTML()}`;
