// What English words stand for: things one attends, verbs of doing, what is counted, how long things usually take.
// Written in the singular and without hyphens. The tables grow with every sentence that was misread.

import { phrases, valued } from './phrases.ts';

/** Attended at an hour that somebody else set: without one, it is asked for. */
const APPOINTMENTS =
  'dentist|doctor|gp|appointment|interview|haircut|hairdresser|barber|physio|therapist|therapy|vet|' +
  'flight|train|meeting|viewing|optician|orthodontist|hygienist|psychiatrist|counsellor|midwife|' +
  'paediatrician|cardiologist|neurologist|osteopath';
/**
 * Built from the bare list, while the string itself is also spliced into ATTENDED, CALLABLE and
 * the Admin row of CATEGORIES. One word added to APPOINTMENTS therefore changes four tables. A
 * string piece that another follows has to end in a bar: without it 'vet' and 'flight' would fuse
 * into one word, "vetflight".
 */
export const ASKED_TIME = phrases(APPOINTMENTS);
/**
 * Holds all of ASKED_TIME and more, so a dentist is found in both, a lecture or a wedding only
 * here. A plain "call" is left out because it is a verb in VERBS and a chase-up in CHECKED; it
 * counts as attended only as "call with", "team call" or "video call". In the same way "baby
 * shower" is here and "shower" is a chore. Words like "training", "test" and "swim" are near or
 * equal to verbs in VERBS, so a hit here does not by itself rule out something to do.
 */
export const ATTENDED = phrases(
  `${APPOINTMENTS}|stand up|standup|catch up|catchup|1:1|` +
    'lecture|class|seminar|tutorial|lab|lesson|training|practice|rehearsal|match|concert|party|wedding|' +
    'funeral|birthday|dinner|lunch|brunch|breakfast|drinks|pub|physiotherapy|counselling|conference|' +
    'workshop|webinar|gig|cinema|movie|theatre|theater|church|mass|shift|school|gym|yoga|pilates|' +
    'football|choir|orchestra|band|club|graduation|exam|midterm|quiz|viva|test|check up|checkup|coffee|' +
    'call with|team call|video call|zoom|reunion|picnic|bbq|barbecue|festival|open day|parents evening|' +
    'ceremony|surgery|scan|x ray|mri|massage|sauna|nurse|hospital|clinic|office hour|study group|' +
    'book group|book club|sleepover|christening|boxing|dance|judo|presentation|demo|kick off|all hands|' +
    'one on one|hearing|volunteering|session|tour|bus|ferry|phone interview|open mic|baby shower|' +
    'follow up|film|course|race|marathon|op|operation|slot|aerobics|assembly|sale|ballet|tennis|' +
    'badminton|basketball|volleyball|hockey|rugby|netball|climbing|bouldering|swimming|swim|date|nails|' +
    'hair|event',
);
/** Behind something attended, these make it another thing: a wedding gift is no wedding. */
export const NOT_THERE = phrases(
  'gift|present|poster|flyer|note|ticket|membership|reservation|booking|bag|clothes|kit|shoe|invite|' +
    'invitation|card|prep|preparation|plan|planning|agenda|minutes|slide|bill|invoice|form|fee|money|' +
    'deposit|outfit|dress|suit|cake|decoration|food|recipe|report|summary|email|letter|list|supplies|' +
    'stuff|costume|speech|photo|video|recording|homework|assignment|essay|paper|project|material|pack|' +
    'box|voucher|refund|insurance|subscription|schedule|timetable|rota|idea|reference|feedback|' +
    'shopping|cleanup|clean up|set up|setup|payment|thing|question|revision|reading|quote|contract|' +
    'link|uniform|bottle|website|account|app|book|number|referral|result|drama|exercise',
);
/** Attended things whose name takes a number behind it: "lecture 3" is not at three. */
export const NUMBERED = phrases(
  'lecture|lab|lesson|class|exam|test|quiz|seminar|session|tutorial|workshop|part|bus|train|flight',
);
/**
 * Not a subset of ATTENDED: "exam", "midterm", "quiz", "viva" and "test" are in both, but "final",
 * "mock", "resit" and "a level" are only here. Code that needs an exam to count as attended can't
 * conclude it from this table alone.
 */
export const EXAMS = phrases('exam|final|midterm|quiz|viva|mock|test|resit|a level');
/** What is done for an exam, when nothing more is said of it. */
export const STUDYING = phrases('learning|studying|study|revise|revision|revising|prep|preparation');

