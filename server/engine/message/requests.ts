// Sentences that ask for advice or only say how it is going, and words of other languages.

import { opening, phraseAt, phrases, words } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';

const PERIOD = 'weeks?|terms?|semester|month|revision|studies|exams?|exam period|life|year|weekend';
const ASKS = opening(
  // help with a plan
  '(?:make|give) (?:me )?a plan|plan tomorrow (?:for me|please)|help me (?:start|begin|get|with|do|plan|organi[sz]e|sort|figure|prioriti[sz]e|decide|with my)\\b|help me$',
  `(?:plan|organi[sz]e|sort out|structure|lay out|map out) (?:out )?(?:(?:my|the|this|next|coming|whole|entire) )+(?:${PERIOD})\\b`,
  'plan (?:out )?(?:for )?tomorrow$|cut (?:my|this|the) (?:week|day|plan|load)|rebuild |everything back\\b',
  'make (?:my|the|this|today|it) (?:day |week )?(?:lighter|easier|smaller)',
  '(?:move|push|shift|put|postpone) (?:everything|all|some (?:stuff|things|tasks)|stuff|things|the rest)\\b',
  'give me (?:something|a plan|an overview|advice|tips)|something easy|show me|tell me (?:what|how|which|when)',
  // an hour to fill
  '(?:i )?(?:only )?(?:have|got|have got) (?:only |about |just )?(?:an?|\\d+|half an?|one|two|three) ' +
    '(?:hours?|mins?|minutes?)(?! of\\b| meeting| call| drive| lecture| class)',
  // questions
  "what(?:'s| is|s) (?:next|on|due|left|my|the|a|happening)|what(?:'s|s)? (?:should|shall|now|next|time|did|am i|have i)",
  'what (?:do|can|was|were) (?:i|we)\\b|how (?:do i|can i|should|am i|many|much|long|is|are)\\b',
  "when(?:'s|s| is| are| do| does| will| should)\\b|where (?:is|are|do|should|did)\\b|which (?:one|task|of)|who |why ",
  "(?:do|am|did|have|should|will) i |can i (?!move|push|cancel|skip|change|reschedule|postpone|drop)|(?:is|are) \\S+ (?:coming|going|free|open|ready|still) |is there|are there|is my|is it|is the|i (?:don't know|dont know|do not know|have no idea) (?:where|what|how)",
);

const SO =
  "(?:(?:i|i'm|im|am|feel|feeling|so|too|really|very|just|completely|totally|super|kinda|honestly|everything|it's|its|it|is|today|this) )*";
const FEELS = new RegExp(
  `^${SO}(?:${[
    'burnt out|burned out|burnt|overwhelmed|overwhelming|stressed(?: out)?|stuck|exhausted|tired|knackered|frazzled',
    'anxious|panicking|paralysed|paralyzed|drowning|lost|all over the place|falling apart|a mess|ill|sick|unwell|poorly',
    'hungover|not well|in pain|wiped|drained|shattered|too much|behind (?:on|with) everything',
    "(?:there's |there is |have |i've got |got )?(?:too much|so much|much|lots|loads|a lot|a million things|a ton|tons)" +
      '(?: of (?:stuff|things|work))?(?: to do| going on)?',
    "(?:don't|dont|do not) (?:want to|wanna|feel like) (?:do|doing|start|starting|write|writing|study|studying|work|working|get up)(?: .{1,40})?",
    '(?:hate|love) .{1,40}|what a (?:day|week|mess)|(?:my )?(?:brain|head) (?:is|hurts|feels) \\w+|(?:tomorrow|things|next week) (?:will|is going to|is gonna) be \\w+',
    '(?:have |got )?(?:no|zero) (?:energy|motivation|spoons|focus|time)',
    "(?:can't|cant|cannot) (?:do anything|face (?:it|this|today|anything)|cope|focus|think|sleep|do this|start|concentrate|get started|keep up)",
  ].join(
    '|',
  )})(?: (?:today|right now|rn|lately|at the moment|atm|this week|again|by it all|tbh|help|(?:with|by|on) everything))*(?: (?:and|everything|its|it's|before|for|to) .{0,70})?$`,
);
const GREETS = new RegExp(
  '^(?:thanks|thank you|thx|ty|cheers|hello|hi|hey|hey there|(?:good )?(?:morning|evening|afternoon)|yo|ok|okay|cool|great|nice|lol|' +
    'yes|no|not (?:today|now)|never ?mind|nvm|bye|help)(?: (?:so much|a lot|tolvek|there|again|very much|you))*$',
);
/** Sentences that go on about a request: "Ask me what I need to know first." */
const FOLLOWS = opening(
  "(?:and )?(?:ask me|tell me|say |show me|give me|let me know|rebuild|cut |help|keep it|make it|be |don't ask|use |start with)",
  'take into|include |leave out|what |how |which |i need (?:help|a plan)|please help|consider|remember that|assume',
);

export type Asked = 'ask' | 'feeling' | 'greeting' | 'follow';

/** What kind of talk a sentence is, null for everything that may be work. */
export function askedIn(sentence: string): Asked | null {
  const said = tokens(sentence.slice(0, 400))
    .map((x) => x.w)
    .filter((w) => /[\p{L}\p{N}]/u.test(w))
    .join(' ');
  const plain = said.replace(
    /^(?:(?:please|ok|okay|so|hey|hi|ugh|omg|um|and|well|also|but|can you|could you|(?:i'm |im )?running late) )+/,
    '',
  );
  if (/^(?:hi|hello|hey|dear) \S+(?: \S+)?$/.test(said) && !/\d/.test(said)) return 'greeting';
  if (GREETS.test(plain) || GREETS.test(said)) return 'greeting';
  if (ASKS.test(plain)) return 'ask';
  // "brain is mush but I need to ..." goes on to say what there is to do.
  if (FEELS.test(plain) && !/ (?:(?:need|have|got) to|must|gotta|should) /.test(plain)) return 'feeling';
  return FOLLOWS.test(plain) ? 'follow' : null;
}

/** Common words of the languages people write in that are no English words. */
const FOREIGN = words(
  'ich|muss|morgen|der|das|und|zum|zur|nicht|ein|eine|einen|mit|für|auf|von|ist|heute|noch|bitte|uhr|' +
    "nach|beim|meine|meinen|kaufen|anrufen|je|dois|une|pour|avec|du|des|les|aujourd'hui|demain|faut|" +
    'mon|ma|mes|chez|acheter|appeler|est|et|à|le|tengo|que|mañana|para|con|hoy|los|las|el|una|llamar|' +
    'comprar|hacer|mi|del|devo|domani|oggi|il|gli|per|alle|comprare|chiamare|fare|ik|moet|het|een|naar|' +
    'vandaag|kopen|bellen|voor|mijn|muszę|jutro|dzisiaj|się|kupić|zadzwonić|zrobić|dla|jest',
);
const PLAIN_ENGLISH = phrases(
  'the|a|to|and|at|on|for|with|my|i|of|in|is|by|call|buy|tomorrow|today|pay|email|do|get|finish|' +
    'write|read|clean|go|need|have|dentist|doctor|meeting|gym|due|every|week|day|essay',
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
