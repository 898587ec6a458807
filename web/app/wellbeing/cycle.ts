// The cycle calendar where somebody meets it: on Now, with a sheet for how the day is.

import { addDayStr, dayAt, dayDiffStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { t, uiLocale } from '../base/words.ts';
import {
  type CyclePrediction,
  cyc,
  cycleConfidence,
  cycleOn,
  cyclePhases,
  cyclePredict,
  openStart,
  startsOf,
} from '../core/cycle.ts';
import type { Day } from '../core/plain.ts';
import type { CycleRecord } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wbOn } from '../core/wellbeing.ts';
import { energyLow } from '../day/energy.ts';
import { seg, settingsField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { mountSheet, repaintSheet } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';

/**
 * Shows the cycle on Now and among the wellbeing cards, and holds the fields and writers that the
 * calendar and the form for earlier periods use too. Data is read through cyc() and mostly changed
 * through setCycle, which saves but leaves drawing to its caller. Beginning a period adds a start
 * and marks it as open; ending it turns that mark into an entry in ends. While one is open, Now
 * counts its days and the banner stays silent; otherwise both go by the prediction.
 */
const CYCLE_SYMPTOMS = ['cramps', 'headache', 'lowEnergy', 'mood', 'bloating', 'tender', 'sleep'] as const;
export type Symptom = (typeof CYCLE_SYMPTOMS)[number];
export type Flow = 0 | 1 | 2 | 3;

export const fmtDay = (day: Day): string =>
  dayAt(day, 12).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'short' });

/**
 * The change is laid over the record one level deep: a map given here replaces the whole old one.
 * To change a single day, pass the full map through withDay. A field can be set this way but not
 * removed.
 */
export function setCycle(change: Partial<CycleRecord>): void {
  S.cycle = { ...cyc(), ...change };
  save();
}

/* What a day was like */

export const flowHTML = (flow: number, act: (level: Flow) => Markup): Markup =>
  settingsField(
    t('v2.cycle.flow'),
    seg(
      [
        [0, t('v2.cycle.flow0')],
        [1, t('v2.cycle.flow1')],
        [2, t('v2.cycle.flow2')],
        [3, t('v2.cycle.flow3')],
      ],
      flow,
      act,
      t('v2.cycle.flow'),
    ),
  );

/**
 * The caller supplies what a press does, so the same chips serve today, a day in the calendar and
 * a row of the form.
 */
export const symptomsHTML = (noted: readonly string[], act: (id: Symptom) => Markup): Markup =>
  settingsField(
    t('v2.cycle.symptoms'),
    html`<div class="chips" role="group" aria-label="${esc(t('v2.cycle.symptoms'))}">${CYCLE_SYMPTOMS.map(
      (id) =>
        html`<button type="button" class="chip" aria-pressed="${esc(String(noted.includes(id)))}" ${act(id)}>${esc(t(`v2.cycle.sym.${id}`))}</button>`,
    )}</div>`,
  );

/** A map of days without one of them, or with it. */
export function withDay<T>(map: Record<Day, T> | undefined, day: Day, value: T | null): Record<Day, T> {
  // Works on a copy, so the map in the record is not changed. Only null removes a day; 0 or an
  // empty text would be stored, which is why callers turn these into null first.
  const { [day]: _, ...others } = map ?? {};
  return value === null ? others : { ...others, [day]: value };
}

export const toggled = (noted: readonly string[], id: Symptom): string[] =>
  noted.includes(id) ? noted.filter((x) => x !== id) : [...noted, id];

/**
 * A day without an entry reads as 0, and noteBleeding in turn removes the entry for level 0, so
 * both say the same.
 */
export const flowOn = (day: Day): Flow => own(cyc().flow, day) ?? 0;

export const noteBleeding = (day: Day, level: Flow): void =>
  setCycle({ flow: withDay(cyc().flow, day, level || null) });

export function noteSymptom(day: Day, id: Symptom): void {
  const next = toggled(own(cyc().sym, day) ?? [], id);
  // When the last symptom goes the day goes too, so no empty lists are left in the record.
  setCycle({ sym: withDay(cyc().sym, day, next.length ? next : null) });
}

/* Now */

export const cycleOpenStart = (): Day | null => openStart(cyc(), todayStr());

export function rangeText(p: CyclePrediction): string {
  // Once the start is late there is no range to tell.
  if (p.late) return t('v2.cycle.late');
  const range = t('v2.cycle.range', { from: fmtDay(p.from), to: fmtDay(p.to) });
  return t('v2.cycle.nextAbout', { range });
}

export function todayLine(today: Day): string {
  const reading = cyclePhases(cyc(), today);
  // Without a phase the line is empty, and the callers leave it out.
  if (!reading?.phase) return '';
  return t('v2.cycle2.today', { day: reading.day, phase: t(`v2.cycle2.phase.${reading.phase}`) });
}

const cardHTML = (body: Markup): Markup =>
  html`<section class="region nowcycle" aria-label="${esc(t('v2.cycle.title'))}">${body}</section>`;

