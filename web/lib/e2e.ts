// What people write to one another is sealed on the device that sends it and opened on the one that reads it. Three
// forms leave a device: "w1", a private key sealed with its person's password; "g1", a chat's key sealed to one holder;
// "m1", a message sealed with the chat's key.
import { b64, fingerprint, type PublicKey, pubOf } from './e2e/public-key.ts';
import type { ChatKeys, KeptKey, KeyBytes } from './globals.d.ts';

/**
 * The rounds for newly sealed private keys. The number is written into each sealed text, so
 * raising it leaves older ones readable, as long as it stays within the limits that unwrapPrivate
 * checks.
 */
const ITER = 310_000;

/** Today's label, and the one that everything sealed before it carries. Another is only ever added. */
const LABELS = {
  identity: ['tolvek-id-v1', 'former-id-v1'],
  grantKey: ['tolvek-grant-key-v1', 'former-grant-key-v1'],
  grant: ['tolvek-grant-v1|', 'former-grant-v1|'],
  message: ['tolvek-msg-v1|', 'former-msg-v1|'],
} as const;

/**
 * pubOf refuses any other curve, so a change here has to be made there too.
 */
const CURVE = { name: 'ECDH', namedCurve: 'P-256' };
const MIXED = { name: 'AES-GCM', length: 256 };

/**
 * Browsers offer crypto.subtle only in a secure context, so on a page served over plain HTTP this
 * can be false.
 */
const available = (): boolean =>
  Boolean(globalThis.crypto?.subtle) &&
  typeof TextEncoder === 'function' &&
  typeof TextDecoder === 'function';

function subtle(): SubtleCrypto {
  if (!available()) throw new Error('nocrypto');
  return crypto.subtle;
}

/**
 * Encodes the text exactly as given, neither trimmed nor normalised. Passwords and bindings both
 * pass through here, so any tidying added would shut out what is already sealed.
 */
const utf8 = (text: unknown): KeyBytes => new TextEncoder().encode(String(text)) as KeyBytes;
const random = (count: number): KeyBytes => crypto.getRandomValues(new Uint8Array(count));

/** Reads either alphabet, padded or not. */
function unb64(text: string): KeyBytes {
  // atob knows only the plus and slash alphabet but accepts missing padding, so the equals signs
  // are cut off and not put back.
  const plain = text.replaceAll('-', '+').replaceAll('_', '/').replace(/=+$/, '');
  return Uint8Array.from(atob(plain), (sign) => sign.charCodeAt(0));
}

/** The parts of one of the three forms behind its tag. */
function partsOf(text: string, tag: string, count: number, fault: string): string[] {
  // Base64 has no full stop in either alphabet, so the split is unambiguous. One part too many is
  // refused just like one too few.
  const [first, ...parts] = String(text).split('.');
  if (first !== tag || parts.length !== count) throw new Error(fault);
  return parts;
}

/** One try after the other, until one opens. */
async function firstOf<T>(tries: readonly (() => Promise<T>)[]): Promise<T> {
  let fault: unknown = new Error('open');
  for (const open of tries)
    try {
      // The await is needed: without it a rejection would go straight to the caller and the next
      // try would not run.
      return await open();
    } catch (error) {
      fault = error;
    }
  // The last try's error is the one reported; the initial one appears only for an empty list.
  throw fault;
}

/**
 * The binding is authenticated but not part of the result, so whoever opens it must supply the
 * same text. One key must not meet the same iv twice, which is why the callers draw a new one for
 * each sealing.
 */
const seal = async (key: CryptoKey, iv: KeyBytes, bytes: BufferSource, bound: string): Promise<string> =>
  b64(await subtle().encrypt({ name: 'AES-GCM', iv, additionalData: utf8(bound) }, key, bytes));

/**
 * Rejects when key, iv, binding or a single sealed byte differs; there is no partial result.
 */
const open = (key: CryptoKey, iv: string, sealed: string, bound: string): Promise<ArrayBuffer> =>
  subtle().decrypt({ name: 'AES-GCM', iv: unb64(iv), additionalData: utf8(bound) }, key, unb64(sealed));

