import { type Rule, TWICE } from './rule.ts';

export const FR: readonly Rule[] = [
  [
    /^(?:quoi de neuf$|comment (?:ça|cela|on|tu) (?:marche|fonctionne|s'en sert|va)|(?:à quoi )?(?:tu|ça) sers?t?(?: à quoi)?$|c'est quoi (?:tolvek|cette appli|ton truc|ce truc)|(?:qu'est-ce que )?tu (?:peux|sais) faire(?: quoi|$))/,
    'hello',
  ],
  [/\bje (?:ne )?(?:peux|pourrai) pas aller /, ':notnow'],
  [/^j'ai (?:de la fièvre|la grippe|la crève|une gastro)\b.*/, "i'm ill today, can't do anything"],
  [/\bpas besoin de venir (?:bosser |travailler )?(\S+)$/, "i don't have to work $1"],
  [
    /^(?!.*\b(?:tout|reste)\b).* (?:attendra|attendront|(?:peut|peuvent) attendre) (?:demain|\S+di|dimanche)$/,
    ':put',
  ],
  [/ (?:est|sera) ferm[ée]e?\b/, ':notnow'],
  [/\bannule ce que\b|^(?:oups|mince)\b.* (?:annule|reviens en arriere)$/, 'undo'],
  [
    /^(.+?) (?:je )?(?:ne )?(?:veux|vais|voudrais|compte|fais|ferai) (?:absolument )?(?:ne )?rien(?: faire)?(?: du tout| de la journée)?$/,
    "i'm off $1",
  ],
  [/^je (?:ne )?(?:veux|vais|voudrais|compte) (?:ne )?rien faire(?: du tout)? (.+)$/, "i'm off $1"],
  [
    /(?:\bon refait|^(?:re)?fais(?:[- ]moi)?|^organise|^planifie) (?:(?:le|mon|un) (?:programme|planning)|ma journée)$/,
    'plan my day again',
  ],
  [
    /^(?:j'ai (?:eu|réussi) (?:mon|le|la) (?:permis|exam\S*|bac|poste|job)|j(?:e suis|'ai été) prise? (?:au|dans|en|chez))\b.*/,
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
  [/^(?:tu peux |peux-tu )?(?:allège|alléger|simplifier?) (?:un peu )?(.+)$/, 'make $1 easier'],
  [/^rends? (.+?) plus (?:légère?|facile|simple|calme|tranquille)$/, 'make $1 easier'],
  [
    /^(.+?) (?:finalement )?je (?:ne |n')?(?:travaille|bosse) (?:pas|plus)(?: finalement)?$/,
    "i don't have to work $1",
  ],
  [
    /^(?:finalement )?je (?:ne |n')?(?:(?:travaille|bosse) (?:pas|plus)|vais pas (?:travailler|bosser)) (.+)$/,
    "i don't have to work $1",
  ],
  [
    /^(.+?) (?:je suis )?(?:en congé|de repos|off|en rtt)$|^(?:je suis )?(?:en congé|de repos|en rtt|congé) (.+)$/,
    "i'm off $1",
  ],
  [
    /^je suis (?:trop |très |super )?malade(?: aujourd'hui)?\b(?!.*\b(?:mais|demain|\S+di|dimanche)\b)/,
    "i'm ill today, can't do anything",
  ],
  [
    /^(?:ça suffit|c'est (?:fini|bon|tout)|fini|j'arrête|stop|terminé|j'ai fini|plus rien) (?:pour )?(?:aujourd'hui|ce soir)$|^j'arrête là$/,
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
  [/^(?:supprime|enlève|enleve|retire|efface|annule)r? |^(?:oublie|laisse tomber) /, ':gone'],
  [
    /^j'?ai (?:déjà |enfin |bien )?(?:fait|fini|appelé|eu|terminé|envoyé|payé|nettoyé|rendu) (?!que |.*\b(?:moitié|début|partie|intro\S*|plan|brouillon)\b)/,
    ':done',
  ],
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
    /^(?!.*\b(?:matin|aprem|après-midi|soir)\b)(?:(.+) je (?:ne )?(?:suis|serai) pas là$|je (?:ne )?(?:suis|serai) pas là (.+)$)|^je (?:suis|serai) absente? (.+)$/,
    "i'm away $1",
  ],
  [/\btrop\b.* (?:enlève|retire|allège)\b/, 'make today easier'],
  [/^donne-moi (?:un truc|quelque chose) (?:de )?(?:facile|petit|simple|court)$/, 'give me something small'],
  [/^laisse .* comme (?:ça|c'est)$|\breste comme ça$/, ':keep'],
  [/^(?!.*\b(?:tout|reste)\b).*\bpeut attendre$/, ':notnow'],
  [
    /^(?:aujourd'hui )?(?:c'était (?:dur|difficile|horrible)|journée difficile)(?: aujourd'hui)?$/,
    'i am so exhausted',
  ],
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
    /^(?=.*?\b(aujourd'hui|demain|\S+di|dimanche)\b)(?:[^\d]+ )?je (?:commence|bosse|travaille)(?: finalement| plutôt)? (?:à|à partir de|dès) (\d\S*)(?: (?:aujourd'hui|demain|\S+di|dimanche))?(?: (?:au lieu|pas|finalement|plutôt|en fait)\b.*)?$/,
    'my shift starts at $2 $1',
  ],
  [
    /\bje (?:bosse|travaille|fais|prends) (?:finalement |plutôt )?(demain|\S+di|dimanche) (?:finalement )?(?:au lieu d\S+|à la place d\S+|et (?:plus|pas)|pas) (?:demain|\S+di|dimanche)$/,
    'move my shift to $1',
  ],
  [/^(demain|ce soir|cet aprem|\S+di|dimanche|ce week-end)$/, 'what do i have $1'],
  [/^([^\d]+?) je (?:finis|termine) à (\d\S*)(?: au \S+)?$/, 'my shift ends at $2 on $1'],
  [/^(.+?) je (?:finis|termine) à minuit$/, 'my shift ends at midnight on $1'],
  [/^\S+ (?:me remplace|prend mon service) (.+)$/, "i don't have to work $1"],
  [
    /^(?:(?:j'ai (?:fini|terminé) ma|fin de) journée|ma journée est (?:finie|terminée))(?: pour moi)?$/,
    "i'm done for today",
  ],
  [
    /^j'ai (?:eu|réussi|obtenu) (?:mon|mes|ma|l[ea']) ?(?:permis|exam\S*|bac|concours|diplôme|partiels?)/,
    'that went really well today',
  ],
  [/ nickel$/, ':done'],
  [/^(?:aujourd'hui|demain|\S+di|dimanche) (?:que|juste) l(?:es?|a|')\b/, ':keep'],
  [
    /^([^\d]+?) je (?:finis|termine) (?:le boulot|le travail|mon service) à (\d\S*)$/,
    'my shift ends at $2 on $1',
  ],
];
