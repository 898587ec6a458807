// The desktop program renews itself from what was released, and from nothing else.
import { strict as assert } from 'node:assert';
import { spawn } from 'node:child_process';
import { createHash, generateKeyPairSync, sign } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { journey, press, until } from './kit.ts';
import { atDesk, signIn } from './program.ts';

const HOST = 'files.tolvek.example';
const FILE = 'tolvek-linux.AppImage';
/**
 * Made anew for each run. The program is given the public half below, so only what this file signs
 * can pass as a release.
 */
const { publicKey, privateKey } = generateKeyPairSync('ed25519');

/** The files of a release, with whatever is wrong about them. An address in place of a text leads there. */
function released(version: string, program: string, wrong: Record<string, string | URL> = {}) {
  const sha256 = createHash('sha256').update(program).digest('hex');
  const manifest = JSON.stringify({ version, files: { [FILE]: { sha256, size: program.length } } });
  const proof = sign(null, Buffer.from(manifest), privateKey).toString('base64');
  // `wrong` is laid over the files after signing, so a changed manifest keeps the proof of the
  // unchanged one.
  return { 'updates.json': manifest, 'updates.json.sig': proof, [FILE]: program, ...wrong };
}

journey(
  'an update runs only when it is the one that was released, and then takes the program’s place',
  atDesk(async (ground, desk, line) => {
    let files: Record<string, string | URL> = {};
    const store = createServer((asked, answer) => {
      // `files` is looked up at each request, so assigning to it changes the release while the
      // store runs. An unknown path gets an empty answer, not a 404.
      const file = files[new URL(asked.url ?? '', 'http://x').pathname.slice(1)] ?? '';
      if (file instanceof URL) answer.writeHead(302, { location: file.href }).end();
      else answer.end(file);
    });
    await new Promise<void>((done) => store.listen(0, 'localhost', done));
    const { port } = store.address() as AddressInfo;
    // Each run of either program adds its name and arguments here; while the file is missing, none
    // has run.
    const ran = join(desk.data, 'ran');
    const program = (name: string) => `#!/bin/sh\necho ${name} "$@" >> '${ran}'\n#${'x'.repeat(2000)}\n`;
    // The apostrophe is there on purpose: the path must survive wherever it is quoted.
    const appImage = join(desk.data, "somebody's", 'Tolvek.AppImage');
    mkdirSync(join(appImage, '..'));
    writeFileSync(appImage, program('old'), { mode: 0o755 });
    // What replaces the program waits until its process has ended. That of a journey goes on.
    const running = spawn('sleep', ['600']);

    const one = await desk.start([], undefined, {
      pid: running.pid as number,
      env: { TOLVEK_URL: `${line.url}/app`, APPIMAGE: appImage },
      release: { host: HOST, key: publicKey.export({ type: 'spki', format: 'pem' }) as string },
      // The program asks for the release host by its real address, and only here is it led to the
      // local store. Other hosts are passed on unchanged.
      fetch: (address, how) => fetch(address.replace(`https://${HOST}/`, `http://localhost:${port}/`), how),
    });
    void one.host.ended.then(() => running.kill());
    await ground.ask('POST', '/test/versions', { linux: { latest: '1.0.7', minimum: '1.0.0' } });
    const page = one.page();
    await signIn(page, ground.page, line.url);
    await page.evaluate('globalThis.TOLVEK_LINUX = true');

    const good = released('1.0.7', program('new'));
    // Each case breaks one thing. The first manifest is altered after signing; 'nev' is as long as
    // 'new', so the size holds and only the hash differs; 1.0.5 is properly signed but older than
    // the running 1.0.6; the last leads to another host.
    const cases: [typeof files, string][] = [
      [{ ...good, 'updates.json': good['updates.json'].replace('1.0.7', '1.0.8') }, 'signature'],
      [{ ...good, [FILE]: program('nev') }, 'hash'],
      [released('1.0.5', program('new')), 'current'],
      [{ ...good, [FILE]: new URL('https://elsewhere.example/x') }, 'host'],
    ];
    for (const [wrong, error] of cases) {
      files = wrong;
      assert.deepEqual(await page.evaluate('TolvekDesktop.plugins.TolvekFocus.installUpdate({})'), {
        phase: 'failed',
        percent: 0,
        error,
      });
      // A refused update leaves nothing behind that a later start could pick up.
      assert.deepEqual(readdirSync(join(desk.data, 'updates')), []);
    }
    assert.equal(existsSync(ran), false);

    files = good;
    await press(page, 'Update now');
    await until('the new one to run', () => existsSync(ran), 15_000);
    // The exact text shows one run, without arguments, and none of the old program.
    assert.equal(readFileSync(ran, 'utf8'), 'new\n');
    assert.equal(readFileSync(appImage, 'utf8'), program('new'));
    store.close();
  }),
);
