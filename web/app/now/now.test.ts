// @vitest-environment happy-dom
import { setCalm } from '../core/calm.ts';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { hasNews, painting } from '../base/once.ts';
import { HEALTH_V } from '../core/health.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { closeTop } from '../frame/sheets.ts';
import { nextTask } from '../tasks/queue.ts';
import { fmtWindow, whyThis } from '../tasks/when.ts';
import { wellbeingBannerHTML } from '../wellbeing/line.ts';
import { wbHoldHTML } from '../wellbeing/meals.ts';
import { classicNowHTML } from './classic.ts';
import { startConvo } from './convo.ts';
import { modeNote, uiMode } from './mode.ts';
import {
  askReflection,
  dropReflection,
  offerReflection,
  reflectionDue,
  saveReflection,
} from './reflection.ts';
import { renderNow } from './screen.ts';
import { nowChipsHTML, todayStrip } from './standing.ts';

/**
 * Moves the clock only. The state stays as it is, so a test can watch the same tasks or log at
 * several hours.
 */
const at = (time: string) => vi.setSystemTime(new Date(`2026-11-17T${time}`));
/**
 * A sheet on its way out can still be in the document, marked `data-closing`, and counts as
 * closed.
 */
const open = () => document.querySelector('#refscrim:not([data-closing])') !== null;
/**
 * The entry is dated a minute before the present fake time, so the clock has to be set before this
 * is called.
 */
const worked = () => [{ at: Date.now() - 60_000, mins: 50, cat: 'Study' }];

beforeEach(() => {
  vi.useFakeTimers();
  at('09:00');
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  // What waits for a moment has had it.
  document.getElementById('overlays')?.replaceChildren();
  // Runs out what is still pending, such as the delay in offerReflection(), while the fake clock
  // is in charge, so that nothing reaches into the next test.
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
});

test('what is open can be started at any hour, on any day', () => {
  S.tasks = [{ id: 'a', name: 'Call the bank', status: 'queued' }];
  const offered = (time: string) => {
    vi.setSystemTime(new Date(time));
    hasNews();
    return nextTask()?.name;
  };
  // In the small hours, in the evening, on a Saturday and on a day off.
  S.workDays = [1, 2, 3, 4, 5, 6];
  // The 21st is a Saturday and a working day here; the 22nd is a Sunday, which `workDays` leaves
  // out. The queue offers the task at 00:40 too, because keeping quiet at night is up to
  // isNight().
  const times = ['2026-11-17T00:40', '2026-11-17T18:30', '2026-11-21T11:00', '2026-11-22T11:00'];
  expect(times.map(offered)).toEqual(times.map(() => 'Call the bank'));
});

test('the mode of the day', () => {
  // What is owed is the sessions left times 50 minutes: two make 100, below EXAM_MIN of 120, and
  // three make 150.
  const due = (deadline: string, sessionsLeft: number) => {
    S.tasks = [{ id: 'a', name: 'Essay: draft', status: 'queued', len: 50, sessionsLeft, deadline }];
    return uiMode();
  };
  expect(uiMode()).toBe('open');
  expect(due('2026-11-18', 2)).not.toBe('exam');
  // Enough is owed, but the deadline is four days off and EXAM_DAYS is 3.
  expect(due('2026-11-21', 3)).not.toBe('exam');
  expect(due('2026-11-18', 3)).toBe('exam');
  expect(modeNote()).toMatch(/showing you Essay, .* until it is done/);
  // With no days left the note takes its other wording. due() comes first in the array because
  // modeNote() reads the tasks it sets.
  expect([due('2026-11-17', 3), String(modeNote())]).toEqual([
    'exam',
    expect.stringContaining('until today is over'),
  ]);
  // Fourteen times 90 minutes is 21 hours of work. None of it has a deadline, so the exam check,
  // which comes first, lets it through to the load.
  S.tasks = Array.from({ length: 14 }, (_, i) => ({ id: `${i}`, name: 'x', status: 'queued', len: 90 }));
  expect([uiMode(), String(modeNote())]).toEqual(['heavy', expect.stringContaining('Heavy day')]);
});

