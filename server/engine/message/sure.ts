// What takes something away has to be heard for sure, or be said in words that mean nothing else. Everything else of the kind
// stays with the person.

import { dayNumber } from '../days.ts';
import type { Known, KnownOp, Op } from '../types.ts';
import { min } from '../values.ts';

const LEAD =
  "((please|just|ok|so|and|also|then|actually|finally|already|c(an|ould) you|i (want|need) to|let'?s|(i|we)('?ve)?|have|,) )*";
const GONE = new RegExp(
  `(^|\\bso )${LEAD}(cancel|call off|forget|skip|drop|delete|remove|scrap|bin|clear)\\b|\\b(cancell?ed|called off|is(n'?t| not) on)\\b|^no \\w+( \\w+)? (to(day|night|morrow)|this|on|for|until)\\b|\\b(can'?t|cannot|won'?t) (make|come|go|do)\\b`,
);
const DONE = new RegExp(
  `^${LEAD}(did|done|got|paid|sent|bought|wrote|rang|\\w+[^e]ed)\\b|\\b(done|clean|ready|paid|sent|\\w+[^e]ed)$`,
);
const OFF =
  /\b(off|away|ill|sick|poorly|unwell|fever|flu|covid|temperature|migraine|holidays?|vacation|(on|annual) leave|abroad|hospital|travell?ing|out of town|in bed|not (here|around|in)|(ca|wo)n'?t work|not working|no (work|shift)|(don'?t have|no need) to (work|come)|do(ing)? (no|any)thing)\b/;
const CLEAR =
  /\b(clear|cancel|free|eas(y|ier)|light(er)?|less|fewer|too (much|full)|nothing|cut back|only)\b|\b(move|push|put|postpone|shift) (it |them )?(everything|all|the rest)\b|\b(everything|all|the rest)\b.*\b(wait|later|to)\b/;

/** A day off needs a word for being off, away, ill or on holiday, however sure it sounds. */
export const isOffIf = ({ action }: Pick<Op, 'action'>, said: string): boolean =>
  action !== 'dayOff' || OFF.test(said);

/** Whether words mean it by their form. */
export const isOrdered = ({ action }: Pick<Op, 'action'>, said: string): boolean => {
  if (action === 'miss' || action === 'remove') return GONE.test(said);
  if (action === 'done') return DONE.test(said);
  if (action === 'dayOff') return OFF.test(said);
  return action === 'lighten' && CLEAR.test(said);
};

const dueOf = ({ keys }: KnownOp, known: readonly Known[]): number =>
  min(
    ...known.flatMap(({ key, sort, due }) =>
      sort === 'task' && keys.includes(key) ? (dayNumber(due) ?? []) : [],
    ),
  );
/** Drops something, ticks off a whole thing, moves it past its deadline, clears a day or takes days off. */
const takesAway = (op: Op, known: readonly Known[]): boolean => {
  if (op.action === 'done') return !op.minutes && !op.part;
  if (op.action === 'put') return (dayNumber(op.date) ?? 0) > dueOf(op, known);
  return /^(miss|remove|lighten|dayOff)$/.test(op.action);
};

export const mayDo = (op: Op, said: string, known: readonly Known[], isSure: (op: Op) => boolean): boolean =>
  !takesAway(op, known) || isOrdered(op, said.replace(/[\s.,!]+$/, '')) || isSure(op);
