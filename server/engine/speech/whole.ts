// A message about the person or the whole day ("only free from 3", "what can wait"), in any language: most
// senses are answered at once, and what becomes of work is read by the plain English words that mean the same.

import { dayText } from '../days.ts';
import { piecesOf, plainly, wordsHeard, wordsSpoken } from '../heard/heard.ts';
import { inPlainWords, partsOfWhole, SURE, senseOf, turned, wordsOfWhole } from '../heard/whole.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import { tokens } from '../intent/tokens.ts';
import { indexOf, namesIn } from '../message/known-names.ts';
import { opOfWhole, titleOf } from '../message/whole.ts';
import type { Context, Item, Known, Message, Op } from '../types.ts';

/** Nobody works there: "I start at nine tomorrow" moves no dentist. */
const NO_SHIFT =
  /\b(?:dentist|doctor|physio|therapist|optician|vet|hairdresser|appointment|interview|checkup|exam|dinner|lunch|party|birthday|wedding|flight|train|gym|workout)\b/i;

/** Whoever tells more than that speaks of several things. */
const MOST = 160;
/** So sure it has to be where something known is named. */
const SURELY = 0.95;

/** What was read by other words, in those that were said. */
export const saidAs = (said: string, message: Message): Message => ({
  ...message,
  text: said,
  items: message.items.map((item) => ({
    ...item,
    evidence: { text: said },
    intent: { ...item.intent!, title: said },
  })),
});

export interface Asker {
  language: string;
  moment: Moment;
  context: Context;
  known: readonly Known[];
  /** The same in English. */
  inWords(said: string): string;
  read(english: string, context: Context): Message;
  /** A word that the engine writes itself, in the language of whoever asks. */
  own(english: string): string;
}

/** Nothing for whatever is about a single thing, or about several. */
export function readWhole(
  said: string,
  { language, moment, context, known, inWords, read, own }: Asker,
): Message | undefined {
  if (said.length > MOST) return undefined;
  const english = inWords(said);
  const line = new Line(tokens(english));
  const words = wordsOfWhole(line, moment);
  const spoken = wordsSpoken(tokens(said), known);
  const [heard, sure] = senseOf(partsOfWhole(words, spoken, language));
  const today = dayText(moment.today);
  const isNowhere = (op?: Op): boolean => !!op && 'date' in op && op.date === today;
  const likely = turned(heard, words, language);
  // "Cancel everything for today": put nowhere else, it is a day off
  const sense = likely === 'postpone' && isNowhere(opOfWhole(likely, words, moment)) ? 'off' : likely;
  // "Gym closed today" is about the gym
  const names = language === 'en' ? namesIn(line.t, known, indexOf(known)) : [];
  const isNamed =
    language === 'en'
      ? names.length > 0
      : !/shift|nowork/.test(sense) && spoken.some((word) => word.startsWith('<<'));
  if (sense === '-' || sure < (isNamed && sense !== 'news' ? SURELY : SURE)) return undefined;
  // "I have to be at college at 8 on Monday": heard as surely as something new, it is that
  const heardAs = language === 'en' ? wordsHeard(line, names, known, moment) : spoken;
  const plain = tokens(said).map(({ w, raw }) => (language === 'en' ? w.toLowerCase() : plainly(raw)));
  const [piece, more] = piecesOf(heardAs, plain, language);
  if (!more && piece && (piece.wish === 'new' || isNamed) && piece.sure > sure) return undefined;
  const op = opOfWhole(sense, words, moment);
  if (op) {
    const title = titleOf(op);
    return {
      v: 1,
      text: said,
      items: [
        { ref: 'h0', copies: 1, evidence: { text: said }, intent: { title: title ? own(title) : said }, op },
      ],
      issues: [],
      coverage: { needsModel: false, reasons: [] },
    };
  }
  const meant = inPlainWords(sense, words);
  if (!meant) return undefined;
  const things = known.map((one) => ({ ...one, name: inWords(one.name) }));
  const as = (english: string): Message =>
    saidAs(said, read(english, { ...context, locale: 'en', known: things }));
  const message = as(meant);
  // Without a shift there it is a free day all the same
  if (sense === 'nowork')
    return message.items.every(({ op }) => op?.action === 'tell')
      ? as(meant.replace("don't have to work", 'am off'))
      : message;
  if (!sense.startsWith('shift')) return message;
  const isThere = ({ op }: Item): boolean =>
    op?.action === 'put' &&
    things.some(
      ({ key, name, sort, day }) =>
        op.keys.includes(key) && !NO_SHIFT.test(name) && (!op.date || sort === 'week' || day === op.date),
    );
  if (message.items.every(isThere)) return message;
  // "Shift until 8 today", where it is on Saturday: that one is not moved
  if (/\bshift\b/.test(english))
    return message.items[0]?.op?.action === 'put' && sense === 'shifttill'
      ? { ...message, items: [{ ...message.items[0], op: { action: 'tell', about: 'left', keys: [] } }] }
      : undefined;
  // Where there is none that day, whoever works from ten can begin then
  const hours = opOfWhole(sense === 'shiftfrom' ? 'start' : 'until', words, moment);
  return hours && sense !== 'shift'
    ? { ...message, items: [{ ...message.items[0]!, op: hours }] }
    : undefined;
}
