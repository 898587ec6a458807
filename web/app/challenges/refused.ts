// What a request that failed says: the server's own words, or ours where it was never reached.
import { failure } from '../core/sync/api.ts';

/** It never got there: the browser's own error has no status. */
export const isNetwork = (error: unknown): boolean => failure(error).status === undefined;

export const saidBy = (error: unknown, otherwise: string): string =>
  (!isNetwork(error) && error instanceof Error && error.message) || otherwise;
