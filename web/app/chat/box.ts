// The sheet behind the speech bubble. Each of its views is drawn into the same one.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { chatOn } from '../core/flags.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { newGroupHTML } from './group.ts';
import { chatHubHTML, tolvekThreadHTML } from './hub.ts';
import { mailListHTML } from './notices.ts';
import { sayHTML } from './says.ts';
import { chatOpen, chatSaid, chatThread } from './state.ts';
import { chatThreadHTML, titleOf } from './talk.ts';

const back = (): Markup =>
  html`<button class="btn-icon chatback" type="button" aria-label="${esc(t('buttons.back'))}" ${press('backToChats')}>${icon('caret-down', { cls: 'ic--left' })}</button>`;

function viewHTML(): [title: string, view: Markup] {
  if (!chatOn()) return [t('settings.notices'), html`<div class="sheet-body">${mailListHTML()}</div>`];
  if (chatOpen === null) return [t('v2.chat.title'), chatHubHTML()];
  if (chatOpen === 'tolvek') return [t('v2.chat.tolvek'), tolvekThreadHTML()];
  if (chatOpen === 'new') return [t('v2.chat.newGroup'), newGroupHTML()];
  if (chatThread) return [titleOf(chatThread), chatThreadHTML(chatThread)];
  return [t('v2.chat.title'), html`<div class="sheet-body">${sayHTML('chatsay', chatSaid)}</div>`];
}

function boxHTML(): Markup {
  const [title, view] = viewHTML();
  return html`<span class="grab"></span><div class="sheet-head">${chatOn() && chatOpen !== null ? back() : NONE}<h2 id="mbt" tabindex="-1">${esc(title)}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'mb')}>${icon('x')}</button></div>${view}`;
}

export const boxOpen = (): boolean => openPanel('mb') !== null;

const log = () => document.getElementById('chatlog');
/** Whoever reads the newest line goes on doing so. */
const NEAR_PX = 32;

/** `toEnd`: what somebody has just written is seen, wherever they were reading. */
export function paintBox(toEnd = false): void {
  const before = log();
  const atEnd = !before || before.scrollHeight - before.scrollTop - before.clientHeight < NEAR_PX;
  repaintSheet('mb', () => boxHTML());
  const now = log();
  if (now && (toEnd || atEnd)) now.scrollTop = now.scrollHeight;
  // In a low window the whole sheet scrolls.
  if (toEnd) openPanel('mb')?.querySelector('.chatwrite')?.scrollIntoView({ block: 'nearest' });
}

/** Another view has taken the place of what was pressed. */
export function turnBox(): void {
  paintBox(true);
  document.getElementById('mbt')?.focus({ preventScroll: true });
}

/** A phone's keyboard lies over the page: the sheet stands in what is left of it. */
function fit(): void {
  const scrim = document.getElementById('mbscrim');
  const seen = globalThis.visualViewport;
  if (!scrim || !seen || seen.scale > 1.01) return;
  const below = Math.max(0, innerHeight - seen.height - seen.offsetTop);
  scrim.style.insetBlock = below ? `${seen.offsetTop}px ${below}px` : '';
  const list = log();
  if (list && document.activeElement?.closest('.chatfoot')) list.scrollTop = list.scrollHeight;
}

let fitting = false;

export function mountBox(): void {
  mountSheet(
    'mb',
    () =>
      html`<section class="sheet sheet--framed" id="mbsheet" aria-labelledby="mbt">${boxHTML()}</section>`,
  );
  if (fitting) return;
  fitting = true;
  for (const name of ['resize', 'scroll'] as const) globalThis.visualViewport?.addEventListener(name, fit);
}
