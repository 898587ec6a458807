// A task's own link: opened by a second tap on its row, or by Join.
import type { TaskRecord } from '../core/task.ts';
import { findTask } from './measures.ts';

const DOUBLE_MS = 320;
export const LINK_MAX = 500;

/** Checked again where it is used: what is stored came from other devices and older versions. */
export const taskLink = (task: TaskRecord | null | undefined): string | null =>
  task?.link ? (globalThis.TOLVEK_ICS?.safeLink(task.link) ?? null) : null;

/** What somebody typed, as it may be kept and sent; null for what would never be opened. */
export function typedLink(text: string): string | null {
  const link = text.trim();
  return /^https?:\/\/[^\s<>"'`]+$/i.test(link) && link.length <= LINK_MAX ? link : null;
}

/** In a context of its own, which learns nothing of this page. */
export function openTaskLink(id: string): void {
  const url = taskLink(findTask(id));
  if (url) window.open(url, '_blank', 'noopener,noreferrer');
}

let armed: { key: string; timer: ReturnType<typeof setTimeout> } | null = null;

/** Tells a double tap from a single one: the single waits until it is sure. */
export function linkTap(key: string, twice: () => void, once: () => void): void {
  const second = armed?.key === key;
  if (armed) clearTimeout(armed.timer);
  armed = null;
  if (second) {
    twice();
    return;
  }
  const timer = setTimeout(() => {
    armed = null;
    once();
  }, DOUBLE_MS);
  armed = { key, timer };
}
