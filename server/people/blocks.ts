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

export const hasBlocked = ({ store }: Services, account: number, other: number): boolean =>
  store.one('select 1 from block where account = ? and other = ?', account, other) !== undefined;

/** Whether any of them has blocked another. */
export const areApart = (services: Services, accounts: readonly number[]): boolean =>
  accounts.some((account) => accounts.some((other) => hasBlocked(services, account, other)));
