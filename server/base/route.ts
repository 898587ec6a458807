// How a request becomes an answer, in this order: the sender's limit, the token, the body, the account's limit,
// the route's own work. A family's routes are functions that take what was asked and give the answer's record.
import { gzip } from 'node:zlib';
import { getConnInfo } from '@hono/node-server/conninfo';
import type { Context, Hono } from 'hono';
import { type Fields, isDeep, isRecord } from './fields.ts';
import { badInput, Refusal, signedOut } from './refusal.ts';
import type { Services } from './services.ts';
import { findToken, type Token, touchToken } from './tokens.ts';
import { accepted, type Language } from './words.ts';

const KB = 1024;

export type Ask = {
  body: Fields;
  query: (name: string) => string;
  /** A named piece of the path. */
  param: (name: string) => string;
  header: (name: string) => string | undefined;
  /** The sender's address, for limits; kept nowhere. */
  address: string;
  language: Language;
  /** The account of a good token, if one came along. */
  token: Token | null;
};
export type SignedAsk = Ask & { token: Token; account: number };

/** An answer whose JSON stands already. */
export class Ready {
  constructor(readonly json: string) {}
}
export type Answer = Fields | Ready | Response;

/** Left on the request for whoever watches while things are tried. */
export type Asked = { account: number | undefined; body: Fields };

export type Rules = {
  /** The largest body, in KB. */
  kb?: number;
  /** Whatever comes is read as well as can be and never refused. */
  lenient?: true;
  /** It comes from a form of a page without scripts. */
  form?: true;
};

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

export class Routes {
  constructor(
    private readonly app: Hono,
    private readonly services: Services,
  ) {}

  /** For anybody. */
  open(method: Method, path: string, work: (ask: Ask) => Answer | Promise<Answer>, rules: Rules = {}): void {
    this.app.on(method, path, async (c) => this.answer(c, await work(await this.ask(c, rules))));
  }

  /** For a signed-in account. */
  signed(
    method: Method,
    path: string,
    work: (ask: SignedAsk) => Answer | Promise<Answer>,
    rules: Rules = {},
  ): void {
    this.app.on(method, path, async (c) => {
      const ask = await this.ask(c, rules, true);
      const { token } = ask;
      if (!token) throw signedOut();
      return this.answer(c, await work({ ...ask, token, account: token.account }));
    });
  }

  /** Those of a feature that the setting `off` can name. */
  while(feature: 'chat' | 'feeds'): Routes['signed'] {
    return (method, path, work, rules) =>
      this.signed(
        method,
        path,
        (ask) => {
          if (this.services.settings.off.includes(feature)) throw new Refusal(503, 'v2.server.off', 'off');
          return work(ask);
        },
        rules,
      );
  }

  private async ask(c: Context, rules: Rules, mustSign = false): Promise<Ask> {
    const { services } = this;
    const address = senderOf(c, services.settings.proxy);
    const sent = /^Bearer (\S+)$/.exec(c.req.header('authorization') ?? '')?.[1];
    const found = sent ? findToken(services, sent) : null;
    const language = found?.language ?? accepted(c.req.header('accept-language'));
    c.set('language', language);
    // A made-up token must not buy its sender a bucket of its own.
    if (found) services.limits.take('token', found.hash);
    else services.limits.take('address', address);
    // Photographs of strangers would fill the memory.
    if (mustSign && !found) throw signedOut();
    const body = await readBody(c, rules);
    // Somebody may have signed out while the body was on its way.
    const token = found && findToken(services, sent!);
    if (token) touchToken(services, token);
    c.set('asked', { account: token?.account, body } satisfies Asked);
    return {
      body,
      address,
      token,
      query: (name) => c.req.query(name) ?? '',
      param: (name) => c.req.param(name) ?? '',
      header: (name) => c.req.header(name),
      language,
    };
  }

  private async answer(c: Context, answer: Answer): Promise<Response> {
    if (answer instanceof Response) return answer;
    if (answer instanceof Ready) return json(c, answer.json, 200);
    return json(c, JSON.stringify(answer), 200);
  }
}

