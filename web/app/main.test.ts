// @vitest-environment happy-dom
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { board } from './base/board.ts';
import { html } from './base/markup.ts';
import { KEY } from './core/keys.ts';

const page = readFileSync('web/app.html', 'utf8');
// The 6 is the length of the body tag, so the markup starts right after it and ends before the
// first script. Template placeholders are cut out, as nothing fills them here.
document.body.innerHTML = page
  .slice(page.indexOf('<body>') + 6, page.indexOf('<script src'))
  .replace(/\{\{.*?\}\}/g, '');

const broken = () => {
  throw new Error('broken');
};

test('a step of the boot, a screen and a strip that fail leave everything else standing', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  vi.stubGlobal('fetch', broken);
  globalThis.TOLVEK_FLAG = (name) => name === 'navFour' || name === 'harbourUI';
  // Names on the board that the boot and the screens call. Each getter hands out a function that
  // throws, and the empty setter swallows what the boot assigns.
  const breaks = ['initNative', 'restoreSession', 'wireLinks', 'paintSessMini', 'emailNagHTML', 'renderNow'];
  // They stay broken when the boot fills the board.
  for (const name of breaks)
    Object.defineProperty(board, name, { get: () => broken, set: () => undefined, configurable: true });
  localStorage.setItem('tolvek.token', 't');
  localStorage.setItem(KEY, '{"rev":1}');
  // Imported only now, because the boot runs while the modules load: the stubs, the storage and
  // the broken names have to be in place before.
  await import('./rest.ts');
  // A function, since a repaint may put another element there.
  const help = () => document.querySelector('#main > :last-child');
  expect(told.mock.calls.some(([error]) => /broken/.test(String(error)))).toBe(true);
  expect(document.querySelector('#main h1')).not.toBeNull();
  expect(document.querySelectorAll('#main p')).toHaveLength(1);
  expect(document.querySelectorAll('nav [data-tab]')).toHaveLength(4);
  expect(help()?.className).toContain('sos-link');

  const { mainSlot } = await import('./frame/slot.ts');
  // This screen draws a help link of its own, so finding exactly one afterwards shows that the
  // frame adds no second.
  const well = () => {
    mainSlot().innerHTML = html`<p>well</p><button class="sos-link">drawn by the screen</button>`;
  };
  // Can be redefined only because the first definition was configurable.
  Object.defineProperty(board, 'renderNow', { get: () => well });
  board.render?.();
  expect(document.getElementById('main')?.hasAttribute('data-repaint')).toBe(true);
  expect(document.querySelectorAll('.sos-link')).toHaveLength(1);
  const kept = help();
  board.render?.();
  // Compared by identity: a second render must leave the very same element standing.
  expect(help()).toBe(kept);
  vi.restoreAllMocks();
}, 180_000); // it loads the whole application, on a machine that may be busy
