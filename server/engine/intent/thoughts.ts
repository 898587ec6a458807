// Whether what follows a comma, an "and" or a finished thought is a thought of its own.

import { type Facts, isDoing, says } from './facts.ts';
import { headIn, is, type Phrases, phraseAt, phraseIn, phrases } from './phrases.ts';
import {
  ALSO_NOUNS,
  ATTENDED,
  BIG,
  CHECKING,
  CHORES,
  EXAMS,
  FOOD,
  NOT_THERE,
  STUDYING,
} from './vocabulary.en.ts';

export interface Piece {
  from: number; // in the sentence
  to: number;
  start: number; // behind its joining words
  joint: string;
  strong: boolean;
  title: string[];
  one: boolean; // each thing it gathered is one word
  facts: Facts;
  back: boolean; // it points back at what stands before it
  change: boolean; // to something there already
  list: boolean; // it holds a colon, and things behind it
  remark: 'aside' | 'tells' | null;
  again?: string; // the name of the thing before it, said for another day
}

const GOING = phrases(
  'go|go to|pop|pop to|nip to|head to|drive to|walk to|come|run to|try|remember|log in|sit down|get up|wake up|wait',
);
/** A thing one can put on a list of things to do by its name alone. */
const isThing = (said: readonly string[]): boolean =>
  !(isDoing(said) && !phraseAt(CHORES, said, 0)) &&
  (!!headIn(ATTENDED, NOT_THERE, said) ||
    !!phraseIn(CHORES, said) ||
    BIG.some(([table]) => phraseIn(table, said)));
/** "pasta, chopped tomatoes, basil": so much food that the rest is bought with it. */
export const isShopping = (names: readonly string[][]): boolean =>
  names.every((said) => said.length < 4 && !isThing(said) && !isDoing(said)) &&
  names.filter((said) => phraseIn(FOOD, said)).length * 3 >= names.length;
/** "her phone" calls nobody. */
const named = (p: Piece): boolean => is(p.facts.said[0], 'the|an?|my|his|her');

/** "once the parcel is here": what comes first and is no work yet. */
export const hangs = ({ title }: Piece): boolean =>
  title.length > 1 && is(title[0]!, 'once|when|if|unless|after|as');

const starts = (table: Phrases, p: Piece): boolean => phraseAt(table, p.title, 0) > 0;
/** What a piece is, as the tables below say it, besides what it holds: `l.` the one before, `r.` the one behind. */
const TRAITS: Record<string, (p: Piece) => unknown> = {
  tells: (p) => p.remark === 'tells',
  when: (p) => says(p.facts),
  none: (p) => !p.title.length,
  short: (p) => p.title.length < 3,
  long: (p) => p.title.length > 4,
  does: (p) => !named(p) && isDoing(p.title),
  verb: (p) => TRAITS['does']!(p) && (p.title.length > 1 || !starts(ALSO_NOUNS, p)),
  thing: (p) => isThing(p.title),
  exam: (p) => phraseIn(EXAMS, p.title),
  studying: (p) => phraseAt(STUDYING, p.title, 0) === p.title.length,
  orders: (p) => /^(buy|order|grab) /.test(p.title.join(' ')),
  asks: (p) => starts(CHECKING, p) && isDoing(p.title) && !says(p.facts),
  goes: (p) => starts(GOING, p),
  theirs: (p) => /^((his|her|their) \w+ (is|are)|(\S+ ){1,4}(closes|shuts)) /.test(p.facts.said.join(' ')), // "her birthday is Friday"
  food: (p) => phraseIn(FOOD, p.title),
  bought: (p) => starts(FOOD, p) && /^($|for )/.test(p.title.slice(phraseAt(FOOD, p.title, 0)).join(' ')),
  hangs,
  led: (p) => is(p.facts.said[0], '{to}|without|into|via'), // "from the joint account"
  for: (p) => p.title.at(-2) === 'for',
  by: (p) => p.facts.due || p.facts.cutoff,
};
const JOINTS: Record<string, RegExp> = {
  comma: /,|^so$/,
  and: /^(\+|&|and)$/,
  next: /\b(then|also|oh|btw|so)\b/,
  divided: /[,\-/+]/,
};
/**
 * "l.verb !r.when comma/listing" needs all of these, "a/b" being either; `said`: how its name has to sound. The first
 * row that holds decides.
 */
