// The line to the engine on the server: calls wait in one queue and travel together, one request at a time.
import type { EngineResult } from '../globals.d.ts';
import { refs, type Tables } from './question.ts';

const BACKOFF_MS = 30_000;
const MAX_BATCH = 40;
/** A server that never answers must not hold every later question. */
const PATIENCE_MS = 30_000;
const OFFLINE = 'offline';

interface Waiting {
  fn: string;
  /** Packed. */
  args: unknown[];
  wantArgs: boolean;
  done(entry: EngineResult): void;
  failed(why: string): void;
}

let queue: Waiting[] = [];
let sending = false;
let failedAt = 0;
/** Goes up when everything is forgotten: answers to an earlier account's questions are nobody's. */
let era = 0;

const connected = (): boolean => globalThis.navigator?.onLine !== false;

export const online = (): boolean => connected() && !(failedAt && Date.now() - failedAt <= BACKOFF_MS);

export const isIdle = (): boolean => !sending && queue.length === 0;

let whenIdle: () => void = () => {};
export function onIdle(fn: () => void): void {
  whenIdle = fn;
}

function token(): string {
  try {
    return localStorage.getItem('tolvek.token') ?? '';
  } catch {
    return '';
  }
}

function zone(): string {
  try {
    return globalThis.TOLVEK_CLOCK?.zone || new Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
  } catch {
    return 'UTC';
  }
}

async function post(batch: readonly Waiting[], open: boolean): Promise<(EngineResult | undefined)[]> {
  const tables: Tables = {};
  const calls = batch.map(({ fn, args, wantArgs }) => ({ fn, args: refs(args, tables), wantArgs }));
  const headers: Record<string, string> = { 'Content-Type': 'application/json' };
  const signedIn = open ? '' : token();
  if (signedIn) headers['Authorization'] = `Bearer ${signedIn}`;
  const path = signedIn ? '/api/engine' : '/api/engine/demo';
  const answer = await fetch((globalThis.TOLVEK_API ?? '') + path, {
    method: 'POST',
    headers,
    body: JSON.stringify({ zone: zone(), tables, calls }),
    signal: AbortSignal.timeout?.(PATIENCE_MS) ?? null,
  });
  if (!answer.ok) throw new Error(String(answer.status));
  const body = (await answer.json()) as { results?: unknown } | null;
  return Array.isArray(body?.results) ? body.results : [];
}

function settle(call: Waiting, entry: EngineResult | undefined): void {
  if (!entry || typeof entry !== 'object') call.failed('failed');
  else if (entry.error !== undefined) call.failed(String(entry.error));
  else call.done(entry);
}

let isOpen: () => boolean = () => false;
/** Says when the page must take the open door, whatever token the browser holds. */
export function openWhen(fn: () => boolean): void {
  isOpen = fn;
}

/** Out of reach, every waiting call hears so at once. */
function refuseWaiting(): void {
  const waiting = queue;
  queue = [];
  for (const call of waiting) call.failed(OFFLINE);
}

async function flush(): Promise<void> {
  if (sending || queue.length === 0) return;
  const batch = queue.slice(0, MAX_BATCH);
  queue = queue.slice(MAX_BATCH);
  sending = true;
  const now = era;
  let results: (EngineResult | undefined)[] | undefined;
  try {
    results = await post(batch, isOpen());
  } catch {
    if (now === era) failedAt = Date.now();
  }
  sending = false;
  batch.forEach((call, i) => {
    if (results && now === era) settle(call, results[i]);
    else call.failed(OFFLINE);
  });
  if (!online()) refuseWaiting();
  if (queue.length > 0) void flush();
  else whenIdle();
}

/**
 * Queues a call. What one run of code asks travels together. One that failed a moment ago keeps screens from asking, but
 * not a person, who is `waiting` for the answer: that one may well get through.
 */
export function send(call: Waiting, waiting = false): void {
  if (!(waiting ? connected() : online())) {
    call.failed(OFFLINE);
    return;
  }
  queue.push(call);
  if (queue.length === 1) queueMicrotask(() => void flush());
}

export function forgetLine(): void {
  era++;
  failedAt = 0;
  refuseWaiting();
}
