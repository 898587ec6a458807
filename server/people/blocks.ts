// Blocks: somebody who wants nothing to do with another account any more. They outlive the link that they end.
import type { Services } from '../base/services.ts';

export type Block = { id: number; name: string };

/** By the names they had when they were blocked. */
export const blocksOf = ({ store }: Services, account: number): Block[] =>
  store.all<Block>('select other as id, name from block where account = ? order by name, at desc', account);

/** Inside a write. */
export function addBlock({ store, clock }: Services, account: number, other: Block): void {
  const put = 'insert or ignore into block (account, other, name, at) values (?, ?, ?, ?)';
  store.run(put, account, other.id, other.name, clock.now());
}

/** Inside a write. What was written while it stood stays unheard. */
export function liftBlock({ store, clock }: Services, account: number, other: number): void {
  const put = `insert or replace into past_block (account, other, from_at, to_at)
    select account, other, at, ? from block where account = ? and other = ?`;
  store.run(put, clock.now(), account, other);
  store.run('delete from block where account = ? and other = ?', account, other);
}

export const hasBlocked = ({ store }: Services, account: number, other: number): boolean =>
  store.one('select 1 from block where account = ? and other = ?', account, other) !== undefined;

/** Whether any of them has blocked another. */
export const areApart = (services: Services, accounts: readonly number[]): boolean =>
  accounts.some((account) => accounts.some((other) => hasBlocked(services, account, other)));
