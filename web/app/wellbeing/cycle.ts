// The cycle calendar where somebody meets it: on Now, with a sheet for how the day is.

import { addDayStr, dayAt, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { t, uiLocale } from '../base/words.ts';
import {
  CYC_OPEN_MAX,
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
import { layoutHidden } from '../frame/layout.ts';
import { render } from '../frame/render.ts';
import { mountSheet, repaintSheet } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';

const CYCLE_SYMPTOMS = ['cramps', 'headache', 'lowEnergy', 'mood', 'bloating', 'tender', 'sleep'] as const;
export type Symptom = (typeof CYCLE_SYMPTOMS)[number];
export type Flow = 0 | 1 | 2 | 3;

export const fmtDay = (day: Day): string =>
  dayAt(day, 12).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'short' });

export function setCycle(change: Partial<CycleRecord>): void {
  S.cycle = { ...cyc(), ...change };
  save();
}

/* What a day was like */

/** Of a day that nothing was noted of, nothing is chosen: a period that has just begun is no day without flow. */
export const flowHTML = (flow: number | undefined, act: (level: Flow) => Markup): Markup =>
  settingsField(
    t('v2.cycle.flow'),
    seg(
      [
        [0, t('v2.cycle.flow0')],
        [1, t('v2.cycle.flow1')],
        [2, t('v2.cycle.flow2')],
        [3, t('v2.cycle.flow3')],
      ],
      flow ?? -1,
      act,
      t('v2.cycle.flow'),
    ),
  );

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
  const { [day]: _, ...others } = map ?? {};
  return value === null ? others : { ...others, [day]: value };
}

export const toggled = (noted: readonly string[], id: Symptom): string[] =>
  noted.includes(id) ? noted.filter((x) => x !== id) : [...noted, id];

/** "None" leaves nothing noted, and is chosen for as long as somebody looks at it. */
let noneOn: Day | undefined;

export const flowOn = (day: Day): Flow | undefined =>
  own(cyc().flow, day) ?? (noneOn === day ? 0 : undefined);

export function noteBleeding(day: Day, level: Flow): void {
  noneOn = level ? undefined : day;
  setCycle({ flow: withDay(cyc().flow, day, level || null) });
}

export function noteSymptom(day: Day, id: Symptom): void {
  const next = toggled(own(cyc().sym, day) ?? [], id);
  setCycle({ sym: withDay(cyc().sym, day, next.length ? next : null) });
}

/* Now */

export const cycleOpenStart = (): Day | null => openStart(cyc(), todayStr());

/** No period begins on a day that has gone by without one. */
export function firstExpected({ from }: CyclePrediction): Day {
  const today = todayStr();
  return from > today ? from : today;
}

export function rangeText(p: CyclePrediction): string {
  if (p.late) return t('v2.cycle.late');
  const range = t('v2.cycle.range', { from: fmtDay(firstExpected(p)), to: fmtDay(p.to) });
  return t('v2.cycle.nextAbout', { range });
}

export const todayLine = (today: Day): string => {
  const reading = cyclePhases(cyc(), today);
  if (!reading?.phase) return '';
  const phase = t(`v2.cycle2.phase.${reading.phase}`);
  return t(reading.phase === 'period' ? 'v2.cycle2.today' : 'v2.cycle2.likely', { day: reading.day, phase });
};

/** Others see the first screen, too: there it can be put away like everything else. */
export const cycleOnNow = (): boolean => !layoutHidden('now').includes('cycle');

const cardHTML = (body: Markup): Markup =>
  html`<section class="region nowcycle" aria-label="${esc(t('v2.cycle.title'))}">${body}</section>`;

