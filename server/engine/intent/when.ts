// When, in the order in which it is looked for.

import { DEADLINE, DUE } from './deadline.ts';
import type { Finder } from './facts.ts';
import { HOURS } from './hours.ts';
import { ON_DAY, PASSED_OVER } from './onday.ts';
import { range } from './ranges.ts';

export const WHEN: readonly Finder[] = [range, ...DUE, ...ON_DAY, ...DEADLINE, ...HOURS, ...PASSED_OVER];
