// The second script: every room there is, what is wired to what, and the boot, step by step.

// All the words: the first screen came with its own alone.
import './base/more-icons.ts';
import '../locales/en/index.ts';
import { wireAccount } from './account/cloud.ts';
import { board } from './base/board.ts';
import { allThere } from './base/events.ts';
import { persistLocal } from './core/disk.ts';
import { desktopApp } from './core/host.ts';
import { forgetOnDevice } from './core/once-was.ts';
import { S } from './core/state.ts';
import { holdWords } from './frame/ear.ts';
import { startGlass } from './frame/glass.ts';
import { loadWhere } from './frame/help-lines.ts';
import { liveWebStart } from './frame/newer.ts';
import { quietly } from './frame/quietly.ts';
import { render, requestRender } from './frame/render.ts';
import { restCame } from './frame/rest.ts';
import { followZone } from './frame/zone.ts';
import * as functions from './functions.ts';
import { dress, paintAll } from './main.ts';
import { startNotices } from './notices/beat.ts';
import { startSound } from './sound/player.ts';
import { watchVisits } from './visits.ts';

/** In this order. A step that fails takes nothing else along. */
const BOOT: (() => unknown)[] = [
  // Ahead of every read of the state: the demonstration brings its own.
  functions.demoInstall,
  forgetOnDevice,
  dress,
  () => board.initNative?.(),
  paintAll,
  () => board.splashDone?.(),
  () => board.offerReflection?.(),
  () => restored(board.restoreSession, 'activeSess'),
  () => restored(board.restoreBreak, 'activeBreak'),
  () => void board.initCloud?.().catch(render),
  () => void functions.registerSW().then(() => board.ensurePush?.(), ignore),
  liveWebStart,
  followEngine,
  () => board.walkStart?.(),
  () => board.startWeather?.(),
  () => board.startWhereabouts?.(),
  () => board.wireLinks?.(),
  functions.takeShared,
  functions.takeCalendarReturn,
  startGlass,
  startSound,
  startNotices,
  followZone,
  functions.zoneReturn,
  loadWhere,
  holdWords,
  // What was pressed meanwhile finds everything in place, a session that runs included.
  allThere,
];

function ignore(): void {}

/** A screen drawn before the planning engine has answered is drawn again when it does. */
function followEngine(): void {
  const engine = globalThis.TOLVEK_ENGINE;
  if (engine && !engine.local) engine.onUpdate = requestRender;
}

/** What cannot be brought back is let go of, or it would fail at every start. */
function restored(bring: (() => void) | undefined, kept: 'activeSess' | 'activeBreak'): void {
  try {
    bring?.();
  } catch {
    S[kept] = null;
    persistLocal();
    // The session that waited beneath a break.
    board.renderSession?.();
  }
}

Object.assign(board, functions);
// What the desktop program calls by name.
if (desktopApp()) {
  const { openSheet, sailNow, desktopChanged, refreshFocusState, reloadWhenQuiet } = functions;
  Object.assign(globalThis, { openSheet, sailNow, desktopChanged, refreshFocusState, reloadWhenQuiet });
}
restCame();
watchVisits();
wireAccount();
for (const step of BOOT) quietly(step);
