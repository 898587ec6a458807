/*
 * Holds the small rules of the desktop program to worked examples: addresses, times, notes and
 * alarms, toast text, the offline copy, the widget's place, the day's rows, words and versions.
 * The functions are called directly with fixed values, and the time comes in as an argument where
 * a rule depends on it, so no clock has to be faked. A few tests feed one result into the next
 * call, as with kept notes and alarms, and there the order of the lines matters. Refused input
 * matters as much here as accepted input.
 */
import { expect, test } from 'vitest';
import { plainAgent } from './agent.ts';
import { dayRows } from './day.ts';
import { bundledFile, isNetDown } from './offline.ts';
import { widgetPlace } from './place.ts';
import { type Alarm, addAlarm, due, nextAt, nextWait, noteFrom, scheduleNotes } from './schedule.ts';
import { wordsOf } from './strings.ts';
import { xml } from './toast.ts';
import { allowedHost, appUrl, DEFAULT, isAppUrl, mayNavigate } from './urls.ts';
import { cmpVer } from './versions.ts';

/**
 * Taken from DEFAULT, so the cases below follow when the default address changes.
 */
const HOME = new URL(DEFAULT).hostname;

test('addresses of the application', () => {
  expect(appUrl('http://localhost:4180/app')).toBe('http://localhost:4180/app');
  // The last one merely begins with localhost, so a comparison by prefix would let it in. Each of
  // them falls back to DEFAULT.
  for (const bad of ['', 'x', 'http://example.org/', 'file:///etc', 'http://localhost.example.org/'])
    expect(appUrl(bad)).toBe(DEFAULT);
  expect(['www.', 'a.b.', ''].map((sub) => allowedHost(sub + HOME, DEFAULT))).toEqual([true, true, true]);
  // `evil` stands directly before the host name, without a dot, so a bare test of the ending would
  // take it for a subdomain.
  expect(['', `evil${HOME}`, `${HOME}.evil.example`].map((host) => allowedHost(host, DEFAULT))).toEqual([
    false,
    false,
    false,
  ]);
  // A local address counts only when the application itself is set to it, and plain http on the
  // right host doesn't count.
  expect(isAppUrl('http://localhost:1/app', DEFAULT)).toBe(false);
  expect(isAppUrl('http://localhost:1/app', 'http://localhost:1/app')).toBe(true);
  expect(isAppUrl(`http://${HOME}/app`, DEFAULT)).toBe(false);
});

test('only the program’s own pages are files it shows', () => {
  const may = (address: string) => mayNavigate(address, DEFAULT, 'file:///opt/Tolvek/pages');
  expect(may('file:///opt/Tolvek/pages/offline.html')).toBe(true);
  // In turn: another folder with the same last name, a path that climbs out, a folder below the
  // pages, a script address, and a program file on the site's own host with its ending in
  // capitals.
  for (const address of [
    'file:///home/me/pages/offline.html',
    'file:///opt/Tolvek/pages/../../etc/x.html',
    'file:///opt/Tolvek/pages/sub/x.html',
    'javascript:alert(1)',
    `https://${HOME}/setup.EXE`,
  ])
    expect(may(address), address).toBe(false);
});

test('when a clock next reads a time', () => {
  const now = new Date(2026, 6, 6, 7, 0, 20).getTime();
  // Both sides are built from local calendar parts, so the result doesn't hang on the time zone.
  // Month 6 is July.
  const day = (date: number, h: number, m = 0) => new Date(2026, 6, date, h, m).getTime();
  expect(nextAt(7, 0, now)).toBe(day(6, 7));
  // The clock stands 20 seconds past seven, which is under the 30 seconds of JUST_PASSED, so seven
  // still means today. With 11 seconds more it is 31, and the answer moves to the 7th.
  expect(nextAt(7, 0, now + 11_000)).toBe(day(7, 7));
  expect(nextAt('23', 59, now)).toBe(day(6, 23, 59));
  // Number() would turn both null and [] into 0, a valid hour. They are refused because nextAt
  // takes only numbers and strings.
  for (const [h, m] of [
    [24, 0],
    [7, 60],
    [7.5, 0],
    [null, 0],
    [-1, 0],
    [[], 0],
  ])
    expect(nextAt(h, m, now)).toBe(null);
});

