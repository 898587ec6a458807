// One program for each data folder: the first listens there, the others tell it how they were started, and end.
import { createHash } from 'node:crypto';
import { mkdirSync, rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** A socket's path may be no longer. */
const LONGEST = 100;

function pathIn(folder: string): string {
  if (process.platform === 'win32') return `\\\\.\\pipe\\${folder.replace(/\W/g, '-')}`;
  const path = join(folder, 'lock');
  if (path.length <= LONGEST) return path;
  return join(tmpdir(), `tolvek-${createHash('sha256').update(folder).digest('hex').slice(0, 16)}`);
}

/** Whether one runs there. It has heard of this start. */
export const tellRunning = (folder: string, args: readonly string[]): Promise<boolean> =>
  new Promise((done) => {
    const other = connect(pathIn(folder), () => other.end(JSON.stringify(args), () => done(true)));
    other.once('error', () => done(false));
  });

function listen(folder: string, told: (args: string[]) => void): Promise<Server | null> {
  return new Promise((done) => {
    const server = createServer((other) => {
      let text = '';
      other.on('error', () => undefined);
      other.on('data', (data) => {
        text += data;
      });
      other.on('end', () => {
        try {
          told((JSON.parse(text) as unknown[]).map(String));
        } catch {
          // Nothing that was started here.
        }
      });
    });
    server.once('error', () => done(null));
    server.listen(pathIn(folder), () => done(server));
  });
}

/** Null when one runs already. */
export async function lockIn(
  folder: string,
  args: readonly string[],
  told: (args: string[]) => void,
): Promise<Server | null> {
  mkdirSync(folder, { recursive: true });
  const first = await listen(folder, told);
  if (first || (await tellRunning(folder, args))) return first;
  // Left by one that was killed.
  rmSync(pathIn(folder), { force: true });
  return listen(folder, told);
}
