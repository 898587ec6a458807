// Handing something to another application, as the device offers it.

/** True once it left, "cancelled" when the person thought better of it, false when nothing can carry it. */
export async function shareOut(what: { text: string; title: string }): Promise<boolean | 'cancelled'> {
  // Asked without waiting: browsers share only within the press that wanted it.
  if (typeof navigator.share !== 'function') return false;
  try {
    await navigator.share(what);
    return true;
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? 'cancelled' : false;
  }
}
