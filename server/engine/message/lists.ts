// Things to buy and names to tick off, named in one breath: "buy milk, eggs and bread", "call Anna, Ben and Carla".

import { wordsFrom } from '../intent/facts.ts';
import { numberAt } from '../intent/line.ts';
import { phraseAt, phraseIn } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { fits, type Title } from '../intent/title.ts';
import { saidBy, type Token, tokens } from '../intent/tokens.ts';
import { ATTENDED, BUYING, CALLABLE, CHECKING, CHORES, DOING, FOOD } from '../intent/vocabulary.en.ts';

export interface Listed {
  list?: string[];
  checklist?: string[];
  title?: string;
}

const JOINS = /^(?:,|and|&|\+|\n|n)$/;
const ENDS = /^(?:for|to|from|about|at|before|after|because|so|with|on|in|by|re|regarding|if|when)$/;

/** Names between commas and "and", up to a word that says more about all of them. */
export function namesFrom(t: readonly Token[], from: number, whole = false): { names: string[]; to: number } {
  const names: string[] = [];
  let name: Token[] = [];
  let i = from;
  const close = (): void => {
    while (name.length && /^(?:some|a|an|the|my|also|more|and|all|both)$/i.test(name[0]!.w))
      name = name.slice(1);
    // "milk eggs bread", "phone dentist vet bank": what is plainly a thing by itself needs no commas.
    const said = name.map((x) => x.w);
    const table = phraseAt(FOOD, said, 0) ? FOOD : CALLABLE;
    const ends: number[] = [];
    for (let i = 0, length = 1; length && i < said.length; i += length) {
      length = phraseAt(table, said, i);
      ends.push(i + length);
    }
    const apart = ends.at(-1) === said.length && (ends.length > 2 || table === FOOD);
    const all = apart ? ends : [said.length];
    let from = 0;
    for (const end of all) {
      const text = saidBy(name.slice(from, end));
      if (/[\p{L}\p{N}]/u.test(text)) names.push(text.slice(0, 80));
      from = end;
    }
    name = [];
  };
  for (; i < t.length; i++) {
    const word = t[i]!.w;
    const one = phraseAt(FOOD, wordsFrom(t, i), 0);
    if (one > 2) {
      name.push(...t.slice(i, i + one)); // "half and half"
      i += one - 1;
    } else if (JOINS.test(word)) close();
    else if (!whole && ENDS.test(word) && (name.length || names.length)) break;
    else name.push(t[i]!);
  }
  close();
  return { names: names.slice(0, 40), to: i };
}

const foods = (names: readonly string[]): number =>
  names.filter((name) => {
    const said = tokens(name).map((x) => x.w);
    return phraseIn(FOOD, said) !== null && said.length < 5;
  }).length;

/** A thing without an owner, a capital letter or an hour: one of what is bought along with others. */
const isBare = (name: string, text: string): boolean => {
  const said = tokens(name).map((x) => x.w);
  return (
    /^[a-z]+(?: [a-z]+)?$/.test(name) &&
    !/ (?:the|my|our|his|her) $/i.test(text.slice(0, text.indexOf(name))) &&
    ![ATTENDED, CALLABLE, CHORES].some((table) => phraseIn(table, said))
  );
};

export function listOf(title: Title, text: string, needed = false): Listed {
  const t = tokens(text);
  const said = t.map((x) => x.w);
  const colon = said.indexOf(':');
  if (colon > 0 && colon < t.length - 1) {
    const { names } = namesFrom(t, colon + 1, true);
    const head = text.slice(0, t[colon]!.from).trim();
    if (!names.length || (names.length < 2 && !numberAt(t, 0))) return {};
    const whole = names.length <= 3 && text.length <= 60 && text.split(' ').length <= 8;
    const shopping = /\b(?:shopping|groceries|buy|shop|get)\b/i.test(head) || foods(names) * 2 > names.length;
    return { [shopping ? 'list' : 'checklist']: names, ...(whole ? {} : { title: head }) };
  }
  // "clean the kitchen (dishes, surfaces, floor)"
  const inner = /^(.{3,60}?) \(([^()]+(?:,[^()]+)+)\)$/.exec(text);
  if (inner)
    return { checklist: inner[2]!.split(',').map((name) => name.trim().slice(0, 80)), title: inner[1]! };
  const first = title.words;
  const buying = phraseAt(BUYING, said, 0);
  if (buying || phraseAt(FOOD, said, /^(?:some|more|extra)$/.test(said[0] ?? '') ? 1 : 0) || isFood(text)) {
    const { names, to } = namesFrom(t, buying);
    if (said[to] === 'with') return {}; // "grab a coffee with Sam"
    const sure =
      /^(?:buy|order|grab)$/.test(said[0] ?? '') ||
      (said[0] === 'get' && names.length > 2 && names.every((name) => isBare(name, text)));
    if (names.length === 1)
      return isFood(names[0]!) &&
        (buying || needed || (to >= t.length && !/^(?:coffee|tea|water|wine|beer|wrap|roll)/i.test(text)))
        ? { list: names }
        : {};
    // "get nappies, wipes and calpol", but "pick up milk, bread and the kids"
    const known = names.filter(isFood);
    const bought = sure
      ? names
      : known.length
        ? names.filter((name) => known.includes(name) || isBare(name, text))
        : [];
    if (!bought.length || (!buying && known.length * 3 < names.length)) return {};
    if (bought.length < names.length) return buying ? { list: bought } : {};
    if (!names.length) return {};
    if (to < t.length && fits(text)) return { list: names };
    // "... and a card for Mia": what it is for is told with the last of them
    const last = `${names.pop()} ${saidBy(t.slice(to))}`.trim().slice(0, 80);
    return { list: [...names, last], title: 'Shopping' };
  }
  // "go to the shop and buy milk"
  for (let i = 1; i < t.length - 1; i++) {
    if (!/^(?:buy|get)$/.test(said[i]!) || !/^(?:and|to)$/.test(said[i - 1]!)) continue;
    const { names } = namesFrom(t, i + 1);
    return names.length && names.every(isFood) ? { list: names } : {};
  }
  const checking = phraseAt(CHECKING, first, 0) ? phraseAt(CHECKING, said, 0) : 0;
  if (!checking || JOINS.test(said[checking] ?? '') || /^(?:with|for|on|in)$/.test(said[checking] ?? ''))
    return {};
  const { names } = namesFrom(t, checking + (/^(?:out|up|off|away)$/.test(said[checking]!) ? 1 : 0));
  const verbs = names.some(
    (name) =>
      phraseAt(
        DOING,
        tokens(name).map((x) => x.w),
        0,
      ) && name.includes(' '),
  );
  return names.length > 1 &&
    !verbs &&
    !names.some((name) => /^[£$€]?[\d.,]+$|[()]| (?:the|an?|my) /.test(name)) &&
    names.every(
      (name) => name.split(' ').length < 5 && !/^(?:it|he|she|they|we|i|you|then|which|maybe)\b/i.test(name),
    )
    ? { checklist: names }
    : {};
}
