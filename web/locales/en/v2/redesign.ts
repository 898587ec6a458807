// Due days and reasons on the Now screen, and the words of the day around them.
import { counted } from '../../counted.ts';

/**
 * Texts for the Now screen, where counts, times and names are filled into placeholders. Wording
 * that changes with a number goes through counted, singular first: "due in 1 day", "due in 3
 * days". Today and tomorrow have texts of their own beside it. In why.deadline the sentence
 * already says "It is due", so {when} has to be a bare "tomorrow"; the full due.tomorrow text
 * would give "It is due due tomorrow".
 */
export default {
  blocksLeft: counted('{count} piece of work left today', '{count} pieces of work left today'),
  dayAt: 'at {time}',
  dayAllDone: 'all done for today',
  dayClear: 'clear',
  dayClearTime: '{time} clear',
  dayFixed: 'fixed',
  dayPlanned: '{time} planned',
  dayWith: 'with {name}',
  due: {
    in: counted('due in {count} day', 'due in {count} days'),
    today: 'due today',
    tomorrow: 'due tomorrow',
    was: 'was due {count} days ago',
  },
  envPick: "I'll pick",
  mileDays3: 'Three days with a start',
  mileDays7: 'Seven days with a start',
  ob: {
    day: 'Day',
    ends: 'Ends',
    remove: 'Remove {name}',
    starts: 'Starts',
  },
  pausedBanked: 'Paused. {time} banked.',
  pausedShort: 'Paused. Come back whenever.',
  shareFocus: 'Tell someone you are starting',
  takeOwedBreak: 'Take your {minutes} min break',
  why: {
    at: 'It starts at {time}.',
    course: '{course} was on today, so it is fresh.',
    courseGap: 'You last studied {course} {when}.',
    cue: '{cue} is when you do this.',
    cutoff: 'It can only wait so long: {when}.',
    deadline: 'It is due {when}.',
    happening: 'It is happening now.',
    next: 'It is next in your plan.',
    title: 'Why this one?',
    top: 'You said it matters most.',
  },
} as const;
