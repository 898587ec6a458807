/*
 * Checks the chat key library through the global TOLVEK_E2E, which importing e2e.ts sets. The
 * tests follow a key on its way: a private key is sealed with a password, a chat's key is sealed
 * to its holder, and words are sealed with the chat's key. Each form is then opened with one thing
 * changed, which shows that password, holder and binding all have to match. The last group runs
 * whole sign-ins against a small server held in memory.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import type { ChatKeys } from './globals.d.ts';

let e2e: ChatKeys;
beforeAll(async () => {
  await import('./e2e.ts');
  e2e = globalThis.TOLVEK_E2E!;
});

/**
 * With a text given, the error's message has to contain it. Without one any rejection will do, as
 * a failed decryption carries the platform's own wording.
 */
const fails = (work: Promise<unknown>, how?: string) =>
  how ? expect(work).rejects.toThrow(how) : expect(work).rejects.toBeDefined();

describe('a private key sealed with a password', () => {
  test('opens with that password alone, also under the former label', async () => {
    const { privateKey, pub } = await e2e.genIdentity();
    const chat = e2e.newChatKey();
    const binding = e2e.grantAad(42, 3, 17);
    expect(binding).toBe('tolvek-grant-v1|42|3|17');
    const grant = await e2e.sealGrant(chat, pub, binding);
    for (const label of ['tolvek-id-v1', 'former-id-v1']) {
      // 1000 rounds are the fewest that unwrapPrivate accepts, so the test stays quick. The blanks
      // belong to the password: without them the same string does not open.
      const wrapped = await e2e.wrapPrivate(privateKey, ' päss ', 1000, label);
      const mine = await e2e.unwrapPrivate(wrapped, ' päss ');
      expect(mine.extractable).toBe(false);
      expect(await e2e.openGrant(grant, mine, binding)).toEqual(chat);
      await fails(e2e.unwrapPrivate(wrapped, 'päss'));
      // Told apart before anything slow is done.
      const [tag, , ...rest] = wrapped.split('.');
      // 999 and 5000001 lie just outside the two limits. 1e4 would be 10000 as a number, but only
      // plain digits count.
      for (const odd of ['999', '5000001', '1e4', ''])
        await fails(e2e.unwrapPrivate([tag, odd, ...rest].join('.'), ' päss '), 'badwrap');
      await fails(e2e.unwrapPrivate(`${wrapped}.x`, ' päss '), 'badwrap');
      await fails(e2e.unwrapPrivate(wrapped.replace('w1', 'w2'), ' päss '), 'badwrap');
    }
  });

  test('is known by one fingerprint, whatever else its public half carries', async () => {
    const { pub, fp } = await e2e.genIdentity();
    expect(fp).toHaveLength(22);
    // The hash is taken over x and y alone, so the extra member changes nothing.
    expect(await e2e.fingerprint({ ...pub, ext: true })).toBe(fp);
    expect(e2e.pubOf({ ...pub, kid: 'x' })).toEqual(pub);
    for (const bad of [{ ...pub, d: 'x' }, { ...pub, crv: 'P-384' }, { ...pub, y: '' }, null])
      expect(() => e2e.pubOf(bad)).toThrow('badkey');
  });
});

