// Everything that can be said about or done to one fixed thing, behind its name.
import { board } from '../base/board.ts';
import { fmtHm, hhmmToMin } from '../base/clock.ts';
import { todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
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
  freeId,
  moveFixed,
  skipDay,
  stored,
  undashed,
} from '../day/fixed.ts';
import { arrivingName, editOf } from '../day/fixed-edits.ts';
import { classesOnDay, fixedLabel, keptFree, toEntryZone } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { linkShareHTML } from '../tasks/meet.ts';
import { fixedDone, removeChoicesHTML } from './remove.ts';

const NAME_MAX = 60;
const PLACE_MAX = 80;

const field = (id: string) => document.getElementById(id) as HTMLInputElement | null;

/** In a context of its own, which learns nothing of this page. */
export function openFixedLink(id: string, day: Day | ''): void {
  const url = fixedLink(fixedFind(id, day));
  if (url) window.open(url, '_blank', 'noopener,noreferrer');
}

function formHTML(e: TimetableEntry, day: Day | ''): Markup {
  const text = (id: string, label: string, value: string, max: number) =>
    html`<div class="field"><label for="${esc(id)}">${esc(label)}</label><input class="input" id="${esc(id)}" autocomplete="off" maxlength="${max}" value="${esc(value)}"></div>`;
  const time = (id: string, label: string, value: string) =>
    html`<label><span class="opt">${esc(label)}</span><input class="input input--time" type="time" id="${esc(id)}" value="${esc(value)}"></label>`;
  const date =
    day &&
    html`<div class="field"><label for="fxdate">${esc(t('v2.fixed.date'))}</label><input class="input" type="date" id="fxdate" min="${esc(todayStr())}" value="${esc(day)}"><p class="fnote">${esc(t(serverKept(e) ? 'v2.fixed.dateNoteCal' : 'v2.fixed.dateNote'))}</p></div>`;
  const every =
    fixedHasMore(e, day) &&
    !serverKept(e) &&
    html`<label class="check"><input type="checkbox" id="fxevery" checked><span>${esc(t('v2.fixed.changeEvery'))}</span></label>`;
  return html`<form class="fxform" id="fxform" ${on('submit', 'saveFixed', e.id, day)}>
    ${text('fxname', t('v2.fixed.name'), e.name, NAME_MAX)}${text('fxplace', t('v2.fixed.place'), e.location ?? '', PLACE_MAX)}${date}
    <fieldset class="field"><legend>${esc(t('forms.time'))}</legend><div class="fieldrow">${time('fxstart', t('v2.redesign.ob.starts'), e.start)}${time('fxend', t('v2.redesign.ob.ends'), e.end)}</div></fieldset>
    ${every}<button type="submit" class="btn btn--secondary btn--full">${esc(t('buttons.save'))}</button></form>`;
}

export function openFixed(id: string, day: Day | ''): void {
  if (!guard()) return;
  const e = fixedFind(id, day);
  if (!e) return;
  const clash = fixedClash(e, day);
  const ways = ['btn--tertiary btn--danger', 'btn--tertiary btn--danger'] as unknown as [Markup, Markup];
  mountSheet(
    'fx',
    html`<section class="sheet sheet--framed" id="fxsheet" aria-labelledby="fxt"><span class="grab"></span>
    <div class="sheet-head"><h2 id="fxt">${esc(fixedLabel(e))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'fx')}>${icon('x')}</button></div>
    <div class="sheet-body"><div><p>${esc(fixedMeta(e, day))}</p>${clash && html`<p>${esc(clash)}</p>`}<p class="fnote">${esc(t('v2.fixed.note'))}</p></div>${actsHTML(e, day)}${board.fixedRemindHTML?.(e, day)}${formHTML(e, day)}</div>
    <div class="sheet-foot"><div class="pair">${removeChoicesHTML(e, day, ways)}</div></div></section>`,
  );
}

