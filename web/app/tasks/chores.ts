// Small things of every day, recognised by their words in seven languages: how long one takes when nobody said, and which
// of them need somebody who answers.
import { isCall, wordsOf } from './errands.ts';

/** Made by phone, or in a minute on a website that sends one to the phone. */
const BOOKS = wordsOf(
  [
    '(?:book|make|get|arrange|schedule) (?:\\S+ ){0,3}appointment, book (?:the |a |my )?(?:dentist|doctor|gp|vet|hairdresser|haircut)',
    '(?:termin|arzttermin|zahnarzttermin|friseurtermin)(?: \\S+){0,3} (?:machen|ausmachen|vereinbaren|buchen|holen)',
    'prendre (?:un )?(?:rdv|rendez-vous), (?:pedir|coger|reservar) (?:una )?(?:cita|hora)',
    '(?:prendere|fissare) (?:un )?appuntamento, prenotare (?:il|la|una) (?:visita|dentista|dottore|medico|parrucchiere)',
    'afspraak (?:\\S+ ){0,3}maken, umówić, umów, zapisać się do',
  ].join(', '),
);

/** Mail that is read, and a list of what to buy, in languages that call the post office and the shopping the same. */
const DESK = wordsOf(
  'shopping list, einkaufsliste*, einkaufszettel, liste de courses, lista de la compra, lista della spesa, listę zakupów, (?:contestar|responder|leer|mirar) (?:a )?(?:los |mis )?correos, (?:otworzyć|sprawdzić) pocztę',
);

/** Whom nobody reaches in the evening. */
const OFFICES = wordsOf(
  [
    // Money, insurance and authorities
    'bank*, banque, banca, banco, *kasse, insur*, *versicherung*, assur*, mutuelle, assicur*, seguro*, *verzeker*, ubezpiecz*, office, council, *amt, behörde, rathaus, mairie, préfecture, caf, cpam, sécu, impôts, ayuntamiento, hacienda, seguridad social, oficina, ufficio, comune, inps, asl, cup, gemeente, belastingdienst, uwv, urz*d*, zus*, nfz, skarbow*',
    // Health
    'dent*, *arzt*, *ärztin, praxis, *arts, doctor*, docteur, doktor*, dottor*, dokter, gp, surgery, clinic, medic*, médic*, médecin, lekar*, stomatolog*, p[aeé]*diatr*, g[iy]n[eäé]*, physio*, fysio*, fisio*, fizjo*, kiné*, therapeut*, vets?, véto*, vétérin*, veterin*, weteryn*, pharmac*, apothe*, farmacia, aptek*, opti*, przychodni*',
    // Children
    'school, *schule, école, escuela, colegio, el cole, scuola, szko*, nursery, kindergarten, daycare, kita, crèche, guardería, asilo, nido, *opvang, przedszkol*, żłob*',
    // The house, the car, and other help
    'landlord, *vermieter*, hausverwaltung, propriétaire, syndic, agence, caser[oa], padrone di casa, agenzia, verhuurder, makelaar, spółdzielni*, garag*, werkstatt, taller, officina, warsztat*, me[ck]*ani*, plumber, klempner, plombier, fontanero, idraulico, loodgieter, hydraulik*, ele[ck]tri*, électric*, hairdresser*, friseur*, coiff*, peluquer*, parrucch*, kapper, fryzjer*, lawyer, solicitor, *anwalt*, av*cat*, abogad*, adwokat*, advocaat, nota*, customer service, kundenservice, service client, atención al cliente, servizio clienti, klantenservice, infolini*',
  ].join(', '),
);

/** What is written, learned or built takes its time, whatever it is about. */
const WORK = wordsOf(
  [
    'essay*, report*, article*, pr[eé]senta[ctz]i*, präsentation*, prezentac*, pro[jgy][ek]*, progett*, th[eè]s[ei]s?, tesis?, research, stud*, estudi*, learn*, lern*, ler*n, appren*, ucz*, r[eé]vis*, homework, hausaufgaben, devoirs, deberes, compiti, huiswerk, zadani*',
    'aufsatz, hausarbeit*, bericht*, referat*, rédaction, exposé, rapport*, redacción, informe*, relazion*, werkstuk*, scriptie, verslag*, wypracowani*, raport*',
    'r[eéi]p[aá]r*, fix, napraw*, install*, build*, prepare (?:\\S+ ){0,3}(?:call|talk), vorbereit*, voorbereid*, przygotow*',
    'house, flat, car, laptop, haus, wohnung, auto, maison, appartement, voiture, piso, coche, macchina, huis, dom, mieszkani*, samochód',
  ].join(', '),
);

