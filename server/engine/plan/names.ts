// The names that the engine writes itself, in the language of whoever asks.

import { ownWords } from '../speech/index.ts';

const PHASES = ['core concepts', 'problem sets', 'past papers and weak spots', 'review and recall'];

export const namesIn = (locale: string) => {
  const say = ownWords(locale);
  return {
    /** "Essay (2 of 3)"; several numbers at once are "(2-4 of 10)". */
    ofMany: (name: string, n: number, total: number, to = n): string =>
      total === 1 ? name : `${name} (${n === to ? n : `${n}-${to}`} ${say('of')} ${total})`,
    waiting: (what: string): string => `${say('Waiting')}: ${what}`,
    firstSteps: (name: string): string => `${name}: ${say('write down the first three steps')}`,
    stage: (n: number): string => `${say('Stage')} ${n}`,
    preparing: (name: string, phase: string): string => `${name}: ${phase}`,
    phases: PHASES.map(say),
  };
};
