// A clause as what is said of known work is read: the things it names, when, how long, and what its words say of them.

import type { Moment } from '../intent/interpret.ts';
import { type Line, Place } from '../intent/line.ts';
import { holds, is, KNOWN } from '../intent/phrases.ts';
import { isDid } from '../intent/telling.ts';
import type { Token } from '../intent/tokens.ts';
import { dayAt, length, span, type Time, time } from '../intent/values.ts';
import { DAYS, IDLE_TOO, SMALL, WHO } from '../intent/words.en.ts';
import type { Named } from './known-names.ts';

export type Sense =
  | 'done'
  | 'called' // done by somebody, not to the thing
  | 'not'
  | 'cant'
  | 'off'
  | 'missed'
  | 'skip'
  | 'bin'
  | 'later'
  | 'move'
  | 'due'
  | 'do';
export const SENSES = new Map<string, Sense>();
for (const line of [
  'done submitted sorted went finished complete completed paid sent written did bought taken took tick cross managed spotless worked spent',
  'called rang phoned wrote replied spoke talked texted emailed ran',
  "not no nope nah never isn't aren't doesn't",
  "can't cannot couldn't won't don't",
  'off cancelled canceled scrapped',
  "missed forgot haven't hasn't didn't wasn't",
  'skip cancel ditch drop bail skipping cancelling clear',
  'bin scratch delete remove erase scrap chuck rid stop quit',
  'later wait postpone delay shove rot defer',
  'move swapped swapping moved moving forward instead reschedule rescheduled changed change put push pushed shift shifted switch swap bump rather same',
  'due deadline extension extended gave give',
  'do finish make making happening doing working use gonna going go manage face attend come try start started starts starting begin begun continue keep leave stays stay more longer takes taking take needs shorter shorten extend half',
]) {
  // "Isnt", as it is typed
  const words = `${line} ${line.replace(/'/g, '')}`.split(' ');
  for (const word of words) {
    SENSES.set(word, words[0] as Sense);
    KNOWN.add(word);
  }
}
/** Words that have their sense from those beside them, or none at all. */
const BESIDE: [said: RegExp, sense?: Sense][] = [
  [/^(put|putting) off /, 'later'],
  [/^(ok|just|actually|oh)? forget /, 'bin'],
];
const isWeekday = (word: string): boolean => DAYS.has(word) && word.endsWith('day');
/** "Tuesdays" are read as their day. */
export const singularDay = (x: Token): Token => {
  const w = x.w.slice(0, -1);
  return isWeekday(w) ? { ...x, w } : x;
};
/** Words that say nothing of a thing. */
export const IDLE = new Set([...SMALL, ...WHO, ...IDLE_TOO, 'remind']);

export interface When {
  /** The day it was on, where another is said too. */
  on?: number;
  day?: number;
  last?: number;
  /** The last day that was said at all. */
  ends?: number;
  /** A weekday, and no date. */
  named?: boolean;
  time?: Time;
  from?: Time;
  till?: Time;
  /** So many days later. */
  by?: number;
}
export interface Clause {
  from: number;
  to: number;
  s: string;
  names: Named[];
  says: Set<Sense>;
  /** Words that none of these readings accounts for. */
  odd: string[];
  when: When;
  size?: number;
  sizes: number;
  /** "In sittings of 50 minutes". */
  sitting?: number;
  /** What leads to it from the clause before. */
  joint: string;
  /** "Tuesdays" */
  weekly: boolean;
}

