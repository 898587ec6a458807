/*
 * Holds the rules for catalogue texts in place with small invented catalogues: which markup may
 * stand, how faults are gathered and named, which words a script is given, and what a translation
 * must share with English. The tables feed single texts to the two checks, while the tests between
 * them run whole catalogues through the functions that walk them.
 */
import { expect, test } from 'vitest';
import { catalogueFaults, textFault, unlike, wordsFor } from './catalogue.ts';

test.each([
  'Plain words, 3 < 4 and a > b & so on',
  'A <b>bold</b> word<br>and <a href="/privacy">a page</a>',
  '<a href="https://example.org/x?a=1&amp;b=2" target="_blank" rel="noopener">Out</a>',
  "<a class='x' href='mailto:help@example.org'>Mail</a>",
])('may stand: %s', (text) => expect(textFault(text)).toBeUndefined());

// The slash in `<b/onclick` parts name from attribute as a blank would, and the last text has no
// closing bracket: both must still be read as tags.
test.each([
  '<script>alert(1)</script>',
  '<img src=x onerror=alert(1)>',
  '<b onclick="go()">x</b>',
  '<b/onclick=go()>x</b>',
  '<a href="javascript:go()">x</a>',
  '<a href="//elsewhere.example">x</a>',
  '<a href="/\\elsewhere.example">x</a>',
  '<a href="\thttps://x">x</a>',
  '<A HREF=data:text/html,x>x</A>',
  '<span style="position:fixed">x</span>',
  '<!-- hidden -->',
  '<svg><use href="/x"/></svg>',
  'An unfinished <img src=x onerror=go()',
])('may not stand: %s', (text) => expect(textFault(text)).toBeDefined());

test('finds the text in every catalogue and names it', () => {
  const english = 'I18N.register("en", { nav: { now: "<i>Now</i>", plan: "<u>Plan</u>" } })';
  // 29 times five characters is 145, the most a first sentence may have, so "lang." takes it to
  // 150. The short second sentence does not count.
  const answer = { a: `${'Sehr '.repeat(29)}lang. Kurz.` };
  const german = { guide: { qa: { seasons: answer } }, v2: { site: { intro: '<iframe></iframe>' } } };
  // English comes last because it joins the map after the others.
  expect(
    catalogueFaults(english, new Map([['de.json', german]])).map((line) => line.split(' holds')[0]),
  ).toEqual(['de.json: guide.qa.seasons.a', 'de.json: v2.site.intro', 'en: nav.plan']);
});

test('a script gets the words that it can ask for, and no others', () => {
  const words = {
    nav: { now: 'Now', plan: 'Plan' },
    v2: { calm: { on: 'Calm', end: 'End' }, tide: { sub: { one: '1 day', other: 'Days' }, top: 'Tide' } },
  };
  // Joined, this reads as a template beginning with `nav.`, which brings both nav texts. Naming
  // `v2.tide.sub` brings its forms, as their parent key is asked for.
  const code = 't(`nav.$' + '{tab}`); t("v2.calm.on"); plural("v2.tide.sub", 2)';
  expect(wordsFor(code, words)).toEqual({
    nav: words.nav,
    v2: { calm: { on: 'Calm' }, tide: { sub: words.v2.tide.sub } },
  });
});

const DAYS = {
  one: '{count} day',
  two: '{count} days',
  few: '{count} days',
  many: '{count} days',
  other: '{count} days',
};

// A counted form may leave out the figure, as "dzień" does, but may not bring a placeholder that
// English lacks. A plain text must match exactly.
test.each([
  ['de', 'Add to {name}', 'Zu {name} hinzufügen', undefined],
  ['de', 'Add to {name}', 'Zu {nahme} hinzufügen', '"{nahme}" where English has "{name}"'],
  ['fr', 'A <b>bold</b> word', 'Un mot gras', '"" where English has "</b <b"'],
  ['de', 'Days', { one: 'Tag', other: 'Tage' }, 'another form than in English'],
  ['pl', DAYS, { one: 'dzień', few: '{count} dni', many: '{count} dni', other: '{count} dnia' }, undefined],
  ['pl', DAYS, { one: '{count} dzień', few: '{count} dni', other: '{count} dnia' }, 'no form for many'],
  ['de', DAYS, { one: 'ein Tag', other: '{days} Tage' }, '"{days}", which English lacks'],
])('a %s text has what the English one has: %o', (lang, english, text, fault) => {
  expect(unlike(lang, english, text)).toBe(fault);
});
