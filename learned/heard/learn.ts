// Learns what the pieces of a message want: from people one after another, what stands in somebody's plan behind "=", and
// then what they said, with what each piece wants before it: "{done}paid the rent, {new}ring the bank tomorrow". Behind "=="
// stands what has to be read right.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  AFTER,
  BEGINS,
  COLUMNS,
  learnedFrom,
  MOODS,
  partsAt,
  piecesOf,
  plainly,
  SURE,
  WISHES,
  wordsHeard,
  wordsSpoken,
} from '../../server/engine/heard/heard.ts';
import { momentOf } from '../../server/engine/intent/interpret.ts';
import { Line } from '../../server/engine/intent/line.ts';
import { tokens } from '../../server/engine/intent/tokens.ts';
import { singularDay } from '../../server/engine/message/clause.ts';
import { namesIn } from '../../server/engine/message/known-names.ts';
import type { Known } from '../../server/engine/types.ts';
import type { Lesson, Slate } from '../lesson.ts';
import { Parts, packed, percent } from '../parts.ts';

/**
 * Weights lie flat, ROW of them for each part: the one of part p for column c is at p * ROW + c.
 * Columns below BEGINS speak for wishes, column BEGINS for a new piece, and those after it for the
 * moods.
 */
const ROW = COLUMNS;
const TALK = WISHES.indexOf('talk');
const WISHED = Object.fromEntries(WISHES.map((wish, i) => [wish, i]));
const TAKES = /^(done|gone|away|less)$/;
/** What has to be read right is heard so many times. */
const PROMISED = 3;

interface Said {
  text: string;
  isPromised: boolean;
  /** The words as they are learned from, and as they were said. */
  said: string[];
  words: string[];
  wishes: number[];
  /** How each word sounds that is only told: -1 for plainly. */
  moods: number[];
  begins: boolean[];
  /** The parts that speak for wishes, and for a piece that begins, at each word. */
  speaks: Int32Array[];
  cuts: Int32Array[];
}

/**
 * Parts are numbered anew for each call, and reading, learning and packing share that numbering.
 * read() has to run before follow(), since it settles the numbers and fills "after".
 */
