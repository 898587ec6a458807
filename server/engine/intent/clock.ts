// Which half of the day is meant by a clock time that does not say so.

import { floor } from '../values.ts';
import type { Clue, Facts } from './facts.ts';
import { phraseIn, phrases } from './phrases.ts';

/** What begins as late as nine or ten. */
const LATE_ONES =
  'party|band|gig|concert|club|evening|night|tonight|bar|bedtime|bed|sleep|asleep|drinks|dinner|supper|cinema|film|movie|theatre|theater|restaurant|pub|date|opera|karaoke|disco';
const LATE = phrases(LATE_ONES);
const EVENING = phrases(
  `${LATE_ONES}|choir|orchestra|rehearsal|table|predrinks|after work|takeaway|pizza|curry|beer|sauna|bowling|guest|` +
    'leaving do|people round|at hers|at his|at mine',
);
const MORNING = phrases(
  'out of bed|to work|breakfast|opening|wake|alarm|before school|before work|sunrise|morning|get up|be up|school run',
);
/** Played after work: at seven and eight, but at ten on a Saturday morning. */
const AFTER_WORK = phrases(
  'collect|match|mic|parent|watch|babysit|babysitter|babysitting|group|football|5 a side|netball|basketball|badminton|volleyball|darts|snooker|pottery|salsa|dance class|' +
    'evening class',
);
const COMES = phrases('come|coming|man|delivery|delivered|engineer|school|breakfast|morning|work|shift');
const AS_WRITTEN = phrases('flight|train|bus|ferry|plane|coach|taxi');

const UP = /^((get|be|wake) )?up\b/;

const halfOf = (clue: Clue, f: Facts): number => {
  const hour = floor(clue.min / 60);
  if (clue.sure || hour === 0 || hour > 12) return clue.min;
  const early = (hour % 12) * 60 + (clue.min % 60);
  const late = early + 720;
  if (clue.exact && hour > 4 && phraseIn(AS_WRITTEN, f.said)) return clue.min;
  // "up at 2.30" is in the night, the school run at 3 is not.
  if (
    hour !== 12 &&
    (UP.test(f.said.join(' ')) || ((hour > 3 || f.said.includes('alarm')) && phraseIn(MORNING, f.said)))
  )
    return early;
  if ((hour === 7 || hour === 8) && phraseIn(AFTER_WORK, f.said)) return late;
  // "10:00" is as it stands
  if (hour > 8 && clue.exact && clue.min % 60 === 0) return clue.min;
  const isLate = f.part === 'afternoon' || phraseIn(hour > 8 ? LATE : EVENING, f.said);
  if (hour >= 4 && hour !== 12 && isLate) return late;
  return hour >= 7 && hour < 12 ? early : late;
};

/** A clock time as a minute of the day; for today one that has gone by means the other half, if that is ahead. */
export const minuteOf = (clue: Clue, f: Facts, isToday: boolean): number => {
  const minute = halfOf(clue, f);
  if (clue.sure || f.part || !isToday || f.now === null || minute >= f.now) return minute;
  // The next morning, not the same evening.
  if (phraseIn(MORNING, f.said) || (f.attended && !phraseIn(AFTER_WORK, f.said) && clue.min >= 480))
    return minute;
  const other = (minute + 720) % 1440;
  return other >= f.now ? other : minute;
};

/** Both ends of a range. The end is the first such time after the start; a sure end draws the start to it. */
export const rangeOf = (start: Clue, end: Clue, f: Facts, isToday: boolean): [number, number] => {
  const twice = (min: number): number[] => [min % 720, (min % 720) + 720];
  if (!start.sure && end.sure) {
    // "11 till midnight" begins in the morning.
    const before = twice(start.min).filter((min) => min < end.min && min < 1380);
    return [before.at(-1) ?? start.min, end.min];
  }
  let from = minuteOf(start, f, isToday);
  // "Cadets 7 to 9" are in the evening, "shift 7 to 3" is not
  if (
    from >= 420 &&
    from < 480 &&
    !start.sure &&
    end.min > from &&
    end.min <= 600 &&
    !f.acts &&
    !phraseIn(COMES, f.said)
  )
    from += 720;
  if (end.min % 720 === start.min % 720 && !end.sure) return [from, (from + 720) % 1440]; // "10 to 10"
  if (end.sure || end.min >= 780) return [from, end.min];
  const after = twice(end.min).find((min) => min > from);
  // "shift 6-2" is over by the afternoon rather than at night.
  if (after === undefined && !start.sure && !phraseIn(EVENING, f.said))
    return [from - 720, twice(end.min).find((min) => min > from - 720) ?? end.min];
  return [from, after ?? end.min % 720];
};
