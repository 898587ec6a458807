// What a message says became of things that stand in the plan. The reader names them by their keys; here they are changed
// by the application's own movers and removers, each action by a file of its own.
import type { KnownOp } from '../../../server/engine/types.ts';
import { todayStr } from '../base/days.ts';
import { nameList, plural, t } from '../base/words.ts';
import { beginningOn } from '../day/timetable.ts';
import { freeDayPlan } from '../tasks/day-plan.ts';
import { addListItems } from '../tasks/lists.ts';
import { isTimed, movesFreely, placeMinutes, taskDay } from '../tasks/measures.ts';
import { putFirst } from '../tasks/my-order.ts';
import { numberOf, pieceSaid } from '../tasks/piece-names.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { daysOff, lighten } from './change-day.ts';
import { tickOff } from './change-done.ts';
import { away, miss, missAll, remove } from './change-off.ts';
import { put } from './change-put.ts';
import { dueOn, size } from './change-size.ts';
import { isOn, type Thing, thingsOfPlan } from './known.ts';
import { isNamed } from './named.ts';
import { type OpItem, type OpResult, type PendingMessage, pending } from './pending.ts';
import { dueWith, renameThing } from './pieces.ts';
import { answerAboutPlan, dosesLine } from './plan-answers.ts';
import { takeBack } from './take-back.ts';
import { whenWords } from './when-words.ts';

const OFFERED = 4;

const labelOf = ({ name, day, at }: Thing): string => (day ? `${name} (${whenWords(day, at)})` : name);

/** Sittings of one kind on one day read the same, and nobody could say which is meant: the first stands for them. */
function toldApart(things: readonly Thing[]): Thing[] {
  const labels = things.map(labelOf);
  return things.filter((_, i) => labels.indexOf(labels[i] as string) === i);
}

/** Asks which of several is meant; of none named, which of today's. */
function askWhichThing(ref: string, things: readonly Thing[]): OpResult {
  const options = things.slice(0, OFFERED).map((thing) => ({ id: thing.key, name: labelOf(thing) }));
  return { ask: { code: 'targetAmbiguous', ref, field: 'target', severity: 'ask', move: true, options } };
}

const SHORT = 30;

/** To the top of today, in the order that was said. */
function first(now: PendingMessage, things: readonly Thing[]): void {
  const tasks = things.flatMap((thing) => thing.tasks.slice(0, 1));
  if (!tasks.length) return;
  const today = todayStr();
  for (const task of tasks) if (movesFreely(task) && taskDay(task) > today) moveTaskTo(task, today);
  putFirst(tasks);
  // Today's plan is laid in that order, too: it says what Now offers.
  freeDayPlan();
  now.changed++;
  now.lines.push(t('v2.message.first', { names: nameList(things.map(({ name }) => name)) }));
}

