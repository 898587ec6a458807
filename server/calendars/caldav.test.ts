// Calendar servers that mean harm, or are only large.
import { createServer, type IncomingMessage, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, expect, test } from 'vitest';
import { Trial } from '../testing.ts';
import { mayKnow } from './caldav.ts';
import { eventsOf, textOf } from './event-text.ts';
import { readXml } from './xml.ts';

const LOGIN = { appleId: 'ana@example.org', password: 'abcd-efgh-ijkl-mnop' };

/**
 * Every server made in a test is noted here; splice(0) empties the list while closing, so that
 * none is closed a second time after the next test.
 */
const servers: Server[] = [];
afterEach(() => {
  for (const server of servers.splice(0)) server.close();
});

/**
 * What is left out falls back to status 207 with no extra headers and an empty body.
 */
type Said = { status?: number; headers?: Record<string, string>; text?: string };

/** Says what it is told to, and remembers who asked. */
async function server(says: (request: IncomingMessage) => Said) {
  const asked: IncomingMessage[] = [];
  const made = createServer((request, answer) => {
    asked.push(request);
    const { status = 207, headers, text } = says(request);
    // The body is read off and thrown away, as the answers depend on no more than method and path.
    request.resume();
    answer.writeHead(status, headers).end(text);
  });
  servers.push(made);
  // Port 0 lets the system pick a free one, so the address can only be put together once the
  // server listens.
  await new Promise<void>((done) => made.listen(0, '127.0.0.1', done));
  return { url: `http://127.0.0.1:${(made.address() as AddressInfo).port}/`, asked };
}

const found = (href: string, props: string) =>
  `<d:multistatus xmlns:d="DAV:"><d:response><d:href>${href}</d:href><d:propstat><d:prop>${props}</d:prop><d:status>HTTP/1.1 200 OK</d:status></d:propstat></d:response></d:multistatus>`;
/**
 * Holds the person and the calendar home at once, so the same text serves both steps of find(),
 * each of which looks for its own property.
 */
const principal = found(
  '/',
  '<d:current-user-principal><d:href>/me/</d:href></d:current-user-principal><d:calendar-home-set><d:href>/me/</d:href></d:calendar-home-set>',
);

const connect = async (caldav: string) => {
  const me = await new Trial({ caldav }).person();
  const { status, body } = await me.ask('POST', '/api/calendar/apple/connect', LOGIN);
  return { me, status, body };
};

// In the first row port 443 vanishes when the URL is parsed, being the default of https, so it
// counts as no port. In the sixth only a leading "caldav." would be cut off, so the domain stays
// dav.example.co.uk and a neighbour is outside it. The last fails because another port is another
// origin and http is let through for the very same origin only.
test.each([
  ['https://caldav.icloud.com/', 'https://p42-caldav.icloud.com:443/1/calendars/', true],
  ['https://caldav.icloud.com/', 'http://p42-caldav.icloud.com/', false],
  ['https://caldav.icloud.com/', 'https://icloud.com.example.org/', false],
  ['https://caldav.icloud.com/', 'https://evilicloud.com/', false],
  ['https://caldav.icloud.com/', 'https://caldav.icloud.com:8443/', false],
  ['https://dav.example.co.uk/', 'https://other.example.co.uk/', false],
  ['https://caldav.icloud.com/', 'https://a:b@p1.icloud.com/', false],
  ['http://127.0.0.1:5232/', 'http://127.0.0.1:5232/me/', true],
  ['http://127.0.0.1:5232/', 'http://127.0.0.1:80/', false],
])('the password for %s goes to %s: %s', (named, address, may) => {
  expect(mayKnow(new URL(address), new URL(named))).toBe(may);
});

// The sizes are chosen against the 4 MB limit of an ordinary answer: 5,000,000 spaces go over it,
// while 500,000 opening tags come to 1.5 MB and so get as far as the XML reader. Cutting 30
// characters takes away the last closing tags. The web page fails on its status already, which is
// not 207.
test.each<[string, Said]>([
  ['sends on to another', { status: 302 }],
  ['sends on to itself for ever', { status: 302, headers: { Location: '/' } }],
  [
    'has entities in entities',
    { text: `<!DOCTYPE x [<!ENTITY a "${'ha'.repeat(99)}"><!ENTITY b "&a;&a;">]><x>&b;</x>` },
  ],
  ['breaks off', { text: principal.slice(0, -30) }],
  ['is nested without end', { text: '<a>'.repeat(500_000) }],
  ['sends too much', { text: `<a>${' '.repeat(5_000_000)}</a>` }],
  ['is a web page', { status: 200, text: '<html><br></html>' }],
])('a server that %s is not connected, and learns no more than it was told', async (_, says) => {
  const other = await server(() => ({ text: principal }));
  // The first case gets its target here because the other server's port is known only now. That
  // server differs in port alone, which is enough for it never to be asked.
  const { url, asked } = await server(() =>
    says.status === 302 && !says.headers ? { ...says, headers: { Location: other.url } } : says,
  );
  const { status, body } = await connect(url);
  expect([status, body['code']]).toEqual([502, 'unreachable']);
  expect(JSON.stringify(body)).not.toContain(LOGIN.password);
  expect(other.asked).toHaveLength(0);
  // For the server that redirects to itself, find() tries two starting addresses with at most five
  // requests each, so ten in all.
  expect(asked.length).toBeLessThan(15);
});