test('how the plan stands: it holds, or lacks whole hours', () => {
  const chip = () => String(nowChipsHTML());
  expect(chip()).toBe('');
  S.tasks = [{ id: 'a', name: 'Essay', status: 'queued', len: 50, sessionsLeft: 9, deadline: '2026-11-18' }];
  expect(chip()).toContain('The plan holds');
  // 160 minutes are 2 h 40 min, and the chip rounds up to whole hours: 3h.
  S.risks = [{ deadline: '2026-11-18', names: ['Essay'], shortfallMin: 160 }];
  hasNews();
  expect(chip()).toMatch(/click="go".*plan.*The plan is 3h short/);
  // What was worked out this morning says nothing of the hours that went since.
  S.risks = [];
  at('20:00');
  hasNews();
  // S.risks is empty again, so this shortage can only come from the hour: the 450 minutes owed no
  // longer fit into what is left after 20:00.
  expect(chip()).toContain('The plan is 6h short');
});

test('what was done today, and what is planned', () => {
  const work = (id: string, more: object = {}) => ({
    id,
    name: id,
    status: 'queued' as const,
    len: 50,
    ...more,
  });
  S.tasks = [work('a'), work('b'), work('c', { kind: 'event', at: '15:00', day: '2026-11-17' })];
  // Three pieces of 50 minutes make 150, so the appointment is counted in both the time and the
  // number.
  expect(String(todayStrip())).toMatch(/2h 30m planned.*3 pieces of work left today/);
  S.log = worked();
  S.tasks = [];
  hasNews();
  // With nothing left to do, the 50 logged minutes are the whole of the day, hence 100%.
  expect(String(todayStrip())).toMatch(/50m.*all done.*100%/);
});

test('an appointment says when it starts until it has', () => {
  const task = { id: 'a', name: 'Dentist', status: 'queued', at: '10:00' } as const;
  const reason = (time: string) => {
    at(time);
    return whyThis(task)[0];
  };
  expect([reason('08:00'), reason('09:50')]).toEqual(Array(2).fill('It starts at 10:00.'));
  expect(reason('10:05')).toBe('It is happening now.');
});

test('what matters most says so, whoever gave it its priority', () => {
  const task = { id: 'a', name: 'Essay', status: 'queued', priority: 3, prioBy: 'tolvek' } as const;
  // Only the priority decides: 3 gives the reason even though `prioBy` names the application, and
  // 2 falls back to the place in the plan.
  expect([whyThis(task), whyThis({ ...task, priority: 2 })]).toEqual([
    ['It matters most.'],
    ['It is next in your plan.'],
  ]);
});

test('what was agreed with others is missed only once it is over', () => {
  const dinner = { id: 'a', name: 'Dinner', status: 'queued', planId: '1', len: 60 } as const;
  const said = (time: string) => {
    at(time);
    return fmtWindow({ ...dinner, dueAt: `${todayStr()}T19:00` })?.txt ?? '';
  };
  // Sixty minutes from 19:00 end at 20:00, so being late for the start is not yet called missed.
  expect([said('19:05'), said('19:59'), said('20:05')]).toEqual(['', '', 'its time has passed']);
});

test('the evening question: once, when there was focus, and when nothing else is open', () => {
  // The log already has today's entry, so only EVENING_HOUR holds the question back, and a minute
  // later it is due.
  at('19:59');
  S.log = worked();
  expect(reflectionDue()).toBe(false);
  at('20:00');
  expect(reflectionDue()).toBe(true);
  S.onboarded = true;

  // Any child of the overlays stands for another open sheet. Three seconds are past SETTLE_MS, so
  // the offer has come up and is waiting, and it appears once the place is free.
  document.getElementById('overlays')?.append(document.createElement('div'));
  offerReflection();
  vi.advanceTimersByTime(3000);
  expect(open()).toBe(false);
  document.getElementById('overlays')?.replaceChildren();
  vi.advanceTimersByTime(6000);
  expect(open()).toBe(true);

  // A press beside it is no answer; Escape and Back mean "Not tonight".
  const beside = document.getElementById('refscrim');
  beside?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  beside?.click();
  expect(open()).toBe(true);
  closeTop();
  // closeTop() runs leave(), which finds the box empty and keeps a null note without a reward.
  // That entry still counts as the day's answer, so the question does not return.
  expect([open(), S.reflections, S.coins]).toEqual([false, [expect.objectContaining({ note: null })], 0]);
  expect(reflectionDue()).toBe(false);
});

