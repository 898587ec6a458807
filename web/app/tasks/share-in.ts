// Shared from another application: the words become the name on the add-task sheet, and wait there for a press.

import { lockedBy } from '../core/lease.ts';
import { TASK_NAME_MAX } from '../core/records/task.ts';
import { openSheet } from './add-sheet.ts';

const KEYS = ['share_title', 'share_text', 'share_url'] as const;
const SETTLE_MS = 400;
const AGAIN_MS = 1000;

/** While the sheet stands already, or another device is in charge, what was shared waits. */
function openWhenFree(name: string): void {
  if (lockedBy() || document.getElementById('scrim')) setTimeout(() => openWhenFree(name), AGAIN_MS);
  else openSheet('', name);
}

/** A title is often the page's name, and the text repeats it: each piece is taken once. */
export function openShared(pieces: readonly (string | null)[]): boolean {
  const said = new Set(pieces.map((piece) => piece?.trim()).filter(Boolean));
  const name = [...said].join(' ').replace(/\s+/g, ' ').slice(0, TASK_NAME_MAX);
  if (name) setTimeout(() => openWhenFree(name), SETTLE_MS);
  return name !== '';
}

/** At the start: what the page was opened with. It leaves the address, so that a reload doesn't ask again. */
export function takeShared(): boolean {
  const url = new URL(location.href);
  const pieces = KEYS.map((key) => url.searchParams.get(key));
  if (!pieces.some((piece) => piece?.trim())) return false;
  for (const key of KEYS) url.searchParams.delete(key);
  history.replaceState(history.state, '', url);
  return openShared(pieces);
}
