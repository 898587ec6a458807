/*
 * Gives invitation-like text and bare addresses to the link functions and compares exact results:
 * what is found, what may be opened, what is hidden, and which service an address belongs to. No
 * test depends on another.
 */
import { expect, test } from 'vitest';
import {
  findLinks,
  maskForModel,
  maskLink,
  meetingDetails,
  meetingLink,
  providerOf,
  safeLink,
} from './links.ts';

const urls = (text: string) => findLinks(text).links.map((l) => l.url);
const ZOOM = 'https://uni.zoom.us/j/123?pwd=aB3.1';

test.each<[string, string[]]>([
  [`Join ${ZOOM}.`, [ZOOM]],
  [`[join](${ZOOM}) now`, [ZOOM]],
  [`<${ZOOM}>`, [ZOOM]],
  ['https://en.example.org/wiki/Ship_(boat)', ['https://en.example.org/wiki/Ship_(boat)']],
  ['see zoom.us/j/5551234 and www.example.org/a', ['https://zoom.us/j/5551234', 'https://www.example.org/a']],
  ['http://a.b', ['http://a.b']],
  ['www.a b', []],
  [`${ZOOM} again ${ZOOM}`, [ZOOM]],
  ['call tel:+49 30 123456 today', ['tel:+4930123456']],
  ['mail me@zoom.us/x', []],
  [
    `https://uni.zoom.us/j/98765432101?pwd=\r\n> Xk29dJ2\nBye`,
    ['https://uni.zoom.us/j/98765432101?pwd=Xk29dJ2'],
  ],
  [
    'https://eur01.safelinks.protection.outlook.com/?url=https%3A%2F%2Fteams.microsoft.com%2Fl%2F1&data=x',
    ['https://teams.microsoft.com/l/1'],
  ],
])('links in %j', (text, found) => {
  expect(urls(text)).toEqual(found);
});

test('a hostile run of brackets costs no time', () => {
  const from = performance.now();
  // Brackets are counted once, before trimming; a recount for each one cut would make the time
  // grow with the square of the length.
  expect(urls(`https://a.example/${')'.repeat(200_000)}`)).toEqual(['https://a.example/']);
  expect(performance.now() - from).toBeLessThan(1000);
});

test('only a meeting is taken from an invitation', () => {
  expect(meetingLink(`x ${ZOOM}, y`)).toBe(ZOOM);
  // In order: no https, a host that goes on after zoom.us, a meeting host only in the path, and no
  // text.
  const none = [
    'http://zoom.us/j/1',
    'https://zoom.us.evil.example/j/1',
    'https://evil.example/zoom.us/',
    null,
  ];
  expect(none.map(meetingLink)).toEqual([null, null, null, null]);
});

test('what may be opened', () => {
  const good = ['https://example.org/a?b=c', ' http://a.b ', 'tel:+4930123456'];
  // The phone number fails for its blanks, which findLinks takes out of what it finds; the last
  // address has 2012 characters, over the limit of 2000.
  const bad = [
    'javascript:alert(1)',
    'data:text/html,x',
    'https://a b',
    'tel:+49 30 123456',
    `https://a.b/${'x'.repeat(2000)}`,
  ];
  expect(good.map(safeLink)).toEqual(good.map((g) => g.trim()));
  expect(bad.map(safeLink)).toEqual(bad.map(() => null));
});

test('no passcode and no link reaches a model, and each comes back by its number', () => {
  // The PIN is written in groups, so the whole run of digits and blanks must go, not just "12".
  const said = `Essay ${ZOOM} then ${ZOOM} and https://b.example/x passcode: s3cret, PIN: 12 34 56 or +49 69 7104 9922,,98765432#,,,,*1234#`;
  const { text, map, count } = maskForModel(said);
  expect([count, map['LINK_1'], map['LINK_2']]).toEqual([2, ZOOM, 'https://b.example/x']);
  expect(text).toContain('Essay ⟦LINK_1⟧ then ⟦LINK_1⟧ and ⟦LINK_2⟧');
  for (const secret of ['s3cret', '12 34', '56', '98765432', '1234#', 'aB3'])
    expect(text).not.toContain(secret);
});

test('logs keep where a link leads, not what opens it', () => {
  expect(maskLink(`${ZOOM} pwd=geheim`)).toBe('https://uni.zoom.us/j/123?… pwd=…');
});

test('how to get into a meeting', () => {
  const words =
    'Meeting ID: 987 6543 2101\nPasscode: 99-ab\nDial by your location\n +49 69 7104 9922 Germany\nPIN 4455#';
  // The phone number stands a line below "Dial by your location"; the search crosses one line
  // break at most.
  expect(meetingDetails(words)).toEqual({
    id: '987 6543 2101',
    passcode: '99-ab',
    dialIn: '+49 69 7104 9922',
    pin: '4455#',
  });
  expect(meetingDetails('See you at ten')).toBeNull();
});

test('services by their address', () => {
  // The jitsi row is known by its "meet." host and the bbb row by its /b/ path; a tel: address has
  // no host and is judged by its scheme.
  const is = {
    [ZOOM]: 'zoom',
    'https://teams.live.com/x': 'teams',
    'https://meet.uni.example/room': 'jitsi',
    'https://conf.example/b/abc-def': 'bbb',
    'https://example.org': 'web',
    'tel:+123': 'tel',
  };
  for (const [url, provider] of Object.entries(is)) expect(providerOf(url)).toBe(provider);
});
