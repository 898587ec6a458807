// "I'm not ill tomorrow", "finalement je ne pars pas en vacances": nobody is off then, and no day is cleared.
import { tell } from '../message/asked.ts';
import type { Message } from '../types.ts';
import { kindsIn } from './shifts.ts';

/** What begins another thought: "ik kan niet komen ik ben ziek". */
const ANEW =
  "(?:i|i['’]m|am|because|ich|bin|weil|wegen|ik|ben|want|omdat|je|suis|car|parce|estoy|porque|sono|perché|jestem|bo|(?:work|com[ei]|feel|arbeit|komm|werk|travail|vien|trabaj|lavor|veng|prac|przy)\\p{L}*)";
const FREE =
  '(?:ill|sick|off|away|holidays?|vacation|krank|urlaub|frei|ziek|vakantie|verlof|vrij|malade|vacances|congés?|enferm[oa]|mal[oa]|vacaciones|baja|libro|malat[oa]|vacanza|ferie|chor[aey]|urlop\\p{L}*|wakacj\\p{L}*|wolne(?:go)?)';
const DENIED = new RegExp(
  `(?<!\\p{L})(?:not|\\p{L}+n['’]t|niet|geen|nicht|kein\\p{L}*|pas|plus|no(?= (?:estoy|me|voy|vamos|tengo|libro) )|non|nie)(?: (?:estoy|sono|jestem))?(?: (?!${ANEW} )[\\p{L}'’]+){0,3} ${FREE}(?!\\p{L})`,
  'iu',
);

/** "Freitag keine Nachtschicht" is nothing new, and says of no other work that it is off. */
const NO_SHIFT =
  /(?<!\p{L})(?:no|kein\p{L}*|geen|pas de|sin|niente|nessun\p{L}*|bez|nie mam) (?:\p{L}+ ){0,2}?\p{L}*(?:shift|schicht|dienst|turno|service|zmian\p{L}*|nock\p{L}*)(?!\p{L})/iu;

/** A day off that was denied stays with the person, and so does the shift that it would have called off. */
export function withoutDenied(message: Message): Message {
  const told = new Set<string>();
  const items = message.items.flatMap((item) => {
    const { op, intent, evidence } = item;
    const { text } = evidence;
    const isOff = op ? /^(?:dayOff|miss)$/.test(op.action) : !!intent && 'protect' in intent;
    const isNoShift = op
      ? op.action === 'dayOff' && (!!kindsIn(text)[0] || /\bnock/i.test(text))
      : !!intent?.title;
    if (!(isOff && DENIED.test(text)) && !(isNoShift && NO_SHIFT.test(text))) return [item];
    if (told.has(text)) return [];
    told.add(text);
    return [{ ...item, intent: { title: text }, op: tell('left') }];
  });
  return { ...message, items };
}