/** What a binding of today was called before. */
function formerOf(binding: string): string | undefined {
  // For example, tolvek-msg-v1|1|2|3 becomes former-msg-v1|1|2|3. A binding that starts with
  // neither of today's labels has no former name.
  for (const [now, former] of [LABELS.grant, LABELS.message])
    if (binding.startsWith(now)) return former + binding.slice(now.length);
  return undefined;
}

/* An account's key */

const importPub = async (key: unknown): Promise<CryptoKey> =>
  subtle().importKey('jwk', pubOf(key), CURVE, true, []);

async function genIdentity(): Promise<{ privateKey: CryptoKey; pub: PublicKey; fp: string }> {
  // Extractable, because wrapPrivate has to export the private half. afterSignIn keeps a second,
  // non-extractable import of it instead of this one.
  const { privateKey, publicKey } = await subtle().generateKey(CURVE, true, ['deriveBits']);
  const pub = pubOf(await subtle().exportKey('jwk', publicKey));
  return { privateKey, pub, fp: await fingerprint(pub) };
}

/**
 * Stretches the password into an AES key. The same password, salt and rounds must come together
 * again to give the same key, so salt and rounds travel with the sealed text.
 */
async function passwordKey(password: unknown, salt: KeyBytes, rounds: number): Promise<CryptoKey> {
  const typed = await subtle().importKey('raw', utf8(password), 'PBKDF2', false, ['deriveKey']);
  const how = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations: rounds };
  return subtle().deriveKey(how, typed, MIXED, false, ['encrypt', 'decrypt']);
}

async function wrapPrivate(
  key: CryptoKey,
  password: unknown,
  rounds = ITER,
  label: string = LABELS.identity[0],
): Promise<string> {
  const [salt, iv] = [random(16), random(12)];
  // Works only for an extractable key: one that unwrapPrivate returned with its default setting
  // makes this reject.
  const bytes = await subtle().exportKey('pkcs8', key);
  const sealed = await seal(await passwordKey(password, salt, rounds), iv, bytes, label);
  return ['w1', rounds, b64(salt), b64(iv), sealed].join('.');
}

async function unwrapPrivate(wrapped: string, password: unknown, canLeave = false): Promise<CryptoKey> {
  const [count = '', salt = '', iv = '', sealed = ''] = partsOf(wrapped, 'w1', 4, 'badwrap');
  // Digits only, since Number would also read 1e4 as 10000. Anything else becomes 0 and falls
  // below the lower limit.
  const rounds = /^\d+$/.test(count) ? Number(count) : 0;
  // Checked before the key is derived, so the text cannot demand more than five million rounds of
  // work.
  if (rounds < 1000 || rounds > 5_000_000) throw new Error('badwrap');
  const key = await passwordKey(password, unb64(salt), rounds);
  // The slow derivation above is done once; the tries differ in their label alone. A wrong
  // password shows itself here, when neither label opens.
  const bytes = await firstOf(LABELS.identity.map((label) => () => open(key, iv, sealed, label)));
  return subtle().importKey('pkcs8', bytes, CURVE, canLeave, ['deriveBits']);
}

/* A chat's key */

const newChatKey = (): KeyBytes => random(32);

/**
 * ECDH gives both sides the same secret: the sealer combines the one-time private key with the
 * holder's public one, the holder does the reverse. The label enters the derivation, so another
 * label means another key.
 */
async function grantKey(mine: CryptoKey, theirs: CryptoKey, label: string): Promise<CryptoKey> {
  const shared = await subtle().deriveBits({ name: 'ECDH', public: theirs }, mine, 256);
  const secret = await subtle().importKey('raw', shared, 'HKDF', false, ['deriveKey']);
  const how = { name: 'HKDF', hash: 'SHA-256', salt: new Uint8Array(32), info: utf8(label) };
  return subtle().deriveKey(how, secret, MIXED, false, ['encrypt', 'decrypt']);
}

