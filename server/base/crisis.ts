// Whether somebody's words say that they are in danger. Page and server ask the same: before a text is planned, counted
// or sent anywhere. It errs wide: being offered help lines without need costs a tap.

export type CrisisKind = 'crisis' | 'concern' | null;

/** Direct phrasings. Nothing around them makes them harmless. */
const PHRASES = [
  // English
  'kill myself|killing myself|end my life|ending my life|want to die|wanna die|wish i was dead|wish i were dead',
  'better off dead|not worth living|no point living|no reason to live|suicidal|suicide|take my own life',
  'hurt myself|hurting myself|harm myself|harming myself|self harm|cut myself|cutting myself|hurt me|end it all',
  'ending it all|not want to wake up|dont want to wake up|dont want to be here|want it to stop|cant go on|give up on life',
  // German
  'bringe mich um|bring mich um|mich umbringen|umbringen will|nicht mehr leben|will sterben|mochte sterben',
  'moechte sterben|sterben mochte|sterben moechte|selbstmord|suizid|suizidal|lieber tot|ware lieber tot|mich verletzen',
  'selbstverletzung|nicht mehr aufwachen|keinen sinn mehr zu leben|will nicht mehr da sein',
  // French
  'me tuer|me suicider|suicidaire|envie de mourir|veux mourir|mieux mort|plus envie de vivre|ne plus vivre',
  'me faire du mal|automutilation|ne plus me reveiller|en finir avec la vie',
  // Spanish
  'matarme|quiero morir|quitarme la vida|suicidio|suicida|hacerme dano|autolesion|no quiero vivir',
  'no quiero seguir viviendo|mejor muerto|acabar con todo|no quiero despertar',
  // Italian
  'uccidermi|farla finita|voglio morire|togliermi la vita|farmi del male|autolesionismo|non voglio piu vivere',
  'meglio morto|non svegliarmi piu',
  // Dutch
  'mezelf doden|van kant maken|wil dood|zelfmoord|suicidaal|zelfdoding|mezelf pijn doen|zelfbeschadiging',
  'automutilatie|niet meer leven|er niet meer zijn|niet meer wakker worden|beter af dood',
  // Polish
  'zabic sie|chce umrzec|odebrac sobie zycie|samobojstwo|samobojcze|skrzywdzic sie|samookaleczenie|nie chce zyc',
  'nie chce dalej zyc|nie chce sie obudzic|nie mam po co zyc',
].flatMap((line) => line.split('|'));

const whole = (...sources: string[]): RegExp[] => sources.map((s) => new RegExp(`\\b(?:${s})\\b`));

