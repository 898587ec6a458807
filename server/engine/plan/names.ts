// The names that the engine writes itself.

export const names = {
  /** "Essay (2 of 3)"; several numbers at once are "(2-4 of 10)". */
  ofMany: (name: string, n: number, total: number, to = n): string =>
    total === 1 ? name : `${name} (${n === to ? n : `${n}-${to}`} of ${total})`,
  waiting: (what: string): string => `Waiting: ${what}`,
  firstSteps: (name: string): string => `${name}: write down the first three steps`,
  stage: (n: number): string => `Stage ${n}`,
  preparing: (name: string, phase: string): string => `${name}: ${phase}`,
  phases: ['core concepts', 'problem sets', 'past papers and weak spots', 'review and recall'],
} as const;
