// Meeting links made with somebody's Google account. Who hasn't allowed that yet is sent there, and what they wanted is
// done when they come back.

import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import { planLinkSend } from '../buddies/plan-link.ts';
import { calAccounts } from '../core/calendar-info.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { pushCloud } from '../core/sync/exchange.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { typedLink } from '../tasks/links.ts';
import { findTask } from '../tasks/measures.ts';
import { meetOffered, meetOn } from '../tasks/meet-said.ts';
import { repaintTaskSheet } from '../tasks/task-sheet.ts';
import { calendarGo } from './go.ts';

/** What waits while somebody is at Google, for this tab alone. */
const MEET_PENDING = 'tolvek.meetPending';
const LASTS_MS = 30 * 60_000;
const PUSH_MS = 2500;
const SETTLE_MS = 300;
const READ_MS = 5000;

const meetReady = (): boolean =>
  calAccounts().some(
    ({ provider, meetGranted, failing }) => provider === 'google' && meetGranted && !failing,
  );

export const meetToggleHTML = (where: 'add' | 'tell'): Markup =>
  meetOffered()
    ? html`<div class="field" data-where="${esc(where)}"><label class="check"><input type="checkbox" id="meetOn" ${on('change', 'meetToggle')}><span>${esc(t('v2.meet.toggle'))}</span></label><p class="fnote" id="meetNote" role="status"></p><p class="fnote">${esc(t('v2.meet.hint'))}</p></div>`
    : NONE;

/** A sheet on its way out has none any more. */
const standing = <E extends HTMLElement>(which: string): E | null =>
  document.querySelector<E>(`${which}:not([data-closing] *)`);

export function meetToggle(): void {
  const note = standing('#meetNote');
  if (!note) return;
  note.textContent = meetOn() ? t(meetReady() ? 'v2.meet.willAdd' : 'v2.meet.willLink') : '';
}

const failed = (): void => toast(t('v2.meet.failed'), READ_MS);

const askLink = (): Promise<Plain> =>
  api('/api/meet/link', { method: 'POST', body: {} }).catch((): Plain => ({}));
const linkOf = ({ link }: Plain): string | null => (typeof link === 'string' ? typedLink(link) : null);
const wantsConsent = ({ notLinked, needsGrant }: Plain): boolean => notLinked === true || !!needsGrant;

/** The tasks get their link, or the person is on the way to Google for it. */
export async function meetAttach(ids: readonly string[]): Promise<void> {
  const wanted = ids.map(String).filter(Boolean);
  if (!wanted.length) return;
  const answer = await askLink();
  const link = linkOf(answer);
  if (link) await keepLink(wanted, link);
  else if (wantsConsent(answer)) await leaveForConsent(wanted, answer.needsGrant);
  else failed();
}

async function keepLink(ids: readonly string[], link: string): Promise<void> {
  const tasks = S.tasks.filter(({ id }) => ids.includes(String(id)));
  for (const task of tasks) {
    task.link = link;
    if (task.planId) void planLinkSend(task.planId, link);
  }
  if (tasks.length) {
    save();
    for (const { id } of tasks) repaintTaskSheet(id);
    render();
    toast(t('v2.meet.added'));
  }
  await navigator.clipboard?.writeText(link).catch(() => undefined);
}

async function leaveForConsent(ids: readonly string[], grant: unknown): Promise<void> {
  quietly(() => sessionStorage.setItem(MEET_PENDING, JSON.stringify({ ids, at: Date.now() })));
  const start = () => api('/api/calendar/google/start', { method: 'POST', body: { meet: true } });
  const address = typeof grant === 'string' && grant ? grant : (await start().catch((): Plain => ({}))).url;
  if (!address) {
    failed();
    return;
  }
  toast(t('v2.meet.linking'), READ_MS);
  // Work that was just written down is to be at the server before the page goes.
  await Promise.race([pushCloud().catch(() => false), new Promise((done) => setTimeout(done, PUSH_MS))]);
  if (!calendarGo(address)) failed();
}

/** What was wanted when somebody left for Google. It is read once. */
function takePending(): string[] | null {
  const text = quietly(() => sessionStorage.getItem(MEET_PENDING));
  quietly(() => sessionStorage.removeItem(MEET_PENDING));
  const kept: unknown = text ? quietly(() => JSON.parse(text)) : null;
  if (!isRecord(kept) || !Array.isArray(kept.ids)) return null;
  return Date.now() - Number(kept.at) <= LASTS_MS ? kept.ids.map(String) : null;
}

/** Back from Google with a yes. True when a link was waited for. */
export function meetResume(): boolean {
  const ids = takePending();
  if (ids) setTimeout(() => void meetAttach(ids), SETTLE_MS);
  return !!ids;
}

/** Back with a no, which also holds for the next calendar that is connected. True when a link was waited for. */
export function meetRefused(): boolean {
  if (!takePending()) return false;
  failed();
  return true;
}

/** The button while its link is made, and again after it. */
function working(is: boolean): void {
  const button = standing<HTMLButtonElement>('.meetmake');
  if (!button) return;
  button.disabled = is;
  button.textContent = t(is ? 'common.working' : 'v2.meet.make');
}

const makeHTML = (act: Markup): Markup =>
  meetOffered()
    ? html`<button type="button" class="btn btn--secondary btn--full meetmake" ${act}>${esc(t('v2.meet.make'))}</button>`
    : NONE;

export const taskMakeHTML = (id: string): Markup => makeHTML(press('meetForTask', id));
export const planMakeHTML = (id: string): Markup => makeHTML(press('planMeet', id));

export async function meetForTask(id: string): Promise<void> {
  working(true);
  await meetAttach([id]);
  if (!findTask(id)?.link) working(false);
}

/** Made for everybody on a plan. The way to Google leads through the plan's task, which brings the link along. */
export async function planMeet(id: string): Promise<void> {
  working(true);
  const answer = await askLink();
  const link = linkOf(answer);
  if (link) {
    if (await planLinkSend(id, link)) {
      closeOverlay('plink');
      toast(t('v2.meet.planShared'));
      render();
    } else working(false);
    return;
  }
  const task = wantsConsent(answer) && S.tasks.find(({ planId }) => String(planId) === id);
  if (task) {
    closeOverlay('plink');
    await meetAttach([String(task.id)]);
    return;
  }
  working(false);
  failed();
}
