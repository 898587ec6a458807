// Google Analytics, for an account that said yes and a site that names an id. Nothing that somebody typed can get in: an
// event's values are words of a fixed list or small numbers, and a screen has a made-up address.
import type { NotedEvent } from '../../lib/usage-events.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor, token } from '../core/device.ts';
import { TAB } from '../frame/tab.ts';
import { scriptURL } from '../frame/worker.ts';
import { acct, heard } from './record.ts';
import { trackingOn, trackPlatform } from './visit.ts';

const TAG = 'https://www.googletagmanager.com/gtag/js';
const AUTH_KEY = 'tolvek.ga.auth';
/** 13 months. */
const GA_COOKIE_DAYS = 395;
const GA_LANGUAGES = ['en', 'de', 'fr', 'es', 'it', 'nl', 'pl'];
const GA_SCREENS = ['now', 'plan', 'tasks', 'progress', 'story', 'insights', 'challenges'];

type Values = Record<string, unknown>;
const HOW = ['manual', 'message'];

/** Every event that may be sent, and what may stand beside it: a word of a list, or a number from 1 to 50. */
const GA_EVENTS: Readonly<Record<string, Record<string, readonly string[] | 'count'>>> = {
  login_completed: {},
  onboarding_completed: { setup: ['recommended', 'manual', 'skipped'] },
  task_created: { entry_method: HOW, count: 'count' },
  task_completed: {},
  focus_started: {},
  focus_completed: {},
  goal_created: { entry_method: HOW },
  team_goal_created: {},
  routine_created: {},
  calendar_connected: { calendar_provider: ['google', 'microsoft', 'apple'] },
  calendar_sync_completed: {},
  email_to_planner_used: {},
  buddy_connected: {},
  language_changed: { language: GA_LANGUAGES },
  install_started: { method: ['prompt', 'apk'] },
  install_completed: {},
};

type Reported = [event: string, values?: Values] | null;

/** What the application notes for itself, and what of it is reported. */
const GA_FROM_TRACK: Partial<Record<NotedEvent, (props: Values) => Reported>> = {
  task_added: ({ manual, count }) => {
    if (manual) return ['task_created', { entry_method: 'manual', count: 1 }];
    return Math.trunc(Number(count)) > 0 ? ['task_created', { entry_method: 'message', count }] : null;
  },
  task_completed: () => ['task_completed'],
  session_started: () => ['focus_started'],
  focus_completed: () => ['focus_completed'],
  goal_set: (props) => ['goal_created', { entry_method: 'milestones' in props ? 'manual' : 'message' }],
  team_goal_set: () => ['team_goal_created'],
  routine_custom: () => ['routine_created'],
  setup_recommended: () => ['onboarding_completed', { setup: 'recommended' }],
  setup_manual: () => ['onboarding_completed', { setup: 'manual' }],
  setup_skipped: () => ['onboarding_completed', { setup: 'skipped' }],
};

interface Tagged {
  dataLayer?: unknown[];
  gtag?: (...args: unknown[]) => void;
}
const page = globalThis as Tagged & Record<string, unknown>;

/** Empty unless the site names a well-formed one. */
export function gaId(): string {
  const id = globalThis.TOLVEK_GA_ID ?? '';
  return /^G-[A-Z\d]{4,16}$/.test(id) ? id : '';
}

function gaProduction(): boolean {
  const domain = globalThis.TOLVEK_BRAND?.get().domain;
  const { protocol, hostname } = location;
  return protocol === 'https:' && !!domain && (hostname === domain || hostname === `www.${domain}`);
}

const gaConsented = (): boolean => heard && acct?.ga_consent === true;

/** Asked before everything that is sent, so that a no said on another device counts at once. */
const gaAllowed = (): boolean =>
  !!gaId() && gaProduction() && !demoOn() && !!token() && !isMinor() && trackingOn() && gaConsented();

let gaLoaded = false;
/** The tag's script stands in the page: it is asked for once. */
let asked = false;
let gaLastScreen = '';
let gaSentScreen = '';

function gtagSafe(...args: unknown[]): void {
  try {
    page.gtag?.(...args);
  } catch (error) {
    console.debug(error);
  }
}

const gaPageFields = (screen: string) => ({
  page_title: 'Tolvek app',
  page_location: `https://${location.host}/app/${GA_SCREENS.includes(screen) ? screen : 'app'}`,
  page_referrer: '',
});

function gaCommon(): Values {
  const language = globalThis.I18N?.getLanguage() ?? '';
  return { platform: trackPlatform(), ...(GA_LANGUAGES.includes(language) && { language }) };
}

