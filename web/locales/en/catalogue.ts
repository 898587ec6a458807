// The English words. To add a text, put it in its family's file: `t('buttons.start')` is `start` in buttons.ts,
// `t('v2.chat.send')` is `send` in v2/chat.ts. A key that is missing then fails the type check.
//
// - What differs from case to case is a {placeholder}; `t` asks for its value. Never join texts together.
// - A text with a number in it is `counted('{count} step', '{count} steps')`, drawn by `plural`.
// - A text with tags or entities is markup and drawn by `tHtml` alone. An ampersand is written "&amp;".
// - Wording that people have already read is not edited: the new wording gets a new key (`note2`).
import * as families from './families.ts';
import * as later from './v2/families.ts';

export const EN = { ...families, v2: { ...later } };