test('what is kept of reminders and alarms', () => {
  const at = (ms: number) => ({ schedule: { at: ms } });
  // The id is cut to a whole number, control characters become spaces, and a missing body becomes
  // empty text. The moment 9 is kept although now is 5.
  expect(noteFrom({ id: 4.7, title: 'a\tb\nc', ...at(9) }, 5)).toEqual({
    id: 4,
    title: 'a b c',
    body: '',
    at: 9,
  });
  expect(noteFrom({ id: 1, schedule: { at: '2026-07-06T10:00:00Z' } }, 5)?.at).toBe(Date.UTC(2026, 6, 6, 10));
  expect(noteFrom({ id: 1 }, 5)?.at).toBe(5);
  for (const bad of [null, 3, { id: 'x' }, { id: 1, schedule: { at: 'soon' } }])
    expect(noteFrom(bad, 5)).toBe(null);
  // Note i is due at 600 - i, so they arrive latest first. The 500 soonest stay, due at 1 to 500,
  // which are the ids 599 down to 100.
  const many = Array.from({ length: 600 }, (_, i) => ({ id: i, ...at(600 - i) }));
  const kept = scheduleNotes([], many, 0);
  expect([kept.length, kept[0]?.at, kept.at(-1)?.at]).toEqual([500, 1, 500]);
  // Id 599 is already kept, so its new time replaces the old one and nothing is added.
  expect(scheduleNotes(kept, [{ id: 599, title: 'new', ...at(7000) }], 0)).toHaveLength(500);

  const now = new Date(2026, 6, 6, 7).getTime();
  let alarms: Alarm[] = [];
  // The differing messages give 110 different keys, though minutes repeat after 60. Alarms 0 and
  // 60 both ring at 8:00, and the stable sort leaves the earlier one in front.
  for (let i = 0; i < 110; i++)
    alarms = addAlarm(alarms, { hour: 8, minutes: i % 60, message: i }, now).alarms;
  expect([alarms.length, alarms[0]?.message]).toEqual([100, '0']);
  expect(addAlarm(alarms, { hour: 8, minutes: 0, message: '0' }, now).alarms).toHaveLength(100);

  // Moments are counted from a now of 0, so 9 minutes late still rings, 11 is beyond GRACE and in
  // neither list, and -1 lies a minute ahead.
  const late = (minutes: number) => ({ at: -minutes * 60_000 });
  expect(due([late(9), late(11), late(-1)], 0)).toEqual({ rings: [late(9)], ahead: [late(-1)] });
  // Nothing to wait for is null, something overdue is 0, and 9999 minutes are cut to the six hours
  // of LONGEST_WAIT.
  expect([nextWait([], 0), nextWait([late(3)], 0), nextWait([late(-9999)], 0)]).toEqual([
    null,
    0,
    21_600_000,
  ]);
});

test('a toast is well formed whatever is said', () => {
  const text = xml({
    scenario: 'reminder',
    title: 'Tom & <Jo>',
    body: '"a"',
    silent: true,
    open: "Open 'it'",
  });
  expect(text).toContain('<text>Tom &amp; &lt;Jo&gt;</text><text>&quot;a&quot;</text>');
  expect(text).toContain('<audio silent="true"/><actions><action content="Open &apos;it&apos;"');
  // An empty title is replaced by the program's name, and an empty body leaves no text element
  // behind.
  expect(xml({ scenario: 'alarm', title: '', body: '', open: '' })).toContain(
    '<text>Tolvek</text></binding>',
  );
});

