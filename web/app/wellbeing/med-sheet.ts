// The list of medication in Settings, and the sheet behind each.

import { board } from '../base/board.ts';
import { hhmmToMin, isHhmm } from '../base/clock.ts';
import { addDayStr, dayAt, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { plural, t, uiLocale, weekdayName } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { MedRecord } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField, seg, settingsField } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { wbBlock } from './card.ts';
import { healthAsk } from './consent.ts';
import {
  doseAmount,
  findMed,
  medDaysLeft,
  medDoses,
  medEvery,
  medKey,
  medList,
  medLogSet,
  medPerDose,
  medRefillAt,
  medSnoozeMin,
  medStatus,
  medTimes,
  wasBefore,
} from './doses.ts';

/**
 * MED_SPREAD needs a row for each number up to this one: timesOf takes the row at `many - 1`, and
 * a seventh would find none.
 */
const MED_PER_DAY_MAX = 6;
/**
 * Set as the field's maxlength and cut to again in saveMed; the same goes for the note.
 */
const NAME_MAX = 60;
const NOTE_MAX = 120;
const HISTORY = 12;

/** Usual times for so many a day. */
const MED_SPREAD: readonly (readonly ClockTime[])[] = [
  ['08:00'],
  ['08:00', '20:00'],
  ['08:00', '14:00', '20:00'],
  ['08:00', '12:00', '16:00', '20:00'],
  ['08:00', '11:00', '14:00', '17:00', '20:00'],
  ['08:00', '10:30', '13:00', '15:30', '18:00', '20:30'],
];

/* The list */

function whenText(m: MedRecord): string {
  const days =
    m.freq === 'days'
      ? (m.days ?? []).map((day) => weekdayName(Number(day))).join(', ')
      : m.freq === 'every'
        ? t('v2.med.everyN', { count: medEvery(m) })
        : t('v2.med.daily');
  // Null means there is nothing to say about what is left, and the part is dropped. The test is
  // against null because 0 days left must still be shown.
  const left = medDaysLeft(m);
  return [medTimes(m).join(', '), days, left !== null && plural('v2.refill.left', left)]
    .filter(Boolean)
    .join(' · ');
}

/**
 * Starts six days back and leaves out what lies ahead, as well as missed doses for which wasBefore
 * holds. The list is turned round before it is cut, so medDoses has to give the oldest first for
 * the latest twelve to remain.
 */
function historyHTML(): Markup {
  const past = medDoses(addDayStr(todayStr(), -6), 7)
    .filter((dose) => dose.at <= Date.now() && !(medStatus(dose) === 'missed' && wasBefore(dose)))
    .reverse()
    .slice(0, HISTORY);
  if (!past.length) return NONE;
  const rows = past.map((dose) => {
    const status = medStatus(dose);
    const day = dayAt(dose.day, 12).toLocaleDateString(uiLocale(), { weekday: 'short', day: 'numeric' });
    // A dose with the status "later" gets no word for it, just its day and time. The first entry
    // also serves the button's label below, so that several buttons can be told apart when read
    // aloud.
    const facts = [`${day}, ${dose.time}`, status !== 'later' && t(`v2.med.st.${status}`)];
    const row = html`<span class="row-main"><span class="row-name">${esc(dose.m.name)}</span><span class="row-meta">${esc(facts.filter(Boolean).join(' · '))}</span></span>`;
    // Whoever took it and forgot to say so would doubt it in the evening, and its tablets would stay counted.
    const taken =
      status === 'missed' &&
      html`<button type="button" class="btn btn--secondary btn--small" aria-label="${esc(`${t('v2.med.taken')}: ${dose.m.name}, ${facts[0]}`)}" ${press('medTaken', dose.m.id, dose.day, dose.time)}>${esc(t('v2.med.taken'))}</button>`;
    return html`<li class="row">${row}${taken}</li>`;
  });
  return html`<div class="field"><span class="label">${esc(t('v2.med.history'))}</span><ul>${rows}</ul></div>`;
}