/** Whether that day of it was done, or the way to say so. */
function fixedDoneHTML(e: TimetableEntry, day: Day | ''): Markup {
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
function actsHTML(e: TimetableEntry, opened: Day | ''): Markup {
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
  end: ClockTime;
  retimed: boolean;
}

/** What the sheet holds, or null when it can't be kept: the sheet then says why. */
function typedFor(e: TimetableEntry): Typed | null {
  const name = (field('fxname')?.value ?? '').trim().slice(0, NAME_MAX);
  if (!name) {
    field('fxname')?.focus();
    return null;
  }
  const clock = (id: string, was: ClockTime) => {
    const text = field(id)?.value ?? '';
    return hhmmToMin(text) === null ? was : text;
  };
  const [start, end] = [clock('fxstart', e.start), clock('fxend', e.end)];
  const retimed = start !== e.start || end !== e.end;
  if (retimed && (hhmmToMin(end) ?? 0) <= (hhmmToMin(start) ?? 0)) {
    toast(t('errors.endAfterStart'));
    field('fxend')?.focus();
    return null;
  }
  return { name, place: (field('fxplace')?.value ?? '').trim().slice(0, PLACE_MAX), start, end, retimed };
}

function rename(entry: TimetableEntry, { name, place }: Typed): void {
  if (entry.name !== name) {
    entry.name = name;
    entry.renamed = true;
  }
  if (place) entry.location = place;
  else delete entry.location;
}

/** Moves one day of it, with what else was typed. */
function saveMoved(e: TimetableEntry, day: Day, to: Day, typed: Typed): void {
  if (to < todayStr()) {
    toast(t('v2.message.movePast', { day: icsDateLabel(to) }));
    return;
  }
  if (!serverKept(e) && field('fxevery')?.checked) for (const x of fixedSiblings(e)) rename(x, typed);
  const moved = moveFixed(e, day, to, typed.start);
  if (!moved) return;
  rename(moved, typed);
  if (typed.retimed) moved.end = typed.end;
  const when = t('v2.buddy.dayAtTime', { day: icsDateLabel(to), time: moved.start });
  fixedDone(t('v2.fixed.movedTo', { when }));
}

/** The server's copy stays as it is: what differs from it is kept beside it. */
function saveEdit(e: TimetableEntry, typed: Typed): void {
  const edit = editOf(e);
  edit.name = typed.name === arrivingName(e) ? null : typed.name;
  edit.place = typed.place !== (e.location ?? '') || edit.place != null ? typed.place : null;
}

function saveOwn(e: TimetableEntry, day: Day | '', typed: Typed): void {
  const raw = stored(e.id);
  if (!raw) return;
  const at = { start: raw.start, end: raw.end };
  const own = (clock: ClockTime) => toEntryZone(raw, day || todayStr(), clock);
  const apply = (x: TimetableEntry) => {
    rename(x, typed);
    // Two evenings of one course are two times: a change of one never merges them.
    if (!typed.retimed || x.start !== at.start || x.end !== at.end) return;
    x.start = own(typed.start);
    x.end = own(typed.end);
    delete x.assumed;
  };
  if (field('fxevery')?.checked) {
    for (const x of fixedSiblings(e)) apply(x);
  } else if (raw.date || !day) apply(raw);
  else {
    // This week gets an entry of its own, and the series keeps its name without it.
    const date = e.zoneDate ?? day;
    skipDay(raw, e, day);
    const one = { ...raw, id: freeId(`${raw.id}-${undashed(date)}`), date };
    for (const series of ['from', 'until', 'skip'] as const) delete one[series];
    apply(one);
    S.timetable.push(one);
  }
}

export function saveFixed(id: string, day: Day | ''): void {
  if (!guard()) return;
  const e = fixedFind(id, day);
  const typed = e && typedFor(e);
  if (!e || !typed) return;
  const chosen = field('fxdate')?.value;
  const to = validDay(chosen) ? chosen : day;
  // The calendar it came from isn't ours to rewrite: another time for one of its days is a move as well.
  if (day && to && (to !== day || (serverKept(e) && typed.retimed))) {
    saveMoved(e, day, to, typed);
    return;
  }
  if (serverKept(e)) saveEdit(e, typed);
  else saveOwn(e, day, typed);
  fixedDone(t('success.saved'));
}
