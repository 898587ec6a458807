// Which of the things in the plan a change could mean.

import { dayNumber } from '../days.ts';
import { singular } from '../intent/phrases.ts';
import { distance } from '../intent/tokens.ts';
import { type Loose, record, records, text } from '../values.ts';

const GENERAL =
  /^(?:lecture|class|meeting|lesson|seminar|tutorial|lab|event|workshop|practical|school|uni|shift|work)$/;
const LEFT_OUT = /^(?:the|a|an|my|our|task|session|appointment|to|on|at|with|for|of|and)$/;
const MOST_CANDIDATES = 2000;
const MOST_WORDS = 12;
const NEAR = 0.15 + 1e-9; // so far behind the best, another is still meant

function wordsOf(said: unknown): string[] {
  const plain = text(said, 300).normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  const all = plain.match(/[\p{L}\p{N}]{1,30}/gu) ?? [];
  const named = all.filter((w) => !LEFT_OUT.test(w));
  return (named.length ? named : all).slice(0, MOST_WORDS);
}

function likeness(a: string, b: string): number {
  if (a === b) return 1;
  if (singular(a) === singular(b)) return 0.95;
  const least = Math.min(a.length, b.length);
  if (least > 2 && (a.startsWith(b) || b.startsWith(a))) return 0.85;
  return least > 3 && Math.abs(a.length - b.length) < 2 && distance(a, b) < 2 ? 0.8 : 0;
}

/** How much one thing is meant by these words. */
function weigh(target: string[], day: string | null, { name, kind, date }: Loose): number {
  const words = wordsOf(name);
  const general = (word: string): boolean => kind === 'fixed' && GENERAL.test(singular(word));
  const best = target.map((word) =>
    Math.max(general(word) ? 0.6 : 0, ...words.map((other) => likeness(word, other))),
  );
  const mean = best.reduce((sum, x) => sum + x, 0) / target.length;
  if (words.length === 0 || mean < 0.5) return 0;
  // "the lecture" names a session called Statistics as a whole.
  const named = words.filter((other) => target.some((word) => likeness(word, other) > 0));
  const said = target.every(general) ? 1 : named.length / words.length;
  const near = day === null ? 0 : date === day ? 0.15 : -0.25;
  return Math.round((0.8 * mean + 0.2 * said + near) * 100) / 100;
}

interface Option {
  key: string;
  confidence: number;
}
export interface Match {
  decision: 'none' | 'choose' | 'confirm' | 'sure';
  options: Option[];
  best: Option | null;
}

export function matchTarget(op: unknown, candidates: unknown[], _context: unknown): Match {
  const { target: said, targetDate } = record(op) ?? {};
  const target = wordsOf(said);
  const day = dayNumber(targetDate) === null ? null : text(targetDate);
  const weighed = records(target.length ? candidates : [], MOST_CANDIDATES)
    .map((one) => {
      const key = text(one.key, 200);
      const confidence = key ? weigh(target, day, one) : 0;
      return { key, group: text(one.group, 200) || key, date: text(one.date, 10), confidence };
    })
    .filter(({ confidence }) => confidence >= 0.4)
    .sort((a, b) => b.confidence - a.confidence || (a.date < b.date ? -1 : a.date > b.date ? 1 : 0));
  const [top] = weighed;
  if (!top) return { decision: 'none', options: [], best: null };
  // One option for each thing: a series is one thing, offered at its soonest.
  const groups = new Map<string, Option>();
  for (const { key, group, confidence } of weighed) {
    if (top.confidence - confidence <= NEAR && !groups.has(group)) groups.set(group, { key, confidence });
  }
  const options = [...groups.values()].slice(0, 5);
  const best = { key: top.key, confidence: top.confidence };
  const series = day === null && weighed.some((one) => one.group === top.group && one.date !== top.date);
  const alone = top.confidence >= 0.7 && !series ? 'sure' : 'confirm';
  return { decision: groups.size > 1 ? 'choose' : alone, options, best };
}
