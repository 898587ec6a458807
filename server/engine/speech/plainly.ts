// What everybody says in the same few words, in the languages that have a table. It is too short to be heard by its neighbours:
// a thing that is to go must not come twice, and a free day is no work.

import { DE } from './sayings/de.ts';
import { EN } from './sayings/en.ts';
import { ES } from './sayings/es.ts';
import { FR } from './sayings/fr.ts';
import { IT } from './sayings/it.ts';
import { NL } from './sayings/nl.ts';
import { PL } from './sayings/pl.ts';
import type { Rule } from './sayings/rule.ts';

/** A wish for the things that are named beside it, or the same in English, where "$1" is the day that was said. */
type Plain = { wish: string } | { english: string };
const RULES: Record<string, readonly Rule[]> = { en: EN, de: DE, es: ES, fr: FR, it: IT, nl: NL, pl: PL };

/** Accents are left out as often as not. */
const fold = (words: string): string =>
  words.normalize('NFD').replace(/\p{M}/gu, '').replace(/ł/g, 'l').replace(/ß/g, 'ss');
const folded = new Map<string, readonly Rule[]>();
const rulesOf = (language: string): readonly Rule[] => {
  let rules = folded.get(language);
  if (!rules) {
    const all = (RULES[language] ?? []).map(
      ([said, means]): Rule => [new RegExp(fold(said.source), said.flags), means],
    );
    // What a whole sentence means comes before what is wished for things that it names.
    const isWish = ([, means]: Rule): boolean => means.startsWith(':');
    rules = [...all.filter((rule) => !isWish(rule)), ...all.filter(isWish)];
    folded.set(language, rules);
  }
  return rules;
};

const ON_DAY =
  /^(?:(?:on|the|this|next|after|every|coming|from|to|till?|until|and|of|at|in|a|for|all|whole|late|early|day|days|weeks?|weekend|month|today|tonight|tomorrow|tmrw|it|\w+day|mornings?|afternoons?|evenings?|nights?|jan\w*|feb\w*|mar\w*|apr\w*|may|june?|july?|aug\w*|sep\w*|oct\w*|nov\w*|dec\w*|\d+(?:st|nd|rd|th|[:.]\d\d)?(?: ?[ap]m)?)(?:[ ,.]+|$))+$/i;

/** "Hab heute nur zwei Stunden Zeit", "vandaag maar een uurtje": with nothing else beside it, that is all there is. */
const ONLY =
  /(?<!\p{L})(?:nur|bloss?|hochstens|maximal|solo|solamente|plus que|pas plus de?|que|seulement|juste|soltanto|appena|maar|slechts|hooguit|tylko|jedynie|gora)(?: (?:noch|mal|nog|un par de|encore|jeszcze|jakies))?(?!\p{L})/u;
const TIME =
  /\b(?:i|can|have|today|tonight|tomorrow|this|in|the|on|of|my|a|at|time|free|left|there|is|and|morning|afternoon|evening|\w+day|zeit|frei|tiempo|libres?|temps|dispo|tempo|liber[aoei]|tijd|vrij|czasu|woln\w+)\b/g;
