// What people say and how it is read. A change that breaks a line is a change of mind: make it on purpose.

import { expect, test } from 'vitest';
import { message } from './message/index.ts';
import { written } from './reading.fixture.ts';
import type { Context } from './types.ts';

// Tuesday 17 November 2026, 07:30, day first, unless said.
const MOMENTS: Record<string, Partial<Context>> = {
  'month first': { dateOrder: 'mdy' },
  '02:50': { nowHhmm: '02:50' },
  '15:00': { nowHhmm: '15:00' },
  '19:10': { nowHhmm: '19:10' },
  '23:00': { nowHhmm: '23:00' },
  'Friday the 20th': { today: '2026-11-20' },
  'Sunday the 22nd': { today: '2026-11-22' },
  '31 December': { today: '2026-12-31' },
};

/**
 * Each row is what is said, the exact text `written` must give, and, where the usual moment won't
 * do, a key of MOMENTS. The same words may stand in several rows with different moments:
 * `interview on 3/12 at 11` is 12-03 with the day first and 2027-03-12 with the month first. A
 * date without a year lies in 2026. Several items are split by ` ; `, questions follow a `?`, and
 * reasons for the model follow `model:`. Every field that `written` prints has to be in the text,
 * even one the row isn't about, such as the 15m of a call. Rows without a moment may also serve
 * the second test.
 */
