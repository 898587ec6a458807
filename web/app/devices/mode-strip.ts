// On a computer without any of our programs: what would hold its sites shut, once it can be had.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp } from '../core/host.ts';
import { keepStrip } from '../frame/render.ts';
import { canHave } from './offers.ts';

const extStrip = (): Markup =>
  deviceKind() !== 'desktop' || dev().extLinked || desktopApp() || !canHave('extension')
    ? NONE
    : html`<div class="notice modestrip"><p>${esc(t('help.extensionHoldsSitesShut'))}</p><div class="acts"><a class="btn btn--tertiary" href="/extension.html" target="_blank" rel="noopener">${esc(t('buttons.setItUp'))}</a></div></div>`;

let lastModeHTML: string | null = null;

export function paintModeStrip(): void {
  lastModeHTML = keepStrip('modestrip', extStrip(), lastModeHTML, (el) =>
    document.getElementById('main')?.append(el),
  );
}
