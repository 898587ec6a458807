// Photographs of a timetable, a list or notes: made smaller here, read once by the language model, and shown before
// anything comes in. The server counts them, and says how many are left.

import { todayStr, WEEKDAYS, weekdayOf } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { shrunk } from '../base/picture.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { aiOff } from '../core/ai.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { api, failure } from '../core/sync/api.ts';
import { crisisInstead } from '../frame/help.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { icsCalOf } from './import.ts';
import { icsShow } from './import-sheet.ts';
import { type PhotoReading, photoIcs, photoTasks } from './photos.ts';

/** At a time, unless the server says otherwise. */
const PHOTO_MAX = 6;
const PHOTO_EDGE = 1600;
const PHOTO_QUALITY = 0.82;

/**
 * What the server says of the allowance. Any of it may be missing, so readers bring their own
 * defaults; a reading renews just `left` and `next`.
 */
interface Allowance {
  available?: boolean;
  left?: number;
  max?: number;
  next?: string | null;
  perDay?: number;
  perWeek?: number;
}
/**
 * Null until the server has answered, and again when asking failed; the sheet then says that
 * reading is off.
 */
let photoAllow: Allowance | null = null;

/**
 * Looks only inside the open photo sheet. Once that is closed it gives null, so an answer that
 * comes late writes nowhere.
 */
const part = <E extends HTMLElement>(name: string) =>
  openPanel('photo')?.querySelector<E>(`#${name}`) ?? null;

/** What the sheet says, and whether photographs can be chosen now. */
function photoSay(message: string, ready: boolean): void {
  const [line, button] = [part('photoStat'), part<HTMLButtonElement>('phgo')];
  if (line) line.textContent = message;
  if (button) button.disabled = !ready;
}

/**
 * Formatting an invalid date throws, so a missing or unreadable moment ends as empty text instead
 * of stopping the sheet.
 */
const photoDay = (iso: string | null | undefined): string =>
  quietly(() =>
    new Intl.DateTimeFormat(uiLocale(), {
      weekday: 'long',
      day: 'numeric',
      month: 'long',
      hour: '2-digit',
      minute: '2-digit',
    }).format(new Date(iso ?? '')),
  ) ?? '';

/**
 * The smaller of what one go may hold and what is left, and at least one: a maximum of 4 with 2
 * left gives 2. Before anything is known it is 6.
 */
const photoMax = (): number =>
  Math.max(1, Math.min(photoAllow?.max || PHOTO_MAX, photoAllow?.left || PHOTO_MAX));

const photoShrink = (file: File): Promise<string> => shrunk(file, PHOTO_EDGE, PHOTO_QUALITY);

const noneLeft = (next: string | null | undefined): void =>
  photoSay(t('v2.photo.nextAt', { date: photoDay(next) }), false);

/**
 * The order matters: without an allowance nothing can be said of what is left. A missing `left`
 * counts as none, and the sheet then names the next time.
 */
function photoPaint(): void {
  const { available, left, max = PHOTO_MAX, next, perDay = 0, perWeek } = photoAllow ?? {};
  const limits = part('phlimits');
  if (limits && perWeek) limits.textContent = t('v2.photo.limits', { week: perWeek, day: perDay, max });
  if (!photoAllow || available === false) photoSay(t('v2.photo.off'), false);
  else if (left) photoSay(plural('v2.photo.leftNow', left), true);
  else noneLeft(next);
}

export async function openPhotoRead(): Promise<void> {
  // The first reason that applies is said and no sheet opens: the demo, then a missing account,
  // then the model being switched off.
  const not = demoOn()
    ? t('v2.demo.notHere')
    : token()
      ? aiOff() && t('v2.ai.offHere')
      : t('v2.photo.needsAccount2');
  if (not) {
    toast(not);
    return;
  }
  // Numbers from an earlier opening must not show. The sheet stands at once with its button
  // disabled, and photoPaint frees it when the allowance is there.
  photoAllow = null;
  mountSheet(
    'photo',
    () => html`<section class="sheet sheet--framed" id="photosheet" aria-labelledby="phot"><span class="grab"></span>
    <div class="sheet-head"><h2 id="phot">${esc(t('v2.photo.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(t('v2.photo.how'))}</p><div class="fnote"><p id="phlimits"></p><p>${esc(t('v2.photo.privacy'))}</p></div><p class="msg" id="photoStat" role="status"></p></div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="phgo" disabled ${press('photoChoose')}>${esc(t('v2.photo.choose'))}</button></div></section>`,
  );
  photoAllow = await api<Allowance>('/api/photo/allowance').catch(() => null);
  photoPaint();
}

