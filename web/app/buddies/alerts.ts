// Somebody waits for an answer: said at the top of Now, and once as a notification.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { type PlanRecord, waitingPlans } from '../core/plans.ts';
import { shownName } from '../core/task.ts';
import { focusHeading, headingIn } from '../frame/focus.ts';
import { go } from '../frame/render.ts';
import { buddies } from './people.ts';
import { openWaiting } from './plan-list.ts';
import { prettyWhen } from './when.ts';

export const asksToLink = (name: string): string => t('v2.buddy.wantsToLink', { name });

export function proposes({ rescheduledBy, owner, title: given }: PlanRecord): string {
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
    ...buddies.filter((b) => b.waitingOnMe).map(({ name }) => row(icon('user-plus'), asksToLink(name), tap)),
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
