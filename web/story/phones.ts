// What happens on the three phones of the story page. Every part says from when it is there, in milliseconds, and some
// until when. What stays is what stands there without scripts and with motion off.
type Kind = 'fixed' | 'work' | 'care' | 'moved';
type Slot = readonly [time: string, name: string, length: string, kind: Kind];

/**
 * A part without an until stays on to the end of its scene. The end is exclusive in play, so a
 * part that ends at 2250 and one that begins at 2250 swap in the same tick.
 */
const from = (at: number, until?: number) => ` data-at="${at}"${until ? ` data-until="${until}"` : ''}`;
const slot = ([time, name, length, kind]: Slot, when = '') =>
  `<li class="slot slot--${kind}"${when}><time>${time}</time><b>${name}</b><span>${length}</span></li>`;
const bar = (title: string, clock: string) => `<p class="phone-bar"><b>${title}</b>${clock}</p>`;
/**
 * The length is when play ends the scene and drops is-playing, so it must lie after the last
 * data-at inside. Each scene leaves some time after its last change.
 */
const phone = (length: number, inner: string) =>
  `<div class="card phonecard" data-scene="${length}" aria-hidden="true">${inner}</div>`;

const SAID =
  'Gym at 8 for an hour. Lectures 10 to 1. Lunch. Essay due Friday, about 6 hours. 12 lecture videos before the exam. Call mum at 4.';
/**
 * 22 ms a letter: the 129 letters of SAID take 2838 ms. Changing the sentence shifts the chips,
 * the rows and the scene's length with it.
 */
const TYPED = 22 * SAID.length;
const CHIPS = [
  'Gym · 08:00',
  'Lectures · 10:00 to 13:00',
  'Lunch · 13:00',
  'Essay · due Fri · 6 h',
  '12 videos · before exam',
  'Call mum · 16:00',
];
const CHIP_MS = 200;
const ROW_MS = 210;
/**
 * The rows must not overlap, as they stand for a real day: Gym ends at 09:00 and the essay starts
 * at 09:05, and two videos of 45 minutes make the 90 from 13:40.
 */
const PLACED: readonly Slot[] = [
  ['08:00', 'Gym', '60 min', 'fixed'],
  ['09:05', 'Essay, part 1', '50 min', 'work'],
  ['10:00', 'Lectures', '3 h', 'fixed'],
  ['13:00', 'Lunch', '30 min', 'care'],
  ['13:40', 'Lecture videos, 1 and 2', '90 min', 'work'],
  ['16:00', 'Call mum', '30 min', 'fixed'],
  ['16:40', 'Essay, part 2', '50 min', 'work'],
];

/**
 * Three stages follow each other: typing, chips, rows. With TYPED at 2838 the first chip comes at
 * 2898, the rows count from 4038, the first shows at 4078 and the last at 5338, and the scene ends
 * at 6208.
 */
export function saying(): string {
  const chips = CHIPS.map((chip, i) => `<li${from(TYPED + 60 + CHIP_MS * i)}>${chip}</li>`).join('');
  const rowsFrom = TYPED + CHIP_MS * CHIPS.length;
  const rows = PLACED.map((row, i) => slot(row, from(rowsFrom + 40 + ROW_MS * i))).join('');
  return phone(
    rowsFrom + ROW_MS * PLACED.length + 700,
    `${bar('Tell Tolvek', '<span>07:02</span>')}<p class="said" data-typed="${TYPED}">${SAID}</p><ul class="chips">${chips}</ul><p class="note">Today</p><ol class="slots">${rows}</ol>`,
  );
}

/**
 * Minutes left, and what is said then. The last entry must be 0, because starting leaves it out of
 * the looped clock times and writes 09:40 for it by hand.
 */
const MARKS = [
  [35, 'You are in it. Keep going.'],
  [25, 'You are in it. Keep going.'],
  [10, '10 minutes left. Find a place to stop.'],
  [5, '5 minutes left. Write down where you are.'],
  [0, 'Done. That counts.'],
] as const;
const PRESSED = 1100;
/**
 * The card stays 450 ms after Start looks pressed, so that the press is seen before the focus card
 * replaces it.
 */
const FOCUS = PRESSED + 450;
const MARK_MS = 640;
/**
 * Comes to 1550 + 80 + 5 × 640 = 4830, which is also when the last mark goes off, so the focus
 * card and its clock leave together.
 */
const DONE = FOCUS + 80 + MARK_MS * MARKS.length;

