// What was said of late, by this page or by a push to this browser: nobody is told the same thing twice.
import type { Instant } from '../core/plain.ts';

interface Said {
  at: Instant;
  title: string;
  body: string;
  tag: string;
}

/** The server's clock and this device's differ a little. */
const SKEW_MS = 30_000;

/** By the tag of each thing that was told of. */
const said = new Map<string, Said>();

export function noteSaid(tags: readonly string[], { at, title, body, tag }: Said): void {
  for (const each of tags) said.set(each, { at, title, body, tag });
}

export const saidOf = (tag: string): Said | undefined => said.get(tag);

/** Whether it was told of since it fell due. The same tag may stand for a later moment, too. */
export function wasSaid(tag: string, due: Instant): boolean {
  const at = said.get(tag)?.at ?? 0;
  // A clock that was set back must not silence the page.
  return at >= due - SKEW_MS && at <= Date.now();
}

/** The page begins. */
export const nothingSaid = (): void => said.clear();
