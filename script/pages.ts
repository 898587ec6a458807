// The public pages: each file of web/pages within the one frame, in every language that has all of its texts, and
// what is made from their list: the way through the site for search engines and for language models.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { runInNewContext } from 'node:vm';
import { buildSync } from 'esbuild';
import { frontPage } from '../web/landing/page.ts';
import { WORDS as FRONT } from '../web/landing/words.ts';
import type { BrandLibrary } from '../web/lib/globals.d.ts';
import { FOOTER, HEADER, MENU, PAGES, type Page, SHELVES } from '../web/pages/list.ts';
import { storyPage } from '../web/story/page.ts';
import { filmData, filmMarkup, filmRecords, filmTracks } from './film-files.ts';
import { headOf } from './page-head.ts';
import { partsOf } from './page-parts.ts';
import { summaries } from './page-summaries.ts';
import { type Drawn, escaped, everyLine, inline, type PageText, pageMarkup, readPage } from './page-text.ts';

/** What a deployment has filled in. */
export interface Given {
  brand: BrandLibrary;
  contact: string;
  /** Where the large files lie, and the script that counts views; empty for this site and for none. */
  assets: string;
  views: string;
  /** In euros, once the beta is over; null where nothing was decided. */
  prices: { month: number; year: number } | null;
  /** What can be named in braces before a line. */
  facts: ReadonlySet<string>;
}

/** Reads the page configuration and the brand record as a page would. */
export function given(web: string): Given {
  const page: Record<string, unknown> = {};
  page['window'] = page['self'] = page;
  for (const file of ['lib/config.ts', 'lib/brand.ts']) {
    const { outputFiles } = buildSync({
      entryPoints: [join(web, file)],
      bundle: true,
      write: false,
      format: 'iife',
    });
    runInNewContext(outputFiles[0]?.text ?? '', page);
  }
  const brand = page['TOLVEK_BRAND'] as BrandLibrary;
  const text = (name: string) => String(page[`TOLVEK_${name}`] ?? '');
  const [contact, assets, views] = [text('CONTACT'), text('ASSET_BASE'), text('VIEWS')];
  const is = (name: string) => !!page[`TOLVEK_${name}`];
  const flags = Object.entries(page['TOLVEK_FLAGS'] as Record<string, boolean>);
  const facts = new Set(flags.filter(([, on]) => on).map(([name]) => name));
  const downloads = { windows: 'EXE', mac: 'DMG', linux: 'LINUX', android: 'APK', extension: 'EXTENSION' };
  for (const [name, download] of Object.entries(downloads)) if (is(download)) facts.add(name);
  if (is('EXE') || is('DMG') || is('LINUX')) facts.add('desktop');
  if (is('TURNSTILE_KEY')) facts.add('turnstile');
  if (is('GA_ID')) facts.add('analytics');
  if (contact) facts.add('contact');
  if (/^Example /.test(brand.get().legalName)) facts.add('example');
  if (views) facts.add('views');
  const [month, year] = [Number(text('PRICE_MONTH')), Number(text('PRICE_YEAR'))];
  const prices = month > 0 && year > 0 ? { month, year } : null;
  return { brand, contact, assets, views, prices, facts };
}

/** A language's own name, and how its dates are written. */
const LANGUAGES: Record<string, [name: string, locale: string]> = {
  en: ['English', 'en-GB'],
  de: ['Deutsch', 'de-DE'],
  fr: ['Français', 'fr-FR'],
  es: ['Español', 'es-ES'],
  it: ['Italiano', 'it-IT'],
  nl: ['Nederlands', 'nl-NL'],
  pl: ['Polski', 'pl-PL'],
};

/** The programs themselves. */
const DOWNLOAD = /^\/tolvek[\w-]*\.(?:exe|dmg|AppImage|deb|apk|zip)$/;

/** On a slow phone the header would be painted in halves, and move. What follows it is the panel of the menu. */
const WHOLE_HEADER = '<link rel="expect" href="#menupanel" blocking="render">';

/** Asked in the language that is offered, so that no catalogue has to be loaded for it. */
const OFFER = ['Read this page in English?', 'Read in English', 'No thanks'] as const;

