// What Tolvek costs, where a deployment has decided it. Without prices nothing here speaks of money but one answer.
import { esc, html, type Markup } from '../app/base/markup.ts';
import { type Copy, section, text } from './draw.ts';
import type { Word } from './words.ts';

export const formatEuro = (locale: string, amount: number): string =>
  amount.toLocaleString(locale, {
    style: 'currency',
    currency: 'EUR',
    minimumFractionDigits: Number.isInteger(amount) ? 0 : 2,
  });

/** A text with both prices in it. */
function priced(copy: Copy, word: Word): Markup {
  const { month = 0, year = 0 } = copy.prices ?? {};
  return text(copy, word)
    .replace('{month}', esc(formatEuro(copy.locale, month)))
    .replace('{year}', esc(formatEuro(copy.locale, year))) as Markup;
}

// The words are asked for also where they aren't drawn: a language has to know them before somebody decides on a price.
export function priceLine(copy: Copy): Markup {
  const line = priced(copy, 'priceLine');
  return copy.prices ? html`<p class="price-line">${line}</p>` : html``;
}

export function priceAnswer(copy: Copy): Markup {
  const answers = [text(copy, 'freeA'), priced(copy, 'priceAnswer')] as const;
  return answers[copy.prices ? 1 : 0];
}

export function priceSection(copy: Copy): Markup {
  const { month = 0, year = 0 } = copy.prices ?? {};
  const panel = (word: Word, amount: number) =>
    html`<li class="card"><h3>${text(copy, word)}</h3><b>${esc(formatEuro(copy.locale, amount))}</b></li>`;
  const panels = [panel('priceNow', 0), panel('priceMonth', month), panel('priceYear', year)];
  const drawn = section(
    copy,
    'price',
    ['priceOver', 'price', 'priceSub'],
    html`<ul class="prices">${panels}</ul>`,
  );
  return copy.prices ? drawn : html``;
}
