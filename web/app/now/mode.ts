// The screen matches the week: one thing in an exam run, room to think on a quiet day.
import { addDayStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import { isExam } from '../core/exams.ts';
import type { TaskRecord } from '../core/task.ts';
import { wbAsk } from '../core/wellbeing.ts';
import { workDay } from '../day/day-window.ts';
import { doesEnough } from '../day/energy.ts';
import { classMinutesOn } from '../day/timetable.ts';
import { minutesOn } from '../tasks/days.ts';
import { cognitiveLoad } from '../tasks/load.ts';
import { overfull } from '../tasks/overfull.ts';
import { nextTask, workOn } from '../tasks/queue.ts';
import { nearestDeadline, owedWithin } from '../tasks/readiness.ts';

type UiMode = 'exam' | 'heavy' | 'open' | 'normal';

/** A deadline this near, with this much still owed, quietens everything else. */
const EXAM_DAYS = 3;
const EXAM_MIN = 120;
/** A week without a deadline is no quiet one when there is much to prepare for the next. */
const AHEAD_DAYS = 28;

/** A week with so much that has its hours is no quiet one either, whatever there is to do beside it. */
const FIXED_MIN = 20 * 60;

/** What was meant for today and is still there, whether the day has room for it or not. */
const leftOfToday = (): number => workOn().reduce((sum, task) => sum + minutesOn(task), 0);

const fixedAhead = (): number =>
  Array.from({ length: 7 }, (_, i) => classMinutesOn(addDayStr(todayStr(), i))).reduce((a, b) => a + b);

/** The exam itself, once it is what comes next. */
const examNow = (): TaskRecord | null => {
  const next = nextTask();
  return next && isExam(next) ? next : null;
};

export const uiMode = oncePerPaint((): UiMode => {
  if (examNow()) return 'exam';
  const due = nearestDeadline();
  if (due && due.daysLeft <= EXAM_DAYS && due.owed >= EXAM_MIN) return 'exam';
  const { load, band, tasks } = cognitiveLoad();
  if (!tasks || load < 25) return 'open';
  return band === 'over' ? 'heavy' : 'normal';
});

/** Somebody wants the full day as it is. */
export const leftFull = (): boolean => wbAsk().over === todayStr();

function said(mode: UiMode): string {
  // Nobody is told on a day off how full it is, or what it would be good for.
  if (mode !== 'exam' && !workDay(todayStr())) return '';
  // Until it was answered, a card above asks about the day.
  if (mode === 'heavy') return leftFull() ? t('messages.heavyDay') : '';
  // A light day can stand in a week that has much to hand in, and an evening behind a day on which nothing was possible.
  if (mode === 'open') {
    const roomForMore =
      !doesEnough() &&
      !overfull() &&
      leftOfToday() < EXAM_MIN &&
      owedWithin(AHEAD_DAYS) < EXAM_MIN &&
      fixedAhead() < FIXED_MIN;
    return roomForMore ? t('messages.quietWeek') : '';
  }
  const exam = examNow();
  if (exam) return t('v2.now.examToday', { name: exam.name });
  const due = mode === 'exam' ? nearestDeadline() : null;
  const shown = nextTask();
  // Nobody is in an exam run for an essay, and something else can matter more just now: the sentence would name what
  // isn't on the screen.
  return due?.exam && shown && due.group.includes(shown) ? t('v2.now.examUntilDone', { name: due.name }) : '';
}

export function modeNote(): Markup {
  const mode = uiMode();
  const text = said(mode);
  const cls = mode === 'heavy' ? NONE : (` ${mode}` as Markup);
  return text ? html`<p class="mode-hint${cls}">${esc(text)}</p>` : NONE;
}
