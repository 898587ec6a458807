// Blocks: somebody who wants nothing to do with another account any more. They outlive the link that they end.
import type { Services } from '../base/services.ts';

export type Block = { id: number; name: string };

export const blocksOf = ({ store }: Services, account: number): Block[] =>
  store.all<Block>(
    `select account.id, username as name from block join account on account.id = block.other
     where block.account = ? order by username`,
    account,
  );

export const hasBlocked = ({ store }: Services, account: number, other: number): boolean =>
  store.one('select 1 from block where account = ? and other = ?', account, other) !== undefined;

/** Whether any of them has blocked another. */
export const areApart = (services: Services, accounts: readonly number[]): boolean =>
  accounts.some((account) => accounts.some((other) => hasBlocked(services, account, other)));
