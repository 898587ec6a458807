// Calendar links. The server keeps them and reads them daily; here their entries take their place in the week. A link
// opens somebody's whole calendar: it is held for as long as it takes to send it, and never said again.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { t, uiLocale } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { coerceTimetable, type TimetableEntry } from '../core/records/calendar.ts';
import { records } from '../core/records/hold.ts';
import { same } from '../core/stamps.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api, failure } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { refreshWeek } from './week-sheet.ts';

/**
 * Holds the account's calendar links and mirrors their entries into S.timetable, where the source
 * 'feed' marks them. Loading, adding and dropping a link all go through applyFeeds, which replaces
 * the held list and rewrites the week's feed entries only if they differ. The section is drawn
 * from that list and the busy flag, so both have to be up to date before refresh is called.
 */
interface FeedLink {
  id: string;
  name: string;
  checkedAt: number;
  failing: boolean;
  entries: TimetableEntry[];
}

/** The server's last answer, for as long as the page lives. */
let feedList: FeedLink[] = [];
/**
 * True while a new link is on its way to the server. It disables the button and makes addFeed
 * ignore a second submit.
 */
let feedBusy = false;

function refresh(): void {
  refreshWeek();
  board.refreshCalSheet?.();
}

/**
 * Ids are kept as text, since entries name their link by text and the buttons pass it on that way.
 * An entry counts only if it is marked as a feed's and names this very link; otherwise applyFeeds,
 * which clears by that mark, could not replace it later.
 */
const linkOf = (x: Plain): FeedLink => {
  const id = String(x.id);
  const entries = coerceTimetable(x.entries).filter((e) => e.source === 'feed' && e.feed === id);
  return {
    id,
    name: String(x.name ?? ''),
    checkedAt: Number(x.checkedAt) || 0,
    failing: x.failing === true,
    entries,
  };
};

/** Takes over what the server read. True when what is drawn of the days changed; an opening that finds nothing new saves nothing. */
export function applyFeeds(list: unknown): boolean {
  // The list is replaced even when the week stays the same, because a link's failing state or last
  // check may have changed without its entries changing.
  feedList = records(list).map(linkOf);
  const now = S.timetable.filter((e) => e.source === 'feed');
  const next = feedList.flatMap((link) => link.entries);
  if (same(now, next)) return false;
  // Every feed entry is dropped and the new set appended, so entries of a removed link vanish
  // without being looked for one by one. Entries from elsewhere keep their order in front.
  S.timetable = [...S.timetable.filter((e) => e.source !== 'feed'), ...next];
  save({ edit: false });
  return true;
}

export async function loadFeeds(): Promise<void> {
  // Without a token, or in the demonstration, the server isn't asked and the week stays as it is.
  if (!token() || demoOn()) return;
  const answer = await api('/api/feeds');
  // An answer without a list is none: it must not empty the week.
  if (Array.isArray(answer.feeds) && applyFeeds(answer.feeds)) render();
  // Drawn even if no entry changed, so that names, check dates and failures in the list are
  // current.
  refresh();
}

const feedName = (link: FeedLink | undefined): string => link?.name || t('v2.feeds.unnamed');

const feedCheckedLabel = (at: FeedLink['checkedAt']): string =>
  at ? new Date(at).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'short' }) : '';

function rowHTML(link: FeedLink): Markup {
  const date = feedCheckedLabel(link.checkedAt);
  // A failure takes precedence over the date. A link with checkedAt 0 has an empty date, and so an
  // empty line instead of a day in 1970.
  const meta = link.failing ? t('v2.feeds.failing') : date && t('v2.feeds.checked', { date });
  return html`<li class="row" data-id="${esc(link.id)}"><div class="row-main"><span class="row-name">${esc(feedName(link))}</span><span class="row-meta">${esc(meta)}</span></div><button type="button" class="btn btn--tertiary btn--small" aria-label="${esc(t('v2.fixed.removeName', { name: feedName(link) }))}" ${press('dropFeed', link.id)}>${esc(t('buttons.remove'))}</button></li>`;
}

export function feedsSectionHTML(): Markup {
  const head = html`<h3 class="section-h">${esc(t('v2.feeds.title'))}</h3>`;
  if (!token() && !demoOn())
    return html`<section class="region">${head}<p class="fnote">${esc(t('v2.feeds.needsAccount'))}</p></section>`;
  return html`<section class="region">${head}<p class="fnote">${esc(t('v2.feeds.note'))}</p>
    ${feedList.length > 0 && html`<ul>${feedList.map(rowHTML)}</ul>`}
    <form class="field" ${on('submit', 'addFeed')}><label for="feedUrl">${esc(t('v2.feeds.label'))}</label><div class="fieldrow"><input class="input" id="feedUrl" type="text" inputmode="url" autocomplete="off" autocapitalize="off" spellcheck="false"><button type="submit" class="btn btn--secondary"${feedBusy && (' disabled' as Markup)}>${esc(t('v2.feeds.add'))}</button></div></form>
    <details><summary class="fold-h">${esc(t('v2.feeds.appleTitle'))}${icon('caret-down', { size: 16 })}</summary><p class="fnote">${esc(t('v2.feeds.appleSteps'))}</p></details></section>`;
}

const FEED_ERRORS = {
  bad_link: 'v2.feeds.badLink',
  private: 'v2.feeds.badLink',
  too_large: 'v2.ics.notCalendar',
  not_calendar: 'v2.ics.notCalendar',
  limit: 'v2.feeds.limit',
  off: 'v2.feeds.off',
} as const;
const READ_MS = 5000;

export async function addFeed(): Promise<void> {
  const box = document.getElementById('feedUrl') as HTMLInputElement | null;
  // The field is looked up before anything else, because the refresh below may draw the form anew.
  if (!guard() || feedBusy || !box) return;
  const url = box.value.trim();
  // Emptied before the request, so the field doesn't hold the link while waiting, and after a
  // failure it has to be entered again.
  box.value = '';
  if (!url) return;
  feedBusy = true;
  refresh();
  try {
    const answer = await api('/api/feeds', { method: 'POST', body: { url } });
    applyFeeds(answer.feeds);
    // The answer's id is made text to match what linkOf stored. If no link matches, feedName falls
    // back to the unnamed label.
    const link = feedList.find((x) => x.id === String(answer.id));
    board.haptic?.(10);
    toast(t('v2.feeds.added', { name: feedName(link) }), READ_MS);
    render();
  } catch (error) {
    const body = failure(error).body;
    const code = isRecord(body) ? String(body.code) : '';
    // Only the table's own keys count: a code such as 'toString' would otherwise find an inherited
    // function. An unknown code, or a body that isn't a record, ends in the message for an
    // unreachable link.
    const known = Object.hasOwn(FEED_ERRORS, code) && FEED_ERRORS[code as keyof typeof FEED_ERRORS];
    toast(t(known || 'v2.feeds.unreachable'), READ_MS);
  } finally {
    // Cleared before the refresh, on success and failure alike; the other way round the button
    // would be drawn disabled and stay so.
    feedBusy = false;
    refresh();
  }
}

export async function dropFeed(id: string): Promise<void> {
  if (!guard()) return;
  // A failed request becomes null, which leaves both the list and the week untouched. The id is
  // encoded so that it stays one segment of the path.
  const answer = await api(`/api/feeds/${encodeURIComponent(id)}`, { method: 'DELETE' }).catch(() => null);
  if (!answer) toast(t('errors.couldNotChange'));
  else if (applyFeeds(answer.feeds)) render();
  refresh();
}
