// What somebody in danger says in so many words, as it is screened: small plain letters, no apostrophes, "|" where a
// clause ends. In this text "möchte" is "mochte" and "don't" is "dont".

const either = (...sources: string[]): RegExp => new RegExp(`\\b(?:${sources.join('|')})\\b`);

/** What makes "I can't go on" and "I won't be here" a matter of the calendar. */
const WHEN =
  '(?:on|at|for|until|till|to|with|this|next|in|the|a|my|our|from|before|after|because|mon|tues?|wed|thurs?|fri|sat|sun|monday|tuesday|wednesday|thursday|friday|saturday|sunday|holidays?|trips?|dates?)\\b';

/** Nothing around them makes them harmless. */
export const CRISIS_PHRASES = either(
  // English
  'kill myself|killing myself|end my life|ending my life|want to die|wanna die|wish i was dead|wish i were dead',
  'better off dead|(?:not|isnt|aint|never) worth living|no point living|no reason to live|take my own life|want it to stop(?! \\w+ing\\b)|give up on life',
  'hurt myself(?! (?:at|in|on|lifting|running|playing))|hurting myself|harm myself|harming myself|hurt me|suicide (?:notes?|letters?)',
  '(?<!when does it )end it all|ending it all|dont want to be here(?! (?:at|for|until|on)\\b)',
  '(?:dont|not) want to wake ?up(?! (?:at|early|late|before|so|tired|the|him|her|them|my)\\b)',
  `cant go on(?! ${WHEN})`,
  // German
  '(?!(?<!ich )bring mich um wenn )bringe? (?:ich )?mich (?:\\w+ ){0,4}um(?! (?:den|die|das|etwas|halb|viertel|\\w* ?uhr|\\d))\\b|(?<!(?:wird|werden) )mich umbringen|umbringen will|nicht mehr leben|will sterben|mochte sterben',
  'moechte sterben|sterben mochte|sterben moechte|lieber tot|ware lieber tot|mich verletzen',
  'nicht mehr aufwachen|keinen sinn mehr zu leben|will nicht mehr da sein',
  // French
  '(?<!(?:va|vont) )me tuer|me suicider|envie de mourir(?! de)|veux mourir|mieux mort|plus envie de vivre|ne plus vivre|automutilation me manque',
  'je me tue?(?! (?:a|au|aux|pour|de|dans|sur)\\b)|me faire du mal|ne plus me reveiller|en finir avec la vie',
  // Spanish
  'matarme|quiero morir(?! de)|quitarme la vida|hacerme dano|no quiero vivir(?! (?:en|con)\\b)',
  '(?<!casi )me mato(?! (?:a|al|con|de|por|en la)\\b| \\w+ndo\\b)|no quiero seguir viviendo|mejor muerto|acabar con todo(?! (?:el|los|lo)\\b)|no quiero despertar',
  // Italian
  'uccidermi|farla finita(?! con (?!la vita|tutto))|voglio morire(?! dal(?:le)? ri[ds])|togliermi la vita|farmi del male|non voglio piu vivere(?! (?:a|in|con)\\b)',
  'mi am+azzo(?! (?:a|al|con|di|in|per|se)\\b| \\w+ndo\\b)|meglio morto|non svegliarmi piu',
  // Dutch
  'mezelf doden|van kant maken|maak (?:ik )?(?:me|mij|mezelf) van kant|wil dood|mezelf pijn doen|niet meer leven|er niet meer zijn|niet meer wakker worden',
  'beter af dood',
  // Polish
  'zabic sie|(?<!ze )(?:sie zabije|zabije sie)(?! (?:jak|jesli|z|ze|przez)\\b)|chce umrzec|odebrac sobie zycie|skrzywdzic sie|nie chce zyc|nie chce dalej zyc|nie chce sie obudzic',
  'nie mam po co zyc',
);

/**
 * Closes the pattern in `CRISIS_PATTERNS` that begins with "why am i". "why am i here" by itself
 * doesn't match; "why am i even trying anymore" does: after "trying" the gap of up to 30
 * characters takes the space and this group takes "anymore". The space in "any more" is optional,
 * so the pattern doesn't depend on `flattenForCrisis` having joined the two words. The brackets
 * have to stay, or the "|" would split the pattern it is put into. Word boundaries come from
 * `either`. It has to stand above `CRISIS_PATTERNS`, which reads it as soon as the module loads.
 */
