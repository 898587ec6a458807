/*
 * Feeds short calendar texts through parse over a fixed window of time and compares the events
 * that come out: their zone, length, days, and what is reported as unread. The event bodies are
 * wrapped into a calendar, parsed, and mostly boiled down to a list of month and day. The
 * machine's zone is set to Berlin before each test, so days and minutes without a zone of their
 * own are Berlin readings. The last group hands the parsed events on to toTimetable and checks the
 * entries made of them.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { durationMin } from './lines.ts';
import { type IcsEvent, parse } from './parse.ts';
import { toTimetable } from './timetable.ts';

beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => vi.unstubAllEnvs());

/**
 * Months count from 0, so this is 1 October 2026, 00:00 UTC, which is already 02:00 in Berlin. The
 * 200 days after it end on 19 April 2027.
 */
const FROM = Date.UTC(2026, 9, 1);
const window = { from: FROM, to: FROM + 200 * 86_400_000 };

/**
 * Blocks are joined by CRLF while the bodies use a bare line feed, so both kinds of line end have
 * to be read. Without events it gives an empty calendar.
 */
const file = (...events: string[]) =>
  ['BEGIN:VCALENDAR', ...events.flatMap((e) => ['BEGIN:VEVENT', e, 'END:VEVENT']), 'END:VCALENDAR'].join(
    '\r\n',
  );
const read = (...events: string[]): IcsEvent[] => parse(file(...events), window).events;
/**
 * Cuts off the year, so 2026-10-07 becomes 10-07. An event that was not given stays undefined
 * instead of throwing.
 */
const days = (event: IcsEvent | undefined) => event?.occurrences.map((o) => o.date.slice(5));

test('a series keeps its hour across a change of clocks', () => {
  const [event] = read(
    'SUMMARY:Lab\\, wet\nDTSTART;TZID=Europe/London:20261020T090000\nDTEND;TZID=Europe/London:20261020T103000\nRRULE:FREQ=WEEKLY;COUNT=2',
  );
  expect(event).toMatchObject({ title: 'Lab, wet', zone: 'Europe/London', minutes: 90 });
  expect(event?.occurrences.map((o) => [o.from, o.zfrom, o.zto])).toEqual([
    [600, 540, 630],
    [600, 540, 630],
  ]);
  // 09:00 in London is 08:00 UTC on 20 October and 09:00 UTC on the 27th, so the gap is a week and
  // an hour. Berlin changes in the same night, which keeps its reading at 600.
  expect((event?.occurrences[1]?.start ?? 0) - (event?.occurrences[0]?.start ?? 0)).toBe(
    7 * 86_400_000 + 3_600_000,
  );
});

test.each([
  ['DTSTART:20261101T080000Z', 'UTC', 540],
  ['DTSTART;TZID="W. Europe Standard Time":20261101T080000', 'Europe/Berlin', 480],
  ['DTSTART;TZID=/Asia/Tokyo:20261101T080000', 'Asia/Tokyo', 0],
  ['DTSTART;TZID=Mars/Base:20261101T080000', null, 480],
  ['DTSTART:20261101T080000', null, 480],
])('%s', (start, zone, from) => {
  const [event] = read(start);
  // 08:00 in Tokyo is 23:00 UTC of the day before and midnight in Berlin, hence 0. A zone that is
  // unknown gives null and leaves the hour as written, 480.
  expect([event?.zone, event?.occurrences[0]?.from]).toEqual([zone, from]);
});

const clockOf = (offset: string) =>
  `BEGIN:VTIMEZONE\r\nTZID:Customized\r\nBEGIN:STANDARD\r\nDTSTART:16010101T000000\r\nTZOFFSETFROM:${offset}\r\nTZOFFSETTO:${offset}\r\nEND:STANDARD\r\nEND:VTIMEZONE\r\nBEGIN:VEVENT`;

