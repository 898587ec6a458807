// The run-up to a thought: "ok so", "please", "I really need to", "don't let me forget to", "there's a".

import { phraseAt, phrases, words } from './phrases.ts';

const SUBJECT = words("i|we|i'm|im|i've|ive|i'd|id|i'll|ill|we're|we've|we'll");
/**
 * "have" and "am" count as adverbs so that "i have been meaning to" and "i am going to" get from
 * the subject to their modal phrase.
 */
const ADVERB = words(
  'really|probably|definitely|still|also|just|actually|finally|honestly|desperately|seriously|always|' +
    'so|maybe|urgently|totally|absolutely|badly|kinda|literally|again|should|now|then|am|have',
);
const MODAL = phrases(
  'might|could|need to|needs to|have to|has to|got to|gotta|must|should|want to|wanna|would like to|like to|' +
    "'d like to|going to|gonna|will|supposed to|meant to|trying to|try to|forgot to|keep forgetting to|" +
    'keep meaning to|keep putting off|been meaning to|been putting off|ought to|had better|better|' +
    'hafta|hoping to|hope to|remember to|forget to',
);
const WORDS = phrases(
  'please|also|so|and|then|but|oh|ok|okay|hey|hi|hello|ugh|omg|um|uh|erm|just|todo|to do|plus|well|' +
    'dont miss|i just remembered that|i just remembered|just remembered|i remembered|its my turn to|my turn to|' +
    "it's my turn to|" +
    'remember me to|you remember me to|somebody needs to|someone needs to|remind me to|remind me that|remind me about|remind me of|remind me|remember to|remember|' +
    "do not forget to|do not forget|don't forget to|don't forget about|don't forget|dont forget to|" +
    "dont forget about|dont forget|can't forget to|can't forget|cant forget to|cant forget|" +
    "mustn't forget to|mustn't forget|don't let me forget to|dont let me forget to|don't let me forget|" +
    'dont let me forget|make sure to|make sure i|can someone|can somebody|can you|could you|would you|will you|can we|could we|' +
    "let's|lets|time to|note to self|before i forget|in case i forget|while i remember|quick reminder|" +
    "one more thing|another thing|and also|to|there is|there's|theres|there are|i have|i've got|" +
    "ive got|i got|we have|we've got|we got|i need|we need|it's time to|its time to|i want|" +
    'stressed about|worried about|panicking about|freaking out about|would be nice to|would be good to|' +
    "it would be nice to|it would be good to|it'd be nice to|would love to|i'd love to|i forgot about|" +
    'i forgot|forgot about|forgot|need you to|i need you to|i want you to',
);

/** How many words at `at` only lead up to the thing. */
export function leadAt(said: readonly string[], at: number): number {
  let k = SUBJECT.has(said[at] ?? '') ? at + 1 : at;
  // The modal table is asked before each step, since "have" may open "have to" and "should" stands
  // in both tables; passed over as an adverb, either would be lost as a modal. The scan ends five
  // words after `at`, subject included.
  while (ADVERB.has(said[k] ?? '') && k < at + 5 && !phraseAt(MODAL, said, k)) k++;
  const modal = phraseAt(MODAL, said, k);
  if (modal) {
    k += modal;
    // "i really need to finally call mum" gives 5: i, really, need to, finally. "have" is not in
    // this list, because in "need to have lunch" it belongs to the thing itself.
    while (/^(?:really|definitely|probably|finally|just|also|still|actually|maybe)$/.test(said[k] ?? '')) k++;
    return k - at;
  }
  // Without a modal, the subject and adverbs passed so far don't count. The table is tried from
  // `at` again because its phrases bring their own subject: "i need milk" gives 2. One call reads
  // one phrase, so "ok so" gives 1.
  return phraseAt(WORDS, said, at);
}
