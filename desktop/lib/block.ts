// Which window is held shut during a session, and how. It decides for every system: the watchers only say what is in
// front, one line at a time, and do what they are told.
import { own } from './plain.ts';

export interface FrontWindow {
  /** What the system calls the window, in digits. */
  hwnd: string;
  /** 0 where a window never said. */
  pid: number;
  name: string;
  title: string;
  /** What a browser's address bar holds; empty when that can't be known. */
  url: string;
}

interface SiteMatcher {
  site: string;
  /** Of a part of a site. */
  host?: string;
  path?: string;
  /** In a title, where no address is known. */
  re?: RegExp;
}

export interface HoldConfig {
  apps: ReadonlySet<string>;
  sites: readonly SiteMatcher[];
}

export interface Hit {
  kind: 'app' | 'site';
  label: string;
}

/** "kill": it didn't close when it was asked to. No watcher ends it by force. */
export type Command = 'tab' | 'min' | 'close' | 'kill';

interface Asked {
  at: number;
  hwnd: string;
  /** Once asked, the program had another window in front: it may well ask about what isn't saved. */
  other?: boolean;
}
/** What was done in this session. */
export type Memo = Map<string, Asked>;

export const TAB_MS = 2500;
export const RETRY_MS = 15_000;
/** So long a program has for closing. */
const ASKED_MS = 1500;
const SHORTEST_WORD = 4;

const names = (text: string): ReadonlySet<string> => new Set(text.split('|'));

export const BROWSERS = names(
  'chrome|msedge|firefox|brave|opera|vivaldi|arc|chromium|iexplore|waterfox|librewolf|thorium|yandex|floorp|zen|safari',
);
/** The program itself, also when it runs from its sources. */
export const SELF = names('tolvek|electron');
/** What the systems are made of. */
export const NEVER = names(
  // Windows
  'explorer|dwm|csrss|winlogon|wininit|lsass|services|svchost|smss|system|idle|registry|fontdrvhost|sihost|ctfmon|' +
    'taskhostw|runtimebroker|searchhost|searchapp|shellexperiencehost|startmenuexperiencehost|applicationframehost|' +
    'textinputhost|lockapp|logonui|conhost|powershell|systemsettings|securityhealthsystray|audiodg|' +
    // macOS
    'finder|dock|loginwindow|systemuiserver|windowserver|controlcenter|notificationcenter|spotlight|system settings|' +
    'system preferences|osascript|coreservicesuiagent|universalaccessauthwarn|securityagent|screensaverengine|' +
    // Linux
    'gnome-shell|plasmashell|kwin_x11|kwin_wayland|xorg|xwayland|gnome-session-b|gnome-session-binary|xfce4-panel|' +
    'xfwm4|xfdesktop|cinnamon|mutter|marco|mate-panel|lxpanel|openbox|systemd|dbus-daemon|xprop|xdotool',
);

/** Under a country's two letters the site's own word stands one further on. */
const SECOND = names('co|com|ac|org|gov|net|edu');
const X_SHAPE = / \/ X(?:$| [-–—] )/;
/** Sites whose titles name them in a way of their own. */
const SHAPES: Readonly<Record<string, readonly RegExp[]>> = {
  'x.com': [X_SHAPE, /(?<!\w)on X(?!\w)/],
  'twitter.com': [X_SHAPE, /(?<!\w)twitter(?!\w)/i],
  't.co': [],
};

/** The name by which a program is chosen and known again, on every system. */
export const procName = (name: unknown): string =>
  String(name ?? '')
    .trim()
    .toLowerCase()
    .replace(/\.(?:exe|app)$/, '')
    .slice(0, 80);

