// The check that a person is asking. Without its secret it is off, so an unconfigured server locks nobody out.
import { Refusal } from '../base/refusal.ts';
import type { Services } from '../base/services.ts';

export const CHECK_ORIGIN = 'https://challenges.cloudflare.com';
const SERVICE = `${CHECK_ORIGIN}/turnstile/v0/siteverify`;

export async function checkPerson({ settings }: Services, answer: string, address: string): Promise<void> {
  if (!settings.turnstile) return;
  let good = false;
  try {
    const response = await fetch(SERVICE, {
      method: 'POST',
      body: new URLSearchParams({ secret: settings.turnstile, response: answer, remoteip: address }),
      signal: AbortSignal.timeout(5000),
    });
    good = ((await response.json()) as { success?: unknown }).success === true;
  } catch {
    console.error('The bot check could not be reached.');
  }
  if (!good) throw new Refusal(403, 'v2.server.botCheck', 'botCheck');
}
