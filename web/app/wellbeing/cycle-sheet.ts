// The cycle calendar: a month of days, what each was like, and what is expected.

import { addDayStr, dayAt, mondayOf, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { plural, t, uiLocale, weekdayName } from '../base/words.ts';
import {
  type CyclePrediction,
  cyc,
  cycleConfidence,
  cycleLoggedDays,
  cycleOn,
  cyclePhases,
  cyclePredict,
  startsOf,
} from '../core/cycle.ts';
import type { Day } from '../core/plain.ts';
import { choiceField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { wbNote } from './card.ts';
import {
  type Flow,
  flowHTML,
  flowOn,
  fmtDay,
  noteBleeding,
  noteSymptom,
  rangeText,
  type Symptom,
  setCycle,
  symptomsHTML,
  todayLine,
  withDay,
} from './cycle.ts';

/**
 * Draws the month calendar and the sheet for a single day, both from the record that cyc() gives.
 * openCycle sets cycleMonth, the one piece of state kept here, and mounts the calendar; paging
 * moves the month and draws again. Pressing a day opens its own sheet, whose buttons write to the
 * record and then go through noted, which redraws day, calendar and page. A typed note redraws the
 * calendar alone. One prediction is made for each drawing of the calendar and handed to the parts
 * that need it.
 */
const NOTE_MAX = 200;

/** The first day of the month shown. */
let cycleMonth: Day = '';

/**
 * A late start or a steady cycle leaves out what does not apply: parts that are false are filtered
 * away before joining.
 */
export function cycleSummary(p: CyclePrediction | null): string {
  if (!p) return t('v2.cycle.nothingYet');
  return [
    rangeText(p),
    p.preliminary ? t('v2.cycle.preliminary') : plural('v2.cycle.basedOn', p.count),
    p.varies && t('v2.cycle.varies'),
  ]
    .filter(Boolean)
    .join(' ');
}

function monthHTML(p: CyclePrediction | null): Markup {
  const today = todayStr();
  const logged = cycleLoggedDays(cyc(), today);
  // Should the period begin on the last day of the range, its days still follow, so the marks go
  // on for dur - 1 days after p.to. With a range of 17 to 23 March and a dur of 5 they reach 27
  // March.
  const expected = (day: Day) => !!p && day >= p.from && day <= addDayStr(p.to, p.dur - 1);
  const first = mondayOf(cycleMonth);
  const cells: Markup[] = [];
  // Begins on the Monday of the week that holds the 1st and runs to the end of the month. For
  // March 2026, whose 1st is a Sunday, that is 23 February: six empty cells, then 31 days.
  for (
    let day = first;
    day < cycleMonth || day.slice(0, 7) === cycleMonth.slice(0, 7);
    day = addDayStr(day, 1)
  ) {
    if (day < cycleMonth) {
      // An empty cell keeps the 1st under its weekday.
      cells.push(html`<li></li>`);
      continue;
    }
    // What was logged wins over what is expected, so a day has one mark at most.
    const mark = logged.has(day) ? 'logged' : expected(day) ? 'expected' : '';
    const label = mark ? `${fmtDay(day)}, ${t(`v2.cycle.mark_${mark}`)}` : fmtDay(day);
    // The dot tells of symptoms or a note; flow alone does not set it.
    const noted = own(cyc().sym, day)?.length || own(cyc().notes, day);
    cells.push(
      html`<li><button type="button" class="cycday num" data-mark="${esc(mark)}" aria-label="${esc(label)}"${day === today && (' aria-current="date"' as Markup)} ${press('openCycleDay', day)}>${Number(day.slice(8))}${noted && html`<i></i>`}</button></li>`,
    );
  }
  const name = dayAt(cycleMonth, 12).toLocaleDateString(uiLocale(), { month: 'long', year: 'numeric' });
  const turn = (n: number, label: string, cls: string) =>
    html`<button type="button" class="btn-icon" aria-label="${esc(label)}" ${press('cycleShift', n)}>${icon('caret-down', { size: 20, cls })}</button>`;
  // The weekday heads begin with Monday as the cells do, and changing one without the other would
  // put days under the wrong name. They are hidden from screen readers, since every day button has
  // its date in its label.
  return html`<div class="cycmonth"><div class="cychead">${turn(-1, t('v2.cycle.prevMonth'), 'ic--left')}<b role="status">${esc(name)}</b>${turn(1, t('v2.cycle.nextMonth'), 'ic--right')}</div>
    <ol class="cycgrid" aria-hidden="true">${[1, 2, 3, 4, 5, 6, 0].map((day) => html`<li>${esc(weekdayName(day, 'narrow'))}</li>`)}</ol><ol class="cycgrid">${cells}</ol>
    <p class="fnote cyckey"><span data-mark="logged"></span>${esc(t('v2.cycle.mark_logged'))}<span data-mark="expected"></span>${esc(t('v2.cycle.mark_expected'))}</p></div>`;
}

function cyclePhasesHTML(today: Day): Markup {
  const reading = cyclePhases(cyc(), today);
  if (!reading) return NONE;
  const rows = reading.phases.map(({ id, from, to }) => {
    // A phase of one day is told as that day, not as a range from it to itself.
    const when = from === to ? fmtDay(from) : t('v2.cycle.range', { from: fmtDay(from), to: fmtDay(to) });
    return html`<li${id === reading.phase && (' aria-current="date"' as Markup)}><span>${esc(t(`v2.cycle2.phase.${id}`))}</span><span class="region-aside">${esc(when)}</span></li>`;
  });
  const line = todayLine(today);
  return html`<div class="field">${line && html`<p><b>${esc(line)}</b></p>`}<span class="label">${esc(t('v2.cycle2.phasesH'))}</span><ul class="phases">${rows}</ul></div>`;
}

/** While little is known, earlier starts help most. */
const cycleLearnHTML = (p: CyclePrediction | null): Markup =>
  p && !p.preliminary
    ? NONE
    : html`<div class="field">${wbNote(t(p ? 'v2.cycle2.learning' : 'v2.cycle2.first'))}<label for="cycpast">${esc(t('v2.cycle2.pastLabel'))}</label><div class="fieldrow"><input class="input" type="date" id="cycpast" max="${esc(todayStr())}"><button type="button" class="btn btn--secondary" ${press('cyclePast', ELEMENT)}>${esc(t('v2.cycle2.pastAdd'))}</button></div><button type="button" class="btn btn--tertiary btn--full" ${press('openCycleSetup')}>${esc(t('v2.cycle3.pastMore'))}</button></div>`;

/** Whether planning goes by it: offered where the days are seen, and in Settings. */
export const cyclePlanFieldHTML = (): Markup =>
  choiceField(
    t('v2.cycle2.plan'),
    [
      ['off', t('buttons.off')],
      ['on', t('buttons.on')],
    ],
    cyc().plan === true ? 'on' : 'off',
    (v) => press('cycleSet', 'plan', v === 'on'),
    t('v2.cycle2.planNote'),
  );

/**
 * Without a start to go by the prediction is null: the confidence and the past lengths are left
 * out, and the field for earlier starts is offered.
 */
function cycleCalHTML(): Markup {
  const today = todayStr();
  const p = cyclePredict(cyc(), today);
  const sure =
    p &&
    html`<p class="fnote cycsure"><b>${esc(t('v2.cycle2.conf', { pct: cycleConfidence(p) }))}</b> ${esc(t('v2.cycle2.confNote'))}</p>`;
  // The last six lengths at most. With no gaps this is an empty string, and the note is left out
  // as it is for a missing prediction.
  const past = p?.gaps.slice(-6).join(', ');
  return html`<span class="grab"></span><div class="sheet-head"><h2 id="cyct">${esc(t('v2.cycle.title'))}</h2>${sure}<button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'cycle')}>${icon('x')}</button></div>
    <div class="sheet-body">${monthHTML(p)}<p>${esc(cycleSummary(p))}</p>${cyclePhasesHTML(today)}${cycleLearnHTML(p)}${cyclePlanFieldHTML()}${past && wbNote(t('v2.cycle.history', { lens: past }))}${wbNote(t('v2.cycle.notMedical'))}</div>`;
}

export function openCycle(): void {
  if (!cycleOn()) return;
  // Each opening begins at the current month, wherever paging had ended before.
  cycleMonth = `${todayStr().slice(0, 7)}-01`;
  mountSheet(
    'cycle',
    () =>
      html`<section class="sheet sheet--framed" id="cycsheet" aria-labelledby="cyct">${cycleCalHTML()}</section>`,
  );
}

/**
 * May be called with the calendar closed, as the handlers of the day sheet do without asking.
 */
export function cycleRedraw(): void {
  if (openPanel('cycle')) repaintSheet('cycle', () => cycleCalHTML());
}

/**
 * The buttons pass 1 or -1, which is 30 days from the 15th: January 15 leads to February 14,
 * February 15 to March 17 in a common year. The day is then set back to the 1st, which monthHTML
 * counts on. With 0 the same month is drawn again.
 */
export function cycleShift(months: number): void {
  // From the middle of the month, so that no month is skipped.
  cycleMonth = `${addDayStr(`${cycleMonth.slice(0, 7)}-15`, months * 30).slice(0, 7)}-01`;
  cycleRedraw();
}

/** Adds the start in the field beside the button. */
export function cyclePast(button: HTMLElement): void {
  // The field is found through the parent they share, so button and input must stay in the same
  // element.
  const field = button.parentElement?.querySelector('input');
  const day = field?.value;
  // An empty, invalid or future day is not saved; the focus goes back to the field.
  if (!field || !validDay(day) || day > todayStr()) {
    field?.focus();
    return;
  }
  field.value = '';
  // A day that is already a start is not added twice, and sorting keeps the starts in order of
  // date, which startBefore needs to find the latest.
  setCycle({ starts: [...new Set([...startsOf(cyc()), day])].sort() });
  cycleRedraw();
  render();
}

/* One day */

const startBefore = (day: Day): Day | undefined =>
  startsOf(cyc())
    .filter((start) => start <= day)
    .at(-1);

function dayHTML(day: Day): Markup {
  const record = cyc();
  // Ends are kept under the first day of their period. A day therefore belongs to the latest start
  // on or before it, and without one the button for the end is disabled.
  const start = startBefore(day);
  const toggle = (what: 'start' | 'end', label: string, is: boolean, off = false) =>
    html`<button type="button" class="btn btn--secondary" aria-pressed="${esc(String(is))}"${off && (' disabled' as Markup)} ${press('cycleMark', day, what)}>${is && icon('check', { size: 18 })}${esc(label)}</button>`;
  return html`<span class="grab"></span><h2 id="cycdayt">${esc(fmtDay(day))}</h2><div class="setlist"><div class="pair">${toggle('start', t('v2.cycle.started'), start === day)}${toggle('end', t('v2.cycle.ended'), !!start && own(record.ends, start) === day, !start)}</div>
    ${flowHTML(flowOn(day), (level) => press('cycleFlow', day, level))}${symptomsHTML(own(record.sym, day) ?? [], (id) => press('cycleSym', day, id))}
    <div class="field"><label for="cycnote">${esc(t('v2.cycle.note'))}</label><input class="input" id="cycnote" maxlength="${NOTE_MAX}" autocomplete="off" value="${esc(own(record.notes, day) ?? '')}" ${on('change', 'cycleNote', day, VALUE)}></div></div>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'cycday')}>${esc(t('buttons.done'))}</button></div>`;
}

export function openCycleDay(day: Day): void {
  mountSheet(
    'cycday',
    () => html`<section class="sheet" id="cycdaysheet" aria-labelledby="cycdayt">${dayHTML(day)}</section>`,
  );
}

/**
 * Each of the three shows something of the record: the pressed buttons, the marks in the month and
 * the page behind them.
 */
function noted(day: Day): void {
  repaintSheet('cycday', () => dayHTML(day));
  cycleRedraw();
  render();
}

export function cycleMark(day: Day, what: 'start' | 'end'): void {
  const { ends } = cyc();
  const starts = startsOf(cyc());
  const start = startBefore(day);
  // Pressing again takes the start back, and its end with it. An end left behind would come back
  // as soon as the same day was marked as a start again.
  if (what === 'start') {
    const is = starts.includes(day);
    setCycle({
      starts: is ? starts.filter((d) => d !== day) : [...starts, day].sort(),
      ...(is && { ends: withDay(ends, day, null) }),
    });
  } else if (start) {
    // A second press on the same day clears the end; a press on another day moves it. With a start
    // on 2 March, marking 6 March and then 7 March leaves 7 March as the one end. Without a start
    // nothing is written.
    setCycle({ ends: withDay(ends, start, own(ends, start) === day ? null : day) });
  }
  noted(day);
}

export function cycleFlow(day: Day, level: Flow): void {
  noteBleeding(day, level);
  noted(day);
}

/**
 * Toggles: the same symptom pressed twice leaves the day as it was.
 */
export function cycleSym(day: Day, id: Symptom): void {
  noteSymptom(day, id);
  noted(day);
}

export function cycleNote(day: Day, text: string): void {
  // A note of nothing but spaces becomes empty and is removed from the map, not stored as an empty
  // text. The cut repeats the limit of the field, for text that comes another way.
  setCycle({ notes: withDay(cyc().notes, day, text.trim().slice(0, NOTE_MAX) || null) });
  // Redrawn for the dot on the day, which may have come or gone.
  cycleRedraw();
}
