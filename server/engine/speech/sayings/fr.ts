/*
 * Tells from a whole French sentence what is wished for the things it names, such as ':put' or
 * ':gone'.
 */
import type { Rule } from './rule.ts';

/**
 * "Le rapport peut attendre demain" is ':put', but without the day it is ':notnow'. "Tout" or
 * "reste" rules out both. "J'ai fini le brouillon" isn't ':done', for a draft is only a part.
 */
export const FR: readonly Rule[] = [
  [/\bje (?:ne )?(?:peux|pourrai) pas aller /, ':notnow'],
  [
    /^(?!.*\b(?:tout|reste)\b).* (?:attendra|attendront|(?:peut|peuvent) attendre) (?:demain|\S+di|dimanche)$/,
    ':put',
  ],
  [/ (?:est|sera) ferm[ée]e?\b/, ':notnow'],
  [/\b(?:n'est |c'est |est |n'ai )?pas encore\b/, ':keep'],
  [/(?:heures?|minutes|min|h) plus (?:tard|tôt|tot)$/, ':put'],
  [/^(?:supprime|enlève|enleve|retire|efface|annule)r? |^(?:oublie|laisse tomber) /, ':gone'],
  [
    /^j'?ai (?:déjà |enfin |bien )?(?:fait|fini|appelé|eu|terminé|envoyé|payé|nettoyé|rendu) (?!que |.*\b(?:moitié|début|partie|intro\S*|plan|brouillon)\b)/,
    ':done',
  ],
  [/^laisse .* comme (?:ça|c'est)$|\breste comme ça$/, ':keep'],
  [/^(?!.*\b(?:tout|reste)\b).*\bpeut attendre$/, ':notnow'],
  [/\bpas aujourd'hui$|\bje (?:la |le )?laisse (?:pour aujourd'hui|tomber aujourd'hui)$/, ':notnow'],
  [/^(?:c'est )?plus la peine d/, ':gone'],
  [/ nickel$/, ':done'],
  [/^(?:aujourd'hui|demain|\S+di|dimanche) (?:que|juste) l(?:es?|a|')\b/, ':keep'],
];