export function medPaneHTML(): Markup {
  const rows = medList().map(
    (m) =>
      html`<button type="button" class="row" aria-haspopup="dialog" ${press('openMed', m.id)}><span class="row-main"><span class="row-name">${esc([m.name, doseAmount(m)].filter(Boolean).join(', '))}</span><span class="row-meta">${esc(whenText(m))}</span></span></button>`,
  );
  return html`<h3 class="section-h">${esc(t('v2.med.title'))}</h3>${wbBlock(
    html`${rows.length ? html`<div>${rows}</div>` : html`<p>${esc(t('v2.med.none'))}</p>`}<button type="button" class="btn btn--secondary" ${press('openMed', '')}>${esc(t('v2.med.add'))}</button>`,
    t('v2.med.note'),
  )}${choiceField(
    t('v2.med.showName'),
    [
      ['off', t('buttons.off')],
      ['on', t('buttons.on')],
    ],
    S.medShowName === true ? 'on' : 'off',
    (v) => press('setMedShowName', v === 'on'),
    t('v2.med.showNameNote'),
  )}${historyHTML()}`;
}

/**
 * Notices name the medication when this is exactly true: as long as nothing was chosen, wordsFor
 * keeps to the general reminder.
 */
export function setMedShowName(shown: boolean): void {
  S.medShowName = shown;
  save();
  refreshSettings();
}

/* The sheet */

type Freq = 'daily' | 'days' | 'every';

/**
 * What the sheet has to be drawn anew for. Name, interval, last day, count and note aren't kept
 * here: saveMed reads them from their fields.
 */
interface Form {
  /**
   * Empty for a new medication, which findMed then doesn't find.
   */
  id: string;
  freq: Freq;
  /** Weekdays are offered to a medication that has them already. */
  keepDays: boolean;
  /** Tablets a day. */
  n: number;
  /** Each at its own time. */
  apart: boolean;
  /** Those that the person has set. */
  times: ClockTime[];
  days: number[];
  fault: '' | 'needName' | 'needTime' | 'needDay' | 'badDates';
}

/** Where each fault is put right. */
const AT_FAULT = {
  needName: '#medname',
  needTime: '.input--time',
  needDay: '.chip, .seg button',
  badDates: '#meduntil',
} as const satisfies Record<Exclude<Form['fault'], ''>, string>;

/**
 * Set by openMed, replaced as a whole by change, and cleared by done. While it is null, picks and
 * saving do nothing.
 */
let medForm: Form | null = null;

/**
 * Stands in for a record while a new medication is filled in. It isn't stored: saveMed builds its
 * own and gives it an id.
 */
const fresh = (): MedRecord => ({ id: '', name: '', freq: 'daily' });

/**
 * A record holds times and an amount per dose, the form a number a day. Times at 08:00 and 20:00
 * give n 2, apart; one time with 3 tablets gives n 3, together. Half tablets are rounded up, so
 * 1.5 shows as 2.
 */
function formOf(m: MedRecord): Form {
  const times = medTimes(m);
  return {
    id: m.id,
    freq: m.freq === 'days' || m.freq === 'every' ? m.freq : 'daily',
    keepDays: m.freq === 'days',
    n: Math.min(MED_PER_DAY_MAX, times.length > 1 ? times.length : Math.ceil(medPerDose(m))),
    apart: times.length > 1,
    times,
    days: (m.days ?? []).map(Number),
    fault: '',
  };
}

/**
 * With an interval of days there is one time and no number a day, so n is passed over even if it
 * still holds 3 from before.
 */
const several = (form: Form): boolean => form.freq !== 'every' && form.n > 1;

/**
 * Measured round the clock, the shorter way: 23:30 and 00:15 are 1395 minutes apart within a day,
 * but 45 across midnight.
 */
const minutesApart = (a: ClockTime, b: ClockTime): number => {
  const between = Math.abs((hhmmToMin(a) ?? 0) - (hhmmToMin(b) ?? 0));
  return Math.min(between, 1440 - between);
};

/** The times to fill in: all the person's own, or all the usual ones for so many. */
function timesOf(form: Form): ClockTime[] {
  // Three a day taken together need one time, three apart need three. It is at least 1, as several
  // asks for more than one.
  const many = several(form) && form.apart ? form.n : 1;
  const usual = MED_SPREAD[many - 1] as readonly ClockTime[];
  if (many === 1) return [form.times[0] ?? (usual[0] as ClockTime)];
  // Own times count when there are exactly as many as needed: with two of them and n 3, the usual
  // 08:00, 14:00 and 20:00 are shown. form.times itself stays as it was, so going back to 2 brings
  // the own ones back.
  return [...(form.times.length === many ? form.times : usual)];
}

