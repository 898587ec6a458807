// A calendar account at a server that speaks CalDAV, such as iCloud's. The password goes to the server that the setting
// names and to hosts of its domain, wherever an answer points.
import { isIP } from 'node:net';
import { type Answer, ask, Unasked } from '../base/outside.ts';
import type { Threads } from '../base/thread.ts';
import { eventsOf, nameIn, textOf } from './event-text.ts';
import {
  type Busy,
  Denied,
  type Found,
  type Listed,
  Missing,
  type Provider,
  type Standing,
  type Window,
  type Written,
} from './provider.ts';
import { type Answered, answersIn, type Element, within } from './xml.ts';

const MB = 1024 * 1024;
/**
 * Four redirects make five requests at most, as the first one counts as well.
 */
const REDIRECTS = 4;
/** A server may take long over a calendar of many thousand events. */
const READ_MS = 180_000;

export type Login = { id: string; password: string };

/**
 * The prefixes bound here are the ones the property names in asking() must use: d, c and s. Each
 * is one letter long, which find() relies on when it cuts a prefix off.
 */
const SPACES =
  'xmlns:d="DAV:" xmlns:c="urn:ietf:params:xml:ns:caldav" xmlns:s="http://calendarserver.org/ns/"';
const asking = (...names: string[]) =>
  `<d:propfind ${SPACES}><d:prop>${names.map((name) => `<${name}/>`).join('')}</d:prop></d:propfind>`;
/**
 * 1_800_000_000_000 becomes 20270115T080000Z: UTC, without dashes, colons or milliseconds.
 */
const compact = (instant: number) => new Date(instant).toISOString().replace(/[-:]|\.\d+/g, '');

/**
 * Without a window there is no time range, and the server is asked for every event of the
 * calendar.
 */
function eventsAsked(window?: Window): string {
  const range = window ? `<c:time-range start="${compact(window.from)}" end="${compact(window.to)}"/>` : '';
  return `<c:calendar-query ${SPACES}><d:prop><d:getetag/><c:calendar-data/></d:prop><c:filter><c:comp-filter name="VCALENDAR"><c:comp-filter name="VEVENT">${range}</c:comp-filter></c:comp-filter></c:filter></c:calendar-query>`;
}

/**
 * The name goes into the XML as it is, so it must hold no markup; make() passes a fixed word.
 */
const making = (name: string) =>
  `<c:mkcalendar ${SPACES}><d:set><d:prop><d:displayname>${name}</d:displayname><c:supported-calendar-component-set><c:comp name="VEVENT"/></c:supported-calendar-component-set></d:prop></d:set></c:mkcalendar>`;

/** iCloud's server sends on to others beside it, which is why a name that begins with "caldav" stands for its domain. */
export function mayKnow(address: URL, server: URL): boolean {
  // Comes before the comparison of origins, because an origin leaves out a name and password
  // written into the address.
  if (address.username || address.password) return false;
  // The named server itself passes whatever its port or protocol, so one on http at a local
  // address can be used.
  if (address.origin === server.origin) return true;
  // From caldav.icloud.com this leaves icloud.com, and p42-caldav.icloud.com ends with
  // ".icloud.com" while evilicloud.com does not. The dot asked for inside the domain keeps a
  // server called caldav.com from opening all of ".com", and an IP address has no hosts below it.
  const domain = server.hostname.replace(/^caldav\./, '');
  return (
    address.protocol === 'https:' &&
    !address.port &&
    !isIP(domain) &&
    domain.includes('.') &&
    address.hostname.endsWith(`.${domain}`)
  );
}

/**
 * All requests go through ask(), which guards where the password travels. The one piece of state
 * that changes is the home: find() sets it, and list() and make() build on it, so an account
 * without a known home needs find() first. Faults come in three kinds: Denied for a refused login,
 * Missing for something that is gone, and Unasked for an answer that can't be used. Changes to
 * events report a lost race as false instead of throwing.
 */
export class CalDav implements Provider {
  private readonly server: URL;

  /** `home` is where the account's calendars lie, once that is known. */
  constructor(
    server: string,
    private readonly login: Login,
    private readonly reader: Threads,
    private readonly zone: string | null,
    private home = '',
    private readonly now: () => number = Date.now,
  ) {
    this.server = new URL(server);
  }

