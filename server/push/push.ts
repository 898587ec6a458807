// Reaching people whose pages are closed: the server's key, the browsers that asked to hear from here, and the sending.
import { brand } from '../../web/lib/brand.ts';
import { type Account, accountOf, isProtected } from '../accounts/accounts.ts';
import { type Fields, record, text } from '../base/fields.ts';
import { shownBy } from '../base/local.ts';
import type { Note } from '../base/notes.ts';
import { checkName, linkOf, post, Unasked } from '../base/outside.ts';
import { badInput } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { type Keys, Signer, seal } from './sealed.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
/** A browser that never says goodbye must not add up to a crowd. */
const MOST = 20;
const TRIES = 3;
const PAUSE_MS = 2000;
const NIGHT = { from: 22 * 60, to: 7 * 60 };

/** What a browser is told. The worker there reads it. */
export type Message = {
  title: string;
  body: string;
  tag: string;
  /** It makes no sound. */
  silent?: true;
  /** It is heard, also in the place of an earlier one. */
  again?: true;
  /** It stands until it is answered. */
  stays?: true;
};

export type Subscription = Keys & { id: number; account: number; endpoint: string };

/** Somebody who may be told something now. */
export type Hearer = {
  account: Account;
  /** What the account holds, as its devices last saved it. */
  data: Fields;
  /** At night only what they wait for reaches somebody with extra protection. */
  night: boolean;
};

/** Whether a moment lies in the quiet hours of somebody with extra protection. */
export function isNight(account: Account, at: number): boolean {
  const { minute } = shownBy(account, at);
  return (minute >= NIGHT.from || minute < NIGHT.to) && isProtected(account, at);
}

export class Push {
  private readonly signer: Signer;
  private readonly jobs: (() => void)[] = [];

  constructor(private readonly services: Services) {
    const { site, key } = services;
    // Makers refuse a signature that names no real site.
    const contact = site.startsWith('https://') ? site : `https://${brand.get().domain}`;
    this.signer = new Signer(key.sign('push'), contact);
  }

  get on(): boolean {
    return this.services.settings.push !== 'off';
  }
  get publicKey(): string {
    return this.signer.publicKey;
  }

  /** The browsers of an account, or the one that belongs to a sign-in. */
  browsers(account: number, token?: string): Subscription[] {
    const all = 'select * from subscription where account = ?';
    return token
      ? this.services.store.all(`${all} and token = ?`, account, Buffer.from(token, 'hex'))
      : this.services.store.all(all, account);
  }

  /** Nothing when they want to hear nothing, or have left meanwhile. */
  hearer(id: number, now: number): Hearer | null {
    const { store } = this.services;
    const row = store.one<{ data: string }>('select data from state where account = ?', id);
    const data = row ? (JSON.parse(row.data) as Fields) : {};
    if (data['notifOn'] === false || !store.one('select 1 from account where id = ?', id)) return null;
    const account = accountOf(this.services, id);
    return { account, data, night: isNight(account, now) };
  }

  /** Work for later, one piece at a time: whoever asks the server something meanwhile gets in between. */
  soon(job: () => void): void {
    if (this.jobs.push(job) === 1) setImmediate(() => this.next());
  }
  private next(): void {
    try {
      this.jobs[0]!();
    } catch (fault) {
      console.error('A push could not be made:', fault);
    }
    this.jobs.shift();
    if (this.jobs.length) setImmediate(() => this.next());
  }

  /** `trueMs`: for so long from now the words are true. */
  send(to: Subscription, message: Message, trueMs: number): void {
    this.soon(
      () =>
        void this.carry(to, message, Date.now() + trueMs).catch((fault) =>
          console.error('A push failed:', fault),
        ),
    );
  }

  private async carry(to: Subscription, message: Message, until: number): Promise<void> {
    const { store, settings } = this.services;
    const sealed = seal(JSON.stringify(message), to);
    for (let n = 0; n < TRIES; n++) {
      const left = Math.ceil((until - Date.now()) / 1000);
      if (left <= 0 || !this.on) return;
      const headers = {
        Authorization: this.signer.header(new URL(to.endpoint).origin),
        'Content-Encoding': 'aes128gcm',
        'Content-Length': sealed.length,
        'Content-Type': 'application/octet-stream',
        TTL: left,
        Urgency: 'high',
      };
      const status = await post(to.endpoint, headers, sealed, settings.push).catch(() => 0);
      if (status >= 200 && status < 300) return;
      // That browser is gone, with all that was planned for it.
      if (status === 404 || status === 410) {
        await store.write(() => store.run('delete from subscription where id = ?', to.id));
        return;
      }
      await new Promise((done) => setTimeout(done, PAUSE_MS * 4 ** n).unref());
    }
  }

