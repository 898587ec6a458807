// Reading a sentence: the engine's rules first, the language model for what they leave over. The model only points at
// words; the engine works out again what they mean.

import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import type { Message } from '../../../server/engine/types.ts';
import type { EngineContext } from '../../lib/globals.d.ts';
import type { UsageEvent } from '../../lib/usage-events.ts';
import { board } from '../base/board.ts';
import { nowMin, zhm } from '../base/clock.ts';
import { dayStr } from '../base/days.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { t, uiLocale } from '../base/words.ts';
import { aiOff, modelReachable, modelThere } from '../core/ai.ts';
import { demoOn } from '../core/demo.ts';
import { records } from '../core/records/hold.ts';
import { api, failure } from '../core/sync/api.ts';
import { quietly } from '../frame/quietly.ts';
import { intentCtx } from '../tasks/planning.ts';
import { goneLately, knownThings } from './known.ts';
import { joinReadings, leftOver, sureOf, withQuestions } from './left-over.ts';
import { quoted } from './links.ts';
import { ownAdvice, ownReplan } from './own-words.ts';
import type { ReadFailure, ReadInfo, TellOptions } from './pending.ts';

export type Reading =
  | { crisis: true }
  | { offline: true }
  | { msg: Message; ctx: EngineContext; info: ReadInfo; parsed: Message };

export const noteUse = (event: UsageEvent, values?: Record<string, unknown>): void =>
  void quietly(() => board.track?.(event, values));

/** The engine's answer to a question about a message. Fails when it can't be reached. */
export async function engine<T>(fn: string, args: unknown[]): Promise<T> {
  const client = globalThis.TOLVEK_ENGINE;
  if (!client) throw new Error('offline');
  return (await client.value(`message.${fn}`, args)) as T;
}

function messageCtx(text: string, { saidAt, door }: TellOptions): EngineContext {
  const zone = quietly(() => Intl.DateTimeFormat().resolvedOptions().timeZone);
  const ctx = {
    ...intentCtx(),
    timezone: zone ?? null,
    nowHhmm: zhm(nowMin()),
    // What is told to the goal sheet is a goal: nothing of the plan is meant by it.
    known: door === 'goal' ? [] : knownThings(text),
    gone: goneLately(),
  };
  if (!saidAt) return ctx;
  const said = new Date(saidAt);
  return { ...ctx, today: dayStr(said), nowHhmm: zhm(said.getHours() * 60 + said.getMinutes()) };
}

const MOST_WAIT_SEC = 3600;

function failureOf(error: unknown): ReadFailure {
  const { status = 0, body = {} } = failure(error);
  const wait = Number(body['retryAfterSec']);
  const code = String(body['code'] || (status ? `status${status}` : 'network'));
  return {
    reason: status === 429 ? 'rateLimited' : 'error',
    retryAfterSec: wait > 0 ? Math.min(MOST_WAIT_SEC, wait) : 0,
    code: code.replace(/[^A-Za-z0-9]/g, '').slice(0, 24),
  };
}

const failedBy = (status: number): string =>
  status === 429 ? 'refused' : status >= 500 ? 'server' : status ? 'badInput' : 'network';

/**
 * What the rules read and what the model made of the rest, as one message. `over` is that rest: null where the model read
 * all of it and nothing else counts. Gives null for a crisis.
 */
async function withAnswer(
  parsed: Message,
  over: string | null,
  reply: unknown,
  ctx: EngineContext,
): Promise<Message | null> {
  const text = over ?? parsed.text;
  const given = isRecord(reply) ? records(reply['items']) : [];
  const items = given.map((item) => ({ ...item, quote: quoted(item['quote'], text) }));
  const sure = over === null ? parsed.items : sureOf(parsed);
  const open = { ...parsed, items: parsed.items.filter((item) => !sure.includes(item)) };
  const read = await engine<Message>('fromModel', [{ items }, text, ctx, open]);
  if (read.crisis) return null;
  return over === null ? read : joinReadings(parsed, read);
}

