// Large work is laid out in pieces: "Essay (1 of 4)", "Hausarbeit (1 von 4)", and by its amount "Read Emma (1-43 of 300)".
export const PIECE = /^(.+) (\(\d+(?:-\d+)? \p{L}+ (\d+)\))$/u;

/** What all of its pieces are. */
export const wholeName = (name: string): string => PIECE.exec(name)?.[1] ?? name;

/** Several sittings of "Essay (1 of 4)" on one day would seem to count them: there it is the essay. */
export const withoutCount = (name: string): string => name.replace(/ \(\d+ \p{L}+ \d+\)$/u, '');
