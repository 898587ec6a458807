/*
 * Checks calendar links from the address rules up to the routes that add, list and delete them.
 * The route tests run on a Trial, whose clock is moved by hand and whose instead.feeds answers in
 * place of the network. Later readings happen in the background after the clock has moved, so
 * their results are polled for and not expected at once.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../base/fields.ts';
import { isPublic, linkOf, textAt } from '../base/outside.ts';
import { Trial } from '../testing.ts';

const DAY = 86_400_000;
/**
 * The path holds a phrase that can be searched for later, to show that the link doesn't leak.
 */
const LINK = 'https://calendar.example/private-key.ics';

/**
 * One weekly lecture of 90 minutes and one holiday that lasts all day; only the first can become
 * an entry.
 */
const calendar = (day: string, name = 'Lecture') =>
  `BEGIN:VCALENDAR\nX-WR-CALNAME:Term\nBEGIN:VEVENT\nUID:a\nSUMMARY:${name}\nDTSTART;TZID=Europe/Berlin:${day}T100000\nDURATION:PT90M\nRRULE:FREQ=WEEKLY\nEND:VEVENT\nBEGIN:VEVENT\nUID:b\nSUMMARY:Holiday\nDTSTART;VALUE=DATE:${day}\nEND:VEVENT\nEND:VCALENDAR`;

// Besides the plain private ranges, some IPv6 forms carry an IPv4 address inside: 7f00:1 in the
// last two of them is 127.0.0.1. What isn't an address counts as not public.
test.each([
  ['93.184.215.14', true],
  ['10.0.0.1', false],
  ['127.0.0.1', false],
  ['169.254.169.254', false],
  ['192.168.1.1', false],
  ['100.64.0.1', false],
  ['0.0.0.0', false],
  ['2a00:1450:4001::1', true],
  ['::1', false],
  ['::ffff:127.0.0.1', false],
  ['fd00::1', false],
  ['fe80::1', false],
  ['64:ff9b::7f00:1', false],
  ['2002:7f00:1::', false],
  ['nonsense', false],
])('%s is on the open internet: %s', (address, is) => {
  expect(isPublic(address)).toBe(is);
});

test('what a calendar link may be', async () => {
  expect(linkOf(' webcal://calendar.example/a?b=c ').href).toBe('https://calendar.example/a?b=c');
  // Gives the address or the reason for refusing it, so that one list can be compared.
  const why = (link: string) => {
    try {
      return linkOf(link).href;
    } catch (fault) {
      return (fault as Error).message;
    }
  };
  const links = [
    'http://a.example/x',
    'file:///etc/passwd',
    'https://me:pw@a.example',
    'calendar',
    'https://0x7f.1/',
  ];
  expect(links.map(why)).toEqual(['bad_link', 'bad_link', 'bad_link', 'bad_link', 'private']);
  // A name that leads here.
  await expect(textAt('https://localhost/x', 100)).rejects.toThrow('private');
});

