// @vitest-environment happy-dom
// What the repair is for: junk that it lets through, at any place of a full account, must break no screen.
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
import { replaceState } from './core/state.ts';
import { full, survivors } from './core/testing/damage.ts';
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

  const faults: string[] = [];
  for (const { where, state } of survivors(full(NOW))) {
    replaceState(state);
    for (const tab of ['now', 'tasks', 'plan', 'insights', 'story']) {
      setTab(tab);
      functions.render();
    }
    const found = new Set(
      told
        .flatMap((spy) => spy.mock.calls)
        .map(([fault]) =>
          String(fault?.stack ?? fault)
            .split('\n')
            .slice(0, 3)
            .join(' '),
        ),
    );
    if (found.size) faults.push(`${where}: ${[...found].join('\n   ')}`);
    for (const spy of told) spy.mockClear();
  }
  vi.restoreAllMocks();
  vi.useRealTimers();
  expect(faults).toEqual([]);
}, 3_600_000);