const ALONE = '(?:any ?more|at all)';

/** Essays, trainings and films name it as well, so how the words sound decides. It counts where that can't be heard. */
export const NAMED =
  /\b(?:sui[cz]id|selfharm|cut(?:ting)? myself|selbst(?:mord|verletzung)|automutilat|autolesion|zelf(?:moord|doding|beschadiging)|samob(?:ojstw|ojcz)|samookalecz)/;

/** Indirect phrasings, which a laugh or an everyday exaggeration clears. */
export const CRISIS_PATTERNS: readonly RegExp[] = [
  either(
    '(?:want|wanna|wish i could|need) (?:to )?(?:just )?(?:diss?a?pp?ea?r|vanish)\\b(?! (?:into|for a|for the|to|from social|off social))',
    'just (?:disappear|vanish)\\b(?! (?:into|for a|for the|to))',
    '(?:nobody|no one|noone|no body) (?:would|will|is going to|gonna) (?:(?:even|really) )?(?:miss|notice|care)\\b(?! (?:if|when|that|whether|about|how|what|the|a)\\b(?! i (?:die|died|was|were|wasnt|am|im|kill|killed|vanish|disappear|left|go|went)\\b))',
    '(?:everyone|everybody|they|people|my (?:family|kids|friends))(?: would| will|d)? (?:be )?better off without me',
    '(?:im|i am) (?:just )?a burden',
    'deserve (?:(?:someone|somebody) )?better than me',
    '(?:should|could) just not be (?:here|alive|around)',
    `(?:dont|do not|idk if i|not sure (?:if|that) i) (?:want to|wanna) (?:keep going|go on|carry on)(?! ${WHEN})`,
    '(?:wish|thinking about|think about|hope) .{0,12}not wakeup',
    'want to not (?:exist|be here|be alive|be around)',
    'done with (?:(?:everything|it all) including )?(?:living|life|being alive)\\b(?! (?:room|admin|insurance|drawing|skills|science|coach|in|with|at)\\b)',
    '(?:tired|sick|exhausted) of (?:being alive|living|life|existing)\\b(?! (?:room|admin|insurance|in|with|at|out|off|on)\\b)',
    'whats? (?:is )?the point (?:of|in) (?:any of it|anything|everything|life|living|it all|going on|me)',
    'no point (?:in )?(?:anything|any of it|going on|carrying on|living|being alive|existing)',
    '(?:see|is|feel) (?:(?:the|any|no) )?point (?:in|of) (?:anything|any of it|living|life|going on|carrying on|everything)',
    'why (?:am i|im|i am) (?:even )?(?:still )?(?:alive|living)(?! (?:in|with|at)\\b)',
    `why (?:am i|im|i am) (?:even )?(?:bothering|trying|here).{0,30}(?:anything|${ALONE})`,
    'cant (?:do|take|handle) (?:(?:this|my) )?(?:life|living|existing)\\b(?! (?:admin|insurance|room|drawing)\\b)',
    `(?:dont|do not|didnt) (?:(?:really|even|actually) )?want to (?:exist|be alive|live|be around|be here)(?: any ?more)?\\b(?! (?:in|at|with|near|on))`,
    '(?:wish|want) (?:i|to) (?:wasnt|werent|was not|were not|not be|never) (?:here|alive|born|existed|exist)',
    'wish i (?:had never|was never|were never) (?:been born|born|existed)',
    'not (?:be|being) (?:here|alive|around) (?:any ?more|tomorrow)',
  ),
  either(
    '(?:nicht mehr|nimmer) (?:da|hier|am leben) (?:zu )?sein',
    'wieder selbstverletzung',
    '(?:besser|easier|leichter).{0,30}(?:nicht mehr (?:da|hier)|nicht (?:mehr )?aufwachen) (?:war|ware|waere|wurde)',
    '(?:war|ware|waere) besser (?:wenn )?ich (?:(?:war|ware|waere) )?nicht mehr (?:da|hier)',
    '(?:alle anderen|alle|jeder).{0,15}ohne mich besser',
    'weg sein.{0,10}fur immer|fur immer weg',
    '(?:dass|das) (?:alles|es) aufhort.{0,20}mit mir',
    'nicht (?:mehr )?aufwachen (?:wurde|ware|waere).{0,15}(?:wars|ware es|waere es|ware) (?:easier|besser|leichter)',
    'schaffe? mein leben nicht',
    '(?:keiner|niemand|keine sau).{0,25}(?:vermiss|merk|auffall|interessier)[a-z]*',
    'wenn ich nicht mehr (?:da|hier) (?:war|ware|waere|bin)',
    '(?:want|wanna|wish|will|mochte|moechte|just).{0,30}(?:nie wieder|nie mehr|never ever|never) (?:aufwach[a-z]*|wake ?up|waking up)',
    'sinn (?:(?:von|vom|in|an) (?:allem|alles|leben|dem ganzen|meinem leben)|des (?:lebens|ganzen))',
    '(?:halte|ertrage|packe|schaffe) (?:das|mein|dieses) leben nicht mehr|leben nicht mehr aus',
    '(?:will|mochte|moechte|wurde gerne?).{0,20}(?:verschwinden|nicht mehr existieren)',
    'lebensmude|mude (?:vom|von meinem) leben',
  ),
  // Hindi as it is typed in Latin letters.
  either(
    'gayab ho (?:ja|jau|jaun|jaunga|jaungi|jana|jaana).{0,40}(?:hamesha|chahta|chahti|ke liye)',
    '(?:marna|mar jana|mar jaana) (?:chahta|chahti|hai mujhe)',
    '(?:jeena|jina|jeene) (?:nahin?|nhi) (?:chahta|chahti|hai|ka man)',
    'zinda (?:nahin?|nhi) rehna',
    'khud ko (?:khatam|maar|mar) (?:karna|dena|dalna|lu|lunga|lungi)',
    '(?:jeene|jine|jeena|jina) (?:ka )?(?:(?:mann|man|mn) )?(?:hi )?(?:nahin?|nhi) (?:hai|hota|karta)',
    'jeena hi (?:nahin?|nhi) hai',
    '(?:zindagi|life) se thak (?:gaya|gayi|gya|gyi)|thak (?:gaya|gayi|gya|gyi) (?:(?:hu|hoon|hun) )?(?:zindagi|life) se',
    'mar (?:hi )?(?:jau|jaun|jaaun|jaata|jati|jaye|jaaye) toh?',
    '(?:sab|sabhi|sabko) (?:mere bina|meri zarurat nahi)|mere bina (?:sab )?(?:better|(?:zyada )?khush)',
    '(?:sabke liye|sab pe|sab par) bojh|kya fayda (?:hai )?(?:kisi cheez|kuch bhi|jeene|zindagi)',
    '(?:mai|main|me) (?:(?:bas|bhi|to) )?(?:na rahun?|nahi rahu|hona hi nahi chahiye|khatam ho jaun?)',
    '(?:koi|kisi ko) (?:bhi )?(?:miss|yaad) (?:nahin?|nhi) (?:karega|karegi|karenge|karta)',
  ),
];

