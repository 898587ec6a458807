// A blank box is hard to begin: the situations people are in, each with a first sentence to change.
import { t } from '../base/words.ts';

const CONVO_IDS = ['semester', 'revision', 'behind', 'burnout', 'week'] as const;
type ConvoId = (typeof CONVO_IDS)[number];

interface Convo {
  id: ConvoId;
  label: string;
  seed: string;
}

/** Their words are looked up at each reading: the language may have changed. */
export const CONVOS: readonly Convo[] = CONVO_IDS.map((id) => ({
  id,
  get label() {
    return t(`v2.convo.${id}.label`);
  },
  get seed() {
    return t(`v2.convo.${id}.seed`);
  },
}));

/** Writes a ready sentence into a box, in place of what stood there. Nothing is sent. */
export function writeReady(box: HTMLTextAreaElement, sentence: string): void {
  box.focus();
  box.select();
  // As if typed, so that the browser's own undo brings back what was there.
  if (!document.execCommand?.('insertText', false, sentence)) box.value = sentence;
  box.dispatchEvent(new Event('input', { bubbles: true }));
}

export function startConvo(id: string): void {
  const box = document.getElementById('planText') as HTMLTextAreaElement | null;
  const seed = CONVOS.find((c) => c.id === id)?.seed;
  if (box && seed) writeReady(box, seed);
}
