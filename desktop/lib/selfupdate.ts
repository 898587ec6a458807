// The program renews itself. Nothing that was downloaded runs unless it is the file that was released: the release key
// has signed the list of files, and the file is the one on the list.
import { createHash, timingSafeEqual, verify } from 'node:crypto';
import {
  closeSync,
  existsSync,
  lstatSync,
  mkdirSync,
  mkdtempSync,
  openSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeSync,
} from 'node:fs';
import { join } from 'node:path';
import { type After, after, type Here, type Kind } from './handover.ts';
import { isRecord, own, type Plain } from './plain.ts';
import type { Release } from './release.ts';
import { cmpVer, newer } from './versions.ts';

const MANIFEST = 'updates.json';
/**
 * Each name serves twice: as the path on the release host and as the key under `files` in the
 * signed list. The two have to agree, or the download ends as `unlisted`.
 */
const FILES: Readonly<Record<Kind, string>> = {
  win32: 'tolvek-setup.exe',
  darwin: 'tolvek-mac.dmg',
  appimage: 'tolvek-linux.AppImage',
  deb: 'tolvek-linux.deb',
};
/**
 * mkdtempSync adds random characters to it, and emptyFolder knows its folders by it.
 */
const PREFIX = 'tolvek-update-';
/** The one folder that earlier programs used. */
const FIXED = 'tolvek-update';
/**
 * Counted in decoded characters, and applied to the list and its signature alike.
 */
const MAX_TEXT = 65_536;
const LEAST_BYTES = 1024;
/**
 * Only the program file may be redirected. The list and its signature are fetched with no hops.
 */
const REDIRECTS = 3;
/** So long a download may stand still. */
const STILL_MS = 60_000;

/**
 * While downloading, `percent` stops at 99; 100 is reached only once the file has been handed
 * over.
 */
export interface UpdateState {
  phase: 'idle' | 'downloading' | 'installing' | 'failed';
  percent: number;
  error: string;
}

/**
 * A file that has passed verifyDownload and waits for applyPrepared. It is remembered in memory
 * only.
 */
interface Prepared {
  kind: Kind;
  file: string;
  version: string;
}

export type Checked = { ok: true } | { ok: false; why: string };
export type Preparation = { ready: true; version: string } | { ready: false; why: string };

/** What the updater needs of the computer. */
export interface Around extends Here {
  platform: string;
  version: string;
  temp: string;
  release: Release;
  /**
   * Goes into the addresses as `?v=`, so that each moment asks for a different one.
   */
  now(): number;
  /**
   * Returns the function that calls the timer off.
   */
  after(ms: number, go: () => void): () => void;
  /** Follows no redirect. */
  fetch(address: string, signal: AbortSignal): Promise<Response>;
  /** Starts something that outlives the program; false when it can't be started. */
  detach(command: string, args: string[]): boolean;
}

/**
 * The host must match exactly, without subdomains. URL leaves `port` empty for 443, so naming that
 * port is accepted while 8443 is refused. With an empty host nothing is allowed.
 */
export function allowedUrl(address: string, host: string): boolean {
  if (!host || !URL.canParse(address)) return false;
  const { protocol, hostname, username, password, port } = new URL(address);
  return protocol === 'https:' && hostname === host && !username && !password && !port;
}

/**
 * A malformed key makes verify throw, which counts as not signed.
 */
function signed(text: string, signature: string, key: string): boolean {
  try {
    return verify(null, Buffer.from(text), key, Buffer.from(signature.trim(), 'base64'));
  } catch {
    return false;
  }
}

function manifestIn(text: string): Plain | null {
  try {
    const read: unknown = JSON.parse(text);
    return isRecord(read) ? read : null;
  } catch {
    return null;
  }
}

/**
 * The signature is checked before the list is parsed, so nothing in an unsigned text is acted
 * upon. Then the file must be listed, have the listed size if one is given, and match the hash.
 * `why` names the first step that failed.
 */
export function verifyDownload(
  file: string,
  name: string,
  text: string,
  signature: string,
  key: string,
): Checked {
  const no = (why: string): Checked => ({ ok: false, why });
  if (!key || !text || !signature) return no('unsigned');
  if (!signed(text, signature, key)) return no('signature');
  const manifest = manifestIn(text);
  if (!manifest) return no('manifest');
  const listed = isRecord(manifest['files']) ? own(manifest['files'], name) : undefined;
  const { sha256, size } = isRecord(listed) ? listed : ({} as Plain);
  // Exactly 64 hex digits make 32 bytes, the length of a SHA-256 sum. timingSafeEqual throws when
  // the lengths differ, so this must come before it.
  if (typeof sha256 !== 'string' || !/^[0-9a-f]{64}$/.test(sha256)) return no('unlisted');
  let data: Buffer;
  try {
    data = readFileSync(file);
  } catch {
    return no('read');
  }
  if (size !== undefined && size !== data.length) return no('size');
  const sum = createHash('sha256').update(data).digest();
  return timingSafeEqual(sum, Buffer.from(sha256, 'hex')) ? { ok: true } : no('hash');
}

