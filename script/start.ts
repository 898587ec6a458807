// Builds Tolvek, starts it on this machine and opens it. `--watch` builds again after every change, `--desktop` opens the
// desktop program instead of the browser.
import { spawn } from 'node:child_process';
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { tellRunning } from '../desktop/lock.ts';
import { BadSetting, readSettings, type Settings } from '../server/base/settings.ts';
import { type Running, startServer } from '../server/main.ts';
import { build, buildAndWatch } from './build.ts';
import { openDesktop } from './desktop.ts';

/** On the port of the settings, or on a free one when something else has it. */
async function start(settings: Settings): Promise<Running> {
  try {
    return await startServer(settings);
  } catch (e) {
    if ((e as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw e;
    return startServer({ ...settings, port: 0 });
  }
}

/** Opens the person's browser where there is a screen to show it on. */
function open(url: string): void {
  const { platform, env } = process;
  if (env['CI'] || (platform === 'linux' && !env['DISPLAY'] && !env['WAYLAND_DISPLAY'])) return;
  const [command, ...args] =
    platform === 'darwin' ? ['open'] : platform === 'win32' ? ['cmd', '/c', 'start', ''] : ['xdg-open'];
  const browser = spawn(command as string, [...args, url], { stdio: 'ignore', detached: true });
  browser.on('error', () => {}); // the address stands in the terminal
  browser.unref();
}

/** The address of a Tolvek that already runs on this data folder. */
async function running(note: string): Promise<string | undefined> {
  try {
    const url = readFileSync(note, 'utf8');
    const answer = await fetch(`${url}/api/where`, { signal: AbortSignal.timeout(2000) });
    return answer.headers.has('X-Tolvek-Build') ? url : undefined;
  } catch {
    return undefined;
  }
}

async function main(): Promise<void> {
  const settings = readSettings(process.argv.slice(2), process.env);
  const note = join(settings.data, 'address');
  const desktop = process.argv.includes('--desktop');
  const own = resolve(settings.data === ':memory:' ? 'data' : settings.data, 'desktop');
  const program = process.argv.filter((arg) => arg === '--add' || arg === '--hidden');
  // One that runs comes forward.
  if (desktop && (await tellRunning(own, program))) process.exit();
  await (process.argv.includes('--watch') ? buildAndWatch() : build());
  let server: Running;
  try {
    server = await start(settings);
  } catch (e) {
    // Only one can use the folder: whoever starts Tolvek twice wants to see it, not to read about that.
    const url = e instanceof BadSetting && (await running(note));
    if (!url) throw e;
    console.log(`Tolvek is already running at ${url}/app`);
    if (desktop) await openDesktop(`${url}/app`, own, program, open);
    else open(`${url}/app`);
    process.exit();
  }
  if (settings.data !== ':memory:') writeFileSync(note, server.url);
  // Whoever starts it for the first time is not "back".
  const door = `${server.url}/${server.unused ? 'login#register' : 'app'}`;
  console.log(`Tolvek is at ${door}`);
  const stop = () => {
    rmSync(note, { force: true });
    void server.stop().then(() => process.exit());
  };
  if (desktop) {
    // It ends with them itself, and the server after it.
    await openDesktop(`${server.url}/app`, own, program, open);
    stop();
    return;
  }
  open(door);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, stop);
}

main().catch((e) => {
  console.error(e instanceof BadSetting ? e.message : e);
  process.exit(1);
});
