// The screen matches the week: one thing in an exam run, room to think on a quiet day.
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import { workDay } from '../day/day-window.ts';
import { cognitiveLoad } from '../tasks/load.ts';
import { nearestDeadline } from '../tasks/readiness.ts';

type UiMode = 'exam' | 'heavy' | 'open' | 'normal';

/** A deadline this near, with this much still owed, quietens everything else. */
const EXAM_DAYS = 3;
const EXAM_MIN = 120;
const HEAVY = 85;
const OPEN = 25;

export const uiMode = oncePerPaint((): UiMode => {
  const due = nearestDeadline();
  if (due && due.daysLeft <= EXAM_DAYS && due.owed >= EXAM_MIN) return 'exam';
  if (!workDay(todayStr())) return 'normal';
  const { load, tasks } = cognitiveLoad();
  if (tasks && load >= HEAVY) return 'heavy';
  return !tasks || load < OPEN ? 'open' : 'normal';
});

function said(mode: UiMode): string {
  if (mode === 'heavy') return t('messages.heavyDay');
  if (mode === 'open') return t('messages.quietWeek');
  const due = mode === 'exam' && nearestDeadline();
  return due ? t(due.daysLeft ? 'v2.now.examUntilDone' : 'v2.now.examToday', { name: due.name }) : '';
}

export function modeNote(): Markup {
  const mode = uiMode();
  const text = said(mode);
  const cls = mode === 'heavy' ? NONE : (` ${mode}` as Markup);
  return text ? html`<p class="mode-hint${cls}">${esc(text)}</p>` : NONE;
}