test('which file of a copy answers', () => {
  const app = 'https://tolvek.example/app.html';
  const file = (path: string) => bundledFile('/copy', `https://tolvek.example${path}`, app);
  expect(['/', '/about', '/docs/', '/app.html?v=1', '/a%20b.js'].map(file)).toEqual([
    '/copy/app.html',
    '/copy/about.html',
    '/copy/docs/index.html',
    '/copy/app.html',
    '/copy/a b.js',
  ]);
  // The encoded slashes pass URL parsing untouched and become `/../../etc/passwd.txt` only when
  // decoded, so the folder has to be checked after decoding. `%zz` can't be decoded at all, and
  // `%00` yields a null character.
  for (const path of ['/api/state', '/..%2f..%2fetc/passwd.txt', '/%zz', '/a%00.js'])
    expect(file(path)).toBe(null);
  expect(bundledFile('/copy', 'https://www.tolvek.example/', app)).toBe(null);
  expect([-7, -21, -106, -199, -200, -3, -2].map(isNetDown)).toEqual([
    true,
    true,
    true,
    true,
    false,
    false,
    false,
  ]);
});

test('the widget stands where it was left, if there is still a screen', () => {
  const size = { width: 240, height: 140 };
  const main = { x: 0, y: 25, width: 1600, height: 900 };
  // Saved at 1700, the widget lies beyond a screen that ends at 1600. It goes to the top right
  // corner instead: 1600 - 240 - 24 = 1336 and 25 + 24 = 49. With a second screen from 1600 on,
  // the saved place holds.
  expect(widgetPlace({ x: 1700, y: 50 }, size, [main])).toEqual({ x: 1336, y: 49 });
  expect(widgetPlace({ x: 1700, y: 50 }, size, [main, { ...main, x: 1600 }])).toEqual({ x: 1700, y: 50 });
  expect(widgetPlace({}, size, [main])).toEqual({ x: 1336, y: 49 });
});

test('the day as the widget lists it', () => {
  const item = (from: number, to: number, done = false) => ({
    from,
    to,
    name: String(from),
    kind: 'planned',
    done,
  });
  // The items are out of order on purpose: the rows must come back by their start. At minute 600
  // the first item has ended, the second has just begun and the third is ahead.
  const plan = { day: '2026-07-06', items: [item(600, 660), item(540, 600, true), item(700, 720)] };
  const seen = dayRows(plan, '2026-07-06', 600).map(({ name, over, on }) => [name, over, on]);
  expect(seen).toEqual([
    ['540', true, false],
    ['600', false, true],
    ['700', false, false],
  ]);
  expect(dayRows(plan, '2026-07-07', 0)).toEqual([]);
});

test('words, versions and the browser’s name', () => {
  const { pick, t } = wordsOf({ en: { a: 'Next: {name}', b: 'B' }, de: { a: 'Dann: {name}' } });
  // `constructor` exists on every plain object, so a lookup that doesn't ask for own keys would
  // take it for a language.
  expect(['de-AT', 'DE', 'fr', null, 'constructor'].map(pick)).toEqual(['de', 'de', 'en', 'en', 'en']);
  // `$&` has a meaning in the replacement text of String.replace and must come out as written. A
  // word missing in German is taken from English, and an inherited name gives empty text.
  expect([t('de', 'a', { name: '{x} $&' }), t('de', 'b'), t('de', 'toString')]).toEqual([
    'Dann: {x} $&',
    'B',
    '',
  ]);
  // Parts compare as numbers, so 10 is above 9. A fourth part doesn't count, and text that is no
  // version ranks below 0.1.
  expect([cmpVer('1.0.10', '1.0.9'), cmpVer('1.1', '1.1.0.7'), cmpVer('x', '0.1')]).toEqual([1, 0, -1]);
  expect(plainAgent('A/5 (X) Chrome/156 Electron/45.8 tolvek-desktop/1.0 Safari/5', 'Electron')).toBe(
    'A/5 (X) Chrome/156 Safari/5',
  );
});
