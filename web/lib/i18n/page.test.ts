// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { applyTranslations, copyHref } from './page.ts';
import { read, register } from './texts.ts';

const address = (path: string) =>
  (globalThis as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(
    `https://tolvek.example${path}`,
  );

// The language and the catalogues live in the texts module and outlast a test, so each one starts
// again from English. The head is emptied because alternate links left there would count as
// copies.
beforeEach(() => {
  address('/app');
  document.head.innerHTML = '';
  read('en', 'en-GB');
  register('en', {
    sync: 'Syncing',
    since: 'Since {day}, {who}',
    link: '<a href="/extension.html?a=1">x</a>',
  });
  // Only German has 'own', which makes the page's markup the sole source of its English.
  register('de', {
    sync: 'Abgleich',
    own: 'Nur deutsch',
    since: 'Seit {day}, {who}',
    link: '<a href="/extension.html?a=1">x</a> <a href="/login.html">y</a> <a href="/a/b.html">z</a>',
  });
});

it('repaints texts and attributes, and puts the page’s own English back', () => {
  // Of the four attribute pairs two are painted: 'alt:a:b' has a part too many and 'src' has no
  // key. The spaces around 'title:sync' are trimmed.
  document.body.innerHTML = `<p data-i18n="own">From the page</p>
    <i data-i18n-attr="aria-label:sync; title:sync;alt:a:b;src" aria-label="Old"></i>`;
  const shown = () => [
    document.querySelector('p')?.textContent,
    document.querySelector('i')?.getAttribute('title'),
    document.querySelector('i')?.getAttribute('aria-label'),
    document.documentElement.lang,
  ];
  applyTranslations();
  // 'Old' gives way at once because the English catalogue has 'sync', while the paragraph keeps
  // its own text.
  expect(shown()).toEqual(['From the page', 'Syncing', 'Syncing', 'en']);
  read('de', 'de-DE');
  applyTranslations();
  expect(shown()).toEqual(['Nur deutsch', 'Abgleich', 'Abgleich', 'de']);
  // The German pass saved the paragraph's English before painting over it, and this pass puts it
  // back.
  read('en', 'en-GB');
  applyTranslations();
  expect(shown()).toEqual(['From the page', 'Syncing', 'Syncing', 'en']);
});

it('writes days out in the reader’s locale and lives with broken values', () => {
  // A valid day replaces the plain value 1, while 'soon' is no date and leaves 'Ada' standing. In
  // the second paragraph the broken JSON counts as empty, so {day} stays unfilled.
  document.body.innerHTML = `
    <p data-i18n="since" data-i18n-dates='{"day":"2026-10-04","who":"soon"}' data-i18n-params='{"who":"Ada","day":1}'></p>
    <p data-i18n="since" data-i18n-dates='{' data-i18n-params='{"who":"Ada"}'></p>`;
  read('de', 'de-DE');
  applyTranslations();
  expect([...document.querySelectorAll('p')].map((p) => p.textContent)).toEqual([
    'Seit 4. Oktober 2026, Ada',
    'Seit {day}, Ada',
  ]);
});

it('points links at copies in the page’s language, where there are copies', () => {
  const paint = () => {
    document.body.innerHTML = '<p data-i18n="link" data-i18n-html></p>';
    applyTranslations();
    return [...document.querySelectorAll('a')].map((a) => a.getAttribute('href'));
  };
  read('de', 'de-DE');
  // Without alternate links in the head the markup passes through unchanged.
  expect(paint()).toEqual(['/extension.html?a=1', '/login.html', '/a/b.html']);
  document.head.innerHTML = '<link rel="alternate" hreflang="de" href="/de/about">';
  address('/de/about');
  // The prefix comes from the address. Login is listed as not copied, and '/a/b.html' has a second
  // slash, which the link pattern does not match.
  expect(paint()).toEqual(['/de/extension?a=1', '/login.html', '/a/b.html']);
});

it('finds the copies of a page wherever the site is served from, and no other site', () => {
  document.head.innerHTML = `<link rel="canonical" href="https://tolvek.com/about">
    <link rel="alternate" hreflang="de" href="https://tolvek.com/de/about">
    <link rel="alternate" hreflang="fr" href="https://elsewhere.example/fr/about">
    <link rel="alternate" hreflang="x-default" href="https://tolvek.com/about">`;
  address('/about#top');
  // French points to another origin, English falls back to x-default, which is this very page, and
  // Italian has no link. The hash goes along to the German copy.
  expect(['de', 'fr', 'en', 'it'].map(copyHref)).toEqual(['/de/about#top', undefined, undefined, undefined]);
});
