/** Runs a step that must not take the next ones along when it fails. */
export function quietly<T>(step: () => T): T | undefined {
  try {
    return step();
  } catch (error) {
    // At this level browsers show it only to those who ask for everything.
    console.debug(error);
    return undefined;
  }
}
