// What everybody says in the same few words, in the languages that have a table. It is too short to be heard by its neighbours:
// a thing that is to go must not come twice, and a free day is no work.

/** A wish for the things that are named beside it, or the same in English, where "$1" is the day that was said. */
type Plain = { wish: string } | { english: string };
type Rule = readonly [said: RegExp, means: string];

/** A dose too many. */
const TWICE = 'i took a dose twice by mistake';

/** Wishes stand behind a colon. */
const RULES: Record<string, readonly Rule[]> = {
  en: [
    [/^(?:can|could|may) i (?:just |please )?have (\S+(?: \S+)?) off$/, "i'm off $1"],
    [/^\S+(?:'s| is| will be)? (?:covering|taking|covers|doing) my shift$/, 'the shift is cancelled'],
    [
      /^(?:i'?m |i'll be |i am |i'll )?(?:only |not )?(?:be )?(?:back|home) (?:only |again )?at (\d\S*(?: ?[ap]m)?)(?: today)?$/,
      'i can only start at $1 today',
    ],
    [/^take (?:that|it) back$/, 'undo'],
    [
      /^(?:i'?m |i am |i )?(?:just )?(?:calling|called|call) in sick(?: for)?(?: (.+))?$/,
      "i'm calling in sick $1",
    ],
    [
      /^(?:can |could |let )?everything (?:can )?(?:just )?wait (?:until|till?) (.+)$/,
      'move everything to $1',
    ],
    [/^(?:i )?can'?t do (?:anything|any of it|any more|anymore|more) (today|tonight)$/, "i'm done for $1"],
    [
      /^(?:i )?(?:really )?need (?:a |some )?(?:break|rest|nap|breather|lie down)$/,
      'is it ok to do nothing tonight',
    ],
    [
      /^(?:i(?: have|'ve got|'ve| got| want| need|'d like)? )?(?!day)(\S+(?: \S+)?) off(?: work)?$/,
      "i'm off $1",
    ],
    [/^(?:i'?m )?not working (.+)$/, "i don't have to work $1"],
    [/^(?:it |that |today )?went (?:really |so |very )*well$/, 'that went really well today'],
    [
      /^(?:ugh+|meh|(?:i )?can'?t do (?:this|it)(?: any ?more)?|(?:i'?m |i am )?(?:so |really |very )*(?:nervous|scared|afraid|worried|anxious|stressed) (?:about|of) .+)$/,
      'i am so exhausted',
    ],
    [/\btoo (?:much|many)\b.*\b(?:get rid|take|drop|cut|remove)\b/, 'make today easier'],
    [
      /^(?:i'?m|i am|i'll be|we'?re|we'll be) (?:in|at) (?!(?:work|home|school|uni|college|bed)\b)[^\d]+? (?:from )?(\S+ (?:to|till?|until) \S+)$/,
      "i'm away $1",
    ],
    [
      /^(?:work|my boss|the boss|they) (?:called|rang|texted|said) (?:and )?i'?m off (?:on )?(.+)$/,
      "i'm off $1",
    ],
    [
      /\bonly the (?:must dos|must do's|essentials|basics|important (?:stuff|things|ones)) (today|tomorrow|this week)\b/,
      'make $1 easier',
    ],
  ],
  de: [
    [/^(?:ich )?hab(?:e)? verschlafen\b.*/, 'plan my day again'],
    [/\bverlängerung\b.* (?:abgabe|bis) /, ':due'],
    [/ hat angerufen termin (?:erst|jetzt|ist) /, ':put'],
    [/\bmach(?:e)?(?: es| das)?(?: wieder)? rückgängig$/, 'undo'],
    [/^(?:die )?.* abgabe (?:ist )?(?:verschoben auf|jetzt) /, ':due'],
    [/^(?:die )?(?:einleitung|gliederung|hälfte) (?:von|vom) .* (?:steht|fertig)$/, ':some'],
    [/^kann .* (?:bis )?(?:morgen|übermorgen|\S+tag) warten$/, ':put'],
    [/ (?:hat|ist) (?:\S+ ){0,3}(?:zu|geschlossen)$/, ':notnow'],
    [
      /\bbin (?:heute )?(?:erst )?(?:um|ab) (\d\S*)(?: uhr)? (?:wieder )?(?:da|zurück|zuhause|zu hause|daheim)$/,
      'i can only start at $1 today',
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
      /^(?=.*\b(heute)\b)(?:ich )?hab(?:e)? (?:heute )?nur (?:noch )?(?:zeit )?bis (\d\S*)/,
      'i can only work until $2 $1',
    ],
    [
      /^(?:meine )?schicht ((?:am )?\S+tag|heute|morgen) (?:hat|macht|übernimmt) \S+(?: übernommen)?$/,
      "i don't have to work $1",
    ],
    [/ läuft schon$/, ':done'],
    [
      /^(?:ich )?hab(?:e)? (?:grad |gerade |eben |schon |vorhin )?mit .* (?:telefoniert|gesprochen|geredet)$/,
      ':done',
    ],
    [/ erst um \d\S*(?: uhr)?$|^kann ich .* (?:morgen|übermorgen|\S+tag) machen$/, ':put'],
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
    [/^ich (?:muss|arbeite) (.+?) (?:doch )?nicht(?: arbeiten)?$/, "i don't have to work $1"],
    [/^(?:ich )?(?:hab(?:e)? )?(.+?) (?:ist |hab(?:e)? ich )?frei$/, 'day off $1'],
    [
      /^(?:ich )?(?:bin|lieg(?:e)?) (?:heute )?(?:total |richtig )?(?:krank|flach)\b(?!.*\b(?:aber|trotzdem|morgen)\b)/,
      "i'm ill today, can't do anything",
    ],
    [
      /^(?:für heute (?:reicht'?s|reicht es|ist schluss|war'?s das|bin ich fertig)|(?:das )?reicht(?: es)? für heute|genug für heute|schluss für heute|feierabend|(?:ich )?mach(?:e)? (?:für heute )?schluss(?: für heute)?|heute (?:abend )?(?:nichts|nix) mehr)$/,
      "i'm done for today",
    ],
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
    [/(?:stunden?|std|minuten|min) (?:später|früher|eher)$/, ':put'],
    [
      /^(?:verschieb|verleg|schieb)e? | (?:verschieben|verlegen)$|\b(?:ist|sind|geht|beginnt|fängt) (?:jetzt|nun|doch) (?!nicht|kein|fertig|erledigt)/,
      ':put',
    ],
    [
      /^(?:bitte )?(?:lösch|loesch|entfern|streich)e? | (?:löschen|loeschen|entfernen|streichen)$|^vergiss (?!nicht)/,
      ':gone',
    ],
    [
      /(?:schaff(?:e)? ich|krieg(?:e)? ich|kann ich) heute (?:echt |einfach |wohl )?nicht(?: mehr)?$/,
      ':notnow',
    ],
    [
      /^(?:was für (?:ein|eine) (?:tag|woche|nacht)|(?:heute )?(?:null|keine|kaum) (?:motivation|energie|kraft|bock|lust)(?: mehr| heute)*|mir tut (?:der kopf|der rücken|alles) weh|(?:ich hab(?:e)? |hab )?(?:kaum|schlecht|nicht) geschlafen|(?:ich )?kann nicht schlafen)$/,
      'i am so exhausted',
    ],
    [/^(?:nimm|zieh) das (?:wieder )?zurück$/, 'undo'],
    [
      /^(?:schieb|verschieb)e? (?:alles|alle sachen) auf (.+)$|^alles auf (.+?) (?:schieben|verschieben)$/,
      'move everything to $1',
    ],
    [/^heute (?:mach|tu)e? ich (?:gar )?(?:nichts|nix)(?: mehr)?$/, "i'm not doing anything today"],
    [
      /^(.+) bin ich (?:weg|nicht da|unterwegs|verreist)$|^(?:ich )?bin (.+) (?:weg|nicht da|verreist)$/,
      "i'm away $1",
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
    [/\b(?:verlängerung|aufschub|frist)\b.* bis /, ':due'],
    [/^endlich .* (?:fertig|gemacht|erledigt|geschafft|geschrieben)$/, ':done'],
    [/^(?:ich )?muss nicht mehr (?:zum|zur|zu|ins) |\bmuss nicht mehr \S+ werden$/, ':gone'],
    [
      /^(?:puh+|uff+|hmpf|(?:ich )?kann nicht mehr|(?:ich )?hab(?:e)? (?:so )?angst vor(?:m|s|r)?\b.*)$/,
      'i am so exhausted',
    ],
    [/^was ist (?:jetzt )?(?:das )?wichtigste?$/, 'what should i do now'],
    [/\bist (?:\S*ge\S+(?:t|en)|durch)$/, ':done'],
    [
      /^(?:meine )?(?:schicht|dienst) (?:abgegeben|getauscht|verschenkt)$|^(?:hab(?:e)? )?(?:meine |den )?(?:schicht|dienst) abgegeben$/,
      ':gone',
    ],
    [/ (?:zuerst|als erstes)$/, ':next'],
    [/\b(?:lass|lasse) ich (?:heute|für heute|sein)(?: sein)?$|\bheute nicht$/, ':notnow'],
    [
      /^(?:ich )?(?:muss |fang(?:e)? |beginne )?([^\d]+?) (?:doch )?(?:erst |schon )?(?:ab|um) (\d\S*)(?: uhr)? (?:arbeiten|an|anfangen)(?: nicht .*)?$/,
      'my shift starts at $2 $1',
    ],
    [
      /^(?:ich )?(?:arbeite|muss) ([^\d]+?)(?<! von)(?<!montag) (?:doch )?(?:nur )?bis (\d\S*)(?: uhr)?(?: arbeiten)?$/,
      'my shift ends at $2 $1',
    ],
    [
      /^(?:\S+ ){0,2}(?:prüfung|klausur|führerschein|test|examen) (?:ist |sind )?(?:bestanden|geschafft)$/,
      'that went really well today',
    ],
    [/^(?!.*\b(?:muss|soll|noch)\b).* (?:schon|mal) wieder$/, 'it is raining again'],
    [/\bverlängert$/, ':due'],
    [/^(?:meine )?schicht (?:(heute|morgen) )?(?:geht )?bis (\d\S*)(?: uhr)?$/, 'my shift ends at $2 $1'],
    [/^\S+(?: \S+)? (?:fertig|sauber)$/, ':done'],
    [/ läuft$/, ':keep'],
    [/^\S+ (?:morgen|übermorgen)$/, ':put'],
    [/^\S+ fertig (?:und )?\S+ auch$/, ':done'],
    [/\bnoch \d+ ?(?:std|stunden|stunde|h|min|minuten)$/, ':size'],
    [/\bbitte auf (?:nächsten |den )?\S+/, ':put'],
  ],
  es: [
    [/^me he (?:quedado dormid[oa]|dormido)\b.*/, 'plan my day again'],
    [/\bdeshazlo$/, 'undo'],
    [/^(.+) me lo (?:cojo|tomo|pido) libre$/, 'day off $1'],
    [/^.* me (?:cambia|cubre) el turno (el \S+) no (?:curro|trabajo)$/, "i don't have to work $1"],
    [/^hoy no .* (?:mañana|el (?:lunes|martes|miércoles|jueves|viernes|sábado|domingo))$/, ':put'],
    [/ (?:está|estará) cerrad[oa]\b/, ':notnow'],
    [/\b(?:vuelvo|llego a casa) a las (\d\S*)(?: hoy)?$/, 'i can only start at $1 today'],
    [/^(?:tengo )?(?:fiebre|gripe)\b.*\bcama\b/, "i'm ill today, can't do anything"],
    [/^(.+?) libre(?: por fin| al fin| entero)$/, 'day off $1'],
    [/\b(?:ponme|dame) algo (?:mas )?(?:facil|suave|corto)/, 'give me something small'],
    [
      /^(?=.*\b(hoy)\b)(?:hoy )?(?:solo |sólo )?(?:tengo|puedo)(?: solo| sólo)? hasta las (\d\S*)/,
      'i can only work until $2 $1',
    ],
    [
      /^he (?:hecho|escrito|terminado|acabado) (?:la mitad|una parte|el principio|la intro\S*) del? /,
      ':some',
    ],
    [/^hoy no me da (?:la vida|tiempo) para /, ':notnow'],
    [/^acabo de (?:hacer|pagar|llamar|terminar|enviar) /, ':done'],
    [/^(?:he aprobado|me han (?:cogido|dado el (?:trabajo|puesto)))\b.*/, 'that went really well today'],
    [
      /^(?=.*(?:pastilla|medicina|medicamento|medicacion|dosis|capsula))(?:.*\b(?:tomad?[oe]|tome)\b.*\b(?:dos veces|doble|demasiad[oa]s?)\b)/,
      TWICE,
    ],
    [
      /^(?:mi |el )?turno de (hoy|mañana|(?:el )?\S+) (?:es|va) de (\d\S*) a (\d\S*)(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [/^(?:cuándo|cuando) tengo (?:un )?(?:hueco|rato libre) (.+)$/, 'when am i free $1'],
    [/^(?:estoy |estaré )?(?:de )?vacaciones ((?:del?|desde|hasta) .+)$/, 'on holiday $1'],
    [/^(?:deshaz(?:lo)?|deshacer|undo|deshaz eso)$/, 'undo'],
    [/^haz(?: que)? (.+?)(?: sea)? más (?:ligero|fácil|suave|llevadero|tranquilo)$/, 'make $1 easier'],
    [/^(?:aligera|alivia)(?:me)? (.+)$/, 'make $1 easier'],
    [
      /^(.+?) (?:al final )?(?:ya )?no (?:trabajo|curro|tengo turno|tengo que trabajar)(?: al final)?$/,
      "i don't have to work $1",
    ],
    [/^(?:al final )?no (?:trabajo|curro|tengo que trabajar) (.+)$/, "i don't have to work $1"],
    [
      /^(.+?) (?:libro|tengo (?:el día )?libre|libre)$|^(?:libro|tengo (?:el día )?libre|día libre) (.+)$/,
      'day off $1',
    ],
    [
      /^(?:hoy )?(?:estoy|me siento) (?:muy )?(?:mal[oa]|enferm[oa])(?: hoy)?\b(?!.*\b(?:pero|mañana)\b)/,
      "i'm ill today, can't do anything",
    ],
    [
      /^(?:por hoy (?:ya )?(?:está bien|basta|vale|es suficiente|he terminado|ya)|ya (?:está bien|basta|vale) por hoy|basta por hoy|hoy (?:ya )?(?:nada más|no más|no hago nada más))$/,
      "i'm done for today",
    ],
    [/^(?:qué|que) (?:puede esperar|puedo (?:dejar|aplazar|saltarme|posponer))\b/, 'what can wait'],
    [
      /^(?:está bien|esta bien|puedo|pasa algo|es malo)\b.*\b(?:no hacer nada|no hago nada|descansar)\b/,
      'is it ok to do nothing tonight',
    ],
    [/\b(?:aún|aun|todavía|todavia) no (?:está|esta|la he|lo he|he)(?= |$)/, ':keep'],
    [/(?:horas?|minutos|min) (?:más tarde|mas tarde|después|antes)$/, ':put'],
    [
      /^(?:cambia|mueve|pasa|aplaza|pospón|pospon|retrasa)r? |\b(?:ahora|al final) (?:es|será|empieza)\b|\bes ahora\b/,
      ':put',
    ],
    [/^(?:borra|elimina|quita|suprime|cancela|anula)r? |^(?:olvida|olvídate de|olvidate de) /, ':gone'],
    [/^(?:ya )?he (?:puesto|hecho|llamado|hablado|terminado|acabado|enviado|pagado|limpiado) /, ':done'],
    [/^hoy no (?:puedo|llego|me da tiempo) (?:con|a) /, ':notnow'],
    [
      /^(?:(?:vaya|qué|que) (?:día|semana|noche)|(?:hoy )?(?:cero|sin|no tengo) (?:ganas|energía|fuerzas)(?: hoy)?|me duele (?:la cabeza|la espalda|todo)|(?:casi no )?he dormido (?:mal|fatal|poco)|no puedo dormir)$/,
      'i am so exhausted',
    ],
    [/^(?:quita (?:eso|lo) (?:último|ultimo)|vuelve atrás|da marcha atrás|eso no)$/, 'undo'],
    [/^(?:pasa|mueve|cambia) todo (?:a|para|al) (.+)$/, 'move everything to $1'],
    [/^hoy no (?:hago|voy a hacer) (?:nada|más)$/, "i'm not doing anything today"],
    [/^(.+) (?:estoy|estaré) (?:fuera|de viaje)$|^(?:estoy|estaré) (?:fuera|de viaje) (.+)$/, "i'm away $1"],
    [/\b(?:es demasiado|demasiado)\b.* (?:quita|saca|haz menos)\b/, 'make today easier'],
    [/^dame algo (?:pequeño|fácil|corto|sencillo)$/, 'give me something small'],
    [/\bse queda (?:como está|así|igual)$|^deja .* (?:como está|así)$/, ':keep'],
    [/\bpuede esperar$|\bno tengo (?:fuerzas|energía|ganas) (?:para|de) /, ':notnow'],
    [/^me han (?:dado|ampliado) .*\bhasta |\b(?:prórroga|prorroga)\b.* hasta /, ':due'],
    [/\b(?:ya )?está (?:limpi|terminad|acabad|hech|list|enviad|pagad|recogid)[oa]$/, ':done'],
    [/^(?:al final )?ya no tengo que /, ':gone'],
    [/^(?:uf+|buf+|puf+|no puedo más|(?:me da|tengo) (?:mucho )?miedo\b.*)$/, 'i am so exhausted'],
    [/\bdemasiad[oa]s?\b.* (?:quítame|quitame|saca|quita)(?= |$)/, 'make today easier'],
    [/^(?:qué|que|cuál|cual) es lo más (?:importante|urgente)$/, 'what should i do now'],
    [/\bhoy no$|\b(?:la|lo) dejo para (?:otro día|mañana|luego)$/, ':notnow'],
    [/^([^\d]+?) (?:entro|empiezo) a las (\d\S*)(?: no .*)?$/, 'my shift starts at $2 $1'],
    [
      /^(?:el )?turno de ([^\d]+?) (?:acaba|termina) a las (\d\S*)$|^([^\d]+?) (?:salgo|acabo|termino) a las (\d\S*)$/,
      'my shift ends at $2 $1',
    ],
    [/^he aprobado|^aprobé|^aprobad[oa]$/, 'that went really well today'],
    [/^otra vez (?:llueve|atasco|tarde)/, 'it is raining again'],
    [/\bes para (?:el )?\S+(?: no .*)?$/, ':due'],
    [/\bmejor (?:mañana|el|otro día|luego)/, ':put'],
    [/^(?:por fin )?termin[eé] (?:de |el |la )|^(?:ya )?(?:he )?(?:terminado|acabado|entregado) /, ':done'],
    [/^llevo la mitad d|^voy por la mitad d/, ':some'],
    [/^(?:voy a ponerme|me pongo|empiezo) (?:ahora )?con /, ':next'],
    [/^hace (?:un |mucho )?(?:día|calor|frío|sol|viento)/, 'it is raining again'],
    [/^ya \S+[ei] (?:el|la|los|las) /, ':done'],
    [/^(?!cuándo|qué|cómo|.*(?:cancel|anul|libr))\S+(?: \S+){0,2} mañana$/, ':put'],
    [
      /^(?:acabo de (?!hacer |pagar |llamar |terminar |enviar )|llueve|está lloviendo|nieva)/,
      'it is raining again',
    ],
    [/^\S+ \S+[ai]d[oa]s? y \S+ (?:también|hech[oa]|list[oa]|limpi[oa]|\S+[ai]d[oa])$/, ':done'],
    [/\bmejor$/, ':put'],
    [/^(?:llamo|limpio|pongo|escribo) .*\b(?:hoy|mañana|a las)\b/, ':put'],
  ],
  fr: [
    [/^je suis (?:dispo|libre) qu'a partir de (\d\S*)$/, 'i can only start at $1 today'],
    [/^je ferai /, ':put'],
    [/\bje peux pas aller /, ':notnow'],
    [/^j'ai (?:de la fièvre|la grippe|la crève|une gastro)\b.*/, "i'm ill today, can't do anything"],
    [/\bpas besoin de venir (?:bosser |travailler )?(\S+)$/, "i don't have to work $1"],
    [/ (?:peut|peuvent) attendre (?:demain|lundi|mardi|mercredi|jeudi|vendredi|samedi|dimanche)$/, ':put'],
    [
      /^(?=.*\b(lundi|mardi|mercredi|jeudi|vendredi|samedi|dimanche|demain|aujourd'hui)$)je (?:commence|bosse|travaille) (?:à|dès|à partir de) (\d\S*)/,
      'my shift starts at $2 $1',
    ],
    [/ (?:est|sera) ferm[ée]e?\b/, ':notnow'],
    [/\bannule ce que\b|^(?:oups|mince)\b.* (?:annule|reviens en arriere)$/, 'undo'],
    [/^(.+?) (?:je )?(?:veux|vais|voudrais) rien faire$/, 'day off $1'],
    [/\bon refait le (?:programme|planning)$/, 'plan my day again'],
    [/^(.+?) c'est \S+ qui me remplace\b.*/, "i don't have to work $1"],
    [/^(?:je suis|suis) pas la cet apres-midi$/, 'all right'],
    [/^j'ai (?:fini|écrit|fait) (?:l'intro\S*|le plan|la moitié|le début) (?:du|de) /, ':some'],
    [/^j'arrête (?:la |le |les |l')/, ':gone'],
    [/ (?:attendra|attendront) /, ':put'],
    [
      /^(?:j'ai (?:eu|réussi) (?:mon|le|la) (?:permis|exam\S*|bac|poste|job)|je suis prise?)\b.*/,
      'that went really well today',
    ],
    [
      /^(?=.*(?:medicament|cachet|comprime|pilule|dose|gelule|traitement))(?:.*\bpris\b.*\b(?:deux fois|double|trop de)\b)/,
      TWICE,
    ],
    [
      /^(aujourd'hui|demain|\S+di) je (?:travaille|bosse) de (\d\S*) à (\d\S*)(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [/^(?:est-ce que )?j'ai le temps (?:de .+ )?(demain|aujourd'hui|ce soir)/, 'when am i free $1'],
    [/^(?:je suis )?(?:en )?(?:vacances|congés?) ((?:du|de|jusqu'au|à partir) .+)$/, 'on holiday $1'],
    [/^(?:annule(?:r)?(?: ça)?|défai(?:re|s ça)|undo)$/, 'undo'],
    [/^(?:allège|allege|alléger|alleger|simplifie) (.+)$/, 'make $1 easier'],
    [/^rends? (.+?) plus (?:légère?|facile|simple|calme|tranquille)$/, 'make $1 easier'],
    [
      /^(.+?) (?:finalement )?je (?:ne |n')?(?:travaille|bosse) (?:pas|plus)(?: finalement)?$/,
      "i don't have to work $1",
    ],
    [/^(?:finalement )?je (?:ne |n')?(?:travaille|bosse) (?:pas|plus) (.+)$/, "i don't have to work $1"],
    [
      /^(.+?) (?:je suis )?(?:en congé|de repos|off|en rtt)$|^(?:je suis )?(?:en congé|de repos|en rtt|congé) (.+)$/,
      'day off $1',
    ],
    [
      /^je suis (?:trop |très |super )?malade(?: aujourd'hui)?\b(?!.*\b(?:mais|demain)\b)/,
      "i'm ill today, can't do anything",
    ],
    [
      /^(?:ça suffit|c'est (?:fini|bon|tout)|fini|j'arrête|stop|terminé|j'ai fini|plus rien) (?:pour )?(?:aujourd'hui|ce soir)$/,
      "i'm done for today",
    ],
    [
      /^(?:qu'est-ce qui|quoi) peut attendre$|^(?:qu'est-ce que je peux|que puis-je|je peux) (?:laisser|reporter|sauter)\b/,
      'what can wait',
    ],
    [
      /^(?:c'est|est-ce|je peux|puis-je|ça va)\b.*\b(?:rien faire|fais rien|me reposer)\b/,
      'is it ok to do nothing tonight',
    ],
    [/\b(?:n'est |c'est |est |n'ai )?pas encore\b/, ':keep'],
    [/(?:heures?|minutes|min|h) plus (?:tard|tôt|tot)$/, ':put'],
    [
      /^(?:déplace|deplace|décale|decale|reporte|repousse|avance)r? |\bc'est .*\b(?:maintenant|finalement)$|\b(?:maintenant|finalement) c'est\b/,
      ':put',
    ],
    [/^(?:supprime|enlève|enleve|retire|efface|annule)r? |^(?:oublie|laisse tomber) /, ':gone'],
    [
      /^j'ai (?:déjà |enfin |bien )?(?:fait|fini|appelé|eu|terminé|envoyé|payé|nettoyé|rendu) (?!.*\b(?:moitié|début|partie)\b)/,
      ':done',
    ],
    [/^(?:je n'|j')arrive(?:rai)? pas à .*\b(?:aujourd'hui|ce soir)$/, ':notnow'],
    [
      /^(?:quelle (?:journée|semaine|nuit)|(?:zéro|aucune|plus de?|plus d') ?(?:motivation|énergie|force)(?: aujourd'hui)?|j'ai mal (?:à la tête|au dos|partout|au ventre)|j'ai (?:mal|peu|presque pas) dormi|je n'arrive pas à dormir|j'arrive pas à dormir)$/,
      'i am so exhausted',
    ],
    [/^(?:reviens en arrière|retour en arrière|retire ça|oublie ça)$/, 'undo'],
    [/^(?:reporte|déplace|décale|mets) tout à (.+)$/, 'move everything to $1'],
    [
      /^aujourd'hui je (?:ne )?fais (?:plus )?rien$|^je (?:ne )?fais (?:plus )?rien aujourd'hui$/,
      "i'm not doing anything today",
    ],
    [
      /^(.+) je (?:ne )?(?:suis|serai) pas là$|^je (?:ne )?(?:suis|serai) pas là (.+)$|^je (?:suis|serai) absente? (.+)$/,
      "i'm away $1",
    ],
    [/\btrop\b.* (?:enlève|retire|allège)\b/, 'make today easier'],
    [
      /^donne-moi (?:un truc|quelque chose) (?:de )?(?:facile|petit|simple|court)$/,
      'give me something small',
    ],
    [/^laisse .* comme (?:ça|c'est)$|\breste comme ça$/, ':keep'],
    [/\bpeut attendre$|\b(?:pas|plus) (?:l'énergie|la force|d'énergie) pour /, ':notnow'],
    [/\b(?:délai|prolongation|report)\b.* jusqu'/, ':due'],
    [/^j'ai (?:travaillé|bossé) .*\b(?:heures?|minutes|min) sur /, ':some'],
    [
      /^(?:aujourd'hui )?(?:c'était (?:dur|difficile|horrible)|journée difficile)(?: aujourd'hui)?$/,
      'i am so exhausted',
    ],
    [/^(?:je n'ai )?plus besoin d/, ':gone'],
    [/^(?:pff+|pfiou|j'en peux plus|je n'en peux plus|j'ai (?:trop )?peur d.*)$/, 'i am so exhausted'],
    [
      /^c'est quoi le plus (?:important|urgent)$|^quel est le plus (?:important|urgent)$/,
      'what should i do now',
    ],
    [/\bpas aujourd'hui$|\bje (?:la |le )?laisse (?:pour aujourd'hui|tomber aujourd'hui)$/, ':notnow'],
    [/^(?:c'est )?plus la peine d/, ':gone'],
    [
      /^je (?:suis|serai) (?:à|en|au|chez) (?!la maison|l'école).+? (?:de|du) (\S+ (?:à|au) \S+)$/,
      "i'm away $1",
    ],
    [
      /^([^\d]+?) je (?:commence|bosse à partir de|travaille à partir de) (?:à )?(\d\S*)(?: (?:au lieu|pas) .*)?$/,
      'my shift starts at $2 $1',
    ],
    [/^([^\d]+?) je (?:finis|termine) à (\d\S*)$/, 'my shift ends at $2 $1'],
    [
      /^j'ai (?:eu|réussi|obtenu) (?:mon|mes|ma|l[ea']) ?(?:permis|exam\S*|bac|concours|diplôme|partiels?)/,
      'that went really well today',
    ],
    [/\b(?:c'est|c) pour (?!quand)\S+(?: en fait| finalement)?$/, ':due'],
    [/^(?:je m'y mets|je commence|je me mets) (?:à|maintenant) /, ':next'],
    [/^(?:j'ai )?(?:bossé|travaillé) \d/, ':some'],
    [/^encore (?:une|un|des) (?:grève|retard|panne|bouchon)/, 'it is raining again'],
    [/ nickel$/, ':done'],
    [/ attendra /, ':put'],
    [/^il me faut (?:encore )?\d.* pour /, ':size'],
    [/^(?!quand|quoi|.*(?:annul|congé))\S+(?: \S+)? demain$/, ':put'],
    [
      /^([^\d]+?) je (?:finis|termine) (?:le boulot|le travail|mon service) à (\d\S*)$/,
      'my shift ends at $2 $1',
    ],
    [/^\S+ (?:nickel|propre|faite?|finie?) et \S+ \S+e$/, ':done'],
  ],
  it: [
    [/\brifacciamo la giornata$/, 'plan my day again'],
    [/^oggi pomeriggio non ci sono$|^\S+ sono liber[oa] tutto il giorno$/, 'all right'],
    [/ ci ha(?:nno)? dato tempo fino /, ':due'],
    [/^(?:no|ops|oddio|aspetta)(?: aspetta)? annulla$/, 'undo'],
    [/^(.+) mi prendo (?:un giorno )?(?:libero|di riposo)$/, 'day off $1'],
    [/^ho appena (?:sentito|chiamato|finito|pagato) /, ':done'],
    [/ annull?at[ao]\b/, ':gone'],
    [/ (?:è|resta|sarà) chius[ao]\b/, ':notnow'],
    [/\b(?:torno|sono a casa)(?: solo)? alle (\d\S*)(?: oggi)?$/, 'i can only start at $1 today'],
    [/\btorna indietro$|^(?:no |ops |oddio )?(?:aspetta )?ho sbagliato$/, 'undo'],
    [/^(.+?) (?:vorrei|voglio) non fare (?:niente|nulla)$/, 'day off $1'],
    [
      /^ho solo (?:un'ora|un'oretta|un'oretta libera|un'ora libera)(?: libera)? (oggi)$/,
      'i only have an hour $1',
    ],
    [/^\S+ mi (?:copre|sostituisce) (?:il turno )?(?:di |il )?(\S+)$/, "i don't have to work $1"],
    [/^sposta tutto\b.* a (domani|dopodomani|\S+di) tranne /, 'move everything to $1'],
    [/ (?:puo|possono) aspettare$|^non ce la faccio a .* oggi$/, ':notnow'],
    [/^(?:ho steso|ho fatto sia) |^(?!.*\bnon\b).*\b(?:finit|fatt|pagat)[aeio](?: finalmente)?$/, ':done'],
    [/^(?:ho passato|ho preso) (?:l'esame|la patente)\b.*/, 'that went really well today'],
    [
      /^(?=.*(?:pillol|medicin|farmac|dose|pastigli|compress|capsul))(?:.*\bpres[oa]\b.*\b(?:due volte|doppia|troppe|troppa)\b)/,
      TWICE,
    ],
    [/^ho scritto (?:due|tre|quattro|\d+|metà|mezza|una) /, ':some'],
    [
      /^(?:il )?(?:mio )?turno (?:di )?(oggi|domani|\S+) (?:è |va )?dalle (\d\S*) alle (\d\S*)(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [
      /^(oggi|domani|\S+) (?:il )?turno (?:è )?dalle (\d\S*) alle (\d\S*)(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [/^(.+?) quando ho (?:un )?(?:buco|momento)(?: libero)?$/, 'when am i free $1'],
    [/^(?:sono )?(?:in )?(?:ferie|vacanza) ((?:dal|da|fino|al) .+)$/, 'on holiday $1'],
    [/^(?:annulla|undo|annulla tutto)$/, 'undo'],
    [/^(?:alleggerisci|rendi più leggera) (.+)$/, 'make $1 easier'],
    [/^rendi (.+?) più (?:leggera|leggero|facile|semplice|tranquill[ao])$/, 'make $1 easier'],
    [/^(.+?) (?:alla fine )?non (?:lavoro|devo lavorare|ho il turno)(?: più)?$/, "i don't have to work $1"],
    [/^(?:alla fine )?non (?:lavoro|devo lavorare) (?:più )?(.+)$/, "i don't have to work $1"],
    [
      /^(.+?) (?:sono |ho (?:il giorno )?)?(?:liber[oa]|di riposo|riposo|in ferie)$|^(?:sono |giorno )?liber[oa] (.+)$/,
      'day off $1',
    ],
    [
      /^(?:oggi )?(?:sono|sto) (?:molto )?(?:malat[oa]|male)(?: oggi)?\b(?!.*\b(?:ma|però|domani)\b)/,
      "i'm ill today, can't do anything",
    ],
    [
      /^(?:per (?:oggi|stasera) (?:basta|ho finito|è tutto|basta così)|basta (?:così )?per (?:oggi|stasera)|(?:oggi|stasera) (?:nient'altro|basta|più niente))$/,
      "i'm done for today",
    ],
    [
      /^(?:che )?(?:cosa|che) (?:può|puo) aspettare$|^(?:che )?cosa posso (?:lasciare|rimandare|saltare)\b/,
      'what can wait',
    ],
    [
      /^(?:va bene|posso|è ok|è un problema)\b.*\b(?:non (?:fare|faccio) (?:niente|nulla)|riposar(?:e|mi))\b/,
      'is it ok to do nothing tonight',
    ],
    [/\bnon (?:è|ho|l'ho) ancora\b|\bancora non\b/, ':keep'],
    [/(?:or[ae]|minuti|min) (?:dopo|prima|più tardi|più presto)$/, ':put'],
    [
      /^(?:sposta|rimanda|posticipa|anticipa)(?:re)? |\b(?:adesso|(?<!che )ora) è |\sè (?:adesso|ora)\b/,
      ':put',
    ],
    [/^(?:cancella|elimina|togli|rimuovi|annulla) |^(?:lascia perdere|lascia stare) /, ':gone'],
    [
      /(?:^|\s)(?:ho|l'ho) (?:già )?(?:fatt|chiamat|finit|mandat|pagat|pulit|scritt|sentit)[oaie]\b(?!.*\b(?:metà|parte)\b)/,
      ':done',
    ],
    [/^(?:oggi|stasera) .*\bnon ce la faccio$/, ':notnow'],
    [/^metà d.* fatt[oa]$/, ':some'],
    [/\bda consegnare\b.*\b(?:adesso|ora)\b|\b(?:adesso|ora) .*\bda consegnare\b/, ':due'],
    [
      /^(?:che (?:giornata|settimana|nottata)|(?:oggi )?(?:zero|niente|senza) (?:voglia|energie|forze)(?: oggi)?|mi fa male (?:la testa|la schiena|tutto)|ho dormito (?:male|poco)|non riesco a dormire)$/,
      'i am so exhausted',
    ],
    [/^(?:torna indietro|ripristina|annulla l'ultim[oa])$/, 'undo'],
    [/^(?:sposta|rimanda) tutto a (.+)$/, 'move everything to $1'],
    [/^oggi non faccio (?:più )?(?:niente|nulla)$/, "i'm not doing anything today"],
    [/^(.+) (?:sono|sarò) (?:via|fuori)$|^(?:sono|sarò) (?:via|fuori) (.+)$/, "i'm away $1"],
    [/\btroppo\b.* (?:togli|leva|alleggerisci)\b/, 'make today easier'],
    [/^dammi qualcosa di (?:piccolo|facile|breve|semplice)$/, 'give me something small'],
    [/^non so da dove (?:iniziare|cominciare|partire)$/, "i don't know where to start"],
    [/^lascia .* (?:così|com'è)$|\bresta (?:così|com'è)$/, ':keep'],
    [/\bpuò aspettare$|\bnon ho (?:le )?(?:forze|energie|la forza|voglia) (?:per|di) /, ':notnow'],
    [/\b(?:proroga|rinvio)\b.* fino /, ':due'],
    [/\bè (?:stat[oa] )?annullat[oa]$|^non (?:devo|serve) più /, ':gone'],
    [/^(?:uffa|uff+|non ce la faccio più|ho (?:tanta )?paura d.*)$/, 'i am so exhausted'],
    [/\btropp[oeai]\b.* (?:togli|leva|alleggerisci)\w*/, 'make today easier'],
    [/^(?:qual è|cos'è|cosa è) la cosa più (?:importante|urgente)$/, 'what should i do now'],
    [/^a che ora\b/, ':ask'],
    [/\boggi no$|\b(?:la|lo) lascio (?:per oggi|stare oggi)$/, ':notnow'],
    [/^niente \S+ (?:oggi|domani|stasera|\S+dì|sabato|domenica)\b|^turno (?:ceduto|scambiato)$/, ':gone'],
    [/\bmeglio (?:la |il |a |domani|\S+dì|sabato|domenica)/, ':put'],
    [/^\S+(?: \S+)? (?!annull|spost|cancell|rimand)\S+(?:at|ut|it|fatt|chius|mess)[oa]$/, ':done'],
    [/^(?:sono|sarò) (?:a|in|da) (?!casa|scuola).+? da (\S+ a \S+)$/, "i'm away $1"],
    [
      /^([^\d]+?) (?:attacco|inizio|comincio|entro) alle (\d\S*)(?: (?:invece|non) .*)?$/,
      'my shift starts at $2 $1',
    ],
    [
      /^([^\d]+?) (?:il )?turno fino alle (\d\S*)$|^([^\d]+?) (?:finisco|stacco|esco) alle (\d\S*)$/,
      'my shift ends at $2 $1',
    ],
    [/^(?:che|cosa|che cosa) devo fare (.+)$/, 'what do i have $1'],
    [/^(?:troppe cose )?(?:non|nn) ce la faccio(?: più)?$/, 'i am so exhausted'],
    [/^(?:ho )?passato l'esame|^esame (?:passato|superato)$/, 'that went really well today'],
    [/\b(?:è|e) (?:per|x) \S+(?: non .*)?$|\bnn? è x \S+ ma x /, ':due'],
    [/^ho un po' ?d'ansia|^ho un po d'ansia/, 'i am so exhausted'],
    [/^([^\d]+?) (?:il )?turno (?:dalle|alle) (\d\S*)(?: non .*)?$/, 'my shift starts at $2 $1'],
    [/\bva consegnat[oa] /, ':due'],
    [/^\S+o (?:il |la |lo )?\S+ (?:adesso|ora|subito)$/, ':next'],
    [/^(?!quando|cosa|che|.*(?:annull|liber))\S+(?: \S+)? domani$/, ':put'],
    [/\btempo fino a\b/, ':due'],
    [/^disdi(?:ci|re) /, ':gone'],
    [/\brimandat[oaie] a /, ':put'],
    [/^\S+ \S+[tso][oaie] e \S+ \S+[tso][oaie]$/, ':done'],
  ],
  nl: [
    [/\bmaak (?:dat|het) ongedaan$/, 'undo'],
    [/\b(?:kunnen we )?opnieuw beginnen$|^(?:ik )?(?:heb )?(?:me )?verslapen\b.*/, 'plan my day again'],
    [/ neemt (?:mijn|m'?n) dienst (\S+) over$/, "i don't have to work $1"],
    [/^(?:ik )?heb de (?:inleiding|opzet|eerste helft) van .* af$|^(?:ik )?ben halverwege /, ':some'],
    [/ (?:hangt|hangen) al\b|\bnet (?:gesproken|gebeld|gedaan|betaald)$/, ':done'],
    [/^ik bel .* (?:vanavond|vanmiddag|morgen|\S+dag)(?: ff| even)?$| komt (?:morgen|\S+dag) wel$/, ':put'],
    [/^(?:goeiemorgen|goedemorgen|goeiemiddag|goeienavond|goedenavond|hoi|hoihoi)$/, 'hi'],
    [
      /^(?:m'?n |mijn )?dienst (\S+) (?:is )?(?:geruild|overgenomen)\b.*\bhoef niet(?: meer)?$/,
      "i don't have to work $1",
    ],
    [/^(van \S+ tot \S+(?: \S+)?) (?:(?:zit|ben) ik|(?:zitten|zijn) we) in \S+$/, "i'm away $1"],
    [/\bdoe maar rustig aan$|\bkan er wat af$/, 'make today easier'],
    [/ liever (?:vanavond|vanmiddag|morgen|\S+dag)/, ':put'],
    [/ is (?:dicht|gesloten)\b/, ':notnow'],
    [
      /^(?:ik )?ben (?:vandaag )?pas om (\d\S*)(?: uur)? (?:thuis|terug)(?: vandaag)?$/,
      'i can only start at $1 today',
    ],
    [/^(?:oeps|oei|sorry) .*(?:terug|bedoeling)$|^(?:dat was )?niet de bedoeling\b.*/, 'undo'],
    [/\b(?:griep|koorts)\b.*\bbed\b/, "i'm ill today, can't do anything"],
    [
      /^(?:ik )?(?:heb )?(?:m'n |mijn |het )?(?:rijbewijs|examen|tentamen|diploma|baan) (?:gehaald|gekregen|binnen)\b.*/,
      'that went really well today',
    ],
    [/^(.+?) wil ik (?:een )?(?:dagje |dag )?(?:niks|niets|vrij)(?: doen)?$/, 'day off $1'],
    [/^(?:ik )?heb de helft van .* af$/, ':some'],
    [/^ga (?:vanavond|vandaag) niet | lukt (?:me )?(?:vandaag|vanavond) niet(?: meer)?$/, ':notnow'],
    [/^die .* doe ik \S+ wel$/, ':put'],
    [
      /^(?=.*(?:pil|medicijn|dosis|tablet|capsule|medicatie))(?:.*\b(?:dubbele?|twee keer|tweemaal|te veel)\b.*\b(?:genomen|ingenomen|geslikt)$)/,
      TWICE,
    ],
    [
      /^(?:mijn )?dienst (?:van )?(vandaag|morgen|\S+dag) (?:is )?van (\d\S*) tot (\d\S*)(?: uur)?(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [/^kan ik (vandaag|vanmiddag|vanavond|morgen|\S+dag) (?:nog )?(?:even )?/, 'when am i free $1'],
    [/^(?:ik heb |ik ben )?(?:op )?vakantie ((?:van|vanaf|tot) .+)$/, 'on holiday $1'],
    [/^(?:maak (?:dat|het) )?ongedaan(?: maken)?$|^undo$/, 'undo'],
    [/^maak (.+?) (?:lichter|makkelijker|rustiger)$/, 'make $1 easier'],
    [/^(.+?) (?:hoef|werk) ik (?:toch )?niet(?: te werken| meer)?$/, "i don't have to work $1"],
    [/^ik (?:hoef|werk) (.+?) (?:toch )?niet(?: te werken)?$/, "i don't have to work $1"],
    [/^(?:ik )?(?:ben |heb )?(.+?) (?:ben ik |heb ik )?vrij$/, 'day off $1'],
    [
      /^(?:ik )?(?:ben|lig) (?:vandaag )?(?:erg |heel )?ziek(?: vandaag)?\b(?!.*\b(?:maar|morgen)\b)/,
      "i'm ill today, can't do anything",
    ],
    [
      /^(?:(?:het is )?genoeg (?:geweest )?voor (?:vandaag|vanavond)|(?:ik ben )?klaar voor vandaag|ik stop (?:ermee )?voor vandaag|(?:vandaag|vanavond) (?:niks|niets) meer)$/,
      "i'm done for today",
    ],
    [
      /^wat kan (?:er )?(?:wel |nog )?wachten$|^wat kan ik (?:laten|overslaan|uitstellen|schrappen)\b/,
      'what can wait',
    ],
    [
      /^(?:is het|mag ik|kan ik)\b.*\b(?:niks|niets) (?:te )?(?:doen|doe)\b/,
      'is it ok to do nothing tonight',
    ],
    [/\bnog niet (?:gedaan|klaar|af|gebeurd)$/, ':keep'],
    [/(?:uur|minuten|min) (?:later|eerder)$/, ':put'],
    [
      /^(?:verzet|verplaats|verschuif) | (?:verzetten|verplaatsen|verschuiven)$|\b(?:is|begint) (?:nu|toch) (?!niet|klaar|af|gedaan)/,
      ':put',
    ],
    [/^(?:verwijder|schrap|annuleer) | (?:verwijderen|schrappen|annuleren)$|^vergeet (?!niet)/, ':gone'],
    [/\b(?:heb|is) (?:ik )?.*\b(?:al|net)\b.*\bge\w+$/, ':done'],
    [/\b(?:lukt|red ik) (?:me )?vandaag (?:echt |toch )?niet(?: meer)?$/, ':notnow'],
    [
      /^(?:wat een (?:dag|week|nacht)|(?:vandaag )?(?:geen|nul) (?:puf|energie|zin|motivatie)(?: meer| vandaag)*|(?:ik heb )?(?:hoofdpijn|rugpijn|buikpijn)|(?:heb )?(?:slecht|nauwelijks|niet) geslapen|ik kan niet slapen|ik kan me niet concentreren)$/,
      'i am so exhausted',
    ],
    [/^(?:draai dat terug|neem dat terug|zet dat terug)$/, 'undo'],
    [
      /^(?:verplaats|verzet|schuif) alles naar (.+)$|^alles naar (.+?) (?:verplaatsen|verzetten)$/,
      'move everything to $1',
    ],
    [/^vandaag doe ik (?:niks|niets)(?: meer)?$/, "i'm not doing anything today"],
    [/^(.+) ben ik (?:weg|er niet|op reis)$|^ik ben (.+) (?:weg|er niet|op reis)$/, "i'm away $1"],
    [/\bte veel\b.* (?:haal|schrap|maak)\b/, 'make today easier'],
    [/^laat .* zo$|\bblijft (?:zo|staan)$/, ':keep'],
    [/\bkan (?:nog |wel )?wachten$|\bgeen (?:energie|puf|zin|kracht) (?:voor|in) /, ':notnow'],
    [/\b(?:uitstel|verlenging)\b.* tot /, ':due'],
    [
      /\b(?:doe|schrijf|maak|bel|was|regel) ik (?:pas |wel |dan )*(?:op )?(?:morgen|overmorgen|\w+dag|om )/,
      ':put',
    ],
    [/^(?:dat )?ging (?:super |heel |echt )?goed$/, 'that went really well today'],
    [/^(?:ik )?hoef niet meer |\bhoeft niet meer$/, ':gone'],
    [/^(?:pff+|poeh|ik kan niet meer|ik ben (?:zo )?bang voor\b.*)$/, 'i am so exhausted'],
    [/^wat is (?:nu )?(?:het )?(?:belangrijkste?|dringendste?)$/, 'what should i do now'],
    [/\bis (?:al )?(?!verzet|verplaatst)ge\S+[dtn]$/, ':done'],
    [/ eerst$/, ':next'],
    [/\bvandaag niet$|\blaat ik (?:vandaag )?(?:zitten|liggen)(?: vandaag)?$/, ':notnow'],
    [/\bkan alleen\b/, ':put'],
    [/^(?:ik )?hoef (.+?) (?:toch )?niet te werken$/, "i don't have to work $1"],
    [
      /^(?:ik )?(?:begin|werk) ([^\d]+?) (?:pas |al )?(?:om|vanaf) (\d\S*)(?: uur)?(?: (?:niet|ipv) .*)?$/,
      'my shift starts at $2 $1',
    ],
    [/^(?:ik )?(?:werk )?([^\d]+?) (?:werken )?tot (\d\S*)(?: uur)?(?: werken)?$/, 'my shift ends at $2 $1'],
    [
      /^(?:\S+ ){0,2}(?:tentamen|examen|rijbewijs) (?:gehaald|gelukt)$|^geslaagd/,
      'that went really well today',
    ],
    [/\bmag ook (?:op )?\S+$/, ':due'],
    [/^(?:ik )?(?:ga|begin) nu (?:aan|met) /, ':next'],
    [/^nog \d.* (?:nodig )?voor /, ':size'],
    [/^(?:ik )?moet ([^\d]+?) om (\d\S*)(?: uur)? beginnen(?: .*)?$/, 'my shift starts at $2 $1'],
    [/^([^\d]+?) werken tot (half \d\S*)$/, 'my shift ends at $2 $1'],
    [/^(?:ik ben )?begonnen (?:aan|met) |^(?:ik )?heb \d+ woorden /, ':some'],
    [/^dienst (?:van \S+ )?geruild/, ':gone'],
    [/^(?!wanneer|wat|.*(?:vrij|geen|niet))\S+(?: \S+)? morgen$/, ':put'],
    [/^([^\d]+?) (?:begin|start) ik (?:pas )?om (\d\S*)(?: uur)?(?: .*)?$/, 'my shift starts at $2 $1'],
    [/^hoe laat (?:begint|is|start) /, ':ask'],
    [/\btot \S+dag voor /, ':due'],
    [/\blukt (?:me )?niet vandaag$/, ':notnow'],
  ],
  pl: [
    [/\bzrób mi (?:dziś |dzisiaj )?luźniej/, 'make today easier'],
    [/^(?=.*(dziś|dzisiaj))(?:\S+ )?mogę tylko do (\d\S*)/, 'i can only work until $2 $1'],
    [/^wszystko .* (?:oprócz|poza) /, 'all right'],
    [/ (?:dał|dała|dali) nam czas do /, ':due'],
    [/^nie chce mi się /, ':notnow'],
    [/^[^,]* (?:zapłacon|zrobion|wysłan|posprzątan)[yea]$/, ':done'],
    [/ (?:zapłacę|wyślę|zadzwonię|oddam|ogarnę|zrobię) (?:dziś|dzisiaj|jutro|pojutrze|w )/, ':put'],
    [/\bmam (?:gorączkę|grypę)\b.*/, "i'm ill today, can't do anything"],
    [/^(.+) chcę mieć wolne$/, 'day off $1'],
    [/^odwołali mi zmianę (.+)$/, "i don't have to work $1"],
    [/^zmiana (?:\S+ \S+ )?(?:potrwa|trwa) do \d\S*$/, ':keep'],
    [/ (?:jest )?zamknięt[aye]\b/, ':notnow'],
    [/(?:^|\s)(?:wracam|będę w domu)(?: dopiero)? o (\d\S*)$/, 'i can only start at $1 today'],
    [
      /^(?:dostał[ae]m (?:tę |ta )?(?:pracę|robotę|staż)|zdał[ae]m (?:prawko|egzamin|maturę))\b.*/,
      'that went really well today',
    ],
    [/^(?:hejka|siemka|siema|heja|elo)$/, 'hi'],
    [/^(?:zaspał[ae]m|dopiero wstał[ae]m)\b.*/, 'plan my day again'],
    [/^(?:już )?gadał[ae]m (?:już )?z /, ':done'],
    [/^nie dam rady (?:dziś|dzisiaj) (?:z )?/, ':notnow'],
    [/ (?:ogarnę|wstawię|zrobię) (?:w|we|jutro|pojutrze)/, ':put'],
    [/ (?:odwołana|odwołany|odwołane)$/, ':gone'],
    [
      /^(?=.*(?:tabletk|lek|dawk|pigulk|kapsulk))(?:.*\b(?:wzielam|wzialem)\b.*\b(?:dwa razy|podwójn\w+|za dużo)\b)/,
      TWICE,
    ],
    [
      /^(?:moja )?zmiana (jutro|dziś|dzisiaj|we? \S+) (?:\S+ ){0,2}(?:jest )?(?:jednak )?od (\d\S*) do (\d\S*)(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [
      /^(jutro|dziś|dzisiaj|we? \S+) (?:moja )?zmiana (?:w \S+ )?(?:jest )?(?:jednak )?od (\d\S*) do (\d\S*)(?: .*)?$/,
      'my shift $1 is $2 till $3 instead',
    ],
    [/^napisał[ae]m (?:wstęp|początek|połowę|kawałek) /, ':some'],
    [/^(?:czy )?(?:znajdę|mam) (jutro|dziś|dzisiaj|w \S+) czas /, 'when am i free $1'],
    [/^(?:mam )?(?:na )?(?:urlop(?:ie)?|wakacje) ((?:od|do) .+)$/, 'on holiday $1'],
    [/^(?:cofnij|undo)(?: to| ostatnie)?$/, 'undo'],
    [/^odciąż mnie(?: (.+))?$/, 'make $1 easier'],
    [/^ułatw (?:mi )?(.+)$/, 'make $1 easier'],
    [
      /^(.+?) (?:jednak )?nie (?:pracuję|pracuje|idę do pracy|ide do pracy|muszę pracować|mam zmiany)$/,
      "i don't have to work $1",
    ],
    [/^(?:jednak )?nie (?:pracuję|pracuje|idę do pracy) (.+)$/, "i don't have to work $1"],
    [/^(?:mam )?(.+?) (?:mam )?wolne$|^mam wolne (.+)$/, 'day off $1'],
    [
      /^(?:jestem )?(?:dziś |dzisiaj )?(?:jestem )?chor[ay](?: dziś| dzisiaj)?\b(?!.*\b(?:ale|jutro)\b)/,
      "i'm ill today, can't do anything",
    ],
    [
      /^(?:na (?:dziś|dzisiaj) (?:wystarczy|koniec|dość|starczy|już)|(?:koniec|dość|wystarczy) na (?:dziś|dzisiaj)|(?:dziś|dzisiaj|wieczorem) już nic(?: więcej)?)$/,
      "i'm done for today",
    ],
    [/^co może (?:poczekać|zaczekać)$|^co mogę (?:odpuścić|odłożyć|przełożyć)\b/, 'what can wait'],
    [
      /^(?:czy )?(?:mogę|to ok|można|nic się nie stanie) .*nic nie (?:robić|robię|zrobię)/,
      'is it ok to do nothing tonight',
    ],
    [/(?:^|\s)jeszcze nie/, ':keep'],
    [/(?:godzin\p{L}*|minut\p{L}*|min) (?:później|wcześniej|pozniej|wczesniej)$/u, ':put'],
    [
      /^(?:przełóż|przeloz|przesuń|przesun|przenieś|przenies) |(?:^|\s)(?:jest|będzie|zaczyna się) (?:teraz|jednak) |(?:^|\s)(?:teraz|jednak) (?:jest|będzie) /,
      ':put',
    ],
    [/^(?:usuń|usun|skasuj|wykreśl|wykresl|wyrzuć|odwołaj|odwolaj|anuluj) |^zapomnij o /, ':gone'],
    [
      /^(?:już )?(?:zrobił|zadzwonił|skończył|wysłał|zapłacił|posprzątał|kupił|napisał)[ae]m |(?:^|\s)już (?:\S+ )*\S+ł[ae]m$/,
      ':done',
    ],
    [/^(?:dziś|dzisiaj) nie (?:dam rady|zdążę|ogarnę) /, ':notnow'],
    [
      /^(?:co za (?:dzień|tydzień|noc)|(?:dziś |dzisiaj )?(?:zero|brak|nie mam) (?:motywacji|energii|siły|sił)(?: dziś| dzisiaj)?|boli mnie (?:głowa|brzuch|wszystko|kręgosłup)|(?:źle|prawie nie|mało) spał[ae]m|nie mogę spać)$/,
      'i am so exhausted',
    ],
    [/^(?:przenieś|przesuń|przełóż) wszystko na (.+)$/, 'move everything to $1'],
    [/^(?:dziś|dzisiaj) (?:już )?nic nie (?:robię|zrobię)$/, "i'm not doing anything today"],
    [/^(.+) (?:mnie nie ma|mnie nie będzie|wyjeżdżam|jestem poza domem)$|^nie ma mnie (.+)$/, "i'm away $1"],
    [/za dużo.* (?:odejmij|usuń|zdejmij|zabierz)(?= |$)/, 'make today easier'],
    [/^daj mi coś (?:małego|łatwego|krótkiego|prostego)$/, 'give me something small'],
    [/(?:^|\s)(?:zostaje|zostaw).* (?:jak jest|tak)$/, ':keep'],
    [/(?:^|\s)może (?:poczekać|zaczekać)$|^nie mam (?:dziś |dzisiaj )?(?:siły|sił|energii) na /, ':notnow'],
    [/(?:przedłużenie|odroczenie).* do /, ':due'],
    [/^(?:poszło|wyszło) (?:świetnie|super|dobrze)$/, 'that went really well today'],
    [/^(?:już )?nie muszę (?:już )?iść |nie trzeba już /, ':gone'],
    [/^(?:uff+|ech+|nie daję rady|nie daje rady|już nie mogę|boję się .*)$/, 'i am so exhausted'],
    [/^co jest najważniejsze$|^co najpilniejsze$/, 'what should i do now'],
    [/^(?:jestem )?na (?:zwolnieniu|l4) do (.+)$/, 'off sick till $1'],
    [/(?:^|\s)nie (?:dziś|dzisiaj)$|(?:dziś|dzisiaj) (?:nie|odpuszczam)$/, ':notnow'],
    [/^odda(?:łam|łem) (?:swoją )?zmianę/, ':gone'],
    [/(?:^|\s)(?:jednak|lepiej) (?:w|we|za|jutro|na) /, ':put'],
    [
      /^([^\d]+?) (?:zaczynam|zmiana od|pracuję od) (?:o )?(\d\S*)(?: a? ?nie .*)?$/,
      'my shift starts at $2 $1',
    ],
    [/^([^\d]+?) (?:kończę o|pracuję do|zmiana do) (\d\S*)$/, 'my shift ends at $2 $1'],
    [/^(?:zdałam|zdałem)(?= |$)/, 'that went really well today'],
    [/^znowu (?!mus|trzeba)/, 'it is raining again'],
    [/(?:^|\s)do \S+ jednak$|(?:^|\s)jednak do \S+$/, ':due'],
    [/^(?:już )?(?:dzwonił|rozmawiał)[ae]m |(?:^|\s)już \S*(?:dzwonił|zrobił|napisał)[ae]m/, ':done'],
    [/(?:przełożon|przesunięt)[yae] na /, ':put'],
    [/^do \S+ (?:zadzwonię|pójdę|napiszę) /, ':put'],
    [/ \d+ ?min(?:ut)? max$/, ':size'],
    [/^\S+ (?:jutro|pojutrze|w \S+) bo /, ':put'],
    [/(?:trzeba|muszę) oddać (?:w|we|do) /, ':due'],
    [/^\S+ (?:jutro|pojutrze)$/, ':put'],
    [/^zmiana (jutro|dziś|dzisiaj|we? \S+) od (\d\S*)(?: a? ?nie .*)?$/, 'my shift starts at $2 $1'],
    [/(?:można|mogę) oddać do /, ':due'],
    [/ (?:na|dopiero) jutro$/, ':put'],
  ],
};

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
  /^(?:(?:on|the|this|next|every|coming|from|to|till?|until|and|of|at|in|a|for|all|whole|late|early|day|days|weeks?|weekend|month|today|tonight|tomorrow|tmrw|it|\w+day|mornings?|afternoons?|evenings?|nights?|jan\w*|feb\w*|mar\w*|apr\w*|may|june?|july?|aug\w*|sep\w*|oct\w*|nov\w*|dec\w*|\d+(?:st|nd|rd|th|[:.]\d\d)?(?: ?[ap]m)?)(?:[ ,.]+|$))+$/i;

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
  for (const [pattern, means] of rulesOf(language)) {
    const found = pattern.exec(text);
    // "Hab ich morgen frei?"
    if (!found || (asks && /^(?:day off|i don't|i'm off|my shift)/.test(means))) continue;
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
            (_, h, min = '00') => `${h}:${min}`,
          ),
        ),
      means,
    );
    if (/\b(?:today|(?:the|my) day)\b/.test(meant)) return { english: english.replace('$1', 'today') };
    if (ON_DAY.test(meant) && meant.split(' ').length < 9) return { english: english.replace('$1', meant) };
  }
  return undefined;
}