const SENTENCES: [said: string, read: string, when?: string][] = [
  // Days
  ['call the bank tomorrow', 'task "Call the bank", on 11-18, 15m'],
  ['email Lena the day after tomorrow', 'task "Email Lena", on 11-19, 10m'],
  ['dentist on Tuesday at 4pm', 'event "Dentist", on 11-17, at 16:00, 60m', '02:50'],
  ['water the plants on Sunday', 'task "Water the plants", on 11-22, 10m'],
  ['book club this Thursday at 7pm', 'event "Book club", on 11-19, at 19:00, 60m'],
  ['pay the deposit in 3 days', 'task "Pay the deposit", on 11-20'],
  ['renew the passport in two weeks', 'task "Renew the passport", on 12-01'],
  ['clean the car this weekend', 'task "Clean the car", from 11-21, due 11-22'],
  ['visit Gran next weekend', 'task "Visit Gran", from 11-28, due 11-29'],
  ['tidy the garage sometime next week', 'task "Tidy the garage", from 11-23, due 11-27'],
  ['interview on 3 December at 11', 'event "Interview", on 12-03, at 11:00, 60m'],
  ['interview on Dec 3 at 11am', 'event "Interview", on 12-03, at 11:00, 60m'],
  ['interview on 3/12 at 11', 'event "Interview", on 12-03, at 11:00, 60m'],
  ['parcel pickup 2026-11-25', 'task "Parcel pickup", on 11-25'],
  ['dentist a week on Friday at 9', 'event "Dentist", on 11-27, at 09:00, 60m'],
  ['meeting Friday week at 2pm', 'event "Meeting", on 11-27, at 14:00, 60m'],
  ['read the contract before Monday', 'task "Read the contract", due 11-22'],
  ['holiday planning in December', 'task "Holiday planning", from 12-01, due 12-31'],
  // A page is read in minutes, and written in half an hour
  [
    'a paper for the history seminar, 10 pages, due 30 November',
    'total_quantity "Paper for the history seminar, 10 pages", total 10 pages, end 11-30, 30m',
  ],
  ['read a paper, 10 pages, by Friday', 'total_quantity "Read a paper, 10 pages", total 10 pages, end 11-20'],
  ['seminar paper due 30 November', 'project "Seminar paper", due 11-30, 240m'],
  ['renew the passport, it expires in February', 'task "Renew the passport", due 2027-01-31'],
  ['finish the poster by Christmas', 'task "Finish the poster", due 12-25'],
  [
    'uni mon 10-12 lecture, tue + thu 9 to 11 cell bio, wed lab 14-17',
    'event "Uni lecture", on 11-23, at 10:00-12:00, 120m ; event "Cell bio", on 11-19, at 09:00-11:00, 120m ; event "Cell bio", on 11-24, at 09:00-11:00, 120m ; event "Lab", on 11-18, at 14:00-17:00, 180m',
  ],
  [
    'dentist tomorrow at 3, wed and fri work 9-5',
    'event "Dentist", on 11-18, at 15:00, 60m ; event "Work", on 11-18, at 09:00-17:00, 480m ; event "Work", on 11-20, at 09:00-17:00, 480m',
  ],
  // What stands in a name
  ['write <b>x</b> tomorrow', 'task "Write <b>x</b>", on 11-18'],
  ['<b>x</b> tomorrow', 'task "<b>x</b>", on 11-18'],
  // A rhythm said first is that of all
  [
    'every morning meds, shower, breakfast',
    'habit "Meds", daily, 1/day, 10m, morning ; habit "Shower", daily, 1/day, morning ; recurring_frequency "Breakfast", daily, 1/day, 60m, morning',
  ],
  [
    'each day: stretch, water, vitamins',
    'habit "Stretch", daily, 1/day, 10m ; habit "Water", daily, 1/day ; habit "Vitamins", daily, 1/day, 10m',
  ],
  ['i forgot to take the bins out, do it tonight', 'task "Take the bins out", on 11-17, evening'],
  [
    'buy: eggs, bread, cat food, and post the letter',
    'task "Buy: eggs, bread, cat food", list eggs+bread+cat food ; task "Post the letter"',
  ],
  // Clock times
  ['dentist Friday 3pm', 'event "Dentist", on 11-20, at 15:00, 60m'],
  ['gym at 6', 'event "Gym", on 11-17, at 18:00, 60m'],
  ['gym at 8', 'event "Gym", on 11-17, at 08:00, 60m'],
  ['breakfast with Mia at 9', 'event "Breakfast with Mia", on 11-17, at 09:00, 60m'],
  ['call Tom at half past 3', 'task "Call Tom", on 11-17, at 15:30, 15m'],
  ['summarise the notes after class', 'task "Summarise the notes", after the next class'],
  ['yoga at quarter to 7 tonight', 'event "Yoga", on 11-17, at 18:45, 60m'],
  ['lunch at noon with Priya', 'event "Lunch with Priya", on 11-17, at 12:00, 60m'],
  ['cook soup on Saturday at 12:00', 'task "Cook soup", on 11-21, at 12:00'],
  ['party on Saturday at 8', 'event "Party", on 11-21, at 20:00, 120m'],
  ['train to Leeds at 7:42 tomorrow', 'event "Train to Leeds", on 11-18, at 07:42, 60m'],
  ['meeting 14:00-15:30 tomorrow', 'event "Meeting", on 11-18, at 14:00-15:30, 90m'],
  ['class from 9 to 11 on Thursday', 'event "Class", on 11-19, at 09:00-11:00, 120m'],
  ['shift 10pm to 6am on Friday', 'event "Shift", on 11-20, at 22:00-06:00, 480m'],
  ['pick up Leo from school at 3:15', 'task "Pick up Leo from school", on 11-17, at 15:15'],
  ['call Tom in 20 minutes', 'task "Call Tom", on 11-17, at 07:50, 15m'],
  ['post the letter before noon tomorrow', 'task "Post the letter", cutoff 11-18T12:00'],
  ['gym tomorrow 6', 'event "Gym", on 11-18, at 18:00, 60m'],
  ['meet Aisha at the library tomorrow at 2', 'event "Meet Aisha at the library", on 11-18, at 14:00, 60m'],
  // Lengths
  ['gym at 8 for an hour', 'event "Gym", on 11-17, at 08:00, 60m'],
  ['study maths for 90 minutes', 'task "Study maths", 90m'],
  ['write the intro, about an hour and a half', 'task "Write the intro", 90m'],
  ['revise chemistry 1h30 tomorrow', 'task "Revise chemistry", on 11-18, 90m'],
  ['deep clean the flat, 2 to 3 hours', 'project "Deep clean the flat", 180m'],
  ['read for a couple of hours on Sunday', 'task "Read", on 11-22, 120m'],
  ['a 30 minute call with Ravi at 3', 'event "Call with Ravi", on 11-17, at 15:00, 30m'],
  // Deadlines and size
  ['essay due Friday', 'project "Essay", due 11-20, 240m'],
  ['essay due Friday, about 6 hours', 'project "Essay", due 11-20, 360m'],
  ['lab report due tomorrow', 'project "Lab report", due 11-18, 180m'],
  [
    'essay on crispr ethics due next friday 2000 words',
    'total_quantity "Essay on crispr ethics", total 2000 words, end 11-27',
  ],
  ['finish the presentation by Wednesday, 3 hours', 'project "Finish the presentation", due 11-18, 180m'],
  ['tax return by 31 January', 'task "Tax return", due 2027-01-31, 120m'],
  ['apply for the grant, deadline 5 December', 'task "Apply for the grant", due 12-05'],
  [
    'thesis chapter due 15 January, around 40 hours',
    'total_quantity "Thesis chapter", total 2400 min, end 2027-01-15',
  ],
  [
    'I have a Control Systems exam on the 28th and I have not started',
    'event_prep "Control Systems exam", due 11-28',
  ],
  ['revise for the biology test on Thursday', 'event_prep "Biology test", due 11-19'],
  ['blood test on Thursday at 8', 'event "Blood test", on 11-19, at 08:00, 60m'],
  // Rhythms
  ['gym three times a week', 'recurring_frequency "Gym", weekly, 3/week, 60m'],
  ['run 3x a week', 'recurring_frequency "Run", weekly, 3/week, 30m'],
  ['swim twice a week for 45 minutes', 'recurring_time "Swim", weekly, 2/week of 45 min'],
  ['meditate every morning', 'habit "Meditate", daily, 1/day, 10m, morning'],
  ['floss daily', 'habit "Floss", daily, 1/day, 10m'],
  ['walk the dog every morning', 'habit "Walk the dog", daily, 1/day, 30m, morning'],
  ['study German for 20 minutes every weekday', 'recurring_time "Study German", weekdays, 1/day of 20 min'],
  [
    '2 hours of maths every day until June',
    'recurring_time "Maths", daily, 1/day of 120 min, end 2027-05-31',
  ],
  ['3 hours of thesis a week', 'recurring_time "Thesis", weekly, 1/week of 180 min'],
  ['laundry every Sunday', 'recurring_frequency "Laundry", weekly Su, 1/week, 30m'],
  ['pay rent on the 1st of every month', 'recurring_frequency "Pay rent", monthly on 1, 1/month'],
  ['water the plants every 3 days', 'recurring_frequency "Water the plants", interval/3, 2/week, 10m'],
  ['change the sheets every 2 weeks', 'recurring_frequency "Change the sheets", weekly/2, 2/month'],
  ['bins every other Thursday', 'recurring_frequency "Bins", weekly/2 Th, 2/month, 10m'],
  ['write 500 words a day', 'recurring_frequency "Write 500 words", daily, 500/day'],
  ['meditate every day for 30 days', 'habit "Meditate", daily, 1/day, run 30, end 12-16, 10m'],
  [
    'lectures from 10 to 1 every Monday and Wednesday',
    'event "Lectures", weekly Mo We, at 10:00-13:00, 180m',
  ],
  ['piano lesson every Wednesday at 4:30', 'event "Piano lesson", weekly We, at 16:30, 60m'],
  [
    'physio on Mondays and Thursdays at 8am until Christmas',
    'event "Physio", weekly Mo Th, at 08:00, end 12-25, 60m',
  ],
  ['team call every other Tuesday at 10', 'event "Team call", weekly/2 Tu, at 10:00, 30m'],
  ['therapy every two weeks on Tuesday at 5pm', 'event "Therapy", weekly/2 Tu, at 17:00, 60m'],
  // Counted totals, limits, time kept free
  ['read 12 books by the end of the year', 'total_quantity "Read 12 books", total 12 books, end 12-31'],
  [
    '12 lecture videos of 45 minutes each before the exam on 15 December',
    'total_quantity "12 lecture videos", total 12 lecture videos, end 12-14, 45m',
  ],
  [
    'do 10 past papers before the exam on 10 December',
    'total_quantity "Do 10 past papers", total 10 past papers, end 12-09',
  ],
  ['run 500 km by June', 'total_quantity "Run 500 km", total 500 km, end 2027-05-31'],
  ['send 5 applications by Friday', 'total_quantity "Send 5 applications", total 5 applications, end 11-20'],
  ['at most 2 hours of games a day', 'limit "Games", max 120 minutes/day'],
  ['limit YouTube to 30 minutes a day', 'limit "YouTube", max 30 minutes/day'],
  ['no more than 3 coffees a day', 'limit "Coffees", max 3 coffees/day'],
  ['limit gaming to 5 hours a week', 'limit "Gaming", max 300 minutes/week'],
  ['keep tomorrow evening free for family', 'event "Family", on 11-18, at 17:00-22:00, kept free'],
  ['block off 12 to 1 every day for lunch', 'event "Lunch", daily, at 12:00-13:00, kept free'],
  ['no work on Sundays', 'event "Kept free", weekly Su, at 00:00-24:00, kept free'],
  // Trips, waiting, weight
  [
    'coffee with Jo on Thursday at 10, 20 minutes away',
    'event "Coffee with Jo", on 11-19, at 10:00, 30m, trip 20',
  ],
  [
    'dentist Monday at 9, it takes 30 minutes to get there',
    'event "Dentist", on 11-23, at 09:00, 60m, trip 30',
  ],
  [
    'waiting for Anna to send the data',
    'waiting "Waiting for Anna to send the data", after "Anna to send the data"',
  ],
  [
    'send the invoice once Sam has confirmed the hours',
    'task "Send the invoice", after "Sam has confirmed the hours"',
  ],
  ['urgent: call the insurance', 'task "Call the insurance", 15m, prio 3'],
  ['pay the electricity bill asap', 'task "Pay the electricity bill", prio 3'],
  ["submit the tax return, it's really important", 'task "Submit the tax return", 120m, prio 3'],
  ['one day build a bookshelf', 'backlog "Build a bookshelf", prio 1'],
  ['learn Spanish', 'learning "Learn Spanish"'],
  ['pass Engineering Mathematics', 'outcome "Pass Engineering Mathematics"'],
  // Vague words
  ['call mum soon', 'task "Call mum", 15m'],
  ['call the bank later', 'task "Call the bank", on 11-17, 15m'],
  ['go for a run first thing tomorrow', 'task "Go for a run", on 11-18, 30m, morning'],
  ['coffee sometime this week', 'task "Coffee", due 11-22, 30m'],
  ['maybe clean the fridge', 'task "Clean the fridge"'],
  ['practise for a while on Sunday', 'task "Practise", on 11-22, 25m'],
  ['stuff', 'task "Stuff"'],
  // Several things, lists
  [
    'dentist Friday 3pm and buy milk',
    'event "Dentist", on 11-20, at 15:00, 60m ; task "Buy milk", list milk',
  ],
  [
    'essay due Friday, gym three times a week',
    'project "Essay", due 11-20, 240m ; recurring_frequency "Gym", weekly, 3/week, 60m',
  ],
  ['call mum and pay rent', 'task "Call mum", 15m ; task "Pay rent"'],
  [
    'email Ben, then gym at 6, then dinner at 8',
    'task "Email Ben", 10m ; event "Gym", on 11-17, at 18:00, 60m ; event "Dinner", on 11-17, at 20:00, 120m',
  ],
  [
    'tomorrow I have a seminar at 10 and lunch with Ida at 1',
    'event "Seminar", on 11-18, at 10:00, 60m ; event "Lunch with Ida", on 11-18, at 13:00, 60m',
  ],
  [
    'finish problem set 4 by Thursday and revise for the stats quiz on Monday',
    'project "Finish problem set 4", due 11-19, 180m ; event_prep "Stats quiz", due 11-23',
  ],
  [
    'finish the slides by 3 and email them to Anna',
    'task "Finish the slides", cutoff 11-17T15:00, 90m ; task "Email the slides to Anna", 10m',
  ],
  [
    'seminar every Thursday 2 to 4pm, read the paper the day before each one',
    'event "Seminar", weekly Th, at 14:00-16:00, 120m ; task "Read the paper", rel before 1d each',
  ],
  ['dentist, haircut, laundry', 'task "Dentist", 60m ; task "Haircut", 30m ; task "Laundry", 30m'],
  [
    'groceries, laundry and vacuum the living room',
    'task "Groceries" ; task "Laundry", 30m ; task "Vacuum the living room"',
  ],
  [
    'buy oat milk, bananas and dog food tomorrow',
    'task "Shopping", on 11-18, list oat milk+bananas+dog food',
  ],
  ['milk, eggs, bread', 'task "Shopping", list milk+eggs+bread'],
  ['go to the shop and buy milk', 'task "Go to the shop and buy milk", list milk'],
  ['call Anna, Ben and Carla', 'task "Call Anna, Ben and Carla", 15m, steps Anna+Ben+Carla'],
  ['write and send the invoice', 'task "Write and send the invoice"'],
  ['read chapters 3, 4 and 5 by Thursday', 'task "Read chapters 3, 4 and 5", due 11-19'],
  [
    'I can work until 18:30 today and I want to finish the slides',
    'dayEnd {day 11-17, end 18:30} ; task "Finish the slides", 90m',
  ],
  // Changes to what is there
  ['rename the essay to Stats essay', 'rename {target essay, title Stats essay}'],
  ['ok cool', 'tell {about hello, keys }'],
  ['drop the laundry with mum', 'task "Drop the laundry with mum"'],
  ['take back the library books for Friday', 'task "Take back the library books", due 11-20'],
  ['add milk and eggs to the shopping list', 'addItems {items milk+eggs}'],
  ['add apple juice and garlic bread to the list', 'addItems {items apple juice+garlic bread}'],
  ['https://meet.example.org/abc', 'addLink {link https://meet.example.org/abc}'],
  ['standup tomorrow 9:00 https://meet.example.org/abc', 'event "Standup", on 11-18, at 09:00, 30m, link'],
  // The day itself
  ['Plan the hours left', 'replan'],
  ['plan my day', 'replan'],
  ['replan the rest of the day', 'replan'],
  ['I can only work until 5 today', 'dayEnd {day 11-17, end 17:00}'],
  ['I have to stop at half past 5', 'dayEnd {day 11-17, end 17:30}'],
  ['no work after 6', 'dayEnd {day 11-17, end 18:00}'],
  ['I wake up at 7', 'dayStart {day 11-17, start 07:00}'],
  ['I start at 10 tomorrow', 'dayStart {day 11-18, start 10:00}'],
  // Slips of the pen
  ['call mum tommorow', 'task "Call mum", on 11-18, 15m'],
  ['essay due wensday', 'project "Essay", due 11-18, 240m'],
  ['dentits appointment on firday at 3pm', 'event "Dentits appointment", on 11-20, at 15:00, 60m'],
  ['gym evry monday', 'recurring_frequency "Gym", weekly Mo, 1/week, 60m'],
  ['meeting tmrw 10am', 'event "Meeting", on 11-18, at 10:00, 60m'],
  ['read for 30 minuets tonight', 'task "Read", on 11-17, 30m, evening'],
  ['clean kichen saterday afternoon', 'task "Clean kichen", on 11-21, afternoon'],
  ['pay rent on teh 1st', 'task "Pay rent", on 12-01'],
  ['apt with doctor on tusday 11', 'event "Apt with doctor", on 11-17, at 11:00, 60m'],
  ['study chem 2 hous tomoz', 'task "Study chem", on 11-18, 120m'],
  // Not what it looks like
  ['move the sofa', 'task "Move the sofa"'],
  ['move house on Friday', 'task "Move house", on 11-20'],
  ['drop off the parcel', 'task "Drop off the parcel"'],
  ["drop by Ana's place tomorrow at 5", 'task "Drop by Ana\'s place", on 11-18, at 17:00'],
  ['cancel Netflix', 'task "Cancel Netflix"'],
  ['delete old photos', 'task "Delete old photos"'],
  ['remove the stain from the sofa', 'task "Remove the stain from the sofa"'],
  ['rename the holiday photos', 'task "Rename the holiday photos"'],
  ['plan the birthday party', 'task "Plan the birthday party"'],
  ['change the light bulb', 'task "Change the light bulb"'],
  ['buy sun cream', 'task "Buy sun cream"'],
  ['march to the library', 'task "March to the library"'],
  ['read Friday Night Lights', 'task "Read Friday Night Lights"'],
  ['watch The Day After Tomorrow', 'task "Watch The Day After Tomorrow"'],
  ['write an article about Monday motivation', 'task "Write an article about Monday motivation"'],
  ['review the 2025 budget', 'task "Review the 2025 budget"'],
  ['room 14 cleaning', 'task "Room 14 cleaning"'],
  ["Reply to Dr. Weber's mail", 'task "Reply to Dr. Weber\'s mail", 10m'],
  ['book a flight to Rome', 'task "Book a flight to Rome"'],
  // Questions the engine asks
  ['dentist on Friday', 'event "Dentist", on 11-20, 60m ?missingTime'],
  ['buy cream for sun', 'task "Buy cream", on 11-22 ?dayOrWord'],
  ['3 calls: Anna and Ben', 'task "3 calls: Anna and Ben", steps Anna+Ben ?countMismatch'],
  ['meeting Friday 3 December', 'event "Meeting", on 12-03, 60m ?weekdayClash,missingTime'],
  ['3 interviews at 14:00 on Friday', 'event "Interviews", on 11-20, at 14:00, 60m, x3 ?sameSlot'],
  [
    'dinner at 6pm then gym at 5pm',
    'event "Dinner", on 11-17, at 18:00, 120m ; event "Gym", on 11-17, at 17:00, 60m ?chronology',
  ],
  // Not for the reader alone
  ['Help me plan this whole semester. Ask me what I need to know first.', 'planner (advice)'],
  [
    'I am burnt out. Cut this week back to the minimum that stops things getting worse, and say plainly what I am letting go.',
    'planner (advice)',
  ],
  ['Plan the coming week around what I already have on.', 'planner (advice)'],
  [
    'The plan no longer matches what is actually happening. Rebuild it around what is actually left, and tell me what to drop.',
    'replan',
  ],
  ['what should I do now?', 'tell {about now, keys }'],
  ["my brain just won't cooperate today", 'tell {about talk, keys }'],
  ['so stressed idk where to start', 'tell {about talk, keys }'],
  ['which essay is due first?', 'tell {about due, keys }'],
  [
    'had a bad night so wash gym kit, charge laptop, pack lunch',
    'task "Wash gym kit" ; task "Charge laptop" ; task "Pack lunch"',
  ],
  ['tomorrow is going to be crazy, dentist at 9', 'event "Dentist", on 11-18, at 09:00, 60m'],
  ["It's my turn to cook tonight", 'task "Cook", on 11-17, evening'],
  ["I'm visiting Oma tonight", 'task "Visiting Oma", on 11-17, evening'],
  ["I'm running on fumes", 'tell {about talk, keys }'],
  ['Help me plan my revision. I have maths and physics. Maths is the hardest.', 'planner (advice)'],
  [
    'I have 2 hours and need to write the intro and call mum',
    'task "Write the intro", 120m ; task "Call mum", 15m',
  ],
  ['What to pack for Oslo', 'task "What to pack for Oslo"'],
  ["I'm exhausted but I need to call the landlord", 'task "Call the landlord", 15m'],
  ['when is my dentist appointment?', 'tell {about unknown, keys }'],
  [
    'Ich muss morgen die Steuer machen und zum Zahnarzt',
    'task "Ich muss morgen die Steuer machen und zum", note model:language,long',
  ],
  // Another moment, another order of dates
  ['interview on 3/12 at 11', 'event "Interview", on 2027-03-12, at 11:00, 60m', 'month first'],
  ['dentist 12/15 at 3pm', 'event "Dentist", on 12-15, at 15:00, 60m', 'month first'],
  ['gym at 8am', 'event "Gym", on 11-17, at 08:00, 60m ?pastTime', '15:00'],
  ['dinner at 7pm', 'event "Dinner", on 11-17, at 19:00, 120m', '19:10'],
  ['dentist Friday at 3', 'event "Dentist", on 11-20, at 15:00, 60m', 'Friday the 20th'],
  ['finish the draft by the end of the week', 'task "Finish the draft", due 11-20', 'Friday the 20th'],
  ['submit the form next Friday', 'task "Submit the form", on 11-27', 'Sunday the 22nd'],
  ['rent due on the 30th', 'task "Rent", due 2027-01-30', '31 December'],
  ['exam on 29 February', 'event_prep "Exam", due 2028-02-29', '31 December'],

  // In a hurry, three thoughts at once
  [
    'ugh need to call the vet about mochi, also laundry and the essay thing due friday',
    'task "Call the vet about mochi", 15m ; task "Laundry", 30m ; project "Essay thing", due 11-20, 240m',
  ],
  [
    'dentist tmrw 3 dont forget insurance card',
    'event "Dentist", on 11-18, at 15:00, 60m ; task "Insurance card"',
  ],
  [
    'clean room clean kitchen take bins out',
    'task "Clean room" ; task "Clean kitchen" ; task "Take bins out"',
  ],
  [
    'gym mon wed fri 7am',
    'event "Gym", on 11-18, at 07:00, 60m ; event "Gym", on 11-20, at 07:00, 60m ; event "Gym", on 11-23, at 07:00, 60m',
  ],
  [
    'take meds 8am and 8pm every day',
    'habit "Take meds", daily, 1/day, at 08:00 ; habit "Take meds", daily, 1/day, at 20:00',
  ],
  [
    'study for bio midterm next tues 2hrs a day',
    'recurring_time "Study for bio midterm", daily, 1/day of 120 min, end 11-24',
  ],
  [
    'groceries: eggs, oat milk, bananas, something for dinner',
    'task "Groceries", list eggs+oat milk+bananas+something for dinner',
  ],
  [
    '3 things today: laundry, email Sam, pay the gas bill',
    'task "Laundry", on 11-17, 30m ; task "Email Sam", on 11-17, 10m ; task "Pay the gas bill", on 11-17',
  ],
  [
    'ok so today i need to: shower, email prof, finish the stats thing. also mum is calling at 8',
    'task "Shower", on 11-17 ; task "Email prof", on 11-17, 10m ; task "Finish the stats thing", on 11-17 ; event "Mum is calling", on 11-17, at 08:00, 60m',
  ],
  [
    'brain dump: dentist, new bike lock, reply to Anna, tax thing, birthday present for Leo (sat)',
    'task "Dentist", 60m ; task "New bike lock" ; task "Reply to Anna", 10m ; task "Tax thing" ; task "Birthday present for Leo", on 11-21',
  ],
  [
    "I keep putting off the tax return. It's due January 31 and it'll take maybe 3 hours.",
    'project "Tax return", due 2027-01-31, 180m',
  ],
  [
    'essay on climate policy, 3000 words, due dec 11, havent started, probably 12 hours',
    'total_quantity "Essay on climate policy, 3000 words", total 720 min, end 12-11',
  ],
  [
    'tomorrow: 9 standup, 10-12 deep work, lunch w/ Kai 12:30, 2pm dentist',
    'event "Standup", on 11-18, at 09:00, 30m ; event "Deep work", on 11-18, at 10:00-12:00, 120m ; event "Lunch w/ Kai", on 11-18, at 12:30, 60m ; event "Dentist", on 11-18, at 14:00, 60m',
  ],
  [
    'Friday:\n- dentist 9am\n- pick up suit\n- dinner with Sam 7pm',
    'event "Dentist", on 11-20, at 09:00, 60m ; task "Pick up suit", on 11-20 ; event "Dinner with Sam", on 11-20, at 19:00, 120m',
  ],
  ['Packing\n- socks\n- charger', 'task "Packing: socks, charger", steps socks+charger'],
  [
    'daily: meds, teeth, 10 min tidy',
    'habit "Meds", daily, 1/day, 10m ; recurring_frequency "Teeth", daily, 1/day ; recurring_time "Tidy", daily, 1/day of 10 min',
  ],
  [
    'work 8 to 4, gym after, dinner 7',
    'event "Work", on 11-17, at 08:00-16:00, 480m ; task "Gym", on 11-17, 60m, between 16:00-, rel after 0d ; event "Dinner", on 11-17, at 19:00, 120m',
  ],
  [
    'i have an interview at google on friday at 2pm and i havent prepared anything',
    'event "Interview at google", on 11-20, at 14:00, 60m',
  ],
  [
    "there's this thing where i need to fill out the DLA form and its so long",
    'task "Fill out the DLA form"',
  ],
  ['finish cv and send to Jo by thursday noon', 'task "Finish cv and send to Jo", cutoff 11-19T12:00'],
  ['gig sat doors 7', 'event "Gig", on 11-21, at 19:00, 120m'],
  ['ana canteen 12:30', 'event "Ana canteen", on 11-17, at 12:30, 60m'],
  ['meet ana 1230 canteen', 'event "Meet ana canteen", on 11-17, at 12:30, 60m'],
  ['nora 10 tomorrow', 'event "Nora", on 11-18, at 10:00, 60m'],
  ['plumber coming thursday between 8 and 12', 'event "Plumber", on 11-19, at 08:00-12:00, 240m'],
  ['book table for two at 7 on friday', 'task "Book table for two at 7 on friday", cutoff 11-20T19:00'],
  ['book flights to lisbon for 12-16 feb', 'task "Book flights to lisbon for 12-16 feb", due 2027-02-12'],
  ['get batteries for the remote', 'task "Get batteries for the remote", list batteries for the remote'],
  ['buy wine for the party on Saturday', 'task "Buy wine for the party", due 11-21, list wine'],
  ['read ch 4-6 for monday', 'task "Read ch 4-6", due 11-23'],
  ['pitch deck v2 for investors by thurs eod', 'task "Pitch deck v2 for investors", due 11-19, 90m'],
  ["therapy homework before thursday's session", 'task "Therapy homework", due 11-18'],
  [
    'ask Priya if she can cover my shift on saturday',
    'task "Ask Priya if she can cover my shift", note model:long',
  ],
  ['tell Tom dinner is at 8', 'task "Tell Tom dinner is at 8", 10m'],
  ['email HR about my leave in december', 'task "Email HR about my leave in december", 10m'],
  ["send Monday's slides to Ana", 'task "Send Monday\'s slides to Ana"'],
  ["remind me about tomorrow's lecture at 2", 'event "Lecture", on 11-18, at 14:00, 90m'],
  ['find my passport before friday because we fly on saturday', 'task "Find my passport", due 11-19, note'],
  [
    'write a complaint about the tablet i bought today',
    'task "Write a complaint about the tablet i bought", note model:long',
  ],
  ['find out when the deadline for the grant is', 'task "Find out when the deadline for the grant"'],
  ['once jo sends the file do the deck', 'task "Do the deck", 90m, after "jo sends the file"'],
  ['if it rains bring washing in', 'task "Bring washing in", if "it rains"'],
  ['renew my driving licence, it expires 14 January', 'task "Renew my driving licence", due 2027-01-14'],
  [
    'pay credit card on the 15th of each month',
    'recurring_frequency "Pay credit card", monthly on 15, 1/month',
  ],
  [
    'inventory count every last friday of the month',
    'recurring_frequency "Inventory count", monthly Fr nth -1, 1/month',
  ],
  [
    'yoga w adriene every morning except sunday',
    'recurring_frequency "Yoga w adriene", weekly Mo Tu We Th Fr Sa, 6/week, 60m, morning',
  ],
  [
    'antibiotics 3 times a day for 7 days',
    'recurring_frequency "Antibiotics", daily, 3/day, run 7, end 11-23, 10m',
  ],
  ['antibiotics every 8 hours', 'recurring_frequency "Antibiotics", daily, 3/day, 10m'],
  ['no sugar for 30 days', 'recurring_frequency "No sugar", daily, 1/day, run 30, end 12-16'],
  ['max 1h tiktok per day', 'limit "Tiktok", max 60 minutes/day'],
  ['cancel gym membership before it renews on the 1st', 'task "Cancel gym membership", due 11-30'],
  ['cancel the free trial by friday', 'task "Cancel the free trial", due 11-20'],
  ['drop the kids at school', 'task "Drop the kids at school"'],
  ['only work until 4 today, kids are sick', 'dayEnd {day 11-17, end 16:00}'],
  ['no caffeine after 2pm', 'task "No caffeine after 2pm"'],
  ['out of office 21 dec to 4 jan', 'task "Out of office", from 12-21, due 2027-01-04'],
  ['watch The Office on Saturday', 'task "Watch The Office", on 11-21'],
  ['Watch Dune Part Two on Saturday', 'task "Watch Dune Part Two", on 11-21'],
  ['wedding gift for Tom & Jo on Friday', 'task "Wedding gift for Tom & Jo", on 11-20'],
  ['call mum re: christmas', 'task "Call mum re: christmas", 15m'],
  [
    'hr meeting 2pm tuesday re reasonable adjustments',
    'event "Hr meeting re reasonable adjustments", on 11-17, at 14:00, 60m',
  ],
  ['january exams start 11th', 'event_prep "January exams", due 2027-01-11'],
  ['3 weeks until exam', 'task "3 weeks until exam"'],
  ['may need new shoes', 'task "May need new shoes"'],
  ['first aid course 12 december 9-5', 'event "First aid course", on 12-12, at 09:00-17:00, 480m'],
  ['room 12 at 3', 'event "Room 12", on 11-17, at 15:00, 60m'],
  ['pay Ben €40 tomorrow', 'task "Pay Ben €40", on 11-18'],
  ['24/7 pharmacy number', 'task "24/7 pharmacy number"'],
  ['schedule a call with Priya thursday 3pm', 'event "Call with Priya", on 11-19, at 15:00, 15m'],
  [
    'hey can u add dentist to my calendar for the 3rd of dec at half 2 pls',
    'event "Dentist", on 12-03, at 14:30, 60m',
  ],
  [
    'so overwhelmed. need to call the bank and do laundry',
    'task "Call the bank", 15m ; task "Do laundry", 30m',
  ],
  ['too much today, move some stuff to tomorrow', 'lighten {keys , day 11-17, date 11-18}'],
  ['got 2 hours free this afternoon', 'tell {about now, keys , minutes 120}'],
  ['hand car in at 8:30 tuesday', 'task "Hand car in", on 11-17, at 08:30'],
  ['im at mums this weekend', 'task "At mums", from 11-21, due 11-22'],
  ['dinner with Flo the weekend after next', 'task "Dinner with Flo", from 12-05, due 12-06, 120m'],
  ['tidy the shed between Christmas and New Year', 'task "Tidy the shed", from 12-25, due 2027-01-01'],
  ['conference from Monday to Wednesday at 9', 'event "Conference", on 11-23, due 11-25, at 09:00, 60m'],
  ['check the oven in 10', 'task "Check the oven", on 11-17, at 07:40'],
  ['drinks on Friday, 8ish', 'event "Drinks", on 11-20, at 20:00, 60m'],
  [
    'assignment 3 due in two weeks, 10 hours of work',
    'total_quantity "Assignment 3", total 600 min, end 12-01',
  ],
  ['tidy my desk at the end of every day', 'habit "Tidy my desk", daily, 1/day, evening'],
  ['400m swim twice a week', 'recurring_frequency "400m swim", weekly, 2/week'],
  [
    'hoover and do the bathroom on saturday morning',
    'task "Hoover", on 11-21, morning ; task "Do the bathroom", on 11-21, morning',
  ],
  ['put dinner on', 'task "Put dinner on"'],
  [
    'study for the maths test 3h on saturday and 2h on sunday',
    'task "Study for the maths test", on 11-21, 180m ; task "Study for the maths test", on 11-22, 120m',
  ],
  ['in 20 min call mum back', 'task "Call mum back", on 11-17, at 07:50, 15m'],
  [
    'exam on 14 dec, revise every day until then',
    'event "Exam", on 12-14 ; recurring_frequency "Revise", daily, 1/day, end 12-14',
  ],
  [
    'group presentation on the 30th, slides due the day before',
    'event "Group presentation", on 11-30, 60m ; task "Slides", on 11-29, 90m, rel before 1d',
  ],
  [
    'pay rent (1st), phone (5th), gym (12th)',
    'task "Pay rent", on 12-01 ; task "Phone", on 12-05, 15m ; event "Gym", on 12-12, 60m',
  ],
  [
    "mum's coming over at 6 so clean bathroom and buy wine",
    'event "Mum\'s coming over", on 11-17, at 18:00, 60m ; task "Clean bathroom" ; task "Buy wine", list wine',
  ],
  [
    "if the parcel hasn't come by friday call dhl",
    'task "Call dhl", 15m, if "the parcel hasn\'t come by friday"',
  ],
  [
    'haircut saturday 11 then lunch with mum at 1 then shopping',
    'event "Haircut", on 11-21, at 11:00, 30m ; event "Lunch with mum", on 11-21, at 13:00, 60m ; task "Shopping", on 11-21',
  ],
  ['exam 3 on monday', 'event_prep "Exam 3", due 11-23'],
  [
    'maths exam on 21 july at 9:00, exam psychology next wednesday at 14:00',
    'event_prep "Maths exam", due 2027-07-21, at 09:00 ; event_prep "Psychology exam", due 11-25, at 14:00',
  ],
  ['5 a side football thursday 8', 'event "5 a side football", on 11-19, at 20:00, 60m'],
  ['bus 42 tomorrow', 'event "Bus 42", on 11-18, 60m'],
  ['take may to nursery', 'task "Take may to nursery"'],
  ['call back 07700 900123 after 2', 'task "Call back 07700 900123", 15m, between 14:00-'],
  [
    'read 24 books in 2027',
    'total_quantity "Read 24 books", total 24 books, from 2027-01-01, end 2027-12-31',
  ],
  ['tired but need to do dishes and pack bag for tomorrow', 'task "Do dishes" ; task "Pack bag", due 11-18'],
  ['dentist Fridy at 3', 'event "Dentist", on 11-20, at 15:00, 60m'],
  ['pay rent beforre the 1st', 'task "Pay rent", due 11-30'],

  // Fragments, second thoughts, lists from elsewhere
  ['essay due friday like 8 hrs prob and i havent even started', 'project "Essay", due 11-20, 480m'],
  ['i wanna drink less coffee max 2 a day', 'limit "Drink less coffee", max 2 coffee/day'],
  // A date that went by lately is the next of its kind, as any other.
  ['meeting w/ prof hassan 14 nov 10am', 'event "Meeting w/ prof hassan", on 2027-11-14, at 10:00, 60m'],
  [
    '12 lecture videos of 45 minutes each before the exam on 10 november',
    'total_quantity "12 lecture videos", total 12 lecture videos, end 2027-11-09, 45m',
  ],
  ['lab report draft!! tues wk', 'project "Lab report draft", due 12-01, 180m'],
  ['study for stats exam on dec 4, ch 1-9, abt 2h each', 'event_prep "Stats exam, ch 1-9", due 12-04, 1080m'],
  [
    'book flights for the 21st, cheapest before sunday',
    'task "Book flights for the 21st, cheapest", due 11-21',
  ],
  ['tomorrow is my day off dont plan anything', 'event "Day off", on 11-18, at 00:00-24:00, kept free'],
  [
    'sleep after nightshift dont book anything before 2pm wed',
    'event "Sleep after nightshift", on 11-18, at 00:00-14:00, kept free',
  ],
  ['return the library books theyre due wednesday', 'task "Return the library books", due 11-18'],
  [
    'call mum and dentist tmrw arvo oh and milk',
    'task "Call mum and dentist", on 11-18, 15m, afternoon, steps mum+dentist ; task "Milk", list milk',
  ],
  [
    'prep slides (10) for thurs 2pm presentation',
    'task "Prep slides (10) for presentation", cutoff 11-19T14:00, 90m',
  ],
  [
    'send acme the draft thurs am, they want it before lunch',
    'task "Send acme the draft", on 11-19, morning',
  ],
  [
    'call the doctor about my meds running out on friday',
    'task "Call the doctor about my meds running out", 15m, note model:long',
  ],
  [
    'uh tomorrow i need to um go to the bank and also buy a birthday card for my sister',
    'task "Go to the bank", on 11-18 ; task "Buy a birthday card for my sister", on 11-18',
  ],
  ['PAY COUNCIL TAX BY 28TH', 'task "PAY COUNCIL TAX", due 11-28'],
  ['DENTIST 2PM TUES', 'event "DENTIST", on 11-17, at 14:00, 60m'],
  ['buy 🥛 🍞 and 🥚', 'task "Buy 🥛 🍞 and 🥚"'],
  [
    '1. email prof 2. print notes 3. pack bag',
    'task "Email prof", 10m ; task "Print notes" ; task "Pack bag"',
  ],
  ['urgent!!! reply to landlord', 'task "Reply to landlord", 10m, prio 3'],
  ['night shift tonight 10 til 6', 'event "Night shift", on 11-17, at 22:00-06:00, 480m'],
  [
    'flight 6:45 am friday leave house at 4',
    'event "Flight", on 11-20, at 06:45, 60m ; task "Leave house", on 11-20, at 04:00',
  ],
  [
    'take antibiotics w food 3x day for a week',
    'recurring_frequency "Take antibiotics w food", daily, 3/day, run 7, end 11-23',
  ],
  [
    'HIST204 essay (2500 words) Fri 4 Dec 5pm',
    'project "HIST204 essay (2500 words)", cutoff 12-04T17:00, 240m',
  ],
  [
    'bio flashcards 15 mins daily till exam 10 dec',
    'recurring_time "Bio flashcards", daily, 1/day of 15 min, end 12-10',
  ],
  [
    'pack 3 boxes a day until we move on the 30th',
    'recurring_frequency "Pack 3 boxes", daily, 3/day, end 11-30',
  ],
  ['viewing thurs 5 or 5.30 tbc', 'event "Viewing 5 or 5.30", on 11-19, 60m ?missingTime'],
  ['dentist friday no wait thursday at 3', 'event "Dentist", on 11-19, at 15:00, 60m'],
  ['gym at 6 actually 7', 'event "Gym", on 11-17, at 19:00, 60m'],
  ['call jo not today but tomorrow', 'task "Call jo", on 11-18, 15m'],
  [
    'i have a bio test next tuesday and a history essay due the same day',
    'event_prep "Bio test", due 11-24 ; project "History essay", due 11-24, 240m',
  ],
  [
    'three exams next week maths monday physics wednesday and chem friday',
    'event_prep "Maths exam", due 11-23 ; event_prep "Physics exam", due 11-25 ; event_prep "Chem exam", due 11-27',
  ],
  [
    'next week is crazy i have exams monday and wednesday and a presentation friday',
    'event_prep "Exams", due 11-23 ; event_prep "Exams", due 11-25 ; event "Presentation", on 11-27, 60m',
  ],
  [
    'mon gym tue rest wed gym thu run',
    'event "Gym", on 11-23, 60m ; task "Rest", on 11-24 ; event "Gym", on 11-18, 60m ; task "Run", on 11-19, 30m',
  ],
  [
    'back to back thurs: 10 standup 11 client 1 lunch 2-4 workshop',
    'event "Standup", on 11-19, at 10:00, 30m ; event "Client", on 11-19, at 11:00, 60m ; event "Lunch", on 11-19, at 13:00, 60m ; event "Workshop", on 11-19, at 14:00-16:00, 120m',
  ],
  [
    'ok tomorrow. gym 7. work 9 to 5. dinner with mum 7.',
    'event "Gym", on 11-18, at 07:00, 60m ; event "Work", on 11-18, at 09:00-17:00, 480m ; event "Dinner with mum", on 11-18, at 19:00, 120m',
  ],
  [
    'this week - finish report, book mot, dentist tues 3',
    'project "Finish report", due 11-22, 180m ; task "Book mot", due 11-22 ; event "Dentist", on 11-17, at 15:00, 60m',
  ],
  [
    'day off wednesday: laundry, doctor 10:15, sleep',
    'task "Laundry", on 11-18, 30m ; event "Doctor", on 11-18, at 10:15, 60m ; task "Sleep", on 11-18',
  ],
  [
    'paper: outline 11/24, draft 12/4, final 12/11',
    'task "Paper: outline", on 11-24 ; task "Draft", on 12-04 ; task "Final", on 12-11',
  ],
  [
    'video call w psychiatrist 11:40 on the 27th link in email',
    'event "Video call w psychiatrist link in email", on 11-27, at 11:40, 15m',
  ],
  ['bio lecture MWF 10am', 'event "Bio lecture", weekly Mo We Fr, at 10:00, 90m'],
  ['finals week dec 14-18', 'task "Finals week", from 12-14, due 12-18'],
  ['quiz friday on ch 4-6', 'event_prep "Quiz on ch 4-6", due 11-20'],
  ['gym before shift tmrw', 'event "Gym before shift", on 11-18, 60m'],
  ['check in online 24h before flight sat 6am', 'task "Check in online 24h before flight sat 6am"'],
  ['TODO\nwash car\ncall dad', 'task "Wash car" ; task "Call dad", 15m'],
  ['Shopping list\nmilk\neggs', 'addItems {items milk+eggs}'],
  [
    'Due dates:\nEssay - 4 Dec\nLab report - 27 Nov',
    'project "Essay", due 12-04, 240m ; project "Lab report", due 11-27, 180m',
  ],
  ['aldi: milk eggs bread bananas', 'task "Aldi", list milk+eggs+bread+bananas'],
  ['finish essay by weds even tho its due fri', 'project "Finish essay", due 11-18, 240m, note'],
  ['rent + deposit by 1 dec', 'task "Rent + deposit", due 12-01'],
  ['tv max 1 hr on weeknights', 'limit "Tv", max 60 minutes/day'],
  ['i cant do anything today everything is falling apart and the rent is due', 'tell {about talk, keys }'],
  ['i dont want to do this essay', 'tell {about talk, keys }'],
  ['running late push everything back 30 mins', 'dayStart {day 11-17, start 08:00}'],
  ['can someone remind me tmrw that mias got nursery photos', 'task "Mias got nursery photos", on 11-18'],

  // Typed in a hurry, said in passing, and thought better of
  [
    'emial anna, esay due friday 3h, dentst tue 3pm',
    'task "Emial anna", 10m ; project "Esay", due 11-20, 180m ; event "Dentst", on 11-24, at 15:00, 60m',
  ],
  [
    'i have to hand in the lab report on thursday and theres a group meeting at 2 tomorrow and i havent even started the slides',
    'task "Hand in the lab report", on 11-19 ; event "Group meeting", on 11-18, at 14:00, 60m ; task "Slides", 90m',
  ],
  ['call the bank no wait email the bank tomorrow morning', 'task "Email the bank", on 11-18, 10m, morning'],
  [
    'meeting with sarah at 10 actually make that 11 tomorrow',
    'event "Meeting with sarah", on 11-18, at 11:00, 60m',
  ],
  [
    "um so tomorrow i've got the thing with the accountant at half nine and then i should probably go to the post office",
    'event "Thing with the accountant", on 11-18, at 09:30, 60m ; task "Go to the post office", on 11-18',
  ],
  [
    'study maths 2h today and 1h tomorrow',
    'task "Study maths", on 11-17, 120m ; task "Study maths", on 11-18, 60m',
  ],
  [
    'job interview monday 2pm, prep for it the day before 1 hour',
    'event "Job interview", on 11-23, at 14:00, 60m ; task "Prep", on 11-22, 60m, rel before 1d',
  ],
  ['call mum today at 5, no 6', 'task "Call mum", on 11-17, at 18:00, 15m'],
  [
    'mon: essay. tue: lab. wed: nothing!! thu: revise',
    'project "Essay", due 11-23, 240m ; event "Lab", on 11-24, 60m ; task "Revise", on 11-19',
  ],
  [
    'Hi Tolvek, could you please add a reminder for me to renew my driving licence sometime next month? Thanks!',
    'task "Renew my driving licence", from 12-01, due 12-31',
  ],
  [
    'wake up at 6 tomorrow flight at 9 need to be at airport by 7',
    'task "Wake up", on 11-18, at 06:00 ; event "Flight", on 11-18, at 09:00, 60m ; task "Be at airport", cutoff 11-18T07:00',
  ],
  [
    'driving lesson fri 5-6pm and sat 10-11am',
    'event "Driving lesson", on 11-20, at 17:00-18:00, 60m ; event "Driving lesson", on 11-21, at 10:00-11:00, 60m',
  ],
  ['order contact lenses, they run out in 2 weeks', 'task "Order contact lenses", due 12-01'],
  ['jsut remeber to tkae out teh trash tonihgt', 'task "Tkae out teh trash", on 11-17, evening'],
  [
    'water plants, feed cat, trash, dishes',
    'task "Water plants" ; task "Feed cat" ; task "Trash" ; task "Dishes"',
  ],
  [
    'english essay outline today draft tomorrow final thursday',
    'task "English essay outline", on 11-17 ; task "Draft", on 11-18 ; task "Final", on 11-19',
  ],
  ['buy birthday present for dad his birthday is the 3rd', 'task "Buy birthday present for dad", due 12-03'],
  [
    'maths exam 12 jan physics exam 15 jan',
    'event_prep "Maths exam", due 2027-01-12 ; event_prep "Physics exam", due 2027-01-15',
  ],
  [
    'finish slides (30 min), practice talk (20 min), send to prof',
    'task "Finish slides", 30m ; task "Practice talk", 20m ; task "Send to prof"',
  ],
  ["reply to mum's text, shes worried", 'task "Reply to mum\'s text", 10m'],
  ['coffee with jo thurs or fri', 'task "Coffee with jo thurs or fri", 30m'],
  [
    'i should really start on my dissertation, its due 30th april and i need about 120 hours',
    'total_quantity "Start on my dissertation", total 7200 min, end 2027-04-30',
  ],
  [
    'sat: market, clean, movie 8pm w liv',
    'task "Market", on 11-21 ; task "Clean", on 11-21 ; event "Movie w liv", on 11-21, at 20:00, 120m',
  ],
  [
    'tues 2-10 weds 2-10 thurs off',
    'event "Shift", on 11-24, at 14:00-22:00, 480m ; event "Shift", on 11-18, at 14:00-22:00, 480m ; event "Kept free", on 11-19, at 00:00-24:00, kept free',
  ],
  ['chem lab w 1-4', 'event "Chem lab", on 11-18, at 13:00-16:00, 180m'],
  [
    '3 things before i forget call mum, pay rent, buy stamps',
    'task "Call mum", 15m ; task "Pay rent" ; task "Buy stamps"',
  ],

  // Run-on, corrected, told by the hour
  [
    'do 2 hours of maths today and 1 hour tomorrow',
    'task "Do maths", on 11-17, 120m ; task "Do maths", on 11-18, 60m',
  ],
  [
    '3 things before i forget call the vet, pay council tax, email jen about the rota, buy bin bags, book mot, water plants',
    'task "Call the vet", 15m ; task "Pay council tax" ; task "Email jen about the rota", 10m ; task "Buy bin bags", list bin bags ; task "Book mot" ; task "Water plants"',
  ],
  ['gym at 7. no, 8', 'event "Gym", on 11-17, at 08:00, 60m'],
  [
    'laundry dishes hoover bins tonight',
    'task "Laundry", on 11-17, 30m, evening ; task "Dishes", on 11-17, evening ; task "Hoover", on 11-17, evening ; task "Bins", on 11-17, 10m, evening',
  ],
  ['wash car vacuum car fill up car', 'task "Wash car" ; task "Vacuum car" ; task "Fill up car"'],
  ['2h maths 1h physics', 'task "Maths", 120m ; task "Physics", 60m'],
  [
    'tomorrow is going to be busy: dentist 9, standup 10, lunch with ben 12:30, pick up kids 3',
    'event "Dentist", on 11-18, at 09:00, 60m ; event "Standup", on 11-18, at 10:00, 30m ; event "Lunch with ben", on 11-18, at 12:30, 60m ; task "Pick up kids", on 11-18, at 15:00',
  ],
  [
    'today: 1) laundry 2) call bank 3) gym at 6',
    'task "Laundry", on 11-17, 30m ; task "Call bank", on 11-17, 15m ; event "Gym", on 11-17, at 18:00, 60m',
  ],
  [
    'ok brain go: hoover, descale kettle, reply to sams text, find passport',
    'task "Hoover" ; task "Descale kettle" ; task "Reply to sams text", 10m ; task "Find passport"',
  ],
  [
    "um so tomorrow i've got the thing with the accountant at half nine and then i should probably go to the post office and after that pick up the kids from school at 3",
    'event "Thing with the accountant", on 11-18, at 09:30, 60m ; task "Go to the post office", on 11-18 ; task "Pick up the kids from school", on 11-18, at 15:00, rel after 0d, after i2',
  ],
  [
    'study for chem final, its on dec 12, 2 hrs every day',
    'recurring_time "Study for chem final", daily, 1/day of 120 min, end 12-12',
  ],
  ['essay due 15 jan 6h', 'project "Essay", due 2027-01-15, 360m'],
  ['call back the number that rang at 2', 'task "Call back the number that rang at 2", 15m'],
  ['therapy on wednesday at 5 (20 min bus)', 'event "Therapy", on 11-18, at 17:00, 60m, trip 20'],
  [
    'take antibiotics at 8 and 20 for 6 days',
    'habit "Take antibiotics", daily, 1/day, run 6, at 08:00, end 11-22 ; habit "Take antibiotics", daily, 1/day, run 6, at 20:00, end 11-22',
  ],
  [
    'every day at 8 and 20',
    'event "Every day at 8 and 20", daily, at 08:00, 60m ; event "Every day at 8 and 20", daily, at 20:00, 60m',
  ],
  [
    'antibiotics 8am 2pm 10pm',
    'task "Antibiotics", on 11-17, at 08:00, 10m ; task "Antibiotics", on 11-17, at 14:00, 10m ; task "Antibiotics", on 11-17, at 22:00, 10m',
  ],
  [
    'tomorrow 9-5 work, 6 gym, 8 dinner w jo',
    'event "Work", on 11-18, at 09:00-17:00, 480m ; event "Gym", on 11-18, at 18:00, 60m ; event "Dinner w jo", on 11-18, at 20:00, 120m',
  ],
  ['book club last tuesday of the month 7:30', 'event "Book club", monthly Tu nth -1, at 19:30, 60m'],
  [
    'Zahnarzt morgen um 15 Uhr und Milch kaufen',
    'task "Zahnarzt morgen um 15 Uhr und Milch kaufen" model:language',
  ],
  ['stats hw due tonight at 11:59', 'task "Stats hw", cutoff 11-17T23:59'],
  [
    'bills: gas, electric, phone, all due on the 5th',
    'task "Bills: gas, electric, phone", due 12-05, 15m, steps gas+electric+phone',
  ],
  [
    'pick up pills from boots then drop parcel off before 5',
    'task "Pick up pills from boots" ; task "Drop parcel off", cutoff 11-17T17:00',
  ],
  [
    'my sisters wedding is on the 12th of december need a dress by then',
    'event "Sisters wedding", on 12-12, 120m ; task "Dress", due 12-12',
  ],
  [
    'leave for the station at ten past six tomorrow morning',
    'task "Leave for the station", on 11-18, at 06:10',
  ],
  ['i keep meaning to book the mot its due by the 30th', 'task "Book the mot", due 11-30'],
  ['no meetings before 10 tomorrow', 'event "Kept free", on 11-18, at 00:00-10:00, kept free'],
  [
    'gym every day this week except friday',
    'recurring_frequency "Gym", weekly Mo Tu We Th Sa Su, 6/week, from 11-17, end 11-22, 60m',
  ],
  ['read for half an hour before bed', 'task "Read", 30m, evening'],
  ['i need new running shoes before the race on 6 december', 'task "New running shoes", due 12-05'],
  ['ask the gp for a repeat prescription, its urgent', 'task "Ask the gp for a repeat prescription", prio 3'],
  ['hand in the form at reception by 4 tomorrow', 'task "Hand in the form at reception", cutoff 11-18T16:00'],
  ['hoover upstairs (20 min) and mop the kitchen', 'task "Hoover upstairs", 20m ; task "Mop the kitchen"'],
  [
    'dads 60th on the 14th, order cake a week before',
    'task "Dads 60th", on 12-14 ; task "Order cake", on 12-07, rel before 7d',
  ],
  ['tidy for 10 mins then reward myself with tea', 'task "Tidy", 10m ; task "Reward myself with tea"'],
  [
    'ben 3pm dentist, lily 4pm piano',
    'event "Ben dentist", on 11-17, at 15:00, 60m ; event "Lily piano", on 11-17, at 16:00, 60m',
  ],
  ['take the 8:15 bus not the 8:45 one tomorrow', 'task "Take the 8:15 bus", on 11-18, at 08:15'],
  [
    'put the bins out every wed night and recycling every other wed',
    'recurring_frequency "Put the bins out", weekly We, 1/week, evening ; recurring_frequency "Recycling", weekly/2 We, 2/month',
  ],
  [
    'dentist on the 5th of jan at 9 in the morning its on main street 4',
    'event "Dentist", on 2027-01-05, at 09:00, 60m, note',
  ],
  [
    'ok im gonna shower then eat then maybe start that report thing due thurs',
    'task "Shower" ; task "Eat" ; task "Start that report thing", due 11-19',
  ],
  ['return amazon parcel its been sitting there for ages', 'task "Return amazon parcel"'],
  ['email re: invoice 4432 to accounts by eod', 'task "Email re: invoice 4432 to accounts", due 11-17, 10m'],
  ['vet at 4, but leave by 3:30', 'event "Vet", on 11-17, at 16:00, 60m ; task "Leave", cutoff 11-17T15:30'],
  [
    'uni open day 28 nov 10-3 need to register by the 20th',
    'event "Uni open day", on 11-28, at 10:00-15:00, 300m ; task "Register", due 11-20',
  ],
  ['finish ch 3, start ch 4', 'task "Finish ch 3" ; task "Start ch 4"'],
  ['get up at 7 not 8 tomorrow', 'task "Get up", on 11-18, at 07:00'],
  [
    'learn 10 new words a day until the test on the 11th',
    'recurring_frequency "Learn 10 new words", daily, 10/day, end 12-11',
  ],
  [
    'meet the kids teacher at 4 wednesday about the reading thing',
    'event "Meet the kids teacher about the reading thing", on 11-18, at 16:00, 60m',
  ],
  [
    'essay plan tonight, 500 words tomorrow, rest at the weekend',
    'task "Essay plan", on 11-17, evening ; task "500 words", on 11-18 ; task "Rest", from 11-21, due 11-22',
  ],
  [
    'job centre appointment 10.45 thursday bring id',
    'event "Job centre appointment", on 11-19, at 10:45, 60m ; task "Bring id", on 11-19',
  ],
  [
    'renew prescription every 4 weeks starting friday',
    'recurring_frequency "Renew prescription", weekly/4 Fr, 1/month',
  ],
  [
    'i have class tues thurs 9-11 and work sat sun 12-6',
    'event "Class", on 11-19, at 09:00-11:00, 120m ; event "Class", on 11-24, at 09:00-11:00, 120m ; event "Work", on 11-21, at 12:00-18:00, 360m ; event "Work", on 11-22, at 12:00-18:00, 360m',
  ],
  [
    'study group wednesdays at 6 in the library',
    'event "Study group in the library", weekly We, at 18:00, 60m',
  ],
  ['dont let me forget the cake at 4', 'task "Cake", on 11-17, at 16:00'],
  ['must not forget to ring the plumber', 'task "Ring the plumber", 15m'],
  [
    'go over flashcards for 15 min each morning this week',
    'recurring_time "Go over flashcards", daily, 1/day of 15 min, from 11-17, end 11-22, morning',
  ],
  ['buy stamps, post mums card, and get cash', 'task "Buy stamps" ; task "Post mums card" ; task "Get cash"'],
  [
    'sort emails 30 mins at 9 then deep work till 12',
    'task "Sort emails", on 11-17, at 09:00, 30m ; task "Deep work till 12"',
  ],
  ['laundry thursday, change bed friday', 'task "Laundry", on 11-19, 30m ; task "Change bed", on 11-20'],
  ['book the cattery for 21 to 28 december', 'task "Book the cattery for 21 to 28 december", due 12-21'],
  [
    'write cv (2h), apply to tesco, apply to boots',
    'task "Write cv", 120m ; task "Apply to tesco" ; task "Apply to boots"',
  ],
  [
    'physics mock on 8th jan at 9 revise mechanics and waves',
    'event_prep "Physics mock", due 2027-01-08, at 09:00 ; task "Revise mechanics and waves", steps mechanics+waves',
  ],
  ['water plants mon and thurs', 'task "Water plants", on 11-19 ; task "Water plants", on 11-23'],
  ['im free after 3 on friday', 'dayStart {day 11-20, start 15:00}'],
  [
    'send 3 invoices before the end of the month',
    'total_quantity "Send 3 invoices", total 3 invoices, end 11-30',
  ],
  ['ask boss for friday off', 'task "Ask boss for friday off"'],

  // What belongs to whom
  [
    'appointment with the nurse tues 8th dec ten past nine',
    'event "Appointment with the nurse", on 12-08, at 09:10, 60m',
  ],
  ['plan lessons for next week on sunday afternoon', 'task "Plan lessons", on 11-22, afternoon'],
  ['dinner at 7 with lena not 6', 'event "Dinner with lena", on 11-17, at 19:00, 120m'],
  [
    '8am meds 9am school run 10am tesco',
    'task "Meds", on 11-17, at 08:00, 10m ; event "School run", on 11-17, at 09:00, 30m ; event "Tesco", on 11-17, at 10:00, 60m',
  ],
  [
    'i have 3 deadlines: essay fri, lab report mon, slides wed',
    'project "Essay", due 11-20, 240m ; project "Lab report", due 11-23, 180m ; task "Slides", due 11-18, 90m',
  ],
  [
    'test on ch 5 friday, quiz on ch 6 next tuesday',
    'event_prep "Test on ch 5", due 11-20 ; event_prep "Quiz on ch 6", due 11-24',
  ],
  [
    'paint the bedroom saturday, buy paint before then',
    'task "Paint the bedroom", on 11-21 ; task "Buy paint", due 11-21',
  ],
  ['book the car in for its mot it runs out on the 20th', 'task "Book the car in for its mot", due 11-20'],
  ['renew library books online by midnight', 'task "Renew library books online", cutoff 11-17T23:59'],
  ['zoom with uni friends sunday 8pm', 'event "Zoom with uni friends", on 11-22, at 20:00, 60m'],

  // No days, though they look like it, and some that are
  ['sun cream and sat nav for the trip', 'task "Sun cream and sat nav for the trip"'],
  ['send 5 to 10 photos to the printer', 'task "Send 5 to 10 photos to the printer"'],
  ['reply to 3 emails from tuesday', 'task "Reply to 3 emails from tuesday", 10m'],
  ['i have to be up at 5 for the flight on saturday', 'task "Be up for the flight", on 11-21, at 05:00'],
  ['walk 30 mins a day mon to fri', 'recurring_time "Walk", weekdays, 1/day of 30 min'],
  ['text april about the party', 'task "Text april about the party", 10m'],
  ['lunch with june on tuesday', 'event "Lunch with june", on 11-24, 60m'],
  ['bus 7 to town', 'task "Bus 7 to town", 60m'],
  ["finish monday's worksheet", 'task "Finish monday\'s worksheet"'],
  [
    'phone interview 30 nov 1pm prep 2 hours the night before',
    'event "Phone interview", on 11-30, at 13:00, 15m ; task "Prep", on 11-29, 120m, rel before 1d',
  ],
  [
    'put the roast in at 12 take it out at 2',
    'task "Put the roast in", on 11-17, at 12:00 ; task "Take the roast out", on 11-17, at 14:00',
  ],
  ['clean out the car boot before the weekend', 'task "Clean out the car boot", due 11-20'],
  [
    'grans 80th sat 3pm at the village hall',
    'event "Grans 80th at the village hall", on 11-21, at 15:00, 60m',
  ],

  // Lists in brackets, more of the same
  [
    'clean kitchen (dishes, surfaces, floor) tonight',
    'task "Clean kitchen", on 11-17, evening, steps dishes+surfaces+floor',
  ],
  [
    'laundry: whites today, colours tomorrow',
    'task "Laundry: whites", on 11-17, 30m ; task "Colours", on 11-18',
  ],
  [
    'moving house on the 15th, pack 5 boxes a day until then',
    'task "Moving house", on 12-15 ; recurring_frequency "Pack 5 boxes", daily, 5/day, end 12-15',
  ],
  ['next tuesday is parents evening 6pm', 'event "Parents evening", on 11-24, at 18:00, 60m'],
  [
    'call mum tonight dentist friday 3pm essay due monday',
    'task "Call mum", on 11-17, 15m, evening ; event "Dentist", on 11-20, at 15:00, 60m ; project "Essay", due 11-23, 240m',
  ],

  // A day without its apostrophe, weeks ahead, and what a rhythm leaves out
  ['read chapter 4 before tuesdays seminar', 'task "Read chapter 4", due 11-23'],
  ['party 2 weeks on saturday', 'event "Party", on 12-05, 120m'],
  ['away for two weeks on saturday', 'dayOff {keys , day 11-21, last 12-04}'],
  [
    'gym every tuesday except next week',
    'recurring_frequency "Gym", weekly Tu not 11-23 to 11-29, 1/week, 60m',
  ],
  [
    'i keep forgetting to book the car in for its mot it runs out on the 20th',
    'task "Book the car in for its mot", due 11-20',
  ],

  // Why it is so is no part of it
  ['wash uniform tonight its needed tomorrow', 'task "Wash uniform", on 11-17, due 11-18, evening'],
  [
    'two loads of laundry and change the sheets before guests arrive saturday',
    'task "Two loads of laundry" ; task "Change the sheets", due 11-20',
  ],
  [
    'meds 8am 8pm every day',
    'habit "Meds", daily, 1/day, at 08:00, 10m ; habit "Meds", daily, 1/day, at 20:00, 10m',
  ],
  ['finish ch 3 and 4 of bio by weds, 45 min each', 'task "Finish ch 3 and 4 of bio", due 11-18, 45m'],

  // Said in passing
  [
    'flight sat 0640 leave house at 4',
    'event "Flight", on 11-21, at 06:40, 60m ; task "Leave house", on 11-21, at 04:00',
  ],
  ['spend 30 min on spanish each morning', 'recurring_time "Spanish", daily, 1/day of 30 min, morning'],
  ['birthday card for dad, posted by thursday', 'task "Birthday card for dad, posted", due 11-19'],

  // A pace beside the whole
  ['write thesis 300 hours, 2 hours a day', 'recurring_time "Write thesis", daily, 1/day of 120 min'],

  // Taken back, said in passing, left out
  ['call dad tonight no tomorrow', 'task "Call dad", on 11-18, 15m'],
  ['book the train for the 12th i mean the 13th', 'task "Book the train for the 13th", due 12-13'],
  ['study 2 hours actually 1 hour tonight', 'task "Study", on 11-17, 60m, evening'],
  ['email sarah — no, call sarah — about the keys', 'task "Call sarah - about the keys", 15m'],
  ['gym on friday or actually saturday morning', 'event "Gym", on 11-21, 60m, morning'],
  ['call dentist asap tooth hurts', 'task "Call dentist", 15m, prio 3, note'],
  ['get a new umbrella mine broke', 'task "Get a new umbrella", note'],
  ['hang up washing it stinks', 'task "Hang up washing", note'],
  ['clean the car inside, kids made a mess', 'task "Clean the car inside", note'],
  [
    'ok brain is mush but i need to sort car insurance before the 2nd',
    'task "Sort car insurance", due 12-01',
  ],
  ['tomorrow phone dentist vet bank', 'task "Phone dentist vet bank", on 11-18, 15m, steps dentist+vet+bank'],
  [
    'print tickets charge phone pack snacks',
    'task "Print tickets" ; task "Charge phone" ; task "Pack snacks"',
  ],
  [
    'today: laundry. gym. call sam. groceries',
    'task "Laundry", on 11-17, 30m ; event "Gym", on 11-17, 60m ; task "Call sam", on 11-17, 15m ; task "Groceries", on 11-17',
  ],
  [
    'mon: dentist 9, tue: nothing, wed: lunch w jo 12.30',
    'event "Dentist", on 11-23, at 09:00, 60m ; event "Lunch w jo", on 11-18, at 12:30, 60m',
  ],
  ['right. three things. bins, dishes, email', 'task "Bins", 10m ; task "Dishes" ; task "Email", 10m'],
  ['a) call bank b) pay tax c) nap', 'task "Call bank", 15m ; task "Pay tax" ; task "Nap"'],
  [
    'things for the trip - tent, stove, torch',
    'task "Things for the trip: tent, stove, torch", steps tent+stove+torch',
  ],
  [
    'revise calc 45 min, break, revise stats 45 min',
    'task "Revise calc", 45m ; task "Break" ; task "Revise stats", 45m',
  ],
  [
    "jo's party sat 8pm bring cake",
    'event "Jo\'s party", on 11-21, at 20:00, 120m ; task "Bring cake", on 11-21',
  ],
  ['shift tomorrow 6am-2pm then nap', 'event "Shift", on 11-18, at 06:00-14:00, 480m ; task "Nap", on 11-18'],
  [
    'swimming kit monday, packed lunch tuesday, show and tell wednesday',
    'task "Swimming kit", on 11-23 ; event "Packed lunch", on 11-24, 60m ; task "Show and tell", on 11-18',
  ],
  ['scan passport and email to hr today', 'task "Scan passport and email to hr", on 11-17'],
  [
    'water bill is due on the 24th and the phone bill on the 27th',
    'task "Water bill", due 11-24 ; task "Phone bill", on 11-27',
  ],
  [
    'call bank, if they dont answer email them',
    'task "Call bank", 15m ; task "Email bank", 10m, if "they dont answer"',
  ],
  ['invite lou, sam, kit to birthday', 'task "Invite lou, sam, kit to birthday", steps lou+sam+kit'],
  // Days and hours, as people say them
  ['dentist tomorrow at 2:30', 'event "Dentist", on 11-18, at 14:30, 60m'],
  ['3 haircut', 'event "Haircut", on 11-17, at 15:00, 30m'],
  ['cat to the vet tomorrow at ten to 6', 'event "Cat to the vet", on 11-18, at 17:50, 60m'],
  ['boiler man 8-1', 'event "Boiler man", on 11-17, at 08:00-13:00, 300m'],
  ['ring the doctors at 8', 'task "Ring the doctors", on 11-18, at 08:00, 15m', '23:00'],
  [
    '9am call with bank, 11 meeting',
    'event "Call with bank", on 11-18, at 09:00, 15m ; event "Meeting", on 11-18, at 11:00, 60m',
    '23:00',
  ],
  ['2 weeks saturday', 'task "2 weeks saturday", on 12-05'],
  ['dentist 2 weeks on thursday at 10', 'event "Dentist", on 12-03, at 10:00, 60m'],
  ['visit nan the weekend of the 5th', 'task "Visit nan", from 12-05, due 12-06'],
  ['call accountant first week of january', 'task "Call accountant", from 2027-01-01, due 2027-01-07, 15m'],
  ['call tom 3 days from tuesday', 'task "Call tom", on 11-27, 15m'],
  ['remind me the day before to pack for the trip on the 20th', 'task "Pack for the trip", on 11-19'],
  ['the day after payday on the 28th order new shoes', 'task "Order new shoes", on 11-29'],
  [
    'dissertation proposal due 18 dec 2000 words',
    'project "Dissertation proposal 2000 words", due 12-18, 180m',
  ],
  ['client wants the mockups by eod thursday', 'task "Client wants the mockups", due 11-19'],
  ['set an alarm for five minutes from now', 'task "Set an alarm", on 11-17, at 07:35'],
  ['set alarm for 6:30', 'task "Set alarm", on 11-18, at 06:30', '23:00'],
  ['send slides to marketing after the 2pm call', 'task "Send slides to marketing after the 2pm call"'],
  ["watch the 6 o'clock news", 'task "Watch the 6 o\'clock news", on 11-17, at 18:00'],
  ['early december start christmas shopping', 'task "Start christmas shopping", from 12-01, due 12-11'],
  ['pay day is friday, pay rent then', 'task "Pay day", on 11-20 ; task "Pay rent", on 11-20'],
  ['collect sofia from brownies at 7 thursday', 'task "Collect sofia from brownies", on 11-19, at 19:00'],
  ['thurs pm gp', 'event "Gp", on 11-19, 60m, afternoon ?missingTime'],
  ['submit cv by firdya', 'task "Submit cv", due 11-20'],
  // Rhythms with a gap, and words that are no rhythm
  ['every tuesday except next week choir at 7', 'event "Choir", weekly Tu not 11-23 to 11-29, at 19:00, 60m'],
  ['pay the cleaner every second friday', 'recurring_frequency "Pay the cleaner", weekly/2 Fr, 2/month'],
  ['gym mon wed fri mornings', 'recurring_frequency "Gym", weekly Mo We Fr, 3/week, 60m, morning'],
  ['every night before bed lay out clothes', 'recurring_frequency "Lay out clothes", daily, 1/day, evening'],
  ['bin day is every wednesday', 'recurring_frequency "Bin day", weekly We, 1/week, 10m'],
  ['weigh in every monday morning', 'recurring_frequency "Weigh in", weekly Mo, 1/week, morning'],
  ['check out the new 24 hour gym', 'task "Check out the new 24 hour gym"'],
  ['draft agenda for thursdays board meeting', 'task "Draft agenda for thursdays board meeting", due 11-19'],
  // Changes, said sideways
  ['add bananas to shopping', 'addItems {items bananas}'],
  ["i'm not starting until 11 tomorrow", 'dayStart {day 11-18, start 11:00}'],
  ['cancel Netflix on friday', 'task "Cancel Netflix", on 11-20'],
  ['buy stamps and no work after 6 today', 'task "Buy stamps" ; dayEnd {day 11-17, end 18:00}'],
  ['call mum. replan my day', 'task "Call mum", 15m ; replan'],
  [
    'Tomorrow I start at 10 and finish at 4',
    'dayStart {day 11-18, start 10:00} ; dayEnd {day 11-18, end 16:00}',
  ],
  [
    'no work after 6 today and dinner with Ravi at 7',
    'dayEnd {day 11-17, end 18:00} ; event "Dinner with Ravi", on 11-17, at 19:00, 120m',
  ],
  // Hours of several days are a rota only when all of them are of one thing
  [
    'gym mon 9-10, wed and thu 9-11',
    'event "Gym", on 11-23, at 09:00-10:00, 60m ; event "Gym", on 11-18, at 09:00-11:00, 120m ; event "Gym", on 11-19, at 09:00-11:00, 120m',
  ],
  [
    'lab wednesday 13 to 16, lecture monday 14 to 15:30',
    'event "Lab", on 11-18, at 13:00-16:00, 180m ; event "Lecture", on 11-23, at 14:00-15:30, 90m',
  ],
  ['get nappies, wipes and calpol', 'task "Shopping", list nappies+wipes+calpol'],
  ['order foils, bleach and gloves', 'task "Shopping", list foils+bleach+gloves'],
  ['see if the cake is done', 'task "See if the cake is done"'],
  ['ask Tim whether the match is off', 'task "Ask Tim whether the match is off"'],
  ["can't start before 11 tomorrow", 'dayStart {day 11-18, start 11:00}'],
  ['replan my day and remind me to take my meds at 1', 'replan ; task "Take my meds", on 11-17, at 13:00'],
  ['order school jumper age 7-8', 'task "Order school jumper age 7-8"'],
  ['holiday from the 23rd to the 2nd', 'task "Holiday", from 11-23, due 12-02'],
  ['laundry and dishes tonight', 'task "Laundry", on 11-17, 30m, evening ; task "Dishes", on 11-17, evening'],
  // What belongs to what stands beside it
  ['order by 10 dec collect 23rd', 'task "Order", due 12-10 ; task "Collect", on 12-23'],
  [
    'visit Gran in June, bake a cake the 25th',
    'task "Visit Gran", from 2027-06-01, due 2027-06-30 ; task "Bake a cake", on 11-25',
  ],
  ['ask Sophie to swap shifts on Sunday', 'task "Ask Sophie to swap shifts on Sunday"'],
  ['ask Priya to review the draft by Friday', 'task "Ask Priya to review the draft", due 11-20'],
  [
    'mon gym 7pm, tue dentist 3pm, wed essay due, thu nothing, fri party, laundry',
    'event "Gym", on 11-23, at 19:00, 60m ; event "Dentist", on 11-24, at 15:00, 60m ; project "Essay", due 11-18, 240m ; event "Party", on 11-20, 120m ; task "Laundry", 30m',
  ],
  ['biology exam on the 10th, 20 hours of learning', 'event_prep "Biology exam", due 12-10, 1200m'],
  [
    'dentist on Friday at 3, 2 hours of revision',
    'event "Dentist", on 11-20, at 15:00, 60m ; task "Revision", 120m',
  ],
  ['paediatrician on Friday at 3', 'event "Paediatrician", on 11-20, at 15:00, 60m'],
  ['cook for the week on Sunday', 'task "Cook for the week", on 11-22'],
  [
    "read chapters 4 and 5 for Monday's seminar",
    'task "Read chapters 4 and 5 for Monday\'s seminar", due 11-23',
  ],
  ['tomorrow week 4 readings', 'task "Week 4 readings", on 11-18'],
  ['take meds every morning and evening', 'recurring_frequency "Take meds", daily, 2/day'],
  [
    'yoga tues & thurs 6-7pm',
    'event "Yoga", on 11-19, at 18:00-19:00, 60m ; event "Yoga", on 11-24, at 18:00-19:00, 60m',
  ],
  [
    'email Sarah re: contract, chase invoice 204, update CV',
    'task "Email Sarah re: contract", 10m ; task "Chase invoice 204" ; task "Update CV"',
  ],
  ['call mum after 5 minutes', 'task "Call mum", on 11-17, at 07:35, 15m'],
  [
    'lunch with Priya and Tom thursday 1pm at the new place',
    'event "Lunch with Priya and Tom", on 11-19, at 13:00, 60m, note model:long',
  ],
  [
    "finish slides tonight for tomorrow's 10am meeting",
    'task "Finish slides for tomorrow\'s 10am meeting", on 11-17, due 11-18, 90m, evening',
  ],
  [
    'take car to garage tuesday morning, collect it thursday',
    'task "Take car to garage", on 11-24, morning ; task "Collect car", on 11-26',
  ],
  ['try to sleep by 11', 'task "Sleep", cutoff 11-17T23:00'],
  ['meeting next week 2-3pm', 'event "Meeting", on 11-23, due 11-27, at 14:00-15:00, 60m'],
  [
    'lab 9-5 Monday to Wednesday',
    'event "Lab", on 11-23, at 09:00-17:00, 480m ; event "Lab", on 11-24, at 09:00-17:00, 480m ; event "Lab", on 11-25, at 09:00-17:00, 480m',
  ],
  ['dinner on the 3rd floor at 7', 'event "Dinner on the 3rd floor", on 11-17, at 19:00, 120m'],
  // Whose number, whose hour, and what a heading says of all that stands under it
  ['dinner for 4 on saturday at 7', 'event "Dinner for 4", on 11-21, at 19:00, 120m'],
  ['train from platform 9 at 18:04', 'event "Train from platform 9", on 11-17, at 18:04, 60m'],
  ["reply to Kim's 9am email", 'task "Reply to Kim\'s 9am email", 10m'],
  ['return parcel at 7-eleven', 'task "Return parcel at 7-eleven"'],
  ['lunch saturday 13h30', 'event "Lunch", on 11-21, at 13:30, 60m'],
  ['appointment friday 14h', 'event "Appointment", on 11-20, at 14:00, 60m'],
  ['meeting Nov. 24, 4 p.m.', 'event "Meeting", on 11-24, at 16:00, 60m'],
  ['party Fri 1st', 'event "Party", on 2027-01-01, 120m'],
  ['dentist on thursday, not wednesday, at 10am', 'event "Dentist", on 11-19, at 10:00, 60m'],
  [
    'put pasta on at 6, drain it 10 minutes later',
    'task "Put pasta on", on 11-17, at 18:00 ; task "Drain pasta", on 11-17, at 18:10',
  ],
  [
    'flight at 9 tomorrow, be there 2 hours before',
    'event "Flight", on 11-18, at 09:00, 60m ; task "Be there", on 11-18, at 07:00',
  ],
  ['send the documents to Mrs. Nowak until thursday', 'task "Send the documents to Mrs. Nowak", due 11-19'],
  [
    'next week:\nMon - interview 10am\nWed - lunch with Kofi 12:30',
    'event "Interview", on 11-23, at 10:00, 60m ; event "Lunch with Kofi", on 11-25, at 12:30, 60m',
  ],
  [
    'december:\nparty on the 17th 6pm\ncall gran on the 22nd',
    'event "Party", on 12-17, at 18:00, 120m ; task "Call gran", on 12-22, 15m',
  ],
  [
    'before the weekend:\n- submit expenses\n- back up laptop',
    'task "Submit expenses", due 11-20 ; task "Back up laptop", due 11-20',
  ],
  [
    'tonight: pack gym bag, call mum at 8',
    'task "Pack gym bag", on 11-17, evening ; task "Call mum", on 11-17, at 20:00, 15m',
  ],
  // Headings, and how things are
  [
    'tonight:\n- pack gym bag\n- iron a shirt',
    'task "Pack gym bag", on 11-17, evening ; task "Iron a shirt", on 11-17, evening',
  ],
  [
    'Next week:\nMon - interview 10am\nWed - lunch with Kofi 12:30\nessay due Friday',
    'event "Interview", on 11-23, at 10:00, 60m ; event "Lunch with Kofi", on 11-25, at 12:30, 60m ; project "Essay", due 11-27, 240m',
  ],
  [
    'Things before the weekend:\n- submit expenses\n- water office plants',
    'task "Submit expenses", due 11-20 ; task "Water office plants", due 11-20',
  ],
  [
    "Ok two things, book Ella's eye test and send Carla the holiday dates",
    'task "Book Ella\'s eye test" ; task "Send Carla the holiday dates"',
  ],
  ['Finn is ill', 'tell {about left, keys }'],
  ['the washing machine is leaking again, ring the repair man', 'task "Ring the repair man", 15m, note'],
  ['renew the passports, we fly at Easter', 'task "Renew the passports", note'],
  [
    'replace the smoke alarm battery, it beeps all night, and oil the garden gate',
    'task "Replace the smoke alarm battery", note ; task "Oil the garden gate"',
  ],
  // Whatever is named with its hour takes place then, unless a verb or a chore says that it is done
  [
    'flu jab thurs 12:40, open mic 8pm',
    'event "Flu jab", on 11-19, at 12:40, 60m ; event "Open mic", on 11-19, at 20:00, 60m',
  ],
  ['sign language class 6pm tues', 'event "Sign language class", on 11-17, at 18:00, 60m'],
  ['bleach the shower grout on saturday at 10', 'task "Bleach the shower grout", on 11-21, at 10:00'],
  [
    'catch up on washing, catch up with Farah thurs 4pm',
    'task "Catch up on washing", 30m ; event "Catch up with Farah", on 11-19, at 16:00, 30m',
  ],
  ['bins 8pm', 'task "Bins", on 11-17, at 20:00, 10m'],
  ['Happy Mondays gig sat 8pm', 'event "Happy Mondays gig", on 11-21, at 20:00, 120m'],
  ['watch Dune Saturday', 'task "Watch Dune", on 11-21'],
  [
    'call Sandra at the clinic about the blood results',
    'task "Call Sandra at the clinic", 15m, note model:long',
  ],
  // Hours and days beside one another
  [
    'sister lands at 22:15 thursday, leave for the airport at half 9',
    'event "Sister lands", on 11-19, at 22:15, 60m ; task "Leave for the airport", on 11-19, at 21:30',
  ],
  [
    'pills at 8 in the morning and 8 at night',
    'task "Pills", on 11-17, at 08:00, 10m ; task "Pills", on 11-17, at 20:00, 10m',
  ],
  [
    'give the dog her tablet at 7am and 7pm until sunday',
    'recurring_frequency "Give the dog her tablet", daily, 1/day, at 07:00, end 11-22 ; recurring_frequency "Give the dog her tablet", daily, 1/day, at 19:00, end 11-22',
  ],
  ["fix the 10 o'clock alarm", 'task "Fix the 10 o\'clock alarm"'],
  ['drinks at ours, 8 till late', 'event "Drinks at ours", on 11-17, at 20:00, 60m'],
  ['send the minutes round within 2 hours', 'task "Send the minutes round", cutoff 11-17T09:30'],
  ['order the cake at least a week before the 12th', 'task "Order the cake", due 12-05'],
  ['look for a flat from january', 'task "Look for a flat", from 2027-01-01'],
  ['put a second coat on tomorrow', 'task "Put a second coat on", on 11-18'],
  [
    'sort the garage: 3 saturdays in january',
    'task "Sort the garage: 3 saturdays", from 2027-01-01, due 2027-01-31',
  ],
  ['fill in the form tonight or tomorrow', 'task "Fill in the form tonight or tomorrow"'],
  ['keep sunday morning clear', 'event "Kept free", on 11-22, at 08:00-12:00, kept free'],
  // What numbers a thing is no day, and what is done again is done
  [
    '2nd interview at the museum, 27 Nov 14:00',
    'event "2nd interview at the museum", on 11-27, at 14:00, 60m',
  ],
  [
    'de-ice the car 7am tomorrow, rebook the vet',
    'task "De-ice the car", on 11-18, at 07:00 ; task "Rebook the vet"',
  ],
  ['fire alarm test 11am weds', 'event "Fire alarm test", on 11-18, at 11:00, 60m'],
  ["Sainsbury's order by 11pm tonight or it locks", 'task "Sainsbury\'s order", cutoff 11-17T23:00, note'],
  ['work from home wednesday because the engineer is coming', 'task "Work from home", on 11-18, note'],
  ['meds morning and night', 'recurring_frequency "Meds", daily, 2/day, 10m'],
  ['sign Theo up for the sat morning club', 'task "Sign Theo up for the sat morning club"'],
  ['collect the sofa any evening this week', 'task "Collect the sofa", due 11-22, evening'],
  ['clear the gutters one weekend in december', 'task "Clear the gutters", from 12-01, due 12-31'],
  // Names that hold days and hours, and what only leads to a day
  ['finish The Thursday Murder Club by sunday', 'task "Finish The Thursday Murder Club", due 11-22'],
  ['catch the 7:42', 'event "Catch the 7:42", on 11-17, at 07:42, 60m'],
  ['1-2-1 with Grace 11am', 'event "1-2-1 with Grace", on 11-17, at 11:00, 60m'],
  ['get the car through its MOT before the 28th', 'task "Get the car through its MOT", due 11-27'],
  ['go for coffee with Ada wed 3pm', 'event "Go for coffee with Ada", on 11-18, at 15:00, 30m'],
  ['kit for tomorrow: towel, goggles', 'task "Kit: towel, goggles", due 11-18, steps towel+goggles'],
  ['kids are off school friday', 'event "Kids are off school", on 11-20, 60m'],
  // What is one thing though it is made of several, and where it is
  ['school nurse appointment 10am', 'event "School nurse appointment", on 11-17, at 10:00, 60m'],
  ['vinyl fair sunday, 10 til 3, town hall', 'event "Vinyl fair, town hall", on 11-22, at 10:00-15:00, 300m'],
  ["put Grandma's birthday in the diary, 9 March", 'event "Grandma\'s birthday", on 2027-03-09, 60m'],
  ['lens check friday 12:15', 'event "Lens check", on 11-20, at 12:15, 60m'],
  ['run the end of month report', 'task "Run the end of month report", 30m'],
  ['ten to nine: school bus', 'event "School bus", on 11-17, at 08:50, 60m'],
  ['weekly shop on saturdays', 'recurring_frequency "Weekly shop", weekly Sa, 1/week'],
  ["get flowers, her birthday's tomorrow", 'task "Get flowers", due 11-18'],
  // A long title ends where a part of it does, and keeps enough to know it by
  [
    'look into whether we can get the loft insulated for free',
    'task "Look into whether we can get the loft", note model:long',
  ],
  ['get the boiler looked at before it gets cold', 'task "Get the boiler looked at", note model:long'],
  [
    'practise the presentation in front of the mirror three times',
    'task "Practise the presentation in front of the mirror", note model:long',
  ],
  [
    'make sure the kids have clean PE kits for Monday',
    'task "Make sure the kids have clean PE kits", due 11-23',
  ],
  ['the car is making a weird noise, book it in at the garage', 'task "Book car in at the garage", note'],
  // Where one thought ends, and what holds for several
  [
    'call the school about lunch, top it up, and ask about the trip',
    'task "Call the school about lunch", 15m ; task "Top it up" ; task "Ask about the trip"',
  ],
  [
    "the cat's been sick again, ring the vet first thing tomorrow",
    'task "Ring the vet", on 11-18, 15m, morning, note',
  ],
  [
    "the wifi is down so I'll work at the library until 2 then gym",
    'task "Work at the library until 2", note ; task "Gym", 60m',
  ],
  ['Notes from the call: chase supplier, update roadmap', 'task "Chase supplier" ; task "Update roadmap"'],
  [
    'clean the kitchen: wipe surfaces, mop the floor',
    'task "Clean the kitchen: wipe surfaces, mop the floor", steps wipe surfaces+mop the floor',
  ],
  ['pasta, chopped tomatoes, basil, parmesan', 'task "Shopping", list pasta+chopped tomatoes+basil+parmesan'],
  [
    'the report, the slides and the speaker notes are all due Thursday',
    'project "Report", due 11-19, 180m ; task "Slides", due 11-19, 90m ; task "Speaker notes", due 11-19',
  ],
  [
    "this week I have to mark the essays and prep Friday's workshop",
    'task "Mark the essays", due 11-22 ; task "Prep Friday\'s workshop", due 11-22',
  ],
  [
    'Long list today. Defrost freezer, fix bike puncture.',
    'task "Defrost freezer", on 11-17 ; task "Fix bike puncture", on 11-17',
  ],
  ['print, sign and post the consent form', 'task "Print, sign and post the consent form"'],
  [
    'meet Carlos at the station at 4 and take him to the hotel',
    'event "Meet Carlos at the station", on 11-17, at 16:00, 60m ; task "Take him to the hotel", on 11-17',
  ],
  [
    'hoover the car, jet wash the drive, feed the birds',
    'task "Hoover the car" ; task "Jet wash the drive" ; task "Feed the birds"',
  ],
  // Days and hours that belong to the thing before or behind them
  ['fri half day, finish at 1', 'dayEnd {day 11-20, end 13:00}'],
  ['world book day 4 march costume for Ada', 'task "World book day costume for Ada", on 2027-03-04'],
  ['kids tea at 5.30', 'event "Kids tea", on 11-17, at 17:30, 60m'],
  ['playgroup 9.30-11', 'event "Playgroup", on 11-17, at 09:30-11:00, 90m'],
  ['sharpen knives and clear gutters', 'task "Sharpen knives" ; task "Clear gutters"'],
  ['find out what size shoe Theo takes', 'task "Find out what size shoe Theo takes"'],
  // What stands beside it decides
  ['clear my desk every friday', 'recurring_frequency "Clear my desk", weekly Fr, 1/week'],
  ['20 minute walk after lunch', 'task "Walk", 20m, afternoon'],
  ['read for an hour on the train tomorrow', 'task "Read on the train", on 11-18, 60m'],
  ['apply to 5 jobs by friday', 'total_quantity "Apply to 5 jobs", total 5 jobs, end 11-20'],
  [
    'library opens at 10, get there by then',
    'task "Library", on 11-17, at 10:00 ; task "Get there", cutoff 11-17T10:00',
  ],
  ['Vaccination 02.12. 8:20', 'event "Vaccination", on 12-02, at 08:20, 60m'],
  // Said in other places
  ['shift thursday 7a to 7p', 'event "Shift", on 11-19, at 07:00-19:00, 720m'],
  ['dentist tomorrow at a quarter of 9', 'event "Dentist", on 11-18, at 08:45, 60m'],
  ['thaw the turkey the sunday before thanksgiving', 'task "Thaw the turkey", on 11-22'],
  ['standup Monday through Friday at 9:15', 'event "Standup", weekdays, at 09:15, 30m'],
  ['Optician on Thursday at 11.30.', 'event "Optician", on 11-19, at 11:30, 60m'],
  ['boxing day walk with the cousins 11am', 'event "Walk with the cousins", on 12-26, at 11:00, 30m'],
  // What somebody promised is work
  ["I told Ben I'd fix his bike", 'task "Fix his bike"'],
  ["I promised Hana I'd proofread her statement", 'task "Proofread her statement"'],
  ['I agreed to chair the meeting on thursday at 3', 'task "Chair the meeting", on 11-19, at 15:00'],
  ['late shop opening thursday till 8', 'task "Late shop opening till 8", on 11-19'],
  // What stands beside it: an event above its list, a reason behind a comma
  [
    'guests at 7: clean kitchen, set table, light candles',
    'event "Guests", on 11-17, at 19:00, 60m ; task "Clean kitchen" ; task "Set table" ; task "Light candles"',
  ],
  [
    "order the boiler part, plumber's back on Thursday at 8",
    'task "Order the boiler part" ; event "Plumber\'s back", on 11-19, at 08:00, 60m',
  ],
  [
    'Before Friday I need to write a summary and see my supervisor',
    'task "Write a summary", due 11-19 ; task "See my supervisor", due 11-19',
  ],
  ["I promised the neighbours I'd feed the rabbit and I forgot yesterday", 'task "Feed the rabbit"'],
  ["phone the council, the bins weren't collected", 'task "Phone the council", 15m, note'],
  [
    "Tell Karin I'll be late, bring the blue folder",
    'task "Tell Karin I\'ll be late", 10m ; task "Bring the blue folder"',
  ],
  // What hangs behind a thing and what does not
  [
    "sort out who's bringing what for Christmas dinner",
    'task "Sort out who\'s bringing what for Christmas dinner"',
  ],
  ['bring the washing in if it rains', 'task "Bring the washing in", if "it rains"'],
  ["Ravi's last day friday", 'task "Ravi\'s last day", on 11-20'],
  [
    'cheese and wine at number 9, saturday 7pm',
    'event "Cheese and wine at number 9", on 11-21, at 19:00, 60m',
  ],
  ['order paint in about a week', 'task "Order paint", on 11-24'],
  [
    'revise for 2 hours a day from the 1st until the exam on the 14th',
    'recurring_time "Revise", daily, 1/day of 120 min, from 12-01, end 12-14',
  ],
  ['drop Theo at football for 9', 'task "Drop Theo at football for 9", cutoff 11-17T09:00'],
  // Nothing is left unnamed, and weekends of a month are counted
  ['lunch break', 'task "Lunch break", midday'],
  ['early start friday', 'task "Early start", on 11-20'],
  ['call gran on the second weekend in december', 'task "Call gran", from 12-12, due 12-13, 15m'],
  ['learn my part for the panto by the 10th', 'task "Learn my part for the panto", due 12-10'],
  ['practice test on Saturday morning', 'event_prep "Practice test", due 11-21, morning'],
  // What costs is no step, and what is left out is not bought
  ['pay the nursery invoice, £640, by friday', 'task "Pay the nursery invoice, £640", due 11-20'],
  ['no sugar in November', 'task "No sugar", due 11-30'],
  ['bring costume money in tomorrow', 'task "Bring costume money in", on 11-18'],
  ['read this by monday https://example.org/a', 'task "Read this", due 11-23, link'],
  // What lies between two hours, and what only explains
  [
    'get up at 6:30 tomorrow, shower, work at 9',
    'task "Get up", on 11-18, at 06:30 ; task "Shower", on 11-18 ; event "Work", on 11-18, at 09:00, 60m',
  ],
  ['get a birthday card for Ian, he turns 40 on the 3rd', 'task "Get a birthday card for Ian", due 12-03'],
  [
    'register for the half marathon, the price goes up on Monday',
    'task "Register for the half marathon", note model:long',
  ],
  ["ok what's left: invoices, the website copy", 'task "Invoices" ; task "Website copy"'],
  [
    'bake something for the fair and price up the tombola',
    'task "Bake something for the fair" ; task "Price up the tombola"',
  ],
  ['set the alarm for 5:50', 'task "Set the alarm", on 11-18, at 05:50'],
  [
    'phone the pharmacy when it opens at 9',
    'task "Phone the pharmacy when it opens", on 11-17, at 09:00, 15m',
  ],
  // The same words say the same in whatever order they stand
  ['3 dec: dentist 2.30pm', 'event "Dentist", on 12-03, at 14:30, 60m'],
  [
    'ring Mr Khan about the leak on the 24th at 16:30',
    'task "Ring Mr Khan about the leak", on 11-24, at 16:30, 15m',
  ],
  ['on 5 December - at 5 - finish the essay', 'project "Finish the essay", cutoff 12-05T17:00, 240m'],
  [
    'parents evening 26 nov 6.30pm. call the bank tomorrow',
    'event "Parents evening", on 11-26, at 18:30, 60m ; task "Call the bank", on 11-18, 15m',
  ],
  [
    'parents evening 26 nov 6.30pm and pay rent on the 1st',
    'event "Parents evening", on 11-26, at 18:30, 60m ; task "Pay rent", on 12-01',
  ],
  [
    'lunch with Priya saturday at 1 and work 9-5 on thursday',
    'event "Lunch with Priya", on 11-21, at 13:00, 60m ; event "Work", on 11-19, at 09:00-17:00, 480m',
  ],
  [
    'dentist friday 3pm, waiting for Anna to send the data',
    'event "Dentist", on 11-20, at 15:00, 60m ; waiting "Waiting for Anna to send the data", after "Anna to send the data"',
  ],
  // Bought together, broken and not mended yet, and hours that lead to their thing
  [
    'boiler is broken\ndentist 3pm\nmilk',
    'tell {about left, keys } ; event "Dentist", on 11-17, at 15:00, 60m ; task "Milk", list milk',
  ],
  ['boiler is broken, dentist at 3', 'tell {about left, keys } ; event "Dentist", on 11-17, at 15:00, 60m'],
  ['order foils, bleach and gloves', 'task "Shopping", list foils+bleach+gloves'],
  ['nappies, wipes, calpol', 'task "Shopping", list nappies+wipes+calpol'],
  [
    'pay £12 for the school trip by friday, new tights for mia',
    'task "Pay £12 for the school trip", due 11-20 ; task "New tights for mia"',
  ],
  ['wash towels, cash up, text Kelly', 'task "Wash towels" ; task "Cash up" ; task "Text Kelly", 10m'],
  [
    'saturday work from 7 to 12 and at 14 bring car to garage',
    'event "Work", on 11-21, at 07:00-12:00, 300m ; task "Bring car to garage", on 11-21, at 14:00',
  ],
  // Sooner or later the same, and what belongs to the words before it
  ['ring Mr Khan about the leak on friday', 'task "Ring Mr Khan about the leak", on 11-20, 15m'],
  ['ask Pete about the weekend', 'task "Ask Pete about the weekend"'],
  ['read the leaflet they gave me', 'task "Read the leaflet they gave me"'],
  ['put the sale signs up tomorrow', 'task "Put the sale signs up", on 11-18'],
  ['bring the washing in next friday', 'task "Bring the washing in", on 11-27'],
  ['first hem the curtains', 'task "Hem the curtains"'],
  ['bins!!!', 'task "Bins", 10m'],
  // What a week or a month owns, and how old somebody is
  ["finish this month's book", 'task "Finish this month\'s book"'],
  ['swimming costume for Ada, age 7', 'task "Swimming costume for Ada, age 7"'],
  [
    'ferry 7:15 monday, check in by 6.30',
    'event "Ferry", on 11-23, at 07:15, 60m ; task "Check in", cutoff 11-23T06:30',
  ],
  // What closes when, and chores that share a day
  ['first draft to Kai on Wednesday', 'task "First draft to Kai", on 11-18'],
  [
    'do the washing, the ironing and the hoovering on Sunday',
    'task "Do the washing", on 11-22 ; task "Ironing", on 11-22 ; task "Hoovering", on 11-22',
  ],
  ['get a new SIM, the phone shop shuts at 6', 'task "Get a new SIM", cutoff 11-17T18:00'],
  ['if the shop is open get glue sticks', 'task "Get glue sticks", if "the shop is open"'],
  // A word that leads on belongs to what stands before it
  ['pay rent by the 1st, from the joint account', 'task "Pay rent, from the joint account", due 12-01'],
  ['call the bank by 5, about the loan', 'task "Call the bank about the loan", cutoff 11-17T17:00, 15m'],
  ["Ring Mum! It's her birthday!", 'task "Ring Mum", 15m, note'],
  // Weeks from one day to another, and free Mondays
  ['test week 7-11 dec', 'task "Test week", from 12-07, due 12-11'],
  ['book monday off', 'event "Kept free", on 11-23, at 00:00-24:00, kept free'],
  [
    'get the tyres changed, Friday 8.45 at Kwik Fit',
    'task "Get the tyres changed at Kwik Fit", on 11-20, at 08:45',
  ],
  ['stitches out friday 9.40', 'event "Stitches out", on 11-20, at 09:40, 60m'],
  // An article makes a noun of a verb
  ['talk to Mia about her room, her phone', 'task "Talk to Mia about her room, her phone"'],
  ['do a dark wash tonight', 'task "Do a dark wash", on 11-17, evening'],
  [
    'need a card, and flowers, and to ring her in the morning',
    'task "Card" ; task "Flowers" ; task "Ring her", 15m, morning',
  ],
  // What is due stands beside its list; what hurts explains
  ["my printer's broken so email the form to Cath", 'task "Email the form to Cath", 10m, note'],
  [
    'coursework due the 27th: pick a title, find sources',
    'project "Coursework", due 11-27, 240m ; task "Pick a title" ; task "Find sources"',
  ],
  // What comes first and is no work yet
  ['once the parcel arrives, call Tom', 'task "Call Tom", 15m, after "the parcel arrives"'],
  [
    'when Kim sends the files, start the edit, then email Lou',
    'task "Start the edit", after "Kim sends the files" ; task "Email Lou", 10m',
  ],
  ['after class, summarise the notes', 'task "Summarise the notes", after the next class'],
  ['when i get paid buy new shoes', 'task "Buy new shoes", after "i get paid"'],
  // A date between its weekday and its hour
  ['dentist tues 24 10am', 'event "Dentist", on 11-24, at 10:00, 60m'],
  ['party fri 20 8pm', 'event "Party", on 11-20, at 20:00, 120m'],
  ['get nappies, wipes and calpol', 'task "Shopping", list nappies+wipes+calpol'],
  ['get dressed, eat, shower', 'task "Get dressed" ; task "Eat" ; task "Shower"'],
  ['lesson plans for next week by sunday night', 'task "Lesson plans for next week", due 11-22'],
  ['my day off is friday', 'event "Day off", on 11-20, at 00:00-24:00, kept free'],
  ['late shift sun 12 to 12', 'event "Late shift", on 11-22, at 12:00-00:00, 720m'],
  ['gp 05.12 9:20', 'event "Gp", on 12-05, at 09:20, 60m'],
  ['marking, 3 and a half hours, due thursday', 'project "Marking", due 11-19, 210m'],
  ['order the cake until friday', 'task "Order the cake", due 11-20'],
  ['code review for Kim 45 min until friday', 'task "Code review for Kim", due 11-20, 45m'],
  ['biology homework, 2 hours, until monday', 'task "Biology homework", due 11-23, 120m'],
  ['borrow the drill until friday', 'task "Borrow the drill until friday"'],
  [
    'essay soz psych due 29 jan like 2500 words havent started, exams stats 4 feb 10am, biopsych 9.2. and soz psych on the 11th feb, and i work at the cafe tue n thu 5-9pm',
    'total_quantity "Essay soz psych", total 2500 words, end 2027-01-29 ; event_prep "Stats exam", due 2027-02-04, at 10:00 ; event_prep "Biopsych exam", due 2027-02-09 ; event_prep "Soz psych exam", due 2027-02-11 ; event "Work at the cafe", weekly Tu Th, at 17:00-21:00, 240m',
  ],
  [
    'exams maths 4 dec, holiday from the 20th',
    'event_prep "Maths exam", due 12-04 ; task "Holiday", on 12-20',
  ],
  ['exam results friday', 'task "Exam results", on 11-20'],
  ['Dentist appointment. It is on Thursday at 3.', 'event "Dentist appointment", on 11-19, at 15:00, 60m'],
  [
    'exam in two weeks on 1 dec need to start revising',
    'event_prep "Exam", due 12-01 ; task "Start revising"',
  ],
  ['finish the slides, they are due on thursday', 'task "Finish the slides", due 11-19, 90m'],
  [
    'print form, sign it, scan it and send it to hr by wednesday',
    'task "Print form", due 11-18 ; task "Sign form", due 11-18 ; task "Scan form", due 11-18 ; task "Send form to hr", due 11-18',
  ],
  [
    '3 jobs tmrw 8 12 and 3',
    'event "3 jobs", on 11-18, at 08:00, 60m ; event "3 jobs", on 11-18, at 12:00, 60m ; event "3 jobs", on 11-18, at 15:00, 60m',
  ],
  [
    '2 lessons friday 3 and 5',
    'event "Lessons", on 11-20, at 15:00, 60m ; event "Lessons", on 11-20, at 17:00, 60m',
  ],
  [
    'got 2 exams coming up, chem 12 dec and bio 19 dec',
    'event_prep "Chem exam", due 12-12 ; event_prep "Bio exam", due 12-19',
  ],
  [
    'in the next six weeks, 2 exams. chem 12 dec and bio 19 dec',
    'event_prep "Chem exam", due 12-12 ; event_prep "Bio exam", due 12-19',
  ],
  [
    'exam psych 3 dec 9am, exam law 7 dec',
    'event_prep "Psych exam", due 12-03, at 09:00 ; event_prep "Law exam", due 12-07',
  ],
  ['essay 1,5h today', 'task "Essay", on 11-17, 90m'],
  ['clean oven 1 hour before saturday', 'task "Clean oven", due 11-20, 60m'],
  ['laundry i have to do today', 'task "Laundry", on 11-17, 30m'],
  [
    'tuesday 3pm physio i need to take the referral',
    'event "Physio", on 11-17, at 15:00, 60m ; task "Take the referral", on 11-17',
  ],
  ['pay jonas back 12,50 EUR tomorrow', 'task "Pay jonas back 12,50 EUR", on 11-18'],
  [
    'Pay invoice 2027-003 over 1.250,00 EUR until 15.01.',
    'task "Pay invoice 2027-003 over 1.250,00 EUR", due 2027-01-15',
  ],
  [
    'iron shirts, pack bag and print tickets by friday',
    'task "Iron shirts", due 11-20 ; task "Pack bag", due 11-20 ; task "Print tickets", due 11-20',
  ],
  ['iron shirts, pack bag, all on friday', 'task "Iron shirts", on 11-20 ; task "Pack bag", on 11-20'],
  [
    'baby swim weds 11.15 for 6 weeks starting next wk',
    'event "Baby swim", weekly We, from 11-23, at 11:15, end 2027-01-03, 60m',
  ],
  [
    'walk the dog at 8 and again at 9 tonight',
    'task "Walk the dog", on 11-17, at 08:00, 30m ; task "Walk the dog", on 11-17, at 21:00, 30m',
  ],
  ['order more pads for mum', 'task "Order more pads for mum"'],
  ['book leave for xmas asap', 'task "Book leave for xmas", due 12-25, prio 3'],
  ["call the council they're only open until 4", 'task "Call the council", cutoff 11-17T16:00, 15m'],
  ['someone spilled wine on my shirt', 'tell {about talk, keys }'],
  ['new tyres for the car, book them this week', 'task "Book new tyres for the car", due 11-22'],
  [
    'work at the bar every fri 18-23 and every sun 12-18',
    'event "Work at the bar", weekly Fr, at 18:00-23:00, 300m ; event "Work at the bar", weekly Su, at 12:00-18:00, 360m',
  ],
  [
    'physio 3x, 3 dec, 10 dec and 17 dec all at 9',
    'event "Physio", on 12-03, at 09:00, 60m ; event "Physio", on 12-10, at 09:00, 60m ; event "Physio", on 12-17, at 09:00, 60m',
  ],
  ['doctors letter arrived need to file it', 'task "File doctors letter", note'],
  ['garden club second tuesday of the month half 7', 'event "Garden club", monthly Tu nth 2, at 19:30, 60m'],
  ['boiler service tue am', 'task "Boiler service", on 11-17, morning'],
  ['order veg for sat by 6 tonight', 'task "Order veg", cutoff 11-17T18:00'],
  ['my phone screen cracked', 'tell {about talk, keys }'],
  ['train 7.42 from platform 3 tomorrow', 'event "Train from platform 3", on 11-18, at 07:42, 60m'],
  // What has an hour or a day of its own doesn't lose it to what stands beside it
  ['put the heating on before the kids get back at 4', 'task "Put the heating on", cutoff 11-17T16:00'],
  ['the bank closes at 16:00, call them at 14:30', 'task "Call bank", on 11-17, at 14:30, 15m, note'],
  ['return the jeans, last day is the 20th', 'task "Return the jeans", due 11-20'],
  [
    'work 12 till 6 fri and sat, shopping list: milk, bread',
    'event "Work", on 11-20, at 12:00-18:00, 360m ; event "Work", on 11-21, at 12:00-18:00, 360m ; addItems {items milk+bread}',
  ],
  [
    'clean the flat on saturday, hoovering and the windows',
    'task "Clean the flat", on 11-21 ; task "Hoovering", on 11-21 ; task "Windows", on 11-21',
  ],
  ['sertraline every morning at 7:30', 'habit "Sertraline", daily, 1/day, at 07:30, 10m'],
  ['SAT exam on 13 March', 'event_prep "SAT exam", due 2027-03-13'],
  ['jude and me are doing a quiz at 8 tomorrow night', 'event "Quiz with jude", on 11-18, at 20:00, 60m'],
];

