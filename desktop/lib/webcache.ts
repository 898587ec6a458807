// Copies of the site on this computer: the newest one and the one before. A newer copy is taken whole and checked, or
// not at all.
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve, sep } from 'node:path';
import { isRecord, type Plain } from './plain.ts';
import { cmpVer } from './versions.ts';

const MAX_FILES = 3000;
const MAX_BYTES = 80 * 1024 * 1024;
/**
 * Letters, digits and a few signs only: no leading slash, no backslash, and no two dots in a row,
 * even inside a name such as `a..b`.
 */
const SAFE = /^(?!\/)(?!.*\.\.)[\w./@-]+$/;
const HASH = /^[0-9a-f]{64}$/;

type Entry = [path: string, hash: string, size: number, ...more: unknown[]];
interface Manifest extends Plain {
  seq: number;
  files: Entry[];
}

export interface Copy {
  seq: number;
  folder: string;
  previous: number | null;
}

const isSeq = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0;

/** Why this program can't take what the site offers; empty when it can. */
export function valid(manifest: unknown, version: string): string {
  if (!isRecord(manifest) || manifest['format'] !== 1 || !isSeq(manifest['seq'])) return 'shape';
  const { files, needs } = manifest;
  if (!Array.isArray(files)) return 'shape';
  if (!files.length || files.length > MAX_FILES) return 'count';
  // A path listed twice is refused, since the second file would overwrite the first.
  const seen = new Set<string>();
  let bytes = 0;
  for (const entry of files) {
    if (!Array.isArray(entry) || entry.length < 3) return 'entry';
    const [path, hash, size] = entry as unknown[];
    if (typeof path !== 'string' || !SAFE.test(path) || seen.has(path)) return 'path';
    if (typeof hash !== 'string' || !HASH.test(hash)) return 'hash';
    if (!Number.isInteger(size) || (size as number) < 0) return 'size';
    seen.add(path);
    bytes += size as number;
  }
  if (bytes > MAX_BYTES) return 'bytes';
  if (!seen.has('app.html')) return 'noapp';
  // An empty `version` skips this check. With '1.0.6' against a needed '1.1', the second numbers
  // decide, 0 < 1, and the answer is 'shell'.
  const needed = isRecord(needs) ? needs['desktop'] : undefined;
  return needed && version && cmpVer(version, needed) < 0 ? 'shell' : '';
}

/**
 * A file that is absent or broken reads as an empty record, so callers find its fields undefined
 * and need no error handling.
 */
function jsonIn(file: string): Plain {
  try {
    const read: unknown = JSON.parse(readFileSync(file, 'utf8'));
    return isRecord(read) ? read : {};
  } catch {
    return {};
  }
}

/**
 * The rename puts the finished text in place in one step, so a write that breaks off leaves the
 * former file readable.
 */
function writeJsonAtomic(file: string, value: unknown): void {
  writeFileSync(`${file}.tmp`, JSON.stringify(value));
  renameSync(`${file}.tmp`, file);
}

const marker = (base: string) => join(base, 'current.json');

/**
 * The marker alone decides which copy counts. A numbered folder it doesn't name is ignored, and a
 * named one without `app.html` gives null.
 */
export function current(base: string): Copy | null {
  const { seq, previous } = jsonIn(marker(base));
  if (!isSeq(seq)) return null;
  const folder = join(base, String(seq));
  return existsSync(join(folder, 'app.html'))
    ? { seq, folder, previous: isSeq(previous) ? previous : null }
    : null;
}

/** Goes back to the copy before. The one that failed is not taken again. */
export function demote(base: string): boolean {
  const failed = current(base);
  if (!failed?.previous || !existsSync(join(base, String(failed.previous), 'app.html'))) return false;
  try {
    // `previous` becomes null, so there is one step back at most until another update succeeds.
    // `bad` is what `update` compares new offers with.
    writeJsonAtomic(marker(base), { seq: failed.previous, previous: null, bad: failed.seq });
    return true;
  } catch {
    return false;
  }
}

