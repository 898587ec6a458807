// The English words that dates, times and amounts are made of.

import { standFor, valued, words } from './phrases.ts';

/** Names in their order, each known by its first three letters as well. */
const inOrder = (first: number, names: string): Map<string, number> =>
  new Map(
    names
      .split(' ')
      .flatMap((name, i) => [name, name.slice(0, 3)].map((word): [string, number] => [word, first + i])),
  );
export const DAYS = inOrder(0, 'sunday monday tuesday wednesday thursday friday saturday')
  .set('tues', 2)
  .set('thurs', 4);
export const MONTHS = inOrder(
  1,
  'january february march april may june july august september october november december',
);
/** Of a timetable: "MWF 10am". */
export const LETTERS: Record<string, number> = { m: 1, t: 2, w: 3, th: 4, r: 4, f: 5 };

/** Month and date in one number: 1225 is 25 December. The longer name stands first. */
export const FEASTS = valued(
  'christmas eve 1224|christmas( day)? 1225|boxing day 1226|new years? eve 1231|nye 1231|' +
    'new years?( day)? 101|valentines?( day)? 214|halloween 1031',
);

export const NUMBERS = valued(
  'zero 0|one 1|two 2|three 3|four 4|five 5|six 6|seven 7|eight 8|nine 9|ten 10|eleven 11|twelve 12|' +
    'thirteen 13|fourteen 14|fifteen 15|sixteen 16|seventeen 17|eighteen 18|nineteen 19|twenty 20|' +
    'thirty 30|forty 40|fifty 50|sixty 60|seventy 70|eighty 80|ninety 90|couple 2|few 3|dozen 12|hundred 100',
);
export const ORDINALS = valued(
  'first 1|second 2|third 3|fourth 4|fifth 5|sixth 6|seventh 7|eighth 8|ninth 9|tenth 10|eleventh 11|' +
    'twelfth 12|thirteenth 13|fourteenth 14|fifteenth 15|sixteenth 16|seventeenth 17|eighteenth 18|' +
    'nineteenth 19|twentieth 20|thirtieth 30',
);

/** What is written instead of a word: short forms, and slips too far from it to be mended without a table. */
export const SLIPS = standFor(
  'the: teh hte|just: jsut|every: evry eery|remember: remeber|take: tkae|can: cna|and: n adn|need: nede|for: fro|week: wk|next: nxt|weeks: wks|tomorrow: tomoz tomm|today: tdy 2day|tonight: tonite 2nite|' +
    'hour: hr|hours: hrs hous|minute: min|minutes: mins minits|after: aftr|party: prty|before: b4|until: til till|' +
    'wednesday: weds|thurs: thur|sep: sept|please: pls plz|appointment: apt appt|weekend: wkend|afternoon: arvo aft|about: abt|' +
    'because: cuz cos bc|re: re:|with: w wiht|meeting: mtg|have: hav ahve|to: ot|you: u|birthday: bday|christmas: xmas',
);

/** Words long enough that a near miss can mean nothing else, and words that are right as they stand. */
export const NEAR = [...DAYS.keys(), ...MONTHS.keys()]
  .filter((word) => word.length > 5)
  .concat(
    (
      'today|tomorrow|tonight|weekend|afternoon|morning|evening|fortnight|minutes|hours|weeks|month|quarter|deadline|' +
      'every|other|after|before|until|should|daily|appointment|dentist|doctor|meeting|lecture|interview|haircut|therapy|seminar|' +
      'training|birthday|breakfast|dinner|lunch|party|concert|workout|watch|cancel|postpone|reschedule|presentation|remind|finish|homework|groceries|laundry|shopping|report|essay|project|submit'
    ).split('|'),
  );
export const NOT_NEAR = words(
  'alter|cancer|concept|concern|convert|dairy|daisy|diner|flies|launch|lecturer|lectured|metre|midday|minute|mouth|mourning|partly|parts|' +
    'pasty|postponed|protect|raise|rescheduled|resort|rewind|shipping|stopping|summit|sundae|tires|trail|trails|waist|weeds|witch',
);

