// A map that stands in for OpenStreetMap's services, for trying things: what it answers is set with POST /test/map, and
// GET /test/map tells what it was asked. A page asks it once its configuration leads there.
import { setTimeout as pause } from 'node:timers/promises';
import type { Context, Hono } from 'hono';
import type { Fields } from './base/fields.ts';

interface Answers {
  /** The address of a position. */
  reverse: unknown;
  /** What stands near it: nodes with their tags. */
  near: unknown;
  /** Places by the text that was looked for. */
  search: Record<string, unknown>;
  /** A text in place of every answer, such as a page of HTML. */
  instead?: string;
  delayMs?: number;
}
const NOTHING: Answers = { reverse: {}, near: { elements: [] }, search: {} };

export function mapControls(app: Hono): void {
  let answers: Answers = NOTHING;
  let asked: { path: string; query: Record<string, string>; at: number }[] = [];

  app.get('/test/map', (c) => c.json({ asked }));
  app.post('/test/map', async (c) => {
    answers = { ...NOTHING, ...((await c.req.json()) as Fields) };
    asked = [];
    return c.json({});
  });
  const answer = (path: string, of: (c: Context) => unknown) =>
    app.get(`/test/map/${path}`, async (c) => {
      asked.push({ path, query: c.req.query(), at: Date.now() });
      const { delayMs = 0, instead } = answers;
      const said = of(c);
      await pause(delayMs);
      return instead === undefined ? c.json(said as Fields) : c.html(instead);
    });
  answer('reverse', () => answers.reverse);
  answer('api/interpreter', () => answers.near);
  answer('search', (c) => answers.search[c.req.query('q') ?? ''] ?? []);
}
