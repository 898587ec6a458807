// Sentences that ask for advice or only say how it is going, and words of other languages.

import { phraseAt, phrases, words } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';

const ASKS =
  /^(?:(?:can|could) you )?(?:help me (?:plan|organi[sz]e|sort|figure|prioriti[sz]e|decide|with my (?:plan|week|day|schedule))\b|help me$|(?:please )?(?:plan|organi[sz]e|sort out|structure|lay out|map out) (?:out )?(?:my |the |this |next |coming )+(?:whole |entire |coming |next )?(?:weeks?|terms?|semester|month|revision|studies|exams?|exam period|life|year|weekend)\b|plan (?:out )?(?:for )?tomorrow$|(?:i )?(?:have|got|only have|only got|have got) (?:only |about |just )?(?:an?|\d+|half an?|one|two|three) (?:hours?|mins?|minutes?)(?! of\b| meeting| call| drive| lecture| class)|give me something|something easy|make (?:my|the|this|today|it) (?:day |week )?(?:lighter|easier|smaller)|(?:can you )?(?:move|push|shift|put) (?:everything|all|some (?:stuff|things|tasks)|stuff|things|the rest)\b|everything back\b|cut (?:my|this|the) (?:week|day|plan|load)|rebuild |what should|what shall|what do i|what can i|what now|what's next|whats next|what next|what is next|what's (?:on|due|left|my|the)|whats (?:on|due|left|my|the)|what is (?:on|due|left|my|the|a|happening)|what have i|what (?:was|were|did) (?:i|we) |what am i|what did|what time|how do i|how can i|how should|how am i|how many|how much|how long|how is|how are|when is|when are|when do|when does|when's|whens|when will|when should|where is|where are|where do|which (?:one|task|of)|who |do i |am i |did i |have i |is there|are there|is my|is it|should i |can i |will i |why |where should|tell me (?:what|how|which|when)|give me (?:a plan|an overview|advice|tips)|show me|i (?:don't|dont|do not) know (?:where|what|how)|where do i)/;
const FEELS =
  /^(?:(?:i |i'm |im |am |i feel |feeling |feel |so |too |really |very |just |completely |totally |super |a bit |kinda |honestly |everything is |it's |its |it is |today is |this is )*(?:burnt out|burned out|burnt|overwhelmed|overwhelming|stressed(?: out)?|stuck|exhausted|tired|knackered|frazzled|anxious|panicking|paralysed|paralyzed|drowning|lost|all over the place|falling apart|a mess|ill|sick|unwell|poorly|hungover|not well|in pain|wiped|drained|shattered|too much)|(?:there's |there is |i have |i've got |i got )?(?:too much|so much|lots|loads|a lot|a million things|a thousand things|a ton|tons)(?: of (?:stuff|things|work))?(?: to do| going on)?|(?:i )?(?:have |got )?(?:no|zero) (?:energy|motivation|spoons|focus|time)|(?:i )?(?:can't|cant|cannot) (?:cope|focus|think|do this|start|concentrate|get started|keep up)|(?:i'm |im |i am )?(?:so |way |really )*behind (?:on|with) everything)(?: (?:today|right now|rn|lately|at the moment|atm|this week|again|with everything|by everything|by it all|tbh|help|and.{0,40}|on everything))*$/;
const GREETS =
  /^(?:thanks|thank you|thx|ty|cheers|hello|hi|hey|hey there|good (?:morning|evening|afternoon)|yo|ok|okay|cool|great|nice|lol|yes|no|never ?mind|nvm|bye|help)(?: (?:so much|a lot|tolvek|there|again|very much|you))*$/;
const FOLLOWS =
  /^(?:and )?(?:ask me|tell me|say |show me|give me|let me know|rebuild|cut |help|keep it|make it|be |don't ask|use |start with|take into|include |leave out|what |how |which |i need (?:help|a plan)|please help|consider|remember that|assume)/;

export type Asked = 'ask' | 'feeling' | 'greeting' | 'follow';

/** What kind of talk a sentence is, null for everything that may be work. */
export function askedIn(sentence: string): Asked | null {
  const said = tokens(sentence.slice(0, 400))
    .map((x) => x.w)
    .filter((w) => /[\p{L}\p{N}]/u.test(w))
    .join(' ');
  const plain = said.replace(/^(?:please|ok|okay|so|hey|hi|ugh|omg|um|and|well|also|but) /, '');
  if (GREETS.test(plain) || GREETS.test(said)) return 'greeting';
  if (ASKS.test(plain)) return 'ask';
  if (FEELS.test(plain)) return 'feeling';
  return FOLLOWS.test(plain) ? 'follow' : null;
}

/** Common words of the languages people write in that are no English words. */
const FOREIGN = words(
  'ich|muss|morgen|der|das|und|zum|zur|nicht|ein|eine|einen|mit|für|auf|von|ist|heute|noch|bitte|uhr|nach|beim|meine|meinen|kaufen|anrufen|' +
    "je|dois|une|pour|avec|du|des|les|aujourd'hui|demain|faut|mon|ma|mes|chez|acheter|appeler|est|et|à|le|" +
    'tengo|que|mañana|para|con|hoy|los|las|el|una|llamar|comprar|hacer|mi|del|' +
    'devo|domani|oggi|il|gli|per|alle|comprare|chiamare|fare|' +
    'ik|moet|het|een|naar|vandaag|kopen|bellen|voor|mijn|' +
    'muszę|jutro|dzisiaj|się|kupić|zadzwonić|zrobić|dla|jest',
);
const PLAIN_ENGLISH = phrases(
  'the|a|to|and|at|on|for|with|my|i|of|in|is|by|call|buy|tomorrow|today|pay|email|do|get|finish|write|read|clean|go|need|have|dentist|doctor|meeting|gym|due|every|week|day|essay',
);

/** Whether a third of the words belong to a language that has no table here. */
export function isForeign(text: string, locale: string): boolean {
  const said = tokens(text.slice(0, 600))
    .filter((x) => x.kind === 'word')
    .map((x) => x.w);
  if (!said.length) return false;
  const latin = said.filter((w) => /^[\p{Script=Latin}\d]/u.test(w)).length;
  if (latin * 2 < said.length) return true;
  const known = said.filter((w) => FOREIGN.has(w)).length;
  if (known >= 2 && known * 3 >= said.length) return true;
  return (
    !/^en/i.test(locale) &&
    said.length > 1 &&
    known > 0 &&
    !said.some((_, i) => phraseAt(PLAIN_ENGLISH, said, i))
  );
}