test('the evening question waits for who is writing, and keeps what was typed into it for its own day', () => {
  at('23:50');
  S.log = worked();
  S.onboarded = true;
  const search = document.createElement('input');
  document.body.append(search);
  search.focus();
  offerReflection();
  // Twenty seconds are far beyond SETTLE_MS; it is the focused field that holds the question back.
  vi.advanceTimersByTime(20_000);
  expect(open()).toBe(false);
  search.remove();
  vi.advanceTimersByTime(6000);
  expect(open()).toBe(true);
  (document.getElementById('refText') as HTMLInputElement).value = 'Understood it';
  vi.setSystemTime(new Date('2026-11-18T08:10'));
  // A phone that was put away with it. A line stays.
  dropReflection();
  expect(open()).toBe(true);
  closeTop();
  // The answer goes to `askedOn`, set when the sheet opened shortly before midnight, and not to
  // the day on which it was closed.
  expect(S.reflections).toEqual([expect.objectContaining({ day: '2026-11-17', note: 'Understood it' })]);
  expect(S.coins).toBe(8);

  askReflection();
  // Asked on the 18th and dropped the same day: neither a new morning nor an answer, so the empty
  // sheet stays. The next morning closes it.
  dropReflection();
  expect(open()).toBe(true);
  vi.setSystemTime(new Date('2026-11-19T08:10'));
  dropReflection();
  expect(open()).toBe(false);

  askReflection();
  // An entry for the day of the question, as if given on another device, closes the empty sheet
  // without waiting for a new day.
  S.reflections.push({ day: '2026-11-19', note: 'Said on the phone', at: Date.now() });
  dropReflection();
  expect(open()).toBe(false);
});

test('a line is kept, cut and thanked for; an empty one is only kept', () => {
  const say = (text: string) => {
    askReflection();
    (document.getElementById('refText') as HTMLInputElement).value = text;
    saveReflection();
    vi.advanceTimersByTime(500);
    return [S.reflections.at(-1)?.note?.length, S.coins];
  };
  expect(say('  ')).toEqual([undefined, 0]);
  // Setting `value` from a script passes by the field's maxlength, so the cut to 180 is made in
  // saveReflection(). The null note kept just before for the same day is replaced, not joined.
  expect(say('x'.repeat(200))).toEqual([180, 8]);
});

test('a conversation starter takes the place of what stood in the box', () => {
  document.body.innerHTML = '<textarea id="planText"></textarea>';
  const box = document.getElementById('planText') as HTMLTextAreaElement;
  const week = 'Plan the coming week around what I already have on.';
  startConvo('burnout');
  startConvo('week');
  expect(box.value).toBe(week);
  box.value = 'The tax return is due on Friday\n';
  // The box is selected as a whole before writing, so somebody's own words give way as well as an
  // earlier starter.
  startConvo('week');
  expect(box.value).toBe(week);
});

