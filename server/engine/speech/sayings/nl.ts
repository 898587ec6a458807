/*
 * Tells from a whole Dutch sentence what is wished for the things it names, from ':done' and
 * ':some' to ':size' and ':next'. One sentence can fit several patterns, so where the first match
 * wins, the order of the rules decides.
 */
import type { Rule } from './rule.ts';

/**
 * "Schrap alles behalve de tandarts" fits ':less' and also the later ':gone', which would lose the
 * exception. "Nog 2 uur voor het verslag klaar is" is ':keep' before the later ':size' can take
 * it. Lookaheads hold back what only looks alike: "vergeet niet ..." is no ':gone', "vandaag
 * alleen 20 minuten lezen" no ':less' because of its number, and "vrij morgen" no ':put'.
 */
export const NL: readonly Rule[] = [
  [/^(?:ik )?heb de (?:inleiding|opzet|eerste helft) van .* af$|^(?:ik )?ben halverwege /, ':some'],
  [/ (?:hangt|hangen) al\b|\bnet (?:gesproken|gebeld|gedaan|betaald)$/, ':done'],
  [/^ik bel .* (?:vanavond|vanmiddag|morgen|\S+dag)(?: ff| even)?$| komt (?:morgen|\S+dag) wel$/, ':put'],
  [/ (?:is|was) (?:dicht|gesloten)\b|^sla .* over\b|\bskip(?:pen)?\b/, ':notnow'],
  [/^die .* doe ik \S+ wel$/, ':put'],
  [/\bbijna (?:klaar|af|droog|gedaan)\b/, ':keep'],
  [/ loopt uit$/, ':size'],
  [/^(?:ik )?(?:heb )?nog (?:\S+ ){1,3}voor(?:dat)? .* (?:klaar|af|droog) is$/, ':keep'],
  [
    /^(?!.*(?:\d|uur|kwartier|minu))(?:(?:ik )?doe )?vandaag (?:doe ik )?alleen |^(?:gooi|zet|schuif|haal|doe|schrap|verwijder) alles\b.* behalve |^alles behalve .* naar |^alleen .* vandaag$/,
    ':less',
  ],
  [/\bnog niet (?:gedaan|klaar|af|gebeurd)$|\b(?:staat aan|draait(?: nog)?)$/, ':keep'],
  [/(?:uur|minuten|min|dag|dagje|dagen|week) (?:later|eerder)$/, ':put'],
  [
    /^(?:verzet|verplaats|verschuif) | (?:verzetten|verplaatsen|verschuiven)(?: naar .*)?$|\b(?:is|begint) (?:nu|toch) (?!niet|klaar|af|ge)/,
    ':put',
  ],
  [
    /^(?:verwijder|schrap|annuleer) | (?:verwijderen|schrappen|annuleren)$|^vergeet (?!niet)|\b(?:uitgevallen|viel uit)\b/,
    ':gone',
  ],
  [/^laat .* zo$|\bblijft (?:zo|staan)$/, ':keep'],
  [
    /\b(?:ben|heb) ik (?:\S+ )?(?:in|binnen) (?:\d+|een|n) ?(?:half |kwart)?(?:uur|min|ier)\S* (?:wel )?(?:klaar|af)\b/,
    ':size',
  ],
  [
    /\bkan (?:nog |wel )?wachten$|\b(?:te moe|geen (?:energie|puf|zin|kracht|tijd)) (?:voor|in) (?!.*\b(?:weer|wel|verder)$)/,
    ':notnow',
  ],
  [/\b(?:uitstel|verlenging)\b.* tot /, ':due'],
  [
    /\b(?:doe|schrijf|maak|bel|was|regel) ik (?:pas |wel |dan )*(?:op )?(?:morgen|overmorgen|\w+dag|om )/,
    ':put',
  ],
  [/ eerst$/, ':next'],
  [/\bvandaag niet$|\blaat ik (?:vandaag )?(?:zitten|liggen)(?: vandaag)?$/, ':notnow'],
  [/\bkan (?:vandaag|vanavond|morgen|\S+dag) (?:toch )?niet$/, ':notnow'],
  [/\bmag ook (?:op )?\S+$|\blater inleveren$/, ':due'],
  [/^(?:ik )?(?:heb )?nog (?:\S+ )?\d.* (?:nodig )?voor /, ':size'],
  [/^(?:ik ben )?begonnen (?:aan|met) |^(?:ik )?heb \d+ woorden /, ':some'],
  [/^dienst (?:van \S+ )?geruild/, ':gone'],
  [/^(?!wanneer|wat|.*(?:vrij|geen|niet))\S+(?: \S+)? morgen$/, ':put'],
  [/\btot \S+dag voor /, ':due'],
  [/\blukt (?:me )?niet vandaag$/, ':notnow'],
];
