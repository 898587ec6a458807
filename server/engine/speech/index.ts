// What is said in another language goes through its table on the way in and on the way out.

import { dayNumber, dayText, weekday } from '../days.ts';
import { type Piece, piecesOf, plainly, wordsSpoken } from '../heard/heard.ts';
import { isDoing } from '../intent/facts.ts';
import { momentOf } from '../intent/interpret.ts';
import { singular } from '../intent/phrases.ts';
import { fits, MOST_LETTERS } from '../intent/title.ts';
import { tokens, wordsOf } from '../intent/tokens.ts';
import { DAYS, PAST } from '../intent/words.en.ts';
import { corrected } from '../message/corrected.ts';
import { isTalk, toldOf, withoutEcho } from '../message/talk.ts';
import { OF_ALL } from '../message/told.ts';
import { GENERAL, whichOf } from '../message/which.ts';
import type { Context, Intent, Item, Known, Message } from '../types.ts';
import { type Loose, list, min, record, text } from '../values.ts';
import { setAside } from './aside.ts';
import { withBeside } from './beside.ts';
import { DE } from './de.ts';
import { withoutDenied } from './denied.ts';
import { offEachDay } from './each-day.ts';
import { entryAt } from './entries.ts';
import { ES } from './es.ts';
import { FR } from './fr.ts';
import { IT } from './it.ts';
import { asItWas } from './kept.ts';
import { NL } from './nl.ts';
import { PL } from './pl.ts';
import { presents } from './presents.ts';
import { renamed, unquoted } from './renamed.ts';
import { inOrder, isNewShift, plainlyOff, rotaIn, untilBack, withoutOthers } from './shifts.ts';
import { hear, type Speech } from './speech.ts';
import { withoutSupposed } from './supposed.ts';
import { tableOf } from './table.ts';
import { readWhole, saidAs } from './whole.ts';
import { inItsNames, saidPlainly } from './wordings.ts';

/** By the first two letters of a locale. */
const SPEECHES: Record<string, Speech> = { de: DE, es: ES, fr: FR, it: IT, nl: NL, pl: PL };

const speechOf = (locale: unknown): Speech | undefined =>
  SPEECHES[text(locale, 20).slice(0, 2).toLowerCase()];
/** Words that the engine writes itself, in the language of a locale that has a table. */
export const ownWords = (locale: string): ((english: string) => string) => {
  const { say = {} } = speechOf(locale) ?? {};
  return (english) => say[english] ?? english;
};

/** Parts of an answer that hold a stretch of what was said, and those that hold a name made from it. */
const STRETCHES = new Set(['text', 'clean', 'source', 'note', 'condition', 'under']);
const NAMES = new Set(['title', 'label', 'target', 'word', 'list', 'checklist', 'items', 'name']);

/** What was cut off by its length alone, and is no remark. */
const GOES_ON = /^ (?!(?:but|because|so|since|which|-) )/;

/** "Je travaille au café" is work at the café. */
const AT_WORK: Record<string, string> = { arbeite: 'Arbeit', travaille: 'Travail', pracuję: 'Praca' };
/** "I libri li riporto domani" is to take them back. */
const article = (pronoun: string, noun: string): string => {
  const isOdd = /^(?:z|s[^aeiou]|gn|ps)/i.test(noun);
  const isVowel = /^[aeiouh]/i.test(noun);
  if (pronoun === 'li') return isOdd || isVowel ? 'gli ' : 'i ';
  if (pronoun === 'le') return 'le ';
  return isVowel ? "l'" : pronoun === 'la' ? 'la ' : isOdd ? 'lo ' : 'il ';
};
const verbFirst = (name: string): string =>
  name
    .replace(
      /^((?!\p{L}+re )\p{L}+(?: (?!(?:ed?|o|ma|non|che|poi) )\p{L}+)?) (l[oaie]) (\p{L}{2,}o)$/u,
      (_, noun: string, pronoun: string, verb: string) =>
        `${verb[0]!.toUpperCase()}${verb.slice(1)} ${article(pronoun, noun)}${noun[0]!.toLowerCase()}${noun.slice(1)}`,
    )
    .replace(/ (?:è|sono) (da \p{L}+re)$/u, ' $1');
const asNoun = (name: string): string =>
  name.replace(
    /^(?:ich |je |ja )?(\S+)(?: ich(?= |$))?/i,
    (said, word) => AT_WORK[word.toLowerCase()] ?? said,
  );

/** "Przypomnij mi o paszporcie": the name has the ending that stands behind "o". */
const ABOUT = /(?<!\p{L})(?:przypom\S+|pamięta\S+)(?: mi)? o (\p{L}{3,})/iu;

type Run = (...args: never[]) => unknown;

