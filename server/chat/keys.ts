// By which keys a chat is read: each is sealed to every member and to one key of whoever runs the server. The devices do
// the sealing. What is decided here is who lacks which key, and when a new one is due.

import { createPublicKey, generateKeyPairSync } from 'node:crypto';
import { asText } from '../../web/app/base/records.ts';
import { fingerprint, type PublicKey, pubOf } from '../../web/lib/e2e/public-key.ts';
import { accountOf } from '../accounts/accounts.ts';
import { identityOf, wrappedIn } from '../accounts/chat-identity.ts';
import { checkPassword } from '../accounts/passwords.ts';
import { type Fields, isRecord, record, text } from '../base/fields.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import type { Chat } from './chats.ts';

export const ESCROW = 'escrow';
const MISSING_MAX = 200;

type Holder = { holder: string; pub: PublicKey; fp: string };
export type Grant = { epoch: number; holder: string; fp: string; sealed: string };

/**
 * The key that every chat's keys are sealed to besides its members. Where none is set, one is made whose private half
 * nobody keeps: then nobody but the members can open a chat.
 */
export function escrowOf({ settings, store }: Services): () => Promise<Holder> {
  let known: Promise<Holder> | undefined;
  const find = async (): Promise<Holder> => {
    const made = 'select pub from chat_escrow where id = 1';
    if (!settings.escrow && !store.one(made)) {
      const { publicKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
      const pub = JSON.stringify(pubOf(publicKey.export({ format: 'jwk' })));
      await store.write(() => store.run('insert or ignore into chat_escrow (id, pub) values (1, ?)', pub));
    }
    const pub = settings.escrow ?? (JSON.parse(store.one<{ pub: string }>(made)!.pub) as PublicKey);
    return { holder: ESCROW, pub, fp: await fingerprint(pub) };
  };
  return () => (known ??= find());
}

const holdersIn = ({ store }: Services, chat: number): Holder[] =>
  store
    .all<{ account: number; pub: string; fp: string }>(
      `select chat_identity.account, pub, fp from chat_member
       join chat_identity on chat_identity.account = chat_member.account where chat = ? order by 1`,
      chat,
    )
    .map(({ account, pub, fp }) => ({ holder: String(account), pub: JSON.parse(pub) as PublicKey, fp }));

const holderId = (holder: string): number | null => (holder === ESCROW ? null : Number(holder));

/** What a member's device needs to read and to write, and what it can do for the others. */
export function keysFor(services: Services, chat: Chat, reader: number, escrow: Holder): Fields {
  const grants = services.store.all<{ epoch: number; holder: number | null; fp: string; sealed: string }>(
    'select epoch, holder, fp, sealed from chat_grant where chat = ? order by epoch desc',
    chat.id,
  );
  const holders = holdersIn(services, chat.id);
  const fp = holders.find(({ holder }) => holder === String(reader))?.fp;
  const has = new Set(grants.map((grant) => `${grant.epoch} ${grant.holder ?? ESCROW} ${grant.fp}`));
  const missing = [...new Set(grants.map(({ epoch }) => epoch))].flatMap((epoch) =>
    [...holders, escrow]
      .filter((each) => !has.has(`${epoch} ${each.holder} ${each.fp}`))
      .map(({ holder }) => ({ epoch, holder })),
  );
  return {
    ...(fp && { fp }),
    epoch: chat.epoch,
    rotate: chat.rotate === 1,
    mine: Object.fromEntries(
      grants.filter((each) => each.holder === reader && each.fp === fp).map((g) => [g.epoch, g.sealed]),
    ),
    missing: missing.slice(0, MISSING_MAX),
    holders,
    escrow: { pub: escrow.pub, fp: escrow.fp },
  };
}

/** The grants of a request. `epoch` is that of all of them where they don't say it themselves. */
export function grantsIn(body: Fields, epoch?: number): Grant[] {
  const list = body['grants'];
  if (!Array.isArray(list) || list.length > 1000 || !list.every(isRecord)) throw badInput();
  return list.map((each) => {
    const of = epoch ?? each['epoch'];
    const holder = asText(each['holder']);
    const sealed = text(each, 'sealed', 1, 400);
    if (!Number.isSafeInteger(of) || !/^(escrow|\d{1,15})$/.test(holder)) throw badInput();
    if (!/^g1(\.[\w+/=-]+){4}$/.test(sealed)) throw badInput();
    return { epoch: of as number, holder, fp: text(each, 'fp', 1, 40), sealed };
  });
}

/** Inside a write. Keeps those that name the key a holder has now, the first of each. Gives who got something new. */
export function keepGrants(
  services: Services,
  chat: number,
  grants: readonly Grant[],
  escrow: Holder,
): string[] {
  const now = new Map([...holdersIn(services, chat), escrow].map(({ holder, fp }) => [holder, fp]));
  return grants
    .filter(({ holder, fp }) => now.get(holder) === fp)
    .filter(
      ({ epoch, holder, fp, sealed }) =>
        services.store.run(
          'insert or ignore into chat_grant (chat, epoch, holder, fp, sealed) values (?, ?, ?, ?, ?)',
          chat,
          epoch,
          holderId(holder),
          fp,
          sealed,
        ).changes > 0,
    )
    .map(({ holder }) => holder);
}

const wrongKey = () => badInput();

/** A key that others' devices can really seal to. */
async function publicIn(body: Fields): Promise<{ pub: PublicKey; fp: string }> {
  const given = record(body, 'pub');
  try {
    const pub = pubOf(given);
    if (Object.keys(given).length !== 4) throw wrongKey();
    createPublicKey({ key: pub, format: 'jwk' });
    const fp = await fingerprint(pub);
    if (fp !== body['fp']) throw wrongKey();
    return { pub, fp };
  } catch {
    throw wrongKey();
  }
}

/** Answers also while chat is off: a new password takes the key along. */
export function identityRoutes(routes: Routes, services: Services): void {
  const { store, limits } = services;

  routes.signed('GET', '/api/chat/identity', ({ account }) => {
    const found = identityOf(services, account);
    return found ? { wrapped: found.wrapped, fp: found.fp } : {};
  });

  routes.signed('PUT', '/api/chat/identity', async ({ account, body }) => {
    const { pub, fp } = await publicIn(body);
    const wrapped = wrappedIn(body, 'wrapped');
    const { password } = accountOf(services, account);
    limits.take('proof', account);
    if (!(await checkPassword(text(body, 'password', 0, 10_000), password)))
      throw new Refusal(403, 'v2.server.wrongPassword', 'wrong');
    limits.giveBack('proof', account);
    await store.write(() => {
      // Sealed with a password that was replaced meanwhile, nothing could open it.
      if (accountOf(services, account).password !== password)
        throw new Refusal(403, 'v2.server.wrongPassword', 'wrong');
      if (identityOf(services, account)) throw new Refusal(409, 'v2.server.chatHasKey', 'exists');
      store.run(
        'insert into chat_identity (account, pub, fp, wrapped) values (?, ?, ?, ?)',
        account,
        JSON.stringify(pub),
        fp,
        wrapped,
      );
    });
    return {};
  });
}
