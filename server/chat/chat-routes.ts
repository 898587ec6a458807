// The routes of chats. The words are sealed before they come here: there is no field for plain text.
import { accountOf, isProtected } from '../accounts/accounts.ts';
import { type Fields, id as idIn, isRecord, maybeText, number } from '../base/fields.ts';
import { badInput, notFound, Refusal } from '../base/refusal.ts';
import type { Routes, Rules, SignedAsk } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { areApart } from '../people/blocks.ts';
import { areLinked } from '../people/buddies.ts';
import {
  addChat,
  type Chat,
  chatOf,
  chatsOf,
  chatWith,
  groupOf,
  leaveAll,
  leaveChat,
  membersOf,
  messagesIn,
  readChat,
} from './chats.ts';
import { ESCROW, escrowOf, grantsIn, identityRoutes, keepGrants, keysFor } from './keys.ts';

const TITLE_MAX = 60;
/**
 * Counts the others only: with the caller, a group holds at most 20 people.
 */
const GROUP_MAX = 19;
const SEALED_MAX = 8000;
/**
 * The least time between two notes about the same chat, whoever writes in it.
 */
const NOTE_EVERY_MS = 60_000;
const MOST_EPOCHS = 1e9;

/** An id in the path. What can't be one isn't there. */
export function idOn({ param }: SignedAsk): number {
  // Fifteen digits stay below 2^53, so the number is exact. A path such as "x" gets the same 404
  // as a chat that doesn't exist.
  const given = param('id');
  if (!/^\d{1,15}$/.test(given)) throw notFound();
  return Number(given);
}

/**
 * Checks the shape alone: "m1." and two parts in base64 letters, joined by a dot. Whether the
 * words can be opened isn't known here, as nothing is decrypted. Nothing at all is refused with a
 * code of its own, a wrong shape as bad input.
 */
function sealedIn(fields: Fields): string {
  const enc = maybeText(fields, 'enc', SEALED_MAX);
  if (!enc) throw new Refusal(400, 'v2.server.chatEmpty', 'empty');
  if (!/^m1\.[\w+/=-]+\.[\w+/=-]+$/.test(enc)) throw badInput();
  return enc;
}

/** Another device made a key, or somebody left, a moment before: the sender reads again and repeats. */
const rekey = () => new Refusal(409, 'v2.server.chatRekey', 'rekey');

