import { expect, test } from 'vitest';
import type { Copy } from './draw.ts';
import { priceAnswer, priceLine, priceSection } from './prices.ts';

const copy = (prices: Copy['prices'], locale = 'en-GB'): Copy => ({
  lang: 'en',
  site: 'tolvek.example',
  locale,
  prices,
  say: (english) => english,
  to: (address) => address,
  facts: new Set(),
});

test('money is spoken of only where prices are set, and as the language writes them', () => {
  expect(`${priceLine(copy(null))}${priceSection(copy(null))}`).toBe('');
  expect(priceAnswer(copy(null))).not.toContain('month');
  const prices = { month: 4.99, year: 40 };
  expect(priceLine(copy(prices))).toContain('After that €4.99 a month or €40 a year.');
  expect(priceAnswer(copy(prices, 'de-DE'))).toContain('4,99\u00a0€ a month');
  expect(priceSection(copy(prices)).match(/<li/g)).toHaveLength(3);
});
