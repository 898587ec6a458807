// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { html, type Markup } from '../base/markup.ts';
import { wireSheetFocus } from './back.ts';
import { enterField, watchLayers } from './focus.ts';
import { layers } from './history.ts';
import {
  closeOverlay,
  closeTakeover,
  closeTop,
  mountSheet,
  type OverlayKey,
  openPanel,
  paintTakeover,
} from './sheets.ts';

const open = (key: OverlayKey) => {
  // The task sheet is the exception among the keys used here: its panel is plain `sheet`, so
  // "tasksheet" would never be found by `openPanel`.
  const id = (key === 'task' ? 'sheet' : `${key}sheet`) as Markup;
  mountSheet(
    key,
    () => html`<section class="sheet" id="${id}"><h2>${id}</h2><button>in ${id}</button></section>`,
  );
};
/** A layer built by hand. */
const lay = (id: string, cls = 'scrim') => {
  // It goes in without `mountSheet`, so there is no key, no dismiss handler and no history entry:
  // `closeTop` has to manage with the id and class alone.
  const layer = document.createElement('div');
  Object.assign(layer, { id, className: cls });
  document.getElementById('overlays')?.append(layer);
};
const there = () => layers().map((l) => l.id);

beforeEach(() => {
  // Closed layers are removed by a timer, so each test moves the clock itself to see them leave.
  vi.useFakeTimers();
  // Without `#overlays`, `mountSheet` returns before it draws anything.
  document.body.innerHTML = '<button id="gear"></button><div id="overlays"></div>';
});

test('what is on top is closed first, registered or not', () => {
  open('set');
  open('task');
  lay('note');
  expect(there()).toEqual(['setscrim', 'scrim', 'note']);
  for (const left of [['setscrim', 'scrim'], ['setscrim'], []]) {
    expect(closeTop()).toBe(true);
    expect(there()).toEqual(left);
  }
  expect(closeTop()).toBe(false);
  // Closed layers stay in the document, marked as closing, until their 420 ms are over; only then
  // is the host empty.
  vi.advanceTimersByTime(420);
  expect(document.getElementById('overlays')?.childElementCount).toBe(0);
});

test.each(['pausescrim', 'obscrim', 'obqscrim', 'setupscrim', 'brkscrim', 'sessroot'])(
  'nothing beneath %s is closed',
  (id) => {
    open('set');
    // `sessroot` is held by its class `session`, the others by their id.
    lay(id, id === 'sessroot' ? 'session' : 'scrim');
    expect([closeTop(), there()]).toEqual([false, ['setscrim', id]]);
    open('sos');
    // The array is filled from left to right, so `there()` sees what `closeTop` left. A sheet
    // above a held layer still closes, but a pause card anywhere in the stack stops everything,
    // even `sos` on top of it.
    expect([closeTop(), there()]).toEqual([
      id !== 'pausescrim',
      id === 'pausescrim' ? ['setscrim', id, 'sosscrim'] : ['setscrim', id],
    ]);
  },
);

test('a sheet opens once, and anew while the last one is still leaving', () => {
  open('set');
  open('set');
  expect(there()).toEqual(['setscrim']);
  closeOverlay('set');
  expect(openPanel('set')).toBeNull();
  open('set');
  // This runs past the first sheet's removal timer, which must take away only the old element and
  // not the new one with the same id.
  vi.advanceTimersByTime(1000);
  expect(openPanel('set')).not.toBeNull();
  expect(document.querySelectorAll('.scrim')).toHaveLength(1);
});

test('a session paints into its own layer: an open sheet keeps its half-written answer and the focus', async () => {
  watchLayers(document.getElementById('overlays') as HTMLElement);
  document.getElementById('gear')?.focus();
  open('set');
  await vi.waitFor(() => expect(document.activeElement?.id).toBe('setsheet'));
  const sheet = openPanel('set');
  paintTakeover('sessroot', 'deep', html`<p>24:59</p>`);
  paintTakeover('sessroot', 'deep', html`<p>24:58</p>`);
  // The session came later but is inserted before the first scrim, so it lies beneath the open
  // sheet.
  expect(there()).toEqual(['sessroot', 'setscrim']);
  expect(openPanel('set')).toBe(sheet);
  await vi.advanceTimersByTimeAsync(1);
  expect(document.activeElement?.id).toBe('setsheet');

  closeOverlay('set');
  expect(document.activeElement?.id).toBe('gear');
  const gone = vi.fn();
  closeTakeover('sessroot', gone);
  expect(there()).toEqual([]);
  vi.advanceTimersByTime(260);
  expect(gone).toHaveBeenCalledOnce();
});

test('a sheet opened with a key takes the letters typed after it, and Ctrl and Enter send them', () => {
  wireSheetFocus();
  const sent = vi.fn();
  mountSheet(
    'plan',
    () =>
      html`<section class="sheet" id="plansheet"><textarea id="planText">call</textarea><button class="btn--primary" id="go">Go</button></section>`,
  );
  document.getElementById('go')?.addEventListener('click', sent);
  enterField('planText');
  const box = document.activeElement as HTMLTextAreaElement;
  expect([box.id, box.selectionStart]).toEqual(['planText', 4]);
  const enter = (more: KeyboardEventInit) =>
    box.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true, ...more }),
    );
  expect([enter({}), sent.mock.calls.length]).toEqual([true, 0]);
  // `dispatchEvent` gives false once the default is prevented. The count is read last, after both
  // presses, hence 2.
  expect([enter({ ctrlKey: true }), enter({ metaKey: true }), sent.mock.calls.length]).toEqual([
    false,
    false,
    2,
  ]);
});
