// One chat as this device reads and writes it. Whoever opens one also hands its keys to those who lack them.
import { isRecord, type Plain } from '../base/records.ts';
import { nameOf, said } from '../core/others.ts';
import { id as idOf, records, whole } from '../core/records/hold.ts';
import { ApiError, api, failure } from '../core/sync/api.ts';
import { chatOpenKeys, chatPrivate, e2eLib, type OpenKeys } from './keys.ts';
import { chatCleanText } from './text.ts';

export interface Person {
  id: string;
  name: string;
}
export interface ChatMessage {
  id: string;
  from: Person;
  mine: boolean;
  /** An instant as text. */
  at: string;
  enc: string;
  epoch: number;
  text: string;
  /** Not opened here yet. */
  sealed: boolean;
}
interface Holder {
  holder: string;
  pub: unknown;
  fp: string;
}
export interface ChatThread {
  id: string;
  group: boolean;
  title: string;
  members: Person[];
  me: string;
  messages: ChatMessage[];
  e2e: {
    fp: string;
    epoch: number;
    rotate: boolean;
    mine: ReadonlyMap<number, string>;
    missing: { epoch: number; holder: string }[];
    holders: Holder[];
    escrow: Holder | null;
  };
  keys: OpenKeys;
  /** This device has no key of the account. */
  locked: boolean;
}

const TITLE_MAX = 60;
const COUNT_MAX = 1e9;

const text = (value: unknown): string => (typeof value === 'string' ? value : '');
const plain = (value: unknown): Plain => (isRecord(value) ? value : {});
export const personFrom = (value: unknown): Person => {
  const { id, name } = plain(value);
  return { id: idOf(id), name: nameOf(name) };
};
export const titleFrom = (value: unknown): string => said(value, TITLE_MAX);

function threadFrom(answer: Plain): ChatThread {
  const chat = plain(answer.chat);
  const e2e = plain(answer.e2e);
  const holder = (given: Plain, name = idOf(given.holder)): Holder => ({
    holder: name,
    pub: given.pub,
    fp: text(given.fp),
  });
  return {
    id: idOf(chat.id),
    group: chat.kind === 'group',
    title: titleFrom(chat.title),
    members: records(chat.members).map(personFrom),
    me: idOf(answer.me),
    messages: records(answer.messages).map((message) => ({
      id: idOf(message.id),
      from: personFrom(message.from),
      mine: message.mine === true,
      at: text(message.at),
      enc: text(message.enc),
      epoch: whole(message.epoch, 0, COUNT_MAX),
      text: chatCleanText(message.text),
      sealed: Boolean(message.enc),
    })),
    e2e: {
      fp: text(e2e.fp),
      epoch: whole(e2e.epoch, 0, COUNT_MAX),
      rotate: e2e.rotate === true,
      mine: new Map(Object.entries(plain(e2e.mine)).map(([epoch, grant]) => [Number(epoch), text(grant)])),
      missing: records(e2e.missing).map((lack) => ({
        epoch: whole(lack.epoch, 0, COUNT_MAX),
        holder: idOf(lack.holder),
      })),
      holders: records(e2e.holders).map((given) => holder(given)),
      escrow: isRecord(e2e.escrow) && e2e.escrow.pub ? holder(e2e.escrow, 'escrow') : null,
    },
    keys: new Map(),
    locked: false,
  };
}

const at = (id: string): string => `/api/chat/${encodeURIComponent(id)}`;
const post = (id: string, path: string, body: object): Promise<unknown> =>
  api(`${at(id)}/${path}`, { method: 'POST', body });

/** What was opened once on this page: a chat is read anew with every line that arrives. */
const opened = new Map<string, string>();
const OPENED_MAX = 2000;

async function chatDecrypt(thread: ChatThread): Promise<ChatThread> {
  const library = e2eLib();
  const key = await chatPrivate(thread.e2e.fp);
  if (opened.size > OPENED_MAX) opened.clear();
  if (library && key) {
    thread.keys = await chatOpenKeys(thread.id, thread.me, thread.e2e.mine, key);
    await Promise.all(
      thread.messages.map(async (message) => {
        const { enc, epoch, from } = message;
        const by = enc && thread.keys.get(epoch);
        if (!by) return;
        try {
          const bound = library.msgAad(thread.id, epoch, from.id);
          // The device that sealed it need not have tidied it.
          message.text = opened.get(bound + enc) ?? chatCleanText(await library.decryptText(by, enc, bound));
          message.sealed = false;
          opened.set(bound + enc, message.text);
        } catch {
          // Damaged: it stays as it is.
        }
      }),
    );
    void chatHeal(thread).catch(() => undefined);
    void chatReseal(thread).catch(() => undefined);
  }
  thread.locked = !key && (Boolean(library) || thread.messages.some(({ sealed }) => sealed));
  return thread;
}

