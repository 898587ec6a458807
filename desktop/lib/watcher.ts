// What the watcher of every system offers. It reports which window is in front, a line for each, and acts on it; what is
// to be done is decided in block.ts.
import type { Command, FrontWindow } from './block.ts';
import type { ProgramEntry } from './programs.ts';

export interface Watcher {
  /** Carries them out in order. Nothing comes back. */
  run(commands: readonly Command[], window: FrontWindow): void;
  stop(): void;
}

export interface Watching {
  /** Whether this computer can be watched. */
  supported(): boolean;
  /** Whether a browser tells which page is in front. Else there is only its title. */
  readonly seesPages: boolean;
  /** `pages`: browsers are asked for the page in front. */
  start(heard: (line: string) => void, how: { pages: boolean }): Watcher | null;
  openPrograms(): Promise<ProgramEntry[]>;
  installedPrograms(): Promise<ProgramEntry[]>;
  nameOfFile(path: string): string;
}

/** An unchanged window is told of again after so many looks: it may have come back. */
export const AGAIN = 5;

/** Tells of a line when it is new, and again now and then. */
export function onceAndAgain(heard: (line: string) => void): (line: string) => void {
  let last = '';
  let looks = 0;
  return (line) => {
    looks++;
    if (line === last && looks < AGAIN) return;
    last = line;
    looks = 0;
    heard(line);
  };
}

/**
 * What is left of the commands when no text may be lost: a program is asked to close once in a session. Whenever it comes
 * back it is only put away, for it may be asking about its text, and nothing is ended by force.
 */
export function askedOnce(): (
  commands: readonly Command[],
  window: FrontWindow,
) => Exclude<Command, 'kill'>[] {
  const asked = new Set<string>();
  return (commands, { hwnd, pid }) =>
    commands.flatMap((command) => {
      if (command === 'kill') return 'min';
      if (command !== 'close') return command;
      const program = pid > 1 ? `process ${pid}` : `window ${hwnd}`;
      if (asked.has(program)) return [];
      asked.add(program);
      return command;
    });
}