/** The first row whose words are in a name wins. */
const CHORES = (
  [
    [
      30,
      [
        '(?:kids?|child|children|baby|son|daughter|boys?|girls?) (?:\\S+ ){0,3}(?:bed|school|nursery|daycare|kindergarten), school run, (?:pick up|collect|fetch|drop) (?:\\S+ )?(?:kids?|child|children|son|daughter|boys|girls)',
        '(?:kind|kinder|sohn|tochter|baby) (?:\\S+ ){0,5}(?:bringen|abholen|holen)',
        '(?:coucher|emmener|amener|déposer|chercher|récupérer|accompagner) (?:les?|la|mon|ma|mes) (?:enfants?|petite?s?|fils|filles?)',
        '(?:acostar|llevar|recoger|buscar|dejar) (?:a )?(?:los|las|mi|mis|el|la) (?:niñ*|hij*)',
        '(?:mettere a letto|portare|prendere|accompagnare) (?:i|le|il|la|mio|mia) (?:bambin*|figli*)',
        '(?:kind|kinderen|zoon|dochter) (?:\\S+ ){0,5}(?:brengen|halen|ophalen)',
        '(?:położyć|zawieźć|odebrać|zaprowadzić|odprowadzić|odwieźć) (?:dziec*|syna|córk*)',
      ],
      'atHour',
    ],
    [
      15,
      ['^buy \\S+, kaufen, ^acheter \\S+, ^comprar \\S+, ^comprare \\S+, kopen, ^kupić \\S+, ^kup \\S+'],
      'shop',
    ],
    [
      15,
      [
        '^wash \\S+, dishes, hang (?:\\S+ ){0,3}washing, shower, wash my hair, change the sheets, (?:fill in|fill out) (?:\\S+ ){0,3}form, eat something',
        'abspülen, abwaschen, geschirr, wäsche aufhängen, duschen, haare waschen, bett beziehen, *formular (?:\\S+ ){0,3}ausfüllen, was essen',
        'la vaisselle, étendre, douche, laver les cheveux, changer les draps, remplir, manger',
        'fregar, tender, ducharme, lavarme el pelo, cambiar las sábanas, rellenar, comer algo',
        'lavare i piatti, stendere, doccia, lavarmi i capelli, cambiare le lenzuola, compilare, mangiare',
        'afwassen, was ophangen, douchen, haar wassen, bed verschonen, *formulier invullen, iets eten',
        'pozmywać, zmyć naczynia, rozwiesić, prysznic, umyć włosy, zmienić pościel, wypełnić, zjeść coś',
      ],
    ],
    [
      10,
      [
        '^e-?mails?, (?:answer|write|send) (?:\\S+ ){0,3}e-?mails?, ^reply, ^answer (?:\\S+ ){0,3}(?:letters?|messages?), (?:open|sort) the (?:post|mail|letters), keys, dishwasher, washing on, (?:clear|set|lay) the table, shopping list, pack (?:\\S+ ){0,3}bags?, ^pay \\S+, ^print \\S+, ^sign \\S+, (?:the|my) plants, feed the, go to bed',
        'mails? (?:\\S+ ){0,3}(?:schreiben|beantworten), antworten, post öffnen, schlüssel*, spülmaschine, wäsche (?:anstellen|anmachen|waschen), tisch (?:ab|auf)räumen, tisch decken, einkaufsliste, tasche (?:\\S+ ){0,3}packen, bezahlen, überweisen, ausdrucken, unterschreiben, blumen gießen, füttern, ins bett',
        'répondre, (?:écrire|envoyer) un e?-?mail, ouvrir le courrier, mes clés, lave-vaisselle, lancer une (?:machine|lessive), (?:débarrasser|mettre) la table, liste de courses, préparer le sac, ^payer \\S+, ^imprimer \\S+, ^signer \\S+, arroser, me coucher, ranger les vêtements, nourrir',
        'responder, contestar, abrir el correo, las llaves, lavavajillas, poner la lavadora, (?:recoger|poner) la mesa, lista de la compra, preparar la mochila, ^pagar \\S+, ^imprimir \\S+, ^firmar \\S+, regar, guardar la ropa, dar de comer, acostarme',
        'rispondere, scrivere a, aprire la posta, le chiavi, lavastoviglie, fare la lavatrice, sparecchiare, apparecchiare, lista della spesa, preparare lo zaino, ^pagare \\S+, ^stampare \\S+, ^firmare \\S+, annaffiare, mettere via i vestiti, dare da mangiare, andare a letto',
        'mails? (?:\\S+ ){0,3}(?:sturen|beantwoorden), antwoorden, post openen, sleutels, vaatwasser, wasje draaien, tafel (?:af|op)ruimen, tafel dekken, boodschappenlijst*, tas inpakken, betalen, printen, ondertekenen, planten water geven, kleren opruimen, voeren, naar bed',
        'odpisać, napisać do, (?:napisać|wysłać) maila, otworzyć pocztę, kluczy, klucze, zmywark*, (?:nastawić|wstawić) pranie, ze stołu, listę zakupów, spakować, ^zapłacić \\S+, ^wydrukować \\S+, ^podpisać \\S+, podlać, schować ubrania, nakarmić, spać',
      ],
    ],
    [
      5,
      [
        '^text \\S+, ^message, sms, whatsapp, ^inform, ^let \\S+ know, bins?, rubbish, trash, garbage, recycling, make (?:the|my) bed, brush (?:my )?teeth, vitamins?, pills?, meds, medication, drink water, get dressed, get up, put cream on, put away the clothes',
        'nachricht schreiben, bescheid (?:sagen|geben), informieren, müll*, altpapier, bett machen, zähne putzen, vitamine, tabletten?, medikamente?, wasser trinken, anziehen, aufstehen, klamotten wegräumen',
        'textos?, prévenir, poubelles?, faire (?:le|mon) lit, les dents, vitamines?, médicaments?, boire, habiller, me lever',
        'mensaje, avisar, basura, hacer la cama, los dientes, vitaminas, pastillas?, beber agua, vestirme, levantarme',
        'messaggio, avvisare, spazzatura, immondizia, (?:fare|rifare) il letto, i denti, vitamine, pastiglie, medicine, bere, vestirmi, alzarmi',
        'appen, berichtje, laten weten, vuilnis*, bed opmaken, tanden poetsen, vitamines, pillen, medicijnen, water drinken, aankleden, opstaan',
        'sms-a, wiadomość, dać znać, powiadomić, śmieci, łóżko, zęby, witaminy, tabletk*, leki, napić się, ubrać się, wstać',
      ],
    ],
    [
      30,
      [
        'make (?:\\S+ ){0,3}(?:lunch|dinner|soup), (?:have|eat|make) (?:breakfast|lunch|dinner), (?:mittag|abend)essen (?:\\S+ ){0,3}machen, frühstück*, (?:préparer|faire) (?:le|de la|la) (?:repas|dîner|déjeuner|soupe), petit déjeuner, preparar la (?:comida|cena), hacer (?:la )?(?:sopa|comida|cena), desayunar',
        'preparare (?:il pranzo|la cena), (?:fare|cucinare) la (?:zuppa|cena), colazione, (?:lunch|soep|avondeten) (?:\\S+ ){0,3}maken, ontbijten, zrobić (?:obiad|kolację), ugotować*, śniadanie',
        'clean (?:the |my )?fridge, ^tidy*, walk, kochen, kühlschrank, aufräumen, spazieren, frigo, ^ranger, promener, promenade, nevera, ^ordenar, caminar, pasear, paseo',
        'riordinare, passeggiata, koelkast, opruimen, wandelen, lodówk*, ^posprzątać, spacer*',
      ],
    ],
  ] as [minutes: number, words: string[], when?: Chore['when']][]
).map(([minutes, words, when]) => ({ minutes, words: wordsOf(words.join(', ')), when }));

