/*
 * Plays buddies, blocks and reports through the server's routes, with up to three people on one
 * trial server. People are linked by asking and answering, then the tests look at what each side
 * can read and which hints reach an open page. Hints arrive on their own, so a test settles before
 * it counts them. The report tests build links and plans first, since what they check is how those
 * come apart for each side.
 */
import { describe, expect, test } from 'vitest';
import type { Fields } from '../base/fields.ts';
import { type Person, settle, Trial } from '../testing.ts';

/**
 * Puts each buddy into one short line, so that a whole list can be compared at once. "on me" marks
 * the side that has to answer: after ana asks, bo reads "ana pending on me" and ana reads "bo_1
 * pending".
 */
const buddiesOf = async (who: Person) =>
  ((await who.ask('GET', '/api/buddies')).body['buddies'] as Fields[]).map(
    ({ name, state, waitingOnMe }) => `${name} ${state}${waitingOnMe ? ' on me' : ''}`,
  );

async function three() {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana' });
  const bo = await trial.person({ username: 'bo_1' });
  const cy = await trial.person({ username: 'cy_1' });
  // Takes any value, so that a test can also send a username that is no text.
  const invite = (who: Person, username: unknown) =>
    who.ask('POST', '/api/buddies/invite', { username: username as string });
  return { trial, ana, bo, cy, invite };
}

describe('buddies', () => {
  test('are linked once both have said yes, and either ends it alone', async () => {
    const { trial, ana, bo, cy, invite } = await three();
    const { heard } = await trial.listen(bo.token);
    // Spaces and capitals are taken off before the name is looked up. The same request again finds
    // the link already asked for and changes nothing.
    expect(await invite(ana, ' BO_1 ')).toMatchObject({ status: 200, body: {} });
    await invite(ana, 'bo_1');
    expect(await buddiesOf(ana)).toEqual(['bo_1 pending']);
    expect(await buddiesOf(bo)).toEqual(['ana pending on me']);
    // Who asked can't answer for the other, nor can anybody else.
    for (const [who, id] of [
      [ana, bo.id],
      [cy, ana.id],
      [cy, bo.id],
    ] as const)
      expect(await who.ask('POST', '/api/buddies/accept', { id })).toMatchObject({ status: 404 });
    // cy has no link with ana, so this answers without an error and must leave the open request
    // between ana and bo alone.
    await cy.ask('POST', '/api/buddies/remove', { id: ana.id });
    // The id goes as text here and as a number elsewhere; both are taken.
    expect((await bo.ask('POST', '/api/buddies/accept', { id: String(ana.id) })).status).toBe(200);
    expect([await buddiesOf(ana), await buddiesOf(bo), await buddiesOf(cy)]).toEqual([
      ['bo_1 linked'],
      ['ana linked'],
      [],
    ]);
    await invite(bo, 'ana');
    await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    expect(await buddiesOf(ana)).toEqual([]);
    await settle();
    // Asked, accepted, ended: nothing for what changed nothing.
    expect(heard.filter((hint) => hint === 'buddies {}')).toHaveLength(3);
  });

  test('hear at once that one of them has another username', async () => {
    const trial = new Trial();
    const ana = await trial.person({ username: 'ana' });
    const bo = await trial.person({ username: 'bo_1' });
    await ana.ask('POST', '/api/buddies/invite', { username: 'bo_1' });
    await bo.ask('POST', '/api/buddies/invite', { username: 'ana' });
    const at = new Date(trial.services.clock.now() + 3_600_000).toISOString();
    await ana.ask('POST', '/api/plans', { title: 'Lunch', mins: 60, at, with: [bo.id] });
    await ana.ask('POST', '/api/chat/dm', { with: bo.id });
    const { heard } = await trial.listen(bo.token);
    // What the setup set off may still be on its way. It has to arrive before the list is emptied,
    // or it would be counted as coming from the new name.
    await settle();
    // Emptied in place, because the open page goes on adding to this same array.
    heard.length = 0;
    await ana.ask('POST', '/api/account/username', { username: 'anna', password: ana.password });
    await settle();
    // One hint for each thing that shows the name: the link, the conversation and the plan.
    // Sorted, as their order is no matter here.
    expect([...heard].sort()).toEqual(['buddies {}', 'mail {}', 'plans {}']);
    expect(await buddiesOf(bo)).toEqual(['anna linked']);
  });

  // To bo the link is 'waiting', so bo's own invitation links both at once and no accept is
  // needed.
  test('who asks back accepts', async () => {
    const { ana, bo, invite } = await three();
    await invite(ana, 'bo_1');
    await invite(bo, 'ana');
    expect(await buddiesOf(ana)).toEqual(['bo_1 linked']);
  });

  test('a no holds for a month, and whoever said it may ask', async () => {
    const { trial, ana, bo, invite } = await three();
    // Removing a link while it waits on oneself is what counts as a no; the row is kept for bo
    // against ana, not the other way round.
    const refuse = async () => {
      await invite(ana, 'bo_1');
      await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    };
    await refuse();
    expect(await invite(ana, 'bo_1')).toMatchObject({ status: 403, body: { code: 'cannotAsk' } });
    expect(await buddiesOf(bo)).toEqual([]);
    // 31 days, so that the first no is past its month and ana's next request gets through to be
    // refused anew.
    trial.pass(31 * 24 * 3_600_000);
    await refuse();
    // Asking also wipes bo's own no against ana. Were it kept, ana's requests further down would
    // be refused although bo had linked with her since.
    expect((await invite(bo, 'ana')).status).toBe(200);
    await ana.ask('POST', '/api/buddies/accept', { id: bo.id });
    // Neither a link that was ended nor a request taken back is a no.
    await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    await invite(ana, 'bo_1');
    await ana.ask('POST', '/api/buddies/remove', { id: bo.id });
    // ana took back a request that was waiting on bo, not on her, so no refusal was noted and she
    // can ask at once.
    expect((await invite(ana, 'bo_1')).status).toBe(200);
  });

  test.each<[string, unknown, number, string]>([
    ['a name that cannot be', 'b!', 400, 'format'],
    ['oneself', 'ana', 400, 'format'],
    ['nobody', 'nobody_here', 404, 'notFound'],
    ['a number', 7, 400, 'badInput'],
  ])('asking %s is refused', async (_, name, status, code) => {
    const { ana, invite } = await three();
    expect(await invite(ana, name)).toMatchObject({ status, body: { code } });
  });

  test('no stranger asks a young person; they may ask', async () => {
    const { trial, ana, invite } = await three();
    // Reckoned from the current year, so that kim stays fifteen however late the test is run.
    const dob = `${new Date().getUTCFullYear() - 15}-01-01`;
    const kim = await trial.person({ username: 'kim', dob });
    expect(await invite(ana, 'kim')).toMatchObject({ status: 403, body: { code: 'cannotAsk' } });
    expect((await invite(kim, 'ana')).status).toBe(200);
    // Age is looked at when a new request is made, not when one is answered, so ana may accept
    // what kim began.
    expect((await ana.ask('POST', '/api/buddies/accept', { id: kim.id })).status).toBe(200);
  });
});

