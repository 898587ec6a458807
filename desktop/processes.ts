// Other processes, for every platform that runs on Node.js.
import { execFile, spawn } from 'node:child_process';
import type { Host } from './host.ts';
import { lineCutter } from './lib/lines.ts';

const MOST = 4 * 1024 * 1024;

export function processes(env: NodeJS.ProcessEnv): Pick<Host, 'tool' | 'helper' | 'detach'> {
  // In another locale the tools write letters as numbers.
  const spoken = { ...env, LC_ALL: 'C.UTF-8' };
  return {
    // Failure is told as null, not by rejection: a missing command, a bad exit code, a timeout, or
    // output beyond MOST.
    tool: (command, args, timeout = 3000) =>
      new Promise((done) => {
        const how = { timeout, maxBuffer: MOST, env: spoken, windowsHide: true, encoding: 'utf8' as const };
        execFile(command, args, how, (fault, said) => done(fault ? null : said));
      }),
    helper(command, args, heard) {
      const child = spawn(command, args, {
        stdio: ['pipe', 'pipe', 'ignore'],
        env: spoken,
        windowsHide: true,
      });
      // Node.js throws an error event that nobody listens to. A failed start reports one later, so
      // the listeners must be there before the return below.
      for (const part of [child, child.stdin, child.stdout]) part.on('error', () => undefined);
      if (child.pid === undefined) return null;
      child.stdout.on(
        'data',
        lineCutter((line) => {
          try {
            heard(line);
          } catch {
            // The next line is judged by itself.
          }
        }),
      );
      return {
        write: (line) => void child.stdin.write(`${line}\n`),
        stop(ms = 0) {
          // The end of its input lets a helper finish by itself; with ms given it has that long
          // before it is killed.
          child.stdin.end();
          if (ms) setTimeout(() => child.kill(), ms);
          else child.kill();
        },
      };
    },
    detach(command, args) {
      try {
        const child = spawn(command, args, { detached: true, stdio: 'ignore', env, windowsHide: true });
        child.on('error', () => undefined);
        // Without this the child would keep the parent's event loop alive. It also gets the
        // environment unchanged, without the locale set above.
        child.unref();
        return child.pid !== undefined;
      } catch {
        return false;
      }
    },
  };
}
