// @vitest-environment happy-dom
import { readFileSync } from 'node:fs';
import '../lib/brand.ts';
import '../lib/config.ts';
import '../lib/i18n.ts';
import '../locales/en/index.ts';
import '../lib/sky.ts';
import '../lib/clock.ts';
import '../lib/engine-client.ts';
import '../lib/ics.ts';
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
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')));
  localStorage.setItem('tolvek.token', 't');
  document.body.innerHTML = page
    .slice(page.indexOf('<body>') + 6, page.indexOf('<script src'))
    .replace(/\{\{.*?\}\}/g, '');
  Object.assign(board, functions);
  let fault: unknown;
  vi.spyOn(console, 'error').mockImplementation((error) => {
    fault = error;
  });
  vi.spyOn(console, 'debug').mockImplementation((error) => {
    fault = error;
  });
  const good = full(NOW);
  const seed = Number(process.env.SEED ?? 3);
  const r = random(seed);
  const seen = new Map<string, number>();
  for (let i = 0; i < Number(process.env.ROUNDS ?? 40); i++) {
    const broken = clone(good) as unknown as Record<string, unknown>;
    const touched = damage(broken, r);
    replaceState(coerce(broken));
    for (const tab of ['now', 'tasks', 'plan', 'insights', 'story']) {
      setTab(tab as never);
      fault = undefined;
      functions.render();
      if (fault) {
        const key = `${tab} ${String((fault as Error).stack ?? fault)
          .split('\n')
          .slice(0, 4)
          .join(' | ')}`;
        if (!seen.has(key)) console.log(i, [...touched].join(), key);
        seen.set(key, (seen.get(key) ?? 0) + 1);
      }
    }
  }
  console.log(seen.size);
  expect(seen.size).toBe(0);
}, 3_600_000);