export interface Fetching {
  text(address: string): Promise<string>;
  bytes(address: string): Promise<Uint8Array>;
}

export type Taken =
  { took: true; seq: number; fetched: number; files: number } | { took: false; why: string };

const sumOf = (data: Uint8Array) => createHash('sha256').update(data).digest('hex');

/** `floor`: the number of the copy that the program came with. */
export async function update(
  base: string,
  site: string,
  version: string,
  io: Fetching,
  floor: number,
  now = Date.now(),
): Promise<Taken> {
  const no = (why: string): Taken => ({ took: false, why });
  const origin = site.replace(/\/+$/, '');
  let text: string;
  let offered: unknown;
  try {
    mkdirSync(base, { recursive: true });
    // The time in the query gives each look its own address, so a stored answer to an earlier one
    // isn't reused.
    text = await io.text(`${origin}/webbundle.json?t=${now}`);
    offered = JSON.parse(text);
  } catch {
    return no('manifest');
  }
  const why = valid(offered, version);
  if (why) return no(why);
  const { seq, files } = offered as Manifest;
  const here = current(base);
  const { bad } = jsonIn(marker(base));
  if (here && seq <= here.seq) return no('same');
  if (floor > 0 && seq <= floor) return no('older');
  // After going back from 5 to 4, `bad` is 5: number 5 is refused here although it is newer than
  // 4, and 6 passes.
  if (isSeq(bad) && seq <= bad) return no('bad');

  // Files of the current copy are found by hash, not by path, so one that was only moved or
  // renamed needn't be fetched again.
  const had = new Map<string, string>();
  const before = here && jsonIn(join(here.folder, '.manifest.json'));
  if (here && before && !valid(before, ''))
    for (const [path, hash] of (before as Manifest).files) had.set(hash, join(here.folder, path));

  const part = join(base, `${seq}.part`);
  let fetched = 0;
  try {
    // An earlier attempt that was cut short may have left this folder, and `mkdirSync` would fail
    // on it.
    rmSync(part, { recursive: true, force: true });
    mkdirSync(part);
    for (const [path, hash, size] of files) {
      const target = resolve(part, path);
      if (!target.startsWith(resolve(part) + sep)) throw new Error('path');
      // Applied to local files as well as downloads: one that has changed on disk since it was
      // stored is fetched anew.
      const fits = (data: Uint8Array | undefined) => data?.length === size && sumOf(data) === hash;
      const known = had.get(hash);
      let data: Uint8Array | undefined = known && existsSync(known) ? readFileSync(known) : undefined;
      if (!fits(data)) {
        const address = path.split('/').map(encodeURIComponent).join('/');
        data = await io.bytes(`${origin}/${address}?b=${hash.slice(0, 12)}`);
        fetched++;
        if (!fits(data)) throw new Error(`hash ${path}`);
      }
      mkdirSync(dirname(target), { recursive: true });
      writeFileSync(target, data as Uint8Array);
    }
    // The next update reads this to learn which hashes the copy holds.
    writeFileSync(join(part, '.manifest.json'), text);
    rmSync(join(base, String(seq)), { recursive: true, force: true });
    renameSync(part, join(base, String(seq)));
    // The marker is switched last. If anything fails before that, `current` still names the old
    // copy, whose folder hasn't been touched.
    writeJsonAtomic(marker(base), { seq, previous: here?.seq ?? null });
  } catch (fault) {
    try {
      rmSync(part, { recursive: true, force: true });
    } catch {}
    return no((fault as Error).message.slice(0, 80));
  }
  // Without an earlier copy the second name is 'undefined', which matches no folder. After going
  // from 4 to 5, folders 4 and 5 stay and 2 is removed; `current.json` doesn't fit the pattern. A
  // folder that can't be removed now is tried again after the next successful update.
  const kept = [String(seq), String(here?.seq)];
  for (const name of readdirSync(base))
    if (/^\d+(?:\.part)?$/.test(name) && !kept.includes(name))
      try {
        rmSync(join(base, name), { recursive: true, force: true });
      } catch {}
  return { took: true, seq, fetched, files: files.length };
}
