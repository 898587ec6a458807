// Places in a sentence where a new thought may begin: a comma or an "and", and, for those who leave both out, a new
// verb or a new thing right behind what is complete.

import { closes, headOf, isDoing, isWord, phraseOn, tail } from './facts.ts';
import { leadAt } from './leads.ts';
import { phraseAt, phrases, verbAt, words } from './phrases.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at } from './values.ts';
import { ALSO_NOUNS, ATTENDED, DOING } from './vocabulary.en.ts';
import { DAYS } from './words.en.ts';

export interface Joint {
  at: number; // the first joining word
  to: number; // the first word behind
  strong?: boolean; // "need", "don't forget": nothing but a new thought
}

const JOIN = /^(?:,|&|\+|\/|-|and|then|plus|also|but|oh|btw|n)$/;
const LEADS = phrases(
  "need|need to|gotta|i need|i need to|i have to|have to|don't forget|dont forget|don't forget to|" +
    'dont forget to|remember to|must|got to|i should|should|i must|' +
    "don't plan|dont plan|don't book|dont book|don't schedule|dont schedule",
);
/** Verbs that open a new task even without a comma: "clean room take bins out". */
const OPENS = phrases(
  'buy|clean|take|pay|send|write|wash|tidy|fix|bring|feed|pick up|vacuum|hoover|renew|empty|get|make|' +
    'do|cook|water|unload|submit',
);
const HOLDS = words(
  'to|and|or|not|how|the|a|an|my|your|our|his|her|their|of|for|with|i|we|you|they|he|she|it|that|who|' +
    "which|must|should|can|will|would|could|don't|dont|let|help|make|ask|tell|remind|see|watch|go|is|" +
    'are|be|some|any|no|new|by|at|on|in|from|please|before|after|when|if|come|then|just|never|always|' +
    "can't|cant|won't|get|via|re|also|too|now|maybe|about|than",
);

export function joints(t: readonly Token[], found: readonly Token[]): Joint[] {
  const list: Joint[] = [];
  let since = 0; // words of title since the last joint
  let acts = false; // the thought began with a verb
  const join = (from: number, to: number, strong = false): void => {
    list.push({ at: from, to, ...(strong ? { strong } : {}) });
    since = 0;
  };
  const head = headOf(t); // "ok so I need to" says nothing yet
  const dayFirst = DAYS.has(at(t, head)); // "mon gym tue rest wed gym"
  for (let i = 0; i < t.length && list.length < 60; i++) {
    const run = since || (found[i - 1]?.taken && JOIN.test(at(t, i))) ? 0 : leadAt(tail(t, i, 9), 0);
    if (run) {
      i += run - 1;
      continue;
    }
    const sign = /^[-/+&]$/.test(at(t, i));
    const so =
      at(t, i) === 'so' &&
      (isDoing(tail(t, i + 1)) || phraseOn(ATTENDED, t, i + 1) > 0 || at(t, i + 1) === 'bed');
    const rate = at(t, i) === '/' && /^(?:day|week|wk|month)$/.test(at(t, i + 1));
    if ((JOIN.test(at(t, i)) || so) && !rate && !(sign && (t[i]!.tight || t[i + 1]?.tight))) {
      let to = i;
      while (JOIN.test(at(t, to)) || /^there'?s$/.test(at(t, to)) || (so && to === i)) to++;
      // "... and I also need to"
      const more = /^(?:i|we)$/.test(at(t, to)) && leadAt(tail(t, to, 9), 0) > 1;
      if ((since || found[i - 1]?.taken) && to < t.length) join(i, to, more);
      i = to - 1;
      continue;
    }
    if (!isWord(t, i)) continue;
    if (since && t[i]!.kind === 'word' && !found[i]!.taken) {
      const behind = found[i - 1]!.taken;
      const ahead = tail(t, i);
      const verb = verbAt(DOING, ahead, 0);
      const plain = verb > 0 && isWord(t, i + verb) && !phraseAt(ALSO_NOUNS, ahead, 0) && isDoing(ahead);
      const held = HOLDS.has(at(t, i - 1));
      const lead = verbAt(LEADS, ahead, 0) > 0 && headOf(t.slice(i)) < t.length - i;
      const opens =
        acts &&
        since > 1 &&
        !held &&
        plain &&
        !/^(?:on|at|by|for|in|with|from|to|and|is|are)$/.test(ahead[verb] ?? 'on') &&
        phraseAt(OPENS, ahead, 0) > 0;
      if (lead && (behind || (!held && !/^(?:need|must)$/.test(ahead[0]!)))) join(i, i, true);
      else if (
        dayFirst ? DAYS.has(at(t, i)) && !held && isWord(t, i + 1) && !closes(t, i + 1) : datedThing(t, i)
      )
        join(i, i);
      else if (behind ? (plain && !held) || timedThing(t, i) : opens) join(i, i);
    }
    if (!found[i]!.taken && i >= head) {
      if (!since) acts = isDoing(tail(t, i + headOf(t.slice(i))));
      since++;
    }
  }
  return list;
}

/** "maths monday | physics wednesday": behind a day, another thing with a day. */
function datedThing(t: readonly Token[], i: number): boolean {
  if (
    (closes(t, i) && !/^(?:early|late|off)$/.test(at(t, i))) ||
    !(DAYS.has(at(t, i - 1)) || /^(?:week|tomorrow|today)$/.test(at(t, i - 1)))
  )
    return false;
  for (let k = i + 1; k < i + 4 && t[k - 1]?.kind === 'word'; k++) {
    if (DAYS.has(at(t, k))) return true;
    if (closes(t, k) && !/^(?:by|on|due|next)$/.test(at(t, k))) return false;
  }
  return false;
}

/** Something attended with a time of its own: "dentist 3pm | gym 6pm". */
function timedThing(t: readonly Token[], i: number): boolean {
  const thing = phraseOn(ATTENDED, t, i);
  for (let k = i + thing; thing && k < i + thing + 4; k++) {
    const time = timeAt(t, k);
    if (time && (!time.bare || at(t, k - 1) === 'at')) return true;
  }
  return false;
}
