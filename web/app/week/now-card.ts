// What is on now, or about to be: something fixed holds Now, and a meeting offers its link in time.

import { hhmmToMin } from '../base/clock.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { fixedIsDone } from '../day/attended.ts';
import { fixedLink, fixedWhole } from '../day/fixed.ts';
import { mainNow } from '../day/on-now.ts';
import { endClock, type ShownEntry } from '../day/shown.ts';
import { classesOnDay, fixedLabel, keptFree } from '../day/timetable.ts';
import { focusBusy } from '../frame/busy.ts';
import { taskLink } from '../tasks/links.ts';
import { taskDay } from '../tasks/measures.ts';

const MINUTE = 60_000;
const SOON_MS = 30 * MINUTE;
const JOIN_BEFORE_MS = 10 * MINUTE;
/**
 * The length taken for something fixed whose end cannot be read: from 14:00 it then holds until
 * 15:00.
 */
const UNKNOWN_MIN = 60;
/**
 * The length taken for a meeting task that has none.
 */
const MEETING_MIN = 30;

/**
 * An entry with its start `a` and end `b` as moments in milliseconds, worked out once so that the
 * cards and the checks compare the same two numbers with the clock.
 */
interface OnNow {
  c: ShownEntry;
  a: Instant;
  b: Instant;
}

/**
 * Turns minutes after midnight into a moment of today: 570 is 09:30.
 */
const todayAt = (minutes: number): Instant => dayAt(todayStr(), 0, minutes).getTime();

/** What is fixed today and on, or starts within half an hour. */
export const fixedNowItem = oncePerPaint((): OnNow | null => {
  const now = Date.now();
  const ahead = classesOnDay(todayStr()).flatMap((c) => {
    const from = hhmmToMin(c.start);
    // Without a readable start there is nothing to compare with the clock. Time kept free and what
    // is already done do not hold Now either.
    if (from === null || keptFree(c) || fixedIsDone(c)) return [];
    const b = todayAt(hhmmToMin(c.end) ?? from + UNKNOWN_MIN);
    // What ends at this very moment is already over. What starts much later today is still in the
    // list; mainNow gets the half hour to choose by.
    return b > now ? { c, a: todayAt(from), b } : [];
  });
  return mainNow(ahead, now, SOON_MS, ({ a }) => a);
});

/** It has begun: Now suggests nothing beside it. */
export const fixedOnNow = (): boolean => (fixedNowItem()?.a ?? Number.POSITIVE_INFINITY) <= Date.now();

/** In time for a meeting, and until it ends. */
const joinable = (a: Instant, b: Instant): boolean => Date.now() >= a - JOIN_BEFORE_MS && Date.now() < b;

/**
 * For a meeting from 10:00 to 11:00 the link is there from 09:50 and gone at 11:00 sharp. Outside
 * that time, or without a link, nothing is drawn, so callers need not check first.
 */
function joinNowHTML(link: string | null, a: Instant, b: Instant, full = true): Markup {
  if (!link || !joinable(a, b)) return NONE;
  return html`<a class="btn btn--primary${full && (' btn--full' as Markup)}" href="${esc(link)}" target="_blank" rel="noopener noreferrer">${esc(t('v2.fixed.join'))}</a>`;
}

/**
 * Draws one of two cards from the same item: a single row while it is still ahead, a full card
 * once it has begun. While a focus is running it draws nothing.
 */
