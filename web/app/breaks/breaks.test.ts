// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { board } from '../base/board.ts';
import type { BreakRecord } from '../core/records/break.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { openPanel } from '../frame/sheets.ts';
import { abandon } from '../session/finish.ts';
import { pollLive } from '../session/live.ts';
import { startSession } from '../session/start.ts';
import { breakIdeaSet, breakIdeasHTML } from './ideas.ts';
import { askBreak, followOffer, keepGoingOwed, takeBreakNow } from './offer.ts';
import { endBreakAndNext, followRunning, leaveBreak, startBreakMode, stopBreakAndWork } from './run.ts';
import { breakClock } from './screen.ts';

// The limits are inclusive: 5 minutes still gets two groups and 15 still gets three, so 16 is the
// shortest break with room for all four.
it.each([
  [5, 2],
  [15, 3],
  [16, 4],
])('a break of %i minutes has room for %i kinds of ideas', (mins, groups) => {
  expect(breakIdeaSet(mins)).toHaveLength(groups);
});

// The step is the elapsed time divided by 45 and rounded down, and the second group reads one line
// further than the first.
it('changes an idea every 45 seconds, and never two of a kind to the same line', () => {
  // With a start of 0, the second argument of breakIdeasHTML is the time elapsed since the break
  // began.
  const b = { mins: 5, startTs: 0 } as BreakRecord;
  // No language library is loaded here, so t returns the keys themselves. The pattern wants a
  // closing li right after the key, which leaves out the group titles in their b tags.
  const at = (sec: number) =>
    [...breakIdeasHTML(b, sec * 1000).matchAll(/breaks\.(\w+)<\/li>/g)].map((m) => m[1]);
  expect(at(0)).toEqual(['water', 'lookFar']);
  expect(at(44.9)).toEqual(at(0));
  // Step 1 reads index 1 of the first group and index 2 of the second.
  expect(at(45)).toEqual(['standUp', 'screenOff']);
  // Both groups have four lines, so at step 4 the indexes 4 and 5 wrap round to 0 and 1, the pair
  // it began with.
  expect(at(4 * 45)).toEqual(at(0));
});

// Minutes run on past an hour instead of turning into hours, and a break past its end stays at
// zero.
it.each([
  [125, '02:05'],
  [240 * 60, '240:00'],
  [-9, '00:00'],
])('%i seconds before its end a break shows %s', (sec, shown) => {
  // breakClock reads Date.now(), so the time is pinned to make the difference exactly the given
  // seconds.
  vi.setSystemTime(1e12);
  expect(breakClock({ endTs: 1e12 + sec * 1000 })).toBe(shown);
});

it('an offer gives way to a session that begins, and its break then pauses that one', () => {
  document.body.innerHTML = '<div id="overlays"></div>';
  const pendingBreak = { mins: 5, origin: 'after_task_completion', at: Date.now() };
  setState({ tasks: [{ id: 'a', name: 'Essay', status: 'queued' }], envMode: 'off', pendingBreak });
  // The state has to be set before this call, because askBreak notes the `at` of the pending break
  // as it opens.
  askBreak(5, null, false);
  startSession(S.tasks[0]!, 25);
  expect([openPanel('brkask'), S.pendingBreak?.mins]).toEqual([null, 5]);
  // With a session running, takeBreakNow goes through takeOwedBreak. That pauses the session and
  // gives the break a new origin, whatever the pending record said.
  takeBreakNow(5, null, false);
  expect([sess?.paused, S.activeBreak?.origin]).toEqual([true, 'during_active_task']);
});

it('an offer names what is next by now, and goes once another device has answered it, or a night has', () => {
  document.body.innerHTML = '<div id="overlays"></div>';
  const task = (id: string, created: number) => ({ id, name: id, status: 'queued' as const, created });
  const pendingBreak = { mins: 5, origin: 'after_task_completion', at: Date.now() };
  setState({ tasks: [task('next', 1), task('a', 2)], pendingBreak });
  askBreak(5, 'a', false);
  const offered = () => openPanel('brkask')?.querySelector('#brkcont')?.textContent;
  expect(offered()).toBe('v2.brk.continueWith');
  // Now the first task waiting is 'a' itself. nextAfter doesn't offer the task just worked on, so
  // the label falls back to the general one.
  S.tasks[0]!.status = 'done';
  followOffer();
  expect(offered()).toBe('buttons.keepGoing');
  const owed = S.pendingBreak;
  // Without a pending break its `at` is undefined, which no longer matches the one noted by
  // askBreak.
  S.pendingBreak = null;
  followOffer();
  expect(openPanel('brkask')).toBeNull();

  S.pendingBreak = owed;
  askBreak(5, 'a', false);
  expect(openPanel('brkask')).not.toBeNull();
  vi.setSystemTime(Date.now() + 10 * 3_600_000);
  followOffer();
  expect(openPanel('brkask')).toBeNull();
});