// Every row becomes a test of its own, named by its sentence through `%s`, so one broken reading
// doesn't hide the others. The row is spread over the parameters, and `when` is undefined where
// the row has only two entries.
test.each(SENTENCES)('%s', (said, read, when) => {
  // The moment is spread last so that it replaces the usual values and leaves the rest: `19:10`
  // changes the clock, while today stays 2026-11-17. A row without a moment looks up an empty key,
  // finds nothing, and spreading undefined adds nothing. A key that isn't in MOMENTS ends the same
  // way without an error: the row is then read at 07:30 on the usual day. The expected dates are
  // counted from `today`, so changing it here shifts rows throughout the table, while a new entry
  // in MOMENTS touches just the rows that name it.
  const context = {
    today: '2026-11-17',
    nowHhmm: '07:30',
    dateOrder: 'dmy',
    sessionLen: 50,
    locale: 'en',
    known: [],
    ...MOMENTS[when ?? ''],
  };
  // The sentence is read first, and its result goes through `check` with the same context, so both
  // steps share one day and one clock. The comparison covers the whole string: a part too many
  // fails as surely as a part missing. For `gym at 8am` at 15:00 the expected text keeps `at
  // 08:00` and ends in ` ?pastTime`, so the row pins both the reading and the question about it.
  // When a row fails, either step may be the cause; the second test runs `fromParse` alone and can
  // help to tell them apart.
  expect(written(message.check(message.fromParse(said, context), context))).toBe(read);
});

