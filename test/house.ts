// An account with much in it, and the way to every sheet that one can open there: for journeys that look at them all.
import type { Page } from 'playwright-core';

export const AT = '2026-07-06T16:00';
const ago = (hours: number) => Date.parse(`${AT}+02:00`) - hours * 3_600_000;
export const task = (id: string, name: string, more: object = {}) => ({
  id,
  name,
  cat: 'Study',
  status: 'queued',
  created: ago(50),
  len: 50,
  sessionsLeft: 1,
  bucket: 'now',
  ...more,
});

export const MUCH = {
  name: 'Mira',
  onboarded: true,
  coins: 400,
  earned: 900,
  tasks: [
    task('essay', 'Essay on the Romantic movement and what came after it', {
      deadline: '2026-07-07',
      priority: 3,
      steps: [
        { id: 's1', text: 'Open the document', done: true },
        { id: 's2', text: 'Write three bad sentences', done: false },
      ],
      stepsOn: true,
      deferrals: 3,
    }),
    task('shop', 'Groceries', {
      cat: 'Other',
      items: [{ id: 'i', name: 'Milk', text: 'Milk' }],
      errand: true,
    }),
    task('bank', 'Call the bank', { at: '17:30', len: 15 }),
    task('tax', 'Donaudampfschifffahrtsgesellschaftskapitänsantrag', {
      bucket: 'later',
      remindOn: '2026-07-06',
    }),
    task('done', 'Reply to the landlord', { status: 'done', doneAt: ago(3), spentMin: 20 }),
  ],
  books: [
    { id: 'b', name: 'The Waves', pages: 220, added: ago(90), planned: true, paused: false, finishBy: null },
  ],
  goals: [
    {
      id: 'g',
      name: 'Pass Engineering Mathematics',
      status: 'active',
      created: ago(400),
      hoursPerWeek: 4,
      targetDate: '2026-09-12',
      milestones: [{ id: 'm', name: 'Exercise sheets 1 to 4', due: '2026-07-03', plannedMin: 300 }],
    },
    {
      id: 'twelve',
      name: 'Read 12 books',
      status: 'active',
      created: ago(400),
      targetDate: '2026-12-31',
      requirement: { shape: 'quantity', quantity: 12, unit: 'book' },
      milestones: [],
    },
  ],
  routines: [
    {
      id: 'r',
      name: 'Morning',
      anchor: 'morning',
      steps: ['Open the window', 'Coffee'],
      custom: true,
      count: 2,
    },
  ],
  timetable: [
    { id: 'k', name: 'Seminar', day: 1, start: '14:00', end: '15:50', kind: 'class', location: 'Room 4' },
    { id: 'n', name: 'Laboratory', day: 1, start: '15:50', end: '18:00', kind: 'class' },
    {
      id: 'c',
      name: 'Choir',
      day: 3,
      start: '19:00',
      end: '21:00',
      kind: 'class',
      source: 'ics',
      srcId: 's',
      uid: 'c',
    },
  ],
  calSources: [{ id: 's', kind: 'ics', name: 'Evenings', file: null, importedAt: 1, v: 2 }],
  feed: [3, 27, 28, 51, 75].map((h, i) => ({ id: `f${i}`, nm: 'Essay', cat: 'Study', mins: 50, at: ago(h) })),
  log: [3, 27, 28, 51, 75].map((h) => ({ at: ago(h), mins: 50, cat: 'Study', start: ago(h + 1) })),
  memory: { sessions: 5, focusMin: 250, done: 1, starts: 5, lapses: 0, returns: 0, byCat: { Study: 250 } },
  startDays: ['2026-07-03', '2026-07-04', '2026-07-05'],
  aiInsights: { scores: [{ label: 'Focus', score: 62, note: 'Most of it before noon.' }], boosts: [] },
  healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
  wellbeing: { mode: 'balanced', bedtime: '23:00', wake: '07:00', askEnergy: true },
  meds: [{ id: 'med', name: 'Vitamin D', dose: '1', times: ['08:00'], freq: 'daily', created: '2026-07-01' }],
  cycle: { on: true, consentAt: 1, starts: ['2026-05-10', '2026-06-07', '2026-07-05'], ends: {} },
};

export type Call = [name: string, ...args: unknown[]];

/** By the functions that controls call, or their key; what only a session, a break or other people can open has journeys of its own. */
export const SHEETS: Record<string, Call[]> = {
  'of an empty account': [
    ['openSheet'],
    ['openBooks'],
    ['openOrderSheet'],
    ['openDayView'],
    ['openWeekPlan'],
    ['openRescue'],
    ['openGoalSheet'],
    ['openWeekSheet'],
    ['openCalendarSheet'],
    ['openShop'],
    ['openArrange'],
    ['openMed', ''],
    ['healthReview'],
  ],
  'of tasks': [
    ['openSheet'],
    ['openTaskActions', 'essay'],
    ['openTaskActions', 'shop'],
    ['openTaskActions', 'tax'],
    ['openTaskActions', 'done'],
    ['openBooks'],
    ['openOrderSheet'],
    ['openDaySheet', 'wake'],
    ['askMarkDone', 'essay'],
    ['askForgotIt'],
    ['openPlusSheet'],
    ['openImportTasks'],
    ['Control+k'],
    ['openDayView'],
    ['openWeekPlan'],
    ['openPlanner'],
    ['openRescue'],
  ],
  'of the week and goals': [
    ['openGoalSheet'],
    ['openCountSheet', 'twelve'],
    ['openLimitSheet', 'g'],
    ['extendGoal', 'g'],
    ['raiseGoalHours', 'g'],
    ['openRoutineSheet'],
    ['openRoutine', 'r'],
    ['openRoutineSteps', 'r'],
    ['openWeekSheet'],
    ['openCalendarSheet'],
    ['openSemesterSheet'],
    ['openFixed', 'k', '2026-07-06'],
    ['askRemoveFixed', 'k', '2026-07-06'],
    ['askFixedDone', 'k', '2026-07-06'],
    ['sailFixed', 'n', '2026-07-06'],
    ['askDropSource', 's'],
  ],
  'of care and the rest': [
    ['openMed', ''],
    ['openMed', 'med'],
    ['openCycle'],
    ['openCycleDay', '2026-07-05'],
    ['openCycleToday'],
    ['cycleOff'],
    ['healthReview'],
    ['healthWithdrawAsk'],
    ['askReflection'],
    ['openShop'],
    ['openArrange'],
    ['shareProgress'],
    ['openBuddyPlan'],
    ['openReport', '67890', 'voyage'],
    ['openSOS'],
    ['confirmSignOutAll'],
    ['openDetail', 'score', 0],
  ],
};

/** Presses what would open it, from the keyboard. */
export async function open(page: Page, [name, ...args]: Call): Promise<void> {
  await page.evaluate(
    ([name, args]) => {
      document.getElementById('opener')?.remove();
      const button = document.createElement('button');
      button.id = 'opener';
      button.textContent = 'open';
      button.dataset['click'] = name;
      button.dataset['clickArgs'] = JSON.stringify(args);
      document.querySelector('#app')?.append(button);
      button.focus();
    },
    [name, args] as const,
  );
  await page.keyboard.press(name.includes('+') ? name : 'Enter');
}
