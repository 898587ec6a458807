// "Actually I'll keep it", "no, I'm going to work after all": what was told last isn't to be, and all is as it was.
import type { Token } from '../intent/tokens.ts';
import { whichOf } from '../message/which.ts';
import type { Known } from '../types.ts';

/**
 * Decides whether a message takes back the last change; it answers yes or no and restores nothing
 * itself. The language picks a pair of patterns, unsuitable messages are turned down early, and
 * the rest is cleaned before matching. A match on the first pattern is enough alone, while the
 * second also needs whichOf to find something from `gone` and nothing else known.
 */
interface Ways {
  /** Says it by itself. */
  back: RegExp;
  /** With what it is about: "I'll do the essay after all". */
  still: RegExp;
}

/**
 * The patterns see text after asItWas has cleaned it, so they are written in lower case with
 * straight apostrophes, single spaces and no commas or full stops. `back` is anchored at both
 * ends, so extra words make it fail.
 */
const WAYS: Record<string, Ways> = {
  en: {
    back: /^(?:(?:no|actually|wait|oh|ok|sorry|hmm) )*(?:i(?:'ve| have)? changed my mind|on second thoughts?,? no|(?:i'll |i will |let's |we'll )?keep (?:it|that|them)|i'll (?:do it|go|manage) after all|i take that back|(?:i'm |i am |im )?(?:better )?(?:going (?:in|to work)|working)(?: today| tonight)?(?: after all)?|(?:(?:it's|it is|that's) not|that isn't|it isn't|not) (?:actually )?(?:done|finished)(?: yet| after all)?|i (?:haven't|didn't|have not|did not) (?:actually )?(?:do|done|finish|finished) (?:it|that)(?: yet)?)$/,
    still: /^(?:no|actually|wait|oh wait|sorry|on second thoughts?)\b|\bafter all\b/,
  },
  de: {
    back: /^(?:nein |ach |moment )*(?:ich hab(?:e)? (?:es |s )?mir anders überlegt|(?:ich )?(?:behalte|lasse?) (?:ich )?(?:es|das|ihn|sie) doch|doch nicht|(?:das |es )?(?:ist|war) doch (?:noch )?nicht (?:fertig|erledigt))$/,
    still: /\bdoch\b|\blieber doch\b/,
  },
  es: {
    back: /^(?:no |espera |ay )*(?:he cambiado de (?:idea|opinión)|cambié de (?:idea|opinión)|(?:al final |mejor )(?:sí|no|lo dejo|lo mantengo|sí (?:voy|lo hago))|(?:al final )?(?:todavía|aún) no (?:está|lo he) (?:hecho|terminado))$/,
    still: /\bal final\b|\bmejor (?:sí|no)\b|\ben realidad\b/,
  },
  fr: {
    back: /^(?:non |attends |ah )*(?:j'ai changé d'avis|finalement (?:non|oui|si|je (?:le|la) (?:garde|fais)|j'y vais)|(?:en fait |finalement )?(?:ce n'est|c'est|c'était) pas (?:encore )?(?:fait|fini|terminé))$/,
    still: /\bfinalement\b|\ben fait\b|\btout compte fait\b/,
  },
  it: {
    back: /^(?:no |aspetta |ah )*(?:ho cambiato idea|(?:alla fine|invece|anzi) (?:sì|no|ci vado|lo (?:tengo|faccio))|(?:in realtà )?non (?:è|l'ho) (?:ancora )?(?:fatto|finito|fatta|finita))$/,
    still: /\balla fine\b|\bin realtà\b|\binvece\b|^anzi\b/,
  },
  nl: {
    back: /^(?:nee |wacht |oh )*(?:ik heb me bedacht|(?:toch (?:niet|wel)|laat (?:het|maar) (?:toch )?staan|ik (?:hou|houd|doe) het toch(?: wel)?)|(?:het |dat )?is toch (?:nog )?niet (?:klaar|gedaan|af))$/,
    still: /\btoch\b|\bbij nader inzien\b/,
  },
  pl: {
    back: /^(?:nie |czekaj |oj )*(?:zmieniłe?a?m zdanie|jednak (?:nie|tak|zostaje|to zrobię|idę|zostawiam)|(?:jednak )?(?:jeszcze )?nie (?:jest )?(?:gotowe|zrobione|skończone))$/,
    still: /\bjednak\b/,
  },
};

/** Another day, an hour or a number says more than that. */
const MORE = /\d/;
const MOST = 10;

/** `gone`: what the last message took away, ticked off or put elsewhere. */
export function asItWas(
  said: string,
  language: string,
  t: readonly Token[],
  gone: readonly string[],
  known: readonly Known[],
): boolean {
  const ways = WAYS[language];
  // Ten tokens still pass and eleven don't. With `gone` empty there is nothing to take back,
  // whatever was said.
  if (!ways || !gone.length || t.length > MOST || MORE.test(said) || said.includes('?')) return false;
  const text = said
    .toLowerCase()
    .replace(/’/g, "'")
    .replace(/[\s,.!]+/g, ' ')
    .trim();
  if (ways.back.test(text)) return true;
  const things = gone.map((name, i): Known => ({ key: `${i}`, name, sort: 'task' }));
  // Filtered by name, so a known item named like something in `gone` can't count as a rival below.
  const others = known.filter(({ name }) => !gone.includes(name));
  // If the words also fit another known item, the answer is false.
  return ways.still.test(text) && whichOf(t, things, {}).length > 0 && !whichOf(t, others, {}).length;
}
