// The capture key: what lets a shortcut, a script or an assistant add to the account. It is shown once, and this page
// holds it no longer than the pane is open.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t, uiLocale } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { S, SHORTCUT_ADD_URL } from '../core/state.ts';
import { API, api } from '../core/sync/api.ts';
import { part } from '../frame/paint.ts';
import { refreshSettings } from '../frame/settings.ts';
import { copyText } from '../frame/share.ts';
import { toast } from '../frame/toast.ts';

interface CaptureInfo {
  exists: boolean;
  createdAt?: string;
}

/** As the server last said; null while it hasn't. */
let captureInfo: CaptureInfo | null = null;
/** A key just made. Nobody can see it again. */
let captureShown: string | null = null;

/* Addresses */

function captureUrl(): string {
  const base = API() || (location.origin === 'null' ? '' : location.origin);
  return `${base.replace(/\/+$/, '')}/api/capture`;
}

/** The other doors that only add. */
const addOnlyUrl = (path: 'mcp' | 'v1/tasks'): string =>
  captureUrl().replace(/\/api\/capture$/, `/api/${path}`);

const SHARED = 'https://www.icloud.com/shortcuts/';

/** The account's own link, if that is where it leads, else the published one. Empty when there is neither. */
function addShortcutLink(): string {
  const own = String(S.shortcutLinks?.add ?? '');
  return own.startsWith(SHARED) ? own : SHORTCUT_ADD_URL;
}

function captureDateLabel(at: string | undefined): string {
  try {
    const date = new Date(at ?? '');
    return new Intl.DateTimeFormat(uiLocale(), { day: 'numeric', month: 'short', year: 'numeric' }).format(
      date,
    );
  } catch {
    return '';
  }
}

/* The key's buttons */

/** When the pane is opened: an earlier key has been seen, and what there is now is asked for. */
export async function lookForKey(): Promise<void> {
  captureShown = null;
  if (!token() || demoOn()) return;
  const { exists, createdAt } = await api<Partial<CaptureInfo>>('/api/capture/key');
  captureInfo = { exists: exists === true, ...(createdAt && { createdAt }) };
  refreshSettings();
}

async function change(work: () => Promise<void>): Promise<void> {
  try {
    await work();
  } catch {
    toast(t('errors.couldNotChange'));
    return;
  }
  refreshSettings();
}

export const mintCaptureKey = (): Promise<void> =>
  change(async () => {
    const { key } = await api<{ key: string }>('/api/capture/key', { method: 'POST' });
    captureShown = key;
    captureInfo = { exists: true, createdAt: new Date().toISOString() };
  });

export const revokeCaptureKey = (): Promise<void> =>
  change(async () => {
    await api('/api/capture/key', { method: 'DELETE' });
    captureShown = null;
    captureInfo = { exists: false };
  });

export async function copyOut(text: string): Promise<void> {
  toast(t((await copyText(text)) ? 'v2.inbox.copied' : 'errors.sharingNotAvailable'));
}

export async function copyCaptureKey(): Promise<void> {
  if (captureShown) await copyOut(captureShown);
}

/* The field */

const stepsHTML = (steps: readonly string[]): Markup =>
  html`<ol class="recipe">${steps.map((step) => html`<li><span>${esc(step)}</span></li>`)}</ol>`;

const foldHTML = (title: string, ...body: Markup[]): Markup =>
  html`<details><summary class="fold-h"><span>${esc(title)}</span>${icon('caret-down', { size: 18 })}</summary><div class="capture-fold">${body}</div></details>`;

function guideHTML(): Markup {
  const second = t(addShortcutLink() ? 'v2.inbox.iphone2Link' : 'v2.inbox.iphone2Build');
  return html`<p class="fnote">${esc(t('v2.inbox.whatIs'))}</p>
    <div class="capture-steps">${stepsHTML([t('v2.inbox.iphone1'), second, t('v2.inbox.iphone3'), t('v2.inbox.iphone4')])}</div>`;
}

function shortcutHTML(): Markup {
  const link = addShortcutLink();
  if (!link) return NONE;
  return html`<a class="btn btn--secondary btn--full" href="${esc(link)}" target="_blank" rel="noopener">${esc(t('v2.inbox.addShortcut'))}</a>`;
}

function foldsHTML(): Markup {
  const url = captureUrl();
  const build = [
    t('v2.inbox.build1'),
    t('v2.inbox.build2'),
    t('v2.inbox.build3'),
    t('v2.inbox.build4', { url }),
    t('v2.inbox.build5'),
    t('v2.inbox.build6'),
    t('v2.inbox.build7'),
  ];
  const programs = [
    t('v2.inbox.api1', { url: addOnlyUrl('mcp') }),
    t('v2.inbox.api2', { url: addOnlyUrl('v1/tasks') }),
    t('v2.inbox.api3'),
  ];
  const note = (text: string) => html`<p class="fnote">${esc(text)}</p>`;
  return html`<div>${foldHTML(t('v2.inbox.buildTitle'), stepsHTML(build), note(t('v2.inbox.buildNames')))}
    ${foldHTML(t('v2.inbox.apiTitle'), note(t('v2.inbox.apiBody')), stepsHTML(programs))}</div>`;
}

function keyHTML(): Markup {
  if (captureShown)
    return html`<p>${esc(t('v2.inbox.shownOnce'))}</p><code class="keytext" id="capkey">${esc(captureShown)}</code>
      <button type="button" class="btn btn--secondary btn--full" ${press('copyCaptureKey')}>${esc(t('v2.inbox.copy'))}</button>`;
  if (!captureInfo) return NONE;
  if (!captureInfo.exists)
    return html`<button type="button" class="btn btn--secondary btn--full" ${press('mintCaptureKey')}>${esc(t('v2.inbox.make'))}</button>`;
  const date = captureDateLabel(captureInfo.createdAt);
  return html`<p>${esc(t('v2.inbox.madeOn', { date }))}</p><div class="btns">
    <button type="button" class="btn btn--secondary" ${press('mintCaptureKey')}>${esc(t('v2.inbox.remake'))}</button>
    <button type="button" class="btn btn--tertiary" ${press('revokeCaptureKey')}>${esc(t('v2.inbox.remove'))}</button></div>`;
}

export function captureFieldHTML(): Markup {
  if (!token() && !demoOn()) return html`<p class="fnote">${esc(t('v2.inbox.needsAccount'))}</p>`;
  // By itself: the steps that somebody has unfolded stay open beside a new key.
  const key = part('capturekey', demoOn() ? NONE : keyHTML());
  return html`${guideHTML()}${key}${shortcutHTML()}${foldsHTML()}<p class="fnote">${esc(t('v2.inbox.keyNote'))}</p>`;
}