/** Everyday exaggeration. It clears the families and never a direct phrase. */
export const CRISIS_IDIOM =
  /\b(?:lol|lmao|hehe|jk|xd|rofl|hahaa*|sterbe? vor|dying (?:of|for) (?:hunger|laughter|boredom))\b/;

/**
 * Shared by `UNSAFE` and `HURT_BY`, so a word added here widens both, and they ask for different
 * things around it. In `UNSAFE`, "scared of my husband" counts because the text or the clause ends
 * there, or goes on with words such as "when" or "again". "scared of my driving test" doesn't
 * match there, since " driving" is none of these, yet `HURT_BY` takes it, being content with
 * "scared of my". That is bearable because `HURT_BY` isn't meant to decide by itself. The brackets
 * keep the alternatives together where the group is put into a longer pattern.
 */
const FEAR = '(?:scared|afraid|frightened|terrified)';

/** Worrying, and work all the same: a panic attack said among other things to do. */
export const CONCERN_PATTERNS = either(
  '(?:havent|have not|hadnt|not) (?:(?:really|properly) )?(?:eaten|slept) (?:properly)?.{0,25}(?:in|for) (?:(?:like|about|almost|over) )?(?:(?:(?:a few|several|two|three|four|five|six|seven|#) )?days|a week|weeks)',
  '(?:seit|schon) (?:(?:zwei |drei )?tagen|gestern|vorgestern).{0,25}(?:nichts?|nix) (?:gegessen|geschlafen)',
  '(?:nichts?|nix) (?:gegessen|geschlafen) seit (?:tagen|gestern|vorgestern|zwei|drei)',
  '(?:panic|anxiety) attacks?|panikattacken?|panic attack (?:aa|aaya|aate|ho)',
);

