// Starts the server: `startServer` for the commands and the journeys, or this file by itself.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { createAdaptorServer } from '@hono/node-server';
import type { Hono } from 'hono';
import { createApp } from './app.ts';
import { openServices, type Services } from './base/services.ts';
import { BadSetting, readSettings, type Settings } from './base/settings.ts';
import { type MailIn, startMailIn } from './inbox/mail-in.ts';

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
  /** Nobody has an account here yet. */
  unused: boolean;
  /** Where mail to people's own addresses arrives; 0 when it doesn't. */
  mailPort: number;
  stop(): Promise<void>;
}

/** So long a request that is under way may take when the server stops. */
const LAST_MS = 5000;
const LOOK_MS = 20;

export async function startServer(settings: Settings): Promise<Running> {
  const pages = resolve(import.meta.dirname, '../build');
  let fetch: Hono['fetch'] = () => new Response(null, { status: 503 });
  /** Requests that are being worked on, also for somebody who no longer waits for the answer. */
  const underWay = new Set<Promise<unknown>>();
  const server = createAdaptorServer({
    fetch(request, env) {
      const answer = Promise.resolve(fetch(request, env));
      underWay.add(answer);
      const over = () => underWay.delete(answer);
      answer.then(over, over);
      return answer;
    },
  }) as Server;
  await new Promise<void>((done, failed) => {
    server.once('error', ({ code }: NodeJS.ErrnoException) => {
      const where = `port ${settings.port} of ${settings.host}`;
      failed(Object.assign(new BadSetting(`Tolvek cannot use ${where}. Choose another one.`), { code }));
    });
    server.listen(settings.port, settings.host, done);
  });
  const { port } = server.address() as AddressInfo;
  const host = settings.host === '127.0.0.1' ? 'localhost' : settings.host;
  const url = `http://${host.includes(':') ? `[${host}]` : host}:${port}`;

  let services: Services | undefined;
  let mailIn: MailIn | null;
  try {
    services = openServices(settings, buildName(), url, join(pages, 'locales'));
    mailIn = await startMailIn(services);
  } catch (fault) {
    for (const one of services?.threads ?? []) one.end();
    services?.live.stop();
    services?.store.close();
    server.close();
    throw fault;
  }
  const controls = settings.test ? (await import('./controls.ts')).controls(services) : undefined;
  fetch = createApp(services, pages, controls).fetch;
  if (settings.mail === 'folder' && settings.data !== ':memory:' && !settings.test)
    console.log(`Mails are not sent but written to ${join(settings.data, 'mail')}`);
  const due = setInterval(() => services.clock.runDue(), 1000);

  return {
    url,
    mailPort: mailIn?.port ?? 0,
    unused: !services.store.one('select 1 from account limit 1'),
    async stop() {
      clearInterval(due);
      await mailIn?.stop();
      services.live.stop();
      let listening = true;
      server.close(() => {
        listening = false;
      });
      // A connection that is kept open is idle only once its last answer is out.
      for (const until = Date.now() + LAST_MS; listening || underWay.size; await pause(LOOK_MS)) {
        server.closeIdleConnections();
        if (Date.now() > until) break;
      }
      server.closeAllConnections();
      for (const one of services.threads) one.end();
      services.store.close();
    },
  };
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  try {
    const { url, stop } = await startServer(readSettings(process.argv.slice(2), process.env));
    console.log(`Tolvek is at ${url}/app`);
    for (const signal of ['SIGINT', 'SIGTERM'] as const)
      process.once(signal, () => void stop().then(() => process.exit(0)));
  } catch (e) {
    console.error(e instanceof BadSetting ? e.message : e);
    process.exit(1);
  }
}
