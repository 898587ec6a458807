// @vitest-environment happy-dom
// Whatever people can set has its row in Settings.
import '../lib/brand.ts';
import '../lib/clock.ts';
import '../lib/config.ts';
import '../lib/i18n.ts';
import '../lib/sky.ts';
import '../locales/en/index.ts';
import { expect, test } from 'vitest';
import { board } from './base/board.ts';
import { clone, DEFAULTS, replaceState } from './core/state.ts';
import { settingsAllHTML } from './frame/settings.ts';
import * as functions from './functions.ts';

test('a new account finds every setting', () => {
  // Puts the exports of functions.ts on the shared board before anything is rendered, so that code
  // reaching them through it finds them.
  Object.assign(board, functions);
  replaceState(clone(DEFAULTS));
  const all = settingsAllHTML();
  // Kept by hand, in no order that matters: a new setting is checked only once its name is added.
  const there = [
    ...['setPlace', 'errandTrip', 'openWeekSheet', 'openSemesterSheet', 'setWindow', 'setCapMode'],
    ...['setCapacityMode', 'setDefaultLen', 'setSessPing', 'setEnvMode', 'setLanguage', 'setThemeMode'],
    ...['setSceneryMoving', 'setRewardsHidden', 'setTextPref', 'layoutEdit', 'openSetup', 'confirmDelete'],
  ];
  // Comparing the missing names with an empty list, not a boolean, makes a failure print which
  // ones are absent.
  expect(there.filter((name) => !all.includes(name))).toEqual([]);
});
