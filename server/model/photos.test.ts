/*
 * Drives the photo routes through a trial server whose model answers and clock the tests set
 * themselves. Each test opens a trial with one prepared answer, sends images as one signed-in
 * person, and compares status, code and what is left. The allowance is rolling, so the order of
 * reads and clock steps matters: every read that succeeds uses up part of what the later ones may
 * have.
 */
import { expect, test } from 'vitest';
import { Trial } from '../testing.ts';

const HOUR = 3_600_000;
const photo = 'data:image/jpeg;base64,/9j/4AAQ';
/**
 * The second day is no weekday on purpose: it has to come back as null beside 'mon', without
 * costing the whole event.
 */
const maths = { name: 'Maths', start: '09:00', end: '10:30', days: ['mon', 'someday'] };

async function opened(answers: object = { photos: { events: [maths], tasks: [{ name: 'Buy paint' }] } }) {
  const trial = new Trial();
  await trial.ask('POST', '/test/model', { answers });
  const person = await trial.person();
  const read = async (count: number, image = photo) => {
    const sent = { images: Array(count).fill(image), today: '2027-01-04', weekday: 'Monday' };
    const { status, body } = await person.ask('POST', '/api/photo/read', sent);
    return { status, code: body['code'], left: body['left'], next: body['next'], body };
  };
  const later = (hours: number) => trial.ask('POST', '/test/clock', { add: hours * HOUR });
  return { trial, person, read, later };
}

test('photographs are counted over rolling days and weeks, once they were read', async () => {
  const { read, later, person, trial } = await opened();
  await trial.ask('POST', '/test/clock', { now: '2027-01-04T08:00:00Z' });
  const first = await read(4);
  expect(first.body).toMatchObject({
    left: 2,
    events: [{ name: 'Maths', days: ['mon', null] }],
    tasks: [{ name: 'Buy paint', due: null }],
  });
  // Four of six are used, so three are refused whole and not cut to two. The refusal takes
  // nothing: the next two still fit.
  await later(1);
  expect(await read(3)).toMatchObject({ status: 409, code: 'tooMany', left: 2 });
  expect(await read(2)).toMatchObject({
    status: 200,
    left: 0,
    next: expect.stringContaining('2027-01-05T08:00'),
  });
  expect(await read(1)).toMatchObject({
    status: 429,
    code: 'daily',
    next: expect.stringContaining('2027-01-05T08:00'),
  });
  // Now 10:00 on the 5th, past a day after both reads. Six more make 12, six on the 6th make 18,
  // which leaves two of the week's 20 on the 7th.
  await later(25);
  expect(await read(6)).toMatchObject({ status: 200 });
  await later(25);
  expect(await read(6)).toMatchObject({ status: 200 });
  await later(25);
  expect(await read(3)).toMatchObject({ status: 409, left: 2 });
  expect(await read(2)).toMatchObject({ status: 200, left: 0 });
  await later(25);
  expect(await read(1)).toMatchObject({
    status: 429,
    code: 'weekly',
    next: expect.stringContaining('2027-01-11T08:00'),
  });
  const { body } = await person.ask('GET', '/api/photo/allowance');
  expect(body).toMatchObject({
    available: true,
    left: 0,
    next: expect.stringContaining('2027-01-11T08:00'),
    perWeek: 20,
  });
});

test('what is no photograph is refused, and what could not be read costs nothing', async () => {
  const { read, trial, person } = await opened({ photos: 'no idea' });
  for (const image of ['https://a.example/x.jpg', 'data:image/png;base64,/9j/4AAQ', `${photo}"><b>`])
    expect(await read(1, image)).toMatchObject({ status: 400, code: 'photos' });
  // Seven can't fit even an untouched day, so it is bad input, 400, and not 409.
  expect(await read(7)).toMatchObject({ status: 400, code: 'photos' });
  expect((await read(1)).status).toBe(502);
  expect((await person.ask('GET', '/api/photo/allowance')).body).toMatchObject({ left: 6, next: null });
  await trial.ask('POST', '/test/model', { off: true });
  expect(await read(1)).toMatchObject({ status: 503, code: 'notConfigured' });
  expect((await person.ask('GET', '/api/photo/allowance')).body).toMatchObject({ available: false, left: 0 });
});