test.each([
  ['one that is known', '+0530', 'Asia/Kolkata', 210],
  ['one like no other', '+0017', 'UTC', 523],
])('a zone that only the file explains: %s', (_, offset, zone, from) => {
  // Only the first BEGIN:VEVENT is replaced, and the replacement ends with that line again, so the
  // zone lands before the event. At +0017, 08:00 is 07:43 UTC and 08:43 in Berlin, which is 523.
  const text = file('DTSTART;TZID=Customized:20261101T080000').replace('BEGIN:VEVENT', clockOf(offset));
  const [event] = parse(text, window).events;
  expect([event?.zone, event?.occurrences[0]?.from, event?.adrift]).toEqual([zone, from, undefined]);
  expect(read('DTSTART;TZID=Customized:20261101T080000')[0]).toMatchObject({ zone: null, adrift: true });
});

test('a calendar’s own zone counts where a time names none', () => {
  // The line has to stand outside an event, since inside one it would be kept as a property of
  // that event.
  const text = file('DTSTART:20261101T080000').replace(
    'BEGIN:VEVENT',
    'X-WR-TIMEZONE:Asia/Tokyo\r\nBEGIN:VEVENT',
  );
  expect(parse(text, window).events[0]?.zone).toBe('Asia/Tokyo');
});

describe('rules', () => {
  // Only real starts use up a COUNT: from 31 August, September and November are passed over, so
  // the third is 31 December. Starts before the window count too: five days a week for 404 weeks
  // are 2020, the last on Friday, 2 October 2026.
  test.each([
    ['20261007T100000', 'FREQ=WEEKLY;BYDAY=MO,WE;COUNT=4', ['10-07', '10-12', '10-14', '10-19']],
    ['20261005T100000', 'FREQ=WEEKLY;BYDAY=TU;COUNT=2', ['10-06', '10-13']],
    ['20261007T100000', 'FREQ=WEEKLY;INTERVAL=2;BYDAY=MO,WE;COUNT=3', ['10-07', '10-19', '10-21']],
    ['20261009T100000', 'FREQ=DAILY;BYDAY=MO,TU,WE,TH,FR;COUNT=3', ['10-09', '10-12', '10-13']],
    ['20260831T100000', 'FREQ=MONTHLY;COUNT=3', ['10-31', '12-31']],
    ['20240229T100000', 'FREQ=YEARLY', []],
    ['20260923T100000', 'FREQ=WEEKLY;COUNT=4', ['10-07', '10-14']],
    ['20261007T100000', 'FREQ=WEEKLY;UNTIL=20261014', ['10-07', '10-14']],
    // Begun years ago, and still on.
    ['20190107T100000', 'FREQ=DAILY;UNTIL=20261002T235959Z', ['10-01', '10-02']],
    ['20190107T100000', 'FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR;COUNT=2020', ['10-01', '10-02']],
  ])('%s %s', (start, rule, dates) => {
    // A series without a start in the window gives no event at all, which is compared as an empty
    // list.
    expect(days(read(`DTSTART:${start}\nRRULE:${rule}`)[0]) ?? []).toEqual(dates);
  });

  test('a last day is one of the event’s own clock', () => {
    // In the evening of New York, the last day is over in Berlin.
    const [event] = read('DTSTART;TZID=America/New_York:20261006T200000\nRRULE:FREQ=WEEKLY;UNTIL=20261013');
    expect(event?.occurrences.map((o) => o.zdate)).toEqual(['2026-10-06', '2026-10-13']);
    // 07:00 on 8 October in Tokyo is 22:00 UTC on the 7th, so a last day that ended by UTC would
    // let a third start in.
    const early = read('DTSTART;TZID=Asia/Tokyo:20261006T070000\nRRULE:FREQ=DAILY;UNTIL=20261007')[0];
    expect(early?.occurrences.map((o) => o.zdate)).toEqual(['2026-10-06', '2026-10-07']);
  });

  test('one that began before the window is named', () => {
    const { unread } = parse(
      file(
        'SUMMARY:Board\nDTSTART:20260907T100000\nRRULE:FREQ=MONTHLY;BYDAY=1MO',
        'SUMMARY:Over\nDTSTART:20260107T100000\nRRULE:FREQ=MONTHLY;BYDAY=1MO;UNTIL=20260601',
        'SUMMARY:Some day',
        'SUMMARY:Past\nDTSTART:20260107T100000',
      ),
      window,
    );
    // "Over" ended before the window and "Past" has no rule, so nobody misses anything and both
    // are merely skipped.
    expect(unread).toEqual([
      { title: 'Board', why: 'rule' },
      { title: 'Some day', why: 'start' },
    ]);
  });

  test('one that is not followed gives its first day, and says so', () => {
    for (const rule of ['FREQ=MONTHLY;BYDAY=1MO', 'FREQ=MONTHLY;BYMONTHDAY=3', 'FREQ=HOURLY']) {
      const [event] = read(`DTSTART:20261007T100000\nRRULE:${rule}`);
      expect([event?.unsupported, event?.rule, days(event)]).toEqual([true, null, ['10-07']]);
    }
  });
});