test('a calendar of 20,000 events keeps nobody else waiting', async () => {
  const tomorrow = Math.floor(Date.now() / 86_400_000 + 1) * 86_400_000;
  // Events of five minutes begin every ten, so 20,000 of them reach over about 139 days. The
  // replacement turns 2030-01-02T00:10:00.000Z into 20300102T001000Z, the form a calendar file
  // uses.
  const event = (n: number) =>
    `<d:response><d:href>/me/big/${n}.ics</d:href><d:propstat><d:prop><c:calendar-data>BEGIN:VCALENDAR\nBEGIN:VEVENT\nUID:${n}\nSUMMARY:A &amp; B ${n}\nDTSTART:${new Date(
      tomorrow + n * 600_000,
    )
      .toISOString()
      .replace(
        /[-:]|\.\d+/g,
        '',
      )}\nDURATION:PT5M\nEND:VEVENT\nEND:VCALENDAR</c:calendar-data></d:prop><d:status>HTTP/1.1 200 OK</d:status></d:propstat></d:response>`;
  const text = `<d:multistatus xmlns:d="DAV:" xmlns:c="urn:ietf:params:xml:ns:caldav">${Array.from({ length: 20_000 }, (_, n) => event(n)).join('')}</d:multistatus>`;
  const list = found(
    '/me/big/',
    '<d:resourcetype><c:calendar/></d:resourcetype><d:displayname>Big</d:displayname>',
  );
  // The path /me/ is asked twice, first as the person's page and then as the home to be listed, so
  // its answer carries the calendar-home-set cut out of the principal as well as the calendar.
  const { url } = await server(({ method, url: path }) => ({
    text:
      method === 'REPORT'
        ? text
        : path === '/me/'
          ? list.replace('<d:displayname>', `${principal.match(/<d:cal.*-set>/)}<d:displayname>`)
          : principal,
  }));
  const from = performance.now();
  // The longest gap between two beats of a 5 ms timer shows how long the event loop was held up.
  // Were the answer parsed on this thread, one gap would take up much of the whole time.
  let longest = 0;
  let last = performance.now();
  const beat = setInterval(() => {
    longest = Math.max(longest, performance.now() - last);
    last = performance.now();
  }, 5);
  const { me, body } = await connect(url);
  clearInterval(beat);
  const took = performance.now() - from;
  type Body = { accounts: { calendars: { name: string; entries: { title: string }[] }[] }[] };
  const entries = (from: unknown) => (from as Body).accounts[0]!.calendars[0]!.entries;
  // Polled, since the entries need not all be there when connecting has answered.
  await expect.poll(async () => entries((await me.ask('GET', '/api/calendar')).body).length).toBe(4000);
  expect(body['accounts']).toHaveLength(1);
  expect(entries((await me.ask('GET', '/api/calendar')).body)[0]!.title).toBe('A & B 0');
  expect(longest).toBeLessThan(took / 2);
});

test('XML is read as it is written', () => {
  // One document for many rules: a tag inside a comment is skipped, a ">" inside quotes doesn't
  // end the tag, prefixes are dropped, decimal and hexadecimal references are resolved, an unknown
  // entity stays as written and CDATA is taken literally.
  const { inside, text } = readXml(
    '<?xml version="1.0"?><!-- <a> --><d:x a=">"><d:y/>1 &lt; 2 &#38; &#x33; &unknown;<![CDATA[<z>]]></d:x>',
  );
  expect([inside.map(({ name }) => name), text]).toEqual([['y'], '1 < 2 & 3 &unknown;<z>']);
  for (const wrong of ['<a><b></a></b>', '<a', '<a>', 'nothing', '</a>'])
    expect(() => readXml(wrong)).toThrow();
});

test('an event is read as it was written, and what its owner added stays', () => {
  // Repeated six times, the title has to be folded over several lines, with characters to escape
  // and others of two or three bytes near the folds.
  const event = {
    title: 'Größe, "x"; \\ 北京 '.repeat(6).trim(),
    start: 1_800_000_000_000,
    end: 1_800_000_900_000,
  };
  const read = (text: string) => eventsOf(text, 'a', { zone: null })[0];
  const text = textOf('a', event, 0);
  expect(read(text)).toEqual({ name: 'a', ...event });
  // The limit of 75 counts bytes, not characters, and leaves out the line break.
  for (const line of text.split('\r\n')) expect(Buffer.byteLength(line)).toBeLessThan(76);
  // The alarm has a SUMMARY of its own, which must be neither taken for the event's title nor
  // overwritten by it.
  const theirs = text
    .replace('BEGIN:VEVENT', 'BEGIN:VTIMEZONE\r\nTZID:X\r\nEND:VTIMEZONE\r\nBEGIN:VEVENT\r\nDESCRIPTION:Mine')
    .replace('END:VEVENT', 'RRULE:FREQ=DAILY\r\nBEGIN:VALARM\r\nSUMMARY:Alarm\r\nEND:VALARM\r\nEND:VEVENT');
  const again = textOf('a', { title: 'New', day: '2027-02-28', location: 'Here' }, 0, theirs);
  expect(read(again)).toEqual({ name: 'a', title: 'New', day: '2027-02-28', location: 'Here', free: true });
  // The end of a whole-day event is the first day after it, so 28 February 2027 ends on 1 March.
  expect(again).toContain('DTEND;VALUE=DATE:20270301');
  for (const kept of ['DESCRIPTION:Mine', 'TZID:X', 'SUMMARY:Alarm', 'UID:a']) expect(again).toContain(kept);
  expect(again).not.toContain('RRULE');
});
