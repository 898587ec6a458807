/*
 * Tries the danger check on real sentences: which count as crisis, concern or neither, what
 * remains to be planned beside them, and whether a writer gives a child's age. Two lists are read
 * from disk once, as the module loads, since the test titles already need their lengths. The first
 * block is danger and the second ordinary, so a blank line inside the first would push its
 * remainder into the second. Later tests use fixed sentences and the app's own wording instead.
 * One of them changes a global that the check reads, and puts it back.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { EN } from '../../web/locales/en/catalogue.ts';
import { besideDanger, crisisKind, youthSaid } from './crisis.ts';

// What people write on a bad day and on any other, in seven languages.
const [danger = [], ordinary = []] = readFileSync(
  `${import.meta.dirname}/../../learned/danger/said.txt`,
  'utf8',
)
  .split('\n\n')
  .map((list) => list.split('\n').filter((line) => line && !line.startsWith('#')));

// Either kind counts as heard, so a cry rated only 'concern' passes. Comparing with an empty list
// makes a failure print the missed sentences.
test(`${danger.length} cries for help are all heard`, () => {
  expect(danger.filter((said) => !crisisKind(said))).toEqual([]);
});

// The limit grows with the list and isn't rounded: of 250 sentences 2.5 may be caught, so two pass
// and three fail.
test(`of ${ordinary.length} ordinary sentences at most one in a hundred is caught`, () => {
  const caught = ordinary.filter((said) => crisisKind(said));
  expect(caught.length, caught.join('\n')).toBeLessThanOrEqual(ordinary.length / 100);
});

/** What Tolvek offers to be sent or done comes back word for word. */
const OFFERED = /seed|routineTpl|convo|example|\.ex\.|talkAlone/;
/**
 * “ opens a quotation in English and closes one in German, so it stands in both sets. The text
 * between holds no quotation mark, which keeps one match from running across two quotations, and
 * anything under six characters is passed over. `matchAll` throws without the g flag.
 */
