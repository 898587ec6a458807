// What a route throws instead of an answer: a status, a word for the client and a sentence for the person.
import type { WordKey } from './words.ts';

export class Refusal extends Error {
  constructor(
    readonly status: 400 | 401 | 403 | 404 | 409 | 413 | 415 | 421 | 422 | 423 | 426 | 429 | 500 | 502 | 503,
    /** Looked up when the answer is written, in the language of whoever asked. */
    readonly words: WordKey,
    readonly code?: string,
    /** Further fields of the answer; an `error` in it replaces the sentence. */
    readonly more: Record<string, unknown> = {},
  ) {
    super(`${status} ${code ?? words}`);
  }
}

export const badInput = () => new Refusal(400, 'v2.server.badInput', 'badInput');
export const signedOut = () => new Refusal(401, 'v2.server.signedOut', 'signedOut');
export const notFound = () => new Refusal(404, 'v2.server.notFound', 'notFound');
export const tooMany = (waitMs: number) => {
  const retryAfterSec = Math.max(1, Math.ceil(waitMs / 1000));
  return new Refusal(429, 'v2.server.rateLimited', 'rateLimited', { retryAfterSec });
};
