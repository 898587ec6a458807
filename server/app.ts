// The server as one function from request to response: what every answer carries, then the families of routes.
import { Hono } from 'hono';
import type { Settings } from './settings.ts';
import { site } from './site.ts';

export interface AppOptions {
  settings: Settings;
  /** The build's name, constant for the life of the process. */
  build: string;
  /** Folder of the built site. */
  pages: string;
}

export function createApp({ settings, build, pages }: AppOptions): Hono {
  const app = new Hono();
  app.use(async (c, next) => {
    await next();
    c.header('X-Tolvek-Build', build);
  });
  // Until the engine stands here the page keeps to its own order.
  for (const path of ['/api/engine', '/api/engine/demo'])
    app.post(path, (c) => c.json({ error: 'The engine is not running here.', code: 'off' }, 503));
  app.route('/', site({ settings, pages }));
  return app;
}
