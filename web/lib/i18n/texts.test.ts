/*
 * Checks lookup, filling and branding against a small English catalogue and a sparser Polish one.
 * Catalogues, prepared texts and past warnings live in the texts module and carry over between
 * tests; only the language and the brand are set back before each. The first test needs German to
 * be unregistered, which holds because the last one registers it.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import '../brand.ts';
import * as texts from './texts.ts';

const { t, tHtml, tIn } = texts;

beforeAll(() => {
  texts.register('en', {
    hello: 'Hello {name}, welcome to Tolvek.',
    until: 'Until {day}.',
    bold: '<b>{name}</b> &amp; {site}',
    only: 'Only in English, in Tolvek',
    site: { hero: { 'cta-start': 'Start' }, impressum: { who: 'Example Operator' } },
    set: { one: '{count} hour', few: '{count} hours', other: '{count} hours' },
    odd: { number: 3 as never },
    brand: '{brand} {no-such} {missing}',
  });
  texts.register('pl', { hello: 'Cześć {name}!', empty: '', set: { one: '{count} godzina' } });
});
beforeEach(() => {
  texts.read('en', 'en-GB');
  globalThis.TOLVEK_BRAND?.configure({ name: 'Tolvek', legalForm: '' });
});

it('takes a text from the language, then from English, then makes a phrase of the key', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  texts.read('pl', 'pl-PL');
  expect(t('hello', { name: 'Ada' })).toBe('Cześć Ada!');
  expect(t('empty')).toBe('');
  expect(t('only')).toBe('Only in English, in Tolvek');
  // The Polish set has only "one", so this falls through to the English "{count} hours".
  expect(t('set.few', { count: 3 })).toBe('3 hours');
  expect(t('settings.deviceSetup.runSetup')).toBe('Run setup');
  expect(t('site.hero.log-in_now')).toBe('Log in now');
  // A group, a number, an inherited property and a path into a string are no texts, so the key
  // itself becomes the phrase.
  for (const record of ['set', 'odd.number', 'constructor.name', 'hello.length'])
    expect(t(record)).toBe(texts.humanise(record));
  expect([t(''), t(undefined as never)]).toEqual(['', '']);
  // This key was warned about above, and a key warns only once.
  const said = warn.mock.calls.length;
  t('settings.deviceSetup.runSetup');
  expect(warn).toHaveBeenCalledTimes(said);
  expect(warn).toHaveBeenCalledWith('i18n: no string for "settings.deviceSetup.runSetup"');
  expect(tIn('de', 'hello', { name: 'x' })).toBe('Hello x, welcome to Tolvek.');
  warn.mockRestore();
});

describe('placeholders', () => {
  it('are filled once, by the caller before the brand, or stay', () => {
    expect(t('hello', { name: '{brand}' })).toBe('Hello {brand}, welcome to Tolvek.');
    // A hyphen can't stand in a placeholder's name, so {no-such} is plain text; {missing} is a
    // placeholder without a value and is put back.
    expect(t('brand')).toBe('Tolvek {no-such} {missing}');
    expect(t('brand', { brand: 'mine', missing: 0 })).toBe('mine {no-such} 0');
  });
  it('don’t end a sentence twice', () => {
    expect(t('until', { day: '25. Jan.' })).toBe('Until 25. Jan.');
    expect(t('until', { day: 'Monday' })).toBe('Until Monday.');
  });
  it('are escaped where the text is markup', () => {
    // Filled-in values are escaped; the catalogue's own markup stays.
    expect(tHtml('bold', { name: '<img src=x>' })).toBe('<b>&lt;img src=x&gt;</b> &amp; tolvek.example');
  });
});

it('rewrites the brand in texts and never in what people wrote', () => {
  // This call keeps a text prepared with the old name, which the change of brand has to clear.
  expect(t('hello', { name: 'Ada' })).toContain('Tolvek');
  globalThis.TOLVEK_BRAND?.configure({ name: 'Harbour', legalForm: 'e.V.' });
  expect(t('hello', { name: 'the Tolvek launch' })).toBe('Hello the Tolvek launch, welcome to Harbour.');
  expect(t('site.impressum.who')).toBe('Example Operator e.V.');
});

it('keeps an earlier catalogue when none is given, and follows a new one', () => {
  texts.register('de', { hello: 'Hallo' });
  texts.register('de', undefined);
  expect(tIn('de', 'hello')).toBe('Hallo');
  texts.register('de', { hello: 'Moin' });
  expect(tIn('de', 'hello')).toBe('Moin');
});
