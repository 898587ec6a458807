// Only what can be done becomes work: something to do, or the name of a thing. What tells, asks or denies is none.

import { isDoing } from '../intent/facts.ts';
import { HOW_IT_IS } from '../intent/title.ts';

const WHO =
  "(?:(?:i|we|you|u|he|she|they|it|there|everything|nobody|whatevers?|some(?:one|body)(?! to ))(?:'\\w+)?|im|ive|its|hes|shes|theyre|theres)";
const NOT = "(?:\\w+n't|(?:do|does|did|is|are|was|were|has|have|ca|wo|could|would)nt|cannot)";
const PAST = `${NOT}|was|were|had|did|said|told|called|rang|came|gave|forgot|finished|moved|changed|cancelled`;
const ASIDE = '(?:to|that|which|who|what|where|when|how|if|whether|and|or)';
/** Somebody or something, and a verb of what they do or are: "kita is closed", "the doctor said". */
const TELLS = new RegExp(
  `^(?:(?:and|but|so|since|because|as|while|yesterday|maybe|now|then|also|\\S+day) )*(?:(?:i|we) (?!.*\\b(?:need|have|must)\\b)|${WHO} (?!needs? (?!to )|has |have )|(?:(?!${ASIDE} )\\S+ ){1,4}?(?:${HOW_IT_IS}|${PAST}|does|can|could|will|would|should\\w*|might|go|comes|takes|gives|knows|means)(?: (?!to )|$)|\\S+s (?:sick|ill|off|out|away|late|dead|tired)$)`,
);
const TOLD = new RegExp(` (?:${PAST}|now|this week)(?: |$)`);
/** "Can i still", "dont need to", "not in": asked or denied. */
const ASKS = new RegExp(
  `^(?:(?:what|where|when|why|who|which|how)s? (?!to )|(?:can|could|does|did|will|would|should|shall|am|is|are|was|were|has) |(?:do|have) ${WHO} |(?:${NOT}|not|never|nothing)(?: |$))`,
);
/** "Spoke to Jonas", "swapped with Lena", "doing the slides", "giving up on": what is over or goes on. */
const GOES =
  /^(?:(?:just|already|finally|still) )*(?:(?:spoke|took|went|got|did|made|came|ran|wrote|sent|gave|had|forgot|lost|found|left|said|told|met|saw|\w{2,}[^e\W]ed) (?:the|an?|my|his|her|our|to|with|from|off|out|up|it|him|them|on|in|at|for|back)|(?:doing|giving|getting|having|being|taking|thinking|trying|feeling|running late|(?:making|split|pause|merge) (?:the|my))(?: |$))/;
/** "One", "two of them", "now half 5", "October", "in Hamburg": there is no thing in it. */
const NOTHING =
  /^(?:in|since|until|because|from) |^(?:(?:it|them|this|that|the|an?|one|two|three|of|all|no|only|just|now|half|again|try|other|any\w*|maybe|in|out|at|on|and|or|early|late|is|free|tomorrow|[\d:.-]+|\w+days?(?<!birthdays?|holidays?)|(?:jan|feb|sep|oct|nov|dec)\w*|march|april|june|july|august)(?: |$))+$/;

/** Whether a title read from what was said names work. `attended`: it is an appointment, and has its day. */
export function isDoable(title: string, attended: boolean): boolean {
  const said = title
    .toLowerCase()
    .replaceAll('’', "'")
    .replace(/[,;:.!?()]+(?= |$)/g, '');
  if (ASKS.test(said) || GOES.test(said) || NOTHING.test(said)) return false;
  return isDoing(said.split(' ')) || !(attended ? TOLD : TELLS).test(said);
}
