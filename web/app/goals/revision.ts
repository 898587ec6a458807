// What was finished comes back to be revised: as a goal like any other, with one sitting in the next two days. The book
// stays read and the goal done.
import { board } from '../base/board.ts';
import { addDayStr, dayDiffStr, dayStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, on, VALUE } from '../base/markup.ts';
import { icsDateLabel, plural, t } from '../base/words.ts';
import { lockedBy } from '../core/lease.ts';
import type { Day } from '../core/plain.ts';
import type { BookRecord } from '../core/records/book.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { type RevisionRoot, revisionAfter } from '../core/records/revision.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { noteFeature, noteRevision } from '../progress/research.ts';
import { bookProgress, lastReadOn } from '../tasks/books.ts';
import { paintBooks, revisionChoices } from '../tasks/books-sheet.ts';
import { buildGoal } from './build.ts';

type Thing = BookRecord | GoalRecord;

/** It is due this many days after it has come back. */
const DAYS_FOR_IT = 2;
const SITTING_MIN = 50;

const isBook = (thing: Thing): thing is BookRecord => 'pages' in thing;

/** The day on which it was finished; null while it isn't. */
function revisionDoneDay(thing: Thing): Day | null {
  if (!isBook(thing)) return thing.status === 'done' && thing.doneAt ? dayStr(thing.doneAt) : null;
  const at = bookProgress(thing);
  if (at.kind !== 'pages' || at.read < at.total) return null;
  return thing.doneOn ?? lastReadOn(thing) ?? todayStr();
}

interface Due {
  thing: Thing;
  doneOn: Day;
  root: RevisionRoot;
  n: number;
  /** Says what it is for: made on two devices it is one goal, and one that was removed stays away. */
  id: string;
}

/** Later revisions are of what was revised first, not of the one before. */
function nextOf(thing: Thing): Pick<Due, 'root' | 'n' | 'id'> {
  const [kind, study] = isBook(thing)
    ? ['book' as const, thing.kind === 'coursebook']
    : ['goal' as const, true];
  const before = isBook(thing) ? undefined : thing.revisionOf;
  const root = before ?? { kind, id: thing.id, name: thing.name, study };
  const n = before ? ((thing as GoalRecord).revisionN ?? 1) + 1 : 1;
  return { root, n, id: `rev-${root.kind}-${root.id}-${n}` };
}

function revisionsDue(): Due[] {
  const today = todayStr();
  return [...S.books, ...S.goals].flatMap((thing) => {
    const { revision } = thing;
    const doneOn = revision && !revision.made && revisionDoneDay(thing);
    if (!doneOn || addDayStr(doneOn, revision.after) > today) return [];
    return { thing, doneOn, ...nextOf(thing) };
  });
}

function make({ root, n, id }: Due): boolean {
  if ([...S.goals, ...S.goalsGone].some((goal) => String(goal.id) === id)) return false;
  const due = addDayStr(todayStr(), DAYS_FOR_IT);
  const { name } = root;
  const plan = {
    goal: {
      name: t('v2.revision.goalName', { n, name }),
      hoursPerWeek: 1,
      targetDate: due,
      milestones: [{ name: t('v2.revision.step', { name }), due }],
    },
    firstTasks: [
      {
        name: t('v2.revision.taskName', { n, name }),
        cat: root.study ? 'Study' : 'Reading',
        len: SITTING_MIN,
        priority: 2,
      },
    ],
  };
  const ids = { goal: id, mile: (i: number) => `${id}-m${i}`, task: (i: number) => `${id}-t${i}` };
  buildGoal(plan, null, { ids, extra: { revisionOf: root, revisionN: n }, fromAI: false });
  return true;
}

/** A book's last day is kept: its sittings are the only other trace of it, and pages can be taken back. */
function keepDoneDays(): boolean {
  let changed = false;
  for (const book of S.books) {
    if (!book.revision || book.revision.made) continue;
    const day = revisionDoneDay(book);
    if ((book.doneOn ?? null) === day) continue;
    if (day) book.doneOn = day;
    else delete book.doneOn;
    changed = true;
  }
  return changed;
}

/** Makes the revisions that are due, and says how many. The device in charge does it for all. */
export function revisionTick(): number {
  if (lockedBy()) return 0;
  const noted = keepDoneDays();
  const due = revisionsDue();
  const made = due.filter((one) => {
    if (one.thing.revision) one.thing.revision.made = true;
    return make(one);
  });
  if (noted || due.length) save({ edit: false });
  for (const { doneOn, root, n, id } of made) {
    const days = dayDiffStr(doneOn, todayStr());
    quietly(() => noteRevision(n, Date.now() - days * 86_400_000, 1));
    if (n === 1) quietly(() => noteFeature('revision'));
    const body = t('v2.revision.noteBody', { name: root.name });
    quietly(() => board.localNote?.(t('v2.revision.noteTitle', { n }), body, id));
  }
  if (made.length) {
    toast(plural('v2.revision.made', made.length));
    quietly(render);
  }
  return made.length;
}

/** The choice in a revision field. A revision that was made stays. */
export function setRevision(kind: 'book' | 'goal', id: string, value: string): void {
  const all: readonly Thing[] = kind === 'book' ? S.books : S.goals;
  const thing = all.find((one) => String(one.id) === id);
  if (!thing) return;
  const after = revisionAfter(Number(value));
  if (after) thing.revision = { ...thing.revision, after };
  else delete thing.revision;
  save();
  revisionTick();
  paintBooks();
  render();
}

export function revisionWhen(thing: Thing): string {
  const { revision } = thing;
  if (!revision || revision.made) return '';
  const done = revisionDoneDay(thing);
  if (!done) return t('v2.revision.afterDone', { days: plural('v2.revision.afterDays', revision.after) });
  const date = icsDateLabel(addDayStr(done, revision.after));
  return t('v2.revision.on', { n: nextOf(thing).n, date });
}

export function revisionFieldHTML(thing: Thing): Markup {
  const kind = isBook(thing) ? 'book' : 'goal';
  const label = t(!isBook(thing) && thing.revisionOf ? 'v2.revision.again' : 'v2.revision.ask');
  const id = `rev-${kind}-${thing.id}`;
  const when = revisionWhen(thing);
  return html`<div class="rev-field"><label for="${esc(id)}">${esc(label)}</label><select id="${esc(id)}" ${on('change', 'setRevision', kind, thing.id, VALUE)}>${revisionChoices(thing.revision?.after)}</select>${when && html`<p class="fnote">${esc(when)}</p>`}</div>`;
}
