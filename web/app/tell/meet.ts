// A meeting link that was asked for along with what was told: made once the work is there.
import { board } from '../base/board.ts';
import { isHhmm } from '../base/clock.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { toast } from '../frame/toast.ts';
import { meetWish } from '../tasks/meet-said.ts';

const ids = (): string[] => S.tasks.map(({ id }) => String(id));

/** The work that stood before the message; null when it asked for no link. */
let before: ReadonlySet<string> | null = null;

/** Notes what is wanted, and gives the words that are left for the planner. */
export function meetWanted(text: string): string {
  const meet = meetWish(text);
  before = meet.wanted ? new Set(ids()) : null;
  return meet.text;
}

/** The message is over: of what it added, the first with a clock time gets the link. */
export function meetTold(): void {
  if (!before) return;
  const old = before;
  before = null;
  const added = S.tasks.filter(({ id, kind }) => !old.has(String(id)) && kind !== 'travel');
  const call = added.find(({ at }) => isHhmm(at)) ?? added[0];
  if (call) void board.meetAttach?.([String(call.id)]);
  else toast(t('v2.meet.noTask'));
}
