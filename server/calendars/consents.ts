// How somebody lets Tolvek into an account at a provider: they leave for its page, say yes there, and come back with a
// code. Here the page is one of this server's own, and so is the account behind it.
import { inZone, wallToInstant } from '../../web/lib/ics/wall.ts';
import { type Fields, text } from '../base/fields.ts';
import type { Ask, Routes } from '../base/route.ts';
import { newKey } from '../base/secrets.ts';
import type { Services } from '../base/services.ts';
import { escaped, SMALL_PAGE_HEADERS, smallPage } from '../base/small-page.ts';
import { type Kept, Pretend, someCalendars } from './pretend.ts';

/**
 * Counted anew for each of two steps: ten minutes to answer the page, then ten more to bring the
 * code back.
 */
const LASTS_MS = 10 * 60_000;
const MINUTE = 60_000;
/**
 * The keys are also the providers that Wanted allows, through keyof, so another provider starts
 * here.
 */
const NAMES = { google: 'Google', microsoft: 'Outlook' };

export type Wanted = {
  account: number;
  provider: keyof typeof NAMES;
  mayWrite: boolean;
  mayMeet: boolean;
  /** One that is there already, of which more is asked. */
  connection?: number;
};
/**
 * login.key is the key of the pretend_account row behind the consent and stands in the address of
 * its calendar page. It is made before anybody has agreed, so that the account can be looked at
 * first.
 */
export type Consent = Wanted & { login: { key: string }; name: string };

const STYLE = `<style>
form { margin: 1rem 0; display: grid; gap: .75rem; text-align: start }
label { display: grid; gap: .25rem; font-size: .9375rem }
input, button { font: inherit; color: inherit; border-radius: 12px; border: 1px solid currentcolor; padding: .625rem .875rem;
  min-height: 2.75rem; background: none; box-sizing: border-box; width: 100% }
button { background: var(--ink); color: var(--ground); border-color: var(--ink); cursor: pointer }
button.other { background: none; color: var(--ink) }
h2 { color: var(--ink); font: 600 1.25rem/1.2 Title, system-ui, sans-serif; margin: 2rem 0 0; text-align: start }
.row { display: grid; grid-template-columns: 1fr 1fr; gap: .75rem }
</style>`;

/**
 * Only the value is escaped, so the name has to be a fixed word and not something that was sent.
 */
const hidden = (name: string, value: string) =>
  `<input type="hidden" name="${name}" value="${escaped(value)}">`;

/**
 * Holds a consent in memory while it passes from begin, which hands out the page's address,
 * through answer, which swaps the page's key for a code, to take, which gives it up to the account
 * that asked. A restart forgets whatever is under way. The calendar pages work on stored rows
 * instead, so they outlive the consent.
 */
export class Consents {
  /** By the key in the page's address, and by the code that somebody comes back with. */
  private readonly asked = new Map<string, Consent & { until: number }>();
  /**
   * A yes moves the entry here under a new code, so the key in the page's address is of no use to
   * take.
   */
  private readonly given = new Map<string, Consent & { until: number }>();

  constructor(
    routes: Routes,
    private readonly services: Services,
  ) {
    // The GET and the POST of a page share one address. That is why the forms name no action: the
    // browser sends them back to where they were drawn.
    routes.open('GET', '/practice/ask/:key', (ask) => this.askPage(ask));
    routes.open('POST', '/practice/ask/:key', (ask) => this.answer(ask), { form: true });
    routes.open('GET', '/practice/calendars/:key', (ask) => this.calendarPage(ask));
    routes.open('POST', '/practice/calendars/:key', (ask) => this.change(ask), { form: true });
  }

  /** The address to leave for. */
  begin(wanted: Wanted): string {
    const now = this.services.clock.now();
    // No timer clears the maps, so each new beginning sweeps out what has run out in both.
    // Deleting from a Map while walking it is allowed.
    for (const all of [this.asked, this.given])
      for (const [key, { until }] of all) if (until < now) all.delete(key);
    const key = newKey(24);
    const name = `practice-${newKey(3).replace(/\W/g, '0').toLowerCase()}@example.org`;
    this.asked.set(key, { ...wanted, login: { key: newKey(24) }, name, until: now + LASTS_MS });
    return `${this.services.site}/practice/ask/${key}`;
  }

