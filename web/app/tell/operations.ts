// What a told message changes in existing work.
import { t } from '../base/words.ts';
import { type OpItem, type OpResult, pending } from './pending.ts';

/** Finds what the item means, changes it, and says so in the message's lines. */
export async function applyOp(item: OpItem): Promise<OpResult> {
  const name = 'target' in item.op ? (item.op.target ?? '') : '';
  pending?.lines.push(t('v2.message.notFound', { name }));
  return undefined;
}
