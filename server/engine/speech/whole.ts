// A message about the person or the whole day ("only free from 3", "what can wait"), in any language: most
// senses are answered at once, and what becomes of work is read by the plain English words that mean the same.

import { dayText } from '../days.ts';
import { LIKELY, piecesOf, plainly, SURE, wordsHeard, wordsSpoken } from '../heard/heard.ts';
import {
  inPlainWords,
  partsOfWhole,
  type Sense,
  senseOf,
  turned,
  type Word,
  wordsOfWhole,
} from '../heard/whole.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import { tokens } from '../intent/tokens.ts';
import { namesIn } from '../message/known-names.ts';
import { isOffIf, isOrdered } from '../message/sure.ts';
import { opOfWhole, titleOf } from '../message/whole.ts';
import type { Context, Item, Known, Message, Op } from '../types.ts';

/** Nobody works there: "I start at nine tomorrow" moves no dentist. */
const NO_SHIFT =
  /\b(?:dentist|doctor|physio|therapist|optician|vet|hairdresser|appointment|interview|checkup|exam|dinner|lunch|party|birthday|wedding|flight|train|gym|workout)\b/i;

/** What its pieces have to be heard as, so that a day is given away or cleared: where both readers agree. */
const AGREED: { readonly [sense in Sense]?: RegExp } = {
  off: /away|less/,
  ill: /away|less|low/,
  nowork: /away|gone|less/,
  postpone: /put|less|notnow/,
  easier: /less|low|notnow/,
  few: /less|next/,
  room: /less|away/,
};

