// Changes to what is in the plan already. The engine only says which words asked for what; the application finds
// the thing. A clause is a change only when its form leaves no other reading.

import { phraseOn } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { opening, phrases } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';
import { at } from '../intent/values.ts';
import { items, replan, window } from './dayforms.ts';
import { drop, move } from './moving.ts';
import { type Change, type Clause, namedIn, type Reader, tidy } from './naming.ts';
import { deadline, duration, resize } from './sizing.ts';

export type { Change } from './naming.ts';

const LEAD = phrases(
  "please|im sick|i'm sick|im ill|i'm ill|sorry|can i|could i|can you|could you|would you|can we|could we|i need to|i have to|i want to|i'd like to|" +
    "need to|have to|let's|lets|also|and|then|so|ok|okay|oh|actually|hey|hi|just|but|i should|i must|" +
    "we need to|i think i should|i'll|i will",
);
export function changesOf(text: string, m: Moment): Change[] | null {
  const all = tokens(text);
  let from = all.findIndex((x) => /[\p{L}\p{N}]/u.test(x.raw));
  if (from < 0) return null;
  for (let lead = phraseOn(LEAD, all, from); lead; lead = phraseOn(LEAD, all, from)) {
    from += lead;
    while (at(all, from) === ',') from++;
  }
  // "cancel everything tomorrow, I'm ill": the reason is no part of the name.
  const why = all.findIndex((x, i) => i > from + 1 && /^(?:because|im|i'm|sorry|cos)$/.test(x.w));
  let to = why > 0 ? why : all.length;
  for (;;) {
    if (/^(?:[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|yay|instead)$/.test(at(all, to - 1))) to--;
    else if (at(all, to - 2) === 'same' && at(all, to - 1) === 'time') to -= 2;
    else break;
    if (to <= from) break;
  }
  const t = all.slice(from, to);
  if (!t.length) return null;
  const c: Clause = { t, said: t.map((x) => x.w), m, text };
  for (const read of READERS) {
    const found = read(c);
    if (found) return found;
  }
  return null;
}

const rename: Reader = (c) => {
  const from = c.said[0] === 'rename' ? 1 : /^change the name of /.test(c.said.join(' ')) ? 4 : 0;
  const to = c.said.indexOf('to', from + 1);
  if (!from || to < 0 || to === c.t.length - 1) return null;
  const name = c.t
    .slice(to + 1)
    .map((x, i) => (i && !x.tight ? ' ' : '') + x.raw)
    .join('')
    .replace(/^["']|["']$/g, '');
  const target = tidy(c.t, from, to);
  return target ? [{ op: { action: 'rename', target }, title: name.slice(0, 120) }] : null;
};

const links: Reader = (c) => {
  const at_ = c.t.findIndex((x) => x.kind === 'link');
  if (at_ < 0) {
    if (!/^(?:remove|delete|take|drop)$/.test(c.said[0]!)) return null;
    const word = c.said.findIndex((w) => w === 'link' || w === 'links');
    const from = c.said.findIndex((w, i) => i > word && /^(?:from|off|of|for)$/.test(w));
    if (word < 0 || word > 3) return null;
    const target = from > 0 ? tidy(c.t, from + 1, c.t.length) : '';
    return [{ op: { action: 'removeLink', target }, title: target || 'Link' }];
  }
  const link = c.t[at_]!.raw;
  const before = c.said
    .slice(0, at_)
    .join(' ')
    .replace(/ ?[:,-]$/, '');
  const named =
    /^(?:here |here's |heres |here is |this is |add |and |the |a |zoom |teams |meet |meeting |video |joining )*(?:link|url)(?: (?:for|to|of) (.+?))?(?: is)?$/.exec(
      before,
    );
  const rest = c.t.slice(at_ + 1);
  const details = rest.map((x, i) => (i && !x.tight ? ' ' : '') + x.raw).join('');
  const onlyDetails =
    rest.length === 0 || /^[\s,(;]*(?:meeting id|id|passcode|password|pin|code)\b/i.test(details);
  const behind = /^(?:is the link |link )?for /.exec(rest.map((x) => x.w).join(' '));
  if (before && !named) return null;
  if (!onlyDetails && !behind) return null;
  let target = '';
  if (named?.[1])
    target = tidy(
      c.t,
      at_ -
        named[1].split(' ').length -
        (/^[:,-]$/.test(at(c.t, at_ - 1)) ? 1 : 0) -
        (at(c.t, at_ - 1) === 'is' ? 1 : 0),
      at_,
    );
  else if (behind) target = tidy(c.t, at_ + 1 + behind[0].trim().split(' ').length, c.t.length);
  const meeting = !behind && details ? details.replace(/^[\s,(;]+|[\s)]+$/g, '').slice(0, 200) : '';
  const url = link.startsWith('www') ? `https://${link}` : link;
  return [
    {
      op: { action: 'addLink', ...(target ? { target } : {}), link: url, ...(meeting ? { meeting } : {}) },
      title: target || 'Link',
    },
  ];
};

const FINISHED = new RegExp(
  `${
    opening(
      "(?:(?:i'm|im|i am|i'll|ill) )?(?:going to |gonna )?be (?:\\S+ \\S+ )?late (?:to|for) .+",
      "(?:(?:i|i'm|im|i've|ive|have|'ve|just|already|finally) )*(?:finished|completed|done with|done)(?: with)? (?!by\\b|before\\b|at\\b).+",
      '(?:mark|tick|check) .{1,80} (?:as )?(?:done|complete|finished|off)|(?:tick|check) off .+',
      'i (?:(?:just|already|finally|have) )*(?:did|called|paid|bought|sent|submitted|handed in|went to|emailed|cleaned|wrote|read) .+',
      '(?:just |already |finally )*(?:did|called|paid|bought|sent|submitted|handed in|emailed|cleaned) (?!by\\b|to\\b).+',
      '(?!get |have |need |must |want )(?:\\S+ ){1,5}(?:is |are )?(?:done|finished|complete)',
    ).source
  }$`,
);
const edits: Reader = (c) => {
  const said = c.said.join(' ');
  // "done" is no lead here, but what was left of "I" was cut off with "I have to".
  if (!FINISHED.test(said) || /\b(?:need|must|should|tomorrow|due)\b/.test(said)) return null;
  return [{ title: namedIn(c, 1, c.t.length).name || 'it', unclear: 'edit' }];
};

const READERS: readonly Reader[] = [
  replan,
  window,
  items,
  links,
  rename,
  deadline,
  resize,
  duration,
  move,
  drop,
  edits,
];
