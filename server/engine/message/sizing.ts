// How long a thing takes and when it is due: "make the essay 2 hours", "the essay is now due Monday".

import { dayText } from '../days.ts';
import { type DayFound, dayAt } from '../intent/dates.ts';
import { phraseIn } from '../intent/phrases.ts';
import { at, lengthAt } from '../intent/values.ts';
import { ATTENDED, BIG } from '../intent/vocabulary.en.ts';
import { destination, type Named, namedIn, PRONOUN, type Reader } from './naming.ts';

const MEAL = /^(?:dinner|lunch|breakfast|tea|coffee|food|cake|bread|pancakes)$/;
/** "shorten the study block to 30 minutes", "make the essay 2 hours". */
export const duration: Reader = (c) => {
  const word = c.said[0]!;
  const is = c.said.findIndex((w, i) => w === 'should' && c.said[i + 1] === 'be');
  const set = is > 0 ? lengthAt(c.t, is + 2) : null;
  if (set) {
    const thing = namedIn(c, 0, is);
    return thing.name
      ? [{ op: { action: 'changeDuration', target: thing.name, duration: set.minutes }, title: thing.name }]
      : null;
  }
  if (!/^(?:shorten|extend|lengthen|cut|make|set|reduce|trim|change)$/.test(word)) return null;
  for (let i = 2; i < c.t.length; i++) {
    const length = lengthAt(c.t, i);
    if (!length || (length.to < c.t.length && !/^(?:long|instead|only|now|max)$/.test(at(c.t, length.to))))
      continue;
    const join = at(c.t, i - 1);
    if (join === 'for' || join === 'in') return null;
    const thing = namedIn(c, 1, i);
    if (!thing.name || MEAL.test(thing.name)) return null;
    const said = c.said.slice(1, i);
    const known =
      /^(?:the|my)$/.test(said[0]!) ||
      phraseIn(ATTENDED, said) !== null ||
      BIG.some(([table]) => phraseIn(table, said));
    if (!known && word !== 'shorten' && word !== 'extend') return null;
    if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
    if (join === 'by') return [{ title: thing.name, unclear: 'edit' }];
    return [
      { op: { action: 'changeDuration', target: thing.name, duration: length.minutes }, title: thing.name },
    ];
  }
  return null;
};

/** "the stats project is 5 hours in sittings of 50 minutes", "actually the report is 3 hours". */
export const resize: Reader = (c) => {
  const is = c.said.findIndex((w) => /^(?:is|takes|needs|will)$/.test(w));
  if (is < 1) return null;
  let k = is + 1;
  while (/^(?:take|need|be|about|around|more|like|actually|now|really|probably)$/.test(at(c.t, k))) k++;
  const total = lengthAt(c.t, k);
  if (!total) return null;
  const sitting = c.said.findIndex(
    (w, i) => i >= total.to && /^(?:sittings?|sessions?|blocks?|chunks?)$/.test(w),
  );
  let length: number | undefined;
  for (let i = total.to; sitting > 0 && i < c.t.length && length === undefined; i++)
    length = lengthAt(c.t, i)?.minutes;
  const corrected =
    /\bactually\b/.test(c.text.toLowerCase()) ||
    /\bnot \d|\bnow\b|\blonger\b|\bmore like\b/.test(c.said.join(' '));
  if (length === undefined && !corrected) return null;
  const thing = namedIn(c, 0, is);
  if (!thing.name) return null;
  if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
  return [
    {
      op: {
        action: 'resize',
        target: thing.name,
        total: total.minutes,
        ...(length ? { sitting: length } : {}),
      },
      title: thing.name,
    },
  ];
};

/** "the essay is now due Monday", "change the deadline of the essay to next Friday". */
export const deadline: Reader = (c) => {
  const due = c.said.findIndex((w, i) => w === 'due' && c.said.slice(Math.max(0, i - 3), i).includes('now'));
  const word = c.said.indexOf('deadline');
  let thing: Named | null = null;
  let day: DayFound | null = null;
  const dayFrom = (i: number): DayFound | null => {
    for (let k = i; k < c.t.length; k++) {
      const found = dayAt(c.t, k, c.m);
      if (found) return found;
    }
    return null;
  };
  if (due > 1) {
    const is = c.said.findIndex((w) => w === 'is' || w === 'are' || w === 'now');
    thing = namedIn(c, 0, is);
    day = dayFrom(due + 1);
  } else if (word >= 0) {
    const changing = /^(?:change|move|extend|push|set|shift|update|postpone)$/.test(c.said[0]!);
    const now = c.said.findIndex((w, i) => i > word && /^(?:now|moved|extended|changed|pushed)$/.test(w));
    if (!changing && now < 0) return null;
    const to = changing ? destination(c, 1) : null;
    const end = to?.at ?? now;
    const of = /^(?:of|for|on)$/.test(at(c.t, word + 1));
    thing = namedIn(c, of ? word + 2 : changing ? 1 : 0, of ? (end > word ? end : c.t.length) : word);
    if (of && !changing) thing.name = thing.name.replace(/ (?:is|has|was|got)(?: been)?$/, '');
    day = dayFrom(end + 1);
  }
  if (thing?.name && !day && word >= 0) return [{ title: thing.name, unclear: 'edit' }];
  if (!thing?.name || !day) return null;
  if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
  return [
    {
      op: { action: 'changeDeadline', target: thing.name, deadline: dayText(day.until ?? day.from) },
      title: thing.name,
    },
  ];
};
