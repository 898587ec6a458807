/*
 * An empty table, so no Spanish sentence gets its wish here.
 */
import type { Rule } from './rule.ts';

export const ES: readonly Rule[] = [];