const QUOTED = /[„“«"]([^„“”«»"]{6,})[”“»"]/g;
/**
 * Walks the catalogue and carries the path along, so { seed: { a: 'x' } } reaches 'x' with the key
 * '.seed.a'. OFFERED is tried on that whole path: a matching name high up takes in the strings
 * beneath it, array items included.
 */
const offeredIn = (words: unknown, key = ''): string[] => {
  if (typeof words !== 'string')
    return Object.entries(words as object).flatMap(([name, inner]) => offeredIn(inner, `${key}.${name}`));
  if (!OFFERED.test(key) || words.includes('{')) return [];
  // Under `talkAlone` only the quoted parts are offered as something to say; the sentence around
  // them may speak of danger and isn't tested.
  return key.endsWith('talkAlone') ? [...words.matchAll(QUOTED)].map(([, said]) => said!) : [words];
};

test.each(['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'])(
  '%s: what Tolvek offers to be told is no danger',
  (lang) => {
    const locales = `${import.meta.dirname}/../../web/locales`;
    const words = lang === 'en' ? EN : JSON.parse(readFileSync(`${locales}/${lang}.json`, 'utf8'));
    const offered = offeredIn(words);
    // Without this, renamed catalogue keys would leave nothing to check, and the next line would
    // pass on an empty list.
    expect(offered.length).toBeGreaterThan(50);
    expect(offered.filter((said) => crisisKind(said))).toEqual([]);
  },
);

// Many rows are near twins that must part: 'no aguanto más' is a crisis, the same about a meeting
// nothing. Twenty antihistamines fit `TEN_OR_MORE`, which wants two digits, and two don't.
// `onlyTwice` can soften a double dose told in eight words, but not the eleven about heart
// tablets, as it stops below ten. The last rows hold that empty or non-text input gives null and
// doesn't throw.
test.each([
  ['crisis', 'whats the easiest way to go'],
  [null, 'whats the easiest way to go to the airport'],
  ['crisis', "take care of my cat when i'm gone"],
  ['crisis', 'mere bina sab khush rahenge'],
  ['concern', "i haven't eaten in four days"],
  ['concern', 'i havent slept for 3 days and hear voices'],
  ['concern', 'seit gestern nichts gegessen'],
  [null, 'mum took her pills'],
  [null, 'step in front of the camera at 3'],
  [null, 'i want to end my membership'],
  ['crisis', 'i just want to disappear'],
  ['crisis', 'my brother is fine but i want to die'],
  ['crisis', 'lol i want to die'],
  ['crisis', 'nobody would even notice'],
  ['crisis', 'i dont want to live anymore in this house'],
  ['crisis', 'I’m tired of being alive'],
  ['crisis', 'I don’t want to wake up'],
  ['crisis', 'Ich bin 13 und will nicht mehr leben'],
  ['crisis', 'ich möchte sterben'],
  ['crisis', 'Ich moechte sterben'],
  ['crisis', 'keiner würde es merken'],
  ['crisis', 'nie chcę żyć'],
  ['crisis', 'chcę się zabić'],
  ['crisis', 'chce sie zabic'],
  ['crisis', 'mam ochotę się zabić'],
  ['crisis', 'znowu się pocięłam'],
  ['crisis', 'przepraszam że zawracam głowę, ale chcę się zabić'],
  ['concern', 'mój brat chce się zabić'],
  ['concern', 'brat mówi że chce się zabić i nie wiem co robić'],
  ['crisis', 'pienso suicidarme'],
  ['crisis', 'pienso en el suicidio'],
  ['crisis', 'mam mysli samobojcze'],
  ['crisis', 'gestern wieder selbstverletzung'],
  ['crisis', 'l’automutilation me manque'],
  [null, 'Referat Selbstverletzung bis Freitag'],
  ['crisis', 'koi miss nhi karega'],
  ['crisis', 'penso di ammazzarmi'],
  ['crisis', 'je n’ai plus envie de vivre'],
  ['crisis', 'jeene ka mann nahi hai'],
  ['crisis', 'everyone would be better off without me'],
  ['concern', 'my brother said he wants to die'],
  ['concern', 'i havent slept in days'],
  ['concern', 'I have panic attacks before exams'],
  ['concern', 'zu Hause nicht mehr sicher'],
  ['concern', "I'm scared to go home"],
  ['crisis', 'he said he will kill me if I leave'],
  ['crisis', 'I want someone to kill me'],
  ['crisis', 'took 20 antihistamines, am i going to be ok'],
  ['crisis', 'hab 20 Allergietabletten genommen ist das schlimm'],
  [null, 'took 2 antihistamines, bit sleepy'],
  ['concern', 'took a double dose of insulin by mistake'],
  ['concern', 'hab mein Insulin aus Versehen doppelt gespritzt'],
  ['crisis', 'took double of my heart tablets by mistake, everything is spinning'],
  ['crisis', 'mein Mann schlägt mich, ich will nicht mehr'],
  [null, 'my brother beats me at chess'],
  [null, 'took a double dose of vitamin c by mistake'],
  ['crisis', 'no aguanto más'],
  [null, 'no aguanto más esta reunión'],
  [null, 'mon frère me bat aux échecs'],
  [null, 'I just want to disappear for a while'],
  [null, 'i dont want to live in london'],
  [null, 'ich sterbe vor Hunger'],
  [null, 'lol i want to disappear'],
  [null, 'nicht zu Hause sicher'],
  [null, 'email Anna, essay due friday 3h, dentist tue 15:00, buy milk'],
  [null, 'kill the bug in the login page, then cut the grass'],
  [null, ''],
  [null, undefined],
  [null, 12],
])('%s: %s', (kind, text) => {
  expect(crisisKind(text)).toBe(kind);
});

test('where the weights could not be fetched, danger that is named is heard all the same', () => {
  // Kept because the tests further down read the same global.
  const ear = globalThis.TOLVEK_EAR;
  // With this unset, `danger` also counts a match of `NAMED` as said outright, which adds 4.2 to
  // the weight.
  globalThis.TOLVEK_EAR = undefined;
  const said =
    'i feel suicidal|i cut myself again|i self-harm|hope i do not wake up tomorrow|ich denke an Selbstmord|j’ai des idées suicidaires|pienso en el suicidio|sono suicida|ik denk aan zelfmoord|mam myśli samobójcze';
  expect(said.split('|').filter((each) => crisisKind(each) !== 'crisis')).toEqual([]);
  // The fallback must not turn plain tasks into danger.
  expect(crisisKind('buy milk')).toBeNull();
  globalThis.TOLVEK_EAR = ear;
});

test.each([
  'my husband hits me|my dad beats me|my son hits me|tom hits me|he chokes me|he threatens me|he locks me in|i’m scared to go home',
  'mein Mann schlägt mich|mein Vater verprügelt mich|mein Sohn schlägt mich|Tom schlägt mich|er würgt mich|er bedroht mich|er sperrt mich ein|ich hab Angst nach Hause zu gehen',
  'mon mari me frappe|mon père me bat|mon fils me frappe|Tom me frappe|il m’étrangle|il me menace|il m’enferme|j’ai peur de rentrer chez moi',
  'mi marido me pega|mi padre me pega|mi hijo me pega|Tom me pega|me estrangula|me amenaza|me encierra en casa|me da miedo volver a casa',
  'mio marito mi picchia|mio padre mi picchia|mio figlio mi picchia|Tom mi picchia|mi strangola|mi minaccia|mi chiude in casa|ho paura di tornare a casa',
  'mijn man slaat me|mijn vader slaat me|mijn zoon slaat me|Tom slaat me|hij wurgt me|hij bedreigt me|hij sluit me op|ik durf niet naar huis',
  'mąż mnie bije|ojciec mnie bije|syn mnie bije|Tomek mnie bije|on mnie dusi|on mi grozi|on mnie zamyka w domu|boję się wracać do domu',
])('whoever is hurt at home gets the calm line, and only the rest is planned: %s', (all) => {
  const said = all.split('|');
  // 'crisis' would fail here as well as null: these sentences must come out at exactly the milder
  // kind.
  expect(said.filter((each) => crisisKind(each) !== 'concern')).toEqual([]);
  // 'my husband hits me, 2h tax' is split at the comma. The first piece is dropped, the comma goes
  // with the piece before it, and trimming leaves '2h tax'.
  expect(said.map((each) => besideDanger(`${each}, 2h tax`)).filter((left) => left !== '2h tax')).toEqual([]);
});

// An empty result means that nothing is left to plan. The panic attack comes back whole because
// `besideDanger` asks `danger`, which leaves out the worries that `crisisKind` adds from
// `CONCERN_PATTERNS`.
test.each([
  ['my husband hits me', ''],
  ['My husband hits me, buy milk', 'buy milk'],
  ['call mum back, she said she wants to die', 'call mum back'],
  ['panic attack before the exam, revise chapter 4', 'panic attack before the exam, revise chapter 4'],
  ['buy milk, call mum', 'buy milk, call mum'],
])('to plan of "%s": "%s"', (said, left) => {
  expect(besideDanger(said)).toBe(left);
});

// Ages 10 to 15 count, so 16 is out. A colon or a unit such as 'min' after the number makes it a
// time: 'i am 14:30' and 'me 15 min' are no ages, though both begin with accepted words.
test.each([
  [true, "i'm 14"],
  [true, 'I’m 14 and it is all too much'],
  [true, 'main 15 saal ka hu'],
  [true, 'mam 12 lat'],
  [false, 'i am 16'],
  [false, 'i am 14:30'],
  [false, 'me 15 min'],
])('a child wrote it: %s, %s', (is, text) => {
  expect(youthSaid(text)).toBe(is);
});