/** The same function for every language that has a table. `at`: which argument is what was said. */
export function inAnyLanguage<F extends Run>(run: F, at = 0): F {
  return ((...args: unknown[]) => {
    const context = record(args[at + 1]);
    const speech = speechOf(context?.locale);
    const said = text(args[at], 4000);
    const { wish, sure = 0 } = (context as Partial<Context> | null)?.heard ?? {};
    const heard = speech && said ? hear(said, speech, false, wish === 'new' && sure > GUESS) : null;
    if (!speech || !heard) return run(...(args as never[]));
    const known = list(context?.known).map((one) => {
      const { name, items, ...rest } = one as { name: string; items?: string[] };
      const meant = (words: string): string => hear(words, speech, true)?.text ?? words;
      return { ...rest, name: meant(name), ...(items && { items: items.map(meant) }) };
    });
    const inEnglish = args.slice();
    inEnglish[at] = heard.text;
    inEnglish[at + 1] = { ...context, ...(context?.known !== undefined && { known }) };
    const about = speech === PL && ABOUT.exec(said)?.[1];
    const named = (name: string): string =>
      about && name.toLowerCase().startsWith(about.toLowerCase())
        ? `Pamiętać o ${about}${name.slice(about.length)}`
        : speech === IT
          ? verbFirst(name)
          : asNoun(name);
    let since = -1; // where the thing begins that is given back
    const given = (value: unknown, key: string): unknown => {
      if (typeof value === 'string')
        return STRETCHES.has(key)
          ? heard.back(value, true, since)
          : NAMES.has(key)
            ? named(heard.back(value, false, since))
            : value;
      if (Array.isArray(value)) return value.map((each) => given(each, key));
      if (!value || typeof value !== 'object') return value;
      const { evidence, clean } = value as Loose;
      const stretch = record(evidence)?.text ?? clean;
      if (typeof stretch === 'string') {
        const next = heard.text.indexOf(stretch, since + 1);
        since = next < 0 ? heard.text.indexOf(stretch) : next;
      }
      const out = Object.fromEntries(
        Object.entries(value as Loose).map(([name, each]) => [name, given(each, name)]),
      );
      // A name that was too long in plain English may fit as it was said.
      const { title, note } = value as Loose;
      if (
        typeof title === 'string' &&
        typeof note === 'string' &&
        !fits(note) &&
        note.startsWith(title) &&
        GOES_ON.test(note.slice(title.length))
      ) {
        const whole = heard.back(note, false, since);
        if (whole.length <= MOST_LETTERS) return { ...out, title: whole, note: undefined };
      }
      return out;
    };
    const answer = given(run(...(inEnglish as never[])), '');
    // The message itself is what was said, to the letter.
    const whole = record(answer);
    return whole && Array.isArray(whole.items) && 'text' in whole ? { ...whole, text: said } : answer;
  }) as unknown as F;
}

const AND = /^(?:und|dann|danach|y|ni|et|e|ed|en|én|i|oraz|ani|auch|también|aussi|anche|pure|ook|też)$/i;
const DONE =
  /^(?:fertig|erledigt|gemacht|sauber|hech[oa]s?|tendid[oa]|limpi[oa]|puest[oa]|(?:pag|envi|mand|acab|termin|entreg|llam|compr|lav|freg|orden)ad[oa]s?|faite?s?|finie?|nickel|étendue|fatt[oa]|pulit[oa]|stes[oi]|finit[oa]|(?:pag|chiam|mand|invi|lav|consegn|compr)at[oa]|gedaan|klaar|zrobion[ea]|gotow[ea]|posprzątan[ea])$/i;
const NAMELESS =
  /^(?:|do|make|put|get|the|an?|my|our|your|their|to|on|at|with|for|of|in|and|or|about|before|after|is|are|it|i|me|we|not|no|so|but|out|by|from|this|that|now|all|because|please|have|if|too)$/;