/** "Service friday morning, day off saturday": what else is said between two days tells them apart. */
const SEVERAL = /^(?:[,;.]|and|but)$/;
/** Each day by itself that stands beside another; those that follow each other are one time. */
function apart(words: readonly Word[]): (readonly Word[])[] {
  const on = words.filter(({ day }) => day);
  const between = words.slice(words.indexOf(on[0]!), words.indexOf(on.at(-1)!)).filter(({ day }) => !day);
  const isJoint = between.every(({ said }) => /^(?:,|and|&|on|the|i|am|i'm|off|sick|ill)$/.test(said));
  if (!isJoint && between.some(({ said }) => SEVERAL.test(said))) return [];
  if (on.length < 2 || !isJoint || on.some(({ day }) => day!.until)) return [words];
  const times: Word[] = [];
  for (const { said, day } of on) {
    const last = times.at(-1);
    if (last && (last.day!.until ?? last.day!.from) === day!.from - 1) {
      last.said = `${last.said.replace(/ to .*/, '')} to ${said}`;
      last.day = { ...last.day!, until: day!.from };
    } else times.push({ said, day });
  }
  return times.map((time) => [time]);
}

/** Whoever tells more than that speaks of several things. */
const MOST = 160;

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

/** It says that all of it is too much, and not only how somebody is. */
const OVERWHELMED =
  /(?<!\p{L})(?:overwhelm\p{L}*|burn(?:t|ed)?[ -]?out|too much|can['’]?t cope|überforder\p{L}*|zu viel|über den kopf|débordée?s?|submergée?s?|trop pour moi|agobiad[oa]|abrumad[oa]|demasiado|sopraffatt[oa]|tutto troppo|overweldigd|te veel|przytł[ao]cz\p{L}*|za dużo|nie ogarniam)(?!\p{L})/iu;
/** What the planner is asked, in plain English, for a sense that it answers; with the day that was said. */
function askOfWhole(sense: Sense, words: readonly Word[], said: string): string | undefined {
  const day = words.find(({ day }) => day && !day.until)?.said;
  if (sense === 'wait') return `What can wait ${day ?? 'this week'}?`;
  const isTooMuch = sense === 'tired' && OVERWHELMED.test(said);
  return isTooMuch ? `Cut back ${day ?? 'this week'}` : undefined;
}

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
  // "Krank von Montag bis Freitag" is one week, and no rhythm
  const english = inWords(said).replace(/\bon weekdays\b/, 'monday to friday');
  const line = new Line(tokens(english));
  const words = wordsOfWhole(line, moment);
  const spoken = wordsSpoken(tokens(said), known);
  const [heard, sure] = senseOf(partsOfWhole(words, spoken, language));
  const today = dayText(moment.today);
  const isNowhere = (op?: Op): boolean => !!op && 'date' in op && op.date === today;
  const likely = turned(heard, words, language);
  // "Gym closed today" is about the gym
  const names = language === 'en' ? namesIn(line.t, known) : [];
  // "I have to be at college at 8 on Monday": heard as surely as something new, it is that
  const heardAs = language === 'en' ? wordsHeard(line, names, known, moment) : spoken;
  const plain = tokens(said).map(({ w, raw }) => (language === 'en' ? w.toLowerCase() : plainly(raw)));
  const pieces = piecesOf(heardAs, plain, language);
  const [piece, more] = pieces;
  const has = (wish: string): boolean => pieces.some((one) => one.wish === wish);
  // Where either hears a low mood the kind answer wins, and where neither is sure how somebody is
  const isLow =
    (/^(?:glad|news|heard)$/.test(likely) && has('low')) ||
    (likely === 'glad' && sure <= SURE && !has('glad'));
  // "Cancel everything for today": put nowhere else, it is a day off
  const sense =
    likely === 'postpone' && isNowhere(opOfWhole(likely, words, moment)) ? 'off' : isLow ? 'tired' : likely;
  const isNamed =
    language === 'en'
      ? names.length > 0
      : !/shift|nowork/.test(sense) && spoken.some((word) => word.startsWith('<<'));
  if (sense === '-' || sure < (isNamed && sense !== 'news' ? SURE : LIKELY)) return undefined;
  const agreed = AGREED[sense];
  const action = /^(?:off|ill|nowork)$/.test(sense) ? 'dayOff' : 'lighten';
  const isSure =
    sure > SURE && (pieces.some(({ wish }) => agreed?.test(wish)) || pieces.every((one) => one.sure < SURE));
  const ordered = !!agreed && isOrdered({ action }, english);
  if (agreed && !isSure && !ordered) return undefined;
  // "Shift on Friday" is heard as little else, and gives no day away
  if (agreed && language === 'en' && !isOffIf({ action }, english)) return undefined;
  // News that its pieces hear more surely as something to do is that
  const isTold = /^(?:news|heard)$/.test(sense) && !!piece && !/talk|low|glad|other/.test(piece.wish);
  const isOther = !ordered && (piece?.wish === 'new' || isNamed || isTold);
  if (!more && piece && isOther && piece.sure > sure) return undefined;
  const op = opOfWhole(sense, words, moment);
  // "Everything that isn't due this week can go to next week"
  if (op?.action === 'lighten' && op.date && /\b(not|\w+n'?t) due\b/i.test(english)) {
    const { date } = op;
    op.keys = known.filter(({ due }) => due && due < date).map(({ key }) => key);
  }
  const ask = askOfWhole(sense, words, said);
  if (op || ask) {
    const title = op && titleOf(op);
    const item = { copies: 1, evidence: { text: said }, intent: { title: title ? own(title) : said } };
    return {
      v: 1,
      text: said,
      items: [
        ...(op ? [{ ...item, ref: 'h0', op }] : []),
        ...(ask ? [{ ...item, ref: 'h1', evidence: { text: ask }, planner: 'advice' as const }] : []),
      ],
      issues: [],
      coverage: { needsModel: false, reasons: [] },
    };
  }
  // "Ill on Thursday and Friday", "off Monday and Wednesday"
  const [meant, ...others] = (action === 'dayOff' ? apart(words) : [words]).flatMap(
    (each) => inPlainWords(sense, each) ?? [],
  );
  if (!meant) return undefined;
  const things = known.map((one) => ({ ...one, name: inWords(one.name) }));
  const as = (english: string): Message =>
    saidAs(said, read(english, { ...context, locale: 'en', known: things }));
  const message = as(meant);
  // Without a shift on that day it is a free one all the same
  const isElsewhen = (op?: Op): boolean =>
    op?.action === 'miss' &&
    words.some(({ day }) => day) &&
    things.every(({ key, day }) => !op.keys.includes(key) || (!!op.day && !!day && op.day < day));
  const isFree =
    sense === 'nowork' && message.items.every(({ op }) => op?.action === 'tell' || isElsewhen(op));
  if (isFree || others.length) {
    const all = [meant, ...others].map((one) =>
      as(isFree ? one.replace("don't have to work", 'am off') : one),
    );
    const items = all.flatMap(({ items }, i) => items.map((item) => ({ ...item, ref: `d${i}${item.ref}` })));
    return { ...all[0]!, items };
  }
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
    return message.items[0]?.op?.action === 'put' && sense === 'shifttill' && words.some(({ day }) => day)
      ? { ...message, items: [{ ...message.items[0], op: { action: 'tell', about: 'left', keys: [] } }] }
      : undefined;
  // Where there is none that day, whoever works from ten can begin then
  const hours = opOfWhole(sense === 'shiftfrom' ? 'start' : 'until', words, moment);
  return hours && sense !== 'shift'
    ? { ...message, items: [{ ...message.items[0]!, op: hours }] }
    : undefined;
}