async function sealGrant(
  key: KeyBytes,
  holder: unknown,
  binding: string,
  label: string = LABELS.grantKey[0],
): Promise<string> {
  const to = await importPub(holder);
  // A new pair for each grant. Its public half travels as x and y; the private half is not kept
  // after this call, so from then on the holder's private key is what opens the grant.
  const once = await subtle().generateKey(CURVE, true, ['deriveBits']);
  const { x, y } = pubOf(await subtle().exportKey('jwk', once.publicKey));
  const iv = random(12);
  const sealed = await seal(await grantKey(once.privateKey, to, label), iv, key, binding);
  return ['g1', x, y, b64(iv), sealed].join('.');
}

async function openGrant(grant: string, key: CryptoKey, binding: string): Promise<KeyBytes> {
  const [x, y, iv = '', sealed = ''] = partsOf(grant, 'g1', 4, 'badgrant');
  const once = await importPub({ kty: 'EC', crv: 'P-256', x, y });
  // Key label and binding change together, so there are two pairs and not four combinations. A
  // binding without a former name is tried unchanged under the former key label.
  const tries: [label: string, bound: string][] = [
    [LABELS.grantKey[0], binding],
    [LABELS.grantKey[1], formerOf(binding) ?? binding],
  ];
  const bytes = await firstOf(
    tries.map(
      ([label, bound]) =>
        async () =>
          open(await grantKey(key, once, label), iv, sealed, bound),
    ),
  );
  return new Uint8Array(bytes);
}

/* A message */

/** A chat's key is made ready once, not for each of its messages. */
const ready = new WeakMap<KeyBytes, Promise<CryptoKey>>();

/**
 * The cache goes by the array object and not by its bytes: an equal copy is imported again, and
 * the bytes must not be altered after first use. An entry goes once its array is no longer
 * referenced.
 */
function messageKey(key: KeyBytes): Promise<CryptoKey> {
  let made = ready.get(key);
  if (!made) {
    made = subtle().importKey('raw', key, 'AES-GCM', false, ['encrypt', 'decrypt']);
    // The promise is stored before it settles, so several messages opened at the same time share
    // one import.
    ready.set(key, made);
  }
  return made;
}

async function encryptText(key: KeyBytes, text: unknown, binding: string): Promise<string> {
  const iv = random(12);
  return ['m1', b64(iv), await seal(await messageKey(key), iv, utf8(text), binding)].join('.');
}

async function decryptText(key: KeyBytes, message: string, binding: string): Promise<string> {
  const [iv = '', sealed = ''] = partsOf(message, 'm1', 2, 'badmsg');
  const by = await messageKey(key);
  // Older messages carry the former label in their binding, so the caller can pass today's and
  // still open them.
  const former = formerOf(binding);
  const bounds = former === undefined ? [binding] : [binding, former];
  return new TextDecoder().decode(await firstOf(bounds.map((bound) => () => open(by, iv, sealed, bound))));
}

/* Where a device keeps its people's keys */

/** For the life of the page, also where the store below is missing. */
const held = new Map<string, KeptKey>();

const STORE = 'keys';
const KEPT = 'tolvek-e2e';
const FORMER = 'former-e2e';

function openStore(name: string): Promise<IDBDatabase> {
  return new Promise((done, failed) => {
    // The version is fixed at 1, so an upgrade is due only where no such database exists yet.
    const asked = indexedDB.open(name, 1);
    asked.onupgradeneeded = () => {
      // The former store is only looked into, never made.
      if (name === FORMER) asked.transaction?.abort();
      else asked.result.createObjectStore(STORE);
    };
    asked.onsuccess = () => done(asked.result);
    // An aborted upgrade ends here as well: on a device without the former store, opening it
    // rejects and leaves none behind.
    asked.onerror = () => failed(asked.error);
    asked.onblocked = () => failed(new Error('blocked'));
  });
}

