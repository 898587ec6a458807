/*
 * Checks the updater from the fetched list to the swap of the program on disk. The first tests
 * give makeUpdater a pretended network, clock and process starter, while signatures, hashes and
 * temporary files are real. The later ones take the command that `after` builds and run it in a
 * real shell against a made-up home folder, with small scripts in place of system tools. What
 * counts is what is left on disk as much as what is returned, so both halves list their folders at
 * the end. The hand-over tests need a Unix shell.
 */
import { spawnSync } from 'node:child_process';
import { createHash, generateKeyPairSync, sign } from 'node:crypto';
import {
  chmodSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { after } from './handover.ts';
import { type Around, allowedUrl, emptyFolder, makeUpdater } from './selfupdate.ts';

/**
 * A new pair for each run; its public half goes into the release below, so only what release()
 * signs can pass.
 */
const { publicKey, privateKey } = generateKeyPairSync('ed25519');
const key = publicKey.export({ type: 'spki', format: 'pem' }) as string;
/**
 * Its 5000 bytes lie above LEAST_BYTES; a shorter program would fail as `short` before any other
 * check.
 */
const PROGRAM = 'x'.repeat(5000);
const NAME = 'tolvek-linux.AppImage';

/** A release as it is published, with whatever is wrong about it. */
function release(version: string, files: Record<string, Response | string> = {}) {
  const sha256 = createHash('sha256').update(PROGRAM).digest('hex');
  const text = JSON.stringify({ version, files: { [NAME]: { sha256, size: PROGRAM.length } } });
  // Ed25519 takes no separate digest, hence null. The line break added below shows that a
  // signature file may end in one.
  const signature = sign(null, Buffer.from(text), privateKey).toString('base64');
  // `files` comes last, so a case can replace one file while the signature still belongs to the
  // original list.
  return { 'updates.json': text, 'updates.json.sig': `${signature}\n`, [NAME]: PROGRAM, ...files };
}

function updater(files: Record<string, Response | string>, change: Partial<Around> = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'tolvek-updates-'));
  const handed: string[] = [];
  // Holds the delayed calls, which run only when a test calls them.
  const timers: (() => void)[] = [];
  const made = makeUpdater({
    platform: 'linux',
    version: '1.0.6',
    temp: folder,
    release: { host: 'files.tolvek.example', key },
    pid: 1,
    executable: '/opt/tolvek',
    appImage: '/home/me/Tolvek.AppImage',
    now: () => 7,
    // Only waits under a second are kept, which are the calls that quit the program. The 60-second
    // stall timers are dropped, so no download in these tests can time out.
    after(ms, go) {
      if (ms < 1000) timers.push(go);
      return () => undefined;
    },
    // Answers by path alone, so the `?v=` part plays no role. A Response is cloned because its
    // body can be read only once, while a redirect may be asked for several times.
    async fetch(address) {
      const file = files[new URL(address).pathname.slice(1)];
      return file instanceof Response ? file.clone() : new Response(file ?? '', { status: file ? 200 : 404 });
    },
    // Keeps the last argument of the command. The push returns the new length, so the start counts
    // as successful.
    detach: (_, args) => !!handed.push(args.at(-1) ?? ''),
    ...change,
  });
  return { ...made, handed, timers, left: () => readdirSync(folder) };
}

const moved = (to: string) => new Response(null, { status: 302, headers: { location: to } });

