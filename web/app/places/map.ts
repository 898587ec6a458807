// Asking OpenStreetMap's services. Nobody waits for them: no answer, or one that is none, is null.
import { isRecord, type Plain } from '../base/records.ts';
import { uiLocale } from '../base/words.ts';

const WAIT_MS = 20_000;

/** An answer in JSON. Nothing that tells who asks goes along. */
export async function askMap(
  base: string | undefined,
  path: string,
  query: Record<string, string | number>,
): Promise<unknown> {
  if (!base) return null;
  try {
    const text = new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)]));
    const answer = await fetch(`${base}${path}?${text}`, {
      headers: { Accept: 'application/json' },
      credentials: 'omit',
      signal: AbortSignal.timeout(WAIT_MS),
    });
    return answer.ok ? await answer.json() : null;
  } catch {
    return null;
  }
}

export const recordOf = (value: unknown): Plain => (isRecord(value) ? value : {});

/** The language that places are named in. */
export const mapLanguage = (): string => uiLocale().slice(0, 5) || 'en';