const suggested = (more = '') =>
  `<p>Suggested to do now</p><b>Stats essay</b><p>35 min until your lecture.</p><span class="pill pill--go"${more}>Start</span><span>Not now</span>`;
/**
 * The same card without timings, for the picture at the top of the page, where it stands still.
 */
export const nowCard = (): string => `<div class="nowcard">${suggested()}</div>`;

export function starting(): string {
  const two = (value: number) => String(value).padStart(2, '0');
  // The first mark starts with the focus card at 1550, without the 80 ms the others get, so the
  // card is never without a clock. It lasts until 2270, and the second runs from there to 2910.
  const during = (i: number) => from(i ? FOCUS + 80 + MARK_MS * i : FOCUS, FOCUS + 80 + MARK_MS * (i + 1));
  const clocks = MARKS.map(([left], i) => `<b${during(i)}>${two(left)}:00</b>`).join('');
  const lines = MARKS.map(([, said], i) => `<span${during(i)}>${said}</span>`).join('');
  // The session ends at 09:40, so 35 minutes left reads 09:05 and 10 left reads 09:30. The first
  // time shows from 0, since the bar is there before Start is pressed.
  const times = MARKS.slice(0, -1).map(
    ([left], i) =>
      `<span${from(i ? FOCUS + 80 + MARK_MS * i : 0, FOCUS + 80 + MARK_MS * (i + 1))}>09:${two(40 - left)}</span>`,
  );
  return phone(
    DONE + 700,
    `${bar('Now', `<span class="stack-up">${times.join('')}<span${from(DONE - MARK_MS)}>09:40</span></span>`)}<div class="stack-up">
<div class="nowcard"${from(0, FOCUS)}>${suggested(` data-at="0" data-pressed="${PRESSED}"`)}</div>
<div class="nowcard"${from(FOCUS, DONE)}><p>Focus</p><b>Stats essay</b><p class="stack-up phone-clock">${clocks}</p><i class="phone-left"></i><p class="stack-up">${lines}</p></div>
<div class="nowcard"${from(DONE)}><p>Session done</p><b>Stats essay, 35 min done</b><span class="pill">Take a 5 min break</span><span class="pill">Continue: Reply to tutor</span><span>Stop for now</span></div>
</div>`,
  );
}

const MORNING: readonly Slot[] = [
  ['11:30', 'Essay, part 2', '50 min', 'work'],
  ['12:30', 'Lecture', '90 min', 'fixed'],
  ['14:10', 'Lecture videos 3 and 4', '90 min', 'work'],
  ['16:00', 'Call mum', '30 min', 'fixed'],
];
/**
 * The lecture has moved from 12:30 to 14:00, so lunch takes its old place and one video of 45
 * minutes fits from 13:05 to 13:50.
 */
const REBUILT: readonly Slot[] = [
  ['11:30', 'Essay, part 2', '50 min', 'work'],
  ['12:30', 'Lunch', '30 min', 'care'],
  ['13:05', 'Lecture videos 3', '45 min', 'moved'],
  ['14:00', 'Lecture', '90 min', 'fixed'],
  ['16:00', 'Call mum', '30 min', 'fixed'],
];
const LIGHTER: readonly Slot[] = [
  ['11:30', 'Essay, part 2', '25 min', 'moved'],
  ['12:00', 'Break', '10 min', 'care'],
  ['12:30', 'Lunch', '30 min', 'care'],
  ['13:05', 'Reply to tutor', '15 min', 'work'],
  ['14:00', 'Lecture', '90 min', 'fixed'],
  ['16:00', 'Call mum', '30 min', 'fixed'],
];

/**
 * Each message comes 1050 ms before the list it changes: 1200 and 2250, then 3850 and 4900. The
 * three lists share one stack and their times meet exactly, so one is on at any moment of the
 * scene.
 */
export function changing(): string {
  const list = (rows: readonly Slot[], when: string) =>
    `<ol class="slots"${when}>${rows.map((row) => slot(row)).join('')}</ol>`;
  return phone(
    6100,
    `${bar('Today', '<span>11:20</span>')}<p class="said"${from(1200)}><b>“Lecture moved to 14:00”</b> Afternoon rebuilt.</p><p class="said"${from(3850)}><b>Only 6 hours of sleep</b> 25 min sessions today.</p><div class="stack-up">${list(MORNING, from(0, 2250))}${list(REBUILT, from(2250, 4900))}${list(LIGHTER, from(4900))}</div><p class="note"${from(5400)}>Moved to tomorrow: <b>Lecture videos 3 to 4</b>. Still on time.</p>`,
  );
}
