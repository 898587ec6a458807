// Saying hello, which is all that somebody's name is for.
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';

const GREETINGS = [
  [5, 'v2.classic.greet.stillUp'],
  [12, 'v2.classic.greet.morning'],
  [18, 'v2.classic.greet.afternoon'],
  [22, 'v2.classic.greet.evening'],
] as const;

/** By the application's clock, and by name where there is one. */
export function greeting(): string {
  const hour = new Date().getHours();
  const hello = t(GREETINGS.find(([until]) => hour < until)?.[1] ?? 'v2.classic.greet.late');
  const name = S.name.trim();
  return name ? `${hello}, ${name}` : hello;
}
