// A goal worked out by the language model: asked for with what somebody's weeks hold already, and built in one step once the
// answer is there.
import type { Answer } from '../../../server/model/answers.ts';
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { capacityState } from '../day/week-capacity.ts';
import { render } from '../frame/render.ts';
import { commitIntent, planNotes } from '../tell/commit.ts';
import { readIntent, takeIntent } from '../tell/intent.ts';
import { planUndo, snapshotPlan } from '../tell/snapshot.ts';
import { keepBack, offerBack } from '../tell/take-back.ts';
import { buildGoal } from './build.ts';

type GoalAnswer = Answer<'goal'>;

/** What the model is told beside the sentence. */
function goalContext() {
  const { cap, used } = capacityState();
  return {
    today: todayStr(),
    place: S.place || '',
    active: S.goals
      .filter(({ status }) => status === 'active')
      .map(({ name, hoursPerWeek, targetDate }) => ({ name, hoursPerWeek, targetDate: targetDate ?? null })),
    capHours: Math.round(cap / 60),
    usedHours: Math.round(used / 60),
    manual: S.capacityMode === 'manual',
  };
}

export const requestGoal = (text: string): Promise<GoalAnswer & { crisis?: true }> =>
  api('/api/ai/goal', { method: 'POST', body: { text, context: goalContext() } });

/**
 * "Project plan ready by 13 November" names no work that anybody does. Without a model it is a goal all the same. Gives what
 * there is to say.
 */
export async function goalAsSaid(text: string): Promise<string> {
  const { intent } = await readIntent(text).then((read) => (read.crisis ? { intent: null } : read));
  if (!intent?.title) return '';
  const before = snapshotPlan();
  const planned = await commitIntent({ ...intent, kind: 'outcome' });
  if (!planned) return '';
  offerBack(keepBack(planUndo(before)));
  board.track?.('goal_set', { kind: 'outcome', tasks: planned.tasks.length });
  return [
    t('v2.goal.startedWith', { things: plural('v2.unit.things', planned.tasks.length) }),
    planNotes(planned),
  ]
    .filter(Boolean)
    .join(' ');
}

/** Builds the answer into the account, and gives what there is to say. Nothing when it names no goal. */
export function applyGoal(answer: GoalAnswer): string | null {
  const said = takeIntent();
  if (!answer.goal?.name) return null;
  const before = snapshotPlan();
  const { goal, added } = buildGoal(answer, said && { ...said });
  save();
  offerBack(keepBack(planUndo(before)));
  const { length: milestones } = goal.milestones;
  board.track?.('goal_set', { milestones, firstTasks: added, hoursPerWeek: goal.hoursPerWeek });
  render();
  return [
    goal.overCapacity && `${goal.capNote} ${t('v2.goal.mustGive')}`,
    answer.reply || t('v2.goal.added'),
    added > 0 && t('v2.goal.startedWith', { things: plural('v2.unit.things', added) }),
  ]
    .filter(Boolean)
    .join('\n\n');
}
