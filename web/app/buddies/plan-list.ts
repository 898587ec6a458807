// Plans with others and requests to link, each with what can be answered to it.

import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { me } from '../core/device.ts';
import { isPast, type PlanRecord, plans, ranOut, withNames } from '../core/plans.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { shownName } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { showPlans } from './load.ts';
import { buddies, linkedWith } from './people.ts';
import { planLinkHTML } from './plan-link.ts';
import { reportButton } from './report.ts';
import { prettyWhen, whenWas, whenWithin } from './when.ts';

/** How it stands with the others. */
function statusLine({ state, declinedBy, rescheduledBy, people, waitingOnMe }: PlanRecord): string {
  const name = declinedBy || t('v2.buddy.someone');
  if (state === 'agreed') return t('v2.buddy.everyoneIn');
  if (state === 'declined') return t('v2.buddy.cancelledBy', { name });
  if (state === 'cancelled' || state === 'called_off') return t('v2.buddy.calledOffBy', { name });
  const pending = people.filter(({ answer }) => answer === 'pending').map((p) => p.name);
  const waits = pending.length
    ? t('v2.buddy.waitingOn', { names: nameList(pending) })
    : !waitingOnMe && t('v2.buddy.waitingOnNobody');
  return [rescheduledBy && t('v2.buddy.movedIt', { name: rescheduledBy }), waits].filter(Boolean).join(' · ');
}

