// Starts the server: `startServer` for the commands and the journeys, or this file by itself.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { createAdaptorServer } from '@hono/node-server';
import { createApp } from './app.ts';
import { BadSetting, readSettings, type Settings } from './settings.ts';

/** Eight hexadecimal digits over the server's files: equal for equal code. */
function buildName(): string {
  const all = createHash('sha256');
  const here = import.meta.dirname;
  for (const file of readdirSync(here, { recursive: true, encoding: 'utf8' }).sort())
    if (file.endsWith('.ts') && !file.endsWith('.test.ts'))
      all.update(file).update(readFileSync(join(here, file)));
  return all.digest('hex').slice(0, 8);
}

export interface Running {
  /** The address to open, without a slash at its end. */
  url: string;
  stop(): Promise<void>;
}

export async function startServer(settings: Settings): Promise<Running> {
  const pages = resolve(import.meta.dirname, '../build');
  const app = createApp({ settings, build: buildName(), pages });
  const server = createAdaptorServer({ fetch: app.fetch });
  await new Promise<void>((done, failed) => {
    server.once('error', failed);
    server.listen(settings.port, settings.host, done);
  });
  const { port } = server.address() as AddressInfo;
  const host = settings.host === '127.0.0.1' ? 'localhost' : settings.host;
  return {
    url: `http://${host.includes(':') ? `[${host}]` : host}:${port}`,
    stop: () =>
      new Promise((done) => {
        server.close(() => done());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  try {
    const { url } = await startServer(readSettings(process.argv.slice(2), process.env));
    console.log(`Tolvek is at ${url}/app`);
  } catch (e) {
    console.error(e instanceof BadSetting ? e.message : e);
    process.exit(1);
  }
}