/**
 * The id is also how typed finds the field again when saving.
 */
const input = (id: string, label: string, more: Markup): Markup =>
  html`<div class="field"><label for="${esc(id)}">${esc(label)}</label><input class="input" id="${esc(id)}" autocomplete="off" ${more}></div>`;

function daysHTML(form: Form): Markup {
  const days = [1, 2, 3, 4, 5, 6, 0].map((day) => {
    const is = form.days.includes(day);
    return html`<button type="button" class="${is && ('on' as Markup)}" aria-pressed="${esc(String(is))}" aria-label="${esc(weekdayName(day, 'long'))}" ${press('medPickDay', day)}>${esc(weekdayName(day))}</button>`;
  });
  return html`<div class="seg seg--week" role="group" aria-label="${esc(t('v2.med.freq'))}">${days}</div>`;
}

/**
 * Draws from two sources: rhythm, number and times come from the form, the other values from the
 * stored record m.
 */
function formHTML(form: Form, m: MedRecord): Markup {
  // keepDays is fixed when the sheet opens, so someone who switches from weekdays to daily can
  // still switch back.
  const freqs = (['daily', 'days', 'every'] as const).filter((f) => f !== 'days' || form.keepDays);
  const times = timesOf(form);
  const when =
    several(form) &&
    settingsField(
      t('v2.med2.when'),
      seg(
        [
          ['together', t('v2.med2.together')],
          ['apart', t('v2.med2.apart')],
        ],
        form.apart ? 'apart' : 'together',
        (v) => press('medPickWhen', v === 'apart'),
        t('v2.med2.when'),
      ),
    );
  return html`${input('medname', t('v2.med.name'), html`maxlength="${NAME_MAX}" value="${esc(m.name)}"`)}
    ${settingsField(
      t('v2.med.freq'),
      html`${seg(
        freqs.map((f) => [f, t(`v2.med.freq_${f}`)] as const),
        form.freq,
        (f) => press('medPickFreq', f),
        t('v2.med.freq'),
      )}${form.freq === 'days' && daysHTML(form)}`,
    )}
    ${
      form.freq === 'every'
        ? input(
            'medevery',
            t('v2.med.everyLabel'),
            html`type="number" inputmode="numeric" min="2" max="30" value="${medEvery(m)}"`,
          )
        : input(
            'medn',
            t('v2.med2.perDay'),
            html`type="number" inputmode="numeric" min="1" max="${MED_PER_DAY_MAX}" value="${form.n}" ${on('input', 'medPickCount', VALUE)}`,
          )
    }${when}
    <div class="field"><span class="label">${esc(t(times.length > 1 ? 'v2.med.times' : 'v2.med2.time'))}</span><div class="fieldrow">${times.map(
      (time, i) =>
        html`<input class="input input--time" type="time" aria-label="${esc(`${t('v2.med2.time')} ${i + 1}`)}" value="${esc(time)}" ${on('change', 'medPickTime', i, VALUE)}>`,
    )}</div></div>
    ${input('meduntil', t('v2.med.until'), html`type="date" value="${esc(m.until ?? '')}"`)}
    ${input('medcount', t('v2.med2.have'), html`type="number" inputmode="numeric" min="0" max="9999" value="${esc(m.count ?? '')}"`)}
    ${input('mednote', t('v2.med2.note'), html`maxlength="${NOTE_MAX}" value="${esc(m.note ?? '')}"`)}`;
}

function sheetHTML(form: Form): Markup {
  const m = findMed(form.id);
  const remove =
    m &&
    html`<button type="button" class="btn btn--tertiary btn--danger btn--full" ${press('removeMed', m.id)}>${esc(t('v2.med.remove'))}</button>`;
  return html`<span class="grab"></span><div class="sheet-head"><h2 id="medt">${esc(t(m ? 'v2.med.edit' : 'v2.med.add'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'med')}>${icon('x')}</button></div>
    <div class="sheet-body">${formHTML(form, m ?? fresh())}</div>
    <div class="sheet-foot"><p class="msg msg--error" role="alert">${form.fault && esc(t(`v2.med.${form.fault}`))}</p><button type="button" class="btn btn--primary btn--full" ${press('saveMed')}>${esc(t('buttons.save'))}</button>${remove}</div>`;
}

