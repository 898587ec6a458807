// When a task happens, and why it is the one offered: facts first, words only where they are drawn.

import { hoursLeft, nowMin } from '../base/clock.ts';
import { dayAt, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { courseGap, courseIntel } from '../day/courses.ts';
import { anchorLabel, anchorNow } from '../day/cues.ts';
import { classesOnDay, keptFree } from '../day/timetable.ts';
import { dueHour, isAppointment, lastHour, timedMin } from './measures.ts';
import { taskBlocked, wbReason } from './queue.ts';
import { timedState } from './timed.ts';

/** `near`: at most two days away. */
export interface WhenWord {
  txt: string;
  near: boolean;
  /** It names the day the work is planned for, not a deadline. */
  scheduled: boolean;
  today: boolean;
}

/** A day in words: its weekday within six days, else day and month. */
export function dayWord(day: Day): string {
  if (!validDay(day)) return '';
  const n = dayDiffStr(todayStr(), day);
  if (n <= 0) return t('v2.ch.today');
  if (n === 1) return t('v2.ch.tomorrow');
  const at = dayAt(day, 12);
  return at.toLocaleDateString(uiLocale(), n <= 6 ? { weekday: 'long' } : { day: 'numeric', month: 'short' });
}

export function fmtDue(day: Day | null | undefined): Omit<WhenWord, 'scheduled'> | null {
  if (!validDay(day)) return null;
  const days = dayDiffStr(todayStr(), day);
  // While days are placed, work past its deadline has rolled onto today, and a passed date helps nobody.
  if (days < 0) {
    return scheduleOn()
      ? null
      : { txt: t('v2.redesign.due.was', { count: -days }), near: true, today: false };
  }
  if (days === 0) return { txt: t('v2.redesign.due.today'), near: true, today: true };
  if (days === 1) return { txt: t('v2.redesign.due.tomorrow'), near: true, today: false };
  return { txt: plural('v2.redesign.due.in', days), near: days <= 2, today: false };
}

export function whenWord(task: TaskRecord | null | undefined): WhenWord | null {
  if (!task) return null;
  const today = todayStr();
  const linked = task.goalId || task.chId ? today : null;
  const day = task.snoozeUntil || linked;
  if (!validDay(day)) {
    const due = fmtDue(task.deadline);
    return due && { ...due, scheduled: false };
  }
  const n = dayDiffStr(today, day);
  const txt = n <= 0 ? t('v2.when.today') : n === 1 ? t('v2.when.tomorrow') : dayWord(day);
  return { txt, near: n <= 2, scheduled: true, today: n <= 0 };
}

/** A hard cutoff in words. */
export function fmtWindow(task: TaskRecord | null | undefined): { txt: string; urgent: boolean } | null {
  const left = hoursLeft(task?.dueAt);
  if (!task?.dueAt || left === null) return null;
  // What was agreed with others is due when it begins, and isn't missed while it goes on.
  if (left <= 0 && task.planId && left * 60 + (task.len ?? 0) > 0) return null;
  // It has another hour ahead.
  if (left <= 0 && !isAppointment(task) && !lastHour(task)) return null;
  if (left <= 0) return { txt: t('v2.window.closed'), urgent: false };
  if (left < 1)
    return { txt: t('v2.window.minLeft', { count: Math.max(1, Math.round(left * 60)) }), urgent: true };
  const urgent = left < 14;
  if (urgent && dueHour(task)?.day === todayStr())
    return { txt: t('v2.window.hoursLeftToday', { count: Math.round(left) }), urgent: true };
  const at = new Date(task.dueAt.replace(' ', 'T'));
  const day = at.toLocaleDateString(uiLocale(), { weekday: 'short' });
  const time = at.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' });
  return { txt: t('v2.window.by', { day, time }), urgent };
}

export const courseToday = (task: TaskRecord | null | undefined): boolean =>
  !!task?.course && classesOnDay(todayStr()).some((e) => e.name === task.course && !keptFree(e));

/** Work tied to a class rather than a deadline. */
export function courseReason(task: TaskRecord | null | undefined): string | null {
  const course = task?.course;
  if (!course) return null;
  if (courseToday(task)) return t('v2.why.courseToday', { course });
  const count = courseGap(course);
  if (count !== null) return t('v2.why.courseGap', { count, course });
  const missed = courseIntel().find((line) => line.course === course)?.lastAttendance === 'missed';
  return missed ? t('v2.why.courseMissed', { course }) : null;
}

/** Why this task, in a few words. Never empty. */
export function whyNow(task: TaskRecord): string {
  const timed = timedState(task);
  if (timed === 'due') return t('v2.why.happening');
  if (timed === 'upcoming') return t('v2.why.at', { time: String(task.at) });
  const cutoff = fmtWindow(task);
  if (cutoff?.urgent) return cutoff.txt;
  const course = courseReason(task);
  if (course) return course;
  if (task.anchor && task.anchor === anchorNow()) return t('v2.cue.block', { cue: anchorLabel(task.anchor) });
  const when = whenWord(task);
  if (when?.scheduled && when.today) return t('v2.why.plannedToday');
  if (when?.near) return when.txt;
  if (task.priority === 3) return t('v2.why.top');
  return t('v2.why.next');
}

/** Up to three reasons, each a short sentence. Only facts: nothing missed and nothing late is a reason. */
export function whyThis(task: TaskRecord): string[] {
  const fits = wbReason(task);
  const out = fits ? [fits] : [];
  const timed = timedState(task);
  const begun = timed === 'due' && nowMin() >= (timedMin(task) ?? 0);
  if (begun) out.push(t('v2.redesign.why.happening'));
  else if (timed === 'due' || timed === 'upcoming')
    out.push(t('v2.redesign.why.at', { time: String(task.at) }));
  const cutoff = fmtWindow(task);
  if (cutoff?.urgent) out.push(t('v2.redesign.why.cutoff', { when: cutoff.txt }));
  const days = validDay(task.deadline) ? dayDiffStr(todayStr(), task.deadline) : -1;
  if (days >= 0) out.push(t('v2.redesign.why.deadline', { when: inDays(days) }));
  if (task.anchor && task.anchor === anchorNow()) {
    out.push(t('v2.redesign.why.cue', { cue: anchorLabel(task.anchor) }));
  }
  const gap = courseGap(task.course);
  if (courseToday(task)) out.push(t('v2.redesign.why.course', { course: task.course as string }));
  else if (gap !== null)
    out.push(t('v2.redesign.why.courseGap', { course: task.course as string, when: inDays(-gap) }));
  if (task.priority === 3) out.push(t('v2.redesign.why.top'));
  if (!out.length) out.push(t('v2.redesign.why.next'));
  return out.slice(0, 3);
}

/** "today", "tomorrow", "in 3 days", as the reader's language says it. */
export function inDays(days: number): string {
  try {
    return new Intl.RelativeTimeFormat(uiLocale(), { numeric: 'auto' }).format(days, 'day');
  } catch {
    return String(days);
  }
}

/** What a waiting task waits for. */
export function blockedNote(task: TaskRecord): string {
  const b = taskBlocked(task);
  if (!b) return '';
  if (b.code === 'checkpoint' && b.person)
    return t('v2.blocked.waitingPerson', { who: b.person, what: b.label });
  return t('v2.blocked.waiting', { what: b.label || t('v2.blocked.something') });
}
