// The doors of the language model. This server runs without one: each door answers what keeps the application whole. A
// text that reads as a crisis is answered as one before anything else, and nothing that was said is kept.
import { planByRules } from './ai-rules.ts';
import { looksLikeCrisis } from './crisis.ts';
import { EngineThread } from './engine-thread.ts';
import { type Fields, isRecord, maybeText, record, text } from './fields.ts';
import { Refusal } from './refusal.ts';
import type { Routes, SignedAsk } from './route.ts';
import type { Services } from './services.ts';

const TEXT_MAX = 20_000;
/** Lines that wait for an answer before the next one is taken: with an empty reading each becomes a plain task. */
const LINE_DOORS = ['email', 'shortcut'];

const off = () => new Refusal(503, 'v2.server.modelOff', 'off');

export function aiRoutes(routes: Routes, { limits }: Services): void {
  const engine = new EngineThread();

  /** `crisis`: what the door says to a text that reads as one. */
  const door = (
    path: string,
    crisis: Fields,
    work: (ask: SignedAsk, said: string) => Fields | Promise<Fields>,
  ) =>
    routes.signed(
      'POST',
      path,
      (ask) => {
        const said = text(ask.body, 'text', 1, TEXT_MAX);
        if (looksLikeCrisis(said)) return crisis;
        return work(ask, said);
      },
      { kb: 1024 },
    );

  door('/api/ai/message', { message: { crisis: true } }, ({ body }) => {
    if (!LINE_DOORS.includes(maybeText(body, 'door', 16))) throw off();
    return { message: { items: [] }, meta: { model: '', retries: 0 } };
  });

  door('/api/ai/plan', { crisis: true }, ({ account, body }, said) => {
    limits.take('engine', account);
    return planByRules(said, record(body, 'context'), async (calls) => {
      const { results } = JSON.parse(await engine.answer({ calls })) as { results: unknown[] };
      return results.map((result) => (isRecord(result) ? (result['value'] ?? null) : null));
    });
  });

  for (const path of ['/api/ai/steps', '/api/ai/intent', '/api/ai/tasksteps'])
    door(path, { crisis: true }, () => {
      throw off();
    });

  door('/api/routine-steps', {}, () => {
    throw off();
  });
}