/**
 * The fault is cleared before the new values are laid over it, so each pick takes the message
 * away, while saveMed can set one through the same call.
 */
function change(form: Partial<Form>): void {
  if (!medForm) return;
  const now = { ...medForm, fault: '', ...form } as Form;
  medForm = now;
  repaintSheet('med', () => sheetHTML(now));
}

/** Empty for a new one. */
export function openMed(id: string): void {
  // healthAsk is handed this same call, so that opening can go on after it has asked; until it
  // returns true, no sheet is mounted.
  if (!guard() || !healthAsk(() => openMed(id))) return;
  const form = formOf(findMed(id) ?? fresh());
  medForm = form;
  mountSheet(
    'med',
    () =>
      html`<section class="sheet sheet--framed" id="medsheet" aria-labelledby="medt">${sheetHTML(form)}</section>`,
  );
}

/**
 * Number, days and times stay in the form, so trying another rhythm and coming back loses none of
 * them.
 */
export const medPickFreq = (freq: Freq): void => change({ freq });
export const medPickWhen = (apart: boolean): void => change({ apart });
/** As it is typed: whoever goes on to Save has seen what it asks. */
export function medPickCount(n: string): void {
  // An emptied field changes nothing, which leaves room to type a new number. Otherwise 0 becomes
  // 1, 2.6 becomes 3 and 9 becomes 6.
  if (n) change({ n: Math.min(MED_PER_DAY_MAX, Math.max(1, Math.round(Number(n)) || 1)) });
}

export function medPickDay(day: number): void {
  const days = medForm?.days ?? [];
  change({ days: days.includes(day) ? days.filter((d) => d !== day) : [...days, day] });
}

/** Drawn with what was typed: a field that only holds it would show it on when other times are laid out. */
export function medPickTime(i: number, time: string): void {
  if (!medForm) return;
  // Takes all the times on show, so changing one of the usual ones makes the whole set the
  // person's own: 08:00 and 20:00 with the second set to 21:00 are kept as 08:00 and 21:00.
  const shown = timesOf(medForm).map((was, at) => (at === i ? time : was));
  // With a single field the times behind it are kept: 09:00 and 20:00 become 07:00 and 20:00, and
  // both are there again when the doses are set apart.
  change({ times: shown.length > 1 ? shown : [time, ...medForm.times.slice(1)] });
}

/** Who has taken today's dose and then sets its time anew isn't asked to take it once more. */
function keepAnswers(was: MedRecord, times: readonly ClockTime[]): void {
  const day = todayStr();
  const before = medTimes(was);
  const fresh = times.filter((time) => !before.includes(time));
  for (const time of before) {
    const said = S.medLog?.[medKey({ m: was, day, time })];
    // A time that stays keeps its entry under the same key. A snooze isn't carried over, since
    // that dose hasn't been answered yet.
    if (times.includes(time) || !said || said.s === 'snoozed') continue;
    // Takes the nearest new time out of the list, so that no two answers land on the same one.
    // From 08:00 and 20:00 to 09:00 and 21:00, the first goes to 09:00 and the second to 21:00.
    // When there are fewer new times than answers, the rest aren't carried over.
    const [to] = fresh.sort((a, b) => minutesApart(a, time) - minutesApart(b, time)).splice(0, 1);
    if (to) medLogSet(medKey({ m: was, day, time: to }), said);
  }
}

/** Whoever changes how many days lie between two doses is asked again that many days after the last that was taken. */
function everyFrom(was: MedRecord, every: number, from: Day): Day {
  if (was.freq === 'every' && medEvery(was) === every) return from;
  // Keys are id, day and time with a bar between them. Days are compared and sorted as text, which
  // works because they are written year first.
  const taken = Object.entries(S.medLog ?? {}).flatMap(([key, { s }]) => {
    const [id, day = ''] = key.split('|');
    return id === was.id && s === 'taken' && day > from ? [day] : [];
  });
  const last = taken.sort().at(-1);
  // Moves the start by the remainder alone, so that the last dose taken falls on the new rhythm
  // while the start stays early. Starting on day 1, last taken on day 8, now every 3 days: 7 % 3
  // is 1, so it starts on day 2 and runs 2, 5, 8, 11.
  return last ? addDayStr(from, dayDiffStr(from, last) % every) : from;
}

