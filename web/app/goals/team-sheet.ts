// "One thing, several people": who delivers what by when. The person's own part is planned; each of the others' is asked
// about on its day.
import type { Intent, Plan } from '../../../server/engine/types.ts';
import { board } from '../base/board.ts';
import { dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { intentOn } from '../core/flags.ts';
import { uid } from '../core/ids.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { seg } from '../frame/choice.ts';
import { helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { intentCtx } from '../tasks/planning.ts';
import { potFor } from '../tell/commit.ts';
import { spreadGoalSessions } from './spread.ts';
import { syncMilestones } from './sync.ts';
import { midSentence } from './team.ts';

/**
 * tgAdd stops at this number, and the sheet then shows a note in place of the add button. The
 * note's text gets no number passed in, so it has to be changed together with this.
 */
const MOST_ROWS = 8;
/**
 * Holds for the goal's title as well as for each commitment: once as the field's maxlength and
 * again as the cut when the values are read.
 */
const WHAT_MAX = 90;
const WHO_MAX = 40;
const TG_HOUR_CHIPS = [1, 3, 6, 12] as const;
const TG_HOURS_MAX = 500;
/**
 * Has to be one of the chip values, or a new row would open with no chip pressed.
 */
const ROW_HOURS = 3;
const TG_CHECK_MIN = 15;
/**
 * Serves as the length of one sitting, as the least that an own task can take, and as the length
 * assumed for a planned task that names none.
 */
const SITTING_MIN = 50;
const SITTINGS_MOST = 60;

interface Row {
  id: string;
  mine: boolean;
  who: string;
  what: string;
  /**
   * Empty until a day is picked. Days are compared as strings later, so the year-month-day form
   * that a date field gives matters.
   */
  due: string;
  /** As typed, or the chip's number. */
  hours: string;
  /**
   * Kept apart from the hours: somebody who types 3 into the field would otherwise be thrown back
   * to the chip for 3.
   */
  custom: boolean;
}
const newRow = (mine: boolean): Row => ({
  id: uid(),
  mine,
  who: '',
  what: '',
  due: '',
  hours: String(ROW_HOURS),
  custom: false,
});

/**
 * The sheet's whole draft lives in these three variables. The handlers write to them, inner()
 * draws from them, and openTeamSheet resets them, so there can be only one such sheet at a time.
 */
let name = '';
let rows: Row[] = [];
/**
 * True while tgCreate waits for the engine. It blocks a second press, and it keeps the button
 * disabled if the sheet is repainted meanwhile.
 */
let working = false;

const rowOf = (id: string): Row | undefined => rows.find((row) => row.id === id);

function hoursHTML({ id, hours, custom }: Row): Markup {
  const chips = [...TG_HOUR_CHIPS.map(String), 'custom'].map((value) => {
    // Both sides are strings: hours of "3" press the chip "3". In custom mode no number is
    // pressed, even if the typed value equals one of the chips.
    const is = custom ? value === 'custom' : value === hours;
    const label = value === 'custom' ? t('v2.teamGoal.custom') : t('v2.teamGoal.hours', { hours: value });
    return html`<button type="button" class="chip" aria-pressed="${esc(String(is))}" ${press('tgHours', id, value)}>${esc(label)}</button>`;
  });
  return html`<div class="chips" role="group" aria-label="${esc(t('v2.teamGoal.howLong'))}">${chips}</div>${
    custom &&
    html`<input class="input" id="tgh${esc(id)}" type="number" inputmode="decimal" min="0.5" max="${TG_HOURS_MAX}" step="0.5" aria-label="${esc(t('v2.teamGoal.howLong'))}" placeholder="${esc(t('placeholders.hoursExample'))}" value="${esc(hours)}" ${on('input', 'tgVal', id, 'hours', VALUE)}>`
  }`;
}

/**
 * Each field's id is a prefix plus the row's id, which keeps fields apart when rows are added or
 * removed. tgCreate finds the commitment fields by the prefix "tgw", so that one can't be renamed
 * here alone.
 */
function rowHTML(row: Row): Markup {
  const { id, mine, who, what, due } = row;
  const whatLabel = t(mine ? 'placeholders.youDeliver' : 'placeholders.theyDeliver');
  return html`<li class="tgrow"><div class="tgwho">${seg(
    [
      [1, t('v2.teamGoal.me')],
      [0, t('team.someoneElse')],
    ],
    mine ? 1 : 0,
    (value) => press('tgSet', id, value === 1),
    t('team.whoIsDoingWhat'),
  )}${
    rows.length > 1 &&
    html`<button type="button" class="btn-icon" aria-label="${esc(t('buttons.removeThisCommitment'))}" ${press('tgDrop', id)}>${icon('x', { size: 18 })}</button>`
  }</div>${
    !mine &&
    html`<input class="input" id="tgn${esc(id)}" maxlength="${WHO_MAX}" autocomplete="off" aria-label="${esc(t('placeholders.theirName'))}" placeholder="${esc(t('placeholders.theirName'))}" value="${esc(who)}" ${on('input', 'tgVal', id, 'who', VALUE)}>`
  }<input class="input" id="tgw${esc(id)}" maxlength="${WHAT_MAX}" autocomplete="off" aria-label="${esc(whatLabel)}" placeholder="${esc(whatLabel)}" value="${esc(what)}" ${on('input', 'tgVal', id, 'what', VALUE)}>
  <label class="tgby">${esc(t('v2.teamGoal.by'))}<input class="input" id="tgd${esc(id)}" type="date" min="${esc(todayStr())}" value="${esc(due)}" ${on('input', 'tgVal', id, 'due', VALUE)}></label>${mine && hoursHTML(row)}</li>`;
}

/**
 * Holds only what stands within the section, because a repaint puts in this part alone while
 * openTeamSheet supplies the section around it.
 */
const inner = (): Markup =>
  html`<span class="grab"></span><div class="sheet-head"><h2 id="tgt">${esc(t('team.oneThingSeveralPeople'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'tg')}>${icon('x')}</button></div>
  <div class="sheet-body"><p class="fnote">${esc(t('help.teamGoalNote'))}</p>
  <div class="field"><label for="tgname">${esc(t('team.whatIsTheTeamTryingToDo'))}</label><input class="input" id="tgname" maxlength="${WHAT_MAX}" autocomplete="off" placeholder="${esc(t('placeholders.teamGoalName'))}" value="${esc(name)}" ${on('input', 'tgName', VALUE)}></div>
  <h3 class="section-h">${esc(t('team.whoIsDoingWhat'))}</h3><ul class="tgrows">${rows.map(rowHTML)}</ul>${
    rows.length < MOST_ROWS
      ? html`<button type="button" class="btn btn--tertiary" ${press('tgAdd')}>${esc(t('v2.teamGoal.addCommitment'))}</button>`
      : html`<p class="fnote">${esc(t('v2.teamGoal.eightMax'))}</p>`
  }</div>
  <div class="sheet-foot"><p class="msg" id="tgmsg" role="status"></p><button type="button" class="btn btn--primary btn--full" id="tggo"${working && (' disabled' as Markup)} ${press('tgCreate')}>${esc(t(working ? 'common.working' : 'buttons.createIt'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'tg')}>${esc(t('buttons.cancel'))}</button></div>`;

/**
 * Starts with one row for somebody else and one of one's own, since read() turns down a goal in
 * which the person has no part.
 */
export function openTeamSheet(): void {
  if (!guard()) return;
  name = '';
  rows = [newRow(false), newRow(true)];
  working = false;
  mountSheet(
    'tg',
    () => html`<section class="sheet sheet--framed" id="tgsheet" aria-labelledby="tgt">${inner()}</section>`,
  );
}

/** Typing repaints nothing: the caret stays where it is. */
const tgPaint = (): void => repaintSheet('tg', () => inner());

export function tgName(value: string): void {
  name = value;
}

/**
 * Keeps the value exactly as typed. Trimming, cutting and checking wait until read(), so a
 * half-typed date or number is never corrected under the person's hands.
 */
export function tgVal(id: string, field: 'who' | 'what' | 'due' | 'hours', value: string): void {
  const row = rowOf(id);
  if (row) row[field] = value;
}

/**
 * Leaves name and hours in the row, so switching there and back loses nothing. The repaint is
 * needed because the two kinds of row show different fields.
 */
export function tgSet(id: string, mine: boolean): void {
  const row = rowOf(id);
  if (row) row.mine = mine;
  tgPaint();
}

export function tgHours(id: string, value: string): void {
  const row = rowOf(id);
  if (!row) return;
  row.custom = value === 'custom';
  // Choosing "custom" leaves the last chip's number in place as the field's first value; choosing
  // a chip overwrites what was typed.
  if (!row.custom) row.hours = value;
  tgPaint();
  // The field exists only after the repaint, so focus has to wait for it. If the row or the sheet
  // is gone by then, nothing happens.
  if (row.custom) setTimeout(() => document.getElementById(`tgh${id}`)?.focus(), 40);
}

export function tgAdd(): void {
  if (rows.length < MOST_ROWS) rows.push(newRow(false));
  tgPaint();
}

export function tgDrop(id: string): void {
  // The last row can't be dropped, whichever control asks for it; the list is never empty.
  if (rows.length > 1) rows = rows.filter((row) => row.id !== id);
  tgPaint();
}

/**
 * An empty text clears the line and takes the error look away. Messages can contain what the
 * person typed, which is why they go in as text and not as markup.
 */
function tgSay(text: string): void {
  const line = document.getElementById('tgmsg');
  if (!line) return;
  line.textContent = text;
  line.classList.toggle('msg--error', !!text);
}

/** In quarters of an hour; null for what is no time. */
export function tgHoursOf({ hours }: Pick<Row, 'hours'>): number | null {
  const value = Number(hours);
  // Rounds to quarters first and then applies the bounds: 2.3 gives 9.2 quarters, so 9, so 2.25.
  // 0.1 would round to nothing and is lifted to 0.25, and 900 comes down to 500. An empty field
  // counts as 0 and gives null, as do letters and negative numbers.
  return value > 0 && Number.isFinite(value)
    ? Math.min(TG_HOURS_MAX, Math.max(0.25, Math.round(value * 4) / 4))
    : null;
}

/**
 * A row after trimming and checking, with 0 hours where no usable time was given. The object
 * itself is the key under which the engine's reading is kept, so copies of it would not find their
 * reading again.
 */
interface Given {
  mine: boolean;
  who: string;
  what: string;
  due: string;
  hours: number;
}

/** What was written, or what is missing. */
function read(): Given[] | string {
  // Rows that don't say what is to be delivered drop out without a message, even if a name or a
  // date was filled in. The checks below see only the rest, and the first one that fails supplies
  // the message.
  const given = rows
    .map((row) => ({
      mine: row.mine,
      who: row.who.trim().slice(0, WHO_MAX),
      what: row.what.trim().slice(0, WHAT_MAX),
      due: validDay(row.due) ? row.due : '',
      hours: tgHoursOf(row) ?? 0,
    }))
    .filter(({ what }) => what);
  if (!given.length) return t('v2.team.giveOne');
  if (given.some(({ due }) => !due)) return t('v2.team.needDate');
  // Only one's own rows need hours. Those of the others become a short check, whatever their hours
  // field still holds.
  const endless = given.find(({ mine, hours }) => mine && !hours);
  if (endless) return t('v2.team.hoursAbove', { what: endless.what });
  const nobody = given.find(({ mine, who }) => !mine && !who);
  if (nobody) return t('v2.team.sayWho', { what: nobody.what });
  if (!given.some(({ mine }) => mine)) return t('v2.team.giveYourself');
  // Later code relies on this order: the last entry gives the goal's target date, and the last own
  // entry gives the span for the weekly hours. Comparing strings is enough for days written year
  // first.
  return given.sort((a, b) => (a.due < b.due ? -1 : a.due > b.due ? 1 : 0));
}

interface Reading {
  intent: Intent;
  plan: Plan;
  /** Minutes a week that it costs, where the engine knows. */
  weekly: number | null;
}

/** One's own row as the engine reads and plans it; null where it can't. */
async function readMyRow(row: Given): Promise<Reading | null> {
  const engine = globalThis.TOLVEK_ENGINE;
  if (!intentOn() || !engine) return null;
  try {
    const intent = (await engine.value('intent.fromRow', [row, intentCtx()])) as Intent | null;
    if (!intent) return null;
    const plan = (await engine.value('planner.planned', [intent, intentCtx()])) as Plan | null;
    // A plan without tasks counts as no plan. Otherwise the step would stand in the goal with no
    // work under it.
    if (!plan?.tasks.length) return null;
    // Has its own catch, so that a failed cost only leaves the weekly figure open and doesn't
    // throw away a plan that is already there.
    const weekly = await engine.value('planner.weeklyCostMin', [intent, intentCtx()]).catch(() => null);
    return { intent, plan, weekly: typeof weekly === 'number' ? weekly : null };
  } catch {
    // Whatever fails in the engine ends here as null, and build() then makes the task from the
    // typed hours instead.
    return null;
  }
}

/**
 * A set block length wins. Otherwise sessions times length: 3 sessions of 40 make 120 minutes, and
 * a task with neither counts as one sitting of 50.
 */
const taskMinutes = (task: Plan['tasks'][number]): number =>
  task.blockMin || (task.sessionsTotal || 1) * (task.len || SITTING_MIN);

/** Writes the engine's plan onto the step. */
function planMyRow(goal: GoalRecord, step: MilestoneRecord, { intent, plan }: Reading): TaskRecord[] {
  // Overwrites what build() put on the step, including the minutes: from here on the plan's sum
  // counts and not the typed hours.
  Object.assign(step, {
    kind: intent.kind,
    status: 'open',
    intent,
    requirement: (intent as { requirement?: unknown }).requirement ?? null,
    ...(intent.endDate && { endDate: intent.endDate }),
    plannedMin: plan.tasks.reduce((sum, task) => sum + taskMinutes(task), 0),
  });
  // Each task is copied before the goal's and step's ids are added, so the reading's own plan
  // stays unchanged.
  return plan.tasks.map(
    (task) => ({ ...task, goalId: goal.id, milestoneId: step.id, bucket: 'now' }) as unknown as TaskRecord,
  );
}

/** Work that the engine has no plan for. */
function ownTask(goal: GoalRecord, step: MilestoneRecord, { what, hours }: Given): TaskRecord {
  const minutes = Math.max(SITTING_MIN, hours * 60);
  // 3 hours are 180 minutes, or 3.6 sittings, so 4 are laid out while the estimate stays at 180.
  // 500 hours would be 600 sittings and are held at 60.
  const sittings = Math.min(SITTINGS_MOST, Math.max(1, Math.round(minutes / SITTING_MIN)));
  return {
    id: uid(),
    name: what,
    cat: 'Work',
    priority: 2,
    status: 'queued',
    bucket: 'now',
    len: SITTING_MIN,
    sessionsLeft: sittings,
    sessionsTotal: sittings,
    estMode: 'hours',
    estMin: minutes,
    estSessions: sittings,
    origMin: minutes,
    goalId: goal.id,
    milestoneId: step.id,
    created: Date.now(),
  };
}

function tgMakeCheck(goal: GoalRecord, step: MilestoneRecord, who: string): TaskRecord {
  // The cast holds because read() lets no row through without a valid day. The check is fixed to
  // that day and snoozed until then; one that is due today isn't snoozed at all.
  const due = step.due as string;
  return {
    id: uid(),
    name: t('v2.teamGoal.checkWhether', { who, what: midSentence(step.name ?? '') }),
    cat: 'Admin',
    priority: 2,
    status: 'queued',
    bucket: 'now',
    len: TG_CHECK_MIN,
    origMin: TG_CHECK_MIN,
    sessionsLeft: 1,
    goalId: goal.id,
    milestoneId: step.id,
    checkin: true,
    ...(step.owner && { memberId: step.owner }),
    planWith: who,
    pinned: true,
    fixed: true,
    day: due,
    snoozeUntil: due > todayStr() ? due : null,
    created: Date.now(),
  };
}

/** Hours a week: what the engine says that the own parts cost, else what they take until the last of them is due. */
function weeklyHours(given: readonly Given[], readings: ReadonlyMap<Given, Reading | null>): number {
  const own = given.filter(({ mine }) => mine);
  const cost = own.reduce((sum, row) => sum + (readings.get(row)?.weekly ?? 0), 0);
  const minutes = own.reduce((sum, { hours }) => sum + hours * 60, 0);
  // Never less than one week, so that work due tomorrow isn't multiplied up. The last own row is
  // also the latest, because the rows come sorted.
  const weeks = Math.max(1, dayDiffStr(todayStr(), own.at(-1)?.due ?? todayStr()) / 7);
  // Rounds to half hours and stays between 0.5 and 40. Without a cost from the engine, 6 hours due
  // in 14 days are 360 minutes over 2 weeks, so 180 a week, which gives 3.
  return Math.min(40, Math.max(0.5, Math.round((cost || minutes / weeks) / 30) / 2));
}

/**
 * Puts goal and tasks together without touching the shared state; tgCreate adds them.
 */
function build(title: string, given: readonly Given[], readings: ReadonlyMap<Given, Reading | null>) {
  const members: { id: string; name: string }[] = [];
  const memberOf = (who: string): string => {
    // Upper and lower case don't matter: "Bo" and "bo" become one member, under the spelling that
    // came first.
    const same = members.find((member) => member.name.toLowerCase() === who.toLowerCase());
    if (same) return same.id;
    const id = uid();
    members.push({ id, name: who });
    return id;
  };
  const goal: GoalRecord = {
    id: uid(),
    name: title,
    why: '',
    status: 'active',
    team: true,
    members,
    created: Date.now(),
    at: Date.now(),
    targetDate: given.at(-1)?.due ?? null,
    milestones: [],
  };
  const tasks: TaskRecord[] = [];
  for (const row of given) {
    const { mine, who, what, due, hours } = row;
    // A step without an owner is one's own; other code tells the two apart by that. What others
    // owe starts as a pending checkpoint with no minutes, so it adds nothing to the planned work.
    const step: MilestoneRecord = {
      id: uid(),
      name: what,
      due,
      owner: mine ? null : memberOf(who),
      kind: mine ? 'task' : 'checkpoint',
      status: mine ? 'open' : 'pending',
      plannedMin: mine ? hours * 60 : 0,
      delivered: null,
      done: false,
      paid: false,
    };
    goal.milestones.push(step);
    const reading = readings.get(row);
    if (!mine) tasks.push(tgMakeCheck(goal, step, who));
    else if (reading) tasks.push(...planMyRow(goal, step, reading));
    else tasks.push(ownTask(goal, step, row));
  }
  goal.hoursPerWeek = weeklyHours(given, readings);
  // Has to come after the loop, since planMyRow may have replaced a step's minutes. The pot is
  // worked out from this sum.
  goal.origPlanned = goal.milestones.reduce((sum, { plannedMin = 0 }) => sum + plannedMin, 0);
  goal.pot = potFor(goal.origPlanned);
  return { goal, tasks };
}

/**
 * Changes the button directly as well as the flag, so the sheet needs no repaint and a field keeps
 * its caret.
 */
function rest(on: boolean): void {
  working = on;
  const button = document.getElementById('tggo') as HTMLButtonElement | null;
  if (!button) return;
  button.disabled = on;
  button.textContent = t(on ? 'common.working' : 'buttons.createIt');
}

/** The engine is asked first. Then goal and work are there in one step, or not at all. */
export async function tgCreate(): Promise<void> {
  // The element is kept so that it can be compared after the wait.
  const sheet = openPanel('tg');
  if (working || !sheet || !guard()) return;
  const title = name.trim().slice(0, WHAT_MAX);
  const given = title ? read() : t('v2.teamGoal.sayWhatFirst');
  tgSay(typeof given === 'string' ? given : '');
  // Goes through the title and every commitment, even when a message about missing details has
  // just been shown. If helpInstead answers true for one of them, nothing is created.
  for (const box of sheet.querySelectorAll<HTMLInputElement>('#tgname, [id^="tgw"]'))
    if (helpInstead(box)) return;
  if (typeof given === 'string') return;
  rest(true);
  const readings = new Map<Given, Reading | null>();
  // Asks for one's own rows one after the other. The others' rows get no entry, and build()
  // doesn't need one for them.
  for (const row of given) if (row.mine) readings.set(row, await readMyRow(row));
  const stays = openPanel('tg') === sheet;
  // Comes before the check below, so the button is free again even when nothing is created.
  rest(false);
  // Whoever closed it meanwhile has changed their mind.
  if (!stays || !guard()) return;
  const { goal, tasks } = build(title, given, readings);
  // There is no wait between here and save(), so no other handler can see the goal without its
  // tasks. Both have to be in the state before the next two calls, as syncMilestones gets only the
  // goal's id.
  S.goals.push(goal);
  S.tasks.push(...tasks);
  quietly(() => spreadGoalSessions(goal));
  quietly(() => syncMilestones(goal.id));
  // Comes after spreading and syncing, so that what those two change is stored too.
  save();
  closeOverlay('tg');
  render();
  const theirs = given.filter(({ mine }) => !mine).length;
  toast(
    theirs > 1
      ? t('v2.team.setUpMany', { commitments: plural('v2.unit.commitments', theirs) })
      : t(theirs ? 'v2.team.setUpOne' : 'success.teamPartInPlan'),
  );
  // Counts persons, not commitments: two rows for the same name are one member but two of
  // "theirs".
  const people = goal.members?.length ?? 0;
  quietly(() => board.track?.('team_goal_set', { people, mine: given.length - theirs, theirs }));
}
