// Sharing how far one has come: a picture of the harbour that is seen before it leaves, or a sentence.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { hoursText } from '../base/lengths.ts';
import { CHECKED, esc, html, type Markup, on, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { harbourOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { copyText, downloadFile, shareOut, shareText } from '../frame/share.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { renderShareCard } from './card-paint.ts';
import { askShareCountry, type CardRowId, cardRows, cardShown } from './card-rows.ts';
import type { CardFormat } from './card-spec.ts';

/** The card of the sheet opened last. */
interface Card {
  format: CardFormat;
  /**
   * The URL keeps the blob in memory until it is revoked, so it has to be released whenever the
   * picture is replaced.
   */
  picture?: { blob: Blob; url: string };
  /** It can't be drawn: the sentence goes instead. */
  plain?: true;
  /** What it shows has changed: nothing leaves before it is drawn anew. */
  old?: boolean;
}
/**
 * It outlives the closing of its sheet, which is why the next opening still finds a picture to
 * release.
 */
let card: Card | null = null;
/** Of two drawings under way the later one stays. */
let drawing = 0;

export function shareProgressText(): string {
  const { sessions, focusMin, done, returns } = S.memory;
  return t('v2.share.progress', {
    sessions: plural('v2.share.sessions', sessions),
    hours: hoursText(focusMin / 60),
    done: plural('v2.share.tasks', done),
    returns: plural('v2.share.times', returns),
  });
}

const cardRowHTML = (id: string, label: string): Markup =>
  html`<label class="check"><input type="checkbox"${cardShown(id as CardRowId) && (' checked' as Markup)} ${on('change', 'toggleCardRow', id, CHECKED)}><span>${esc(label)}</span></label>`;

/**
 * Three states of the figure: the picture if there is one, otherwise the sentence once drawing has
 * failed, otherwise a note that work is going on.
 */
function sheetHTML({ format, picture, plain, old }: Card): Markup {
  const title = t(format === 'story' ? 'v2.share.story' : 'v2.share.button');
  // The button opens only when something current can be sent. A picture drawn before the last tick
  // still shows but doesn't count.
  const ready = !old && (picture || plain);
  const seen = picture
    ? html`<img src="${esc(picture.url)}" alt="${esc(shareProgressText())}">`
    : html`<p>${esc(plain ? shareProgressText() : t('common.working'))}</p>`;
  return html`<span class="grab"></span><div class="sheet-head"><h2 id="shct">${esc(title)}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
  <div class="sheet-body">${part('picture', html`<figure class="sharecard" data-format="${esc(format)}" aria-live="polite">${seen}</figure>`)}<fieldset class="field"><legend>${esc(t('v2.share.onCard'))}</legend><div>${cardRows().map(({ id, label }) => part(id, cardRowHTML(id, t(label))))}</div></fieldset></div>
  <div class="sheet-foot">${part('send', html`<button type="button" class="btn btn--primary btn--full"${!ready && (' disabled' as Markup)} ${press('sendShareCard')}>${icon('share-network')}${esc(t('v2.share.title'))}</button>`)}</div>`;
}

/**
 * Compared by identity: a sheet closed and opened again has a new card, so a drawing begun for the
 * earlier one doesn't land in it.
 */
const stillOpen = (of: Card): boolean => card === of && openPanel('shc') !== null;

/**
 * Draws in the background and puts the result into the card it was started for. The earlier
 * picture stays visible until the new one is done.
 */
async function drawShareCard(of: Card): Promise<void> {
  const turn = ++drawing;
  // Any failure on the way becomes null here, which leads to the sentence instead of an unhandled
  // error.
  const blob = await renderShareCard(of.format).catch(() => null);
  // Has to come after the wait. If a second tick starts turn 5 while turn 4 is still drawing, turn
  // 4 finds the counter at 5 and drops its result, whichever of them finishes first.
  if (turn !== drawing || !stillOpen(of)) return;
  if (of.picture) URL.revokeObjectURL(of.picture.url);
  delete of.picture;
  delete of.old;
  if (blob) of.picture = { blob, url: URL.createObjectURL(blob) };
  else of.plain = true;
  repaintSheet('shc', () => sheetHTML(of));
}

/**
 * The sheet opens at once with a working note, and drawing and the question for the country run
 * behind it. A second call while it is open changes nothing.
 */
export function shareHarbour(format: CardFormat): void {
  if (openPanel('shc')) return;
  if (card?.picture) URL.revokeObjectURL(card.picture.url);
  const opened: Card = { format };
  card = opened;
  mountSheet(
    'shc',
    () =>
      html`<section class="sheet sheet--framed" id="shcsheet" aria-labelledby="shct">${sheetHTML(opened)}</section>`,
  );
  void drawShareCard(opened);
  // The row for the country is offered only once the country is known, so the list is painted
  // again when the answer is there, unless the sheet has gone by then.
  void askShareCountry().then(() => stillOpen(opened) && repaintSheet('shc', () => sheetHTML(opened)));
}

export function toggleCardRow(id: string, ticked: boolean): void {
  // Only a row that is offered at this moment can be ticked, so an id from elsewhere, or one
  // withheld from a minor, never reaches the saved choices.
  if (!card || !cardRows().some((row) => row.id === id)) return;
  S.cardShow = { ...S.cardShow, [id]: ticked };
  save();
  const shown = card;
  // Set before the repaint, so that the button is already shut while the new picture is drawn.
  // `drawShareCard` takes the mark off again.
  shown.old = true;
  repaintSheet('shc', () => sheetHTML(shown));
  void drawShareCard(shown);
}

/**
 * Tries the ways out in turn: sharing the file, saving it, and a message if neither worked.
 * Without a picture the sentence is shared instead.
 */
export async function sendShareCard(): Promise<void> {
  if (!card || card.old) return;
  const { format, picture } = card;
  if (!picture) {
    await shareText(shareProgressText());
    closeOverlay('shc');
    return;
  }
  const name = `tolvek-harbour-${todayStr()}${format === 'story' ? '-story' : ''}.png`;
  const file = new File([picture.blob], name, { type: 'image/png' });
  const caption = t('v2.share.line');
  const sent = await shareOut({ text: caption, files: [file] });
  // Thought better of it: the picture is still there.
  if (sent === 'cancelled') return;
  // Saving is tried only when the file couldn't be shared.
  const saved = !sent && (await downloadFile(name, picture.blob, 'image/png'));
  if (saved === 'saved') {
    // A saved file carries no caption, so the words are put on the clipboard beside it.
    void copyText(caption);
    toast(t('v2.share.saved'));
  } else if (!sent && !saved) toast(t('errors.sharingNotAvailable'));
  // Only a card that really went out is counted, with the way it took.
  if (sent || saved === 'saved')
    board.track?.('share_card_generated', { format, method: sent ? 'files' : 'download' });
  closeOverlay('shc');
}

/**
 * Without the harbour there is nothing to draw, so the sentence is shared straight away.
 */
export function shareProgress(): void {
  quietly(() => board.noteFeature?.('share'));
  if (harbourOn()) shareHarbour('portrait');
  else void shareText(shareProgressText());
}

export const shareStory = (): void => shareHarbour('story');
