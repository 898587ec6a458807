// One device of an account is in charge at a time. Who else is, as the last exchange with the server said.

let holder: string | null = null;

/** The label of the other device that holds the account, or null. */
export const lockedBy = (): string | null => holder || null;

/** Written by the synchronisation alone. Answers whether it changed. */
export function setLockedBy(label: string | null): boolean {
  const changed = holder !== label;
  holder = label;
  return changed;
}
