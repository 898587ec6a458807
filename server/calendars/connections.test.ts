/*
 * Tests connected calendars from the outside: requests go through the signed-in people of a Trial,
 * and what arrived is looked up in the calendar server, in the store or on the practice pages. The
 * first test needs a running Radicale and is skipped without one; the others use practice
 * accounts. Each test makes its own Trial and moves its clock with trial.pass instead of waiting.
 * Writing goes on after a push has been answered, so what it leaves in a calendar is looked for
 * with expect.poll.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { hasRadicale, LOGIN, Radicale } from '../../test/radicale.ts';
import type { CalEvent, CalendarState, CalPushed } from '../../web/app/core/records/connected.ts';
import { type Person, Trial } from '../testing.ts';
import { Pretend } from './pretend.ts';
import { Denied } from './provider.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

let radicale: Radicale;
beforeAll(async () => {
  if (hasRadicale) radicale = await Radicale.start();
});
afterAll(() => radicale?.stop());

/**
 * Midnight UTC of the day on which the tests run. Dates are counted from here, so the events lie
 * ahead whenever that is: at(1, 9) is tomorrow at 09:00 UTC.
 */
const today = Math.floor(Date.now() / DAY) * DAY;
const at = (day: number, hour: number) => new Date(today + day * DAY + hour * HOUR).toISOString();
/**
 * Turns an ISO instant into the form of a calendar file by dropping hyphens, colons and the
 * fraction: T09:00:00.000Z becomes T090000Z. The first eight characters are then the bare date,
 * which the holiday uses.
 */
const file = (instant: string) => instant.replace(/[-:]|\.\d+/g, '');
const event = (uid: string, title: string, start: string, end: string, more = '') =>
  `BEGIN:VEVENT\nUID:${uid}\nDTSTAMP:20260101T000000Z\nSUMMARY:${title}\nDTSTART:${file(start)}\nDTEND:${file(end)}\n${more}${more && '\n'}END:VEVENT`;

const ask = async (me: Person, method: string, path: string, body?: unknown) => {
  const answer = await me.ask(method, `/api/calendar${path}`, body);
  expect([answer.status, answer.body['error']]).toEqual([200, undefined]);
  return answer.body as unknown as CalendarState;
};
const push = async (me: Person, events: CalEvent[], ack: string[] = []) =>
  (await ask(me, 'POST', '/push', { events, ack })) as unknown as CalPushed;