describe('a chat key', () => {
  test('opens for its holder, chat and number alone', async () => {
    const [ana, bo] = [await e2e.genIdentity(), await e2e.genIdentity()];
    const key = e2e.newChatKey();
    const grant = await e2e.sealGrant(key, ana.pub, e2e.grantAad(1, 1, 5));
    // Numbers and digits in text give the same binding, so ids may come in either shape.
    expect(await e2e.openGrant(grant, ana.privateKey, e2e.grantAad('1', 1, '5'))).toEqual(key);
    await fails(e2e.openGrant(grant, bo.privateKey, e2e.grantAad(1, 1, 5)));
    for (const other of [e2e.grantAad(2, 1, 5), e2e.grantAad(1, 2, 5), e2e.grantAad(1, 1, 'escrow')])
      await fails(e2e.openGrant(grant, ana.privateKey, other));
    await fails(e2e.openGrant('g1.a.b', ana.privateKey, ''), 'badgrant');
    // Both the binding and the label of the derived key are former ones. openGrant is given
    // today's binding and finds the older pair itself.
    const former = await e2e.sealGrant(key, ana.pub, 'former-grant-v1|1|1|5', 'former-grant-key-v1');
    expect(await e2e.openGrant(former, ana.privateKey, e2e.grantAad(1, 1, 5))).toEqual(key);
  });

  test('seals words that come back as they were', async () => {
    const key = e2e.newChatKey();
    const text = 'Bis sieben 🌊 \u202eno';
    const binding = e2e.msgAad(1, 2, 3);
    const sealed = await e2e.encryptText(key, text, binding);
    expect(await e2e.decryptText(key, sealed, binding)).toBe(text);
    // As another writer may have put it.
    const urlSafe = sealed.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
    expect(await e2e.decryptText(key, urlSafe, binding)).toBe(text);
    const old = await e2e.encryptText(key, text, 'former-msg-v1|1|2|3');
    expect(await e2e.decryptText(key, old, binding)).toBe(text);
    await fails(e2e.decryptText(key, sealed, e2e.msgAad(1, 2, 4)));
    // The text is 21 bytes and the GCM tag 16, 37 together, so the base64 ends in two equals
    // signs. The replacement keeps length and form valid and alters only the end of the tag.
    await fails(e2e.decryptText(key, `${sealed.slice(0, -6)}AAAA==`, binding));
    await fails(e2e.decryptText(key, 'm1.only', binding), 'badmsg');
  });
});

describe('after a sign-in', () => {
  /** A server with one account's key. */
  function server() {
    let kept: Record<string, unknown> = {};
    const asked: string[] = [];
    const ask = async (method: string, _path: string, body?: unknown) => {
      asked.push(method);
      if (method === 'GET') return kept;
      // A second key is refused, which is what makes the first device's key the account's.
      if (kept['wrapped']) throw new Error('exists');
      kept = body as Record<string, unknown>;
      return {};
    };
    return { ask, asked, sent: () => kept };
  }

  test('the first device makes the key, and every other one opens it', async () => {
    const { ask, asked, sent } = server();
    expect(await e2e.afterSignIn(7, 'calm harbour', ask)).toBe(true);
    const made = await e2e.kept('7');
    expect(made?.privateKey.extractable).toBe(false);
    expect(made?.fp).toBe(sent()['fp']);
    await e2e.forget();
    expect(await e2e.kept(7)).toBeNull();
    // A wrong password ends the sign-in with false. It must not lead to a new key, which the list
    // of requests below confirms: there is one PUT.
    expect(await e2e.afterSignIn(7, 'wrong', ask)).toBe(false);
    expect(await e2e.kept(7)).toBeNull();
    expect(await e2e.afterSignIn(7, 'calm harbour', ask)).toBe(true);
    expect((await e2e.kept(7))?.fp).toBe(sent()['fp']);
    expect(asked).toEqual(['GET', 'PUT', 'GET', 'GET']);
  });

  test('of two first devices both have the one key', async () => {
    const { ask, sent } = server();
    await e2e.afterSignIn(8, 'calm harbour', ask);
    await e2e.forget(8);
    let first = true;
    // Asked before the other device had sent its key.
    const late = async (method: string, path: string, body?: unknown) => {
      // The first GET answers as if no key existed, so this device makes its own, has its PUT
      // refused and must fetch again.
      if (method === 'GET' && first) {
        first = false;
        return {};
      }
      return ask(method, path, body);
    };
    expect(await e2e.afterSignIn(8, 'calm harbour', late)).toBe(true);
    expect((await e2e.kept(8))?.fp).toBe(sent()['fp']);
  });
});