it('going on begins the same work where nothing else is waiting, straight away and after a break', () => {
  document.body.innerHTML = '<div id="overlays"></div>';
  const kept = () => [sess?.taskId, S.pendingBreak?.mins];
  const a = { id: 'a', name: 'Essay', status: 'queued' as const, len: 25, sessionsLeft: 2 };
  setState({ tasks: [a], envMode: 'off' });
  // The last argument asks for work to begin at once. The owed break is written before that, so it
  // is still there beside the new session.
  keepGoingOwed(5, 'a', false, true);
  expect(kept()).toEqual(['a', 5]);
  abandon();
  // startBreakMode clears the pending break, which is why nothing is owed once this one has ended.
  startBreakMode(5, 'after_task_completion', 'a', false);
  endBreakAndNext();
  expect(kept()).toEqual(['a', undefined]);
  abandon();
});

it('what runs follows the news of another tab, and a break left open for a day is over', () => {
  vi.setSystemTime(1e12);
  document.body.innerHTML = '<div id="overlays"></div>';
  setState({ tasks: [{ id: 'a', name: 'Essay', status: 'queued' }], envMode: 'off' });
  startSession(S.tasks[0]!, 25);
  S.tasks[0]!.name = 'Essay on tides';
  followRunning();
  expect(document.getElementById('sessname')?.textContent).toBe('Essay on tides');
  const on = { mins: 5, startTs: 1e12, endTs: 1e12 + 300_000, origin: 'during_active_task', taskId: 'a' };
  // Written straight into the state, as news from another tab would be: no timer or screen exists
  // until followRunning takes it up.
  S.activeBreak = { ...on, long: false, extended: 0, ended: false } as BreakRecord;
  followRunning();
  expect(document.getElementById('brkroot')).not.toBeNull();
  // The break ended 86,100,000 ms ago, well past the six hours (21,600,000 ms) after which
  // followBreak drops it.
  vi.setSystemTime(1e12 + 86_400_000);
  followRunning();
  expect([S.activeBreak, S.pendingBreak]).toEqual([null, null]);
  S.activeSess = null;
  followRunning();
  expect(sess).toBeNull();
});

it.each([
  [60_000, 'is over'],
  [-60_000, 'goes on'],
])('work that began on another device %i ms after a break: it %s', async (after, is) => {
  abandon();
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.setItem('tolvek.token', 'x');
  setState({ tasks: [{ id: 'a', name: 'Essay', status: 'queued' }] });
  board.leaveBreak = leaveBreak;
  startBreakMode(5, 'after_task_completion', null, false);
  // The break starts at about the present moment, so a positive offset puts the other device's
  // work after its start and a negative one before it.
  const startTs = Date.now() + after;
  const live = { startTs, taskId: 'a', ahead: 0, devices: [{ id: 'laptop', label: 'Laptop' }] };
  vi.stubGlobal('fetch', async () => Response.json({ live }));
  await pollLive();
  expect(S.activeBreak ? 'goes on' : 'is over').toBe(is);
  vi.unstubAllGlobals();
  localStorage.clear();
});

it('stopped from its break, a session that ran all night is asked about before it counts', () => {
  document.body.innerHTML = '<div id="overlays"></div>';
  setState({ tasks: [{ id: 'a', name: 'Essay', status: 'queued' }], envMode: 'off' });
  startSession(S.tasks[0]!, 25);
  vi.setSystemTime(Date.now() + 8 * 3_600_000);
  startBreakMode(5, 'during_active_task', 'a', false);
  // askHowLong answers that it has asked, so stopBreakAndWork returns before it clears or finishes
  // anything: the session stays and the log is empty.
  stopBreakAndWork();
  expect([openPanel('howlong'), sess, S.log.length]).toEqual([expect.anything(), expect.anything(), 0]);
});