/** The sentence of a refusal is in the language of whoever asked. */
export function refuse(c: Context, services: Services, fault: unknown): Promise<Response> {
  const refusal = fault instanceof Refusal ? fault : new Refusal(500, 'v2.server.failed', 'failed');
  if (refusal !== fault) {
    const what = `${new Date().toISOString()} ${c.req.method} ${c.req.path}`;
    // Whoever asked is gone, which is no fault of anything here.
    if ((fault as NodeJS.ErrnoException).code === 'ECONNRESET') console.error(`${what} broke off`);
    else console.error(what, fault);
  }
  const { status, words, code, more } = refusal;
  // Known once the token was looked up. Here nothing may be asked that could fail again.
  const language = (c.get('language') as Language | undefined) ?? accepted(c.req.header('accept-language'));
  const error = services.words.say(language, words);
  if (typeof more['retryAfterSec'] === 'number') c.header('Retry-After', String(more['retryAfterSec']));
  return json(c, JSON.stringify({ error, ...(code && { code }), ...more }), status);
}

/** A forwarded address counts only when a known proxy says it. */
function senderOf(c: Context, proxies: readonly string[]): string {
  let address = '127.0.0.1';
  try {
    address = getConnInfo(c).remote.address ?? address;
  } catch {
    // Asked in process: there is no connection.
  }
  address = address.replace(/^::ffff:/, '');
  if (!proxies.includes(address)) return address;
  const hops = (c.req.header('x-forwarded-for') ?? '').split(',').map((hop) => hop.trim());
  return hops.reverse().find((hop) => hop && !proxies.includes(hop)) ?? address;
}

async function readBody(c: Context, { kb = 64, lenient, form }: Rules): Promise<Fields> {
  if (c.req.method === 'GET' || c.req.method === 'DELETE') return {};
  const tooBig = () => new Refusal(413, 'v2.server.tooBig', 'tooBig');
  const length = c.req.header('content-length');
  if (Number(length ?? 0) > kb * KB) throw tooBig();
  let text: string;
  if (length !== undefined || !c.req.raw.body) text = await c.req.text();
  else {
    // Sent in pieces without saying how much: counted as it comes.
    const parts: Uint8Array[] = [];
    let size = 0;
    for await (const part of c.req.raw.body as unknown as AsyncIterable<Uint8Array>) {
      size += part.length;
      if (size > kb * KB) throw tooBig();
      parts.push(part);
    }
    text = Buffer.concat(parts).toString('utf8');
  }
  if (!text) return {};
  if (form) return Object.fromEntries(new URLSearchParams(text));
  // Only a request that a strange page cannot send without being asked about first.
  const isJson = /^application\/json\b/i.test(c.req.header('content-type') ?? '');
  let body: unknown;
  try {
    body = isJson ? JSON.parse(text) : null;
  } catch {
    body = null;
  }
  if (isRecord(body) && !isDeep(body)) return body;
  if (lenient) return {};
  throw isJson ? badInput() : new Refusal(415, 'v2.server.notJson', 'badInput');
}

/** Writes an answer, compressed when that is worth it. */
async function json(c: Context, text: string, status: number): Promise<Response> {
  const headers = new Headers({
    'Content-Type': 'application/json; charset=UTF-8',
    'Cache-Control': 'no-store',
    'X-Content-Type-Options': 'nosniff',
    'Content-Security-Policy': "default-src 'none'; frame-ancestors 'none'",
  });
  if (text.length <= KB || !/\bgzip\b/.test(c.req.header('accept-encoding') ?? ''))
    return c.newResponse(text, status as 200, Object.fromEntries(headers));
  headers.set('Content-Encoding', 'gzip');
  headers.append('Vary', 'Accept-Encoding');
  const packed = await new Promise<Buffer>((done, failed) =>
    gzip(text, { level: 1 }, (fault, out) => (fault ? failed(fault) : done(out))),
  );
  return c.newResponse(new Uint8Array(packed), status as 200, Object.fromEntries(headers));
}
