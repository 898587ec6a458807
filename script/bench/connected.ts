// Connected calendars of somebody with a very full half year.
import { type Bench, times } from '../timing.ts';
import { ask, withServer } from './server.ts';

const DAY = 86_400_000;
/**
 * Midnight in UTC, since the division drops what has passed of the day.
 */
const today = Math.floor(Date.now() / DAY) * DAY;
const events = Array.from({ length: 2000 }, (_, i) => {
  // One event a day for 170 days, then again an hour later: number 1999 falls on day 129 at 17:00
  // UTC. Each lasts half an hour, so none overlap.
  const start = today + (i % 170) * DAY + (6 + Math.floor(i / 170)) * 3_600_000;
  return {
    title: `Meeting about something, number ${i}`,
    start: new Date(start).toISOString(),
    end: new Date(start + 1_800_000).toISOString(),
  };
});

export const benches: Bench[] = [
  {
    name: 'GET /api/calendar with 2,000 events in connected calendars',
    under: 40,
    run: () =>
      withServer(async (asking) => {
        const { username } = JSON.parse(await ask(asking, 'GET', '/api/auth/export?only=account')).account;
        await ask(asking, 'POST', `/test/calendar/${username}`, JSON.stringify({ events }));
        // Untimed, and checked for the last event, so that an answer without the events is never
        // measured.
        const first = await ask(asking, 'GET', '/api/calendar');
        if (!first.includes('number 1999')) throw new Error('They are not there');
        return times(60, () => ask(asking, 'GET', '/api/calendar'));
      }),
  },
];
