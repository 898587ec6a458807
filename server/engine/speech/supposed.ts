// "If it rains football is off", "my neighbour cancelled her daughter's dentist": nothing of it happens to one's own plan now.
import { tell } from '../message/asked.ts';
import type { Item, Message } from '../types.ts';

/**
 * Each string is regular expression source that `waysOf` compiles, so backslashes are doubled.
 * Both `unless` parts get wrapped in a group there, but `theirs` does not: alternatives in it need
 * a group of their own, or the word boundaries would hold for the outer ones only.
 */
interface Said {
  /** What begins a condition, and what follows it where it is only polite: "if possible". */
  unless: readonly [begins: string, polite: string];
  /** Somebody else did it, with what is theirs. */
  theirs: string;
}
/**
 * The lookbehinds keep indirect questions from counting as conditions: "if" in "ask her if she is
 * free" follows "ask" with one word between, so it is passed over.
 */
const SAID: Record<string, Said> = {
  en: {
    unless: [
      '(?<!(?:^| )(?:ask|check|see|know|wonder|tell|sure|out|decide|even|as) (?:\\S+ ){0,2})(?:if|unless|in case)|^(?:as soon as|once|when)',
      "possible|you can|i can|we can|(?:that|it)['’]?s (?:ok|fine|possible|alright)|that works|needed|necessary|only",
    ],
    theirs:
      '(?!(?:i|we|just|already|finally|also|have|and|got|then)\\b)\\p{L}+ (?:has |have |had )?(?:\\p{L}+ed|did|paid|sent|got|put) (?:her|his|their)',
  },
  de: {
    unless: ['wenn|falls|sofern', 'möglich|es geht|das geht|geht|du kannst|nötig|machbar|es passt'],
    theirs: '(?<!ich )(?:hat|haben) .*(?:sein|ihr)(?:e[nmrs]?)?(?= .*\\p{L}t$| .*\\p{L}en$)',
  },
  es: {
    unless: [
      '(?<!ver |saber |\\p{L}+ar )si|a menos que|en caso de',
      'es posible|puedes|se puede|te parece|hace falta',
    ],
    theirs: 'han? \\p{L}+[aeiou]d?[oa] .*sus?',
  },
  fr: {
    unless: [
      "(?<!voir |savoir |suis |est |es |était |\\p{L}+er )(?:si|s'ils?)|sauf si|au cas où",
      "possible|c'est possible|tu peux|vous pouvez|ça va|besoin|est possible",
    ],
    theirs: '(?:a|ont) \\p{L}+(?:é|i|u|is|it) .*(?:sa|son|ses|leurs?)',
  },
  it: {
    unless: [
      '(?<!vedere |sapere |\\p{L}+[aei]re )se|a meno che|nel caso',
      'possibile|è possibile|puoi|si può|riesci|serve',
    ],
    theirs: '(?:ha|hanno) \\p{L}+[aiu]t[oa] .*(?:suo|sua|suoi|sue|loro)',
  },
  nl: {
    unless: [
      '(?<!net |zo |even |dan )als|indien|tenzij|mits',
      'mogelijk|het kan|dat kan|je kunt|kan|nodig|eerste|laatste',
    ],
    theirs: '(?:heeft|hebben) .*(?:haar|zijn|hun)(?= .*\\p{L}(?:[dt]|en)$)',
  },
  pl: {
    unless: [
      'jeśli|jeżeli|gdyby|jak (?:będzie|nie będzie|zacznie)|chyba że|o ile',
      'możliwe|to możliwe|możesz|się da|można|trzeba',
    ],
    theirs: '\\p{L}+ł[aoiy]? .*(?:swo\\p{L}+|jego|jej|ich)',
  },
};
/** What a change takes away, ticks off or puts elsewhere. */
const CHANGES = /^(?:miss|remove|away|done|put|dayOff|lighten)$/;

/**
 * Compiled once per language and shared by later calls. The patterns carry no `g` flag, which
 * would make `test` remember its position from one sentence to the next.
 */
const read = new Map<string, [unless: RegExp, theirs: RegExp]>();
const waysOf = (language: string): [unless: RegExp, theirs: RegExp] | undefined => {
  const { unless, theirs } = SAID[language] ?? {};
  if (!unless || !theirs) return undefined;
  // "If it rains" matches, while "if possible" fails on the lookahead for the polite words.
  // `\p{L}` stands in for `\b`, which knows no accented letters.
  const ways = read.get(language) ?? [
    new RegExp(`(?<!\\p{L})(?:${unless[0]})(?!\\p{L})(?! (?:${unless[1]})(?!\\p{L}))`, 'iu'),
    new RegExp(`(?<!\\p{L})${theirs}(?!\\p{L})`, 'iu'),
  ];
  read.set(language, ways);
  return ways;
};

/** A sentence that changes something only if, or something of somebody else's, stays with the person as it is. */
export function withoutSupposed(message: Message, language: string): Message {
  const ways = waysOf(language);
  // A language without patterns, or a message in which nothing is changed, comes back as the same
  // object.
  if (!ways || !message.items.some(({ op }) => op && CHANGES.test(op.action))) return message;
  const { text } = message;
  const [unless, theirs] = ways;
  // Conditions are sought in whole sentences, since a comma often parts the "if" from what hangs
  // on it. The second split also cuts at commas and drops the punctuation, so that `$` in the
  // German and Dutch patterns meets the verb at the end.
  const left = [
    ...text.split(/(?<=[.!?;\n])\s+/).filter((said) => unless.test(said)),
    ...text.split(/[.!?;,\n]\s*/).filter((said) => theirs.test(said)),
  ];
  // Evidence may be a piece of the sentence or reach beyond it, so either may contain the other.
  // The first match wins, conditions before other people's doings.
  const whereOf = ({ evidence }: Item): string | undefined =>
    left.find((said) => said.includes(evidence.text) || evidence.text.includes(said));
  // One changing item is enough to mark its sentence; items there without such an `op` are then
  // folded in too.
  const changed = new Set(
    message.items.flatMap((item) => (item.op && CHANGES.test(item.op.action) ? (whereOf(item) ?? []) : [])),
  );
  // The first item of a marked sentence becomes its single "left" item, in the same place in the
  // order, and later ones are dropped.
  const told = new Set<string>();
  const items = message.items.flatMap((item) => {
    const said = whereOf(item);
    if (!said || !changed.has(said)) return [item];
    if (told.has(said)) return [];
    told.add(said);
    // The wider of the two texts is kept, so the item shows the condition together with what
    // depends on it.
    const all = item.evidence.text.includes(said) ? item.evidence.text : said;
    return [{ ...item, evidence: { text: all }, intent: { title: all }, op: tell('left') }];
  });
  return { ...message, items };
}
