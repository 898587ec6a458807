// One notice a day, at an hour the person chose: what today still holds, and what to begin with.

import { goalNews } from '../../lib/goal-news.ts';
import { nowMin } from '../base/clock.ts';
import { dayAt, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { labelled, nameList, plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { placeMinutes } from '../tasks/measures.ts';
import { nextTask, queued } from '../tasks/queue.ts';
import type { Moment } from './due.ts';
import { inView } from './show.ts';

/** Later in the day it is no plan any more. */
const WORTH_MS = 2 * 3_600_000;
const NAMES = 2;

/** A step that is to be finished today, or a goal that won't be: with the ways out, which stand on Plan. */
function goalLine(): string {
  const today = todayStr();
  const daysTo = (day: unknown) => (validDay(day) ? dayDiffStr(today, day) : null);
  const news = goalNews(S.goals, S.tasks, placeMinutes, daysTo, 1 - nowMin() / 1440, Date.now());
  if (!news) return '';
  const { name, days, count, minutes } = news;
  const time = fmtHm(minutes);
  return days === undefined
    ? plural('v2.notify.goalToday', count, { step: name, time })
    : labelled(name, plural('v2.notify.goalDue', days, { time }));
}

function dayLine(): string {
  const left = queued();
  const time = fmtHm(left.reduce((sum, task) => sum + placeMinutes(task), 0));
  const due = left.filter((task) => task.deadline === todayStr()).slice(0, NAMES);
  const next = nextTask();
  return [
    plural('v2.push.dayLeft', left.length, { time }),
    due.length && t('v2.push.dayDue', { names: nameList(due.map((task) => task.name)) }),
    next && t('v2.push.dayNext', { name: next.name }),
    goalLine(),
  ]
    .filter(Boolean)
    .join(' ');
}

export function dayMoments(): Moment[] {
  if (!S.nudge.on || !queued().length) return [];
  const at = dayAt(todayStr(), S.nudge.hour).getTime();
  return [
    {
      key: 'day',
      at,
      until: at + WORTH_MS,
      title: t('notifications.yourPlanForTheDay'),
      body: dayLine,
      tag: 'tolvek-day',
      // Who looks at Tolvek sees it there.
      due: () => !inView() && queued().length > 0,
    },
  ];
}
