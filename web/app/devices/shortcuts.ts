// The two shortcuts with which an iPhone or iPad goes quiet while somebody works. Only a person can add them there, by a
// link that Apple's own page opens or by hand, so what is remembered is the tap.
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { type TextKey, t, tHtml } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { DEFAULTS, S, SHORTCUT_FOCUS_URL, SHORTCUT_UNFOCUS_URL } from '../core/state.ts';
import { save } from '../core/store.ts';
import { toast } from '../frame/toast.ts';

export type Shortcut = 'focus' | 'unfocus';

interface Recipe {
  /** The same in every language: sessions run it by this name, and people look for it. */
  name: string;
  steps: readonly `setup.recipe.${Shortcut}${1 | 2}`[];
  add: TextKey;
  added: TextKey;
  link: string;
}

const RECIPES: Record<Shortcut, Recipe> = {
  focus: {
    name: DEFAULTS.shortcutName,
    steps: ['setup.recipe.focus1', 'setup.recipe.focus2'],
    add: 'v2.setup.device.addFocus',
    added: 'v2.setup.device.focusAdded',
    link: SHORTCUT_FOCUS_URL,
  },
  unfocus: {
    name: DEFAULTS.unfocusName,
    steps: ['setup.recipe.unfocus1', 'setup.recipe.unfocus2'],
    add: 'v2.setup.device.addUnfocus',
    added: 'v2.setup.device.unfocusAdded',
    link: SHORTCUT_UNFOCUS_URL,
  },
};
const BOTH = ['focus', 'unfocus'] as const;

const SHARED = 'https://www.icloud.com/shortcuts/';
const COPIED_MS = 1500;

/** The person's own link, if that is where it leads. It comes from the account, which other devices write. */
function ownLink(kind: Shortcut): string {
  const link = String(S.shortcutLinks?.[kind] ?? '');
  return link.startsWith(SHARED) ? link : '';
}
const linkOf = (kind: Shortcut): string => ownLink(kind) || RECIPES[kind].link;
const focusLink = (): string => linkOf('focus');
const unfocusLink = (): string => linkOf('unfocus');

/** Kept for the next device, which then needs one tap. */
export function saveLink(kind: Shortcut, value: string): void {
  S.shortcutLinks = { ...DEFAULTS.shortcutLinks, ...S.shortcutLinks, [kind]: value.trim() };
  save();
}

const recipeHTML = (kind: Shortcut): Markup =>
  html`<ol class="recipe">${RECIPES[kind].steps.map((step) => html`<li><span>${tHtml(step)}</span></li>`)}</ol>`;

export function recipeText(kind: Shortcut): string {
  const { name, steps } = RECIPES[kind];
  return [name, ...steps.map((step, i) => `${i + 1}. ${tHtml(step).replace(/<\/?b>/g, '')}`)].join('\n');
}

export async function copySteps(kind: Shortcut, button: HTMLElement): Promise<void> {
  try {
    await navigator.clipboard.writeText(recipeText(kind));
  } catch {
    toast(t('errors.couldNotCopy'));
    return;
  }
  button.textContent = t('common.copied');
  setTimeout(() => {
    button.textContent = t('buttons.copyTheseSteps');
  }, COPIED_MS);
}

/** Sessions run them once all that can be added was. */
function added(...kinds: Shortcut[]): void {
  const all = { ...dev().shortcutsAdded };
  for (const kind of kinds) all[kind] = true;
  const ready = all['focus'] && (all['unfocus'] || !unfocusLink());
  setDev({ shortcutsAdded: all, ...(ready && { focusReady: true }) });
}

export function shortcutAdded(kind: Shortcut, button: HTMLElement): void {
  added(kind);
  button.classList.add('is-done');
  const label = button.querySelector('span');
  if (label) label.textContent = t(RECIPES[kind].added);
}

/** They are made by hand there, one after the other. */
export const shortcutsOpened = (): void => added(...BOTH);

const SC_TICK = html`<svg class="sc-tick" viewBox="0 0 16 16" width="14" height="14" fill="none" stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true" focusable="false"><path d="M3 8.5 6.5 12 13 4.5"/></svg>`;

function shortcutBtnHTML(kind: Shortcut): Markup {
  const done = !!dev().shortcutsAdded?.[kind];
  const { add, added: there } = RECIPES[kind];
  return html`<a class="btn btn--secondary btn--full setup-open${done && (' is-done' as Markup)}" href="${esc(linkOf(kind))}" target="_blank" rel="noopener" ${press('shortcutAdded', kind, ELEMENT)}>${SC_TICK}<span>${esc(t(done ? there : add))}</span></a>`;
}

const linkBox = (kind: Shortcut): Markup =>
  html`<div class="field"><label for="sclink-${esc(kind)}">${esc(t('v2.setup.device.linkOf', { name: RECIPES[kind].name }))}</label><input class="input" id="sclink-${esc(kind)}" type="url" inputmode="url" autocomplete="off" spellcheck="false" placeholder="${esc(`${SHARED}…`)}" value="${esc(S.shortcutLinks?.[kind] ?? '')}" ${on('input', 'saveLink', kind, VALUE)} ${on('change', 'refreshSettings')}></div>`;

const byHand = (kind: Shortcut): Markup =>
  html`<div class="field"><h4 class="label">${esc(RECIPES[kind].name)}</h4>${recipeHTML(kind)}
    <button type="button" class="btn btn--tertiary" ${press('copySteps', kind, ELEMENT)}>${esc(t('buttons.copyTheseSteps'))}</button></div>`;

/** What is said above the buttons: whose links these are, and how many. */
function readyLine(linked: readonly Shortcut[]): string {
  const both = linked.length > 1;
  if (linked.some(ownLink)) return t(both ? 'setup.device.savedBoth' : 'setup.device.savedOne');
  return t(both ? 'v2.setup.device.readyBoth' : 'v2.setup.device.readyOne');
}

const addHTML = (linked: readonly Shortcut[], ...notes: Markup[]): Markup =>
  html`<p>${esc(readyLine(linked))}</p>${notes}${linked.map(shortcutBtnHTML)}`;

/** Beside the choice that sessions run them. Without a link there is nothing to tap. */
export const focusAddHTML = (): Markup =>
  focusLink() ? html`<div class="shortcuts">${addHTML(BOTH.filter(linkOf))}</div>` : NONE;

/** Both, each by its link or else by hand: in Settings, and as a step of this device's setup. */
export function shortcutsHTML(): Markup {
  const linked = BOTH.filter(linkOf);
  const open = BOTH.filter((kind) => !linkOf(kind));
  const own = linked.filter(ownLink);
  const others =
    own.length > 0 &&
    html`<details><summary class="fold-h"><span class="fnote">${esc(t('v2.setup.device.otherLinks'))}</span>${icon('caret-down', { size: 18 })}</summary>${own.map(linkBox)}</details>`;
  const what = html`<p class="fnote">${esc(t('setup.device.shortcuts.b'))}</p>`;
  const buttons = linked.length > 0 && html`${addHTML(linked, ...(open.length ? [] : [what]))}${others}`;
  const hand =
    open.length > 0 &&
    html`<p>${esc(t('help.appleShortcutNote'))}</p>${open.map(byHand)}<p>${esc(t('help.iCloudLinkNote'))}</p>${open.map(linkBox)}${what}
      <a class="btn btn--secondary btn--full" href="shortcuts://" ${press('shortcutsOpened')}>${esc(t('buttons.openShortcuts'))}</a>`;
  return html`<div class="shortcuts">${buttons}${hand}</div>`;
}
