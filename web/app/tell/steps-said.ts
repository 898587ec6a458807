// "Break the essay into steps": which work a sentence wants broken down.

/** Longer than this is no name of a thing, and no request for steps. */
const NAME_MAX = 120;
const TEXT_MAX = 400;

const SIZE = '(?:(?:small|smaller|tiny|a few|simple)\\s+)?';
const INTO = new RegExp(
  `(?:^|[\\s,;:.])(?:break|split|chunk)\\s+(.{1,200}?)(?:\\s+(?:down|up))?\\s+into\\s+${SIZE}(?:steps|parts|pieces)(?:\\s+for\\s+me)?$`,
  'i',
);
const STEPS_FOR =
  /^(?:please\s+)?(?:give me|suggest|show me|what are)\s+(?:(?:the|some)\s+)?steps\s+(?:for|to)\s+(.+)$/i;
const BREAK_DOWN = /^(?:please\s+)?(?:help me\s+)?break\s+down\s+(.+)$/i;

/** The thing was named before: "my essay, break it into steps". */
const SAID_BEFORE = /^(?:it|this|that|this one|that one|this task|that task|the task)$/i;
const LEADS_ON =
  /[ ,;:.]*(?:\b(?:and|then|so)\b ?)*(?:\bplease\b ?)?(?:\b(?:can you|could you|help me)\b ?)?$/i;

const clean = (name: string): string =>
  name
    .trim()
    .replace(
      /^(?:i\s*(?:want|wanna|need|have|would like|['’]d like)(?:\s+to(?:\s+do)?)?|i['’]?m going to|let me|the task)\s+/i,
      '',
    )
    .replace(/^(?:the|my)\s+/i, '')
    .replace(/\s+for me$/i, '')
    .replace(/^["'“”‘’\s]+|["'“”‘’\s,]+$/g, '');

function named(said: string): { name: string } | null {
  const into = INTO.exec(said);
  let thing = into?.[1] ?? STEPS_FOR.exec(said)?.[1] ?? BREAK_DOWN.exec(said)?.[1] ?? '';
  if (into && SAID_BEFORE.test(thing)) thing = said.slice(0, into.index).replace(LEADS_ON, '');
  const name = clean(thing);
  return name && name.length <= NAME_MAX ? { name } : null;
}

/** The work that is named, or null when the sentence asks for something else. */
export function stepsSaid(text: string): { name: string } | null {
  const said = text.replace(/\s+/g, ' ').trim();
  return said.length > TEXT_MAX ? null : named(said.replace(/[.?!]+$/, ''));
}
