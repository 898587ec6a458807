// An early shift isn't the night shift of every week at another time: each kind is a thing of its own.
import { dayNumber, dayText, weekday } from '../days.ts';
import { remembered } from '../intent/tokens.ts';
import { DAY } from '../intent/words.en.ts';
import type { Day, Item, Known, Message } from '../types.ts';

const KIND =
  /(?<!\p{L})(?:(?:early|late|day|night|morning|afternoon|evening|middle|split) shift|(?:früh|spät|nacht|tag|mittel|zwischen)(?:schicht|dienst)|(?:vroege |late |nacht|dag|avond)dienst|turno d[ei] \p{L}+|(?:ranna|popołudniowa|dzienna|nocna) zmiana)/giu;
const WHEN = `(?:,? (?:on|every|each|this|next|week|at|from|to|till?|until|and|[ap]m|-|–|${DAY}|\\d[\\d:.]*(?:[ap]m)?(?:[-–]\\d[\\d:.]*(?:[ap]m)?)?))+[.!]*$`;
/** In English: a shift, and when it is. */
const AND_WHEN = new RegExp(`^(?:an? )?(?:\\p{L}+ )?shift${WHEN}`, 'iu');
const DAY_FIRST = new RegExp(`^((?:on )?${DAY}(?: morning| evening| night)?),? (.*\\p{L})`, 'iu');
const ONLY_WHEN = new RegExp(`^${WHEN}`, 'iu');
/** It says a day or an hour, and nothing else. */
export const isWhen = (english: string): boolean => ONLY_WHEN.test(` ${english}`);
const I = "(?:(?:and|but|then|i|i'm|am|have|a|to|day) )*";
const WORKS = new RegExp(`^${I}(?:work(?:ing)?(?: late| early)?|late|early|nights?)${WHEN}`, 'iu');
const IS_OFF = new RegExp(`^${I}(?:off|free|not working|no work)${WHEN}`, 'iu');
/** "Ik begin morgen pas om 18 uur, niet om 16 uur": what began at four is at six. */
const BEGINS = /\b(?:start|begin).* at (\S+).*,? not (?:at )?(\d+)/i;
const ON = new RegExp(`\\b${DAY}`, 'i');
export function startsAnew(said: string, known: readonly Known[]): [text: string, about: Known] | undefined {
  const [, at, was] = BEGINS.exec(said) ?? [];
  const [then, more] = known.filter((one) => was && one.at && (+one.at.slice(0, 2) - +was) % 12 === 0);
  return then && !more ? [`move ${then.name} to ${ON.exec(said)?.[0] ?? ''} ${at}`, then] : undefined;
}

export const kindsIn = (text: string): string[] => text.toLowerCase().match(KIND) ?? [];

const numbered = remembered((name) => /(\p{L}{4,}) (\d+)$/u.exec(name.toLowerCase()) ?? []);
const withNumber = remembered(
  (what) => new RegExp(`(?<!\\p{L})${what} \\d+(?![\\d:.]*\\d| ?(?:h|m|am|pm|uhr|uur|godz)\\p{L}*)`, 'u'),
);
/** "Chapter 5" is not chapter 4. */
function isOther(said: string, name: string): boolean {
  const [, what, number] = numbered(name);
  return !!what && withNumber(what).test(said) && !new RegExp(`\\b${number}\\b`).test(said);
}

/** What stands in the plan, without shifts of another kind than the one that is spoken of, and other chapters. */
export function withoutOthers(said: string, known: readonly Known[]): readonly Known[] {
  const kinds = kindsIn(said);
  const text = said.toLowerCase();
  return known.filter(
    ({ name }) =>
      !isOther(text, name) && (!kinds.length || kindsIn(name).every((kind) => kinds.includes(kind))),
  );
}

/** "Early shift on Thursday from 7:00 to 15:00", where none is called so. */
export const isNewShift = (said: string, english: string, known: readonly Known[]): boolean =>
  kindsIn(said).length === 1 && AND_WHEN.test(english) && !known.some(({ name }) => kindsIn(name)[0]);

/** "Samstag frei", beside what another day is, means nothing else. */
export function plainlyOff(english: string): string | undefined {
  const said = english.replace(DAY_FIRST, '$2 $1');
  return IS_OFF.test(said) && ON.test(said) && !/\d/.test(said)
    ? said.replace(/^.*?\b(?:off|free|not working|no work)\b/i, "i'm off")
    : undefined;
}

/** "Off Thursday, dentist Friday at 10", but "off today, back tomorrow" is one */
const OWN_DAY = new RegExp(
  `^(?!.*\\b(?:too|also|as well|back|until|since|because|if|work|shift)\\b).*\\b${DAY}\\b`,
  'iu',
);
type Told = { text: string; is: 'shift' | 'work' | 'off' | 'other' };
/**
 * "Early shift mon tue, late shift wed, off thu": what each of these days is, and beside a day off whatever has a day of its
 * own. Nothing where more than that is said.
 */
export function rotaIn(said: string, inWords: (said: string) => string): Told[] | undefined {
  const days: Told[] = [];
  for (const text of said.split(
    /[,;\n]+ *|\.+(?: +|$)| (?=(?:and|but) (?:i|off|work|day off|free|not)\b)/i,
  )) {
    // "Friday late shift, saturday free"
    const english = inWords(text).replace(DAY_FIRST, '$2 $1');
    const last = days.at(-1);
    const is = AND_WHEN.test(english)
      ? 'shift'
      : IS_OFF.test(english)
        ? 'off'
        : WORKS.test(english)
          ? 'work'
          : undefined;
    if (is) days.push({ text, is });
    // "Off mon, tue"
    else if (last && isWhen(english)) last.text += `, ${text}`;
    else if (OWN_DAY.test(english)) days.push({ text, is: 'other' });
    else if (text) return undefined;
  }
  if (days.some(({ is }) => is === 'other') && !days.some(({ is }) => is === 'off')) return undefined;
  // With hours and nobody off, each is read as work anyway
  return days[1] && (days.some(({ is }) => is === 'off') || !/\d/.test(said)) ? days : undefined;
}

const BACK = new RegExp(`\\bback(?: at work| in| home)?(?: on)? ${DAY}`, 'i');
/** "Ill today, back tomorrow": that day is no longer off. */
export const untilBack = (message: Message, english: string): Message =>
  BACK.test(english)
    ? {
        ...message,
        items: message.items.map((item) => {
          const { op } = item;
          const last = op?.action === 'dayOff' && dayNumber(op.last);
          return last && op.last! > op.day ? { ...item, op: { ...op, last: dayText(last - 1) } } : item;
        }),
      }
    : message;

/** Told on a Wednesday, "late shift wed, off thu" is about next Thursday: days that follow each other lie in one week. */
export function inOrder(items: readonly Item[]): Item[] {
  let last = 0;
  const since = (day: number): number => (weekday(day) + 6) % 7;
  return items.map((item) => {
    const at = { ...item.intent, ...item.op } as Partial<Record<string, Day>>;
    const day = dayNumber(at['day'] ?? at['startDate']);
    if (!day) return item;
    const by = day < last && since(day) > since(last) ? 7 : 0;
    last = day + by;
    if (!by) return item;
    const later = <T>(of: T): T => {
      const moved = ['day', 'last', 'startDate', 'deadline'].flatMap((key) => {
        const on = dayNumber((of as Record<string, Day> | undefined)?.[key]);
        return on ? [[key, dayText(on + by)]] : [];
      });
      return of && { ...of, ...Object.fromEntries(moved) };
    };
    return { ...item, intent: later(item.intent), ...(item.op && { op: later(item.op) }) };
  });
}
