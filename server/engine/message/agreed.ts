// What the rules read of a message, held against what was heard in it. Where both agree, the rules know best what exactly is to
// be done. Where they don't, the piece is read again as what it was heard to be.

import { piecesOf, type Wish, wordsHeard } from '../heard/heard.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import { holds } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';
import type { Context, Item, Known, KnownOp } from '../types.ts';
import { type Clause, clauseAt, singularDay } from './clause.ts';
import { daysGiven, gathered } from './gathered.ts';
import { indexOf, namesIn } from './known-names.ts';
import { meant, SOUNDS } from './meant.ts';
import { whichOf } from './which.ts';

/** What the rules may have made of a wish, by the actions they know. */
const FITS: Record<Wish, string> = {
  new: 'new addItems addLink',
  done: 'done got',
  some: 'done stay',
  put: 'put move dueOn first size',
  notnow: 'away put miss stay',
  gone: 'miss remove drop away missing lighten',
  due: 'dueOn changeDeadline put',
  size: 'size resize changeDuration put',
  next: 'first put stay',
  got: 'got done',
  away: 'dayOff lighten replan dayStart dayEnd miss',
  less: 'lighten replan advice dayStart dayEnd away talk',
  ask: 'thing day free due done lists now unknown advice stay',
  idea: 'now free advice day due',
  talk: 'talk glad noted thanks hello left stay',
  low: 'talk glad noted thanks hello left stay now',
  glad: 'talk glad noted thanks hello left stay',
  keep: 'stay talk glad left',
  other: 'undo call first stay left replan removeLink addLink rename',
};
/** Orders with words of their own, which mean nothing else. */
const EXACT = /^(removeLink|addLink|rename|undo|call|dayEnd|dayStart|replan|advice)$/;
const readAs = ({ op, planner }: Item): string =>
  planner ? 'advice' : op ? (op.action === 'tell' ? op.about : op.action) : 'new';

const fits = (wish: Wish, item: Item): boolean =>
  EXACT.test(readAs(item)) || FITS[wish].split(' ').includes(readAs(item));

/** From here on what was heard counts for more than what the rules read. */
const SURE = 0.3;
const PLAIN = 0.8;

