// How other languages are read. The rules know English grammar, so what somebody says in German is first put into plain
// English, word by word and phrase by phrase; then it is read like everything else, and what comes out is given back in
// the words that were said. A language is a table (`de.ts`, `fr.ts`, ...), never a branch in the rules.
//
// - Each entry is "what is said: what it means". Several ways of saying it stand between commas with a space behind
//   ("daran ," holds one). Accents and capitals don't matter. "zahnarzt*" is every word that begins so, "~termin" every
//   word that ends so, {n} a number, {o} an hour of the day, {h} one that is hardly anything else, {i} minutes, {t} a clock
//   time (15:30, 15.30), {x} a date (3.10. or 3.10), {m} one with a hyphen that can be no hours (15-12), {d} a day of the
//   month ("3."), {w} one that is no hour (28), {r} hours from one to another ("9-12").
//   {a} is a word that says nothing of when: "via {a} {n}" is a house, "in piazza alle 8" an hour.
//   {n}h and {h}h are the same as the French write them: "15h30"; the English has {n} for the time, and {n}h for so long.
//   {n-1} in the English is the hour before, and {q} the hour without its minutes.
// - "^" is the beginning of a thought, and "$" its end: "wtorek {h} $" is no "wtorek 10 km".
// - "ruf … an: call" is a verb in two parts, the second of which ends the thought: "ruf morgen Oma an".
// - "entro [il |]lunedi" is said with and without what stands in the brackets.
// - Words that no entry knows stay as they are: they are names of things, and the rules leave those alone.
// - Where verbs stand last ("Milch kaufen, Mama anrufen"), they are put in front of what they are about.

import { phraseIn } from '../intent/phrases.ts';
import { wordsOf } from '../intent/tokens.ts';
import { ATTENDED, FOOD } from '../intent/vocabulary.en.ts';
import { NUMBERS as COUNT, PAST } from '../intent/words.en.ts';
import { max } from '../values.ts';
import { CLAUSE, closes, ENDS, entryAt, freeAt, GOES_ON, halfAt, SIGN, slipOf } from './entries.ts';
import { fits, numberFor } from './numbers.ts';
import { BOUGHT, type Entry, fold, isBought, PIECE, type Table, tableOf, thing } from './table.ts';

export interface Speech {
  /** Days, hours, lengths, rhythms. */
  when: string;
  /** What leads to a thing to do and says nothing of it: "I have to", "remind me to". */
  lead: string;
  verbs: string;
  /** Small words, and things that say what sort of work it is: "dentist", "exam", "invoice". */
  words: string;
  /** What is bought, a word for each thing: which English thing it is makes no difference. */
  food?: string;
  verbLast?: true;
  /** How it looks when something is done, where the table doesn't know with what verb. */
  over?: RegExp;
  /**
   * How its verbs look, with the word before them. Where one ends a thought, or opens it, that no entry knows, something is
   * done; what, nobody has to know.
   */
  verb?: RegExp;
  /** "Llamar a mamá": what stands before whom something is done to, where English has nothing. */
  toWhom?: RegExp;
  /** How things look that are counted: the 10 of "codziennie 10 przysiadów" is no hour. */
  many?: RegExp;
  /** "Der 3. Oktober", "de 3e": what makes a day of a number. */
  dotted?: RegExp;
  /** Another way to write its letters, and the plain letter: "für" is "fuer" as well. */
  spelt?: [RegExp, string];
  /** "Buty odebrać": a verb as well stands behind what it is about. */
  verbFree?: true;
  /** Its words for numbers, from zero on ("-" where a word means too much else): they are read as figures. */
  numbers?: string;
  /** Words that are read as another: "heures h|boulot travail". */
  alike?: string;
  /** "Cena a las 8:15" is in the evening: its hours go to twelve. */
  twelve?: true;
  /** Days in short that are other words as well: "ma" is Monday before an hour, and Mum else. */
  perhaps?: Record<string, string>;
  /** "9 h 30" is one time, and no number is one without its "h": "postuler aux deux". */
  apart?: true;
  /** What is typed without its apostrophe: "faut que jappelle", "lassurance". */
  elided?: RegExp;
  /** "Chiamare papà rispondere al prof": an infinitive behind what another is about begins something new. */
  runsOn?: true;
  /** Names that the engine writes itself, by their English; and names as they were said that stand alone otherwise. */
  say: Record<string, string>;
}

/** A piece of what was said, and its English. */
interface Piece {
  from: number;
  to: number;
  means: string;
  part?: Entry['part'];
  /** Put there by the reader: it stands for nothing that was said. */
  added?: true;
  /** It stands right behind the piece before it. */
  tight?: boolean;
  /** The second part of a verb. */
  tail?: Piece;
}
const actIn = (pieces: readonly Piece[]): boolean => pieces.some(({ part }) => part === 'verbs');
/** Where the thought began that ends before a place, and where the one ends that goes on behind it. */
const startOf = (pieces: readonly Piece[], at: number): number =>
  pieces.findLastIndex(({ means }, i) => i < at && ENDS.test(means)) + 1;
const endOf = (pieces: readonly Piece[], at: number): number => {
  const end = pieces.findIndex(({ means }, i) => i > at && ENDS.test(means));
  return end < 0 ? pieces.length : end;
};
/** "Fleisch beim Metzger bestellen" is no list: the butcher would be missing from it. */
function unlist(pieces: readonly Piece[], text: string): void {
  for (let from = 0, to = 0; from < pieces.length; from = to + 1) {
    to = pieces.findIndex(({ means }, i) => i >= from && ENDS.test(means));
    if (to < 0) to = pieces.length;
    const thought = pieces.slice(from, to);
    const where = thought.some(
      ({ means, part }) => part === 'words' && /^(?:at|from|of|in|with|(?:go )?to)\b/.test(means),
    );
    if (where && actIn(thought))
      for (const piece of thought) if (isBought(piece.means)) piece.means = text.slice(piece.from, piece.to);
  }
}

/** "Il sabato due": a number said in a word is hardly an hour by itself. */
const inWords = (said: string, figure: string): string | undefined =>
  /^\p{L}/u.test(said) ? [...COUNT.keys()][+figure] : undefined;