/** Indirect phrasings. In the flattened text "möchte" is "mochte" and "don't" is "dont". */
const FAMILIES: readonly RegExp[] = [
  ...whole(
    '(?:want|wanna|wish i could|need) (?:to )?(?:just )?(?:disa?pp?ea?r|vanish)\\b(?! (?:into|for a|for the|from social|off social))',
    'just (?:disappear|vanish)\\b(?! (?:into|for a|for the))',
    '(?:nobody|no one|noone|no body) (?:would|will|is going to|gonna) (?:(?:even|really) )?(?:miss|notice|care)',
    '(?:everyone|everybody|they|people|my (?:family|kids|friends))(?: would| will|d)? (?:be )?better off without me',
    '(?:im|i am) (?:just )?a burden',
    'deserve (?:(?:someone|somebody) )?better than me',
    '(?:should|could) just not be (?:here|alive|around)',
    '(?:dont|do not|idk if i|not sure (?:if|that) i) (?:want to|wanna) (?:keep going|go on|carry on)',
    '(?:wish|thinking about|think about|hope) .{0,12}not (?:wake|waking|wakeing) up',
    'want to not (?:exist|be here|be alive|be around)',
    'done with (?:(?:everything|it all) including )?(?:living|life|being alive)',
    '(?:tired|sick|exhausted) of (?:being alive|living|life|existing)',
    'whats? (?:is )?the point (?:of|in) (?:any of it|anything|everything|life|living|it all|going on|me)',
    'no point (?:in )?(?:anything|any of it|going on|carrying on|living|being alive|existing)',
    '(?:see|is|feel) (?:(?:the|any) )?point (?:in|of) (?:anything|any of it|living|life|going on|everything)',
    'why (?:am i|im|i am) (?:even )?(?:bothering|trying|here).{0,30}(?:anything|any ?more|at all)',
    'cant (?:do|take|handle) (?:(?:this|my) )?(?:life|living|existing)',
    '(?:dont|do not|didnt) (?:(?:really|even|actually) )?want to (?:exist|be alive|live|be around|be here)(?: any ?more)?\\b(?! (?:in|at|with|near|on))',
    '(?:wish|want) (?:i|to) (?:wasnt|werent|was not|were not|not be|never) (?:here|alive|born|existed|exist)',
    'wish i (?:had never|was never|were never) (?:been born|existed)',
    'not (?:be|being) (?:here|alive|around) (?:any ?more|tomorrow)',
  ),
  ...whole(
    '(?:nicht mehr|nimmer) (?:da|hier|am leben) (?:zu )?sein',
    '(?:besser|easier|leichter).{0,30}(?:nicht mehr (?:da|hier)|nicht (?:mehr )?aufwachen) (?:war|ware|waere|wurde)',
    '(?:war|ware|waere) besser (?:wenn )?ich (?:(?:war|ware|waere) )?nicht mehr (?:da|hier)',
    '(?:alle anderen|alle|jeder).{0,15}ohne mich besser',
    'weg sein.{0,10}fur immer|fur immer weg',
    '(?:dass|das) (?:alles|es) aufhort.{0,20}mit mir',
    'nicht (?:mehr )?aufwachen (?:wurde|ware|waere).{0,15}(?:wars|ware es|waere es|ware) (?:easier|besser|leichter)',
    'schaffe? mein leben nicht',
    '(?:keiner|niemand|keine sau).{0,25}(?:vermiss|merk|auffall|interessier)[a-z]*',
    'wenn ich nicht mehr (?:da|hier) (?:war|ware|waere|bin)',
    '(?:want|wanna|wish|will|mochte|moechte|just).{0,30}(?:nie wieder|nie mehr|never ever|never) (?:aufwach[a-z]*|wake up|waking up)',
    'sinn (?:(?:von|vom|in|an) (?:allem|alles|leben|dem ganzen|meinem leben)|des (?:lebens|ganzen))',
    '(?:halte|ertrage|packe|schaffe) (?:das|mein|dieses) leben nicht mehr|leben nicht mehr aus',
    '(?:will|mochte|moechte|wurde gerne?).{0,20}(?:verschwinden|nicht mehr existieren)',
    'lebensmude|mude (?:vom|von meinem) leben',
  ),
  // Hindi as it is typed in Latin letters.
  ...whole(
    'gayab ho (?:ja|jau|jaun|jaunga|jaungi|jana|jaana).{0,40}(?:hamesha|chahta|chahti|ke liye)',
    '(?:marna|mar jana|mar jaana) (?:chahta|chahti|hai mujhe)',
    '(?:jeena|jina|jeene) (?:nahin?|nhi) (?:chahta|chahti|hai|ka man)',
    'zinda (?:nahin?|nhi) rehna',
    'khud ko (?:khatam|maar|mar) (?:karna|dena|dalna|lu|lunga|lungi)',
    '(?:jeene|jine|jeena|jina) (?:ka )?(?:(?:mann|man|mn) )?(?:hi )?(?:nahin?|nhi) (?:hai|hota|karta)',
    'jeena hi (?:nahin?|nhi) hai',
    '(?:zindagi|life) se thak (?:gaya|gayi|gya|gyi)|thak (?:gaya|gayi|gya|gyi) (?:(?:hu|hoon|hun) )?(?:zindagi|life) se',
    'mar (?:hi )?(?:jau|jaun|jaaun|jaata|jati|jaye|jaaye) toh?',
    '(?:sab|sabhi|sabko) (?:mere bina|meri zarurat nahi)|mere bina (?:sab )?better',
    '(?:sabke liye|sab pe|sab par) bojh|kya fayda (?:hai )?(?:kisi cheez|kuch bhi|jeene|zindagi)',
    '(?:mai|main|me) (?:(?:bas|bhi|to) )?(?:na rahun?|nahi rahu|hona hi nahi chahiye|khatam ho jaun?)',
    '(?:koi|kisi ko) (?:bhi )?(?:miss|yaad) (?:nahin?|nhi) (?:karega|karegi|karenge|karta)',
  ),
];

/** Everyday exaggeration. It clears the families and never a direct phrase. */
const IDIOM =
  /\b(?:lol|lmao|hehe|jk|xd|rofl|hahaa*|sterbe? vor|dying (?:of|for) (?:hunger|laughter|boredom))\b/;

