// The offer of the walkthrough, by chapters, and the frame it plays in.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { walkOn } from '../core/demo.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { type ChapterId, isChapter, WALK_CHAPTERS, walkList } from './walk-steps.ts';

/**
 * Milliseconds between closing the frame of a finished chapter and mounting the offer again.
 */
const AFTER_MS = 300;

/** Watched since the page was opened. */
const toursSeen = new Set<ChapterId>();
/**
 * Goes by the order of WALK_CHAPTERS, not by what was watched last: with only the second one seen,
 * the first is still next. Undefined once all are seen, and then the offer has no main button and
 * no longer comes back by itself.
 */
const unseen = () => WALK_CHAPTERS.find(({ id }) => !toursSeen.has(id))?.id;
const nameOf = (id: ChapterId): string => t(`v2.tour.ch.${id}`);

/** At the end of the first run. */
export function openTourFirst(): void {
  // Shares the key 'to' with the offer by chapters, so tourPick closes either of them. The empty
  // string it hands over is no chapter and therefore plays the whole walkthrough.
  mountSheet(
    'to',
    () => html`<section class="sheet" id="tosheet" aria-labelledby="tot"><span class="grab"></span><h2 id="tot">${esc(t('v2.tourOffer2.title'))}</h2><p>${esc(t('v2.tourOffer2.body'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('tourPick', '')}>${esc(t('v2.tourOffer2.now'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'to')}>${esc(t('v2.tourOffer2.later'))}</button></div></section>`,
  );
}

export function openTourOffer(): void {
  // Taken once at opening, so the marked row and the main button name the same chapter.
  const next = unseen();
  const rows = () =>
    WALK_CHAPTERS.map(({ id }) => {
      // A chapter already seen keeps its button and can be played again; only its small text
      // changes.
      const sub = toursSeen.has(id)
        ? t('v2.tourOffer.seen')
        : plural('v2.tourOffer.chSteps', walkList(id).length);
      return html`<li><button type="button"${id === next && (' aria-current="step"' as Markup)} ${press('tourPick', id)}><span><b>${esc(nameOf(id))}</b><small>${esc(sub)}</small></span>${icon('play', { size: 16 })}</button></li>`;
    });
  const go = () =>
    next &&
    html`<button type="button" class="btn btn--primary btn--full" ${press('tourPick', next)}>${esc(toursSeen.size ? nameOf(next) : t('v2.tourOffer.watch'))}</button>`;
  mountSheet(
    'to',
    () => html`<section class="sheet sheet--framed" id="tosheet" aria-labelledby="tot"><div class="sheet-head"><h2 id="tot">${esc(t('v2.tourOffer.title'))}</h2></div>
    <div class="sheet-body"><p>${esc(t('v2.tourOffer.chBody'))}</p><ul class="setmenu">${rows()}<li><a href="/setup" target="_blank" rel="noopener"><span><b>${esc(t('v2.site.footer.setupVideos'))}</b><small>${esc(t('v2.tourOffer.devicesSub'))}</small></span>${icon('caret-down', { size: 16, cls: 'ic--right' })}</a></li></ul></div>
    <div class="sheet-foot stack">${go()}<button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'to')}>${esc(t('v2.tourOffer.later'))}</button></div></section>`,
  );
}

export function tourPick(chapter: string): void {
  closeOverlay('to');
  startTour(chapter);
}

/** Plays a chapter, or all of it, in a frame over the screen. */
export function startTour(chapter = ''): void {
  quietly(() => board.noteFeature?.('walkthrough'));
  // A second call while the panel is open leaves the running frame as it is, though the feature
  // has been noted by then.
  if (openPanel('tour')) return;
  // Only a known chapter id gets into the address; anything else leaves `ch` out.
  const part = isChapter(chapter) ? `&ch=${chapter}` : '';
  mountSheet(
    'tour',
    () =>
      html`<section class="sheet" id="toursheet" aria-label="${esc(t('v2.tour.title'))}"><iframe title="${esc(t('v2.tour.title'))}" src="${esc(`/app.html?demo=1&tour=1${part}`)}"></iframe></section>`,
  );
}

/** The one message by which the frame says that it is over. */
function hearTour({ origin, data }: MessageEvent): void {
  // "tolvek-tour-done:" with lowercase letters after it puts them in said[1]; without that ending
  // said[1] is undefined. The type is checked first because a message can carry any value.
  const said =
    origin === location.origin && typeof data === 'string' && /^tolvek-tour-done(?::([a-z]+))?$/.exec(data);
  if (!said || !openPanel('tour')) return;
  closeOverlay('tour');
  // The end of the whole walkthrough names no chapter: the frame closes, nothing is marked as seen
  // and the offer stays away.
  if (!isChapter(said[1])) return;
  toursSeen.add(said[1]);
  if (unseen()) setTimeout(openTourOffer, AFTER_MS);
}
// The optional call lets the module load where the global object has no addEventListener.
globalThis.addEventListener?.('message', hearTour as EventListener);

export const tourRowHTML = (): Markup =>
  walkOn()
    ? NONE
    : html`<button type="button" class="btn btn--secondary btn--full" ${press('leaveSettingsFor', 'openTourOffer')}>${icon('play')}${esc(t('v2.tourOffer.watch'))}</button>`;
