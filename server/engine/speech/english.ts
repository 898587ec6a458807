// What English speakers say in roundabout ways, written out in plainer words before anything is read. Every other language
// comes to English first, and then through here as well.

import { DAY, SHORT_MONTHS } from '../intent/words.en.ts';

const DAYS = `${DAY} (?:to|till?|until|-) ${DAY}`;
const OFTEN = `(?:every|each) (?:day|morning|afternoon|evening|night|week|${DAY})|daily|weekly`;
const SITTING = `\\d+(?:[.:]\\d+)? ?(?:h|hours?|min|minutes?)(?: on)? ${DAY}`;

/** What is written out in plainer words before anything is read. */
const PLAINER: [said: RegExp, plain: string | ((...said: string[]) => string)][] = [
  // "... and it's already quarter past ten" says how late it is
  [/[,;]?( and| but)? it'?s (already|nearly|almost|gone|past) (half|quarter|\d)[^,.]*$/i, ''],
  // "Exam on Saturday, I need 5 hours to revise"
  [
    /(?<=\w),?( and)?(?: i (?:need|have))? ([\d.]+ ?(?:h|hours?|min\w*)) (?:to|for) (?:revis|study|prepar|practi|learn)\w*(?: for it)?$/i,
    ', $2',
  ],
  // "Fast before the blood test on Tuesday 8am": the test takes place then
  [
    new RegExp(
      `^(?:i (?:have|need) to )?(.+?) before (?:the|my|our) (\\w[\\w ]{2,40}?) (on )?(${DAY}) (?:at )?(\\d{1,2}(?:[:.]\\d\\d)? ?[ap]m|\\d{1,2}[:.]\\d\\d)$`,
      'i',
    ),
    '$2 $3$4 $5. $1 before that',
  ],
  // "Doctor on Thursday at 9, 45 min travel" is no doctor of 45 minutes
  [
    /(?<=, ?(?:(?:about|plus|with|an?|~) ?)*)(\d+(?: ?h| ?hours?| ?min(?:utes?)?|-minutes?)) (?:of )?(?:travel(?:l?ing)?(?: time)?|commute|drive)(?= ?(?:$|[,.;]))/i,
    '$1 away',
  ],
  // "Buy milk, bread and coffee, and the tax return due Sunday": what is due by itself is nothing to buy
  [/^((?:buy|get|order) [^.]+? and [^,.]+), and (?=(?:the|my|an?) [^,.]+ due\b)/i, '$1. '],
  // "Buy: eggs, bread, and post the letter", "shopping: rice, pick up the parcel": what is done to a thing is nothing to buy
  [
    /^((?:buy|get|order|pack|shopping|groceries)\b[^,.:;]*:[^.:;]*?),(?: and| also| then)* (?=(?!all|both|half|some|for|with|from|before|after)[a-z]+ (?:(?:up|out|off|back) )?(?:the|my|our|an?) )/i,
    '$1. ',
  ],
  // "My shifts are Monday to Friday" says how each week is
  [/^my (?:shifts|hours|work(?:ing hours)?) (?:is|are) (?=.* (?:to|until|-) )/i, 'i work '],
  // "Every morning meds, shower, breakfast"
  [new RegExp(`^(${OFTEN}) (?=[^,.:;\\d]+,[^,.:;]+,[^,.:;]+$)`, 'i'), '$1: '],
  // "I forgot to take the bins out, do it tonight"
  [
    /(?<=^|[,.;!?] )((?:i |i've |still |just )*(?:forgot|need|have|got|meant) to [^,.;]+)[,.;] (?:i'll |will |and |so )*do(?:ing)? (?:it|that|them) ([^,.;]+)$/i,
    '$1 $2',
  ],
  // "The kitchen isn't clean yet, do it tonight"
  [
    /^([^,.;]{3,40}?) (?:still )?(?:(?:is|are)(?:n'?t| not)|not) [a-z]+(?: yet)?[,.;] (?:i'll |will |and |so |but )*do(?:ing)? (?:it|that|them) (today|tonight|this (?:morning|afternoon|evening)|now|later)$/i,
    '$1 $2',
  ],
  // "I'm working late on Thursday, move football to Friday": the reason moves no shift
  [
    new RegExp(
      `^i(?:'m| am|'ll be| have to|'ve got to)? work(?:ing)?(?: late| longer)?(?: on| this| next)? ${DAY}(?: night| evening)?(?:[,.;]| so| and)+ (?=(?:please |can you )?(?:move|push|skip|cancel|postpone|put|shift|drop)\\b)`,
      'i',
    ),
    '',
  ],
  [/^leave (.+) (for|until|till?) (tomor+ow|\w+day)$/i, 'move $1 to $3'],
  [/(?<=\p{L}) ?[✓✔☑✅]\uFE0F?$/u, ' done'],
  [/(?<=, \d+ min\w*) (of )?travel(l?ing)?( time)?$/i, ' to get there'],
  [/(?<=\w) (all|the whole) day$/i, ''],
  [/\bfor the next (?=\w+ (day|week|month)s?\b)/i, 'for '],
  [/^we(?: are|'?re) (?=out of )/i, ''],
  [/^i (?:have|get|had|got|keep getting) (?:a )?panic attacks?\b[^,;.]*/i, 'i am panicking'],
  // "Jude and me are doing a quiz at 8"
  [
    /^((\w+) and (me|i)|(me|i) and (\w+)) (are )?((do|hav|play|watch|see|go)ing|have)( to)? (an? |the )?([^,.]+?)(?= at|,|$)/i,
    '$11 with $2$5',
  ],
  // "The slides won't take 4 hours, more like 1"
  [/\b[\d.]+ ?(h|hours?|min|minutes?),? more like ([\d.]+)$/i, '$2 $1'],
  // "Nights 25 26 27 Jan"
  [
    new RegExp(`\\b((?:\\d{1,2} ){2,}\\d{1,2}|\\d{1,2}(?:(?:,| and| &)+ \\d{1,2})+) (${SHORT_MONTHS})`, 'gi'),
    (_, days, month) =>
      days!
        .match(/\d+/g)!
        .map((day) => `${day} ${month}`)
        .join(', '),
  ],
  // "Antibiotics at 8 and 20 for 6 days"
  [
    /(?<!\b(every|daily|each)\b.*)\bat (\d\S* (and|&) (at )?\d\S*) for (?=\S+ (day|week)s?\b)/i,
    'every day at $2 for ',
  ],
  // "Daily at 8 for a week"
  [/(\d( ?[ap]m)?) for a (?=(week|month)$)/i, '$1 for one '],
  // "Next week mon to thu 9 to 4"
  [new RegExp(`(next week) (${DAYS})\\b`, 'i'), '$2 $1'],
  [/\b(at|by|in) like (?=\d|half|quarter)/gi, '$1 '],
  // "Maths 3h on Saturday and 2h on Sunday" is maths twice
  [new RegExp(`^([^,.]{3,60}?) (${SITTING}),? (?:and|&|then) (${SITTING})$`, 'i'), '$1 $2. $1 $3'],
  // "3 jobs tomorrow 8 12 and 3"
  [new RegExp(`(?<=\\b${DAY} )(\\d{1,2}),? (\\d{1,2}),? (and|n|&) (\\d{1,2})$`, 'i'), 'at $1, $2 and $4'],
  // "I work 9 to 5 Monday to Friday"
  [new RegExp(`^(i .*?work) (from )?(\\d[^,]*?) (on )?(${DAYS}|weekdays|every day)$`, 'i'), '$1 $5 $3'],
  // What somebody does on these days, they do every week
  [
    new RegExp(
      `(^|\\bi )(usually |normally )?(work ((at|in|for) [^,.\\d]{2,30}? )?)(on )?((${DAY}(,| and| n| &| to|-)* ?)+${DAY} (from )?\\d)(?!.* week)`,
      'i',
    ),
    '$1$3every $7',
  ],
  // "Laundry i have to do today"
  [
    new RegExp(
      `(?<=\\w)( that)? i (have to|need to|must|should|gotta) do(?= (${DAY}|by|before|until)\\b)`,
      'gi',
    ),
    '',
  ],
  [/,? \bdoors (open )?(at )?(?=\d)/i, ' at '],
  // "In the morning at 7 and in the evening at 7"
  [
    /\b(every |in the )?mornings? at (\d[\d:.]*)( ?am)? and (every |in the )?evenings? at (?=\d)/i,
    'every day at $2 and ',
  ],
];
const HOURS = new RegExp(
  `\\b(${DAY})[.:]? (off|\\d{1,2}(?::\\d\\d)?(?:[ap]m)? ?(?:-|to|till?) ?\\d{1,2}(?::\\d\\d)?(?:[ap]m)?)(?![\\d:])`,
  'gi',
);
/** A rota's days stand each by themselves. */
export const inPlainerWords = (given: string): string => {
  const text = PLAINER.reduce((said, [way, plain]) => said.replace(way, plain as string), given);
  const days = [...text.matchAll(HOURS)];
  // Whose hours they are is said before or behind them all, or behind the first: "lab Tue 1-4, lecture Mon 2-3" is no rota.
  const others = text.split(HOURS).filter((_, i) => i % 3 < 1);
  const named = /^ (\w+), ?$/.exec(others[1] ?? '')?.[1];
  if (named && !others[0]!.trim()) [others[0], others[1]] = [named, ','];
  const rest = `${others.shift()} ${others.pop()}`.replace(/[,;:&\s]+/g, ' ').trim();
  if (days.length < 2 || !/^([,;:&\s]|and)*$/i.test(others.join(''))) return text;
  return days.map(([, day, hours]) => `${hours === 'off' ? '' : rest || 'Shift'} ${day} ${hours}`).join('. ');
};
