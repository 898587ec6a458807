// The preview of calendar files: nothing of them lands in the week that wasn't ticked here.

import type { ImportGroup } from '../../lib/ics/timetable.ts';
import { board } from '../base/board.ts';
import { addDayStr, weekdayOf } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { CHECKED, esc, html, type Markup, on, press } from '../base/markup.ts';
import { readText } from '../base/text-file.ts';
import { icsDateLabel, nameList, plural, t, weekdayName } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import type { Day } from '../core/plain.ts';
import { save } from '../core/store.ts';
import { endClock, type ShownEntry, wholeMin } from '../day/shown.ts';
import { fixedLabel } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { bringAlong, notThere } from '../tasks/brought.ts';
import { spreadNew } from '../tasks/rebalance.ts';
import { removeTasks } from '../tasks/remove.ts';
import { offerUndo } from '../tasks/undo.ts';
import { demoIcs } from './demo-ics.ts';
import {
  type ByHand,
  changedHere,
  holdImport,
  type IcsCalendar,
  type IcsRow,
  icsCalOf,
  MOST_ENTRIES,
  shownGroup,
  takeIn,
} from './import.ts';
import type { PhotoReading } from './photos.ts';
import { refreshWeek } from './week-sheet.ts';

/**
 * Turns chosen calendar files, or what was read off photographs, into a preview with ticks, and on
 * commit takes the ticked part into the week and the task list. Files are read into calendars,
 * icsShow builds the one draft from them, the tick handlers change that draft in place, and
 * icsCommit consumes it. The draft has to be set before the sheet is mounted, since the rows and
 * the button label read it while being drawn.
 */
const ICS_MAX_BYTES = 4 * 1024 * 1024;
const ICS_MAX_FILES = 12;
const DAY_MIN = 1440;
/** For what is longer than a few words. */
const READ_MS = 5000;

/**
 * `rows` holds the same row objects as the calendars in `cals`, not copies. A tick set through
 * `rows` is therefore seen by takeIn, which is handed only `cals`.
 */
interface Draft {
  cals: IcsCalendar[];
  /** Of all of them, so that a tick is known by one number. */
  rows: IcsRow[];
  /** Times that the week has no room for. */
  left: number;
  /** Tasks that stood beside them, when it was read off photographs. */
  photos: PhotoTask[] | null;
}
/**
 * `there` marks a task that notThere didn't hand back as new. Such a task starts unticked and its
 * box is disabled, so it can't be chosen.
 */
type PhotoTask = PhotoReading['tasks'][number] & { on: boolean; there: boolean };
let icsDraft: Draft | null = null;

/** The system asks for files; choosing none does nothing. */
export function openIcsImport(): void {
  // Noted before the lock is asked, so an attempt that the lock turns away is noted too.
  quietly(() => board.noteFeature?.('calendarFile'));
  if (!guard()) return;
  if (demoOn()) {
    icsFromText(demoIcs(), t('v2.demo.icsCal'));
    return;
  }
  // A new input for each opening, so choosing the same file twice in a row still fires a change
  // event.
  const input = document.createElement('input');
  input.type = 'file';
  input.multiple = true;
  input.accept = '.ics,text/calendar';
  input.addEventListener('change', () => void icsFromFiles([...(input.files ?? [])]));
  input.click();
}

const notRead = (why: 'bad' | 'none'): void =>
  toast(t(why === 'bad' ? 'v2.ics.notCalendar' : 'v2.ics.none'), READ_MS);

function icsFromText(text: string, name: string): void {
  const cal = icsCalOf(text, name);
  if (typeof cal === 'string') notRead(cal);
  else icsShow([cal]);
}

async function readFile(file: File): Promise<IcsCalendar | 'bad' | 'none'> {
  // Size is checked before any reading, so a huge file never gets into memory. Exactly 4 MiB still
  // passes.
  if (file.size > ICS_MAX_BYTES) return 'bad';
  try {
    return icsCalOf(await readText(file), file.name.replace(/\.ics$/i, ''));
  } catch {
    return 'bad';
  }
}

