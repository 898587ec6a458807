// "Call the bank at 3, add a Meet link": the request is for us and no part of the work's name. It is known in English;
// everywhere else the switch is the way.

import { meetsHere } from '../core/calendar-info.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { calendarsOn } from '../core/flags.ts';

const REQUEST =
  /\s*,?\s*(?:\band\s+)?(?:\bplease\s+)?\b(add|make|create|generate|include|attach|with|plus|get|send)\s+(?:me\s+)?(?:(?:a|an|the)\s+)?(?:google\s+)?meet(?:ing)?[\s-]*link\b(?:\s+for\s+(?:it|this|that)\b)?/gi;

/** "Send the meeting link to the team", "remember to add a meeting link": that is the work itself. */
function isWork(before: string, verb: string, after: string): boolean {
  if (/\bto$/i.test(before.trimEnd()) || /^\s+(?:to|into|from)\b/i.test(after)) return true;
  return /^(?:get|send)$/i.test(verb) && !(before.trim() && /^\s*(?:$|[\n,.;:!?)])/.test(after));
}

/** The text without the request for a meeting link, and whether there was one. */
export function meetSaid(text: string): { text: string; said: boolean } {
  for (const { 0: whole, 1: verb = '', index } of text.matchAll(REQUEST)) {
    const [before, after] = [text.slice(0, index), text.slice(index + whole.length)];
    if (isWork(before, verb, after)) continue;
    const rest = before.trim() ? before + after : after.replace(/^[\s,.:;]+/, '');
    return { text: rest.replace(/\s{2,}/g, ' ').trim(), said: true };
  }
  return { text, said: false };
}

/** Links can be made here. */
export const meetOffered = (): boolean => calendarsOn() && !!token() && !demoOn() && meetsHere();

/** Whether the switch of the open sheet is on. One on its way out has none any more. */
export const meetOn = (): boolean =>
  !!document.querySelector<HTMLInputElement>('#meetOn:not([data-closing] *)')?.checked;

/** The words that are left, and whether a link is wanted: it was said, or switched on. */
export function meetWish(text: string): { text: string; wanted: boolean } {
  const { text: rest, said } = meetSaid(text);
  return { text: rest || text, wanted: said || meetOn() };
}
