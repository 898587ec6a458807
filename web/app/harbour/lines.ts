// The harbour in words. The picture is hidden from screen readers, so everything it shows is also said, from the
// same reading; and the line of the visit that stands under it.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { numberText, plural, sentence, t, uiLocale } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { harbourOn, momentumOn } from '../core/flags.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { seasonNow } from '../rewards/season.ts';
import { discoveryToday } from './own.ts';
import { harbourState } from './state.ts';

/** The weekday, and how many windows are lit. */
export function nowHeadline(): Markup {
  const n = harbourState().lights;
  let day = '';
  try {
    day = sentence(new Intl.DateTimeFormat(uiLocale(), { weekday: 'long' }).format(new Date()));
  } catch {
    // Without the day the number still says something.
  }
  // The number gets its own element, which a text has no place for.
  const [before, after] = headlineText(n, day).split(numberText(n)) as [string, string?];
  if (!n || after == null) return esc(headlineText(n, day));
  return html`${esc(before)}<span class="num">${esc(numberText(n))}</span>${esc(after)}`;
}

function headlineText(n: number, day: string): string {
  const calm = rewardsHidden();
  if (!n) return calm ? t('v2.calm.headline.zero', { day }) : t('v2.now.headline.zero', { day });
  return calm ? plural('v2.calm.headline', n, { day }) : plural('v2.now.headline', n, { day });
}

export function seasonLine(): Markup {
  const { id } = seasonNow();
  return esc(t('v2.season.line', { name: t(`v2.season.${id}.name`), note: t(`v2.season.${id}.note`) }));
}

export function momentumLine(): Markup {
  const n = harbourState().momentum;
  const span = numberText(14);
  return esc(n ? plural('v2.momentum.line', n, { span }) : t('v2.momentum.line.zero'));
}

/** Printed over the next plot. */
export function ghostLabelText(): string {
  const { next } = harbourState();
  return next ? plural('v2.harbour.ghostNeed', next.need) : '';
}

export function ghostLineText(): string {
  const { next } = harbourState();
  return next ? plural('v2.harbour.nextLine', next.need) : '';
}

export const discoveryLine = (): string => (discoveryToday() ? t('v2.discovery.line') : '');

const QUOTE_KEYS = [
  'v2.quotes.q1',
  'v2.quotes.q2',
  'v2.quotes.q3',
  'v2.quotes.q4',
  'v2.quotes.q5',
  'v2.quotes.q6',
  'v2.quotes.q7',
  'v2.quotes.q8',
  'v2.quotes.q9',
  'v2.quotes.q10',
  'v2.quotes.q11',
  'v2.quotes.q12',
  'v2.quotes.q13',
  'v2.quotes.q14',
  'v2.quotes.q15',
  'v2.quotes.q16',
  'v2.quotes.q17',
  'v2.quotes.q18',
  'v2.quotes.q19',
  'v2.quotes.q20',
  'v2.quotes.q21',
  'v2.quotes.q22',
  'v2.quotes.q23',
  'v2.quotes.q24',
  'v2.quotes.q25',
  'v2.quotes.q26',
  'v2.quotes.q27',
  'v2.quotes.q28',
  'v2.quotes.q29',
  'v2.quotes.q30',
  'v2.quotes.q31',
  'v2.quotes.q32',
] as const;
export const QUOTE_COUNT = QUOTE_KEYS.length;
/** How many this device remembers, so that none comes back soon. */
const QUOTES_SEEN = 24;
/** Who said a line, when it was not the team. */
const QUOTE_BY: Partial<Record<(typeof QUOTE_KEYS)[number], string>> = {};

let quoteNow = 0;

/** The number of this visit's line, from 1: chosen once for each page load. */
export function quoteOfVisit(): number {
  if (quoteNow) return quoteNow;
  const kept: unknown = dev().quoteSeen;
  const isQuote = (n: unknown): n is number =>
    Number.isInteger(n) && Number(n) >= 1 && Number(n) <= QUOTE_COUNT;
  const seen = Array.isArray(kept) ? kept.filter(isQuote) : [];
  const left = QUOTE_KEYS.map((_, i) => i + 1).filter((n) => !seen.includes(n));
  quoteNow = left[Math.floor(Math.random() * left.length)] ?? 1;
  setDev({ quoteSeen: [...seen, quoteNow].slice(-QUOTES_SEEN) });
  return quoteNow;
}

export function harbourCornerHTML(): Markup {
  const key = QUOTE_KEYS[quoteOfVisit() - 1] ?? QUOTE_KEYS[0];
  const told = harbourOn() && !rewardsHidden();
  const lines = told
    ? [seasonLine(), momentumOn() ? momentumLine() : NONE, esc(ghostLineText()), esc(discoveryLine())].filter(
        Boolean,
      )
    : [];
  // The lines are said elsewhere on Now; here they are for the eye, where there is room beside the picture.
  return html`<aside class="corner" aria-label="${esc(t('v2.quotes.label'))}"><figure><blockquote>${esc(t('v2.quotes.wrap', { q: t(key) }))}</blockquote><figcaption>${esc(t('v2.quotes.by', { name: QUOTE_BY[key] ?? t('v2.quotes.team') }))}</figcaption></figure>${
    lines.length > 0 &&
    html`<div aria-hidden="true"><h2 class="section-h">${esc(t('v2.progressScreen.harbour'))}</h2>${lines.map((line) => html`<p>${line}</p>`)}</div>`
  }</aside>`;
}
