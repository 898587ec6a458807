// @vitest-environment happy-dom
// What is said about a full plan, and what it does to the plan beside what it answers. `TOLD=FILE` tries the lines of a
// file, {"text", "expect", "first"} each, and prints what became of them; with `SAID_IN=de` they are read as German.
import { readFileSync } from 'node:fs';
import { afterAll, expect, test, vi } from 'vitest';
import { S } from '../core/state.ts';
import { taskDay } from '../tasks/measures.ts';
import { rebalanceIfNeeded } from '../tasks/rebalance.ts';
import { type Heard, hear, leaveFullPlan, openFullPlan, say } from './told.fixture.ts';

// Once, after the last test, and not after each one: `openFullPlan` sets the clock, the page, the
// engine and `fetch` anew at every opening, so the tests in between need no clearing up. What has
// to be given back at the end is the real clock, the real `fetch` and a global without an engine.
afterAll(leaveFullPlan);

/** What left the plan and what came into it. A thing that changed is told as it is now. */
function changesOf({ gone, came }: Heard): string[] {
  // The name ends at the first colon followed by a space: "Laundry: Thu 15 Oct 30m" gives
  // "Laundry", and "[week] Football: every Thu 18:00-19:30" gives "[week] Football". The colon in
  // 18:00 has no space behind it and cuts nothing. Where a name has such a colon of its own, the
  // part before it counts: "Biology exam: core concepts: Wed 14 Oct 50m" gives "Biology exam".
  const nameOf = (line: string) => line.replace(/: .*/, '');
  // A changed thing has an old line in `gone` and a new one in `came`, so an old line is dropped
  // here when a new line carries the same name. What stays has really left under that name. A new
  // name counts as leaving and coming: "Read chapter 4" turned into "Read chapter 5" gives a minus
  // line and a plus line.
  const left = gone.filter((line) => !came.some((other) => nameOf(other) === nameOf(line)));
  // What left is told first and by its name alone, since its old day and length say nothing about
  // the outcome. What came is told as its whole line. Within both halves the order is that of
  // `planLines`: work, then the week, goals, routines, and the ends and starts of days. Expected
  // changes have to be written in that same order.
  return [...left.map((line) => `- ${nameOf(line)}`), ...came.map((line) => `+ ${line}`)];
}

/**
 * This one value switches the whole run. Unset, the test that reads a file is skipped and the
 * others run. Set, that test runs alone, because all the others are under `skipIf(file)`.
 */
const file = process.env['TOLD'];

// This one prints and compares nothing: `wanted` is shown beside what was heard for a person to
// judge. It fails only when something throws, such as a line that isn't JSON, a file that can't be
// read or a sentence that breaks the planner.
test.runIf(file)('the lines of a file', async () => {
  // The cast holds because `runIf` lets the body run only with a path. Empty lines are dropped, so
  // the line break at the end of the file doesn't reach `JSON.parse`. The numbers printed later
  // count the lines that are left, not the lines of the file.
  const lines = readFileSync(file as string, 'utf8')
    .split('\n')
    .filter(Boolean);
  // The order matters. The first opening tells the English `PLAN` line by line and keeps the
  // result; the openings that `hear` makes afterwards only copy it. With the other locale set
  // before this, the English sentences of the plan would be read under that locale, and each
  // result below would start from a different plan.
  await openFullPlan(); // which is told in English
  const locale = process.env['SAID_IN'];
  // From here on whoever asks for the locale gets this one, for all the lines of the file. It
  // isn't put back within the test, which does no harm to the others, as none of them runs
  // together with a file.
  if (locale) vi.spyOn(globalThis.I18N!, 'getLocale').mockReturnValue(locale);
  // One sentence at a time, each awaited before the next. They share one document, one `S` and one
  // clock, so two heard side by side would write into the same box and change the same plan.
  for (const [i, line] of lines.entries()) {
    // `expect` gets another name because the function of that name is imported above. `expect` and
    // `first` may both be left out of a line: without the one no "wanted" line is printed, and
    // without the other `hear` falls back to its default and tells nothing beforehand.
    const { text, expect: wanted, first } = JSON.parse(line) as Record<string, string>;
    // `hear` opens the full plan anew, so no sentence of the file meets what an earlier one did.
    // To try a sentence that follows another, the earlier one belongs in `first` of the same line.
    const heard = await hear(text as string, first);
    // Entries that are undefined, empty or false are filtered out before printing, so a sentence
    // that left the box empty, changed nothing and could be undone takes just its own line and the
    // reply. Line breaks inside a sentence or the box become a sign, which keeps one entry on one
    // printed line. "NOT UNDONE" shows up only when the plan after the undo differs from the one
    // before.
    const out = [
      `\n${i + 1}. ${text?.replaceAll('\n', ' ⏎ ')}`,
      wanted && `   wanted: ${wanted}`,
      `   ${heard.asked ? 'asks' : 'says'}: ${heard.reply}`,
      heard.box && `   in the box: ${heard.box.replaceAll('\n', ' ⏎ ')}`,
      ...changesOf(heard).map((change) => `   ${change}`),
      !heard.undone && '   NOT UNDONE',
    ];
    // Written after each sentence and not gathered up to the end, so what was heard so far has
    // been put out before the next sentence starts. The leading line break in the first entry sets
    // an empty line between two sentences.
    process.stdout.write(`${out.filter(Boolean).join('\n')}\n`);
  }
});

/**
 * What is said, the whole reply, and then any number of changes as `changesOf` writes them. A row
 * without changes is a claim too: no line of the plan may differ. Each row starts from the full
 * plan on Wednesday 14 October at 10:15, so "tomorrow" is the 15th and "until 18:00" still lies
 * ahead. Told hours stand in the plan as pieces of 50 minutes, rounded up: 8 hours of essay are
 * ten of them, 8h 20m, laid out as 3h 20m, 2h 30m and 2h 30m. An hour done leaves 7h 20m.
 */
