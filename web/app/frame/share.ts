// Handing something to another application, as the device offers it.

/** True once it left, "cancelled" when the person thought better of it, false when nothing can carry it. */
export async function shareOut(what: ShareData): Promise<boolean | 'cancelled'> {
  // Asked without waiting: browsers share only within the press that wanted it.
  if (typeof navigator.share !== 'function') return false;
  if (what.files && !navigator.canShare?.(what)) return false;
  try {
    await navigator.share(what);
    return true;
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? 'cancelled' : false;
  }
}

export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return false;
  }
}

/** Into the device's downloads. */
export function saveFile(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  // The browser reads it after the press is over.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
