// What the page says of a day by itself, at the hour a person chose: what it still holds, and what a goal needs.
import { goalNews } from '../../lib/goal-news.ts';
import { nowMin } from '../base/clock.ts';
import { dayAt, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { nameList, plural, t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { placeMinutes } from '../tasks/measures.ts';
import { nextTask, queued } from '../tasks/queue.ts';
import type { Moment } from './lay.ts';
import { canNotify, localNote } from './show.ts';
import { pushPlanOn } from './subscribe.ts';

const NAMES = 2;

const hourToday = (): Instant => dayAt(todayStr(), S.nudge.hour).getTime();

function dayLine(): string {
  const left = queued();
  const time = fmtHm(left.reduce((sum, task) => sum + placeMinutes(task), 0));
  const due = left.filter((task) => task.deadline === todayStr()).slice(0, NAMES);
  const next = nextTask();
  return [
    plural('v2.push.dayLeft', left.length, { time }),
    due.length && t('v2.push.dayDue', { names: nameList(due.map((task) => task.name)) }),
    next && t('v2.push.dayNext', { name: next.name }),
  ]
    .filter(Boolean)
    .join(' ');
}

/** Where the server reaches this browser, the notice is the server's. */
export function dayMoments(): Moment[] {
  if (!S.nudge.on || pushPlanOn() || !queued().length) return [];
  const title = t('notifications.yourPlanForTheDay');
  return [{ at: hourToday(), title, body: dayLine(), tag: 'tolvek-day' }];
}

/* A goal */

function goalNudgeLine(): { title: string; body: string } | null {
  const today = todayStr();
  const daysTo = (day: unknown) => (validDay(day) ? dayDiffStr(today, day) : null);
  const news = goalNews(S.goals, S.tasks, placeMinutes, daysTo, 1 - nowMin() / 1440);
  if (!news) return null;
  const { goal: title, step, days, count, minutes } = news;
  const body = step
    ? plural('v2.notify.goalToday', count, { step, time: fmtHm(count * (S.prefLen || 50)) })
    : plural('v2.notify.goalDue', days, { time: fmtHm(minutes) });
  return { title, body };
}

/** Laid for today's hour; 0 while nothing is. */
let goalAt: Instant = 0;

/** A reminded routine's moment has come: what a goal needs is told at the chosen hour, once a day. */
export function scheduleGoalNudge(now: Instant): void {
  const at = hourToday();
  if (at > now && canNotify() && S.flags.goalNudgeDay !== todayStr() && goalNudgeLine()) goalAt = at;
}

export function goalNudge(now: Instant): void {
  if (!goalAt || now < goalAt) return;
  goalAt = 0;
  const line = S.flags.goalNudgeDay !== todayStr() && goalNudgeLine();
  if (!line) return;
  S.flags.goalNudgeDay = todayStr();
  save({ edit: false });
  localNote(line.title, line.body, 'tolvek-goal');
}
