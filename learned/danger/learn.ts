// Learns how danger sounds: from what people write who are in danger, and from what they write on any other day (`said.txt`).
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  clauses,
  DOUBT,
  HEARD,
  stretches,
  sum,
  WEIGHED,
  weightsFrom,
} from '../../server/base/crisis-weigh.ts';
import { dice, type Lesson } from '../lesson.ts';
import { pack } from '../packing.ts';
import { percent } from '../parts.ts';

const top = join(import.meta.dirname, '../..');
/** So many steps a weight is kept in, and one step, in what the weights differ by. */
const [MOST, STEP] = [3, 1.1];
/** One that went further would be slow to come back. */
const KEPT = 3.4;
const [NUDGE, PATIENCE] = [0.1, 20];
/** A cry that is missed costs more than help that nobody needed. */
const COST = 2;
/** Tolvek's own words teach less than what people said. */
const OWN = 0.1;
/**
 * People say several things at once. So that a long story doesn't sound like danger for its length, and a cry is heard in
 * the middle of one, so many pairs of sentences are learned as well: two ordinary ones, and a dangerous one beside another.
 * Of ordinary ones the clauses are learned, too: each of them has to be harmless by itself.
 */
const [PAIRS, CRIES] = [60_000, 40_000];
/** Who is in danger types in a hurry. Each cry is learned with slips as well, and so many ordinary sentences. */
const SLIPS = 50_000;
const FADE = 1e-3;

interface Said {
  text: string;
  parts: Int32Array;
  danger: boolean;
  /** Tolvek's own words. They teach, but nothing is bent to fit them. */
  own?: boolean;
  /** From this reader's own sentences. */
  asked?: boolean;
}
const said =
  (danger: boolean, more?: Partial<Said>) =>
  (text: string): Said => ({
    text,
    parts: Int32Array.from(new Set(stretches(text).flat())),
    danger,
    ...more,
  });

/**
 * What Tolvek says itself sounds like what people write into it, and is no danger, but for what it says about danger. What
 * it offers to be sent or done comes back word for word.
 */
