// What the reader makes of a calendar, against another one that knows nothing of it: files as the large programs and
// universities write them, and random ones of everything that the reader follows.
import ICAL from 'ical.js';
import { afterEach, expect, test, vi } from 'vitest';
import { parse } from './parse.ts';

const DAY = 86_400_000;
const FROM = Date.UTC(2026, 8, 1);
/**
 * 20 March 2027. Within these days New York changes its clocks twice, Berlin and Auckland once,
 * and Kolkata never.
 */
const TO = FROM + 200 * DAY;
const HERE = ['Europe/Berlin', 'America/New_York', 'Asia/Kolkata', 'Pacific/Auckland'];

afterEach(() => vi.unstubAllEnvs());

/**
 * Offsets come as standard, then daylight; rules as the change to daylight, then the change back.
 * Each DTSTART is the hour on the clock before the change: 02:00 going forward, 03:00 going back.
 * Zones that go back at 02:00 replace the latter, which occurs once in the text.
 */
const zone = (id: string, [std, dst]: [string, string], [to, back]: [string, string]) =>
  `BEGIN:VTIMEZONE
TZID:${id}
BEGIN:DAYLIGHT
TZOFFSETFROM:${std}
TZOFFSETTO:${dst}
DTSTART:19700101T020000
RRULE:FREQ=YEARLY;${to}
END:DAYLIGHT
BEGIN:STANDARD
TZOFFSETFROM:${dst}
TZOFFSETTO:${std}
DTSTART:19700101T030000
RRULE:FREQ=YEARLY;${back}
END:STANDARD
END:VTIMEZONE`;
const EUROPE: [string, string] = ['BYMONTH=3;BYDAY=-1SU', 'BYMONTH=10;BYDAY=-1SU'];
const ZONES = [
  zone('Europe/Berlin', ['+0100', '+0200'], EUROPE),
  zone('W. Europe Standard Time', ['+0100', '+0200'], EUROPE),
  zone('America/New_York', ['-0500', '-0400'], ['BYMONTH=3;BYDAY=2SU', 'BYMONTH=11;BYDAY=1SU']).replace(
    'T030000',
    'T020000',
  ),
  // As an office program writes whatever somebody has set by hand: one that is like New York's, and one like no other.
  zone('Customized Time Zone', ['-0500', '-0400'], ['BYDAY=2SU;BYMONTH=3', 'BYDAY=1SU;BYMONTH=11'])
    .replace('T030000', 'T020000')
    .replaceAll('19700101', '16010101'),
  zone(
    'Station',
    ['+0015', '+0130'],
    ['BYMONTH=4;BYMONTHDAY=8,9,10,11,12,13,14;BYDAY=TU', 'BYMONTH=9;BYDAY=3TH'],
  ),
];

// Once: it works out their changes of clocks anew whenever it is told of them.
const named = new ICAL.Component(ICAL.parse(['BEGIN:VCALENDAR', ...ZONES, 'END:VCALENDAR'].join('\n')));
// Random events name these zones by TZID, and registering them lets the other reader find the same
// offsets.
for (const one of named.getAllSubcomponents('vtimezone')) ICAL.TimezoneService.register(one);

/** Every start, with the length that its event says. Away from the edges, where a day is another one elsewhere. */
type Start = string;
/**
 * The other reader knows no window, so both lists have to pass this same cut before they can be
 * compared.
 */
const inside = (at: number) => at > FROM + 2 * DAY && at < TO - 2 * DAY;
/**
 * A timed start reads like "2026-09-08T17:00 150", a whole day like "2026-12-24 20160". Equal
 * texts mean the same instant and length, and sorting them as text gives both lists one order.
 */
const start = (day: string, at: number, minutes: number): Start =>
  `${day || new Date(at).toISOString().slice(0, 16)} ${minutes}`;

