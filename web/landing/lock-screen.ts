// A phone that lies there locked while a session runs on it.
import { esc, html, type Markup } from '../app/base/markup.ts';
import { type Copy, text } from './draw.ts';
import { phone } from './inside.ts';

const MOMENT = new Date('2026-09-15T10:43:00Z');

export function lockScreen(copy: Copy): Markup {
  const clock = MOMENT.toLocaleTimeString(copy.locale, {
    hour: '2-digit',
    minute: '2-digit',
    timeZone: 'UTC',
  });
  return html`<figure><div class="lock" aria-hidden="true"><time>${esc(clock)}</time><div><p>${text(copy, 'lockSession')}</p><p>${text(copy, 'lockTask')}</p><b>36:40</b></div></div>${phone()}<figcaption class="vh">${text(copy, 'lockCaption')}</figcaption></figure>`;
}
