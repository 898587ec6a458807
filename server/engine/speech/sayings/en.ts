/*
 * Turns short English sentences into plainer ones with a fixed wording. The meanings here are
 * whole sentences and not colon wishes, and what a pattern's group catches, such as a day or an
 * hour, goes where "$1" stands.
 */
import type { Rule } from './rule.ts';

/**
 * "Can i have friday off" gives "i'm off friday", and "i'm at the lake from monday to friday"
 * gives "i'm away monday to friday". The lookahead for work, home or school keeps "i'm at work
 * monday to friday" from being read as away. A bare "day off" names no day, so (?!day) turns it
 * down.
 */
export const EN: readonly Rule[] = [
  [/^(?:can|could|may) i (?:just |please )?have (\S+(?: \S+)?) off$/, "i'm off $1"],
  [/^\S+(?:'s| is| will be)? (?:covering|taking|covers|doing) my shift$/, 'the shift is cancelled'],
  [
    /^(?:i'?m |i'll be |i am |i'll )?(?:only |not )?(?:be )?(?:back|home) (?:only |again )?at (\d\S*(?: ?[ap]m)?)(?: today)?$/,
    'i can only start at $1 today',
  ],
  [/^take (?:that|it) back$/, 'undo'],
  [
    /^(?:i'?m |i am |i )?(?:just )?(?:calling|called|call) in sick(?: for)?(?: (.+))?$/,
    "i'm calling in sick $1",
  ],
  [/^(?:can |could |let )?everything (?:can )?(?:just )?wait (?:until|till?) (.+)$/, 'move everything to $1'],
  [/^(?:i )?can'?t do (?:anything|any of it|any more|anymore|more) (today|tonight)$/, "i'm done for $1"],
  [
    /^(?:i )?(?:really )?need (?:a |some )?(?:break|rest|nap|breather|lie down)$/,
    'is it ok to do nothing tonight',
  ],
  [
    /^(?:i(?: have|'ve got|'ve| got| want| need|'d like)? )?(?!day)(\S+(?: \S+)?) off(?: work)?$/,
    "i'm off $1",
  ],
  [/^(?:i'?m )?not working (.+)$/, "i don't have to work $1"],
  [/^(?:it |that |today )?went (?:really |so |very )*well$/, 'that went really well today'],
  [
    /^(?:ugh+|meh|(?:i )?can'?t do (?:this|it)(?: any ?more)?|(?:i'?m |i am )?(?:so |really |very )*(?:nervous|scared|afraid|worried|anxious|stressed) (?:about|of) .+)$/,
    'i am so exhausted',
  ],
  [/\btoo (?:much|many)\b.*\b(?:get rid|take|drop|cut|remove)\b/, 'make today easier'],
  [
    /^(?:i'?m|i am|i'll be|we'?re|we'll be) (?:in|at) (?!(?:work|home|school|uni|college|bed)\b)[^\d]+? (?:from )?(\S+ (?:to|till?|until) \S+)$/,
    "i'm away $1",
  ],
  [
    /^(?:work|my boss|the boss|they) (?:called|rang|texted|said) (?:and )?i'?m off (?:on )?(.+)$/,
    "i'm off $1",
  ],
  [
    /\bonly the (?:must dos|must do's|essentials|basics|important (?:stuff|things|ones)) (today|tomorrow|this week)\b/,
    'make $1 easier',
  ],
];
