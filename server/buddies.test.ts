/*
 * Drives the buddy routes as three people of a trial server would and checks what each of them
 * then reads back. An invitation names a username, while accepting and removing take an id, and
 * each list is folded into short strings, so that one comparison shows both the state and whose
 * turn it is. The order of the calls matters: an invitation starts a request, but answers one if
 * the other side has asked first.
 */
import { describe, expect, test } from 'vitest';
import type { Fields } from './fields.ts';
import { type Person, settle, Trial } from './testing.ts';

const buddiesOf = async (who: Person) =>
  ((await who.ask('GET', '/api/buddies')).body['buddies'] as Fields[]).map(
    ({ name, state, waitingOnMe }) => `${name} ${state}${waitingOnMe ? ' on me' : ''}`,
  );

async function three() {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana' });
  const bo = await trial.person({ username: 'bo_1' });
  const cy = await trial.person({ username: 'cy_1' });
  // The name is let through unchecked so that a test can send what no form would, such as the
  // number 7.
  const invite = (who: Person, username: unknown) =>
    who.ask('POST', '/api/buddies/invite', { username: username as string });
  return { trial, ana, bo, cy, invite };
}

describe('buddies', () => {
  test('are linked once both have said yes, and either ends it alone', async () => {
    const { trial, ana, bo, cy, invite } = await three();
    const { heard } = await trial.listen(bo.token);
    // Spaces around the name and capitals in it don't matter: this finds bo_1. The second
    // invitation leaves one pending entry, not two.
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
    // Someone outside the pair removes nothing: the request still stands, and bo can accept it
    // next.
    await cy.ask('POST', '/api/buddies/remove', { id: ana.id });
    expect((await bo.ask('POST', '/api/buddies/accept', { id: String(ana.id) })).status).toBe(200);
    expect([await buddiesOf(ana), await buddiesOf(bo), await buddiesOf(cy)]).toEqual([
      ['bo_1 linked'],
      ['ana linked'],
      [],
    ]);
    // From here only the first removal changes anything; inviting a linked buddy and removing one
    // twice raise no hint.
    await invite(bo, 'ana');
    await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    expect(await buddiesOf(ana)).toEqual([]);
    await settle();
    // Asked, accepted, ended: nothing for what changed nothing.
    expect(heard.filter((hint) => hint === 'buddies {}')).toHaveLength(3);
  });

  test('who asks back accepts', async () => {
    const { ana, bo, invite } = await three();
    await invite(ana, 'bo_1');
    await invite(bo, 'ana');
    expect(await buddiesOf(ana)).toEqual(['bo_1 linked']);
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
    // Born on the first of January, kim is fifteen for the whole of the current UTC year, whatever
    // day the test runs.
    const dob = `${new Date().getUTCFullYear() - 15}-01-01`;
    const kim = await trial.person({ username: 'kim', dob });
    expect(await invite(ana, 'kim')).toMatchObject({ status: 403, body: { code: 'cannotAsk' } });
    expect((await invite(kim, 'ana')).status).toBe(200);
    expect((await ana.ask('POST', '/api/buddies/accept', { id: kim.id })).status).toBe(200);
  });
});