export function agreed(
  items: readonly Item[],
  whole: string,
  known: readonly Known[],
  m: Moment,
  readNew: (text: string) => Item[],
  /** What was heard of it already. */
  given?: Context['heard'],
): Item[] {
  if (!known.length) return [...items];
  const t = tokens(whole).map(singularDay);
  const line = new Line(t);
  const names = namesIn(t, known, indexOf(known));
  let at = 0;
  const placed = items.map((item) => {
    const { text } = item.evidence;
    const from = Math.max(0, whole.indexOf(text, at) < 0 ? whole.indexOf(text) : whole.indexOf(text, at));
    at = from;
    return { item, from, to: from + text.length };
  });
  const out = new Set<Item>();
  let last: (readonly number[])[] = [];
  const made = (op: KnownOp, text: string, i: number): Item => ({
    ref: `h${t.length}-${out.size}-${i}`,
    copies: 1,
    evidence: { text },
    intent: { title: text },
    op,
  });
  const placeOf = new Map(known.map(({ key }, i) => [key, i]));
  const thingsOf = (from: number, to: number, { when }: Clause): number[][] =>
    given
      ? given.keys.map((of) => of.flatMap((key) => placeOf.get(key) ?? []))
      : whichOf(t.slice(from, to), known, when);
  /** A stretch of words as what it was heard to be. */
  const readAnew = (wish: Wish, from: number, to: number): Item[] | undefined => {
    const text = whole.slice(t[from]!.from, t[to - 1]!.to);
    if (wish === 'new') {
      // "Dropped the bike off, it's ready Tuesday"
      const [of] = /^(and |but )?(it'?s|they'?re) /i.test(text) ? (last[0] ?? []) : [];
      return readNew(text).map((item, i) => {
        const title =
          of === undefined ? item.intent?.title : `${known[of]!.name}: ${item.intent?.title.toLowerCase()}`;
        return {
          ...item,
          ref: `h${t.length}-${out.size}-${i}`,
          intent: item.intent && { ...item.intent, title: title! },
        } as Item;
      });
    }
    const clause = clauseAt(line, from, to, names, m);
    const named = thingsOf(from, to, clause);
    const points = !clause.odd.length || holds(clause.s, "it|its|it's|that|that's|them|they|one|same|this");
    const things = named.length ? named : points ? last : [];
    const ops = meant(wish, clause, things, known, m, line);
    // "Nappies, wipes and bananas" are on no list yet
    return ops || wish !== 'got' ? ops?.map((op, i) => made(op, text, i)) : readNew(text);
  };
  const said = wordsHeard(line, names, known, m);
  const words = t.map(({ w }) => w.toLowerCase());
  /** Whether words that the rules took for something of its own are that, heard alone. */
  const wordsOf = ({ from, to }: (typeof placed)[number]): [number, number] => [
    t.findIndex((x) => x.to > from),
    t.findLastIndex((x) => x.from < to) + 1,
  ];
  const alone = (one: (typeof placed)[number]): boolean => {
    if (given) return false;
    const [a, b] = wordsOf(one);
    const [first] = piecesOf(said.slice(a, b), words.slice(a, b));
    return !!first && fits(first.wish, one.item);
  };
  const isAhead = (one: (typeof placed)[number]): boolean =>
    (clauseAt(line, ...wordsOf(one), names, m).when.day ?? 0) > m.today;
  /** The rules' change, of the thing that its words name best. */
  const about = (item: Item, wish: Wish, a: number, b: number): Item => {
    const { op } = item;
    if (!op || !('keys' in op) || !op.keys.length || op.action === 'got' || op.action === 'lighten')
      return item;
    const clause = clauseAt(line, a, b, names, m);
    const keys = thingsOf(a, b, clause).map((of) => of.map((i) => known[i]!.key));
    const other = keys.length > 0 && !keys.flat().some((key) => op.keys.includes(key));
    // "Friday's shift", of three that are called so
    const one = keys[0]?.filter((key) => op.keys.includes(key)) ?? [];
    const narrow = one.length > 0 && one.length < op.keys.length && !('swap' in op);
    const changed = { ...op, ...(other ? { keys: keys[0]! } : narrow && { keys: one }) } as KnownOp;
    // "Can't face the dentist tomorrow": somebody waits there, so another time is asked for
    const event = known.find(({ key }) => changed.keys[0] === key)?.sort === 'event';
    if (wish === 'notnow' && changed.action === 'miss' && event)
      return { ...item, op: { action: 'put', keys: changed.keys } };
    if (changed.action !== 'put' || changed.by || changed.days) return { ...item, op: changed };
    // A day or an hour that the rules passed over
    const things = [known.flatMap(({ key }, i) => (changed.keys.includes(key) ? [i] : []))];
    const [more] = meant('put', clause, things, known, m, line) ?? [];
    const { on, date, start, till } = more?.action === 'put' ? more : {};
    // "On Saturday night": a night shift keeps its hour
    const stays = /event|week/.test(known[things[0]![0]!]?.sort ?? '');
    if (stays && changed.after && more?.action === 'put' && !more.after) delete changed.after;
    // From one day to another
    if (on && date && !changed.date) Object.assign(changed, { on, date });
    // "Only till 12": there it ends
    if (till && !start && 'start' in changed && changed.start === till) delete changed.start;
    const stands = known[things[0]![0]!]?.day;
    return {
      ...item,
      op: {
        ...changed,
        ...(date && date !== stands && !changed.date && { date }),
        ...(start && !changed.start && !changed.after && { start }),
        ...(till && !changed.till && { till }),
      },
    };
  };
  const pieces = given
    ? [{ from: 0, to: t.length, wish: given.wish as Wish, sure: given.sure }]
    : piecesOf(said, words);
  for (const { from, to, wish, sure } of t.length ? pieces : []) {
    const [start, end] = [t[from]!.from, t[to - 1]!.to];
    const here = placed.filter((one) => one.from < end && one.to > start);
    const fitting = here.filter(({ item }) => fits(wish, item));
    const unread = here.every(({ item }) => /left|unknown/.test(readAs(item)));
    // A day is not given away on a guess
    const guess = sure < SURE || (sure < PLAIN && (wish === 'less' || (wish === 'away' && !unread)));
    // What the rules left lying beside a new thing was heard to belong to it
    const partly = wish === 'new' && !guess && here.some(({ item }) => /left|talk/.test(readAs(item)));
    if ((fitting.length && !partly) || (guess && (!unread || /less|away/.test(wish)) && here.length)) {
      const kept = here.filter(
        (one) =>
          !fitting.length ||
          fitting.includes(one) ||
          (wish === 'done' && readAs(one.item) === 'left' && isAhead(one)) || // "... it's ready Tuesday"
          alone(one),
      );
      const read = kept.map((one) =>
        about(one.item, wish, ...(kept.length > 1 ? wordsOf(one) : ([from, to] as const))),
      );
      // "The forms are sent off and the cards are written": both
      if (wish === 'done' && !given && sure >= SURE) {
        const clause = clauseAt(line, from, to, names, m);
        const keys = read.flatMap(({ op }) => (op && 'keys' in op ? op.keys : []));
        const others = thingsOf(from, to, clause).filter((of) =>
          of.every((i) => known[i]!.sort === 'task' && !keys.includes(known[i]!.key)),
        );
        const text = whole.slice(start, end);
        if (keys.length)
          read.push(...(meant(wish, clause, others, known, m, line) ?? []).map((op, i) => made(op, text, i)));
      }
      for (const item of wish === 'new' ? gathered(read) : read) {
        const { op } = item;
        const sounds = wish in SOUNDS && SOUNDS[wish as keyof typeof SOUNDS];
        if (
          sounds &&
          op?.action === 'tell' &&
          (wish === 'talk' || sure < 0.4 ? /talk|glad/ : /talk|glad|left/).test(op.about)
        )
          op.about = sounds;
        out.add(item);
      }
    } else {
      const read = readAnew(wish, from, to);
      const text = whole.slice(start, end);
      if (read?.length) for (const item of read) out.add(item);
      else if (here.length && sure < 0.8) for (const { item } of here) out.add(item);
      else out.add(made({ action: 'tell', about: 'left', keys: [] }, text, 0));
    }
    const named = names.filter((one) => one.from >= from && one.from < to);
    if (named.length) last = [named.at(-1)!.of];
  }
  const all = [...out];
  daysGiven(all, known, m);
  return all;
}
