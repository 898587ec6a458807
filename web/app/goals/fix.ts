// A goal that won't land has two remedies, and only the person can choose: a later day, or more hours a week. The
// number is worked out already.

import { USUAL_HOURS } from '../../lib/goal-news.ts';
import { board } from '../base/board.ts';
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm, hoursText } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { plural, type TextKey, t } from '../base/words.ts';
import { miles } from '../core/milestones.ts';
import type { Day } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { capacityState } from '../day/week-capacity.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { dayWord } from '../tasks/when.ts';
import { goalBehind, goalPace } from './pace.ts';
import { goalById } from './remove.ts';
import { spreadGoalSessions } from './spread.ts';
import { tgMine } from './team.ts';

/** Days from one to the other; null when there was none. */
const p2days = (from: unknown, to: Day): number | null => (validDay(from) ? dayDiffStr(from, to) : null);

const closeGoalFix = (): void => closeOverlay('gfix');

/**
 * Both cards and both sheets end here once the goal has its new day or hours. The sittings are
 * laid out again before save(), so what is stored already has the new days, and the page is drawn
 * after that.
 */
function changed(goal: GoalRecord, message: string): void {
  // The stamp goes up even when the clock stands behind the last one: with `at` 1000 and present()
  // 900 it becomes 1001, so the change still counts as the newer.
  goal.at = Math.max(present(), (goal.at ?? 0) + 1);
  quietly(() => spreadGoalSessions(goal));
  save();
  closeGoalFix();
  render();
  toast(message);
}

/** One block for each goal that is behind, with both ways out. */
export function goalBehindHTML(): Markup {
  // Keeps each result beside its goal, so the pace is worked out once for both the choice of goals
  // and their text.
  const all = S.goals.flatMap((goal) => {
    const behind = goalBehind(goal);
    return behind ? [{ goal, behind }] : [];
  });
  // A goal whose day has gone gets the later day as its one way out. `more` is then false, and the
  // note about choosing between two goes with the button.
  return html`${all.map(({ goal, behind }) => {
    const line = behind.past
      ? t('v2.goals.pastLeft', { time: fmtHm(behind.minsLeft) })
      : t('v2.goals.ratePace', { need: hoursText(behind.needPerWeek), agreed: hoursText(behind.agreed) });
    const more =
      !behind.past &&
      html`<button type="button" class="btn btn--tertiary" ${press('goalMoreHours', goal.id)}>${esc(t('buttons.doMoreEachWeek'))}</button>`;
    return html`<div class="notice"><p><b>${esc(goal.name)}</b></p><p>${esc(line)}</p><div class="acts"><button type="button" class="btn btn--tertiary" ${press('goalExtend', goal.id)}>${esc(t('buttons.giveItLonger'))}</button>${more}</div>${more && html`<p class="fnote">${esc(t('help.behindGoalChoice'))}</p>`}</div>`;
  })}`;
}

/**
 * The button hands over just an id, so the pace is worked out afresh, and a press on an outdated
 * card does nothing once the goal is gone or back on pace.
 */
export function goalExtend(id: string): void {
  const goal = goalById(id);
  const behind = goal && goalBehind(goal);
  if (!goal || !behind || !guard()) return;
  // Minutes a day from hours a week: 5 hours give 300 / 7, about 43. The floor of 15 keeps a tiny
  // commitment from pushing the day out very far, as half an hour a week would give little more
  // than 4. Zero or missing hours count as the usual ones.
  const perDay = Math.max(15, ((goal.hoursPerWeek || USUAL_HOURS) * 60) / 7);
  // Counted from today and not from the old target, which may have gone by. 500 minutes at about
  // 43 a day are 11.7, so 12 days; the least is tomorrow.
  const day = addDayStr(todayStr(), Math.max(1, Math.ceil(behind.minsLeft / perDay)));
  goal.targetDate = day;
  // When others deliver is theirs to say.
  const last = tgMine(goal).at(-1);
  // Days are compared as text, which works because the year comes first and the day last. The due
  // day is filled in or moved later; one that is already later stays.
  if (last && (!last.due || last.due < day)) last.due = day;
  changed(goal, t('success.goalExtended', { date: dayWord(day) }));
}

/**
 * A function and not a stored value, because both callers ask after they have changed the hours.
 */
const over = (): boolean => capacityState().over;

/**
 * Refuses a goal whose day has gone, just as its card leaves out this button.
 */
export function goalMoreHours(id: string): void {
  const goal = goalById(id);
  const behind = goal && goalBehind(goal);
  if (!goal || !behind || behind.past || !guard()) return;
  // Whole hours, rounded up so that the need is met, with 40 as the ceiling: 4.2 becomes 5, and
  // 46.5 becomes 40.
  goal.hoursPerWeek = Math.min(40, Math.ceil(behind.needPerWeek));
  // Asked once the new hours are on the goal. The leading space belongs to the warning, so a
  // message without one has no gap at its end.
  const warning = over() ? ` ${t('v2.goal.moreThanManaging')}` : '';
  changed(
    goal,
    plural('success.goalHoursIncreased', goal.hoursPerWeek, { hours: goal.hoursPerWeek, warning }),
  );
}

/**
 * Both sheets share the id `gfix`, which is what closeGoalFix closes. `body` is a function called
 * while the sheet is drawn, so it shows the goal as it is at that moment.
 */
