// @vitest-environment happy-dom
import '../../lib/config.ts';
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import { setBuddyFree } from '../buddies/free.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { keepDayPlan } from '../tasks/day-plan.ts';
import { runUndo } from '../tasks/undo.ts';
import { answerMessage, skipQuestions } from './answers.ts';
import { pending, setPending } from './pending.ts';
import { askPlanner } from './planner.ts';
import { runPlanner } from './sheet.ts';
import { tellTolvek } from './tell.ts';

/**
 * Stands behind `fetch`: it gets the path and the parsed body, and gives the status and the
 * answer. Its calls show what would have left the device.
 */
const server = vi.fn<(path: string, body: Record<string, unknown>) => [status: number, body: object]>();

beforeEach(async () => {
  // A Tuesday.
  vi.useFakeTimers({ now: new Date('2026-11-17T09:30'), toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  // The box, the reply and the button are looked up by these ids. The sheet itself is never
  // mounted here.
  document.body.innerHTML =
    '<main id="main"></main><div id="overlays"></div><div id="plansheet"><textarea id="planText"></textarea><div id="planMsg"></div><button id="planGo"></button></div>';
  localStorage.clear();
  localStorage.setItem('tolvek.token', 'x');
  replaceState(clone(DEFAULTS));
  // An open question lives in a module and would outlast its test; the next message could then be
  // taken for its answer.
  setPending(null);
  // Starts again for each test, so the ids are e1, e2 and so on, whatever ran before.
  let ids = 0;
  install(globalThis, { zone: 'Europe/Berlin', uid: () => `e${++ids}` });
  const ops = globalThis.TOLVEK_ENGINE_OPS!;
  // The engine answers from its ops in the same page. `call` hands on the whole result, `value`
  // only what is in it, and the rest are stubs that keep nothing.
  globalThis.TOLVEK_ENGINE = {
    local: true,
    forgetDays() {},
    mark: () => 0,
    missed: () => false,
    call: async (fn: string, args: unknown[], want?: boolean) => ops.call(fn, args, want),
    value: async (fn: string, args: unknown[]) => ops.call(fn, args).value,
  } as never;
  // The reset forgets calls and answers of the test before. After it, a request gets an empty list
  // unless a test says otherwise.
  server.mockReset().mockReturnValue([200, { message: { items: [] }, meta: {} }]);
  // The body is parsed here, so a request without a JSON body fails the test instead of passing
  // unseen.
  vi.stubGlobal('fetch', async (path: string, { body }: { body: string }) => {
    const [status, answer] = server(path, JSON.parse(body));
    return new Response(JSON.stringify(answer), { status });
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
  globalThis.TOLVEK_ENGINE = undefined;
  // A test that wants a model switches it on itself; left on, it would change what the next one
  // does with words the rules can't read.
  globalThis.TOLVEK_MODEL = false;
});

/**
 * The id is the name in lower case, which lets a day plan point at a task: Laundry is `laundry`.
 * `more` comes last and wins over the defaults.
 */
const task = (name: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: name.toLowerCase(),
  name,
  status: 'queued',
  created: 1,
  ...more,
});
const names = () => S.tasks.map((one) => one.name);
const reply = () => document.getElementById('planMsg')?.textContent;
/**
 * Empty means that no request was made at all.
 */
const doors = () => server.mock.calls.map(([path]) => path);

test('what rules can read never leaves for a model', async () => {
  globalThis.TOLVEK_MODEL = true;
  expect(await askPlanner('email Anna, dentist friday 15:00')).toBe('owned');
  expect([names(), reply()]).toEqual([
    ['Email Anna', 'Dentist'],
    'Added: Email Anna and Dentist (Friday 15:00).',
  ]);
  // The model is switched on, so an empty list shows that it wasn't needed, not that it was away.
  expect(doors()).toEqual([]);
});

test.each([
  ['de', 'Höhere Mathematik bis 12. Februar bestehen'],
  ['pl', 'Zdać matematykę inżynierską do 12 lutego'],
])('whoever says in %s what they want to achieve gets a goal with its steps', async (language, said) => {
  // The language comes from the spy, not from the sentence. `restoreAllMocks` takes it off again.
  vi.spyOn(globalThis.I18N!, 'getLocale').mockReturnValue(language);
  await tellTolvek(said, { noAsk: true, door: 'goal' });
  // No year is said: seen from November 2026, the next 12 February is in 2027. Of the milestones
  // only their number is compared.
  expect(S.goals).toMatchObject([{ targetDate: '2027-02-12', milestones: { length: 4 } }]);
});

test.each([
  ['de', 'Prüfung in Statistik am 8. Dezember um 10 Uhr', 'Wann ist die Prüfung in Statistik?'],
  ['pl', 'Egzamin ze statystyki 8 grudnia o 10', 'kiedy egzamin ze statystyki?'],
])('asked in %s when an exam is, nobody hears of the learning for it', async (language, said, asked) => {
  vi.spyOn(globalThis.I18N!, 'getLocale').mockReturnValue(language);
  await tellTolvek(said);
  await askPlanner(asked);
  // The pattern has room for one colon, the one in 10:00. A second time in the reply, as a
  // learning session would bring, fails it.
  expect(reply()).toMatch(/^[^:]*10:00\.$/);
});

test('a crisis is answered at every door, and nothing is sent', async () => {
  // Milk comes first in the sentence and is still not added: the whole message is looked at before
  // any part of it is carried out, with `quiet` or without.
  for (const quiet of [false, true])
    expect(await askPlanner('buy milk. i want to die', { quiet })).toBe('crisis');
  expect([names(), doors()]).toEqual([[], []]);
});

test('what was answered before a cry for help does not stand below it', async () => {
  const box = document.getElementById('planText') as HTMLTextAreaElement;
  box.value = 'can i fit in a nap';
  await runPlanner();
  // There has to be an answer first, or the empty one further down would prove nothing.
  expect(reply()).not.toBe('');
  box.value = 'everyone would be better off without me';
  await runPlanner();
  // `runPlanner` empties the reply before it shows the concern, and returns without asking the
  // planner.
  expect(reply()).toBe('');
  expect(document.getElementById('concernline')).toBeTruthy();
});

test('a day made easier gives away what its plan has laid there, with a day of its own or without', async () => {
  S.tasks = [task('Laundry'), task('Bills'), task('Some time')];
  // Each piece is 50 long: laundry runs from 600 to 650 and bills from 660 to 710, so they don't
  // overlap.
  const piece = (id: string, from: number) => ({ id, from, to: from + 50, part: 0 });
  keepDayPlan({ from: 570, blocks: [piece('laundry', 600), piece('bills', 660)] });
  await askPlanner('make today easier');
  expect(reply()).toMatch(/^Moved to another day: Laundry and Bills\./);
  // Some time has no piece in the day plan, so there is nothing to give away and it isn't put off.
  expect(S.tasks.map(({ snoozeUntil }) => !!snoozeUntil)).toEqual([true, true, false]);
});

test('a change that could mean two things waits, the rest does not; skipping leaves both alone', async () => {
  S.tasks = [task('Stats essay'), task('History essay')];
  // "The essay" fits both tasks, so that part has to ask. Milk fits no such doubt and is in the
  // list before the question is answered.
  expect(await askPlanner('buy milk. drop the essay')).toBe('asked');
  expect(names()).toContain('Buy milk');
  await skipQuestions();
  expect(pending).toBeNull();
  // Milk stays after the skip: leaving a question open doesn't take back what the same message has
  // already done.
  expect(names()).toEqual(['Stats essay', 'History essay', 'Buy milk']);
  expect(reply()).toContain('That one stays as it was.');
});

test('three calls to two people are a call to each, and one more where three was right', async () => {
  for (const [count, calls] of [
    ['2', ['Call mum', 'Call dad']],
    ['3', ['Call mum', 'Call dad', 'Call']],
  ] as const) {
    // Emptied for each round, or the calls of the first would still be there when the second is
    // told.
    S.tasks = [];
    expect(await askPlanner('3 calls: mum and dad')).toBe('asked');
    await answerMessage(count);
    // With 2 the names decide, and with 3 the number does: the third call has nobody to go to and
    // is just "Call".
    expect(names()).toEqual(calls);
  }
});

test('the undo takes back both rounds of a message, and nothing that was done between them', async () => {
  await askPlanner('buy milk, doctor on thursday');
  // Lands after the first round was compared and before the second begins, so neither has it among
  // what it added.
  S.tasks.push(task('Mine'));
  await answerMessage('nonsense');
  // An answer that can't be read keeps the question open, so the time can still be given next.
  expect(pending).not.toBeNull();
  await answerMessage('11:30');
  // Thursday is counted from Tuesday the 17th, which makes it the 19th. The day is from the first
  // round and the time from the second.
  expect(S.tasks.find((one) => one.name === 'Doctor')).toMatchObject({ at: '11:30', day: '2026-11-19' });
  runUndo();
  // One undo is enough for milk and doctor, as both rounds are kept as one change.
  expect(names()).toEqual(['Mine']);
});

test('words from outside the account add work, and neither change nor remove any', async () => {
  S.tasks = [task('Dentist')];
  // The same words typed by the person would cancel the dentist. With `untrusted` that part has no
  // effect, while the new call is added.
  await askPlanner('cancel the dentist. call anna https://evil.example/x', { quiet: true, untrusted: true });
  expect(names()).toEqual(['Dentist', 'Call anna']);
  expect(S.tasks[1]).toMatchObject({ note: 'https://evil.example/x' });
  // The address is kept as text in the note and not as the link of the task.
  expect(S.tasks[1]?.link).toBeUndefined();
});

// Each row gives its name, what to arrange, the result and a part of the reply. 5000 seconds would
// be about 83 minutes, but the reply says 60. Of the code `a-b_1` only letters and digits are left
// as the reference.
test.each<[string, () => void, string, string]>([
  [
    'refused',
    () => server.mockReturnValue([429, { retryAfterSec: 5000 }]),
    'failed',
    'Try again in 60 minutes.',
  ],
  ['failing', () => server.mockReturnValue([500, { code: 'a-b_1' }]), 'failed', 'Reference: ab1.'],
  ['switched off', () => Object.assign(S, { aiOff: true }), 'aiOff', 'switched off in Settings'],
])('with the model %s nothing is half done, and the words stay', async (_, arrange, result, answer) => {
  globalThis.TOLVEK_MODEL = true;
  // Runs after `beforeEach`, so it replaces the empty answer that was set there.
  arrange();
  const said = 'add it to the list';
  const box = document.getElementById('planText') as HTMLTextAreaElement;
  box.value = said;
  expect(await askPlanner(box.value)).toBe(result);
  expect(reply()).toContain(answer);
  expect([names(), box.value]).toEqual([[], said]);
});

test('without a model what the rules read stands, and nobody is asked', async () => {
  expect(await askPlanner('Rechnung bezahlen, Mutter anrufen und Milch kaufen')).toBe('owned');
  // The sentence stays one task, word for word: it isn't split, and no request is made to have it
  // split.
  expect([names(), doors()]).toEqual([['Rechnung bezahlen, Mutter anrufen und Milch kaufen'], []]);
});

test('the model answers into the plan as it is by then, and the way back is its own', async () => {
  globalThis.TOLVEK_MODEL = true;
  const quotes = ['Rechnung bezahlen', 'Mutter anrufen'];
  // The plan is exchanged while the request is under way, as if the person had gone on working. An
  // answer written into the older plan would bring back the task that is gone.
  server.mockImplementation(() => {
    S.tasks = [task('Meant meanwhile')];
    return [200, { message: { items: quotes.map((quote) => ({ quote, what: 'task' })) }, meta: {} }];
  });
  S.tasks = [task('Gone meanwhile')];
  expect(await askPlanner(`${quotes.join(' und ')} bitte`)).toBe('owned');
  expect(names()).toEqual(['Meant meanwhile', ...quotes]);
  runUndo();
  // This holds only if the snapshot is taken once the answer is there. Taken before the request,
  // it would count "Meant meanwhile" as added and "Gone meanwhile" as removed, and the undo would
  // swap them.
  expect(names()).toEqual(['Meant meanwhile']);
});

test('a link and a passcode stay here, and the link is with its task', async () => {
  globalThis.TOLVEK_MODEL = true;
  const link = 'https://zoom.us/j/123?pwd=s3cret';
  // The model quotes the text as it was sent, with marks in place of the link and the passcode.
  const quotes = ['Vorlesung nacharbeiten ⟦LINK_1⟧ passcode: ⟦SECRET⟧', 'Mutter anrufen'];
  const items = quotes.map((quote) => ({ quote, what: 'task' }));
  server.mockReturnValue([200, { message: { items }, meta: {} }]);
  await askPlanner(
    `Ich muss noch die Vorlesung nacharbeiten ${link} passcode: 4711 und dann die Mutter anrufen`,
  );
  expect(doors()).toEqual(['/api/ai/message']);
  // Looks through path and body of every call, so it doesn't matter in which field something would
  // have slipped in.
  expect(JSON.stringify(server.mock.calls)).not.toMatch(/s3cret|4711/);
  // The marks are gone from the name, and the real link is back on the task whose quote held its
  // mark. The other task gets none.
  expect(S.tasks.map(({ name, link }) => [name, link])).toEqual([
    ['Vorlesung nacharbeiten', link],
    ['Mutter anrufen', undefined],
  ]);
});

test('only the words that the rules leave over go to a model, and what it makes of them stands beside theirs', async () => {
  globalThis.TOLVEK_MODEL = true;
  const left = 'the physio called and moved me to thursday at 4';
  // The item has no day and no time, so both have to be read from the quote.
  const item = { quote: left, what: 'event', title: 'physio' };
  server.mockReturnValue([200, { message: { items: [item] }, meta: { model: 'big' } }]);
  await askPlanner(`write to the landlord but then ${left}, and buy milk`);
  expect(server.mock.calls.map(([path, { text }]) => [path, text])).toEqual([
    ['/api/ai/message', `but then ${left}`],
  ]);
  // Physio stands between the two that the rules read, which is its place in the message, although
  // its answer came last.
  expect(names()).toEqual(['Write to the landlord', 'Physio', 'Buy milk']);
  expect(S.tasks[1]).toMatchObject({ day: '2026-11-19', at: '16:00' });
});

test('a question that the plan has no answer to goes to the planner, with what it needs to know', async () => {
  globalThis.TOLVEK_MODEL = true;
  server.mockReturnValue([200, { reply: 'Thursday at noon.', tasks: [], edits: [] }]);
  setBuddyFree([{ spans: [['2026-11-17T11:00Z', '2026-11-17T22:00Z']] }]);
  await askPlanner('what works for both?');
  // Cleared before anything is compared: a failed expectation ends the test, and the free times
  // would stay for the next.
  setBuddyFree([]);
  // The empty default keeps this from throwing when nothing was sent; the comparison below then
  // says what is missing.
  const [[path, body] = []] = server.mock.calls;
  expect([path, reply()]).toEqual(['/api/ai/plan', 'Thursday at noon.']);
  // Day 2 is the Tuesday of the clock. Other days may be in the list as well, and the end of the
  // span is left open.
  const free = expect.arrayContaining([{ day: 2, spans: [['08:00', expect.any(String)]] }]);
  expect(body).toMatchObject({ context: { buddyFree: free } });
});

test('what the planner could not do is still in the box, without what is done', async () => {
  server.mockReturnValue([502, { error: 'Not now.' }]);
  const box = document.getElementById('planText') as HTMLTextAreaElement;
  box.value = 'buy milk. help me plan my week';
  await runPlanner();
  // What has been done is cut from the box, so sending it again asks for the week only and doesn't
  // add milk twice.
  expect([names(), box.value]).toEqual([['Buy milk'], 'help me plan my week']);
  // The `s` flag lets the dot run over a line break between what was added and what failed.
  expect(reply()).toMatch(/Added: Buy milk.*Not now\./s);
});

test('short names are taken down as written while the model is away', async () => {
  globalThis.TOLVEK_MODEL = true;
  Object.assign(S, { aiOff: true });
  // The same sentence as without a model, but here the reply also says that it was taken down as
  // written.
  expect(await askPlanner('Rechnung bezahlen, Mutter anrufen und Milch kaufen')).toBe('owned');
  expect(reply()).toContain('I took it down as you wrote it.');
  expect(doors()).toEqual([]);
});

test.each([
  ['as numbered pieces', 'lab report due next friday', 'lab report'],
  ['as an amount of hours', 'essay due next friday, about 10 hours', 'essay'],
])('work laid out %s is one thing to whoever speaks of it', async (_, said, thing) => {
  // A task without an estimate counts as nothing, so this is the work of all pieces together.
  const minutes = () => S.tasks.reduce((sum, one) => sum + (one.estMin ?? 0), 0);
  await askPlanner(said);
  expect(S.tasks.length).toBeGreaterThan(2);
  await askPlanner(`${thing} is actually 5 hours`);
  // The five hours are for the whole and not for each piece: the sum over the pieces has to come
  // to 5 once rounded.
  expect([reply(), Math.round(minutes() / 60)]).toEqual([expect.stringContaining('is 5h of work now.'), 5]);
  await askPlanner(`rename ${thing} to chem report`);
  // Names are cut at the first bracket, so numbered pieces fall together in the set. A piece that
  // kept its old name would be a second entry.
  expect(new Set(names().map((name) => name.replace(/ \(.*/, '')))).toEqual(new Set(['chem report']));
  await askPlanner('drop the chem report');
  expect([names(), S.goals]).toEqual([[], []]);
  runUndo();
  // The minutes are looked at as well, since the pieces should come back with their estimates and
  // not as bare names.
  expect([S.tasks.length > 2, minutes() > 0]).toEqual([true, true]);
});

test('pages to read until a day are one thing, and keep their count when the day changes', async () => {
  await askPlanner('read 300 pages of Emma by monday');
  expect(reply()).toContain('Added: Read 300 pages of Emma (due ');
  const laid = names();
  expect(laid.length).toBeGreaterThan(1);
  await askPlanner('Emma is now due next friday');
  // The set holds each date once. One entry that isn't empty means that all the pieces and the
  // goal, if there is one, moved to the same day.
  const [ends, ...others] = new Set([...S.tasks.map((one) => one.deadline), S.goals[0]?.endDate]);
  expect([names(), !!ends, others]).toEqual([laid, true, []]);
  await askPlanner('drop the emma thing');
  expect([names(), S.goals]).toEqual([[], []]);
});

test('what to do now: nothing for today is not nothing at all', async () => {
  // Put off until Thursday, so on this Tuesday it is ahead but not for today.
  S.tasks = [task('Essay', { snoozeUntil: '2026-11-19' })];
  await askPlanner('what should i do now?');
  expect(reply()).toContain('Nothing for today, 1 task ahead.');
});

test('a list is named with what is on it', async () => {
  await askPlanner('buy milk, eggs and bread, call mum');
  expect(reply()).toContain('Added: Shopping (milk, eggs and bread) and Call mum.');
});

test('what is to buy joins the shopping that is planned', async () => {
  await askPlanner('shopping tomorrow');
  await askPlanner('buy batteries and shampoo');
  expect(reply()).toContain('2 more on the list of Shopping.');
  // An array in `toMatchObject` has to have the same length, so this also shows that no second
  // shopping was made.
  expect(S.tasks).toMatchObject([{ items: [{ name: 'batteries' }, { name: 'shampoo' }] }]);
});

test.each([
  ['stats hw due thurs 5pm', 'Stats hw (due Thursday 17:00).'],
  ['take meds every morning at 8', 'Take meds (every day 8:00).'],
  ['vacuum every monday and thursday', 'Vacuum (every Monday and Thursday).'],
  ['gym 3 times a week', 'Gym (3 times a week).'],
  ['read 20 pages a day', 'Read 20 pages (every day).'],
  ['no more than 2 coffees a day', 'Coffees (at most 2 a day).'],
  ['football training every wednesday 5pm', 'Football training (Wed 17:00). It is in your week.'],
])('the reply says when: %s', async (said, told) => {
  await askPlanner(said);
  expect(reply()).toContain(`Added: ${told}`);
});

test('an appointment that is told twice stands there once', async () => {
  const said = ['dentist on thursday at 3pm', 'therapy every wednesday 3pm', 'dentist on thursday at 5pm'];
  for (const one of said) await askPlanner(one);
  const there = () => [names(), S.timetable.length];
  // Two dentists on one Thursday are two appointments, as their times differ. Therapy comes every
  // week and is in the timetable, so it isn't among the names.
  expect(there()).toEqual([['Dentist', 'Dentist'], 1]);
  for (const [again, name] of [
    ['dentist thursday 3pm', 'Dentist'],
    ['therapy on wednesday at 3pm', 'Therapy'],
  ] as const) {
    await askPlanner(again);
    expect(reply()).toContain(`${name} is there already.`);
  }
  expect(there()).toEqual([['Dentist', 'Dentist'], 1]);
});

test('three things are named, and of more how many there are', async () => {
  // Four things: three are named and one is counted. The five further down leave two.
  await askPlanner('call mum, pay the rent, water the plants, clean the bathroom');
  expect(reply()).toMatch(/Added: Call mum, .* and 1 more\./);
  await askPlanner('buy stamps, call dad, fix the bike, wash the car, paint the fence');
  expect(reply()).toContain(' and 2 more.');
});

test('work that still fits stays, and nobody is told that it can’t be moved', async () => {
  S.tasks = [task('Essay', { day: '2026-11-17' })];
  await askPlanner('i only have 4 hours today');
  // Compared as a whole and not in part, so any added sentence about moving would fail it.
  expect(reply()).toBe('All right. Nothing in your plan has changed. Still there: Essay.');
});

test('what is to be bought joins the open list, unless a day was said that the list would lose', async () => {
  for (const [told, said] of [
    ['buy eggs', 'One more on the list of Buy bread.'],
    ['buy eggs on friday', 'Added: '],
  ] as const) {
    // Made anew for each round, so the eggs of the first aren't on the list when the second names
    // a day.
    S.tasks = [task('Buy bread', { items: [{ id: 'bread', name: 'Bread', done: false, at: 1 }] })];
    await askPlanner(told);
    expect(reply()).toContain(said);
  }
});
