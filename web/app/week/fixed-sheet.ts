// Everything that can be said about or done to one fixed thing, behind its name.
import { board } from '../base/board.ts';
import { hhmmToMin, zhm } from '../base/clock.ts';
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { icsDateLabel, t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { serverKept, type TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { fixedDoneRec, fixedIsDone } from '../day/attended.ts';
import {
  fixedClash,
  fixedFind,
  fixedHasMore,
  fixedLink,
  fixedMeta,
  fixedSiblings,
  fixedWhole,
  freeId,
  moveFixed,
  renameFixed,
  skipDay,
  stored,
  undashed,
} from '../day/fixed.ts';
import { arrivingName, editOf } from '../day/fixed-edits.ts';
import { endAfter, endClock, keptEnd, type ShownEntry, toEntryZone, wholeMin } from '../day/shown.ts';
import { classesOnDay, comingOf, fixedLabel, keptFree } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { linkShareHTML } from '../tasks/meet.ts';
import { fixedDone, removeChoicesHTML } from './remove.ts';

const NAME_MAX = 60;
const PLACE_MAX = 80;

/** As a time field writes it. */
const endOf = (e: ShownEntry): ClockTime => endClock(e).replace('24:', '00:');

const field = (id: string) => document.getElementById(id) as HTMLInputElement | null;

/** In a context of its own, which learns nothing of this page. */
export function openFixedLink(id: string, day: Day | ''): void {
  const url = fixedLink(fixedFind(id, day));
  if (url) window.open(url, '_blank', 'noopener,noreferrer');
}

function formHTML(e: ShownEntry, day: Day | ''): Markup {
  const text = (id: string, label: string, value: string, max: number) =>
    html`<div class="field"><label for="${esc(id)}">${esc(label)}</label><input class="input" id="${esc(id)}" autocomplete="off" maxlength="${max}" value="${esc(value)}"></div>`;
  const time = (id: string, label: string, value: string) =>
    html`<label><span class="opt">${esc(label)}</span><input class="input input--time" type="time" id="${esc(id)}" value="${esc(value)}"></label>`;
  const more = fixedHasMore(e, day);
  const note = serverKept(e) ? 'v2.fixed.dateNoteCal' : 'v2.fixed.dateNote';
  const date =
    day &&
    html`<div class="field"><label for="fxdate">${esc(t('v2.fixed.date'))}</label><input class="input" type="date" id="fxdate" min="${esc(todayStr())}" value="${esc(day)}"><p class="fnote">${esc(t(note))}</p></div>`;
  const every =
    more &&
    !serverKept(e) &&
    html`<label class="check"><input type="checkbox" id="fxevery" checked><span>${esc(t('v2.fixed.changeEvery'))}</span></label>`;
  return html`<form class="fxform" id="fxform" ${on('submit', 'saveFixed', e.id, day)}>
    ${text('fxname', t('v2.fixed.name'), e.name, NAME_MAX)}${text('fxplace', t('v2.fixed.place'), e.location ?? '', PLACE_MAX)}${date}
    <fieldset class="field"><legend>${esc(t('forms.time'))}</legend><div class="fieldrow">${time('fxstart', t('v2.redesign.ob.starts'), e.start)}${time('fxend', t('v2.redesign.ob.ends'), endOf(e))}</div></fieldset>
    ${every}</form>`;
}

export function openFixed(id: string, opened: Day | ''): void {
  if (!guard()) return;
  const e = fixedWhole(id, opened);
  if (!e) return;
  const day = opened && e.on;
  const clash = fixedClash(e, day);
  const ways = ['btn--tertiary btn--danger', 'btn--tertiary btn--danger'] as unknown as [Markup, Markup];
  mountSheet(
    'fx',
    () => html`<section class="sheet sheet--framed" id="fxsheet" aria-labelledby="fxt"><span class="grab"></span>
    <div class="sheet-head"><h2 id="fxt">${esc(fixedLabel(e))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'fx')}>${icon('x')}</button></div>
    <div class="sheet-body"><div><p>${esc(fixedMeta(e, day))}</p><p class="fnote">${esc(t('v2.fixed.note'))}</p>${clash && html`<p>${esc(clash)}</p>`}</div>${actsHTML(e, day)}${board.fixedRemindHTML?.(e, day)}${formHTML(e, day)}</div>
    <div class="sheet-foot"><button type="submit" form="fxform" class="btn btn--secondary btn--full">${esc(t('buttons.save'))}</button><div class="pair">${removeChoicesHTML(e, day, ways)}</div></div></section>`,
  );
}

/** Whether that day of it was done, or the way to say so. */
function fixedDoneHTML(e: ShownEntry, day: Day | ''): Markup {
  const done = fixedDoneRec(e, day);
  if (!done)
    return html`<button type="button" class="btn btn--tertiary btn--full" ${press('askFixedDone', e.id, day)}>${esc(t('v2.fixed.done'))}</button>`;
  const text = done.mins ? t('v2.fixed.counted', { time: fmtHm(done.mins) }) : t('v2.fixed.over');
  return html`<p class="notice notice--line">${icon('check-circle', { size: 20 })}${esc(text)}</p>`;
}

/**
 * Into its meeting, into a session on it, or out of it with the time counted. Time kept free asks for none of that, nor
 * does a class opened as all of its weeks, unless it meets today.
 */
function actsHTML(e: ShownEntry, opened: Day | ''): Markup {
  const today = todayStr();
  const day = opened || (classesOnDay(today).some((x) => x.id === e.id) && today);
  if (keptFree(e) || !day) return NONE;
  const link = fixedLink(e);
  const join =
    link &&
    html`<button type="button" class="btn btn--primary btn--full" ${press('openFixedLink', e.id, day)}>${esc(t('v2.fixed.join'))}</button>${linkShareHTML(link, fixedLabel(e), `${icsDateLabel(day)}, ${e.start}`)}`;
  const look = (join ? 'btn--secondary' : 'btn--primary') as Markup;
  const sail =
    !fixedIsDone(e, day) &&
    html`<button type="button" class="btn ${look} btn--full" ${press('sailFixed', e.id, day)}>${icon('sailboat', { fill: true })}${esc(t('buttons.sailNow'))}</button>`;
  return html`<div class="stack">${join}${sail}${fixedDoneHTML(e, day)}</div>`;
}

interface Typed {
  name: string;
  place: string;
  start: ClockTime;
  /** In minutes of the day it starts on; null while the times are as they were. */
  to: number | null;
}

/** What the sheet holds, or null when it can't be kept: the sheet then says why. */
function typedFor(e: ShownEntry): Typed | null {
  const name = (field('fxname')?.value ?? '').trim().slice(0, NAME_MAX);
  if (!name) {
    field('fxname')?.focus();
    return null;
  }
  const clock = (id: string, was: ClockTime) => {
    const text = field(id)?.value ?? '';
    return hhmmToMin(text) === null ? was : text;
  };
  const [start, end] = [clock('fxstart', e.start), clock('fxend', endOf(e))];
  const place = (field('fxplace')?.value ?? '').trim().slice(0, PLACE_MAX);
  if (start === e.start && end === endOf(e)) return { name, place, start, to: null };
  // What takes more than half a day and a night ends on the day it ended on.
  const nights = wholeMin(e) > 720 ? Math.ceil(e.to / 1440) - 1 : 0;
  const to = nights > 0 ? (hhmmToMin(end) as number) + nights * 1440 : endAfter(start, end);
  if (to === null) {
    toast(t('errors.endAfterStart'));
    field('fxend')?.focus();
    return null;
  }
  return { name, place, start, to };
}

function rename(entry: TimetableEntry, { name, place }: Typed): void {
  renameFixed(entry, name);
  if (place) entry.location = place;
  else delete entry.location;
}

/** Moves one day of it, with what else was typed. */
function saveMoved(e: ShownEntry, to: Day, typed: Typed): void {
  if (to < todayStr()) {
    toast(t('v2.message.movePast', { day: icsDateLabel(to) }));
    return;
  }
  if (!serverKept(e) && field('fxevery')?.checked) for (const x of fixedSiblings(e)) rename(x, typed);
  const moved = moveFixed(e, e.on, to, typed.start, typed.to ?? undefined);
  if (!moved) return;
  rename(moved, typed);
  const when = t('v2.buddy.dayAtTime', { day: icsDateLabel(to), time: moved.start });
  fixedDone(t('v2.fixed.movedTo', { when }));
}

/** The server's copy stays as it is: what differs from it is kept beside it. */
function saveEdit(e: ShownEntry, typed: Typed): void {
  const edit = editOf(e);
  edit.name = typed.name === arrivingName(e) ? null : typed.name;
  edit.place = typed.place !== (e.location ?? '') || edit.place != null ? typed.place : null;
}

/** New times as an entry keeps them, and by how many days they move it on its own calendar. */
interface Retimed extends Pick<TimetableEntry, 'start' | 'end' | 'past'> {
  by: number;
  /** The day of that calendar that it is. */
  on: Day;
}

function retimed(e: ShownEntry, start: ClockTime, to: number): Retimed {
  const from = toEntryZone(e.kept, e.on, start);
  const until = toEntryZone(e.kept, addDayStr(e.on, Math.floor(to / 1440)), zhm(to % 1440));
  const end = dayDiffStr(from.day, until.day) * 1440 + (hhmmToMin(until.clock) ?? 0);
  return { start: from.clock, ...keptEnd(end), by: dayDiffStr(e.zoneDate, from.day), on: e.zoneDate };
}

function retime(x: TimetableEntry, { by, on, ...times }: Retimed): void {
  // An import says that it would put it back.
  if (x.source === 'ics') x.wasOn ??= x.date ?? on;
  delete x.past;
  delete x.assumed;
  Object.assign(x, times);
  if (!by) return;
  x.day = (x.day + by + 7) % 7;
  for (const key of ['date', 'from', 'until'] as const) if (x[key]) x[key] = addDayStr(x[key], by);
  if (x.skip) x.skip = x.skip.map((day) => addDayStr(day, by));
}

const sameTimes = (a: Pick<ShownEntry, 'start' | 'end'>, b: Pick<ShownEntry, 'start' | 'end'>): boolean =>
  a.start === b.start && a.end === b.end;

function saveOwn(e: ShownEntry, day: Day | '', typed: Typed): void {
  const raw = stored(e.id);
  if (!raw) return;
  const was = { ...raw };
  const times = typed.to === null ? null : retimed(e, typed.start, typed.to);
  const apply = (x: TimetableEntry) => {
    rename(x, typed);
    if (!times || typed.to === null) return;
    // Two evenings of one course are two times: a change of one never merges them. Dates on either side of a change of
    // the clocks are one time here, whatever their calendar's clock says.
    const here = comingOf(x);
    if (sameTimes(x, was)) retime(x, times);
    else if (sameTimes(here, e)) retime(x, retimed(here, typed.start, typed.to));
  };
  if (field('fxevery')?.checked) {
    for (const x of fixedSiblings(e)) apply(x);
  } else if (raw.date || !day) apply(raw);
  else {
    // This week gets an entry of its own, and the series keeps its name without it.
    skipDay(raw, e);
    const one = { ...raw, id: freeId(`${raw.id}-${undashed(e.zoneDate)}`), date: e.zoneDate };
    for (const series of ['from', 'until', 'skip'] as const) delete one[series];
    apply(one);
    S.timetable.push(one);
  }
}

export function saveFixed(id: string, opened: Day | ''): void {
  if (!guard()) return;
  const e = fixedWhole(id, opened);
  const typed = e && typedFor(e);
  if (!e || !typed) return;
  const day = opened && e.on;
  const chosen = field('fxdate')?.value;
  const to = validDay(chosen) ? chosen : day;
  // The calendar it came from isn't ours to rewrite: another time for one of its days is a move as well.
  if (day && to && (to !== day || (serverKept(e) && typed.to !== null))) {
    saveMoved(e, to, typed);
    return;
  }
  if (serverKept(e)) saveEdit(e, typed);
  else saveOwn(e, day, typed);
  fixedDone(t('success.saved'));
}
