// The live streams: open pages hear that something moved, and then ask for it themselves.
import type { Clock } from './clock.ts';
import { Refusal } from './refusal.ts';
import type { Routes } from './route.ts';
import { newKey } from './secrets.ts';
import type { Services } from './services.ts';

export type Hint = 'state' | 'session' | 'plans' | 'buddies' | 'challenges' | 'account' | 'rewards' | 'mail';

const TICKET_MS = 60_000;
const BEAT_MS = 25_000;
const PER_ACCOUNT = 20;
/** A page that reads nothing for this long a queue is gone. */
const QUEUE = 500;

type Ticket = { account: number; token: string; until: number };
type Stream = { account: number; token: string; out: ReadableStreamDefaultController<Uint8Array> };

const bytes = new TextEncoder();
const event = (name: string, data: string) => bytes.encode(`event: ${name}\ndata: ${data}\n\n`);
const BEAT = bytes.encode(': \n\n');

export class Live {
  private readonly tickets = new Map<string, Ticket>();
  private readonly streams = new Map<number, Set<Stream>>();
  private readonly beat = setInterval(() => this.keepOpen(), BEAT_MS).unref();

  constructor(private readonly clock: Clock) {
    clock.on({
      at: () => this.tickets.values().next().value?.until ?? null,
      run: (now) => {
        for (const [ticket, { until }] of this.tickets) if (until <= now) this.tickets.delete(ticket);
      },
    });
  }

  /** Stands in for the token, which a stream request cannot carry. `token` is the token's hash. */
  ticket(account: number, token: string): string {
    const ticket = newKey(24);
    this.tickets.set(ticket, { account, token, until: this.clock.now() + TICKET_MS });
    return ticket;
  }

  /** Nothing for a ticket that was used or is too old. */
  open(ticket: string): ReadableStream<Uint8Array> | null {
    const found = this.tickets.get(ticket);
    this.tickets.delete(ticket);
    if (!found || found.until <= this.clock.now()) return null;
    const { account, token } = found;
    let stream: Stream;
    return new ReadableStream<Uint8Array>(
      {
        start: (out) => {
          stream = { account, token, out };
          const all = this.streams.get(account) ?? new Set();
          this.streams.set(account, all.add(stream));
          if (all.size > PER_ACCOUNT) this.close(all.values().next().value!);
          out.enqueue(event('ready', '{}'));
        },
        cancel: () => this.forget(stream),
      },
      { highWaterMark: QUEUE },
    );
  }

  /** Only for what has been stored, and only when something changed. */
  hint(accounts: number | readonly number[], name: Hint, data: { deviceId?: string } = {}): void {
    this.say(accounts, name, JSON.stringify(data));
  }

  /** The same to everybody who is here. */
  hintAll(name: Hint): void {
    this.hint([...this.streams.keys()], name);
  }

  say(accounts: number | readonly number[], name: string, data: string): void {
    const chunk = event(name, data);
    for (const account of new Set([accounts].flat()))
      for (const stream of this.streams.get(account) ?? []) this.send(stream, chunk);
  }

  isOpen(account: number): boolean {
    return this.streams.has(account);
  }

  /** Whether any page is open at all. */
  isAnyOpen(): boolean {
    return this.streams.size > 0;
  }

  closeToken(account: number, token: string): void {
    this.void((ticket) => ticket.token === token);
    for (const stream of this.streams.get(account) ?? []) if (stream.token === token) this.close(stream);
  }

  /** A ticket opens nothing once its sign-in has ended. */
  private void(which: (ticket: Ticket) => boolean): void {
    for (const [key, ticket] of this.tickets) if (which(ticket)) this.tickets.delete(key);
  }

  /** `but` is the hash of a token that lives on. */
  closeAccount(account: number, but?: string): void {
    this.void((ticket) => ticket.account === account && ticket.token !== but);
    for (const stream of this.streams.get(account) ?? []) if (stream.token !== but) this.close(stream);
  }

  closeAll(): void {
    for (const account of [...this.streams.keys()]) this.closeAccount(account);
  }

  stop(): void {
    clearInterval(this.beat);
    this.closeAll();
  }

  private keepOpen(): void {
    for (const all of this.streams.values()) for (const stream of all) this.send(stream, BEAT);
  }

  private send(stream: Stream, chunk: Uint8Array): void {
    if ((stream.out.desiredSize ?? 0) > 0) stream.out.enqueue(chunk);
    else this.close(stream);
  }

  private close(stream: Stream): void {
    this.forget(stream);
    try {
      stream.out.close();
    } catch {
      // The other side was faster.
    }
  }

  private forget(stream: Stream): void {
    const all = this.streams.get(stream.account);
    all?.delete(stream);
    if (!all?.size) this.streams.delete(stream.account);
  }
}

export function liveRoutes(routes: Routes, { live }: Services): void {
  routes.signed('POST', '/api/live/ticket', ({ account, token }) => ({
    ticket: live.ticket(account, token.hash),
  }));

  routes.open('GET', '/api/live/stream', ({ query }) => {
    const stream = live.open(query('t'));
    if (!stream) throw new Refusal(403, 'v2.server.ticket', 'expired');
    return new Response(stream, {
      headers: {
        'Content-Type': 'text/event-stream',
        'Cache-Control': 'no-store, no-transform',
        'X-Accel-Buffering': 'no',
      },
    });
  });
}
