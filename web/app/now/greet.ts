// Saying hello, which is all that somebody's name is for.
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';

const GREETINGS = [
  [5, 'v2.classic.greet.stillUp'],
  [12, 'v2.classic.greet.morning'],
  [18, 'v2.classic.greet.afternoon'],
  [22, 'v2.classic.greet.evening'],
] as const;

/** By the application's clock. */
function greetWord(): string {
  const hour = new Date().getHours();
  return t(GREETINGS.find(([until]) => hour < until)?.[1] ?? 'v2.classic.greet.late');
}

/** By name, where there is one. */
export function greeting(): string {
  const name = S.name.trim();
  return name ? `${greetWord()}, ${name}` : greetWord();
}