export function fixedNowHTML(): Markup {
  const item = focusBusy() ? null : fixedNowItem();
  if (!item) return NONE;
  const { c, a, b } = item;
  const day = todayStr();
  const name = fixedLabel(c);
  const start = (full: boolean) =>
    html`<button type="button" class="btn btn--secondary${full && (' btn--full' as Markup)}" ${press('sailFixed', c.id, day)}>${esc(t('v2.remind.start'))}</button>`;
  const open = (text: string, meta?: string) =>
    html`<button type="button" class="row-main" aria-haspopup="dialog" ${press('fixedTap', c.id, day)}><span class="row-name">${esc(text)}</span>${meta && html`<span class="row-meta">${esc(meta)}</span>`}</button>`;
  // Before the start it can be joined, started or marked as done. Having gone, or its being
  // cancelled, can be said only on the card below.
  if (a > Date.now()) {
    const label = t('v2.remind.startsAt', { name, time: c.start });
    return html`<section class="region nowfixed" data-id="${esc(c.id)}" aria-label="${esc(label)}"><div class="row">${open(label)}<div class="nowfixed-acts">${joinNowHTML(fixedLink(c), a, b, false)}${start(false)}<button type="button" class="btn btn--tertiary" ${press('askFixedDone', c.id, day)}>${esc(t('v2.fixed.done'))}</button></div></div></section>`;
  }
  // After midnight a night shift is still the one that began in the evening.
  const { start: began } = fixedWhole(c.id, day) ?? c;
  // Without an end the start stands alone, with no dash after it.
  const times = c.end ? `${began}–${endClock(c)}` : began;
  return html`<section class="region card nowfixed" data-id="${esc(c.id)}" aria-label="${esc(t('v2.remind.onNow', { name }))}"><h2 class="section-h">${esc(t('v2.fixedNow.eyebrow'))}</h2>
    <div class="row">${open(name, times)}</div>${joinNowHTML(fixedLink(c), a, b)}${start(true)}
    <div class="pair"><button type="button" class="btn btn--secondary" ${press('askFixedDone', c.id, day)}>${esc(t('v2.fixedNow.went'))}</button><button type="button" class="btn btn--secondary" ${press('removeFixed', c.id, day, 'one')}>${esc(t('v2.fixedNow.cancelled'))}</button></div></section>`;
}

/** A task that is a meeting with a link, on or about to be. */
function meetNowItem(): { task: TaskRecord; link: string; a: Instant; b: Instant } | null {
  const today = todayStr();
  let next: ReturnType<typeof meetNowItem> = null;
  for (const task of S.tasks) {
    // Only queued tasks with a readable time count; the others fall out with the null below.
    const from = task.status === 'queued' ? hhmmToMin(task.at) : null;
    // A day set on the task itself goes before the one that taskDay works out.
    if (from === null || (task.day || taskDay(task)) !== today) continue;
    const link = taskLink(task);
    if (!link) continue;
    const a = todayAt(from);
    const b = a + (task.len || MEETING_MIN) * MINUTE;
    // The earliest start wins, and of two equal ones the first in the list. At 10:00 a meeting
    // from 09:45 to 10:15 goes before one at 10:05, although both can be joined.
    if (joinable(a, b) && (!next || a < next.a)) next = { task, link, a, b };
  }
  return next;
}

/**
 * A running session hides this card, so that the meeting does not compete with it.
 */
export function meetNowHTML(): Markup {
  const next = S.activeSess ? null : meetNowItem();
  if (!next) return NONE;
  const { task, link, a, b } = next;
  const label = t('v2.remind.startsAt', { name: task.name, time: String(task.at) });
  return html`<section class="region nowfixed" data-id="${esc(task.id)}" aria-label="${esc(task.name)}"><div class="row"><button type="button" class="row-main" aria-haspopup="dialog" ${press('taskTap', task.id)}><span class="row-name">${esc(label)}</span></button>${joinNowHTML(link, a, b, false)}</div></section>`;
}

/** Somebody waits in a meeting: joining it is then the one thing that is lit. */
export function joinOnNow(): boolean {
  // The fixed item can be up here half an hour ahead, so its link and the ten minutes are checked
  // again; a meeting task has passed both by the time it is returned.
  const fixed = fixedNowItem();
  return !!meetNowItem() || (!!fixed && !!fixedLink(fixed.c) && joinable(fixed.a, fixed.b));
}
