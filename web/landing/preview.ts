// Now as it looks on a computer: the application's own page, as it stood, in an inert frame that CSS alone scales.
import { esc, html, type Markup } from '../app/base/markup.ts';
import { type Copy, text } from './draw.ts';

export const nowPreview = (copy: Copy): Markup => html`<figure class="window">
<div aria-hidden="true" inert><p class="window-bar"><i></i><i></i><i></i><span>${esc(copy.site)}/app</span></p>
<div class="window-page"><iframe src="/now-${esc(copy.lang)}.html" title="" tabindex="-1" loading="lazy" scrolling="no"></iframe></div></div>
<figcaption class="vh">${text(copy, 'nowCaption')}</figcaption>
</figure>`;
