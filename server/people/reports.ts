// Reporting a person: one press records it and blocks them. They hear nothing of either.
import { accountNamed, accountOf } from '../accounts/accounts.ts';
import { type Fields, maybeText, text } from '../base/fields.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { addBlock, blocksOf, liftBlock } from './blocks.ts';
import { endLink } from './buddies.ts';
import { tellOff } from './plan-notes.ts';
import { parted } from './plans.ts';

const REASONS = ['sexual', 'harassment', 'spam', 'other'];
const SURFACES = ['buddy', 'chat', 'plan'];
const NOTE_MAX = 500;
/**
 * Counted in base64 text, where four characters carry three bytes: 1_400_000 of them hold at most
 * 1_050_000 bytes of picture.
 */
const SHOT_MAX = 1_400_000;

/** Told by its first bytes, not by what its sender calls it. */
function pictureIn(body: Fields): Buffer | null {
  const sent = maybeText(body, 'shot', SHOT_MAX);
  if (!sent) return null;
  const picture = Buffer.from(sent, 'base64');
  // Node's base64 decoding skips what it can't read instead of throwing, so junk is caught here: a
  // JPEG starts with these three bytes, and anything shorter fails as well.
  if (picture.subarray(0, 3).toString('hex') !== 'ffd8ff') throw badInput();
  return picture;
}

export function reportRoutes(routes: Routes, services: Services): void {
  const { store, clock, limits, live } = services;

  const named = (body: Fields) => {
    const found = accountNamed(services, text(body, 'username', 1, 100).trim().toLowerCase());
    if (!found) throw new Refusal(404, 'v2.server.noSuchName', 'notFound');
    return found;
  };

  routes.signed('GET', '/api/blocks', ({ account }) => ({ blocks: blocksOf(services, account) }));

  // It restores nothing: a request can be sent again.
  routes.signed('POST', '/api/blocks/remove', async ({ account, body }) => {
    const username = text(body, 'username', 1, 100).trim().toLowerCase();
    const block = blocksOf(services, account).find(({ name }) => name === username);
    // A name that isn't blocked gets the same answer as one that is, so a repeated request does no
    // harm.
    if (!block) return {};
    await store.write(() => liftBlock(services, account, block.id));
    live.hint(account, 'buddies');
    return {};
  });

  routes.signed(
    'POST',
    '/api/report',
    async ({ account, body }) => {
      // Taken before the body is read, so a malformed report uses up the allowance too.
      limits.take('report', account);
      const reason = text(body, 'reason', 1, 20);
      const surface = text(body, 'surface', 1, 20);
      if (!REASONS.includes(reason) || !SURFACES.includes(surface)) throw badInput();
      // An empty note is kept as null, like one that wasn't sent.
      const note = maybeText(body, 'note', NOTE_MAX) || null;
      const picture = pictureIn(body);
      const them = named(body);
      if (them.id === account) throw badInput();
      const me = accountOf(services, account);
      // The report, the block, the end of the link and the parting from shared plans stand or fall
      // together. What the hints need is carried out of the write, as they go out after it.
      const { wasLinked, told, off } = await store.write(() => {
        store.run(
          'insert into report (by_name, about_name, reason, surface, note, picture, at) values (?, ?, ?, ?, ?, ?, ?)',
          me.username,
          them.username,
          reason,
          surface,
          note,
          picture,
          clock.now(),
        );
        addBlock(services, account, { id: them.id, name: them.username });
        return { wasLinked: endLink(services, account, them.id), ...parted(services, account, them.id) };
      });
      // The other account gets this hint only if a link was there to end.
      live.hint(wasLinked ? [account, them.id] : account, 'buddies');
      live.hint(wasLinked ? [account, them.id] : account, 'mail');
      // `parted` lists the people of a plan before it removes anybody, so the other is among them,
      // and somebody on two shared plans appears twice.
      live.hint(told, 'plans');
      // These are the plans that were still ahead, as they were read before their state became
      // cancelled.
      for (const plan of off) tellOff(services, plan, account);
      return {};
    },
    { kb: 1600 },
  );
}
