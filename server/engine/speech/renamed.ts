// "Renomme le rapport en bilan": what is known gets another name.
import { plainly } from '../heard/heard.ts';
import type { Known, Message, Op } from '../types.ts';

/** What is renamed, and how it is called from now on. */
const WAYS: Record<string, RegExp> = {
  de: /^(?:bitte )?(?:benenne (.+?) (?:in|zu) (.+?) um|(.+?) (?:in|zu) (.+?) umbenennen)$/iu,
  es: /^(?:renombra|renombrar|cambia el nombre de) (.+?) (?:a|por|como|en) (.+)$/iu,
  fr: /^(?:renomme|renommer) (.+?) en (.+)$/iu,
  it: /^(?:rinomina|rinominare) (.+?) (?:in|come) (.+)$/iu,
  nl: /^(?:hernoem|hernoemen) (.+?) (?:naar|in|tot|als) (.+)$/iu,
  pl: /^(?:zmień nazwę|przemianuj) (.+?) na (.+)$/iu,
};

export function renamed(said: string, language: string, known: readonly Known[]): Message | undefined {
  const [, ...parts] = WAYS[language]?.exec(said.trim()) ?? [];
  const [thing, name] = parts.filter(Boolean).map((part) => part.replace(/["„“”«»]/g, '').trim());
  if (!thing || !name) return undefined;
  const words = plainly(thing)
    .split(/[ ']/)
    // "Le", "die": too short to name a thing
    .filter((word) => word.length > 3);
  const meant = known.filter((one) => {
    const its = plainly(one.name);
    return words.length > 0 && words.every((word) => its.includes(word.slice(0, -1)));
  });
  const [one, more] = meant;
  const op: Op | undefined = one && !more ? { action: 'call', keys: [one.key] } : undefined;
  return {
    v: 1,
    text: said,
    items: [
      {
        ref: 'h0',
        copies: 1,
        evidence: { text: said },
        intent: { title: op ? name[0]!.toUpperCase() + name.slice(1) : said },
        op: op ?? { action: 'tell', about: 'left', keys: [] },
      },
    ],
    issues: [],
    coverage: { needsModel: false, reasons: [] },
  };
}

/** `Supprime "Rapport trimestriel"`: the marks say no more than that it is a name. */
export const unquoted = (said: string, known: readonly Known[]): string =>
  said.replace(/["„“”«»]\s*([^"„“”«»]+?)\s*["“”»]/gu, (all, name: string) =>
    known.some((one) => plainly(one.name) === plainly(name)) ? name : all,
  );