describe('reporting somebody', () => {
  const why = { reason: 'harassment', surface: 'buddy' };

  test('blocks them, ends what both had, and tells them nothing', async () => {
    const { trial, ana, bo, cy, invite } = await three();
    // Each is linked with ana but not yet with the other; those two link further down, after the
    // report.
    for (const who of [bo, cy]) {
      await invite(ana, who.username);
      await invite(who, 'ana');
    }
    const plan = {
      title: 'Dinner',
      mins: 60,
      at: new Date(trial.services.clock.now() + 3_600_000).toISOString(),
    };
    const { id } = (await ana.ask('POST', '/api/plans', { ...plan, with: [bo.id, cy.id] })).body;
    // What they were at lies behind them.
    const lunch = { ...plan, title: 'Lunch', with: [bo.id, cy.id] };
    const past = (await ana.ask('POST', '/api/plans', lunch)).body['id'];
    for (const who of [bo, cy]) await who.ask('POST', '/api/plans/answer', { id: past, answer: 'yes' });
    // Puts both plans behind them. The dinner is then moved an hour ahead again, so one plan is
    // past and one still to come when the report is made.
    trial.pass(24 * 3_600_000);
    plan.at = new Date(trial.services.clock.now() + 3_600_000).toISOString();
    await ana.ask('POST', '/api/plans/reschedule', { id, at: plan.at, mins: 60 });
    const { heard } = await trial.listen(bo.token);
    const notes: [to: number, name: string][] = [];
    // Put in place after the setup, so that the list holds just the notes that the report brings
    // about.
    trial.services.notes.bring = (to, { name }) => notes.push([to, name]);
    const shot = Buffer.from('ffd8ffe000', 'hex').toString('base64');
    const sent = { username: 'ana', ...why, note: 'Again and again', shot, shotType: 'image/jpeg' };
    expect(await bo.ask('POST', '/api/report', sent)).toMatchObject({ status: 200, body: {} });

    // Who else was on their plan hears that it is off, and not through whom.
    expect(notes).toEqual([[cy.id, 'gone']]);
    expect([await buddiesOf(bo), await buddiesOf(ana)]).toEqual([[], ['cy_1 linked']]);
    // Whoever blocked sees it in their own list; the other's list stays empty and gives nothing
    // away.
    expect((await bo.ask('GET', '/api/blocks')).body).toEqual({ blocks: [{ id: ana.id, name: 'ana' }] });
    expect((await ana.ask('GET', '/api/blocks')).body).toEqual({ blocks: [] });
    // Both plans are gone for ana, even the past one, while bo keeps both without her name: the
    // lunch still agreed, the dinner cancelled with an empty owner.
    expect((await ana.ask('GET', '/api/plans')).body).toEqual({ plans: [] });
    const [was, left] = (await bo.ask('GET', '/api/plans')).body['plans'] as Fields[];
    expect(was).toMatchObject({ id: past, state: 'agreed', people: [{ name: 'cy_1' }] });
    expect(left).toMatchObject({ id, state: 'cancelled', owner: '', people: [{ name: 'cy_1' }] });
    expect(left).not.toHaveProperty('declinedBy');
    // ana gets the same answer as for any account that can't be asked. bo made the block, so bo
    // may be told of it.
    expect(await invite(ana, 'bo_1')).toMatchObject({ status: 403, body: { code: 'cannotAsk' } });
    expect(await invite(bo, 'ana')).toMatchObject({ status: 409, body: { code: 'youBlocked' } });
    // Nor does somebody who knows both bring them together.
    await invite(bo, 'cy_1');
    await invite(cy, 'bo_1');
    // cy is linked with both by now, so it is the block between the other two that stops this
    // plan, not a missing link.
    expect(await cy.ask('POST', '/api/plans', { ...plan, with: [ana.id, bo.id] })).toMatchObject({
      status: 403,
      body: { code: 'blocked' },
    });

    // ana has no block of her own to lift, so this must not touch the one bo made; her request
    // still fails until bo lifts it.
    await ana.ask('POST', '/api/blocks/remove', { username: 'bo_1' });
    expect((await invite(ana, 'bo_1')).status).toBe(403);
    await bo.ask('POST', '/api/blocks/remove', { username: 'ana' });
    expect((await invite(ana, 'bo_1')).status).toBe(200);
    await settle();
    expect(heard.join()).not.toMatch(/report|block/);
  });

  test('nothing that either does from then on reaches the other', async () => {
    const { trial, ana, bo, invite } = await three();
    await invite(ana, 'bo_1');
    await invite(bo, 'ana');
    const at = new Date(trial.services.clock.now() + 3_600_000).toISOString();
    const propose = async (title: string) =>
      (await ana.ask('POST', '/api/plans', { title, mins: 60, at, with: [bo.id] })).body['id'] as number;
    // One plan is called off and one agreed, so that neither state leaves a way through.
    const [over, agreed] = [await propose('Lunch'), await propose('Dinner')];
    await ana.ask('POST', '/api/plans/cancel', { id: over });
    await bo.ask('POST', '/api/plans/answer', { id: agreed, answer: 'yes' });
    await bo.ask('POST', '/api/report', { username: 'ana', ...why });
    await settle();

    // Opened after the report has settled; whatever these two pages hear comes from what is done
    // below.
    const pages = [await trial.listen(ana.token), await trial.listen(bo.token)];
    // Two plans times six actions, and each is answered as if there were no such plan. The path
    // goes along as the message, so a failure says which action it was.
    for (const id of [over, agreed])
      for (const [path, body] of Object.entries({
        answer: { answer: 'no' },
        reschedule: { at, mins: 30 },
        cancel: {},
        pause: { paused: true },
        finish: {},
        name: { title: 'Read this' },
      }))
        expect((await ana.ask('POST', `/api/plans/${path}`, { id, ...body })).status, path).toBe(404);
    expect((await ana.ask('GET', `/api/plans/${agreed}`)).status).toBe(404);
    await ana.ask('POST', '/api/account/username', { username: 'you_cannot_hide', password: ana.password });
    // Nor does whoever blocked somebody ask a plan's other people anew, when there are none.
    expect((await bo.ask('POST', '/api/plans/reschedule', { id: agreed, at, mins: 30 })).status).toBe(409);
    await bo.ask('POST', '/api/plans/name', { id: agreed, title: 'Mine' });
    await settle();
    // First ana's page, then bo's. The one hint left is bo's own renaming of the plan; the
    // reschedule was refused, and nothing ana tried may show.
    expect(pages.map(({ heard }) => heard.filter((line) => !/^(ready|account)/.test(line)))).toEqual([
      [],
      ['plans {}'],
    ]);
    const seen = JSON.stringify((await bo.ask('GET', '/api/auth/export')).body);
    // The block keeps the name from the moment it was made, so ana's new one doesn't leak through
    // it. Lifting it below goes by that old name too.
    expect(seen).toContain('"blocks":["ana"]');
    expect(seen).not.toMatch(/Read this|you_cannot_hide/);
    await bo.ask('POST', '/api/blocks/remove', { username: 'ana' });
    expect((await bo.ask('GET', '/api/blocks')).body).toEqual({ blocks: [] });
  });

  test.each<[string, Fields, number]>([
    ['nobody', { username: 'nobody_here' }, 404],
    ['oneself', { username: 'ana' }, 400],
    ['without a reason there is', { reason: 'ugly' }, 400],
    ['with something else than a picture', { shot: Buffer.from('<svg>').toString('base64') }, 400],
  ])('%s is refused, and blocks nobody', async (_, body, status) => {
    const { ana } = await three();
    // The row's fields are laid over a valid report, so each case is wrong in one place and is
    // refused for that alone.
    expect((await ana.ask('POST', '/api/report', { username: 'bo_1', ...why, ...body })).status).toBe(status);
    expect((await ana.ask('GET', '/api/blocks')).body).toEqual({ blocks: [] });
  });
});
