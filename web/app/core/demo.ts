// Whether this page is the demonstration, and whether it plays by itself.

import { DEMO_MARK, TOKEN_KEY } from './keys.ts';

const asks = (name: string) => new RegExp(`[?&]${name}=1(?:&|$)`).test(location.search);

/** Asked anew each time: a sign-in ends the demonstration, whatever the mark says. */
export function demoOn(): boolean {
  try {
    if (!globalThis.TOLVEK_FLAG?.('demo')) return false;
    if (asks('tour')) return true;
    if (localStorage.getItem(TOKEN_KEY)) return false;
    // It is asked dozens of times while a screen is drawn, and a store is slow to write.
    if (localStorage.getItem(DEMO_MARK) === '1') return true;
    if (!asks('demo') && !/^\/demo\/?$/.test(location.pathname)) return false;
    localStorage.setItem(DEMO_MARK, '1');
    return true;
  } catch {
    return false;
  }
}

/** The walkthrough: the demonstration in a frame of its own, also for who is signed in. It leaves nothing behind. */
export const walkOn = (): boolean => demoOn() && asks('tour');
