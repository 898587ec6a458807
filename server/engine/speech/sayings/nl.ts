import { type Rule, TWICE } from './rule.ts';

export const NL: readonly Rule[] = [
  [
    /^plan (?:de |mijn |m'?n )?\S+ opnieuw$|^opnieuw beginnen$|\b(?:kunnen|laten) we opnieuw beginnen$|^(?:ik )?(?:heb )?(?:me )?verslapen\b.*/,
    'plan my day again',
  ],
  [/^(?:ik )?heb de (?:inleiding|opzet|eerste helft) van .* af$|^(?:ik )?ben halverwege /, ':some'],
  [/ (?:hangt|hangen) al\b|\bnet (?:gesproken|gebeld|gedaan|betaald)$/, ':done'],
  [/^ik bel .* (?:vanavond|vanmiddag|morgen|\S+dag)(?: ff| even)?$| komt (?:morgen|\S+dag) wel$/, ':put'],
  [/^(?:goeiemorgen|goedemorgen|goeiemiddag|goeienavond|goedenavond|hoi|hoihoi)$/, 'hi'],
  [/^(van \S+ tot \S+(?: \S+)?) (?:(?:zit|ben) ik|(?:zitten|zijn) we) in \S+$/, "i'm away $1"],
  [
    /\bdoe maar rustig aan(?: vandaag)?$|\bkan er wat af$|^doe (?:.* )?vandaag .*\bminder$|\b(?:de|een) helft(?: van vandaag)?(?: maar)?(?: (?:naar|op))? morgen$/,
    'make today easier',
  ],
  [/ (?:is|was) (?:dicht|gesloten)\b|^sla .* over\b|\bskip(?:pen)?\b/, ':notnow'],
  [
    /^(?:ik )?ben (?:vandaag )?pas om (\d\S*)(?: uur)? (?:thuis|terug)(?: vandaag)?$/,
    'i can only start at $1 today',
  ],
  [/^(?:oeps|oei|sorry) .*(?:terug|bedoeling)$|^(?:dat was )?niet de bedoeling\b.*/, 'undo'],
  [/\b(?:griep|koorts)\b.*\bbed\b/, "i'm ill today, can't do anything"],
  [/^(.+?) wil ik (?:een )?(?:dagje |dag )?(?:niks|niets|vrij)(?: doen)?$/, 'day off $1'],
  [/^die .* doe ik \S+ wel$/, ':put'],
  [
    /^(?=.*(?:pil|medicijn|dosis|tablet|capsule|medicatie))(?:.*\b(?:dubbele?|twee keer|tweemaal|te veel)\b.*\b(?:genomen|ingenomen|geslikt)$)/,
    TWICE,
  ],
  [
    /^(?:mijn |ik )?(?:dienst |werk )?(?:van )?(vandaag|morgen|\S+dag) (?:is |werk ik |werken )?van (\d\S*) tot (\d\S*)(?: uur)?(?: werken| ipv .*)?$/,
    'my shift $1 is $2 till $3 instead',
  ],
  [/^kan ik (vandaag|vanmiddag|vanavond|morgen|\S+dag) (?:nog )?(?:even )?/, 'when am i free $1'],
  [/^(?:ik heb |ik ben )?(?:op )?vakantie ((?:van|vanaf|tot) .+)$/, 'on holiday $1'],
  [/\bongedaan(?: maken)?$|^undo$/, 'undo'],
  [/^maak (.+?) (?:lichter|makkelijker|rustiger)$/, 'make $1 easier'],
  [/^(.+?) (?:hoef|werk) ik (?:toch )?niet(?: te werken| meer)?$/, "i don't have to work $1"],
  [/^ik (?:hoef|werk) (.+?) (?:toch )?niet(?: te werken)?$/, "i don't have to work $1"],
  [
    /^(?:ik )?(?:ben |heb )?(?:vandaag )?(?:vanaf|om) (\d\S*)(?: uur)? (?:ben ik |heb ik )?(?:vrij|klaar)(?: vandaag)?$/,
    "i'm done at $1 today",
  ],
  [
    /^(?:ik )?(?:kap|stop) (?:er )?(?:vandaag )?om (\d\S*)(?: uur)?(?: er)?(?: ?mee)?(?: vandaag)?$|^(?:vandaag )?om (\d\S*)(?: uur)? (?:kap|stop) ik\b(?!.*\bmet\b)/,
    "i'm done at $1 today",
  ],
  [
    /^(?:ik )?heb (?:vandaag |maar |nog )*tot (\d\S*)(?: uur)? (?:de )?tijd(?: vandaag)?$/,
    'i can only work until $1 today',
  ],
  [
    /^(?:ik )?(?:begin|start) (?:vandaag |pas )*om (\d\S*)(?: uur)?(?: vandaag)?$/,
    'i can only start at $1 today',
  ],
  [/^(?:ik )?(?:heb )?(.+?) vrij gekregen(?: van .*)?$/, "i don't have to work $1"],
  [/\balles een uur(?:tje)? (?:op\S*|later)$/, 'push everything back an hour'],
  [/\bverkeerde knop$/, 'undo'],
  [
    /^(?=.*?\b(vandaag|morgen|\S+dag)\b).*\bkan (?:ik )?(?:(?:vandaag|morgen|\S+dag) )?pas (?:om|vanaf) (\d\S*)(?: uur)? (?:beginnen|starten)$/,
    'i can only start at $2 $1',
  ],
  [/\bbijna (?:klaar|af|droog|gedaan)\b/, ':keep'],
  [/ loopt uit$/, ':size'],
  [
    /^(?:ik )?ben (?:vandaag )?(?:pas )?vanaf (\d\S*)(?: uur)? (?:pas |weer )?beschikbaar$/,
    'i can only start at $1 today',
  ],
  [
    /^(?:de )?rest (?:doe ik |komt |kan )?(?:dan )?(morgen|\S+dag)(?: wel)?$|^(morgen|\S+dag) de rest$/,
    'move everything to $1',
  ],
  [
    /^(?:ik )?(?:ben |kom )?(?:vandaag )?om (\d\S*)(?: uur)? (?:al |pas )?(?:klaar met|uit|vrij van) (?:school|(?:mijn )?werk|college|les)$/,
    'i can only start at $1 today',
  ],
  [/\b(?:maar|amper|slechts|nog geen) .*\bgeslapen$/, 'i slept badly'],
  [
    /^(?:kan|mag) ik (?:vandaag )?om (\d\S*)(?: uur)? (?:stoppen|klaar zijn|weg|naar huis)(?: vandaag)?$/,
    "i'm done at $1 today",
  ],
  [/^(?:ik )?(?:heb )?nog (?:\S+ ){1,3}voor(?:dat)? .* (?:klaar|af|droog) is$/, ':keep'],
  [/^(?:ik )?loop (?:\S+ ){0,3}achter$/, "i'm behind"],
  [
    /^(?:(?:straks|later|misschien|stop|ja|jawel|nee|klaar|gedaan|wacht)(?: (?:even|hoor|maar|graag))*)$/,
    'later',
  ],
  [
    /^(?!.*(?:\d|uur|kwartier|minu))(?:(?:ik )?doe )?vandaag (?:doe ik )?alleen |^(?:gooi|zet|schuif|haal|doe|schrap|verwijder) alles\b.* behalve |^alles behalve .* naar |^alleen .* vandaag$/,
    ':less',
  ],
  [/^(?!.*\d).*\bhalve dag vrij\b/, 'half a day off today'],
  [/^(?!(?:ben|heb) ik )(?:ik )?(?:ben |heb )?(.+?) (?:ben ik |heb ik )?vrij$/, 'day off $1'],
  [
    /^(?:ik )?(?:ben|lig) (?:vandaag )?(?:erg |heel )?ziek(?: vandaag)?\b(?!.*\b(?:maar|morgen)\b)/,
    "i'm ill today, can't do anything",
  ],
  [
    /^(?:(?:(?:het is )?genoeg (?:geweest )?|dat was het )voor (?:vandaag|vanavond)|(?:ik ben )?klaar voor vandaag|ik stop (?:ermee )?voor vandaag|(?:vandaag|vanavond) (?:niks|niets) meer)(?: (?:de )?(?:rest|morgen) (?:zie|doe|komt|is|weer|verder)\b.*)?$/,
    "i'm done for today",
  ],
  [
    /^wat kan (?:er )?(?:wel |nog )?wachten$|^wat kan ik (?:laten|overslaan|uitstellen|schrappen)\b/,
    'what can wait',
  ],
  [/^(?:is het|mag ik|kan ik)\b.*\b(?:niks|niets) (?:te )?(?:doen|doe)\b/, 'is it ok to do nothing tonight'],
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
  [
    /^(?:wat een (?:dag|week|nacht)|(?:vandaag )?(?:geen|nul) (?:puf|energie|zin|motivatie)(?: meer| vandaag)*|(?:ik heb )?(?:hoofdpijn|rugpijn|buikpijn)|(?:heb )?(?:slecht|nauwelijks|niet) geslapen|ik kan niet slapen|ik kan me niet concentreren)$/,
    'i am so exhausted',
  ],
  [
    /^(?:(?:nee|ho|oeps|oei|sorry|wacht|even) )*(?:(?:draai|neem|zet) (?:dat|het) terug|terugdraaien)$/,
    'undo',
  ],
  [
    /^(?:schuif|zet) alles een dag (?:op|door|later)$|^alles een dag (?:later|op\S+)$/,
    'move everything to tomorrow',
  ],
  [
    /^(?:verplaats|verzet|schuif|doe|zet) (?:alles|de rest)(?: van vandaag)?(?: maar)?(?: door)?(?: naar| op)? (.+)$|^(?:alles|de rest) (?:mag )?naar (.+?)(?: verplaatsen| verzetten| graag)?$/,
    'move everything to $1',
  ],
  [/^vandaag doe ik (?:niks|niets)(?: meer)?$/, "i'm not doing anything today"],
  [/\bte veel\b.* (?:haal|schrap|maak)\b/, 'make today easier'],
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
  [
    /^(?:pff+|poeh|bah|ik kan niet meer|(?:ik )?kan .* niet aan|ik ben (?:zo )?bang voor\b.*)$/,
    'i am so exhausted',
  ],
  [/^wat is (?:nu )?(?:het )?(?:belangrijkste?|dringendste?)$/, 'what should i do now'],
  [/ eerst$/, ':next'],
  [/\bvandaag niet$|\blaat ik (?:vandaag )?(?:zitten|liggen)(?: vandaag)?$/, ':notnow'],
  [/\bkan (?:vandaag|vanavond|morgen|\S+dag) (?:toch )?niet$/, ':notnow'],
  [
    /^(?:ik )?(?:begin|werk) ([^\d]+?) (?:pas |al )?(?:om|vanaf) ((?:half )?\d\S*)(?: uur)?(?: (?:niet|ipv) .*)?$/,
    'my shift starts at $2 $1',
  ],
  [
    /^(?:ik )?(?:werk |moet )?([^\d]+?) (?:(?:werk|moet) ik )?(?:werken )?tot ((?:half )?\d\S*)(?: uur)?(?: werken)?$/,
    'my shift is until $2 $1',
  ],
  [
    /^(?:\S+ ){0,3}(?:tentamen|examen|rijbewijs|diploma|baan) (?:gehaald|gelukt|gekregen|binnen)$|^geslaagd/,
    'that went really well today',
  ],
  [/\bmag ook (?:op )?\S+$|\blater inleveren$/, ':due'],
  [/^(?:ik )?(?:heb )?nog (?:\S+ )?\d.* (?:nodig )?voor /, ':size'],
  [
    /^(?:ik )?(?:moet|hoef) ([^\d]+?) (?:pas )?om ((?:half )?\d\S*)(?: uur)? (?:te )?beginnen(?: .*)?$/,
    'my shift starts at $2 $1',
  ],
  [/^(?:ik ben )?begonnen (?:aan|met) |^(?:ik )?heb \d+ woorden /, ':some'],
  [/^dienst (?:van \S+ )?geruild/, ':gone'],
  [/^(?!wanneer|wat|.*(?:vrij|geen|niet))\S+(?: \S+)? morgen$/, ':put'],
  [
    /^(?!.* met )([^\d]+?) (?:begint(?= om .* ipv)|(?:begin|start|(?:hoef|moet)(?=.* (?:beginnen|werken)(?: ipv| niet| in|$))) ik) (?:pas )?om ((?:half )?\d\S*)(?: uur)?(?: .*)?$/,
    'my shift starts at $2 $1',
  ],
  [/\btot \S+dag voor /, ':due'],
  [/\blukt (?:me )?niet vandaag$/, ':notnow'],
];