test.skipIf(!hasRadicale)('a calendar account is read, written and left as it was', async () => {
  const trial = new Trial({ caldav: `${radicale.url}/` });
  const me = await trial.person();
  // COUNT=3 weekly from day 1 gives days 1, 8 and 15. The second part shares the uid and names day
  // 8 at 09:00 as the occurrence it replaces, so that one stands on day 9 at 14:00 instead,
  // without the room.
  const meeting = [
    event('m', 'Team meeting', at(1, 9), at(1, 10), 'RRULE:FREQ=WEEKLY;COUNT=3\nLOCATION:Room 2'),
    event('m', 'Team meeting', at(9, 14), at(9, 15), `RECURRENCE-ID:${file(at(8, 9))}`),
  ].join('\n');
  await radicale.calendar('work', 'Work', {
    meeting,
    conference: event('c', 'Conference', at(2, 18), at(4, 12)),
    free: event('f', 'Maybe lunch', at(3, 12), at(3, 13), 'TRANSP:TRANSPARENT'),
    holiday: `BEGIN:VEVENT\nUID:h\nDTSTAMP:20260101T000000Z\nSUMMARY:Holiday\nDTSTART;VALUE=DATE:${file(at(2, 0)).slice(0, 8)}\nEND:VEVENT`,
  });
  // Taken before Tolvek connects, and compared as a whole at the end. That works because the
  // conference, changed on the way, is put back with the same text.
  const before = await radicale.ask('GET', 'work/');

  const wrong = await me.ask('POST', '/api/calendar/apple/connect', { ...LOGIN, password: 'wrong' });
  expect([wrong.status, wrong.body['code']]).toEqual([403, 'denied']);
  const first = await ask(me, 'POST', '/apple/connect', LOGIN);
  const [account] = first.accounts;
  expect(account).toMatchObject({ provider: 'apple', account: LOGIN.appleId, failing: false, writes: false });
  const [work] = account!.calendars;
  expect(work).toMatchObject({ name: 'Work', include: true, titles: true });
  // The server makes same, so its value is taken from the answer. The first two entries are the
  // meeting and the conference; the list below then demands that the three meetings share one
  // value, and the check after it that the conference has another.
  const [same, other] = work!.entries.map((entry) => entry.same);
  // In order of start, the meeting gives three entries and the conference one. The lunch marked
  // TRANSPARENT and the holiday without hours must be missing: toEqual fails on an entry too many.
  expect(work!.entries).toEqual([
    { start: at(1, 9), end: at(1, 10), title: 'Team meeting', location: 'Room 2', same },
    { start: at(2, 18), end: at(4, 12), title: 'Conference', same: other },
    { start: at(9, 14), end: at(9, 15), title: 'Team meeting', same },
    { start: at(15, 9), end: at(15, 10), title: 'Team meeting', location: 'Room 2', same },
  ]);
  expect(same).not.toBe(other);

  // Names are off: nothing of them is kept.
  const plain = await ask(me, 'POST', `/sources/${work!.id}`, { titles: false });
  expect(plain.accounts[0]!.calendars[0]!.entries[0]).toEqual({ start: at(1, 9), end: at(1, 10), same });
  expect(JSON.stringify(trial.services.store.all('select entries from calendar'))).not.toMatch(
    /meeting|Holiday/,
  );
  // Leaving the calendar out empties its entries. Once include and titles are on again, the
  // comparison with the first reading shows that same comes out unchanged.
  const none = await ask(me, 'POST', `/sources/${work!.id}`, { include: false });
  expect(none.accounts[0]!.calendars[0]!.entries).toEqual([]);
  await ask(me, 'POST', `/sources/${work!.id}`, { include: true });
  const named = await ask(me, 'POST', `/sources/${work!.id}`, { titles: true });
  expect(named.accounts[0]!.calendars[0]!.entries).toEqual(work!.entries);

  // What changes there is here a minute later, and open pages hear of it.
  const page = await trial.listen(me.token);
  await radicale.put('work', 'conference', event('c', 'Summit', at(2, 18), at(4, 12)));
  expect((await ask(me, 'GET', '')).accounts[0]!.calendars[0]!.entries[1]!.title).toBe('Conference');
  trial.pass(2 * MINUTE + 1);
  await expect.poll(() => page.heard).toContain('state {}');
  expect((await ask(me, 'GET', '')).accounts[0]!.calendars[0]!.entries[1]!.title).toBe('Summit');
  await radicale.put('work', 'conference', event('c', 'Conference', at(2, 18), at(4, 12)));

  // Tolvek's own calendar.
  await ask(me, 'POST', `/accounts/${account!.id}`, { writes: true });
  // The semicolon and the comma test escaping: a calendar file puts a backslash before them, and
  // the names on the server are compared in that raw form below.
  const essay = { key: 't.essay', title: 'Essay; part 1, draft', start: at(1, 15), end: at(1, 16) };
  const due = { key: 'd.essay', title: 'Due: Essay', day: at(5, 0).slice(0, 10) };
  const gym = { key: 't.gym', title: 'Gym', start: at(1, 18), end: at(1, 19) };
  expect(await push(me, [essay, due, gym])).toEqual({ changes: [], more: false });
  const titles = async () => [...(await radicale.tolvek()).events.keys()].sort();
  await expect.poll(titles).toEqual(['Due: Essay', 'Essay\\; part 1\\, draft', 'Gym']);

  // Moved, renamed and deleted there; an alarm that was set stays.
  const alarm =
    'BEGIN:VALARM\r\nACTION:DISPLAY\r\nDESCRIPTION:x\r\nTRIGGER:-PT10M\r\nEND:VALARM\r\nEND:VEVENT';
  // A dot in these patterns stops before a carriage return or line feed, so just the two lines are
  // replaced. The alarm text ends in END:VEVENT itself because it takes that line's place.
  await radicale.edit('Essay\\; part 1\\, draft', (text) =>
    text
      .replace(/DTSTART.*/, `DTSTART:${file(at(1, 16))}`)
      .replace(/DTEND.*/, `DTEND:${file(at(1, 17))}`)
      .replace('END:VEVENT', alarm),
  );
  await radicale.edit('Due: Essay', (text) => text.replace('Due: Essay', 'Due: Final essay'));
  await radicale.ask('DELETE', (await radicale.tolvek()).events.get('Gym')!.path);
  // An event that Tolvek didn't write, put into Tolvek's calendar. It must neither be offered as a
  // change nor be taken out later.
  await radicale.put((await radicale.tolvek()).ref, 'mine', event('x', 'My own', at(1, 7), at(1, 8)));
  trial.pass(2 * MINUTE + 1);
  // A change carries what differs: the due date its title, the essay its new hours. stood is the
  // start that Tolvek had written, 15:00 for the essay that now begins at 16:00; it is absent
  // where the time wasn't touched.
  const changes = [
    { key: 'd.essay', title: 'Due: Final essay' },
    { key: 't.essay', start: at(1, 16), end: at(1, 17), stood: at(1, 15) },
    { key: 't.gym', gone: true, stood: at(1, 18) },
  ];
  const offered = async () => (await ask(me, 'GET', '')).changes?.sort((a, b) => (a.key < b.key ? -1 : 1));
  await expect.poll(offered).toEqual(changes);
  // Until it is acknowledged nothing is written over it, whatever a page wants.
  expect((await push(me, [{ ...essay, title: 'Older' }, due, gym])).changes).toHaveLength(3);
  trial.pass(2 * MINUTE + 1);
  // After another round the three changes are still offered as they were, and the title in the
  // calendar hasn't become Older: a change waits until its key comes in ack.
  expect(await offered()).toEqual(changes);
  expect(await titles()).toContain('Essay\\; part 1\\, draft');

  const moved = { ...essay, title: 'Essay', start: at(1, 16), end: at(1, 17) };
  const done = await push(
    me,
    [moved, { ...due, title: 'Due: Final essay' }],
    ['d.essay', 't.essay', 't.gym'],
  );
  expect(done).toEqual({ changes: [], more: false });
  await expect.poll(titles).toEqual(['Due: Final essay', 'Essay', 'My own']);
  const { text } = (await radicale.tolvek()).events.get('Essay')!;
  expect(text).toContain('TRIGGER:-PT10M');
  trial.pass(2 * MINUTE + 1);
  expect(await offered()).toBeUndefined();
  // It is never read back: the plan would avoid itself.
  expect((await ask(me, 'GET', '')).accounts[0]!.calendars.map(({ name }) => name)).toEqual(['Work']);

  // The login column is read byte for byte as latin1, so a password stored in the open would show
  // up in the text.
  const kept = JSON.stringify([
    (await me.ask('GET', '/api/auth/export')).body,
    trial.services.store
      .all<{ login: Buffer }>('select * from connection')
      .map((row) => row.login.toString('latin1')),
  ]);
  expect(kept).toContain('Team meeting');
  expect(kept).not.toContain(LOGIN.password);

  // The same account connected to two people's Tolvek: neither reads what the other's has written there.
  const second = await trial.person();
  const theirs = (await ask(second, 'POST', '/apple/connect', LOGIN)).accounts[0]!;
  expect(theirs.calendars.map(({ name }) => name)).toEqual(['Work']);
  await ask(second, 'POST', `/accounts/${theirs.id}`, { writes: true });
  await push(second, [{ key: 't.x', title: 'Theirs', start: at(1, 9), end: at(1, 10) }]);
  const listed = () => radicale.ask('PROPFIND', '', undefined, { Depth: '1' });
  const own = async () => new Set((await listed()).match(/\/tolvek-\w+\//g)).size;
  await expect.poll(own).toBe(2);
  // Whoever deletes their account leaves nothing behind.
  expect((await second.ask('POST', '/api/auth/delete', { password: second.password })).status).toBe(200);
  await expect.poll(own).toBe(1);

  // What their owner added stays when Tolvek leaves, and no other calendar was touched.
  const left = await ask(me, 'DELETE', `/accounts/${account!.id}`);
  expect(left.accounts).toEqual([]);
  // Tolvek's two events are gone while its calendar remains, because My own is still in it.
  expect(await titles()).toEqual(['My own']);
  expect(await radicale.ask('GET', 'work/')).toBe(before);
  // Connected again, each calendar and event is known as before: what was moved here isn't there a second time.
  const again = (await ask(me, 'POST', '/apple/connect', LOGIN)).accounts[0]!.calendars[0]!;
  expect([again.id, again.entries[0]!.same]).toEqual([work!.id, same]);
});

test('Google and Outlook are stood in for by practice accounts', async () => {
  const trial = new Trial();
  const me = await trial.person();
  const other = await trial.person();
  expect((await ask(me, 'GET', '')).providers).toEqual({ google: true, microsoft: true, apple: true });
  // The origin is cut off because trial.ask is given a path. Each call begins a new consent, so
  // the refused one below doesn't use up the one in path.
  const start = async (write: boolean) =>
    ((await me.ask('POST', '/api/calendar/google/start', { write })).body as { url: string }).url.replace(
      'http://localhost:8080',
      '',
    );
  const form = { 'Content-Type': 'application/x-www-form-urlencoded' };
  const say = async (path: string, body: string) =>
    (await trial.ask('POST', path, body, form)).headers.get('location') ?? '';
  const path = await start(false);
  const page = (await trial.ask('GET', path)).body['text'] as string;
  expect(page).toContain('stands in for Google');
  expect(await say(await start(false), 'say=no')).toBe(
    'http://localhost:8080/app.html?calendar_error=denied',
  );
  const code = /\?calendar=(.+)/.exec(await say(path, 'say=yes'))![1];
  // A consent that somebody else began never lands here.
  expect((await other.ask('POST', '/api/calendar/complete', { code })).status).toBe(403);
  // Still good after the other person's try, so somebody else's attempt doesn't spend the code.
  // Its own use does: the second try is refused.
  const [account] = (await ask(me, 'POST', '/complete', { code })).accounts;
  expect((await me.ask('POST', '/api/calendar/complete', { code })).status).toBe(403);
  expect(account).toMatchObject({ provider: 'google', writes: false });
  expect(account!.calendars.map(({ name }) => name)).toEqual(['Home', 'Work']);

  // It may only read: writing needs another yes.
  const more = (await me.ask('POST', `/api/calendar/accounts/${account!.id}`, { writes: true })).body[
    'needsGrant'
  ];
  // The second consent names the existing connection, so completing it switches writing on there:
  // one account with the same id, not two.
  const again = await say(String(more).replace('http://localhost:8080', ''), 'say=yes');
  const state = await ask(me, 'POST', '/complete', { code: again.split('=')[1] });
  expect(state.accounts).toMatchObject([{ id: account!.id, writes: true }]);
  await push(me, [{ key: 't.a', title: 'Read <b>', start: at(1, 15), end: at(1, 16) }]);

  const calendars = /\/practice\/calendars\/[\w-]+/.exec(page)![0];
  const seen = async () => (await trial.ask('GET', calendars)).body['text'] as string;
  await expect.poll(seen).toContain('value="Read &lt;b&gt;"');
  const [, calendar, name] =
    /name="calendar" value="(tolvek[^"]+)"><input type="hidden" name="event" value="([^"]+)"/.exec(
      await seen(),
    )!;
  await say(calendars, new URLSearchParams({ calendar: calendar!, event: name!, do: 'remove' }).toString());
  trial.pass(2 * MINUTE + 1);
  expect((await ask(me, 'GET', '')).changes).toMatchObject([{ key: 't.a', gone: true }]);

  const { accounts } = await ask(me, 'DELETE', `/accounts/${account!.id}`);
  expect(accounts).toEqual([]);
  expect((await trial.ask('GET', calendars)).status).toBe(404);
  const nowhere = await new Trial({ calendars: 'off', caldav: '' }).person();
  expect((await ask(nowhere, 'GET', '')).providers).toEqual({
    google: false,
    microsoft: false,
    apple: false,
  });
});

test('only what somebody deleted is called gone', async () => {
  const trial = new Trial();
  const me = await trial.person({ username: 'ana' });
  const id = async () => (await ask(me, 'GET', '')).accounts[0]!.id;
  const kept = async () => {
    type Kept = { name: string; ref: string; events: { name: string; title: string }[] };
    const { calendars } = (await trial.ask('GET', '/test/calendar/ana')).body as { calendars: Kept[] };
    return calendars.find(({ name }) => name === 'Tolvek');
  };
  const pass = async () => {
    trial.pass(2 * MINUTE + 1);
    return ask(me, 'GET', '');
  };
  // Called for its effect: this test connects nothing itself, and id() reads the first account
  // right after.
  await kept();
  await ask(me, 'POST', `/accounts/${await id()}`, { writes: true });
  const events = ['a', 'b'].map((key) => ({ key, title: key, start: at(1, 9), end: at(1, 10) }));
  await push(me, events);
  await expect.poll(async () => (await kept())?.events.length).toBe(2);

  // A provider that lists nothing for a moment, one that fails, and one that forgets the calendar in its list.
  const empty = vi.spyOn(Pretend.prototype, 'read').mockResolvedValue([]);
  // The spies sit on the prototype because a new Pretend is made at each opening. Here the list of
  // calendars is empty as well as the events, and still no deletion is reported and neither of the
  // two calendars is dropped.
  const tags = vi.spyOn(Pretend.prototype, 'list').mockResolvedValue([]);
  const listless = await pass();
  expect([listless.changes, listless.accounts[0]!.calendars.length]).toEqual([undefined, 2]);
  empty.mockRestore();
  // An ordinary error, unlike Denied below: one failed round doesn't show as failing, but after
  // more than a day it does, and writes stays on through it.
  tags.mockRejectedValue(new Error('down'));
  const down = await pass();
  expect([down.changes, down.accounts[0]!.failing]).toEqual([undefined, false]);
  trial.pass(DAY + HOUR);
  expect((await ask(me, 'GET', '')).accounts[0]).toMatchObject({ failing: true, writes: true });
  tags.mockRestore();
  expect((await pass()).accounts[0]).toMatchObject({ failing: false, writes: true });
  // A password that is refused twice has been taken back. It is tried again an hour later.
  const refused = vi.spyOn(Pretend.prototype, 'list').mockRejectedValue(new Denied());
  expect((await pass()).accounts[0]!.failing).toBe(false);
  expect((await pass()).accounts[0]!.failing).toBe(true);
  // The count is compared before and after a round: equal counts mean that the provider wasn't
  // asked at all while the refusal stands.
  const tries = refused.mock.calls.length;
  await pass();
  expect(refused.mock.calls.length).toBe(tries);
  refused.mockRestore();
  trial.pass(HOUR);
  expect((await ask(me, 'GET', '')).accounts[0]!.failing).toBe(false);
  expect((await pass()).changes).toBeUndefined();

  // What the page takes out itself isn't news either.
  await push(me, events.slice(0, 1));
  await expect.poll(async () => (await kept())?.events.map(({ title }) => title)).toEqual(['a']);
  expect((await pass()).changes).toBeUndefined();

  // Somebody who throws the whole calendar away wants none, and keeps their tasks: also when that is noticed by writing.
  const { key } = trial.services.store.one<{ key: string }>('select key from pretend_account')!;
  await new Pretend(trial.services.store, key).drop((await kept())!.ref);
  const thrown = async () => {
    const { changes, accounts } = await ask(me, 'GET', '');
    return [changes, accounts[0]!.writes];
  };
  // No time passes here. The changed title makes the server write, and writing is what finds the
  // calendar missing; writes then goes off and no task is called gone.
  await push(me, [{ ...events[0]!, title: 'Other' }]);
  await expect.poll(thrown).toEqual([undefined, false]);
});

test('what could not be taken out of an account that is disconnected is said', async () => {
  const trial = new Trial();
  const me = await trial.person({ username: 'ana' });
  await trial.ask('GET', '/test/calendar/ana');
  const { id } = (await ask(me, 'GET', '')).accounts[0]!;
  await ask(me, 'POST', `/accounts/${id}`, { writes: true });
  await push(me, [{ key: 'a', title: 'a', start: at(1, 9), end: at(1, 10) }]);
  const own = () => trial.services.store.one<{ own: string | null }>('select own from connection')?.own;
  // Waits until own is filled, so that Tolvek has a calendar there. The refused reading below then
  // leaves something behind that has to be told.
  await expect.poll(own).toBeTruthy();
  const refused = vi.spyOn(Pretend.prototype, 'read').mockRejectedValue(new Denied());
  expect(await ask(me, 'DELETE', `/accounts/${id}`)).toMatchObject({ accounts: [], left: true });
  refused.mockRestore();
});

test('a meeting link is made with a Google account whose owner allows it', async () => {
  const trial = new Trial();
  const [me, other] = [await trial.person(), await trial.person()];
  const link = async () => (await me.ask('POST', '/api/meet/link', {})).body;
  /** Says yes on the page at that address, and gives the code that comes back. */
  const allow = async (address: unknown) => {
    const answer = await trial.app.request(new URL(String(address)).pathname, {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
      body: 'say=yes',
    });
    return new URL(answer.headers.get('Location')!).searchParams.get('calendar');
  };
  expect(await link()).toEqual({ notLinked: true });
  // This consent asks for neither writing nor meeting links, so the account exists but the next
  // link request answers needsGrant.
  const plain = await ask(me, 'POST', '/google/start', {});
  await ask(me, 'POST', '/complete', { code: await allow(plain['url' as never]) });

  const code = await allow((await link())['needsGrant']);
  expect((await other.ask('POST', '/api/calendar/complete', { code })).status).toBe(403);
  const { accounts } = await ask(me, 'POST', '/complete', { code });
  // One account, not two: the consent carried its id. Writing stays off, because the second yes
  // was about meeting links alone.
  expect(accounts).toMatchObject([{ provider: 'google', meetGranted: true, writes: false }]);
  expect(await link()).toEqual({ link: expect.stringMatching(/^https:\/\/meet\.example\.org\/[a-z]{10}$/) });
  expect(
    await new Trial({ off: ['meet'] }).person().then((one) => one.ask('POST', '/api/meet/link', {})),
  ).toMatchObject({
    status: 503,
  });
});
