// What people call the things that nearly every plan holds: the plan says "tax return", and they say "the taxes".

import { plainly } from '../heard/heard.ts';

/** Each of a language's things: words for it, as they are typed without accents. */
const THINGS: Record<string, readonly RegExp[]> = {
  de: [
    /(?:wasche|klamotten)/,
    /(?:steuererklarung|steuern?)/,
    /(?:oma|omi|grossmutter)/,
    /(?:fitnessstudio|fitness|gym|training)/,
    /(?:zahnarzt|zahnarztin|zahnarztpraxis)/,
    /(?:miete)/,
  ],
  es: [
    /(?:lavadora|colada|ropa sucia)/,
    /(?:declaracion de la renta|renta|hacienda|impuestos)/,
    /(?:abuela|yaya|abuelita)/,
    /(?:gimnasio|gym|gim|entreno)/,
    /(?:dentista|clinica dental)/,
    /(?:alquiler|caser[oa])/,
  ],
  fr: [
    /(?:lessive|linge|machine a laver|machine)/,
    /(?:declaration d'impots|impots|declaration)/,
    /(?:mamie|(?<=ma |a |chez |appeler )meme|grand-mere)/,
    /(?:salle de sport|salle|sport|muscu)/,
    /(?:dentiste|cabinet dentaire)/,
    /(?:loyer)/,
  ],
  it: [
    /(?:bucato|panni sporchi|panni|lavatrice)/,
    /(?:dichiarazione dei redditi|dichiarazione|tasse|il 730|730)/,
    /(?:nonna)/,
    /(?:palestra|allenamento)/,
    /(?:dentista|studio dentistico)/,
    /(?:affitto|padrone di casa)/,
  ],
  nl: [
    /(?:was|wasje|wasmachine(?! (?:is|doet)))/,
    /(?:belastingaangifte|belastingdingen|belastingen|belasting|aangifte)/,
    /(?:oma|grootmoeder)/,
    /(?:sportschool|sporten|gym|fitness)/,
    /(?:tandarts)/,
    /(?:huur)/,
  ],
  pl: [
    /(?:pranie|prania|ciuchy|ubrania)/,
    /(?:zeznanie podatkowe|zeznanie|pity|pita|pitu|pitem|pitami|pitach|pit|podatek|podatkach|podatkiem|podatkami|podatki|podatkow)/,
    /(?:babci|babcia|babcie)/,
    /(?:silownia|silownie|silowni|silka|silke|silce|silki|trening|treningu)/,
    /(?:dentysta|dentyste|dentysty|dentyscie|zebologa|zebolog)/,
    /(?:czynsz|przelew za mieszkanie)/,
  ],
};

/** "Work: Monday to Thursday 8:30 to 17:00" and "I have to work from Monday to Thursday ..." are how every week is. */
const rota = (work: string, from: string, to: string, days: string): RegExp =>
  new RegExp(
    `^(?:${work}) ?:? (?:(?:${from}) )?((?:${days})\\p{L}*) ?(?:${to}|-|–) ?((?:${days})\\p{L}*),? (?=.*\\d)`,
    'giu',
  );

/** In German: something to do, and that it isn't after all. */
const TAKEN_BACK =
  '(?:[^,.;]{1,40} )?(?<what>\\p{L}{3,}) [^,.;]{1,60}, (?:(?:äh+m?|ach|oh),? )*(?:nee?|nein),? (?:(?:den|die|das) )?\\k<what> (?:doch |lieber |jetzt )*nicht(?: mehr)?';
const WHEN =
  '(?:(?:am|um|den|uhr|heute|morgen|übermorgen|nächsten?|woche|\\d[\\d.:]*|\\p{L}+tag|mittwoch|januar|februar|märz|april|mai|ju[nl]i|august|\\p{L}+ber) )+';
const SUBJECT =
  '\\p{L}*(?:(?:statist|phys|mathemat|informat|log|polit|eth|pädagog|mechan)ik|mathe|bio|chemie|logie|nomie|gra(?:ph|f)ie|geschichte|deutsch|englisch|latein|recht|bwl|vwl)';

/** Ways to say a day or an hour that are better known by others. */
const SAID: Record<string, readonly (readonly [RegExp, string])[]> = {
  de: [
    [
      /^ich muss ((?:mo|di|mi|do|fr|sa|so)\p{L}* ?(?:-|bis) ?(?:mo|di|mi|do|fr|sa|so)\p{L}* .*\d.*) arbeiten$/giu,
      'ich arbeite $1',
    ],
    // "Mama anrufen, ach ne, Mama doch nicht": nothing is left of it
    [new RegExp(`^${TAKEN_BACK}\\W*$`, 'giu'), 'ok'],
    [new RegExp(`^${TAKEN_BACK}[,.;] ?`, 'giu'), ''],
    [new RegExp(`[,.;] ?${TAKEN_BACK}(?=\\W*$|[,.;])`, 'giu'), ''],
    // "Um 5, ne warte, um 6"
    [
      /(?<=\d|uhr|tag|mittwoch|heute|morgen),? (?:(?:äh+m?|ach|oh|ups|moment|warte|halt|sorry)(?: mal)?,? )*(?:nee?|nein|quatsch)(?:,? (?:warte|moment|quatsch|sorry|nee?|nein)(?: mal)?)*,? (?:(?:doch|lieber|erst|eher) )?(?=(?:um|am|gegen|heute|morgen|übermorgen|montag|dienstag|mittwoch|donnerstag|freitag|samstag|sonntag) )(?!\S+ (?:\S+ )?(?:nicht|kein))/giu,
      ', nein ',
    ],
    // "Am 27. um 10 schreib ich Statistik" is an exam, and no letter to anybody
    [
      new RegExp(`^(?:ich schreibe? (${WHEN})|(${WHEN})schreibe? ich )(${SUBJECT})$`, 'giu'),
      'klausur $3 $1$2',
    ],
    [rota('arbeit|job', 'von', 'bis', 'mo|di|mi|do|fr|sa|so'), 'ich arbeite $1 bis $2 '],
    // "Meine Mutter kommt Sonntag zum Essen": nobody is eaten
    [/ kommt (.+?) zum (?:mittag|abend)?essen(?!\p{L})/giu, ' kommt zu besuch $1'],
    [/(?<=\babend )nach dem essen /giu, ''],
    [/^(?:ich )?darf nicht vergessen,? /giu, 'nicht vergessen '],
    [
      /^(?:bitte |kannst du (?:mir )?(?:bitte )?)?(?:aufschreiben|notieren|notier|schreib(?:e)? (?:mir )?auf),? dass ich (.+?)(?: muss)?$/giu,
      'ich muss $1',
    ],
    [
      /^auf die (?:einkaufs)?liste:? (.+)$|^(.+) auf (?:die (?:einkaufs)?liste|den (?:einkaufs)?zettel)$/giu,
      '$1$2 kaufen',
    ],
    [/^einkaufs(?:zettel|liste):? (?=\p{L}+(?:,| und | \p{L}+$))/giu, 'einkaufen: '],
    // "Tim wird am Samstag 30" is no date
    [
      /^(\p{L}+(?: \p{L}+)?) wird (heute|morgen|übermorgen|(?:am )?(?:\p{L}+tag|\d+\.(?:\d+\.)?)) \d{1,2}(?: jahre(?: alt)?)?$/giu,
      '$1 hat $2 geburtstag',
    ],
    // "Ich kann erst ab Mittag"
    [/(?<!\p{L})(ab|bis) mittags?(?!\p{L})/giu, '$1 12 uhr'],
    // "Zur Apotheke, Nasenspray holen" is one way
    [
      /((?:^| )(?:zum?|zur|in die|in den|ins) \p{L}+), (?=(?:\p{L}+ )?\p{L}+ (?:holen|kaufen|besorgen)$)/giu,
      '$1 ',
    ],
    [
      /^(?:kannst du mich|erinner(?:e)? mich) (.+?) (?:dr|dar)an(?: erinnern)?,? (?:die |den |das )?(.+) zu (\p{L}+)$/giu,
      '$1 $2 $3',
    ],
  ],
  es: [
    [
      rota('(?:tengo que )?trabaj(?:o|ar)|curro', 'de|del', 'al?', 'lun|mar|mi[eé]|jue|vie|s[aá]b|dom'),
      'trabajo $1 a $2 ',
    ],
    [/(?<=\blun,? )mar(?=,? (?:mi[eé]|jue|vie|y)\b)/giu, 'martes'],
    [/,? ?\bcomo (?:muy tarde|mucho) (?:el )?(?=\d|\w+(?:es|do|go)\b)/gi, ' para el '],
    // "Dentro de dos semanas, el miércoles" is one day
    // Who is met at eight is met in the evening
    [
      /\b(?:(?:he|hemos) quedado|quedo|quedamos) (?=con |el |hoy |esta |para |mañana |a )(.*?a las (?:siete|ocho|nueve|[789])(?: y (?:media|cuarto))?)(?!\S| de la| y )/giu,
      'quedar $1 de la tarde',
    ],
    [/\b(?:he|hemos) quedado (?=con )/gi, 'quedar '],
    [/^he (?:pedido|cogido) (?=cita |hora )/i, ''],
    [/^me han dado (cita|hora) (.+?) para (?=el |la |ma|pasado)/i, '$1 $2 '],
    // Here it is no "trabajo de Historia"
    [/^(?:trabajo|curro) (?=(?:el |hoy|mañana|este |también))(?!.* de \d)/i, 'tengo turno '],
    [
      /(?<=\b(?:hoy|mañana|lunes|martes|miércoles|jueves|viernes|sábado|sabado|domingo) )(?:trabajo|curro)(?= por la | de (?:mañana|tarde|noche)| hasta tarde| también|,|$)/gi,
      'tengo turno',
    ],
    [/^para (.+?) (?:necesito|me hacen? falta) (.+)$/giu, 'necesito $2 para $1'],
    [/\b(dentro de \S+ semanas),? (el \p{L}+(?:es|do|go))(?!\p{L})/giu, '$2 $1'],
  ],
  nl: [
    [/\btot en met\b/gi, 't/m'],
    // "Tandarts verzet naar maandag" is moved
    [
      /^(?:(?:de|het|mijn) )?(\S+) (?:is )?(?:verzet|verplaatst|verschoven) naar (?=\S+dag\b)/gi,
      'zet de $1 op ',
    ],
    [/ komt (\S+dag|morgen|vanavond) (?:mee-?)?eten\b/gi, ' komt langs $1'],
    [/\bma(?= ?(?:t\/m|tm|-) ?(?:di|wo|do|vr|za|zo))/gi, 'maandag'],
    [/^ik moet (\S+ (?:t\/m|tm|-) \S+) werken (?=.*\d)/gi, 'ik werk $1 '],
    [
      rota('ik werk|werk(?:en)?|ik moet werken', 'van', 't/m|tm|tot', 'ma|di|wo|do|vr|za|zo'),
      'ik werk $1 t/m $2 ',
    ],
    // "De kat inenten, dat is donderdag" is one thing
    [/, (?:en )?dat is (?=\S+dag\b|morgen|om \d)/gi, ' '],
    [/\btm\b/gi, 't/m'],
    [/\bkomt (.*)langs (?=(?:om|tussen|rond) )/gi, 'komt langs $1'],
    // "Oma vanavond bellen, morgen is ze weg" says why
    [
      /, (?=(?:morgen|vandaag|vanavond|vanmiddag|\S+dag) (?:is|zijn|heeft|kan|gaat) (?:ze|hij|zij|het|t)\b(?!.*\bjarig))/gi,
      ' want ',
    ],
    [/\bmoet (\S+) binnen zijn$/gi, 'uiterlijk $1 inleveren'],
    // "Geen zin in de was, morgen maar": what counts is when
    [
      /^(?:ik )?(?:heb |ben )?(?:echt |nu |vandaag |ff )*(?:geen (?:energie|puf|zin|kracht|tijd|fut)|te moe) (?:in|voor|om te) ([^,]+?)(?: vandaag| nu)?, (?:(?:(?:dat|die) )?(?:doe ik|doe|wordt|komt) )?(?:(?:het|dat|wel|maar) )*(morgen|overmorgen|(?!van)\S+dag)(?: (?:maar|wel|weer|dan|pas|verder))*\W*$/gi,
      '$1 verzetten naar $2',
    ],
    [/(?<=\b(?:is|was) .*(?:uur|uurtje|min|minuten|minuutjes|kwartier|kwartiertje)) werk$/gi, ''],
    [/^(?:ik )?heb (?:nog )?maar (?=\d+ min)/gi, 'heb '],
    // "Wanneer was de tandarts ook alweer": no laundry
    [/^((?:tot )?wanneer|hoe laat|wa[ta]r?|welke dag) was (?!ik\b)/gi, '$1 is '],
    [/^was (?=(?:de|het|die|dat|mijn|mn|m'n|oma) .*\?\s*$)/gi, 'is '],
  ],
  it: [
    [rota('(?:devo )?lavor(?:o|are)', 'dal?', 'al?', 'lun|mar|mer|gio|ven|sab|dom'), 'lavoro $1-$2 '],
    // "Mi sono dimenticata di chiamare nonna, la chiamo domenica" says when grandma is called
    [
      /^(?:(?:mi sono|ho) (?:dimenticat|scordat)[oa] (?:di \p{L}+ )?|non ho \p{L}+t[oaie] )([^,]+), (l[oaie]) (?=\p{L}+o )/giu,
      '$1 $2 ',
    ],
    [/\bprima di mezzogiorno\b/gi, 'prima delle 12'],
    [/\bsia (?=il |la |lo |l'|i |le |gli )(.+?) (?:che|sia) /gi, '$1 e '],
  ],
  fr: [
    [/\bau plus tard (?=le \d)/gi, 'pour '],
    [
      rota(
        'je (?:travaille|bosse|taffe?)|(?:je dois )?(?:travailler|bosser)|travail|boulot|taff?',
        'du|de',
        'au?|à',
        'lun|mar|mer|jeu|ven|sam|dim',
      ),
      'je travaille $1 à $2 ',
    ],
  ],
  pl: [
    [/(?<=(?:oprócz|prócz|poza|wyjątkiem) śr)ody(?!\p{L})/giu, 'oda'],
    [
      /^(?:pracuję|praca:?) od (pon|wt|śr|czw)\p{L}* do (wt|śr|czw|sob|nie)\p{L}*,? (?=.*\d)/giu,
      'pracuję $1-$2 ',
    ],
    [/^(?:pracuję|praca:?) od (wt|śr)\p{L}* do piątku,? (?=.*\d)/giu, 'pracuję $1-pt '],
  ],
};

const whole = new Map<RegExp, RegExp>();
const wordOf = (thing: RegExp): RegExp => {
  let found = whole.get(thing);
  if (!found) whole.set(thing, (found = new RegExp(`(?<!\\p{L})${thing.source}(?!\\p{L})`, 'u')));
  return found;
};

/** How days begin, and how somebody says that they work: after "this week I have" comes nothing else with hours. */
const DAYS: Record<string, readonly [days: string, have: RegExp, work: string]> = {
  de: ['mo|di|mi|do|fr|sa|so', /\bhabe? ich $/i, 'arbeite ich '],
  es: ['lun|mar|mi[eé]|jue|vie|s[aá]b|dom', /\btengo $/i, 'trabajo '],
  fr: ['lun|mar|mer|jeu|ven|sam|dim', /\bj'ai $/i, 'je travaille '],
  it: ['lun|mar|mer|gio|ven|sab|dom', /\bho $/i, 'lavoro '],
  nl: ['ma|di|wo|do|vr|za|zo', /\bheb ik $/i, 'werk ik '],
  pl: ['pon|wt|śr|sr|czw|pt|pi[ąa]t|sob|nie', /\bmam $/i, 'pracuję '],
};
/** "This week I work Wed 18-22, Fri 18-23 and Sun 10-15": what each day has of its own is said for each. */
function dayByDay(said: string, language: string): string {
  const [days, have, work] = DAYS[language] ?? [];
  if (!days || !/\d.*\d.*\d.*\d/.test(said)) return said;
  const hour = '\\d{1,2}(?:[:.]\\d\\d|h\\d\\d|h)?';
  const one = `(?:(?:el|il|le|we?|am|op) )?(?:${days})\\p{L}*\\.? (?:(?:de las|de|dalle|van|von|od) )?${hour} ?(?:-|–|a las|a|à|alle|bis|tot|do) ?${hour}(?: (?:uur|uhr|h)(?!\\p{L}))?`;
  const joint = '(?:, ?| )(?:(?:und|y|et|ed?|en|i|a) )?';
  const [, head, all] =
    new RegExp(`^([^\\d,.;:]{2,40}? )(${one}(?:${joint}${one})+)\\W*$`, 'iu').exec(said) ?? [];
  if (!head || !all) return said;
  const leads = head.replace(have!, work!);
  return all
    .match(new RegExp(one, 'giu'))!
    .map((day) => leads + day)
    .join('; ');
}

export const saidPlainly = (said: string, language: string): string =>
  dayByDay(
    (SAID[language] ?? []).reduce((text, [way, plain]) => text.replace(way, plain), said),
    language,
  );

/** The same with the plan's own names, or nothing where it says no other word for one of them. */
export function inItsNames(said: string, language: string, names: readonly string[]): string | undefined {
  const plan = names.map(plainly);
  let text = said;
  for (const thing of THINGS[language] ?? []) {
    const word = wordOf(thing);
    const folded = plainly(text);
    const spoken = word.exec(folded);
    // Letters that fall apart into two stand elsewhere then
    if (!spoken || folded.length !== text.length) continue;
    const called = plan.flatMap((name) => word.exec(name)?.[0] ?? []);
    if (called.length !== 1 || called[0] === spoken[0]) continue;
    text = text.slice(0, spoken.index) + called[0] + text.slice(spoken.index + spoken[0].length);
  }
  return text === said ? undefined : text;
}