async function icsFromFiles(files: readonly File[]): Promise<void> {
  const cals: IcsCalendar[] = [];
  const left: ('bad' | 'none')[] = [];
  // Read one after another, so the calendars keep the order in which the files were listed.
  for (const file of files.slice(0, ICS_MAX_FILES)) {
    const read = await readFile(file);
    if (typeof read === 'string') left.push(read);
    else cals.push(read);
  }
  if (!cals.length) {
    // When no file could be used, one message speaks for all of them, and 'bad' outweighs 'none':
    // one broken file and two empty ones are reported as not being a calendar.
    if (left.length) notRead(left.includes('bad') ? 'bad' : 'none');
    return;
  }
  if (left.length) toast(plural('v2.ics.skipped', left.length));
  icsShow(cals);
}

/**
 * Counts groups, not rows: a ticked row with two groups adds 2. All-day rows have no `gs` and add
 * nothing, so ticking them alone leaves the button disabled.
 */
const icsChosen = (): number =>
  icsDraft?.rows.reduce((sum, row) => sum + (row.on && 'gs' in row ? row.gs.length : 0), 0) ?? 0;

const icsTasksChosen = (): PhotoTask[] => icsDraft?.photos?.filter(({ on }) => on) ?? [];

function icsGoLabel(): string {
  const tasks = icsTasksChosen().length;
  return icsDraft?.photos
    ? plural('v2.photo.addN', icsChosen() + tasks)
    : plural('v2.ics.importN', icsChosen());
}

const nothingChosen = (): boolean => !icsChosen() && !icsTasksChosen().length;

/** When its events are, on one line, as the clock here will show them. */
function whenOf([group]: readonly ImportGroup[], shown: readonly ShownEntry[]): string {
  const [first] = shown;
  if (!group || !first) return '';
  // What takes longer than a day says on which one it ends.
  const nights = wholeMin(first) > DAY_MIN ? Math.ceil(first.to / DAY_MIN) - 1 : 0;
  // `to` runs in minutes from midnight of the first day. From 10:00 (600) to 3000 takes 2400
  // minutes, more than a day; 3000 / 1440 rounds up to 3, less one is 2 nights, so the end is two
  // days later at 02:00. An end at exactly 2880 gives 1 night: that midnight still belongs to the
  // day before.
  const to = nights ? `${icsDateLabel(addDayStr(first.on, nights))}, ${endClock(first)}` : endClock(first);
  const time = t('v2.cal.span', { from: first.start, to });
  if (group.weekly)
    return plural('v2.ics.weekly', group.count, { day: weekdayName(weekdayOf(first.on), 'long'), time });
  // Sorted because the first entry need not be the earliest. Days are written year first, so
  // sorting them as text puts them in order of time.
  const date = icsDateLabel(shown.map((e) => e.on).sort()[0] as string);
  // A single time is printed only if it holds for all of them; otherwise the line gives just their
  // number and the first date.
  const same = shown.every((e) => e.start === first.start && e.to === first.to);
  return same
    ? plural('v2.ics.dated', shown.length, { date, time })
    : plural('v2.cal.timesFrom', shown.length, { date });
}

/** What coming in again would undo. */
function byHandLines(all: readonly ByHand[]): string[] {
  // The counts cover all groups of the row, while the day and time named are those of the first
  // change found.
  const [moved, removed] = [all.flatMap((x) => x.moved), all.flatMap((x) => x.removed)];
  const day = (e: ShownEntry | undefined) => (e ? icsDateLabel(e.on) : '');
  const when = t('v2.buddy.dayAtTime', { day: day(moved[0]), time: moved[0]?.start ?? '' });
  return [
    ...(moved.length ? [plural('v2.ics.movedHere', moved.length, { when })] : []),
    ...(removed.length ? [plural('v2.ics.removedHere', removed.length, { day: day(removed[0]) })] : []),
  ];
}

/**
 * A row is either timed groups (`gs`) or an all-day item (`a`), and `in` tells them apart. `index`
 * is the place among the rows of all calendars, which is what icsTick looks up.
 */
