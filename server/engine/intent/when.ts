// When, in the order in which it is looked for.

import { DEADLINE, DUE } from './deadline.ts';
import type { Finder } from './facts.ts';
import { HOURS, RANGES } from './hours.ts';
import { ON_DAY, PASSED_OVER } from './onday.ts';

export const WHEN: readonly Finder[] = [...RANGES, ...DUE, ...ON_DAY, ...DEADLINE, ...HOURS, ...PASSED_OVER];