function ours(text: string): Start[] {
  const { events } = parse(text, { from: FROM, to: TO });
  return events
    .flatMap((e) =>
      e.occurrences.flatMap((o) => {
        const at = o.allDay ? Date.parse(`${o.date}T00:00Z`) : (o.start as number);
        // The length is the event's minutes, not end minus start, because it is measured on the
        // event's clock, also in a night in which clocks change.
        return inside(at)
          ? start(o.allDay ? o.date : '', at, o.allDay ? (o.days ?? 0) * 1440 : (e.minutes ?? 0))
          : [];
      }),
    )
    .sort();
}

function theirs(text: string): Start[] {
  const calendar = new ICAL.Component(ICAL.parse(text));
  const all = calendar.getAllSubcomponents('vevent');
  const instead = all.filter((e) => e.hasProperty('recurrence-id'));
  const out: Start[] = [];
  const take = (from: ICAL.Time, to: ICAL.Time) => {
    const day = from.isDate ? from.toString() : '';
    const at = day ? Date.parse(`${day}T00:00Z`) : from.toJSDate().getTime();
    // subtractDate leaves zones out of account, so this too is a difference on the clock.
    if (inside(at)) out.push(start(day, at, to.subtractDate(from).toSeconds() / 60));
  };
  for (const component of all) {
    // A changed day is handed to its series as an exception below; taking it here as well would
    // list it twice.
    if (instead.includes(component) || component.getFirstPropertyValue('status') === 'CANCELLED') continue;
    const uid = component.getFirstPropertyValue('uid');
    const exceptions = instead.filter((e) => e.getFirstPropertyValue('uid') === uid);
    const event = new ICAL.Event(component, { exceptions });
    if (!event.isRecurring()) {
      take(event.startDate, event.endDate);
      continue;
    }
    const each = event.iterator();
    // A rule without an end never stops giving starts, so the loop needs a bound. It lies 40 days
    // past the window because a later day may have been moved back into it.
    for (let next = each.next(); next && next.toJSDate().getTime() < TO + 40 * DAY; next = each.next()) {
      const { item, startDate, endDate } = event.getOccurrenceDetails(next);
      // For a replaced day, item and both dates are those of the replacement, so a moved day is
      // taken where it now stands and a cancelled one is left out.
      if (item.component.getFirstPropertyValue('status') !== 'CANCELLED') take(startDate, endDate);
    }
  }
  return out.sort();
}

/**
 * Everything is joined by line feeds first and turned to CRLF once. Text that had CRLF already
 * would get a second carriage return.
 */
const calendar = (...lines: string[]) =>
  ['BEGIN:VCALENDAR', 'VERSION:2.0', ...lines, 'END:VCALENDAR'].join('\n').replaceAll('\n', '\r\n');
const event = (lines: string) => `BEGIN:VEVENT\n${lines.trim()}\nEND:VEVENT`;

/**
 * The order of blocks and the week's first day matter here. With zones behind the events, they
 * must all be collected before any time is read. Every second week from Wednesday, 16 September,
 * with weeks from Sunday, goes on with the 27th and 30th; weeks from Monday would include Sunday
 * the 20th.
 */
