// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setToken, setUser } from '../core/device.ts';
import { openState } from '../core/disk.ts';
import { S } from '../core/state.ts';
import { closeEmailOffer, maybeEmailOffer } from './offer.ts';
import { setAcct } from './record.ts';
import { setRewardInfo } from './worth.ts';

const MIN = 60_000;

// The fake clock comes first, so that delays set later can be run forward. Storage is emptied
// before openState, and S is filled after it. The account record is empty but not null.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-11-17T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  localStorage.clear();
  setUser({ id: 1, username: 'ana' });
  setToken('t');
  openState();
  setRewardInfo(null);
  setAcct({});
  Object.assign(S, { onboarded: true, memory: { ...S.memory, sessions: 1, starts: 1 } });
});
// Fake time runs on before the real clock returns, so timers due within five minutes don't reach
// the next case.
afterEach(() => {
  closeEmailOffer();
  vi.advanceTimersByTime(5 * MIN);
  vi.useRealTimers();
});

test.each([
  ['before a session', 0, false],
  ['after one, whatever there is to do', 1, true],
])('at a start %s', (_, sessions, offered) => {
  // A waiting task shows that open work doesn't hold the offer back.
  S.tasks = [{ id: 't1', name: 'Tidy the desk', status: 'queued' }] as typeof S.tasks;
  S.memory.sessions = sessions;
  maybeEmailOffer();
  vi.advanceTimersByTime(MIN);
  expect([!!S.emailOfferSeen, !!document.getElementById('emsheet')]).toEqual([offered, offered]);
});