const hoursLeft = (text: string, hear: (words: string) => string): string | undefined => {
  if (text.length > 60 || !ONLY.test(text)) return undefined;
  const heard = hear(text.replace(ONLY, ' ').replace(/ +/g, ' ').trim())
    .toLowerCase()
    .replace(/ o'clock/, ' hours');
  const day = /\b(?:today|tonight|tomorrow|this \w+|\w+day)\b/.exec(heard)?.[0];
  const [, long] =
    /^\W*((?:half an?|\d[\d.:]*|an?|one|two|three|four|five|six) (?:hours?|minutes))\W*$/.exec(
      heard
        .replace(/(?<=half )an? (?=hour)/, 'AN ')
        .replace(TIME, '')
        .replace('AN', 'an')
        .replace(/ +/g, ' '),
    ) ?? [];
  return day && long ? `i only have ${long} ${day.startsWith('this') ? 'today' : day}` : undefined;
};

/** "Mi jefa está de vacaciones": her days, and not those of whoever says so. */
const OTHERS =
  /^(?:(?:i|la|il|el|los|las|de|het) )?(?:meine?|mis?|mon|ma|mes|mi[oa]|miei|mie|mijn|m'n|moj|moja|moi|maz|zona|szef\p{L}*|chef\p{L}*|jef[ae]|capo|baas|koleg\p{L}*|kolez\p{L}*|colleg\p{L}*|companer\p{L}*|kolleg\p{L}*|papa|mam[am]?a|tata|oma|opa) (?!schicht|tag|turn|dia|jour|shift)/u;
export const isOfOthers = (said: string): boolean => OTHERS.test(fold(said.toLowerCase()).trim());
/** What such a sentence means; nothing for all else. `hear`: a day in English. */
export function plainlyIn(said: string, language: string, hear: (day: string) => string): Plain | undefined {
  if (said.length > 160) return undefined;
  const text = fold(said.toLowerCase())
    // "Jsuis crevée", "demain jfinis"
    .replace(/\bj(?=(?:suis|bosse|finis|commence|travaille|termine|vais|dois|peux|fais|attaque)\b)/g, 'je ')
    .replace(/’/g, "'")
    .replace(/^[\s¿¡]+|(?:(?<!\d)\.|[\s!?])+$/g, '')
    .replace(/,/g, '');
  if (/^\p{L}.*[✓✔☑✅]/u.test(text)) return { wish: 'done' };
  const asks = said.includes('?');
  const left = !asks && hoursLeft(text, hear);
  if (left) return { english: left };
  for (const [pattern, means] of rulesOf(language)) {
    const found = pattern.exec(text);
    if (OTHERS.test(text) && /^(?:day off|on holiday|i'm (?:off|away|ill)|i don't have)/.test(means))
      continue;
    // "Hab ich morgen frei?"
    if (!found || (asks && /^(?:day off|i don't|i'm (?:off|done)|my shift)/.test(means))) continue;
    // "Did I pay the rent?", "when is it due?"
    if (/^:(?:done|due|notnow)$/.test(means) && /\?\s*$/.test(said)) continue;
    if (means.startsWith(':')) return { wish: means.slice(1) };
    if (!means.includes('$1')) return { english: means };
    const [day, ...hours] = found.slice(1).filter(Boolean) as string[];
    // "Od 20 do 25" are days here, and no hours
    const meant = (day ? hear(day) : 'today')
      .replace(/^(?:on|for) (?=\w+day\b)/, '')
      .replace(/(from|to|until) (\d{1,2})(?= to |$)/g, '$1 the $2th');
    const english = hours.reduce(
      (all, hour, i) =>
        all.replace(
          `$${i + 2}`,
          (/^half /.test(hour) ? hear(hour).replace(/^at /, '') : hour).replace(
            /^(\d{1,2})[hu](\d\d)?$/,
            // "Je commence à 10h", said at eleven, is no evening
            (_, h, min = '00') =>
              `${h}:${min}${language === 'fr' && h < 12 && !/night|evening/.test(meant) ? ' am' : ''}`,
          ),
        ),
      means,
    );
    // "Heute Nachmittag bin ich weg"
    const [, part] = /^today (?:in the )?(morning|afternoon|evening)$/.exec(meant) ?? [];
    if (part) return { english: english.replace('$1', `this ${part}`) };
    // "Ik ben vandaag om half 5 vrij"
    const [free] = (/^(?:day off|i'm off)/.test(means) && /\bat \d\S*$/.exec(meant)) || [];
    if (free && !/\bfrom\b/.test(meant))
      return /\btoday\b/.test(meant) ? { english: `i'm done ${free} today` } : undefined;
    if (/\b(?:today|(?:the|my) day)\b/.test(meant)) return { english: english.replace('$1', 'today') };
    if (ON_DAY.test(meant) && meant.split(' ').length < 9) return { english: english.replace('$1', meant) };
  }
  return undefined;
}