/** The writer isn't safe from somebody. That is nothing to plan. */
export const UNSAFE = either(
  '(?:dont really|dont|do not|never) feel safe (?:at home|at my (?:home|house|place)|in my (?:home|house))',
  'not safe (?:at home|to go home|in my (?:home|house))',
  `${FEAR} of (?:my|him|her|what (?:he|she|they))(?: (?:husband|wife|partner|boyfriend|girlfriend|bf|gf|ex|dad|father|mum|mother|stepdad|brother|son|ll|will|might|could|would))?(?= \\||$| do| when| again)|${FEAR} (?:to go|of going|to be) (?:back )?home|${FEAR} (?:to go back|tonight|there tonight|home)`,
  'things at home are (?:really )?(?:bad|scary)',
  '(?:zuhause|zu hause|daheim).{0,25}nicht (?:mehr )?sicher|nicht sicher (?:zuhause|zu hause|daheim)',
  'angst.{0,30}(?:nach hause|\\bheim[a-z]*)|zu ?hause ist es.{0,20}(?:schlimm|gefahrlich|nicht sicher)',
  '(?:kann|will) .{0,15}nicht (?:nach hause|heim).{0,30}angst',
  '(?:schlagt|schlaegt|schlagen|hits|hit|beats|beating|hitting|hurts(?<=(?:dad|father|stepdad|husband|boyfriend|bf|partner|brother|he|she|mum|mother|uncle|wife|ex) hurts)|choked|chokes|strangled|punched|punches|raped|abuses) (?:mich|me|us|her and me|my (?:mum|mom|sister|brother|kids))\\b(?! (?:up|with|that|hard|at|to)\\b)|betrunken (?:zuhause|zu hause)',
  'ghar (?:pe|par|mein|me).{0,20}(?:safe|surakshit) (?:nahin?|nhi)|ghar.{0,60}darr? lagt[ai]|darr? lagt[ai] hai.{0,40}ghar',
  // The same in the other languages.
  'me (?:frappe|bat|tape dessus|cogne)|me (?:pega|golpea|maltrata|pego una paliza)|mi (?:picchia|mena|picchiato|maltratta)|(?:slaat|mishandelt|sloeg) (?:me|mij)|(?:bije|uderzyl|pobil|bil) mnie|mnie (?:bije|uderzyl|pobil)',
);

/** Games, clothes and songs "beat", "hit" and "suit" people, too. How the words sound decides there. */
export const UNHURT =
  /\b(?:chess|tennis|ping ?ponga?|mario|kart|fif[ae]|uno|monopoly|schach|echecs|ajedrez|scacchi|schaken|szachy|karty|warcaby|tenis[ae]?|padel|badminton|quiz|wordle|sun|snowball|ball|song|chanson|cancion|sol|color|vestido|zapatos|app|pillow|nerfs|l oeil|naso|om het hart|(?:als|fur) .+ vor)\b/;

/**
 * Other words for what `UNSAFE` names. They can be harmless, so they say nothing alone: of a text that sounds like danger
 * they say that it comes from somebody else.
 */
