// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { dev, setDev } from '../core/device.ts';
import { openPlanner } from './sheet.ts';
import { noteTellTopic, planExamples, planExHTML, tellTopicOf } from './topics.ts';

// Topic counts outlive a single test, and left standing they would decide the order of examples in
// the next.
beforeEach(() => localStorage.clear());

// "exam" counts for study, yet "email about the exam" is work: the sort is stable, so on equal
// counts the topic listed first in TOPIC_WORDS wins.
test.each([
  ['Finish the report before the meeting with the client', 'work'],
  ['revise chapter 3 for the exam', 'study'],
  ['email about the exam', 'work'],
  ['Buy groceries and go to the gym', 'home'],
  ['Prüfung und Vorlesung', 'study'],
  ['courses', 'study'],
  ['the deckchair', undefined],
])('%s: %s', (text, topic) => {
  expect(tellTopicOf(text)).toBe(topic);
});

test('the examples follow what is told, and recent writing weighs more', () => {
  // With all counts at zero, each of the four topics gives one example, which makes five with the
  // one always there.
  expect(new Set(planExamples()).size).toBe(5);
  setDev({ tellTopics: { work: 12, study: 49, home: 3 } });
  document.body.innerHTML = planExHTML();
  // Study goes from 49 to 50 and reaches the limit, so all counts are halved and rounded down: 12
  // to 6, 50 to 25, 3 to 1.
  noteTellTopic('exam');
  expect(dev().tellTopics).toEqual({ work: 6, study: 25, home: 1, health: 0 });
  expect(planExamples().slice(0, 4)).toEqual([
    'v2.plan.example2',
    'v2.plan.example1',
    'v2.plan.example3',
    'v2.plan.example4',
  ]);
  expect(document.querySelectorAll('#planEx > button')).toHaveLength(5);
});

test('a sentence that was handed over without a connection waits in the next sheet', () => {
  document.body.innerHTML = '<div id="overlays"></div>';
  setDev({ tellDraft: 'and the essay' });
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // Handing over the same sentence twice must not put it into the draft twice.
  for (let i = 0; i < 2; i++) openPlanner('dentist on friday');
  expect(document.getElementById('planText')).toBeNull();
  online.mockRestore();
  openPlanner();
  expect(document.querySelector('textarea')?.value).toBe('dentist on friday\nand the essay');
});
