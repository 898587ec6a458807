// Somebody asks others to look in on the session that runs. They hear who it is and how long it has been going, never
// what is being worked on, and it all ends with the session.
import { accountOf } from '../accounts/accounts.ts';
import { type Fields, flag, id as idIn, number } from '../base/fields.ts';
import { badInput, notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { areApart } from '../people/blocks.ts';
import { areLinked } from '../people/buddies.ts';
import { idOn } from './chat-routes.ts';
import { type Chat, chatOf, chatWith, membersOf } from './chats.ts';

/**
 * Keeps one account's requests to others as session_check rows and counts the half hours worked
 * since the session began. A row carries the start time of the asker's session, and that time is
 * compared with live_session whenever it matters, so a row from an earlier session drops out
 * without being deleted. Asking creates rows, answering sets their status and starting count, and
 * the clock raises the count of those answered yes and sends a note. Routes change rows inside
 * store.write and send hints only after it.
 */
const EVERY_MIN = 30;
const EVERY_MS = EVERY_MIN * 60_000;
/**
 * The most checks of one asker that may stand at once, asked or answered yes. A no takes up no
 * place.
 */
const MOST = 6;
const LIST_MAX = 50;

/**
 * The parts of the stored session record used here. pausedMs is subtracted from the time worked,
 * and during a pause the count stands still at pausedAt.
 */
type Running = { startTs: number; paused: boolean; pausedMs: number; pausedAt: number | null };
type Status = 'asked' | 'yes' | 'no';
type Check = {
  id: number;
  account: number;
  partner: number;
  chat: number;
  session_at: number;
  status: Status;
  asked_at: number;
  pings: number;
  seen: number;
  pair: string | null;
  title: string;
};

const CHECK =
  'select session_check.*, pair, title from session_check join chat on chat.id = session_check.chat';

export function sessionCheckRoutes(routes: Routes, services: Services): void {
  const { store, clock, live, notes, sittings } = services;
  const signed = routes.while('chat');

  const runningOf = (account: number): Running | null => {
    const row = store.one<{ record: string }>('select record from live_session where account = ?', account);
    return row ? (JSON.parse(row.record) as Running) : null;
  };
  /** Worked so far, pauses left out. */
  const workedMs = ({ startTs, paused, pausedMs, pausedAt }: Running): number =>
    (paused ? (pausedAt ?? clock.now()) : clock.now()) - startTs - pausedMs;
  // Full half hours worked. Started 100 minutes ago with 15 minutes paused leaves 85 worked, so 2.
  // The lower bound keeps a start that lies ahead of the clock from giving a negative count.
  const pingsOf = (running: Running): number => Math.max(0, Math.floor(workedMs(running) / EVERY_MS));

  /** Two who have parted since have nothing to do with one another here either. */
  const isApart = ({ account, partner, pair }: Check): boolean =>
    areApart(services, [account, partner]) || (pair !== null && !areLinked(services, account, [partner]));
  // With no session running the start is undefined and matches no row, so this is false then as
  // well.
  const isOn = (check: Check): boolean =>
    runningOf(check.account)?.startTs === check.session_at && !isApart(check);

  const askedBy = (account: number): Check[] =>
    store.all<Check>(`${CHECK} where account = ? order by session_check.id`, account).filter(isOn);

  const who = (account: number) => ({ id: account, name: accountOf(services, account).username });
  const newestFrom = (chat: number, sender: number): number =>
    store.one<{ id: number | null }>(
      'select max(id) as id from chat_message where chat = ? and sender = ?',
      chat,
      sender,
    )?.id ?? 0;

  signed('GET', '/api/checkin/session', ({ account }) => ({
    running: runningOf(account) !== null,
    mine: askedBy(account).map(({ id, status, partner, chat, asked_at }) => ({
      id,
      status,
      partner: who(partner),
      chatId: chat,
      askedAt: new Date(asked_at).toISOString(),
      lastFrom: newestFrom(chat, partner),
    })),
    forMe: store
      .all<Check>(`${CHECK} where partner = ? and status <> 'no' order by session_check.id`, account)
      .filter(isOn)
      .map(({ id, status, account: asker, pair, title, chat, seen }) => {
        // Can't be null: isOn has just matched this asker's running session, and nothing is
        // awaited in between.
        const running = runningOf(asker)!;
        return {
          id,
          status,
          user: who(asker),
          group: pair === null,
          groupTitle: title,
          chatId: chat,
          pings: pingsOf(running),
          seenPing: seen,
          paused: running.paused,
        };
      }),
    // Another device of theirs may still show the question.
    saidNo: store
      .all<Check>(`${CHECK} where partner = ? and status = 'no'`, account)
      .filter(isOn)
      .map(({ id }) => id),
    every: EVERY_MIN,
    max: MOST,
  }));

  // A missing list counts as empty. The limit applies before duplicates are dropped, and each
  // entry is wrapped in an object because idIn reads a named field.
  const idsIn = (body: Fields, name: string): number[] => {
    const given = body[name] ?? [];
    if (!Array.isArray(given) || given.length > LIST_MAX) throw badInput();
    return [...new Set(given.map((id) => idIn({ id }, 'id')))];
  };

  signed('POST', '/api/checkin/session/ask', async ({ account, body }) => {
    const people = idsIn(body, 'people');
    const groups = idsIn(body, 'groups');
    if (!people.length && !groups.length) throw badInput();
    const asked = await store.write(() => {
      const running = runningOf(account);
      if (!running) throw new Refusal(409, 'v2.server.noSession', 'noSession');
      // Has to come before chatWith, which would otherwise make a chat with somebody who isn't
      // linked.
      if (!areLinked(services, account, people)) throw new Refusal(403, 'v2.server.notLinked', 'notLinked');
      const before = new Map(askedBy(account).map((check) => [check.partner, check]));
      const wanted = new Map(people.map((id) => [id, chatWith(services, account, id)]));
      // Whoever was named directly keeps the chat between two, and whoever is in several of the
      // groups gets the first one. So nobody is asked twice. chatOf refuses a group the asker
      // isn't in.
      for (const group of groups) {
        const { id }: Chat = chatOf(services, account, group);
        for (const member of membersOf(services, id))
          if (member.id !== account && !wanted.has(member.id)) wanted.set(member.id, id);
      }
      // Only those without a live check, or whose answer was no, are asked. A check that is still
      // open or answered yes stays as it is.
      const fresh = [...wanted].filter(
        ([id]) => (before.get(id)?.status ?? 'no') === 'no' && !areApart(services, [account, id]),
      );
      // A no that is asked again is counted in `fresh`, so it is left out here. With 4 standing, 2
      // more fit; 3 more make 7 and the whole request is refused, not just the last one.
      const stands = [...before.values()].filter(({ status }) => status !== 'no').length;
      if (stands + fresh.length > MOST) throw new Refusal(409, 'v2.server.checkMany', 'tooMany');
      for (const [partner, chat] of fresh) {
        // Clears away an earlier no or a row left from a past session, neither of which `before`
        // holds back.
        store.run('delete from session_check where account = ? and partner = ?', account, partner);
        store.run(
          `insert into session_check (account, partner, chat, session_at, status, asked_at)
           values (?, ?, ?, ?, 'asked', ?)`,
          account,
          partner,
          chat,
          running.startTs,
          clock.now(),
        );
      }
      return fresh.map(([partner]) => partner);
    });
    if (!asked.length) return {};
    live.hint([account, ...asked], 'mail');
    const { name } = who(account);
    // Read again after the write, because the tag needs the ids of the new rows. Later notes about
    // the same check carry the same tag.
    for (const { id, partner } of askedBy(account))
      if (asked.includes(partner)) notes.say(partner, { name: 'ask', tag: `c${id}`, values: { name } });
    return {};
  });

  /** The check-in as one of its two sides has it. */
  const checkOf = (side: 'partner' | 'either', account: number, id: number): Check => {
    // A check that doesn't exist and one that belongs to others get the same answer. Whether its
    // session still runs isn't looked at here.
    const check = store.one<Check>(`${CHECK} where session_check.id = ?`, id);
    if (!check || !(check.partner === account || (side === 'either' && check.account === account)))
      throw notFound();
    return check;
  };

  signed('POST', '/api/checkin/session/:id/answer', async (ask) => {
    const yes = flag(ask.body, 'yes');
    const { check, status } = await store.write(() => {
      const found = checkOf('partner', ask.account, idOn(ask));
      const running = runningOf(found.account);
      if (!running || !isOn(found)) return { check: found, status: 'over' };
      // What has gone by before the yes is no news.
      store.run(
        'update session_check set status = ?, pings = ?, seen = ? where id = ?',
        yes ? 'yes' : 'no',
        pingsOf(running),
        pingsOf(running),
        found.id,
      );
      return { check: found, status: yes ? 'yes' : 'no' };
    });
    // `check` was read before the update and still has the old status, so giving the same answer
    // twice sends no hint.
    if (status !== 'over' && status !== check.status) live.hint([check.account, check.partner], 'mail');
    return { status };
  });

  signed('POST', '/api/checkin/session/:id/seen', async (ask) => {
    const ping = number(ask.body, 'ping', 0, 1000);
    await store.write(() => {
      const { id, pings } = checkOf('partner', ask.account, idOn(ask));
      // Never goes back and never passes what was counted. With seen 1 and pings 3, a ping of 9
      // gives 3, and a late 2 after that leaves it at 3.
      store.run('update session_check set seen = max(seen, ?) where id = ?', Math.min(ping, pings), id);
    });
    return {};
  });

  signed('POST', '/api/checkin/session/:id/stop', async (ask) => {
    const { account, partner } = await store.write(() => {
      const check = checkOf('either', ask.account, idOn(ask));
      store.run('delete from session_check where id = ?', check.id);
      return check;
    });
    live.hint([account, partner], 'mail');
    return {};
  });

  // Tells the partners that something changed for this account's session. Those who said no aren't
  // hinted, and the rows themselves are left in place.
  sittings.push((account) => {
    const over = store.all<{ partner: number }>(
      "select partner from session_check where account = ? and status <> 'no'",
      account,
    );
    if (over.length)
      live.hint(
        over.map(({ partner }) => partner),
        'mail',
      );
  });

  /** Who said yes to a session that is being worked on, and when they hear of it next. */
  const due = () =>
    store
      .all<Check & { record: string }>(
        `select session_check.*, record from session_check
         join live_session on live_session.account = session_check.account where status = 'yes'`,
      )
      .flatMap((check) => {
        const running = JSON.parse(check.record) as Running;
        if (running.paused || running.startTs !== check.session_at) return [];
        // The moment the time worked reaches the next half hour. Started at 9:00 with 10 minutes
        // paused and 1 ping counted, that is 9:00 + 10 + 60 minutes, so 10:10. A paused session
        // has no such moment and is skipped above.
        return { check, running, at: running.startTs + running.pausedMs + (check.pings + 1) * EVERY_MS };
      });

  clock.on({
    // The earliest moment of all, or null when nothing is due.
    at: () => due().reduce<number | null>((first, { at }) => Math.min(first ?? at, at), null),
    run: (now) => {
      const all = due().filter(({ at }) => at <= now);
      store.writeNow(() => {
        // Set to the current count instead of raised by one: with 1 counted and 125 minutes worked
        // it goes to 4, and one note covers what was missed. It is stored even for two who are
        // apart, since their due time would otherwise stay in the past.
        for (const { check, running } of all)
          store.run('update session_check set pings = ? where id = ?', pingsOf(running), check.id);
      });
      for (const { check, running } of all) {
        const { id, account, partner } = check;
        if (areApart(services, [account, partner])) continue;
        live.hint(partner, 'mail');
        const min = String(pingsOf(running) * EVERY_MIN);
        notes.say(partner, { name: 'check', tag: `c${id}`, values: { name: who(account).name, min } });
      }
    },
  });
}
