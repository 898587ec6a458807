import { type Rule, TWICE } from './rule.ts';

export const DE: readonly Rule[] = [
  [/^(?:ich )?hab(?:e)? verschlafen\b.*/, 'plan my day again'],
  [/ hat angerufen termin (?:erst|jetzt|ist) /, ':put'],
  [/\bmach(?:e)?(?: es| das)?(?: wieder)? rückgängig$/, 'undo'],
  [/^(?:die )?(?:einleitung|gliederung|hälfte) (?:von|vom) .* (?:steht|fertig)$/, ':some'],
  [/\bkann .*(?:morgen|übermorgen|\S+tag) warten$/, ':put'],
  [/^(?!.* (?:aus|abgesagt)\b).* (?:hat|ist|war|hatte) (?:\S+ ){0,3}(?:zu|geschlossen)$/, ':notnow'],
  [
    /\bbin (?:heute )?(?:erst )?(?:um|ab) (\d\S*)(?: uhr)? (?:wieder )?(?:da|zurück|zuhause|zu hause|daheim|erreichbar|ansprechbar|im büro)$/,
    'i can only start at $1 today',
  ],
  [
    /^(?:ich )?(?:kann|geht|geht bei mir) (?:heute )?erst (?:wieder )?(?:um|ab) (\d\S*)(?: uhr)?$/,
    'i can only start at $1 today',
  ],
  [
    /^(?:ich )?(?:bin|kann) (heute|morgen|übermorgen|\S+tag) (?:erst )?(?:wieder )?(?:um|ab) (\d\S*)(?: uhr)?(?: (?:wieder )?(?:da|zurück|zuhause|zu hause|daheim|erreichbar|ansprechbar|im büro|arbeiten))?$/,
    'i can only start at $2 $1',
  ],
  [
    /^(?:ich )?(?:kann|hab(?:e)?) (heute|morgen|übermorgen|\S+tag) nur (?:noch )?(?:zeit )?bis (\d\S*)(?: uhr)?(?: .*)?$/,
    'i can only work until $2 $1',
  ],
  [/^(?:ups |oh |sorry |hoppla )?(?:das war|war) (?:falsch|ein versehen|nicht so gemeint)\b.*/, 'undo'],
  [
    /\b(?:fieber|grippe|magen-darm)\b.*\bbett\b|\bbett\b.*\b(?:fieber|grippe)\b/,
    "i'm ill today, can't do anything",
  ],
  [
    /^(?:ich )?(?:hab(?:e)? )?(?:die |den |meine |das )?(?:prüfung|klausur|führerschein|job|stelle|abi|praktikum)\b(?: \S+)? (?:bestanden|bekommen|gekriegt|geschafft)\b.*/,
    'that went really well today',
  ],
  [
    /^(?:ich )?(?:bin|sitz(?:e)?|häng(?:e)?) (?:heute |noch |ab jetzt |jetzt )*bis (\d\S*)(?: uhr)? (?:im|in|bei|beim|auf|weg|unterwegs)\b/,
    'i can only start at $1 today',
  ],
  [
    /^(?=.*\b(heute)\b)(?:ich )?hab(?:e)? (?:heute )?nur (?:noch )?(?:zeit )?bis (\d\S*)/,
    'i can only work until $2 $1',
  ],
  [
    /^(?=.*\b(heute|morgen|\S+tag)\b).*\bab (\d\S*)(?: uhr)? (?:(?:kann|bin|hab) ich |geht )?(?:heute |morgen )?(?:nicht|nix|weg|unterwegs|keine zeit|(?<!bin ich )frei|wochenende)\b/,
    'i can only work until $2 $1',
  ],
  [
    /\bab (\d\S*)(?: uhr)? (?:(?:kann|bin|hab) ich |geht )?(?:nicht|nix|weg|unterwegs|keine zeit|(?<!bin ich )frei|wochenende)\b/,
    'i can only work until $1 today',
  ],
  [
    /^(heute|morgen|übermorgen|\S+tag) (?:geht'?s |kann ich |muss ich )?erst (?:ab |am )?mittags?(?: los| an| da)?$/,
    'i can only start at 12:00 $1',
  ],
  [
    /\bum (\d\S*)(?: uhr)? (?:ist |mach ich )?(?:feierabend|schluss)$|^(?:ich )?muss (?:heute )?(?:schon )?um (\d\S*)(?: uhr)? (?:los|weg|gehen)$|^(?:feierabend|frei) (?:heute )?(?:um|ab) (\d\S*)(?: uhr)?$/,
    'i can only work until $1 today',
  ],
  [
    /^(?:ja|jo|jap|nein|nee|ne|ok|okay|klar|genau|stimmt|passt|fertig|erledigt|moment|warte|gleich|später|weiter|egal|stop|abbrechen|schluss jetzt|bis (?:morgen|dann|später|gleich|bald)|(?:ok )?(?:mach|hab) ich|(?:nee |nein )?lieber nicht|(?:ich )?mach (?:ich |das )*(?:später|nachher|morgen weiter)|(?:ich )?bin (?:erst |schon )?um \d\S*(?: uhr)? fertig|(?:ich )?muss (?:jetzt |gleich |kurz )*(?:los|weg)|(?:das )?hab ich (?:doch |eh |ja |längst )*schon(?: gemacht| erledigt)?|(?:ich )?komme? (?:heute |erst |ne |eine |halbe |stunde )*später?(?: heim| nach hause| zurück)?)$/,
    'i see',
  ],
  // "Hab ich schon Miete bezahlt", but not "hab ich schon gemacht"
  [
    /^(?:hab|bin|war)e? ich (?:eigentlich |heute |denn |schon )*(?:(?:die|den|das|der|beim?|zum|zur|meinen?) |(?<=schon )(?!ge|be|er|über|ab|an|ein|auf|läng|lang|vor|ver|auch|mal|mit|alles)\S+ \S)/,
    ':ask',
  ],
  // How much earlier, nobody said
  [/^(?:lösch|streich)e? alles$|^(?:ich )?muss heute (?:\S+ )?früher (?:weg|los|gehen|heim)\b/, 'never mind'],
  // "Morgen hab ich bis 2 Schule"
  [
    /^(?=.*\b(heute|morgen|übermorgen|\S+tag)\b)(?:\S+ ){0,3}bis (\d\S*)(?: uhr)? (?:schule|uni|vorlesung|unterricht|meetings?|termine?|seminar|besuch)$/,
    'i can only start at $2 $1',
  ],
  [
    /^(heute|morgen|übermorgen|(?:am )?\S+tag) (?:bitte )?(?:nichts|nix) vor (\d\S*)(?: uhr)?$/,
    'i can only start at $2 $1',
  ],
  [
    /^((?:(?:am|nächsten|kommenden) )?(?:morgen|übermorgen|wochenende|mittwoch|\S+tag)) (?:habe? ich )?(?:leider |gar )?keine zeit$/,
    "i'm off $1",
  ],
  [
    /^(?:ich )?(?:hab |bin )?(?:noch )?bis (\d\S*)(?: uhr)? (?:schule|uni|arbeit|vorlesung|unterricht|meetings?|termine?|seminar)$/,
    'i can only start at $1 today',
  ],
  // "Mach um 2 weiter", "weiter gehts um 3"
  [
    /^(?:ich )?(?:mach|fang)e? (?:erst |heute |dann )*(?:um|ab) (\d\S*)(?: uhr)? (?:weiter|an)$|^weiter geht'?s (?:erst )?(?:um|ab) (\d\S*)(?: uhr)?$/,
    'i can only start at $1 today',
  ],
  [
    /^(?:ich )?hab(?:e)? (heute|morgen|\S+tag) (?:noch )?bis (\d\S*)(?: uhr)? zeit$/,
    'i can only work until $2 $1',
  ],
  [
    /^(heute|morgen|\S+tag) (?:geht |kann ich |hab ich )?(?:nur )?erst ab (\d\S*)(?: uhr)?(?: was| zeit)?$/,
    'i can only start at $2 $1',
  ],
  [
    /^(?:(?:ich )?(?:hab(?:e)?|kann) )?(heute|morgen|\S+tag) (?:geht |kann ich |hab ich )?nur (?:(?:am |den )?vormittags?)(?: was| zeit)?$/,
    'i can only work until 12:00 $1',
  ],
  [
    /^(?:(?:ich )?(?:hab(?:e)?|kann) )?(heute|morgen|\S+tag) (?:geht |kann ich |hab ich )?(?:nur|erst) (?:(?:am |den )?nachmittags?)(?: was| zeit)?$/,
    'i can only start at 13:00 $1',
  ],
  [
    /^(?:ich )?hab(?:e)? (?:grad |gerade |eben |schon |vorhin )?mit .* (?:telefoniert|gesprochen|geredet)$/,
    ':done',
  ],
  [/^kann ich .* (?:morgen|übermorgen|\S+tag) machen$/, ':put'],
  [
    /^(?=.*(?:tablette|pille|medikament|medizin|dosis|tropfen|kapsel|spritze))(?:.*\b(?:genommen|geschluckt)\b.*\b(?:zweimal|doppelt\w*)\b|.*\b(?:zweimal|zwei mal|doppelt\w*|zu viele?)\b.*(?:genommen|geschluckt)$)/,
    TWICE,
  ],
  [/^kann ich (heute|morgen|übermorgen|\S+tag)\b.* noch /, 'when am i free $1'],
  [
    /^(?:meine )?schicht (heute|morgen|übermorgen|(?:am )?\S+tag) (?:ist|geht) (?:\S+ )?von (\d\S*) bis (\d\S*)(?: uhr)?(?: .*)?$/,
    'my shift $1 is $2 till $3 instead',
  ],
  [
    /^(?:ich arbeite )?(heute|morgen|übermorgen|(?:am )?\S+tag) (?:arbeite ich )?(?:doch )?von (\d\S*) bis (\d\S*)(?: uhr)?(?: (?:statt|nicht) .*)?$/,
    'my shift $1 is $2 till $3 instead',
  ],
  [/^(?:bin|hab(?:e)?) ich (.+) frei$/, 'am i free $1'],
  [/^(?:hab(?:e)?|find(?:e)?) ich (heute|morgen|übermorgen|\S+tag)\b.*\bzeit\b/, 'when am i free $1'],
  [/^(?:ich )?(?:hab(?:e)? |bin )?(?:im )?urlaub ((?:vom|von|bis|ab) .+)$/, 'on holiday $1'],
  [/^(?:mach(?:e)? (?:das|es) )?(?:rückgängig|rueckgängig|zurück)(?: machen)?$|^undo$/, 'undo'],
  [/^(?:bitte )?mach(?:e)?(?: mir)? (.+?) (?:leichter|einfacher|ruhiger|entspannter)$/, 'make $1 easier'],
  [/^entlaste mich(?: (.+))?$/, 'make $1 easier'],
  [
    /^(.+?) (?:muss|brauch(?:e)?|hab(?:e)?) ich (?:doch )?(?:nicht|nicht mehr|keine) (?:arbeiten|zu arbeiten|arbeit|schicht|dienst)$/,
    "i don't have to work $1",
  ],
  [/^(?:ich )?kann (.+?) (?:leider )?nicht arbeiten\b/, "i don't have to work $1"],
  [
    /^(?:das |ich )?mach(?:e)? (?:ich |das )(?:lieber |dann |erst )*(morgen|übermorgen|später|am \S+tag)$/,
    'will do it $1',
  ],
  [/^ich (?:muss|arbeite) (.+?) (?:doch )?nicht(?: arbeiten)?$/, "i don't have to work $1"],
  [/^(?:ich )?(?:hab(?:e)? )?(.+?) (?:ist |hab(?:e)? ich )?frei$/, "i'm off $1"],
  [
    /^(?:ich )?(?:bin|lieg(?:e)?) (?:heute )?(?:total |richtig )?(?:krank|flach)\b(?!.*\b(?:aber|trotzdem|morgen)\b)/,
    "i'm ill today, can't do anything",
  ],
  // "Feierabend für heute, ich mach nix mehr", "ich hör für heute auf"
  [
    /^(?=.*\b(?:heute|feierabend)\b)(?=.*\b(?:reicht\S*|schluss|feierabend|war'?s|genug|fertig|durch|auf)\b)(?:(?:ich|bin|mach|hör|das|war|ist?|es|jetzt|so|ok|dann|auf|reicht|genug|schluss|feierabend|fertig|durch|für heute|mal|erstmal)(?:e|'?s)?(?: |$))+(?:(?:ich )?mache? (?:heute )?(?:nichts|nix) mehr)?$|^heute (?:abend )?(?:nichts|nix) mehr$/,
    "i'm done for today",
  ],
  // "Rest morgen"
  [
    /^(?:den |der )?rest (?:mache? ich |dann |lieber |erst |bitte |auf )*(morgen|übermorgen|(?:am )?\S+tag)$/,
    'move everything to $1',
  ],
  [/^(?:bitte )?(?:streich|lösch)e? (?:bitte )?den rest(?: (?:von|für) heute)?$/, 'make today easier'],
  [
    /^was (?:alles )?kann (?:denn |noch |alles )*(?:warten|weg|liegen ?bleiben)$|^was kann ich (?:heute )?(?:weglassen|verschieben|lassen|streichen)$/,
    'what can wait',
  ],
  [
    /^(?:ist es|ist'?s|wäre es|darf ich|kann ich|geht es)\b.*\b(?:nichts|nix)(?: mehr)? (?:zu )?(?:machen|tun|mache|tue|tu|mach)\b/,
    'is it ok to do nothing tonight',
  ],
  [/^ich hab(?:e)? (?:noch |nur |gerade |jetzt )*(\d+) ?(?:min|minuten)(?: zeit)?$/, 'i have $1 minutes'],
  [/\bnoch nicht (?:fertig|erledigt|gemacht|geschafft|durch)$/, ':keep'],
  [/\b(?:verlängerung|aufschub)\b.* (?:abgabe|bis) |^(?:die )?(?:frist|abgabe|deadline) /, ':due'],
  [
    /^(?:verschieb|verleg|schieb)e? | (?:verschieben|verlegen)$|\b(?:ist|sind|geht|beginnt|fängt) (?:jetzt|nun|doch) (?!nicht|kein|fertig|erledigt)/,
    ':put',
  ],
  [
    /^(?:bitte )?(?:lösch|loesch|entfern|streich)e? | (?:löschen|loeschen|entfernen|streichen)$|^vergiss (?!nicht)/,
    ':gone',
  ],
  [
    /^(?:was für (?:ein|eine) (?:tag|woche|nacht)|(?:heute )?(?:null|keine|kaum) (?:motivation|energie|kraft|bock|lust)(?: mehr| heute)*|mir tut (?:der kopf|der rücken|alles) weh|(?:ich hab(?:e)? |hab )?(?:kaum|schlecht|nicht) geschlafen|(?:ich )?kann nicht schlafen)$/,
    'i am so exhausted',
  ],
  [/^(?:nimm|zieh) das (?:wieder )?zurück$/, 'undo'],
  [
    /^(?:schieb|verschieb)e? (?:alles|alle sachen)(?: von heute)? auf (.+)$|^alles (?:von heute )?auf (.+?)(?: schieben| verschieben)?$/,
    'move everything to $1',
  ],
  [/^heute (?:mach|tu)e? ich (?:gar )?(?:nichts|nix)(?: mehr)?$/, "i'm not doing anything today"],
  [
    /^(.+) bin ich (?:weg|nicht da|unterwegs|verreist)$|^(?:ich )?bin (.+) (?:weg|nicht da|verreist)$/,
    "i'm off $1",
  ],
  [
    /^(?:heute |das )?ist (?:mir )?(?:heute )?(?:alles )?zu ?viel,? (?:mach|nimm|streich)\b/,
    'make today easier',
  ],
  [/\bbleibt? (?:so|wie (?:es|sie|er) ist|stehen|drin)$/, ':keep'],
  [
    /\bkann (?:noch |ruhig )?warten$|\b(?:keine kraft|keine energie|keinen nerv|keine lust) (?:für|auf) /,
    ':notnow',
  ],
  [/^endlich .* (?:fertig|gemacht|erledigt|geschafft|geschrieben)$/, ':done'],
  [
    /^(?:puh+|uff+|hmpf|(?:ich )?kann nicht mehr|(?:ich )?hab(?:e)? (?:so )?angst vor(?:m|s|r)?\b.*)$/,
    'i am so exhausted',
  ],
  [/^was ist (?:jetzt )?(?:das )?wichtigste?$/, 'what should i do now'],
  // "Oma ist gestorben", "der Zahnarzt ist umgezogen": what happened to somebody is nothing that was done
  [
    /^(?!.*\b(?:hälfte|halbe?|fast|beinahe|teil|nicht|seiten?|kapitel|einleitung)\b).*\bist (?:(?!\S*(?:storb|zog|komm|gang|fahr|word|fall|wes|blieb|lauf|flog|flüchtet|stürzt|platzt|rannt|eröffnet|stieg))\S*ge\S+(?:t|en)|durch)$/,
    ':done',
  ],
  [
    /^(?:meine )?(?:schicht|dienst) (?:abgegeben|getauscht|verschenkt)$|^(?:hab(?:e)? )?(?:meine |den )?(?:schicht|dienst) abgegeben$/,
    ':gone',
  ],
  [/\b(?:lass|lasse) ich (?:heute|für heute|sein)(?: sein)?$|\bheute nicht$/, ':notnow'],
  [
    /^(?:ich )?(?:muss |fang(?:e)? |beginne )?([^\d]+?) (?:fang(?:e)? ich |muss ich )?(?:doch )?(?:erst |schon )?(?:ab|um) (\d\S*)(?: uhr)? (?:arbeiten|an|anfangen)(?: nicht .*)?$/,
    'my shift starts at $2 $1',
  ],
  [
    /^(heute|morgen|übermorgen|(?:am )?\S+tag) (?:arbeite|muss) ich (?:doch |nur )*bis (\d\S*)(?: uhr)?(?: arbeiten)?$/,
    'my shift goes until $2 $1',
  ],
  [
    /^(?:ich )?(?:arbeite|muss) ([^\d]+?)(?<! von)(?<!montag) (?:doch )?(?:nur )?bis (\d\S*)(?: uhr)?(?: arbeiten)?$/,
    'my shift goes until $2 $1',
  ],
  [
    /^(?:\S+ ){0,2}(?:prüfung|klausur|führerschein|test|examen) (?:ist |sind )?(?:bestanden|geschafft)$/,
    'that went really well today',
  ],
  [/^(?!.*\b(?:muss|soll|noch)\b).* (?:schon|mal) wieder$/, 'it is raining again'],
  [/\bverlängert$/, ':due'],
  [
    /^(?:meine )?schicht (heute|morgen|(?:am )?\S+tag) (?:geht )?bis (\d\S*)(?: uhr)?$/,
    'my shift goes until $2 $1',
  ],
  [/ (?:ruf|mach|schreib|besuch)e? ich (?:doch )?nicht(?: an)?$/, ':gone'],
  [/^\S+ (?:morgen|übermorgen)$/, ':put'],
  [
    /(?:stunden?|std|minuten|min) (?:später|früher|eher)(?: (?:ins?|zu[mr]?) \S+)?$|\bbitte auf (?:nächsten |den )?\S+$/,
    ':put',
  ],
];
