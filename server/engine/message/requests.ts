// Sentences that ask for advice or only say how it is going, and words of other languages.

import { isRemark } from '../intent/asides.ts';
import { says } from '../intent/facts.ts';
import { facts, type Moment } from '../intent/interpret.ts';
import { KNOWN, opening } from '../intent/phrases.ts';
import { isState } from '../intent/telling.ts';
import { tokens } from '../intent/tokens.ts';
import { FOREIGN } from '../speech/others.ts';

const PERIOD = 'weeks?|month|exams?|weekend';
const ASKS = opening(
  // help with a plan
  'help me (to )?(plan|organi[sz]e|prioriti[sz]e|decide|sort out my|figure out (my|what))\\b|help me($| please| with (my|this|the) (plan|day|week|life))',
  `(plan|organi[sz]e) (out )?((my|the|this|next|coming) )+(${PERIOD})\\b`,
  'cut (my|this|the) week|cut (back|down)( on (everything|work|things))?( (a bit|a little|this|next|for|today|tomorrow|on)\\b|$)|make (this|my|the|next) week (lighter|easier|smaller)\\b|rebuild ',
);

/** "I owe Priya 30 euros", "I want new shoes": with these, what somebody says of themselves may be work. */
const WANTS =
  'need|want|have|had|got|owe|left|lost|broke|said|told|promised|agreed|offered|would|might|could|can|will|may|forgot|missed|think|just|really|still';
/** How somebody is, how it all is, what won't go: nobody puts that on a list. */
const FEELS = opening(
  `((i'?m|i am) (?!\\w+ing (?!on|to|it|at|nothing))|i'?ve|i (?!(${WANTS}|am)\\b)|feel|feeling|running late|hate|love)\\b`,
  `(everything|nothing|today|tomorrow|things|it|this|life|((my|the|this) )?(brain|head|mind|mood|day|week|morning))('s| (just )?(is|are|was|were|ha[sd]|feels?|will|\\w+n't))\\b`,
  "(can'?t|cannot|couldn'?t|barely|hardly)\\b(?! (find|make|reach|open|go|come|wait|forget|the)\\b)",
);
const DUTY =
  /\b((need|ha[vs]e?|got|\w+ed|meant|forgetting|meaning|turn) to|putting off|must|gotta|gonna|wanna|should|haven't|havent|remind|forget|promised|birthday)\b(?! (sleep|rest))/;

export const THANKS = /^(thanks|thank you|thx|ty|cheers|tysm)\b(?! \w*(cards?|notes?|letters?)\b)/i;
export const HELLO =
  /^(hello|hi|hey|yo|(good )?(morning|evening|afternoon|night)|ok|okay|cool|great|good|nice|lol|ha(ha)+|wow|ya+y+|ye+s+|bye|never ?mind|nvm)\b/i;
export const GREETS = new RegExp(
  `(${THANKS.source}|${HELLO.source}|^(finally|bad|no+|omg|u+gh+|a+r+gh*|hm+|fever|too much|that'?s (it|all)|not (today|now)|sorry|help))` +
    '(,? (so|very|much|wait|a lot|tolvek|there|again|you|lol|finally|how.?s it going|how are you|for (today|now)))*\\W*$',
  'i',
);
/** A question or a wish for advice; small talk, a greeting or a feeling; what may go on about something asked before. */
export type Asked = 'ask' | 'small' | 'about';

const plainly = (text: string): string =>
  tokens(text)
    .map((x) => (x.w === "'s" || !/'s$/i.test(x.raw) ? x.w : x.raw.toLowerCase()))
    .filter((w) => /[\p{L}\p{N}]/u.test(w))
    .join(' ')
    .replace(/^((please|ok|okay|just|and|well|also|but|honestly|can you|could you) )+/, '');

/** Whether it says when, or what somebody has to do: then it may be work. */
const isWork = (said: string, m: Moment): boolean => {
  const f = facts(said, m).facts;
  const isLater =
    !!f.day && f.day.from > m.today && (f.attended || !/^(tomorrow (will|is) (?!my )|i )/.test(said));
  return (
    DUTY.test(said) ||
    !!(f.weight || f.length) ||
    says({ ...f, day: isLater ? f.day : undefined, partDay: undefined })
  );
};

/** Something was done: that is news of some work, and no small talk. */
export const DONE =
  /^((i|we|i've|we've|have|just|finally|already) )+(?!need|promis|agree|offer)\w+ed\b|^((i|we|i've|we've|have|just|finally|already) )*(did|finished|paid|sent|bought|wrote) /i;
/** Whether a text only says how somebody is; or how anything is. */
export const feels = (text: string, m: Moment): boolean => {
  const said = plainly(text);
  return GREETS.test(text) || ((isState(said) || FEELS.test(said)) && !isWork(said, m) && !DONE.test(said));
};
export const tells = (text: string, m: Moment): boolean =>
  feels(text, m) || isRemark(tokens(text), () => facts(text, m).facts) !== null;

/** Where a reason ends and what follows from it begins. */
const SEAM =
  /(?<=[,;.!?]) | (?=(?:but|because|cos|and) )|(?<!\b(?:i'?m|am|feel|is|are|was|it'?s|not)) (?=so )/i;
/** "I'm shattered, skip gym today, my knee hurts": what only explains stands before or behind. */
export const withoutTalk = (text: string, isTalk: (part: string) => boolean): string => {
  const parts = text.split(SEAM);
  while (parts.length > 1 && isTalk(parts.at(-1)!)) parts.pop();
  let day = ''; // "tomorrow is going to be crazy, dentist at 9": it stays
  while (parts.length > 1 && isTalk(parts[0]!)) day ||= /^tomorrow /i.exec(parts.shift()!)?.[0] ?? '';
  return `${day}${parts.join(' ').replace(/,$/, '')}`;
};

/** What kind of talk a sentence is, null for everything that may be work. */
export function askedIn(sentence: string, m: Moment): Asked | null {
  const text = sentence.slice(0, 400);
  const said = plainly(text);
  if (GREETS.test(said)) return 'small';
  const parts = text.split(SEAM).filter((x) => /\w/.test(x));
  const asks = (x: string): boolean => ASKS.test(plainly(x));
  const [first = ''] = parts;
  // "I have 2 hours and need to write the intro": what is to be done stands by itself
  if (asks(text)) return parts.slice(1).some((x) => !asks(x) && isWork(plainly(x), m)) ? null : 'ask';
  // "brain is mush but I need to ..." goes on to say what there is to do.
  if (feels(first, m) && parts.every((x) => tells(x, m))) return 'small';
  // "Help me plan my revision. I have maths and physics. It starts in May."
  return /^(it|they|that|this|ask me|tell me|let me know|i need to know|say|use)\b/i.test(text) ||
    tells(text, m)
    ? 'about'
    : null;
}

/** Whether a third of the words belong to a language that has no table here. */
export const isForeign = (text: string, locale: string): boolean => {
  const said = tokens(text.slice(0, 600))
    .filter((x) => x.kind === 'word')
    .map((x) => x.w);
  if (!said.length) return false;
  const latin = said.filter((w) => /^[\p{Script=Latin}\d]/u.test(w)).length;
  if (latin * 2 < said.length) return true;
  const known = said.filter((w) => FOREIGN.has(w)).length;
  if (known >= 2 && known * 3 >= said.length) return true;
  return !/^en/i.test(locale) && said.length > 1 && known > 0 && !said.some((w) => KNOWN.has(w));
};
