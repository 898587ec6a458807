// How the reading of a message turned out: counts and codes, never a word that somebody typed.
import { isRecord } from '../base/records.ts';
import type { ReadInfo } from './pending.ts';
import { noteUse } from './read.ts';

/** `accepted`: null for a door where nobody is asked. */
export function noteLearning(rec: {
  summary: unknown;
  info: ReadInfo;
  accepted: boolean | null;
  corrected: readonly string[];
}): void {
  const summary = isRecord(rec.summary) ? rec.summary : {};
  const { info, accepted } = rec;
  const listed = (value: unknown) => (Array.isArray(value) ? value : []);
  noteUse('intent_outcome', {
    items: summary['items'] ?? 0,
    model: info.via === 'model',
    reason: info.reasons[0] ?? listed(summary['reasons'])[0] ?? 'none',
    overridden: summary['overridden'] ?? 0,
    invented: summary['invented'] ?? 0,
    asked: listed(summary['asks']).length,
    decision: summary['decision'] ?? 'commit',
    accepted: accepted === true,
    undone: accepted === false,
    corrected: rec.corrected.length,
  });
}
