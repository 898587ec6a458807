// What somebody is asked about themselves: five questions, their answers to tap, and the line that each answer gets at once.
import { type TextKey, t } from '../base/words.ts';
import { type Profile, S } from '../core/state.ts';

export const QUESTION_IDS = ['struggle', 'peak', 'domain', 'want', 'span'] as const;
export type QuestionId = (typeof QUESTION_IDS)[number];

interface Question {
  t: TextKey;
  b: TextKey;
  /** The value that is kept, and what it is called. */
  opts: Record<string, TextKey>;
}

const QUESTIONS: Record<QuestionId, Question> = {
  struggle: {
    t: 'v2.firstRun2.struggleT',
    b: 'onboarding.q.struggle.b',
    opts: {
      many: 'onboarding.opt.many',
      begin: 'onboarding.opt.begin',
      big: 'onboarding.opt.big',
      pulled: 'onboarding.opt.pulled',
      forget: 'onboarding.opt.forget',
      flat: 'v2.firstRun2.optFlat',
      perfect: 'v2.firstRun2.optPerfect',
    },
  },
  peak: {
    t: 'onboarding.q.peak.t',
    b: 'onboarding.q.peak.b',
    opts: {
      early: 'onboarding.opt.early',
      morning: 'onboarding.opt.morning',
      afternoon: 'onboarding.opt.afternoon',
      evening: 'onboarding.opt.evening',
      late: 'onboarding.opt.late',
    },
  },
  domain: {
    t: 'onboarding.q.domain.t',
    b: 'onboarding.q.domain.b',
    opts: {
      study: 'onboarding.opt.study',
      work: 'onboarding.opt.work',
      admin: 'onboarding.opt.admin',
      make: 'onboarding.opt.make',
      body: 'onboarding.opt.training',
      people: 'onboarding.opt.replies',
    },
  },
  want: {
    t: 'onboarding.q.want.t',
    b: 'onboarding.q.want.b',
    opts: {
      decide: 'onboarding.opt.decideForMe',
      smaller: 'onboarding.opt.smallerPieces',
      remind: 'onboarding.opt.remindMe',
      quiet: 'onboarding.opt.holdShut',
      company: 'onboarding.opt.alongside',
      proof: 'onboarding.opt.progress',
    },
  },
  span: {
    t: 'onboarding.q.span.t',
    b: 'onboarding.q.span.b',
    opts: {
      15: 'onboarding.opt.fifteen',
      25: 'onboarding.opt.twentyFive',
      50: 'onboarding.opt.fifty',
      90: 'onboarding.opt.ninety',
      varies: 'onboarding.opt.varies',
    },
  },
};

const SPANS = ['15', '25', '50', '90'];

/** How long somebody holds focus, in minutes; 0 when they haven't said, or can't. */
export const spanMinutes = (span: string | null | undefined): number =>
  span && SPANS.includes(span) ? Number(span) : 0;

/** Where people are pulled to. */
export const PULLING = [
  'instagram.com',
  'youtube.com',
  'reddit.com',
  'tiktok.com',
  'x.com',
  'netflix.com',
] as const;

/** A reply is short, however much was tapped. */
const REPLIES_MAX = 2;

export const questionOf = (id: QuestionId): Question => QUESTIONS[id];

const EMPTY: Readonly<Profile> = { struggle: [], peak: [], domain: [], want: [], span: null, notes: {} };

/** What was answered so far, for reading. */
export const answers = (): Readonly<Profile> => S.profile ?? EMPTY;

/** The same for writing: whoever changes it saves. */
export function obqAnswers(): Profile {
  S.profile ??= { struggle: [], peak: [], domain: [], want: [], span: null, notes: {} };
  return S.profile;
}

/** What was chosen in answer to a question, in that order. */
export function chosenOf(id: QuestionId): readonly string[] {
  const profile = answers();
  if (id !== 'span') return profile[id];
  return profile.span ? [profile.span] : [];
}

/** What an answer will change, said at once and without asking anybody. */
export function obqReply(id: QuestionId): string {
  const chosen = chosenOf(id);
  if (!chosen.length) return answers().notes[id]?.trim() ? t('onboarding.notedInYourWords') : '';
  const known = chosen.filter((value) => Object.hasOwn(QUESTIONS[id].opts, value));
  const lines = known.map((value) => t(`onboarding.reply.${id}.${value}` as TextKey));
  return lines.slice(0, REPLIES_MAX).join(' ') || t('onboarding.noted');
}