/** One step in a transaction of its own; settles when that has ended. */
async function inStore<T>(
  name: string,
  mode: IDBTransactionMode,
  step: (keys: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  const store = await openStore(name);
  try {
    return await new Promise((done, failed) => {
      const turn = store.transaction(STORE, mode);
      // The step has to make its request at once, because a transaction closes by itself when
      // nothing is pending in it.
      const asked = step(turn.objectStore(STORE));
      // Waits for the whole transaction and not just the request, so a write is committed when the
      // promise resolves.
      turn.oncomplete = () => done(asked.result);
      turn.onerror = turn.onabort = () => failed(turn.error);
    });
  } finally {
    store.close();
  }
}

async function keep(id: string | number, privateKey: CryptoKey, fp: string): Promise<void> {
  const entry = { privateKey, fp };
  // Set before the store is tried, so the page can use the key even if writing fails. That failure
  // is swallowed.
  held.set(String(id), entry);
  // IndexedDB can store a CryptoKey as an object, so a non-extractable key survives a reload
  // without its bytes being exposed to script.
  await inStore(KEPT, 'readwrite', (keys) => keys.put(entry, String(id))).catch(() => undefined);
}

async function kept(id: string | number): Promise<KeptKey | null> {
  const name = String(id);
  const look = (store: string): Promise<KeptKey | undefined> =>
    inStore<KeptKey | undefined>(store, 'readonly', (keys) => keys.get(name));
  // Looks in the page first, then in today's store, then in the former one. What is found is put
  // into the map, so later calls skip the stores.
  if (!held.has(name))
    try {
      const entry = await look(KEPT);
      if (entry?.privateKey) held.set(name, entry);
      else {
        const former = await look(FORMER);
        if (former?.privateKey) {
          // An entry from the former store moves over: it is written under today's name before the
          // old one is deleted.
          await keep(name, former.privateKey, former.fp);
          await inStore(FORMER, 'readwrite', (keys) => keys.delete(name));
        }
      }
    } catch {
      // What the page holds is the answer.
    }
  return held.get(name) ?? null;
}

async function forget(id?: string | number | null): Promise<void> {
  // Compared with undefined and null, not tested for truth, so the id 0 means one person and not
  // everybody.
  const all = id === undefined || id === null;
  if (all) held.clear();
  else held.delete(String(id));
  await inStore(KEPT, 'readwrite', (keys) => (all ? keys.clear() : keys.delete(String(id)))).catch(
    () => undefined,
  );
}

interface Identity {
  wrapped?: string;
  fp?: string;
}

async function afterSignIn(
  id: string | number,
  password: string,
  ask: (method: string, path: string, body?: unknown) => Promise<unknown>,
): Promise<boolean> {
  const path = '/api/chat/identity';
  /** Opens the key that the server keeps; false when there is none. */
  const openKept = async (): Promise<boolean> => {
    // An answer of null counts as an empty one, that is, as no key yet.
    const { wrapped, fp } = ((await ask('GET', path)) ?? {}) as Identity;
    if (!wrapped) return false;
    await keep(id, await unwrapPrivate(wrapped, password), String(fp));
    return true;
  };
  if (!available()) return false;
  try {
    // False means solely that the server has no key. A wrong password or a failed request throws
    // instead and skips the making of a new key, so an existing one is not replaced.
    if (await openKept()) return true;
    const { privateKey, pub, fp } = await genIdentity();
    const wrapped = await wrapPrivate(privateKey, password);
    try {
      // Nothing is kept on the device until this succeeds. Any failure leads to a second look; if
      // that finds no key either, the sign-in reports false.
      await ask('PUT', path, { pub, fp, wrapped, password });
    } catch {
      // Another device was first, and its key is the account's.
      return await openKept();
    }
    // Opened once more: what stays here can never be taken out.
    await keep(id, await unwrapPrivate(wrapped, password), fp);
    return true;
  } catch {
    return false;
  }
}

const library: ChatKeys = {
  available,
  ITER,
  b64,
  unb64,
  pubOf,
  fingerprint,
  importPub,
  genIdentity,
  wrapPrivate,
  unwrapPrivate,
  newChatKey,
  sealGrant,
  openGrant,
  encryptText,
  decryptText,
  // The label already ends in a bar. Chat 42, epoch 3 and holder 17 give tolvek-grant-v1|42|3|17.
  // Sealer and opener must build the same text, so changing the order would shut existing grants.
  grantAad: (chat, epoch, holder) => `${LABELS.grant[0]}${chat}|${epoch}|${holder}`,
  msgAad: (chat, epoch, sender) => `${LABELS.message[0]}${chat}|${epoch}|${sender}`,
  keep,
  kept,
  forget,
  afterSignIn,
};
globalThis.TOLVEK_E2E = library;