  /** What happens among people. An open page says it itself. */
  note = (id: number, { name, tag, values: given, when, awaited, always }: Note): void => {
    const { words, live, clock } = this.services;
    if (!this.on || (live.isOpen(id) && !always)) return;
    const to = this.browsers(id);
    if (!to.length) return;
    const hearer = this.hearer(id, clock.now());
    if (!hearer || (hearer.night && !awaited)) return;
    const language = hearer.account.language ?? 'en';
    const values = when === undefined ? given : { ...given, when: whenText(hearer.account, when) };
    const title = words.say(language, `v2.push.${name}T`, values);
    const body = words.say(language, `v2.push.${name}B`, values);
    for (const each of to)
      this.send(each, { title, body, tag }, name === 'chat' || name === 'group' ? 24 * HOUR : HOUR);
  };
}

/** "Tue 14:30", as somebody's own clock shows it. */
function whenText({ locale, language, zone, tz_min }: Account, at: number): string {
  const how = { weekday: 'short', hour: '2-digit', minute: '2-digit' } as const;
  // The pages' English is that of Britain.
  const shown = new Intl.DateTimeFormat(locale ?? (language === 'en' ? null : language) ?? 'en-GB', {
    ...how,
    timeZone: zone ?? 'UTC',
  });
  return shown.format(zone ? at : at + tz_min * MIN);
}

/** A browser's keys as the push standard writes them. */
function keysIn(subscription: Fields): Keys {
  const keys = record(subscription, 'keys');
  const p256dh = Buffer.from(text(keys, 'p256dh', 80, 100), 'base64url');
  const auth = Buffer.from(text(keys, 'auth', 20, 30), 'base64url');
  if (auth.length !== 16) throw badInput();
  try {
    // A key that nothing can be sealed for is found out now.
    seal('', { p256dh, auth });
  } catch {
    throw badInput();
  }
  return { p256dh, auth };
}

export function pushRoutes(routes: Routes, services: Services): Push {
  const { store, settings, kept, notes } = services;
  const push = new Push(services);
  notes.bring = push.note;
  // Where each one is reached opens a way to it, so only how many there are is told.
  kept.push({ take: (account) => ({ devices: push.browsers(account).length }) });

  routes.signed('GET', '/api/push/key', () => ({ key: push.publicKey, enabled: push.on }));

  routes.signed('POST', '/api/push/subscribe', async ({ account, body, token }) => {
    const subscription = record(body, 'subscription');
    const endpoint = text(subscription, 'endpoint', 1, 2000);
    const { p256dh, auth } = keysIn(subscription);
    try {
      if (!URL.canParse(endpoint) || new URL(endpoint).origin !== settings.push)
        await checkName(linkOf(endpoint));
    } catch (fault) {
      throw fault instanceof Unasked ? badInput() : fault;
    }
    await store.write(() => {
      // Whoever used this browser before hears no more in it.
      store.run('delete from subscription where endpoint = ? and account <> ?', endpoint, account);
      store.run(
        `insert into subscription (account, token, endpoint, p256dh, auth) values (?, ?, ?, ?, ?)
         on conflict (endpoint) do update set token = excluded.token, p256dh = excluded.p256dh, auth = excluded.auth`,
        account,
        Buffer.from(token.hash, 'hex'),
        endpoint,
        p256dh,
        auth,
      );
      store.run(
        `delete from subscription where account = ? and id not in
         (select id from subscription where account = ? order by id desc limit ${MOST})`,
        account,
        account,
      );
    });
    return {};
  });

  return push;
}

/** Of an account's browsers the one at this address, or nothing. */
export const browserAt = ({ store }: Services, account: number, endpoint: string): Subscription | undefined =>
  store.one('select * from subscription where account = ? and endpoint = ?', account, endpoint);
