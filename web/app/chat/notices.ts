// What the people behind Tolvek have to say. It stays until it is cleared, and counts as read once it was opened.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import type { Plain } from '../base/records.ts';
import { t, uiLocale } from '../base/words.ts';
import { id as idOf, instant, records } from '../core/records/hold.ts';
import { api } from '../core/sync/api.ts';
import { chatCleanText } from './text.ts';

interface Notice {
  id: string;
  title: string;
  body: string;
  sentAt: string;
  read: boolean;
}
interface Announcement {
  id: string;
  kind: string;
  title: string;
  body: string;
}

/**
 * Replaced by a new array at each change, never altered in place.
 */
export let mail: readonly Notice[] = [];
/**
 * Stays true after the first answer. Without chat, the header's button is hidden until then.
 */
export let mailLoaded = false;
/** Waits to come up, or has. */
export let announcement: Announcement | null = null;

export const mailUnread = (): number => mail.filter(({ read }) => !read).length;

/** What was read and cleared on this page stays so when an answer arrives that is older. */
const readHere = new Set<string>();
const clearedHere = new Set<string>();
/**
 * The notices that are unfolded. Being kept apart from `mail`, this outlasts a new answer and a
 * repaint.
 */
const opened = new Set<string>();

const text = (value: unknown): string => (typeof value === 'string' ? value : '');

/**
 * Takes the server's answer as the new list, then lays over it what was done on this page: a
 * notice read here stays read, and one cleared here is left out even if the answer still holds it.
 */
export function takeNotices(answer: Plain): void {
  mail = records(answer.mail)
    .map((notice) => ({
      id: idOf(notice.id),
      title: chatCleanText(notice.title),
      body: text(notice.body),
      sentAt: text(notice.sentAt),
      read: notice.read === true || readHere.has(idOf(notice.id)),
    }))
    .filter(({ id }) => id && !clearedHere.has(id));
  mailLoaded = true;
  // Put into an array so that a single value passes through the same `records` as the lists do.
  const [next] = records([answer.announcement]);
  const id = idOf(next?.id);
  // One that already waits or shows is not replaced. One that was closed here doesn't return with
  // an older answer, since closing put its id into `readHere`.
  if (next && id && !announcement && !readHere.has(id) && !clearedHere.has(id))
    announcement = { id, kind: text(next.kind), title: chatCleanText(next.title), body: text(next.body) };
}

/**
 * Nobody waits for this, and a failure is swallowed: the page goes by its own sets, not by the
 * reply.
 */
const tell = (path: string, id: string): void =>
  void api(`/api/announcements/${path}`, { method: 'POST', body: { id: Number(id) } }).catch(() => undefined);

/**
 * Also serves an announcement that isn't in `mail`: the list then stays the same in content, but
 * the id is remembered and the server told.
 */
function markRead(id: string): void {
  readHere.add(id);
  mail = mail.map((notice) => (notice.id === id ? { ...notice, read: true } : notice));
  tell('seen', id);
}

export function clearNotice(id: string): void {
  clearedHere.add(id);
  mail = mail.filter((notice) => notice.id !== id);
  tell('delete', id);
}

/**
 * Emptied before it is marked, so a second call finds nothing and tells the server nothing.
 */
export function letGoOfAnnouncement(): void {
  const gone = announcement;
  announcement = null;
  if (gone) markRead(gone.id);
}

/** Opens or closes a notice. */
export function turnNotice(id: string): void {
  // `delete` is true only if the notice was open, so that press just closes it. Otherwise it
  // opens, and the first opening marks it read.
  if (opened.delete(id)) return;
  opened.add(id);
  if (mail.some((notice) => notice.id === id && !notice.read)) markRead(id);
}

const DAY_MS = 86_400_000;

/** By days that have gone by, not by the calendar. */
function mailWhen(sentAt: string): string {
  const at = Date.parse(sentAt);
  if (Number.isNaN(at)) return '';
  // Rounded to the nearest day: a gap of 11 hours is 0.46 and gives today, 13 hours is 0.54 and
  // gives yesterday, even on the same date. A time ahead of this device's clock comes out at 0 or
  // below and also reads as today.
  const days = Math.round((Date.now() - instant(at)) / DAY_MS);
  if (days <= 0) return t('common.today');
  if (days === 1) return t('common.yesterday');
  try {
    return days < 7
      ? new Intl.RelativeTimeFormat(uiLocale(), { numeric: 'auto' }).format(-days, 'day')
      : new Date(at).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'short' });
  } catch {
    // If formatting for the locale throws, a bare number remains: the days gone by under a week,
    // the day of the month after that.
    return String(days < 7 ? days : new Date(at).getDate());
  }
}

function noticeHTML({ id, title, body, sentAt, read }: Notice): Markup {
  const on = opened.has(id);
  const when = `${mailWhen(sentAt)}${read ? '' : ' · new'}`;
  return html`<li class="mailrow" data-id="${esc(id)}">
    <button type="button" class="fold-h" aria-expanded="${esc(String(on))}" ${press('openMail', id)}><span class="row-main"><span class="row-name">${esc(title)}</span><span class="row-meta">${esc(when)}</span></span>${icon('caret-down', { size: 18 })}</button>
    ${on && html`<div class="mailbody"><p>${esc(body)}</p><button type="button" class="btn btn--tertiary btn--small" ${press('deleteMail', id)}>${esc(t('buttons.clearThis'))}</button></div>`}</li>`;
}

export const mailListHTML = (): Markup =>
  mail.length
    ? html`<ul>${mail.map(noticeHTML)}</ul>`
    : html`<p class="fnote">${esc(t('mailbox.empty'))}</p>`;
