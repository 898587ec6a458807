const AT_ONCE = 5;

/** Several at once. After a fault nothing new is begun, and nothing is under way any more when it is told. */
export async function each<T>(list: readonly T[], work: (item: T) => Promise<void>): Promise<void> {
  const left = [...list];
  const faults: unknown[] = [];
  const worker = async () => {
    while (left.length && !faults.length) await work(left.shift()!).catch((fault) => faults.push(fault));
  };
  await Promise.all(Array.from({ length: AT_ONCE }, worker));
  if (faults.length) throw faults[0];
}