/**
 * For a call to anybody, at home or in an office, unless the name also speaks of work. Making an
 * appointment is recognised earlier and gets its own length.
 */
const CALL_MIN = 15;
/**
 * Shorter than an ordinary call. 'book a dentist appointment' gets these 10 minutes and counts as
 * needing an office, whether or not it reads as a call.
 */
const BOOKING_MIN = 10;
/**
 * The same 10 minutes as the row of CHORES that also knows 'shopping list'. What the separate test
 * adds is the 'desk' mark, which that row doesn't have.
 */
const DESK_MIN = 10;
/** Whoever tells more than that isn't naming a small thing. */
const FEW_WORDS = 9;

/**
 * Both fields can be missing, each on its own. Bins have minutes and no `when`, a call to an
 * office about a piece of work can have `when` and no minutes, and an unknown name has neither.
 */
export interface Chore {
  /**
   * Missing means that the name isn't known as a small thing. It doesn't mean zero minutes, so
   * test for undefined or falsy before reckoning with it.
   */
  minutes?: number;
  /**
   * A dentist's is open by day, and whoever is called at home answers in the evening as well. Shops are open longer. Children
   * are taken to school at its hour, and not once it has gone by. What is written at a desk takes nobody anywhere.
   */
  when?: 'office' | 'shop' | 'desk' | 'atHour' | undefined;
}