function icsRowHTML(row: IcsRow, index: number, byHand: ReturnType<typeof changedHere>): Markup {
  const lines: string[] = [];
  let name: string;
  if ('gs' in row) {
    const shown = row.gs.flatMap(shownGroup);
    name = shown[0] ? fixedLabel(shown[0]) : '';
    lines.push(whenOf(row.gs, shown));
    if (row.gs.some((g) => g.assumed))
      lines.push(t(icsDraft?.photos ? 'v2.photo.assumed' : 'v2.ics.assumed'));
    if (row.gs.some((g) => g.adrift)) lines.push(t('v2.ics.adrift'));
    if (row.gs[0]?.unsupported) lines.push(t('v2.ics.unsupported'));
    lines.push(...byHandLines(row.gs.map(byHand)));
  } else {
    name = row.a.name || t('v2.calendars.busy');
    lines.push(icsDateLabel(row.a.dates[0] as Day), t('v2.ics.allDay'));
  }
  const box = html`<input type="checkbox"${row.on && (' checked' as Markup)} ${on('change', 'icsTick', index, CHECKED)}>`;
  return html`<li><label class="check">${box}<span><b>${esc(name)}</b>${lines.map((line) => html`<small>${esc(line)}</small>`)}</span></label></li>`;
}

const NAMED = 3;

/** What of the files doesn't come in, and why. */
function leftOutLines({ cals, left }: Draft): string[] {
  // Names are gathered by reason over all files. With five unread for one reason, the first three
  // are named and the rest becomes "2 more", while the sentence itself still counts five. A reason
  // without any names adds no line.
  const unread = cals.flatMap((cal) => cal.unread);
  const lines = (['rule', 'start'] as const).flatMap((why) => {
    const names = unread.filter((x) => x.why === why).map((x) => x.title || t('v2.calendars.busy'));
    const rest = names.length - NAMED;
    const said = rest > 0 ? [...names.slice(0, NAMED), plural('v2.ics.more', rest)] : names;
    return names.length ? plural(`v2.ics.unread.${why}`, names.length, { names: nameList(said) }) : [];
  });
  return left ? [...lines, plural('v2.ics.leftOut', left, { most: MOST_ENTRIES })] : lines;
}

function titleOf({ cals, photos }: Draft): string {
  if (photos) return t('v2.photo.previewTitle');
  // The cast relies on at least one calendar when there are no photographs: icsFromText passes
  // exactly one, and icsFromFiles stops before showing an empty list.
  const [first] = cals as [IcsCalendar];
  if (cals.length === 1) return plural('v2.ics.previewTitle', first.events, { name: first.name });
  return plural('v2.ics.previewMany', cals.length, {
    events: cals.reduce((sum, cal) => sum + cal.events, 0),
  });
}

function tasksHTML(tasks: readonly PhotoTask[]): Markup | false {
  // Tasks that are there already stay in the list, so each index still fits the draft's `photos`,
  // where icsTaskTick looks it up.
  const rows = tasks.map(({ name, due, minutes, there }, index) => {
    const line = [due && icsDateLabel(due), minutes && fmtHm(minutes), there && t('v2.photo.there')];
    const box = there
      ? html`<input type="checkbox" disabled>`
      : html`<input type="checkbox" checked ${on('change', 'icsTaskTick', index, CHECKED)}>`;
    return html`<li><label class="check">${box}<span><b>${esc(name)}</b><small>${esc(line.filter(Boolean).join(' · '))}</small></span></label></li>`;
  });
  return (
    rows.length > 0 &&
    html`<section><h3 class="section-h">${esc(t('nav.tasks'))}</h3><ul class="icsrows">${rows}</ul></section>`
  );
}