  /**
   * Follows redirects itself, with method and body unchanged, and returns as `at` the address that
   * answered in the end, against which relative links have to be resolved. Headers of the caller
   * come last and win, which is how write() replaces the XML content type.
   */
  private async ask(
    method: string,
    address: string | URL,
    more: {
      depth?: '0' | '1';
      body?: string;
      headers?: Record<string, string>;
      most?: number;
      ms?: number;
    } = {},
  ): Promise<Answer & { at: URL }> {
    const { depth, body, headers, most = 4 * MB, ms } = more;
    let at = new URL(String(address), this.home || this.server.href);
    for (let i = 0; i <= REDIRECTS; i++) {
      // Stands inside the loop so that each redirect is checked before the password is sent there,
      // not just the first address.
      if (!mayKnow(at, this.server)) throw new Unasked('private');
      const answer = await ask(at, {
        method,
        headers: {
          Authorization: `Basic ${Buffer.from(`${this.login.id}:${this.login.password}`).toString('base64')}`,
          'User-Agent': 'Tolvek',
          ...(depth && { Depth: depth }),
          ...(body && { 'Content-Type': 'application/xml; charset=utf-8' }),
          ...headers,
        },
        ...(body !== undefined && { body }),
        most,
        ...(ms && { ms }),
        named: this.server.origin,
      });
      const { status } = answer;
      const to = answer.headers.location;
      // A redirect without a usable Location is handed back like any other answer, and the callers
      // turn it down by its status.
      if (status >= 300 && status < 400 && to && URL.canParse(to, at.href)) at = new URL(to, at);
      else if (status === 401) throw new Denied();
      else return { ...answer, at };
    }
    throw new Unasked('unreachable');
  }

  /**
   * Anything but a 207 becomes a fault here, so callers only ever see parsed answers.
   */
  private async props(address: string | URL, depth: '0' | '1', ...names: string[]) {
    // To say what has changed, a server may have to look through all of a large calendar.
    const ms = depth === '1' ? READ_MS : undefined;
    const { status, text, at } = await this.ask('PROPFIND', address, { depth, body: asking(...names), ms });
    if (status === 403) throw new Denied();
    if (status === 404 || status === 410) throw new Missing();
    if (status !== 207) throw new Unasked('unreachable');
    return { at, answers: answersIn(text) };
  }

  /** Finds where the calendars lie: the server says who is asking, and that person's page says the rest. */
  async find(): Promise<string> {
    // One step of the way: asks an address for one property and takes the link inside it. If the
    // property can't be found by name, a link elsewhere among the answer's properties will do. It
    // is resolved against `at`, since a redirect may have led to another host.
    const follow = async (from: string | URL, name: string): Promise<URL> => {
      const { at, answers } = await this.props(from, '0', name);
      const wanted = name.slice(2);
      for (const { props } of answers) {
        const href = within(within(props, wanted) ?? props, 'href')?.text.trim();
        if (href && URL.canParse(href, at.href)) return new URL(href, at);
      }
      throw new Unasked('unreachable');
    };
    // A refused login is final, as the same password would be refused again. After any other fault
    // the well-known address gets a try.
    const person = await follow(this.server, 'd:current-user-principal').catch((fault) => {
      if (fault instanceof Denied) throw fault;
      return follow(new URL('/.well-known/caldav', this.server.href), 'd:current-user-principal');
    });
    this.home = (await follow(person, 'c:calendar-home-set')).href;
    return this.home;
  }

  /**
   * A home that is gone is looked for once more. If it is missing again, that is reported as
   * unreachable, so callers of list() never see Missing.
   */
  async list(): Promise<Listed[]> {
    try {
      // The await is needed: without it the promise would leave the try block and its fault would
      // pass the catch by.
      return await this.listed();
    } catch (fault) {
      if (!(fault instanceof Missing)) throw fault;
    }
    try {
      // Accounts are moved to other servers now and then.
      await this.find();
      return await this.listed();
    } catch (fault) {
      throw fault instanceof Missing ? new Unasked('unreachable') : fault;
    }
  }

  private async listed(): Promise<Listed[]> {
    const { at, answers } = await this.props(
      this.home,
      '1',
      'd:resourcetype',
      'd:displayname',
      'c:supported-calendar-component-set',
      's:getctag',
    );
    // Links are made absolute here, so that a ref works later whatever the home has become. A
    // server that gives no ctag leaves the tag empty.
    return answers.filter(isCalendar).map(({ href, props }) => ({
      ref: new URL(href, at).href,
      name: textIn(props, 'displayname').slice(0, 120),
      tag: textIn(props, 'getctag'),
    }));
  }