  /** What was agreed to, once, and only for the account that had asked. */
  take(code: string, account: number): Consent | null {
    const found = this.given.get(code);
    // An unknown code gives undefined here, which equals no account number. A code that belongs to
    // another account stays in place for its owner.
    if (found?.account !== account) return null;
    // Deleted before its age is looked at, so a code that came too late is used up as well.
    this.given.delete(code);
    return found.until < this.services.clock.now() ? null : found;
  }

  /**
   * The name picks two texts, so 'ask' gives askT as the title and askB as the body. What is
   * passed as more goes in as markup, and callers must have escaped it.
   */
  private page(
    { language }: Ask,
    name: 'ask' | 'look',
    { values = {}, more = '' }: { values?: Record<string, string>; more?: string },
  ): Response {
    const { words } = this.services;
    const title = words.say(language, `v2.server.practice.${name}T`, values);
    const says = words.say(language, `v2.server.practice.${name}B`, values);
    return new Response(smallPage({ language, title, text: says, more: STYLE + more }), {
      headers: SMALL_PAGE_HEADERS,
    });
  }

  /**
   * Unknown and expired keys get the same answer.
   */
  private gone({ language }: Ask): Response {
    const { words, site } = this.services;
    const title = words.say(language, 'v2.server.page.expiredT');
    const says = words.say(language, 'v2.server.practice.gone');
    const link = { to: `${site}/app`, text: words.say(language, 'v2.server.page.open') };
    return new Response(smallPage({ language, title, text: says, link }), {
      status: 404,
      headers: SMALL_PAGE_HEADERS,
    });
  }

  /**
   * Drawing the page changes nothing, so it can be reloaded until it is answered or its time is
   * up.
   */
  private askPage(ask: Ask): Response {
    const found = this.asked.get(ask.param('key'));
    if (!found || found.until < this.services.clock.now()) return this.gone(ask);
    const say = (key: 'reads' | 'writes' | 'meets' | 'yes' | 'no' | 'look') =>
      escaped(this.services.words.say(ask.language, `v2.server.practice.${key}`));
    return this.page(ask, 'ask', {
      values: { provider: NAMES[found.provider] },
      more: `<p>${say(found.mayWrite ? 'writes' : 'reads')}</p>${found.mayMeet ? `<p>${say('meets')}</p>` : ''}
<form method="post"><button name="say" value="yes">${say('yes')}</button>
<button class="other" name="say" value="no">${say('no')}</button></form>
<p><a href="/practice/calendars/${this.keyOf(found)}" target="_blank">${say('look')}</a></p>`,
    });
  }

  /** The account behind a consent: the one that is connected already, where more is asked of it. */
  private keyOf({ connection, login }: Consent): string {
    if (!connection) return login.key;
    const { store, key } = this.services;
    const row = store.one<{ login: Buffer }>('select login from connection where id = ?', connection);
    // The stored login is sealed JSON with the key inside. If the connection has been removed
    // meanwhile, the new key serves.
    return row ? (JSON.parse(key.open(row.login)) as { key: string }).key : login.key;
  }

  private async answer({ param, body }: Ask): Promise<Response> {
    const { clock, site } = this.services;
    const key = param('key');
    const found = this.asked.get(key);
    // Taken out before the first await, so a form that is sent twice finds nothing the second time
    // and ends as expired, not with a second code.
    this.asked.delete(key);
    let back = 'calendar_error=denied';
    if (!found || found.until < clock.now()) back = 'calendar_error=expired';
    else if (body['say'] === 'yes') {
      // The account has to be stored before the code goes out, since whoever comes back with the
      // code may use it at once.
      await this.ready(found);
      const code = newKey(24);
      // The time starts again: a page opened at 10:00 and agreed to at 10:09 gives a code that
      // holds until 10:19.
      this.given.set(code, { ...found, until: clock.now() + LASTS_MS });
      back = `calendar=${code}`;
    }
    return new Response(null, { status: 303, headers: { Location: `${site}/app.html?${back}` } });
  }

  /** Makes the account that is to be connected. */
  async ready({ account, provider, login }: Pick<Consent, 'account' | 'provider' | 'login'>): Promise<void> {
    const { store, clock } = this.services;
    // Both a look at the calendars and a yes lead here, so a second call must do no harm: an
    // existing row is ignored and keeps the events its owner has changed.
    await store.write(() =>
      store.run(
        'insert or ignore into pretend_account (key, account, provider, calendars) values (?, ?, ?, ?)',
        login.key,
        account,
        provider,
        JSON.stringify(someCalendars(clock.now())),
      ),
    );
  }

