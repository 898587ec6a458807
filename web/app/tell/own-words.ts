// The sentences this application writes into the box itself. They ask for advice in every language, and are known rather
// than read.
import type { Message } from '../../../server/engine/types.ts';
import { type TextKey, t } from '../base/words.ts';
import { rescueSeed } from './rescue-seed.ts';

const OWN: readonly TextKey[] = [
  'v2.convo.semester.seed',
  'v2.convo.revision.seed',
  'v2.convo.burnout.seed',
  'v2.convo.week.seed',
  'v2.plan.example2',
];

/** Whether what is left is to be laid anew. */
export const ownReplan = (said: string): boolean =>
  rescueSeed(said) || said.trim() === t('v2.convo.behind.seed').trim();

/** The message that such a sentence is, in the words the planner knows; nothing for any other text. */
export function ownAdvice(said: string): Message | undefined {
  const key = OWN.find((own) => t(own).trim() === said.trim());
  const text = key && globalThis.I18N?.tIn('en', key);
  if (!text) return undefined;
  return {
    v: 1,
    text,
    items: [{ ref: 'i1', copies: 1, evidence: { text }, intent: null, planner: 'advice' }],
    issues: [],
    coverage: { needsModel: false, reasons: [] },
  };
}
