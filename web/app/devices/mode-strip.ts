// On a computer without any of our programs: what would hold its sites shut, once it can be had.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { keepStrip } from '../frame/render.ts';
import { canHave, computerBrowser, desktopOffer, fileOf, OFFER_WORDS } from './offers.ts';

const stripHTML = (text: string, act: Markup): Markup =>
  html`<div class="notice modestrip"><p>${esc(text)}</p><div class="acts">${act}</div></div>`;

function extStrip(): Markup {
  // A linked extension ends it here, even where a program could be had.
  if (!computerBrowser() || dev().extLinked) return NONE;
  const offer = desktopOffer();
  // One strip at most: where both can be had the program is named and the extension left out.
  if (offer)
    return stripHTML(
      t(OFFER_WORDS[offer].strip),
      html`<a class="btn btn--tertiary" href="${esc(fileOf(offer))}" download>${esc(t('v2.desktop.stripBtn'))}</a>`,
    );
  if (!canHave('ext')) return NONE;
  return stripHTML(
    t('help.extensionHoldsSitesShut'),
    html`<a class="btn btn--tertiary" href="/extension.html" target="_blank" rel="noopener">${esc(t('buttons.setItUp'))}</a>`,
  );
}

/**
 * What keepStrip returned last time, handed back to it on the next call; null before the first
 * paint.
 */
let lastModeHTML: string | null = null;

export function paintModeStrip(): void {
  // Without the main element the strip is simply not appended.
  lastModeHTML = keepStrip('modestrip', extStrip(), lastModeHTML, (el) =>
    document.getElementById('main')?.append(el),
  );
}