/** Verbs of doing. Those with a star are names of things just as often: they begin a new clause only where it is plain. */
const VERBS =
  'waiting|catch up on|train for|be|deal|rsvp|catch|buy|get|call*|phone|ring|email*|e mail|text*|' +
  'message*|write|finish*|start*|do|clean|wash|cook*|make|book*|pay|send|read|study*|revise|learn|' +
  'practise|practice*|go|take|bring|pick|drop|return*|fix|repair|order*|check*|review*|prepare|print|' +
  'sign|submit|hand|apply|register|renew|cancel|reply*|answer*|ask|tell|talk*|speak|chat*|meet|' +
  'visit*|see|watch|walk*|run*|water*|feed|tidy|hoover|vacuum|iron*|fold|pack|unpack|sort|file*|' +
  'organise|organize|plan*|research*|update*|upload|download|install|draft*|edit|proofread|schedule|' +
  'arrange|confirm|collect|charge|replace|change|find|look|search*|choose|cut*|paint*|colour|build|' +
  'move*|mow|exercise*|meditate|stretch*|drink*|eat|sleep*|wake|shower*|brush|floss|journal*|post*|' +
  'mail*|deliver|back up|wrap|invite|thank|transfer|try|set*|put|empty|load|unload|remind|rename|' +
  'delete|remove|skip|postpone|push|add|need*|have|join|attend|prep|bake|complete|test*|contact*|' +
  'chase|follow up|figure|think|decide|work*|scan*|copy*|fill|top up|request*|discuss|show|share|' +
  'give|lend|borrow|sell|donate|throw|bin*|dust*|mop|sweep|scrub|wipe|hang|dry|draw|record*|film*|' +
  'translate|summarise|summarize|code*|deploy|merge|log*|count|invoice*|bill*|hire|rent*|plant*|' +
  'deposit|swap|fetch|grab|pop|drive*|cycle*|jog|swim*|play*|listen|rest*|nap*|cheer|help*|support*|' +
  'wait|continue|resume|begin|open|close|turn|switch|list*|note*|type|format*|reference*|mark*|teach|' +
  'train*|present*|pitch*|interview*|park*|save|stop|leave|come home|flag|sit|dance|say|shop|wear|' +
  'mend|steam*|roast*|mix*|dump|chuck|forward|land*|stock*|bleach|clear|keep|pause';
/**
 * The stars are marks for this module and are taken out before the text becomes a pattern:
 * 'get|call*|phone' goes in as 'get|call|phone'. The g flag matters, since without it only the
 * first star would go. Starred and plain verbs are both kept, so this is the full list.
 */
export const DOING = phrases(VERBS.replace(/\*/g, ''));
/**
 * Picks out just the starred verbs: from 'get|call*|phone|ring|email*|e mail|text*' come "call",
 * "email" and "text", joined again with bars. The lookahead leaves the star out of the match, and
 * since a bar is not in the character class, a match can't run back into the verb before. The
 * space is in the class so that a starred verb of two words would come out whole. A hyphen, digit
 * or capital is not, and would cut the word short. With no star at all, match gives null, hence
 * the empty list.
 */
export const ALSO_NOUNS = phrases((VERBS.match(/[a-z ]+(?=\*)/g) ?? []).join('|'));

/** Things to do that are named by a word alone. */
const CHORE =
  'laundry|hoover|vacuum|mop|iron|wash up|tidy up|dish|grocery|shopping|food shop|bin|trash|homework|hoovering|cleaning|cooking|ironing|taxes|rent|bill|email|admin|reading|revision|run|walk|prescription|med|medication|shower|bath|nap|invoice|passport|visa|insurance|packing|recycling|meal prep|car wash|flashcard|past paper|worksheet|post office|library|pharmacy|bank|workout|meditation|washing|washing up';
/**
 * CHORE stays a string of its own because the Admin row of CATEGORIES splices it in too. Some of
 * its words are also listed in other rows there: "run" and "walk" under Fitness, "reading" under
 * Reading, "homework" and "revision" under Study, "invoice" under Work. A word added here becomes
 * an Admin word as well.
 */
export const CHORES = phrases(CHORE);
/** Who or what can be called, written to, paid or asked, and so belongs to the list behind the verb. */
export const CALLABLE = phrases(
  `${APPOINTMENTS}|bank|landlord|mum|mom|dad|school|gym|rent|bill|insurance|pharmacy|library|band|choir|club|church`,
);

