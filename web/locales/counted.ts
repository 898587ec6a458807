/**
 * A counted text: `one` for a count of 1, `other` for the rest. English knows no more, but a page in another
 * language that lacks the set asks for its own categories.
 */
export const counted = <const One extends string, const Other extends string>(one: One, other: Other) => ({
  one,
  two: other,
  few: other,
  many: other,
  other,
});
