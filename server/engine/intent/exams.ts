/*
 * Splits one clause that lists several exams into clauses with a subject, date and optional hour
 * each, joined by "; "; text without two such exams comes back unchanged.
 */
import { DAY } from './words.en.ts';

const EXAMS = /^(?:(?:i have|i've got|my) )*(exam|test|final|midterm)s:? (.+)$/i;
const MONTH = '(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*';
const NTH = '\\d{1,2}(?:st|nd|rd|th)';
const DATE = new RegExp(
  `\\b(?:on )?((?:the )?\\d{1,2}(?:st|nd|rd|th)?(?: of)? ${MONTH}|${MONTH} (?:${NTH}|\\d{1,2})|the ${NTH}|${DAY})\\b`,
  'i',
);
const HOUR = /\b(?:at )?(\d{1,2}(?:[:.]\d\d)? ?[ap]m|\d{1,2}[:.]\d\d)\b/i;
const SUBJECT = /^(?!.*\b(?:by|due|then|from|until|off|holidays?|work|study|at)\b)\p{L}+(?: \p{L}+){0,2}$/iu;

/** "Exams 5 feb stats 10am, 9 feb microeconomics and 12 feb law" are three, and what is said behind them is none. */
export const examsApart = (said: string): string => {
  const [, exam, all = ''] = EXAMS.exec(said) ?? [];
  // The capturing group keeps the separators, so pieces sit at even indexes and separators at odd
  // ones.
  const parts = all.split(/(,? and |, ?)/);
  const each: string[] = [];
  for (const part of parts.filter((_, i) => i % 2 < 1)) {
    const date = DATE.exec(part)?.[1];
    const rest = part.replace(DATE, '');
    const hour = HOUR.exec(rest);
    const subject = rest
      .replace(HOUR, '')
      .replace(/[\s:-]+/g, ' ')
      .trim();
    if (!date || !SUBJECT.test(subject)) break;
    each.push(`${subject} ${exam} ${date}${hour ? ` at ${hour[1]}` : ''}`);
  }
  // Each exam used up two entries, so the slice starts at the first piece that failed: after two
  // exams, at index 4.
  return each.length < 2 ? said : [...each, parts.slice(each.length * 2).join('')].filter(Boolean).join('; ');
};