export function cycleNowHTML(): Markup {
  if (!cycleOn()) return NONE;
  const today = todayStr();
  const open = cycleOpenStart();
  if (open) {
    const before = addDayStr(today, -1);
    const row =
      open <= before &&
      html`<div class="fieldrow" id="cycendday" hidden><input class="input" type="date" aria-label="${esc(t('v2.cycle3.end'))}" min="${esc(open)}" max="${esc(before)}" value="${esc(before)}"><button type="button" class="btn btn--secondary" ${press('cycleEndPick')}>${esc(t('buttons.useThat'))}</button></div>`;
    return cardHTML(
      html`<p><b>${esc(t('v2.cycle3.dayN', { day: dayDiffStr(open, today) + 1 }))}</b></p><div class="acts">${wbBtn(t('v2.cycle3.howBtn'), press('openCycleToday'))}${wbBtn(t('v2.cycle.ended'), press('cyclePeriodEnd'))}${row && wbBtn(t('v2.cycle3.endedEarlier'), press('cycleEndChoose', ELEMENT))}</div>${row}`,
    );
  }
  const p = cyclePredict(cyc(), today);
  const start = wbBtn(t('v2.cycle.started'), press('cyclePeriodStart'));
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
  setCycle({ starts: [...new Set([...startsOf(cyc()), today])].sort(), open: today });
  render();
  openCycleToday();
}

export function cyclePeriodEnd(last: Day = todayStr()): void {
  const open = cycleOpenStart();
  if (!open || !validDay(last) || last < open || last > todayStr()) return;
  const { open: _, ...record } = cyc();
  S.cycle = { ...record, ends: withDay(record.ends, open, last) };
  save();
  render();
  offerUndo(t(startsOf(record).length > 1 ? 'v2.cycle3.logged' : 'v2.cycle3.firstLogged'), () => {
    if (own(cyc().ends, open) === last) S.cycle = { ...cyc(), open, ends: withDay(cyc().ends, open, null) };
  });
}

const endRow = () => document.getElementById('cycendday');

/** Unfolds the day to say instead: who presses late has not bled until today. */
export function cycleEndChoose(button: HTMLElement): void {
  const row = endRow();
  if (!row) return;
  row.hidden = false;
  button.hidden = true;
  row.querySelector('input')?.focus();
}

export const cycleEndPick = (): void => cyclePeriodEnd(endRow()?.querySelector('input')?.value ?? '');

/** A period that is noted some days late began when it began. */
export function cycleBeganOn(day: string): void {
  const open = cycleOpenStart();
  const today = todayStr();
  if (!open || !validDay(day) || day > today || dayDiffStr(day, today) >= CYC_OPEN_MAX) return;
  const others = startsOf(cyc()).filter((start) => start !== open);
  setCycle({ starts: [...new Set([...others, day])].sort(), open: day });
  render();
}

function cycleTodayHTML(): Markup {
  const today = todayStr();
  const open = cycleOpenStart();
  const began =
    open &&
    html`<div class="field"><label for="cycbegan">${esc(t('v2.cycle3.start'))}</label><input class="input" id="cycbegan" type="date" min="${esc(addDayStr(today, 1 - CYC_OPEN_MAX))}" max="${esc(today)}" value="${esc(open)}" ${on('change', 'cycleBeganOn', VALUE)}></div>`;
  return html`<span class="grab"></span><h2 id="cycnowt">${esc(t('v2.cycle3.howT'))}</h2><div class="setlist">${flowHTML(
    flowOn(today),
    (level) => press('cycleTodayFlow', level),
  )}${symptomsHTML(own(cyc().sym, today) ?? [], (id) => press('cycleTodaySym', id))}${began}</div>${wbNote(t('v2.cycle3.howNote'))}
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'cycnow')}>${esc(t('buttons.done'))}</button></div>`;
}

export function openCycleToday(): void {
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
  render();
}

/* Among wellbeing's cards */

/** How near the expected start is, in days, when it is said. */
const SOON_DAYS = 3;

export function cycleBannerHTML(): Markup {
  if (!cycleOn() || !cycleOnNow() || cycleOpenStart()) return NONE;
  const today = todayStr();
  const tired = own(cyc().sym, today)?.includes('lowEnergy');
  if (wbOn() && tired && S.cycleSeenE !== today && !energyLow())
    return wbCard('cyclelow', t('v2.cycle.lowEnergy'), NONE, [
      wbBtn(t('v2.cycle.lighter'), press('energyAnswer', 'low')),
      wbBtn(t('buttons.notNow'), press('cycleEnergySeen', today)),
    ]);
  const p = cyc().remind === true ? cyclePredict(cyc(), today) : null;
  const mark = p?.late ? `late:${today}` : p?.from;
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

export function cycleEnergySeen(day: Day): void {
  S.cycleSeenE = day;
  save();
  render();
}
