// The one door to the server. Every caller gets the same few outcomes, so that no screen handles maintenance, an ended
// sign-in or a failure's shape by itself.

import { board } from '../../base/board.ts';
import { isRecord, type Plain } from '../../base/records.ts';
import { t } from '../../base/words.ts';
import { demoOn } from '../demo.ts';
import { token } from '../device.ts';
import { stillMine } from '../disk.ts';
import { forgetKeys } from '../keys.ts';
import { emptyOutside } from '../outside.ts';
import { noteServerClock } from './server-clock.ts';

/** Base of every address: empty means the page's own origin. */
export const API = (): string => globalThis.TOLVEK_API ?? '';

/** What a request can fail with. One that never reached the server has no status. */
export class ApiError extends Error {
  status?: number;
  /** What the server said with its refusal. */
  body: Plain = {};
  maintenance?: true;
  demo?: true;

  constructor(message: string, more: Partial<ApiError> = {}) {
    super(message);
    Object.assign(this, more);
  }
}

export const failure = (error: unknown): Partial<ApiError> => (error instanceof ApiError ? error : {});

export interface ApiOptions extends Omit<RequestInit, 'body' | 'headers'> {
  /** Sent as JSON; text goes as it is. */
  body?: unknown;
  headers?: Record<string, string>;
}

/** Longer than this nobody waits for a browser that doesn't let go of a key. */
const FORGET_MS = 1000;

/** A connection that swallows a request must hold nobody up for as long as browsers wait. */
const PATIENCE_MS = 60_000;

/** Browsers let requests outlive their page up to 64 KB in all, and refuse to send at all what is beyond that. */
const OUTLIVES = 60_000;
let outliving = 0;

/** Sends it so that it gets there also when the page ends, as far as browsers let it. */
async function send(address: string, { keepalive, ...how }: RequestInit): Promise<Response> {
  const size = keepalive ? new TextEncoder().encode(String(how.body ?? '')).length : 0;
  if (!keepalive || outliving + size >= OUTLIVES) return fetch(address, how);
  outliving += size;
  try {
    return await fetch(address, { ...how, keepalive });
  } finally {
    outliving -= size;
  }
}

/** What browsers say of a line that is down is English, and tells nobody anything. */
const reach = (address: string, how: RequestInit): Promise<Response> =>
  send(address, how).catch((cause) => {
    throw Object.assign(new ApiError(t('errors.couldNotReachTolvek')), { cause });
  });

const quietly = (step: () => unknown): void => {
  try {
    step();
  } catch (error) {
    console.debug(error);
  }
};

/** Nothing when it isn't the server's: a hotel's page that answers in its place, or half an answer. */
async function recordIn(answer: Response): Promise<Plain | null> {
  try {
    const body: unknown = JSON.parse((await answer.text()) || '{}');
    return isRecord(body) ? body : null;
  } catch {
    return null;
  }
}

const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

export async function api<T = Plain>(path: string, options: ApiOptions = {}): Promise<T> {
  if (demoOn()) throw new ApiError(t('v2.demo.notHere'), { demo: true });
  if (!stillMine()) {
    // Somebody else has signed in in another tab: what this page holds must not go out under their name.
    quietly(() => location.reload());
    throw new ApiError('Signed out');
  }
  const sent = token();
  const { body, headers, ...rest } = options;
  const answer = await reach(API() + path, {
    signal: AbortSignal.timeout(PATIENCE_MS),
    ...rest,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${sent}`, ...headers },
    ...(body !== undefined && { body: typeof body === 'string' ? body : JSON.stringify(body) }),
  });
  quietly(() => noteServerClock(answer));
  quietly(() => board.noteBuild?.(answer));
  const said = await recordIn(answer);
  if (answer.status === 401 && said) {
    // A poll that was under way while the token was replaced says nothing about the new one.
    if (sent === token()) leave('#signed-out');
    throw new ApiError('Signed out');
  }
  if (answer.status === 503 && said?.error === 'maintenance') {
    const note = textOf(said.note);
    quietly(() =>
      globalThis.TolvekMaint ? globalThis.TolvekMaint.show(note) : board.maintenanceLock?.(note),
    );
    throw new ApiError(note || t('v2.api.maintenance'), { status: 503, maintenance: true });
  }
  const { ok, status } = answer;
  if (ok && said) return said as T;
  const message = textOf(said?.error) || t('v2.api.unreachable', { status });
  // What never reached the server has no status.
  throw new ApiError(message, ok ? {} : { status, body: said ?? {} });
}

/**
 * Signs out here. What the account state holds stays on the device for the same person's return; anybody else's
 * sign-in throws it away. `why`: what the sign-in page says of it.
 */
export function leave(why: '' | '#deleted' | '#signed-out' = ''): void {
  // What the device still told of came from here, and would go on with nobody signed in.
  quietly(emptyOutside);
  quietly(() => forgetKeys('signIn'));
  // Back must not bring the page up again as it was.
  quietly(() => document.body.replaceChildren());
  // A page that goes takes along what it has begun: the key would stay on the device.
  const forgotten = (async () => globalThis.TOLVEK_E2E?.forget())().catch(() => undefined);
  const late = new Promise((done) => setTimeout(done, FORGET_MS));
  void Promise.race([forgotten, late]).then(() => quietly(() => location.replace(`/login.html${why}`)));
}