  /**
   * T is only a promise to the compiler: it has to be Busy with a window and Found without one, as
   * busy() and read() pass it.
   */
  private async events<T>(calendar: string, window?: Window): Promise<T[]> {
    const { status, text } = await this.ask('REPORT', calendar, {
      depth: '1',
      body: eventsAsked(window),
      most: 48 * MB,
      ms: READ_MS,
    });
    // With a window, a 403 counts as a calendar that is gone; without one it ends as unreachable
    // below.
    if (status === 404 || status === 410 || (window && status === 403)) throw new Missing();
    if (status !== 207) throw new Unasked('unreachable');
    // The text can be up to 48 MB, so it goes to the reader instead of being parsed here, where it
    // would hold up every other request.
    const answer = await this.reader.answer(this.login.id, {
      calls: [{ answer: text, zone: this.zone, ...(window && { window }) }],
    });
    // One call went in, so one result comes out: a list, or an object with an error when the text
    // could not be read.
    const [found] = (JSON.parse(answer) as { results: (T[] | { error: string })[] }).results;
    if (!Array.isArray(found)) throw new Unasked('unreachable');
    return found;
  }

  busy(calendar: string, window: Window): Promise<Busy[]> {
    return this.events<Busy>(calendar, window);
  }

  read(calendar: string): Promise<Found[]> {
    return this.events<Found>(calendar);
  }

  /**
   * The calendar's address must end with a slash. The name is encoded, so "a/b" becomes a%2Fb.ics
   * and stays a single segment.
   */
  private readonly at = (calendar: string, name: string) => `${calendar}${encodeURIComponent(name)}.ics`;

  /**
   * Null means that the event is gone; an answer without a readable event is a fault instead, so
   * that the two are not confused. The raw text is kept because write() builds the new version on
   * it.
   */
  async one(calendar: string, name: string): Promise<Standing | null> {
    const { status, text, headers } = await this.ask('GET', this.at(calendar, name));
    if (status === 404 || status === 410) return null;
    const [found] = status === 200 ? eventsOf(text, name, { zone: this.zone }) : [];
    if (!found) throw new Unasked('unreachable');
    return { found, tag: headers.etag ?? '', text };
  }

  /**
   * Without `there` the event is only created, never written over one of the same name. False
   * means the condition failed: the event was changed, removed or made in the meantime, and the
   * caller has to look again.
   */
  async write(calendar: string, name: string, event: Written, there: Standing | null): Promise<boolean> {
    const { status } = await this.ask('PUT', this.at(calendar, name), {
      body: textOf(name, event, this.now(), there?.text),
      headers: {
        'Content-Type': 'text/calendar; charset=utf-8',
        ...(there ? held(there) : { 'If-None-Match': '*' }),
      },
    });
    if (status === 412) return false;
    if (status >= 300) throw new Unasked('unreachable');
    return true;
  }

  /**
   * An event that is gone already counts as removed. Without `there` it is deleted in whatever
   * state it is.
   */
  async remove(calendar: string, name: string, there?: Standing): Promise<boolean> {
    const { status } = await this.ask('DELETE', this.at(calendar, name), { headers: held(there) });
    if (status === 412) return false;
    if (status >= 300 && status !== 404 && status !== 410) throw new Unasked('unreachable');
    return true;
  }

  async make(name: string): Promise<string> {
    // Without the closing slash, resolving would replace the last segment: "x/" against
    // /1/calendars gives /1/x/, not /1/calendars/x/.
    const ref = new URL(`${name}/`, this.home.endsWith('/') ? this.home : `${this.home}/`).href;
    const { status } = await this.ask('MKCALENDAR', ref, { body: making('Tolvek') });
    // What is there already may answer in several ways; whether it is there decides.
    if (status >= 300 && !(await this.list()).some((each) => nameIn(each.ref) === name))
      throw new Unasked('unreachable');
    return ref;
  }

  async drop(calendar: string): Promise<void> {
    const { status } = await this.ask('DELETE', calendar);
    // What no longer exists counts as dropped, so the call can be repeated.
    if (status >= 300 && status !== 404 && status !== 410) throw new Unasked('unreachable');
  }
}

/** Only over what stood there when it was looked at. A weak tag proves nothing. */
const held = (there: Standing | undefined): Record<string, string> =>
  there?.tag && !there.tag.startsWith('W/') ? { 'If-Match': there.tag } : {};

/**
 * A property that is missing and one that is empty both give an empty string.
 */
const textIn = (props: Element, name: string): string => within(props, name)?.text.trim() ?? '';

/** One that holds events, and not tasks or what was sent to somebody. */
function isCalendar({ props }: Answered): boolean {
  const kind = within(props, 'resourcetype');
  if (!kind || !within(kind, 'calendar')) return false;
  // A server that doesn't say what a calendar holds gets the benefit of the doubt; one that lists
  // only VTODO is left out.
  const holds = within(props, 'supported-calendar-component-set')?.inside ?? [];
  // The attributes are raw text, hence the pattern, which takes either kind of quote and any case.
  return !holds.length || holds.some(({ attributes }) => /\bname\s*=\s*["']VEVENT["']/i.test(attributes));
}
