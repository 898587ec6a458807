// A screen for windows on a machine that has none, with a window manager.
import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

export interface Display {
  /** Its name, as programs are told it. */
  display: string;
  end(): void;
}

const PATIENCE_MS = 60_000;

export async function openDisplay(size: string): Promise<Display> {
  execFileSync(resolve(import.meta.dirname, 'screen'));
  // Without -noreset it begins anew when the first who looked at it goes, and the window manager finds none.
  const server = spawn('Xvfb', ['-displayfd', '3', '-noreset', '-screen', '0', `${size}x24`], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const number = await new Promise<string>((done, failed) => {
    server.once('error', failed);
    server.stdio[3]?.once('data', (data) => done(String(data).trim()));
  });
  const display = `:${number}`;
  const env = { ...process.env, DISPLAY: display };
  const manager: ChildProcess = spawn('openbox', [], { stdio: 'ignore', env });
  const there = () => {
    try {
      return !!execFileSync('xdotool', ['get_desktop'], { env, stdio: ['ignore', 'pipe', 'ignore'] });
    } catch {
      return false;
    }
  };
  const end = () => {
    manager.kill();
    server.kill();
  };
  for (const latest = Date.now() + PATIENCE_MS; !there(); await pause(25)) {
    if (Date.now() < latest) continue;
    end();
    throw new Error('Waited in vain: the window manager');
  }
  return { display, end };
}