const filledIn = (means: string, numbers: string[]): string => {
  // "Demain vers 2h": which of both the rules know, "02:00" is at night
  const either = /^(?:at|before|after) \{n\}$/.test(means) && /^[1-4]h/.test(`${numbers[0]}`);
  const said = means.replace(/\{[nhotdrxmqiw](?:-1)?\}h?/g, (place) =>
    numberFor(place, numbers.shift() ?? ''),
  );
  if (either) return said.replace(' 0', ' ');
  const times = /^(\d+)\*(\d+)/.exec(said); // "27 mal 5 Minuten"
  if (times) return `${+times[1]! * +times[2]!} minutes`;
  return means.includes('}:{')
    ? said.replace(/^\d:/, '0$&') // "6 Uhr 15" is no evening
    : said.replace(/\b(1[3-9]|2\d) o'clock/, '$1:00');
};

/** "Sandry" is no slip of "Sunday": an accent keeps it from being one. */
const ownWord = (word: string): string =>
  /^(?!.*day)\p{L}{5,}$/iu.test(word) && /day$/.test(wordsOf(word)[0]!) ? `${word}\u0301` : word;

/** What an unknown verb is read as: it says no more than that something is done. */
const ACT: Entry = { said: [], begins: false, means: 'mend', part: 'verbs' };

const DATE = /^(?:on )?\d+(?:\/\d+| (?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)\w*)$/;
const THOUGHT =
  /^(?:[,;.!?:\n+&/–(-]|and|or|then|but|and then|because|before|if|so|so that|do i|after that)$/;
/** What can be a thing, or a part of its name. */
const THING =
  /^(?!(?:i|we|you|he|she|it|what|when|how|where|who|is|are|was|has|not|no|can|can't|there|don't|please|remind|out of)\b)/;
/** What it is about stands behind these. */
const LEADS_ON = /(?:^| )(?:with|for|at|to|in|on|from|about|before|after|until|by|of|the|a|my|our|no)$/;
/** The thought asks, or tells how something is: its verbs stay where they are. */
const ASKS = /^(?:what|when|where|which|who|how|why|should i|do i|am i|can i)\b/;
const TELLS = /^(?:is|are|was|were|is not|can't do|i'm|i am|i feel)$/;

/** What is done to several things at once: "Milch, Eier und Brot kaufen". */
const TO_ALL = /^(?:buy|get|order|pack|call|clean|wash|pay|take)$/;
/** Whether the piece at a place says when, or leads to what is said. */
const isWhen = (out: readonly Piece[], i: number): boolean => {
  const { part, means = '' } = out[i] ?? {};
  return part === 'when' || part === 'lead' || (/^\d/.test(means) && LEADS_ON.test(out[i - 1]?.means ?? ''));
};
const allWhen = (out: readonly Piece[], from: number, to?: number): boolean =>
  out.slice(from, to).every((_, i) => isWhen(out, from + i));
/** Where that begins what a verb at its end is about: the thought before "and" too, where it has no verb of its own. */
function listStart(out: readonly Piece[], start: number, verb: string): number {
  const rest = out.slice(start);
  if (!rest.length) return start;
  const isNumber = rest.length === 1 && /^\d+$/.test(rest[0]!.means);
  // "Müsli, Milch, Bananen kaufen": without "and" there have to be three
  const bare = out[start - 1]?.means === ',' && /^(?:buy|get|order)$/.test(verb);
  for (let first = start, count = 1; ; count++) {
    const done = bare && count < 3 ? start : first;
    const joint = out[first - 1]?.means;
    if (joint !== 'and' && (joint !== ',' || (first === start && !bare))) return done;
    let from = first - 1;
    while (from > 0 && !ENDS.test(out[from - 1]!.means)) from--;
    const before = out.slice(from, first - 1);
    const things = before.filter(({ means }, i) => means && !isWhen(out, from + i));
    // "Geschenk für Oma und Opa einpacken"
    const last = things.at(-2)?.means ?? '';
    if (joint === 'and' && /^(?:of|for|with|about|to)$/.test(last) && (things[2] || last !== 'to'))
      if (rest.length === 1 && (!rest[0]!.part || /^(?:mum|dad)$/.test(rest[0]!.means))) return from;
    // "Am Montag in die Werkstatt und Dienstag abholen": going there is done already
    if (!things.length || before.some(({ part, means }) => part === 'verbs' || /^to\b/.test(means)))
      return done;
    // "Um 15 Uhr grillen wir, Kohle und Senf kaufen"
    const isNamed = rest.some(({ means }, i) => means && !isWhen(out, start + i));
    if (isNamed && before.some(({ means }) => /:\d\d|^at\b/.test(means))) return done;
    // "Den Hund um 12 und um 18 Uhr füttern", "Kapitel 4 und 5 lesen"
    if (first === start && (isNumber || rest.every((_, i) => isWhen(out, start + i)))) return from;
    const words = things.flatMap(({ means }) => means.split(' '));
    const known = things.every(({ part, means }) => part === 'words' && !GOES_ON.test(means));
    const attended = phraseIn(ATTENDED, words) && !phraseIn(FOOD, words);
    if (!TO_ALL.test(verb) || attended || !(known || things.length < 3)) return done;
    first = from;
  }
}

/** Whether a thought that ends at a place says when and nothing else: "Montag, Mittwoch und Freitag schwimmen". */
function sayWhen(out: readonly Piece[], end: number): boolean {
  let from = end;
  while (from > 0 && !ENDS.test(out[from - 1]!.means)) if (!isWhen(out, --from)) return false;
  return from < end;
}

/** A day, whichever way it is said. */
const DAYS = /^(?:on )?(?:tomorrow|next |\d+ [a-z]{3}|the \d|(?!to|birth|holi|some|every)\w+day)/;
/** What is due on a day, and hardly at an hour. */
const OWED = /^(?:pay|rent|taxes|invoice|bill|submit|return|renew|register|cancel|application)\b/;
const DAY = /^(?!to|birth|holi|some)\w+day$/;
const ANY_DAY = /^(?:on |every )?(?!to|birth|holi|some)\w+day$/;
/** "Donnerstag abends, immer" */
const SOME_DAY = /^(?:on )?(?!to|birth|holi|some)\w+day(?: \w+)?$/;
const WEEKDAY = '(?:mon|tues|wednes|thurs|fri|satur|sun)day';
const WEEKDAYS = new RegExp(`^${WEEKDAY}(?:(?: ,| and)* ${WEEKDAY})+`);
/** Done every week, once two days are named. */
const TRAINED =
  /\b(?:class|lecture|lessons?|course|training|practice|workout|gym|yoga|pilates|zumba|therap\w+|physio|rehab|choir|bins|\w+ball|skating|dance|spinning|crossfit|boxing|guitar|piano|english|judo|karate|tennis|swim\w*|run)\b/i;
/**
 * "Müll mo, mi und sa" and "Yoga di und do um 18 Uhr" are every week, but the hours of a shift are a rota. "Frist Einspruch
 * 26.10." is due then.
 */
function days(pieces: Piece[]): void {
  // "Montags bis donnerstags", "do t/m za"
  for (const [i, to] of pieces.entries()) {
    const [first, last] = [pieces[i - 1]?.means ?? '', pieces[i + 1]];
    if (!/^(?:by|until|-)$/.test(to.means) || !ANY_DAY.test(first) || !ANY_DAY.test(last?.means ?? ''))
      continue;
    to.means = 'to';
    last!.means = last!.means.replace(/^\w+ /, '');
  }
  for (const [i, piece] of pieces.entries()) {
    // "Dalle 8 e mezza all'una"
    if (/^from \d\S*$/.test(pieces[i - 1]?.means ?? ''))
      piece.means = piece.means.replace(/^at (?=\d|noon)/, 'to ');
    // "Ore 8 ore 13 ore 20"
    else if (/^(?:at|and) \d/.test(pieces[i - 1]?.means ?? ''))
      piece.means = piece.means.replace(/^at (?=\d)/, 'and ');
    // "Sabato o domenica"
    const other = pieces[i + 1];
    if (piece.means === 'or' && DAY.test(pieces[i - 1]?.means ?? '') && DAY.test(other?.means ?? ''))
      piece.means = other!.means = '';
  }
  // "Samstags immer", but "abends immer"
  for (const [i, piece] of pieces.entries()) {
    if (piece.means === 'always') {
      const last = pieces[i - (pieces[i - 1]?.means === ',' ? 2 : 1)];
      const day = [last, pieces[i + 1], ...pieces.slice(0, i)].find((one) => SOME_DAY.test(one?.means ?? ''));
      if (day) day.means = `every ${day.means.replace('on ', '')}`;
      piece.means = pieces.some(({ means }) => /^every/.test(means)) ? '' : 'every day';
    }
    // "Lea hat Mittwoch Schwimmen"
    const [before, behind] = [pieces[i - 1], pieces[i + 1]];
    if (piece.means === 'has' && before && !before.part && !SIGN.test(before.means))
      if (isWhen(pieces, i + 1) && !/^every/.test(behind!.means)) piece.means = '';
  }
  const whole = plain(pieces);
  // "Lun mer ven dalle 9 alle 13 fino al 18 dicembre" is every week, too
  const trained = TRAINED.test(whole) || / until (?:\D|\d+ [a-z])/.test(whole);
  const most = trained ? 1 : /\b(?:shift|work)\b.*(?:\d:\d\d|\d to \d)/.test(whole) ? 7 : 2;
  for (const [i, piece] of pieces.entries()) {
    // "Alle 8 e alle 20 per una settimana"
    if (
      /^for \d+ (?:days|weeks)$/.test(piece.means) &&
      / at \d\S* and /.test(whole) &&
      !/every|day\b/.test(whole)
    )
      piece.means = `every day ${piece.means}`;
    const [on = ''] = (DAY.test(piece.means) && WEEKDAYS.exec(plain(pieces.slice(i, i + 14)))) || [];
    const last = pieces[i - 1];
    const before = on && plain(pieces.slice(max(0, i - 3), i));
    if (on.split('day').length > most + 1 && !/(?:day|every)(?: ,| and)*$/.test(before))
      if (!/\bevery\b|\bweek\b/.test(whole)) {
        piece.means = `every ${piece.means}`;
        if (last?.means === ',') last.means = '';
      }
    if (piece.means !== 'due' || pieces[i + 1]?.part === 'when' || (i && !ENDS.test(pieces[i - 1]!.means)))
      continue;
    const end = endOf(pieces, i);
    const at = pieces.findIndex(({ part }, k) => k > i && part === 'when');
    if (at > 0 && at < end) pieces.splice(at - 1, 0, ...pieces.splice(i, 1));
  }
}

/** What a comma parts: a place ("um 19:30, Raum 204") belongs to what stands before, a thing with its own day doesn't. */
function commas(pieces: Piece[]): void {
  // "Apotheke hat bis 18:30 auf, Salbe abholen": what is to be done comes first
  const shut = pieces.findIndex(({ means }) => /^(?:they )?closes?\b|^is open/.test(means));
  const comma = endOf(pieces, shut);
  if (shut > 0 && pieces[comma]?.means === ',' && actsFrom(pieces, comma + 1)) {
    const [first, last] = [startOf(pieces, shut), endOf(pieces, comma)];
    const act = pieces.splice(comma + 1, last - comma - 1);
    pieces.splice(first, 0, ...act, ...pieces.splice(comma, 1));
  }
  // "1. Steuer 2. Wäsche"
  const marks = pieces.filter(({ means }) => /^\d\.$/.test(means));
  if (marks.length > 1 && marks.every(({ means }, i) => means === `${i + 1}.`))
    for (const [i, mark] of marks.entries()) mark.means = i ? ',' : '';
  for (const [i, piece] of pieces.entries()) {
    // "Prüfung!!! Dienstag 10 Uhr"
    if (piece.means === '!') {
      const next = pieces.findIndex(({ means }, k) => k > i && means !== '!');
      const said = pieces.slice(next, endOf(pieces, next));
      if (next > 0 && said.length && said.every((_, k) => isWhen(pieces, next + k))) piece.means = '';
    }
    // "Rozmowa o podwyżce - umówić z Agatą": what it is about comes first
    const acted =
      piece.means === '?' // "Bonus nido? chiedere al patronato"
        ? pieces[i + 1]?.part === 'verbs'
        : /^[–-]$/.test(piece.means) && !piece.tight && actsFrom(pieces, i + 1);
    if (acted) {
      const start = startOf(pieces, i);
      const about = pieces.slice(start, i);
      if (
        about.length &&
        !about.some(({ part, means }, k) => part === 'verbs' || ASKS.test(means) || isWhen(pieces, start + k))
      )
        piece.means = ':';
    }
    // "Party Samstag 20 Uhr 🎉 Geschenk besorgen"
    if (/^\p{Extended_Pictographic}/u.test(piece.means) && actsFrom(pieces, i + 1))
      if (pieces[i + 1]!.part !== 'verbs' && pieces.slice(0, i).some((_, k) => isWhen(pieces, k)))
        piece.means = ENDS.test(pieces[i - 1]?.means ?? '.') ? '' : '.';
    if (piece.means !== ',') continue;
    // "Préparer la sortie, c'est le 6 novembre": until then
    const [is, on] = pieces.slice(i + 1);
    if (is?.means === 'is' && on?.part === 'when' && DAYS.test(on.means) && actsBefore(pieces, i)) {
      piece.means = '';
      is.means = 'by';
      on.means = on.means.replace(/^on /, '');
      continue;
    }
    const end = endOf(pieces, i);
    const said = pieces.slice(i + 1, end);
    const tell = said.findIndex(({ means }) => TELLS.test(means));
    const isNamed = (some: readonly Piece[]): boolean => some.length > 0 && some.every(({ part }) => !part);
    // "Lukas abholen, 18:45 Halle West"
    const hour = /^(?:at )?\d\d?:\d\d/.test(said[0]?.means ?? '') && isNamed(said.slice(1));
    if (!pieces[end] && hour && actsBefore(pieces, i) && !/\d:\d/.test(plain(pieces.slice(0, i)))) {
      piece.means = '';
      continue;
    }
    // "Montag, 19.10., 13 Uhr in Köln"
    const dated = DATE.test(pieces[i - 1]?.means ?? '') && /^\d\d?:\d\d|o'clock$/.test(said[0]?.means ?? '');
    if (dated || (DAY.test(pieces[i - 1]?.means ?? '') && said.length === 1 && DATE.test(said[0]!.means))) {
      piece.means = '';
      said[0]!.means = said[0]!.means.replace(/^on /, '');
      continue;
    }
    // "Buch für Jara, sie hat am 3. Geburtstag", "..., hij is de 19e jarig"
    const birthday = said.slice(1).find(({ means }) => means === 'birthday');
    if (birthday && (/^(?:s?he|they|their day is)$/.test(said[0]!.means) || birthday.tail)) {
      said[0]!.means = 'their birthday is';
      birthday.means = '';
    }
    // "Schuhe für Jara, sie hat Größe 31"
    const tells = said.some(({ means }) =>
      /^(?:is|are|was|has|not|nothing|i|me|we|she|it|can i)$/.test(means),
    );
    // "Truus bellen, die is woensdag geopereerd", "stoofvlees maken, de kinderen komen eten"
    const why =
      said[0]?.means === 'their day is' &&
      said.some(({ part, means }) => !part && /^ge\p{L}+[dnt]$/u.test(means));
    if (why) said[0]!.means = 'she is';
    const acts = said.some(({ part, means }) => part === 'verbs' || part === 'when' || isBought(means));
    // "Sistemare il furgone, è un casino, mezz'ora"
    const lastWhen =
      pieces[end]?.means === ',' &&
      !pieces[endOf(pieces, end)] &&
      (sayWhen(pieces, pieces.length) || /^, \w+ (?:minutes|hours)$/.test(plain(pieces.slice(end))));
    if (
      (/^(?:s?he|they)$/.test(said[0]?.means ?? '') && !actsBefore(pieces, i)) ||
      (tells && !acts && i > 1 && !lastWhen) ||
      ((why || said.some(({ means }) => means === 'come round')) && actsBefore(pieces, i))
    )
      Object.assign(piece, { means: 'because', part: 'lead' });
    // "Zadanie na czwartek, strona 34"
    else if (
      i &&
      /^(?:pages?|chapters?|exercises?)$/.test(said[0]?.means ?? '') &&
      /^\d/.test(said[1]?.means ?? '')
    ) {
      piece.means = '';
      pieces[i - 1]!.means = pieces[i - 1]!.means.replace(DAY, 'on $&'); // and no "Thursday chapter"
    }
    // "Odebrać leki, apteka czynna 8-15"
    else if (/is open/.test(plain(said)) && /\d to \d/.test(plain(said)))
      Object.assign(piece, { means: 'because', part: 'lead' });
    else if (isNamed(said.slice(0, Math.max(tell, 0))) && said[tell + 1]?.part) piece.means = '.';
    else if (!pieces[end] && isNamed(said) && /\D \d+( \w)?$/.test(plain(said)))
      if (isWhen(pieces, i - 1) || !/\d$/.test(plain(pieces.slice(0, i)))) piece.means = '';
  }
}
const actsBefore = (pieces: readonly Piece[], at: number): boolean => {
  return actIn(pieces.slice(startOf(pieces, at), at));
};
const plain = (pieces: readonly Piece[]): string => pieces.map(({ means }) => means).join(' ');

/** "Ich muss zur Post": somebody goes there. */
const MUST = /^(?:i|we) (?:have|want|should|will)\b/;
/** What comes between "I have to" and what is to be done: when, before both; and "go" where somebody must to the post office. */
function duties(pieces: readonly Piece[]): Piece[] {
  const out: Piece[] = [];
  let lead = -1; // where one stands that waits for its verb
  for (const [i, piece] of pieces.entries()) {
    const { means, part, from } = piece;
    // "Hab die Tabletten nicht genommen"
    if (part === 'verbs' && PAST.has(means.replace(/ .*/, '')) && out.at(-1)?.means === 'i have')
      out.at(-1)!.means = 'i';
    // "Muss am Montag um 8 in Köln sein"
    if (means === 'in' && i && allWhen(pieces, 0, i) && !isWhen(pieces, i + 1))
      if (!actsFrom(pieces, i)) piece.means = 'go to';
    // "Zur Post wegen des Pakets"
    const before = pieces.findLast(({ part, means }, k) => k < i && means && part !== 'when')?.means ?? ',';
    if (/^to\b/.test(means) && ENDS.test(before) && !isWhen(pieces, i + 1) && !actsFrom(pieces, i))
      out.push({ from, to: from, means: 'go', part: 'verbs', added: true });
    if (lead >= 0 && !isWhen(pieces, i)) {
      const goes = /^to\b/.test(means) && MUST.test(out[lead]!.means) && !actsFrom(pieces, i);
      if (goes || part === 'verbs') out.push(...out.splice(lead, 1));
      if (
        part === 'verbs' &&
        out.slice(lead, -1).some((one) => one.means) &&
        out.at(-1)!.means === 'i have to'
      )
        out.at(-1)!.means = '';
      if (goes) out.push({ from, to: from, means: 'go', part: 'verbs', added: true });
      lead = -1;
    }
    if (part === 'lead' && /^(?!what).* to$/.test(means)) lead = out.length;
    // "Yoga heute fällt aus" is "yoga is off today"
    let at = out.length;
    if (/^is (?:cancelled|off|done|now)/.test(means)) while (isWhen(out, at - 1)) at--;
    if (at > 0 && at < out.length && !ENDS.test(out[at - 1]!.means)) {
      out.splice(at, 0, piece);
      continue;
    }
    out.push(piece);
  }
  return out;
}

/** "Um 15 Uhr Kita, danach Spielplatz": a place that nobody's table knows is gone to. */
function thenThere(pieces: Piece[]): void {
  for (let i = pieces.length; i--; ) {
    const last = pieces[i - 1];
    if (!/\bthen$/.test(pieces[i]!.means) || (last && !last.part && !ENDS.test(last.means))) continue;
    const [to, ...more] = pieces.slice(i + 1).filter(({ means }) => means);
    const there = /^(?:to|(?:to )?the|an?|my)$/.test(to?.means ?? '') ? more[0] : to;
    if (!to || !there || there.part || !/^\p{L}/u.test(there.means) || actsFrom(pieces, i + 1)) continue;
    const means = /^to\b/.test(to.means) ? 'go' : 'go to';
    pieces.splice(i + 1, 0, { from: to.from, to: to.from, means, part: 'verbs', added: true });
  }
}

/** Whether a verb follows in the same thought: "Jacke abholen Reinigung" is one thing, "Müll rausbringen Oma anrufen" two. */
function actsFrom(pieces: readonly Piece[], at: number): boolean {
  return actIn(pieces.slice(at, endOf(pieces, at)));
}

/** Whether a verb ends the thought that goes on at a place. */
const closed = (pieces: readonly Piece[], at: number): boolean => {
  return pieces.slice(0, endOf(pieces, at)).findLast(({ part }) => part !== 'when')?.part === 'verbs';
};

/** "Milch kaufen" becomes "buy milk", behind whatever says when. */
function verbsFirst(pieces: Piece[]): Piece[] {
  const out: Piece[] = [];
  let start = 0; // of the thought, in `out`
  let last: Piece | undefined;
  let under = 0; // where a clause begins whose verb stands last in English, too, but for when
  let parted = false; // a verb ended the thought before, and nothing else did
  for (const [i, piece] of pieces.entries()) {
    // "Das mache ich morgen"
    if (piece.means === 'i' && last?.part === 'verbs') piece.means = '';
    // "Milch ist alle" wants some, "Milch kaufen, ist alle" says why
    if (piece.means === 'out of' && (last?.part === 'verbs' || last?.means === ','))
      Object.assign(piece, {
        means: last.means === ',' ? 'there are none' : ', there are none',
        part: 'words',
      });
    if (piece.means === 'out of' && !pieces.some(({ means }) => isBought(means)))
      Object.assign(piece, { means: 'no', part: 'words' }); // "Kein Training mehr"
    last = piece;
    const ends = ENDS.test(piece.means);
    if (ends) {
      out.push(piece);
      start = out.length;
      parted = false;
      under = 0;
      continue;
    }
    const { means, part } = piece;
    const led = LEADS_ON.test(out.findLast((before) => before.means)?.means ?? '');
    // "Den Termin absagen muss ich auch noch"
    const rest = pieces.slice(i + 1).filter((next) => next.means);
    const must = MUST.test(means) && pieces[i - 1]?.part === 'verbs';
    if (must && rest[0]?.means === 'do' && ENDS.test(rest[1]?.means ?? ',')) rest.shift()!.means = '';
    if (must && ENDS.test(rest[0]?.means ?? ',')) {
      piece.means = '';
      out.push(piece);
      continue;
    }
    const stays = out.slice(start).some((before) => ASKS.test(before.means) || TELLS.test(before.means));
    // "Die Miete muss ich noch zahlen", "Oma anrufen nicht vergessen"
    if (part === 'lead' && CLAUSE.test(means)) {
      out.push(piece);
      under = out.length;
      parted = false;
      continue;
    }
    const leads =
      part === 'lead' &&
      !!means &&
      !stays &&
      !under &&
      out.length > start &&
      !(parted && /^(?:i|we) /.test(means));
    if (under && MUST.test(means)) piece.means = ''; // "weil ich um 8 da sein muss"
    if (part !== 'verbs' && !leads) {
      if (means && part !== 'when' && !/^\d/.test(means)) {
        // "Batterien kaufen sind leer"
        if (parted && means === 'are' && pieces[i + 1]?.part === 'when') piece.means = '';
        else if (parted && means === 'are') piece.means = ', they are';
        else if (parted && /^(?:expires|closes)$/.test(means)) piece.means = `, ${means}`;
        if (GOES_ON.test(means) || means === '(' || !actsFrom(pieces, i)) parted = false;
        else if (parted && !led && /\p{L}/u.test(means)) {
          out.push({ from: piece.from, to: piece.from, means: ',', added: true, tight: true });
          start = out.length;
          parted = false;
        }
      }
      out.push(piece);
      continue;
    }
    if (stays) {
      // "Kann ich die Steuer morgen machen?"
      const asks = out.findLastIndex((before, k) => k >= start && /^(?:can|should) i$/.test(before.means));
      if (asks >= 0 && part === 'verbs') out.splice(asks + 1, 0, piece);
      else out.push(piece);
      continue;
    }
    if (part === 'verbs' && out.at(-1)?.means === 'to' && out.length > start) out.pop(); // "die Blumen zu gießen"
    if (under) {
      let at = under;
      while (at < out.length && !isWhen(out, at)) at++;
      out.splice(at, 0, piece);
      continue;
    }
    // "Montag Feiertag, vorher einkaufen"
    const earlier = /^before that/.test(out[start]?.means ?? '') && allWhen(out, start);
    if (part === 'verbs' && earlier) {
      out.push(piece);
      continue;
    }
    let at = part === 'verbs' ? listStart(out, start, means) : start;
    while (at < out.length && out[at]!.part === 'lead') at++;
    // "Lösche Oma anrufen"
    if (part === 'verbs' && /^(?:delete|cancel|move)$/.test(out[at]?.means ?? '')) at++;
    const lead = at;
    while (at < out.length && isWhen(out, at)) at++;
    while (at > lead && at < out.length && LEADS_ON.test(out[at - 1]!.means)) at--; // "bis zum Sommer"
    // "Um 7 aufstehen": getting up at 7
    if (at === out.length && !sayWhen(out, start - 1)) at = ENDS.test(rest[0]?.means ?? ',') ? lead : at;
    else if (part === 'verbs') parted = true;
    out.splice(at, 0, piece);
  }
  return out;
}

const SAYS_LITTLE = /^(?:|an?|the|for|of|with|(?:any|some)thing(?: for)?|\d[\d.]*)$/;
/**
 * Among things that are bought, what nobody's table knows is one more, and all that is said of a thing goes with it:
 * "Hefe und Currypaste", "tofu, ciecierzyca w puszce, mleko 2x", "leche huevos y pan".
 */
function shopping(pieces: Piece[], from: number, to: number, isNew: boolean, speech: Speech): void {
  const { verb: acts, verbLast } = speech;
  const around = (i: number): boolean =>
    isWhen(pieces, i)
      ? !/ times$/.test(pieces[i]!.means)
      : /^(?:buy|get|order|add|finished|done|to the (?:shopping )?list|)$/.test(pieces[i]!.means);
  while (from < to && around(from)) from++;
  while (to > from && (around(to - 1) || LEADS_ON.test(pieces[to - 1]!.means))) to--;
  const list = pieces.slice(from, to);
  const isFood = ({ means }: Piece): boolean => !!phraseIn(FOOD, means.split(' '));
  const bare = !list.some(({ means }) => /^[,\n]$/.test(means));
  // "Kupić sznurek, worki na liście, rękawice": whatever it is, but "kupić bilet, jadę 30.10"
  const done = list.some(({ part, means }) => !part && acts?.test(` ${means}`));
  const buys =
    !done &&
    (pieces[from - 1] ?? pieces[to])?.means === 'buy' &&
    (list.some(({ means }, i) => means === 'and' && list[i - 2]?.means !== 'for') ||
      list.filter(({ means }) => means === ',').length > 1);
  // But "pan integral y leche"
  const several =
    bare && verbLast && isNew && list.filter(isFood).length > 1 && !list.some(({ part }) => part === 'lead');
  const goesOn = (piece: Piece, last?: Piece): boolean =>
    !!last &&
    (isFood(last) || (!last.part && !/e[rnms]?$/.test(last.means))) &&
    /^\p{L}{3,}$/u.test(piece.means) &&
    (!piece.part || isFood(piece));
  const things: Piece[][] = [[]];
  const parted = new Set<number>(); // by nothing that was said
  for (const piece of list)
    if (/^(?:,|and|\n)$/.test(piece.means)) things.push([]);
    else if (bare && isFood(piece) && things.at(-1)!.some(isFood)) parted.add(things.push([piece]) - 1);
    // "Reis Hähnchen Knoblauch Joghurt"
    else if (several && goesOn(piece, things.at(-1)!.at(-1))) parted.add(things.push([piece]) - 1);
    else things.at(-1)!.push(piece);
  const named = ({ part, means }: Piece): boolean => !part || part === 'words' || / times$/.test(means);
  const foods = things.filter((all) => all.some(isFood));
  // "Latte finito", "finita la farina"
  if (foods.length === things.length)
    for (const piece of pieces.slice(from > 0 ? from - 1 : 0, to + 1))
      if (/^(?:finished|done)$/.test(piece.means)) piece.means = '';
  // New things that nobody's table knows are bought, where nothing is said to be done with them
  const unknown =
    isNew &&
    !done &&
    things.length + foods.length > 2 &&
    things.every(
      (all) => foods.includes(all) || all.every(({ part, means }) => !part || SAYS_LITTLE.test(means)),
    );
  const free = unknown || buys;
  if (things.length < 2 || (!free && (!foods.length || foods.length * 2 < things.length))) return;
  // "Pilas y un filtro para la aspiradora"
  const isOne = (all: Piece[]): boolean => /^(?:an?|some)$/.test(all[0]?.means ?? '');
  if (!free && foods.length === 1 && things.some((all) => !all.some(isFood) && !isOne(all) && all.length > 1))
    return;
  if (!things.every((all) => all[0] && all.length < 6 && all.every(named))) return;
  const other = (all: Piece[]): boolean =>
    !foods.includes(all) &&
    !!all[isOne(all) ? 1 : 0]?.part &&
    !(unknown || /^(?:the|something|washing)\b/.test(all[0]!.means)) &&
    (!buys || all.some(({ means }) => ATTENDED.has(means) || TELLS.test(means)));
  if (things.some(other)) return;
  const known = new Set(list.map(({ means }) => means));
  for (const [i, all] of things.entries()) {
    const { means } = all.find(isFood) ?? { means: BOUGHT.findLast((one) => !known.has(one)) ?? '' };
    known.add(means);
    while (all[1] && /^(?:|the|a|an|some|of|a little|a bit)$/.test(all[0]!.means)) all.shift()!.means = '';
    const [first, ...more] = all;
    const { to } = all.at(-1)!;
    Object.assign(first!, { to, means: parted.has(i) ? `, ${means}` : means, part: 'words' });
    for (const piece of more) Object.assign(piece, { from: to, to, means: '' });
  }
}

/** "Jutro o 12 i w piątek o 9 rehabilitacja": what it is about stands before all that says when. */
function thingFirst(pieces: Piece[]): void {
  // "Za 40 min tramwaj" goes in 40 minutes, and doesn't take them
  if (/^in (?:an hour|\d+ (?:minutes|hours))$/.test(pieces[0]?.means ?? '') && pieces[1] && !pieces[1].part) {
    pieces.splice(endOf(pieces, -1) - 1, 0, ...pieces.splice(0, 1));
  }
  const and = pieces.findIndex(({ means }) => ENDS.test(means));
  if (pieces[and]?.means !== 'and' || !pieces.slice(0, and).some(({ means }) => /\d/.test(means))) return;
  const at = pieces.findIndex((_, i) => i !== and && !isWhen(pieces, i));
  if (at <= and + 1) return;
  pieces.unshift(...pieces.splice(at, endOf(pieces, at) - at));
}

/** "Lerngruppe di und do um 17 Uhr in der Bib": where and with whom comes before both days. */
function bothDays(pieces: Piece[]): void {
  const and = pieces.findIndex(
    ({ means }, i) =>
      /^on \d+ and \d/.test(means) || // "gara il 21 e 22 novembre a Pisa"
      (means === 'and' &&
        /day$/.test(pieces[i - 1]?.means ?? '') &&
        /^(?!to|birth|holi)\w+day\b/.test(pieces[i + 1]?.means ?? '')),
  );
  const at = pieces.findIndex((_, i) => i > and && !isWhen(pieces, i));
  if (and < 1 || !/^(?:in|at|to|with|for)\b/.test(pieces[at]?.means ?? '')) return;
  let from = pieces[and]!.means === 'and' ? and - 1 : and;
  while (from > 0 && isWhen(pieces, from - 1)) from--;
  if (!from || ENDS.test(pieces[from - 1]!.means)) return;
  pieces.splice(from, 0, ...pieces.splice(at, endOf(pieces, at) - at));
}

const ON = /^(?:on )?(?:(?!to|birth|holi|some)\w+day|tomorrow|the \d+th|\d+\/\d+|\d+ [a-z]{3,})$/;
/** "Ranger avant l'arrivée de maman vendredi à 18h", "bis zum Gig am 31.": it has to be done by then. */
function untilThen(pieces: readonly Piece[]): void {
  for (const [i, before] of pieces.entries()) {
    if (!/^(?:before\b(?! that).*|by)$/.test(before.means) || isWhen(pieces, i + 1)) continue;
    const rest = pieces.slice(i + 1, endOf(pieces, i));
    const day = rest.find(({ means }, k) => k && ON.test(means));
    const hour = rest.find((_, k) => k && /^at \d/.test(plain(rest.slice(k, k + 2))));
    const to = Math.max(...[day, hour].map((one) => (one ? rest.indexOf(one) : -1)));
    if (
      to < 0 ||
      /^(?:test|exam)s?$|\d/.test(
        plain(
          rest.slice(
            0,
            rest.findIndex((one) => one === day || one === hour),
          ),
        ),
      )
    )
      continue;
    const clause = before.part === 'lead';
    Object.assign(before, { means: hour ? 'by' : before.means.replace(/ .*/, ''), part: 'when' });
    for (const [k, piece] of rest.entries())
      if (piece !== day && piece !== hour && (k < to || (clause && piece.part === 'verbs'))) piece.means = '';
    if (day) day.means = day.means.replace('on ', '');
    else if (hour) hour.means = hour.means.replace(/^at ?/, '');
  }
}

/** "Faktury za wrzesień wysłać księgowej": the one verb of a thought, put before what it is about. */
function verbBefore(pieces: Piece[], isInfinitive: (piece: Piece) => boolean): void {
  for (let start = 0, end = 0; end <= pieces.length; end++) {
    if (end < pieces.length && !THOUGHT.test(pieces[end]!.means)) continue;
    const thought = pieces.slice(start, end);
    const of = thought.findIndex(({ means }, k) => /\p{L}/u.test(means) && !isWhen(thought, k));
    const at = thought.findIndex(({ part }) => part === 'verbs');
    const about = thought.slice(Math.max(of, 0), Math.max(at, 0));
    // But "kardiolog 3 listopada 11:20 wziąć wyniki" are two
    const isThing = about.every(({ means, part }) => (part === 'when' ? /^(?:for|by)\b/ : THING).test(means));
    if (about.length && isThing && isInfinitive(thought[at]!) && !/^[a-z]+ (?:to|for)$/.test(about[0]!.means))
      if (!thought.some(({ part }, k) => part === 'verbs' && k > at)) {
        let to = start + of;
        // "Maść i plastry kupić"
        for (let k = to; thought[at]!.means === 'buy' && k--; )
          if (isBought(pieces[k]!.means)) to = k;
          else if (!/^(?:,|and|)$/.test(pieces[k]!.means)) break;
        pieces.splice(to, 0, ...pieces.splice(start + at, 1));
      }
    start = end + 1;
  }
}

/** "Abonnement à résilier, carte à renouveler": what is to be done with a thing is said behind it. */
function toBeDone(pieces: Piece[], text: string): void {
  for (let i = 2; i < pieces.length; i++) {
    const [to, verb, next] = [pieces[i - 1]!, pieces[i]!, pieces[i + 1]];
    if (
      !/^(?:à|a|da|por)$/i.test(text.slice(to.from, to.to)) ||
      verb.part !== 'verbs' ||
      (next && next.part !== 'when' && !ENDS.test(next.means))
    )
      continue;
    const start = startOf(pieces, i);
    const thing = pieces.findIndex((_, k) => k >= start && !isWhen(pieces, k));
    const before = pieces.slice(start, i);
    // "Valise à faire la veille"
    if (verb.means === 'do' && thing === i - 2 && pieces[thing]!.part === 'verbs') to.means = verb.means = '';
    const told = before.some(({ part, means }) => part === 'verbs' || ASKS.test(means) || TELLS.test(means));
    if (thing >= i - 1 || told) continue;
    Object.assign(to, { means: '', part: 'words' }); // it stays in the name
    pieces.splice(thing, 0, ...pieces.splice(i, 1));
  }
}

/** "¿Mañana madrugo?" asks by its sign alone. */
function asksAloud(pieces: Piece[], acts: (piece: Piece) => boolean): void {
  for (let i = pieces.length - 1; i > 0; i--) {
    if (pieces[i]!.means !== '?' || pieces[i + 1]?.means === ')') continue;
    let from = i;
    while (from > 0 && !/^[.;!?\n]$/.test(pieces[from - 1]!.means)) from--;
    const thought = pieces.slice(from, i);
    // "Je suis occupé jeudi ?"
    const me = thought.find(({ means }) => /^(?:i(?: am|'m)|there is)$/.test(means));
    if (me) me.means = 'am i free';
    // "Domani è pieno?"
    const is = thought.findIndex(({ means }) => TELLS.test(means));
    if (is > 0 && thought[0]!.part === 'when') thought[is]!.means = '';
    // "Und morgen?"
    if (thought[0]?.means === 'and' && allWhen(thought, 1)) thought[0].means = 'what do i have';
    const said = thought.map(({ means }) => means).join(' ');
    if (/\b(?:wh\w+|how|do|did|am|is|are|can|could|should|will|remind)\b|^$/.test(said)) continue;
    const at = thought[0]?.from ?? 0;
    if (!thought.some(acts))
      pieces.splice(from, 0, {
        from: at,
        to: at,
        means: is > 0 ? 'do i have' : 'do i',
        part: 'lead',
        added: true,
      });
  }
}

/** "Tagliare l'erba buttare i cartoni" is two things, and "bici rotta, portarla dal meccanico" is one. */
function runsOn(pieces: Piece[], text: string, isInfinitive: (piece: Piece) => boolean): void {
  const acts = (piece: Piece): boolean => piece.part === 'verbs' && isInfinitive(piece);
  for (let i = 1; i < pieces.length; i++) {
    const piece = pieces[i]!;
    if (!acts(piece)) continue;
    const last = pieces[i - 1]!;
    const from = startOf(pieces, i - 1);
    const before = pieces.slice(from, i);
    if (last.means === ',' && /r(?:l[aeio]|ne)$/.test(text.slice(piece.from, piece.to))) {
      const thing = before.slice(0, -1);
      if (from || thing.length > 7 || thing.some(({ part }) => part && part !== 'words')) continue;
      piece.means = piece.means.replace(/ it$/, '');
      last.means = '';
      pieces.unshift(...pieces.splice(i, 1));
    } else if (
      !/^(?:verbs|lead)$/.test(last.part ?? '') &&
      !ENDS.test(last.means) &&
      !LEADS_ON.test(last.means) &&
      !GOES_ON.test(last.means) &&
      !/^(?:not|how|what|where|can i)$/.test(last.means) &&
      before.some(acts)
    )
      pieces.splice(i++, 0, { from: piece.from, to: piece.from, means: ',', added: true, tight: true });
  }
}

const INFINITIVE = /[aei]r(?:e|l[aeio]|[cmstv]i)?$|[dtv]re$|c$/;
const opensThought = (last: Piece | undefined): boolean =>
  !last || /^(?:lead|when)$/.test(last.part ?? '') || ENDS.test(last.means);
/** Small words that mean something else where they stand. */
function smallWords(pieces: readonly Piece[], isInfinitive: (piece: Piece) => boolean): void {
  let from = 0; // of the thought
  for (const [i, piece] of pieces.entries()) {
    const last = pieces[i - 1];
    const opens = opensThought(last);
    if (last && ENDS.test(last.means)) from = i;
    // "Paul um 4 vom Fußball abholen"
    if (/^(?:at )?\d/.test(last?.means ?? '') && isWhen(pieces, i - 1))
      piece.means = piece.means.replace(/^of\b/, 'from');
    // "Vokabeln lernen, 15 Minuten pro Tag bis zum Test am Freitag"
    if (/^(?:by|to)$/.test(piece.means) && /^(?:test|exam)$/.test(pieces[i + 1]?.means ?? ''))
      if (pieces.slice(0, i).some(({ means }) => /^every| a day$/.test(means))) piece.means = 'until';
    // "Acheter du pain", but "le prix du pain"
    if (/^(?:of|for) the$/.test(piece.means) && (opens || last?.part === 'verbs')) piece.means = 'some';
    // "Une facture à payer", "ricordami tra un'ora di chiamare"
    if (last && piece.part === 'verbs' && /^(?:at|from|of|for)$/.test(last.means) && isInfinitive(piece)) {
      last.means = 'to';
      // "L'amende est à payer d'ici le 28"
      const is = pieces[i - 2];
      if (/^(?:is|are)$/.test(is?.means ?? '')) is!.means = '';
    }
    // "Tot kwart over 8", "om half 9"
    if (/^(?:from .* )?(?:at|until|to|by|from|before|after|around)$/.test(last?.means ?? ''))
      piece.means = piece.means.replace(/^at (?=\d)/, '');
    // "Avant lundi matin": on Sunday at the latest
    if (/\bbefore$/.test(/day$/.test(last?.means ?? '') ? (pieces[i - 2]?.means ?? '') : (last?.means ?? '')))
      piece.means = piece.means.replace(/(?:^|(?<=day) )morning$/, '');
    // "Mettre la voiture au parking, il y a marché demain"
    if (piece.means === 'there is' && !allWhen(pieces, from, i)) {
      piece.means = 'because there is';
      if (last?.means === 'when') last.means = '';
    }
    // "Interrogazione martedì capitolo 4": the day is no part of the name
    const before = last?.part === 'when' ? '' : last?.means;
    const behind = pieces[i + (pieces[i + 1]?.means === '' ? 2 : 1)];
    if (
      piece.part === 'when' &&
      /^(?!to|birth|holi|some)\w+day(?: the \d+th)?$/.test(piece.means) &&
      before &&
      behind &&
      behind.part !== 'when'
    )
      if (
        !ENDS.test(behind.means) &&
        !/(?:\b(?:to|for|from|by|until|before|after|and|or|on|every|next|last)|\W)$/.test(before)
      )
        piece.means = `on ${piece.means}`;
    // "Devo passare in posta e alle 18 ho la riunione"
    let next = i + 1;
    while (next < pieces.length && isWhen(pieces, next)) next++;
    const led = pieces.slice(i + 1, next).findLast(({ part }) => part === 'lead');
    if (piece.means === 'and' && pieces[i + 1]?.part === 'when' && /^i have\b/.test(led?.means ?? ''))
      piece.means = ',';
    // "... y a las 13:30 comida con Elena"
    const is = pieces[next];
    if (
      piece.means === 'and' &&
      is?.part &&
      next > i + 1 &&
      /^at \d/.test(pieces[i + 1]!.means) &&
      !ENDS.test(is.means) &&
      !GOES_ON.test(is.means) &&
      !allWhen(pieces, from, i)
    )
      piece.means = ',';
    // "Hacerme la cama y ventilar": the rules take a bare verb for more of the same
    const alone = last && ENDS.test(last.means) && (!behind || ENDS.test(behind.means));
    if (alone && piece.part === 'verbs' && /^\w+$/.test(piece.means) && isInfinitive(piece))
      if (piece.means === ACT.means || actIn(pieces.slice(0, i))) piece.means += ' things';
  }
}

export interface Heard {
  /** What was said, in plain English. */
  text: string;
  /** It says when, and nothing else. */
  isTime: boolean;
  /**
   * English words as they were said; a name leaves out what the rules left out. `since`: where in the English its thing
   * begins, for "Matheklausur" and "Physikklausur" are both an "exam".
   */
  back(english: string, whole?: boolean, since?: number): string;
}

interface Found {
  raw: string;
  from: number;
  to: number;
}
const SHORT = /^(?!\p{Lu}{2})(?:nachm|[^\WAEIOUYaeiouy\d_]{1,4}|u|[Ff]am|[Tt]el|inkl)$/u;
/** The words of a text, where "3." is one if it can be a day. */
function piecesOf(text: string, { speech, whole, fold }: Table): Found[] {
  const found: Found[] = [];
  const days = speech.when.includes('{d}');
  const dates = speech.when.includes('{x}');
  for (const { 0: one, index: from } of text.matchAll(PIECE)) {
    // "Fam. Weber", "Di u. Do": no end of a sentence
    const short = one === '.' && from === found.at(-1)?.to && /^\s+\S/.test(text.slice(from + 1));
    if (short && SHORT.test(found.at(-1)!.raw))
      if (!whole.get(fold(found.at(-1)!.raw))?.some(({ said }) => said[1] === '.')) continue;
    // "A las 10:30." ends there, "am 3." and "3.10." name a day
    const isDay = (days && /^\d+\.$/.test(one)) || (dates && /^\d+\.\d[\d.]*\.$/.test(one));
    const raw = /^\d.*\.$/.test(one) && !isDay ? one.slice(0, -1) : one;
    const [last, before] = [found.at(-1), found.at(-2)];
    const at =
      before && whole.get(fold(before.raw))?.some(({ said, means }) => !said[1] && /^at/.test(means));
    const hour = speech.apart && last && /^\d\d?(h?)$/.exec(fold(last.raw));
    if (
      last &&
      hour &&
      (hour[1] ? /^[0-5]\d$/.test(raw) && !/^\s*(?:m|-)/.test(text.slice(from + 2)) : fold(raw) === 'h')
    ) {
      last.raw = hour[0] + (hour[1] ? raw : 'h');
      last.to = from + raw.length;
    } else if (speech.dotted?.test(raw) && last?.to === from && /^\d\d?$/.test(last.raw) && !at) {
      last.raw += '.';
      last.to += raw.length;
    } else found.push({ raw, from, to: from + raw.length });
    if (raw !== one) found.push({ raw: '.', from: from + raw.length, to: from + one.length });
  }
  return found;
}

/** Null where it is English already. In a name, words that are English as well say nothing of the language. */
export function hear(text: string, speech: Speech, name = false, isNew = false): Heard | null {
  const table = tableOf(speech);
  const found = piecesOf(text, table);
  const words = found.map(({ raw }) => table.fold(raw));
  let pieces: Piece[] = [];
  const tails = new Map<number, Piece>();
  let theirs = 0;
  let english = 0;
  const isAlone = (i: number): boolean => {
    const next = words[i + 1];
    if (next === undefined || SIGN.test(next)) return true;
    const { part, means = '' } = entryAt(table, words, i + 1)?.[0] ?? {};
    return part === 'when' && !/^(?:minutes?|hours?|days?|times?)\b/.test(means);
  };
  for (let i = 0; i < found.length; ) {
    const word = words[i]!;
    // 'Boek "De avonden" uitlezen': a title has nothing to say but itself
    const close = /^["“„«]$/.test(word) ? words.findIndex((one, k) => k > i && /^["“”»]$/.test(one)) : -1;
    if (close > i + 1 && close - i < 9 && close - i < words.length - 1) {
      const [{ from }, { to }] = [found[i]!, found[close]!];
      pieces.push({ from, to, means: text.slice(from, to) });
      i = close + 1;
      continue;
    }
    const tail = tails.get(i);
    const open = Math.min(...tails.keys()); // what stands behind it belongs to no entry that begins before
    const [one, all = 1] = (!tail && freeAt(table, open > i ? words.slice(0, open) : words, i)) || [];
    // "Papa-Wochenende", but "Mo-Fr"
    const [dash, head] = [pieces.at(-1), pieces.at(-2)];
    const joined =
      dash?.means === '-' &&
      dash.tight &&
      dash.to === found[i]!.from &&
      head?.part !== 'when' &&
      /\p{L}$/u.test(head?.means ?? '');
    const [entry, taken] = joined && one?.part === 'when' ? [undefined, 1] : [one, all];
    const half = !tail && (entry?.said.length ?? 0) < 2 ? halfAt(table, words, i) : undefined;
    // "Riportare la teglia a Martina": a name is no slip of "mattina".
    const isName = i > 0 && !speech.verbLast && /^\p{Lu}/u.test(found[i]!.raw);
    const slip = entry || half || tail || isName ? undefined : slipOf(table, word);
    const known =
      half?.[0] ??
      entry ??
      (slip ? table.whole.get(slip)?.find(({ said }) => said.length === 1) : undefined) ??
      (!tail &&
      speech.verb?.test(`${found[i - 1]?.raw ?? ''} ${found[i]!.raw}`) &&
      (speech.verbLast
        ? !/(?:^| )(?:about|with|for|by|of|after)$/.test(pieces.at(-1)?.means ?? '') &&
          closes(table, words, i + 1)
        : opensThought(pieces.at(-1)) || /^(?:at|to|for|from|of)$/.test(pieces.at(-1)!.means))
        ? ACT
        : undefined);
    const length = half ? 1 : taken;
    const { from, raw } = found[i]!;
    const { to } = found[i + length - 1]!;
    const numbers = words.slice(i, i + length).filter((each) => /^\d/.test(each));
    // "5 vor halb {n}"
    for (const word of known?.said ?? []) if (/^\d/.test(word)) numbers.splice(numbers.indexOf(word), 1);
    const piece: Piece = {
      ...tail,
      from,
      to,
      means: tail
        ? ''
        : known
          ? filledIn(known.means, numbers)
          : (/^\d/.test(word)
              ? ((/^at\b/.test(pieces.at(-1)?.means ?? '') ? undefined : inWords(raw, word)) ?? word)
              : ownWord(text.slice(from, to))
            )
              .replace(/['’](?=s$)/, '') // "foto's" are nobody's
              .replace(/^(\d+),(\d)$/, '$1.$2') // "18,50" is money, and no hour
              .replace(/^(?:[1-9]\d\d|\d+,\d\d)$/, (sum) =>
                isAlone(i) ? `${sum.replace(',', '.')} euros` : sum,
              ) // "loyer 620", too
              .replace(/^\d[.:][0-5]\d$/, (time) => (speech.dotted ? numberFor('{t}', time) : time))
              // With dots the rules take a telephone number for a day.
              .replace(/^0\d(?:\.\d\d){4}$/, (number) => number.replaceAll('.', ' ')),
      ...(known && { part: known.part }),
      tight: from > 0 && found[i - 1] !== undefined && from === (pieces.at(-1)?.to ?? -1),
    };
    if (speech.twelve && !/(?<![\d:.])0/.test(text.slice(from, to)))
      piece.means = piece.means.replace(/(?<!:)\b0(?=\d:)/g, '');
    if (tail) {
      Object.assign(tail, piece);
      tails.delete(i);
    } else if (half) tails.set(half[1], (piece.tail = { from: 0, to: 0, means: '', part: 'lead' }));
    // "22 października" is theirs, too
    const both = name && length === 1 && table.english.has(word);
    const isHour = /^\d/.test(word) && /\d\p{L}+\d/u.test(text.slice(from, to)); // "9u40"
    if (isHour || (known && !both && (known.said[0] === '{x}' || /\p{L}/u.test(text.slice(from, to)))))
      theirs += length;
    else if ((both || !known) && /\p{L}/u.test(word) && table.english.has(word)) english++;
    // "Theorie-examen halen": nothing comes between the two
    if (joined && !head!.part && /^(?:words|undefined)$/.test(`${piece.part}`)) {
      pieces.pop();
      Object.assign(head!, { to, means: `${head!.means} ${piece.means}`, part: piece.part });
    } else pieces.push(tail ?? piece);
    i += length;
  }
  // "Semmeln, Leberkäs, Senf"
  const listed = isNew && !english && words.filter((word) => word === ',').length > 1;
  if ((!theirs && !listed) || english > theirs) return null;
  // "Wagen zurückbringen, sonst zahl ich drauf": no work
  for (const [i, piece] of pieces.entries()) {
    if (piece.means !== 'otherwise') continue;
    const end = pieces.findIndex(({ means }, k) => k > i && SIGN.test(means));
    const rest = pieces.slice(i + 1, end < 0 ? undefined : end);
    piece.to = rest.at(-1)?.to ?? piece.to;
    Object.assign(piece, { means: i ? "because it won't work" : '', part: 'words' });
    for (const one of rest) if (i) one.means = '';
  }
  // "Lait + œufs"
  if (pieces.some(({ means }) => isBought(means)))
    for (const piece of pieces) piece.means = piece.means.replace(/^\+$/, ',');
  // "Hafermilch, Vollmilch" are two things, though one entry knows both.
  let start = 0; // of the thought
  const things = new Set<string>();
  /** It names something, and says nothing else. */
  const asSaid = (piece: Piece): Piece =>
    Object.assign(piece, { means: text.slice(piece.from, piece.to), part: undefined });
  const isInfinitive = ({ from, to }: Piece): boolean =>
    INFINITIVE.test(table.fold(text.slice(from, to)).replace(/ .*/, ''));
  unlist(pieces, text);
  for (const [i, piece] of pieces.entries()) {
    while (things.has(piece.means) && things.size < BOUGHT.length)
      piece.means = thing(BOUGHT.indexOf(piece.means) + 1);
    if (isBought(piece.means)) things.add(piece.means);
    const next = pieces[i + 1];
    const last = pieces[i - 1];
    if (speech.apart && last?.means === 'at' && !piece.part && /^\p{L}/u.test(text.slice(piece.from)))
      if (COUNT.has(piece.means) || /^\d/.test(piece.means)) last.means = 'with';
    // "Lui rendre son plat", "llevarlos al parque": what is done with it makes a thing of its own
    if (
      piece.part === 'verbs' &&
      / it$/.test(piece.means) &&
      next?.means &&
      next.part !== 'when' &&
      !ENDS.test(next.means)
    )
      piece.means = piece.means.slice(0, -3);
    if (
      last?.part === 'verbs' &&
      piece.means === 'to' &&
      speech.toWhom?.test(text.slice(piece.from, piece.to))
    ) {
      last.to = piece.to;
      piece.means = '';
    }
    // "La chica que limpia", "el grifo, que ya me trae loca"
    if (piece.part === 'verbs' && !isInfinitive(piece)) {
      const thought = pieces.slice(startOf(pieces, i), i);
      if (thought.some(({ from, part }) => part !== 'lead' && /^q(?:ue)? /.test(text.slice(from, from + 4))))
        asSaid(piece);
    }
    // "De boekhouder zijn papieren bezorgen": his, where its verb stands last
    if (piece.means === 'are' && speech.verbLast && next && !next.part && !SIGN.test(next.means))
      if (closed(pieces, i)) piece.means = 'their';
    // "O 21 tam gdzie zawsze" is no address
    if (next && !next.part && !SIGN.test(next.means))
      piece.means = piece.means.replace(/^at (?:1[3-9]|2[0-3])$/, '$&:00');
    const said = /^\d+$/.test(piece.means) && i > 0 && isWhen(pieces, i - 1);
    // "Brakuje faktur" is no list, and "wcześniej muszę skończyć" says when first
    if (piece.means === 'we are out of' && !pieces.some(({ means }) => isBought(means))) asSaid(piece);
    if (!speech.verbLast && last?.part === 'when' && next?.part === 'verbs' && MUST.test(piece.means)) {
      // But "contrôle vendredi faut que je révise" names something first
      const since = startOf(pieces, i);
      if (allWhen(pieces, since, i)) piece.means = '';
    }
    // "Do 18 wysłać raport", "maile do 12", but "14 do 16", "do 26 oddać" and "czynsz do 10"; "do 20 posprzątać" is either
    const [, until, n = 0] =
      (speech.many && !/\b\d\d?$/.test(`${last?.means}`) && /^(until|before) (\d+)$/.exec(piece.means)) || [];
    if (
      until &&
      (+n > 24 || until === 'before' || !next || ENDS.test(next.means) || /^(?:verbs|lead)$/.test(next.part!))
    ) {
      const by = until === 'until' ? 'by' : until;
      // "Zmiana dłuższa, do 23": no shift ends on the 23rd
      const isAway = (means: string): boolean =>
        (by === until ? /^day off$/ : /^(?:i am away|lecture|class)$/).test(means);
      if (
        (by !== until && +n < 25 && pieces.slice(0, i).some(({ means }) => means === 'shift')) ||
        (+n < 19 && pieces.some(({ means }) => isAway(means)))
      )
        piece.means = `until ${n}:00`;
      else if (/day$|tomorrow$/.test(last?.means ?? ''))
        piece.means = `${/^by/.test(last!.means) ? '' : 'by '}${n}:00`;
      else if (+n > (by === until ? 24 : 21) || pieces.slice(start).some(({ means }) => OWED.test(means)))
        piece.means = `${by} the ${n}th`;
      else if (+n < 19 || by === until) piece.means = `by ${n}:00`;
      else asSaid(piece);
    }
    // "Czw 19 bieganie", but "pt 10 jajek"
    if (said && next && speech.many && DAY.test(pieces[i - 1]!.means) && fits(piece.means, '{h}'))
      if (
        next.part === 'verbs' ||
        (next.part === 'words' && !speech.many.test(text.slice(next.from, next.to)) && !isBought(next.means))
      )
        Object.assign(piece, { means: `at ${piece.means}:00`, part: 'when' });
    if (said && next && !next.part && speech.many?.test(next.means)) {
      piece.means += `-${next.means}`;
      piece.to = next.to;
      next.means = '';
    }
    // "Bevor der Zug um 2 losfährt": the verb ends it, whatever it is
    if (speech.verbLast && CLAUSE.test(piece.means) && piece.part === 'lead') {
      const verb = pieces[endOf(pieces, i) - 1]!;
      if ((!verb.part || !verb.means) && /^before/.test(piece.means))
        Object.assign(verb, { means: 'comes', part: 'verbs' });
    }
    // "Tisch abschleifen und ölen" is one, and "kann ich ausschlafen" none
    if (last && ENDS.test(last.means)) start = i;
    const asks = ASKS.test(pieces[start]?.means ?? '');
    // "Demander à Paul de venir samedi": that is what is asked, and no day to ask on; "appeler s'il pleut demain" has one
    const thought = speech.verbLast ? [] : pieces.slice(start, i);
    const asked = /^(?:ask|tell|check)$/.test(
      thought.find((_, k) => !isWhen(pieces, start + k))?.means ?? '',
    );
    const isIf = /^if\b/.test(piece.means) && actIn(thought);
    if (isIf || (asked && /^(?:for|of|to)$/.test(piece.means) && next?.part === 'verbs')) {
      const rest = pieces.slice(i + 1, endOf(pieces, i));
      if (asked || rest.some(({ means }) => DAYS.test(means))) {
        if (isIf) piece.means = 'about';
        for (const one of rest) if (asked || one.part !== 'when') asSaid(one);
      }
    }
    if (speech.verbLast && piece.means === ACT.means && (asks || pieces[i - 1]?.means === 'and'))
      pieces[i] = { ...piece, means: text.slice(piece.from, piece.to), part: 'words' };
  }
  for (const [i, piece] of pieces.entries()) {
    const before = pieces[i - 1]?.means ?? '';
    // "pt 23.10": the date says which Friday, and is no other day
    if (/day$/.test(before)) piece.means = piece.means.replace(/^on (?=\d|the \d+th$)/, '');
    // "Heute anrufen, so 18 Uhr": about then, and no Sunday
    if (/^sunday at/.test(piece.means) && /^so /.test(text.slice(piece.from)))
      if (pieces.slice(0, i).some(({ means }) => /^(?:to(?:day|night)|tomorrow|.*\wday)\b/.test(means)))
        piece.means = piece.means.replace('sunday ', '');
    // "Freitag Mittag 13 Uhr"
    if (/ noon$/.test(before) && /^(?:at )?\d/.test(piece.means))
      pieces[i - 1]!.means = before.replace(/ ?at noon$/, '');
    // "W weekend 24-25 października"
    if (before === 'this weekend' && /^\d+-\d+$/.test(piece.means)) pieces[i - 1]!.means = '';
    // "mañana 15 de octubre"
    if (/^(?:today|tomorrow)$/.test(before) && DATE.test(piece.means)) piece.means = '';
    // "Avant le 1/11 23h59"
    if (before === 'the' && DATE.test(piece.means)) pieces[i - 1]!.means = '';
  }
  const raw = ({ from, to }: Piece): string => table.fold(text.slice(from, to));
  for (const [i, piece] of pieces.entries()) {
    const day = speech.perhaps?.[raw(piece)];
    if (!day) continue;
    const [last, next] = [pieces[i - 1], pieces[i + 1]];
    // "Ma, wo en vr", "za en zo"
    const joins = ({ means }: Piece): boolean => !/^(?:|,|and|to|until|by|[+&/-])$/.test(means);
    const beside = [pieces.slice(0, i).findLast(joins), pieces.slice(i + 1).find(joins)];
    // "Inleveren ma voor 23:59", "rapport inleveren ma", but "bel ma", "bij pa en ma", "ma bellen"
    const ends = day === 'monday' && i > 1 && (!next || SIGN.test(next.means));
    const led =
      !last ||
      (last.part === 'verbs' ? !/en$/.test(raw(last)) : LEADS_ON.test(last.means) || last.means === 'and');
    const timed =
      /^(?:at|by|from|until|before|after|around)\b|^\d/.test(next?.means ?? '') && isWhen(pieces, i + 1);
    if (
      (timed && !(led && last)) ||
      (ends && !led) ||
      beside.some((one) => one && /^[a-z]{2,3}(?: |$)/.test(raw(one)) && /^\w+day\b/.test(one.means))
    )
      Object.assign(piece, { means: day, part: 'when' });
  }
  smallWords(pieces, isInfinitive);
  toBeDone(pieces, text);
  if (speech.runsOn) runsOn(pieces, text, isInfinitive);
  dayLast(pieces);
  days(pieces);
  // A line for each thing, or a line for all of them
  for (const ends of [/^(?:undefined|[.;!?:])$/, /^(?:undefined|[.;!?:\n])$/])
    for (let to = 0, from = 0; to <= pieces.length; to++)
      if (ends.test(`${pieces[to]?.means}`)) {
        shopping(pieces, from, to, isNew, speech);
        from = to + 1;
      }
  bothDays(pieces);
  untilThen(pieces);

  commas(pieces);
  // "Freitag den 23. frei", "fällig am 22.": a dot would end the sentence
  for (const [i, piece] of pieces.entries())
    if (pieces[i + 1] || pieces[i - 1]?.means === 'due')
      piece.means = piece.means.replace(/^(\d\d?)\.$/, '$1th');
  // "Venerdì finisco presto?" asks, "comprare il latte?" is to be done.
  if (speech.verbFree) verbBefore(pieces, isInfinitive);
  asksAloud(
    pieces,
    (piece) => piece.part === 'verbs' && (!!speech.verbLast || !speech.verb || isInfinitive(piece)),
  );
  thingFirst(pieces);
  thenThere(pieces);
  if (speech.verbLast) pieces = duties(verbsFirst(pieces));
  // "Heute kochen, einkaufen muss ich auch noch"
  const spoken = pieces.filter(({ means }) => means);
  for (const [i, piece] of spoken.entries())
    if (piece.means === 'buy' && [i - 1, i + 1].every((k) => ENDS.test(spoken[k]?.means ?? ',')))
      piece.means = 'go shopping';
  // "Besuch Samstag, vorher saugen und Torte holen": both before it
  for (const [i, piece] of pieces.entries())
    if (piece.means === 'and' && pieces[i + 1]?.part === 'verbs')
      if (/before that[^.;\n]*$/.test(plain(pieces.slice(0, i)))) piece.means = ', before that ,';

  // The English text, and which piece each of its words came from.
  let said = '';
  const from: { word: string; piece: Piece; end: number }[] = [];
  for (const piece of pieces) {
    if (!piece.means || (!said && /^[:,;.]$/.test(piece.means))) continue;
    // "Do they have ..." tells of somebody, and so the rules take "do" for something that is told
    // "I have to do canelones" is told as well
    if (piece.means === 'do' && /\bi have to$/.test(said)) piece.means = 'make';
    if (piece.part === 'verbs' && !/ to$/.test(said))
      piece.means = piece.means.replace(/^do(?: (?=the )|(?= |$))/, (word) => (word === 'do' ? 'make' : ''));
    const sign = /^[^\p{L}\d]$/u.test(piece.means);
    const close =
      piece.tight && (sign || /[^\p{L}\d]$/u.test(said) || (!piece.part && !from.at(-1)?.piece.part));
    said += `${said && !close && !said.endsWith('\n') && piece.means !== '\n' ? ' ' : ''}${piece.means}`;
    for (const [word] of piece.means.matchAll(PIECE))
      from.push({ word: fold(word), piece, end: said.length });
  }

  if (!/[\p{L}\d]/u.test(said)) return null;

  const stands = new Map<string, number[]>();
  for (const [i, { word }] of from.entries()) {
    const places = stands.get(word);
    if (places) places.push(i);
    else stands.set(word, [i]);
  }
  const after = (word: string, at: number): number => stands.get(word)?.find((i) => i > at) ?? -1;
  const back = (english: string, whole = false, since = 0, turned = false): string => {
    const asked = [...english.matchAll(PIECE)].map(([word]) => fold(word));
    if (!asked.length) return english;
    // The place where its words stand closest together.
    let best: Piece[] = [];
    let span = Number.POSITIVE_INFINITY;
    // "Prüfung in BWL" is the "Bwl exam"
    const exam = asked.at(-1)!;
    const orders = /^(?:exam|test)$/.test(exam) ? [asked, [exam, ...asked.slice(0, -1)]] : [asked];
    const isBefore = (i: number): number => +(from[i]!.end <= since);
    const starts = orders.flatMap((order) =>
      (stands.get(order[0]!) ?? [])
        .slice(0, 50)
        .sort((a, b) => isBefore(a) - isBefore(b) || a - b)
        .map((start) => ({ order, start })),
    );
    for (const { order, start } of starts) {
      if (best.length === asked.length && span < asked.length) break;
      const places = [start];
      for (const word of order.slice(1)) {
        const next = after(word, places.at(-1)!);
        if (next >= 0) places.push(next);
      }
      const at = places.at(-1)!;
      // "With the band at 19:30 at the studio": what stands nearest to the next word is meant.
      for (let i = places.length - 2; i > 0; i--)
        while (places[i]! + 1 < places[i + 1]!) {
          const next = after(from[places[i]!]!.word, places[i]!);
          if (next < 0 || next >= places[i + 1]!) break;
          places[i] = next;
        }
      const pieces = places.map((place) => from[place]!.piece);
      if (pieces.length > best.length || (pieces.length === best.length && at - start < span)) {
        best = pieces;
        span = at - start;
      }
    }
    // "Revisar el contrato y firmarlo": the rules say what "lo" is, and nobody else has to
    const verb = from.find(({ word, piece }) => word === asked[0] && / it$/.test(piece.means))?.piece;
    // "El DNI caduca el 15, renovarlo": what it is was told before
    const about = asked.filter((word) => !verb?.means.split(' ').includes(word));
    const told = pieces.some(({ from, part }) => part === 'verbs' && from < (verb?.from ?? 0));
    if (verb && !whole && !told && about.length && best.every((piece) => piece === verb))
      if (about.every((word) => stands.has(word)))
        return `${back(about.join(' '), false, since).replace(/^./u, (letter) => letter.toUpperCase())}: ${text.slice(verb.from, verb.to).toLowerCase()}`;
    const names = verb && best.length * 2 < asked.length;
    if (names) best = [verb];
    const stood = [...new Set(best.flatMap((piece) => (piece.tail ? [piece, piece.tail] : [piece])))]
      .filter((piece) => !piece.added)
      .sort((a, b) => a.from - b.from);
    const [first, last] = [stood[0], stood.at(-1)];
    if (!first || !last || (best.length * 2 < asked.length && !names)) {
      // "Englisch Essay, Donnerstag abgeben": the rules put its verb before it
      const other = turned
        ? english
        : english.replace(/^(\S+(?: (?:up|off|out|back|away))?) (.+)$/s, '$2 $1');
      const found = other === english ? other : back(other, whole, since, true);
      if (found === other) return speech.say[english] ?? english;
      return found.slice(0, 1).toUpperCase() + found.slice(1);
    }
    if (whole) return text.slice(first.from, last.to);
    if (stood.length > 1 && /^(?:the|a|some)$/.test(first.means)) stood.shift();
    let out = '';
    let end = stood[0]!.from;
    for (const piece of stood) {
      const between = text.slice(end, piece.from);
      const part = text.slice(piece.from, piece.to);
      // "Si le passeport est encore valable": words that say nothing stay in the middle of a name.
      const blank = /^\.?\s*$/.test(between);
      const idle =
        !blank &&
        !speech.verbLast &&
        pieces.every(
          ({ from, to, means, part }) => from < end || to > piece.from || (!means && part !== 'when'),
        );
      out += `${idle || blank ? between : /^[,;:]/.test(part) ? '' : ' '}${part}`;
      end = piece.to;
    }
    const name = speech.say[out.trim()] ?? out.trim();
    return /^[\p{Lu}\d]/u.test(english) ? name.slice(0, 1).toUpperCase() + name.slice(1) : name;
  };
  const isTime = pieces.every(({ means, part }) => !means || part === 'when' || SIGN.test(means));
  return { text: said, isTime, back };
}

/** "Madame Petit 8h, madame Roux 10h30 demain": both are tomorrow. */
function dayLast(pieces: Piece[]): void {
  // "Foot à 19h ce soir jusqu'à 21h"
  for (const [i, end] of pieces.entries()) {
    const from = startOf(pieces, i);
    const begin = pieces.slice(from, i).find(({ means }) => /^at \d+:\d\S*$/.test(means));
    if (!/^until \d+:/.test(end.means) || !begin) continue;
    begin.means = `${begin.means.replace('at', 'from')} ${end.means.replace('until', 'to')}`;
    end.means = '';
  }
  const day = pieces.at(-1);
  const hours = pieces.filter(({ means }) => /^at \d/.test(means)).length;
  const ends = pieces.filter(({ means }) => ENDS.test(means));
  if (!day || !DAYS.test(day.means) || hours < 2 || ends.length !== hours - 1) return;
  if (pieces.filter(({ part, means }) => part === 'when' && !/^at \d/.test(means)).length < 2)
    pieces.unshift(pieces.pop()!);
}