/**
 * A field that isn't on the sheet reads as empty, just like one left blank.
 */
const typed = (id: string): string =>
  openPanel('med')?.querySelector<HTMLInputElement>(`#${id}`)?.value.trim() ?? '';

export function saveMed(): void {
  const form = medForm;
  if (!form || !guard()) return;
  const was = findMed(form.id);
  const name = typed('medname').slice(0, NAME_MAX);
  // Blank fields drop out, equal times become one, and text order is clock order because hours
  // have two digits: 20:00, 08:00, 08:00 is stored as 08:00, 20:00.
  const times = [...new Set(timesOf(form).filter(isHhmm))].sort();
  const today = todayStr();
  const from = was?.from || today;
  const end = typed('meduntil');
  // A last day that isn't a valid day counts as none and raises no fault.
  const until = validDay(end) ? end : '';
  // One fault at a time, the first that applies. A last day equal to the first is allowed.
  const fault = !name
    ? 'needName'
    : !times.length
      ? 'needTime'
      : form.freq === 'days' && !form.days.length
        ? 'needDay'
        : until && until < from
          ? 'badDates'
          : '';
  if (fault) {
    change({ fault });
    // Has to come after change, which draws the sheet anew: the field is looked up among what is
    // on the sheet then.
    openPanel('med')?.querySelector<HTMLElement>(AT_FAULT[fault])?.focus();
    return;
  }
  const count = typed('medcount');
  const every = form.freq === 'every';
  // The interval's field exists for that rhythm alone. For the others the old interval is kept in
  // the record.
  const days = every ? medEvery({ every: Number(typed('medevery')) }) : medEvery(was ?? {});
  // Starts from the old record, so whatever the sheet doesn't show survives. An empty count stays
  // '' and is not 0, which would mean none left. perDose goes by the times that remain, not by
  // `apart`: two doses both set to 08:00 become one time with 2 tablets.
  const med: MedRecord = {
    ...was,
    id: was?.id ?? `m${uid()}`,
    name,
    times,
    freq: form.freq,
    days: form.days,
    every: days,
    from: every && was ? everyFrom(was, days, from) : from,
    until,
    note: typed('mednote').slice(0, NOTE_MAX),
    remind: was?.remind !== false,
    snooze: was ? medSnoozeMin(was) : 10,
    created: was?.created ?? today,
    count: count === '' ? '' : Math.min(9999, Math.max(0, Math.round(Number(count)) || 0)),
    perDose: every ? (was ? medPerDose(was) : 1) : times.length > 1 ? 1 : form.n,
    refillAt: was ? medRefillAt(was) : 7,
  };
  S.meds = [...medList().filter((m) => m.id !== med.id), med];
  // `was` still holds the old times, because a new object was built above instead of changing it.
  if (was) keepAnswers(was, times);
  done();
  if (!was) board.wantNotices?.();
}

/**
 * The shared end of saving and removing: stored first, then the sheet closes and both Settings and
 * the screen behind are drawn from the new state.
 */
function done(): void {
  medForm = null;
  save();
  closeOverlay('med');
  refreshSettings();
  render();
}

/** With its history, and offered back with it. */
export function removeMed(id: string): void {
  const m = findMed(id);
  if (!m || !guard()) return;
  // Held on to for the undo. The log is replaced by a new object below, so this one still has the
  // removed entries.
  const { medLog = {} } = S;
  // Compares the whole first part of the key: a plain prefix test would also catch m12 when m1 is
  // removed.
  const ofIt = (key: string) => key.split('|')[0] === id;
  S.meds = medList().filter((x) => x.id !== id);
  S.medLog = Object.fromEntries(Object.entries(medLog).filter(([key]) => !ofIt(key)));
  done();
  offerUndo(t('v2.tasks.removed', { name: m.name }), () => {
    // If a medication with this id is there again, putting it back would list it twice.
    if (findMed(id)) return;
    S.meds = [...medList(), m];
    // Just its own entries come back from the old log, and the present log is laid over them, so
    // answers given to other doses meanwhile stay.
    S.medLog = { ...Object.fromEntries(Object.entries(medLog).filter(([key]) => ofIt(key))), ...S.medLog };
    refreshSettings();
  });
}
