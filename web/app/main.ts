// The composition: what is wired to what, and the boot, step by step.

import { wireAccount } from './account/cloud.ts';
import { board } from './base/board.ts';
import { listen } from './base/events.ts';
import { demoOn } from './core/demo.ts';
import { token } from './core/device.ts';
import { openState, persistLocal } from './core/disk.ts';
import { openKnown } from './core/known.ts';
import { S } from './core/state.ts';
import { guardAccount } from './core/sync/account.ts';
import { leave } from './core/sync/api.ts';
import { startAppearance } from './frame/appearance.ts';
import { wireBack, wireSheetFocus } from './frame/back.ts';
import { startGlass } from './frame/glass.ts';
import { loadWhere } from './frame/help-lines.ts';
import { initI18n } from './frame/language.ts';
import { liveWebStart } from './frame/newer.ts';
import { quietly } from './frame/quietly.ts';
import { render, requestRender } from './frame/render.ts';
import * as functions from './functions.ts';
import { startNotices } from './notices/beat.ts';
import { startSound } from './sound/player.ts';
import { checkReturn, watchVisits } from './visits.ts';

/** In this order. A step that fails takes nothing else along. */
const BOOT: (() => unknown)[] = [
  // Ahead of every read of the state: the demonstration brings its own.
  () => board.demoInstall?.(),
  () => board.applyTheme?.(S.equipped.theme),
  () => board.applyTex?.(S.equipped.tex),
  // After the worn theme, so that a light page keeps a light bar.
  startAppearance,
  checkReturn,
  () => board.seedMeals?.(),
  () => board.initNative?.(),
  firstRender,
  () => board.splashDone?.(),
  () => board.offerReflection?.(),
  () => {
    if (board.syncMilestones?.()) render();
  },
  () => restored(board.restoreSession, 'activeSess'),
  () => restored(board.restoreBreak, 'activeBreak'),
  () => void board.initCloud?.().catch(render),
  () => void board.registerSW?.().then(() => board.ensurePush?.(), ignore),
  liveWebStart,
  followEngine,
  () => board.walkStart?.(),
  () => board.startWeather?.(),
  () => board.startWhereabouts?.(),
  () => board.wireLinks?.(),
  () => board.takeShared?.(),
  () => board.takeCalendarReturn?.(),
  wireSheetFocus,
  startGlass,
  startSound,
  startNotices,
  () => board.zoneReturn?.(),
  loadWhere,
];

function ignore(): void {}

function firstRender(): void {
  try {
    render();
  } catch (error) {
    console.error(error);
  }
}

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

/** Everything after the first look at who is here. */
function boot(): void {
  void initI18n();
  wireBack();
  watchVisits();
  wireAccount();
  for (const step of BOOT) quietly(step);
}

Object.assign(board, functions);
listen(document);
quietly(openState);
// Ahead of the first paint: nobody sees a word of who was here before, and who is signed out sees the way in.
quietly(guardAccount);
quietly(openKnown);
if (token() || demoOn()) boot();
else leave();