export interface PublicPages {
  /** Each page's markup before its icons and versions are put in, by file. */
  templates: Map<string, string>;
  /** Further files, by path. */
  files: Map<string, string>;
  /** The languages that a page was written in. */
  languages: ReadonlySet<string>;
  /** Header with its menu, and footer, for a page that is drawn elsewhere. */
  frame(name: string, lang: string): { header: string; footer: string };
  /** What each language lacks of all that the pages say. */
  lacks: ReadonlyMap<string, ReadonlySet<string>>;
}

/** Every text that a public page needs in a language. */
export const pageTexts = (web: string): ReadonlySet<string> =>
  publicPages(web, { de: {} }).lacks.get('de') ?? new Set();

type Words = Readonly<Record<string, string>>;

/** `translations` stands in for the languages' own files, and `web` is the folder that holds `pages`. */
export function publicPages(web: string, translations?: Readonly<Record<string, Words>>): PublicPages {
  const folder = join(web, 'pages');
  const { brand, contact, assets, views, prices, facts } = given(web);
  const origin = `https://${brand.get().domain}`;
  const texts = new Map<string, PageText>();
  for (const { name } of PAGES) {
    const file = join(folder, `${name}.md`);
    if (existsSync(file)) texts.set(name, readPage(readFileSync(file, 'utf8')));
  }
  const pages = PAGES.filter(({ name }) => texts.has(name));
  const textOf = ({ name }: Page) => texts.get(name) as PageText;

  const words = new Map<string, Words>(
    translations
      ? Object.entries(translations)
      : readdirSync(folder)
          .filter((file) => /^[a-z]{2}\.json$/.test(file))
          .map((file) => [file.slice(0, 2), JSON.parse(readFileSync(join(folder, file), 'utf8')) as Words]),
  );
  /** Which languages each page exists in. */
  const copies = new Map<string, string[]>();

  const address = (name: string, lang: string) => `${lang === 'en' ? '' : `/${lang}`}/${name}`;

  /** What draws one copy. Texts that its language lacks are gathered in `lacking`. */
  function drawing(page: Page, lang: string, lacking: Set<string>): Drawn {
    const own = words.get(lang);
    const say = (english: string): string => {
      if (lang === 'en' || page.lang) return brand.legal(english);
      const text = own && Object.hasOwn(own, english) ? own[english] : undefined;
      if (text === undefined) lacking.add(english);
      return brand.legal(text ?? english);
    };
    const to = (link: string): string => {
      if (DOWNLOAD.test(link)) return assets + link;
      // The sign-in page is one for all languages, and speaks the one that its address names.
      if (/^\/login(?:#|$)/.test(link) && lang !== 'en' && !page.lang) return `/${lang}${link}`;
      const [own, name = '', rest = ''] = /^\/([\w-]*)(.*)$/.exec(link) ?? [];
      return own && copies.get(name)?.includes(lang) ? `${address(name, lang)}${rest}` : link;
    };
    const drawn: Drawn = {
      say,
      to,
      facts,
      parts: {},
      ...(page.films && { film: filmMarkup(lang, say) }),
    };
    return { ...drawn, parts: partsOf({ ...drawn, pages, textOf, contact, page }) };
  }

  const day = (text: string, lang: string) =>
    new Date(`${text}T12:00:00Z`).toLocaleDateString(LANGUAGES[lang]?.[1] ?? 'en-GB', {
      day: 'numeric',
      month: 'long',
      year: 'numeric',
      timeZone: 'UTC',
    });

  const link = (drawn: Drawn, href: string, shown: string, more = '') =>
    `<a href="${drawn.to(href)}"${more}>${escaped(drawn.say(shown))}</a>`;

  /** The frame is in English around a page that isn't. */
  const foreign = (page?: Page) => (page?.lang ? ' lang="en"' : '');

  const ACCOUNT = { in: '/login', new: '/login#register' };

  function header(drawn: Drawn, lang: string, page?: Page): string {
    const { say } = drawn;
    const row = HEADER.map(([shown, address]) =>
      link(drawn, address, shown, address === `/${page?.name}` ? ' class="on" aria-current="page"' : ''),
    );
    const theme = (more: string) =>
      `<button class="btn-icon themebtn${more}" type="button" aria-label="${escaped(say('Theme'))}"><span hidden>{{icon sun-bold 20}}</span><span hidden>{{icon moon-bold 20}}</span><span>{{icon monitor-bold 20}}</span></button>`;
    // Keeps the place of the menu of languages, so that nothing moves when it comes.
    const languages =
      (copies.get(page?.name ?? '') ?? []).length > 1
        ? `<div class="langsel"><a class="langbtn" href="#foot" aria-label="${escaped(say('Languages'))}: ${lang.toUpperCase()}">${lang.toUpperCase()}</a></div>`
        : '';
    const enter = (small: string) =>
      `${link(drawn, ACCOUNT.in, 'Sign in', ` class="btn btn--tertiary${small}"`)}
${link(drawn, ACCOUNT.new, 'Open Tolvek', ` class="btn btn--secondary${small}"`)}`;
    return `<a class="skiplink" href="#main">${escaped(say('Skip to the main content'))}</a>
<header class="sitehead"${foreign(page)}>
  <a class="brand" href="${drawn.to('/')}" translate="no"><img src="/icon-64.webp" width="26" height="26" alt=""><span>${escaped(brand.get().name)}</span> <small>Beta</small></a>
  <nav class="sitenav" aria-label="${escaped(say('Pages'))}">${row.join('\n')}</nav>
  <div class="siteacts">
    ${languages}${theme('')}
    ${enter(' btn--small')}
    <a class="btn-icon" id="menubtn" href="#foot" aria-label="${escaped(say('Menu'))}">{{icon list-bold 20}}</a>
  </div>
</header>
<div id="menupanel"${foreign(page)} role="dialog" aria-modal="true" aria-label="${escaped(say('Menu'))}">
  <nav aria-label="${escaped(say('Menu'))}">${MENU.map(([shown, address]) => link(drawn, address, shown)).join('\n')}</nav>
  <div class="menu-acts">${enter('')}${theme(' menu-theme')}</div>
</div>`;
  }

  function footer(drawn: Drawn, name: string, lang: string): string {
    const { say } = drawn;
    const columns = Object.entries(FOOTER).map(([title, links]) => {
      const items = links.map(([shown, address]) => `<li>${link(drawn, address, shown)}</li>`);
      return `<div><h2>${escaped(say(title))}</h2><ul>${items.join('')}</ul></div>`;
    });
    const there = copies.get(name) ?? [];
    // Asked for also where there is no second language yet: what a language lacks can't depend on the others.
    const listed = say('Languages');
    const languages = there.map((code) => {
      const here = code === lang ? ' aria-current="true"' : '';
      return `<li><a href="${address(name, code)}" hreflang="${code}" lang="${code}"${here}>${LANGUAGES[code]?.[0]}</a></li>`;
    });
    const { city } = brand.get().address;
    return `<footer class="sitefoot"${foreign(PAGES.find((page) => page.name === name))} id="foot" tabindex="-1">
  <p class="sitefoot-say"><strong translate="no">${escaped(brand.get().name)}</strong> ${escaped(say('Calm the noise, Make your choice.'))}<br>${escaped(say('An executive functioning and wellbeing companion, built first for students with ADHD.'))}</p>
  <nav class="sitefoot-links" aria-label="${escaped(say('All pages'))}">${columns.join('\n')}</nav>
  ${there.length > 1 ? `<ul class="sitefoot-langs" aria-label="${escaped(listed)}">${languages.join('')}</ul>` : ''}
  <p class="sitefoot-end">© ${new Date().getUTCFullYear()} ${escaped(brand.get().name)}${facts.has('example') ? '' : `, ${escaped(city)}`}. Beta.</p>
</footer>`;
  }

  /** What machines read of a page. */
  function data(
    page: Page,
    { title, lead, published, updated }: PageText,
    drawn: Drawn,
    lang: string,
  ): string {
    const own = origin + address(page.name, lang);
    const trail = [
      ['Tolvek', `${origin}/`],
      ...(page.shelf ? [['Articles', `${origin}/articles`]] : []),
      [title, own],
    ];
    const records: object[] = [
      {
        '@type': 'BreadcrumbList',
        itemListElement: trail.map(([name = '', item], i) => ({
          '@type': 'ListItem',
          position: i + 1,
          name: drawn.say(name),
          item,
        })),
      },
    ];
    if (page.shelf)
      records.push({
        '@type': 'Article',
        headline: drawn.say(title),
        description: drawn.say(lead),
        mainEntityOfPage: own,
        inLanguage: lang,
        datePublished: published,
        dateModified: updated,
        author: { '@type': 'Organization', name: brand.get().name, url: `${origin}/creator` },
      });
    if (page.films) records.push(...filmData(own, origin, lang, drawn.say));
    const json = JSON.stringify({ '@context': 'https://schema.org', '@graph': records });
    return `<script type="application/ld+json">${json.replaceAll('<', '\\u003c')}</script>`;
  }

  function article(page: Page, text: PageText, drawn: Drawn, lang: string): string {
    const { say } = drawn;
    const on = pages.filter(({ shelf }) => shelf === page.shelf);
    const at = on.indexOf(page);
    const next = [...on.slice(at + 1), ...on.slice(0, at)].slice(0, 4);
    const days =
      text.updated === text.published
        ? say('Published {published}.')
        : say('Published {published}. Updated {updated}.');
    const shown = days
      .replace('{published}', day(text.published, lang))
      .replace('{updated}', day(text.updated, lang));
    return `<p class="byline">${escaped(shown)}</p>
${pageMarkup(text.body, drawn)}
<section class="try">
<p class="aside">${escaped(say('Tolvek is a planner and a focus timer. It is not a medical device, and nothing here is advice about a condition.'))}</p>
<p>${escaped(say('The easiest way to know whether it suits you is one small thing, now.'))}</p>
${link(drawn, ACCOUNT.new, 'Try it', ' class="btn btn--primary"')}
</section>
${next.length ? `<nav class="next" aria-labelledby="next"><h2 id="next">${escaped(say('Read next'))}</h2><ul>${next.map((each) => `<li>${link(drawn, `/${each.name}`, textOf(each).title)}</li>`).join('')}</ul></nav>` : ''}`;
  }

  /** Links to a page's copies, each with what is asked of somebody whose browser would rather have it. */
  function alternatesOf(name: string): string[] {
    const there = copies.get(name) ?? [];
    if (there.length < 2) return [];
    const links = there.map((code) => {
      const offer = OFFER.map((english) => (code === 'en' ? english : (words.get(code)?.[english] ?? '')));
      const asked = ['ask', 'go', 'no'].map((part, i) => ` data-${part}="${escaped(offer[i] as string)}"`);
      return `<link rel="alternate" hreflang="${code}" href="${origin}${address(name, code)}"${asked.join('')}>`;
    });
    return [...links, `<link rel="alternate" hreflang="x-default" href="${origin}/${name}">`];
  }

  const head = headOf(brand.get().name, origin);

  function whole(page: Page, lang: string, lacking: Set<string>): string {
    const text = textOf(page);
    const drawn = drawing(page, lang, lacking);
    const { say, to } = drawn;
    const title = say(text.title);
    const called = title.includes(brand.get().name) ? title : `${title} · ${brand.get().name}`;
    const own = origin + address(page.name, lang);
    const alternates = alternatesOf(page.name);
    const crumbs = [
      `<a href="${to('/')}" translate="no">${escaped(brand.get().name)}</a>`,
      ...(page.shelf && texts.has('articles') ? [link(drawn, '/articles', 'Articles')] : []),
      `<span aria-current="page">${escaped(title)}</span>`,
    ];
    const body = page.shelf ? article(page, text, drawn, lang) : pageMarkup(text.body, drawn);
    const spoken = lang === 'en' && page.lang ? page.lang : lang;
    return `${head({ lang: spoken, title: called, shared: title, lead: say(text.lead), own, alternates, say, article: !!page.shelf, open: page.name === 'status', more: `${WHOLE_HEADER}\n${data(page, text, drawn, spoken)}` })}
<body>
${header(drawn, lang, page)}
<main id="main" class="words${page.contents ? ' words--contents' : ''}" tabindex="-1">
<nav class="crumbs" aria-label="${escaped(say('Where you are'))}">${crumbs.join('<span aria-hidden="true">›</span>')}</nav>
<h1>${escaped(title)}</h1>
<p class="lead">${inline(text.lead, { say, to })}</p>
${body}
</main>
${footer(drawn, page.name, lang)}
${scripts(lang, page.script, views)}
</body>
</html>
`;
  }

  /** The front page. It has no name, no file of words and no place in the list: everything leads to it. */
  function front(lang: string, lacking: Set<string>): string {
    const drawn = drawing({ name: '' }, lang, lacking);
    const { say } = drawn;
    const title = say(FRONT.title);
    const lead = say(FRONT.description);
    const own = origin + address('', lang);
    const styles = `${WHOLE_HEADER}\n<link rel="stylesheet" href="/landing/front.css">`;
    return `${head({ lang, title, shared: title, lead, own, alternates: alternatesOf(''), say, more: styles })}
<body>
${header(drawn, lang)}
${frontPage({ ...drawn, lang, site: brand.get().domain, locale: LANGUAGES[lang]?.[1] ?? 'en-GB', prices })}
${footer(drawn, '', lang)}
${scripts(lang, 'landing', views)}
</body>
</html>
`;
  }

  /** Outside the site's own ways: only whoever has its address comes here, and it is in English. */
  function story(): string {
    const drawn = drawing({ name: 'pull', lang: 'en' }, 'en', new Set());
    const more = [
      '<meta name="robots" content="noindex, nofollow">',
      '<link rel="stylesheet" href="/landing/front.css">',
      '<link rel="stylesheet" href="/story/story.css">',
    ].join('\n');
    const title = 'Tolvek, what we are building';
    const lead =
      'Tolvek takes over the hard part between knowing and doing: a plan for today, one next step, and a new plan when the day changes.';
    const paths = ['lib/brand', 'lib/i18n', 'site/words-en', 'config', 'maint', 'site/pull'];
    return `${head({ lang: 'en', title, shared: title, lead, own: `${origin}/pull`, alternates: [], say: drawn.say, more })}
<body>
${storyPage(brand.get().domain)}
${paths.map((path) => `<script defer src="/${path}.js"></script>`).join('\n')}
</body>
</html>
`;
  }

  const templates = new Map<string, string>([['pull.html', story()]]);
  const languages = new Set(['en']);
  const lacks = new Map<string, Set<string>>();
  copies.set('', ['en']);
  for (const page of pages) copies.set(page.name, ['en']);
  for (const lang of words.keys()) {
    const lacking = new Set<string>(OFFER.filter((english) => !words.get(lang)?.[english]));
    front(lang, lacking);
    const all = new Set(lacking);
    lacks.set(lang, all);
    if (!lacking.size) {
      copies.get('')?.push(lang);
      languages.add(lang);
    }
    for (const page of pages) {
      const lacking = new Set<string>(OFFER.filter((english) => !words.get(lang)?.[english]));
      if (page.lang) continue;
      whole(page, lang, lacking);
      pageMarkup(everyLine(textOf(page).body), drawing(page, lang, lacking));
      for (const text of lacking) all.add(text);
      if (lacking.size) continue;
      copies.get(page.name)?.push(lang);
      languages.add(lang);
    }
  }
  for (const lang of copies.get('') as string[])
    templates.set(`${address('', lang).slice(1)}index.html`, front(lang, new Set()));
  for (const page of pages)
    for (const lang of copies.get(page.name) as string[])
      templates.set(`${address(page.name, lang).slice(1)}.html`, whole(page, lang, new Set()));

  const files = new Map<string, string>(filmRecords());
  for (const page of pages.filter(({ films }) => films))
    for (const lang of copies.get(page.name) as string[])
      for (const [path, track] of filmTracks(lang, drawing(page, lang, new Set()).say))
        files.set(path, track);
  const addresses = ['', ...pages.map(({ name }) => name)].flatMap((name) =>
    (copies.get(name) as string[]).map((lang) => address(name, lang)),
  );
  const spoken = [...languages].map((lang) => LANGUAGES[lang]?.[0] ?? lang);
  const read = pages.map((page) => ({ name: page.name, ...textOf(page) }));
  const summary = existsSync(join(folder, 'llms.md')) ? readFileSync(join(folder, 'llms.md'), 'utf8') : '';
  for (const [path, text] of summaries(origin, addresses, read, spoken, summary, facts))
    files.set(path, path.endsWith('.txt') ? brand.legal(text) : text);
  const frame: PublicPages['frame'] = (name, lang) => {
    const drawn = drawing({ name }, lang, new Set());
    return { header: header(drawn, lang), footer: footer(drawn, name, lang) };
  };
  return { templates, files, languages, frame, lacks };
}

/** The scripts at the end of every public page. */
function scripts(lang: string, own: string | undefined, views: string): string {
  const paths = ['lib/brand', 'lib/i18n', `site/words-${lang}`, 'config', 'maint', 'site/pages'];
  if (own) paths.push(`site/${own}`);
  const tags = paths.map((path) => `<script defer src="/${path}.js"></script>`);
  // The platform answers this address itself: it is no file of the site.
  if (views) tags.push(`<script defer src="${escaped(views)}?"></script>`);
  return tags.join('\n');
}

export { SHELVES };
