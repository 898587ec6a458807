// Handing something to another application, as the device offers it.
import { t } from '../base/words.ts';
import { ask, can, nativeApp, plug } from '../core/host.ts';
import { toast } from './toast.ts';

/** What a data address carries after its comma. */
const fileBase64 = (file: File): Promise<string> =>
  new Promise((done, failed) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result).split(',', 2)[1] ?? '');
    reader.onerror = () => failed(reader.error ?? new Error('read'));
    reader.readAsDataURL(file);
  });

/** A phone app's web view shares nothing itself, and what lends it the sheet takes a file as text. */
async function shareFile(file: File, { text = '', title = '' }: ShareData): Promise<boolean> {
  if (!can('TolvekFocus', 'shareFile')) return false;
  const data = await fileBase64(file).catch(() => null);
  if (data === null) return false;
  const name = file.name || 'tolvek';
  const type = file.type || 'application/octet-stream';
  return (await ask('TolvekFocus', 'shareFile', { data, name, type, text, title })) !== null;
}

async function plugText({ text = '', title = '' }: ShareData): Promise<boolean | 'cancelled'> {
  try {
    await plug('Share')?.share?.({ text, title, dialogTitle: title });
    return true;
  } catch (error) {
    return /cancel/i.test(String((error as Error | undefined)?.message ?? error)) && 'cancelled';
  }
}

/** True once it left, "cancelled" when the person thought better of it, false when nothing can carry it. */
export async function shareOut(what: ShareData): Promise<boolean | 'cancelled'> {
  const file = what.files?.[0];
  if (!file && can('Share', 'share')) return plugText(what);
  if (file && nativeApp() && (await shareFile(file, what))) return true;
  // In a browser nothing was waited for: it shares only within the press that wanted it.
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

/** A sentence for another application, or the clipboard where none can take it. */
export async function shareText(text: string): Promise<void> {
  if ((await shareOut({ text })) !== false) return;
  if (await copyText(text)) toast(t('success.copiedToShare'));
  else toast(t(navigator.clipboard ? 'errors.couldNotCopy' : 'errors.sharingNotAvailable'));
}

/** Into the device's downloads. */
function saveFile(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  // The browser reads it after the press is over.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** "saved" among the downloads, "shared" where only another application can take it, false when nothing can. */
export async function downloadFile(
  name: string,
  content: BlobPart,
  type = 'application/octet-stream',
): Promise<'saved' | 'shared' | false> {
  const file = new File([content], name, { type });
  if (!nativeApp()) {
    saveFile(file);
    return 'saved';
  }
  // A phone application has no downloads that a link could lead to.
  return (await shareOut({ files: [file] })) ? 'shared' : false;
}
