// Somebody waits for an answer: said at the top of Now, and once as a notification.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { sentence, t } from '../base/words.ts';
import { type PlanRecord, waitingPlans } from '../core/plans.ts';
import { shownName } from '../core/task.ts';
import { focusHeading, headingIn } from '../frame/focus.ts';
import { quietly } from '../frame/quietly.ts';
import { go } from '../frame/render.ts';
import { buddies } from './people.ts';
import { openWaiting } from './plan-list.ts';
import { prettyWhen } from './when.ts';

const asks = (name: string): string => t('v2.buddy.wantsToLink', { name });

function proposes({ rescheduledBy, owner, title: given }: PlanRecord): string {
  const title = shownName(given);
  return rescheduledBy
    ? t('v2.buddy.moved', { name: rescheduledBy, title })
    : t('v2.buddy.suggested', { name: owner || t('v2.buddy.someone'), title });
}

const row = (mark: Markup, line: string, sub: string): Markup =>
  html`<button type="button" class="anchor" ${press('seeTogether')}>${mark}<span><span class="togline">${esc(line)}</span><small>${esc(sub)}</small></span></button>`;

export function togetherAlerts(): Markup {
  const tap = t('buddyPlan.tapToAnswer');
  const rows = [
    ...buddies.filter((b) => b.waitingOnMe).map(({ name }) => row(icon('user-plus'), asks(name), tap)),
    ...waitingPlans().map((plan) =>
      row(icon('calendar-blank'), proposes(plan), `${prettyWhen(plan.at)} · ${tap}`),
    ),
  ];
  return rows.length ? html`<section class="togalerts">${rows}</section>` : NONE;
}

/** To where it is answered. Who has put that part of the Plan tab away is asked in a sheet. */
export function seeTogether(): void {
  go('plan');
  const region = document.querySelector<HTMLElement>('.togregion');
  if (region?.checkVisibility()) {
    region.scrollIntoView({ block: 'start' });
    focusHeading(headingIn(region));
  } else openWaiting();
}

/** What was notified of in this page's life. A plan that moved is news again. */
const alerted = new Set<string>();

function notifyOnce(key: string, title: string, body: string): void {
  if (alerted.has(key)) return;
  alerted.add(key);
  quietly(() => board.localNote?.(title, body, key));
}

export function notifyTogether(): void {
  if (!board.canNotify?.()) return;
  for (const { id, name, waitingOnMe } of buddies)
    if (waitingOnMe) notifyOnce(`b${id}`, asks(name), t('v2.buddy.openToAnswer'));
  for (const plan of waitingPlans())
    notifyOnce(
      `p${plan.id}@${plan.at}`,
      proposes(plan),
      sentence(t('v2.buddy.yesOrNo', { when: prettyWhen(plan.at) })),
    );
}