export function cycleNowHTML(): Markup {
  if (!cycleOn()) return NONE;
  const today = todayStr();
  const open = cycleOpenStart();
  // An open period comes before any estimate. Its first day is day 1: begun on 4 March, 10 March
  // is six days on and shows as day 7.
  if (open) {
    return cardHTML(
      html`<p><b>${esc(t('v2.cycle3.dayN', { day: dayDiffStr(open, today) + 1 }))}</b></p><div class="acts">${wbBtn(t('v2.cycle3.howBtn'), press('openCycleToday'))}${wbBtn(t('v2.cycle.ended'), press('cyclePeriodEnd'))}</div>`,
    );
  }
  const p = cyclePredict(cyc(), today);
  const start = wbBtn(t('v2.cycle.started'), press('cyclePeriodStart'));
  // With nothing to predict from, the button to begin is all there is.
  if (!p) return cardHTML(html`<div class="acts">${start}</div>`);
  const line = todayLine(today);
  const sure = [
    rangeText(p),
    t('v2.cycle2.conf', { pct: cycleConfidence(p) }),
    p.preliminary && t('v2.cycle2.confNote'),
  ];
  return cardHTML(
    html`<button type="button" class="row-main" aria-haspopup="dialog" ${press('openCycle')}>${line && html`<span class="row-name">${esc(line)}</span>`}<span class="row-meta">${esc(sure.filter(Boolean).join(' '))}</span></button><div class="acts">${start}</div>`,
  );
}

export function cyclePeriodStart(): void {
  const today = todayStr();
  // Pressed twice on one day this stays one start, and the open mark is set to the same day again.
  setCycle({ starts: [...new Set([...startsOf(cyc()), today])].sort(), open: today });
  render();
  openCycleToday();
}

export function cyclePeriodEnd(): void {
  const start = cycleOpenStart();
  // There may be nothing to end: a period left open too long no longer counts as open.
  if (!start) return;
  const today = todayStr();
  // The open mark has to be taken out of the record, which setCycle cannot do, so the state is
  // written and saved directly here.
  const { open: _, ...record } = cyc();
  S.cycle = { ...record, ends: withDay(record.ends, start, today) };
  save();
  render();
  offerUndo(t(startsOf(record).length > 1 ? 'v2.cycle3.logged' : 'v2.cycle3.firstLogged'), () => {
    // Undoes only the end set by this press. If it was changed or cleared in the meantime, the
    // newer choice stays. The day was fixed at the press, so an undo after midnight still compares
    // with the right one.
    if (own(cyc().ends, start) === today)
      S.cycle = { ...cyc(), open: start, ends: withDay(cyc().ends, start, null) };
  });
}

function cycleTodayHTML(): Markup {
  const today = todayStr();
  return html`<span class="grab"></span><h2 id="cycnowt">${esc(t('v2.cycle3.howT'))}</h2><div class="setlist">${flowHTML(
    flowOn(today),
    (level) => press('cycleTodayFlow', level),
  )}${symptomsHTML(own(cyc().sym, today) ?? [], (id) => press('cycleTodaySym', id))}</div>${wbNote(t('v2.cycle3.howNote'))}
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'cycnow')}>${esc(t('buttons.done'))}</button></div>`;
}

export function openCycleToday(): void {
  // With the cycle turned off nothing opens.
  if (cycleOn())
    mountSheet(
      'cycnow',
      () =>
        html`<section class="sheet" id="cycnowsheet" aria-labelledby="cycnowt">${cycleTodayHTML()}</section>`,
    );
}

export function cycleTodayFlow(level: Flow): void {
  noteBleeding(todayStr(), level);
  repaintSheet('cycnow', () => cycleTodayHTML());
}

export function cycleTodaySym(id: Symptom): void {
  noteSymptom(todayStr(), id);
  repaintSheet('cycnow', () => cycleTodayHTML());
  // The page is drawn as well, because the banner depends on whether lowEnergy is noted for today.
  render();
}

/* Among wellbeing's cards */

/** How near the expected start is, in days, when it is said. */
const SOON_DAYS = 3;

/**
 * At most one card, and the one about low energy goes first; the coming period is looked at when
 * that one does not apply.
 */
export function cycleBannerHTML(): Markup {
  if (!cycleOn() || cycleOpenStart()) return NONE;
  const today = todayStr();
  const tired = own(cyc().sym, today)?.includes('lowEnergy');
  // Asked once a day at most after it is put off, and not at all when energy is already set to
  // low.
  if (wbOn() && tired && S.cycleSeenE !== today && !energyLow())
    return wbCard('cyclelow', t('v2.cycle.lowEnergy'), NONE, [
      wbBtn(t('v2.cycle.lighter'), press('energyAnswer', 'low')),
      wbBtn(t('buttons.notNow'), press('cycleEnergySeen', today)),
    ]);
  const p = cyc().remind === true ? cyclePredict(cyc(), today) : null;
  // The mark names what was put off. A late one holds the date, as in late:2026-03-10, so
  // tomorrow's differs and the card returns. Otherwise it is the first day of the range, and the
  // card stays away until the estimate moves.
  const mark = p?.late ? `late:${today}` : p?.from;
  // On 10 March the limit is 13 March: a start expected that day is told, one on the 14th is not
  // yet. A late one is told whatever its date.
  if (!p || !mark || S.cycleSeen === mark || (!p.late && p.next > addDayStr(today, SOON_DAYS))) return NONE;
  return wbCard('cycle', t(p.late ? 'v2.cycle3.lateT' : 'v2.cycle.soon'), wbNote(t('v2.cycle.soonFlex')), [
    wbBtn(t('v2.cycle.open'), press('openCycle')),
    wbBtn(t('buttons.notNow'), press('cycleSeen', mark)),
  ]);
}

/** Puts the card off for this estimate; of a late one for the day. */
export function cycleSeen(mark: string): void {
  S.cycleSeen = mark;
  save();
  render();
}

/**
 * Keeps the day itself, so that tomorrow it no longer matches and the question may be asked again.
 */
export function cycleEnergySeen(day: Day): void {
  S.cycleSeenE = day;
  save();
  render();
}
