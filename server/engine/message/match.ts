// Which of the things in the plan a change could mean.

import { dayNumber } from '../days.ts';
import { singular } from '../intent/phrases.ts';
import { distance } from '../intent/tokens.ts';
import { records, text } from '../values.ts';
import { isRecord } from './records.ts';

const GENERAL =
  /^(?:lecture|class|meeting|lesson|seminar|tutorial|lab|event|workshop|practical|school|uni|shift|work)$/;
const LEFT_OUT = /^(?:the|a|an|my|our|task|session|appointment|to|on|at|with|for|of|and)$/;

function wordsOf(text: string): string[] {
  const plain = text.slice(0, 300).normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  const all = plain
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean)
    .slice(0, 40);
  const said = all.filter((w) => !LEFT_OUT.test(w));
  return said.length ? said : all;
}

function likeness(a: string, b: string): number {
  if (a === b) return 1;
  if (singular(a) === singular(b)) return 0.95;
  if (a.length > 2 && b.length > 2 && (a.startsWith(b) || b.startsWith(a))) return 0.85;
  return a.length > 3 &&
    b.length > 3 &&
    Math.abs(a.length - b.length) < 2 &&
    distance(a.slice(0, 30), b.slice(0, 30)) < 2
    ? 0.8
    : 0;
}

interface Weighed {
  key: string;
  group: string;
  date: string;
  confidence: number;
}
export interface Match {
  decision: 'none' | 'choose' | 'confirm' | 'sure';
  options: { key: string; confidence: number }[];
  best: { key: string; confidence: number } | null;
}

export function matchTarget(op: unknown, candidates: unknown, _context: unknown): Match {
  const none: Match = { decision: 'none', options: [], best: null };
  if (!isRecord(op)) return none;
  const target = wordsOf(text(op['target']));
  if (!target.length) return none;
  const day = dayNumber(op['targetDate']) === null ? null : String(op['targetDate']);
  const weighed: Weighed[] = [];
  for (const one of records(candidates).slice(0, 2000)) {
    const name = wordsOf(text(one['name']));
    const key = text(one['key'], 200);
    if (!key || !name.length) continue;
    const fixed = one['kind'] === 'fixed';
    const best = target.map((word) =>
      name.reduce(
        (most, other) => Math.max(most, likeness(word, other)),
        fixed && GENERAL.test(singular(word)) ? 0.6 : 0,
      ),
    );
    const mean = best.reduce((sum, x) => sum + x, 0) / target.length;
    if (mean < 0.5) continue;
    // "the lecture" names a session called Statistics as a whole.
    const general = fixed && target.every((word) => GENERAL.test(singular(word)));
    const named = name.filter((other) => target.some((word) => likeness(word, other) > 0));
    const said = general ? 1 : named.length / name.length;
    const date = text(one['date'], 10);
    const near = day === null ? 0 : date === day ? 0.15 : -0.25;
    const confidence = Math.round((0.8 * mean + 0.2 * said + near) * 100) / 100;
    if (confidence < 0.4) continue;
    weighed.push({ key, group: text(one['group'], 200) || key, date, confidence });
  }
  if (!weighed.length) return none;
  weighed.sort((a, b) => b.confidence - a.confidence || (a.date < b.date ? -1 : a.date > b.date ? 1 : 0));
  const top = weighed[0]!;
  // One option for each thing: a series is one thing, offered at its soonest.
  const groups = new Map<string, Weighed>();
  for (const one of weighed)
    if (top.confidence - one.confidence <= 0.15 + 1e-9 && !groups.has(one.group)) groups.set(one.group, one);
  const show = ({ key, confidence }: Weighed) => ({ key, confidence });
  const options = [...groups.values()].slice(0, 5).map(show);
  if (groups.size > 1) return { decision: 'choose', options, best: show(top) };
  const series = weighed.some((one) => one.group === top.group && one.date !== top.date);
  const sure = top.confidence >= 0.7 && !(series && day === null);
  return { decision: sure ? 'sure' : 'confirm', options, best: show(top) };
}
