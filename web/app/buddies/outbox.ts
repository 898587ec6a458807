// What people on a voyage are told of what was done here, until they have heard of it. Until then their word is old news.
import { api, failure } from '../core/sync/api.ts';

interface Message {
  path: string;
  body: Record<string, unknown>;
  onItsWay: boolean;
}

/** What was done here and the others have yet to hear of, the last of each kind. */
const untold = new Map<string, Message>();
/** Sent or answered so far. What the server was asked before the last of them is old news. */
let messages = 0;
/** How many it were when the plans were asked for. */
let heard = 0;

/** Around every question about plans: `answered` is given what `asking` said before it. */
export const asking = (): number => messages;
export function answered(asked: number): void {
  heard = asked;
}
export const isNews = (): boolean => heard === messages && !untold.size;

const PATIENCE_MS = 15_000;
/** One after the other: a pause that overtook its own end would hold for everybody. */
let before: Promise<void> = Promise.resolve();

/** What the server refused, it would refuse again. */
const isFinal = (status = 0): boolean => status >= 400 && status < 500 && status !== 429;

async function deliver(message: Message): Promise<void> {
  const { path, body } = message;
  const isLast = () => untold.get(path) === message;
  try {
    const signal = AbortSignal.timeout(PATIENCE_MS);
    if (isLast()) await api(`/api/plans/${path}`, { method: 'POST', body, signal, keepalive: true });
  } catch (error) {
    message.onItsWay = false;
    if (!isFinal(failure(error).status)) return;
  }
  messages++;
  if (isLast()) untold.delete(path);
}

function send(message: Message): void {
  message.onItsWay = true;
  messages++;
  before = before.then(() => deliver(message));
}

export function tell(path: string, body: Record<string, unknown>): void {
  const message = { path, body, onItsWay: false };
  untold.set(path, message);
  send(message);
}

export function tellAgain(): void {
  for (const message of untold.values()) if (!message.onItsWay) send(message);
}
