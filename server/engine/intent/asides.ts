// Remarks around the thing: how much it matters, that it can wait, what it waits for, how far it is.

import {
  closes,
  type Facts,
  type Finder,
  fact,
  heads,
  isDoing,
  isWord,
  noting,
  tail,
  take,
} from './facts.ts';
import { verbAt } from './phrases.ts';
import type { Token } from './tokens.ts';
import { at } from './values.ts';
import { DOING } from './vocabulary.en.ts';

type Said = Partial<Facts>;
const nothing = (): Said => ({});
const weight = (n: 1 | 3) => (): Said => ({ weight: n });
const someday = (): Said => ({ someday: true });

const IT = "(it is)|it's|its|it|this|(that is)|that's|(they are)|they're";
const VERY = 'very|really|so|super|quite|that';
const NOT = "(have not)|haven't|havent|(did not)|didn't|didnt|(have barely)|(not even)";
const BEGUN =
  'started|begun|done|prepared|prepped|revised|studied|written|packed|eaten|slept|showered|booked|touched|opened';
const remarks = noting([
  // said to fill the time
  fact(
    'soon|(any time)|anytime|sometime|(some time)|maybe|probably|ideally|hopefully|(if possible)|perhaps|honestly',
    nothing,
  ),
  fact(
    '(i think)|(i guess)|(i suppose)|(or so)|(or something)|(or whatever)|(as well)|etc|btw|fyi|apparently|(on the dot)',
    nothing,
  ),
  fact('tbh|lol|lmao|haha|omg|um|uh|uhm|ugh|argh|oops|yay|woo|basically|kinda|somehow|idk', nothing),
  fact('if i can|manage|(get the chance)|(can be bothered)|(feel up to it)|(feel like it)', nothing),
  fact('if i have|get the? time|energy|chance', nothing),
  fact("(if there's time)|(if theres time)|(time permitting)|(if i'm up for it)", nothing),
  fact("even if it's|its just|only", nothing),
  fact('is crazy|insane|hectic|packed', nothing),
  fact('they|she|he want|wants|need|needs it', nothing),
  fact('he|she|they said {last}', nothing),
  fact("i'm? dreading it", nothing),
  fact('need|needs|has|must|should to? be finished|done|ready|in|sent|paid|submitted', nothing),
  fact('needs doing|finishing', nothing),
  fact(
    "<!i|id|i'd|would {start} actually|finally|right|like|literally|wait|anyway|yeah|yes|well|hmm|damn|shit|fuck|crap !for|on|until|in",
    nothing,
  ),
  fact('too {last}', nothing),
  // "and I have not started", "it's been weeks"
  fact(`and|but|though? i|i've|ive? ${NOT} even|really|yet|just? ${BEGUN} yet|it|anything?`, nothing),
  fact(`and|but|cos|because? ${IT} been|gonna|so|such|(a nightmare)|(a mess) {rest}`, nothing),
  fact(
    "and|but? i|i'm|im? still|keep|am|so|already late|behind|(forgetting it)|forgetting|(putting it off)|(avoiding it) {last}",
    nothing,
  ),
  // how much it matters; beside a word it may describe the thing ("important emails")
  fact('(as soon as possible)|asap|urgently|immediately', weight(3)),
  fact(`<!the|a|an|most|more|how ${IT}? ${VERY}? urgent|important|critical|crucial {end}`, weight(3)),
  fact('>urgent {thing}', weight(3)),
  fact('top|high|highest priority', weight(3)),
  fact(
    "(priority one)|(prio 1)|p1|(must not forget)|(cannot forget)|(can't forget)|(really need to do this)",
    weight(3),
  ),
  fact('! ! !|? !|?', weight(3)),
  fact(`${IT}? not ${VERY}? urgent|important {end}`, weight(1)),
  fact(
    '(no rush)|(no hurry)|(no pressure)|(not a priority)|(nice to have)|(low priority)|(lowest priority)|(low prio)|whenever {end}',
    weight(1),
  ),
  // some day
  fact('someday|(some day)|(at some point)|eventually|(one of these days)|(in the future)', someday),
  fact('<!for|in|only|take|within|by|per|a|just one day !a|per|off|at|trip|this|next|of', someday),
  fact('when|whenever i|you have|get|find a|the? time|chance|minute|energy', someday),
  fact('(when i get round to it)|(when i get around to it)|(when things calm down)', someday),
]);

const BY = 'bus|train|car|bike|tube|tram|taxi|foot';
const away = (_: Facts, { minutes }: { minutes: number }): Said | null =>
  minutes > 1000 ? null : { journey: Math.round(minutes) };
/** Beside something attended a length may be the way there. */
const trip = (f: Facts, length: { minutes: number }): Said | null => (f.attended ? away(f, length) : null);
const LED = `${IT}|which? is|takes|take|about|around|roughly|a|an?`;
const journey = noting([
  fact(`${LED} takes|take|about|around? me? {length} to get|go|drive|walk|cycle|travel there`, away),
  fact(`${LED} {length} away|there`, away),
  fact(`${LED} {length} walk away|from|there`, away),
  fact(
    `${LED} {length} ${BY}? drive|journey|commute|trip|ride|travel time|(each way)|there? by? ${BY}?`,
    trip,
  ),
  fact(`${LED} {length} (each way)|${BY}`, trip),
  fact(`by ${BY} {length}`, trip),
  fact(`, {length} by ${BY}`, trip),
  fact(`, ${LED} {length} walk|cycle {last}`, trip),
  fact(`${IT} a {length} walk|cycle`, trip),
]);

