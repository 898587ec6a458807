// Which of the things in the plan a change could mean, when only a language model or a link names it.

import { dayNumber } from '../days.ts';
import { tokens } from '../intent/tokens.ts';
import type { Match } from '../types.ts';
import { record, records, text } from '../values.ts';
import { namesIn } from './known-names.ts';

const MOST_CANDIDATES = 2000;

export const matchTarget = (op: unknown, candidates: unknown[], _context: unknown): Match => {
  const { target, targetDate } = record(op) ?? {};
  const day = dayNumber(targetDate) === null ? '' : text(targetDate);
  const all = records(candidates, MOST_CANDIDATES)
    .map(({ key, group, name, kind, date }) => ({
      key: text(key, 200),
      group: text(group, 200) || text(key, 200),
      name: text(name, 200),
      sort: kind === 'fixed' ? ('week' as const) : ('task' as const),
      date: text(date, 10),
    }))
    .filter(({ key }) => key)
    .sort((a, b) => (a.date < b.date ? -1 : a.date > b.date ? 1 : 0));
  const [named] = namesIn(tokens(`my ${text(target, 300)}`), all);
  const meant = named?.of.map((i) => all[i]!) ?? [];
  const there = meant.filter(({ date }) => date === day);
  // One option for each thing: a series is one thing, offered at its soonest.
  const groups = new Map<string, Match['options'][number]>();
  for (const { key, group } of there.length ? there : meant)
    if (!groups.has(group)) groups.set(group, { key, confidence: 0.7 });
  const options = [...groups.values()].slice(0, 5);
  const [best = null] = options;
  if (!best) return { decision: 'none', options, best };
  const series = !there.length && meant.length > 1;
  return {
    decision: groups.size > 1 ? 'choose' : series || (day !== '' && !there.length) ? 'confirm' : 'sure',
    options,
    best,
  };
};
