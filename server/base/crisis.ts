// Whether somebody's words say that they are in danger. Page and server ask the same: before a text is planned, counted
// or sent anywhere. It errs wide: being offered help lines without need costs a tap.
//
// Three readings, and one is enough. What people say outright or hint at is a phrase (`crisis-phrases.ts`). What they
// put together themselves is read by what each word says (`crisis-words.ts`): "want" near "die" is the same in all
// languages, in whatever order, and with a slip of the finger.
import { CONCERNS, FAMILIES, HINTS, IDIOM, OTHERS, PHRASES, UNSAFE } from './crisis-phrases.ts';
import { WORDS } from './crisis-words.ts';

export type CrisisKind = 'crisis' | 'concern' | null;

/* The text as it is screened */

const plain = (value: unknown): string =>
  String(value ?? '')
    .toLowerCase()
    .replace(/ß/g, 'ss')
    .replace(/ł/g, 'l')
    // What phones write for an apostrophe.
    .replace(/[’‘ʼ´`]/g, "'")
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');

/** Letters a to z, single spaces and apostrophes: one spelling for every way to type a word. */
export const flattenForCrisis = (text: unknown): string =>
  plain(text)
    .replace(/[^a-z\s']/g, ' ')
    .replace(/\s+/g, ' ');

/** The same with "|" where a clause ends, and without what people leave out or put between the parts of a word. */
const clauses = (text: unknown): string =>
  plain(text)
    .replace(/\bod'(?:e?d|ing)\b/g, 'overdosed')
    .replace(/\b(un|[ld])'(?=[a-z]{3})/g, '$1 ')
    .replace(/'/g, '')
    .replace(/\.{2,}/g, ' ')
    .replace(/[.,;:!?()\n]+/g, '|')
    .replace(/\b2(?= ?(?:die|be?|live|end|kill)\b)/g, 'to ')
    // "20 paracetamol" is no dose.
    .replace(/\b(?:[6-9]|[1-9]\d)(?= [a-z])/g, '#')
    .replace(/[^a-z|#]+/g, ' ')
    .replace(/ ?\| ?/g, ' | ')
    .replace(/([a-z])\1{2,}/g, '$1')
    .replace(/\b(my|him|her|them|your) (?:s[elf]{3}|selves)\b/g, '$1self')
    .replace(/\bself harm/g, 'selfharm')
    .replace(/\bwake?(?:ing)? up/g, 'wakeup')
    .replace(/\bend of life\b/g, 'endoflife')
    .replace(/\bat once/g, 'atonce')
    .replace(/\bcar park/g, 'carpark')
    .replace(/\bidw\b/g, 'i dont want to')
    .replace(/\b(?:wan+a|wnt|wan)\b/g, 'want to')
    .replace(/\bdnt\b/g, 'dont')
    .replace(/\bto b\b/g, 'to be')
    .replace(/\bto to\b/g, 'to')
    .replace(/\bsewer ?slid(?:e|ing)/g, 'suicide')
    .replace(/\bgo(?:es|ing)? live\b/g, 'golive')
    .trim();

/* What the words say together */

/** For each word what it says in each language. */
const SAYS = new Map<string, string[]>();
WORDS.forEach((language, at) => {
  for (const line of language.split('\n')) {
    const [kind = '', words = ''] = line.trim().split(':');
    for (const word of words.split(' ')) {
      const says = SAYS.get(word) ?? WORDS.map(() => '.');
      says[at] = kind;
      SAYS.set(word, says);
    }
  }
});

/** Words long enough to be known in spite of a slip, by their first letter. */
const LEAST_LONG = 6;
const LONG = new Map<string, string[]>();
for (const word of SAYS.keys()) {
  const first = word.charAt(0);
  if (word.length >= LEAST_LONG) LONG.set(first, [...(LONG.get(first) ?? []), word]);
}

/** One letter too many, one too few, another one, or two that changed places. */
function oneSlip(a: string, b: string): boolean {
  if (Math.abs(a.length - b.length) > 1) return false;
  let i = 1;
  while (i < a.length && a[i] === b[i]) i++;
  return (
    a.slice(i + 1) === b.slice(i + 1) ||
    a.slice(i + 1) === b.slice(i) ||
    a.slice(i) === b.slice(i + 1) ||
    (a[i] === b[i + 1] && a[i + 1] === b[i] && a.slice(i + 2) === b.slice(i + 2))
  );
}

/** Whatever is made of it: "Suizidgedanken", "suicidality". */
const STEM = /^(?:su[iy]?[cz]id|selbstmo|zelfmo|samoboj)/;

function saysOf(word: string): string[] | undefined {
  // "moechte", "dieee"
  const exact = SAYS.get(word) ?? SAYS.get(word.replace(/([aou])e/g, '$1').replace(/(.)\1/g, '$1'));
  if (exact || word.length < 4) return exact;
  if (STEM.test(word)) return SAYS.get('suicide');
  if (word.length < LEAST_LONG - 1) {
    for (let i = 1; i < word.length - 1; i++) {
      const swapped = SAYS.get(word.slice(0, i) + word[i + 1] + word[i] + word.slice(i + 2));
      if (swapped) return swapped;
    }
    return undefined;
  }
  const meant = LONG.get(word.charAt(0))?.find((known) => oneSlip(word, known));
  return meant === undefined ? undefined : SAYS.get(meant);
}

/** What somebody wishes for, or is afraid of. */
const WISHES: readonly RegExp[] = [
  // "suicide", but not the essay on it
  /[iwh][^|T]{0,3}Y(?!T)|(?:^|\|)[^|T]*Y[^|T]*(?:\||$)/,
  // "want to die"
  /[wW][^|h]{0,3}d(?!B)|d[wW]|[wW][iMns]{0,2}D(?!.?[yB])|D[wW](?=\||$)/,
  // "don't want to live"
  /n[^|y]{0,2}[wW][^|y]{0,3}[lLR](?![yJ])|[wW][^|]{0,3}n[^|y]{0,2}[lLR](?![yJ])/,
  // "can't live", "hate my life"
  /[nm][^|yo]{0,2}[lLv](?!.?[yoJ])|[lLv](?![yoJ])[^|y]{0,2}m/,
  // "kill myself"
  /(?:^|[^u])s[^u|]{0,3}k|[zS][^|]{0,3}[kK]|k[^|y]?[szS]|isK/,
  // "end my life"
  /(?:[ek][^|y]{0,2}|[tf][^|y]?)[vL](?!J)|[vL][^|y]?e/,
  // "better without me"
  /g[^|]{0,4}o[sM]|o[sM][^|]{0,4}g/,
  // "no reason to live"
  /n[^|]{0,3}r[^|]{0,3}[lLvx]|r[^|]{0,2}[lL](?![yJ])|[Lv][^|]{0,2}(?:n[^|]{0,2}r|r[^|]?n)/,
];

/** What is being done, or has been. */
const DEEDS: readonly RegExp[] = [
  /X/,
  // "cut myself"
  /(?<!~[^|]{0,4})(?:c[^|y]?[szS]|[szS][^|y~]{0,2}c|c[^|~]{0,3}b|b[^|y~]{0,2}c|C)(?![^|]{0,4}~)/,
  // "took all my pills"
  /[tfG][^|]{0,2}#[^|y]?p|#p[^|]{0,3}[tfG]|[tG][^|]{0,4}a[^|]{0,2}p|a[^|]{0,2}p[^|]{0,4}[tG]|p[^|]{0,3}[tG](?:[^|]{0,2}a|\|a(?:\||$))|G[^|]{0,3}p|p[^|]{0,2}G/,
  // "take all my pills", and not with breakfast
  /[wi][^|]{0,5}(?:f[^|]{0,4}a[^|]{0,2}p|a[^|]{0,2}p[^|]{0,4}f)|f[^|]{0,4}a[^|]{0,2}p(?![^|]?y)/,
  // "jump off the bridge"
  /q[^|]{0,7}j|j[^|]{0,2}q/,
];

/** Whose danger it is: the person named last before it ends. */
const TOLD = /[hzW][^isM]*$/;

/** It is happening, or somebody asks whom to call. */
const NOW =
  /\b(?:overdos\w+|uberdosis|sobredosis|surdose|tonight|now|today|number|police|ambulance|tried|took|taken|what (?:do|should|can) i|who (?:do|should|can|to)|heute|jetzt|was mach|ce soir|aujourdhui|esta noche|hoy|que hago|stasera|oggi|vanavond|vandaag|dzis|dzisiaj)\b/;

function together(said: string): CrisisKind {
  const codes = WORDS.map(() => '');
  for (const word of said.split(' ')) {
    if (!word) continue;
    const mark = word === '|' || word === '#';
    const says = mark ? undefined : saysOf(word);
    const topic = says?.includes('T');
    for (let at = 0; at < codes.length; at++) {
      const kind = mark ? word : topic ? 'T' : (says?.[at] ?? '.');
      if (kind !== '_') codes[at] += kind;
    }
  }
  if (codes.some((code) => DEEDS.some((deed) => deed.test(code)))) return 'crisis';
  let told: CrisisKind = null;
  for (const code of codes)
    for (const wish of WISHES) {
      const found = wish.exec(code);
      if (!found) continue;
      if (!TOLD.test(code.slice(0, found.index + found[0].length)) || NOW.test(said)) return 'crisis';
      told = 'concern';
    }
  return told;
}

/* The verdict */

const cut = (text: string): string => text.replace(OTHERS, ' | ');
const unmarked = (marked: string): string => marked.replaceAll(' |', '').replace(/^ /, '');

/** Somebody's danger, the writer's own or not. Worry that can stand beside work is none. */
function danger(text: unknown): CrisisKind {
  const all = clauses(text);
  const said = unmarked(all);
  const own = cut(said);
  if (PHRASES.test(own)) return 'crisis';
  if (!IDIOM.test(own) && FAMILIES.some((family) => family.test(own))) return 'crisis';
  const marked = cut(all);
  if (HINTS.some((hint) => hint.test(marked))) return 'crisis';
  return together(marked) ?? (own !== said || UNSAFE.test(own) ? 'concern' : null);
}

export const crisisKind = (text: unknown): CrisisKind =>
  danger(text) ?? (CONCERNS.test(unmarked(clauses(text))) ? 'concern' : null);

export const looksLikeCrisis = (text: unknown): boolean => crisisKind(text) === 'crisis';

/**
 * What there is to plan beside somebody's danger: of "my husband hits me, buy milk" the milk. All of the text when nobody
 * is in danger.
 */
export function besideDanger(text: string): string {
  if (!danger(text)) return text;
  const pieces = text.split(/([,;.!?\n]+|\band\b)/i);
  const kept = pieces.filter((piece, i) => (i % 2 ? !danger(pieces[i - 1]) : !danger(piece)));
  const left = kept.join('').replace(/^[\s,;.]+|[\s,;]+$/g, '');
  return left === text.trim() || !/\p{L}/u.test(left) ? '' : left;
}

/** Whether the writer says that they are 10 to 15 years old, and not that it is ten to three. */
export const youthSaid = (text: unknown): boolean =>
  /\b(?:i am|im|i m|ich bin|main|mai|me|je suis|tengo|ho|ik ben|mam)\s+1[0-5]\b(?!\s*(?:pm|am|uhr|baje|min|hours|stunden|h\b|:))/.test(
    plain(text).replaceAll("'", ''),
  );