const DONE =
  /^(?:has|have|is|are|was|gets?|got|arrives?d?|confirms?|confirmed|replie[sd]|sends?|sent|answers?|answered|comes?|came|says?|said|finishe[sd]|done|'s|receive|hear|know|paid|approves?d?|signs?|signed|gives?|gave|ready)$/;
const WHO = /^(?:i|i've|we|he|she|they|it|the|my|our|you|his|her|their|an?)$/;
/** "when I get home" names an hour nobody said. */
const HERE =
  /^(?:see|meet|visit|go|am|work|school|home|back|up|in|there|here|bored|hungry|tired|time|a|chance|off|out)$/;
/** "once Sam has confirmed the hours": what the work waits for, in words. */
const waits: Finder = (t, i, f) => {
  const soon = /^as soon as /.test(tail(t, i, 4).join(' '));
  const word = at(t, i);
  if ((!soon && !/^(?:once|when|after|if|unless)$/.test(word)) || at(t, i - 1) === 'even') return 0;
  const from = soon ? i + 3 : i + 1;
  const head = heads(t, i, f);
  let to = from;
  while (to < t.length && !/^[,;:\n]$/.test(at(t, to)) && !(at(t, to) === '-' && !t[to]!.tight)) to++;
  if (head && to >= t.length) {
    // "once Jo sends the file do the deck"
    to = from + 2;
    while (
      to < t.length &&
      !(
        !HELD.test(at(t, to - 1)) &&
        verbAt(DOING, tail(t, to), 0) &&
        isDoing(tail(t, to)) &&
        isWord(t, to + 1)
      )
    )
      to++;
    if (to >= t.length) return 0;
  }
  const said = tail(t, from, to - from);
  const does = said.slice(1, 5).some((w) => DONE.test(w));
  const mine = /^(?:i|i've|we|he|she|they)$/.test(said[0] ?? '');
  const label = textOf(t, from, to);
  if (word === 'if' || word === 'unless') {
    if (!head && !does && !mine && !/^(?:it|it's|its|there's|not)$/.test(said[0] ?? '')) return 0;
    f.condition = word === 'if' ? label : `unless ${label}`;
  } else {
    if (said.length < 2 || (!does && !mine)) return 0;
    if (!soon && !WHO.test(said[0]!) && !/^\p{Lu}/u.test(t[from]!.raw) && !DONE.test(said[1]!)) return 0;
    if (/^(?:i|we)$/.test(said[0]!) && said.slice(1, 5).some((w) => HERE.test(w)) && !said.includes('paid'))
      return 0;
    f.waits = label;
  }
  return take(t, i, head && at(t, to) === ',' ? to + 1 : to);
};
const HELD = /^(?:to|and|or|i|we|not|can|will|the|an?|my|his|her|our|their)$/;
export function textOf(t: readonly Token[], from: number, to: number): string {
  let text = '';
  for (let k = from; k < to; k++) text += (k > from && !t[k]!.tight ? ' ' : '') + t[k]!.raw;
  return text.slice(0, 90);
}

/** "after class": behind the next fixed session of that name. */
const FIXED =
  /^(?:class(?:es)?|lectures?|lessons?|seminar|tutorial|lab|school|uni|work|shift|practice|training)$/;
const afterFixed: Finder = (t, i, f) => {
  const noun = /^(?:the|my)$/.test(at(t, i + 1)) ? i + 2 : i + 1;
  if (at(t, i) !== 'after' || !FIXED.test(at(t, noun)) || !closes(t, noun + 1) || at(t, noun + 1) === 'with')
    return 0;
  if (f.afterFixed || f.at) return 0;
  const now = (f.day?.from ?? f.today) === f.today && !f.rhythm;
  if (now && (f.acts || isDoing(tail(t, noun + 1))))
    f.afterFixed = at(t, noun).replace(/(?<=ss)es$|(?<=[^s])s$/, '');
  // The next session may be on another day; work is over by the evening.
  else if (/^(?:work|shift|school)$/.test(at(t, noun)) && !f.part) f.part = 'evening';
  else return 0;
  return take(t, i, noun + 1);
};

const link: Finder = (t, i, f) => {
  if (t[i]!.kind !== 'link' || f.link) return 0;
  f.link = t[i]!.raw.startsWith('www') ? `https://${t[i]!.raw}` : t[i]!.raw;
  let from = i;
  while (/^(?:link|here|:|at|via|on|is|the|join|url|here's|heres)$/.test(at(t, from - 1))) from--;
  // What is needed to get in comes along with it.
  const more = /^(?:[,(;] )*(?:meeting id|id|passcode|password|pin|code)\b/.test(tail(t, i + 1, 6).join(' '));
  if (more) f.meeting = textOf(t, i + 1, t.length).replace(/^[\s,(;]+|[\s)]+$/g, '');
  return take(t, from, more ? t.length : i + 1);
};

export const ASIDES: readonly Finder[] = [link, waits, remarks, journey];
export const AFTER_FIXED: readonly Finder[] = [afterFixed];