const ADDRESS = /^(?:[\w.-]+(?::\d+)?(?:[/?#]|$)|[a-z]+:\/\/)/i;

export function parseLine(line: unknown): FrontWindow | null {
  const fields = String(line ?? '')
    .replace(/\r?\n$/, '')
    .split('\t');
  if (fields.length < 4) return null;
  const [hwnd = '', pid = '', name = ''] = fields.map((field) => field.trim());
  if (!/^\d+$/.test(hwnd) || !Number.isFinite(Number(pid))) return null;
  const last = fields.length > 4 ? (fields.pop() ?? '').trim() : '';
  const looksRight = ADDRESS.test(last) && last.includes('.') && !/\s/.test(last);
  return {
    hwnd,
    pid: Number(pid),
    name: procName(name),
    title: fields.slice(3).join('\t').trim(),
    url: looksRight ? last.slice(0, 400) : '',
  };
}

const bare = (address: string) =>
  address
    .trim()
    .toLowerCase()
    .replace(/^[a-z]+:\/\//, '');

export function hostOf(address: string): string {
  const host = bare(address)
    .replace(/[/?#].*$/s, '')
    .replace(/:\d+$/, '')
    .replace(/^www\./, '');
  return /^[a-z0-9.-]+$/.test(host) ? host : '';
}

export function pathOf(address: string): string {
  const whole = bare(address)
    .replace(/[?#].*$/s, '')
    .replace(/\/+$/, '');
  return whole.includes('/') ? whole.slice(whole.indexOf('/')) : '';
}

/** The word that a title carries for a site. */
export function siteWord(site: string): string {
  const labels = hostOf(site).split('.').filter(Boolean);
  if (labels.length < 2) return labels[0] ?? '';
  const at = labels.length - 2;
  const country = at > 0 && SECOND.has(labels[at] as string) && labels[at + 1]?.length === 2;
  return labels[country ? at - 1 : at] as string;
}

function matchersOf(site: string): SiteMatcher[] {
  const host = hostOf(site);
  const path = pathOf(site);
  if (!host) return [];
  // A title can't say which part of a site it is.
  if (path) return [{ site: host + path, host, path }];
  const shapes = own(SHAPES, host);
  if (shapes) return [{ site: host }, ...shapes.map((re) => ({ site: host, re }))];
  const word = siteWord(site);
  // A short word would be found in anything.
  if (word.length < SHORTEST_WORD) return [{ site: host }];
  const exact = word.replace(/[.-]/g, '\\$&');
  return [{ site: host, re: new RegExp(`(?:^|[^\\p{L}\\p{N}])${exact}(?=$|[^\\p{L}\\p{N}])`, 'iu') }];
}

/** Those of the sites that can be held shut. By a title alone no part of a site is known, nor one with a short name. */
export const holdable = (sites: readonly string[], seesPages: boolean): string[] =>
  sites.filter((site) => matchersOf(site).some(({ re }) => seesPages || re));

export const siteMatchers = (sites: readonly string[]): SiteMatcher[] => sites.flatMap(matchersOf);

export const config = (apps: readonly string[], sites: readonly string[]): HoldConfig => ({
  apps: new Set(apps.map(procName).filter((name) => name && !SELF.has(name) && !NEVER.has(name))),
  sites: siteMatchers(sites),
});

export function onSite(address: string, host: string, path = ''): boolean {
  const at = hostOf(address);
  if (!at || (at !== host && !at.endsWith(`.${host}`))) return false;
  const within = pathOf(address);
  return !path || within === path || within.startsWith(`${path}/`);
}

export function decide(window: FrontWindow | null, hold: HoldConfig | null): Hit | null {
  if (!window?.name || !hold || SELF.has(window.name) || NEVER.has(window.name)) return null;
  const { name, title, url } = window;
  if (hold.apps.has(name)) return { kind: 'app', label: name };
  if (!BROWSERS.has(name)) return null;
  // An address that was read is final: a search for a site has its name in the title, too.
  const found = hold.sites.find(({ site, host = site, path, re }) =>
    url ? onSite(url, host, path) : !!title && !!re?.test(title),
  );
  return found ? { kind: 'site', label: found.site } : null;
}

/**
 * What is to be done about a hit, in this order. Asked to close, an editor asks back in a window of its own: that is an
 * answer, and the question stays where it is.
 */
export function respond(hit: Hit | null, window: FrontWindow | null, memo: Memo, now: number): Command[] {
  if (!hit || !window) return [];
  const { hwnd, pid, title, url } = window;
  if (hit.kind === 'site') {
    const key = JSON.stringify([hwnd, title, url]);
    // Its title may be drawn late, and the next tab isn't meant.
    if (now - (memo.get(key)?.at ?? Number.NEGATIVE_INFINITY) < TAB_MS) return [];
    memo.set(key, { at: now, hwnd });
    return ['tab'];
  }
  const key = pid > 1 ? `process ${pid}` : `window ${hwnd}`;
  const asked = memo.get(key);
  const since = asked ? now - asked.at : RETRY_MS;
  if (asked && since < RETRY_MS) {
    if (asked.hwnd !== hwnd) {
      asked.other = true;
      return [];
    }
    if (since < ASKED_MS) return [];
    if (!asked.other) {
      memo.delete(key);
      return ['kill'];
    }
  }
  memo.set(key, { at: now, hwnd, other: !!asked && (!!asked.other || asked.hwnd !== hwnd) });
  return ['min', 'close'];
}
