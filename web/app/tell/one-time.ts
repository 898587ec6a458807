// How much is read in one go. More would be cut off on the way, without a word.
const MOST = { letters: 3800, things: 50 };

/** In the order in which a text is best parted. */
const BREAKS = [/\n+/g, /[.;!?]\s+/g, /,\s+/g, /\s+/g];

/** The beginning of a text that one answer can deal with, ended where something ends. */
export function oneTime(text: string): string {
  const marks = [...text.matchAll(/\n+|[.;!?,]\s+/g)];
  const most = Math.min(marks[MOST.things - 1]?.index ?? text.length, MOST.letters);
  if (text.length <= most) return text;
  for (const mark of BREAKS) {
    const end = [...text.slice(0, most + 2).matchAll(mark)].at(-1);
    // A text of one long line has its first break too early to be of use.
    if (end && end.index > most / 2) return text.slice(0, end.index + 1).trimEnd();
  }
  return text.slice(0, most);
}