test('a link is read at once and then daily, and its entries keep their ids', async () => {
  const trial = new Trial();
  const { services } = trial;
  const today = () => new Date(services.clock.now()).toISOString().slice(0, 10).replaceAll('-', '');
  services.instead.feeds = { [LINK]: calendar(today()) };
  const me = await trial.person();
  const other = await trial.person();
  // Sent as webcal but found under LINK, which shows that the https form is the one that is read.
  const added = await me.ask('POST', '/api/feeds', { url: LINK.replace('https', 'webcal') });
  const [feed] = added.body['feeds'] as Fields[];
  expect(feed).toMatchObject({ id: added.body['id'], name: 'Term', failing: false });
  const [entry] = feed!['entries'] as Fields[];
  expect(entry).toMatchObject({
    name: 'Lecture',
    start: '10:00',
    end: '11:30',
    zone: 'Europe/Berlin',
    source: 'feed',
  });
  expect(entry!['feed']).toBe(String(feed!['id']));
  expect(feed!['entries']).toHaveLength(1);

  const list = async () => ((await me.ask('GET', '/api/feeds')).body['feeds'] as Fields[])[0]!;
  services.instead.feeds = { [LINK]: calendar(today(), 'Renamed') };
  // A reading is due a day after the last and the clock's job runs hourly, hence the extra hour.
  trial.pass(DAY + 3_600_000);
  await expect.poll(async () => ((await list())['entries'] as Fields[])[0]?.['name']).toBe('Renamed');
  // The id has to outlast a new name, since changes a person made to an entry are found by it.
  expect(((await list())['entries'] as Fields[])[0]!['id']).toBe(entry!['id']);

  // It stops answering: the last good entries stay, and after a few days that is said.
  services.instead.feeds = {};
  // Three failed days are the threshold. The short real pause lets each day's reading run before
  // the clock moves on.
  for (let day = 0; day < 3; day++) {
    trial.pass(DAY + 3_600_000);
    await new Promise((done) => setTimeout(done, 20));
  }
  await expect.poll(async () => (await list())['failing']).toBe(true);
  expect((await list())['entries']).toHaveLength(1);

  // Joins the export with the raw bytes of the stored link; latin1 keeps each byte as one sign, so
  // plain text would show.
  const kept = JSON.stringify([
    (await me.ask('GET', '/api/auth/export')).body,
    services.store
      .all('select * from feed')
      .map((row) => Buffer.from(row['link'] as Buffer).toString('latin1')),
  ]);
  expect(kept).toContain('Term');
  expect(kept).not.toContain('private-key');

  // Tried by the other person first, while the feed still exists, so the 404 comes from ownership.
  expect((await other.ask('DELETE', `/api/feeds/${feed!['id']}`)).status).toBe(404);
  expect((await me.ask('DELETE', `/api/feeds/${feed!['id']}`)).body).toEqual({ feeds: [] });
});

test('a huge calendar keeps nobody else waiting', async () => {
  const trial = new Trial();
  const me = await trial.person();
  const event = (n: number) =>
    `BEGIN:VEVENT\nUID:${n}\nSUMMARY:E${n}\nDTSTART:19990101T100000Z\nRRULE:FREQ=MONTHLY;UNTIL=20100101\nEND:VEVENT`;
  trial.services.instead.feeds = {
    [LINK]: `BEGIN:VCALENDAR\n${Array.from({ length: 25_000 }, (_, n) => event(n)).join('\n')}\nEND:VCALENDAR`,
  };
  let longest = 0;
  let last = performance.now();
  // The timer can only fire while the main thread is free, so the longest gap between beats shows
  // how long it was blocked.
  const beat = setInterval(() => {
    longest = Math.max(longest, performance.now() - last);
    last = performance.now();
  }, 5);
  const from = performance.now();
  await me.ask('POST', '/api/feeds', { url: LINK });
  clearInterval(beat);
  // Measured against the whole request and not a fixed time, so a slow machine passes too: of 2000
  // ms, no gap may reach 1000.
  expect(longest).toBeLessThan((performance.now() - from) / 2);
});

test('what is refused, in words the page knows', async () => {
  const trial = new Trial({ limits: false });
  // The bare first line is enough to count as a calendar, even without events.
  trial.services.instead.feeds = { [LINK]: 'BEGIN:VCALENDAR', 'https://a.example/page': '<html>' };
  const me = await trial.person();
  const add = async (url: string) => {
    const { status, body } = await me.ask('POST', '/api/feeds', { url });
    return [status, body['code']];
  };
  expect(await add('ftp://a.example')).toEqual([400, 'bad_link']);
  expect(await add('https://192.168.0.1/x')).toEqual([400, 'private']);
  expect(await add('https://a.example/page')).toEqual([422, 'not_calendar']);
  // The same link may be added again. The refused ones above left no row, so exactly five fit.
  for (let n = 0; n < 5; n++) expect(await add(LINK)).toEqual([200, undefined]);
  expect(await add(LINK)).toEqual([409, 'limit']);

  const off = await new Trial({ off: ['feeds'] }).person();
  const { status, body } = await off.ask('GET', '/api/feeds');
  expect([status, body['code']]).toEqual([503, 'off']);
});
