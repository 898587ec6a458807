// The other first run: what somebody wants to reach, what stands fixed in their week, how much time there is, and the
// week that this makes.
import { isHhmm } from '../base/clock.ts';
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { dayText, t, tHtml, uiLocale, weekdayName } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { cut } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { CATS } from '../core/task.ts';
import { seg } from '../frame/choice.ts';
import { helpInstead } from '../frame/help.ts';
import { render } from '../frame/render.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { finishFirstRun } from './finish.ts';
import { showScreen } from './screen.ts';

/**
 * Leads through four steps that share one draft, ob2, kept in memory and started anew by
 * openOnboard2. The handlers change the draft and repaint, and paintOnboard2 draws the current
 * step from it. Only ob2Apply, reached by going on from the last step, carries the draft into S:
 * the fixed times join the timetable, the hours become the week's capacity and the outcome becomes
 * a task. It then leaves by ob2Skip, the same way out as the skip button.
 */
const OB2_STEPS = ['outcome', 'fixed', 'hours', 'review'] as const;
const OB2_HOURS = [1, 2, 4] as const;
const OUTCOME_MAX = 200;
const NAME_MAX = 60;
const TASK_MAX = 80;
const SITTING_MIN = 50;
const MONDAY_FIRST = [1, 2, 3, 4, 5, 6, 0];

interface Fixed {
  name: string;
  day: number;
  start: string;
  end: string;
}

/**
 * A function rather than a constant, because ob2Add and ob2Remove change the fixed array in place
 * and a shared one would carry old entries into the next run.
 */
const fresh = () => ({ step: 0, outcome: '', fixed: [] as Fixed[], hours: 2 as number, day: 1 });
let ob2 = fresh();

const box = <E extends HTMLElement = HTMLInputElement>(id: string) => document.getElementById(id) as E | null;

function ob2HoursText(hours: number): string {
  // Formatting with a unit throws a RangeError where the engine or the locale tag doesn't allow
  // it; the bare number is then shown.
  try {
    return new Intl.NumberFormat(uiLocale(), { style: 'unit', unit: 'hour', unitDisplay: 'long' }).format(
      hours,
    );
  } catch {
    return String(hours);
  }
}

const outcomeHTML = (): Markup =>
  html`<textarea class="input" id="ob2outcome" rows="3" maxlength="${OUTCOME_MAX}" aria-labelledby="ob2title" placeholder="${esc(t('v2.redesign.ob.outcomePh'))}">${esc(ob2.outcome)}</textarea>`;

function fixedHTML(): Markup {
  const there = ob2.fixed.map(
    ({ name, day, start, end }, i) =>
      html`<li class="row"><span class="row-main"><span class="row-name">${esc(name)}</span><span class="row-meta">${esc(weekdayName(day, 'long'))}, ${esc(t('setup.rows.window.show.hours', { from: start, to: end }))}</span></span><button type="button" class="btn btn--tertiary btn--small" aria-label="${esc(t('v2.redesign.ob.remove', { name }))}" ${press('ob2Remove', i)}>${esc(t('buttons.remove'))}</button></li>`,
  );
  // The two times start from the values given below at each painting, not from what was last
  // typed. ob2Add falls back on the same pair.
  const time = (id: 'start' | 'end', label: string, value: string) =>
    html`<label><span>${esc(label)}</span><input class="input input--time" id="ob2${esc(id)}" type="time" value="${esc(value)}"></label>`;
  const days = MONDAY_FIRST.map(
    (day) =>
      html`<option value="${day}"${day === ob2.day && (' selected' as Markup)}>${esc(weekdayName(day, 'long'))}</option>`,
  );
  return html`${there.length ? html`<ul>${there}</ul>` : html`<p>${esc(t('v2.redesign.ob.fixedEmpty'))}</p>`}
    <form class="asked-body" aria-label="${esc(t('v2.redesign.ob.addFixed'))}" ${on('submit', 'ob2Add')}>
    <div class="field"><label for="ob2what">${esc(t('v2.redesign.ob.what'))}</label><input class="input" id="ob2what" maxlength="${NAME_MAX}" autocomplete="off"></div>
    <div class="field"><label for="ob2day">${esc(t('v2.redesign.ob.day'))}</label><select class="input" id="ob2day">${days}</select></div>
    <div class="fieldrow">${time('start', t('v2.redesign.ob.starts'), '09:00')}${time('end', t('v2.redesign.ob.ends'), '10:30')}</div>
    <button type="submit" class="btn btn--secondary">${esc(t('buttons.add'))}</button></form>
    <button type="button" class="btn btn--tertiary" ${press('openIcsImport')}>${esc(t('v2.redesign.ob.importIcs'))}</button>`;
}

