// The doors of the language model. Where none is set, or where it fails, each answers what keeps the application whole. A
// text that reads as a crisis is answered as one before anything else.

import '../../learned/danger/ear.ts';
import { looksLikeCrisis } from '../base/crisis.ts';
import { type Fields, isRecord, maybeText, record, text } from '../base/fields.ts';
import { Refusal } from '../base/refusal.ts';
import type { Routes, SignedAsk } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { Threads } from '../base/thread.ts';
import { planByRules } from './ai-rules.ts';
import type { Answer, Door } from './answers.ts';
import { asker, modelFor } from './ask.ts';
import { ENGINE } from './engine-routes.ts';
import { THIRD_PARTY_DOORS } from './third-party.ts';
import { keepTold } from './told.ts';

const TEXT_MAX = 20_000;
const CRISIS = { crisis: true };
/** So much of the open work goes along: a model reads no more than that with care. */
const QUEUE_MOST = 80;

/** Every text in what was sent, however deep. */
const textsIn = (value: unknown): string[] =>
  typeof value === 'string'
    ? [value]
    : typeof value === 'object' && value !== null
      ? Object.values(value).flatMap(textsIn)
      : [];

export function aiRoutes(routes: Routes, services: Services): void {
  const { limits, words } = services;
  const engine = new Threads(services.threads, ENGINE);
  const ask = asker(services);

  interface Way<D extends Door> {
    door: D;
    /** What goes to the model beside the words. */
    facts?: (body: Fields) => Fields;
    /** What the route says of an answer. */
    of?: (answer: Answer<D>, meta: Fields) => Fields;
    /** What it says to somebody in danger. */
    crisis?: Fields;
    /** What is said where no model is set, or where it makes no sense. */
    without?: (asked: SignedAsk, said: string, fault: Refusal) => Fields | Promise<Fields>;
  }

  /** `name`: the field that holds what somebody wrote. */
  function way<D extends Door>(path: string, name: 'text' | 'stats' | 'profile', given: Way<D>): void {
    const { door, facts, of = (answer) => answer as Fields, crisis = CRISIS, without } = given;
    routes.signed(
      'POST',
      path,
      async (asked) => {
        const { account, body, language } = asked;
        const said = name === 'text' ? text(body, name, 1, TEXT_MAX) : '';
        const given = said ? { words: said } : { [name]: record(body, name) };
        if (textsIn(given).some(looksLikeCrisis)) return crisis;
        try {
          modelFor(services, account);
          limits.take('model', account);
          if (door === 'message') await keepTold(services, account, maybeText(body, 'door', 16), said);
          const reply = await ask(door, { account, said: { ...given, ...facts?.(body) }, language });
          return reply.crisis ? crisis : of(reply.answer, reply.meta);
        } catch (fault) {
          if (without && fault instanceof Refusal) return without(asked, said, fault);
          throw fault;
        }
      },
      { kb: 1024 },
    );
  }

  const of =
    (...names: string[]) =>
    (body: Fields): Fields =>
      Object.fromEntries(names.map((name) => [name, body[name] ?? null]));

  way('/api/ai/message', 'text', {
    door: 'message',
    facts: of('today', 'now', 'timezone', 'dateOrder', 'reasons'),
    of: (message, meta) => ({ message, meta }),
    crisis: { message: CRISIS },
    without({ body }, _, fault) {
      // Nothing beyond what the engine read: that reading stands. A refusal would keep everything else that was said out of
      // the plan, and a mailed line that no model understands would hold up all those behind it.
      const isMail = THIRD_PARTY_DOORS.includes(maybeText(body, 'door', 16));
      if (fault.code === 'off' || (fault.code === 'failed' && isMail))
        return { message: { items: [] }, meta: { model: '', retries: 0 } };
      throw fault;
    },
  });

  way('/api/ai/plan', 'text', {
    door: 'plan',
    facts(body) {
      const context = record(body, 'context');
      const { queue } = context;
      return { context: { ...context, ...(Array.isArray(queue) && { queue: queue.slice(0, QUEUE_MOST) }) } };
    },
    of: (plan) => ({ ...plan, version: 'model-1' }),
    without({ account, body, language }, said) {
      limits.take('engine', account);
      const asked = async (calls: unknown[]) => {
        const { results } = JSON.parse(await engine.answer(account, { calls })) as { results: unknown[] };
        return results.map((result) => (isRecord(result) ? (result['value'] ?? null) : null));
      };
      return planByRules(said, record(body, 'context'), asked, {
        language,
        say: (key, values) => words.say(language, `v2.advice.${key}`, values),
      });
    },
  });

  way('/api/ai/steps', 'text', { door: 'steps', facts: of('kind', 'deadline') });
  way('/api/ai/intent', 'text', { door: 'intent', facts: of('today', 'place', 'dateOrder', 'carryDay') });
  way('/api/ai/goal', 'text', { door: 'goal', facts: of('context') });
  way('/api/ai/tasksteps', 'text', { door: 'tasksteps', facts: of('minutes') });
  way('/api/ai/buddy', 'text', { door: 'buddy', facts: of('today'), crisis: {} });
  way('/api/ai/insights', 'stats', { door: 'insights' });
  way('/api/routine-steps', 'text', { door: 'routine', crisis: {} });
  way('/api/voice', 'profile', { door: 'voice', of: (voice) => ({ voice }), crisis: {} });
}
