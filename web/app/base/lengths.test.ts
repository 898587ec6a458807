/*
 * Runs the same five phrases through each language's real catalogue and compares them with what is
 * written out here.
 */
import { expect, test, vi } from 'vitest';
import { LANGUAGES, read, register, t } from '../../lib/i18n/texts.ts';
import { EN } from '../../locales/en/catalogue.ts';
import { fmtHm, hoursText, minutesText } from './lengths.ts';
import { nameList, plural } from './words.ts';

/**
 * Each row follows the order of `said` below: 285 minutes is 4 × 60 + 45, then half hours, bare
 * minutes, counted days and a list.
 */
const own: Record<string, readonly string[]> = {
  en: ['4h 45m', '2.5h', '90m', '1 day, 2 days, 5 days, 22 days', 'a, b and c'],
  de: ['4 h 45 min', '2,5 h', '90 min', '1 Tag, 2 Tage, 5 Tage, 22 Tage', 'a, b und c'],
  fr: ['4 h 45', '2,5 h', '90 min', '1 jour, 2 jours, 5 jours, 22 jours', 'a, b et c'],
  es: ['4 h 45 min', '2,5 h', '90 min', '1 día, 2 días, 5 días, 22 días', 'a, b y c'],
  it: ['4 h 45 min', '2,5 h', '90 min', '1 giorno, 2 giorni, 5 giorni, 22 giorni', 'a, b e c'],
  nl: ['4 u 45 min', '2,5 u', '90 min', '1 dag, 2 dagen, 5 dagen, 22 dagen', 'a, b en c'],
  pl: ['4 h 45 min', '2,5 h', '90 min', '1 dzień, 2 dni, 5 dni, 22 dni', 'a, b i c'],
};

test.each(LANGUAGES)('$name has its own lengths, counts and lists', async ({ code, locale }) => {
  register(code, code === 'en' ? EN : (await import(`../../locales/${code}.json`)).default);
  read(code, locale);
  vi.stubGlobal('I18N', { t, getLocale: () => locale });
  // Polish puts 1, 2 and 5 into three plural classes, and 22 back with 2.
  const days = [1, 2, 5, 22].map((n) => plural('v2.insights.daysN', n)).join(', ');
  const said = [fmtHm(285), hoursText(2.5), minutesText(90), days, nameList(['a', 'b', 'c'])];
  // No-break spaces become ordinary ones, so the expected texts can be typed plainly.
  expect(said.map((text) => text.replace(/\u00a0/g, ' '))).toEqual(own[code]);
});
