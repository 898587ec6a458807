// @vitest-environment happy-dom
// What the repair is for. SEED and ROUNDS as for its own test: npx vitest run web/app/drawn
import { readFileSync } from 'node:fs';
import '../lib/brand.ts';
import '../lib/clock.ts';
import '../lib/config.ts';
import '../lib/engine-client.ts';
import '../lib/i18n.ts';
import '../lib/ics.ts';
import '../lib/sky.ts';
import '../locales/en/index.ts';
import { expect, test, vi } from 'vitest';
import { board } from './base/board.ts';
import { coerce } from './core/coerce.ts';
import { clone, replaceState } from './core/state.ts';
import { damage, full } from './core/testing/damage.ts';
import { random } from './core/testing/random.ts';
import { setTab } from './frame/tab.ts';
import * as functions from './functions.ts';

const NOW = Date.UTC(2026, 6, 6, 10);
const page = readFileSync('web/app.html', 'utf8');

test('whatever stood in the store, every screen can be drawn', () => {
  vi.useFakeTimers({ now: NOW });
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  localStorage.setItem('tolvek.token', 't');
  document.body.innerHTML = page
    .slice(page.indexOf('<body>') + 6, page.indexOf('<script src'))
    .replace(/\{\{.*?\}\}/g, '');
  Object.assign(board, functions);
  // A screen, a strip or a card that fails takes nothing else along: it says so here.
  const told = [vi.spyOn(console, 'error'), vi.spyOn(console, 'debug')];
  for (const spy of told) spy.mockImplementation(() => undefined);

  const good = full(NOW);
  const seed = Number(process.env.SEED ?? 3);
  const r = random(seed);
  for (let i = 0; i < Number(process.env.ROUNDS ?? 25); i++) {
    const broken = clone(good) as unknown as Record<string, unknown>;
    const touched = [...damage(broken, r)];
    replaceState(coerce(broken));
    for (const tab of ['now', 'tasks', 'plan', 'insights', 'story']) {
      setTab(tab);
      functions.render();
      const [fault] = told.flatMap((spy) => spy.mock.calls);
      if (fault) expect.fail(`${tab}, seed ${seed}, round ${i}, touched ${touched}: ${fault[0]?.stack}`);
    }
  }
  vi.restoreAllMocks();
  vi.useRealTimers();
}, 3_600_000);