const sheet = (goal: GoalRecord, title: TextKey, body: () => Markup): void =>
  mountSheet(
    'gfix',
    () => html`<section class="sheet ask" id="gfixsheet" aria-labelledby="gfixt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="gfixt">${esc(t(title))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.leaveIt'))}" ${press('closeOverlay', 'gfix')}>${icon('x')}</button></div>
    <p class="fnote">${esc(goal.name)}</p>${body()}</section>`,
  );

/**
 * Opens the sheet and leaves the goal as it is; the change is made by applyExtend, which reads the
 * day back from the field `gfixday`.
 */
export function extendGoal(id: string): void {
  const goal = goalById(id);
  const pace = goal && goalPace(goal);
  if (!goal || !pace || !guard()) return;
  const hours = () => hoursText(goal.hoursPerWeek || USUAL_HOURS);
  // The day that is suggested. With 10 days needed on 20 October it is the 30th; when the need
  // comes to 0 it is two weeks ahead.
  const day = addDayStr(todayStr(), pace.needDays || 14);
  sheet(
    goal,
    'buttons.moveTheDeadline',
    () => html`<p>${esc(`${plural('v2.goalFix.leftDays', pace.days, { work: fmtHm(pace.leftMin) })} ${plural('v2.goalFix.needDays', pace.needDays, { hours: hours() })}`)}</p>
    <div class="field"><label for="gfixday">${esc(t('v2.goals.day'))}</label><input class="input" type="date" id="gfixday" min="${esc(todayStr())}" value="${esc(day)}"></div>
    <button type="button" class="btn btn--primary btn--full" ${press('applyExtend', goal.id)}>${esc(t('buttons.moveIt'))}</button>`,
  );
}

/** The steps keep their places in the new run. */
function moveSteps(goal: GoalRecord, from: Day, to: Day): void {
  const today = todayStr();
  // How much longer the new run is than the old, both counted from today. From 10 days to 20 it is
  // 2. Each side is at least 1, so an old target of today or earlier can't divide by zero or turn
  // the sign.
  const by = Math.max(1, dayDiffStr(today, to)) / Math.max(1, dayDiffStr(today, from));
  for (const step of miles(goal)) {
    if (!validDay(step.due)) continue;
    // With a factor of 2, a step due in 5 days moves to 10. One that is overdue counts as 0 days
    // away and lands on today.
    step.due = addDayStr(today, Math.round(Math.max(0, dayDiffStr(today, step.due)) * by));
  }
}

/**
 * The day must be read before changed() closes the sheet that holds the field. Without a valid day
 * the goal stays untouched and the sheet stays open.
 */
export function applyExtend(id: string): void {
  const goal = goalById(id);
  const day = (document.getElementById('gfixday') as HTMLInputElement | null)?.value;
  if (!goal) return;
  if (!validDay(day)) {
    toast(t('errors.pickDate'));
    return;
  }
  // Kept before it is overwritten: the steps are moved in proportion to the old run, and the event
  // reports the difference. This has to happen before changed(), which lays the sittings out by
  // the days the steps are due.
  const was = goal.targetDate;
  goal.targetDate = day;
  if (validDay(was)) moveSteps(goal, was, day);
  board.track?.('goal_extended', { days: p2days(was, day) });
  changed(goal, t('success.milestoneRescheduled', { date: dayWord(day) }));
}

export function raiseGoalHours(id: string): void {
  const goal = goalById(id);
  const pace = goal && goalPace(goal);
  if (!goal || !pace || !guard()) return;
  const now = goal.hoursPerWeek || USUAL_HOURS;
  const need = pace.needHours ?? 0;
  // With 5 agreed and 8 needed the chips are 6, 8 and 9. With 6 needed the Set drops the double
  // and leaves 6 and 7. A need of 0 adds nothing, and what is above 40 goes, since applyHours
  // stops there too.
  const choices = [...new Set([now + 1, need, need && need + 1])].filter((hours) => hours > 0 && hours <= 40);
  const week = (hours: number) => t('v2.goalFix.perWeek', { hours: hoursText(hours) });
  sheet(
    goal,
    'buttons.putInMoreHours',
    () => html`<p>${esc(`${t('v2.goalFix.committed', { perWeek: week(now) })} ${plural('v2.goalFix.leftNeeds', pace.days, { work: fmtHm(pace.leftMin), perWeek: week(need) })}`)}</p>
    <div class="chips goalhours">${choices.map((hours) => html`<button type="button" class="chip" ${press('applyHours', goal.id, hours)}>${esc(week(hours))}</button>`)}</div>
    <p class="fnote">${esc(t('help.commitmentChecked'))}</p>`,
  );
}

export function applyHours(id: string, hours: number): void {
  const goal = goalById(id);
  if (!goal) return;
  // Zero, a negative number or NaN is no choice and falls back to what is agreed. The result is
  // then held between half an hour and 40.
  const wanted = hours > 0 ? hours : (goal.hoursPerWeek ?? USUAL_HOURS);
  goal.hoursPerWeek = Math.min(40, Math.max(0.5, wanted));
  board.track?.('goal_hours_raised', { to: goal.hoursPerWeek });
  changed(goal, t(over() ? 'v2.goal.setOver' : 'v2.goal.setWeek', { hours: hoursText(goal.hoursPerWeek) }));
}
