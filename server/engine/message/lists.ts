// Things to buy and names to tick off, named in one breath: "buy milk, eggs and bread", "call Anna, Ben and Carla".

import { is, phraseAt, phraseIn } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { fits } from '../intent/title.ts';
import { saidBy, type Token, tokens, wordsOf } from '../intent/tokens.ts';
import { ATTENDED, BUYING, CALLABLE, CHECKING, CHORES, FOOD } from '../intent/vocabulary.en.ts';

interface Listed {
  list?: string[];
  checklist?: string[];
  title?: string;
}

const JOINS = ',|and|&|\\+|\\n|n';
const ENDS = /^(for|to|from|about|at|before|after|because|so|with|on|in|by|re|regarding|if|when)$/;

/** Names between commas and "and", up to a word that says more about all of them, or all there is (`whole`). */
export const namesFrom = (t: readonly Token[], from: number, whole = false) => {
  const names: string[] = [];
  let name: Token[] = [];
  let i = from;
  const close = (): void => {
    while (name.length && /^(some|a|an|the|my|also|more|and|all|both|th(at|is|[oe]se))$/i.test(name[0]!.w))
      name = name.slice(1);
    // "milk eggs bread", "phone dentist vet bank": what is plainly a thing by itself needs no commas.
    const said = name.map((x) => x.w);
    const table = phraseAt(FOOD, said, 0) ? FOOD : CALLABLE;
    const ends: number[] = [];
    for (let i = 0, length = 1; length && i < said.length; i += length) {
      length = phraseAt(table, said, i);
      ends.push(i + length);
    }
    // But "garlic bread" is one.
    const many = ends.length > 2 || /[^s]s$/.test(said[0] ?? '');
    let from = 0;
    for (const end of many && ends.at(-1) === said.length ? ends : [said.length]) {
      const text = saidBy(name.slice(from, end));
      if (/[\p{L}\p{N}]/u.test(text)) names.push(text.slice(0, 80));
      from = end;
    }
    name = [];
  };
  for (; i < t.length; i++) {
    const word = t[i]!.w;
    if (is(word, JOINS)) close();
    else if (!whole && ENDS.test(word) && (name.length || names.length)) break;
    else name.push(t[i]!);
  }
  close();
  return { names: names.slice(0, 40), to: i };
};

/** Neither an appointment nor a chore nor anybody: among things to buy it is one of them. */
export const mayBeBought = (name: string): boolean => {
  const said = wordsOf(name);
  return ![ATTENDED, CALLABLE, CHORES].some((table) => phraseIn(table, said));
};

/** "get nappies, wipes and calpol", "2 pints of milk": names from behind the verb, where there is one. */
const bought = (text: string, t: readonly Token[], verb: number, needed: boolean): Listed => {
  const { names, to } = namesFrom(t, verb);
  if (t[to]?.w === 'with') return {}; // "grab a coffee with Sam"
  const food = names.filter(isFood);
  if (names.length < 2) {
    const sure = verb || needed || (to >= t.length && !/^(coffee|tea|water|wine|beer|wrap|roll)/i.test(text));
    return food.length && sure ? { list: names } : {};
  }
  // Without an owner, a capital letter or an hour
  const along = names.filter(
    (name) => food.includes(name) || (is(name, '[a-z]+( [a-z]+)?') && mayBeBought(name)),
  );
  if (!is(t[0]!.w, 'buy|order|grab')) {
    if (!food.length && !(is(t[0]!.w, 'get') && names.length > 2)) return {};
    // "pick up milk, bread and the kids"
    if (along.length < names.length) return verb ? { list: along } : {};
  }
  if (to < t.length && fits(text)) return { list: names };
  // "... and a card for Mia": what it is for is told with the last of them
  const last = `${names.pop()} ${saidBy(t.slice(to))}`.trim().slice(0, 80);
  return { list: [...names, last], title: 'Shopping' };
};

/** No name to tick off: "them", "£30", "a card for the boss". */
const NO_NAME =
  /^(it|he|she|they|we|i|you|then|which|maybe)\b|^[£$€]?[\d.,]+$|[()]| (the|an?|my) |( \S+){4}/i;

export const listOf = (text: string, needed = false): Listed => {
  const t = tokens(text);
  const said = t.map((x) => x.w);
  const colon = said.indexOf(':');
  if (colon > 0) {
    const { names } = namesFrom(t, colon + 1, true);
    const head = text.slice(0, t[colon]!.from).trim();
    if (names.length < 2) return {};
    const shopping =
      /\b(shopping|groceries|buy|shop|get)\b/i.test(head) || names.filter(isFood).length * 2 > names.length;
    return {
      [shopping ? 'list' : 'checklist']: names,
      ...(!(names.length <= 3 && fits(text)) && { title: head }),
    };
  }
  // "clean the kitchen (dishes, surfaces, floor)"
  const inner = /^(.{3,60}?) \(([^()]+(,[^()]+)+)\)$/.exec(text);
  if (inner)
    return { checklist: inner[2]!.split(',').map((name) => name.trim().slice(0, 80)), title: inner[1]! };
  const buying = phraseAt(BUYING, said, 0);
  if (buying || phraseAt(FOOD, said, 0) || isFood(text)) return bought(text, t, buying, needed);
  // "go to the shop and buy milk"
  const also = said.findIndex((w) => is(w, 'buy|get'));
  if (also > 0) {
    const { names } = namesFrom(t, also + 1);
    return names.length && names.every(isFood) ? { list: names } : {};
  }
  // "call Anna, Ben and Carla"
  const checking = phraseAt(CHECKING, said, 0);
  const { names } = namesFrom(t, checking);
  return checking && names.length > 1 && !names.some((name) => NO_NAME.test(name))
    ? { checklist: names }
    : {};
};
