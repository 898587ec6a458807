/** What a whole sentence means in plain English, where "$1" is the day that was said and "$2" and "$3" are hours; or, behind a
 * colon, what is wished for the things that it names. */
export type Rule = readonly [said: RegExp, means: string];

/** A dose too many. */
export const TWICE = 'i took a dose twice by mistake';