/**
 * The first match decides, so the order of these lines is part of the rules. The narrow lists for
 * appointments and desk work come first, then work, then calls, and last the broad rows of CHORES,
 * whose single words would otherwise catch much of what the earlier lists are there for.
 */
function read(name: string): Chore {
  // Counts the pieces between white space: nine are still read, ten are not. A longer name gets
  // nothing at all, not even the office mark, whatever words are in it.
  if (name.split(/\s+/).length > FEW_WORDS) return {};
  // Comes before the test for an office, because making an appointment needs somebody who answers
  // even when the name mentions no call. The kind of office doesn't matter either.
  if (BOOKS.test(name)) return { minutes: BOOKING_MIN, when: 'office' };
  // Has to come before calls and rows. In several languages the words for mail and shopping lists
  // also stand in the ten-minute row, and a match there would lose the mark that nobody has to go
  // anywhere.
  if (DESK.test(name)) return { minutes: DESK_MIN, when: 'desk' };
  // Needs both halves. 'Pay the dentist' names an office but is no call, and 'Call mum' is a call
  // but names no office, so both stay without the mark. It is worked out here because the next two
  // lines both pass it on.
  const when = isCall(name) && OFFICES.test(name) ? 'office' : undefined;
  // Work gets no minutes but keeps the office mark if it is a call as well. Without this line 'Buy
  // a car' would match the shopping row and be given 15 minutes, and 'Write the report on rubbish'
  // would get 5 for the rubbish.
  if (WORK.test(name)) return { when };
  // Asked before the rows, so that a call about some chore is as long as a call and not as long as
  // the chore. A call about the dishwasher takes 15 minutes, where the dishwasher alone takes 10.
  if (isCall(name)) return { minutes: CALL_MIN, when };
  // The order of the rows decides between several matches. 'Kinder ins Bett bringen' fits the
  // first row with its 30 minutes and also the later one that has 'ins bett' with 10, and gets 30.
  // What is returned is the row itself, with its `words`, and not a copy. A name that fits no row
  // gives an empty object.
  return CHORES.find(({ words }) => words.test(name)) ?? {};
}

/**
 * Keyed by the name exactly as written, so another spelling or capital letter is read anew. A
 * renamed task simply asks for a different key, and nothing has to be removed for it.
 */
const known = new Map<string, Chore>();

/** What a name says. Every task is asked on every repaint, so each name is read once. */
export function choreOf(name: string): Chore {
  let chore = known.get(name);
  // Only a name that was never read gets in here. An empty answer is an object too and counts as
  // known, so names without any match aren't run through all the lists again.
  if (!chore) {
    // Keeps the map from growing without end. The check comes before the new entry, so it holds
    // 5001 names at most; then all of them go at once. That costs only some reading again, since
    // an answer can be worked out from its name at any time.
    if (known.size > 5000) known.clear();
    // Stores the very object that is handed back below, so the first answer and all later ones for
    // this name are the same one until the map is emptied.
    known.set(name, (chore = read(name)));
  }
  // Treat the result as read-only. It is shared by every task with this name, and where it came
  // from CHORES also by every other name that matched the same row, so a changed `minutes` would
  // show up in all of them.
  return chore;
}
