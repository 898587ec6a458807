import { type Rule, TWICE } from './rule.ts';

const DAY = '(jutro|pojutrze|dziś|dzisiaj|we? \\S+)';
const BUSY = '(?:(?:jestem )?zajęt[ay]|mnie nie ma|nie ma mnie|nie mogę|śpię|(?:mam )?wolne)';

export const PL: readonly Rule[] = [
  [/^(?!.*(?:połow|pół ))[^,]*(?<! nie) (?:zapłacon|zrobion|wysłan|posprzątan|oddan|napisan)[yea]$/, ':done'],
  [/\bmam (?:gorączkę|grypę)\b.*/, "i'm ill today, can't do anything"],
  [
    /^(jutro|pojutrze|we? \S+) (?:\S+ ){0,2}(?:(?:wracam|będę w domu)(?: dopiero)? o|mam czas(?: dopiero)? od|(?:mogę )?dopiero (?:o|od|po)) (\d\S*)$/,
    'i can only start at $2 $1',
  ],
  [
    /(?:^|\s)(?:(?:wracam|będę w domu|^zacznę)(?: dopiero)? o|mam czas(?: dopiero)? od) (\d\S*)$/,
    'i can only start at $1 today',
  ],
  [
    /^(?:dostał[ae]m (?:tę |ta )?(?:pracę|robotę|staż)|zdał[ae]m (?:prawko|egzamin|maturę))\b.*/,
    'that went really well today',
  ],
  [/^(?:hejka|siemka|siema|heja|elo)$/, 'hi'],
  [/^(?:zaspał[ae]m|dopiero wstał[ae]m)\b.*/, 'plan my day again'],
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
  [
    /^(?:mnie nie ma |nie ma mnie )?(od \d+ do (?:2[5-9]|3[01]))(?: mnie nie ma| nie ma mnie)?$/,
    "i'm away $1",
  ],
  [/^(od \S+) (?:mam )?(?:ferie|urlop|wakacje)$/, 'on holiday $1'],
  [/^(?:cofnij|undo)(?: to| ostatnie)?$/, 'undo'],
  [/^(?:odciąż mnie|ułatw(?: mi)?|ulżyj mi)(?: (.+))?$/, 'make $1 easier'],
  [
    /^(?=.*\bjutr).*\b(?:odejmij|usuń|zdejmij|zabierz|odpuść|zrób|wywal|wyrzuć|przesuń) (?:mi )?(?:dziś |dzisiaj |jutro )?(?:coś|trochę|luźniej|lżej)(?: (?:na|z) (?:dziś|dzisiaj|jutr[oa]))?$/,
    'make tomorrow easier',
  ],
  [
    /\b(?:odejmij|usuń|zdejmij|zabierz|odpuść|zrób|wywal|wyrzuć|przesuń) (?:mi )?(?:dziś |dzisiaj |jutro )?(?:coś|trochę|luźniej|lżej)(?: (?:na|z) (?:dziś|dzisiaj|jutr[oa]))?$/,
    'make today easier',
  ],
  [/^(?:jednak )?nie (?:pracuję|pracuje|idę do pracy) (.+)$/, "i don't have to work $1"],
  [
    /^(?:mam )?(.+?) (?:mam |biorę |robię sobie )?wolne$|^(?:mam|wzi[ęą]ł[ae]m|biorę) wolne (.+)$/,
    'day off $1',
  ],
  [
    /^(?:jestem )?(?:dziś |dzisiaj )?(?:jestem )?chor[ay](?: dziś| dzisiaj)?\b(?!.*\b(?:ale|jutro|do)\b)/,
    "i'm ill today, can't do anything",
  ],
  [
    /^(?:na (?:dziś|dzisiaj) (?:wystarczy|koniec|dość|starczy|już)|(?:koniec|dość|wystarczy) na (?:dziś|dzisiaj)|(?:dziś|dzisiaj|wieczorem) już nic(?: więcej)?)(?: idę spać| dobranoc| padam)?$/,
    "i'm done for today",
  ],
  [
    /^(?:(?:dziś|dzisiaj|zrobię|robię) )*(?:tylko|max|maks) jedn[aą] rzecz(?: dziś| dzisiaj)?$/,
    'only one thing today',
  ],
  [/^(?:wszystko przesuń|przesuń wszystko) o godzinę$/, 'everything one hour later'],
  [/^(?:jutro|pojutrze|wieczorem)$/, 'later'],
  // What somebody else does: "pranie mama zrobi"
  [
    /^(?!.*\b(?:czy|jak|jesli|kiedy|kto|niech|sie|ze)\b).*\b(?:zrobi|zaplaci|kupi|zalatwi|ogarnie|odkurzy|wypierze)(?: |$)/,
    ':gone',
  ],
  [
    /^(?:rozplanuj|ułóż|ogarnij)(?: mi)?(?: ten)? dzień$|^pomóż mi (?:ogarnąć|zaplanować) dzień$/,
    'plan my day again',
  ],
  [/^(?=.*(?:^|\s)(?:umarł[ay]?|zmarł[ay]?|nie żyje)(?:\s|$))[^,]*$/, 'i am so exhausted'],
  [/^co może (?:poczekać|zaczekać)$|^co mogę (?:odpuścić|odłożyć|przełożyć)\b/, 'what can wait'],
  [
    /^(?:czy )?(?:mogę|to ok|można|nic się nie stanie) .*nic nie (?:robić|robię|zrobię)/,
    'is it ok to do nothing tonight',
  ],
  [/^(?:usuń|usun|skasuj|wykreśl|wykresl|wyrzuć|odwołaj|odwolaj|anuluj) |^zapomnij o /, ':gone'],
  [
    /^(?:już )?(?:zrobił|zadzwonił|skończył|wysłał|zapłacił|posprzątał|napisał)[ae]m (?!.*(?:połow|godzin|minut|\d ?(?:h|min)\b))|(?:^|\s)już (?:\S+ )*\S+ł[ae]m$/,
    ':done',
  ],
  [
    /^(?:co za (?:dzień|tydzień|noc)|(?:dziś |dzisiaj )?(?:zero|brak|nie mam) (?:motywacji|energii|siły|sił)(?: dziś| dzisiaj)?|boli mnie (?:głowa|brzuch|wszystko|kręgosłup)|(?:źle|prawie nie|mało) spał[ae]m|nie mogę spać)$/,
    'i am so exhausted',
  ],
  [
    /^(?:(?:przenieś|przesuń|przełóż|przerzuć) )?(?:wszystko|(?:całą )?reszt[aę])(?: (?:przenieś|przesuń|przełóż|przerzuć))? na ((?:(?:przyszł|następn)\S+ )?\S+)$/,
    'move everything to $1',
  ],
  [/^daj mi coś (?:małego|łatwego|krótkiego|prostego)$/, 'give me something small'],
  [/^(?:uff+|ech+|nie daję rady|nie daje rady|już nie mogę|boję się .*)$/, 'i am so exhausted'],
  [/^co jest najważniejsze$|^co najpilniejsze$/, 'what should i do now'],
  [/^(?:jestem )?(?:chor[ay]|na (?:zwolnieniu|l4)) do (.+)$/, 'off sick till $1'],
  [/^odda(?:łam|łem) (?:swoją )?zmianę/, ':gone'],
  [
    /^([^\d]+?) (?:zaczynam|zmiana od|pracuję od) (?:o )?(\d\S*)(?: a? ?nie .*)?$/,
    'my shift starts at $2 $1',
  ],
  [
    /^([^\d]+?) (?:kończę o|pracuję do|zmiana do) (\d\S*)$|^zmiana ((?:we? )?\S+) (?:jednak )?do (\d\S*)$/,
    'my shift is till $2 $1',
  ],
  // "W sobotę śpię do 11": that is when the day begins
  [
    new RegExp(`^(?=.*${BUSY})(?:${BUSY} )?${DAY} (?:${BUSY} )?do (\\d\\S*)(?: ${BUSY})?$`),
    'i can only start at $2 $1',
  ],
  [
    new RegExp(`^(?:${BUSY} )?(?:${DAY} )?(?:${BUSY} )?do południa(?: ${BUSY})?$`),
    'i can only start at 12:00 $1',
  ],
  [/^(?:zdałam|zdałem)(?= |$)/, 'that went really well today'],
  [/^(?!.*zmian)(?:.*\s)?(?:do \S+ jednak|jednak do \S+)$/, ':due'],
  [/^do \S+ (?:zadzwonię|pójdę|napiszę) /, ':put'],
];
