// The whole application with a sample week, inside a phone that is drawn on the page.
import { html, type Markup } from '../app/base/markup.ts';
import { type Copy, picture, section, text } from './draw.ts';

/** A phone of 200 by 400 with an empty screen, to lay over what it shows. */
export const phone = (): Markup =>
  html`<svg class="phone-body" viewBox="0 0 200 400" preserveAspectRatio="none" aria-hidden="true" focusable="false"><path fill="#303333" fill-rule="evenodd" d="M37 4.4h126a32 32 0 0 1 32 32v327.2a32 32 0 0 1-32 32H37a32 32 0 0 1-32-32V36.4a32 32 0 0 1 32-32zm1.8 2.9a30 30 0 0 0-30 30v325.4a30 30 0 0 0 30 30h122.5a30 30 0 0 0 30-30V37.3a30 30 0 0 0-30-30zM3.4 86H5v18H3.4zM3.4 118H5v29H3.4zM3.4 155H5v29H3.4zM195 128h1.6v46H195z"/><path fill-rule="evenodd" d="M38.8 7.3h122.5a30 30 0 0 1 30 30v325.4a30 30 0 0 1-30 30H38.8a30 30 0 0 1-30-30V37.3a30 30 0 0 1 30-30zm-.1 5.51a24.62 24.62 0 0 0-24.62 24.62v325.13a24.62 24.62 0 0 0 24.62 24.62h122.74a24.62 24.62 0 0 0 24.62-24.62V37.43a24.62 24.62 0 0 0-24.62-24.62z"/><rect x="72.7" y="17.9" width="55" height="16" rx="8"/><circle cx="118.8" cy="25.9" r="3.3" fill="#080d4c"/></svg>`;

/** Nothing of the application is asked for before somebody steps inside. */
export function tryInside(copy: Copy): Markup {
  if (!copy.facts.has('demo')) return html``;
  const [enter, leave] = [text(copy, 'enter'), text(copy, 'leave')];
  return section(
    copy,
    'try',
    ['insideOver', 'inside', 'insideSub'],
    html`<div class="inside">
<div class="btns"><button class="btn btn--primary when-out scripted" type="button" aria-expanded="false" aria-controls="try-phone" data-enter="${enter}" data-leave="${leave}">${enter}</button><a class="btn btn--secondary when-out" href="/demo">${text(copy, 'full')}</a><a class="btn btn--primary when-in" href="/app">${text(copy, 'open')}</a></div>
<div id="try-phone" data-title="${text(copy, 'frame')}"><button class="card door when-out" type="button" aria-label="${enter}">${picture('door')}</button><div class="phone" hidden><div class="phone-screen"></div>${phone()}</div></div>
</div>`,
    true,
  );
}
