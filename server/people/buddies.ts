// Buddies: two accounts that have each said yes to the other. Only what one of them asks for is done, and only on their
// own links.
import { type Account, accountNamed, accountOf, isProtected } from '../accounts/accounts.ts';
import { hasNameForm } from '../accounts/names.ts';
import { id as idIn, text } from '../base/fields.ts';
import { notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { blocksOf, endBlocks, hasBlocked } from './blocks.ts';
import { partWays } from './plans.ts';

/** Links and open requests of one account. */
const MOST = 50;

type LinkState = 'asked' | 'waiting' | 'linked';
export type Link = { other: number; username: string; state: LinkState };

export const linksOf = ({ store }: Services, account: number): Link[] =>
  store.all<Link>(
    `select other, username, state from buddy join account on account.id = buddy.other
     where buddy.account = ? order by username`,
    account,
  );

const linkWith = ({ store }: Services, account: number, other: number): LinkState | undefined =>
  store.one<{ state: LinkState }>('select state from buddy where account = ? and other = ?', account, other)
    ?.state;

export const areLinked = (services: Services, account: number, others: readonly number[]): boolean =>
  others.every((other) => linkWith(services, account, other) === 'linked');

/** Inside a write. Each of the two has a row that says how it stands for them. */
export function setLink(
  services: Services,
  account: number,
  other: number,
  mine: LinkState,
  theirs: LinkState,
): void {
  const { store, clock } = services;
  const put = 'insert or replace into buddy (account, other, state, at) values (?, ?, ?, ?)';
  store.run(put, account, other, mine, clock.now());
  store.run(put, other, account, theirs, clock.now());
  store.run('delete from buddy_no where account = ? and other = ?', account, other);
  if (mine === 'linked') endBlocks(services, account, other);
}

/** A no holds until it is tidied away. Whoever said it may ask the other at any time. */
const saidNo = ({ store }: Services, account: number, other: number): boolean =>
  store.one('select 1 from buddy_no where account = ? and other = ?', account, other) !== undefined;

/** Inside a write. Ends a link or takes back a request; says whether there was one. */
export const endLink = ({ store }: Services, account: number, other: number): boolean =>
  store.run(
    'delete from buddy where (account = ? and other = ?) or (account = ? and other = ?)',
    account,
    other,
    other,
    account,
  ).changes > 0;

export function buddyRoutes(routes: Routes, services: Services): void {
  const { store, clock, limits, live, kept } = services;

  kept.push({
    take: (account) => ({
      buddies: linksOf(services, account).map(({ username, state }) => ({ name: username, state })),
      blocks: blocksOf(services, account).map(({ name }) => name),
    }),
    part: (account) => {
      const known = linksOf(services, account).map(({ other }) => other);
      return () => live.hint(known, 'buddies');
    },
    renamed: (account) => {
      const known = linksOf(services, account).map(({ other }) => other);
      live.hint(known, 'buddies');
    },
  });

  routes.signed('GET', '/api/buddies', ({ account }) => ({
    buddies: linksOf(services, account).map(({ other, username, state }) => ({
      id: other,
      name: username,
      state: state === 'linked' ? 'linked' : 'pending',
      waitingOnMe: state === 'waiting',
    })),
  }));

  const cannotAsk = () => new Refusal(403, 'v2.server.cannotAsk', 'cannotAsk');
  const isFull = (account: number) =>
    (store.one<{ n: number }>('select count(*) as n from buddy where account = ?', account)?.n ?? 0) >= MOST;

  const tell = (to: number, name: 'buddy' | 'linked', from: Account) =>
    services.notes.say(to, { name, tag: `b${from.id}`, values: { name: from.username } });

  routes.signed('POST', '/api/buddies/invite', async ({ account, body }) => {
    limits.take('buddy', account);
    const username = text(body, 'username', 1, 100).trim().toLowerCase();
    const me = accountOf(services, account);
    if (!hasNameForm(username) || username === me.username)
      throw new Refusal(400, 'v2.server.buddyName', 'format');
    let linked = false;
    const changed = await store.write(() => {
      const them = accountNamed(services, username);
      if (!them) throw new Refusal(404, 'v2.server.noSuchName', 'notFound');
      if (hasBlocked(services, account, them.id))
        throw new Refusal(409, 'v2.server.youBlocked', 'youBlocked');
      // Whoever blocks somebody is promised that they aren't told. It sounds like any account that can't be asked.
      if (hasBlocked(services, them.id, account)) throw cannotAsk();
      const state = linkWith(services, account, them.id);
      if (state === 'linked' || state === 'asked') return null;
      linked = state === 'waiting';
      if (linked) setLink(services, account, them.id, 'linked', 'linked');
      else {
        // No stranger reaches a young person first. They may ask whom they like.
        if (isProtected(them, clock.now()) && !isProtected(me, clock.now())) throw cannotAsk();
        if (isFull(account) || isFull(them.id) || saidNo(services, them.id, account)) throw cannotAsk();
        setLink(services, account, them.id, 'asked', 'waiting');
      }
      return them.id;
    });
    if (changed !== null) live.hint([account, changed], 'buddies');
    // Somebody to say hello to.
    if (changed !== null && linked) live.hint([account, changed], 'mail');
    if (changed !== null) tell(changed, linked ? 'linked' : 'buddy', me);
    return {};
  });

  routes.signed('POST', '/api/buddies/accept', async ({ account, body }) => {
    const other = idIn(body, 'id');
    await store.write(() => {
      if (linkWith(services, account, other) !== 'waiting') throw notFound();
      setLink(services, account, other, 'linked', 'linked');
    });
    live.hint([account, other], 'buddies');
    live.hint([account, other], 'mail');
    tell(other, 'linked', accountOf(services, account));
    return {};
  });

  // Refuses a request, takes one back, or ends a link.
  routes.signed('POST', '/api/buddies/remove', async ({ account, body }) => {
    const other = idIn(body, 'id');
    let linked = false;
    const told = await store.write(() => {
      const state = linkWith(services, account, other);
      if (!state) return null;
      linked = state === 'linked';
      endLink(services, account, other);
      if (state === 'waiting')
        store.run(
          'insert or replace into buddy_no (account, other, at) values (?, ?, ?)',
          account,
          other,
          clock.now(),
        );
      return linked ? partWays(services, account, other) : [];
    });
    if (!told) return {};
    live.hint([account, other], 'buddies');
    if (linked) live.hint([account, other], 'mail');
    live.hint(told, 'plans');
    return {};
  });
}