/** A single word as it tells which thing is meant, or its English; nothing for one that names none. "L'idraulico" is he. */
function wordIn(word: string, speech: Speech, inEnglish: boolean): string {
  // "Küche fertig und Wäsche auch": two things, with nothing but this between them
  if (AND.test(word)) return 'and';
  if (DONE.test(word)) return 'done';
  if (/^(?:uur|uhr|u|h|godzin\p{L}*)$/iu.test(word)) return 'hour';
  const table = tableOf(speech);
  const said = table.fold(word).replace(/^\p{L}{1,4}'(?=\p{L})/u, '');
  const [entry, taken] = entryAt(table, [said], 0) ?? [];
  if (!entry || taken !== 1) return said;
  // "De was en de huur": no word between two things keeps them apart
  if (/^(?:the|a|my)$/.test(entry.means)) return entry.means;
  const [means, ...more] = entry.means.split(' ').filter((one) => !NAMELESS.test(one));
  // "Offerte voor donderdag, 3 uur": a day or an hour names a thing as little as in English
  if (means && !more.length && entry.part === 'when' && GENERAL.test(singular(means))) return means;
  // The Dutch "belasting" is no English verb: an accent keeps it from being one
  const own = said.replace(/(?:ing|ed)$/, '$&\u0301');
  return means && (more.length || !inEnglish) ? own : (means ?? '');
}

const isVerb = (word: string, speech: Speech): boolean => {
  const table = tableOf(speech);
  const [entry, taken] = entryAt(table, [table.fold(word)], 0) ?? [];
  // "Nauka" is one as well, and tells the learning from its exam
  return taken === 1 && entry?.part === 'verbs' && !!speech.verb?.test(` ${word}`);
};

/** Less than this says nothing of what a piece wants. */
const VAGUE = 0.3;
/** "Nocka dziś 22-6": from when to when. What is moved is given one hour, and who is away says so. */
const SPAN = /\d (?:to|until) \d/;

/** "Miete ✓" */
const TICKED = /^\s*\p{L}.*[✓✔☑✅]/u;
const JOINT = / (?:und|y|e|et|en|én|i|oraz) (?!(?:fertig|listo|basta|hop)\b)/i;
/** The Dutch laundry is no "was", and their work no "werkstuk". */
const DUTCH = /^(?:was(?:je)?|werk(?:en)?|dienst)$/i;
/** "Annule pas le dentiste", "lösch die Wäsche bitte nicht". */
const LEAVE =
  /(?<!\p{L})(?:(?:annul|supprim|enl[eè]v|boug|d[ée]plac|touch)\p{L}* (?:surtout )?pas|(?:sag|lösch|streich|verschieb|verleg)e? (?:\p{L}+ ){1,4}nicht|failli \p{L}+|no (?:canceles|borres|muevas|quites|toques)|non (?:cancellar|toglier|spostar|annullar|eliminar|toccar)\p{L}*|nie (?:odwołuj|usuwaj|przesuwaj|kasuj|ruszaj))(?!\p{L})/iu;
/** "J'ai oublié le pique-nique": nothing of it goes, is done or comes anew. Another day says more than that. */
const FORGOT =
  /^(?!.*(?<!\p{L})(?:nicht?|niet|kann|kan|\?))(?=.*(?<!\p{L})(?:oublié|zappé|vergessen|verpeilt|verschwitzt|vergeten|(?:me|nos) (?:h?a |he |hemos )?olvid|he olvidado|había olvidado|olvidé|dimenticat|scordat|zapomnia[łl]|zapomnieli))/iu;
/** "Es fehlt noch die Hälfte vom Aufsatz": that is no half done. */
const HALF = '(?:hälfte|moitié|mitad|metà|helft|połow)';
const LACKS = '(?<!\\p{L})(?:fehl|manqu|falt|manca|ontbre|brak)';
const HALF_MISSING = new RegExp(`${LACKS}[^,.]*${HALF}|${HALF}[^,.]*${LACKS}`, 'iu');
/** "After" and "before", between two things. */
const AFTER: Record<string, RegExp> = {
  de: /^(?:nach|vor)$/,
  es: /^(?:despues|antes|tras)$/,
  fr: /^(?:apres|avant)$/,
  it: /^(?:dopo|prima)$/,
  nl: /^(?:na|voor)$/,
  pl: /^(?:po|przed)$/,
};

/** "Reszta jutro", "przełóż to na piątek": it only points at what was spoken of. */
const POINTS =
  /^(?:(?:move|put|do|it|that|this|the rest|is|to|on|for|by|until|can|wait|takes?|today|tonight|tomorrow|\w{3,}day|next week|(?:\d+ )?(?:hours?|minutes?))(?:\W+|$))+$/i;

/** "What do I have on Thursday?", asked on a Thursday before its evening, is about today. */
function askedToday(message: Message, english: string, context: unknown): Message {
  const { today = '', nowHhmm = '' } = (record(context) ?? {}) as Partial<Context>;
  const day = dayNumber(today);
  const isNamed = english.split(/\W+/).some((word) => DAYS.get(word.toLowerCase()) === weekday(day ?? 0));
  if (
    !day ||
    !isNamed ||
    nowHhmm >= '18:00' ||
    /\d|\b(?:next \w+day|coming|following|weeks?)\b/i.test(english)
  )
    return message;
  const items = message.items.map((item) =>
    item.op?.action === 'tell' && item.op.day === dayText(day + 7)
      ? { ...item, op: { ...item.op, day: dayText(day) } }
      : item,
  );
  return { ...message, items };
}

const NAMELESS_DUE = /^\W*(?:(?:and|is|it|it'?s) )*due\b/i;
/** "Zahnarzt abgesagt, neuer Termin am 28.": that is the dentist's as well. */
function newTime(message: Message, known: readonly Known[]): Message {
  let last: Known | undefined;
  const items = message.items.map((item) => {
    const { op, intent } = item;
    if (op && 'keys' in op) last = known.find(({ key }) => key === op.keys[0]) ?? last;
    // "The essay is 10 hours, due Monday": what has no name but its day is the essay's
    const { deadline } = { ...intent } as Partial<Intent>;
    if (!op && last?.sort === 'task' && deadline && NAMELESS_DUE.test(intent!.title))
      return { ...item, op: { action: 'dueOn' as const, keys: [last.key], deadline } };
    return !op &&
      last &&
      intent &&
      /^(?:neuer termin|nueva cita|nouveau (?:rdv|rendez-vous)|nuovo appuntamento|nieuwe afspraak|now[ay] (?:wizyta|termin))$/i.test(
        intent.title,
      )
      ? { ...item, intent: { ...intent, title: last.name } }
      : item;
  });
  return { ...message, items };
}

/** "I go to bed at 9:30 and get up at 16:30" is how every day is, and neither an appointment nor a task. */
const SLEEPS =
  /^i (?:\w+ )?(?:go to (?:bed|sleep)|sleep) [^.;]*\d[^.;]*\b(?:get|wake|am) up (?:at )?\d[\d:.]*(?: ?[ap]m)?[.!]*$/i;
type Read = (given: unknown, context: unknown) => Message;
const NOTHING: Message = {
  v: 1,
  text: '',
  items: [],
  issues: [],
  coverage: { needsModel: false, reasons: [] },
};
/** "Samedi dispo" is free for others, and no day off. */
const AVAILABLE = /dispo|beschikb|verfügb|dostępn/i;
/** "Essay (2 of 3)": which piece is meant is the caller's to find; half done it isn't. */
const PIECE = / \(\d+(?:-\d+)? \p{L}+ \d+\)/gu;
/** How sure it has to be that something is only told, though a day or an hour stands in it. */
const PLAIN = 0.7;
/** What says that something known is at another time. */
const MOVES =
  /\b(?:move[ds]?|put|can|instead|now|not?|only|already|still|again|later|earlier|is|it's|are|was|starts?|begins?|ends?|comes?|same|rather|want|change[ds]?|shift(?:ed)?|postponed?|delayed)\b/;
const ON_DAY =
  /[a-z]{3}day\b|\b(?:tomorrow|tonight|weeks?)\b|\d(?:th|st|\/\d| (?:[a-z]+ber|[jfma][a-z]{2,}))\b/;
const DUE = /^[^,]* due (?:on )?(?:the )?(?:\d|next |tomorrow|[a-z]{3,6}day)[^,]*,?$/;
const LENGTH = /^(?:,|about|around|it|takes| )*\d+ (?:hours|minutes)\W*$/;
/** "Verzet de standup naar 11 uur" is nothing new, whether there is one or not. */
const MOVED =
  /^(?:please )?(?:move|postpone) ((?:(?! and )[^,;])+ )(?:to|at|on|for|until|by) (?:on |the )?(?:\d|next |tomorrow|[a-z]{3,6}day\b)(?:(?! and )[^,;])*$/;
/** "Mijn afspraak is een half uur later": nothing begins in half an hour. */
const SHIFTED = /\d (?:minutes|hours?) (?:later|earlier)\b/;
/** Less sure than this, it is anything, also something new. */
const GUESS = 0.5;
/** "Treppenhaus ist diese Woche dran" asks nothing. */
const QUESTION = /\b(?:wh\w+|how|do i|am i|is there|can i|should i|free)\b/;
const TIRED =
  /^(?!.*\bnot?\b).*\b(?:exhausted|overwhelmed|stressed|stuck|slept badly|barely slept|headache|feel so bad|bad day|am sad)\b/;
const FEELS = /\bi (?:am|feel|don't want)\b|\bi'm\b(?! (?:at|from) \d)|\bsince \d/;
/** Whether new work is to buy, or has its hour, its rhythm or another day than today. */
function isPlanned({ list: bought, intent }: Item, context: unknown): boolean {
  const { at, recurrence, startDate, deadline } = { ...intent } as Partial<Intent>;
  const { today } = context as Context;
  return !!(bought || at || recurrence || (startDate ?? deadline ?? today) !== today);
}
/** "Logopeda w piątek odwołana": nothing to do, whether it was in the plan or not. */
const OFF = /^[^,]*\b(?:is cancelled\b[^,]*|canceled)$/;
/** "Called grandma", "I have bought it". */
const DID =
  /^(?:(?:i|we) )?(?:have )?(?:\w+[^e\W]ed|bought|sent|paid|wrote|done|went|brought|made|took)\b(?!.*\b(?:tomorrow|next|until|by)\b)/;
const isOver = (word: string): boolean =>
  PAST.has(word) || /(?:ed|done)$|^(?:paid|sent|bought|wrote|did|took|made)$/.test(word);

/**
 * A message beside a plan, in any language: what its pieces want is heard in the language itself, and then each is read as
 * that. New things that follow each other are read together, for a day said first holds for all of them.
 */
export function inPieces(read: Read): Read {
  const inEnglish = inAnyLanguage(read);
  const self: Read = (given, context) => {
    const { locale, known = [], gone: lately } = (record(context) ?? {}) as Partial<Context>;
    const language = text(locale, 20).slice(0, 2).toLowerCase();
    const speech = speechOf(locale);
    // "... 12.02. Esej do piątku": the date ends its sentence. In German any noun may follow it
    const said =
      speech && language !== 'de'
        ? text(given, 4000).replace(/(?<=\p{L} \d{1,2}\.\d{1,2})\. (?=\p{Lu}\p{Ll})/gu, '; ')
        : text(given, 4000);
    const inWords = (words: string): string => (speech && hear(words, speech)?.text) || words;
    const back = asItWas(said, language || 'en', tokens(said), list(lately) as string[], known);
    const asker = {
      language: language || 'en',
      moment: momentOf(context),
      context: context as Context,
      known,
      inWords,
      read,
      own: ownWords(text(locale, 20)),
    };
    if (back) return saidAs(said, read('undo', { ...(context as Context), locale: 'en' }));
    const off = (text: string): Message | undefined => {
      const plain = AVAILABLE.test(text) ? undefined : plainlyOff(inWords(text));
      return plain ? saidAs(text, read(plain, { ...(context as Context), locale: 'en' })) : undefined;
    };
    const rota = rotaIn(said, inWords);
    if (rota) {
      const read = rota.map(({ text, is }, i): Message => {
        const ref = `s${i}`;
        const own = { copies: 1, evidence: { text }, intent: null, ref };
        // Without its hours, work that stands there anyway says only which days are not off
        const message =
          /off|other/.test(is) || (is === 'work' && /\d/.test(text))
            ? (is === 'off' && off(text)) || self(text, context)
            : is === 'shift'
              ? inEnglish(text, { ...(context as Context), heard: { wish: 'new', sure: 1, keys: [] } })
              : { ...NOTHING, items: [toldOf(own, 'left')] };
        return { ...message, items: message.items.map((item) => ({ ...item, ref: `${ref}${item.ref}` })) };
      });
      return { ...NOTHING, text: said, items: inOrder(read.flatMap(({ items }) => items)) };
    }
    if (isNewShift(said, inWords(said), known))
      return inEnglish(given, { ...(context as Context), heard: { wish: 'new', sure: 1, keys: [] } });
    if (SLEEPS.test(said)) {
      const item = toldOf({ ref: 'h0', copies: 1, evidence: { text: said }, intent: null }, 'left');
      return { v: 1, text: said, items: [item], issues: [], coverage: { needsModel: false, reasons: [] } };
    }
    const whole = readWhole(said, asker);
    const isForgotten = FORGOT.test(said) && whole?.items.every(isTalk);
    if (whole && !isForgotten) return whole;
    const better = speech && corrected(hear(said, speech)?.text ?? said, known);
    const t = speech && known.length && !better ? tokens(said) : [];
    const words = t.map(({ raw }) => plainly(raw));
    const spoken = t.length ? wordsSpoken(t, known) : [];
    // "Idraulico!!!": how urgent it is doesn't say what it is
    const calmly = (piece: Piece): Piece => {
      let { from, to } = piece;
      if (words[to - 1] !== '!' || !/^(?:talk|low|done|keep)$/.test(piece.wish)) return piece;
      while (to > from + 1 && words[to - 1] === '!') to--;
      const [alone, more] = piecesOf(spoken.slice(from, to), words.slice(from, to), language);
      return alone?.wish === 'new' && !more ? { ...alone, from, to: piece.to } : piece;
    };
    const pieces = t.length ? piecesOf(spoken, words, language).map(calmly) : [];
    if (!speech || !pieces.length) return inEnglish(given, context);
    // By the words that were said; where those name nothing, by what they mean
    const ways = [false, true].map((meant) => {
      const of = (raw: string, i = 0): string =>
        language === 'nl' && DUTCH.test(raw)
          ? // "Sporten was top"
            i &&
            /^was$/i.test(raw) &&
            /^<<|^(?:ik|het|dat|er|hij|ze|dit)$/.test(spoken[i - 1]!) &&
            !/^(?:$|,|en$)/.test(words[i + 1] ?? '')
            ? ''
            : /^was/i.test(raw)
              ? 'laundry'
              : 'shift'
          : wordIn(raw, speech, meant);
      // "Dentysta zadzwonił" is no call to grandma: what is done with a thing names it last
      const nameOf = (name: string): string => {
        const said = tokens(name).map(({ raw }) => ({
          word: of(raw),
          isVerb: !meant && isVerb(raw, speech),
        }));
        const things = said.filter(({ word, isVerb }) => word && !isVerb);
        const named = (things.length ? things : said).map(({ word }) => word).join(' ');
        // "Oma bellen" is "call grandma"
        return meant && speech.verbLast && isDoing([named.replace(/.* /, '')])
          ? named.replace(/^(.+) (\S+)$/, '$2 $1')
          : named;
      };
      return {
        words: t.map((x, i) => ({ ...x, w: of(x.raw, i) })),
        things: known.map((one) => ({ ...one, name: nameOf(one.name) })),
      };
    });
    // "Prima la cucina" is the first one, and before nothing
    const saysWhen = (i: number): boolean =>
      !!AFTER[language]?.test(words[i]!) &&
      (!/^(?:prima|antes)$/.test(words[i]!) || /^d/.test(`${words[i + 1]}`));
    // "Huisarts gebeld" is no call to grandma: what is done names a thing only where nothing else is named
    const isOther = ({ raw }: { raw: string }): boolean => {
      const table = tableOf(speech);
      const [entry] = entryAt(table, [table.fold(raw)], 0) ?? [];
      return /^\p{L}{3}/u.test(raw) && entry?.part !== 'verbs' && !!wordIn(raw, speech, true);
    };
    const between = (from: number, to: number, plainly?: boolean): number[][] =>
      ways.reduce<number[][]>(
        (found, { words, things }, meant) =>
          found.length
            ? found
            : whichOf(
                words.slice(from, to),
                things,
                {},
                undefined,
                plainly || (!!meant && t.slice(from, to).some(isOther)),
              ),
        [],
      );
    // "Faire la lessive en rentrant", "en casa"
    const isAnd = (raw: string): boolean => AND.test(raw) && (language === 'nl' || !/^en$/i.test(raw));
    const within = (from: number, to: number, wish?: string): string[][] => {
      // "Gaz zapłacony" is no rent, and "zadzwoniłem do cioci" no call to grandma: a verb alone names nothing beside another name
      const isStrange =
        language === 'pl' &&
        /^(?:done|new)$/.test(wish ?? '') &&
        ways[1]!.words
          .slice(from, to)
          .some(({ w, raw }) => w.length > 2 && w === plainly(raw) && !isVerb(raw, speech));
      const all = between(from, to, isStrange);
      // "Wstawiłem pranie i zapłaciłem czynsz": a verb stands between both
      // "Les plantes c'est fait, le cadeau aussi"
      const isAlso = /^(?:auch|también|aussi|anche|pure|ook|też)$/i.test(t[to - 1]!.raw);
      const seam = t.findIndex(
        ({ raw }, i) => i > from && i < to - 1 && (isAnd(raw) || (isAlso && raw === ',')),
      );
      const [one, other] =
        all.length === 1 && seam > 0 ? [between(from, seam), between(seam + 1, to, true)] : [];
      const both = one?.length === 1 && other?.length === 1 && one[0]![0] !== other[0]![0];
      return (both ? [...one, ...other] : all).map((of) => of.map((i) => known[i]!.key));
    };
    const keysOf = ({ from, to, wish }: Piece): string[][] => {
      // "Ik ga niet sporten want ik moet mijn werkstuk afmaken": a reason names nothing that changes
      const why = t.findIndex(
        ({ raw }, i) =>
          i > from && i < to && entryAt(tableOf(speech), [plainly(raw)], 0)?.[0].means === 'because',
      );
      const main = why > 0 ? keysOf({ from, to: why, wish, sure: 1 }) : [];
      if (main.length) return main;
      // "Wäsche nach dem Zahnarzt": what stands behind says when
      const when = words.findIndex((_, i) => i >= from && i < to && saysWhen(i));
      if (when < 0) {
        // "La call delle 15 è saltata" is not the call to grandma
        const isVerbAlone = /gone|put/.test(wish) && to - from > 2 && !between(from, to, true).length;
        return within(from, to, wish).filter(
          ([key]) => !isVerbAlone || known.find((one) => one.key === key)?.sort !== 'task',
        );
      }
      const before = when > from ? within(from, when) : [];
      if (before.length) return before;
      // "Geen tijd voor de was": the Dutch "voor" is "for" as well
      if (words[when] === 'voor' && /notnow|ask|size|some|due/.test(wish)) return within(when, to);
      // "Dopo il dentista chiamo nonna" moves no dentist
      let end = when + 1;
      while (end < min(to, when + 6) && !between(when, end).length) end++;
      const anchor = `${within(when, end)}`;
      const behind = within(end, to).filter((of) => `${of}` !== anchor);
      return behind.length || when > from || end < to - 1 ? behind : within(from, to);
    };
    /** "Usuń pranie", but not "quitar el polvo", which is to be done. */
    const wishOf = (of: string, piece: Piece): Message | undefined => {
      const behind = words.findIndex((_, i) => i > 0 && saysWhen(i));
      // "Puedo ir al gym antes del dentista?" moves nothing
      const isAsked = pieces.some(({ wish }) => wish === 'ask');
      const other = `${behind > 0 && !isAsked ? keysOf({ ...piece, from: behind + 1 }) : ''}`;
      // "Het cadeau voor Zoë" is one thing
      const isBeside = !!other && other !== `${within(piece.from, behind)}`;
      const stays =
        LEAVE.test(of) ||
        (FORGOT.test(of) &&
          !/\b(?:today|tomorrow|tonight|(?:mon|tues|wednes|thurs|fri|satur|sun)day)\b|\bat \d/.test(
            inWords(of),
          ));
      const wish = stays ? 'keep' : TICKED.test(of) ? 'done' : isBeside ? 'put' : undefined;
      if (!wish) return undefined;
      const keys = keysOf({ ...piece, wish: wish as Piece['wish'] });
      // "Cucina pulita e panni stesi": one name doesn't speak for both
      if (keys.length < 2 && JOINT.test(of) && /done|gone|notnow|next|put/.test(wish)) return undefined;
      const named = known.filter(({ key }) => keys.some((one) => one.includes(key)));
      return named.length
        ? inEnglish(of, { ...(context as Context), heard: { wish, sure: 1, keys } })
        : undefined;
    };
    // "Passaporto": one word alone is a thing, unless it says how somebody is
    const [lone] = pieces;
    if (t.length === 1 && lone && /^(?:talk|low|other)$/.test(lone.wish) && lone.sure < GUESS)
      return inEnglish(given, { ...(context as Context), heard: { wish: 'new', sure: 1, keys: [] } });
    const ordered = t.length < 12 && wishOf(said, { from: 0, to: t.length, wish: 'new', sure: 1 });
    if (ordered) return ordered;
    const [, moved] = MOVED.exec(inWords(said)) ?? [];
    if (moved) {
      const wish = /\b(?:due|deadline)\b/.test(moved) ? 'due' : 'put';
      const keys = keysOf({ from: 0, to: t.length, wish, sure: 1 });
      return inEnglish(given, { ...(context as Context), heard: { wish, sure: 1, keys } });
    }
    /** "Dziś pranie, jutro podatki": each on its own day. */
    const apart = (piece: Piece): Piece[] => {
      const seam = t.findIndex(
        ({ raw }, i) =>
          i > piece.from &&
          i < piece.to - 1 &&
          (raw === ',' || isAnd(raw) || (raw === 'a' && language === 'pl')),
      );
      if (piece.wish !== 'put' || seam < 0) return [piece];
      const halves = [
        { ...piece, to: seam },
        { ...piece, from: seam + 1 },
      ];
      const inEach = halves.map(
        ({ from, to }) => hear(said.slice(t[from]!.from, t[to]?.from), speech)?.text ?? '',
      );
      const isTimed = inEach.every((text) => /\d:\d\d|\bat \d/.test(text));
      const isDated =
        isTimed || inEach.every((text) => /\btoday\b|\btonight\b|\btomorrow\b|[a-z]{3}day\b/.test(text));
      const [one, other] = isDated ? halves.map(keysOf) : [];
      if (one?.length !== 1) return [piece];
      // "Portare i bambini a scuola alle 8:30 e riprenderli alle 16:30": what has an hour of its own isn't lost
      const [, last] = halves;
      const isOwn =
        isTimed &&
        !other!.length &&
        !/\b(?:move|put|make|do|is|not)\b/.test(inEach[1]!) &&
        t.slice(last!.from, last!.to).some(({ raw }) => isVerb(raw, speech));
      if (isOwn) return [halves[0]!, { ...last!, wish: 'new' }];
      return other!.length === 1 && one[0]![0] !== other![0]![0] ? halves : [piece];
    };
    const parts: Piece[] = [];
    for (const one of pieces.flatMap(apart)) {
      const last = parts.at(-1);
      // "Wystawić faktury!!!"
      if (last && words.slice(one.from, one.to).every((word) => /^\W$/.test(word))) {
        last.to = one.to;
        continue;
      }
      const heard = hear(said.slice(t[one.from]!.from, t[one.to]?.from), speech);
      const inWords = heard?.text ?? '';
      // "Oma angerufen", where she was to be called
      const did =
        (/^(?:new|done)$/.test(one.wish) || (one.wish === 'talk' && one.sure < GUESS)) &&
        DID.test(inWords) &&
        !/\bexcept\b/.test(inWords) &&
        keysOf(one).some((of) => of.length === 1);
      // "Scriptie 12 februari af, ongeveer 20 uur": due then, and so long takes what was spoken of
      const isOf = (of?: Piece): boolean =>
        !!of && of.wish !== 'new' && keysOf(of).some((of) => of.length === 1);
      const means = did
        ? 'done'
        : LENGTH.test(inWords) && isOf(last)
          ? 'size'
          : DUE.test(inWords) && /^(?:put|some)$/.test(one.wish) && isOf(one)
            ? 'due'
            : undefined;
      const piece: Piece = means ? { ...one, wish: means, sure: 1 } : one;
      const { wish, sure } = piece;
      // "Btw-aangifte moet voor eind oktober": what changes nothing known is new
      const isOpen = last
        ? sure < VAGUE || /^(?:due|size)$/.test(wish)
        : /^(?:due|size)$/.test(wish) && sure < PLAIN;
      const isNew =
        wish === 'new' ||
        (last?.wish === 'new' && heard?.isTime) || // "portfolio poprawić, kiedyś w tym tygodniu"
        ((!last || last.wish === 'new') &&
          !POINTS.test(inWords) &&
          ((isOpen && !keysOf(piece).some((of) => of.length === 1)) ||
            // "Guida domani alle 18, portare il foglio rosa": the second shares its day
            (wish === 'put' && !SHIFTED.test(inWords) && !keysOf(piece).length) ||
            // "40 min hardlopen" is to be done, "40 min hardgelopen" is done
            (speech.verbLast &&
              wish === 'some' &&
              sure < 0.8 &&
              /^(?!.*\b(?:left|more|half)\b).*\d (?:minutes|hours)\b/.test(inWords) &&
              !tokens(inWords).some(({ w }) => isOver(w))) ||
            (/^(?:put|away|talk|low)$/.test(wish) &&
              sure < 0.8 &&
              SPAN.test(inWords) &&
              !FEELS.test(inWords))));
      if (last?.wish === 'new' && isNew) last.to = piece.to;
      else if (isNew) parts.push({ ...piece, wish: 'new' });
      // "Zo trots op mezelf": a good mood is no complaint
      else
        parts.push({
          ...piece,
          wish:
            /^(?:low|talk)$/.test(wish) && /^(?!.*\bnot?\b).*\b(?:happy|great|proud)\b/.test(inWords)
              ? 'glad'
              : (wish === 'talk' || (wish === 'notnow' && !keysOf(piece).length)) && TIRED.test(inWords)
                ? 'low'
                : wish,
        });
    }
    let last: string[][] = []; // "El acta la tengo a medias, la acabo el sábado"
    const answers = parts.map((heard, part) => {
      const { from, to, sure } = heard;
      const here = said.slice(t[from]!.from, t[to]?.from);
      const own = (answer: Message): Message => ({
        ...answer,
        items: answer.items.map((item) => ({
          ...item,
          ref: `p${part}${item.ref}`,
          ...(item.after && { after: `p${part}${item.after}` }),
        })),
      });
      const isWhole =
        parts.length > 1 && to - from > 2 && (OF_ALL.test(heard.wish) || (part > 0 && heard.wish === 'new'));
      const about = isWhole ? readWhole(here, asker) : undefined;
      // "Quita lo de la abuela, viene ella a casa": behind something else, new work may be its reason
      if (about && (heard.wish !== 'new' || about.items.every(isTalk))) return own(about);
      const isLeft = /^(?:gone|notnow|put|done)$/.test(heard.wish) && LEAVE.test(here);
      const wish = isLeft || HALF_MISSING.test(here) ? 'keep' : heard.wish;
      const piece = { ...heard, wish } as Piece;
      const named = keysOf(piece);
      const keys = named.length ? named : last;
      // "Chef hat angerufen, Samstag fällt aus": that is nothing about calling grandma
      const isSpoken =
        wish !== 'talk' ||
        ways.some(
          ({ words, things }) =>
            whichOf(
              words.slice(from, to).filter((_, i) => !isVerb(t[from + i]!.raw, speech)),
              things,
              {},
            ).length,
        );
      last = wish === 'new' || !isSpoken ? [] : keys;
      const of = said.slice(part ? t[from]!.from : 0, t[to]?.from);
      const english = hear(of, speech)?.text ?? of;
      const as = (heard: string): Message => {
        // "Je suis au bout du rouleau" is hardly a slip of the keys
        const surely = /^(?:low|talk)$/.test(heard) && (FEELS.test(english) || OFF.test(english)) ? 1 : sure;
        const guess = heard === 'new' && wish !== heard;
        return inEnglish(of, {
          ...(context as Context),
          heard: { wish: heard, sure: guess ? 0 : surely, keys },
        });
      };
      // Nothing is put anywhere that isn't there yet, and a remark is seldom for the 23rd, at 8 or every Friday
      const isRemark =
        /^(?:talk|low|glad)$/.test(wish) ||
        (!keys.length && (wish === 'keep' || (wish === 'ask' && !QUESTION.test(english))));
      const isGuess = wish !== 'new' && sure < (isRemark ? PLAIN : GUESS) && !of.includes('?');
      const isPointed = /put|size|notnow/.test(wish) && !keys.length && POINTS.test(english);
      const isMissing =
        (wish === 'other' && /\bremind me to\b/.test(english)) ||
        (!keys.length &&
          ((/put|size/.test(wish) && !SHIFTED.test(english)) ||
            (wish === 'other' && /\bremind me\b/.test(english)) ||
            (wish === 'done' && !speech.over?.test(of) && !tokens(english).some(({ w }) => isOver(w)))));
      // "Dentiste le 28 à 9h", beside one tomorrow: nothing says that it is moved
      const meant =
        keys.length === 1 && keys[0]!.length === 1 && known.find(({ key }) => key === keys[0]![0]);
      const isPut =
        wish === 'put' &&
        !!meant &&
        !!meant.day &&
        meant.sort === 'event' &&
        ON_DAY.test(english) &&
        !MOVES.test(english);
      const made = !isPointed && (isGuess || isMissing || isPut) ? as('new') : undefined;
      const { at, startDate } = { ...made?.items[0]?.intent } as Partial<Intent>;
      const isAnother = isPut && made?.items.length === 1 && !!at && !!startDate && startDate !== meant.day;
      const isWork =
        isMissing ||
        isAnother ||
        (!FEELS.test(english) &&
          ((wish !== 'ask' && isDoing(wordsOf(english)) && !/^(?:have\b|help$)/.test(english)) ||
            made?.items.some((item) => isPlanned(item, context))));
      const read = made?.items.length && isWork && (isAnother || !isPut || isGuess) ? made : as(wish);
      // "Miete erst am Montag, hab grad kein Geld": what has no other name than what is known is that
      const [one, more] = read.items;
      const work = (!one?.op && !more && one?.intent) as Partial<Intent> | undefined;
      const there =
        keys.length === 1 && keys[0]!.length === 1 && known.find(({ key }) => key === keys[0]![0]);
      const its = there && there.sort === 'task' ? plainly(there.name).split(' ') : [];
      const isThere =
        !!work?.title &&
        !work.at &&
        !work.recurrence &&
        plainly(work.title)
          .split(' ')
          .every((word) => word.length > 2 && its.some((name) => name.startsWith(word)));
      const answer = isThere
        ? inEnglish(of, {
            ...(context as Context),
            heard: { wish: (work.startDate ?? work.deadline) ? 'put' : 'keep', sure: 1, keys },
          })
        : read;
      return own(answer);
    });
    const reasons = [...new Set(answers.flatMap(({ coverage }) => coverage.reasons))];
    return {
      v: 1,
      text: said,
      items: withoutEcho(answers.flatMap(({ items }) => items)),
      issues: [],
      coverage: { needsModel: answers.some(({ coverage }) => coverage.needsModel), reasons },
    };
  };
  return (given, asked) => {
    const { locale, known: all, today } = (record(asked) ?? {}) as Partial<Context>;
    const language = text(locale, 20).slice(0, 2).toLowerCase();
    const known = withoutOthers(text(given, 4000), all ?? []);
    const context = all ? { ...record(asked), known } : asked;
    const whole = text(given, 4000).replace(PIECE, '');
    const called = renamed(whole, language, known);
    if (called) return called;
    const [rest, aside] = setAside(unquoted(whole, known), language, known);
    const said = saidPlainly(rest, language);
    const alone = (one: string): Message =>
      self(one, all && one !== given ? { ...record(context), known: withoutOthers(one, known) } : context);
    const plain = offEachDay(said, alone) ?? alone(said);
    const first = language === 'en' || !language ? withBeside(said, plain, alone) : plain;
    const isMeant = ({ op }: Item): boolean => !!op && (op.action !== 'tell' || op.about === 'thing');
    const inNames = inItsNames(
      said,
      language,
      known.map(({ name }) => name),
    );
    const other = inNames ? self(inNames, context) : first;
    // "Zadzwoniłam do babci i wysłałam PIT": by its name the second is heard as well
    const named = ({ items }: Message): number =>
      new Set(items.flatMap(({ op }) => (op && 'keys' in op ? op.keys : []))).size;
    const isMore = named(other) > named(first) || !first.items.every(isMeant);
    const isOther = isMore && other.items.length > 0 && other.items.every(isMeant);
    const english = (speechOf(locale) && hear(said, speechOf(locale)!)?.text) || said;
    const heard = isOther ? saidAs(said, other) : first;
    const may = untilBack(withoutDenied(withoutSupposed(heard, language || 'en')), english);
    const answer = askedToday(newTime(presents(may, today), known), english, context);
    return aside.length ? { ...answer, text: whole, items: [...answer.items, ...aside] } : answer;
  };
}
