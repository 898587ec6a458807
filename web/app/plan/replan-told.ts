// "Plan the hours I have left", told to Tolvek: done, and answered with when the work runs and what has no room.
import { nameList, plural, t } from '../base/words.ts';
import { findTask } from '../tasks/measures.ts';
import { putFirst } from '../tasks/my-order.ts';
import { planTasks } from '../tasks/queue.ts';
import type { PendingMessage } from '../tell/pending.ts';
import { rescueFirst } from '../tell/rescue-seed.ts';
import { clockWords } from '../tell/when-words.ts';
import { replanToday } from './replan.ts';

const NAMED = 6;

function namesOf(ids: readonly string[]): string {
  const names = ids.flatMap((id) => findTask(id)?.name ?? []);
  return nameList([...new Set(names)].slice(0, NAMED));
}

type Answered = Pick<PendingMessage, 'text' | 'lines' | 'changed'>;

/** Adds to the message's answer. Where nothing was laid, nothing has changed. */
export async function replanSay(now: Answered): Promise<void> {
  const { lines } = now;
  const first = rescueFirst(now.text)?.toLowerCase();
  if (first) putFirst(planTasks().filter(({ name }) => name.toLowerCase().startsWith(first)));
  const { blocks, unplaced, pulled, gap } = await replanToday();
  const out = namesOf(unplaced.map(({ id }) => id));
  if (!blocks.length) {
    lines.push(out ? t('v2.message.replanNoRoom', { names: out }) : t('v2.message.replanNothing'));
    return;
  }
  now.changed++;
  const from = clockWords(Math.min(...blocks.map((block) => block.from)));
  const to = clockWords(Math.max(...blocks.map((block) => block.to)));
  lines.push(plural('v2.message.replanned', blocks.length, { from, to, gap }));
  if (pulled.length) lines.push(t('v2.message.replanPulled', { names: namesOf(pulled) }));
  if (out) lines.push(t('v2.message.replanLeaveOut', { names: out }));
  else if (!pulled.length) lines.push(t('v2.message.replanFits'));
}