/**
 * The input is never put into the page. Closing the picker without a choice starts nothing.
 */
export function photoChoose(): void {
  const input = document.createElement('input');
  input.type = 'file';
  input.multiple = true;
  input.accept = 'image/*';
  input.addEventListener('change', () => {
    if (input.files?.length) void photoRead([...input.files]);
  });
  input.click();
}

type Refused = ReturnType<typeof failure>;

/**
 * The button stays disabled where trying again now cannot help: the allowance is used up, or the
 * server has no model. After the other refusals it is free again.
 */
function refused({ status, body = {} }: Refused): void {
  const { code, next, left } = body;
  if (code === 'weekly' || code === 'daily') noneLeft(String(next ?? ''));
  else if (code === 'notConfigured') photoSay(t('v2.photo.off'), false);
  // No connection, or the server has none to the model: the photographs are not to blame.
  else if (!status || code === 'away') photoSay(t('v2.photo.off'), true);
  else if (code === 'rateLimited') photoSay(t('v2.photo.busy2'), true);
  else if (code === 'tooMany') {
    // The server's count replaces the one held here, so the next choice is measured against it:
    // with 2 left, three photographs are turned away before they are sent.
    photoAllow = { ...photoAllow, left: Number(left) || 0 };
    photoSay(plural('v2.photo.tooManyNow', Number(left) || 1), true);
  } else photoSay(t('v2.photo.unreadable2'), true);
}

type Answer = Partial<PhotoReading> & Pick<Allowance, 'left' | 'next'> & { crisis?: true };

async function photoRead(files: readonly File[]): Promise<void> {
  // Asked again, since the model may have been switched off after the sheet was opened.
  if (aiOff()) return;
  // A file whose type the browser does not know has an empty type; it is let through and fails at
  // shrinking if it is no picture.
  const chosen = files.filter(({ type }) => !type || type.startsWith('image/'));
  // Too many are refused as a whole, not cut to the first few, so nobody misses a page without
  // knowing.
  if (!chosen.length || chosen.length > photoMax()) {
    photoSay(plural('v2.photo.tooManyNow', photoMax()), true);
    return;
  }
  // The button is off while this runs, so a second reading cannot start beside it.
  photoSay(t('v2.photo.reading'), false);
  const images: string[] = [];
  try {
    // One after another: a phone has no room for six of them at their full size.
    for (const file of chosen) images.push(await photoShrink(file));
  } catch {
    photoSay(t('v2.photo.unreadable2'), true);
    return;
  }
  // Remembered before the request, to tell afterwards whether the same sheet is still open. One
  // that was closed and opened again is another.
  const sheet = openPanel('photo');
  const today = todayStr();
  let answer: Answer;
  try {
    const body = { images, today, weekday: WEEKDAYS[weekdayOf(today)] };
    answer = await api<Answer>('/api/photo/read', { method: 'POST', body });
  } catch (error) {
    refused(failure(error));
    return;
  }
  const { events = [], left, next = null } = answer;
  const tasks = photoTasks(answer.tasks ?? []);
  // Kept before the check below, because the photographs have been counted even if nobody waits
  // for the answer.
  if (left !== undefined) photoAllow = { ...photoAllow, left, next };
  // Whoever closed the sheet meanwhile is doing something else.
  if (!sheet || openPanel('photo') !== sheet) return;
  // This goes before anything that was read: neither events nor tasks are proposed then.
  if (answer.crisis) {
    closeOverlay('photo');
    crisisInstead();
    return;
  }
  // The events are written as calendar text and read back, so they pass the same window, grouping
  // and preview as a file. A string means that no event is left, and tasks alone may still go on.
  const cal = icsCalOf(photoIcs(events), t('v2.photo.calName'));
  if (typeof cal === 'string' && !tasks.length) {
    // Another try is offered only while the allowance has something left.
    photoSay(t('v2.photo.nothing2'), !!photoAllow?.left);
    return;
  }
  closeOverlay('photo');
  icsShow(typeof cal === 'string' ? [] : [cal], tasks);
}
