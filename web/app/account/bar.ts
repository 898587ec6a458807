// The bar that reminds of an address that isn't confirmed. It stands on the first screen, so it asks for little.
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { render } from '../frame/render.ts';
import { acct } from './record.ts';
import { confirmWorth } from './worth.ts';

/** For the rest of this visit. */
let emailNagHidden = false;

export function hideEmailNag(): void {
  emailNagHidden = true;
  render();
}

export function emailNagHTML(): Markup {
  if (demoOn() || emailNagHidden || !acct?.email || acct.email_verified) return NONE;
  const coins = confirmWorth();
  const body = coins ? t('v2.email.nagBodyPays', { coins }) : t('v2.email.nagBody');
  return html`<section class="notice emailnag"><div class="emailnag-top"><p><b>${esc(t('v2.email.nagTitle', { email: acct.email }))}</b> ${esc(body)}</p>
    <button type="button" class="btn-icon" aria-label="${esc(t('v2.email.hide'))}" ${press('hideEmailNag')}>${icon('x')}</button></div>
    <div class="acts"><button type="button" class="btn btn--tertiary" ${press('resendConfirm', ELEMENT)}>${esc(t('buttons.sendItAgain'))}</button><button type="button" class="btn btn--tertiary" ${press('editEmailFromNag')}>${esc(t('buttons.changeIt'))}</button></div></section>`;
}