/** Verbs whose objects are a shopping list, and verbs whose objects are ticked off one by one. */
export const BUYING = phrases('buy|add|get|get some|pick up|order|grab|need');
/**
 * Kept as text for two uses, CHECKING and the Admin row of CATEGORIES, so a new verb lands in
 * both. "write to" and "reply to" carry their "to", unlike the bare verbs in VERBS: what follows
 * is then the one written to, as in a list of people, and not the thing being written.
 */
const CHECKED =
  'call|phone|ring|email|e mail|text|message|invite|thank|pay|write to|reply to|ask|pack|clean|tidy|' +
  'study|revise|visit|send|contact|chase|meet|wash|water|vacuum|hoover|review|proofread|print|update|' +
  'renew|cancel';
/**
 * Shares no verb with BUYING. Since the objects of the two are handled differently, a verb added
 * to one should not already stand in the other.
 */
export const CHECKING = phrases(CHECKED);
/**
 * Wider than its name: it also has toiletries, cleaning things, batteries, light bulbs and
 * painkillers, whatever goes on a shopping list. Several entries mean something else in other
 * tables. "coffee" is also attended, with 30 minutes in USUAL, and "water" and "wrap" are verbs in
 * DOING. The verb in front, as in BUYING, is what can tell them apart.
 */
export const FOOD = phrases(
  'milk|egg|bread|butter|cheese|rice|pasta|apple|banana|onion|garlic|tomatoes|tomato|potatoes|potato|' +
    'carrot|chicken|fish|tofu|yoghurt|yogurt|coffee|tea|sugar|flour|oil|salt|pepper|toilet paper|' +
    'loo roll|toothpaste|shampoo|conditioner|cat food|dog food|cat litter|nappy|diaper|soap|juice|' +
    'cereal|oat|bean|lentil|oat milk|kitchen roll|bin bag|detergent|washing powder|deodorant|tampon|' +
    'tissue|ham|bacon|mince|beef|pork|sausage|salmon|tuna|honey|jam|peanut butter|crisp|chip|biscuit|' +
    'cookie|chocolate|ice cream|wine|beer|water|lemon|lime|orange|avocado|cucumber|lettuce|salad|' +
    'spinach|broccoli|mushroom|fruit|veg|vegetable|berries|grape|olive oil|vinegar|noodle|wrap|bagel|' +
    'roll|pea|corn|hummus|snack|battery|light bulb|sponge|foil|cinnamon|plaster|paracetamol|ibuprofen|' +
    'pie|soup|sauce|ketchup|mayo|pesto|nut|steak|turkey|ginger|pear|razor',
);

/** Things one counts, and the minutes of one (0: not known). */
export const COUNTED = valued(
  'book 360|page 2|chapter 45|video 20|lecture 90|lecture video 20|km 8|k 8|mile 12|exercise 15|' +
    'problem 15|question 10|article 20|paper 60|word 0.1|lesson 30|flashcard 1|application 60|' +
    'essay 240|module 120|past paper 60|worksheet 30|drawing 30|course 600|push up 0|pushup 0|sit up 0|' +
    'squat 0|step 0|length 0|glass 0|cup 0|litre 0|coffee 0|drink 0|beer 0|unit 0|email 5|call 15|' +
    'slide 10|set 0|rep 0|round 0|session 0|film 120|movie 120|interview 60|review 20|paragraph 10|' +
    'line 0|card 2|letter 20|invoice 10',
);

/**
 * Separated by spaces, not bars as in the other lists. TAKEN turns each space into a bar, so 'med
 * medicine pill' becomes 'med|medicine|pill'. Each name must therefore be a single word with one
 * space between: "eye drop" would split into "eye" and "drop", and can only be added in TAKEN,
 * behind the replacement. Through TAKEN a name also gets the 10 minutes in USUAL and a place in
 * SMALL_ACTS.
 */
export const MEDICINES =
  'med medicine pill tablet tab dose sertraline citalopram fluoxetine adderall ritalin concerta elvanse vyvanse medikinet statin metformin propranolol';
/** What is taken as a medicine. */
export const TAKEN = `${MEDICINES.replace(/ /g, '|')}|medication|vitamin|antibiotic|inhaler|insulin|eye drop`;