/** With `tasks` it was read off photographs. */
export function icsShow(cals: IcsCalendar[], tasks?: PhotoReading['tasks']): void {
  // Each row remembers its calendar, so the flat list can be drawn under separate headings while a
  // row keeps its one number. With two files of three rows each, the second file's rows are 3 to
  // 5.
  for (const [i, cal] of cals.entries()) for (const row of cal.rows) row.cal = i;
  const left = holdImport(cals);
  // Compared by identity: this works as long as notThere returns the very objects it was given.
  const fresh = new Set(notThere(tasks ?? []));
  const photos = tasks?.map((task) => ({ ...task, on: fresh.has(task), there: !fresh.has(task) })) ?? null;
  const draft = { cals, rows: cals.flatMap((cal) => cal.rows), left, photos };
  icsDraft = draft;
  const { rows } = draft;
  const byHand = changedHere();
  const notes = () =>
    leftOutLines(draft).map((line) => html`<p class="notice notice--line">${esc(line)}</p>`);
  const lists = () =>
    cals.map((cal, i) => {
      const list = html`<ul class="icsrows">${rows.map((row, at) => row.cal === i && icsRowHTML(row, at, byHand))}</ul>`;
      return cals.length > 1
        ? html`<section><h3 class="section-h">${esc(cal.name)}</h3>${list}</section>`
        : list;
    });
  // A preview still open goes first, since the new one is mounted under the same name.
  closeOverlay('ics');
  mountSheet(
    'ics',
    () => html`<section class="sheet sheet--framed" id="icssheet" aria-labelledby="icst"><span class="grab"></span>
    <div class="sheet-head"><h2 id="icst">${esc(titleOf(draft))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p class="fnote">${esc(t(photos ? 'v2.photo.importNote' : 'v2.ics.importNote'))}</p>${notes()}${lists()}${tasksHTML(photos ?? [])}</div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="icsgo"${nothingChosen() && (' disabled' as Markup)} ${press('icsCommit')}>${esc(icsGoLabel())}</button></div></section>`,
  );
}

/**
 * Only the button is touched. The boxes already show what was ticked, and focus and scrolling stay
 * where they are.
 */
function icsGoPaint(): void {
  const button = document.getElementById('icsgo') as HTMLButtonElement | null;
  if (!button) return;
  button.disabled = nothingChosen();
  button.textContent = icsGoLabel();
}

export function icsTick(index: number, ticked: boolean): void {
  // An index that fits no row, or a draft already committed, changes nothing.
  const row = icsDraft?.rows[index];
  if (row) row.on = ticked;
  icsGoPaint();
}

export function icsTaskTick(index: number, ticked: boolean): void {
  const task = icsDraft?.photos?.[index];
  if (task) task.on = ticked;
  icsGoPaint();
}

export function icsCommit(): void {
  // The draft is set to null further down, so a second press finds none and can't bring everything
  // in twice.
  if (!icsDraft || !guard()) return;
  const { photos } = icsDraft;
  // The chosen tasks are collected while the draft still exists, with `due` handed over as
  // `deadline`. What comes back is kept, because the undo needs the ids.
  const tasks = bringAlong(
    icsTasksChosen().map(({ due, ...task }) => ({ ...task, deadline: due })),
    'photo',
  );
  const { replaced, added, back } = takeIn(icsDraft.cals);
  icsDraft = null;
  save();
  // Not awaited: the sheet closes and the undo is offered without waiting for the new tasks to be
  // spread.
  if (tasks.length) void spreadNew(tasks);
  closeOverlay('ics');
  board.haptic?.(10);
  // Beside the offer, which holds few lines on a phone.
  if (added && replaced) toast(t(photos ? 'v2.photo.replaced' : 'v2.ics.replaced'), READ_MS);
  // Each half is said only if something came in, so an import of tasks alone doesn't mention zero
  // entries.
  const said = [
    added > 0 && plural('v2.ics.done', added),
    tasks.length > 0 && plural('v2.import.done', tasks.length),
  ];
  offerUndo(said.filter(Boolean).join(' '), () => {
    // Undoing has two halves: `back` reverses what takeIn did, and the tasks are removed by the
    // ids collected here, so others stay. The week, the calendar sheet and the reminders are then
    // brought up to date, as after the commit.
    back();
    const ids = new Set(tasks.map(({ id }) => id));
    removeTasks(({ id }) => ids.has(id));
    refreshWeek();
    board.refreshCalSheet?.();
    board.remindAll?.();
  });
  refreshWeek();
  board.refreshCalSheet?.();
  render();
  board.remindAll?.();
}
