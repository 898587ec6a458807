// What may be written to others: tidied, and without links that hide where they go. It is sealed on this device, so
// nobody behind it could look any more.
import { cut } from '../core/records/hold.ts';

const MESSAGE_MAX = 1000;

/** All but tab and the ends of lines. */
const CONTROLS = /[\u0000-\u0008\u000b\u000c\u000e-\u001f\u007f]/g;

export const chatCleanText = (value: unknown): string =>
  typeof value === 'string'
    ? cut(
        value
          .replace(CONTROLS, '')
          .replace(/\n{3,}/g, '\n\n')
          .trim(),
        MESSAGE_MAX,
      )
    : '';

/** Public services that put another address in front of the real one. */
const CHAT_SHORTENERS = [
  'bit.ly',
  'bl.ink',
  'buff.ly',
  'cutt.ly',
  'goo.gl',
  'is.gd',
  'j.mp',
  'lnkd.in',
  'ow.ly',
  'rb.gy',
  'rebrand.ly',
  's.id',
  'shorturl.at',
  'soo.gd',
  't.co',
  't.ly',
  'tiny.cc',
  'tinyurl.com',
  'trib.al',
  'v.gd',
];

const CHAT_URL_RE = /\b(?:[a-z][a-z\d+.-]*:\/\/|www\.)[^\s<>"']+/gi;

/** As a whole name, also with the full stop of a sentence behind it. */
const NAMED = new RegExp(
  `(?<![\\p{L}\\p{N}.-])(?:${CHAT_SHORTENERS.map((name) => name.replace('.', '\\.')).join('|')})\\.?(?![\\p{L}\\p{N}.-])`,
  'iu',
);

const isShortener = (host: string): boolean =>
  CHAT_SHORTENERS.some((name) => host === name || host.endsWith(`.${name}`));

function isHidden(link: string): boolean {
  const address = /^www\./i.test(link) ? `https://${link}` : link;
  if (!URL.canParse(address)) return true;
  const { protocol, username, password, hostname, port } = new URL(address);
  const host = hostname.toLowerCase().replace(/\.$/, '');
  return (
    !/^https?:$/.test(protocol) ||
    Boolean(username || password) ||
    !host.includes('.') ||
    host.startsWith('[') ||
    /^\d{1,3}(\.\d{1,3}){3}$/.test(host) ||
    host.split('.').some((label) => label.startsWith('xn--')) ||
    !['', '80', '443'].includes(port) ||
    isShortener(host)
  );
}

/** What stands in the way of sending a text. */
export const chatLinkProblem = (text: string): 'link' | '' =>
  NAMED.test(text) || (text.match(CHAT_URL_RE) ?? []).some(isHidden) ? 'link' : '';