function gaLoad(): void {
  if (gaLoaded || !gaAllowed()) return;
  gaLoaded = true;
  const id = gaId();
  page[`ga-disable-${id}`] = false;
  page.dataLayer ??= [];
  page.gtag ??= function () {
    // The tag reads the arguments themselves, and no list of them.
    // biome-ignore lint/complexity/noArguments: as above
    page.dataLayer?.push(arguments);
  };
  const fields = gaPageFields(gaLastScreen || 'now');
  gtagSafe('consent', 'default', {
    analytics_storage: 'granted',
    ad_storage: 'denied',
    ad_user_data: 'denied',
    ad_personalization: 'denied',
  });
  gtagSafe('js', new Date());
  gtagSafe('set', fields);
  gtagSafe('config', id, {
    send_page_view: false,
    allow_google_signals: false,
    allow_ad_personalization_signals: false,
    cookie_flags: 'SameSite=Lax;Secure',
    cookie_expires: GA_COOKIE_DAYS * 86_400,
    ...fields,
  });
  if (asked) {
    gtagSafe('consent', 'update', { analytics_storage: 'granted' });
    return;
  }
  asked = true;
  const script = document.createElement('script');
  script.async = true;
  script.src = scriptURL(`${TAG}?id=${id}`);
  document.head.append(script);
}

const cookies = (): string[] =>
  document.cookie
    .split(/;\s*/)
    .map((cookie) => cookie.split('=')[0] as string)
    .filter((name) => name === '_ga' || name.startsWith('_ga_'));

function gaStop(): void {
  page[`ga-disable-${gaId()}`] = true;
  gtagSafe('consent', 'update', { analytics_storage: 'denied' });
  const { hostname } = location;
  const domains = ['', `; domain=${hostname}`, `; domain=.${hostname.replace(/^www\./, '')}`];
  for (const name of cookies())
    for (const domain of domains) {
      // biome-ignore lint/suspicious/noDocumentCookie: the cookie store isn't everywhere
      document.cookie = `${name}=; expires=Thu, 01 Jan 1970 00:00:00 GMT; path=/${domain}`;
    }
  gaLoaded = false;
  gaSentScreen = '';
}

/** A fresh sign-in is counted, where the account had agreed by then. */
function gaAuthEvent(): void {
  const said = sessionStorage.getItem(AUTH_KEY);
  sessionStorage.removeItem(AUTH_KEY);
  if (said === 'login') gaTrack('login_completed');
}

/** After everything that may change the answer: the account's record, a switch, protection. */
export function gaSync(): void {
  if (!gaId()) return;
  if (gaAllowed()) {
    if (GA_SCREENS.includes(TAB)) gaLastScreen = TAB;
    gaLoad();
    gaAuthEvent();
    gaPage(gaLastScreen);
  } else if (gaLoaded || (heard && cookies().length)) gaStop();
}

/** One view for each change of screen: repaints add none. */
export function gaPage(screen: string): void {
  if (!GA_SCREENS.includes(screen)) return;
  gaLastScreen = screen;
  if (!gaLoaded || screen === gaSentScreen || !gaAllowed()) return;
  gaSentScreen = screen;
  const fields = gaPageFields(screen);
  gtagSafe('set', fields);
  gtagSafe('event', 'page_view', { ...fields, ...gaCommon() });
}

function kept(rule: readonly string[] | 'count', value: unknown): unknown {
  if (rule !== 'count') return rule.includes(value as string) ? value : undefined;
  const count = Math.trunc(Number(value));
  return count >= 1 && count <= 50 ? count : undefined;
}

export function gaTrack(event: string, values: Values = {}): void {
  const rules = Object.hasOwn(GA_EVENTS, event) ? GA_EVENTS[event] : undefined;
  if (!rules || !gaAllowed()) return;
  gaLoad();
  const all = Object.entries(rules).map(([name, rule]) => [name, kept(rule, values[name])] as const);
  const params = Object.fromEntries(all.filter(([, value]) => value !== undefined));
  gtagSafe('event', event, { ...params, ...gaCommon() });
}

export function gaFromTrack(name: NotedEvent, props: Values): void {
  const reported = GA_FROM_TRACK[name]?.(props);
  if (reported) gaTrack(...reported);
}

let gaSyncedThisSession = false;

/** Told after every exchange with the connected calendars; the first in the life of the page is reported. */
export function gaCalendarSynced(): void {
  if (!gaSyncedThisSession) gaTrack('calendar_sync_completed');
  gaSyncedThisSession = true;
}

/** For whatever stands beside the application on its page. */
page['analytics'] = { track: gaTrack, page: gaPage, sync: gaSync, allowed: gaAllowed };
