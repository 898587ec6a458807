// The programs that the picker offers.
import { NEVER, procName, SELF } from './block.ts';
import { isRecord } from './plain.ts';

export interface ProgramEntry {
  /** By which it is chosen and known again. */
  name: string;
  /** As people call it; may be empty. */
  title: string;
}

const MAX = 2000;
/** What installers leave behind, which nobody means to block. */
const NOT_A_PROGRAM =
  /^(?:unins\d*|uninstall.*|setup|update|updater|crashreporter|helper|.*_uninstaller|install.*)$/;

export const skipProgram = (name: string): boolean =>
  !name || NEVER.has(name) || SELF.has(name) || NOT_A_PROGRAM.test(name);

/** Each once, by its first title. */
export function programList(entries: unknown): ProgramEntry[] {
  const found = new Map<string, ProgramEntry>();
  for (const entry of Array.isArray(entries) ? entries : []) {
    if (!isRecord(entry)) continue;
    const name = procName(entry['name']);
    if (skipProgram(name) || found.has(name)) continue;
    found.set(name, { name, title: String(entry['title'] ?? '').slice(0, 80) });
    if (found.size === MAX) break;
  }
  return [...found.values()];
}
