// The screen matches the week: one thing in an exam run, room to think on a quiet day.
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import { workDay } from '../day/day-window.ts';
import { cognitiveLoad } from '../tasks/load.ts';
import { overfull } from '../tasks/overfull.ts';
import { nextTask } from '../tasks/queue.ts';
import { nearestDeadline, owedWithin } from '../tasks/readiness.ts';

type UiMode = 'exam' | 'heavy' | 'open' | 'normal';

/** A deadline this near, with this much still owed, quietens everything else. */
const EXAM_DAYS = 3;
const EXAM_MIN = 120;
/** A week without a deadline is no quiet one when there is much to prepare for the next. */
const AHEAD_DAYS = 28;

export const uiMode = oncePerPaint((): UiMode => {
  const due = nearestDeadline();
  if (due && due.daysLeft <= EXAM_DAYS && due.owed >= EXAM_MIN) return 'exam';
  const { load, band, tasks } = cognitiveLoad();
  if (!tasks || load < 25) return 'open';
  return band === 'over' ? 'heavy' : 'normal';
});

function said(mode: UiMode): string {
  // Nobody is told on a day off how full it is, or what it would be good for.
  if (mode !== 'exam' && !workDay(todayStr())) return '';
  if (mode === 'heavy') return t('messages.heavyDay');
  // A light day can stand in a week that has much to hand in.
  if (mode === 'open') return overfull() || owedWithin(AHEAD_DAYS) >= EXAM_MIN ? '' : t('messages.quietWeek');
  const due = mode === 'exam' && nearestDeadline();
  const shown = nextTask();
  // Something else can matter more just now: then the sentence would name what isn't on the screen.
  if (!due || !shown || !due.group.includes(shown)) return '';
  return t(due.daysLeft ? 'v2.now.examUntilDone' : 'v2.now.examToday', { name: due.name });
}

export function modeNote(): Markup {
  const mode = uiMode();
  const text = said(mode);
  const cls = mode === 'heavy' ? NONE : (` ${mode}` as Markup);
  return text ? html`<p class="mode-hint${cls}">${esc(text)}</p>` : NONE;
}
