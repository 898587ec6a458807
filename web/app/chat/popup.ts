// A notice that comes up by itself, at a quiet moment.
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { boxOpen, paintBox } from './box.ts';
import { paintMailDot } from './load.ts';
import { announcement, letGoOfAnnouncement } from './notices.ts';

export function showAnnouncement(): void {
  // It may be called some time after it was requested, when the announcement has already been let
  // go.
  if (!announcement) return;
  // Taken out now, so the sheet's builder doesn't depend on `announcement`, which closing sets to
  // null.
  const { title, body, kind } = announcement;
  mountSheet(
    'ann',
    () => html`<section class="sheet ask" id="annsheet" role="dialog" aria-labelledby="annt"><span class="grab"></span>
    ${kind === 'maintenance' && html`<p class="fnote">Maintenance</p>`}<h2 id="annt">${esc(title)}</h2><p class="mailtext">${esc(body)}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeAnnouncement')}>${esc(t('buttons.gotIt'))}</button><p class="fnote">${esc(t('help.keptInNotices'))}</p></div></section>`,
    { unanswered: closeAnnouncement },
  );
}

/** However it is closed, it was seen. */
export function closeAnnouncement(): void {
  closeOverlay('ann');
  // Has to come before the painting: it marks the notice read, and the number in the header and
  // the open box are drawn from that.
  letGoOfAnnouncement();
  paintMailDot();
  if (boxOpen()) paintBox();
}
