// Something this person counted on came to nothing: it goes from their day, so they are told once.
import { t } from '../base/words.ts';
import { me } from '../core/device.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { shownName } from '../core/task.ts';
import { afterMoments } from '../frame/moments.ts';
import { toast } from '../frame/toast.ts';
import { isMirror } from './agreed.ts';
import { type PlanRecord, plans } from './plans.ts';
import { whenWithin } from './when.ts';

const OFF = ['declined', 'cancelled', 'called_off'];
const SAID_MS = 6000;
const MIN_MS = 60_000;

/** Heard of during a session, and said once it is over. */
let unsaid: PlanRecord[] = [];

function say({ title, at, declinedBy }: PlanRecord): void {
  const off = t('v2.push.offB', { title: shownName(title), when: whenWithin(at) });
  const line = declinedBy ? `${t('v2.push.offT', { name: declinedBy })}. ${off}` : off;
  afterMoments(() => toast(line, SAID_MS));
}

/** `before` are the plans as this page last knew them. One that has only just opened knows them by their tasks. */
export function sayOff(before: readonly PlanRecord[]): void {
  const known = new Map(before.map((plan) => [plan.id, plan]));
  const inDay = new Set(S.tasks.filter(isMirror).map(({ planId }) => planId));
  const counted = ({ id }: PlanRecord): boolean => {
    const was = known.get(id);
    return was ? was.state === 'agreed' || (was.state === 'open' && !was.waitingOnMe) : inDay.has(id);
  };
  const gone = plans.filter(
    (plan) =>
      OFF.includes(plan.state) &&
      plan.people.length > 0 &&
      (plan.at ?? 0) + plan.mins * MIN_MS > Date.now() &&
      plan.declinedBy !== me()?.username &&
      counted(plan),
  );
  unsaid.push(...gone);
  if (sess) return;
  for (const plan of unsaid) say(plan);
  unsaid = [];
}
