// One program for each data folder: the first listens there, the others tell it how they were started, and end.
import { mkdirSync, rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { join } from 'node:path';

const pathIn = (folder: string): string =>
  process.platform === 'win32' ? `\\\\.\\pipe\\${folder.replace(/\W/g, '-')}` : join(folder, 'lock');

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