export function chatRoutes(routes: Routes, services: Services): void {
  const { store, clock, limits, live, kept, notes } = services;
  const escrow = escrowOf(services);
  const signed = routes.while('chat');
  // Gets the plain routes, not the ones bound to the "chat" switch: with chats switched off, a
  // device can still reach its identity.
  identityRoutes(routes, services);

  kept.push({
    take: (account) => ({
      chats: store
        .all<{ id: number }>('select chat as id from chat_member where account = ?', account)
        .map(({ id }) => ({
          members: membersOf(services, id).map(({ name }) => name),
          messages: messagesIn(services, id, account),
        })),
    }),
    // Leaving happens at once, but the hint to those who stay is handed back as a function, for
    // the caller to run when it is time.
    part: (account) => {
      const told = leaveAll(services, account);
      return () => live.hint(told, 'mail');
    },
    renamed: (account) => {
      // Everybody who shares a chat with the renamed account, without that account. Somebody in
      // three common chats is named once and so hinted once.
      const read = `select distinct account as id from chat_member where account <> ?
        and chat in (select chat from chat_member where account = ?)`;
      const others = store.all<{ id: number }>(read, account, account);
      live.hint(
        others.map(({ id }) => id),
        'mail',
      );
    },
  });

  signed('GET', '/api/chat', ({ account }) => chatsOf(services, account));

  signed('POST', '/api/chat/dm', async ({ account, body }) => {
    const other = idIn(body, 'with');
    // The link is checked inside the same write that finds or makes the chat, so no unlinking can
    // slip in between the two.
    const chatId = await store.write(() => {
      if (!areLinked(services, account, [other])) throw new Refusal(403, 'v2.server.notLinked', 'notLinked');
      return chatWith(services, account, other);
    });
    return { chatId };
  });

  signed('POST', '/api/chat/group', async ({ account, body }) => {
    // The title is trimmed before it is measured, so blanks around 60 letters don't count. The
    // wider limit lets a title of 61 get as far as the check below, with its own message.
    const title = maybeText(body, 'title', 1000).trim();
    if (!title || title.length > TITLE_MAX) throw new Refusal(400, 'v2.server.chatTitle', 'title');
    const given = body['with'];
    if (!Array.isArray(given)) throw badInput();
    // idIn reads a field of a record, hence the wrapping. Repeated ids fall together before the
    // size is checked: [5, 5, 7] counts as two.
    const others = [...new Set(given.map((id) => idIn({ id }, 'id')))];
    if (!others.length || others.length > GROUP_MAX) throw new Refusal(400, 'v2.server.chatGroup', 'size');
    const all = [account, ...others];
    const chatId = await store.write(() => {
      if (!areLinked(services, account, others)) throw new Refusal(403, 'v2.server.notLinked', 'notLinked');
      if (areApart(services, all)) throw new Refusal(403, 'v2.server.chatGroup', 'blocked');
      // Nobody with extra protection meets a stranger here.
      for (const one of all)
        if (isProtected(accountOf(services, one), clock.now())) {
          // The caller's links are not enough here. If ana knows kim and bo, kim is protected and
          // those two aren't linked, the group is refused.
          const rest = all.filter((other) => other !== one);
          if (!areLinked(services, one, rest)) throw new Refusal(403, 'v2.server.chatGroup', 'minorSafe');
        }
      // Looks for a standing group first, so a request that is repeated after a lost answer gets
      // the same id and not a second group.
      return groupOf(services, all, title) ?? addChat(services, all, title);
    });
    live.hint(all, 'mail');
    return { chatId };
  });

  // Reading clears the count, on every device of the reader. With "peek" it is only looked at.
  signed('GET', '/api/chat/:id', async (ask) => {
    const { account } = ask;
    const chat = chatOf(services, account, idOn(ask));
    const key = await escrow();
    // With "peek", readChat doesn't run at all. Otherwise the hint goes out only if it reports a
    // change, so opening a chat that was read already stays silent.
    if (!ask.query('peek') && (await store.write(() => readChat(services, chat, account))))
      live.hint(account, 'mail');
    const { id, pair, title } = chat;
    return {
      chat: {
        id,
        kind: pair ? 'dm' : 'group',
        ...(!pair && { title }),
        members: membersOf(services, id),
      },
      me: account,
      messages: messagesIn(services, id, account),
      e2e: keysFor(services, chat, account, key),
    };
  });

  // Whom a message of this account may reach: the members without the account itself and without
  // those who are apart from it by a block. They stay members all the same.
  const others = (chat: Chat, account: number) =>
    membersOf(services, chat.id)
      .map(({ id }) => id)
      .filter((id) => id !== account && !areApart(services, [id, account]));

  signed('POST', '/api/chat/:id/send', async (ask) => {
    const { account, body } = ask;
    // Taken before the body is looked at, so a message that is refused further down has counted,
    // too.
    limits.take('chat', account);
    const enc = sealedIn(body);
    const epoch = number(body, 'epoch', 0, MOST_EPOCHS);
    const at = clock.now();
    const { chat, id, isNews } = await store.write(() => {
      const found = chatOf(services, account, idOn(ask));
      // Sent again because its answer was lost: no two messages are sealed alike.
      const last = store.one<{ id: number; enc: string | null }>(
        'select id, enc from chat_message where chat = ? and sender = ? order by id desc limit 1',
        found.id,
        account,
      );
      // Stands before the check of the epoch: a repeated message gets its first id even if the key
      // has changed since. It isn't news, so nobody is rung twice.
      if (last?.enc === enc) return { chat: found, id: last.id, isNews: false };
      // A chat without a key has epoch 0, which would match a sent 0; the first test keeps that
      // out. After somebody left, "rotate" refuses even the current epoch until a new key is set.
      if (!epoch || epoch !== found.epoch || found.rotate) throw rekey();
      const made = store.run(
        'insert into chat_message (chat, sender, at, epoch, enc) values (?, ?, ?, ?, ?)',
        found.id,
        account,
        at,
        epoch,
        enc,
      );
      // The condition and the new time are one statement, and the number of changed rows tells
      // whether a note is due. After a note at 0 s, a message at 30 s changes nothing and one at
      // 60 s does.
      const due = 'update chat set noted_at = ? where id = ? and noted_at <= ?';
      const { changes } = store.run(due, at, found.id, at - NOTE_EVERY_MS);
      return { chat: found, id: made.id, isNews: changes > 0 };
    });
    const to = others(chat, account);
    live.hint([account, ...to], 'mail');
    if (isNews)
      notes.say(to, {
        name: chat.pair ? 'chat' : 'group',
        tag: `m${chat.id}`,
        values: { name: accountOf(services, account).username, group: chat.title },
      });
    return { id, at: new Date(at).toISOString() };
  });

  // For bodies that carry a grant for each holder or many sealed messages at once.
  const big: Rules = { kb: 512 };

  signed(
    'POST',
    '/api/chat/:id/key',
    async (ask) => {
      const { account, body } = ask;
      const epoch = number(body, 'epoch', 1, MOST_EPOCHS);
      const grants = grantsIn(body, epoch);
      const key = await escrow();
      if (!grants.some(({ holder }) => holder === ESCROW))
        throw new Refusal(400, 'v2.server.chatEscrow', 'noEscrow');
      await store.write(() => {
        const chat = chatOf(services, account, idOn(ask));
        // Only the very next epoch fits. If two devices both send epoch 2 to a chat at 1, the
        // first raises it to 2, and the other, now expected to send 3, must read again.
        if (epoch !== chat.epoch + 1) throw rekey();
        const got = keepGrants(services, chat.id, grants, key);
        // Sealed to a key that its writer or the server no longer has.
        if (!got.includes(ESCROW) || !got.includes(String(account))) throw rekey();
        // Clearing "rotate" together with the new epoch is what lets members send and reseal
        // again.
        store.run('update chat set epoch = ?, rotate = 0 where id = ?', epoch, chat.id);
      });
      return {};
    },
    big,
  );

  signed(
    'POST',
    '/api/chat/:id/grants',
    async (ask) => {
      const { account, body } = ask;
      const key = await escrow();
      const given = grantsIn(body);
      const got = await store.write(() => {
        const chat = chatOf(services, account, idOn(ask));
        // Grants for epochs that the chat hasn't reached are dropped without an error. A new epoch
        // begins only through the key route, which insists on a grant for the escrow.
        const fit = given.filter(({ epoch }) => epoch >= 1 && epoch <= chat.epoch);
        return keepGrants(services, chat.id, fit, key);
      });
      // The words they wait for open by themselves.
      live.hint(got.filter((holder) => holder !== ESCROW).map(Number), 'mail');
      return {};
    },
    big,
  );

  signed(
    'POST',
    '/api/chat/:id/reseal',
    async (ask) => {
      const { account, body } = ask;
      const epoch = number(body, 'epoch', 1, MOST_EPOCHS);
      const { items } = body;
      if (!Array.isArray(items) || !items.every(isRecord)) throw badInput();
      // Every item is checked before the write starts, so one malformed item refuses the whole
      // request with nothing changed.
      const sealed = items.map((item) => ({ id: idIn(item, 'id'), enc: sealedIn(item) }));
      await store.write(() => {
        const chat = chatOf(services, account, idOn(ask));
        if (epoch !== chat.epoch || chat.rotate) throw rekey();
        // Only messages of the caller in this chat that still have plain text are touched; others
        // are passed over in silence. The text goes in the same statement that stores its sealed
        // form, so a repeated request finds nothing left to change.
        for (const { id, enc } of sealed)
          store.run(
            `update chat_message set enc = ?, epoch = ?, text = null
             where id = ? and chat = ? and sender = ? and text is not null`,
            enc,
            epoch,
            id,
            chat.id,
            account,
          );
      });
      return {};
    },
    big,
  );

  signed('POST', '/api/chat/:id/leave', async (ask) => {
    const { account } = ask;
    const told = await store.write(() => {
      const chat = chatOf(services, account, idOn(ask));
      // A chat of two can't be left, only a group.
      if (chat.pair) throw new Refusal(409, 'v2.server.badInput', 'badInput');
      return leaveChat(services, chat.id, account);
    });
    // The one who left is hinted as well, for their other devices.
    live.hint([account, ...told], 'mail');
    return {};
  });
}