export async function readMessage(text: string, opts: TellOptions): Promise<Reading> {
  const { door, via, quiet, untrusted } = opts;
  if (looksLikeCrisis(text)) return { crisis: true };
  const ctx = messageCtx(text, opts);
  // The rules read English, and these sentences are the application's own.
  const own = ownReplan(text) ? (globalThis.TOLVEK_MESSAGE?.REPLAN_TEXT ?? text) : text;
  const advice = ownAdvice(text);
  const mayAsk = modelThere() && modelReachable() && !demoOn();
  const parse = async (beside: EngineContext): Promise<Message> => {
    const as = own === text ? beside : { ...beside, locale: 'en' };
    const message = advice ?? (await engine<Message>('fromParse', [own, as]));
    return mayAsk && !quiet && !untrusted ? withQuestions(message) : message;
  };
  let parsed: Message;
  try {
    parsed = await parse(ctx);
  } catch {
    return { offline: true };
  }
  const { needsModel, reasons } = parsed.coverage;
  const items = parsed.items.length;
  const info: ReadInfo = { via: 'parser', model: null, ms: 0, reasons };
  // A mail is read as a whole: by the rules alone each of its sentences would pass for a task.
  const isMail = via === 'email' && text.includes('\n');
  const over = isMail ? text : leftOver(parsed, text);
  // Without a model what the rules read is all there is, and it stands.
  if (!over || !modelThere() || demoOn()) {
    noteUse('intent_parser_hit', { items });
    return { msg: parsed, ctx, info, parsed };
  }
  noteUse('intent_ai_fallback', { reason: reasons[0] ?? 'unread', items });
  const alone = (why: ReadFailure): Reading => ({
    msg: parsed,
    ctx,
    // Words that are simply left stay where they are: nothing of what was read depends on them.
    info: needsModel || isMail ? { ...info, via: 'parserOnly', aiFailed: true, failure: why } : info,
    parsed,
  });
  if (!mayAsk) {
    return alone({ reason: aiOff() ? 'aiOff' : 'offline', retryAfterSec: 0, code: '' });
  }

  const asked = performance.now();
  try {
    const { today, nowHhmm: now, timezone, dateOrder } = ctx;
    const said = globalThis.TOLVEK_ICS?.maskForModel(over).text ?? over;
    const body = { text: said, today, now, timezone, dateOrder, door: (door ?? via ?? 'sheet').slice(0, 16) };
    const answer = await api('/api/ai/message', { method: 'POST', body: { ...body, reasons } });
    const meta: Plain = isRecord(answer['meta']) ? answer['meta'] : {};
    const model = typeof meta['model'] === 'string' && meta['model'] ? meta['model'] : null;
    const reply = answer['message'];
    if (isRecord(reply) && reply['crisis'] === true) return { crisis: true };
    // It took its time, and the plan may be another one by now.
    const fresh = messageCtx(text, opts);
    parsed = await parse(fresh);
    const msg = await withAnswer(parsed, isMail ? null : over, reply, { ...fresh, model });
    if (!msg) return { crisis: true };
    const ms = Math.round(performance.now() - asked);
    const count = (code: string) => msg.issues.filter((issue) => issue.code === code).length;
    noteUse('intent_ai_success', {
      ms,
      items: msg.items.length,
      retries: Number(meta['retries']) || 0,
      overridden: count('overridden'),
      invented: count('invented'),
    });
    return { msg, ctx: fresh, info: { ...info, via: 'model', model, ms }, parsed };
  } catch (error) {
    const { status = 0 } = failure(error);
    const why = failureOf(error);
    noteUse('intent_ai_failure', { code: failedBy(status) });
    console.warn('[tolvek] the message was read without the model', status, why.code);
    return alone(why);
  }
}

function waitText(seconds: number): string {
  const inSeconds = seconds < 60;
  const n = inSeconds ? Math.max(1, Math.round(seconds)) : Math.ceil(seconds / 60);
  try {
    const unit = inSeconds ? 'second' : 'minute';
    return new Intl.NumberFormat(uiLocale(), { style: 'unit', unit, unitDisplay: 'long' }).format(n);
  } catch {
    return String(n);
  }
}

/** Why nothing was added, and what to do about it. */
export function messageFailText({ reason, retryAfterSec, code }: ReadFailure): string {
  if (reason === 'aiOff') return t('v2.ai.offNothing');
  if (reason === 'offline') return t('v2.message.offlineNothing');
  if (reason === 'rateLimited') return t('v2.message.busyNothing', { wait: waitText(retryAfterSec || 30) });
  const said = t('v2.message.errorNothing');
  // That no model runs is no fault that anybody could look up.
  return code && code !== 'off' ? `${said} ${t('v2.message.reference', { code })}` : said;
}