/** How long common things take. The first match holds. */
export const USUAL: [ReturnType<typeof phrases>, number][] = (
  [
    ['stand up|standup|catch up|catchup|team call|coffee|haircut|laundry|hairdresser|barber', 30],
    ['call|phone|ring', 15],
    ['email|e mail|text|message|reply|warn|tell|let|inform|notify', 10],
    ['workout', 60],
    ['run|jog|walk', 30],
    ['lecture', 90],
    ['dinner|party|wedding|concert|cinema|theatre|theater|gig|movie|barbecue|bbq', 120],
    [
      `${TAKEN}|meditate|journal|stretch|floss|water the plant|bin|make the bed|take out the rubbish|brush my teeth|do the dish`,
      10,
    ],
  ] as [string, number][]
).map(([text, minutes]) => [phrases(text), minutes]);

/** Big work, when it is made from nothing. */
export const BIG: [ReturnType<typeof phrases>, number][] = (
  [
    ['thesis chapter', 1200],
    ['thesis|dissertation', 3600],
    ['essay|coursework|seminar paper', 240],
    ['report|assignment|problem set|proposal', 180],
    ['presentation|tax return|taxes', 120],
    ['slide|deck', 90],
    ['application', 90],
    ['portfolio', 360],
    ['cover letter', 60],
    ['project', 300],
  ] as [string, number][]
).map(([text, minutes]) => [phrases(text), minutes]);
/** Small things one does every day or not at all. */
export const SMALL_ACTS = phrases(
  `${TAKEN}|meditate|meditation|floss|take|drink|water|brush|journal|stretch|make the bed|make my bed|weigh|log|check|` +
    'walk|tidy|dishes|wash up|feed|shower|go to bed|get up|breathe|wake up|' +
    'wipe|alarm|take out|pushup|push up',
);

/**
 * Being vague does not keep a word out of the other tables. "project" has 300 minutes in BIG and a
 * place under Work, "admin" is a chore, "plan" is a verb in DOING, and "stuff" and "thing" are in
 * NOT_THERE. The order in which the tables are asked decides what such a word means.
 */
export const VAGUE = phrases(
  'stuff|thing|sort out|deal with|figure out|think about|work on|look into|' +
    'plan|everything|project|admin',
);

/**
 * The rows overlap, so their order matters to a lookup that takes the first hit. Admin is the
 * broadest, put together from APPOINTMENTS, CHORE and CHECKED, and repeats words of the rows
 * above: "physio" is also Fitness, "study" is also Study, "interview" is also Work. Moved up, it
 * would claim these. The map keeps the order and only turns each text into its pattern. The cast
 * to 'Fitness' is for the type checker alone and leaves the names as written; a new category needs
 * its name in the union too.
 */
export const CATEGORIES: [
  'Fitness' | 'Reading' | 'Startup' | 'Study' | 'Work' | 'Admin',
  ReturnType<typeof phrases>,
][] = (
  [
    [
      'Fitness',
      'gym|run|running|jog|yoga|pilates|workout|swim|swimming|cycle|cycling|training|football|exercise|' +
        'stretch|walk|climbing|tennis|basketball|step|km|push up|pushup|squat|marathon|boxing|5k|10k|hike|' +
        'hiking|dance|get fit|physio',
    ],
    ['Reading', 'read|book|novel|reading'],
    ['Startup', 'startup|start up|pitch|investor|launch|cofounder'],
    [
      'Study',
      'study|exam|revise|revision|lecture|class|seminar|tutorial|homework|coursework|essay|thesis|' +
        'dissertation|lab|quiz|chapter|flashcard|uni|university|college|school|learn|math|chemistry|' +
        'physics|biology|history|statistic|stat|calculus|psychology|assignment|past paper|problem set|' +
        'midterm|final|mock|test|chem|bio|psych|german|french|spanish|italian|english|professor|prof|' +
        'module|note|worksheet|course|piano|guitar|lesson|tutor|research|paper',
    ],
    [
      'Work',
      'meeting|client|boss|report|presentation|slide|invoice|proposal|stand up|standup|sprint|project|' +
        'interview|manager|deploy|code|review|shift|work|office|budget|workshop|deck|cv|resume|' +
        'cover letter|job|application|bug|release|team call|contract|1:1',
    ],
    [
      'Admin',
      `${APPOINTMENTS}|${CHORE}|${CHECKED}|mum|mom|dad|landlord|` +
        'tax|form|buy|parcel|post|register|reply|order|return|pick up|fridge|kitchen|bathroom|car|mot|council|letter|sheet|bed|blood test|plumber|electrician|mortgage|subscription|refund|licence|license|plant|dog|cat|book it|meter reading|rubbish|sort out|fix|repair|light bulb|deposit|electricity|gas|internet|phone bill',
    ],
  ] as ['Fitness', string][]
).map(([cat, text]) => [cat, phrases(text)]);
