// What was told beside a plan, piece by piece as it was heard: new work is read from its words, and for what is said of known
// work it is found out what becomes of which.

import { clockMinute, clockText, DAY_MIN, dayNumber, dayText } from '../days.ts';
import { LIKELY, type Piece, piecesOf, SURE, type Wish, wordsHeard } from '../heard/heard.ts';
import { isDoing } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import { holds, is, verbAt } from '../intent/phrases.ts';
import { isState, isTold } from '../intent/telling.ts';
import { remembered, saidBy, tokens, wordsOf } from '../intent/tokens.ts';
import { DOING } from '../intent/vocabulary.en.ts';
import { DAY, PAST } from '../intent/words.en.ts';
import type { Context, Intent, Item, Known, Op } from '../types.ts';
import { floor, max } from '../values.ts';
import { dayAtOnce, tell } from './asked.ts';
import { outOf } from './changes.ts';
import { type Clause, clauseAt, isMoved, singularDay, type When } from './clause.ts';
import { daysGiven, gathered } from './gathered.ts';
import { isDay, namesIn } from './known-names.ts';
import { meant, renamedIn, SOUNDS } from './meant.ts';
import { workOf } from './records.ts';
import { askedIn } from './requests.ts';
import { isOffIf, mayDo } from './sure.ts';
import { answered, isTalk, isUnproven, talkOf, titled, toldOf } from './talk.ts';
import { whichOf } from './which.ts';
import { isOtherwise, wholeIn } from './whole.ts';
import { IT, plainName } from './work.ts';

/** Orders with words of their own, which mean nothing else. */
const EXACT = /^(removeLink|addLink|rename|dayEnd|dayStart|replan)$/;
/** A piece with one of these names no single thing. */
export const OF_ALL = /^(away|less|ask|idea|talk|low|glad|other)$/;
/** Without a plan nothing of it can be meant. */
const OF_KNOWN = /^(talk|low|glad|done|some|put|notnow|gone|due|size|next|got|keep)$/;
const DROP = /^(drop|cancel|skip|remove) /i;
/** "On Friday gym, football" */
const FRONT = new RegExp(`^(on|${DAY}) `);
const SEAM = /^([,.;!+&]|and|n|then|but|also)$/;
/** Where somebody can't begin, one thing is named to begin with. */
const STUCK = /\bcan'?t (seem to )?(get )?(start(ed)?|going|begin)\b/i;
/** No such day: "dentist 31/02" */
const NO_DAY = /\b3([01][ /](0?2|feb\w*)|1[ /](0?[469]|11|(apr|jun|sep|nov)\w*))\b/i;
/** Somebody speaks of themselves: a kind word is never wrong. */
const SPEAKS = /^(i|i'?m|i'?ve|my|everything|nothing)\b/i;
const CHANGES = /^(done|gone|put|notnow|due|size)$/;

/** "Do the laundry" is the laundry. */
const bare = remembered((name) => name.toLowerCase().replace(/^(do )?(the |my )?/, ''));
export const calledSo = (title: string, known: readonly Known[]): Known | undefined =>
  known.find(({ name }) => bare(name) === bare(title));
const keysOf = (things: readonly (readonly Known[])[]): string[] => things.flat().map(({ key }) => key);
const isMissing = (item: Item | null): boolean => item?.op?.action === 'tell' && item.op.about === 'missing';

