// Builds Tolvek, starts it on this machine and opens it. `--watch` builds again after every change.
import { spawn } from 'node:child_process';
import { type Running, startServer } from '../server/main.ts';
import { BadSetting, readSettings, type Settings } from '../server/settings.ts';
import { build, buildAndWatch } from './build.ts';

/** On the port of the settings, or on a free one when somebody else has it. */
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

try {
  const settings = readSettings(process.argv.slice(2), process.env);
  if (process.argv.includes('--watch')) await buildAndWatch();
  else await build();
  const { url, stop } = await start(settings);
  console.log(`Tolvek is at ${url}/app`);
  open(`${url}/app`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.once(signal, () => void stop().then(() => process.exit(0)));
} catch (e) {
  console.error(e instanceof BadSetting ? e.message : e);
  process.exit(1);
}
