/*
 * Checks how texts written with the shipped name, domain and operator come out after the brand
 * record has been changed. The record is one mutable object shared by the whole module, so a test
 * first configures it, then reads the result through text, legal or params, and a hook puts the
 * shipped values back before the next test. The name cases come in two tables, one of mentions
 * that must change and one of lookalikes that must stay. Both matter when a pattern is edited,
 * since loosening it for the first table easily breaks the second.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { brand } from './brand.ts';

/**
 * Taken before any test configures the record. get copies the record and its address, so the later
 * changes, which are assigned into the live object, do not reach this copy.
 */
const shipped = brand.get();
afterEach(() => {
  // The copy names each field, empty ones included, so a legal form or site set by a test is
  // overwritten with '' again. Passing only some fields would leave the others as the test set
  // them, because configure merges.
  brand.configure(shipped);
});

const SAMPLES = [
  'Tolvek keeps your week.',
  'See tolvek.example, https://tolvek.example/about or write to help@tolvek.example.',
  'Example Operator, 1 Example Street, 00000 Example City',
];

// With equal source and current values the replacements are skipped, so even the samples that
// contain the name and the domain return unchanged. A value that is not a string, such as 7, is
// handed straight back.
it('leaves every text as it is while nothing was configured', () => {
  for (const s of SAMPLES) expect([brand.text(s), brand.legal(s)]).toEqual([s, s]);
  expect(brand.text(7)).toBe(7);
});

describe('another name', () => {
  beforeEach(() => {
    // The characters $& stand for the whole match in a replacement string. Were the name passed to
    // replace as a string, 'Tolvek' would become 'HarTolvekbour'; the callback in text puts it in
    // literally.
    brand.configure({ name: 'Har$&bour' });
  });
  it.each([
    ['Tolvek', 'Har$&bour'],
    ['Open Tolvek. Tolvek waits.', 'Open Har$&bour. Har$&bour waits.'],
    ['w Tolveku, Tolvek-Konto', 'w Har$&bouru, Har$&bour-Konto'],
    ['<b>Tolvek</b>', '<b>Har$&bour</b>'],
    ['\\u003eTolvek and \\nTolvek', '\\u003eHar$&bour and \\nHar$&bour'],
    ['Tolvek Focused', 'Har$&bour Focused'],
  ])('%s', (text, expected) => {
    expect(brand.text(text)).toBe(expected);
  });
  // The two lowercase rows never reach the pattern, as the search is case-sensitive. The others
  // fail on a neighbour: a letter or one of . / @ : # in front, a capital behind, a dot followed
  // by a lowercase letter, or the whole word Focus or Unfocus.
  it.each([
    'tolvek.v1',
    'tolvek://focus',
    'TolvekFocus',
    'MyTolvek',
    'x.Tolvek',
    '/Tolvek',
    '@Tolvek',
    ':Tolvek',
    '#Tolvek',
    'Tolvek.app',
    'Tolvek Focus',
    'the shortcut Tolvek Unfocus.',
  ])('%s stays', (text) => {
    expect(brand.text(text)).toBe(text);
  });
});

it('moves pages and mail to another domain, and no host below the old one', () => {
  brand.configure({ domain: 'harbour.example' });
  // No site was set, so the bare mention falls back to the new domain as well. The two addresses
  // are left over by the bare-word pattern and changed by the looser one that runs after it.
  expect(brand.text(SAMPLES[1])).toBe(
    'See harbour.example, https://harbour.example/about or write to help@harbour.example.',
  );
  // A dot in front and a hyphen behind each rule out a match, so a subdomain and a longer host
  // that begins alike both keep their text.
  const assets = 'https://assets.tolvek.example/audio and tolvek.example-old';
  expect(brand.text(assets)).toBe(assets);
});

it('writes only bare mentions in the site’s own form', () => {
  brand.configure({ site: 'the harbour' });
  // The domain itself is unchanged here, so the address step is skipped and only the word after
  // 'See' is replaced. A phrase with a space would make a broken link anywhere else.
  expect(brand.text(SAMPLES[1])).toBe(
    'See the harbour, https://tolvek.example/about or write to help@tolvek.example.',
  );
});

it('adds a legal form once, and rewrites the controller only where it is asked to', () => {
  // The address is merged field by field: giving only the city keeps the shipped street and
  // postcode.
  brand.configure({ legalForm: 'e.V.', address: { city: 'Bremen' } });
  expect(brand.legal('Example Operator, 00000 Example City')).toBe('Example Operator e.V., 00000 Bremen');
  // legal first cuts the full name back to 'Example Operator' and then adds the form, which is why
  // the result does not read 'e.V. e.V.'.
  expect(brand.legal('Example Operator e.V.')).toBe('Example Operator e.V.');
  expect(brand.text('Example Operator')).toBe('Example Operator');
  expect(brand.params()).toMatchObject({ address: '1 Example Street, 00000 Bremen', site: 'tolvek.example' });
  // This adds to the configuration above, so Bremen is still set. Empty parts are dropped before
  // joining, and no comma is left in front of the town.
  brand.configure({ address: { street: '' } });
  expect(brand.params().address).toBe('00000 Bremen');
});

// Three of the entries are prefixes, but site.footer.location must match to its end, so one more
// letter makes it an ordinary key. A missing key is read as empty text and is not legal.
it.each([
  ['site.impressum.name', true],
  ['v2.legal.x', true],
  ['site.footer.location', true],
  ['site.footer.locations', false],
  ['site.privacy.head.title', false],
  [undefined, false],
])('%s is a legal key: %s', (key, legal) => {
  expect(brand.isLegalKey(key)).toBe(legal);
});
