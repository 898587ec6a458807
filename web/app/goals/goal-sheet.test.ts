// @vitest-environment happy-dom
import '../../lib/config.ts';
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { expect, test, vi } from 'vitest';
import { S } from '../core/state.ts';
import { openPanel } from '../frame/sheets.ts';
import { openFullPlan } from '../tell/told.fixture.ts';
import { openGoalSheet, runGoal } from './goal-sheet.ts';

/** Says what was made, what the sheet answers, and whether it then closes. */
async function told(text: string) {
  // The plan already has goals, so the new ones are told apart by the ids that were there before.
  const known = new Set(S.goals.map(({ id }) => id));
  openGoalSheet();
  const box = document.getElementById('goalText') as HTMLTextAreaElement;
  box.value = text;
  // Pressed twice, it makes one goal.
  await Promise.all([runGoal(), runGoal()]);
  const answer = document.getElementById('goalMsg')?.textContent;
  // Exactly as long as an answer without a model stands, so `closed` also tells which of the two
  // waiting times was used.
  vi.advanceTimersByTime(2000);
  const made = S.goals.filter(({ id }) => !known.has(id));
  return { answer, closed: !openPanel('goal'), made: made.map(({ name, kind }) => `${name}: ${kind}`) };
}

test.each([
  ['get my driving licence', ['Get my driving licence: outcome']],
  // There is work of that name already.
  ['Learn Spanish by May', ['Learn Spanish: outcome']],
  ['be less tired', ['Be less tired: outcome']],
  ['Run three times a week', ['Run: recurring_frequency']],
])('%s: what is told there is a goal, also without a model', async (text, goals) => {
  await openFullPlan();
  const { answer, closed, made } = await told(text);
  expect([made, closed]).toEqual([goals, true]);
  expect(answer).toMatch(/^(Added|It begins)/);
});

test('what is learned for a trip in May begins long before', async () => {
  await openFullPlan();
  await told('learn enough Italian for a trip in May');
  const goal = S.goals.at(-1)!;
  // Days of this goal's tasks as text, sorted so that the earliest comes first. Tasks without a
  // day are left out.
  const days = S.tasks.flatMap(({ goalId, day }) => (goalId === goal.id && day ? day : [])).sort();
  // '2026-10-31' sorts before '2026-11' and '2026-11-01' after it, so the first sitting must lie
  // in October or earlier. A month without a day runs to its last one.
  expect([days[0]! < '2026-11', goal.targetDate]).toEqual([true, '2027-05-31']);
});

test.each(['how are you', 'im so sad', ''])('%s: that is none, and the sheet stays', async (text) => {
  await openFullPlan();
  const { answer, closed, made } = await told(text);
  // No goal, an open sheet and some answer in it. The empty text is answered by runGoal itself,
  // before anything is read.
  expect([made, closed, !!answer]).toEqual([[], false, true]);
});

test('what a model has planned stands a little longer before the sheet closes', async () => {
  await openFullPlan();
  vi.stubGlobal('TOLVEK_MODEL', true);
  vi.stubGlobal('TOLVEK_FLAG', () => false);
  // Without first tasks there is no count to add, so the reply stands alone in the sheet.
  const text = async () => JSON.stringify({ goal: { name: 'Sing' }, firstTasks: [], reply: 'Here it is.' });
  vi.stubGlobal('fetch', async () => ({ ok: true, status: 200, text }));
  const { answer, closed } = await told('sing');
  // 2000 of the 2400 milliseconds have passed inside told(), so the sheet is still there; the 400
  // below complete them.
  expect([answer, closed]).toEqual(['Here it is.', false]);
  vi.advanceTimersByTime(400);
  expect(openPanel('goal')).toBeNull();
  vi.unstubAllGlobals();
});