/** The seven days from today, with what stands fixed on each. */
const ob2Week = () =>
  Array.from({ length: 7 }, (_, i) => {
    const day = addDayStr(todayStr(), i);
    // Seven days in a row hold each weekday once, so each fixed entry shows up on exactly one of
    // them.
    return { day, fixed: ob2.fixed.filter((each) => each.day === weekdayOf(day)) };
  });

function reviewHTML(): Markup {
  const outcome = ob2.outcome || t('v2.redesign.ob.outcomePh');
  const days = ob2Week().map(({ day, fixed }) => {
    const around = fixed.map(({ name, start }) => `${name} ${start}`);
    const line = t('v2.redesign.ob.hoursFor', { hours: ob2HoursText(ob2.hours) });
    return html`<li class="row"><span class="row-main"><span class="row-name">${esc(dayText(day, { weekday: 'long', day: 'numeric', month: 'short' }))}</span><span class="row-meta">${esc(line)}${around.length > 0 && html`, ${esc(t('v2.redesign.ob.around', { names: around.join(', ') }))}`}</span></span></li>`;
  });
  return html`<p>${esc(t('v2.redesign.ob.towards', { outcome }))}</p><ul>${days}</ul>`;
}

function hoursHTML(): Markup {
  const options = OB2_HOURS.map((h) => [h, `${ob2HoursText(h)} ${t('v2.redesign.ob.aDay')}`] as const);
  return seg(options, ob2.hours, (hours) => press('ob2Hours', hours), t('v2.redesign.ob.hoursT'));
}

const BODIES = { outcome: outcomeHTML, fixed: fixedHTML, hours: hoursHTML, review: reviewHTML };

function paintOnboard2(): void {
  const step = OB2_STEPS[ob2.step] ?? 'outcome';
  const last = step === 'review';
  const back =
    ob2.step > 0
      ? html`<button type="button" class="btn btn--tertiary" ${press('ob2Back')}>${esc(t('buttons.back'))}</button>`
      : NONE;
  showScreen('ob2', paintOnboard2, {
    step,
    head: html`<span>${tHtml('setup.acct.count', { n: ob2.step + 1, total: OB2_STEPS.length })}</span><button type="button" class="btn btn--tertiary btn--small" ${press('ob2Skip')}>${esc(t('buttons.skip'))}</button>`,
    title: t(`v2.redesign.ob.${step}T`),
    line: t(`v2.redesign.ob.${step}B`),
    body: BODIES[step](),
    foot: html`${back}<button type="button" class="btn btn--primary" ${press('ob2Next')}>${esc(t(last ? 'v2.redesign.ob.apply' : 'buttons.next'))}</button>`,
  });
}

export function openOnboard2(): void {
  ob2 = fresh();
  paintOnboard2();
}

/**
 * Trimmed after the cut, as the last character kept may be a space.
 */
const taskName = (): string => cut(ob2.outcome, TASK_MAX).trim();
/** The engine answers a moment after it is asked. */
const guessed = () => globalThis.TOLVEK_INTENT?.catFor(taskName());

