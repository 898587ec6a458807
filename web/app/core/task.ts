// What everything that handles tasks agrees on: categories, buckets and parts of the day.
import { CATS } from '../../../server/engine/constants.ts';
import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { texts } from './records/hold.ts';
import type { AnchorId, TaskRecord } from './records/task.ts';
import { S } from './state.ts';

export type { AnchorId, TaskRecord } from './records/task.ts';

export { CATS };
export type Category = (typeof CATS)[number];

/** The kinds of work, first those that somebody said they have on. Training and health are one thing to who is asked. */
export function ownCats(): readonly Category[] {
  const own = texts(S.cats).map((cat) => (cat === 'Body' ? 'Fitness' : cat));
  const place = (cat: Category) => (own.includes(cat) ? own.indexOf(cat) : own.length);
  return [...CATS].sort((a, b) => place(a) - place(b));
}

const LABELLED = [...CATS, 'Nutrition', 'Life', 'Challenge'] as const;

/** A category as the reader says it. One we don't know is shown as it is stored. */
export function catLabel(cat: string | null | undefined): string {
  const known = LABELLED.find((c) => c === cat);
  return known ? t(`v2.cat.${known}`) : (cat ?? '');
}

/** The tone of a category's dot, as a token of the stylesheets. The dot always stands beside the word. */
export const CAT_TONE: Readonly<Record<Category, '--tide' | '--accent' | '--ink-mute'>> = {
  Study: '--accent',
  Work: '--tide',
  Startup: '--accent',
  Fitness: '--tide',
  Reading: '--tide',
  Admin: '--ink-mute',
  Other: '--ink-mute',
};

/** In the order of the day. */
export const ANCHORS: readonly AnchorId[] = [
  'breakfast',
  'morning',
  'midday',
  'afternoon',
  'dinner',
  'evening',
];

export const BUCKETS = ['now', 'later'] as const;
export type Bucket = (typeof BUCKETS)[number];

export const isBucket = (b: unknown): b is Bucket => BUCKETS.includes(b as Bucket);

/** Work stored before buckets existed stays in view; an older third bucket, "oneday", reads as later. */
export function bucketOf(task: Pick<TaskRecord, 'bucket'> | null | undefined): Bucket {
  if (task?.bucket === 'oneday') return 'later';
  return isBucket(task?.bucket) ? task.bucket : 'now';
}

export const bucketLabel = (b: Bucket): string => t(b === 'now' ? 'buckets.now' : 'v2.remindLater.label');
export const bucketSub = (b: Bucket): string => t(b === 'now' ? 'buckets.nowSub' : 'v2.remindLater.sub');

/** What the control that moves a task promises. */
export const moveLabel = (to: Bucket): string =>
  t(to === 'now' ? 'buttons.bringBackToNow' : 'v2.remindLater.move');

/** The name of a task that was made only to carry a session. Stored, never shown. */
export const VOYAGE_NAME = 'Unnamed Voyage';
/** What an invitation to sail together is called while nobody has said what it is. It is no name either. */
export const SAIL_TITLE = 'Sail now';

/** A name as people read it: one that nobody gave, in their own language. */
export const shownName = (name: string): string =>
  name === VOYAGE_NAME ? t('v2.session.unnamed') : name === SAIL_TITLE ? t('buttons.sailNow') : name;

/** The task of a voyage with others is the same on every device of a person. */
export const sharedVoyageId = (plan: string): string => `sail-${plan}`;
export const isSharedVoyage = (task: string): boolean => task.startsWith(sharedVoyageId(''));

/** A voyage that the person gives a name is real work from then on. */
export const isVoyage = (task: TaskRecord | null | undefined): boolean =>
  !!task?.voyage && task.name === VOYAGE_NAME;

/** It only carries a session: an unnamed voyage, or something fixed that somebody works on. */
export const carriesSession = (task: TaskRecord): boolean =>
  isVoyage(task) || (!!task.voyage && !!task.fixedKey);

/** A sitting whose day has gone, which somebody is asked about. Until they answer, it is on no day. */
export const isMissed = (task: TaskRecord): boolean =>
  !!task.occurrence &&
  !task.carryAsked &&
  !!task.day &&
  texts(S.flags.carryAsk).includes(task.id) &&
  task.day < todayStr();

/** Open, and yet nothing that a list or a plan shows. */
export const standsAside = (task: TaskRecord): boolean => carriesSession(task) || isMissed(task);
