// What the rules leave over of a message, and how a model's reading of that joins theirs.
import type { Item, Message } from '../../../server/engine/types.ts';

const tells = ({ op }: Item, about: string): boolean => op?.action === 'tell' && op.about === about;
/** Words that nothing was made of. */
const isLeft = (item: Item): boolean => tells(item, 'left');

/** A question that the plan doesn't answer by itself is the planner's, once there is a model behind it. */
export const withQuestions = (message: Message): Message => ({
  ...message,
  items: message.items.map((item) =>
    tells(item, 'unknown')
      ? { ref: item.ref, evidence: item.evidence, copies: 1, intent: null, planner: 'advice' }
      : item,
  ),
});

/**
 * Changes and questions are read beside the plan, which no model knows as well: they stand, and so does work where no word
 * of the message was in doubt.
 */
export function sureOf({ items, coverage: { needsModel } }: Message): Item[] {
  // Beside words that were left, what seems to be about something that isn't there may well be about them.
  const isDoubtful = (item: Item) =>
    isLeft(item) ||
    (tells(item, 'missing') && items.some(isLeft)) ||
    (['talk', 'glad', 'noted'].some((about) => tells(item, about)) && needsModel);
  return items.filter((item) => !isDoubtful(item) && (!!item.op || !!item.planner || !needsModel));
}

/** The other words, as they were written. Empty when the rules read all of it. */
export function leftOver(parsed: Message, text: string): string {
  const sure = sureOf(parsed);
  if (!sure.length) return parsed.coverage.needsModel || parsed.items.length ? text : '';
  if (!parsed.coverage.needsModel && !parsed.items.some(isLeft)) return '';
  return sure
    .reduce((words, { evidence }) => words.replace(evidence.text, ' '), parsed.text)
    .replace(/^[\s,;.]+|[\s,;.]+(?:(?:and|but|so|then)[\s,;.]*)*$/g, '');
}

/** One message of both readings, each thing where it was said. */
export function joinReadings(parsed: Message, model: Message): Message {
  const own = (ref: string) => `m${ref}`;
  const place = ({ evidence }: Item) => parsed.text.indexOf(evidence.text);
  const items = [...sureOf(parsed), ...model.items.map((item) => ({ ...item, ref: own(item.ref) }))];
  return {
    ...parsed,
    items: items.sort((a, b) => place(a) - place(b)),
    issues: [...parsed.issues, ...model.issues.map((issue) => ({ ...issue, ref: own(issue.ref) }))],
  };
}
