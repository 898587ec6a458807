// Of what has its own time, the one thing that is it: what begins soon comes before what is on, and of several that are
// on the one that began last. A call in the middle of a shift is then not hidden by the shift.

export function mainNow<T>(
  all: readonly T[],
  now: number,
  soon: number,
  from: (item: T) => number,
): T | null {
  const rank = (item: T) => (from(item) > now ? from(item) - now : soon + now - from(item));
  let first: T | null = null;
  for (const item of all) if (from(item) - now <= soon && (!first || rank(item) < rank(first))) first = item;
  return first;
}