test('nothing runs but the file that was released', async () => {
  const good = release('1.0.7');
  // Each case spoils one thing and names the error it must end in. The `y` in front keeps the
  // length, so only the hash can tell; the one at the end makes 5001 bytes and fails on size. A
  // redirect to the file itself uses up its three hops and ends as `status 302`. Without an
  // AppImage path the updater looks for the .deb, which the list doesn't name.
  const cases: [Parameters<typeof updater>, string][] = [
    [[release('1.0.7', { 'updates.json': good['updates.json'].replace('1.0.7', '1.0.8') })], 'signature'],
    [[release('1.0.7', { [NAME]: `y${PROGRAM.slice(1)}` })], 'hash'],
    [[release('1.0.7', { [NAME]: `${PROGRAM}y` })], 'size'],
    [[release('1.0.7', { [NAME]: 'x' })], 'short'],
    [[release('1.0.7', { [NAME]: moved('https://evil.example/x') })], 'host'],
    [[release('1.0.7', { [NAME]: moved(`/${NAME}`) })], 'status 302'],
    [[release('1.0.7', { 'updates.json': 'x'.repeat(70_000) })], 'large'],
    [[release('1.0.5')], 'current'],
    [[good, { release: { host: 'files.tolvek.example', key: '' } }], 'unsigned'],
    [[good, { appImage: undefined }], 'unlisted'],
    [[good, { detach: () => false }], 'start'],
  ];
  for (const [given, error] of cases) {
    const one = updater(...given);
    // The .deb is served here so that the download succeeds and the refusal comes from the list,
    // not from a 404.
    if (error === 'unlisted') given[0]['tolvek-linux.deb'] = PROGRAM;
    expect(await one.install(() => undefined), error).toEqual({ phase: 'failed', percent: 0, error });
    // After any failure nothing has been started and the download folder is gone.
    expect([one.handed, one.left()]).toEqual([[], []]);
  }
});

test('a good release is handed over, and the program ends for it', async () => {
  let ended = false;
  // The same version as the running one: install accepts it as a repair, and only an older one is
  // refused.
  const one = updater(release('1.0.6'));
  const [first, second] = await Promise.all([
    one.install(() => {
      ended = true;
    }),
    one.install(() => undefined),
  ]);
  // The first call sets its state before its first await, so the second finds it downloading and
  // returns that state without starting anything.
  expect([first!.phase, second!.phase, one.handed.length]).toEqual(['installing', 'downloading', 1]);
  for (const go of one.timers) go();
  expect(ended).toBe(true);
  expect(one.applyPrepared(null, {})).toBe(false);
});

test('one is prepared in the background, and is gone when its file is', async () => {
  // Unlike install, preparing needs a version that is strictly newer.
  expect(await updater(release('1.0.6')).prepare()).toEqual({ ready: false, why: 'current' });
  const one = updater(release('1.0.10'));
  const both = await Promise.all([one.prepare(), one.prepare()]);
  expect(both).toEqual([
    { ready: true, version: '1.0.10' },
    { ready: false, why: 'busy' },
  ]);
  // This removes the file but not the updater's memory of it. applyPrepared notices the gap and
  // forgets the update, which is why isPrepared is asked second and why prepare can fetch again
  // afterwards.
  one.clean();
  expect([one.applyPrepared(null, {}), one.isPrepared()]).toEqual([false, false]);
  await one.prepare();
  expect([one.applyPrepared(null, { reopen: false }), one.handed.length]).toEqual([true, 1]);
});

test('which addresses are fetched from', () => {
  const may = (address: string) => allowedUrl(address, 'files.tolvek.example');
  expect(may('https://files.tolvek.example/updates.json')).toBe(true);
  for (const bad of [
    'http://files.tolvek.example/',
    'https://a@files.tolvek.example/',
    'https://files.tolvek.example:8443/',
    'https://x.files.tolvek.example/',
    '',
  ])
    expect(may(bad)).toBe(false);
});

test('only downloads are cleared away, and nothing through a link', () => {
  const [base, other] = [mkdtempSync(join(tmpdir(), 'a-')), mkdtempSync(join(tmpdir(), 'b-'))];
  mkdirSync(join(base, 'tolvek-update-1'));
  mkdirSync(join(base, 'mine'));
  // The link bears the old fixed folder name, so only the check for links keeps it. The folder it
  // points to must survive as well.
  symlinkSync(other, join(base, 'tolvek-update'));
  emptyFolder(base);
  expect([readdirSync(base).sort(), existsSync(other)]).toEqual([['mine', 'tolvek-update'], true]);
});

