// Everything that can be said about or done to one task, behind its row.

import { board } from '../base/board.ts';
import { hhmmToMin, zhm } from '../base/clock.ts';
import { todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import { learnedEstimate, learnedLine } from '../core/learned.ts';
import { TASK_NAME_MAX } from '../core/records/task.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import {
  BUCKETS,
  bucketLabel,
  bucketOf,
  bucketSub,
  catLabel,
  moveLabel,
  type TaskRecord,
} from '../core/task.ts';
import { helpInstead } from '../frame/help.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { easeTask, setBucket, taskPriorityHTML } from './buckets.ts';
import { frictionLabel, frictionScore } from './friction.ts';
import { taskLaterHTML } from './later.ts';
import { linkTap, openTaskLink, taskLink } from './links.ts';
import { listHTML } from './lists.ts';
import { findTask, isTimed, taskDay, typedMinutes } from './measures.ts';
import { taskMeetHTML } from './meet.ts';
import { nameHTML } from './piece-name.ts';
import { needsOneSitting } from './queue.ts';
import { spreadNew } from './rebalance.ts';
import { delTask } from './remove.ts';
import { stepsHTML } from './steps-box.ts';
import { dueThatDay, moveTaskTo, setDeadline } from './timed.ts';
import { blockedNote, fmtWindow } from './when.ts';

/** Tasks moved this often say so. */
const MOVED_SAID = 3;

const isDone = (task: TaskRecord) => task.status === 'done';
const isTravel = (task: TaskRecord) => task.kind === 'travel';

/** Up to six facts that the row has no room for. */
function taskMetaHTML(task: TaskRecord): Markup {
  // A task without these fields has never been moved and has one session left, and neither is
  // worth a fact.
  const moved = task.deferrals ?? 0;
  const left = task.sessionsLeft ?? 1;
  // Each entry is a text or something falsy, and the filter drops the latter, so the dots stand
  // only between real facts. A task moved twice says nothing of it, one moved three times does.
  const facts = [
    catLabel(task.cat),
    blockedNote(task),
    fmtWindow(task)?.txt,
    left > 1 && plural('v2.tasks.sessionsLeft', left),
    moved >= MOVED_SAID && plural('v2.tasks.moved', moved),
    frictionLabel(frictionScore(task)),
  ].filter((x): x is string => !!x);
  return facts.length ? html`<p class="row-meta">${esc(facts.join(' · '))}</p>` : NONE;
}

/**
 * In characters: a note of exactly 160 is still shown in full.
 */
const SHORT_NOTE = 160;

/** What was said or mailed with it. A long one waits behind its heading. */
function taskNoteHTML({ note }: TaskRecord): Markup {
  const text = note && html`<p class="tasknote">${esc(note)}</p>`;
  if (!text || note.length <= SHORT_NOTE) return text || NONE;
  return html`<details><summary class="fold-h"><b>${esc(t('v2.tasks.note'))}</b>${icon('caret-down', { size: 18 })}</summary>${text}</details>`;
}

/** Open tasks that share the name within a goal: a daily sitting, a rhythm's occurrences. */
const taskNameSiblings = (task: TaskRecord): TaskRecord[] =>
  task.goalId
    ? S.tasks.filter((x) => x.goalId === task.goalId && x.name === task.name && !isDone(x))
    : [task];

/**
 * One button for each choice, with its text, whether it is the current one, and the action it
 * sends. The state is given twice, as a class for the eye and as aria-pressed for screen readers.
 */
const seg = (label: string, id: string, choices: [text: string, chosen: boolean, act: Markup][]): Markup =>
  html`<div class="seg" role="group" id="${esc(id)}" aria-label="${esc(label)}">${choices.map(
    ([text, chosen, act]) =>
      html`<button type="button" class="${chosen && ('on' as Markup)}" aria-pressed="${esc(String(chosen))}" ${act}>${esc(text)}</button>`,
  )}</div>`;

const saveBtn = (act: Markup): Markup =>
  html`<button type="button" class="btn btn--secondary" ${act}>${esc(t('buttons.save'))}</button>`;

