// What is said of work that stands in the plan, and what is to become of it.
import { expect, test } from 'vitest';
import { message } from './message/index.ts';
import { written } from './reading.fixture.ts';
import type { Context, Known } from './types.ts';

/** Things of a plan by their names. Without a word before it, one is an appointment. */
const planOf = (names: string): Known[] =>
  names.split(', ').map((said) => {
    // The word before a name is matched together with its space and only at the very start, so
    // "task call mum" gives the sort "task " and the name "call mum", while "dentist" leaves the
    // sort to its default. Names are parted at a comma and a space, so no name in a plan may hold
    // these two. An empty plan text would not give an empty plan: splitting it yields one piece,
    // the pattern fails on it, and the defaults make one appointment without a name.
    const [, sort = '', name = ''] = /^(weekly |task )?(.+)$/.exec(said) ?? [];
    // The comparison needs the space that the pattern caught; without it every thing would become
    // an event. The sort decides what the same words come to in the rows above: "cancel the
    // dentist" is expected as miss for an event, but "cancel the essay" as remove for a task. A
    // row that fails with the wrong action may therefore just lack "task" or "weekly" before its
    // name.
    const is = sort === 'weekly ' ? 'week' : sort === 'task ' ? 'task' : 'event';
    // The key is the name itself, which is why the expected texts can show names after "keys"; two
    // things of one name in a plan could not be told apart by key. Everything stands on Thursday
    // 19 November at 10:00, whatever its sort, and some rows count from there: "push the essay
    // back a day" is expected on 11-20, a day after the 19th and not after today. Changing this
    // day or hour means working out such rows again.
    return { key: name, name, sort: is, day: '2026-11-19', at: '10:00', items: [] };
  });

