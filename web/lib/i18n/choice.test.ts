// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Catalogue, I18nLibrary } from '../globals.d.ts';

/**
 * What the stubbed server sends as catalogues. English isn't here, because `page` registers it
 * directly.
 */
const WORDS: Record<string, Catalogue> = {
  de: { hello: 'Hallo' },
  pl: { hello: 'Cześć' },
  it: { hello: 'Ciao' },
};

/**
 * What a test decides about the browser, the address and the server. Whatever it leaves out falls
 * back to an English browser at /app and a server that offers en, de, pl and it.
 */
interface World {
  url?: string;
  head?: string;
  local?: Record<string, string>;
  cookie?: string;
  browser?: string[];
  offered?: string[];
  country?: string;
  /** Languages whose catalogue can't be had. */
  lost?: string[];
}

/**
 * Every path fetched, in order; `pushed` holds the bodies sent to the account. The stub reads
 * `world` at each request, so a test can change the server's answers midway.
 */
let asked: string[] = [];
let pushed: unknown[] = [];
let world: World;

/** A page that has just loaded, with nothing shared with the one before. */
async function page(given: World = {}): Promise<I18nLibrary> {
  world = given;
  // The modules keep their state between imports, so without this reset the import below would
  // hand back the language and listeners of the test before.
  vi.resetModules();
  localStorage.clear();
  sessionStorage.clear();
  // A cookie goes only when it is expired under the path it was written with, here the root.
  for (const c of document.cookie.split('; ')) if (c) writeCookie(`${c.split('=')[0]}=; Path=/; Max-Age=-1`);
  for (const [key, value] of Object.entries(given.local ?? {})) localStorage.setItem(key, value);
  if (given.cookie) writeCookie(`tolvek_locale=${given.cookie}; Path=/`);
  const window = globalThis as unknown as { happyDOM: { setURL(url: string): void } };
  window.happyDOM.setURL(`https://tolvek.example${given.url ?? '/app'}`);
  document.head.innerHTML = given.head ?? '';
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(given.browser ?? ['en-GB']);
  // Switches on the gate's flag and no other. Like the address, head and browser languages, it is
  // in place before the import, so code that runs on loading sees it too.
  globalThis.TOLVEK_FLAG = (name) => name === 'localeGate';
  const { i18n } = await import('../i18n.ts');
  i18n.register('en', { hello: 'Hello' });
  return i18n;
}

function writeCookie(text: string): void {
  // biome-ignore lint/suspicious/noDocumentCookie: what the page itself does
  document.cookie = text;
}