function taskNameHTML(task: TaskRecord): Markup {
  // The box appears only if another open task shares name and goal, and it is ticked from the
  // start: a rename then changes all of them unless somebody unticks it.
  const every =
    taskNameSiblings(task).length > 1 &&
    html`<label class="check"><input type="checkbox" id="tactevery" checked><span>${esc(t('v2.fixed.changeEvery'))}</span></label>`;
  // The save button is no submit button, so the form's own submit is there for the Enter key. Both
  // lead to tactRename.
  return html`<form class="field" ${on('submit', 'tactRename', task.id)}><label for="tactname">${esc(t('v2.fixed.name'))}</label><div class="fieldrow"><input class="input" id="tactname" maxlength="${TASK_NAME_MAX}" autocomplete="off" value="${esc(task.name)}">${saveBtn(press('tactRename', task.id))}</div>${every}</form>`;
}

function taskWhenHTML(task: TaskRecord): Markup {
  // Without these fields on the page, touched() finds nothing to compare and takes day and hour as
  // unchanged.
  if (!isTimed(task) || isDone(task)) return NONE;
  const at = zhm(hhmmToMin(task.at) ?? 0);
  // The earliest day set here only guides the picker. A day typed by hand can still lie in the
  // past, and moveAsTyped turns it down.
  return html`<div class="field" role="group" aria-labelledby="tactwhen"><span class="label" id="tactwhen">${esc(t('v2.fixed.when'))}</span><div class="fieldrow"><input class="input" type="date" id="tactday" min="${esc(todayStr())}" value="${esc(taskDay(task))}" aria-label="${esc(t('v2.fixed.date'))}"><input class="input input--time" type="time" id="tactat" value="${esc(at)}" aria-label="${esc(t('forms.time'))}">${saveBtn(press('tactWhen', task.id))}</div></div>`;
}

function taskDeadlineHTML(task: TaskRecord): Markup {
  if (isDone(task) || isTravel(task) || task.recur) return NONE;
  // A timed task shows its deadline only if that is another day than the one it takes place on.
  if (isTimed(task) && (!task.deadline || dueThatDay(task))) return NONE;
  // Hard or flexible is asked only once there is a valid day.
  const set = validDay(task.deadline);
  const soft = task.deadlineSoft === true;
  const kind =
    set &&
    html`${seg(t('forms.deadline'), 'tactsoft', [
      [t('v2.deadline.hard'), !soft, press('setDeadlineSoft', task.id, false)],
      [t('v2.deadline.flexible'), soft, press('setDeadlineSoft', task.id, true)],
    ])}<p class="fnote">${esc(t(soft ? 'v2.deadline.flexibleNote' : 'v2.deadline.hardNote'))}</p>`;
  // This field has no save button: a change is stored at once and the sheet stays open.
  return html`<div class="field"><label for="tactdl">${esc(t('forms.deadline'))}</label><input class="input" type="date" id="tactdl" min="${esc(todayStr())}" value="${esc(set ? (task.deadline as string) : '')}" ${on('change', 'setTaskDeadline', task.id, VALUE)}>${kind}</div>`;
}

function taskWholeHTML(task: TaskRecord): Markup {
  if (isTimed(task) || isTravel(task) || isDone(task)) return NONE;
  // The pressed side shows what needsOneSitting answers, not the bare field, so one side is marked
  // even before anybody has chosen.
  const whole = needsOneSitting(task);
  return html`<div class="field"><span class="label">${esc(t('v2.fit.whole'))}</span>${seg(
    t('v2.fit.whole'),
    'tactwhole',
    [
      [t('v2.fit.wholeOn'), whole, press('setTaskWhole', task.id, true)],
      [t('v2.fit.wholeOff'), !whole, press('setTaskWhole', task.id, false)],
    ],
  )}<p class="fnote">${esc(t('v2.fit.wholeNote'))}</p></div>`;
}

/** What the plan holds for this task and why, with the one way to overrule it. */
function taskLearnedHTML(task: TaskRecord): Markup {
  if (!scheduleOn() || isDone(task)) return NONE;
  // The estimate is looked up for the minutes that were typed, and without one there is nothing to
  // overrule and no line.
  const typed = typedMinutes(task);
  const learned = learnedEstimate(task.cat, typed);
  if (!learned) return NONE;
  const own = task.estOwn === true;
  const line = own ? t('v2.learned.own', { time: fmtHm(typed) }) : learnedLine(learned);
  // The button sends the opposite of the present choice, so the same place leads there and back.
  return html`<p class="fnote">${esc(line)} <button type="button" class="btn btn--tertiary btn--small" ${press('tactOwn', task.id, !own)}>${esc(t(own ? 'v2.learned.useLearned' : 'v2.learned.useMine'))}</button></p>`;
}