/** False when the words ask for help: they are gone then. */
function outcomeLeft(): boolean {
  // The field is drawn only on the outcome step, so on the other three there is nothing to keep
  // and going on is free.
  const field = box<HTMLTextAreaElement>('ob2outcome');
  if (!field) return true;
  if (helpInstead(field)) {
    field.value = '';
    ob2.outcome = '';
    return false;
  }
  ob2.outcome = cut(field.value.trim(), OUTCOME_MAX);
  // The result is dropped here: asking early gives the engine time, and ob2Apply asks again for
  // the answer.
  guessed();
  return true;
}

export function ob2Back(): void {
  // Nothing is read from the screen first: the outcome field stands on step 0, which has no back
  // button.
  ob2.step = Math.max(0, ob2.step - 1);
  paintOnboard2();
}

export function ob2Next(): void {
  if (!outcomeLeft()) return;
  if (ob2.step === OB2_STEPS.length - 1) {
    ob2Apply();
    return;
  }
  ob2.step += 1;
  paintOnboard2();
}

export function ob2Hours(hours: number): void {
  ob2.hours = OB2_HOURS.find((each) => each === hours) ?? ob2.hours;
  paintOnboard2();
}

export function ob2Add(): void {
  const field = box('ob2what');
  const name = cut(field?.value.trim() ?? '', NAME_MAX);
  if (!field || !name || helpInstead(field)) return;
  const time = (id: string, none: string) => {
    const value = box(id)?.value ?? '';
    return isHhmm(value) ? value : none;
  };
  const [start, end] = [time('ob2start', '09:00'), time('ob2end', '10:30')];
  // Times from these fields are HH:MM with leading zeros, so they sort as text in the order of the
  // clock: 10:30 is after 09:00. Equal times are turned down, and so is a span across midnight,
  // such as 22:00 to 01:00.
  if (end <= start) {
    toast(t('errors.endAfterStart'));
    return;
  }
  const day = Number(box<HTMLSelectElement>('ob2day')?.value ?? 1);
  // A value that isn't a weekday number, NaN included, becomes 1, Monday. The day is kept in the
  // draft, so the form offers it again for the next entry.
  ob2.day = MONDAY_FIRST.includes(day) ? day : 1;
  ob2.fixed.push({ name, day: ob2.day, start, end });
  field.value = '';
  paintOnboard2();
}

export function ob2Remove(index: number): void {
  ob2.fixed.splice(index, 1);
  paintOnboard2();
}

/** Skipped, it has written nothing of all this. */
export function ob2Skip(): void {
  closeOverlay('ob2');
  S.acctSetup = true;
  save();
  finishFirstRun();
}

function ob2Apply(): void {
  for (const fixed of ob2.fixed) S.timetable.push({ id: uid(), ...fixed, kind: 'class' });
  // Two hours a day make 840 minutes a week, and at 50 minutes a sitting that is 16.8, so the task
  // gets 17 sittings.
  const weekMin = ob2.hours * 60 * 7;
  S.capacityMode = 'manual';
  S.manualCapacityMin = weekMin;
  const name = taskName();
  if (name) {
    // The engine may be absent or have no answer, and its guess may not be in CATS; each of these
    // ends as 'Other'.
    const guess = guessed();
    const sittings = Math.max(1, Math.round(weekMin / SITTING_MIN));
    S.tasks.push({
      id: uid(),
      name,
      cat: CATS.find((cat) => cat === guess) ?? 'Other',
      priority: 2,
      deadline: null,
      len: SITTING_MIN,
      status: 'queued',
      sessionsLeft: sittings,
      sessionsTotal: sittings,
      sessionsDone: 0,
      created: Date.now(),
      bucket: 'now',
    });
  }
  save();
  // Closes the panel, sets S.acctSetup and hands over to finishFirstRun. What the draft gave is
  // already in S and saved by then, and render comes after it all.
  ob2Skip();
  render();
}