export async function applyKnown(item: OpItem, op: KnownOp): Promise<OpResult> {
  const now = pending;
  if (!now) return undefined;
  if (op.action === 'tell') {
    answerAboutPlan(now, item, op);
    return undefined;
  }
  if (op.action === 'lighten') {
    lighten(now, op);
    return undefined;
  }
  if (op.action === 'dayOff') {
    daysOff(now, op.day, op.last);
    return undefined;
  }
  if (op.action === 'undo') {
    const back = takeBack();
    if (back !== null) now.changed++;
    now.lines.push(t(back !== null ? 'v2.message.undone' : 'v2.message.nothingToUndo'));
    if (back) now.lines.push(t('v2.quotes.wrap', { q: back }));
    return undefined;
  }
  const all = thingsOfPlan();
  if (op.action === 'first' && !op.keys.length) {
    first(
      now,
      all.filter(({ tasks }) =>
        tasks.some((task) => isOn(task, todayStr()) && !isTimed(task) && placeMinutes(task) <= SHORT),
      ),
    );
    return undefined;
  }
  const chosen = now.targets.get(item.ref);
  const those = all.filter(({ key }) => (chosen ? key === chosen : op.keys.includes(key)));
  // "The lecture on Tuesday": of several, the one that is there.
  const day =
    ('day' in op && op.day) || (op.action === 'put' && (op.on ?? op.days?.[0] ?? (op.till && op.date)));
  const there = day
    ? those.filter((one) => one.entry && beginningOn(day).some(({ name }) => name === one.name))
    : [];
  const meant = those.length > 1 && there.length ? there : those;
  const today = todayStr();
  if (!meant.length && !op.keys.length)
    return askWhichThing(item.ref, toldApart(all.filter(({ day }) => day === today)));
  if ('all' in op && op.action !== 'put' && (meant.length > 1 || meant[0]?.entry)) {
    if (op.day) missAll(now, meant, op.day, op.action === 'miss' ? op.last : undefined);
    else {
      // "All lectures" names none of them: without a day it could be everything.
      const named = meant.filter(({ entry, name }) => !entry || isNamed(name, item.evidence.text));
      for (const thing of named) remove(now, thing);
      if (!named.length) {
        now.lines.push(t('v2.message.moveDeclined'));
        now.kept.push(item.evidence.text);
      }
    }
    return undefined;
  }
  if (meant.length > 1 && op.action === 'miss' && op.day && there.length) {
    const names = nameList(meant.map(({ name }) => name));
    now.lines.push(t('v2.message.whichOnDay', { day: whenWords(op.day), names }));
    now.kept.push(item.evidence.text);
    return undefined;
  }
  const doses = meant.flatMap((one) => one.doses ?? []);
  // A dose is answered by its own buttons, and never in passing.
  if (doses.length) {
    now.lines.push(dosesLine(doses));
    return undefined;
  }
  // All that a goal consists of is due with it.
  const goals = new Set(meant.map(({ tasks: [task] }) => task && dueWith(task)));
  const isOne = op.action === 'dueOn' && goals.size === 1 && !goals.has(undefined);
  const apart = toldApart(meant);
  if (apart.length > 1 && !isOne) return askWhichThing(item.ref, apart);
  const [whole] = apart;
  if (!whole) return undefined;
  const piece = pieceSaid(now.text);
  const named = whole.tasks.filter((task) => numberOf(task) === piece);
  const thing = named.length ? { ...whole, day: taskDay(named[0]!), tasks: named } : whole;
  switch (op.action) {
    case 'done':
      tickOff(now, thing, op);
      return undefined;
    case 'stay':
      now.lines.push(t('v2.message.stays', { name: thing.name }));
      return undefined;
    case 'away':
      away(now, thing, op.day);
      return undefined;
    case 'miss':
      miss(now, thing, op.day, op.last);
      return undefined;
    case 'remove':
      remove(now, thing, op.day);
      return undefined;
    case 'put':
      return put(now, thing, op, item.ref);
    case 'dueOn':
      await dueOn(now, thing, op.deadline);
      return undefined;
    case 'size':
      await size(now, thing, op);
      return undefined;
    case 'first':
      first(now, apart);
      return undefined;
    case 'got':
      for (const entry of thing.tasks.flatMap((task) => task.items ?? []))
        if (op.items.includes(entry.name)) Object.assign(entry, { done: true, at: Date.now() });
      if (op.add && thing.tasks[0]) {
        const { added } = addListItems(thing.tasks[0], op.add);
        if (added.length) now.lines.push(plural('v2.list.addedTo', added.length, { name: thing.name }));
      }
      now.changed++;
      if (op.items.length) now.lines.push(t('v2.message.got', { names: nameList(op.items) }));
      return undefined;
    case 'call': {
      const name = item.intent?.title ?? thing.name;
      renameThing(thing.tasks, name);
      now.changed++;
      now.lines.push(t('v2.message.changed', { name }));
      return undefined;
    }
  }
}