const remove = (path: string) => {
  try {
    rmSync(path, { recursive: true, force: true });
  } catch {}
};

/** Only what this user made, and never through a link. */
export function emptyFolder(base: string): void {
  let names: string[];
  try {
    names = readdirSync(base);
  } catch {
    return;
  }
  for (const name of names) {
    if (!name.startsWith(PREFIX) && name !== FIXED) continue;
    const path = join(base, name);
    try {
      // lstat looks at the link itself, not at what it points to. Where there is no getuid, as on
      // Windows, the owner isn't compared.
      const { uid } = lstatSync(path);
      const mine = process.getuid === undefined || process.getuid() === uid;
      if (mine && !lstatSync(path).isSymbolicLink()) remove(path);
    } catch {}
  }
}

export type Updater = ReturnType<typeof makeUpdater>;

/**
 * The methods share `state`, `prepared`, `preparing` and `base` through this closure, so they work
 * without `this`. One updater should serve the whole program, since the locks against a second run
 * live here too.
 */
export function makeUpdater(around: Around) {
  const { platform, release, version: here, appImage } = around;
  let base = around.temp;
  let state: UpdateState = { phase: 'idle', percent: 0, error: '' };
  let prepared: Prepared | null = null;
  let preparing = false;

  // Anything but Windows and macOS is taken for Linux, where the AppImage path tells the two kinds
  // apart.
  const kind: Kind = platform === 'win32' || platform === 'darwin' ? platform : appImage ? 'appimage' : 'deb';
  const busy = () => state.phase === 'downloading' || state.phase === 'installing';
  const clean = () => emptyFolder(base);
  const addressOf = (name: string) => `https://${release.host}/${name}?v=${around.now()}`;

  function runDir(): string | null {
    try {
      mkdirSync(base, { recursive: true });
      return mkdtempSync(join(base, PREFIX));
    } catch {
      return null;
    }
  }

  /** The pieces of an answer. One that stands still has failed. */
  async function* pieces(address: string, hops = 0): AsyncGenerator<{ piece: Uint8Array; of: number }> {
    // Redirects come through here again, so every hop is held to the release host and to https.
    if (!allowedUrl(address, release.host)) throw new Error('host');
    const stop = new AbortController();
    const patience = () => around.after(STILL_MS, () => stop.abort(new Error('stalled')));
    let calm = patience();
    try {
      const answer = await around.fetch(address, stop.signal);
      const to = answer.headers.get('location');
      // Without hops left, a redirect falls through to the status check and fails as `status 302`
      // or the like.
      if ([301, 302, 303, 307, 308].includes(answer.status) && to && hops > 0) {
        void answer.body?.cancel().catch(() => undefined);
        yield* pieces(new URL(to, address).href, hops - 1);
        return;
      }
      if (answer.status !== 200) throw new Error(`status ${answer.status}`);
      // 0 when the length isn't told; then no progress is reported.
      const of = Number(answer.headers.get('content-length')) || 0;
      if (answer.body)
        for await (const piece of answer.body as unknown as AsyncIterable<Uint8Array>) {
          // The timer rests while the receiver handles a piece, so a slow disk isn't taken for a
          // stalled network.
          calm();
          yield { piece, of };
          calm = patience();
        }
    } catch (fault) {
      // After an abort the fetch fails with an error of its own; the reason given to abort,
      // `stalled`, is thrown in its place.
      throw stop.signal.aborted ? stop.signal.reason : fault;
    } finally {
      calm();
    }
  }

  async function fetchText(name: string): Promise<string> {
    const reader = new TextDecoder();
    let text = '';
    for await (const { piece } of pieces(addressOf(name))) {
      text += reader.decode(piece, { stream: true });
      if (text.length > MAX_TEXT) throw new Error('large');
    }
    // The last call without `stream` brings out a letter whose bytes were still incomplete.
    return text + reader.decode();
  }

  async function download(name: string, file: string, told: (percent: number) => void): Promise<void> {
    // `wx` fails if the file already exists, and 0o600 leaves it to this user alone.
    const out = openSync(file, 'wx', 0o600);
    let got = 0;
    try {
      for await (const { piece, of } of pieces(addressOf(name), REDIRECTS)) {
        // writeSync may take fewer bytes than offered, so the rest is written in further rounds.
        for (let from = 0; from < piece.length; ) from += writeSync(out, piece, from);
        got += piece.length;
        // 2500 of 5000 bytes tell 50. The cap at 99 leaves the last step to the checks.
        if (of) told(Math.min(99, Math.floor((got / of) * 100)));
      }
    } finally {
      closeSync(out);
    }
    if (got <= LEAST_BYTES) throw new Error('short');
  }

  const signature = () => fetchText(`${MANIFEST}.sig`);
  // True means only that the command was started. It does its work after this program has ended.
  const handOver = (file: string, how: After): boolean => around.detach(...after(kind, file, around, how));

  /** Update now. `quit` ends the program, for the new one to take its place. */
  async function install(quit: () => void): Promise<UpdateState> {
    // A second call gets a copy of the running state, and its `quit` is not used.
    if (busy()) return { ...state };
    const fail = (error: string): UpdateState => {
      clean();
      state = { phase: 'failed', percent: 0, error: error.slice(0, 80) };
      return { ...state };
    };
    // Its folder is emptied with the others.
    prepared = null;
    if (!release.key) return fail('unsigned');
    clean();
    const folder = runDir();
    if (!folder) return fail('folder');
    state = { phase: 'downloading', percent: 0, error: '' };
    const name = FILES[kind];
    const file = join(folder, name);
    try {
      const text = await fetchText(MANIFEST);
      const proof = await signature();
      // An old release is signed, too. It would bring back what has been mended since.
      const offered = signed(text, proof, release.key) ? manifestIn(text)?.['version'] : undefined;
      // With a bad signature `offered` is undefined and the download goes on; verifyDownload then
      // refuses it as `signature`. An equal version passes, so a damaged program can be installed
      // anew.
      if (offered !== undefined && cmpVer(offered, here) < 0) return fail('current');
      await download(name, file, (percent) => {
        state.percent = percent;
      });
      // Uses the same text and signature that were read before the download, so list and version
      // check belong together.
      const checked = verifyDownload(file, name, text, proof, release.key);
      if (!checked.ok) return fail(checked.why);
    } catch (fault) {
      return fail((fault as Error).message || 'failed');
    }
    if (!handOver(file, {})) return fail('start');
    // `installing` is never left again, which keeps any further install, prepare or applyPrepared
    // from starting.
    state = { phase: 'installing', percent: 100, error: '' };
    around.after(600, quit);
    return { ...state };
  }

  async function prepareOne(): Promise<Preparation> {
    const no = (why: string): Preparation => ({ ready: false, why });
    // Installing one asks for the administrator's password, so it stays the person's own step.
    if (kind === 'deb') return no('password');
    if (!release.key) return no('unsigned');
    let text: string;
    let proof: string;
    try {
      text = await fetchText(MANIFEST);
      proof = await signature();
    } catch {
      return no('manifest');
    }
    const manifest = signed(text, proof, release.key) ? manifestIn(text) : null;
    if (!manifest) return no('signature');
    // Strictly newer, unlike in install: otherwise the running version would be prepared again and
    // again.
    if (!newer(manifest['version'], here)) return no('current');
    const folder = runDir();
    if (!folder) return no('folder');
    const name = FILES[kind];
    const file = join(folder, name);
    const drop = (why: string): Preparation => {
      // Removes its own folder only, since an install may be using another one beside it.
      remove(folder);
      return no(why);
    };
    try {
      await download(name, file, () => undefined);
    } catch {
      return drop('download');
    }
    const checked = verifyDownload(file, name, text, proof, release.key);
    if (!checked.ok) return drop(checked.why);
    // An install may have begun during the waits above, and then this file must not be offered
    // too.
    if (busy()) return drop('busy');
    prepared = { kind, file, version: String(manifest['version']) };
    return { ready: true, version: prepared.version };
  }

  return {
    install,
    /** Fetches and checks a newer version in the background. */
    async prepare(): Promise<Preparation> {
      if (prepared) return { ready: true, version: prepared.version };
      if (busy() || preparing) return { ready: false, why: 'busy' };
      preparing = true;
      try {
        return await prepareOne();
      } finally {
        // Also after an error, or no later call could prepare anything.
        preparing = false;
      }
    },
    /** Hands the prepared update over. `quit` is for a program that doesn't end anyway. */
    applyPrepared(quit: (() => void) | null, how: After): boolean {
      if (!prepared || busy()) return false;
      const { file } = prepared;
      // Quitting for a file that is gone, the program would never come back.
      if (!existsSync(file)) {
        // Forgotten, so that the next prepare fetches it again.
        prepared = null;
        return false;
      }
      // When the start fails, the update stays prepared and can be tried again.
      if (!handOver(file, how)) return false;
      prepared = null;
      if (quit) around.after(300, quit);
      return true;
    },
    isPrepared: () => !!prepared,
    status: () => ({ ...state, kind }),
    clean,
    setBase(folder: string): void {
      // Later downloads and `clean` use the new folder only, so this belongs before the first of
      // them.
      base = folder;
    },
  };
}
