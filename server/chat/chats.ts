// Chats: between two who are linked, and in groups. Whoever asks for one is looked up in it: knowing its id is not enough.
import type { Fields } from '../base/fields.ts';
import { notFound, Refusal } from '../base/refusal.ts';
import type { Services } from '../base/services.ts';
import { areLinked, linksOf } from '../people/buddies.ts';

/** What is shown of a chat at most. */
const SHOWN = 200;

export type Chat = {
  id: number;
  /** Null for a group. */
  pair: string | null;
  title: string;
  epoch: number;
  rotate: number;
  read_to: number;
  opened: number;
};
export type Member = { id: number; name: string };

const pairOf = (a: number, b: number): string => `${Math.min(a, b)} ${Math.max(a, b)}`;

/**
 * Whoever the reader has blocked isn't heard. Whoever was blocked hears nothing any more of those who did it, and isn't
 * told: what they had read before stays. It lasts until the two have linked again, and what either wrote meanwhile isn't
 * brought back by that.
 */
const HEARD = `not exists (select 1 from block where (block.account = mine.account and other = sender)
  or (block.account = sender and other = mine.account and block.at <= m.at))
  and not exists (select 1 from past_block as past where m.at >= from_at and m.at < to_at
    and ((past.account = mine.account and other = sender) or (past.account = sender and other = mine.account)))`;

export const membersOf = ({ store }: Services, chat: number): Member[] =>
  store.all<Member>(
    `select account.id, username as name from chat_member join account on account.id = chat_member.account
     where chat = ? order by username`,
    chat,
  );

/** The chat as one of its members has it. Refuses everybody else, and two who are no longer linked. */
export function chatOf(services: Services, account: number, id: number): Chat {
  const chat = services.store.one<Chat>(
    'select chat.*, read_to, opened from chat_member join chat on chat.id = chat where chat = ? and account = ?',
    id,
    account,
  );
  if (!chat) throw notFound();
  if (chat.pair) {
    const others = membersOf(services, id).filter((member) => member.id !== account);
    if (!others.length || !areLinked(services, account, [others[0]!.id]))
      throw new Refusal(403, 'v2.server.notLinked', 'notLinked');
  }
  return chat;
}

/** Inside a write. */
export function addChat({ store }: Services, members: readonly number[], title: string | null): number {
  const pair = title === null ? pairOf(members[0]!, members[1]!) : null;
  const { id } = store.run('insert into chat (pair, title) values (?, ?)', pair, title ?? '');
  for (const member of members)
    store.run('insert into chat_member (chat, account) values (?, ?)', id, member);
  return id;
}

/** A group of that name with exactly these members: whoever heard no answer asks for it again. */
export const groupOf = (services: Services, members: readonly number[], title: string): number | undefined =>
  services.store
    .all<{ id: number }>(
      'select id from chat join chat_member on chat = id where account = ? and pair is null and title = ?',
      members[0]!,
      title,
    )
    .map(({ id }) => id)
    .find((id) => {
      const there = membersOf(services, id);
      return there.length === members.length && there.every((one) => members.includes(one.id));
    });

/** Inside a write. The chat with a buddy, made when there was none. */
export function chatWith(services: Services, account: number, other: number): number {
  const found = services.store.one<{ id: number }>(
    'select id from chat where pair = ?',
    pairOf(account, other),
  );
  return found?.id ?? addChat(services, [account, other], null);
}

type Row = Chat & { unread: number; talked: number };

/** Everybody to talk to, with how much of it is new. */
export function chatsOf(services: Services, account: number): Fields {
  const rows = services.store.all<Row>(
    `select chat.*, read_to, opened,
       (select count(*) from chat_message as m
        where m.chat = mine.chat and m.id > read_to and sender <> mine.account and ${HEARD}) as unread,
       exists (select 1 from chat_message as m where m.chat = mine.chat) as talked
     from chat_member as mine join chat on chat.id = mine.chat where mine.account = ? order by title, chat.id`,
    account,
  );
  const pairs = new Map(rows.map((row) => [row.pair, row]));
  const dms = linksOf(services, account)
    .filter(({ state }) => state === 'linked')
    .map(({ other, username }) => {
      const row = pairs.get(pairOf(account, other));
      return {
        with: { id: other, name: username },
        fresh: !row?.talked && !row?.opened,
        unread: row?.unread ?? 0,
      };
    });
  const groups = rows
    .filter(({ pair }) => pair === null)
    .map(({ id, title, unread }) => ({
      chatId: id,
      title,
      members: membersOf(services, id).map(({ name }) => ({ name })),
      unread,
    }));
  return {
    dms,
    groups,
    unread: [...dms, ...groups].reduce((sum, { unread }) => sum + unread, 0),
    fresh: dms.filter(({ fresh }) => fresh).length,
  };
}

type Message = {
  id: number;
  sender: number;
  username: string;
  at: number;
  epoch: number | null;
  enc: string | null;
  text: string | null;
};

/** The newest ones, the oldest of them first. */
export const messagesIn = ({ store }: Services, chat: number, reader: number): Fields[] =>
  store
    .all<Message>(
      `select m.id, sender, username, m.at, epoch, enc, text
       from chat_message as m join account on account.id = sender
         join chat_member as mine on mine.chat = m.chat and mine.account = ?
       where m.chat = ? and ${HEARD} order by m.id desc limit ${SHOWN}`,
      reader,
      chat,
    )
    .reverse()
    .map(({ id, sender, username, at, epoch, enc, text }) => ({
      id,
      from: { id: sender, name: username },
      mine: sender === reader,
      at: new Date(at).toISOString(),
      ...(enc === null ? { text } : { enc, epoch }),
    }));

/** Inside a write. Says whether there was anything new in it. */
export function readChat({ store }: Services, { id, read_to, opened }: Chat, reader: number): boolean {
  const newest =
    store.one<{ id: number | null }>('select max(id) as id from chat_message where chat = ?', id)?.id ?? 0;
  if (opened && newest <= read_to) return false;
  store.run(
    'update chat_member set read_to = ?, opened = 1 where chat = ? and account = ?',
    Math.max(newest, read_to),
    id,
    reader,
  );
  return true;
}

/** Inside a write. Nothing written from now on is for them. Gives those who stay. */
export function leaveChat(services: Services, chat: number, account: number): number[] {
  const { store } = services;
  store.run('delete from chat_member where chat = ? and account = ?', chat, account);
  store.run('delete from session_check where chat = ? and ? in (account, partner)', chat, account);
  store.run('update chat set rotate = 1 where id = ? and epoch > 0', chat);
  const left = membersOf(services, chat).map(({ id }) => id);
  if (!left.length) store.run('delete from chat where id = ?', chat);
  return left;
}

/** Inside a write: the account goes for good, and with it every chat between two. */
export function leaveAll(services: Services, account: number): number[] {
  const { store } = services;
  const all = store.all<{ id: number; pair: string | null }>(
    'select id, pair from chat_member join chat on chat.id = chat where account = ?',
    account,
  );
  return all.flatMap(({ id, pair }) => {
    const left = leaveChat(services, id, account);
    if (pair) store.run('delete from chat where id = ?', id);
    return left;
  });
}