// Tuesday 17 November 2026, 07:30.
const SAID: [plan: string, said: string, read: string][] = [
  ['dentist', 'move the dentist to Monday', 'put {keys dentist, date 11-23}'],
  ['weekly gym', 'move gym to 7pm', 'put {keys gym, start 19:00}'],
  [
    'weekly lecture',
    "move tomorrow's lecture to Thursday at 2",
    'put {keys lecture, on 11-18, date 11-19, start 14:00}',
  ],
  ['task report', 'push the report to tomorrow', 'put {keys report, date 11-18}'],
  ['dentist', 'reschedule the dentist for 3 December at 10', 'put {keys dentist, date 12-03, start 10:00}'],
  ['haircut', 'bring forward the haircut to tomorrow', 'put {keys haircut, date 11-18}'],
  ['dentist', 'postpone the dentist', 'put {keys dentist} ?when'],
  ['dentist', 'cancel the dentist', 'miss {keys dentist}'],
  [
    'weekly gym, weekly yoga',
    'cancel gym and yoga tomorrow',
    'miss {keys gym, day 11-18} ; miss {keys yoga, day 11-18}',
  ],
  [
    'weekly lecture Biology, weekly lecture Statistics',
    'cancel all lectures tomorrow',
    'miss {keys lecture Biology+lecture Statistics, day 11-18, all true}',
  ],
  ['dentist', 'cancel everything today', 'lighten {keys , day 11-17, also all}'],
  ['weekly yoga', 'skip yoga tonight', 'miss {keys yoga, day 11-17}'],
  ['task essay', 'drop the essay', 'remove {keys essay}'],
  ['weekly lecture', "tomorrow's lecture is cancelled", 'miss {keys lecture, day 11-18}'],
  ['meeting', "I can't make the meeting on Thursday", 'miss {keys meeting, day 11-19}'],
  ['weekly lecture', 'no lecture tomorrow', 'miss {keys lecture, day 11-18}'],
  ['task study block', 'shorten the study block to 30 minutes', 'size {keys study block, total 30}'],
  ['task essay', 'make the essay 2 hours', 'size {keys essay, total 120}'],
  [
    'task stats project',
    'the stats project is 5 hours in sittings of 50 minutes',
    'size {keys stats project, total 300, sitting 50}',
  ],
  ['task essay', 'the essay is now due Monday', 'dueOn {keys essay, deadline 11-23}'],
  ['task essay', 'change the deadline of the essay to next Friday', 'dueOn {keys essay, deadline 11-27}'],
  ['dentist', 'cancel the rest of the week', 'tell {about left, keys }'],
  ['weekly gym', 'on Friday cancel the gym', 'miss {keys gym, day 11-20}'],
  ['weekly yoga', "can't do yoga today, maybe tomorrow", 'put {keys yoga, on 11-17, date 11-18}'],
  ['task essay', 'I finished the essay', 'done {keys essay}'],
  ['task essay', 'half of the essay is done', 'done {keys essay, part 0.5}'],
  ['task groceries', 'half the groceries are missing', 'stay {keys groceries}'],
  ['medicine', 'ran out of meds', 'addItems {items meds}'],
  ['task rent', 'paid the rent, out of milk', 'done {keys rent} ; addItems {items milk}'],
  ['dentist', 'move it to Friday', 'put {keys , date 11-20}'],
  ['weekly yoga', 'cancel yoga and reschedule it for thursday', 'put {keys yoga, date 11-19}'],
  ['weekly swimming', 'swimming is off this week', 'miss {keys swimming, day 11-17, last 11-22}'],
  ['dentist', 'dentist is at 4 not 3', 'put {keys dentist, start 16:00}'],
  ['therapy', 'move therapy to next week', 'put {keys therapy} ?when'],
  ['dentist', 'cancel all my appointments after 3 today', 'tell {about missing, keys }'],
  ['dentist', 'clear my schedule for saturday', 'lighten {keys , day 11-21, also all}'],
  ['weekly gym', 'move everything except the gym to tomorrow', 'lighten {keys gym, day 11-17, date 11-18}'],
  ['task laundry', 'leave laundry for tomorow', 'put {keys laundry, date 11-18}'],
  ['task dishes', 'i did the dishes', 'done {keys dishes}'],
  ['dentist', 'push the dentist to next week', 'put {keys dentist} ?when'],
  ['therapy', 'therapy moved to wednesday same time', 'put {keys therapy, date 11-18}'],
  ['dentist', 'dentist thursday instead of wednesday', 'put {keys dentist, on 11-18, date 11-19}'],
  ['task report', 'can we do the report tomorrow instead', 'put {keys report, date 11-18}'],
  ['dentist', 'im sick cancel everything today', 'lighten {keys , day 11-17, also all}'],
  ['haircut', 'actually forget the haircut', 'miss {keys haircut}'],
  ['task essay', 'essay due monday instead', 'dueOn {keys essay, deadline 11-23}'],
  [
    'dentist, weekly gym',
    'move dentist to thursday at 3 and gym to friday',
    'put {keys dentist, date 11-19, start 15:00} ; put {keys gym, date 11-20}',
  ],
  // A comma parts one thing from the day and hour of another
  [
    'task call mum, dentist',
    'call mum, dentist tomorrow at 15:00',
    'stay {keys call mum} ; put {keys dentist, date 11-18, start 15:00}',
  ],
  [
    'task feed the cat, piano lesson',
    'feed the cat, piano lesson tomorrow at 17:00',
    'stay {keys feed the cat} ; put {keys piano lesson, date 11-18, start 17:00}',
  ],
  [
    'task write to Lena about the flat, task call the doctor',
    'call the doctor on Thursday at 12:30, Lena',
    'put {keys call the doctor, date 11-19, start 12:30} ; stay {keys write to Lena about the flat}',
  ],
  [
    'task write to Lena about the flat, task call the doctor',
    'call the doctor on Thursday, Lena',
    'put {keys call the doctor, date 11-19} ; stay {keys write to Lena about the flat}',
  ],
  [
    'weekly gym, weekly football',
    'gym and football to Friday',
    'put {keys gym, date 11-20} ; put {keys football, date 11-20}',
  ],
  [
    'weekly gym, weekly football',
    'move gym, football to Friday at 6',
    'put {keys gym, date 11-20, start 18:00} ; put {keys football, date 11-20, start 18:00}',
  ],
  [
    'task laundry, task dishes',
    'on Friday laundry, dishes',
    'put {keys laundry, date 11-20} ; put {keys dishes, date 11-20}',
  ],
  ['task essay', 'push the essay back a day', 'put {keys essay, date 11-20}'],
  ['dentist', 'clear my friday', 'lighten {keys , day 11-20, also all}'],
  ['lunch with Jo', 'jo cant thurs, next week instead', 'put {keys lunch with Jo, on 11-19} ?when'],
  ['meeting with Jo', 'the 3pm with jo is off', 'miss {keys meeting with Jo}'],
  ['dinner', 'sorry cant do dinner on friday, saturday instead?', 'put {keys dinner, on 11-20, date 11-21}'],
  ['weekly standup', 'they moved standup to 9:45', 'put {keys standup, start 09:45}'],
  ['task essay', 'cancel the essay', 'remove {keys essay}'],
  ['task essay', 'the essay is 8 hours', 'size {keys essay, total 480}'],
  [
    'call with the accountant',
    'call with the accountant moved to thursday 2pm',
    'put {keys call with the accountant, date 11-19, start 14:00}',
  ],
  ['task history essay', 'i cant do the history essay tomorrow', 'away {keys history essay, day 11-18}'],
  ['lunch meeting', 'skip lunch meeting tomorrow', 'miss {keys lunch meeting, day 11-18}'],
  [
    'hairdresser',
    'hairdresser at 2:15 cancelled, rebook for next week',
    'miss {keys hairdresser} ; task "hairdresser: rebook", due 11-23',
  ],
  ['meeting', 'the meeting on monday is at 3 instead of 2', 'put {keys meeting, date 11-23, start 15:00}'],
  ['task report', 'the report needs 3 more hours', 'size {keys report, total 180, more true}'],
  ['weekly gym', 'skip gym today, my knee hurts', 'miss {keys gym, day 11-17}'],
  ['dinner', 'cancel dinner friday sam is ill', 'miss {keys dinner, day 11-20}'],
  [
    'task washing up',
    'okay I finished the washing up now I need to do the hoovering',
    'done {keys washing up} ; task "Do the hoovering"',
  ],
  [
    'presentation',
    'i cant do the presentation on friday can we do it monday',
    'put {keys presentation, on 11-20, date 11-23}',
  ],
  ['task essay', 'got an extension on the essay til monday', 'dueOn {keys essay, deadline 11-23}'],
  ['task essay', 'essay deadline moved forward to thursday', 'dueOn {keys essay, deadline 11-19}'],
  ['dentist', 'take the dentist off my list', 'miss {keys dentist}'],
  ['dentist', 'swap dentist to friday', 'put {keys dentist, date 11-20}'],
  ['weekly yoga', 'yoga is now on wednesdays', 'put {keys yoga, days 2026-11-18}'],
  ['weekly pilates', 'pilates moved from 6 to 7 tonight', 'put {keys pilates, date 11-17, start 19:00}'],
  ['weekly lecture', 'lecture tomorrow starts an hour later', 'put {keys lecture, date 11-18, by 60}'],
  ['weekly piano', "cancel piano on thursday, Ella's got a temperature", 'miss {keys piano, day 11-19}'],
  ['brunch', "we're not doing brunch on sunday anymore", 'miss {keys brunch, day 11-22}'],
  ['weekly swimming', "I've got a cold so I'm skipping swimming tonight", 'miss {keys swimming, day 11-17}'],
  [
    'weekly lecture',
    'no lecture tmrw so gym at 10',
    'miss {keys lecture, day 11-18} ; event "Gym", on 11-18, at 10:00, 60m',
  ],
  ['weekly gym', 'gym can wait until Thursday', 'put {keys gym, date 11-19}'],
  [
    'dentist',
    'move the dentist to friday, remind me to take my meds at 1',
    'put {keys dentist, date 11-20} ; task "Take my meds", on 11-17, at 13:00',
  ],
  ['interview', "reschedule monday's interview to wednesday", 'put {keys interview, on 11-23, date 11-25}'],
  ['dentist', "dentist cancelled, they'll call back", 'miss {keys dentist}'],
  [
    'weekly gym, dentist',
    'on friday cancel the gym and the dentist',
    'miss {keys gym, day 11-20} ; miss {keys dentist, day 11-20}',
  ],
  ['team meeting', "I won't be at the team meeting tomorrow", 'miss {keys team meeting, day 11-18}'],
  ['coffee', 'Jo cancelled our coffee on Friday', 'miss {keys coffee, day 11-20}'],
  ['task cleaning', "I'd rather do the cleaning on Saturday", 'put {keys cleaning, date 11-21}'],
  ['therapy', 'therapy is at 5 tomorrow now, not 4', 'put {keys therapy, date 11-18, start 17:00}'],
  [
    "weekly kids' swimming",
    "the kids' swimming isn't on this Saturday",
    "miss {keys kids' swimming, day 11-21}",
  ],
  [
    'weekly lecture',
    'no lecture tomorrow so gym at 10',
    'miss {keys lecture, day 11-18} ; event "Gym", on 11-18, at 10:00, 60m',
  ],
  [
    'weekly tennis',
    "book physio, my shoulder's worse, and cancel tennis on Thursday",
    'task "Book physio", note ; miss {keys tennis, day 11-19}',
  ],
  ["parents' evening", "parents' evening is cancelled", "miss {keys parents' evening}"],
  ['biology exam', 'exam history on 3 December', 'event_prep "History exam", due 12-03'],
  ['dentist', 'cancel tomorrow', 'lighten {keys , day 11-18, also all}'],
  ['dentist', 'dentist 31/02', 'tell {about left, keys }'],
  ['task call gran', 'back up my phone', 'task "Back up my phone"'],
  ['shift', 'do you work offline', 'tell {about unknown, keys }'],
  ['weekly gym', 'cancel the gym trial before the 25th', 'task "Cancel the gym trial", due 11-24'],
  // What is to do beside something known is heard by itself, also where the reader takes both for one
  [
    'weekly gym',
    'gym is at 6 on friday, call dad',
    'put {keys gym, date 11-20, start 18:00} ; task "Call dad", 15m',
  ],
  [
    'task laundry',
    'tomorrow: laundry, 30 min of spanish, meal prep for the week',
    'put {keys laundry, date 11-18} ; task "Spanish", on 11-18, 30m ; task "Meal prep for the week", on 11-18',
  ],
  ['task laundry', "laundry's done and I need to fold it", 'done {keys laundry} ; task "Fold laundry"'],
  ['dentist', 'pub quiz at 8 tomorrow with jude', 'event "Pub quiz with jude", on 11-18, at 20:00, 60m'],
];

