// The account state in this browser's local store. All of it stands under one key of the synchronous store, so that
// every read while drawing stays synchronous.

import { board } from '../base/board.ts';
import { hasNews } from '../base/once.ts';
import { isRecord } from '../base/records.ts';
import { arrived } from './arrived.ts';
import { coerce } from './coerce.ts';
import { demoOn, walkOn } from './demo.ts';
import { me } from './device.ts';
import { uid } from './ids.ts';
import { ASIDE_KEY, DEMO_KEY, ENGINE_KEY, KEY, writeKey } from './keys.ts';
import { keepLast, lastWrite } from './last-write.ts';
import { mergeState } from './merge.ts';
import { markClean } from './stamps.ts';
import { clone, DEFAULTS, replaceState, S, type State } from './state.ts';

/** The write that this page last read or made: any other is another tab's work. */
let known: string | null = null;
/** The store holds what this page last wanted to keep. */
let kept = true;
/** When this page last wrote something new. */
let wroteAt = Number.NEGATIVE_INFINITY;
/** What ran here by then. */
let ran = { activeSess: '', activeBreak: '' };
/** Whose state this page holds: the demonstration's, or an account's. */
let owner: string | undefined;

const running = ({ activeSess, activeBreak }: State) => ({
  activeSess: JSON.stringify(activeSess ?? null),
  activeBreak: JSON.stringify(activeBreak ?? null),
});
const whose = () => (demoOn() ? 'demo' : `user ${me()?.id ?? ''}`);

/** The key this page's state stands under: the demonstration never touches an account's. */
function stateKey(): string {
  try {
    return demoOn() ? DEMO_KEY : KEY;
  } catch {
    return KEY;
  }
}

function read(key: string): string | null {
  try {
    return walkOn() ? null : localStorage.getItem(key);
  } catch {
    return null;
  }
}
const readState = () => read(stateKey());
const readMark = () => read(writeKey(stateKey()));

/** Keeps text that cannot be read out of the way of the next save. */
function putAside(text: string): void {
  try {
    if (localStorage.getItem(ASIDE_KEY) !== null) return;
    // Removed first, or there may be no room for it a second time.
    localStorage.removeItem(KEY);
    localStorage.setItem(ASIDE_KEY, text);
  } catch {
    // Refused: it stays where it is until something is saved.
  }
}

/** The stored state, repaired; a fresh one when there is none. */
export function load(): State {
  const text = readState();
  if (text === null) return clone(DEFAULTS);
  let stored: unknown;
  try {
    stored = JSON.parse(text);
  } catch {
    if (stateKey() === KEY) putAside(text);
    return clone(DEFAULTS);
  }
  try {
    return coerce(stored);
  } catch (e) {
    // Never given up for an empty account.
    console.warn(`[tolvek] state kept as stored: ${e instanceof Error ? e.message : e}`);
    return { ...clone(DEFAULTS), ...(JSON.parse(text) as State) };
  }
}

/**
 * False once somebody has signed in or out in another tab: what this page holds is not theirs, and must neither be stored
 * nor sent.
 */
export const stillMine = (): boolean => owner === undefined || owner === whose();

/** Another tab's copy and this one, with what runs on this device as the tab that changed it last has it. */
function joined(theirs: State): State {
  const both = coerce(mergeState(S, theirs));
  const now = running(S);
  both.activeSess = (now.activeSess === ran.activeSess ? theirs : S).activeSess ?? null;
  both.activeBreak = (now.activeBreak === ran.activeBreak ? theirs : S).activeBreak ?? null;
  return both;
}

function parsed(text: string | null): State | null {
  try {
    const value: unknown = JSON.parse(text ?? 'null');
    return isRecord(value) ? (value as unknown as State) : null;
  } catch {
    return null;
  }
}
const otherTabs = (): State | null => parsed(readState());

/** A mark begins with its moment, so that of two writes the later one can be told. */
const momentOf = (mark: string | null): number => Number.parseInt(mark ?? '', 10) || 0;
const newMark = (): string => `${Math.max(Date.now(), momentOf(readMark()) + 1)} ${uid()}`;

/** What makes room for work done now: answers that can be had again, then text that could not be read. */
const SPARE = [ENGINE_KEY, ASIDE_KEY];

function write(text: string): void {
  const key = stateKey();
  for (const spare of SPARE) {
    try {
      localStorage.setItem(key, text);
      return;
    } catch {
      localStorage.removeItem(spare);
    }
  }
  localStorage.setItem(key, text);
}

/**
 * Writes the state to the store: no stamp, no revision, no push. A full or refused store is no failure for the page,
 * which works on in memory; the next write that succeeds holds everything. Says whether it was written.
 */
export function persistLocal(): boolean {
  hasNews();
  try {
    if (!stillMine()) return false;
    // Its week stands in memory alone: it would take the place of the visitor's.
    if (walkOn()) return true;
    // The state itself stays as it is until the browser tells of the other tab's write: callers hold parts of it.
    const theirs = readMark() === known ? null : otherTabs();
    const text = JSON.stringify(theirs ? joined(theirs) : S);
    // Browsers bring to the disk only so much an hour, and other tabs read whatever is written.
    if (theirs || !kept || text !== readState()) {
      write(text);
      wroteAt = Date.now();
      const mark = newMark();
      localStorage.setItem(writeKey(stateKey()), mark);
      if (!demoOn()) keepLast({ whose: whose(), mark, text });
      // What was written holds more than this page does, until it catches up.
      known = theirs ? '' : mark;
    }
    ran = running(S);
    kept = true;
  } catch {
    kept = false;
  }
  return kept;
}

/** Whether the last write got into the store. */
export const isKept = (): boolean => kept;

/**
 * Takes in what another tab of this browser has written since. It replaces the state, so only a fresh event may call it.
 * Says whether there was anything.
 */
export function catchUp(): boolean {
  const mark = readMark();
  const theirs = mark === known || !stillMine() ? null : otherTabs();
  if (!theirs) return false;
  replaceState(joined(theirs));
  markClean();
  known = mark;
  ran = running(S);
  // Whoever asked for it is in the middle of something.
  setTimeout(arrived);
  return true;
}

/** A browser that was killed has lost its last writes. They come back as another tab's would. */
async function bringBack(from: string | null): Promise<void> {
  const last = await lastWrite();
  if (!last || last.whose !== whose() || !stillMine() || momentOf(last.mark) <= momentOf(from)) return;
  const theirs = parsed(last.text);
  if (!theirs) return;
  replaceState(joined(theirs));
  markClean();
  persistLocal();
  arrived();
  void board.pushCloud?.();
}

/** So long another tab may not have seen what this one wrote. */
const UNSEEN_MS = 3000;

function follow(event: StorageEvent): void {
  if (event.key !== writeKey(stateKey())) return;
  if (Date.now() - wroteAt > UNSEEN_MS) {
    catchUp();
    return;
  }
  // Two tabs wrote at the same moment, and of one of them only the mark may have stayed: its work stands here alone. So
  // the store is read whatever its mark says, and gets both. Once for each write of one's own, or the two would go on
  // answering each other.
  known = '';
  catchUp();
  persistLocal();
  wroteAt = Number.NEGATIVE_INFINITY;
}

/** The first step of the page: from here on there is a state. */
export function openState(): void {
  owner = whose();
  replaceState(load());
  markClean();
  const found = readMark();
  known = found;
  ran = running(S);
  // Once the page has begun: it waits for nothing.
  if (!demoOn()) setTimeout(() => void bringBack(found));
  globalThis.addEventListener?.('storage', follow as EventListener);
}
