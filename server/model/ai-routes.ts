// The doors of the language model. This server runs without one: each door answers what keeps the application whole. A
// text that reads as a crisis is answered as one before anything else, and nothing that was said is kept.

import { looksLikeCrisis } from '../base/crisis.ts';
import { type Fields, isRecord, record, text } from '../base/fields.ts';
import { Refusal } from '../base/refusal.ts';
import type { Routes, SignedAsk } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { Threads } from '../base/thread.ts';
import { planByRules } from './ai-rules.ts';
import { ENGINE } from './engine-routes.ts';

const TEXT_MAX = 20_000;
const off = () => new Refusal(503, 'v2.server.modelOff', 'off');

export function aiRoutes(routes: Routes, { limits, words }: Services): void {
  const engine = new Threads(ENGINE);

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

  // Nothing beyond what the engine read: that reading stands. A refusal would keep everything else that was said out of
  // the plan, and hold up a queue of mailed lines for ever.
  door('/api/ai/message', { message: { crisis: true } }, () => ({
    message: { items: [] },
    meta: { model: '', retries: 0 },
  }));

  door('/api/ai/plan', { crisis: true }, ({ account, body, language }, said) => {
    limits.take('engine', account);
    const ask = async (calls: unknown[]) => {
      const { results } = JSON.parse(await engine.answer(account, { calls })) as { results: unknown[] };
      return results.map((result) => (isRecord(result) ? (result['value'] ?? null) : null));
    };
    return planByRules(said, record(body, 'context'), ask, {
      language,
      say: (key, values) => words.say(language, `v2.advice.${key}`, values),
    });
  });

  for (const path of ['/api/ai/steps', '/api/ai/intent', '/api/ai/tasksteps'])
    door(path, { crisis: true }, () => {
      throw off();
    });

  for (const path of ['/api/ai/insights', '/api/voice'])
    routes.signed('POST', path, () => {
      throw off();
    });

  door('/api/routine-steps', {}, () => {
    throw off();
  });
}