// This compares two readings with each other and never looks at the `read` column. It holds a
// relation, not a result: a sentence may come to be read differently and this still passes, as
// long as the words put in front make no difference. All the sentences share one test, so the
// first mismatch ends it and later ones stay unseen until that one is settled.
test('how somebody feels, said first, changes nothing about what follows', () => {
  // One fixed context serves both readings of a pair, so a difference between them can come only
  // from the words in front. It repeats the usual values of the table test without the step that
  // mixes in a moment. The two objects are separate: a field added to one is not added to the
  // other.
  const context = {
    today: '2026-11-17',
    nowHhmm: '07:30',
    dateOrder: 'dmy',
    sessionLen: 50,
    locale: 'en',
    known: [],
  };
  // Lower case on both sides keeps capitals out of the comparison, since a word that opens the
  // sentence in one reading stands in the middle of it in the other. The price is that a title
  // differing only in its capitals passes here; the table above is what pins those. `check` is not
  // called, so questions show up only as far as `fromParse` has already put them among the issues.
  const read = (said: string): string => written(message.fromParse(said, context)).toLowerCase();
  const plain = SENTENCES.filter(
    ([said, , when]) =>
      !when &&
      /^(?:call|buy|move|cancel|gym|dentist|essay|email|pay|read|meeting|finish|can|no|i) /i.test(said),
  );
  for (const [said] of plain)
    for (const before of ["I'm exhausted, ", 'not feeling great. '])
      expect(`${said}: ${read(before + said)}`).toBe(`${said}: ${read(said)}`);
});