beforeEach(() => {
  asked = [];
  pushed = [];
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.stubGlobal('fetch', async (path: string, init?: RequestInit) => {
    asked.push(path);
    const answer = (body: unknown) => new Response(JSON.stringify(body));
    // "the gate" in `lost` is no language: it makes the request for the offered languages fail.
    if (path.startsWith('/api/locales') && world.lost?.includes('the gate'))
      return new Response('', { status: 502 });
    if (path.startsWith('/api/locales'))
      return answer({ enabled: true, langs: world.offered ?? ['en', 'de', 'pl', 'it'] });
    if (path === '/api/where') return answer({ country: world.country });
    // The account answers with the time 77, which the page is expected to store in place of
    // "pending".
    if (path === '/api/user/locale') {
      pushed.push(JSON.parse(String(init?.body)));
      return answer({ at: 77 });
    }
    const lang = /^\/locales\/(\w+)\.json$/.exec(path)?.[1] ?? '';
    // Polish comes 20 ms late, so that another choice can overtake it.
    if (lang === 'pl') await new Promise((done) => setTimeout(done, 20));
    return world.lost?.includes(lang) ? new Response('', { status: 503 }) : answer(WORDS[lang]);
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const copies = `<link rel="alternate" hreflang="en" href="/about"><link rel="alternate" hreflang="it" href="/it/about">
  <link rel="alternate" hreflang="x-default" href="/about">`;

describe('start-up resolves', () => {
  // Each row holds a name, the world, the account's locale and the locale expected.
  it.each<[string, World, string | null, string]>([
    ['an English browser', {}, null, 'en-GB'],
    ['the browser’s own region', { browser: ['de-AT', 'pl'] }, null, 'de-AT'],
    ['a bare language', { browser: ['de'] }, null, 'de-DE'],
    ['a tag no platform formats by', { browser: ['de-1'] }, null, 'de-DE'],
    [
      'only the browser’s first language of ours',
      { browser: ['sv', 'de', 'pl'], offered: ['en', 'pl'] },
      null,
      'en-GB',
    ],
    ['the country when the browser says nothing', { browser: ['sv'], country: 'CH' }, null, 'de-DE'],
    ['the account before this device', { cookie: 'de-DE' }, 'pl-PL', 'pl-PL'],
    [
      'a choice not yet sent before the account',
      { cookie: 'de-DE', local: { 'tolvek.locale.at': 'pending' } },
      'pl-PL',
      'de-DE',
    ],
    ['a choice of an earlier version', { local: { 'tolvek.lang': 'it' } }, null, 'it-IT'],
    ['the language of the address', { url: '/de/about', cookie: 'it-IT' }, null, 'de-DE'],
    ['a public English address as English', { url: '/about', head: copies, browser: ['it'] }, null, 'en-GB'],
    ['English when the words can’t be had', { browser: ['de'], lost: ['de'] }, null, 'en-GB'],
  ])('%s', async (_, given, accountLocale, locale) => {
    const i18n = await page(given);
    const before = JSON.stringify([document.cookie, { ...localStorage }]);
    const result = await i18n.init({ accountLocale });
    expect(result.locale).toBe(locale);
    expect(i18n.getLocale()).toBe(locale);
    expect(document.documentElement.lang).toBe(locale.slice(0, 2));
    // A language that start-up merely worked out is no choice, so cookie and storage must stay
    // untouched. Rows with an account locale are exempt.
    if (!accountLocale) expect(JSON.stringify([document.cookie, { ...localStorage }])).toBe(before);
  });

  it('a stored choice leads from a public English page to its copy', async () => {
    const i18n = await page({ url: '/about#plan', head: copies, cookie: 'it-IT' });
    expect(i18n.copyHref('it')).toBe('/it/about#plan');
    expect(i18n.copyHref('en')).toBeUndefined();
    // Replaced so that the move to the copy is recorded and not carried out.
    const go = vi.spyOn(location, 'assign').mockImplementation(() => {});
    await i18n.init();
    expect(go).toHaveBeenCalledWith('/it/about#plan');
  });
});

describe('a choice', () => {
  it('is written down, sent to the account and announced', async () => {
    const i18n = await page({ local: { 'tolvek.token': 'x' } });
    await i18n.init();
    const heard: string[] = [];
    // This listener comes first and throws; the one after it must still hear of the change.
    i18n.onChange(() => {
      throw new Error('a listener of somebody else');
    });
    i18n.onChange((lang, locale) => heard.push(`${lang} ${locale}`));
    expect(await i18n.choose('de')).toEqual({ language: 'de', locale: 'de-DE' });
    // `choose` doesn't wait for the account's answer, so the test has to.
    await vi.waitFor(() => expect(localStorage.getItem('tolvek.locale.at')).toBe('77'));
    expect(pushed).toEqual([{ language: 'de', locale: 'de-DE' }]);
    expect([i18n.t('hello'), heard, i18n.isManual()]).toEqual(['Hallo', ['de de-DE'], true]);
    expect(document.cookie).toContain('tolvek_locale=de-DE');
  });

  it.each([
    ['can’t be loaded leaves the page as it was', { lost: ['de'] }, 'it-IT'],
    ['isn’t offered leads to English', { offered: ['en', 'it'] }, 'en-GB'],
  ])('that %s, the choice before it stands, and nobody is told of it', async (_, more, read) => {
    const i18n = await page({
      cookie: 'it-IT',
      local: { 'tolvek.token': 'x', 'tolvek.locale.manual': '1' },
      ...more,
    });
    await i18n.init();
    expect((await i18n.choose('de')).locale).toBe(read);
    expect(document.cookie).toContain('tolvek_locale=it-IT');
    // After a failed load the earlier manual choice still rules the page. When the language isn't
    // offered the page reads English, which nobody chose, though the cookie keeps Italian.
    expect([pushed, i18n.isManual(), i18n.pendingChoice()]).toEqual([[], read === 'it-IT', false]);
  });

  it('made while another still loads is the one that stands', async () => {
    const i18n = await page({ local: { 'tolvek.token': 'x' } });
    const slow = i18n.choose('pl');
    await i18n.choose('de');
    await slow;
    // Longer than the 20 ms of the Polish catalogue, so a late effect of the overtaken choice
    // would show in the checks below.
    await new Promise((done) => setTimeout(done, 30));
    expect(i18n.getLanguage()).toBe('de');
    expect(document.cookie).toContain('tolvek_locale=de-DE');
    expect(pushed).toEqual([{ language: 'de', locale: 'de-DE' }]);
  });
});

describe('meeting the account', () => {
  it('sends a choice that was made while signed out and takes nothing over', async () => {
    const i18n = await page();
    // Without a token there is no account to send to, so the choice stays pending.
    await i18n.choose('de');
    expect(i18n.pendingChoice()).toBe(true);
    localStorage.setItem('tolvek.token', 'x');
    expect(await i18n.reconcileAccount({ locale: 'pl-PL', at: 5 })).toBe('pushed');
    await vi.waitFor(() => expect(i18n.pendingChoice()).toBe(false));
    expect(pushed).toEqual([{ language: 'de', locale: 'de-DE' }]);
  });

  it('takes over a newer choice once, and tries again when its words could not be had', async () => {
    const i18n = await page({ lost: ['de'] });
    await i18n.init();
    // Without a time the account's choice can't count as newer, so it is left alone.
    expect(await i18n.reconcileAccount({ locale: 'de-DE' })).toBeUndefined();
    // The words are lost here. The time 9 must not be noted as taken over, or the next attempt
    // would find nothing new.
    expect(await i18n.reconcileAccount({ locale: 'de-DE', at: 9 })).toBeUndefined();
    world.lost = [];
    expect(await i18n.reconcileAccount({ locale: 'de-DE', at: 9 })).toBe('adopted');
    expect(i18n.getLocale()).toBe('de-DE');
    await i18n.choose('en');
    // Overwrites the pending mark with the account's own time. As 9 is not newer than 9, the
    // English choice stands.
    localStorage.setItem('tolvek.locale.at', '9');
    expect(await i18n.reconcileAccount({ locale: 'de-DE', at: 9 })).toBeUndefined();
    expect(i18n.getLocale()).toBe('en-GB');
  });
});

describe('the gate', () => {
  it('takes a preview token out of the address and keeps its answer to itself', async () => {
    const i18n = await page({ url: '/app?a=1&locale_preview=secret#top' });
    await i18n.init();
    // Only the token goes; the other parameter and the fragment stay.
    expect(location.href).toBe('https://tolvek.example/app?a=1#top');
    expect(asked).toContain('/api/locales?preview=secret');
  });

  it('withdraws a language after a fresh answer, and brings a choice back', async () => {
    const i18n = await page({ cookie: 'de-DE', offered: ['en', 'de'] });
    const kept = (langs: string[], at = Date.now()) =>
      sessionStorage.setItem('tolvek.locales', JSON.stringify({ at, enabled: true, langs }));
    // The kept answer offers English alone while the server offers German too. Start-up goes by
    // the kept one first, then the server's answer brings back the German of the cookie.
    kept(['en']);
    expect((await i18n.init()).language).toBe('en');
    await vi.waitFor(() => expect(i18n.getLanguage()).toBe('de'));
    // Now the other way round: German is still read from the kept answer until the server
    // withdraws it. With one language left there is nothing to switch between and no alternate to
    // name.
    world.offered = ['en'];
    expect((await i18n.init()).language).toBe('de');
    await vi.waitFor(() => expect(i18n.getLanguage()).toBe('en'));
    expect([i18n.switcherOn(), i18n.localeAlternates('https://x.example')]).toEqual([false, []]);
  });

  it('offers every language when the server gives no answer, and doesn’t ask on', async () => {
    const i18n = await page({ lost: ['the gate'] });
    vi.useFakeTimers();
    await i18n.init();
    // Ten minutes on a false clock, in which a repeated request would show up in `asked`.
    await vi.advanceTimersByTimeAsync(600_000);
    vi.useRealTimers();
    expect([i18n.switcherOn(), i18n.getOfferedLanguages().length]).toEqual([true, 7]);
    expect(asked.filter((path) => path.startsWith('/api/locales'))).toHaveLength(1);
  });

  it('tells a page in its address’s language once the server has said what is offered', async () => {
    const i18n = await page({ url: '/de/about', offered: ['en', 'it'] });
    const drawn: number[] = [];
    i18n.onChange(() => drawn.push(i18n.getOfferedLanguages().length));
    await i18n.init();
    // Listeners are called again once the gate has answered, so a switcher can be redrawn with two
    // languages. German stays although it isn't offered, because the address names it.
    await vi.waitFor(() => expect(drawn.at(-1)).toBe(2));
    expect(i18n.getLanguage()).toBe('de');
  });

  it('names a page’s alternates', async () => {
    const i18n = await page({ offered: ['de', 'xx'] });
    await i18n.loadGate();
    // English is named even though the server left it out, and the unknown "xx" is dropped. The
    // origin loses its closing slash and the path its /de, so English and x-default share one
    // address.
    expect(i18n.localeAlternates('https://x.example/', '/de/about')).toEqual([
      { lang: 'en', href: 'https://x.example/about' },
      { lang: 'de', href: 'https://x.example/de/about' },
      { lang: 'x-default', href: 'https://x.example/about' },
    ]);
  });
});
