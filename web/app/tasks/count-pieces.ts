// The pieces of large work count on in the order of their days, whichever of them was moved: "(1 of 4)" comes first.

import { S } from '../core/state.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { isOpen, taskDay, timedMin } from './measures.ts';
import { PIECE } from './piece-names.ts';

/** An open piece, and what it is called: one number, or several at once. */
interface Piece {
  task: TaskRecord;
  whole: string;
  /** What stands between the number and the end: " of 4)". */
  rest: string;
  from: number;
  to: number;
}

const NUMBER = /^\((\d+)(?:-(\d+))?/;

function pieceOf(task: TaskRecord): Piece | null {
  const [, whole, mark = ''] = (task.name.endsWith(')') && isOpen(task) && PIECE.exec(task.name)) || [];
  const [number, from, to = from] = NUMBER.exec(mark) ?? [];
  return whole && number
    ? { task, whole, rest: mark.slice(number.length), from: Number(from), to: Number(to) }
    : null;
}

/** By day and hour. What was put aside comes after all that is planned. */
function before(a: Piece, b: Piece): number {
  const aside = ({ task }: Piece) => Number(bucketOf(task) === 'later');
  const [one, other] = [taskDay(a.task), taskDay(b.task)];
  const days = aside(a) - aside(b) || (one < other ? -1 : one > other ? 1 : 0);
  return days || (timedMin(a.task) ?? 0) - (timedMin(b.task) ?? 0) || a.from - b.from;
}

/** The numbers that are open are given out anew, as many to each as it had. */
function count(pieces: readonly Piece[]): void {
  const numbers = pieces
    .flatMap(({ from, to }) => Array.from({ length: to - from + 1 }, (_, i) => from + i))
    .sort((a, b) => a - b);
  // Two things of one name, each with its own pieces.
  if (new Set(numbers).size < numbers.length) return;
  const named = [...pieces].sort(before).map(({ task, whole, rest, from, to }) => {
    const own = numbers.splice(0, to - from + 1);
    const [first = 0, last = first] = [own[0], own.at(-1)];
    return {
      task,
      isRow: last - first === to - from,
      name: `${whole} (${first === last ? first : `${first}-${last}`}${rest}`,
    };
  });
  if (named.every(({ isRow }) => isRow)) for (const { task, name } of named) task.name = name;
}

const ONE_OF = /^(.+) \((\d+) (\p{L}+) (\d+)\)$/u;

/** One of the pieces became two: the new one takes its number, and all that follow count on by one. */
export function countOneMore(task: TaskRecord, one: TaskRecord): void {
  const [, whole, at, of, total] = ONE_OF.exec(task.name) ?? [];
  if (!whole) return;
  for (const other of S.tasks) {
    const [, name, n, word, all] = ONE_OF.exec(other.name) ?? [];
    if (name !== whole || word !== of || all !== total || other.goalId !== task.goalId) continue;
    const number = Number(n) + Number(other !== one && Number(n) >= Number(at));
    other.name = `${whole} (${number} ${of} ${Number(total) + 1})`;
  }
}

/** The caller saves. */
export function countPieces(): void {
  const things = new Map<string, Piece[]>();
  for (const task of S.tasks) {
    const piece = pieceOf(task);
    if (!piece) continue;
    const key = `${piece.whole}${piece.rest}${task.goalId ?? ''}`;
    things.set(key, [...(things.get(key) ?? []), piece]);
  }
  for (const pieces of things.values()) if (pieces.length > 1) count(pieces);
}
