// How the sign-in page asks the server: without the application, and with one clear sentence for every failure.
import { plural, t } from '../../app/base/words.ts';

/** A server that says nothing for this long is out of reach. */
const PATIENCE_MS = 20_000;

export interface SignedIn {
  token?: string;
  user?: { id: string | number; username?: string };
  recoveryCode?: string;
  emailSent?: boolean;
  /** Mails are not sent here, but kept for whoever runs the server. */
  written?: boolean;
}

export interface Said extends SignedIn {
  error?: string;
  code?: string;
  available?: boolean;
  reason?: string;
  tooYoung?: boolean;
  state?: string;
  until?: string;
  at?: string;
  note?: string;
  retryAfterSec?: number;
}

export interface Answer {
  ok: boolean;
  status: number;
  said: Said;
}

/** What a person can read as it stands. */
export class Failure extends Error {}

export async function ask(method: string, path: string, body?: unknown, token?: string): Promise<Answer> {
  try {
    const answer = await fetch((globalThis.TOLVEK_API ?? '') + path, {
      method,
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      signal: AbortSignal.timeout(PATIENCE_MS),
      ...(body !== undefined && { body: JSON.stringify(body) }),
    });
    const said = (await answer.json()) as Said | null;
    if (said?.error === 'maintenance') globalThis.TolvekMaint?.show(said.note);
    return { ok: answer.ok, status: answer.status, said: said ?? {} };
  } catch {
    // No network, or something in between that answered in the server's place.
    throw new Failure(t('v2.site.login.unreachable'));
  }
}

/** The sentence of a refusal. */
export function refusal({ status, said }: Answer, otherwise: string): string {
  const secs = Number(said.retryAfterSec);
  if (status === 429 && secs > 0)
    return secs < 90
      ? plural('v2.site.login.waitSeconds', Math.ceil(secs))
      : plural('v2.site.login.waitMinutes', Math.ceil(secs / 60));
  if (said.tooYoung) return t('v2.age.notYet');
  if (said.code === 'notAllowed') return t('v2.username.notAllowed');
  if (said.error === 'maintenance') return t('v2.api.maintenance');
  return said.error || otherwise;
}