test('days that are left out, moved and cancelled', () => {
  const moved = 'UID:a\nRECURRENCE-ID;TZID=Europe/Berlin:20261014T100000\nDTSTART:20261015T120000';
  const gone = 'UID:a\nRECURRENCE-ID:20261021T080000Z\nDTSTART:20261021T100000\nSTATUS:CANCELLED';
  const series =
    'UID:a\nDTSTART:20261007T100000\nRRULE:FREQ=WEEKLY;COUNT=5\nEXDATE;TZID=Europe/London:20261028T090000,nonsense';
  const { events, skipped } = parse(file(series, moved, gone), window);
  // The three ways of naming a day all meet at one instant: 08:00 UTC on the 21st and 09:00 London
  // on the 28th are both 10:00 in Berlin. The cancelled day is the one skipped.
  expect([events.map(days), skipped]).toEqual([[['10-07', '11-04'], ['10-15']], 1]);
});

test('days that are written out one by one, also beside a rule', () => {
  const listed = 'DTSTART:20261007T100000\nRDATE:20261016T100000,20261009T100000';
  const beside =
    'DTSTART:20261007T100000\nRRULE:FREQ=WEEKLY;COUNT=2\nRDATE;VALUE=PERIOD:20261014T100000/PT1H,20261015T080000Z/PT1H';
  const whole =
    'DTSTART;VALUE=DATE:20261007\nRDATE;VALUE=DATE:20261020\nRDATE:20261021T100000\nEXDATE;VALUE=DATE:20261007';
  // Listed days are sorted, one that the rule gives too is told once, and a timed day beside a
  // whole-day start is dropped.
  expect([listed, beside, whole].map((text) => read(text).map(days))).toEqual([
    [['10-07', '10-09', '10-16']],
    [['10-07', '10-14', '10-15']],
    [['10-20']],
  ]);
});

test('lengths', () => {
  const minutes = (more: string) => read(`DTSTART:20261007T100000${more}`)[0]?.minutes;
  expect([minutes(''), minutes('\nDTEND:20261007T090000'), minutes('\nDURATION:PT1H30M')]).toEqual([
    null,
    0,
    90,
  ]);
  const span = (more: string) => read(`DTSTART;VALUE=DATE:20261007${more}`)[0]?.occurrences[0]?.days;
  // The end of a whole day is exclusive, so the 7th to the 9th are 2 days. One hour rounds to 0
  // days and is raised to 1.
  expect([
    span(''),
    span('\nDTEND;VALUE=DATE:20261009'),
    span('\nDURATION:P3D'),
    span('\nDURATION:PT1H'),
  ]).toEqual([1, 2, 3, 1]);
  expect(['-PT15M', 'P1W', 'PT90S', 'P', 'soon'].map(durationMin)).toEqual([-15, 10_080, 2, 0, null]);
});

