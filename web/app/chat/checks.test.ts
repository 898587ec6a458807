// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { abandon } from '../session/finish.ts';
import { startSession } from '../session/start.ts';
import { scPartnerPrompts } from './asked.ts';
import { followChecks, loadSessCheck, scThreads } from './checks.ts';

/**
 * Builds one entry of `mine` as the server sends it, with numbers for ids and a string for the
 * time, so `checksFrom` has to convert it. The chat is 7 for everybody, which makes two of these a
 * group in which several look in.
 */
const asked = (id: number, name: string, lastFrom: number) => ({
  id,
  status: 'yes',
  partner: { id, name },
  chatId: 7,
  askedAt: '2026-07-06T07:00:00Z',
  lastFrom,
});

/**
 * What the check-in route answers next. A test swaps it between loads to play a change on the
 * server.
 */
let checks: Record<string, unknown>;
let said: string[];

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-07-06T09:00:00Z') });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.setItem('tolvek.token', 'x');
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  setState({ envMode: 'off' });
  said = [];
  checks = {};
  // Stands in for the server by path: the check-in answer, the messages of chat 7, and an empty
  // object for whatever else the page asks.
  vi.stubGlobal('fetch', async (path: string) => {
    if (path.endsWith('/api/checkin/session')) return Response.json(checks);
    if (!path.includes('/api/chat/7')) return Response.json({});
    // Ids count up from 1. The sender is 2 while `me` is 1, so each line comes from somebody else.
    const messages = said.map((text, i) => ({
      id: i + 1,
      from: { id: 2 },
      at: '2026-07-06T09:00:00Z',
      text,
    }));
    return Response.json({ chat: { id: 7, kind: 'group', title: 'Four' }, me: 1, messages });
  });
});
afterEach(() => {
  abandon();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
  delete board.scPartnerPrompts;
});

test('what any of several in one group writes shows under the timer', async () => {
  S.tasks.push({ id: 't', name: 'Essay', status: 'queued', len: 60, sessionsLeft: 1, created: 1 });
  startSession(S.tasks[0]!, 60);
  // Sets the session's start and begins a load of its own that nobody awaits. The next
  // `loadSessCheck` has the higher turn, so a late answer to this one is dropped.
  followChecks();
  checks = { mine: [asked(2, 'bo', 0), asked(3, 'cy', 0)] };
  await loadSessCheck();
  said = ['Go on!'];
  // Only bo has written. His 1 becomes the newest mark of chat 7, and cy's 0 behind it fails the
  // `>=` comparison, so the thread is read again.
  checks = { mine: [asked(2, 'bo', 1), asked(3, 'cy', 0)] };
  await loadSessCheck();
  expect(scThreads.get('7')?.thread.messages.map(({ text }) => text)).toEqual(['Go on!']);
});

test('a question goes once another device has answered it', async () => {
  // `comeUp` reaches the prompts only through the board, and skips them quietly when nothing is
  // registered there.
  board.scPartnerPrompts = scPartnerPrompts;
  S.onboarded = true;
  const user = { id: 2, name: 'bo' };
  const isOpen = async (told: Record<string, unknown>) => {
    checks = told;
    await loadSessCheck();
    // The question is left to a quiet moment, so fake time has to pass before the sheet can be
    // looked for.
    await vi.advanceTimersByTimeAsync(60_000);
    return document.getElementById('sessasksheet') !== null;
  };
  // The elements are awaited in order and work on the same page: 5 opens, its yes closes it, 6
  // opens, and its place in `saidNo` closes that. Reordering them changes what is tested.
  expect([
    await isOpen({ forMe: [{ id: 5, status: 'asked', user }] }),
    await isOpen({ forMe: [{ id: 5, status: 'yes', user }] }),
    await isOpen({ forMe: [{ id: 6, status: 'asked', user }] }),
    await isOpen({ saidNo: [6] }),
  ]).toEqual([true, false, true, false]);
});