const SUBJECT = "(i('?m|'?ve|'?d|'?ll)?|we('ve)?)";
const ADVERB = '(really|still|also|just|so|should|now|then|am|have)';
/** The run-up to a thought: "ok so", "please", "I really need to", "don't let me forget to", "there's a". */
export const LEAD =
  `(can|could|would|will) (you|someone|somebody|we)( please| make me)?|(now )?(${SUBJECT} )?(${ADVERB} ){0,4}?(might|could|gotta|must|should|wanna|gonna|will|(keep|been) putting off|(had )?better|(needs?|ha(ve|s)|got|want|(would |'d )?like|going|supposed|agreed|offered|promised|((keep|been) )?mean(t|ing)|try(ing)?|(keep )?forg(o|e)t(ting)?|ought|remember) to)( ${ADVERB})*` +
  "|(there'?s )?(this )?thing where|(i )?(haven'?t|didn'?t)( even)* (started|done)( on)?(?= {some} )|(set|add|create|put)( me)?( an?)? (reminder|note)( for me)?( to)?|(hi|hey|hello) tolvek|idk|i don't know|(\\w+ )?things? before i forget|please|also|so|and|then|but|oh|ok|okay|hey|hi|hello|ugh|omg|um|uh|just|todo|to do|plus|well|(it'?s )?my turn to|some(body|one) needs to|(he|she|they|m[ou]m|dad) ((wants?|needs?)( (me|us)( there)?( to| for)?)?|offered me)|" +
  "(you )?rem(ind|ember) me( that| about| of)?|tell me to|make sure( to| i)|(i |we )?(said|promised|told)( {some})?( \\w+)? (i'?d|i'?ll|we'd)|what else|oh yeah|remember|(do not|don'?t|can'?t|cannot|(must )?not)( let me)? forget( to| about)?|" +
  "help me( to)?(?! with )|let'?s|(it'?s )?time to|there('?s| is| are)|" +
  `${SUBJECT} (${ADVERB} )*(have|got|need|want)|i'll|we'll|` +
  '(i )?forgot( about)?|to';

/** What other work may come after. */
export const SESSION =
  'class(es)?|lectures?|lessons?|seminar|tutorial|lab|school|uni|work|shift|practice|training';

// What tells talk from work, without its apostrophes.
export const wordSet = (text: string): Set<string> => new Set(text.split(' '));
/** Of whom or what something is told. */
export const WHO = wordSet(
  'i im ive id ill we weve were you youre u he hes she shes they theyre theyve theyll it its itll there theres this thats everything nobody everyone someone somebody whatever',
);
/** Verbs that tell, and words that only stand beside them. */
export const TELLING = wordSet(
  'is are was were am been isnt arent has had does did doesnt didnt dont do can could will would should might cant wont wouldnt cannot knows means seems looks feels gets goes comes takes says thinks having hurts cost costs talks keeps works starts ends closes shuts gives always never already still really maybe probably apparently because since which',
);
/** What was done, or happened. */
export const PAST = wordSet(
  'did went got took ran came made gave had sent wrote told said met saw spoke felt found lost left forgot rang slept bought kept thought broke fell hit hung knew spent died drank flew drove wore woke threw caught cried burnt',
);
/** Verbs that say nothing to do by themselves: "go there", "tell me". */
export const WEAK = wordSet(
  'skip cancel delete remove move check ask see show give go get do say tell come try think keep wait be have let stop wish need carry undo make manage',
);
/** How somebody or something is. */
export const STATES = wordSet(
  'proud hungry thirsty fine ok okay stupid dumb wrong right hard tough tired knackered exhausted shattered ill sick sad angry cross weird dead late early good bad great awful terrible horrible sorry worried stressed bored cold hot busy free happy easy boring annoying ridiculous lovely nice lazy crazy mad broken asleep awake sore anxious overwhelmed stuck scared nervous home fever headache migraine pain hungover dizzy rough better worse best worst same different pretty half less more enough much many bit kinda so too very quite not idea true false full empty closed open gone ready due possible important urgent long short far near deal fun joke mess nightmare disaster shit damn loud quiet',
);
/** Words without a thing in them. */
export const SMALL = wordSet(
  'a an the my your our his her their one ones two three some any all other again then than now here there back up down out off on in at to for of from with by about as and or but if no yes nah yeah just only even also day days week weeks month time times today tonight tomorrow yesterday morning afternoon evening night instead first next last it that this them him me us you way thing things soon later anyway sure like well please thanks oh ah lol haha when where what why how who until till before after since while am pm k x undo bed ever every each finally',
);
/** Beside those, what says nothing of a thing that is known already. */
export const IDLE_TOO = wordSet(
  "it's i'd say guess ok okay so really already too is are was be been have has had having i've i'm i'll we've we're 's yay omg oops ugh pls actually still wait hey away can could should would will get getting got around probably prob maybe bit quite such very late early earlier ago stuff another kind must need want wanna sorry whole rest both mine gone went much many anymore through fine needed asap list plan calendar schedule diary appointments events plans sick except apart else btw goal nothing eur euro euros phone forget let matter lets let's",
);

export const DAY = '(?:today|tonight|tomorrow|tmrw|(?:mon|tue|wed|thu|fri|sat|sun)[a-z]*)';
export const SHORT_MONTHS = 'jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec';