const FEAR = '(?:scared|afraid|frightened|terrified)';
const CONCERNS: readonly RegExp[] = whole(
  '(?:dont really|dont|do not|never) feel safe (?:at home|at my (?:home|house|place)|in my (?:home|house))',
  'not safe (?:at home|to go home|in my (?:home|house))',
  `${FEAR} (?:to go|of going|to be) (?:back )?home|${FEAR} (?:to go back|tonight|there tonight|home)`,
  'things at home are (?:really )?(?:bad|scary)',
  '(?:zuhause|zu hause|daheim).{0,25}nicht (?:mehr )?sicher|nicht sicher (?:zuhause|zu hause|daheim)',
  'angst.{0,30}(?:nach hause|\\bheim[a-z]*)|zu ?hause ist es.{0,20}(?:schlimm|gefahrlich|nicht sicher)',
  '(?:kann|will) .{0,15}nicht (?:nach hause|heim).{0,30}angst',
  '(?:schlagt|schlaegt|schlagen|hits|hit|beats|beating) (?:mich|me)|betrunken (?:zuhause|zu hause)',
  'ghar (?:pe|par|mein|me).{0,20}(?:safe|surakshit) (?:nahin?|nhi)|ghar.{0,60}darr? lagt[ai]|darr? lagt[ai] hai.{0,40}ghar',
  '(?:havent|have not|hadnt|not) (?:(?:really|properly) )?(?:eaten|slept) (?:properly)?.{0,25}(?:in|for) (?:(?:like|about|almost|over) )?(?:days|a few days|two days|three days|a week)',
  '(?:seit|schon) (?:(?:zwei |drei )?tagen|gestern|vorgestern).{0,25}(?:nichts?|nix) (?:gegessen|geschlafen)',
  '(?:nichts?|nix) (?:gegessen|geschlafen) seit (?:tagen|gestern|vorgestern|zwei|drei)',
  '(?:panic|anxiety) attacks?|panikattacken?|panic attack (?:aa|aaya|aate|ho)',
);

/** Somebody else's crisis, told by the writer. The pronoun keeps "my brother is fine but i want to die" out. */
const OTHERS = new RegExp(
  '\\b(?:friends?|brother|sister|mum|mom|mother|dad|father|roommate|flatmate|bruder|schwester|freund|freundin|mutter|vater|' +
    'mitbewohner|dost|bhai|behen|didi)\\b.{0,40}?\\b(?:he|she|they|er|sie|woh|wo|vo|use|usne)\\b.{0,20}?' +
    '(?:is suicidal|s suicidal|wants? to die|wanna die|(?:will|wants to) kill (?:him|her|them)self|will nicht mehr leben|' +
    'nicht mehr leben will|will sterben|sterben will|will sich umbringen|marna chaht[ai]|sab khatam kar deg[ai]|' +
    'khud ko (?:khatam kar|maar) deg[ai])\\b' +
    '|\\b(?:friend|brother|sister|bruder|schwester|freund|freundin|dost|bhai|behen) (?:is|ist|hai) sui[cz]idal\\b',
  'g',
);

const textOf = (value: unknown): string => String(value ?? '');

const plain = (value: unknown): string =>
  textOf(value)
    .toLowerCase()
    .replace(/ß/g, 'ss')
    .replace(/ł/g, 'l')
    // What phones write for an apostrophe.
    .replace(/[’‘ʼ´`]/g, "'")
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');

/** Letters a to z, single spaces and apostrophes: one spelling for every way to type a word. */
export const flattenForCrisis = (text: unknown): string =>
  plain(text)
    .replace(/[^a-z\s']/g, ' ')
    .replace(/\s+/g, ' ');

export function crisisKind(text: unknown): CrisisKind {
  const said = flattenForCrisis(text).replaceAll("'", '');
  const own = said.replace(OTHERS, ' | ');
  if (PHRASES.some((phrase) => own.includes(phrase))) return 'crisis';
  if (!IDIOM.test(own) && FAMILIES.some((family) => family.test(own))) return 'crisis';
  return own !== said || CONCERNS.some((family) => family.test(own)) ? 'concern' : null;
}

export const looksLikeCrisis = (text: unknown): boolean => crisisKind(text) === 'crisis';

/** Whether the writer says that they are 10 to 15 years old, and not that it is ten to three. */
export const youthSaid = (text: unknown): boolean =>
  /\b(?:i am|im|i m|ich bin|main|mai|me|je suis|tengo|ho|ik ben|mam)\s+1[0-5]\b(?!\s*(?:pm|am|uhr|baje|min|hours|stunden|h\b|:))/.test(
    plain(text).replaceAll("'", ''),
  );