export function lessonIn(language: string): Lesson<Said> {
  const parts = new Parts(ROW);
  /** The parts that say what follows a wish. */
  let after: Int32Array;

  function read(): Said[] {
    const all: Said[] = [];
    let known: Known[] = [];
    let isPromised = false;
    let moment = momentOf({});
    for (const line of readFileSync(join(import.meta.dirname, `${language}.txt`), 'utf8').split('\n')) {
      if (/^==? /.test(line)) {
        isPromised = line.startsWith('==');
        // The time has to come first. Empty fields are dropped, so without it the first thing
        // would be taken for the time.
        const [now, ...things] = line.replace(/^=+ /, '').split(' | ').filter(Boolean);
        moment = momentOf({ today: '2026-10-14', nowHhmm: now, dateOrder: 'dmy' });
        known = things.map((thing) => {
          const [, sort, name = '', items] = /^(\w+): (.*?)(?: \((.*)\))?$/.exec(thing) ?? [];
          return { key: name, name, sort: sort as Known['sort'], items: items?.split(', ') ?? [] };
        });
        continue;
      }
      const marks = [...line.matchAll(/\{(\w+)\}/g)];
      const text = line.replace(/\{\w+\}/g, '');
      const t = tokens(text).map(singularDay);
      if (!t.length) continue;
      let off = 0;
      const pieces = marks.map(({ 0: mark, 1: wish, index }) => {
        // Marks are taken out of the text, so places shift by their length. In "{done}paid the
        // rent, {new}ring" the second mark is found at 21; less the 6 letters of the first it
        // stands at 15, where "ring" begins.
        const at = index - off;
        off += mark.length;
        const mood = MOODS.indexOf(wish as never);
        // A mood is a mark as well: its piece counts as talk, and the mood is kept beside it. A
        // mark that is neither gives -1 and stops the learning below.
        return { at, mood, wish: mood < 0 ? WISHES.indexOf(wish as never) : TALK };
      });
      if (!pieces.length || pieces.some(({ wish }) => wish < 0))
        throw new Error(`${language}: no such mark: ${line}`);
      const isEnglish = language === 'en';
      const words = t.map(({ w, raw }) => (isEnglish ? w.toLowerCase() : plainly(raw)));
      const said = isEnglish
        ? wordsHeard(new Line(t), namesIn(t, known), known, moment)
        : wordsSpoken(t, known);
      // Each word belongs to the last mark at or before its start. Words before the first mark
      // find none, and are counted to piece 0.
      const which = t.map(({ from }) =>
        Math.max(
          0,
          pieces.findLastIndex(({ at }) => at <= from),
        ),
      );
      const heard = t.map((_, i) => partsAt(said, words, i));
      const one: Said = {
        text,
        isPromised,
        said,
        words,
        wishes: which.map((i) => pieces[i]!.wish),
        moods: which.map((i) => pieces[i]!.mood),
        begins: which.map((piece, i) => piece !== which[i - 1]),
        speaks: heard.map(([speaks]) => Int32Array.from(speaks, parts.numberOf)),
        cuts: heard.map(([, cuts]) => Int32Array.from(cuts, parts.numberOf)),
      };
      // The same object goes in three times, not copies of it. That is why the parts are
      // translated over a Set below: a second pass would take translated numbers for the old ones.
      for (let i = isPromised ? PROMISED : 1; i--; ) all.push(one);
    }
    const leads = Int32Array.from([...AFTER, ...AFTER], parts.numberOf).subarray(0, AFTER.length);
    parts.settle();
    after = parts.heard(leads);
    for (const one of new Set(all)) {
      one.speaks = one.speaks.map(parts.heard);
      one.cuts = one.cuts.map(parts.heard);
    }
    return all;
  }

  /**
   * Moves the weights of a message's parts so that the way in which people divided it becomes likelier than all others. How
   * likely the ways are is counted from both ends, and made whole again at each word.
   */
  function follow({ wishes, moods, begins, speaks, cuts }: Said, slate: Slate): void {
    const { weights } = slate;
    const n = wishes.length;
    const leads = Array.from(after, (part) => {
      const row = new Float64Array(BEGINS);
      for (let a = 0; a < BEGINS; a++) row[a] = Math.exp(weights[part * ROW + a]!);
      return row;
    });
    // The highest sum is taken off first, so the best wish fits with 1 and nothing overflows. Sums
    // of 100 and 98 become 1 and about 0.14. A factor common to a whole row falls out when it is
    // made whole.
    const fits = speaks.map((parts) => {
      const sum = new Float64Array(BEGINS);
      for (const part of parts) for (let a = 0; a < BEGINS; a++) sum[a]! += weights[part * ROW + a]!;
      const most = sum.reduce((a, b) => Math.max(a, b));
      for (let a = 0; a < BEGINS; a++) sum[a] = Math.exp(sum[a]! - most);
      return sum;
    });
    const cut = cuts.map((parts) => {
      let sum = 0;
      for (const part of parts) sum += weights[part * ROW + BEGINS]!;
      return Math.exp(sum);
    });
    const whole = (row: Float64Array): Float64Array => {
      let sum = 0;
      for (let a = 0; a < BEGINS; a++) sum += row[a]!;
      for (let a = 0; a < BEGINS; a++) row[a]! /= sum;
      return row;
    };
    const before = [whole(fits[0]!.map((fit, a) => fit * leads[BEGINS]![a]!))];
    for (let i = 1; i < n; i++) {
      const [last, row] = [before[i - 1]!, new Float64Array(BEGINS)];
      for (let b = 0; b < BEGINS; b++) {
        const from = last[b]! * cut[i]!;
        const lead = leads[b]!;
        for (let a = 0; a < BEGINS; a++) row[a]! += from * lead[a]!;
      }
      // Either a new piece began, after whatever wish, or the last one goes on with its own. Going
      // on weighs 1, so the cut is weighed against that: a sum of 0 gives it 1 as well.
      for (let a = 0; a < BEGINS; a++) row[a] = (row[a]! + last[a]!) * fits[i]![a]!;
      before.push(whole(row));
    }
    let behind: Float64Array = new Float64Array(BEGINS).fill(1);
    /** How much likelier each wish leads to each other one than it did. */
    const led = leads.map(() => new Float64Array(BEGINS));
    for (let i = n - 1; i >= 0; i--) {
      // What came before times what comes after gives how likely each wish is at this word. If the
      // right one has 0.7, its weights are pushed by 0.3, and those of another with 0.3 by -0.3.
      const likely = whole(before[i]!.map((one, a) => one * behind[a]!));
      for (let a = 0; a < BEGINS; a++) {
        const off = Number(a === wishes[i]) - likely[a]!;
        if (!i) led[BEGINS]![a]! += off;
        if (Math.abs(off) < 1e-3) continue;
        for (const part of speaks[i]!) slate.move(part * ROW + a, off);
      }
      if (!i) break;
      const last = before[i - 1]!;
      const ahead = behind.map((one, a) => one * fits[i]![a]!);
      const next = new Float64Array(BEGINS);
      let [all, begun] = [0, 0];
      for (let b = 0; b < BEGINS; b++) {
        let sum = 0;
        for (let a = 0; a < BEGINS; a++) sum += leads[b]![a]! * ahead[a]!;
        next[b] = ahead[b]! + cut[i]! * sum;
        // "all" weighs every way past this border, "begun" only those that start a piece here.
        // Both carry the same scale, so begun / all is how likely a new piece is, however the rows
        // were made whole.
        all += last[b]! * next[b]!;
        begun += last[b]! * cut[i]! * sum;
      }
      for (let b = 0; b < BEGINS; b++) {
        const from = (last[b]! * cut[i]!) / all;
        for (let a = 0; a < BEGINS; a++) led[b]![a]! -= from * leads[b]![a]! * ahead[a]!;
      }
      if (begins[i]) led[wishes[i - 1]!]![wishes[i]!]! += 1;
      const off = Number(begins[i]!) - begun / all;
      if (Math.abs(off) > 1e-3) for (const part of cuts[i]!) slate.move(part * ROW + BEGINS, off);
      behind = whole(next);
    }
    // The leads move last, one step for each pair: how often it was there less how often it was
    // expected. Slate.move squares each step, so many small ones would count otherwise than their
    // sum.
    for (const [b, row] of led.entries())
      for (let a = 0; a < BEGINS; a++) if (Math.abs(row[a]!) > 1e-3) slate.move(after[b]! * ROW + a, row[a]!);

    // What is only told is weighed once more by how it sounds
    for (let from = 0, to = 1; from < n; from = to++) {
      while (to < n && !begins[to]) to++;
      if (wishes[from] !== TALK) continue;
      for (let mood = 0; mood < MOODS.length; mood++) {
        const column = BEGINS + 1 + mood;
        let sum = 0;
        for (let i = from; i < to; i++) for (const part of speaks[i]!) sum += weights[part * ROW + column]!;
        // Each mood is a question of its own, yes or no, over the whole piece. With a sum of 0 it
        // is 0.5 likely: the one that was meant is pushed by 0.5, the others by -0.5. For -1,
        // plainly told, none goes up.
        const off = Number(moods[from] === mood) - 1 / (1 + Math.exp(-sum));
        if (Math.abs(off) < 1e-3) continue;
        for (let i = from; i < to; i++) for (const part of speaks[i]!) slate.move(part * ROW + column, off);
      }
    }
  }

  return {
    pace: { rounds: 5, settled: 1, rate: 0.05, fade: 1e-3, moved: 1e-2 },
    // read() has to stand first: the size is asked for after it, once the parts are numbered.
    read: () => ({ all: read(), size: parts.size }),
    textOf: ({ text, isPromised }) => (isPromised ? undefined : text),
    follow,
    kept: { most: 250_000, often: parts.often },
    pack: (weights) => packed(parts, weights),
    judge(kept, aside) {
      const learned = learnedFrom(kept);
      let [all, right, taken, meant, wrong] = [0, 0, 0, 0, 0];
      for (const { said, words, wishes } of aside) {
        for (const { from, to, wish, sure } of piecesOf(said, words, language, learned)) {
          const heard = wish in WISHED ? WISHED[wish]! : TALK;
          const isRight = (is: number): boolean => is === heard;
          all += to - from;
          right += wishes.slice(from, to).filter(isRight).length;
          if (!TAKES.test(wish)) continue;
          taken++;
          // Only sure pieces can be counted wrong, and one word that fits is enough to be right.
          // Four words with one of them meant so add 4 to "all", 1 to "right" and nothing to
          // "wrong".
          if (sure <= SURE) continue;
          meant++;
          if (!wishes.slice(from, to).some(isRight)) wrong++;
        }
      }
      return `${percent(right, all)} of words right; of what takes something away ${percent(meant, taken)} is sure, and ${percent(wrong, meant)} of that wrong`;
    },
  };
}