/** "not Monday", "rather than 11", "instead of Friday": where it was. */
const WAS = 'not|than|from';
const NOT_THEN =
  /\b(no|not|never|closed|shut|off|missed|swap|change|moved?|actually|\w+n't|(ca|do|wo|is|did)nt|cannot|but|instead|was|were|from|wait)\b/;
const LED = /^(at|my|starts|to|til|till|until|before|by|around|its|it's|is|now|half|for|do|only)$/;

/** "Push", "postpone" */
export const isMoved = (says: Clause['says']): boolean => says.has('move') || says.has('later');

export function clauseAt(line: Line, from: number, to: number, names: readonly Named[], m: Moment): Clause {
  const { t } = line;
  const when: When = {};
  const c: Clause = {
    from,
    to,
    s: t
      .slice(from, to)
      .map((x) => x.w)
      .join(' '),
    names: names.filter((one) => one.from >= from && one.from < to),
    says: new Set(),
    odd: [],
    when,
    joint: t[from - 1]?.w ?? '',
    // "Every Thursday"; "Thursdays shift" is Thursday's
    weekly: t
      .slice(from, to)
      .some(
        (x, i, all) =>
          isWeekday(x.w) &&
          ((all[i - 1]?.w === 'every' && !is(all[i - 2]?.w, 'of|not')) ||
            (x.raw.length > x.w.length && !names.some((one) => one.from === from + i + 1))),
      ),
    sizes: 0,
  };
  let why = false; // "skip gym, my knee hurts": from here on it says why
  let dayFrom = from;
  let dayTo = -1; // behind the day that was read last: "tomorrow 4"
  for (let i = from; i < to; ) {
    const name = c.names.find((one) => one.from === i);
    if (name) {
      // "rang mum": the verb of its name, as it is said of what is done
      if (SENSES.get(t[i]!.raw.toLowerCase()) === 'called') c.says.add('done');
      i = name.to;
      continue;
    }
    const { w } = t[i]!;
    const before = t[i - 1]?.w ?? '';
    const led = t[i - 2]?.w ?? '';
    // "Instead of Thursday", but "all of Thursday"
    const was = before === 'of' ? led === 'instead' : is(is(before, 'at|on') ? led : before, WAS);
    const read = <T>(what: (p: Place) => T | null): T | null => {
      const p = new Place(line, i);
      const found = what(p);
      if (!found || p.i > to) return null;
      next = p.i;
      return found;
    };
    let next = i;
    const size = is(before, 'in|within') ? null : read(length);
    const day = size
      ? null
      : read((p) =>
          p.eat('tonight|this (morning|afternoon|evening)')
            ? { from: m.today, form: 'plain' as const }
            : dayAt(p, m),
        );
    // "Sunday 10 to 3" is no ten to three
    const opens =
      i > from &&
      !is(before, 'at|by|around|about|from|till?|until|its?|and') &&
      /^\d{1,2}$/.test(w) &&
      t[i + 1]?.w === 'to' &&
      /^\d/.test(t[i + 2]?.w ?? '');
    if (opens) next = i + 1;
    const hour: Time | null = opens
      ? { min: +w * 60, sure: +w > 12, exact: false, bare: true }
      : size || day
        ? null
        : read(time);
    // "Sunday 10-3" begins at ten
    const end = new Place(line, next);
    const till =
      hour &&
      end.eat(
        opens
          ? 'to'
          : (was && before !== 'from') || c.says.has('move')
            ? '-|till?|until'
            : '-|to|till?|until',
      )
        ? time(end)
        : null;
    const isLater =
      c.says.has('move') ||
      holds(c.s, 'back|later|forward|earlier|extra|away|holiday|wait|exten\\w+|renewed');
    const days = (isLater || before === 'for') && !size && !day && !hour ? read(span) : null;
    if (size && c.size && holds(c.s, '(sitting|block|session|chunk)s?')) c.sitting = size;
    else if (size && !was) {
      c.sizes++;
      c.size ??= size;
    } else if (day) {
      const { until = day.from } = day as { until?: number };
      dayTo = next;
      if (was) c.says.add('move');
      // "Monday's interview", "Saturday shift": the day it is on
      const theirs = c.names.some((one) => one.from === next && (one.week || one.of.length > 1));
      const owned = t[next]?.w === "'s";
      // "Moved to Tuesdays for good"
      c.weekly ||= owned && t[next]!.raw === 's';
      // "From the 21st to the 25th of October"
      const isRange = before === 'from' && until > day.from;
      if ((was && !isRange) || theirs || (owned && !c.weekly)) {
        when.on = day.from;
      } else if (until > day.from + 1 && when.on! < day.from && when.on! > day.from - 7) {
        when.on! += 7; // "my Thursday shift next week"
      } else if (![when.day, when.on].some((one) => one! >= day.from && one! <= until)) {
        // "Can't do Friday, can we do it Monday": the first is where it was. "Thursday this week, I'm off Friday" tells why.
        const moved =
          !when.day ||
          when.last! > when.day ||
          is(before, 'to|till?|until') ||
          NOT_THEN.test(line.s.slice(line.at[from], line.at[dayFrom]));
        if (!when.day) dayFrom = next;
        if (when.day === when.last && when.day && moved) when.on ??= when.day;
        if (moved) Object.assign(when, { day: day.from, last: until, named: /name|short/.test(day.form) });
        when.ends = until;
      }
    } else if (
      hour &&
      !is(w, '\\d{3}') &&
      (!hour.bare ||
        LED.test(before) ||
        was ||
        till ||
        (dayTo === i && next === to) ||
        (/\./.test(w) && c.names.some((one) => one.to === i)) || // "optician 10.30"
        is(t[next]?.w, 'now|instead|not|rather'))
    ) {
      if (till) {
        when.till = till;
        when.time ??= hour;
        next = end.i;
      }
      if (before === 'from') when.from = hour;
      // "Can't do 4, he said 5.30": it goes from the one to the other
      if (when.time && c.says.delete('cant')) {
        c.says.add('move');
        when.time = hour;
      } else if (!was) when.time ??= hour;
      else if (!till) c.says.add('move');
    } else if (days) when.by = days.n * days.unit * (holds(c.s, 'earlier|forward') ? -1 : 1);
    else {
      next = i + 1;
      why ||= (c.says.size > 0 || !!when.day) && c.names.some((one) => one.to <= i);
      // "Watered the plants", "kitchen cleaned"
      const near = names.some((one) => one.from < i + 4 && one.to > i - 2);
      const did = near && isDid(w) ? 'done' : undefined;
      const beside = `${i > from ? before : ''} ${w} ${t[next]?.w}`;
      const odd = BESIDE.find(([said]) => said.test(beside));
      const plain = odd ? odd[1] : (SENSES.get(w) ?? did);
      const wished = is(before, 'it|that|this|them|be|get|getting') && !c.says.has('not');
      const sense = plain === 'done' && wished ? 'due' : plain;
      // "Cancel the call, he texted"
      if (sense && !(why && /done|called/.test(sense))) c.says.add(sense);
      else if (/[\p{L}\p{N}]/u.test(w) && (!IDLE.has(w) || /^(wh|how$)/.test(w))) c.odd.push(w);
    }
    i = next;
  }
  return c;
}