const act = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${does}>${esc(label)}</button>`;

const whenOf = (plan: PlanRecord): string =>
  plan.at !== null && isPast(plan) ? whenWas(plan.at) : prettyWhen(plan.at);

const head = (plan: PlanRecord): Markup =>
  html`<p class="row-meta">${esc([whenOf(plan), plan.mins && fmtHm(plan.mins)].filter(Boolean).join(' · '))}</p>
  <p class="row-name">${esc(shownName(plan.title))}</p>
  <p class="row-meta">${esc([withNames(plan), statusLine(plan)].filter(Boolean).join(' · '))}</p>${planLinkHTML(plan)}`;

const notice = (id: string, body: Markup, acts: Markup): Markup =>
  part(id, html`<div class="notice">${body}<div class="acts">${acts}</div></div>`);

const quiet = (plan: PlanRecord, more: Markup, acts: Markup): Markup =>
  part(`p${plan.id}`, html`<div class="togplan">${head(plan)}${more}<div class="acts">${acts}</div></div>`);

const requestsHTML = (): Markup[] =>
  buddies
    .filter((b) => b.waitingOnMe)
    .map(({ id, name }) =>
      notice(
        `b${id}`,
        html`<p class="row-meta">${esc(t('buddies.requestTitle'))}</p><p class="row-name">${esc(t('v2.buddy.wantsToLink', { name }))}</p><p class="fnote">${esc(t('help.buddyRequestNote'))}</p>`,
        html`${act(t('v2.buddy.accept'), press('acceptBuddy', id))}${act(t('buttons.noThanks'), press('removeBuddy', id))}`,
      ),
    );

const waitingHTML = (plan: PlanRecord): Markup =>
  notice(
    `p${plan.id}`,
    head(plan),
    html`${act(t('v2.buddy.yes'), press('answerPlan', plan.id, true))}${act(t('v2.buddy.no'), press('answerPlan', plan.id, false))}${act(t('buttons.anotherTime'), press('openReschedule', plan.id))}${plan.owner && reportButton(plan.rescheduledBy || plan.owner, 'plan')}`,
  );

/** The others are asked anew in the name of whoever proposed it. Without them, only by who is linked with all the others. */
const movable = ({ owner, people }: PlanRecord): boolean =>
  people.length > 0 && (!!owner || people.every(({ name }) => linkedWith(name)));

/** What took place can be done again on another day, and is nothing to call off. */
const liveHTML = (plan: PlanRecord): Markup =>
  quiet(
    plan,
    NONE,
    html`${movable(plan) && act(t('buttons.moveIt'), press('openReschedule', plan.id))}${
      isPast(plan)
        ? act(t('buttons.removeIt'), press('dismissPlan', plan.id))
        : act(t('buttons.callItOff'), press('askCancelPlan', plan.id))
    }`,
  );

/** Of several who were asked some may have said yes, this person among them. */
const nobodyAnswered = ({ owner, people }: PlanRecord): boolean =>
  (people.length < 2 || owner === me()?.username) &&
  people.every(({ name, answer }) => answer === 'pending' || name === owner);

/** Nothing came of it, and it can still be on another day. */
const overHTML = (plan: PlanRecord): Markup => {
  const past = ranOut(plan);
  const when = whenWithin(plan.approveBy ?? plan.at);
  return quiet(
    plan,
    past
      ? html`<p class="fnote">${esc(t(`v2.buddy.${nobodyAnswered(plan) ? 'nobodyAnswered' : 'notAllAnswered'}`, { when }))}</p>`
      : NONE,
    html`${movable(plan) && act(t(past ? 'buttons.proposeANewTime' : 'buttons.suggestAnotherTime'), press('openReschedule', plan.id))}${act(t(past ? 'buttons.letItGo' : 'buttons.removeIt'), press('dismissPlan', plan.id))}`,
  );
};

const calledOffHTML = (plan: PlanRecord): Markup => {
  const by = plan.declinedBy;
  const why = by ? t('v2.buddy.calledThisOff', { name: by }) : t('v2.buddy.wasCalledOff');
  return part(
    `p${plan.id}`,
    html`<div class="togplan togplan--off"><div>${head(plan)}<p class="fnote">${esc(why)}</p></div><button type="button" class="btn-icon" aria-label="${esc(t('buttons.removeThis'))}" ${press('dismissPlan', plan.id)}>${icon('x', { size: 18 })}</button></div>`,
  );
};

const section = (title: string, list: PlanRecord[], draw: (plan: PlanRecord) => Markup): Markup =>
  list.length ? html`<h3 class="region-aside">${esc(title)}</h3>${list.map(draw)}` : NONE;

const waitingOnYou = (list: readonly PlanRecord[]): Markup =>
  html`${requestsHTML()}${list.filter((p) => p.waitingOnMe && !ranOut(p)).map(waitingHTML)}`;

/** Only what waits for an answer. It leaves with the first one given. */
export function openWaiting(): void {
  mountSheet(
    'bp',
    () => html`<section class="sheet ask" id="bpsheet" aria-labelledby="bpt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="bpt">${esc(t('buddies.waitingOnYou'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'bp')}>${icon('x')}</button></div>
    <div class="stack">${waitingOnYou(plans)}</div></section>`,
  );
}

/** What waits for this person first, then what stands, then what came to nothing. */
export function plansHTML(): Markup {
  const away = new Set(S.plansGone);
  // What came to nothing with somebody who was blocked since has nobody left on it.
  const shown = plans.filter(
    ({ id, state, people }) => !away.has(id) && !(state === 'cancelled' && !people.length),
  );
  const live = shown.filter((p) => (p.state === 'open' && !ranOut(p)) || p.state === 'agreed');
  const stands = live.filter((p) => !p.waitingOnMe);
  const gone = shown.filter(ranOut);
  const fell = shown.filter((p) => p.state === 'declined' || p.state === 'cancelled');
  const off = shown.filter((p) => p.state === 'called_off');
  return html`${waitingOnYou(shown)}${stands.map(liveHTML)}${section(t('plans.timeWentPast'), gone, overHTML)}${section(t('plans.didNotHappen'), fell, overHTML)}${section(t('plans.calledOff'), off, calledOffHTML)}`;
}

export async function answerPlan(id: string, yes: boolean): Promise<void> {
  if (!guard()) return;
  closeOverlay('bp');
  const at = plans.find((plan) => plan.id === id)?.at;
  // A yes is to the time that was on the screen.
  const body = { id, answer: yes ? 'yes' : 'no', ...(at && { at: new Date(at).toISOString() }) };
  try {
    const { state } = await api('/api/plans/answer', { method: 'POST', body });
    await showPlans();
    // The session that has begun says so itself.
    if (state === 'sailing') return;
    toast(t(!yes ? 'success.planSaidNo' : state === 'agreed' ? 'success.planAgreed' : 'success.planSaidYes'));
  } catch (error) {
    await showPlans();
    toast((error instanceof Error && error.message) || t('errors.couldNotAnswer'));
  }
}

const AWAY_MAX = 200;

/** Puts it out of this person's sight. Nothing happens to anybody else. */
export function dismissPlan(id: string): void {
  S.plansGone = [...S.plansGone.filter((gone) => gone !== id), id].slice(-AWAY_MAX);
  save();
  render();
}