/** Runs a hand-over with the real shell. `tools` stand in for what this computer lacks. */
function handOver(
  kind: Parameters<typeof after>[0],
  how: Parameters<typeof after>[3],
  tools: Record<string, string> = {},
) {
  // The apostrophe and the space in the name put the script's quoting of paths to the test.
  const home = mkdtempSync(join(tmpdir(), "tolvek's home-"));
  const [bin, folder] = [join(home, 'bin'), join(home, 'updates')];
  const bundle = join(home, 'Tolvek.app');
  const executable = join(bundle, 'Contents/MacOS/Tolvek');
  const appImage = join(home, 'Tolvek.AppImage');
  for (const path of [bin, folder, join(bundle, 'Contents/MacOS')]) mkdirSync(path, { recursive: true });
  writeFileSync(executable, 'old');
  // When started, this program writes its own mark and its arguments to `ran`, which shows which
  // version was reopened and how.
  writeFileSync(appImage, `#!/bin/sh\necho old "$@" > '${home.replaceAll("'", "'\\''")}/ran'\n`, {
    mode: 0o755,
  });
  const file = join(folder, 'new');
  // The same script with another mark, written without the right to execute, as a download would
  // be.
  writeFileSync(file, readFileSync(appImage, 'utf8').replace('echo old', 'echo new'));
  for (const [name, script] of Object.entries(tools)) {
    writeFileSync(join(bin, name), `#!/bin/sh\n${script}\n`);
    chmodSync(join(bin, name), 0o755);
  }
  // No process is expected to have so high a number, so the program to wait for counts as ended.
  const [command, args] = after(kind, file, { pid: 99_999_999, executable, appImage }, how);
  // `bin` comes first in PATH, so a script placed there hides the real tool of that name.
  spawnSync(command, args, { env: { PATH: `${bin}:${process.env['PATH']}`, HOME: home } });
  // Leaves a moment for a program started in the background to write its mark.
  spawnSync('sleep', ['0.2']);
  const read = (path: string) =>
    existsSync(join(home, path)) ? readFileSync(join(home, path), 'utf8').trim() : null;
  return { ran: read('ran'), mac: read('Tolvek.app/Contents/MacOS/Tolvek'), left: readdirSync(home).sort() };
}

test('a new AppImage takes the place of the old one, which stays when there is no room', () => {
  // The list of the home folder also proves that `updates` was removed and that no half-made copy
  // stays beside the program.
  expect(handOver('appimage', { hidden: true })).toMatchObject({
    ran: 'new --hidden',
    left: ['Tolvek.AppImage', 'Tolvek.app', 'bin', 'ran'],
  });
  expect(handOver('appimage', { reopen: false }).ran).toBe(null);
  // This cp writes half a file and then fails, like a full disk. The old program must be intact
  // and be started again.
  const full = handOver('appimage', {}, { cp: 'echo half > "$2"; exit 1' });
  expect(full).toMatchObject({ ran: 'old', left: ['Tolvek.AppImage', 'Tolvek.app', 'bin', 'ran'] });
});

test('on a Mac the application is replaced whole or not at all', () => {
  // Stands in for mounting: on `attach` it puts a new application into the folder given as fifth
  // argument, and any other call simply succeeds.
  const hdiutil = `[ "$1" = attach ] && mkdir -p "$5/Tolvek.app/Contents/MacOS" && printf new > "$5/Tolvek.app/Contents/MacOS/Tolvek"; exit 0`;
  const open = 'printf "%s" "$*" > "$HOME/ran"';
  const copied = handOver('darwin', { hidden: true }, { hdiutil, open, ditto: 'cp -R "$1" "$2"' });
  expect(copied.mac).toBe('new');
  expect(copied.ran).toMatch(/^-g .*Tolvek\.app --args --hidden$/);
  expect(copied.left).toEqual(['Tolvek.AppImage', 'Tolvek.app', 'bin', 'ran']);
  // Here the copy leaves an empty folder behind before it fails. The old application must stay,
  // and that folder must not.
  const full = handOver('darwin', {}, { hdiutil, open, ditto: 'mkdir "$2"; exit 1' });
  expect([full.mac, full.left]).toEqual(['old', ['Tolvek.AppImage', 'Tolvek.app', 'bin', 'ran']]);
  expect(handOver('darwin', {}, { hdiutil: 'exit 1', open }).mac).toBe('old');
});
