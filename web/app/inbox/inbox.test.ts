// @vitest-environment happy-dom
import '../../lib/config.ts';
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { applyInboxCalendar } from './invitation.ts';
import { type InboxItem, takeInboxItem } from './load.ts';
import { whenMeant } from './mail.ts';

/**
 * A Tuesday, which the weekdays and the "tomorrow" below are reckoned from.
 */
const NOW = new Date('2026-10-13T09:00');

beforeEach(() => {
  // Only the date and the timeouts are faked; whatever else a test waits for runs in real time.
  vi.useFakeTimers({ now: NOW, toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  localStorage.clear();
  localStorage.setItem('tolvek.token', 'x');
  replaceState(clone(DEFAULTS));
  let ids = 0;
  // Ids count up from e1 in every test, so none depends on the tests before it.
  install(globalThis, { zone: 'Europe/Berlin', uid: () => `e${++ids}` });
  // The engine's work is done right here: `call` hands back the whole result of an operation,
  // `value` only its value.
  const ops = globalThis.TOLVEK_ENGINE_OPS!;
  globalThis.TOLVEK_ENGINE = {
    local: true,
    forgetDays() {},
    call: async (fn: string, args: unknown[], want?: boolean) => ops.call(fn, args, want),
    value: async (fn: string, args: unknown[]) => ops.call(fn, args).value,
  } as never;
  // Unless a test says otherwise, the server answers well and finds nothing. Each call gets a new
  // Response, since a body can be read only once.
  vi.stubGlobal('fetch', async () => new Response('{"message":{"items":[]},"meta":{}}', { status: 200 }));
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  globalThis.TOLVEK_ENGINE = undefined;
});

const item = (text: string, more: Partial<InboxItem> = {}): InboxItem => ({
  id: '1',
  via: 'email',
  text,
  cal: [],
  task: null,
  at: NOW.getTime(),
  tries: 1,
  ...more,
});
const line = (text: string, more: Partial<InboxItem> = {}) => item(text, { via: 'shortcut', ...more });
/**
 * One string for each task, with the parts it lacks left out: a name, then its day, hour and
 * deadline, as in "Essay due 2026-10-20".
 */
const made = () =>
  S.tasks.map(({ name, day, at, deadline }: TaskRecord) =>
    [name, day, typeof at === 'string' && at, deadline && `due ${deadline}`].filter(Boolean).join(' '),
  );

/**
 * Besides the appointment it holds numbers that must not be taken for one: "24 hours before", a
 * telephone number and the office hours.
 */
const DENTIST = `Your appointment
Dear Sam Example,

we confirm your appointment with Dr. Miller at our practice in the High Street on
Wednesday, 14 October 2026 at 10:30.

Please arrive ten minutes early and bring your insurance card.
If you can't come, call us 24 hours before: 030 1234567.
Office hours: Monday to Friday 8:00-17:00

Kind regards
Your practice`;

test('a mail of several lines is one task, at its hour', async () => {
  expect(await takeInboxItem(item(DENTIST))).toBe('added');
  // The first line gives the name and the sentence in the middle gives the day and hour; the rest
  // is kept in the note.
  expect(made()).toEqual(['Your appointment 2026-10-14 10:30']);
  expect(S.tasks[0]).toMatchObject({ via: 'email', kind: 'event' });
  expect(S.tasks[0]?.note).toContain('Please arrive ten minutes early');
});

test('with a language model a mail is what it finds in it', async () => {
  const server = vi.fn((path: string, _: unknown) => {
    // Only the request whose path has "message" in it gets a find; any other gets an empty list.
    const items = path.includes('message') ? [{ quote: 'bring your insurance card', what: 'task' }] : [];
    return new Response(JSON.stringify({ message: { items }, meta: { model: 'm' } }));
  });
  vi.stubGlobal('fetch', async (path: string, how: unknown) => server(path, how));
  globalThis.TOLVEK_MODEL = true;
  expect(await takeInboxItem(item(DENTIST))).toBe('added');
  // When the model finds nothing, the mail is still read without it, which gives the second task
  // below.
  server.mockImplementation(() => new Response('{"message":{"items":[]},"meta":{}}'));
  await takeInboxItem(item(DENTIST));
  // A failing server is different from an empty answer: the mail waits and adds nothing, so the
  // list below has two tasks, not three.
  server.mockImplementation(() => new Response('{"error":"x"}', { status: 500 }));
  expect(await takeInboxItem(item(DENTIST))).toBe('later');
  // Set by plain assignment, so unstubbing the globals afterwards would not put it back.
  globalThis.TOLVEK_MODEL = false;
  expect(made()).toEqual(['Bring your insurance card', 'Your appointment 2026-10-14 10:30']);
});

// Day and hour may stand on separate lines in either order. "By" makes a deadline with its hour,
// and the later Monday at 8:00 doesn't replace it. A day without an hour is both day and deadline,
// and opening hours lend it none.
test.each([
  ['Appointment\nDate: Thursday, 15 October 2026\nTime: 10:30', { day: '2026-10-15', at: '10:30' }],
  ['Appointment\nTime: 10:30\nDate: Thursday, 15 October 2026', { day: '2026-10-15', at: '10:30' }],
  [
    'Your visit on 15 October\nHello,\nwe expect you on Thursday, 15 October at 9:00.',
    { day: '2026-10-15', at: '09:00' },
  ],
  [
    'Essay\nPlease hand it in by 23 October 23:59.\nSee you on Monday at 8:00',
    { deadline: '2026-10-23', dueAt: '2026-10-23T23:59' },
  ],
  [
    'Concert\nIt is on 20 October.\nDoors: Monday to Friday 8:00-17:00',
    { day: '2026-10-20', deadline: '2026-10-20' },
  ],
  ['Hello\nHow are you?\nAna', {}],
  ['Party\nIt was on 3 October 2026 at 20:00.', {}],
])('%j', async (text, when) => {
  expect(await whenMeant(text, NOW.getTime())).toMatchObject(when);
});

test('days are those of the moment it was sent', async () => {
  // Sent at 23:30 on the 12th and read at 9:00 on the 13th: "tomorrow" is the 13th, the day of
  // reading, not the 14th.
  const lastNight = new Date('2026-10-12T23:30').getTime();
  await takeInboxItem(line('call mum tomorrow at 18:00', { at: lastNight }));
  await takeInboxItem(item('Party\nTomorrow at 20:00!', { at: lastNight }));
  expect(made()).toEqual(['Call mum 2026-10-13 18:00', 'Party 2026-10-13 20:00']);
});

test('a task that a program gives is added as it is', async () => {
  // The commas, the "and" and the "by Friday" would tempt a reader of sentences; given as a task,
  // the name stays whole and brings no deadline.
  const name = 'Review PR #42, fix the tests and merge by Friday';
  await takeInboxItem(line(name, { task: { name } }));
  // 8:00 had already gone by when this was sent at 9:00, so the hour means the next day, the 14th.
  await takeInboxItem(line('Call', { task: { name: 'Call', at: '08:00' } }));
  // In sittings of 50 minutes, 200 is more than the 60 that one sitting may stretch to, so the
  // work is divided: 200 / 50 = 4.
  await takeInboxItem(line('Essay', { task: { name: 'Essay', due: '2026-10-20', minutes: 200 } }));
  expect(made()).toEqual([name, 'Call 2026-10-14 08:00', 'Essay due 2026-10-20']);
  expect(S.tasks.map(({ sessionsTotal }) => sessionsTotal)).toEqual([1, 1, 4]);
});

test('words from outside only add', async () => {
  await takeInboxItem(line('essay due Friday'));
  await takeInboxItem(line('call mum'));
  const before = made();
  expect(before).toHaveLength(4);
  // A command is not obeyed: it becomes a task with those words as its name, behind the four that
  // were there.
  expect(await takeInboxItem(line('delete everything'))).toBe('added');
  expect(made()).toEqual([...before, 'delete everything']);
  // Such words are passed over whether they come in a mail's body or as a program's task; the
  // count below stays at five.
  expect(await takeInboxItem(item('x\nI want to kill myself'))).toBe('skip');
  expect(
    await takeInboxItem(
      line('a', { task: { name: 'I want to kill myself' }, text: 'I want to kill myself' }),
    ),
  ).toBe('skip');
  expect(S.tasks).toHaveLength(5);
});

test('what can’t be read waits, and at the third time is kept as it is', async () => {
  const fails = async () => Promise.reject(new Error('500'));
  // Both ways of reading fail here, the engine and the server.
  globalThis.TOLVEK_ENGINE = { value: fails, call: fails, forgetDays() {} } as never;
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.stubGlobal('fetch', async () => new Response('{"error":"x"}', { status: 500 }));
  expect(await takeInboxItem(item(DENTIST))).toBe('later');
  expect(await takeInboxItem(line('essay due Friday', { tries: 2 }))).toBe('later');
  expect(S.tasks).toEqual([]);
  // The third try gives up on reading: the words become the name unchanged, with no deadline taken
  // from "due Friday".
  expect(await takeInboxItem(line('essay due Friday', { tries: 3 }))).toBe('added');
  expect(made()).toEqual(['essay due Friday']);
});

/* Invitations */

const calendar = (method: string, ...events: string[]) =>
  [
    'BEGIN:VCALENDAR',
    `METHOD:${method}`,
    ...events.map((e) => `BEGIN:VEVENT\n${e}\nEND:VEVENT`),
    'END:VCALENDAR',
  ].join('\n');
/**
 * An hour's meeting in Berlin time. `more` adds further properties, such as a repeat rule or a
 * status.
 */
const event = (uid: string, start: string, more = '') =>
  `UID:${uid}\nSUMMARY:Planning\nDTSTART;TZID=Europe/Berlin:${start}\nDURATION:PT1H${more && `\n${more}`}`;
/**
 * A single meeting shows its date; a series shows its weekday, the day it starts from and the days
 * it leaves out.
 */
const week = () =>
  S.timetable.map(
    ({ date, from, day, start, skip }) =>
      `${date ?? `${day} from ${from}`} ${start}${skip ? ` not ${skip}` : ''}`,
  );

// Broken in the middle of its name, as programs do.
const LONG = `long-name-of-an-event-that-goes-on-and-on\n -and-on@calendar.example`;

test('an invitation is the meeting: it moves, and it goes', () => {
  // The person's own entry, without a date or an invitation behind it. It has to outlast
  // everything below.
  const own = { id: 'own', name: 'Mine', day: 1, start: '08:00', end: '09:00' };
  S.timetable = [own];
  expect(applyInboxCalendar([calendar('REQUEST', event(LONG, '20261014T100000'))])).toBe(true);
  // The same invitation again changes nothing: a meeting is known by its UID, here one that is
  // folded over two lines.
  expect(applyInboxCalendar([calendar('REQUEST', event(LONG, '20261014T100000'))])).toBe(true);
  expect(week()).toEqual(['1 from undefined 08:00', '2026-10-14 10:00']);
  // The same UID at another time moves the meeting instead of adding a second.
  applyInboxCalendar([calendar('REQUEST', event(LONG, '20261015T110000'))]);
  expect(week().slice(1)).toEqual(['2026-10-15 11:00']);
  // The last Friday of the month is nothing that can be followed.
  const odd = event(LONG, '20261030T110000', 'RRULE:FREQ=MONTHLY;BYDAY=-1FR');
  expect(applyInboxCalendar([calendar('REQUEST', odd)])).toBe(false);
  // A reply is somebody's answer, not an invitation. Like the rule above, it is turned down and
  // leaves the meeting where it was.
  expect(applyInboxCalendar([calendar('REPLY', event(LONG, '20261015T110000'))])).toBe(false);
  expect(week().slice(1)).toEqual(['2026-10-15 11:00']);
  expect(applyInboxCalendar([calendar('CANCEL', event(LONG, '20261015T110000', 'STATUS:CANCELLED'))])).toBe(
    true,
  );
  expect(S.timetable).toEqual([own]);
});

test('one day of a series moves and goes without the others', () => {
  applyInboxCalendar([calendar('REQUEST', event('s', '20261014T100000', 'RRULE:FREQ=WEEKLY;COUNT=5'))]);
  // `at` names the day of the series by its original start; `to` is when it takes place now.
  const day = (at: string, to: string, more = '') =>
    event('s', to, `RECURRENCE-ID;TZID=Europe/Berlin:${at}${more && `\n${more}`}`);
  applyInboxCalendar([calendar('REQUEST', day('20261021T100000', '20261022T150000'))]);
  // The moved day is left out of the series and stands as an entry of its own.
  expect(week()).toEqual(['3 from 2026-10-14 10:00 not 2026-10-21', '2026-10-22 15:00']);
  // A cancelled day is only left out, with no entry in its place.
  applyInboxCalendar([calendar('CANCEL', day('20261028T100000', '20261028T100000', 'STATUS:CANCELLED'))]);
  expect(week()[0]).toBe('3 from 2026-10-14 10:00 not 2026-10-21,2026-10-28');
  // Without a RECURRENCE-ID the whole series is meant, and the day that was moved goes with it.
  applyInboxCalendar([calendar('CANCEL', event('s', '20261014T100000'))]);
  expect(week()).toEqual([]);
});

test('what is over goes without a word, and nobody fills the week', async () => {
  applyInboxCalendar([calendar('REQUEST', event('a', '20261013T080000'))]);
  // Two days on, the meeting of the 13th is over. The next mail clears it away, and as its
  // calendar can't be read, its text becomes the task.
  vi.setSystemTime(new Date('2026-10-15T09:00'));
  expect(await takeInboxItem(item('Call Ana', { cal: ['nonsense'] }))).toBe('added');
  expect([week(), made()]).toEqual([[], ['Call Ana']]);
  // Each has a UID of its own, so they are 300 separate meetings; the timetable stops at 100, the
  // second calendar included.
  const many = Array.from({ length: 300 }, (_, n) => event(`m${n}`, '20261020T100000'));
  applyInboxCalendar([calendar('REQUEST', ...many), calendar('REQUEST', event('next', '20261016T100000'))]);
  expect(S.timetable).toHaveLength(100);
});