describe('each form of the screen', () => {
  const failed = vi.spyOn(console, 'error');
  // `off` lists the flags to switch off, parted by spaces; an empty string leaves all of them on.
  // White space is collapsed because the templates break their lines between elements.
  const now = (off: string) => {
    globalThis.TOLVEK_FLAG = (name) => !off.split(' ').includes(name);
    document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
    hasNews();
    painting(renderNow);
    return document.getElementById('main')?.textContent?.replace(/\s+/g, ' ') ?? '';
  };
  // A function, so that each test gets fresh records it may change. Scales has 30 of its 120
  // minutes done today, which is the 1h 30m looked for further down.
  const tasks = () =>
    [
      {
        id: 'a',
        name: 'Thesis',
        status: 'queued',
        created: 1,
        cat: 'Study',
        deadline: '2026-11-18',
        sessionsLeft: 2,
      },
      {
        id: 'b',
        name: 'Scales',
        status: 'queued',
        created: 2,
        blockMin: 120,
        todayDay: '2026-11-17',
        todayMin: 30,
      },
    ] as TaskRecord[];
  afterEach(() => {
    globalThis.TOLVEK_FLAG = undefined;
    // The spy is shared by every form of the screen, so an error that was only logged while
    // painting fails the test too.
    expect(failed).not.toHaveBeenCalled();
  });

  test('with its harbour', () => {
    expect(now('')).toContain('Nothing is waiting.');
    S.tasks = tasks();
    expect(now('')).toMatch(
      /Next for you.*Thesis.*It is due tomorrow\..*Start.*Not now.*Sail now.*Today's load/,
    );
    expect(now('')).not.toContain('Scales');
  });

  test('on a full day everything stays', () => {
    S.tasks = Array.from({ length: 14 }, (_, i) => ({ id: `${i}`, name: 'x', status: 'queued', len: 90 }));
    // A heavy day hides nothing, unlike an exam run, for which nowContext() leaves out the load.
    expect(now('')).toMatch(/Team Tolvek.*Next for you.*0 of 3 days.*Today's load/);
  });

  test('with all open work on later days there is no suggestion and no sentence', () => {
    // There is open work, so the screen may not say that nothing is waiting, and none of it is for
    // today, so there is nothing to suggest.
    S.tasks = [{ id: 'a', name: 'Essay', status: 'queued', snoozeUntil: '2026-11-19' }];
    expect(now('')).not.toMatch(/Next for you|Nothing/);
  });

  test('when it is too much, one line and one card', () => {
    setCalm({ until: Date.now() + 60_000 });
    Object.assign(board, { calmLineHTML: () => 'One thing at a time.' });
    S.tasks = tasks();
    expect(now('')).toMatch(/^One thing at a time\. ?Next for you.*Thesis/);
    expect(now('')).not.toMatch(/Sail now|Tell Tolvek/);
    S.tasks = [];
    expect(now('').trim()).toBe('One thing at a time.');
    // `board` is shared by the whole module and beforeEach() does not reset it, so what a test
    // hangs on it has to be taken off again.
    setCalm(null);
    delete board.calmLineHTML;
  });

  test('above a meal that holds it the other cards stay, above a dose none asks', () => {
    // Ten minutes after lunch and five after the dose that is added later, so both are due at this
    // hour.
    at('13:10');
    Object.assign(board, { wbHoldHTML, wellbeingBannerHTML, togetherAlerts: () => 'Ana invites you.' });
    S.healthConsent = { granted: true, v: HEALTH_V, at: 1, sent: true };
    S.wellbeing = { mode: 'priority', askEnergy: true, askWake: false };
    S.routines = [{ id: 'l', name: 'Lunch', at: '13:00', anchor: 'midday', core: true }];
    S.tasks = tasks();
    expect(now('')).toMatch(/Ana invites you\..*How much energy is there\?.*Lunch.*I have eaten/);
    S.meds = [{ id: 'm', name: 'Iron', times: ['13:05'], freq: 'daily', from: '2026-11-01' }];
    expect(now('')).toMatch(/Iron is due/);
    expect(now('')).not.toMatch(/Ana|energy|eaten/);
    for (const name of ['wbHoldHTML', 'wellbeingBannerHTML', 'togetherAlerts'] as const) delete board[name];
  });

  test('with the rows of before', () => {
    S.tasks = tasks();
    expect(now('redesign')).toMatch(/Thesis.*Not now, move it.*Coming next.*Scales.*1h 30m/);
  });

  test('without its harbour', () => {
    board.classicNowHTML = classicNowHTML;
    S.name = 'Mira';
    Object.assign(board, { offlineBanner: () => 'Offline.', liveBanner: () => 'On your phone.' });
    expect(now('harbour')).toMatch(
      /^On your phone\. ?Good morning, Mira.*Offline\..*Sail now.*Nothing queued yet/,
    );
    S.tasks = tasks();
    // With work to show, the offline line moves from below the greeting to the very top, ahead of
    // the live banner.
    expect(now('harbour')).toMatch(
      /^Offline\. ?On your phone\. ?Good morning, Mira.*Study · Now · due tomorrow.*Thesis.*50 min session · 2 sessions left.*due tomorrow\. 2 focused sessions.*Next up.*Scales.*1h 30m to go/,
    );
    // Without Thesis, Scales becomes the main card and shows its block: 2h in all, 30m done, 1h
    // 30m to go.
    S.tasks.shift();
    expect(now('harbour')).toMatch(/2h today · 50m on, 10m off.*30m done.*1h 30m to go/);
    delete board.offlineBanner;
    delete board.liveBanner;
  });
});
