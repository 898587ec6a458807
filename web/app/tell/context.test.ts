// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { closedDayHint, placeLine } from './context.ts';

// Clock and globals are shared by the whole run, so a row that left them faked would decide the
// next one.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Noon without an offset is read as local time, so the day holds on a machine in any zone. The
 * place is set last because replaceState swaps the whole state.
 */
const at = (day: string, zone: string, place = '') => {
  vi.useFakeTimers({ now: new Date(`${day}T12:00`) });
  vi.stubGlobal('TOLVEK_CLOCK', { fixed: true, zone, device: zone });
  replaceState(clone(DEFAULTS));
  S.place = place;
};
const SUNDAY = '2026-07-05';

// `/^$/` asks for no hint at all. The last two rows show that a stated place outweighs the zone of
// the clock.
test.each([
  ['Berlin', SUNDAY, 'Europe/Berlin', '', /^TODAY IS SUNDAY/],
  ['Berlin on a Saturday', '2026-07-04', 'Europe/Berlin', '', /^Today is Saturday/],
  ['Berlin on a Wednesday', '2026-07-08', 'Europe/Berlin', '', /^$/],
  ['London, whose shops are open', SUNDAY, 'Europe/London', '', /^$/],
  ['Vienna, by a clock at home', SUNDAY, 'America/New_York', 'Vienna, Austria', /^TODAY IS SUNDAY/],
  ['Stockholm, by a German clock', SUNDAY, 'Europe/Berlin', 'Stockholm, Sweden', /^$/],
])('shops in %s', (_, day, zone, place, hint) => {
  at(day, zone, place);
  expect(closedDayHint()).toMatch(hint);
});

test('the planner is told where somebody is, as far as it is known', () => {
  at(SUNDAY, 'Asia/Kolkata', 'Pune, India');
  expect(placeLine()).toBe('Pune, India, timezone Asia/Kolkata');
});
