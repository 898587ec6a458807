import { type Rule, TWICE } from './rule.ts';

export const ES: readonly Rule[] = [
  [/^tengo (?:toda )?la mañana (?:ocupada|liada|llena)$/, 'i can only start at 12 today'],
  [
    /^(?:hoy )?(?:no )?(?:vuelvo|vuelvo a casa|llego a casa) (?:hasta|a) las (\d\S*)(?: hoy)?$/,
    'i can only start at $1 today',
  ],
  [/^que (?:mas )?(?:me )?(?:queda|falta)n? para hoy$/, 'what is left today'],
  [/\bdesha(?:z(?:lo| eso)?|cer)(?: por\S*)*$/, 'undo'],
  [/^(.+) me lo (?:cojo|tomo|pido) libre$/, 'day off $1'],
  [/^.* me (?:cambia|cubre) el turno (el \S+) no (?:curro|trabajo)$/, "i don't have to work $1"],
  [/^(?:tengo )?(?:fiebre|gripe)\b.*\bcama\b/, "i'm ill today, can't do anything"],
  [/^he (?:hecho|escrito|terminado|acabado) (?:la mitad|una parte|el principio|la intro\S*) del? /, ':some'],
  [
    /^(?=.*(?:pastilla|medicina|medicamento|medicacion|dosis|capsula))(?:.*\b(?:tomad?[oe]|tome)\b.*\b(?:dos veces|doble|demasiad[oa]s?)\b)/,
    TWICE,
  ],
  [
    /^(?:(?:mi |el )?turno del? )?(hoy|mañana|(?:el )?\S+) (?:es|va|trabajo|curro) de (\d\S*) a (\d\S*)(?: .*)?$/,
    'my shift $1 is $2 till $3 instead',
  ],
  [/^(?:cuándo|cuando) tengo (?:un )?(?:hueco|rato libre) (.+)$/, 'when am i free $1'],
  [/^haz(?: que)? (.+?)(?: sea)? más (?:ligero|fácil|suave|llevadero|tranquilo|corto)$/, 'make $1 easier'],
  [
    /^(.+?) (?:al final )?(?:ya )?no (?:trabajo|curro|tengo turno|tengo que trabajar)(?: al final)?$/,
    "i don't have to work $1",
  ],
  [/^(?:al final )?no (?:trabajo|curro|tengo que trabajar) (.+)$/, "i don't have to work $1"],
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
  [/(?:horas?|minutos|min) (?:más tarde|después)$/, ':put'],
  [/^(?:mueve|aplaza|pospon|retrasa)r? /, ':put'],
  [/^(?:borra|elimina|quita|suprime|cancela|anula)r? |^(?:olvida|olvídate de|olvidate de) /, ':gone'],
  [
    /^(?:ya )?he (?:puesto|hecho|llamado|hablado|terminado|acabado|enviado|pagado|limpiado) (?!.*\b(?:horas?|minutos|rato|pero|menos|mitad|medi[oa]|cuarto|parte|algo|poco)\b)/,
    ':done',
  ],
  [/^hoy no (?:puedo|llego|me da tiempo) (?:con|a) /, ':notnow'],
  [/^(?:quita (?:eso|lo) último|anula el último cambio|vuelve atrás|da marcha atrás|eso no)$/, 'undo'],
  [
    /^(?:lo )?(?:pas[ao]|muev[eo]|cambi[ao]|dej[ao]) (?:todo|(?:todo )?lo de hoy) (?:a|para|al) (.+)$/,
    'move everything to $1',
  ],
  [/^hoy no (?:hago|voy a hacer) (?:nada|más)$/, "i'm not doing anything today"],
  [/^(.+) (?:estoy|estaré) (?:fuera|de viaje)$|^(?:estoy|estaré) (?:fuera|de viaje) (.+)$/, "i'm away $1"],
  [/^dame algo (?:pequeño|fácil|corto|sencillo)$/, 'give me something small'],
  [/\bse queda (?:como está|así|igual)$|^deja .* (?:como está|así)$/, ':keep'],
  [/\bpuede esperar$|\bno tengo (?:fuerzas|energía|ganas) (?:para|de) /, ':notnow'],
  [/^me han (?:dado|ampliado) .*\bhasta |\b(?:prórroga|prorroga)\b.* hasta /, ':due'],
  [
    /^(?!.*\b(?:mitad|medi[oa]|menos)\b).*está (?:limpi|terminad|acabad|hech|list|enviad|pagad|recogid)[oa]$/,
    ':done',
  ],
  [/^(?:uf+|buf+|puf+|no puedo más|(?:me da|tengo) (?:mucho )?miedo\b.*)$/, 'i am so exhausted'],
  [/\bhoy no$|\b(?:la|lo) dejo para (?:otro día|mañana|luego)$/, ':notnow'],
  [/^([^\d]+?) (?:salgo|acabo|termino)(?: de \S+)? a las (\d\S*)$/, 'my shift is till $2 $1'],
  [/^([^\d]+?) (?:entro|empiezo) a las (\d\S*)(?: no .*)?$/, 'my shift starts at $2 $1'],
  [/^(?:ya )?son las \S+ y /, 'i am so exhausted'],
  [/^hace (?:un |mucho )?(?:día|calor|frío|sol|viento)/, 'it is raining again'],
];