const BEGINS = (
  [
    ['r.none/l.none', false],
    ['r.back', true],
    // A size, a place, a way there, a remark, one more thing to buy: nothing to do by itself.
    ['r.remark/r.theirs !r.tells', false],
    ['l.hangs comma', false],
    ['r.at', false, /^(the )?last\b( \w+){0,2}$/], // "every 6 hours, last one at 6"
    [
      '!r.change',
      false,
      /^(until|till|before|behind|under|outside|except|instead|only|whether|what|which|where|how|why|who|size)\b|^(no( \d{1,2})?|arrives?|starts?|takes|leaves|doors|ends)$/,
    ], // "at 7, no, 8"
    ['!r.by', false, /^(room|age|ward|gate|platform|floor|building|online|at|in|near)\b( \S+){0,3}$/],
    [
      'comma l.at !r.does',
      false,
      /^(\S+ ){0,2}(hall|cafe|church|park|centre|station|pub|studio|office|hotel|street|road)$/,
    ],
    ['!r.day', false, /^\d[\d.]*( (words?|pages?|slides?|people|km|miles?|sides?|kids))?( to go| left)?$/],
    ['!r.thing !r.change !r.strong', false, /^(\S{2,}est|\S{3,}ed)$/],
    // "finish the CV and send to Jo": what is sent was named before.
    [
      '!comma !l.when !r.strong',
      false,
      /^(send|hand|give|show|submit|share|post|return|deliver|forward|print|email)( (to|for|off|out|back)\b|$)/,
    ],
    ['l.exam r.studying !r.when', false],
    ['r.led !r.when', false],
    ['r.bought l.food', false],
    ['l.orders !r.change r.one/!r.does !r.thing !r.at', false], // "buy screws, glue and sand paper"

    ['r.change/r.strong', true],
    ['comma l.length !l.attended', true], // "revise 45 min, break"
    ['r.length l.length/r.does', true], // "outline 30 min, draft 3 hours"
    ['next', true],
    ['l.list l.when r.when', true],
    ['l.list', false],
    // "go to the shop and buy milk" is one errand, "show and tell" one thing.
    ['r.verb l.goes !comma', false],
    ['r.verb/r.due and l.one r.one', false],
    ['r.verb !l.one/l.when/l.thing/!l.does', true],
    ['l.for !r.when', false], // "invoices for March, Anna and the landlord"
    ['l.asks comma r.by/listing', true],
    ['l.when r.when/r.thing', true],
    ['l.does !l.one/l.thing r.thing divided', true], // "email Anna, dentist Friday"
    ['l.does l.by !l.exam', true], // "pay the trip by Friday, new tights for Mia"
    ['l.does r.at', true], // "order the part, plumber at 8"
    ['l.does comma r.short listing', true],
    ['l.does', false],
    ['l.long/r.long !listing', false],
    ['divided', true],
    ['l.thing r.thing', true],
  ] as [needs: string, begins: boolean, said?: RegExp][]
).map(([needs, yes, said]) => ({ yes, said, needs: needs.split(' ').map((need) => need.split('/')) }));

/** Whether a new clause begins with `r`, after all that `l` has gathered. `listing`: commas divided things before. */
export const begins = (l: Piece, r: Piece, listing: boolean): boolean => {
  const known = new Map<string, boolean>([['listing', listing]]);
  const holds = (trait: string): boolean => {
    const name = trait.replace('!', '');
    let so = known.get(name);
    if (so === undefined) {
      const [side, of] = name.split('.');
      const p = side === 'l' ? l : r;
      so = of
        ? !!(TRAITS[of] ? TRAITS[of](p) : (p[of as keyof Piece] ?? p.facts[of as keyof Facts]))
        : JOINTS[name]!.test(r.joint) || (name === 'divided' && listing);
      known.set(name, so);
    }
    return so === (name === trait);
  };
  const title = r.title.join(' ');
  return (
    BEGINS.find(
      ({ said, needs }) => (!said || said.test(title)) && needs.every((either) => either.some(holds)),
    )?.yes ?? false
  );
};