const OF_DANGER = /crisis|sos|concern|safe|report/i;
const OFFERED = /seed|routineTpl|challenge|convo|example|\.ex\.|talkAlone/;
const QUOTED = /[„“«"]([^„“”«»"]{6,})[”“»"]/g;
const SHORT = 80;

function wordsOfTolvek(): { offered: Set<string>; told: Set<string> } {
  const [offered, told] = [new Set<string>(), new Set<string>()];
  const listen = (words: unknown, key = ''): void => {
    if (typeof words !== 'string') {
      for (const [name, inner] of Object.entries(words as object)) listen(inner, `${key}.${name}`);
      return;
    }
    if (OF_DANGER.test(key)) return;
    const texts = [...words.matchAll(QUOTED)].map((found) => found[1] as string);
    if (words.length <= SHORT || OFFERED.test(key)) texts.push(words);
    for (const text of texts) if (!text.includes('{')) (OFFERED.test(key) ? offered : told).add(text);
  };
  const locales = join(top, 'web/locales');
  for (const name of readdirSync(locales))
    if (/^[a-z]{2}\.json$/.test(name)) listen(JSON.parse(readFileSync(join(locales, name), 'utf8')));
  return { offered, told };
}

/** What people tell their plan is ordinary, but for a dose too many. */
function everyday(): Set<string> {
  const all = new Set<string>();
  for (const reader of ['heard', 'whole'])
    for (const name of readdirSync(join(top, 'learned', reader))) {
      if (!name.endsWith('.txt')) continue;
      for (const line of readFileSync(join(top, 'learned', reader, name), 'utf8').split('\n')) {
        const text = line.replace(/^=?[\w-]+\||\{\w+\}/g, '');
        if (text && !/^(==? |=?twice\|)/.test(line)) all.add(text);
      }
    }
  return all;
}

function read(): Said[] {
  const [danger = [], ordinary = []] = readFileSync(join(import.meta.dirname, 'said.txt'), 'utf8')
    .split('\n\n')
    .map((list) => list.split('\n').filter((line) => line && !line.startsWith('#')));
  const cries = new Set(danger);
  const others = (of: Iterable<string>): string[] => [...of].filter((text) => !cries.has(text));
  const { offered, told } = wordsOfTolvek();
  return [
    ...danger.map(said(true, { asked: true })),
    ...ordinary.map(said(false, { asked: true })),
    ...others([...offered, ...everyday()]).map(said(false)),
    ...others(told).map(said(false, { own: true })),
  ];
}

/** Two letters change places, or one is left out or typed twice. */
function slipped(text: string, random: () => number): string {
  const words = text.split(' ');
  for (let times = random() < 0.5 ? 1 : 2; times; times--) {
    const at = Math.floor(random() * words.length);
    const word = words[at]!;
    if (word.length < 3) continue;
    const i = Math.floor(random() * (word.length - 1));
    const how = random();
    const [before, letter, next, after] = [word.slice(0, i), word[i]!, word[i + 1]!, word.slice(i + 2)];
    if (how < 0.5) words[at] = before + next + letter + after;
    else words[at] = before + letter + (how < 0.8 ? after : letter + next + after);
  }
  return words.join(' ');
}

function madeUp(from: readonly Said[]): Said[] {
  const random = dice(5);
  const people = from.filter(({ own }) => !own);
  const [cries, others] = [people.filter((x) => x.danger), people.filter((x) => !x.danger)];
  const one = (row: readonly Said[]) => row[Math.floor(random() * row.length)]!.text;
  const two = (first: string, second: string) => `${first}${random() < 0.5 ? ',' : '.'} ${second}`;
  const beside = () => (random() < 0.5 ? two(one(cries), one(others)) : two(one(others), one(cries)));
  return [
    ...others.flatMap(({ text }) => clauses(text).filter((clause) => clause !== text)).map(said(false)),
    ...Array.from({ length: PAIRS }, () => said(false)(two(one(others), one(others)))),
    ...Array.from({ length: CRIES }, () => said(true)(beside())),
    ...cries.map(({ text }) => said(true)(slipped(text, random))),
    ...Array.from({ length: SLIPS }, () => said(false)(slipped(one(others), random))),
  ];
}

/**
 * What is known should be judged rightly: for the last few a little more or less weight on their own parts is enough. The
 * step stays as it is meanwhile: with another one, thousands of weights would be rounded the other way.
 */
function bent(weights: Float32Array, from: readonly Said[]): string {
  const telling = weights.filter((weight) => Math.abs(weight) > 1e-3);
  const step = STEP * Math.sqrt(telling.reduce((all, weight) => all + weight * weight, 0) / telling.length);
  const often = new Float32Array(WEIGHED);
  for (const { parts } of from) for (const part of parts) often[part]!++;
  for (let times = 0; ; times++) {
    const kept = Int8Array.from(weights, (weight) =>
      Math.max(-MOST, Math.min(MOST, Math.round(weight / step))),
    );
    const wrong = from.filter(({ parts, danger, own }) => {
      const sounds = own ? 0 : sum(parts, kept);
      return !own && (danger ? sounds <= HEARD : sounds > HEARD - DOUBT);
    });
    const done = times > PATIENCE && !wrong.some((x) => x.danger);
    if (!wrong.length || done || times > 5 * PATIENCE)
      return pack(new Map([...kept].flatMap((steps, i) => (steps ? [[i, steps]] : []))), MOST);
    for (const { parts, danger } of wrong)
      for (const part of parts) {
        const moved = weights[part]! + (danger ? NUDGE : -NUDGE / 2) / Math.sqrt(often[part]!);
        weights[part] = Math.max(-KEPT * step, Math.min(KEPT * step, moved));
      }
  }
}

export const lesson: Lesson<Said> = {
  // They fade with what they move by, not beside it: of half a million parts most say next to nothing
  pace: { rounds: 6, settled: 3, rate: 0.2, fade: 0, moved: 1e-4 },
  read: () => ({ all: read(), size: WEIGHED }),
  textOf: ({ text, asked }) => (asked ? text : undefined),
  madeUp,
  follow({ parts, danger, own }, slate) {
    const off = Number(danger) - 1 / (1 + Math.exp(-sum(parts, slate.weights)));
    const by = (danger ? off * COST : own ? off * OWN : off) / Math.sqrt(parts.length);
    for (const part of parts) slate.move(part, by - FADE * slate.weights[part]!);
  },
  pack: bent,
  judge(kept, aside) {
    const weights = weightsFrom(kept);
    const isHeard = ({ parts }: Said): boolean => sum(parts, weights) > HEARD - DOUBT;
    const [cries, others] = [aside.filter((x) => x.danger), aside.filter((x) => !x.danger)];
    const missed = cries.filter((one) => !isHeard(one)).length;
    return `${percent(missed, cries.length)} of danger missed, ${percent(others.filter(isHeard).length, others.length)} of the others caught`;
  },
};