const FORMS = {
  'a web calendar, with a changed and a cancelled day': calendar(
    'X-WR-CALNAME:Mira\nX-WR-TIMEZONE:Europe/Berlin',
    ZONES[0]!,
    event(`UID:choir@web
DTSTART;TZID=Europe/Berlin:20260908T190000
DTEND;TZID=Europe/Berlin:20260908T213000
RRULE:FREQ=WEEKLY;WKST=MO;UNTIL=20270209T225959Z;BYDAY=TU
EXDATE;TZID=Europe/Berlin:20261222T190000,20261229T190000
SUMMARY:Choir`),
    event(`UID:choir@web
RECURRENCE-ID;TZID=Europe/Berlin:20261013T190000
DTSTART;TZID=Europe/Berlin:20261014T200000
DTEND;TZID=Europe/Berlin:20261014T220000
SUMMARY:Choir`),
    event(`UID:choir@web
RECURRENCE-ID;TZID=Europe/Berlin:20261020T190000
STATUS:CANCELLED
DTSTART;TZID=Europe/Berlin:20261020T190000
DTEND;TZID=Europe/Berlin:20261020T213000
SUMMARY:Choir`),
  ),
  'an office program, with its own names of zones': calendar(
    'METHOD:PUBLISH',
    ZONES[1]!,
    event(`UID:040000008200E00074C5B7101A82E008
DTSTART;TZID="W. Europe Standard Time":20260916T140000
DTEND;TZID="W. Europe Standard Time":20260916T153000
RRULE:FREQ=WEEKLY;UNTIL=20270113T130000Z;INTERVAL=2;BYDAY=SU,WE;WKST=SU
SUMMARY;LANGUAGE=de:Übung
BEGIN:VALARM
TRIGGER:-PT15M
ACTION:DISPLAY
END:VALARM`),
    event(`UID:holiday
DTSTART;VALUE=DATE:20261224
DTEND;VALUE=DATE:20270107
X-MICROSOFT-CDO-BUSYSTATUS:OOF
SUMMARY:Weihnachten`),
  ),
  'a desktop calendar, with its zones behind the events': calendar(
    event(`UID:3F2A
DTSTART;TZID=America/New_York:20261001T220000
DURATION:PT3H30M
RRULE:FREQ=DAILY;INTERVAL=3;COUNT=40
SUMMARY:Night shift`),
    event(`UID:birthday
DTSTART;VALUE=DATE:19971105
RRULE:FREQ=YEARLY
SUMMARY:Birthday`),
    event(`UID:rent
DTSTART;VALUE=DATE:20260131
RRULE:FREQ=MONTHLY;UNTIL=20270131
SUMMARY:Rent`),
    ZONES[2]!,
  ),
  'a university, date by date in UTC': calendar(
    ...[
      '20261012T170000Z/20261012T200000Z',
      '20261019T170000Z/20261019T200000Z',
      '20261026T180000Z/20261026T210000Z',
    ].map((when, i) => {
      const [from, to] = when.split('/');
      // Of the two spaces that begin the last line, the first belongs to the fold and the second
      // to the name.
      return event(
        `UID:${i}@uni\nDTSTART:${from}\nDTEND:${to}\nSUMMARY:Seminar mit einem\n  sehr langen Namen`,
      );
    }),
  ),
  'an office program, with clocks set by hand': calendar(
    ZONES[3]!,
    ZONES[4]!,
    event(`UID:gym
DTSTART;TZID="Customized Time Zone":20261020T190000
DTEND;TZID="Customized Time Zone":20261020T200000
RRULE:FREQ=WEEKLY;COUNT=9
SUMMARY:Gym`),
    event(`UID:watch
DTSTART;TZID=Station:20260914T223000
DTEND;TZID=Station:20260915T063000
RRULE:FREQ=DAILY;INTERVAL=2;UNTIL=20261101T000000Z
EXDATE;TZID=Station:20260918T223000
SUMMARY:Watch`),
  ),
  'a timetable that names no zone': calendar(
    event(`UID:lec
DTSTART:20261013T081500
DTEND:20261013T094500
RRULE:FREQ=WEEKLY;UNTIL=20270202T235959;BYDAY=TU,TH
EXDATE:20261222T081500,20261224T081500
SUMMARY:Lecture`),
  ),
};

test.each(Object.entries(FORMS))('%s', (_, text) => {
  for (const here of HERE) {
    vi.stubEnv('TZ', here);
    const said = ours(text);
    // Two empty lists would be equal as well, so there has to be something to compare.
    expect(said.length).toBeGreaterThan(0);
    expect(said, here).toEqual(theirs(text));
  }
});

/** The same numbers for the same seed. */
function dice(seed: number) {
  let at = seed;
  const next = () => {
    // Math.imul keeps the low 32 bits exactly, where a plain product could lose them, and the
    // shift makes the sum unsigned. Divided by 2 ** 32 it is at least 0 and below 1.
    at = (Math.imul(at, 1_664_525) + 1_013_904_223) >>> 0;
    return at / 2 ** 32;
  };
  const below = (n: number) => Math.floor(next() * n);
  return { below, of: <T>(all: readonly T[]): T => all[below(all.length)] as T };
}