function moveHTML(task: TaskRecord): Markup {
  const from = bucketOf(task);
  const option = (title: string, sub: string, act: Markup) =>
    html`<button type="button" class="recipe" ${act}><b>${esc(title)}</b><small>${esc(sub)}</small></button>`;
  const moves = BUCKETS.filter((b) => b !== from).map((b) =>
    option(moveLabel(b), bucketSub(b), press('tactMove', task.id, b)),
  );
  // Cutting the task down is offered only where its friction has a label, the same test that puts
  // the label among the facts above.
  const ease =
    frictionLabel(frictionScore(task)) &&
    option(t('help.cutToFifteenTitle'), t('messages.cutToFifteen'), press('tactEase', task.id));
  const label = t('forms.moveTaskFrom', { name: task.name, bucket: bucketLabel(from) });
  return html`<div class="moves" role="group" aria-label="${esc(label)}">${moves}${ease}</div>`;
}

function startHTML(task: TaskRecord): Markup {
  // A link comes before everything else: such a task offers to join, even while a session is
  // running.
  if (taskLink(task)) {
    return html`<button type="button" class="btn btn--primary btn--full" ${press('openTaskLink', task.id)}>${esc(t('v2.fixed.join'))}</button>`;
  }
  // With a session running, no second one can be started from here.
  if (task.status !== 'queued' || sess) return NONE;
  return html`<button type="button" class="btn btn--primary btn--full" ${press('startThis', task.id)}>${icon('play', { fill: true })}${esc(t('buttons.start'))}</button>`;
}

/**
 * Used for the first drawing and for each repaint, so both have the same named parts in the same
 * order. The pieces taken from the board are optional, and the template around them makes markup
 * even of an absent one.
 */
const bodyHTML = (task: TaskRecord): Markup => html`<span class="grab"></span>
  <div class="sheet-head"><h2 id="tactt">${nameHTML(task.name)}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'tact')}>${icon('x')}</button></div>
  <div class="sheet-body">${part('meta', taskMetaHTML(task))}${part('prio', taskPriorityHTML(task))}${part('start', startHTML(task))}${part('note', taskNoteHTML(task))}${part('learned', taskLearnedHTML(task))}${part('name', taskNameHTML(task))}${part('when', taskWhenHTML(task))}${part('place', html`${board.taskPlaceHTML?.(task)}`)}${part('link', taskMeetHTML(task))}${part('steps', stepsHTML(task))}${part('remind', html`${board.taskRemindHTML?.(task)}`)}${part('later', taskLaterHTML(task))}${part('deadline', taskDeadlineHTML(task))}${part('whole', taskWholeHTML(task))}${part('unpin', html`${board.dayUnpinHTML?.(task)}`)}${part('list', listHTML(task))}${part('move', moveHTML(task))}</div>
  <div class="sheet-foot"><button type="button" class="btn btn--tertiary btn--danger btn--full" ${press('tactRemove', task.id)}>${esc(t('buttons.remove'))}</button></div>`;

/**
 * Not cleared when the sheet closes. By itself it doesn't say that a sheet is open, so
 * repaintTaskSheet also asks for the panel.
 */
let openFor = '';

export function openTaskActions(id: string): void {
  const task = findTask(id);
  if (!task) return;
  openFor = String(task.id);
  mountSheet(
    'tact',
    () =>
      html`<section class="sheet sheet--framed" id="tactsheet" aria-labelledby="tactt">${bodyHTML(task)}</section>`,
  );
}

/** Draws what differs on the open sheet of this task. */
export function repaintTaskSheet(id: string): void {
  const task = findTask(id);
  // Callers may name any task, for example when suggested steps arrive after somebody has opened
  // another one. The ids are compared as strings, and a sheet that belongs to another task is left
  // alone.
  if (task && openFor === String(id) && openPanel('tact')) repaintSheet('tact', () => bodyHTML(task));
}

/** A tap on a task's name: its sheet, or with a second tap its link. */
export function taskTap(id: string): void {
  const open = () => openTaskActions(id);
  // Only a task with a link has to tell one tap from two. The others open their sheet straight
  // away.
  if (taskLink(findTask(id))) linkTap(`task|${id}`, () => openTaskLink(id), open);
  else open();
}

/** One field changed, the sheet stays: its own piece and the screen beneath are drawn again. */
function changed(task: TaskRecord): void {
  save();
  board.haptic?.(8);
  repaintTaskSheet(task.id);
  render();
}