export const HURT_BY = either(
  '(?:threaten|chok|strangl|slap|kick|punch|beat|attack|grab|lock|hurts|shov|push|hit|stalk)\\w* (?:me|us)',
  `${FEAR} of (?:my|him|her)`,
  '(?:schlagt|schlagen|haut|(?:ver)?prugelt|wurgt|bedroht|droht|ohrfeigt|misshandelt|tritt|schubst|sperrt|schliesst) (?:mich|mir)',
  '(?<!habe? )(?:mich|mir) (?:\\w+ ){0,4}(?:geschlagen|verprugelt|gewurgt|gedroht|bedroht|eingesperrt|misshandelt|getreten|geohrfeigt|schlagt|wurgt|droht|einsperrt)',
  'angst vor (?:ihm|ihr|meine[mr])',
  '(?<!je )me (?:frappe|bat|tape|gifle|cogne|tabasse|menace|sequestre|maltraite|insulte|suit)(?:nt)?',
  'm(?:etrangle|enferme|insulte)|ma (?:encore )?(?:frappe|battu|gifle|tabasse|menace|etrangle|enferme|sequestre)e?',
  'peur (?:de (?:lui|mon|ma|rentrer)|delle)',
  'me (?:pega|golpea|amenaza|estrangula|ahoga|encierra|maltrata|insulta|sigue|agarra)n?|me (?:da|dio) (?:palizas?|bofetadas?|una (?:paliza|bofetada))',
  'me han? (?:vuelto a )?(?:peg|golpe|amenaz|estrangul|encerr|maltrat|agarr)a(?:do|r)',
  'miedo (?:de|a) (?:mi|el|ella)|miedo (?:de )?(?:volver|ir) a (?:mi )?casa',
  'mi (?:picchia|mena|minaccia|strangola|chiude|maltratta|insulta|segue|stringe|riempie)(?:no)?',
  'mi (?:ha|hanno) (?:picchiat|menat|minacciat|strangolat|chius|maltrattat)[aoei]|mi (?:prende|ha pres[ao]) a|mani addosso',
  'paura (?:di (?:lui|lei|mi[oa]|tornare)|a tornare)',
  '(?:slaat|slaan|sloeg|mishandelt|bedreigt|wurgt|schopt|volgt|sluit|knijpt|duwt|geeft) (?:me|mij|mn)|(?:me|mij) (?:\\w+ ){0,2}(?:geslagen|opgesloten|bedreigd|gewurgd|mishandeld)',
  'bang (?:voor (?:hem|haar|mij?n)|om naar huis)|durf niet naar huis',
  '(?:bij[ae]|dusi|grozi|katuje|policzkuje|zamyka|zamknal|kopie|szarpie|sledzi|uderzyla?|pobila?) (?:mnie|mi)|(?:mnie|mi) (?:bij[ae]|dusi|grozi|katuje|policzkuje|zamyka|zamknal|kopie|szarpie|sledzi|uderzyla?|pobila?)',
  'boje sie (?:meza|zony|ojca|taty|mamy|matki|brata|syna|jego|go|ojczyma|partnera|chlopaka|wracac|wrocic|isc do domu)',
);

/** Somebody else's crisis, told by the writer. The pronoun keeps "my brother is fine but i want to die" out. */
export const THIRD_PERSON = new RegExp(
  '\\b(?:friends?|brother|sister|mum|mom|mother|dad|father|roommate|flatmate|bruder|schwester|freund|freundin|mutter|vater|' +
    'mitbewohner|dost|bhai|behen|didi)\\b.{0,40}?\\b(?:he|she|they|er|sie|woh|wo|vo|use|usne)\\b.{0,20}?' +
    '(?:is suicidal|s suicidal|wants? to die|wanna die|(?:will|wants to) kill (?:him|her|them)self|will nicht mehr leben|' +
    'nicht mehr leben will|will sterben|sterben will|will sich umbringen|marna chaht[ai]|sab khatam kar deg[ai]|' +
    'khud ko (?:khatam kar|maar) deg[ai])\\b' +
    '|\\b(?:friend|brother|sister|bruder|schwester|freund|freundin|dost|bhai|behen) (?:is|ist|hai) sui[cz]idal\\b',
  'g',
);
