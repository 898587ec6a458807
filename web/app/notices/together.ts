// Somebody waits for an answer: said once as a notice.
import { sentence, t } from '../base/words.ts';
import { asksToLink, proposes } from '../buddies/alerts.ts';
import { buddies } from '../buddies/people.ts';
import { prettyWhen } from '../buddies/when.ts';
import { waitingPlans } from '../core/plans.ts';
import { quietly } from '../frame/quietly.ts';
import { canNotify, localNote } from './show.ts';

/** What was notified of in this page's life. A plan that moved is news again. */
const alerted = new Set<string>();

function notifyOnce(key: string, title: string, body: string): void {
  if (alerted.has(key)) return;
  alerted.add(key);
  quietly(() => localNote(title, body, key));
}

export function notifyTogether(): void {
  if (!canNotify()) return;
  for (const { id, name, waitingOnMe } of buddies)
    if (waitingOnMe) notifyOnce(`b${id}`, asksToLink(name), t('v2.buddy.openToAnswer'));
  for (const plan of waitingPlans())
    notifyOnce(
      `p${plan.id}@${plan.at}`,
      proposes(plan),
      sentence(t('v2.buddy.yesOrNo', { when: prettyWhen(plan.at) })),
    );
}
