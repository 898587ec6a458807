// The last write of the account state once more, where it is on the disk at once. Browsers hold what the synchronous
// store was given in memory, for seconds and when much is written for minutes: killed, they take it along.

const STORE = 'last write';
/** Browsers put a larger text into a file of its own, which takes the page ten times as long. */
const PIECE = 30_000;
/** A burst of writes is gathered this long, and none holds up the press that made it. */
const GATHER_MS = 100;

interface LastWrite {
  /** Whose state it is. */
  whose: string;
  /** The mark that stands beside it in the synchronous store. */
  mark: string;
  text: string;
}

const open = (): Promise<IDBDatabase> =>
  new Promise((done, failed) => {
    const asked = indexedDB.open('tolvek', 1);
    asked.onupgradeneeded = () => asked.result.createObjectStore(STORE);
    asked.onsuccess = () => done(asked.result);
    asked.onerror = failed;
  });
let opened: Promise<IDBDatabase> | undefined;

/** Never fails: a browser that refuses this store still has the other. */
async function ask<T>(
  mode: IDBTransactionMode,
  what: (store: IDBObjectStore) => IDBRequest<T>,
): Promise<T | undefined> {
  try {
    opened ??= open();
    const turn = (await opened).transaction(STORE, mode);
    return await new Promise((done, failed) => {
      const asked = what(turn.objectStore(STORE));
      turn.oncomplete = () => done(asked.result);
      turn.onabort = failed;
    });
  } catch {
    return undefined;
  }
}

let before: Promise<LastWrite | undefined> | undefined;

/** What an earlier page wrote last. This one writes nothing here before it has been read. */
export function lastWrite(): Promise<LastWrite | undefined> {
  before ??= ask<string[]>('readonly', (store) => store.getAll()).then((kept = []) => {
    const [whose, mark, ...pieces] = kept;
    return whose !== undefined && mark !== undefined ? { whose, mark, text: pieces.join('') } : undefined;
  });
  return before;
}

function put(store: IDBObjectStore, { whose, mark, text }: LastWrite): IDBRequest {
  const cleared = store.clear();
  store.put(whose, 0);
  store.put(mark, 1);
  for (let n = 0; n * PIECE < text.length; n++) store.put(text.slice(n * PIECE, (n + 1) * PIECE), n + 2);
  return cleared;
}

let next: LastWrite | null = null;
let writing = false;

async function writeOut(): Promise<void> {
  await lastWrite();
  const write = next;
  next = null;
  if (write) await ask('readwrite', (store) => put(store, write));
  writing = false;
  if (next) keepLast(next);
}

export function keepLast(write: LastWrite): void {
  next = write;
  if (writing) return;
  writing = true;
  setTimeout(() => void writeOut(), GATHER_MS);
}

/** Ends when it is gone: a page that leaves at once would leave it behind. */
export async function forgetLast(): Promise<void> {
  next = null;
  await ask('readwrite', (store) => store.clear());
}
