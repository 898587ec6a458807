// Large work is laid out in pieces: "Essay (1 of 4)", "Hausarbeit (1 von 4)", and by its amount "Read Emma (1-43 of 300)".
export const PIECE = /^(.+) (\(\d+(?:-\d+)? \p{L}+ (\d+)\))$/u;

/** What all of its pieces are. */
export const wholeName = (name: string): string => PIECE.exec(name)?.[1] ?? name;

/** Several sittings of "Essay (1 of 4)" on one day would seem to count them: there it is the essay. */
export const withoutCount = (name: string): string => name.replace(/ \(\d+ \p{L}+ \d+\)$/u, '');

const wholeOf = (name: string): string | undefined =>
  name.endsWith(')') ? PIECE.exec(name)?.[1] : undefined;

export const numberOf = ({ name }: { name: string }): number => Number(/\((\d+)[^(]*$/.exec(name)?.[1]);

/** Which piece a sentence names: "move the essay (2 of 3)". */
export const pieceSaid = (text: string): number =>
  Number(/ \((\d+)(?:-\d+)? \p{L}+ \d+\)/u.exec(text)?.[1] ?? 0);

/** Pieces of one thing come in the order of their numbers: each takes the next place that one of them had. */
export function inCount<T extends { name: string }>(list: readonly T[], stays: (task: T) => boolean): T[] {
  const things = new Map<string, T[]>();
  const thingOf = (task: T) => (stays(task) ? undefined : wholeOf(task.name));
  for (const task of [...list].reverse()) {
    const thing = thingOf(task);
    if (thing) things.set(thing, [...(things.get(thing) ?? []), task]);
  }
  for (const pieces of things.values()) pieces.sort((a, b) => numberOf(b) - numberOf(a));
  return list.map((task) => things.get(thingOf(task) ?? '')?.pop() ?? task);
}
