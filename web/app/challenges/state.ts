// What this device knows of challenges: what the server last said. The list outlives the page, so that the screen never
// opens empty; the rest lives as long as the page.
import { demoOn } from '../core/demo.ts';
import {
  type BoardRow,
  type ChallengeRecord,
  challengesFrom,
  type TogetherTotal,
  type WindowsAnswer,
} from './records.ts';

const STORE = 'tolvek.challenges';

let kept: ChallengeRecord[] | undefined;

function stored(): ChallengeRecord[] {
  // The walkthrough runs in a signed-in browser, too.
  if (demoOn()) return [];
  try {
    return challengesFrom(JSON.parse(localStorage.getItem(STORE) ?? '[]')) ?? [];
  } catch {
    return [];
  }
}

export const challenges = (): readonly ChallengeRecord[] => (kept ??= stored());

/** Takes in the server's list and keeps it as it came. One that can't be read changes nothing. */
export function takeChallenges(list: unknown): boolean {
  const read = challengesFrom(list);
  if (!read) return false;
  kept = read;
  keep(list);
  return true;
}

function keep(list: unknown): void {
  if (demoOn()) return;
  try {
    localStorage.setItem(STORE, JSON.stringify(list));
  } catch {
    // The page has it all the same.
  }
}

export const findChallenge = (id: string | null | undefined): ChallengeRecord | undefined =>
  challenges().find((challenge) => challenge.id === id);

export const boards = new Map<string, BoardRow[]>();
export const togethers = new Map<string, TogetherTotal>();
export const chSessions = new Map<string, WindowsAnswer>();
export const sessionsFor = (id: string): WindowsAnswer | null => chSessions.get(id) ?? null;

let chSeq = 0;
let chApplied = 0;

/** Loads overlap, and the newest answer wins. Gives what says whether an answer still counts, and takes it. */
export function startLoad(): () => boolean {
  const mine = ++chSeq;
  return () => {
    if (mine < chApplied) return false;
    chApplied = mine;
    return true;
  };
}

/** The one that is looked at; null is the list of all. */
export let chOpen: string | null = null;
export const setOpen = (id: string | null): void => {
  chOpen = id;
};

/** All of it in one text: unchanged, nothing has to be painted. */
export const challengeSig = (): string => JSON.stringify([challenges(), [...chSessions], [...togethers]]);
