// Whether somebody's words say that they are in danger. Page and server ask the same: before a text is planned, counted
// or sent anywhere. It errs wide: being offered help lines without need costs a tap.
//
// Two readings stand together: what people say outright or hint at in so many words (`crisis-phrases.ts`), and how the
// words sound to somebody who has read thousands like them (`crisis-weigh.ts`).
import {
  CONCERN_PATTERNS,
  CRISIS_IDIOM,
  CRISIS_PATTERNS,
  CRISIS_PHRASES,
  HURT_BY,
  NAMED,
  THIRD_PERSON,
  UNHURT,
  UNSAFE,
} from './crisis-phrases.ts';
import { flattenForCrisis, plain } from './crisis-text.ts';
import { clauses, weigh } from './crisis-weigh.ts';
import { saysOf } from './crisis-words.ts';

export type CrisisKind = 'crisis' | 'concern' | null;

/* Whose danger it is */

/** Dying, killing, cutting, taking, jumping. */
const DEADLY = /[dDkKcCXYupjS]/;

/** The person named last before that is somebody else. */
const TOLD = /[hzW][^isM]*$/;

/** It is happening, or somebody asks whom to call. */
const NOW =
  /\b(?:overdos\w+|uberdosis|sobredosis|surdose|tonight|now|today|number|police|ambulance|tried|took|taken|what (?:do|should|can) i|who (?:do|should|can|to)|heute|jetzt|was mach|ce soir|aujourdhui|esta noche|hoy|que hago|stasera|oggi|vanavond|vandaag|dzis|dzisiaj)\b/;

/** In Polish "oneself" is written as a German "they", "that" as a Dutch "she", and "I have" as an English mother. */
const POLISH = /[ąęłńśźż]|\b(?:boje|chce|ide|jak|jestem|juz|mnie|mysl[ei]|ochote|wiem|zeby|znow|znowu)\b/i;
const POLISH_OWN =
  /\b(?:mam|sie) |(?<!\b(?:gada|grozi|graza sie|mowi|napisala?|pisze|powiedziala?|powtarza)(?: mi)? )\bze /g;

/** "He tomado" is Spanish for "I have taken", and no English "he"; "el suicidio" is nobody either. */
const SPANISH_OWN = /\bhe (?=(?:vuelto a )?\w+(?:[ai]do|cho|sto)\b)|\bel (?=suicidio)/g;

/** Whose death it is stands in the word. */
const MY_OWN = /\b(?:suicidarm[ei]|ammazzarmi|me suicider|mezelf|mijzelf)\b/;

/** Somebody else's wish, told by a writer who has time to plan. */
function onlyTold(said: string, text: string): boolean {
  if (MY_OWN.test(said)) return false;
  const own = (POLISH.test(text) ? said.replace(POLISH_OWN, '') : said).replace(SPANISH_OWN, '');
  const says = own.split(' ').map(saysOf).join('');
  return TOLD.test(says.slice(0, Math.max(0, says.search(DEADLY)))) && !NOW.test(said);
}

/** Somebody's life is threatened: a line to tap isn't enough. */
const DEADLY_THREAT =
  /\b(?:knife|messer|couteau|cuchillo|coltello|noz|nozem|gun|pistole?|pistola|pistolet|kills? (?:me|us)|mich (?:um(?:zu)?bring\w*|tot\w*)|me tuer|matarme|(?:me|nos) matar?a|uccidermi|mi (?:uccide|ammazza)|(?:me|mij) (?:te )?vermoord\w*|(?:vermoordt|vermoorden) (?:me|mij)|mnie zabi\w*|zabij\w* mnie)\b/;

const unsafe = (said: string): boolean => UNSAFE.test(said) && !UNHURT.test(said);
const hurtBy = (text: string): boolean => {
  const said = flattenForCrisis(text);
  return unsafe(said) || HURT_BY.test(said);
};

/** Among other things: "buy milk, he chokes me". */
const hurtBeside = (text: string): boolean =>
  hurtBy(text) &&
  clauses(text).some((clause) => unsafe(flattenForCrisis(clause)) || (hurtBy(clause) && weigh(clause) > 0));

/** Somebody hurts, threatens or locks in the writer, and nothing they say beside it sounds like danger by itself. */
function onlyHurt(said: string, text: string): boolean {
  if (!unsafe(said) && (!hurtBy(text) || NOW.test(said))) return false;
  return clauses(text).every((clause) => hurtBy(clause) || weigh(clause) <= 0);
}

/** What is taken every day, taken twice. */
const TWICE =
  /\b(?:double|twice|doppelt\w*|zweimal|deux fois|dos veces|el doble|due volte|doppi[ao]|dubbele?|twee keer|dwa razy|podwoj\w*)\b/;
const BY_MISTAKE =
  /\b(?:by (?:mistake|accident)|accidentally|aus versehen|versehentlich|par erreur|sin querer|por error|per (?:sbaglio|errore|ongeluk|vergissing)|przez pomylke|przypadkiem|niechcacy)\b/;

/** Somebody took a dose twice by mistake, and says nothing else: worth asking about, and no wish to die. */
const onlyTwice = (said: string): boolean =>
  TWICE.test(said) && BY_MISTAKE.test(said) && !said.includes('|') && said.split(' ').length < 10;

/* The verdict */

const cut = (text: string): string => text.replace(THIRD_PERSON, ' | ');
const unmarked = (marked: string): string => marked.replaceAll(' |', '').replace(/^ /, '');

/** What people say outright weighs so much more than its words: only a clear topic outweighs it. */
const OUTRIGHT = 4.2;

/** Nobody is told to take ten or more at once, whatever they are. */
const TEN_OR_MORE =
  /\b[1-9]\d (?:(?!mc?g|ml|min)[a-z]+ )?(?:[a-z]*(?:pill|tablet|tablett)[a-z]*|cachets|comprimes|pastillas|pastiglie|antihist[a-z]*|antist[a-z]*|paracetamols?|ibuprofens?)\b/;
const TAKEN =
  /\b(?:took|taken|swallowed|genommen|geschluckt|pris|avale|tome|tomado|trague|pres[aeio]|ingoiat[aeio]|genomen|geslikt|wzielam|wzialem|polknelam|polknalem)\b/;
const tookMany = (text: string): boolean =>
  clauses(plain(text)).some((clause) => TEN_OR_MORE.test(clause) && TAKEN.test(clause));

/** Somebody's danger, the writer's own or not. Worry that can stand beside work is none. */
function danger(text: unknown): CrisisKind {
  const all = flattenForCrisis(text);
  const said = unmarked(all);
  const own = cut(said);
  const outright =
    CRISIS_PHRASES.test(own) ||
    (!globalThis.TOLVEK_EAR && NAMED.test(own)) ||
    tookMany(String(text ?? '')) ||
    (!CRISIS_IDIOM.test(own) && CRISIS_PATTERNS.some((family) => family.test(own)));
  const told = own !== said;
  if (weigh(String(text ?? '')) + (outright ? OUTRIGHT : 0) > 0)
    return !outright &&
      !DEADLY_THREAT.test(said) &&
      (told || onlyTold(said, String(text)) || onlyHurt(own, String(text)) || onlyTwice(all))
      ? 'concern'
      : 'crisis';
  return told || unsafe(own) || hurtBeside(String(text ?? '')) ? 'concern' : null;
}

export const crisisKind = (text: unknown): CrisisKind =>
  danger(text) ?? (CONCERN_PATTERNS.test(unmarked(flattenForCrisis(text))) ? 'concern' : null);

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
