// Which addresses belong to the application, and which of them its window may show.
import { brand } from '../../web/lib/brand.ts';

const home = (): string => brand.get().domain;

/** Where the application is, unless TOLVEK_URL says otherwise. */
export const DEFAULT = `https://${home()}/app.html`;

const parsed = (address: string): URL | null => (URL.canParse(address) ? new URL(address) : null);

/** Only an address that nobody on the way can answer for. */
export function appUrl(override?: string): string {
  const url = parsed(override ?? '');
  const sure = url?.protocol === 'https:' || (url?.protocol === 'http:' && url.hostname === 'localhost');
  return url && sure ? url.href : DEFAULT;
}

const baseHost = (app: string): string => parsed(app)?.hostname.replace(/^www\./, '') || home();

export function allowedHost(host: string, app: string): boolean {
  const asked = host.toLowerCase();
  const within = (name: string) => asked === name || asked.endsWith(`.${name}`);
  return !!asked && (within(baseHost(app || DEFAULT)) || within(home()));
}

export function isAppUrl(address: string, app: string): boolean {
  const url = parsed(address);
  if (!url || !allowedHost(url.hostname, app)) return false;
  if (url.protocol === 'https:') return true;
  return url.protocol === 'http:' && url.hostname === 'localhost' && baseHost(app) === 'localhost';
}

/** Connecting a calendar goes through them, in the application's own window. */
export const SIGN_IN: readonly string[] = [
  'accounts.google.com',
  'login.microsoftonline.com',
  'login.live.com',
  'account.live.com',
];

/** A program is fetched and run by the browser, which says where it came from. */
const PROGRAM = /\.(?:exe|apk|zip|msi|dmg)$/i;

/** `pages`: the address of the folder with the program's own pages. */
export function mayNavigate(address: string, app: string, pages: string): boolean {
  const url = parsed(address);
  if (!url || PROGRAM.test(url.pathname)) return false;
  if (url.protocol === 'file:') return isOwnPage(address, pages);
  if (url.protocol !== 'https:' && !(url.protocol === 'http:' && url.hostname === 'localhost')) return false;
  return allowedHost(url.hostname, app) || SIGN_IN.includes(url.hostname);
}

/** One of the program's own pages: a file right in that folder. */
export function isOwnPage(address: string, pages: string): boolean {
  const folder = `${pages.replace(/\/$/, '')}/`;
  const page = address.replace(/[?#].*$/, '');
  return page.startsWith(folder) && /^\w+\.html$/.test(page.slice(folder.length));
}

/** What the system may be handed to open: pages in the browser, letters in the mail program, and a help line's number. */
export const opensOutside = (address: string): boolean =>
  ['https:', 'http:', 'mailto:', 'tel:'].includes(parsed(address)?.protocol ?? '');
