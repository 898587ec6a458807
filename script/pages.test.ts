import { join } from 'node:path';
import { expect, test } from 'vitest';
import { inline, pageMarkup, standing } from './page-text.ts';
import { publicPages } from './pages.ts';

const web = join(import.meta.dirname, '../web');
const plain = { say: (text: string) => text, to: (address: string) => address };

test('a page says what is there, and its text is never markup', () => {
  const facts = new Set(['chat']);
  expect(standing('{chat} a\n{!chat} b\n{desktop} c\n{chat} {!desktop} d\n{{part}}', facts)).toBe(
    'a\nd\n{{part}}',
  );
  expect(inline('<b> **x** [a "b"](/c?d=1&e)', plain)).toBe(
    '&lt;b&gt; <strong>x</strong> <a href="/c?d=1&amp;e">a &quot;b&quot;</a>',
  );
  const drawn = { ...plain, facts, parts: { part: () => '<hr>' } };
  expect(pageMarkup('## A {#a}\n\n- b\n- c\n\n{{part}}', drawn)).toBe(
    '<section id="a">\n<h2>A</h2>\n<ul>\n<li>b</li>\n<li>c</li>\n</ul>\n<hr>\n</section>',
  );
  expect(() => pageMarkup('{{lost}}', drawn)).toThrow('lost');
});

/** One that shows nothing, for as long as it takes. */
const shots = join(import.meta.dirname, '../test/films');
const { templates, files } = publicPages(web, undefined, shots);

test('every link of every page leads somewhere on this site, fragments too', () => {
  const lost: string[] = [];
  // They stand beside the pages.
  const others = new Set(['', 'login', 'app', 'demo']);
  for (const [file, page] of templates) {
    const ids = [...page.matchAll(/ id="([^"]+)"/g)].map(([, id]) => id);
    if (new Set(ids).size < ids.length) lost.push(`${file} has an id twice`);
    for (const [, address = ''] of page.matchAll(/<a [^>]*href="([^"]+)"/g)) {
      if (/^(?:mailto:|https:\/\/)|\.(?:exe|dmg|AppImage|deb|apk|mp4)$/.test(address)) continue;
      const [path = '', fragment] = address.split('#');
      const name = path.replace(/^\//, '');
      const to = path ? templates.get(`${name.replace(/\/$/, '/index')}.html`) : page;
      if (!to && !others.has(name.replace(/^[a-z]{2}\/(?=login$)/, '')))
        lost.push(`${file} leads to ${address}`);
      if (to && fragment && !to.includes(` id="${fragment}"`)) lost.push(`${file} leads to ${address}`);
    }
  }
  expect(lost).toEqual([]);
});

test('whoever runs this Tolvek is named alike in every language, so that their own name can take its place', () => {
  const who = /<section id="who">\n<h2>[^<]*<\/h2>\n<p>(([^<,]+),[^<]+)</.exec(
    templates.get('privacy.html') ?? '',
  );
  const [, address = '-', name = '-'] = who ?? [];
  const copies = [...templates].filter(([file]) => /\/(?:privacy|terms)\.html$/.test(file));
  expect(copies).toHaveLength(12);
  const without = copies.filter(
    ([file, page]) => !page.includes(file.endsWith('terms.html') ? name : address),
  );
  expect(without.map(([file]) => file)).toEqual([]);
});

test('a page has a copy once all of its texts are there, and a changed sentence takes it away', () => {
  const all: Record<string, string> = {};
  const wanted = new Proxy(all, {
    getOwnPropertyDescriptor: (_, key) => ({ configurable: true, enumerable: true, value: key }),
    get: (_, key) => {
      all[String(key)] ??= `«${String(key)}»`;
      return all[String(key)];
    },
  });
  publicPages(web, { fr: wanted });
  const { templates: copied, languages } = publicPages(web, { fr: all });
  const copy = copied.get('fr/articles.html') ?? '';
  expect(copy).toContain('<html lang="fr"');
  expect(copy).toContain('href="/fr/about"');
  expect(copy).toContain('/site/words-fr.js');
  expect(copied.get('articles.html')).toMatch(
    /hreflang="fr" href="https:\/\/[^/]+\/fr\/articles" data-ask="«Read this page/,
  );
  expect([...languages]).toEqual(['en', 'fr']);

  const lead = 'Ten questions that people ask';
  const one = Object.keys(all).find((text) => text.startsWith(lead)) as string;
  const { [one]: _, ...fewer } = all;
  const less = publicPages(web, { fr: fewer }).templates;
  expect([less.has('fr/answers.html'), less.has('fr/about.html')]).toEqual([false, true]);
  expect(less.get('fr/about.html')).toContain('href="/answers"');
});

test('both summaries and the sitemap come from the same pages', () => {
  expect(files.get('llms.txt')).toContain('/too-much-to-do): ');
  expect(files.get('llms-full.txt')).toContain('One next step');
  expect(files.get('sitemap.xml')).toContain('/too-much-to-do</loc>');
});

test('a film stands above its steps and says what they say, in each language; without one the steps stand alone', () => {
  const page = templates.get('setup.html') ?? '';
  expect(page).toMatch(/<h2>A first look around<\/h2>\n<figure class="film"><video [^>]*id="v-guide"/);
  expect(page).toMatch(/<h3 id="guide-goals">Goals<\/h3><a [^>]*data-t="7.4" data-end="20"[^>]*>.*0:07<\/a>/);
  expect(page).toContain('"startOffset":7,"endOffset":20');
  expect(files.get('videos/tolvek-feature-guide.subtitles-de.vtt')).toContain(
    '00:00:07.400 --> 00:00:11.950\nDrücke auf das Plus und wähle „Ein Ziel“.',
  );
  const bare = publicPages(web, {}, web);
  expect(bare.templates.get('setup.html')).not.toMatch(/<video|class="chap"|VideoObject/);
  expect(bare.templates.get('setup.html')).toContain('id="guide-goals"');
  expect([...bare.files.keys()].filter((path) => path.startsWith('videos/'))).toEqual([]);
});