  private async calendarPage(ask: Ask): Promise<Response> {
    const { words, store } = this.services;
    const key = ask.param('key');
    // It can be looked at before anybody has said yes.
    const asked = [...this.asked.values()].find(({ login }) => login.key === key);
    if (asked) await this.ready(asked);
    const row = store.one<{ zone: string | null }>(
      'select zone from pretend_account join account on account = id where key = ?',
      key,
    );
    if (!row) return this.gone(ask);
    const say = (name: 'empty' | 'name' | 'when' | 'save' | 'remove') =>
      escaped(words.say(ask.language, `v2.server.practice.${name}`));
    const one = (calendar: string, event: Kept) => {
      const isDay = 'day' in event;
      const at = isDay ? null : inZone(event.start, row.zone);
      // Minutes of the day become the padded clock that a datetime-local field needs: 545 gives 9
      // and 5, and so 09:05.
      const clock =
        at && [Math.floor(at.min / 60), at.min % 60].map((n) => String(n).padStart(2, '0')).join(':');
      // Each event is a form of its own, and the hidden fields tell change which one is meant.
      // Removing skips the browser's checks, so it works with an emptied name or time.
      return `<form method="post">${hidden('calendar', calendar)}${hidden('event', event.name)}
<label>${say('name')}<input name="title" value="${escaped(event.title)}" maxlength="120" required></label>
<label>${say('when')}<input name="when" type="${isDay ? 'date' : 'datetime-local'}" value="${isDay ? event.day : `${at!.date}T${clock}`}" required></label>
<div class="row"><button name="do" value="save">${say('save')}</button>
<button class="other" name="do" value="remove" formnovalidate>${say('remove')}</button></div></form>`;
    };
    const calendars = new Pretend(store, key).calendars().map(({ ref, name, events }) => {
      const list = events.map((event) => one(ref, event)).join('');
      return `<h2>${escaped(name)}</h2>${list || `<p>${say('empty')}</p>`}`;
    });
    return this.page(ask, 'look', { more: calendars.join('') });
  }

  private async change(ask: Ask): Promise<Response> {
    const { store } = this.services;
    const key = ask.param('key');
    const row = store.one<{ zone: string | null }>(
      'select zone from pretend_account join account on account = id where key = ?',
      key,
    );
    if (!row) return this.gone(ask);
    // A field that is refused changes nothing and isn't reported: the page is drawn again with
    // what is stored. The 303 makes that a GET, so a reload doesn't send the form twice.
    await changeEvent(new Pretend(store, key), ask.body, row.zone).catch(() => undefined);
    return new Response(null, { status: 303, headers: { Location: `/practice/calendars/${key}` } });
  }
}

/** As its owner does it: another name, another time of the same length, or away with it. */
async function changeEvent(account: Pretend, body: Fields, zone: string | null): Promise<void> {
  const name = text(body, 'event', 1, 200);
  await account.change(text(body, 'calendar', 1, 200), ({ events }) => {
    const at = events.findIndex((each) => each.name === name);
    const event = events[at];
    if (!event) return;
    // Comes before the title and time are read, because a removal may arrive with both empty.
    if (body['do'] === 'remove') {
      events.splice(at, 1);
      return;
    }
    const title = text(body, 'title', 1, 120);
    // A date alone leaves clock undefined, while 2025-03-04T14:30 gives both parts. Title and time
    // are read before the event is touched, so a fault in either leaves it whole.
    const [day = '', clock] = text(body, 'when', 10, 20).split('T');
    event.title = title;
    event.tag++;
    if ('day' in event) {
      if (/^\d{4}-\d{2}-\d{2}$/.test(day)) event.day = day;
      return;
    }
    const start = wallToInstant(day, clock?.slice(0, 5), zone);
    // A time that can't be understood leaves the old one, though the new title and the raised tag
    // hold.
    if (start === null) return;
    // The end has to move first, while the old start is still known: 10:00 to 11:30 moved to 14:00
    // adds four hours and ends at 15:30.
    event.end += start - event.start;
    event.start = Math.floor(start / MINUTE) * MINUTE;
  });
}