export function toldIn(
  items: readonly Item[],
  whole: string,
  known: readonly Known[],
  m: Moment,
  readNew: (text: string) => Item[],
  /** What was heard of it already. */
  given?: Context['heard'],
): Item[] {
  const t = tokens(whole).map(singularDay);
  if (!t.length) return [];
  const line = new Line(t);
  const names = namesIn(t, known);
  const clauses: Record<string, Clause> = {};
  const clauseOf = (from: number, to: number): Clause =>
    (clauses[`${from} ${to}`] ??= clauseAt(line, from, to, names, m));
  const thingsIn = (from: number, to: number, when: When, wish: Wish, plainly = false): Known[][] => {
    const found = whichOf(t.slice(from, to), known, when, wish, plainly);
    // "The lecture": whatever takes place every week, but not in "the other half tomorrow after the seminar"
    const weekly = names
      .filter(
        (one) =>
          one.from >= from &&
          one.to <= to &&
          (plainly ? one.week && one.of.length < 2 : one.week || one.of.length > 1) &&
          !t.slice(max(from, one.from - 2), one.from).some(({ w }) => is(w, 'after|before')),
      )
      .map(({ of }) => of);
    return (found.length ? found : weekly).map((of) => of.map((i) => known[i]!));
  };
  /** Whether it is something to do when it is heard by itself. */
  const isOwn = (from: number, to: number): unknown => {
    const own = words.slice(from, to);
    return (
      verbAt(DOING, own, 0) &&
      !isTold(own, false) &&
      clauseOf(from, to).odd[1] &&
      piecesOf(said.slice(from, to), own)[0]!.wish === 'new'
    );
  };
  /** "Timesheet sent, dog walked": two in one breath, where each names its own thing. */
  const apart = (piece: Piece): (Piece & { all: Piece })[] => {
    const parts = [{ ...piece, all: piece }];
    if (!OF_KNOWN.test(piece.wish) || /got|talk|low|glad/.test(piece.wish)) return parts;
    let named = '';
    for (let from = piece.from, i = from + 1; i <= piece.to; i++) {
      if (i < piece.to && !SEAM.test(t[i]!.w)) continue;
      const { when } = clauseOf(from, i);
      // "Gym at 6 today, the landlord always talks forever"
      const tells =
        from > piece.from && i - from > 4 && /put|size|due/.test(piece.wish) && !when.day && !when.time;
      const here = tells ? '' : keysOf(thingsIn(from, i, {}, piece.wish, from > piece.from)).join();
      const last = parts.at(-1)!;
      // "Swap the laundry and the kitchen" names both at once
      const both = t.slice(last.from, from).some(({ w }) => is(w, 'swap|switch'));
      // "Paid the rent, out of milk", "gym is at 6 on Friday, call dad": what names nothing there is heard by itself
      const at = from + +SEAM.test(t[from]!.w);
      const isNew =
        at < i &&
        (outOf(whole.slice(t[at]!.from, t[i - 1]!.to)) ||
          (!given && from > piece.from && !here && isOwn(at, i)));
      const wish = isNew ? 'new' : piece.wish;
      if (from === piece.from) last.wish = wish;
      else if (isNew || (here && (last.wish === 'new' || (named && here !== named && !both)))) {
        last.to = from;
        parts.push({ ...piece, all: piece, from, wish });
      }
      named = here || named;
      from = i;
    }
    return parts;
  };
  const said = wordsHeard(line, names, known, m);
  const words = t.map(({ w }) => w.toLowerCase());
  const pieces = (
    given ? [{ from: 0, to: t.length, wish: given.wish as Wish, sure: given.sure }] : piecesOf(said, words)
  )
    .flatMap(apart)
    .map((piece) => ({
      ...piece,
      sounds: piece.wish in SOUNDS && SOUNDS[piece.wish as keyof typeof SOUNDS],
      wish:
        !known.length && (OF_KNOWN.test(piece.wish) || (/less|away/.test(piece.wish) && piece.sure < LIKELY))
          ? ('new' as const)
          : piece.wish,
      start: t[piece.from]!.from,
      end: t[piece.to - 1]!.to,
      items: [] as Item[],
      read: false,
    }));
  // The work that was read from the whole belongs to the piece it begins in, unless something else was said in the midst of it
  let at = 0;
  for (const item of items) {
    const { text } = item.evidence;
    at = [whole.indexOf(text, at), whole.indexOf(text)].find((i) => i >= 0) ?? at;
    const over = pieces.filter((one) => one.start < at + text.length && one.end > at);
    const isOrder = item.planner
      ? askedIn(text, m) !== 'small'
      : item.op && EXACT.test(item.op.action) && over[0]?.wish !== 'ask';
    // "No work on Sundays" is no day off for the shift that there is
    const work = workOf(item);
    const isFree = work?.protect && work.recurrence && !over[1];
    if (!over.length || !(isOrder || isFree || over.every(({ wish }) => wish === 'new'))) continue;
    // "Drop gym and rename the essay"
    const its = (isOrder && over.at(-1)) || over[0]!;
    its.items.push(item);
    for (const one of over) one.read ||= one === its || !isOrder || !OF_KNOWN.test(one.wish);
  }
  // "Tomorrow: dentist, rent"
  const heads = isDay(t[0]!.w) && t[1]?.w === ':';
  const out: Item[] = [];
  // Only asked for where a piece points back, and most don't
  let last = (): Known[][] => [];
  let carry: number | undefined;
  let spoken = (): string => '';
  for (const { from, to, all, sure, wish: likely, sounds, start, end, items: here, read } of pieces) {
    // Without a plan the whole was read as it stands
    const text = whole.slice(start, end);
    const ours = t.slice(from, to);
    const ref = `h${from}`;
    const piece = { ref, copies: 1, evidence: { text }, intent: { title: text } };
    const clause = clauseOf(from, to);
    // "Did the dishes and the laundry": the verb stands in front of both
    const begun = pieces.findLastIndex((one) => one.from < from && one.wish !== likely);
    const order = t
      .slice(pieces[begun + 1]!.from, all.to)
      .map(({ w }) => w)
      .join(' ');
    // Where the readers disagree, nothing is taken away
    const isSure = (op: Op): boolean =>
      sure > SURE && (!!given || pieces.length > 1 || !isOtherwise(op, line, m));
    const add = (...all: Op[]): unknown => {
      const ops = all.filter((op) => mayDo(op, order, known, isSure) && (given || isOffIf(op, order)));
      // A day off holds without what would go along with it
      const may = ops.length === all.length || ops[0]?.action === 'dayOff';
      return out.push(...(may ? ops : [tell('left')]).map((op, i) => ({ ...piece, ref: `${ref}-${i}`, op })));
    };
    if (!known.length && likely === 'new' && !read) continue;
    if (NO_DAY.test(text)) {
      add(tell('left'));
      continue;
    }
    const { when } = clause;
    // "Cancel gym and yoga tomorrow"
    const both = clauseOf(all.from, all.to).when;
    const isBare = !when.day && !when.on && !when.time && !when.by;
    // "Call mum, dentist tomorrow at 3", "call the doctor on Thursday, Lena": a comma parts the one from what is said of the
    // other, but "move gym, football to Friday at 6" and "Friday gym, football" say it of both
    const led = clauseOf(all.from, to);
    const isBeside =
      isBare &&
      likely === 'put' &&
      [from, to].some((i) => i > all.from && i < all.to && is(t[i]!.w, ',|;')) &&
      !holds(clause.s, 'too|also|as well') &&
      (led.when.time || (led.when.day ? !FRONT.test(led.s) : both.time && !isMoved(led.says)));
    // "This week I work Thursday 18 to 22" takes no day off
    const wish = /^this week (i )?work/.test(clause.s) ? 'new' : isBeside ? 'keep' : likely;
    if (isBare && !isBeside && (!both.on || both.day)) Object.assign(when, both);
    // "Off Monday finally, I'd do the shed then"
    const goesOn =
      heads ||
      (isDay(clause.joint) && !SEAM.test(t[from]!.w)) ||
      holds(clause.s, 'so|then|instead|that (day|night|evening|morning)|same day');
    if (!when.day && !when.by && carry && known.length && goesOn) {
      when.day = when.last = carry;
      m.carry = carry;
    } else m.carry = null;
    carry = when.day ?? when.on ?? carry;
    const before = last;
    const was = spoken;
    let found: Known[][] | undefined;
    const things = (): Known[][] =>
      (found ??= given
        ? given.keys.map((of) => known.filter(({ key }) => of.includes(key)))
        : thingsIn(from, to, when, wish));
    const spokenOf = (): Known[][] => (things()[0] ? things() : before());
    const named = (): Known | undefined => things()[0]?.[0];
    // "Wednesdays I'm at my gran's from 6": news that has an hour or several days isn't only told
    const happens =
      !read &&
      // "Bin seit 5 Uhr wach", heard well in another language
      !(given && sounds && sure > LIKELY) &&
      sounds &&
      (when.time || when.from || clause.weekly || (when.on && when.day! > when.on)) &&
      !isState(clause.s) &&
      !dayAtOnce(clause, [], m);
    const behind = t.findIndex((x, i) => i >= from && i < to && is(x.w, 'after|before')) + 1;
    const [beside] =
      behind && !is(t[behind]?.w, 'dinner|lunch|breakfast') ? whichOf(t.slice(behind, to), known, {}) : [];
    // "Remind me about the dentist an hour before"
    const stands = behind === to ? named() : known[beside?.[0] ?? -1];
    // "Gym after work" is today, and not after Saturday's shift
    const isWork = is(t[behind]?.w ?? '', 'work|school') && dayNumber(stands?.day) !== (when.day ?? m.today);
    const anchor = isWork ? undefined : stands;
    const lead =
      /\bremind\b.* before\b/i.test(text) && (clause.size ?? (/day before/i.test(text) && DAY_MIN));
    // "Back at 3, then the laundry": what a piece says of the whole day
    const about =
      !given &&
      !read &&
      pieces.length > 1 &&
      // One or two words are hardly said of a whole day
      to - from > 2 &&
      !things()[0] &&
      OF_ALL.test(wish) &&
      wholeIn(ours, m);
    // "History essay", and nothing else
    const isName = ours.every((x) =>
      names.some((name) => x.from >= t[name.from]!.from && x.to <= t[name.to - 1]!.to),
    );
    // "Call gran", and she stands in the plan: when is said, and nothing is ticked
    const toDo =
      !given &&
      (pieces.length === 1 || (wish === 'done' && !isName)) &&
      things()[0] &&
      /^(done|talk|low|keep|other|new|some)$/.test(wish) &&
      !clause.says.size &&
      !(clause.size || when.day || when.time || when.by) &&
      (isName || isDoing(wordsOf(text))) &&
      !ours.some(({ w }) => PAST.has(w) || /ed$|^(is|are|was|been|gone|already)$/.test(w));
    /** What is read anew has names of its own among the items. */
    const readHere = (said: string): Item[] =>
      readNew(said).map((item, i) => ({ ...item, ref: `${ref}-n${i}` }));
    // "The seminar is on Zoom today https://...": it belongs to what is spoken of
    const [link] = /(https?:\/\/|www\.)\S+/i.exec(text) ?? [];
    const linked = link && !read && spokenOf()[0]?.[0];
    if (linked) add({ action: 'addLink', target: linked.name, link: link.replace(/^www/i, 'https://www') });
    if (linked && !/^(put|gone|done|due)$/.test(wish)) {
      last = () => [[linked]];
      continue;
    }
    if (about) add(about);
    else if (toDo && !clause.odd.length) add(tell('thing', keysOf(things())));
    else if (lead && anchor?.at && anchor.day) {
      // "Remind me an hour before the dentist"
      const on = dayNumber(anchor.day)! * DAY_MIN + clockMinute(anchor.at)! - lead;
      const intent: Intent = {
        kind: 'task',
        title: `${anchor.name} ${anchor.at}`,
        cat: 'Admin',
        priority: 2,
        source: text,
        startDate: dayText(floor(on / DAY_MIN)),
        onDay: true,
        at: clockText(on % DAY_MIN),
        estimateMin: 5,
      };
      out.push({ ...piece, intent });
    } else if (STUCK.test(text) && !read && !things()[0]) {
      add(tell('now'));
    } else if (read || wish === 'new' || happens) {
      // "Optician again on the 2nd, same time"
      const other = /\bagain\b/i.test(text) ? named() : undefined;
      const anew = text
        .replace(/\bagain\b ?/i, '')
        .replace(/,? ?(at )?(the )?same time/i, ` at ${other?.at}`);
      const made = other?.at ? readHere(anew) : read && !(m.carry && here.length) ? here : readHere(text);
      // "The dentist is online now, here's the link: ..."
      for (const { op } of made)
        if (op?.action === 'addLink' && spokenOf()[0]?.[0]) op.target ??= spokenOf()[0]![0]!.name;
      if (happens && !made.some((item) => workOf(item)?.at)) {
        add(tell('left'));
        continue;
      }
      for (const item of known.length ? gathered(made) : made) {
        const work = workOf(item);
        // "Laundry and dishes today", "drop gym": what stands there is no new work
        const there =
          work && !item.list && !work.at && !work.recurrence && calledSo(work.title.replace(DROP, ''), known);
        if (there) {
          const keys = [there.key];
          const date = there.sort === 'task' && work.startDate;
          if (DROP.test(work.title)) add({ action: /task|goal/.test(there.sort) ? 'remove' : 'miss', keys });
          // "Tomorrow: laundry, gym"
          else add(date && date !== there.day ? { action: 'put', keys, date } : { action: 'stay', keys });
          continue;
        }
        // "Laundry done, fold it tonight"
        if (work) work.title = work.title.replace(IT, (it) => spoken() || it);
        const told = talkOf(item, m);
        const left = known.length && (!isMissing(told) || /^skip/i.test(text)) ? null : told;
        if (sounds && (left || isUnproven(item))) add(tell(sounds));
        else out.push(left ?? titled(item));
      }
    } else {
      const made: Op[] | null =
        // "Nonna chiamata": heard for sure in another language
        given &&
        given.sure > SURE &&
        wish === 'done' &&
        spokenOf()[0] &&
        !holds(clause.s, 'except|almost|nearly')
          ? spokenOf().map((of) => ({ action: 'done', keys: keysOf([of]) }))
          : // What was hardly heard changes nothing
            sure < LIKELY && CHANGES.test(wish) && (wish !== 'put' || when.day || when.time)
            ? null
            : meant(wish, clause, spokenOf(), known, m, line, beside && anchor);
      const one = named();
      const renamed = one && renamedIn(clause.s, one);
      if (renamed)
        out.push({ ...piece, intent: { title: renamed }, op: { action: 'call', keys: keysOf(things()) } });
      else if (made) add(...made);
      else if (wish === 'got')
        out.push(...readHere(text)); // on no list yet
      else {
        // "Move the piano lesson", and there is none
        const [work] = readHere(text);
        const missing = work ? talkOf(work, m) : null;
        // "Exchange the jacket I have till the 25th" is about nothing that is known
        const isNew =
          work &&
          !missing &&
          !things()[0] &&
          // "My appointment is half an hour later": that is nothing in half an hour
          !(clause.size && /\b(later|earlier)\b/.test(clause.s)) &&
          // "Phone call with Tom at 8 tonight" moves nothing
          (sure < LIKELY || (wish === 'put' && !clause.says.has('move') && !!workOf(work)?.at)) &&
          /put|due|size|next|talk|gone|done/.test(wish);
        if (isNew) out.push(titled(work));
        else out.push(isMissing(missing) ? missing! : toldOf(piece, 'left'));
      }
    }
    const name = names.findLast((one) => one.from >= from && one.to <= to);
    last = () => spokenOf().slice(-1);
    spoken = () => (name ? plainName(saidBy(t.slice(name.from, name.to))) : things()[0] ? '' : was());
  }
  if (known.length) daysGiven(out, known, m);
  // "Asdf"
  if (pieces.length === 1 && pieces[0]!.sure < LIKELY && out[0] && isTalk(out[0]) && !SPEAKS.test(whole))
    return [toldOf(answered(out[0]), 'left')];
  return out.every(isTalk) && out[0] ? [answered({ ...out[0], evidence: { text: whole } })] : out;
}