/** Hands the keys that this device holds to those who lack them. */
async function chatHeal({ id, keys, e2e }: ChatThread): Promise<void> {
  const library = e2eLib();
  const grants: object[] = [];
  for (const { epoch, holder } of e2e.missing) {
    const key = keys.get(epoch);
    const to = holder === 'escrow' ? e2e.escrow : e2e.holders.find((each) => each.holder === holder);
    if (!library || !key || !to?.pub) continue;
    try {
      const sealed = await library.sealGrant(key, to.pub, library.grantAad(id, epoch, holder));
      grants.push({ epoch, holder, fp: to.fp, sealed });
    } catch {
      // The others get theirs all the same.
    }
  }
  if (grants.length) await post(id, 'grants', { grants });
}

/** This person's messages from before they were sealed: then their words go from the server. */
async function chatReseal({ id, me, keys, e2e, messages }: ChatThread): Promise<void> {
  const library = e2eLib();
  const { epoch, rotate } = e2e;
  const key = keys.get(epoch);
  const open = messages.filter((message) => !message.enc && message.mine && message.text);
  if (!library || !key || rotate || !open.length) return;
  const bound = library.msgAad(id, epoch, me);
  const items = open.map(async (message) => ({
    id: message.id,
    enc: await library.encryptText(key, message.text, bound),
  }));
  await post(id, 'reseal', { epoch, items: await Promise.all(items) });
}

/** With "peek" it is only looked at: nothing counts as read. */
export const readThread = async (id: string, peek = false): Promise<ChatThread> =>
  chatDecrypt(threadFrom(await api(`${at(id)}${peek ? '?peek=1' : ''}`)));

const refused = (code: string): ApiError => new ApiError(code, { body: { code } });

/** The key to write under. A new one is due when there is none, when somebody has left, or when this device lacks it. */
async function chatSendKey({ id, keys, e2e }: ChatThread) {
  const library = e2eLib();
  if (!library) throw refused('nocrypto');
  const { epoch, rotate, holders, escrow } = e2e;
  const known = keys.get(epoch);
  if (epoch > 0 && !rotate && known) return { epoch, key: known };
  if (!escrow) throw refused('noEscrow');
  const next = epoch + 1;
  const key = library.newChatKey();
  const grants = [...holders, escrow].map(async ({ holder, pub, fp }) => ({
    holder,
    fp,
    sealed: await library.sealGrant(key, pub, library.grantAad(id, next, holder)),
  }));
  await post(id, 'key', { epoch: next, grants: await Promise.all(grants) });
  return { epoch: next, key };
}

async function seal(thread: ChatThread, words: string) {
  const library = e2eLib();
  if (!library) throw refused('nocrypto');
  // A key begun here now would be one that its own writer can't open.
  if (thread.locked) throw refused('locked');
  const { epoch, key } = await chatSendKey(thread);
  const enc = await library.encryptText(key, words, library.msgAad(thread.id, epoch, thread.me));
  return { words, enc, epoch };
}

/** Sent without an answer, by chat. It may have arrived: sent again as it was sealed, it is the same message. */
const unanswered = new Map<string, Awaited<ReturnType<typeof seal>>>();

async function chatSendSealed(thread: ChatThread, words: string): Promise<void> {
  const before = unanswered.get(thread.id);
  const sealed = before?.words === words ? before : await seal(thread, words);
  const { enc, epoch } = sealed;
  unanswered.set(thread.id, sealed);
  try {
    await post(thread.id, 'send', { enc, epoch });
    unanswered.delete(thread.id);
  } catch (error) {
    if (failure(error).status) unanswered.delete(thread.id);
    throw error;
  }
}

/** Into that chat, whatever is opened meanwhile. Had its key changed a moment before, it is read again and sent once more. */
export async function sendInto(thread: ChatThread, words: string): Promise<void> {
  try {
    await chatSendSealed(thread, words);
  } catch (error) {
    if (failure(error).body?.code !== 'rekey') throw error;
    await chatSendSealed(await readThread(thread.id, true), words);
  }
}
