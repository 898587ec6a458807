// Blocks: somebody who wants nothing to do with another account any more. They outlive the link that they end.
import type { Services } from '../base/services.ts';

export type Block = { id: number; name: string };

/** By the names they had when they were blocked. */
export const blocksOf = ({ store }: Services, account: number): Block[] =>
  store.all<Block>(
    'select other as id, name from block where account = ? and not lifted order by name, at desc',
    account,
  );

/** Inside a write. */
export function addBlock({ store, clock }: Services, account: number, other: Block): void {
  const put = `insert into block (account, other, name, at) values (?, ?, ?, ?)
    on conflict do update set lifted = 0, name = excluded.name where lifted`;
  store.run(put, account, other.id, other.name, clock.now());
}

/** Inside a write. The two can send each other a request again; until one is accepted they stay apart. */
export function liftBlock({ store }: Services, account: number, other: number): void {
  store.run('update block set lifted = 1 where account = ? and other = ?', account, other);
}

/** Inside a write. The two are linked again. What they wrote while they were apart stays unheard. */
export function endBlocks({ store, clock }: Services, a: number, b: number): void {
  const theirs = 'where (account = ? and other = ?) or (account = ? and other = ?)';
  const put = `insert or replace into past_block (account, other, from_at, to_at)
    select account, other, at, ? from block ${theirs}`;
  store.run(put, clock.now(), a, b, b, a);
  store.run(`delete from block ${theirs}`, a, b, b, a);
}

export const hasBlocked = ({ store }: Services, account: number, other: number): boolean =>
  store.one('select 1 from block where account = ? and other = ? and not lifted', account, other) !==
  undefined;

/** Whether any of them has blocked another, and the two haven't linked again since. */
export const areApart = ({ store }: Services, accounts: readonly number[]): boolean =>
  accounts.some((account) =>
    accounts.some((other) =>
      store.one('select 1 from block where account = ? and other = ?', account, other),
    ),
  );