// Each row is spread over the three parameters. The title has only two places, so it shows the
// plan and the sentence but not the expected reading, which appears when the comparison fails.
// Rows don't lean on each other, since every run builds its own context and plan, so they can be
// added, moved or run alone. Sentences that differ by little, such as the two with the doctor and
// Lena, are kept as rows of their own because the hour in one of them changes what is expected.
test.each(SAID)('%s: %s', (plan, said, read) => {
  // The clock is fixed here, so the readings don't depend on the day the tests run. Every relative
  // day in the table is counted from this Tuesday: "tomorrow" is 11-18, "Monday" is six days on at
  // 11-23, and "this week" ends on Sunday 11-22. With the day first, "31/02" would be 31 February,
  // which does not exist, and the row for it expects the words to be left over instead of a date.
  // Moving today or the hour would upset most expected dates above.
  const context = {
    today: '2026-11-17',
    nowHhmm: '07:30',
    dateOrder: 'dmy',
    locale: 'en',
    known: planOf(plan),
  };
  // The message is read first, then checked against the same context, and only what comes out of
  // the check is written as text. A row can therefore fail in the reading, in the check or in the
  // writing. The match is exact, so the order of the parts counts as well: "cancel gym and yoga
  // tomorrow" has to give the gym before the yoga, parted by " ; ". The cast is there because the
  // literal's "dmy" and "en" are inferred as plain strings; it also means that the compiler would
  // not report a field missing from the context here.
  expect(written(message.check(message.fromParse(said, context as Context), context))).toBe(read);
});
