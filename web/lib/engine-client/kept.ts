// The last answers, kept on the device: what a screen shows before the server has answered, and offline.

const KEEP_KEY = 'tolvek.engine.v1';
const KEEP_MAX = 400;

interface Entry {
  at: number;
  v: unknown;
}
type Entries = Map<string, Entry>;

let entries: Entries | undefined;

function load(): Entries {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(KEEP_KEY) ?? 'null');
    if (stored === null || typeof stored !== 'object' || Array.isArray(stored)) return new Map();
    const rows = Object.entries(stored as Record<string, Partial<Entry> | null>);
    return new Map(
      rows.flatMap(([id, e]) => (e && 'v' in e ? [[id, { at: Number(e.at) || 0, v: e.v }]] : [])),
    );
  } catch {
    return new Map();
  }
}

/** `stored` false: a page that must leave the account's answers alone keeps its own in memory. */
const all = (stored: boolean): Entries => (entries ??= stored ? load() : new Map());

export const keptAnswer = (id: string, stored: boolean): Entry | undefined => all(stored).get(id);

export function keepAnswer(id: string, v: unknown, stored: boolean): void {
  const kept = all(stored);
  kept.set(id, { at: Date.now(), v });
  if (kept.size > KEEP_MAX) {
    const oldest = [...kept].sort(([, a], [, b]) => a.at - b.at).slice(0, kept.size - KEEP_MAX);
    for (const [old] of oldest) kept.delete(old);
  }
  if (!stored) return;
  try {
    localStorage.setItem(KEEP_KEY, JSON.stringify(Object.fromEntries(kept)));
  } catch {
    // A full or closed store: the answers hold for this page.
  }
}

export function forgetKept(): void {
  entries = new Map();
  try {
    localStorage.removeItem(KEEP_KEY);
  } catch {
    // Nothing is kept where nothing can be.
  }
}
