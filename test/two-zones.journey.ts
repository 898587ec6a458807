// Two devices of one person whose clocks are a day apart: each plans its own today, and leaves the other's alone.
import assert from 'node:assert/strict';
import { journey, task, until } from './kit.ts';

journey(
  'two devices in New York and Tokyo, both on Plan, have nothing to tell each other',
  {
    as: 'frida',
    at: '2026-07-06T09:30',
    zone: 'America/New_York',
    state: {
      tasks: [
        task('a', 'Essay', { sessionsLeft: 3, deadline: '2026-07-10' }),
        task('b', 'Tax form'),
        task('c', 'Dentist', { at: '15:00', kind: 'event', day: '2026-07-06', deadline: '2026-07-06' }),
      ],
      // Laid by a clock that was wrong.
      dayPlan: {
        date: '2027-04-02',
        from: 540,
        fixed: [],
        blocks: [{ id: 'a', from: 540, to: 590, part: 0 }],
      },
      timetable: [{ id: 'k', name: 'Seminar', day: 1, start: '11:00', end: '12:30', kind: 'class' }],
    },
  },
  async ({ page, another, later }) => {
    const tokyo = await another({ as: 'frida', at: '2026-07-06T22:30', zone: 'Asia/Tokyo' });
    let sent = 0;
    for (const device of [page, tokyo]) {
      device.on('request', (request) => {
        if (request.method() === 'PUT' && /\/api\/state$/.test(new URL(request.url()).pathname)) sent++;
      });
      await device.goto('/app');
      await device.locator('nav [data-tab="plan"]').click();
      await until('the day is laid', () => device.locator('.dayline').isVisible());
    }
    const days = () => Promise.all([page, tokyo].map((device) => device.locator('.dayline').innerText()));
    await later(1);
    await later(0.1);
    sent = 0;
    const before = await days();
    for (let minute = 0; minute < 4; minute++) await later(1);
    assert.equal(sent, 0);
    // The hour at the present moves, and nothing else.
    const still = (text: string) => text.replace(/\d\d:\d\d\s*Now/, '');
    assert.deepEqual((await days()).map(still), before.map(still));
    // Past midnight in Tokyo the days are two.
    await later(95);
    await later(2);
    sent = 0;
    for (let minute = 0; minute < 4; minute++) await later(1);
    assert.equal(sent, 0);
  },
);