export function setTaskDeadline(id: string, value: string): void {
  const task = findTask(id);
  if (!task) return;
  // What isn't a valid day, such as the emptied field, is passed on as null.
  setDeadline(task, validDay(value) ? value : null);
  changed(task);
  // Comes after saving and drawing, and nobody waits for it: the new day is on the screen before
  // the work is spread.
  void spreadNew([task]);
}

export function setDeadlineSoft(id: string, soft: boolean): void {
  const task = findTask(id);
  if (!task) return;
  // A hard deadline is the absence of the flag, so going back to it deletes the field instead of
  // storing false.
  if (soft) task.deadlineSoft = true;
  else delete task.deadlineSoft;
  changed(task);
}

export function setTaskWhole(id: string, whole: boolean): void {
  const task = findTask(id);
  if (!task) return;
  // Here false is stored as well: it records that somebody chose it, which an absent field would
  // not.
  task.whole = whole;
  changed(task);
}

/** What changes the list closes the sheet first: it would describe a row that has moved. */
function saved(): void {
  save();
  closeOverlay('tact');
  toast(t('success.saved'));
  render();
}

const field = (id: string) => document.getElementById(id) as HTMLInputElement | null;

/**
 * Compares with the value the field was drawn with. A field that isn't on the page counts as
 * untouched, so this can be asked for any kind of task.
 */
const touched = (...ids: string[]): boolean =>
  ids.some((id) => {
    const input = field(id);
    return !!input && input.value !== input.defaultValue;
  });

/**
 * Runs of spaces become one: "  Read   page 3 " is taken as "Read page 3". The result is empty for
 * a blank field and undefined without one, and callers treat both as no name.
 */
const typedName = () => field('tactname')?.value.replace(/\s+/g, ' ').trim().slice(0, TASK_NAME_MAX);

function rename(task: TaskRecord, name: string): void {
  // The siblings are gathered once, before the first name changes. Looked up again in the loop
  // they would be compared with the new name and no longer found.
  for (const x of field('tactevery')?.checked ? taskNameSiblings(task) : [task]) x.name = name;
}

/** False for a day that has gone: its field has the focus then. */
function moveAsTyped(task: TaskRecord): boolean {
  const day = field('tactday')?.value;
  const at = field('tactat')?.value;
  // An empty or invalid day passes this test and is handed on below as null, so the hour can still
  // change.
  if (validDay(day) && day < todayStr()) {
    field('tactday')?.focus();
    return false;
  }
  // Null stands for what stays the same: with the day untouched and the hour changed from 14:00 to
  // 15:30, the call gets null and 15:30.
  moveTaskTo(task, validDay(day) && day !== taskDay(task) ? day : null, at !== task.at ? at : null);
  return true;
}

// The sheet closes with either button. What was typed in the other's fields is saved as well.

export function tactRename(id: string): void {
  // All that can refuse comes before the first change, and the move before the rename: a day in
  // the past leaves the name as it was, too.
  const task = findTask(id);
  const name = typedName();
  if (!task || !name) {
    field('tactname')?.focus();
    return;
  }
  if (helpInstead(field('tactname'))) return;
  // Day and hour are looked at only if they were touched. An overdue task has a past day in its
  // field from the start, and could not be renamed otherwise.
  if (touched('tactday', 'tactat') && !moveAsTyped(task)) return;
  rename(task, name);
  saved();
}

export function tactWhen(id: string): void {
  const task = findTask(id);
  // An emptied name doesn't stand in the way of a new hour: it is falsy, and the old name stays.
  const name = touched('tactname') && typedName();
  // moveAsTyped has to be last in this condition, because it already moves the task when it
  // succeeds.
  if (!task || (name && helpInstead(field('tactname'))) || !moveAsTyped(task)) return;
  if (name) rename(task, name);
  saved();
}

export function tactOwn(id: string, own: boolean): void {
  const task = findTask(id);
  if (!task) return;
  // True makes the typed minutes count, false the learned ones. The sheet's line about it follows
  // this field.
  task.estOwn = own;
  save();
  closeOverlay('tact');
  render();
}

export function tactMove(id: string, bucket: string): void {
  // The sheet goes first, as it describes the task in the place it is about to leave.
  closeOverlay('tact');
  setBucket(id, bucket);
}

export function tactEase(id: string): void {
  closeOverlay('tact');
  easeTask(id);
}

export function tactRemove(id: string): void {
  // Closed before the removal, so that no sheet is left standing for a task that is gone.
  closeOverlay('tact');
  delTask(id);
}
