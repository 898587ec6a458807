// What can be set from outside: `TOLVEK_PORT=8090` or `--port 8090`, the flag being the stronger.
import { createPublicKey } from 'node:crypto';
import { isIP } from 'node:net';
import { domainToASCII } from 'node:url';
import { type PublicKey, pubOf } from '../../web/lib/e2e/public-key.ts';

export type Settings = {
  port: number;
  host: string;
  /** Folder of the database and the keys, or ":memory:". */
  data: string;
  /** The site's own address, as links in mails give it. Empty: where the server listens. */
  site: string;
  origins: string[];
  /** Addresses of proxies whose forwarded headers count. */
  proxy: string[];
  countryHeader: string;
  country: string | null;
  weather: boolean;
  /** "folder", or the address of a mail server. */
  mail: string;
  /** The domain of the addresses that people can mail tasks to. Empty: there are none. */
  mailInDomain: string;
  /** Where mail for them arrives. */
  mailInPort: number;
  turnstile: string;
  /** The public key whose owner can open chats; without one nobody but their members can. */
  escrow: PublicKey | null;
  /** The calendar server of Apple's accounts; without one they can't be connected. */
  caldav: string;
  /** Google's and Outlook's calendars are stood in for by practice accounts; or "off". */
  calendars: string;
  /** What is switched off for a while. */
  off: string[];
  /** "on", "off", or the address of a push service on this machine that stands in for those of the browsers' makers. */
  push: string;
  /** Challenges have a board with names, for pages that show one. */
  boards: boolean;
  /** The status page shows how the last 90 days were. */
  history: boolean;
  /** The language model that may be asked: where it is, its name there, and the key that opens it. */
  model: { url: string; name: string; key: string } | null;
  /** Words that were sent to the model are kept, without whose they were, unless somebody objects. */
  training: boolean;
  limits: boolean;
  test: boolean;
};

export class BadSetting extends Error {}

const bad = (name: string, wants: string) => new BadSetting(`The setting "${name}" must be ${wants}.`);

type Reader<T> = (text: string, name: string) => T;

const number: Reader<number> = (text, name) => {
  if (!/^\d{1,5}$/.test(text) || Number(text) > 65535) throw bad(name, 'a port: 0 to 65535');
  return Number(text);
};
const text: Reader<string> = (value) => value;
const onOff: Reader<boolean> = (value, name) => {
  if (/^(on|true|1|yes|)$/.test(value)) return true;
  if (/^(off|false|0|no)$/.test(value)) return false;
  throw bad(name, '"on" or "off"');
};
const list: Reader<string[]> = (value) => value.split(/[\s,]+/).filter(Boolean);

const origin: Reader<string> = (value, name) => {
  if (!value) return '';
  const url = URL.canParse(value) ? new URL(value) : null;
  if (!url || !/^https?:$/.test(url.protocol))
    throw bad(name, 'an address that begins with http:// or https://');
  return url.origin;
};

const READ: { [K in keyof Settings]: [usual: string, read: Reader<Settings[K]>] } = {
  port: ['8080', number],
  host: ['127.0.0.1', text],
  data: ['data', text],
  site: ['', origin],
  origins: ['', (value, name) => list(value, name).map((each) => origin(each, name))],
  proxy: [
    '',
    (value, name) => {
      const all = list(value, name);
      if (!all.every((each) => isIP(each))) throw bad(name, "the proxy's IP address, or several with commas");
      return all;
    },
  ],
  countryHeader: ['', (value) => value.toLowerCase()],
  country: [
    '',
    (value, name) => {
      if (value && !/^[a-z]{2}$/i.test(value)) throw bad(name, 'two letters, such as "de"');
      return value.toLowerCase() || null;
    },
  ],
  weather: ['on', onOff],
  mail: [
    'folder',
    (value, name) => {
      if (value !== 'folder' && !/^smtps?:\/\/[^/]+$/.test(value))
        throw bad(
          name,
          '"folder" or a mail server\'s address, such as smtps://name:password@mail.example.org',
        );
      return value;
    },
  ],
  mailInDomain: [
    '',
    (value, name) => {
      const domain = domainToASCII(value);
      if (value && !/^[a-z\d-]+(\.[a-z\d-]+)*$/.test(domain))
        throw bad(name, 'a domain, such as in.example.org');
      return domain;
    },
  ],
  mailInPort: ['2525', number],
  turnstile: ['', text],
  escrow: [
    '',
    (value, name) => {
      if (!value) return null;
      try {
        const key = pubOf(JSON.parse(value));
        createPublicKey({ key, format: 'jwk' });
        return key;
      } catch {
        throw bad(name, 'a public P-256 key as a JSON Web Key, without its private part');
      }
    },
  ],
  caldav: [
    'https://caldav.icloud.com',
    (value, name) => {
      if (!value) return '';
      const url = URL.canParse(value) ? new URL(value) : null;
      if (!url || !/^https?:$/.test(url.protocol) || url.username || url.password)
        throw bad(name, "a calendar server's address, or empty");
      return url.href;
    },
  ],
  calendars: [
    'pretend',
    (value, name) => {
      if (!/^(pretend|off)$/.test(value)) throw bad(name, '"pretend" or "off"');
      return value;
    },
  ],
  off: [
    '',
    (value, name) => {
      const all = list(value, name);
      if (!all.every((each) => /^(chat|feeds|meet)$/.test(each)))
        throw bad(name, '"chat", "feeds", "meet", several with commas between them, or nothing');
      return all;
    },
  ],
  push: [
    'on',
    (value, name) => {
      if (!/^(on|off|http:\/\/(localhost|127\.0\.0\.1):\d{1,5})$/.test(value))
        throw bad(name, '"on", "off" or the address of a push service on this machine');
      return value;
    },
  ],
  boards: ['off', onOff],
  history: ['off', onOff],
  model: [
    '',
    (value, name) => {
      const [address = '', model = '', key = '', ...more] = value.split(/\s+/);
      if (!address) return null;
      // Whatever is wrong with it, the key is never said.
      const url = URL.canParse(address) ? new URL(address) : null;
      if (!url || !/^https?:$/.test(url.protocol) || url.username || !model || more.length)
        throw bad(
          name,
          'the address of a chat-completions service, the name of a model there and, if it wants one, a key, with blanks between them, such as "http://localhost:11434/v1 llama3.2"',
        );
      return { url: address.replace(/\/+$/, ''), name: model, key };
    },
  ],
  training: ['off', onOff],
  limits: ['on', onOff],
  test: ['off', onOff],
};

/** Flags that are no settings of the server are left to whoever else reads them. */
export function readSettings(flags: readonly string[], env: Record<string, string | undefined>): Settings {
  const given = new Map<string, string>();
  for (let i = 0; i < flags.length; i++) {
    const [, name, joined] = /^--([A-Za-z]+)(?:=(.*))?$/s.exec(flags[i]!) ?? [];
    if (!name) continue;
    const next = flags[i + 1];
    given.set(name, joined ?? (next !== undefined && !next.startsWith('--') ? next : ''));
  }
  const settings = Object.fromEntries(
    Object.entries(READ).map(([name, [usual, read]]) => [
      name,
      (read as Reader<unknown>)(
        (given.get(name) ?? env[`TOLVEK_${name.toUpperCase()}`] ?? usual).trim(),
        name,
      ),
    ]),
  ) as Settings;
  if (settings.test && !/^(127\.0\.0\.1|::1|localhost)$/.test(settings.host))
    throw new BadSetting('The controls for trying things ("test") are only there on 127.0.0.1.');
  return settings;
}