test('folded lines, alarms and places that are links', () => {
  const [event] = read(
    'SUMMARY:Read\n ing group\nSUMMARY:Second\nLOCATION:https://uni.zoom.us/j/1\nBEGIN:VALARM\nDESCRIPTION:https://meet.google.com/x\nEND:VALARM\nDTSTART:20261007T100000',
  );
  // DTSTART comes after the alarm, so the event has a start only if END:VALARM leads back to its
  // own level.
  expect(event).toMatchObject({ title: 'Reading group', location: '', link: 'https://uni.zoom.us/j/1' });
  expect(parse(`${file()}BEGIN:VEVENT\nDTSTART:20261007T100000`, window).events).toEqual([]);
  expect([parse(null).events, parse('%PDF-1.7 \u0000').events]).toEqual([[], []]);
});

// Each series has some 740,000 days before the window, so the first index has to be found by
// division.
test('years of a daily series cost no time', () => {
  const from = performance.now();
  parse(
    file(...Array.from({ length: 2000 }, () => 'DTSTART:00010101T100000\nRRULE:FREQ=DAILY;UNTIL=20261002')),
    window,
  );
  // Walked through day by day they take minutes.
  expect(performance.now() - from).toBeLessThan(10_000);
});

describe('as entries of the timetable', () => {
  const entries = (...events: string[]) => toTimetable(read(...events), { uid: () => 'id' }).groups;

  test('a weekly series is one, with the weeks it skips', () => {
    const [group] = entries(
      'UID:a\nSUMMARY:Lecture\nDTSTART;TZID=Europe/London:20261005T090000\nDURATION:PT90M\nLOCATION:Hall B\nRRULE:FREQ=WEEKLY;COUNT=4\nEXDATE;TZID=Europe/London:20261012T090000',
    );
    expect([group?.weekly, group?.count]).toEqual([true, 3]);
    // Start and end are London's hours, as zone says; in Berlin it begins at 10:00.
    expect(group?.entries).toEqual([
      {
        id: 'id',
        name: 'Lecture',
        day: 1,
        start: '09:00',
        end: '10:30',
        kind: 'class',
        source: 'ics',
        uid: 'a',
        assumed: false,
        location: 'Hall B',
        zone: 'Europe/London',
        from: '2026-10-05',
        until: '2026-10-26',
        skip: ['2026-10-12'],
      },
    ]);
  });

  test.each([
    ['DTSTART:20261005T090000\nRRULE:FREQ=WEEKLY;INTERVAL=2;COUNT=3', 3, '10:00'],
    ['DTSTART:20261005T090000\nRRULE:FREQ=WEEKLY;BYDAY=MO,WE;COUNT=3', 3, '10:00'],
    ['DTSTART:20261005T233000', 1, '24:00'],
    ['DTSTART:20261005T100000\nDTEND:20261005T100000', 1, '10:05'],
    ['DTSTART:20261005T230000\nDTEND:20261006T010000', 1, '24:00', 60],
    ['DTSTART:20261006T230000Z\nDTEND:20261007T013000Z', 1, '24:00', 90],
    // Clocks change in that night.
    ['DTSTART;TZID=Europe/Paris:20261024T224500\nDTEND;TZID=Europe/Paris:20261025T071500', 1, '24:00', 435],
  ])('%s is dated', (event, count, end, past?: number) => {
    const [group] = entries(event);
    expect([group?.entries.map((e) => !!e.date), group?.end]).toEqual([Array(count).fill(true), end]);
    // Minutes past midnight on the event's own clock. The Paris night lasts 570 minutes but reads
    // as 510 on the clock; less the 75 before midnight that leaves 435, which is 07:15.
    expect(group?.entries[0]?.past).toBe(past);
  });
});
