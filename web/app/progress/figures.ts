// Amounts as the Progress screens write them, in the reader's numbers and units.
import { weekdayOf } from '../base/days.ts';
import { fmtHm, hoursText as hoursOnly } from '../base/lengths.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { t, uiLocale, weekdayName } from '../base/words.ts';
import type { Day } from '../core/plain.ts';

const formats = new Map<string, Intl.NumberFormat>();

/** Made once for each locale: a repaint asks for many. */
function format(name: string, options: Intl.NumberFormatOptions, locale = uiLocale()): Intl.NumberFormat {
  const key = `${locale} ${name}`;
  const known = formats.get(key) ?? new Intl.NumberFormat(locale, options);
  formats.set(key, known);
  return known;
}

/** "0.3h", "2.5h", and "12h" from ten hours on. */
export function minutesInHours(minutes: number): string {
  const hours = minutes / 60;
  return hoursOnly(hours < 10 ? hours : Math.round(hours));
}

/** The same for a large figure: always with one decimal, and the unit small beside it. */
export function hoursFigure(minutes: number): Markup {
  const one = { minimumFractionDigits: 1, maximumFractionDigits: 1 };
  return html`${esc(format('figure', one).format(minutes / 60))}<small>${esc(t('v2.length.h', { h: '' }))}</small>`;
}

/** "1.5", and "2" for a whole number. */
export function roughly(n: number): string {
  try {
    return format('rough', { maximumFractionDigits: 1 }).format(n);
  } catch {
    return String(Math.round(n * 10) / 10);
  }
}

/** "+50%" */
export function riseText(share: number): string {
  try {
    return format('rise', {
      style: 'percent',
      signDisplay: 'exceptZero',
      maximumFractionDigits: 0,
    }).format(share);
  } catch {
    return `+${Math.round(share * 100)}%`;
  }
}

/** What one figure counts, and the figure. `quiet`: it stands beside the others for comparison. */
export type Figure = [value: Markup, label: string, quiet?: boolean];

export const figuresHTML = (figures: readonly Figure[]): Markup =>
  html`<dl class="figs">${figures.map(
    ([value, label, quiet]) =>
      html`<div${quiet && (' class="is-quiet"' as Markup)}><dt>${esc(label)}</dt><dd>${value}</dd></div>`,
  )}</dl>`;

/** A statement, and under it what it rests on. */
export const statementHTML = (said: string, basis: string): Markup =>
  html`<li><b>${esc(said)}</b><span class="fnote">${esc(basis)}</span></li>`;

/** Days and what each came to, for whoever doesn't see the bars. */
export const daysSaid = (days: readonly (readonly [Day, number])[]): string =>
  days.map(([day, mins]) => `${weekdayName(weekdayOf(day), 'long')} ${fmtHm(mins)}`).join(', ');
