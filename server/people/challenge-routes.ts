// Joining challenges and standing in them. What others did is told as one sum: no name and no number of anybody leaves
// the server, unless it was started with boards.
import { type Account, accountOf, isProtected } from '../accounts/accounts.ts';
import { oweChallenge } from '../accounts/rewards.ts';
import { type Fields, id as idIn, maybeText, number } from '../base/fields.ts';
import type { Zone } from '../base/local.ts';
import { notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { knownZone } from '../engine/days.ts';
import {
  type Challenge,
  DAY,
  doneIn,
  doneOf,
  type Entrant,
  isMet,
  isPaced,
  localText,
  nextFor,
  opensFor,
  publishOwn,
  standingOf,
  windowsOf,
  wordsOf,
} from './challenges.ts';

/** The rule by which pages count today. */
const RULE = 2;
/**
 * For this long after its end a challenge stays listed for those who joined, and a saved state can
 * still add to it.
 */
const SHOWN_AFTER = 7 * DAY;
const BOARD = 50;

/**
 * Its two values follow those of the "set" part, challenge before account; conditions added behind
 * it take theirs last.
 */
const ofEntrant = 'where challenge = ? and account = ?';

/**
 * Routes answer requests, while the hooks pushed onto kept and saved and the two timers run
 * without one. Writes come first and hints after them, so that a page which asks again on a hint
 * finds the new state.
 */
export function challengeRoutes(routes: Routes, services: Services): void {
  const { store, clock, live, kept, saved, settings } = services;

  const found = (id: number): Challenge => {
    const challenge = store.one<Challenge>('select * from challenge where id = ?', id);
    if (!challenge) throw notFound();
    return challenge;
  };
  const entrantOf = (id: number, account: number) =>
    store.one<Entrant>(`select * from entrant ${ofEntrant}`, id, account);
  // Somebody who hasn't joined gets the same 404 as for a challenge that doesn't exist.
  const joined = (id: number, account: number): Entrant => {
    const entrant = entrantOf(id, account);
    if (!entrant) throw notFound();
    return entrant;
  };
  // An aggregate without grouping gives one row even when nobody has joined, hence the "!". The
  // sum of no rows is null, which coalesce turns into 0.
  const togetherIn = (id: number) =>
    store.one<{ people: number; total: number }>(
      'select count(*) as people, coalesce(sum(score), 0) as total from entrant where challenge = ?',
      id,
    )!;

  // Done once at the start, because the last timer below has no moment to wait for while no own
  // challenge is stored.
  store.writeNow(() => publishOwn(services, clock.now()));

  kept.push({
    take: (account) => {
      // No request and so no page language here: the account's own is used, or English when it has
      // none.
      const { language } = accountOf(services, account);
      return {
        challenges: store
          .all<Entrant>('select * from entrant where account = ? order by joined_at', account)
          .map((entrant) => ({
            title: wordsOf(services, found(entrant.challenge), language ?? 'en').title,
            joinedAt: new Date(entrant.joined_at).toISOString(),
            score: entrant.score,
            done: doneOf(entrant),
          })),
      };
    },
  });

  const shown = (challenge: Challenge, person: Account, language: Account['language']) => {
    const { id, metric, reward, pace, starts_at, ends_at, quota, session_min } = challenge;
    const entrant = entrantOf(id, person.id);
    // Who has joined is held to the zone sent on joining, so moving elsewhere doesn't shift their
    // windows. Anybody else sees the times by their account's zone.
    const zone: Zone = entrant ?? person;
    const now = clock.now();
    // Without an entrant, nothing counts as done and the standing is reckoned from now: it says
    // whether joining at this moment could still be won. Where there are windows, the end shown is
    // that of the last one, not ends_at.
    const windows = windowsOf(challenge, zone, entrant ? doneOf(entrant) : [], now);
    const { title, blurb, names } = wordsOf(services, challenge, language ?? 'en');
    return {
      id,
      title,
      ...(blurb && { blurb }),
      entrants: togetherIn(id).people,
      metric,
      reward,
      joined: !!entrant,
      upcoming: starts_at > now,
      pace,
      startsAt: localText(zone, starts_at),
      endsAt: localText(zone, windows.at(-1)?.over ?? ends_at),
      ...(isPaced(challenge) && { localStartsAt: localText(zone, opensFor(challenge, zone)) }),
      quota,
      sessionMin: session_min,
      taskNames: names,
      tasks: names,
      myScore: entrant?.score ?? 0,
      winnable: standingOf(challenge, windows, entrant?.joined_at ?? now).winnable,
    };
  };

  routes.signed('GET', '/api/challenges', ({ account, language }) => {
    const person = accountOf(services, account);
    // A challenge that ended three days ago is still listed for its entrants and for nobody else;
    // after seven days it is gone for them too.
    const now = clock.now();
    return {
      challenges: store
        .all<Challenge>(
          `select * from challenge where ends_at > ?
             or (ends_at > ? and id in (select challenge from entrant where account = ?)) order by id`,
          now,
          now - SHOWN_AFTER,
          account,
        )
        .map((challenge) => shown(challenge, person, language)),
    };
  });

  routes.signed('GET', '/api/challenges/:id/sessions', async ({ account, param }) => {
    const challenge = found(idIn({ id: param('id') }, 'id'));
    const entrant = joined(challenge.id, account);
    if (!isPaced(challenge)) throw notFound();
    const windows = windowsOf(challenge, entrant, doneOf(entrant), clock.now());
    const standing = standingOf(challenge, windows, entrant.joined_at);
    // Kept in the row as 0 or 1, so that a loss is told once. With 0 stored and no way left to
    // win, the update changes one row and justMissed is true; the next request finds 1 on both
    // sides, writes nothing and says false. It can also turn back to 0, which isn't announced.
    const lost = standing.winnable ? 0 : 1;
    // Of two devices that ask at once, one hears it.
    const changed =
      lost !== entrant.lost &&
      (await store.write(
        () =>
          store.run(
            `update entrant set lost = ? ${ofEntrant} and lost <> ?`,
            lost,
            challenge.id,
            account,
            lost,
          ).changes > 0,
      ));
    return {
      sessions: windows.map(({ ord, status, unlock, expires }) => ({
        ord,
        status,
        unlockAt: localText(entrant, unlock),
        expiresAt: localText(entrant, expires),
      })),
      ...standing,
      startsAt: localText(entrant, opensFor(challenge, entrant)),
      justMissed: changed && lost === 1,
    };
  });

  /** What a saved state says of somebody's challenges. Inside a write. */
  const read = (account: number, data: Fields): (() => void) | undefined => {
    const now = clock.now();
    // Gathered over all challenges and told by the function that is returned: the caller is still
    // inside its write, and a hint sent now could be followed before the change can be read.
    let [moved, owed] = [false, false];
    for (const entrant of store.all<Entrant>('select * from entrant where account = ?', account)) {
      const challenge = found(entrant.challenge);
      const { id, ends_at, reward } = challenge;
      if (ends_at + SHOWN_AFTER < now) continue;
      const known = doneOf(entrant);
      // Sessions are read from the state for paced challenges only; others keep what they have.
      const done = isPaced(challenge) ? doneIn(data, id, known) : known;
      // Written only when it has grown. With three known, a state that yields four is stored,
      // while one from a device that lags behind takes nothing away.
      if (done.length > known.length) {
        store.run(`update entrant set done = ? ${ofEntrant}`, JSON.stringify(done), id, account);
        moved = true;
      }
      // The call stands before "|| owed" on purpose. The other way round, the first reward owed
      // would keep every later challenge in the loop from being entered.
      if (reward && isMet(challenge, done, data)) owed = oweChallenge(services, account, id, reward) || owed;
    }
    if (!moved && !owed) return undefined;
    return () => {
      if (moved) live.hint(account, 'challenges');
      if (owed) live.hint(account, 'rewards');
    };
  };
  saved.push(read);

  routes.signed('POST', '/api/challenges/join', async ({ account, body, language }) => {
    const challenge = found(idIn(body, 'id'));
    // A zone name is kept only if it comes back unchanged from the lookup. Otherwise the row has
    // null for it and the offset in minutes, at most 14 hours either way, is all there is.
    const named = maybeText(body, 'tzName', 64);
    const zone: Zone = {
      tz_min: Math.trunc(number(body, 'tzMin', -840, 840)),
      zone: named && knownZone(named) === named ? named : null,
    };
    const { id, pace, ends_at, session_min } = challenge;
    const now = clock.now();
    const over = () => new Refusal(409, 'v2.server.challengeOver', 'over');
    if (ends_at <= now) throw over();
    let tell: (() => void) | undefined;
    const isNew = await store.write(() => {
      // Looked up inside the write, so that two joins at once don't both insert. Joining again
      // keeps the first row with its zone and score, and is answered like a first join.
      if (entrantOf(id, account)) return false;
      const windows = windowsOf(challenge, zone, [], now);
      // The windows lie in the joiner's zone, so the last may be over although ends_at is still
      // ahead. Without windows, ends_at alone decides.
      if (windows.length && windows.at(-1)!.over <= now) throw over();
      store.run(
        `insert into entrant (challenge, account, joined_at, zone, tz_min, scored_at, lost, next_at)
         values (?, ?, ?, ?, ?, ?, ?, ?)`,
        id,
        account,
        now,
        zone.zone,
        zone.tz_min,
        now,
        // What was out of reach from the first is no news.
        standingOf(challenge, windows, now).winnable ? 0 : 1,
        nextFor(challenge, zone, now),
      );
      // Somebody who left and comes back has done what they did.
      const state = store.one<{ data: string }>('select data from state where account = ?', account);
      // Has to come after the insert, since it goes through the entrant rows and would pass over
      // this challenge.
      if (state) tell = read(account, JSON.parse(state.data) as Fields);
      return true;
    });
    if (isNew) live.hint(account, 'challenges');
    tell?.();
    // Read anew: the saved state may just have added sessions, and an earlier join may have
    // another zone than the one sent now. Sessions count from 1 and names from 0, so session 3 of
    // challenge 12 becomes "12-3" with names[2].
    const entrant = joined(id, account);
    const { names } = wordsOf(services, challenge, language);
    return {
      pace,
      startsAt: localText(entrant, opensFor(challenge, entrant)),
      tasks: windowsOf(challenge, entrant, doneOf(entrant), now)
        .filter(({ status }) => status !== 'COMPLETED')
        .map(({ ord, status, unlock, expires }) => ({
          id: `${id}-${ord}`,
          title: names[ord - 1] ?? '',
          minutes: session_min,
          detail: '',
          dueAt: localText(entrant, expires),
          showFrom: localText(entrant, unlock),
          missed: status === 'MISSED',
          pinned: pace === 'daily',
          ord,
        })),
    };
  });

  routes.signed('POST', '/api/challenges/leave', async ({ account, body }) => {
    const id = idIn(body, 'id');
    // The score goes with the row, so the common sum shrinks by it.
    const left = await store.write(() => store.run(`delete from entrant ${ofEntrant}`, id, account).changes);
    if (left) live.hint(account, 'challenges');
    return {};
  });

  // No hint: whoever hears one loads the challenges, and that sends scores.
  routes.signed('POST', '/api/challenges/score', async ({ account, body }) => {
    const { id, metric, starts_at } = found(idIn(body, 'id'));
    joined(id, account);
    const sent = number(body, 'score', 0, Number.MAX_SAFE_INTEGER);
    // A page that counts by another rule gets a plain answer and nothing is stored.
    if (body['v'] !== RULE) return {};
    const now = clock.now();
    // Nobody has done more than there was time for: one number sent wrong would spoil everybody's sum.
    const most = Math.max(0, Math.ceil((now - starts_at) / (metric === 'days_started' ? DAY : 60_000)) + 1);
    // Two hours after the start a score in minutes is held to 120 + 1, so 500 becomes 121. For
    // days_started, two and a half days allow 3 + 1. Well before the start the limit is 0.
    const score = Math.min(sent, most);
    // A score can rise but not fall. An equal one changes nothing either, so scored_at stays at
    // when it was first reached, and that settles ties on the board.
    await store.write(() =>
      store.run(
        `update entrant set score = ?, scored_at = ? ${ofEntrant} and score < ?`,
        score,
        now,
        id,
        account,
        score,
      ),
    );
    return {};
  });

  routes.signed('GET', '/api/challenges/board', ({ account, query, language }) => {
    const { id } = found(idIn({ id: query('id') }, 'id'));
    // With boards switched off there are no rows, and the answer is just the number of people and
    // their sum.
    const rows = settings.boards
      ? store.all<{ account: number; score: number }>(
          'select account, score from entrant where challenge = ? order by score desc, scored_at, account',
          id,
        )
      : [];
    const now = clock.now();
    // All rows are read, as one's own place may lie beyond the fifty: whoever is 73rd gets 51
    // rows, the last with place 73. Equal scores still get places of their own, the earlier score
    // first.
    const board = rows.flatMap((row, i) => {
      const me = row.account === account;
      if (i >= BOARD && !me) return [];
      const person = accountOf(services, row.account);
      // Protected people appear to others under a general word; their own row shows them their
      // name.
      const hidden = !me && isProtected(person, now);
      const name = hidden ? services.words.say(language, 'v2.server.someone') : person.username;
      return { place: i + 1, name, score: row.score, me };
    });
    return { board, together: togetherIn(id) };
  });

  // Wakes at the earliest next_at of any entrant; null ones are passed over by min. Each due row
  // must get a later moment or null here, or the same one would come up again.
  clock.on({
    at: () => store.one<{ at: number | null }>('select min(next_at) as at from entrant')?.at ?? null,
    run: (now) => {
      const due = store.all<Entrant>('select * from entrant where next_at <= ?', now);
      store.writeNow(() => {
        for (const entrant of due)
          store.run(
            `update entrant set next_at = ? ${ofEntrant}`,
            nextFor(found(entrant.challenge), entrant, now),
            entrant.challenge,
            entrant.account,
          );
      });
      live.hint(
        due.map(({ account }) => account),
        'challenges',
      );
    },
  });

  // Takes the latest end within each "own" and wakes at the earliest of these. If one has runs
  // ending on day 7 and day 14 and another on day 10, it wakes on day 10. Publishing has to add a
  // later run for it, or that moment would stay the earliest.
  clock.on({
    at: () =>
      store.one<{ at: number | null }>(
        'select min(at) as at from (select max(ends_at) as at from challenge where own is not null group by own)',
      )?.at ?? null,
    run: (now) => {
      store.writeNow(() => publishOwn(services, now));
      // Goes to everybody, since a new challenge is also listed for those who haven't joined.
      live.hintAll('challenges');
    },
  });
}
