/*
 * Checks the public pages as they are built from the real web folder, and tries the small text
 * functions on short strings. One build at load gives `templates`, `files` and `lacks`, which most
 * tests only read, so a page that fails to build stops them all before the first one runs. The
 * test about copies builds again with translations of its own. The last two compare the film
 * records with the pages that show them.
 */
import { statSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { FILMS, type Film, films, stepsOf } from './film-files.ts';
import { inline, pageMarkup, standing } from './page-text.ts';
import { publicPages } from './pages.ts';

const web = join(import.meta.dirname, '../web');
const plain = { say: (text: string) => text, to: (address: string) => address };

test('a page says what is there, and its text is never markup', () => {
  const facts = new Set(['chat']);
  // Conditions in a row must all hold: `d` stays because `chat` is in the set and `desktop` isn't.
  // `{{part}}` passes untouched, since a condition has a single brace.
  expect(standing('{chat} a\n{!chat} b\n{desktop} c\n{chat} {!desktop} d\n{{part}}', facts)).toBe(
    'a\nd\n{{part}}',
  );
  // Escaping comes before links are recognised, so the address carries `&amp;` as well.
  expect(inline('<b> **x** [a "b"](/c?d=1&e)', plain)).toBe(
    '&lt;b&gt; <strong>x</strong> <a href="/c?d=1&amp;e">a &quot;b&quot;</a>',
  );
  const drawn = { ...plain, facts, parts: { part: () => '<hr>' } };
  expect(pageMarkup('## A {#a}\n\n- b\n- c\n\n{{part}}', drawn)).toBe(
    '<section id="a">\n<h2>A</h2>\n<ul>\n<li>b</li>\n<li>c</li>\n</ul>\n<hr>\n</section>',
  );
  expect(() => pageMarkup('{{lost}}', drawn)).toThrow('lost');
});

const { templates, files, lacks } = publicPages(web);

test('every link of every page leads somewhere on this site, fragments too', () => {
  const lost: string[] = [];
  // They stand beside the pages.
  const others = new Set(['', 'login', 'app', 'demo']);
  for (const [file, page] of templates) {
    const ids = [...page.matchAll(/ id="([^"]+)"/g)].map(([, id]) => id);
    if (new Set(ids).size < ids.length) lost.push(`${file} has an id twice`);
    for (const [, address = ''] of page.matchAll(/<a [^>]*href="([^"]+)"/g)) {
      // Links that leave the site and large files have no template to be looked up in.
      if (/^(?:mailto:|https:\/\/)|\.(?:exe|dmg|AppImage|deb|apk|mp4)$/.test(address)) continue;
      const [path = '', fragment] = address.split('#');
      const name = path.replace(/^\//, '');
      // A bare fragment points into the page itself. `/fr/` becomes `fr/index.html`, `/fr/about`
      // becomes `fr/about.html`.
      const to = path ? templates.get(`${name.replace(/\/$/, '/index')}.html`) : page;
      // One sign-in page serves all languages, so the prefix of `fr/login` is dropped before the
      // lookup.
      if (!to && !others.has(name.replace(/^[a-z]{2}\/(?=login$)/, '')))
        lost.push(`${file} leads to ${address}`);
      if (to && fragment && !to.includes(` id="${fragment}"`)) lost.push(`${file} leads to ${address}`);
    }
  }
  expect(lost).toEqual([]);
});

test('whoever runs this Tolvek is named alike in every language, so that their own name can take its place', () => {
  // The outer group takes name and address up to the next tag, the inner one only the name before
  // the first comma.
  const who = /<section id="who">\n<h2>[^<]*<\/h2>\n<p>(([^<,]+),[^<]+)</.exec(
    templates.get('privacy.html') ?? '',
  );
  const [, address = '-', name = '-'] = who ?? [];
  const copies = [...templates].filter(([file]) => /\/(?:privacy|terms)\.html$/.test(file));
  // The slash in the pattern leaves out the English pages: two pages in six further languages make
  // 12. Another language changes this number.
  expect(copies).toHaveLength(12);
  const without = copies.filter(
    ([file, page]) => !page.includes(file.endsWith('terms.html') ? name : address),
  );
  expect(without.map(([file]) => file)).toEqual([]);
});

test('a page has a copy once all of its texts are there, and a changed sentence takes it away', () => {
  const all: Record<string, string> = {};
  // Answers every text and writes down what was asked for. `say` asks `Object.hasOwn` before it
  // reads, so without the descriptor every text would count as lacking; it has to be configurable
  // because the target doesn't hold the key yet.
  const wanted = new Proxy(all, {
    getOwnPropertyDescriptor: (_, key) => ({ configurable: true, enumerable: true, value: key }),
    get: (_, key) => {
      all[String(key)] ??= `«${String(key)}»`;
      return all[String(key)];
    },
  });
  // This run only fills `all`; the next one builds from the plain record.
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
  // One lacking text takes away only the page that uses it. The French `about` stays, and its link
  // falls back to the English address.
  const less = publicPages(web, { fr: fewer }).templates;
  expect([less.has('fr/answers.html'), less.has('fr/about.html')]).toEqual([false, true]);
  expect(less.get('fr/about.html')).toContain('href="/answers"');
});

test('every page stands in every language: one text that a language lacks takes the page away from it', () => {
  // Lines whose condition doesn't hold here count too, because `lacks` is gathered from every
  // line.
  expect([...lacks].flatMap(([lang, texts]) => [...texts].map((text) => `${lang}: ${text}`))).toEqual([]);
});

test('both summaries and the sitemap come from the same pages', () => {
  expect(files.get('llms.txt')).toContain('/too-much-to-do): ');
  expect(files.get('llms-full.txt')).toContain('One next step');
  expect(files.get('sitemap.xml')).toContain('/too-much-to-do</loc>');
});

test('a film stands above its steps and says what they say, in each language', () => {
  const page = templates.get('setup.html') ?? '';
  const { chapters } = films().find(({ id }) => id === 'guide') as Film;
  const { start, end, lines } = chapters.find(({ id }) => id === 'guide-goals') as Film['chapters'][number];
  expect(page).toMatch(/<h2>A first look around<\/h2>\n<figure class="film"><video [^>]*id="v-guide"/);
  expect(page).toMatch(
    new RegExp(
      `<h3 id="guide-goals">Goals</h3><a [^>]*data-t="${start}" data-end="${end}"[^>]*>.*\\d:\\d\\d</a>`,
    ),
  );
  // Whole seconds, rounded outwards so that the clip keeps its edges: 12.4 to 18.2 becomes 12 to
  // 19.
  expect(page).toContain(`"startOffset":${Math.floor(start)},"endOffset":${Math.ceil(end)}`);
  const said = files.get('videos/tolvek-feature-guide.subtitles-de.vtt') ?? '';
  // Seconds become the time of day that a subtitle file writes: 75.5 gives `00:01:15.500`.
  const at = new Date(Math.round((lines[0]?.[0] ?? 0) * 1000)).toISOString().slice(11, 23);
  expect(said).toMatch(new RegExp(`${at} --> .*\\nDrücke auf das Plus und wähle „Ein Ziel“`));
});

test.each(films())(
  'the film "$title" shows what the page says, and is small',
  ({ id, name, title, chapters }) => {
    const page = stepsOf(id);
    const film = chapters.map(({ title, lines }) => [title, ...lines.map(([, said]) => said)].join());
    // Steps are compared by position, so a changed order counts as well, and a step beyond the
    // film's last chapter meets `undefined`.
    const changed = page.steps.filter(({ title, lines }, i) => [title, ...lines].join() !== film[i]);
    const told = `Its film shows something else. Film it again with "npm run films ${id}"; where only a word was corrected, correct it in films/${name}.json, too`;
    expect(
      changed.map((step) => step.title),
      told,
    ).toEqual([]);
    // A chapter left over at the film's end would pass the comparison above; the count catches it.
    expect([film.length, title], told).toEqual([page.steps.length, page.title]);
    expect(statSync(join(FILMS, `${name}.mp4`)).size).toBeLessThanOrEqual(4_000_000);
  },
);