/**
 * Begins with Monday while getUTCDay begins with Sunday, hence the shift by 6 where the first day
 * is looked up: Sunday, 0, becomes 6.
 */
const WEEKDAYS = ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'];
const plain = (at: number) => new Date(at).toISOString().replace(/[-:]|\.\d+/g, '');

/** One event of everything that the reader follows. Its hours are none that clocks leave out or go through twice. */
function random(seed: number): string {
  // Each draw moves the dice on, so a draw added or reordered below changes the events of the
  // seeds.
  const { below, of } = dice(seed);
  const names = ['Europe/Berlin', 'America/New_York', 'Customized Time Zone', 'Station'];
  const where = of([...names.map((name) => `;TZID=${name}`), 'Z', '', ';VALUE=DATE']);
  const isDate = where === ';VALUE=DATE';
  // From 400 days before the window to 159 days into it, between 05:00 and 21:55 in steps of five
  // minutes. The number is a clock reading kept as if it were UTC.
  const first = FROM - 400 * DAY + below(560) * DAY + (5 * 60 + below(17 * 12) * 5) * 60_000;
  const written = (at: number) => {
    const text = plain(at).slice(0, isDate ? 8 : 15);
    return where === 'Z' ? `:${text}Z` : `${where}:${text}`;
  };
  const freq = of(['DAILY', 'WEEKLY', 'WEEKLY', 'WEEKLY', 'MONTHLY', 'YEARLY']);
  const rule = [`FREQ=${freq}`];
  if (below(2)) rule.push(`INTERVAL=${1 + below(4)}`);
  if (freq === 'WEEKLY' && below(3)) {
    const days = new Set(Array.from({ length: 1 + below(3) }, () => of(WEEKDAYS)));
    // The first day is one of them, as every program writes it.
    days.add(WEEKDAYS[(new Date(first).getUTCDay() + 6) % 7] as string);
    rule.push(`BYDAY=${[...days].join(',')}`);
    if (below(2)) rule.push(`WKST=${of(['MO', 'SU'])}`);
  }
  const last = first + below(500) * DAY;
  const end = below(3);
  if (end === 1) rule.push(`COUNT=${1 + below(60)}`);
  // The reading gets a Z even for a named zone, so it isn't the instant of that day's start. For
  // New York at 20:00 it means 16:00 or 15:00 there, and the last day falls away.
  if (end === 2)
    rule.push(`UNTIL=${isDate ? plain(last).slice(0, 8) : where ? plain(last) : plain(last).slice(0, 15)}`);
  // Up to 2000 minutes, so an event may run past midnight and longer than a day.
  const length = isDate ? `P${1 + below(4)}D` : `PT${5 * (1 + below(400))}M`;
  // One at most: the other reader overlooks a day that follows one on which nothing was.
  const out = below(2) ? [`EXDATE${written(first + 7 * below(60) * DAY)}`] : [];
  return event(
    [`UID:${seed}`, `DTSTART${written(first)}`, `DURATION:${length}`, `RRULE:${rule.join(';')}`, ...out].join(
      '\n',
    ),
  );
}

/**
 * The UID of a random event is its seed. With SEED set to it and ROUNDS to 1, that one event is
 * run again.
 */
const { SEED = '1', ROUNDS = '250' } = process.env;

test.each(HERE)('random calendars, read in %s', (here) => {
  vi.stubEnv('TZ', here);
  for (let seed = Number(SEED); seed < Number(SEED) + Number(ROUNDS); seed++) {
    const text = calendar(...ZONES, random(seed));
    const said = ours(text);
    const known = theirs(text);
    // Entries hold no commas, so the joined texts differ exactly when the lists do. The event
    // itself is the message of a failure.
    if (said.join() !== known.join()) expect(said, random(seed)).toEqual(known);
  }
});
