// The first script: who is here, how the page looks, Now and Tasks. Everything else follows in rest.ts.

import { recallAcct } from './account/record.ts';
import { board } from './base/board.ts';
import { todayStr } from './base/days.ts';
import { listen } from './base/events.ts';
import { demoOn } from './core/demo.ts';
import { token } from './core/device.ts';
import { openState } from './core/disk.ts';
import { openKnown } from './core/known.ts';
import { S } from './core/state.ts';
import { guardAccount } from './core/sync/account.ts';
import { leave } from './core/sync/api.ts';
import { openWeek } from './demo/install.ts';
import * as first from './first.ts';
import { startAppearance } from './frame/appearance.ts';
import { wireBack, wireSheetFocus } from './frame/back.ts';
import { initI18n } from './frame/language.ts';
import { quietly } from './frame/quietly.ts';
import { go, render } from './frame/render.ts';
import { askForRest, bringRest, needRest } from './frame/rest.ts';
import { startSky } from './harbour/moving.ts';
import { applyTex, applyTheme } from './rewards/themes.ts';

let dressed = false;

/** The page's looks, once. */
export function dress(): void {
  if (dressed) return;
  dressed = true;
  quietly(() => applyTheme(S.equipped.theme));
  quietly(() => applyTex(S.equipped.tex));
  // After the worn theme, so that a light page keeps a light bar.
  quietly(startAppearance);
  startSky();
}

export function paintAll(): void {
  try {
    render();
  } catch (error) {
    console.error(error);
  }
}

/** Now can be shown by itself, unless something else comes first or a new day still changes what is next. */
function nowIsFirst(): boolean {
  const { lastOpenDay } = S.flags;
  return !S.activeSess && !S.activeBreak && (!lastOpenDay || lastOpenDay === todayStr());
}

/** What comes before Now is waited for, but not by somebody on a slow line. */
const PATIENCE_MS = 800;

function open(): void {
  void initI18n();
  quietly(wireBack);
  quietly(wireSheetFocus);
  const there = !demoOn() || quietly(openWeek);
  const show = () => {
    if (dressed || !there) return;
    dress();
    paintAll();
  };
  if (quietly(nowIsFirst)) show();
  else setTimeout(show, PATIENCE_MS);
  // The first screen is painted before anything else is read. A hidden page has no frames.
  if (dressed && !document.hidden) requestAnimationFrame(() => setTimeout(askForRest));
  else askForRest();
}

/**
 * Somebody waits for the second script. Now and Tasks can be drawn without it, from what this device has kept. What was
 * pressed before this script began waits for the end of it, too.
 */
const meanwhile = (name: string, [tab]: readonly unknown[]): void =>
  queueMicrotask(() => {
    if (dressed && S.tasks.length && name === 'go' && (tab === 'tasks' || tab === 'now')) go(tab);
    else needRest();
  });

bringRest();
Object.assign(board, first);
listen(document, meanwhile);
quietly(openState);
// Ahead of the first paint: nobody sees a word of who was here before, and who is signed out sees the way in.
quietly(guardAccount);
quietly(openKnown);
quietly(recallAcct);
if (token() || demoOn()) open();
else leave();
