// One day of the fortnight: how much of it is spoken for, and what it holds when it is open.
import { zhm } from '../base/clock.ts';
import { dayDiffStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { namesWithin, plural, t } from '../base/words.ts';
import { persistLocal } from '../core/disk.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { CAT_TONE, type Category, catLabel, type TaskRecord } from '../core/task.ts';
import type { ShownEntry } from '../day/shown.ts';
import { guard } from '../frame/lock.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { facts } from '../now/rows.ts';
import { routinesStrip } from '../routines/rows.ts';
import { minutesOn } from '../tasks/days.ts';
import { taskLink } from '../tasks/links.ts';
import { placeMinutes, taskDay, timedMin } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { removeWithUndo } from '../tasks/remove.ts';
import { tickHTML } from '../tasks/row.ts';
import { taskSpan } from '../tasks/timed.ts';
import { fmtDue, fmtWindow } from '../tasks/when.ts';
import { fixedRowHTML } from '../week/row.ts';
import { pdayDate } from './timeline.ts';

/**
 * What dayCardHTML needs for one day. The caller sorts the tasks into open and done and reckons
 * the load; the card only puts them in order and draws them.
 */
export interface DayCard {
  day: Day;
  open: readonly TaskRecord[];
  done: readonly TaskRecord[];
  fixed: readonly ShownEntry[];
  /** Minutes taken, and those of the fullest day on view. */
  load: number;
  /**
   * The same for all cards on view, so that their bars can be compared. It must be no smaller than
   * any load, or a bar would grow past its full width.
   */
  most: number;
}

/** Opens a day, or closes it when it is the open one. Only here: another device looks at its own days. */
export function toggleDay(day: Day): void {
  // There is room for one day only, so opening another closes the one before.
  S.flags.openDay = S.flags.openDay === day ? null : day;
  persistLocal();
  render();
}

export function dropPlanned(id: string): void {
  // Nothing is removed unless guard() agrees. The function passed along words the message once the
  // name is known.
  if (guard()) removeWithUndo(id, (name) => t('v2.tasks.removed', { name }));
}

const dot = (cat: string | undefined): Markup =>
  html`<i class="dot" style="--tone: var(${esc(CAT_TONE[cat as Category] ?? '--ink-mute')})"></i>`;

/** It began the day before. */
const goesOn = (task: TaskRecord, day: Day): boolean => timedMin(task) !== null && taskDay(task) < day;

/** What is worth knowing of a piece of work on this day, on one quiet line. */
function metaHTML(task: TaskRecord, day: Day): Markup {
  // A task from 22:00 to 01:00 shows up on two days. On the second one only its rest is told:
  // "00:00 to 01:00", and one hour.
  const rest = goesOn(task, day);
  const clock = rest ? t('v2.cal.span', { from: zhm(0), to: zhm(minutesOn(task, day)) }) : taskSpan(task);
  const left = task.sessionsLeft ?? 1;
  const cutoff = fmtWindow(task)?.txt;
  // The deadline is left out on the second day of a task, for work that belongs to a goal or has a
  // chId, and on the day of the deadline itself. A cutoff takes its place in the line below.
  const due = !rest && !task.goalId && !task.chId && task.deadline !== day && fmtDue(task.deadline)?.txt;
  // Whatever doesn't apply is left in the list as an empty or false value. It is passed on to
  // facts() as it is, and only real text is escaped.
  const said = [
    catLabel(task.cat),
    // "22:00 to 01:00" is three hours, whatever of it is tomorrow's.
    fmtHm(clock && !rest ? placeMinutes(task) : minutesOn(task, day)),
    left > 1 && plural('v2.tasks.sessionsLeft', left),
    clock === task.at ? t('v2.redesign.dayAt', { time: clock }) : clock,
    task.planWith && t('v2.redesign.dayWith', { name: namesWithin(task.planWith) }),
    cutoff || due,
  ];
  // The dot with the category's colour is for work without an hour; where a clock time is shown,
  // it is left out.
  return html`<span class="row-meta">${!clock && dot(task.cat)}${facts(said.map((text) => text && esc(text)))}</span>`;
}

/**
 * The row is a part of its own, keyed by the task's id. Its remove button stands beside the main
 * button and not inside it, so that a press on it doesn't open the task as well.
 */
const workHTML = (task: TaskRecord, day: Day): Markup =>
  part(
    `d${task.id}`,
    html`<div class="row">${tickHTML(task)}<button type="button" class="row-main${taskLink(task) ? (' has-link' as Markup) : ''}" aria-haspopup="dialog" ${press('taskTap', task.id)}><span class="row-name">${nameHTML(task.name)}</span>${metaHTML(task, day)}</button><button type="button" class="btn-icon" aria-label="${esc(t('v2.redesign.ob.remove', { name: task.name }))}" ${press('dropPlanned', task.id)}>${icon('x', { size: 16 })}</button></div>`,
  );

const doneHTML = (task: TaskRecord): Markup =>
  html`<div class="row is-done">${tickHTML(task)}<span class="row-main"><span class="row-name">${nameHTML(task.name)}</span></span></div>`;

/** What has an hour comes first, in its order. */
const inTime = (tasks: readonly TaskRecord[], day: Day): TaskRecord[] => {
  // What goes on from the day before counts as minute 0, even if it began at 22:00, which would be
  // 1320. Work without an hour gets the largest number and comes last, in the order it was given.
  const at = (task: TaskRecord) => (goesOn(task, day) ? 0 : (timedMin(task) ?? Number.MAX_SAFE_INTEGER));
  // Sorts a copy, because the caller's list is read-only.
  return [...tasks].sort((a, b) => at(a) - at(b));
};

export function dayCardHTML({ day, open, done, fixed, load, most }: DayCard): Markup {
  const today = todayStr();
  const isToday = day === today;
  const name = isToday ? t('common.today') : pdayDate(day, { weekday: 'short' });
  const title = html`<b>${esc(name)}</b><span class="region-aside">${esc(pdayDate(day, { day: 'numeric', month: 'short' }))}</span>`;
  // Both pieces begin with a space because they are set directly behind "<li" in the markup.
  const look = html`${isToday && (' aria-current="date"' as Markup)}${dayDiffStr(today, day) < 0 && (' class="is-past"' as Markup)}`;
  const holds = open.length + done.length + fixed.length > 0;
  // An empty day has nothing to unfold, so it gets a plain line instead of a button. Today is
  // drawn in full even when it is empty, since its routines stand there.
  if (!holds && !isToday) {
    return html`<li${look}><p class="fold-h">${title}<span class="row-end">${esc(t('v2.redesign.dayClear'))}</span></p></li>`;
  }
  // Today is open whatever openDay says, and so gets neither the caret nor the button below.
  const shown = isToday || S.flags.openDay === day;
  const head = html`${title}<span class="row-end num">${load > 0 && esc(fmtHm(load))}</span>${holds && !isToday && icon('caret-down', { size: 16 })}`;
  // With 90 minutes taken and 360 on the fullest day the bar is 25% wide. A day without load gets
  // no bar, which also keeps a fortnight with nothing in it from dividing by zero.
  const bar =
    load > 0 &&
    html`<span class="bar"><span style="inline-size: ${Math.round((load / most) * 100)}%"></span></span>`;
  // Fixed entries come first, then open work by the hour, then what is done. A closed day's
  // contents aren't even built.
  const body = shown
    ? html`<div class="fort-day">${isToday && routinesStrip()}${fixed.map((e) => fixedRowHTML(e, day))}${inTime(open, day).map((task) => workHTML(task, day))}${done.map(doneHTML)}</div>`
    : NONE;
  const top = isToday
    ? html`<p class="fold-h">${head}</p>`
    : html`<button type="button" class="fold-h" aria-expanded="${esc(String(shown))}" ${press('toggleDay', day)}>${head}</button>`;
  return html`<li${look}>${top}${bar}${part('day', body)}</li>`;
}
