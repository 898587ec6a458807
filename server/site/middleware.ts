// What every request for the site passes first: the switch that takes the whole site down, and the short links by which
// whoever runs it sees where visitors come from. A check that fails never takes the site down.
import { SMALL_PAGE_HEADERS, smallPage } from '../base/small-page.ts';

/** The way to the API: another host's, or the server itself. */
export type Api = (
  path: string,
  init: { headers: Record<string, string>; cache: 'no-store'; signal: AbortSignal },
) => Promise<Response>;

const HOLD_MS = 8000;
const STATE_MS = 2500;
const LINK_MS = 2000;
const VIA = 'tolvek_via';
const VIA_DAYS = 60;
const LINK_RE = /^\/([a-z\d][a-z\d-]{1,39})\/?$/i;
/** Followed and not counted: previews of links, crawlers and scripts. */
const BOTS =
  /bot|crawl|spider|slurp|preview|facebookexternalhit|whatsapp|telegram|discord|slack|skype|embedly|vkshare|pinterest|linkedin|quora|redditbot|applebot|bingpreview|headless|python|curl|wget|httpclient|okhttp|go-http|gptbot|claude|perplexity|google-extended|ccbot|bytespider|petal|yandex|baidu|duckduck|semrush|ahrefs|mj12/i;
/** What a closed site goes on serving, so that its one page has its faces. */
const ALWAYS = /^\/(?:fonts\/|icons\/|favicon)/;

interface State {
  /** When it was last asked for. */
  at: number;
  down: boolean;
  note: string;
}

export function page(note: string): string {
  return smallPage({
    language: 'en',
    title: 'Tolvek is down',
    note,
    text: 'The website and the apps are closed for everyone right now. Your plan is safe and will be here when Tolvek is back.',
  });
}

/** A path on this site, or its front page. Browsers read a backslash as a slash. */
function targetOf(target: unknown, origin: string): string {
  if (typeof target === 'string' && /^\/(?!\/)\S*$/.test(target) && URL.canParse(target, origin)) {
    const url = new URL(target, origin);
    if (url.origin === origin) return url.href;
  }
  return `${origin}/`;
}

/** `sitePaths` are the first segments that the site answers itself: none of them is ever a short link. */
export function siteMiddleware(sitePaths: () => ReadonlySet<string>, now: () => number = Date.now) {
  let kept: State = { at: Number.NEGATIVE_INFINITY, down: false, note: '' };
  let reading: Promise<State> | undefined;

  async function ask(api: Api, path: string, ms: number): Promise<Record<string, unknown>> {
    const headers = { Accept: 'application/json' };
    const asked = api(path, { headers, cache: 'no-store', signal: AbortSignal.timeout(ms) });
    const late = new Promise<never>((_, failed) => setTimeout(failed, ms, new Error('late')).unref?.());
    const answer = await Promise.race([asked, late]);
    if (!answer.ok) throw new Error(`The API answered ${answer.status}`);
    return Object(await answer.json()) as Record<string, unknown>;
  }

  async function read(api: Api): Promise<State> {
    try {
      const { down, note } = await ask(api, '/api/maintenance', STATE_MS);
      kept = { at: now(), down: !!down, note: typeof note === 'string' ? note : '' };
    } catch {
      // The last known state holds, and nobody waits again for a while.
      kept = { ...kept, at: now() };
    }
    return kept;
  }

  /** Requests that come meanwhile share one reading. */
  function state(api: Api): Promise<State> | State {
    // Clocks are set back, too.
    if (Math.abs(now() - kept.at) < HOLD_MS) return kept;
    reading ??= read(api).finally(() => {
      reading = undefined;
    });
    return reading;
  }

  async function trackLink(request: Request, api: Api): Promise<Response | undefined> {
    const { pathname, origin } = new URL(request.url);
    const name = LINK_RE.exec(pathname)?.[1]?.toLowerCase();
    if (!name || sitePaths().has(name)) return undefined;
    const had = new RegExp(`(?:^|;\\s*)${VIA}=`).test(request.headers.get('cookie') ?? '');
    const human = !BOTS.test(request.headers.get('user-agent') ?? '');
    const first = human && !had;
    let answer: Record<string, unknown>;
    try {
      answer = await ask(api, `/api/go/${name}?count=${human ? 1 : 0}&first=${first ? 1 : 0}`, LINK_MS);
    } catch {
      return undefined;
    }
    if (answer['ok'] !== true) return undefined;
    const headers = new Headers({
      Location: targetOf(answer['target'], origin),
      'Cache-Control': 'no-store, max-age=0',
      'X-Robots-Tag': 'noindex, nofollow, noarchive, nosnippet, noai, noimageai',
      'Referrer-Policy': 'no-referrer',
    });
    const cookie = `${VIA}=${name}.${Math.floor(now() / 1000)}`;
    if (first)
      headers.set('Set-Cookie', `${cookie}; Max-Age=${VIA_DAYS * 86_400}; Path=/; SameSite=Lax; Secure`);
    return new Response(null, { status: 302, headers });
  }

  /** An answer in place of what was asked for, or nothing. */
  return async function middleware(request: Request, api: Api): Promise<Response | undefined> {
    if (ALWAYS.test(new URL(request.url).pathname)) return undefined;
    const { down, note } = await state(api);
    if (!down) return trackLink(request, api);
    const headers = { ...SMALL_PAGE_HEADERS, 'Retry-After': '900', 'X-Robots-Tag': 'noindex' };
    return new Response(page(note), { status: 503, headers });
  };
}
