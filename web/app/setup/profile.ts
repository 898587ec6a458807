// Turns what somebody said about themselves into settings, here and at once.
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { haptic } from '../frame/haptic.ts';
import { obqAnswers, QUESTION_IDS, type QuestionId, questionOf, spanMinutes } from './questions.ts';

const TICK_MS = 8;

/** An answer is kept as it is tapped. Tapped again, it is taken back. */
export function toggleAnswer(id: QuestionId, value: string): void {
  if (!QUESTION_IDS.includes(id) || !Object.hasOwn(questionOf(id).opts, value)) return;
  const profile = obqAnswers();
  if (id === 'span') profile.span = profile.span === value ? null : value;
  else {
    const had = profile[id];
    profile[id] = had.includes(value) ? had.filter((each) => each !== value) : [...had, value];
  }
  save();
  haptic(TICK_MS);
}

/** What notes say that the answers to tap say, too. Found anywhere in them, "late" and "early" as words alone. */
const NOTE_CUES: readonly (readonly [tag: string, said: RegExp])[] = [
  ['many', /overwhelm|too much|so much|drown|swamp|pile up|piling up/i],
  ['begin', /which one|which task|which thing|what first|what to do first|matters most|priorit/i],
  ['big', /too big|huge|enormous|where to start|don['’]?t know how to start/i],
  ['pulled', /distract|pulled|phone|scroll|tab|youtube|instagram|tiktok/i],
  ['forget', /forget|slips? my mind|out of sight|remember/i],
  ['flat', /tired|exhaust|no energy|drained|burn(?:t|ed) out|fatigue/i],
  ['perfect', /perfect|properly|good enough|not enough|right way/i],
  ['anytime', /all day|throughout|any time|whenever|no set time/i],
  ['late', /night|\blate\b|after midnight|after dark|nocturnal/i],
  ['early', /morning|\bearly\b|before work|before class/i],
];

/** Notes only ever add: what was tapped stays. */
function readNotes(): string[] {
  const profile = obqAnswers();
  const said = Object.values(profile.notes).join(' \n ').trim();
  const found = said ? NOTE_CUES.filter(([, cue]) => cue.test(said)).map(([tag]) => tag) : [];
  if (!found.length) return found;
  for (const id of ['struggle', 'peak'] as const) {
    const opts = questionOf(id).opts;
    profile[id] = [...new Set([...profile[id], ...found.filter((tag) => Object.hasOwn(opts, tag))])];
  }
  if (found.includes('anytime')) S.window = 'free';
  profile.fromNotes = found;
  return found;
}

/** The hours of each part of the day; 29 is five in the morning. */
const PEAK_HOURS: Readonly<Record<string, readonly [from: number, to: number]>> = {
  early: [5, 9],
  morning: [9, 12],
  afternoon: [12, 17],
  evening: [17, 22],
  late: [22, 29],
};

export const peakHours = (peak: readonly string[]): (readonly [number, number])[] =>
  peak.flatMap((part) => (Object.hasOwn(PEAK_HOURS, part) ? [PEAK_HOURS[part] as [number, number]] : []));

/** Never translated: a task keeps its category by this name. */
const CATS: Readonly<Record<string, string>> = {
  study: 'Study',
  work: 'Work',
  admin: 'Admin',
  make: 'Making',
  body: 'Body',
  people: 'People',
};

const COACHED = 3;
/** Who can't say how long they hold focus begins short. */
const VARIES_MIN = 25;

export function applyProfile(): void {
  if (!S.profile) return;
  readNotes();
  const { struggle, peak, domain, want, span } = S.profile;
  if (span) S.prefLen = spanMinutes(span) || VARIES_MIN;
  const windows = peakHours(peak);
  if (windows.length) {
    S.peakWindows = windows;
    S.quietOutsidePeak = true;
  }
  const cats = domain.flatMap((each) => (Object.hasOwn(CATS, each) ? [CATS[each] as string] : []));
  if (cats.length) S.cats = cats;
  S.autoPick = want.includes('decide');
  S.autoSplit = want.includes('smaller');
  S.buddyPrompt = want.includes('company');
  if (want.includes('remind')) S.nudgesOn = true;
  if (want.includes('quiet')) S.blockOn = true;
  if (want.includes('proof')) S.showProof = true;
  S.coachFor = struggle.slice(0, COACHED);
  save();
}