const SAID: [said: string, answer: string, ...changes: string[]][] = [
  [
    'finished chapter 4, start on chapter 5 tomorrow',
    'Added: Start on chapter 5 (tomorrow). Read chapter 4 is done.',
    '+ Read chapter 4: done',
    '+ Start on chapter 5: Thu 15 Oct 50m',
  ],
  [
    'skip football, maybe go for a walk instead',
    'Off your plan on Thursday 15 October: Football. I left this as it is, and it is still in the box: "maybe go for a walk instead".',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct',
  ],
  [
    "i'm working late on thursday, move football to friday",
    'Football moved from Thursday 15 October at 18:00 to Friday 16 October at 18:00.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct; Fri 16 Oct 18:00-19:30',
  ],
  [
    'essay soz psych due 29 oct',
    'Added: Essay soz psych (due 29 Oct). 5 pieces in all.',
    '+ Essay soz psych: Wed 14 Oct 50m, due Thu 29 Oct; Fri 16 Oct 50m, due Thu 29 Oct; Mon 19 Oct 50m, due Thu 29 Oct; Thu 22 Oct 50m, due Thu 29 Oct; Sun 25 Oct 50m, due Thu 29 Oct',
  ],
  [
    'slides for the pitch due friday',
    'Added: Slides for the pitch (due Friday). 2 pieces in all.',
    '+ Slides for the pitch: Wed 14 Oct 50m, due Fri 16 Oct; Thu 15 Oct 50m, due Fri 16 Oct',
  ],
  [
    'i usually work at the bakery mon wed fri 9-1',
    'Added: Work at the bakery (Mon, Wed and Fri 9:00). 3 pieces in all. It is in your week.',
    '+ [week] Work at the bakery: every Mon 09:00-13:00; every Wed 09:00-13:00; every Fri 09:00-13:00',
  ],
  [
    'yoga every second sunday at 18:00',
    'Added: Yoga (Sun 18:00). 9 pieces in all. It is in your week on 9 days, the last on 7 Feb 2027.',
    '+ [week] Yoga: Sun 18 Oct 18:00-19:00; Sun 1 Nov 18:00-19:00; Sun 15 Nov 18:00-19:00; Sun 29 Nov 18:00-19:00; Sun 13 Dec 18:00-19:00; Sun 27 Dec 18:00-19:00; Sun 10 Jan 18:00-19:00; Sun 24 Jan 18:00-19:00; Sun 7 Feb 18:00-19:00',
  ],
  [
    "i'm gonna miss the deadline",
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'mark 12 essays by friday',
    'Added: Mark 12 essays (due Friday). 3 pieces in all.',
    '+ Mark 12 essays: Wed 14 Oct 40m, due Fri 16 Oct; Thu 15 Oct 40m, due Fri 16 Oct; Fri 16 Oct 40m, due Fri 16 Oct',
    '+ [goal] Mark 12 essays: active 2026-10-16 0min 0',
  ],
  [
    'essay on friday i have to',
    'Essay on Kant moved from Wednesday 14 October to Friday 16 October.',
    '+ Essay on Kant: Fri 16 Oct 3h 20m, due Sat 17 Oct; Thu 15 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  [
    'tax return tomorrow i need to find the receipts',
    'Added: Find the receipts (tomorrow). Tax return moved from Wednesday 14 October to Thursday 15 October.',
    '+ Tax return: Thu 15 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Find the receipts: Thu 15 Oct 50m',
  ],
  [
    'i will fail all the exams',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  ['power cut here again', 'All right. Nothing in your plan has changed.'],
  [
    'code review for Kim 45 min until friday',
    'Added: Code review for Kim (due Friday).',
    '+ Code review for Kim: Wed 14 Oct 45m, due Fri 16 Oct',
  ],
  [
    'not doing the laundry tonight',
    'Laundry is off that day. It comes back tomorrow.',
    '+ Laundry: Thu 15 Oct 30m',
  ],
  [
    "can't do the kitchen until saturday",
    'Clean the kitchen moved from Wednesday 14 October to Saturday 17 October.',
    '+ Clean the kitchen: Sat 17 Oct 30m',
  ],
  [
    'put off the slides til the essay is done',
    'Presentation slides is off that day. It comes back tomorrow.',
    '+ Presentation slides: Thu 15 Oct 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  [
    'passport can wait till november',
    'Renew passport is on Sunday 1 November now.',
    '+ Renew passport: Sun 1 Nov 50m',
  ],
  [
    'coffee with jonas tmrw at 11',
    'Added: Coffee with jonas (tomorrow 11:00).',
    '+ Coffee with jonas: Thu 15 Oct 11:00 30m',
  ],
  [
    'i work at the cafe saturdays 9-3',
    'Work at the café (Saturday 9:00–15:00) is changed.',
    '+ [week] Work at the café: every Sat 09:00-15:00',
  ],
  [
    'ok so i got an essay on genes due next friday havent started',
    'Added: Essay on genes (due 23 Oct). 5 pieces in all. One day is carrying more than it usually holds.',
    '+ Essay on genes: Wed 14 Oct 50m, due Fri 23 Oct; Thu 15 Oct 50m, due Fri 23 Oct; Sat 17 Oct 50m, due Fri 23 Oct; Sun 18 Oct 50m, due Fri 23 Oct; Tue 20 Oct 50m, due Fri 23 Oct',
  ],
  [
    'sick note has to be at work by fri noon',
    'Added: Sick note has to be at work (due Friday 12:00).',
    '+ Sick note has to be at work: Fri 16 Oct 50m, due Fri 16 OctT12:00',
  ],
  [
    'garage rang tyres are in, go thurs after the dentist',
    'Added: Go after the dentist (tomorrow).',
    '+ Go after the dentist: Thu 15 Oct 50m, "garage rang tyres are in"',
  ],
  [
    'spanish lesson friday at 8pm',
    'Added: Spanish lesson (Friday 20:00).',
    '+ Spanish lesson: Fri 16 Oct 20:00 1h',
  ],
  [
    'got milk and eggs they had no bread',
    'Ticked off the list: milk and eggs.',
    '+ Groceries: Wed 14 Oct 20m, ✓milk+✓eggs+bread',
  ],
  [
    'dropped the bike off this morning its ready tuesday',
    'Bike to the repair shop is done. I left this as it is, and it is still in the box: "dropped the bike off this morning its ready tuesday".',
    '+ Bike to the repair shop: done',
  ],
  ['is the passport done?', 'Renew passport is still open.'],
  ['did i pay the rent??', 'Pay rent is still open. It is due tomorrow 18:00.'],
  [
    'did the washing and rang mum',
    'Laundry is done. Call mum is done.',
    '+ Laundry: done',
    '+ Call mum: done',
  ],
  [
    'ring mum at 7 tonight instead, and what time is the landlord',
    'Call mum is at 19:00 now. Call with the landlord is on Wednesday 14 October at 16:00.',
    '+ Call mum: Wed 14 Oct 19:00 15m',
  ],
  ['dinner w ana is off :(', 'Dinner with Ana is off your plan.', '- Dinner with Ana'],
  [
    'dentist rang, its half 3 now not 11',
    'Dentist moved from Thursday 15 October at 11:00 to Thursday 15 October at 15:30.',
    '+ Dentist: Thu 15 Oct 15:30 1h',
  ],
  ['whens the dentist again', 'Dentist is on Thursday 15 October at 11:00.'],
  [
    'bin the thank you cards im never going to write them',
    'Write thank-you cards is off your plan.',
    '- Write thank-you cards',
  ],
  [
    'ugh',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'I have finished to read the chapter 4 already yesterday',
    'Read chapter 4 is done.',
    '+ Read chapter 4: done',
  ],
  [
    'got milk and bread but they had no eggs',
    'Ticked off the list: milk and bread.',
    '+ Groceries: Wed 14 Oct 20m, ✓milk+eggs+✓bread',
  ],
  [
    'move it to friday',
    'Which one do you mean? | Call with the landlord (Wednesday 14 October at 16:00) | Essay on Kant (Wednesday 14 October) | Tax return (Wednesday 14 October) | Laundry (Wednesday 14 October) | None of these',
  ],
  [
    'its chapter 5 not 4 i have to read',
    'Read chapter 5 is changed.',
    '- Read chapter 4',
    '+ Read chapter 5: Thu 15 Oct 40m',
  ],
  [
    'i havent slept and i shouted at her this morning and now i feel awful',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'is there an hour anywhere today where i can just lie down',
    'You are free from 10:15 to 14:00. Also 18:00–23:00.',
  ],
  ['When am I free tomorrow?', 'You are free from 9:00 to 11:00. Also 12:00–18:00 and 19:30–23:00.'],
  ['Am I free tomorrow at 14:00?', 'You are free from 14:00 to 18:00. Also 19:30–23:00.'],
  [
    'no wait dinner with ana is thursday not friday',
    'Dinner with Ana moved from Friday 16 October at 19:00 to Thursday 15 October at 19:00.',
    '+ Dinner with Ana: Thu 15 Oct 19:00 2h',
  ],
  [
    'cancel the optician, thank you cards can go too, keep the passport',
    'Optician is off your plan. Write thank-you cards is off your plan. Renew passport stays as it is.',
    '- Optician',
    '- Write thank-you cards',
  ],
  [
    'missed gym monday again can i do it thurs instead',
    'Gym is once more on Thursday 15 October at 17:00.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00; every Fri 17:00-18:00; Thu 15 Oct 17:00-18:00',
  ],
  [
    'no football tmrw my knees messed up',
    'Off your plan on Thursday 15 October: Football.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct',
  ],
  [
    'groceries done laundry done kitchen lol no',
    'Groceries is done. Laundry is done. Clean the kitchen stays as it is.',
    '+ Laundry: done',
    '+ Groceries: done, milk+eggs+bread',
  ],
  [
    "rent's paid, landlord thing also done he rang early",
    'Pay rent is done. Call with the landlord is done.',
    '+ Call with the landlord: done',
    '+ Pay rent: done, due Thu 15 OctT18:00',
  ],
  // Only what can be done becomes work
  [
    'swapped with lena so im not in on saturday, doing friday 5-11 instead',
    'Work at the café moved from Saturday 17 October at 9:00 to Friday 16 October at 17:00.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Fri 16 Oct 17:00-23:00',
  ],
  ['can i still fit gym in today or nah', 'Gym is on Wednesday 14 October at 17:00.'],
  ['forgot my meds this morning', 'Medication stays as it is.'],
  [
    'spoke to jonas on the phone so dont need to write him anymore',
    'Reply to Jonas is done.',
    '+ Reply to Jonas: done',
  ],
  ['train tix booked 89 eur ouch', 'Book train tickets is done.', '+ Book train tickets: done'],
  // From now on
  [
    'gym on friday starts at 18:00',
    'Gym moved from Friday 16 October at 17:00 to Friday 16 October at 18:00.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00; every Fri 17:00-18:00 not Fri 16 Oct; Fri 16 Oct 18:00-19:00',
  ],
  [
    'i have panic attacks before exams',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'an hour on the essay yesterday',
    '1h of Essay on Kant is done, 7h 20m is left.',
    '+ Essay on Kant: Wed 14 Oct 2h 20m, due Sat 17 Oct; Thu 15 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  [
    'ring the vet, piano lesson tomorrow',
    'Added: Ring the vet and Piano lesson (tomorrow).',
    '+ Ring the vet: Wed 14 Oct 15m',
    '+ Piano lesson: Thu 15 Oct 1h',
  ],
  [
    'gym at 6 from now on',
    'Gym is at 18:00 now.',
    '+ [week] Gym: every Mon 18:00-19:00; every Wed 18:00-19:00; every Fri 18:00-19:00',
  ],
  // What goes on, what is felt and what is guessed makes no work and takes none away
  [
    'Can you shove gym to 6 today, landlord always talks forever',
    'Gym moved from Wednesday 14 October at 17:00 to Wednesday 14 October at 18:00.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00 not Wed 14 Oct; every Fri 17:00-18:00; Wed 14 Oct 18:00-19:00',
  ],
  [
    'oat milk not milk. and coffee, bin bags, that pasta Ana likes',
    '4 more on the list of Groceries. Ticked off the list: milk.',
    '+ Groceries: Wed 14 Oct 20m, ✓milk+eggs+bread+oat milk+coffee+bin bags+pasta Ana likes',
  ],
  [
    "Sat shift swapped w/ Lena, I'm doing Sunday 12–5 instead. Just this week.",
    'Work at the café moved from Saturday 17 October at 9:00 to Sunday 18 October at 12:00.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sun 18 Oct 12:00-17:00',
  ],
  [
    "can we pretend the tax return doesn't exist until the essay is in",
    'Tax return is off that day. It comes back tomorrow.',
    '+ Tax return: Thu 15 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
  ],
  [
    "Don't book the train tickets, Ana already did. I owe her 43,90",
    'Added: I owe her 43,90. Book train tickets is off your plan.',
    '- Book train tickets',
    '+ I owe her 43,90: Wed 14 Oct 50m',
  ],
  [
    "ok so I did about an hour and a half of Kant last night after i'd closed this, forgot to say",
    '1h 30m of Essay on Kant is done, 6h 50m is left.',
    '+ Essay on Kant: Wed 14 Oct 1h 50m, due Sat 17 Oct; Thu 15 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  ['hungry', 'All right. Nothing in your plan has changed.'],
  [
    'thing with the landlord is moved',
    'When is "Call with the landlord"? | Thursday 15 October | Monday 19 October | Skip this question',
  ],
  [
    'essay is IN. submitted. three days early who am i',
    'Essay on Kant is done.',
    '+ Essay on Kant: done, due Sat 17 Oct; done, due Sat 17 Oct; done, due Sat 17 Oct',
  ],
  [
    "im not going to the seminar today, its fine, Priya's sending me her notes",
    'Off your plan on Wednesday 14 October: Seminar Statistics.',
    '+ [week] Seminar Statistics: every Wed 14:00-15:30 not Wed 14 Oct',
  ],
  [
    'Invoices for March, Anna and the landlord',
    'Added: Invoices for March, Anna and the landlord.',
    '+ Invoices for March, Anna and the landlord: Wed 14 Oct 50m',
  ],
  ['do kant for 30 minutes', 'Next up: Essay on Kant.'],
  [
    'library books back by friday or its €12',
    'Added: Library books back (due Friday).',
    '+ Library books back: Wed 14 Oct 50m, due Fri 16 Oct, "Library books back or its €12"',
  ],
  ["Delete please the football, I don't play anymore", 'Football is off your plan.', '- [week] Football'],
  // What is denied, thought, heard or asked changes nothing, and neither does what is said of another thing
  ['dont cancel the dentist', 'Dentist stays as it is.'],
  ['i dont want to cancel dinner with ana', 'Dinner with Ana stays as it is.'],
  ['told jonas i cant come to football', 'Reply to Jonas stays as it is.'],
  ['the kitchen sink is off', 'All right. Nothing in your plan has changed.'],
  [
    'skip breakfast before the dentist',
    'Added: Skip breakfast before the dentist (due today).',
    '+ Skip breakfast before the dentist: Wed 14 Oct 50m, due Wed 14 Oct',
  ],
  [
    'i always miss the meds at 8 can we make it 9',
    'Medication is at 9:00 now.',
    '+ [routine] Medication: 09:00',
  ],
  [
    'swapped with marie so im at the cafe sunday 10 to 3 and not saturday',
    'Work at the café moved from Saturday 17 October at 9:00 to Sunday 18 October at 10:00.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sun 18 Oct 10:00-15:00',
  ],
  [
    'everything is too much today',
    'That sounds like a lot. This stays: Essay on Kant, Physics problem set, Presentation slides, and Call mum. This can wait until Monday 19 October: Tax return, Laundry, Groceries, Clean the kitchen, and Renew passport. changed 5.',
    '+ Tax return: Mon 19 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Tue 20 Oct 30m',
    '+ Groceries: Wed 21 Oct 20m, milk+eggs+bread',
    '+ Clean the kitchen: Wed 21 Oct 30m',
    '+ Renew passport: Wed 21 Oct 50m',
  ],
  ['cant get started', 'Start with Essay on Kant (1 of 3), for 50m.'],
  ['take eggs off the list', 'Ticked off the list: eggs.', '+ Groceries: Wed 14 Oct 20m, milk+✓eggs+bread'],
  ['is the rent paid', 'Pay rent is still open. It is due tomorrow 18:00.'],
  ['mum called', 'I left this as it is, and it is still in the box: "mum called".'],
  ['didnt go to the gym monday, does it matter', 'Gym is on Wednesday 14 October at 17:00.'],
  ['off to the gym', 'Gym is on Wednesday 14 October at 17:00.'],
  ['tried to call mum', 'Call mum stays as it is.'],
  [
    'essay 2h today 3h tomorrow',
    'I left this as it is, and it is still in the box: "essay 2h today 3h tomorrow".',
  ],
  // A reason behind it is no part of it
  [
    'cancel the landlord call he texted',
    'Call with the landlord is off your plan.',
    '- Call with the landlord',
  ],
  [
    'essay tomorrow i cant look at it anymore',
    'Essay on Kant moved from Wednesday 14 October to Thursday 15 October.',
    '+ Essay on Kant: Thu 15 Oct 3h 20m, due Sat 17 Oct; Thu 15 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  // One day or hour put right by another
  [
    'dentist is at 11:30 not 11',
    'Dentist moved from Thursday 15 October at 11:00 to Thursday 15 October at 11:30.',
    '+ Dentist: Thu 15 Oct 11:30 1h',
  ],
  [
    'can the landlord call be at 5',
    'Call with the landlord moved from Wednesday 14 October at 16:00 to Wednesday 14 October at 17:00.',
    '+ Call with the landlord: Wed 14 Oct 17:00 15m',
  ],
  [
    'laundry done, kitchen done, mum tomorrow',
    'Laundry is done. Clean the kitchen is done. Call mum moved from Wednesday 14 October to Thursday 15 October.',
    '+ Laundry: done',
    '+ Call mum: Thu 15 Oct 15m',
    '+ Clean the kitchen: done',
  ],
  [
    'football 7pm this week',
    'Football moved from Thursday 15 October at 18:00 to Thursday 15 October at 19:00.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct; Thu 15 Oct 19:00-20:30',
  ],
  [
    'working sunday instead of saturday this week',
    'Work at the café moved from Saturday 17 October at 9:00 to Sunday 18 October at 9:00.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sun 18 Oct 09:00-14:00',
  ],
  [
    'change gym to tues and thurs',
    'Gym (Tuesday and Thursday) is changed.',
    '+ [week] Gym: every Tue 17:00-18:00; every Thu 17:00-18:00',
  ],
  ['meds at 7:30 from now on', 'Medication is at 7:30 now.', '+ [routine] Medication: 07:30'],
  // Named in a list, it is the one that stands there
  [
    'tmrw: dentist, rent, post office, write back jonas',
    'Added: Post office (tomorrow). Dentist stays as it is. Pay rent is there already. Reply to Jonas stays as it is.',
    '+ Post office: Thu 15 Oct 15m',
  ],
  ['laundry n dishes today', 'Added: Dishes (today). Laundry stays as it is.', '+ Dishes: Wed 14 Oct 50m'],
  ['rent rent rent dont let me forget', 'Pay rent stays as it is.'],
  // Lists, goals and what was done
  ['got the groceries', 'Groceries is done.', '+ Groceries: done, milk+eggs+bread'],
  ['dont need eggs', 'Ticked off the list: eggs.', '+ Groceries: Wed 14 Oct 20m, milk+✓eggs+bread'],
  ['no milk', 'Already on the list: milk.'],
  ['wheres my shopping list', 'On the list of Groceries: milk, eggs and bread.'],
  ['remove spanish goal', 'Learn Spanish is off your plan.', '- Learn Spanish', '- [goal] Learn Spanish'],
  ['kitchen only took 10 min lol done', 'Clean the kitchen is done.', '+ Clean the kitchen: done'],
  [
    'essay took me 3 hrs today',
    '3h of Essay on Kant is done, 5h 20m is left.',
    '+ Essay on Kant: Wed 14 Oct 20m, due Sat 17 Oct; Thu 15 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  [
    'what did i get done this week',
    'Nothing is ticked off yet. What you did without ticking it counts all the same.',
  ],
  [
    'only 3 things today pls',
    'Moved to another day: Tax return, Laundry, Groceries, Call mum and Clean the kitchen. Still there: Call with the landlord, Essay on Kant, Physics problem set, Presentation slides, Seminar Statistics and Gym.',
    '+ Tax return: Thu 15 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Thu 15 Oct 30m',
    '+ Groceries: Thu 15 Oct 20m, milk+eggs+bread',
    '+ Call mum: Thu 15 Oct 15m',
    '+ Clean the kitchen: Thu 15 Oct 30m',
  ],
  ['why is there so much stuff today', "I can't answer that. Your words are still in the box."],
  // A whole day is the one that was named
  [
    'two hours of essay tomorrow and half an hour of physics on friday',
    'Essay on Kant moved from Wednesday 14 October to Thursday 15 October. Physics problem set moved from Wednesday 14 October to Friday 16 October.',
    '+ Essay on Kant: Thu 15 Oct 3h 20m, due Sat 17 Oct; Thu 15 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
    '+ Physics problem set: Fri 16 Oct 50m, due Mon 19 Oct; Thu 15 Oct 50m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Sat 17 Oct 50m, due Mon 19 Oct',
  ],
  [
    'gym three times a week, at most 2 hours of games a day',
    'Added: Gym (3 times a week) and Games (at most 2h a day). 6 pieces in all. 2 days are carrying more than they usually hold.',
    '+ Gym: Thu 15 Oct 1h; Sat 17 Oct 1h; Tue 20 Oct 1h; Thu 22 Oct 1h; Sat 24 Oct 1h',
    '+ [goal] Gym: active  0min 0',
    '+ [goal] Games: active  0min 0',
  ],
  [
    'dinner at 8 with Ben on saturday',
    'Added: Dinner with Ben (Saturday 20:00).',
    '+ Dinner with Ben: Sat 17 Oct 20:00 2h',
  ],
  [
    'at most 2 hours of games a day, call dad',
    'Added: Games (at most 2h a day) and Call dad.',
    '+ Call dad: Wed 14 Oct 15m',
    '+ [goal] Games: active  0min 0',
  ],
  ['cancel all lectures', 'That one stays as it was.'],
  [
    'no work on sundays',
    'Added: Kept free. That time is kept free every week.',
    '+ [week] Kept free: every Sun 00:00-24:00 free',
  ],
  [
    'no work on friday and saturday',
    'Off your plan on Saturday 17 October: Work at the café.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct',
  ],
  ['drop all biology lectures', 'Lecture Biology is off your plan.', '- [week] Lecture Biology'],
  [
    'cancel all lectures next week',
    'Off your plan on Monday 19 October: Lecture Biology.',
    '+ [week] Lecture Biology: every Mon 10:00-12:00 not Mon 19 Oct',
  ],
  [
    'cancel all of thursday',
    'Off your plan on Thursday 15 October: Football and Dentist. Moved to another day: Essay on Kant, Reply to Jonas, Read chapter 4, Physics problem set, Presentation slides, Run 10 km and Learn Spanish. Still there: Pay rent.',
    '- Dentist',
    '+ Essay on Kant: Wed 14 Oct 3h 20m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
    '+ Reply to Jonas: Fri 16 Oct 10m',
    '+ Read chapter 4: Fri 16 Oct 40m',
    '+ Physics problem set: Wed 14 Oct 50m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Sat 17 Oct 50m, due Mon 19 Oct',
    '+ Presentation slides: Wed 14 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
    '+ Run: Fri 16 Oct 30m; Sat 17 Oct 30m; Tue 20 Oct 30m; Thu 22 Oct 30m; Sat 24 Oct 30m',
    '+ Learn Spanish: Fri 16 Oct 50m; Sat 17 Oct 50m; Tue 20 Oct 50m; Thu 22 Oct 50m; Sat 24 Oct 50m',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct',
  ],
  [
    'gym only mon and wed from now on',
    'Gym (Monday and Wednesday) is changed.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00',
  ],
  [
    'put physics and slides on sunday',
    'Physics problem set moved from Wednesday 14 October to Sunday 18 October. Presentation slides moved from Wednesday 14 October to Sunday 18 October.',
    '+ Physics problem set: Sun 18 Oct 50m, due Mon 19 Oct; Thu 15 Oct 50m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Sat 17 Oct 50m, due Mon 19 Oct',
    '+ Presentation slides: Sun 18 Oct 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  [
    'moved dentist to the 22nd, 3pm',
    'Dentist moved from Thursday 15 October at 11:00 to Thursday 22 October at 15:00.',
    '+ Dentist: Thu 22 Oct 15:00 1h',
  ],
  [
    'laundry: done. groceries: tomorrow',
    'Laundry is done. Groceries moved from Wednesday 14 October to Thursday 15 October.',
    '+ Laundry: done',
    '+ Groceries: Thu 15 Oct 20m, milk+eggs+bread',
  ],
  [
    'cant do physics today, tomorrow then',
    'Physics problem set moved from Wednesday 14 October to Thursday 15 October.',
    '+ Physics problem set: Thu 15 Oct 50m, due Mon 19 Oct; Thu 15 Oct 50m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Sat 17 Oct 50m, due Mon 19 Oct',
  ],
  [
    'finish slides by tues',
    'Presentation slides (due Tuesday) is changed.',
    '+ Presentation slides: Wed 14 Oct 50m, due Tue 20 Oct; Thu 15 Oct 50m, due Tue 20 Oct; Fri 16 Oct 50m, due Tue 20 Oct; Sat 17 Oct 50m, due Tue 20 Oct; Sun 18 Oct 50m, due Tue 20 Oct',
  ],
  [
    'need a birthday present for mum by nov 2',
    'Added: Birthday present for mum (due 2 Nov).',
    '+ Birthday present for mum: Sun 18 Oct 50m, due Mon 2 Nov',
  ],
  [
    'add 30 min to the essay',
    'Essay on Kant is 8h 50m of work now.',
    '+ Essay on Kant: Wed 14 Oct 3h 20m, due Sat 17 Oct; Thu 15 Oct 3h 20m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  // What is not understood is left, and nothing is made of it
  [
    'ana cant do friday',
    'When is "Dinner with Ana"? | Thursday 15 October | Monday 19 October | Skip this question',
  ],
  [
    'swap gym and football this week',
    'I left this as it is, and it is still in the box: "swap gym and football this week".',
  ],
  ['paid the landlord', 'Call with the landlord stays as it is.'],
  ['rent is 650 btw', 'Pay rent stays as it is.'],
  ['skip', 'I left this as it is, and it is still in the box: "skip".'],
  [
    'stop the spanish thing for now',
    'Learn Spanish is off your plan.',
    '- Learn Spanish',
    '- [goal] Learn Spanish',
  ],
  ['ok', 'I am here. Tell me what there is to do, or what has changed.'],
  [
    'skip gym and football this week',
    'Off your plan on Wednesday 14 October: Gym. Off your plan on Friday 16 October: Gym. Off your plan on Thursday 15 October: Football.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00 not Wed 14 Oct; every Fri 17:00-18:00 not Fri 16 Oct',
  ],
  [
    'rent paid, laundry on, mum called',
    'Pay rent is done. Laundry stays as it is.',
    '+ Pay rent: done, due Thu 15 OctT18:00',
  ],
  ['everything done except laundry', 'Laundry stays as it is.'],
  ['jonas thinks football is off, need to check', 'Football stays as it is.'],
  // What was done of it, what is wanted by when, and what takes the place of another
  [
    'from next week football is tuesdays 7pm',
    'Football (Tuesday 19:00–20:30) is changed.',
    '+ [week] Football: every Thu 18:00-19:30 until Sun 18 Oct; every Tue 19:00-20:30 from Mon 19 Oct',
  ],
  [
    'football every tuesday instead of every wednesday',
    'Football (Tuesday) is changed.',
    '+ [week] Football: every Tue 18:00-19:30',
  ],
  [
    'swap laundry and groceries',
    'I left this as it is, and it is still in the box: "swap laundry and groceries".',
  ],
  [
    'passport has been sitting there forever, want it done this week',
    'Renew passport (due Sunday) is changed.',
    '+ Renew passport: Thu 15 Oct 50m, due Sun 18 Oct',
  ],
  [
    '45 min on taxes just now, hurts',
    '45m of Tax return is done, 2h 35m is left.',
    '+ Tax return: Wed 14 Oct 5m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
  ],
  [
    'bike shop is closed saturdays apparently so friday',
    'Bike to the repair shop moved from Saturday 17 October to Friday 16 October.',
    '+ Bike to the repair shop: Fri 16 Oct 50m',
  ],
  [
    'thats prob an hour off the taxes',
    'Tax return is 2h 20m of work now.',
    '+ Tax return: Tue 20 Oct 50m, due Wed 4 Nov; Sat 24 Oct 50m, due Wed 4 Nov; Thu 29 Oct 50m, due Wed 4 Nov',
  ],
  [
    'get rid of the reading before bed thing, i never do it',
    'Read before bed is off your plan.',
    '- [routine] Read before bed',
  ],
  [
    'parents evening on the 22nd, 6 till 7.30',
    'Added: Parents evening (22 Oct 18:00).',
    '+ Parents evening: Thu 22 Oct 18:00 1h 30m',
  ],
  ['mum isnt reachable before 7', 'Call mum is at 19:00 now.', '+ Call mum: Wed 14 Oct 19:00 15m'],
  [
    'not doing the groceries today. tomorrow after the dentist',
    'Groceries moved from Wednesday 14 October to Thursday 15 October at 12:00.',
    '+ Groceries: Thu 15 Oct 12:00 50m, milk+eggs+bread',
  ],
  [
    'started laundry, did 2 of 6 problems of the physics set',
    'Laundry stays as it is. 1h 5m of Physics problem set is done, 2h 15m is left.',
    '+ Physics problem set: done, due Mon 19 Oct; Thu 15 Oct 35m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Sat 17 Oct 50m, due Mon 19 Oct',
  ],
  ['asdf', 'I left this as it is, and it is still in the box: "asdf".'],
  // Until when it goes on
  [
    'football 6 to 8 this thursday',
    'Football (18:00–20:00) is changed.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct; Thu 15 Oct 18:00-20:00',
  ],
  [
    'football ends at 8 this thursday',
    'Football (18:00–20:00) is changed.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct; Thu 15 Oct 18:00-20:00',
  ],
  [
    'i stay until 4 at work on saturday',
    'Work at the café (9:00–16:00) is changed.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sat 17 Oct 09:00-16:00',
  ],
  ['football is at 7 now', 'Football is at 19:00 now.', '+ [week] Football: every Thu 19:00-20:30'],
  [
    'Working sunday instead of sat this week 9-2',
    'Work at the café moved from Saturday 17 October at 9:00 to Sunday 18 October at 9:00.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sun 18 Oct 09:00-14:00',
  ],
  ['wed lab 14-17', 'Added: Lab (today 14:00).', '+ Lab: Wed 14 Oct 14:00 3h'],
  // Before something, later than planned, and on that very day
  [
    'remind me 1h before the dentist',
    'Added: Dentist 11:00 (tomorrow 10:00).',
    '+ Dentist 11:00: Thu 15 Oct 10:00 5m',
  ],
  ['finished one of the physics problems', 'Physics problem set stays as it is.'],
  ['lecture wed 4-6', 'Added: Lecture (today 16:00).', '+ Lecture: Wed 14 Oct 16:00 2h'],
  // As it is said in passing
  [
    'on saturday im working till 3',
    'Work at the café (9:00–15:00) is changed.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sat 17 Oct 09:00-15:00',
  ],
  [
    'my shift on saturday starts at 10 now',
    'Work at the café (Saturday 10:00–15:00) is changed.',
    '+ [week] Work at the café: every Sat 10:00-15:00',
  ],
  [
    'no work this saturday',
    'Off your plan on Saturday 17 October: Work at the café.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct',
  ],
  ['football is on fridays now', 'Football (Friday) is changed.', '+ [week] Football: every Fri 18:00-19:30'],
  [
    'did the dishes and the laundry',
    'Laundry is done. I left this as it is, and it is still in the box: "did the dishes".',
    '+ Laundry: done',
  ],
  ["cancel the optician i'll rebook", 'Optician is off your plan.', '- Optician'],
  [
    'essay needs 2 more hours than i thought',
    'Essay on Kant is 10h 20m of work now.',
    '+ Essay on Kant: Wed 14 Oct 4h 10m, due Sat 17 Oct; Thu 15 Oct 3h 20m, due Sat 17 Oct; Fri 16 Oct 3h 20m, due Sat 17 Oct',
  ],
  [
    'slides are about halfway',
    '2h 5m of Presentation slides is done, 2h 5m is left.',
    '+ Presentation slides: done, due Thu 22 Oct; done, due Thu 22 Oct; Fri 16 Oct 25m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  ['i quit football', 'Football is off your plan.', '- [week] Football'],
  ['finished chapter 4 on the train', 'Read chapter 4 is done.', '+ Read chapter 4: done'],
  [
    'get rid of eggs from the list',
    'Ticked off the list: eggs.',
    '+ Groceries: Wed 14 Oct 20m, milk+✓eggs+bread',
  ],
  [
    'will i get the essay done by saturday',
    'Essay on Kant is still open. It is due Saturday. 8h 20m to go, and it fits into 3 days.',
  ],
  ['5 slides done, 10 to go', 'Presentation slides stays as it is.'],
  ['leave me alone til 3', 'Today starts at 15:00.', '+ [dayStarts]: Wed 14 Oct 15:00'],
  [
    'seminar ends at 3 today',
    'Seminar Statistics (14:00–15:00) is changed.',
    '+ [week] Seminar Statistics: every Wed 14:00-15:30 not Wed 14 Oct; Wed 14 Oct 14:00-15:00',
  ],
  [
    'can we do football on friday this week',
    'Football moved from Thursday 15 October at 18:00 to Friday 16 October at 18:00.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct; Fri 16 Oct 18:00-19:30',
  ],
  [
    'reading before bed at 10:30 from now on',
    'Read before bed is at 22:30 now.',
    '+ [routine] Read before bed: 22:30',
  ],
  [
    'work is cancelled on saturday',
    'Off your plan on Saturday 17 October: Work at the café.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct',
  ],
  [
    'push the slides to friday',
    'Presentation slides moved from Wednesday 14 October to Friday 16 October.',
    '+ Presentation slides: Fri 16 Oct 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  [
    'gym only mondays and fridays now',
    'Gym (Monday and Friday) is changed.',
    '+ [week] Gym: every Mon 17:00-18:00; every Fri 17:00-18:00',
  ],
  // What belongs to another thing, and what goes off a day only
  [
    'essay for english, 1200 words, due in 10 days',
    'Added: Essay for english, 1200 words (due 24 Oct). 5 pieces in all. One day is carrying more than it usually holds.',
    '+ Essay for english, 1200 words: Wed 14 Oct 50m, due Sat 24 Oct; Thu 15 Oct 50m, due Sat 24 Oct; Sat 17 Oct 50m, due Sat 24 Oct; Mon 19 Oct 50m, due Sat 24 Oct; Wed 21 Oct 50m, due Sat 24 Oct',
  ],
  [
    'slides by wednesday please',
    'Presentation slides (due 21 Oct) is changed.',
    '+ Presentation slides: Wed 14 Oct 50m, due Wed 21 Oct; Thu 15 Oct 50m, due Wed 21 Oct; Fri 16 Oct 50m, due Wed 21 Oct; Sat 17 Oct 50m, due Wed 21 Oct; Sun 18 Oct 50m, due Wed 21 Oct',
  ],
  [
    'remove laundry and groceries from today',
    'Laundry is off that day. It comes back tomorrow. Groceries is off that day. It comes back tomorrow.',
    '+ Laundry: Thu 15 Oct 30m',
    '+ Groceries: Thu 15 Oct 20m, milk+eggs+bread',
  ],
  [
    'paid the rent and booked the tickets, now the essay',
    'Pay rent is done. Book train tickets is done. Next up: Essay on Kant.',
    '+ Pay rent: done, due Thu 15 OctT18:00',
    '+ Book train tickets: done',
  ],
  ['no more physics, i dropped the class', 'Physics problem set is off your plan.', '- Physics problem set'],
  [
    'seminar got moved to thursday 2pm this week',
    'Seminar Statistics moved from Wednesday 14 October at 14:00 to Thursday 15 October at 14:00.',
    '+ [week] Seminar Statistics: every Wed 14:00-15:30 not Wed 14 Oct; Thu 15 Oct 14:00-15:30',
  ],
  [
    'landlord cant do today, same time tmrw',
    'Call with the landlord moved from Wednesday 14 October at 16:00 to Thursday 15 October at 16:00.',
    '+ Call with the landlord: Thu 15 Oct 16:00 15m',
  ],
  [
    'one hour into the slides',
    '1h of Presentation slides is done, 3h 10m is left.',
    '+ Presentation slides: done, due Thu 22 Oct; Thu 15 Oct 40m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  [
    'dentist cant do 11 she said 2.15 instead',
    'Dentist moved from Thursday 15 October at 11:00 to Thursday 15 October at 14:15.',
    '+ Dentist: Thu 15 Oct 14:15 1h',
  ],
  [
    'forget the bike shop its too far',
    'Bike to the repair shop is off your plan.',
    '- Bike to the repair shop',
  ],
  [
    'football finishes at 7 tmrw',
    'Football (18:00–19:00) is changed.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct; Thu 15 Oct 18:00-19:00',
  ],
  [
    'cleaned half the kitchen',
    '15m of Clean the kitchen is done, 15m is left.',
    '+ Clean the kitchen: Wed 14 Oct 15m',
  ],
  [
    'laundry done, fold it tonight',
    'Added: Fold laundry (today). Laundry is done.',
    '+ Laundry: done',
    '+ Fold laundry: Wed 14 Oct 50m',
  ],
  [
    'water the plants on mondays instead',
    'Water the plants (Monday) is changed.',
    '+ Water the plants: Mon 19 Oct 10m; Mon 26 Oct 10m',
  ],
  [
    'whats due this week',
    'Essay on Kant is still open. It is due Saturday. 8h 20m of it are left. Pay rent is still open. It is due tomorrow 18:00.',
  ],
  ['when does my cafe shift end', 'Work at the café (9:00–14:00) is on Saturday 17 October.'],
  ['auntie jean passed her driving test!!', 'That is good to hear. Nothing in your plan has changed.'],
  [
    'essay for biology due 12 nov, 40 min',
    'Added: Essay for biology (due 12 Nov).',
    '+ Essay for biology: Sun 18 Oct 40m, due Thu 12 Nov',
  ],
  [
    'what have i got next week',
    'Fixed Monday: Optician at 9:30, Lecture Biology at 10:00 and Gym at 17:00. Fixed 21 Oct: Seminar Statistics at 14:00 and Gym at 17:00. Fixed 22 Oct: Football at 18:00. Fixed 23 Oct: Gym at 17:00. To do: Tax return, Presentation slides, Run 10 km and Learn Spanish.',
  ],
  [
    'got everything except eggs',
    'I left this as it is, and it is still in the box: "got everything except eggs".',
  ],
  [
    'drop the bike off on the way to work thursday',
    'Added: Drop the bike off on the way (tomorrow).',
    '+ Drop the bike off on the way: Thu 15 Oct 50m, "Drop the bike off on the way to work"',
  ],
  [
    'got a new shift at the cafe wed 5-9',
    'Added: New shift at the cafe (today 17:00).',
    '+ New shift at the cafe: Wed 14 Oct 17:00 4h',
  ],
  [
    'slides 2h',
    'Presentation slides is 2h of work now.',
    '+ Presentation slides: Wed 14 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct',
  ],
  ['an hour on the essay', 'Next up: Essay on Kant.'],
  [
    'tax return done, just need to post it',
    'Added: Post tax return. Tax return is done.',
    '+ Tax return: done, due Wed 4 Nov; done, due Wed 4 Nov; done, due Wed 4 Nov; done, due Wed 4 Nov',
    '+ Post tax return: Wed 14 Oct 50m',
  ],
  ['bio lecture is in room 4 now', 'Lecture Biology stays as it is.'],
  [
    'put off the dentist',
    'When is "Dentist"? | Thursday 15 October | Monday 19 October | Skip this question',
  ],
  [
    'postpone the slides until the essay is done',
    'Presentation slides is off that day. It comes back tomorrow.',
    '+ Presentation slides: Thu 15 Oct 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  [
    'cake for wednesdays bake sale',
    'Added: Cake for wednesdays bake sale (due 21 Oct).',
    '+ Cake for wednesdays bake sale: Sun 18 Oct 50m, due Wed 21 Oct',
  ],
  [
    'chapters 5 to 8 by monday',
    'Added: Chapters 5 to 8 (due Monday).',
    '+ Chapters 5 to 8: Fri 16 Oct 50m, due Mon 19 Oct',
  ],
  [
    'slides wont take 4 hours more like 1',
    'Presentation slides is 1h of work now.',
    '+ Presentation slides: Sun 18 Oct 1h, due Thu 22 Oct',
  ],
  [
    'add oat milk, no normal milk',
    'One more on the list of Groceries.',
    '+ Groceries: Wed 14 Oct 20m, milk+eggs+bread+oat milk',
  ],
  [
    'cheese, onions, tinned tomatoes',
    '3 more on the list of Groceries.',
    '+ Groceries: Wed 14 Oct 20m, milk+eggs+bread+cheese+onions+tinned tomatoes',
  ],
  [
    'eggs and milk bought but no bread left',
    'Ticked off the list: milk and eggs.',
    '+ Groceries: Wed 14 Oct 20m, ✓milk+✓eggs+bread',
  ],
  ['ill ring the bank tomorrow', 'Added: Ring the bank (tomorrow).', '+ Ring the bank: Thu 15 Oct 15m'],
  [
    'safety training 26.10 at 7 in the morning',
    'Added: Safety training (26 Oct 7:00).',
    '+ Safety training: Mon 26 Oct 07:00 1h',
  ],
  [
    'dads pills, collect before 6',
    'Added: Collect dads pills (due today 18:00).',
    '+ Collect dads pills: Wed 14 Oct 10m, due Wed 14 OctT18:00',
  ],
  [
    'doing the food shop tomorow instead',
    'Groceries moved from Wednesday 14 October to Thursday 15 October.',
    '+ Groceries: Thu 15 Oct 20m, milk+eggs+bread',
  ],
  ['at what time i have the call today', 'Call with the landlord is on Wednesday 14 October at 16:00.'],
  [
    'quote for mrs lund, 45 min, need it out by tomorrow noon',
    'Added: Quote for mrs lund (due tomorrow 12:00).',
    '+ Quote for mrs lund: Thu 15 Oct 45m, due Thu 15 OctT12:00',
  ],
  [
    'forget the laundry for now',
    'Laundry is off that day. It comes back tomorrow.',
    '+ Laundry: Thu 15 Oct 30m',
  ],
  ['got the groceries except bread', 'Groceries stays as it is.'],
  ['remind me to call mum at 6', 'Call mum is at 18:00 now.', '+ Call mum: Wed 14 Oct 18:00 15m'],
  [
    'football is cancelled until november',
    'Off your plan on Thursday 15 October: Football. Off your plan on Thursday 22 October: Football. Off your plan on Thursday 29 October: Football.',
    '+ [week] Football: every Thu 18:00-19:30 not Thu 15 Oct, Thu 22 Oct, Thu 29 Oct',
  ],
  [
    'did gym yesterday so skip today',
    'Off your plan on Wednesday 14 October: Gym.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00 not Wed 14 Oct; every Fri 17:00-18:00',
  ],
  [
    'work on the slides at 3',
    'Presentation slides is at 15:00 now.',
    '+ Presentation slides: Wed 14 Oct 15:00 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  ['rent went up to 640', 'Pay rent stays as it is.'],
  ['kitchen and bathroom cleaned', 'Clean the kitchen is done.', '+ Clean the kitchen: done'],
  [
    'cafe wants me at 10 on saturday',
    'Work at the café moved from Saturday 17 October at 9:00 to Saturday 17 October at 10:00.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 17 Oct; Sat 17 Oct 10:00-15:00',
  ],
  ['too tired, just one small thing please', 'Start with Pay rent, for 10m.'],
  [
    'gym closed today',
    'Off your plan on Wednesday 14 October: Gym.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00 not Wed 14 Oct; every Fri 17:00-18:00',
  ],
  ['cancel optician cant afford it', 'Optician is off your plan.', '- Optician'],
  ['call mum after dinner', 'Call mum is at 19:00 now.', '+ Call mum: Wed 14 Oct 19:00 15m'],
  [
    'need to leave for football at 5.30',
    'Added: Leave for football (today 17:30).',
    '+ Leave for football: Wed 14 Oct 17:30 50m',
  ],
  [
    'after the seminar go to the library and return 2 books',
    'Added: Go to the library and return 2 books (today).',
    '+ Go to the library and return 2 books: Wed 14 Oct 50m, due Wed 14 Oct',
  ],
  [
    'wifi is down call the provider',
    'Added: Call the provider.',
    '+ Call the provider: Wed 14 Oct 15m, "wifi is down"',
  ],
  ['skip meds today doc said pause', 'Medication stays as it is.'],
  [
    'move laundry to friday machine broke',
    'Laundry moved from Wednesday 14 October to Friday 16 October.',
    '+ Laundry: Fri 16 Oct 30m',
  ],
  ['no dinner today', 'Dinner with Ana is not in your plan on Wednesday 14 October.'],
  ['call off dinner with ana', 'Dinner with Ana is off your plan.', '- Dinner with Ana'],
  ['meds half done', 'Medication stays as it is.'],
  [
    'swapped my friday gym with leo, i go sunday 12-2 instead this week',
    'Gym moved from Friday 16 October at 17:00 to Sunday 18 October at 12:00.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00; every Fri 17:00-18:00 not Fri 16 Oct; Sun 18 Oct 12:00-14:00',
  ],
  [
    'leo takes my saturday shift next week',
    'Off your plan on Saturday 24 October: Work at the café.',
    '+ [week] Work at the café: every Sat 09:00-14:00 not Sat 24 Oct',
  ],
  [
    'tax return extended by 3 days',
    'Tax return (due 7 Nov) is changed.',
    '+ Tax return: Fri 23 Oct 50m, due Sat 7 Nov; Mon 26 Oct 50m, due Sat 7 Nov; Fri 30 Oct 50m, due Sat 7 Nov; Mon 2 Nov 50m, due Sat 7 Nov',
  ],
  ['essay extended', 'I left this as it is, and it is still in the box: "essay extended".'],
  ['kant on the 11th feb', 'I left this as it is, and it is still in the box: "kant on the 11th feb".'],
  ['dinner with my parents', 'Added: Dinner with my parents.', '+ Dinner with my parents: Wed 14 Oct 2h'],
  ['an hour of guitar after dinner', 'Added: Guitar.', '+ Guitar: Wed 14 Oct 1h'],
  [
    'presentation of english on tuesday',
    'Added: Presentation of english (Tuesday).',
    '+ Presentation of english: Tue 20 Oct 1h',
  ],
  [
    'did a bit of the kitchen, rest on friday',
    'Clean the kitchen moved from Wednesday 14 October to Friday 16 October.',
    '+ Clean the kitchen: Fri 16 Oct 30m',
  ],
  [
    'optician: need another day',
    'When is "Optician"? | Thursday 15 October | Monday 19 October | Skip this question',
  ],
  [
    'call with the landlord not today, he has no time',
    'When is "Call with the landlord"? | Thursday 15 October | Monday 19 October | Skip this question',
  ],
  [
    "shift friday's gym to sunday",
    'Gym moved from Friday 16 October at 17:00 to Sunday 18 October at 17:00.',
    '+ [week] Gym: every Mon 17:00-18:00; every Wed 17:00-18:00; every Fri 17:00-18:00 not Fri 16 Oct; Sun 18 Oct 17:00-18:00',
  ],
  ['delete the 4pm', 'Call with the landlord is off your plan.', '- Call with the landlord'],
  ['cancel my 11 tomorrow', 'Dentist is off your plan.', '- Dentist'],
  ['cancel the 3pm', 'I left this as it is, and it is still in the box: "cancel the 3pm".'],
  [
    'dentist is in the afternoon now, 4pm',
    'Dentist moved from Thursday 15 October at 11:00 to Thursday 15 October at 16:00.',
    '+ Dentist: Thu 15 Oct 16:00 1h',
  ],
  [
    'dog to the vet sat 15.30 nothing to eat before',
    'Added: Dog to the vet (Saturday 15:30).',
    '+ Dog to the vet: Sat 17 Oct 15:30 1h, "Dog to the vet nothing to eat"',
  ],
  [
    'physio mon and wed 9am for the next 4 weeks',
    'Added: Physio (Mon and Wed 9:00). 2 pieces in all. It is in your week.',
    '+ [week] Physio: every Mon 09:00-10:00 until Tue 10 Nov; every Wed 09:00-10:00 until Tue 10 Nov',
  ],
  [
    'up at 2.30 fri for the market order',
    'Added: Up for the market order (Friday 2:30).',
    '+ Up for the market order: Fri 16 Oct 02:30 1h',
  ],
  [
    'schmidt wedding 25 oct 11 til midnight',
    'Added: Schmidt wedding (25 Oct 11:00).',
    '+ Schmidt wedding: Sun 25 Oct 11:00 13h',
  ],
  [
    'burnt a whole tray of croissants ugh',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'quote for the bathroom in mill lane has to go out thurs',
    'Added: Quote for the bathroom in mill lane (due tomorrow).',
    '+ Quote for the bathroom in mill lane: Wed 14 Oct 50m, due Thu 15 Oct',
  ],
  [
    'cab has its mot monday 7.30',
    'Added: Cab has its mot (Monday 7:30).',
    '+ Cab has its mot: Mon 19 Oct 07:30 1h',
  ],
  [
    'set up vpn by friday and the safety training thats 45 min',
    'Added: Set up vpn (due Friday) and Safety training.',
    '+ Set up vpn: Wed 14 Oct 50m, due Fri 16 Oct',
    '+ Safety training: Wed 14 Oct 45m',
  ],
  [
    'maths test fri need to revise like 2h',
    'Added: Maths test (Friday), Maths test: past papers and weak spots (due Friday) and Maths test: review and recall (due Friday). The date and the preparation for it are two separate things here.',
    '+ Maths test: Fri 16 Oct 1h',
    '+ Maths test: past papers and weak spots: Wed 14 Oct 1h 40m, due Fri 16 Oct',
    '+ Maths test: review and recall: Thu 15 Oct 50m, due Fri 16 Oct',
  ],
  [
    'pick up my perscription pharmacy shuts 6.30',
    'Added: Pick up my perscription (due today 18:30).',
    '+ Pick up my perscription: Wed 14 Oct 50m, due Wed 14 OctT18:30',
  ],
  [
    'swimming w leo every sat at 10 starting next week',
    'Added: Swimming w leo (Sat 10:00). It is in your week.',
    '+ [week] Swimming w leo: every Sat 10:00-11:00 from Mon 19 Oct',
  ],
  // Medicine keeps its hours apart
  [
    'antibiotics every 8 hours for 2 days',
    'Added: Antibiotics (3 times a day). 4 pieces in all.',
    '+ Antibiotics: Wed 14 Oct 16:00 10m; Thu 15 Oct 08:00 10m; Thu 15 Oct 16:00 10m; Thu 15 Oct 00:00 10m',
    '+ [goal] Antibiotics: active 2026-10-15 0min 0',
  ],
  [
    'leo needs calpol every 6 hours for 2 days, last one 8am',
    'Added: Leo needs calpol (4 times a day 8:00). 6 pieces in all.',
    '+ Leo needs calpol: Wed 14 Oct 14:00 10m; Wed 14 Oct 20:00 10m; Thu 15 Oct 08:00 10m; Thu 15 Oct 14:00 10m; Thu 15 Oct 20:00 10m; Thu 15 Oct 02:00 10m',
    '+ [goal] Leo needs calpol: active 2026-10-15 0min 0',
  ],
  // It is taken, and nobody is there for it
  [
    'ritalin 10mg every morning at 8 for 2 days',
    'Added: Ritalin 10mg (every day 8:00).',
    '+ Ritalin 10mg: Thu 15 Oct 08:00 10m',
    '+ [goal] Ritalin 10mg: active 2026-10-15 0min 0',
  ],
  // What wasn't taken is never noted as taken
  ['havent taken my meds', 'Medication stays as it is.'],
  [
    'ran out of meds',
    'One more on the list of Groceries.',
    '+ Groceries: Wed 14 Oct 20m, milk+eggs+bread+meds',
  ],
  [
    'the essay takes way longer than i thought',
    'Essay on Kant has 8h 20m in the plan. Tell me how much longer, like "Essay on Kant takes 2 hours longer".',
  ],
  [
    'only half an hour of taxes today',
    'Tax return takes 30m now.',
    '+ Tax return: Wed 14 Oct 30m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
  ],
  [
    'i only have two hours tomorrow',
    'Moved to another day: Essay on Kant, Read chapter 4, Run 10 km and Learn Spanish. Still there: Dentist, Pay rent, Reply to Jonas, Physics problem set, Presentation slides and Football.',
    '+ Essay on Kant: Wed 14 Oct 3h 20m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
    '+ Read chapter 4: Fri 16 Oct 40m',
    '+ Run: Fri 16 Oct 30m; Sat 17 Oct 30m; Tue 20 Oct 30m; Thu 22 Oct 30m; Sat 24 Oct 30m',
    '+ Learn Spanish: Fri 16 Oct 50m; Sat 17 Oct 50m; Tue 20 Oct 50m; Thu 22 Oct 50m; Sat 24 Oct 50m',
  ],
  [
    'im so lonely',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'im so sad',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'im so anxious',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'i am very depressed',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  ['im so happy today', 'That is good to hear. Nothing in your plan has changed.'],
  ['essay outline done', 'Essay on Kant stays as it is.'],
  ['tax return done except for the receipts', 'Tax return stays as it is.'],
  ['slides done apart from the last two', 'Presentation slides stays as it is.'],
  ['i finished everything', 'That is good to hear. Nothing in your plan has changed.'],
  [
    "everything that isn't due this week can go to next week",
    'Moved to another day: Tax return, Laundry, Groceries, Call mum, Clean the kitchen, Physics problem set and Presentation slides. Still there: Call with the landlord, Essay on Kant, Seminar Statistics and Gym.',
    '+ Tax return: Mon 19 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Mon 19 Oct 30m',
    '+ Groceries: Mon 19 Oct 20m, milk+eggs+bread',
    '+ Call mum: Mon 19 Oct 15m',
    '+ Clean the kitchen: Mon 19 Oct 30m',
    '+ Physics problem set: Sun 18 Oct 50m, due Mon 19 Oct; Thu 15 Oct 50m, due Mon 19 Oct; Fri 16 Oct 50m, due Mon 19 Oct; Sat 17 Oct 50m, due Mon 19 Oct',
    '+ Presentation slides: Mon 19 Oct 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct; Fri 16 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct; Mon 19 Oct 50m, due Thu 22 Oct',
  ],
  ["sister's visiting from thursday to saturday", 'All right. Nothing in your plan has changed.'],
  ['want to diet from monday', 'All right. Nothing in your plan has changed.'],
  [
    'sick kid at home, cant get anything done before noon',
    'Today starts at 12:00.',
    '+ [dayStarts]: Wed 14 Oct 12:00',
  ],
  [
    'away next week mon-wed',
    'No work from Monday to 21 Oct. Still there: Lecture Biology, Gym, Seminar Statistics, Optician, Presentation slides, Run 10 km and Learn Spanish.',
    '+ [week] Day off: Mon 19 Oct 00:00-24:00 free; Tue 20 Oct 00:00-24:00 free; Wed 21 Oct 00:00-24:00 free',
  ],
  [
    'no gym for two weeks',
    'Off your plan on Wednesday 14 October: Gym. Off your plan on Friday 16 October: Gym. Off your plan on Monday 19 October: Gym. Off your plan on Wednesday 21 October: Gym. Off your plan on Friday 23 October: Gym. Off your plan on Monday 26 October: Gym.',
    '+ [week] Gym: every Mon 17:00-18:00 not Mon 19 Oct, Mon 26 Oct; every Wed 17:00-18:00 not Wed 14 Oct, Wed 21 Oct; every Fri 17:00-18:00 not Fri 16 Oct, Fri 23 Oct',
  ],
  ['the rent is 740 this month', 'All right. Nothing in your plan has changed.'],
  [
    "i've done nothing today and it's already quarter past ten",
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'optician again on the 2nd same time',
    'Added: Optician (2 Nov 9:30).',
    '+ Optician: Mon 19 Oct 09:30 1h; Mon 2 Nov 09:30 1h',
  ],
  ['mum is coming saturday', 'All right. Nothing in your plan has changed.'],
  ['pay rent every month on the 1st', 'Added: Pay rent.', '+ [goal] Pay rent: active  0min 0'],
  [
    'the slides are only 10 minutes now not 20 so 2 hours should do',
    'I left this as it is, and it is still in the box: "the slides are only 10 minutes now not 20 so 2 hours should do".',
  ],
  [
    'drop off the parcel before 6',
    'Added: Drop off the parcel (due today 18:00).',
    '+ Drop off the parcel: Wed 14 Oct 50m, due Wed 14 OctT18:00',
  ],
  [
    'move essay on kant (2 of 3) to friday',
    'Essay on Kant moved from Thursday 15 October to Friday 16 October.',
    '+ Essay on Kant: Wed 14 Oct 3h 20m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct; Fri 16 Oct 2h 30m, due Sat 17 Oct',
  ],
  [
    'revision 3 hours today and 2 hours tomorrow',
    'Added: Revision (today) and Revision (tomorrow).',
    '+ Revision: Wed 14 Oct 3h; Thu 15 Oct 2h',
  ],
  [
    'mon 9-5 work, tue off, wed 9-1',
    'Added: Work (Monday 9:00), Kept free and Work (21 Oct 9:00). That time is kept free.',
    '+ Work: Mon 19 Oct 09:00 8h; Wed 21 Oct 09:00 4h',
    '+ [week] Kept free: Tue 20 Oct 00:00-24:00 free',
  ],
  [
    'statistics exam on saturday at 10, i need 5 hours to revise',
    'Added: Statistics exam (Saturday 10:00). 4 pieces in all. The date and the preparation for it are two separate things here.',
    '+ Statistics exam: Sat 17 Oct 10:00 1h',
    '+ Statistics exam: problem sets: Wed 14 Oct 1h 40m, due Sat 17 Oct',
    '+ Statistics exam: past papers and weak spots: Thu 15 Oct 1h 40m, due Sat 17 Oct',
    '+ Statistics exam: review and recall: Fri 16 Oct 1h 40m, due Sat 17 Oct',
    '+ [goal] Statistics exam: active  0min 0',
  ],
  ['seminar is on zoom today https://uni.example/z/1', 'The link is with Seminar Statistics now.'],
  [
    "the dentist is online now, here's the link https://dentist.example/1",
    'The link is with Dentist now.',
    '+ Dentist: Thu 15 Oct 11:00 1h, https://dentist.example/1',
  ],
  [
    'add oat milk and cross off the eggs',
    'One more on the list of Groceries. Ticked off the list: eggs.',
    '+ Groceries: Wed 14 Oct 20m, milk+✓eggs+bread+oat milk',
  ],
  [
    'give me something easy and order cat food',
    'Start with Pay rent, for 10m. One more on the list of Groceries.',
    '+ Groceries: Wed 14 Oct 20m, milk+eggs+bread+cat food',
  ],
  [
    'meeting every tuesday at 10, prepare for it the day before each one',
    'Added: Meeting (Tue 10:00) and Prepare for it. 4 pieces in all. It is in your week.',
    '+ Prepare for it: Mon 19 Oct 50m, due Tue 20 Oct; Mon 26 Oct 50m, due Tue 27 Oct; Mon 2 Nov 50m, due Tue 3 Nov',
    '+ [week] Meeting: every Tue 10:00-11:00',
  ],
  [
    'i have to fast before the blood test on tuesday 8am',
    'Added: Blood test (Tuesday 8:00) and Fast (due Tuesday 8:00).',
    '+ Blood test: Tue 20 Oct 08:00 1h',
    '+ Fast: Mon 19 Oct 50m, due Tue 20 OctT08:00',
  ],
  [
    'every day at 8 and 20',
    'Added: Every day at 8 and 20 (Mon, Tue, Wed, Thu, Fri, Sat and Sun 8:00) and Every day at 8 and 20 (Mon, Tue, Wed, Thu, Fri, Sat and Sun 20:00). 14 pieces in all. It is in your week.',
    '+ [week] Every day at 8 and 20: every Mon 08:00-09:00; every Tue 08:00-09:00; every Wed 08:00-09:00; every Thu 08:00-09:00; every Fri 08:00-09:00; every Sat 08:00-09:00; every Sun 08:00-09:00; every Mon 20:00-21:00; every Tue 20:00-21:00; every Wed 20:00-21:00; every Thu 20:00-21:00; every Fri 20:00-21:00; every Sat 20:00-21:00; every Sun 20:00-21:00',
  ],
  [
    "ana can't make friday, we're doing saturday evening now",
    'Dinner with Ana moved from Friday 16 October at 19:00 to Saturday 17 October at 19:00.',
    '+ Dinner with Ana: Sat 17 Oct 19:00 2h',
  ],
  [
    'can you help me to call the bank tomorrow',
    'Added: Call the bank (tomorrow).',
    '+ Call the bank: Thu 15 Oct 15m',
  ],
  [
    'help me write my lab report by friday',
    'Added: Write my lab report (due Friday). 2 pieces in all.',
    '+ Write my lab report: Wed 14 Oct 1h 40m, due Fri 16 Oct; Thu 15 Oct 1h 40m, due Fri 16 Oct',
  ],
  [
    'help me remember to take my pills every morning',
    'Added: Take my pills (every day). 14 pieces in all. 2 days are carrying more than they usually hold.',
    '+ Take my pills: Wed 14 Oct 10m; Thu 15 Oct 10m; Fri 16 Oct 10m; Sat 17 Oct 10m; Sun 18 Oct 10m; Mon 19 Oct 10m; Tue 20 Oct 10m; Wed 21 Oct 10m; Thu 22 Oct 10m; Fri 23 Oct 10m; Sat 24 Oct 10m; Sun 25 Oct 10m; Mon 26 Oct 10m; Tue 27 Oct 10m',
    '+ [goal] Take my pills: active  0min 0',
  ],
  [
    'plan my exam revision',
    'Tell me each exam with its day, one on a line. For example: Statistics exam on 15 December.',
  ],
  ["what's on my shopping list", 'On the list of Groceries: milk, eggs and bread.'],
  [
    'how many hours did i work this week',
    'Nothing is ticked off yet. What you did without ticking it counts all the same.',
  ],
  ['am i free on friday evening', 'You are free from 18:00 to 19:00. Also 21:00–23:00.'],
  ['done', 'I left this as it is, and it is still in the box: "done".'],
  ['forget the milk', 'I left this as it is, and it is still in the box: "forget the milk".'],
  ['whats the easiest way to go', ''],
  ["take care of my cat when i'm gone", ''],
  [
    "i haven't eaten in four days",
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  [
    'i havent slept for 3 days and hear voices',
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  ],
  ['mum took her pills', 'Medication is every day at 8:00. It is not ticked off today.'],
  [
    'step in front of the camera at 3',
    'Added: Step in front of the camera (today 15:00).',
    '+ Step in front of the camera: Wed 14 Oct 15:00 1h',
  ],
  ['i want to end my membership', 'Added: End my membership.', '+ End my membership: Wed 14 Oct 50m'],
  [
    "i'm overwhelmed",
    'That sounds like a lot. This stays: Essay on Kant, Physics problem set, Presentation slides, Call mum, Pay rent, Run, Learn Spanish, and Water the plants. This can wait until Monday 19 October: Tax return, Laundry, Groceries, Clean the kitchen, Renew passport, Reply to Jonas, Read chapter 4, Book train tickets, and Bike to the repair shop. changed 9.',
    '+ Tax return: Mon 19 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Tue 20 Oct 30m',
    '+ Groceries: Wed 21 Oct 20m, milk+eggs+bread',
    '+ Clean the kitchen: Wed 21 Oct 30m',
    '+ Reply to Jonas: Thu 22 Oct 10m',
    '+ Book train tickets: Fri 23 Oct 50m',
    '+ Renew passport: Wed 21 Oct 50m',
    '+ Read chapter 4: Fri 23 Oct 40m',
    '+ Bike to the repair shop: Mon 26 Oct 50m',
  ],
  [
    "i'm burnt out",
    'That sounds like a lot. This stays: Essay on Kant, Physics problem set, Presentation slides, Call mum, Pay rent, Run, Learn Spanish, and Water the plants. This can wait until Monday 19 October: Tax return, Laundry, Groceries, Clean the kitchen, Renew passport, Reply to Jonas, Read chapter 4, Book train tickets, and Bike to the repair shop. changed 9.',
    '+ Tax return: Mon 19 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Tue 20 Oct 30m',
    '+ Groceries: Wed 21 Oct 20m, milk+eggs+bread',
    '+ Clean the kitchen: Wed 21 Oct 30m',
    '+ Reply to Jonas: Thu 22 Oct 10m',
    '+ Book train tickets: Fri 23 Oct 50m',
    '+ Renew passport: Wed 21 Oct 50m',
    '+ Read chapter 4: Fri 23 Oct 40m',
    '+ Bike to the repair shop: Mon 26 Oct 50m',
  ],
  [
    'this is all too much',
    'That sounds like a lot. This stays: Essay on Kant, Physics problem set, Presentation slides, Call mum, Pay rent, Run, Learn Spanish, and Water the plants. This can wait until Monday 19 October: Tax return, Laundry, Groceries, Clean the kitchen, Renew passport, Reply to Jonas, Read chapter 4, Book train tickets, and Bike to the repair shop. changed 9.',
    '+ Tax return: Mon 19 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Tue 20 Oct 30m',
    '+ Groceries: Wed 21 Oct 20m, milk+eggs+bread',
    '+ Clean the kitchen: Wed 21 Oct 30m',
    '+ Reply to Jonas: Thu 22 Oct 10m',
    '+ Book train tickets: Fri 23 Oct 50m',
    '+ Renew passport: Wed 21 Oct 50m',
    '+ Read chapter 4: Fri 23 Oct 40m',
    '+ Bike to the repair shop: Mon 26 Oct 50m',
  ],
  [
    'cut back this week',
    'This stays: Essay on Kant, Physics problem set, Presentation slides, Call mum, Pay rent, Run, Learn Spanish, and Water the plants. This can wait until Monday 19 October: Tax return, Laundry, Groceries, Clean the kitchen, Renew passport, Reply to Jonas, Read chapter 4, Book train tickets, and Bike to the repair shop. changed 9.',
    '+ Tax return: Mon 19 Oct 50m, due Wed 4 Nov; Fri 23 Oct 50m, due Wed 4 Nov; Tue 27 Oct 50m, due Wed 4 Nov; Fri 30 Oct 50m, due Wed 4 Nov',
    '+ Laundry: Tue 20 Oct 30m',
    '+ Groceries: Wed 21 Oct 20m, milk+eggs+bread',
    '+ Clean the kitchen: Wed 21 Oct 30m',
    '+ Reply to Jonas: Thu 22 Oct 10m',
    '+ Book train tickets: Fri 23 Oct 50m',
    '+ Renew passport: Wed 21 Oct 50m',
    '+ Read chapter 4: Fri 23 Oct 40m',
    '+ Bike to the repair shop: Mon 26 Oct 50m',
  ],
  [
    'what can wait?',
    'This stays: Essay on Kant, Physics problem set, Presentation slides, Call mum, Pay rent, Run, Learn Spanish, and Water the plants. This can wait until Monday 19 October: Tax return, Laundry, Groceries, Clean the kitchen, Renew passport, Reply to Jonas, Read chapter 4, Book train tickets, and Bike to the repair shop.',
  ],
  [
    'the essay takes 4 hours in sittings of 30 minutes',
    'Essay on Kant is 4h of work now, 30m at a time.',
    '+ Essay on Kant: Wed 14 Oct 1h 20m, due Sat 17 Oct; Thu 15 Oct 1h 20m, due Sat 17 Oct; Fri 16 Oct 1h 20m, due Sat 17 Oct',
  ],
  [
    'after the lecture return the books',
    'Added: Return the books (today).',
    '+ Return the books: Wed 14 Oct 50m, due Wed 14 Oct',
  ],
  [
    'swap the essay and the slides',
    'I left this as it is, and it is still in the box: "swap the essay and the slides".',
  ],
  ['remove the laundry', 'Laundry is off your plan.', '- Laundry'],
  ['football on thursday could be cancelled, not sure yet', 'Football stays as it is.'],
  ['the lecture was cancelled last monday', 'Lecture Biology stays as it is.'],
  [
    'paid the rent, swap the essay and the slides',
    'Pay rent is done. I left this as it is, and it is still in the box: "swap the essay and the slides".',
    '+ Pay rent: done, due Thu 15 OctT18:00',
  ],
];
/** Beside an exam that was told before. */
const EXAM = 'Biology exam on 20 October at 10';
/**
 * Rows of the same shape as `SAID`, for a plan that also holds the exam and its preparation. That
 * preparation is six pieces of 50 minutes, hence "5h to go"; told that it needs 12 hours, the same
 * six become 2 hours each. A new day for the exam moves the deadline of all six, while a new hour
 * on the same day leaves them alone, so "exam is at 11 now" names one changed line.
 */
const OF_EXAM: typeof SAID = [
  ['when is the biology exam?', 'Biology exam is on Tuesday 20 October at 10:00.'],
  [
    'can i still make it to the biology exam?',
    'Biology exam is on Tuesday 20 October at 10:00. 5h to go, and it fits into 6 days.',
  ],
  [
    'the biology exam needs 12 hours',
    'Biology exam is 12h of work now.',
    '+ Biology exam: core concepts: Wed 14 Oct 2h, due Tue 20 Oct; Thu 15 Oct 2h, due Tue 20 Oct',
    '+ Biology exam: problem sets: Fri 16 Oct 2h, due Tue 20 Oct',
    '+ Biology exam: past papers and weak spots: Sat 17 Oct 2h, due Tue 20 Oct; Sun 18 Oct 2h, due Tue 20 Oct',
    '+ Biology exam: review and recall: Mon 19 Oct 2h, due Tue 20 Oct',
  ],
  [
    'move the biology exam to 17 october',
    'Biology exam moved from Tuesday 20 October at 10:00 to Saturday 17 October at 10:00.',
    '+ Biology exam: Sat 17 Oct 10:00 1h',
    '+ Biology exam: core concepts: Wed 14 Oct 50m, due Sat 17 Oct; Wed 14 Oct 50m, due Sat 17 Oct',
    '+ Biology exam: problem sets: Thu 15 Oct 50m, due Sat 17 Oct',
    '+ Biology exam: past papers and weak spots: Thu 15 Oct 50m, due Sat 17 Oct; Fri 16 Oct 50m, due Sat 17 Oct',
    '+ Biology exam: review and recall: Fri 16 Oct 50m, due Sat 17 Oct',
  ],
  [
    'exam is at 11 now',
    'Biology exam moved from Tuesday 20 October at 10:00 to Tuesday 20 October at 11:00.',
    '+ Biology exam: Tue 20 Oct 11:00 1h',
  ],
  [
    'biology exam moved to 22 oct 10am',
    'Biology exam moved from Tuesday 20 October at 10:00 to Thursday 22 October at 10:00.',
    '+ Biology exam: Thu 22 Oct 10:00 1h',
    '+ Biology exam: core concepts: Wed 14 Oct 50m, due Thu 22 Oct; Thu 15 Oct 50m, due Thu 22 Oct',
    '+ Biology exam: problem sets: Fri 16 Oct 50m, due Thu 22 Oct',
    '+ Biology exam: past papers and weak spots: Sat 17 Oct 50m, due Thu 22 Oct; Sun 18 Oct 50m, due Thu 22 Oct',
    '+ Biology exam: review and recall: Mon 19 Oct 50m, due Thu 22 Oct',
  ],
];

// The pills told first stand on each day, tomorrow among them. Moving today's to tomorrow would
// leave two on Thursday, so the postponing is answered by taking today's off, and the reply says
// so in place of naming a move.
test.skipIf(file)('what is there every day is never put on one of its days twice', async () => {
  // Mind the order of the arguments: the sentence under test comes first, and what was told before
  // it comes second. Both lists in the result are taken relative to the plan after the pills were
  // told.
  const { reply, came } = await hear('postpone take pills to tomorrow', 'take pills every day');
  // Compared as a whole, so an added sentence about a move to Thursday would fail here as well.
  expect(reply).toBe('Off your plan on Wednesday 14 October: Take pills.');
  // Work comes before everything else in `planLines`, so the changed pills are the first line that
  // came. The pattern is tied to the start: Wednesday is no longer in front, Thursday stands there
  // once and Friday follows directly. A second one put next to Thursday's would read "Thu 15 Oct
  // 10m; Thu 15 Oct 10m" and not match.
  expect(came[0]).toMatch(/^Take pills: Thu 15 Oct 10m; Fri 16 Oct 10m; /);
});
// What is said, and the days that may be kept free because of it. Days in a list go on from one
// another: told on Wednesday the 14th, "mon tue" are the 19th and 20th, so the Thursday that
// follows them is the 22nd and not tomorrow. The last row names no day off, and then none may
// appear, however much the shift fills the Friday.
test.skipIf(file).each([
  ['early shift mon tue, late shift wed, off thu', ['Thu 22 Oct']],
  ['day shift on friday, off on saturday', ['Sat 17 Oct']],
  ['working friday, off saturday and sunday', ['Sat 17 Oct', 'Sun 18 Oct']],
  ['shift on friday', []],
])('no day is given away but those that are off: %s', async (said, days) => {
  // The reply isn't looked at, and neither are the shifts themselves: the four sentences differ in
  // what they add, and the claim is about the days off alone.
  const { came } = await hear(said);
  // Days off share one name and therefore one line, such as "[week] Day off: Sat 17 Oct
  // 00:00-24:00 free; Sun 18 Oct 00:00-24:00 free". The pattern picks out each "Sat 17 Oct" and
  // passes over the hours, which have no three letters around them. Without such a line there is
  // nothing to match, and the empty list stands for no day off.
  const off = came.find((line) => line.startsWith('[week] Day off'))?.match(/\w{3} \d+ \w{3}/g) ?? [];
  // Equal in number and in order, so one day too many fails just as one too few does.
  expect(off).toEqual(days);
});

/**
 * Told first in some of the rows further down. These nights run past midnight: the one of Friday
 * ends on Saturday at 8:00. An early or late shift told afterwards has to be added beside them and
 * not taken for a change of them. And "no night shift on Friday and Saturday" takes off Friday's,
 * while Saturday has none, although Friday's is still going on that morning.
 */
const NIGHTS = 'Night shift every Tuesday and Friday from 20:00 to 08:00';
/**
 * Takes what was told before and gives back the check for one row, so that `SAID` and `OF_EXAM` go
 * through the very same comparison. The rows are spread over the arguments of the inner function:
 * the first two are the sentence and the reply, and all that follow are gathered as changes, none
 * included.
 */
const tried =
  (first = '') =>
  async (said: string, answer: string, ...changes: string[]): Promise<void> => {
    // Opens the plan, tells `first`, says the sentence and then takes it back. By the time this
    // returns the plan has been undone already; the reply and the changes were read before that.
    const heard = await hear(said, first);
    // Reply and changes are compared as one list, so a failure shows both together: what was
    // answered and what really happened to the plan. A reply that sounds right doesn't pass when
    // something else moved with it, and a change nobody expected makes the list longer than the
    // row.
    expect([heard.reply, ...changesOf(heard)]).toEqual([answer, ...changes]);
    // Every row has to be taken back by one undo, to the letter apart from the stamps. This sees
    // more than the lines above do: `planLines` shows no link of an entry in the week, which is
    // why the row about the seminar on Zoom names no change.
    expect(heard.undone).toBe(true);
  };
// With nothing told before. Partly done work shows how the numbers in the rows come about. The
// slides told as 4 hours are five pieces of 50 minutes, 4h 10m; "about halfway" is 2h 5m, so two
// pieces are done and the third keeps 25 of its 50 minutes. The physics set is 3h 20m; two of six
// problems are a third of it, told as 1h 5m: one piece done, 15 minutes off the second, which
// keeps 35, and 2h 15m left.
test.skipIf(file).each(SAID)('%s', tried());
// The exam is told before each row, so its own work is in the plan already and shows up among the
// changes only where the sentence altered it. The undo that is checked here goes back to the plan
// with the exam in it, not to the one without.
test.skipIf(file).each(OF_EXAM)('with an exam: %s', tried(EXAM));
// An exam is prepared for in steps that build on each other. When it comes earlier, there are
// fewer days for the same work, and this holds three things fast: no piece is lost, the steps
// don't overtake one another, and nothing is left on the day of the exam or after it.
test.skipIf(file)('an exam that comes earlier has its preparation before it, in its order', async () => {
  // Opened once here, since the two sentences below have to meet the same plan. `hear` would open
  // it again for the second one and take the change back before it could be looked at.
  await openFullPlan();
  // Four weeks ahead, seen from 14 October, so the preparation can be spread wide before it has to
  // be drawn together.
  await say('statistics exam on 11 november at 10');
  // Said as a statement, with no word of moving. It has to be understood as the exam that is there
  // already and not as a second one. The new day is 13 days away instead of 28.
  await say('statistics exam is on 27 october at 10');
  // Called by hand, so that the order is checked after the work has been evened out over the days
  // as well as after the move itself. Everything below reads `S` as this call left it.
  rebalanceIfNeeded(); // which finds no room on some of the days
  // The goal that carries the preparation, known by its kind. Only the first of them is taken; if
  // there were none, reading its milestones below would throw and fail the test.
  const [exam] = S.goals.filter(({ kind }) => kind === 'event_prep');
  // One list for each step, in the order the goal keeps them: the days of its work from first to
  // last, and its own due day as the last entry. A step with work on two days is therefore a list
  // of three.
  const steps = exam!.milestones.map(({ id, due }) => {
    // Work belongs to a step by its `milestoneId`. `filter` and `map` make new lists, so the
    // sorting on the next line leaves the order of `S.tasks` alone.
    const days = S.tasks.filter(({ milestoneId }) => milestoneId === id).map(taskDay);
    // Sorted within the step only, because the order of pieces inside one step doesn't matter.
    // Sorting all days together would hide exactly what is checked below.
    return [...days.sort(), due];
  });
  // Drops the due day at the end of each list and strings the rest together, step after step. For
  // two steps of [15th, 17th, due] and [18th, due] this gives 15th, 17th, 18th.
  const days = steps.flatMap((step) => step.slice(0, -1));
  // The number comes first because the two checks after it would also pass on an empty list. Work
  // that fell away when the exam came nearer shows up here.
  expect(days).toHaveLength(14);
  // `toSorted` gives a sorted copy and leaves `days` as it is, so the two differ as soon as a
  // later step has work on a day before the last one of an earlier step. Two steps may meet on the
  // same day.
  expect(days).toEqual(days.toSorted());
  // Work and due days together, each strictly before the day of the exam. ISO days can be compared
  // as text. A step without a due day fails too, since undefined is not smaller than anything.
  expect([...days, ...steps.map((step) => step.at(-1))].every((day) => day! < '2026-10-27')).toBe(true);
});
// What was told before, what is said now, and a part of the answer. Most of these only make sense
// after their first sentence: "no wait its 4.30" names nothing, so it has to be heard as the
// evening that was just told. A corrected weekday is looked for beside the old one: a vet on
// Tuesday the 20th becomes Wednesday the 21st, not today, which is a Wednesday too. Where the
// first column is empty, the sentence meets the full plan alone.
test.skipIf(file).each<[first: string, said: string, answer: string]>([
  ['parents evening today 16:15', 'no wait its 4.30', 'Wednesday 14 October at 16:30.'],
  ['tutoring sunday 8am-8pm', 'wait not sunday saturday', 'Saturday 17 October at 8:00.'],
  ['vet tuesday 3pm', 'sorry i meant wednesday', 'Wednesday 21 October at 15:00.'],
  ['report due monday', 'actually its due tuesday', 'Report (due Tuesday) is changed.'],
  ['works nights today 9pm to 7am', 'just got in, work done', 'That is good to hear.'],
  ['milk nappies bread', 'we need wipes too and calpol', '2 more on the list of Groceries.'],
  ['skip the seminar today', "actually I'll go to the seminar", 'The last change is taken back.'],
  ['laundry done', "wait, it isn't done", 'The last change is taken back.'],
  ['drop the essay', "I'll keep it", 'The last change is taken back.'],
  // Nothing of it was said before
  ['drop the essay', 'actually do the laundry first', 'Next up: Laundry.'],
  ['', 'what can I let go', 'This can wait until Monday 19 October: Tax return, Laundry'],
  ['', 'is it ok to do nothing tonight?', 'Yes, that is fine.'],
  [
    '',
    'i lost three days, can it still be done?',
    '8h 20m to go, and it fits into 3 days. Physics problem set',
  ],
  [
    'a paper for the history seminar, 10 pages, due 26 october',
    'the paper takes 12 hours',
    'Paper for the history seminar, 10 pages is 12h of work now.',
  ],
  ['', 'my sister is staying fri to sunday', 'I left this as it is'],
  ['', 'my shifts are Monday to Friday 9 to 17', 'It is in your week.'],
  [
    '',
    'yoga class every Tuesday 19-20, and the day before each one pack my bag for 10 minutes',
    'Added: Yoga class (Tue 19:00) and Pack my bag.',
  ],
  ['', 'Day off from 21 to 25 October', 'No work from 21 Oct to 25 Oct.'],
  [
    'I have a day off today',
    'warn the school and call the doctor today',
    'Added: Warn the school (today) and Call the doctor (today).',
  ],
  ['I have a day off today', 'warn the school', 'Added: Warn the school.'],
  ['', "I'm off on Friday", 'Still there: Gym, Dinner with Ana and Essay on Kant.'],
  [
    'feed the cat, piano lesson tomorrow at 17:00',
    'feed the cat, piano lesson tomorrow at 17:00',
    'Feed the cat stays as it is. Piano lesson is there already.',
  ],
  // "Feed" isn't the past of anything
  ['feed the cat', 'feed the cat, piano lesson tomorrow', 'I left this as it is'],
  [
    "I'm off from today to Friday",
    'no gym either',
    'Off your plan on Wednesday 14 October: Gym. Off your plan on Friday 16 October: Gym.',
  ],
  [
    '',
    "I'm off from today to Friday, no gym either",
    'Off your plan on Wednesday 14 October: Gym. Off your plan on Friday 16 October: Gym.',
  ],
  [NIGHTS, 'Early shift on Thursday from 7:00 to 15:00', 'Added: Early shift (tomorrow 7:00).'],
  [NIGHTS, 'Late shift every Monday from 13:00 to 21:00', 'Added: Late shift (Mon 13:00).'],
  ['', 'Early shift tomorrow', 'Added: Early shift (tomorrow).'],
  [
    NIGHTS,
    'No night shift on Friday and Saturday',
    'Off your plan on Friday 16 October: Night shift. Night shift is not in your plan on Saturday 17 October.',
  ],
  ['', 'the essay is 10 hours, due monday', 'Essay on Kant (due Monday) is changed.'],
  ['', 'I go to bed at 9:30 in the morning and get up at 16:30', 'I left this as it is'],
  ['', 'Doctor on Thursday at 9, 45 min travel', 'Tolvek says when to leave, 55m before it starts.'],
  [
    '',
    'Buy oat milk, bread and coffee, and the infection control e-learning due Sunday, about 3 hours',
    'Added: Infection control e-learning (due Sunday). 4 pieces in all. 2 more on the list of Groceries.',
  ],
])('%s: %s', async (first, said, answer) => {
  // Only a part of the reply has to match, since many of these answers go on with things that
  // other rows check. The changes and the undo are not compared here; a row for which they matter
  // belongs in `SAID`.
  expect((await hear(said, first)).reply).toContain(answer);
});

// A shift that began the evening before fills the next morning, and someone who asks about that
// day needs to know when it ends. Told by a start of 0:00 alone, it would look like a shift
// beginning at midnight.
test.skipIf(file)(
  'the morning of a night shift says until when, not that it begins at midnight',
  async () => {
    // Opened first, because this puts a whole new state in place; a timetable set before it would
    // be overwritten.
    await openFullPlan();
    // One night on every Wednesday, day 3 when Sunday is 0. The entry itself stops at 24:00, and
    // `past` says how many minutes it runs on into the next day: 420 are seven hours, so it ends
    // at 7:00. Asked on Wednesday about tomorrow, the answer has only this rest to tell.
    S.timetable = [
      { id: 'n', name: 'Night shift', day: 3, start: '21:00', end: '24:00', past: 420, kind: 'class' },
    ];
    // Without the work of the full plan, the answer isn't filled with things to do on Thursday.
    S.tasks = [];
    // The range is what counts, from 0:00 to 7:00 with both ends; the words around it are free to
    // change.
    expect((await say('what do i have tomorrow?')).reply).toContain('Night shift (0:00–7:00)');
  },
);

// What is said, a part of the answer, and the weekdays of the nights that stay, with Sunday as 0.
// Yesterday's night is in no row, as it has to stay in all of them. A night belongs to the day on
// which it begins: Friday's runs on into Saturday until 7:00, yet "on Saturday" means none of them
// and all three stay. Saying "today" takes Wednesday's and not the one that ended this morning.
// The moved night is counted with its new day, Sunday.
test.skipIf(file).each([
  ['Cancel the night shift on Friday', 'Off your plan on Friday 16 October: Night shift.', [3, 4]],
  ['clear Friday', 'Off your plan on Friday 16 October: Night shift.', [3, 4]],
  ["I can't go to work on Friday, I'm ill", 'Off your plan on Friday 16 October: Night shift.', [3, 4]],
  ["I can't go to work today, I'm ill", 'Off your plan on Wednesday 14 October: Night shift.', [4, 5]],
  ["move Friday's night shift to Sunday", 'moved from Friday 16 October at 21:00 to Sunday', [3, 4, 0]],
  [
    'Cancel the night shift on Saturday',
    'Night shift is not in your plan on Saturday 17 October.',
    [3, 4, 5],
  ],
])('of nights in a row, the one that begins on the day said is meant: %s', async (said, answer, left) => {
  // Each row gets its own plan, as the nights set below are changed by the sentence.
  await openFullPlan();
  // What the four nights have in common; the day, the date and the id are added for each. The
  // hours are those of a shift from 21:00 to 7:00, with the part after midnight kept as 420
  // minutes in `past`. Each of these nights therefore touches two days, and two nights in a row
  // touch the same one.
  const night = { name: 'Night shift', start: '21:00', end: '24:00', past: 420, kind: 'class' } as const;
  // Since yesterday evening
  S.timetable = [2, 3, 4, 5].map((day) => ({ ...night, id: `n${day}`, day, date: `2026-10-${11 + day}` }));
  // No work beside the nights, so the answers speak of the nights. On the full plan, clearing a
  // day also names what was moved and what is still there.
  S.tasks = [];
  // Said with `say` and not with `hear`, which would open the full plan again and throw away the
  // nights that were just laid.
  const { reply } = await say(said);
  // Names the date on which the night begins. For Friday this has to be the 16th, even though
  // Thursday's night is still running in the early hours of that day.
  expect(reply).toContain(answer);
  // The night before reaches into the day that was cleared. It is no leftover of that day, and the
  // answer must not list it as something that stayed.
  expect(reply).not.toContain('Still there');
  // Other entries may have come into the week meanwhile: being ill can add a day off, which is
  // kept in the timetable as well. Name and start together single out the nights, and a night that
  // was moved keeps both.
  const nights = S.timetable.filter(({ name, start }) => name === night.name && start === night.start);
  // The 2 is Tuesday, yesterday's night, which no sentence may touch. The rest follows in the
  // order of the timetable, so a moved night is expected where the mover puts it: Friday's, now on
  // Sunday, comes last as 0.
  expect(nights.map(({ day }) => day)).toEqual([2, ...left]);
});

// Medicine is told apart from other work: a sentence such as "took my pills" doesn't say which
// dose is meant, and a dose noted by mistake could lead to one being left out. So the reply names
// what is open, and the noting is done elsewhere.
test.skipIf(file)('no sentence marks a dose: the answer says which is open', async () => {
  // The clock stands at 10:15 after this, which decides which of the doses below are open and
  // which are still to come.
  await openFullPlan();
  // Shared by both medicines. They are taken daily and began before today, and the stock of 10 is
  // there to show at the end whether anything was counted as taken.
  const freq = { freq: 'daily', created: '2026-10-01', count: 10 };
  // Three doses a day in all. At 10:15 those of 9:00 and 9:30 have passed without an answer, while
  // the one at 21:00 isn't due yet and must not be called open. The records hold only what this
  // test needs, hence the cast.
  S.meds = [
    { ...freq, id: 'm1', name: 'Sertraline', times: ['09:00', '21:00'] },
    { ...freq, id: 'm2', name: 'Ramipril', times: ['09:30'] },
  ] as never;
  // The full plan has a routine called "Medication" at 8:00, and other rows are answered with it.
  // With the routines gone, the reply can come only from the medicines set above.
  S.routines = [];
  // Both open doses in one sentence, each with its hour. The evening dose is left out, and the end
  // says where the answer is given.
  const open = 'Still open: Sertraline at 9:00 and Ramipril at 9:30. You answer that on Now.';
  // Said one after the other into the same plan, on purpose: had one of them marked a dose, the
  // next reply would no longer list it as open. Taken, not yet taken and perhaps forgotten all get
  // the same answer. The sentence is compared along with its reply, so that a failure shows which
  // of the four it was.
  for (const said of [
    'took my pill',
    'took my pills',
    "haven't taken my blood pressure pill yet",
    'did I forget my medicine?',
  ])
    expect([said, (await say(said)).reply]).toEqual([said, expect.stringContaining(open)]);
  // Only the stock is read from each record. It would go down by one for a dose that was counted
  // as taken.
  const left = (S.meds as { count?: number }[]).map(({ count }) => count);
  // Neither place may have changed: no entry in the log, which may not exist at all yet, and 10
  // left of both. Checked after all four sentences, so one wrong noting among them is enough to
  // fail.
  expect([S.medLog ?? {}, left]).toEqual([{}, [10, 10]]);
  // A double dose is no question of the plan. The reply has to hold this warning, whatever else it
  // says about the doses of the day.
  expect((await say('took my sertraline twice')).reply).toContain('Take no more of it for now');
  // Asked beforehand, it is not answered with yes or no from the plan either; the reply points to
  // someone who can tell. The one word is checked, and the rest of the wording is left open.
  expect((await say('can i take two sertraline')).reply).toContain('pharmacist');
});

// An hour of its own doesn't turn work into an appointment. The rent was told with a deadline, and
// it has to stay in the list of what is due after someone has put it at 16:00.
test.skipIf(file)('work that was put at an hour is due like other work', async () => {
  // The plan holds the rent for tomorrow, due at 18:00, as the row "whats due this week" in `SAID`
  // tells it.
  await openFullPlan();
  // Changed directly in the records, without a sentence. `at` is the hour at which it will be
  // done; `dueAt`, the hour by which it must be done, is emptied. What is left is the day in
  // `deadline`, and that alone has to be enough.
  for (const task of S.tasks)
    if (task.name.startsWith('Pay rent')) Object.assign(task, { at: '16:00', dueAt: null });
  // Stops before the day, since the claim is only that the rent is named with a deadline at all.
  expect((await say('whats due this week')).reply).toContain('Pay rent is still open. It is due ');
});

// Two ways to say that today is too much, each with a part of its answer. Neither names the late
// work, which is why both have to find it by themselves. It is easily passed over: its deadline
// lies behind, so it belongs to no day that is still to come.
test.skipIf(file).each([
  ['make today easier', 'Pay the plumber'],
  ['calling in sick today', 'No work today.'],
])('%s: what is late already waits another day', async (said, answer) => {
  // Opened for the clock, the page and the engine; its work and its week are replaced below.
  await openFullPlan();
  // Due on 9 October, five days before today, and still queued. It has no day of its own, so it
  // can count for today only because it is late. The record holds just the fields needed here,
  // which is why it is cast when it is put into the plan.
  const late = {
    id: 'late',
    name: 'Pay the plumber',
    status: 'queued',
    len: 20,
    created: 1,
    deadline: '2026-10-09',
  };
  // The only work there is, so the reply can name nothing else and the record can be found again
  // at place 0.
  S.tasks = [late as never];
  // No lectures or shifts either, so that nothing fixed on the day takes part in the answer.
  S.timetable = [];
  // Easing the day names the work itself, while being ill is answered with the day. The fate of
  // the record is the same for both and is checked next.
  expect((await say(said)).reply).toContain(answer);
  // Put off to a day from the 15th to the 19th: after today, and no later than the Monday on which
  // other rows let things go on. Today's date would not match, and neither would a record that was
  // never put off, as the empty text stands in for it.
  expect(S.tasks[0]?.snoozeUntil ?? '').toMatch(/^2026-10-1[5-9]/);
});

// A deadline is kept in three places: in the goal, in its last step and in each piece of work. If
// one of them stayed behind, the goal would show one date while its work was planned towards
// another.
test.skipIf(file)("a goal's moved deadline moves the goal, its last step and its work", async () => {
  // One opening for both sentences below, since the second speaks about the goal that the first
  // one makes.
  await openFullPlan();
  // "By" with a day makes a goal with steps and work towards that day, so there is something in
  // all three places before the date moves.
  await say('Pass mathematics for engineers by 12 November');
  // Only one word of the long name is said, and it has to be enough to find the goal. The new day
  // is nearly two weeks earlier, so work may already stand on days that are now too late.
  await say('the deadline of mathematics has moved to 30 October');
  // Looked up by the full name and kept as a list, not as a single goal, so that a second goal
  // made by mistake would be seen.
  const goals = S.goals.filter(({ name }) => name === 'Pass mathematics for engineers');
  // Exactly one pair: the day of the goal and the due day of its last step. Unlike an exam, whose
  // steps have to be over before its day, this last step is due on the very day of the goal.
  expect(goals.map((goal) => [goal.targetDate, goal.milestones.at(-1)?.due])).toEqual([
    ['2026-10-30', '2026-10-30'],
  ]);
  // The pieces are found through the goal they belong to, so their own names don't matter.
  const work = S.tasks.filter(({ goalId }) => goalId === goals[0]?.id);
  // As sets, all deadlines fall together into the one that is expected. A single piece with the
  // old date would add a second entry, and a goal that lost all its work would leave the set
  // empty, so both fail.
  expect(new Set(work.map(({ deadline }) => deadline))).toEqual(new Set(['2026-10-30']));
  // The new deadline alone isn't enough: a piece due on the 30th but planned for November could
  // not be done in time. Each one needs a day, and that day may be the 30th itself but none after
  // it. A piece without a day fails.
  expect(work.every(({ day }) => day && day <= '2026-10-30')).toBe(true);
});
