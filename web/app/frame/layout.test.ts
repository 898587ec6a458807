// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { html, type Markup } from '../base/markup.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { arrangeScreen, layoutHidden, layoutOrder, layoutSame, presetLayout, sectionIds } from './layout.ts';
import { page } from './page.ts';
import { part } from './paint.ts';

// The tests write their choice straight into `S.layout`, so the shared state goes back to the
// defaults before each, or one test's order would still hold in the next.
beforeEach(() => replaceState(clone(DEFAULTS)));

const section = (cls: string) =>
  part(cls, html`<section class="${cls as Markup}">${cls as Markup}</section>`);
/**
 * The last two sections stand inside a page, the others directly on the screen. Arranging has to
 * lift those two out, and the emptied page then goes.
 */
const now = html`${section('harbour--hero')}${section('banner')}${section('nowline')}${section('nowpick')}${section('nowacts')}${page(
  section('nowroutines'),
  section('dayregion'),
)}`;

/** What stands on the screen, top to bottom; what is put away in brackets. */
function shown(markup: Markup): string[] {
  // `children` holds elements only, so the comment marks around each part don't show up in the
  // list.
  const el = document.createElement('main');
  el.innerHTML = markup;
  return [...el.children].map((c) => (c.hasAttribute('data-sec-off') ? `(${c.className})` : c.className));
}

test('without a choice a screen stands as it draws itself', () => {
  expect(arrangeScreen('now', now)).toEqual({ html: now, signature: '' });
  // This is still no choice: the order is the screen's own, `sail` is locked and `nowhere` is no
  // section, so nothing remains hidden.
  S.layout = { order: { now: sectionIds('now') }, hidden: { now: ['sail', 'nowhere'] } };
  expect(arrangeScreen('now', now).signature).toBe('');
});

test("a screen in the person's own order is one column: the harbour first, then banners, then the sections", () => {
  // `hero` leads although it is named third, and `sail` stays in view because it is locked.
  // Sections that aren't named follow in their own order, which puts `suggest` before `routines`.
  S.layout = {
    order: { now: ['day', 'sail', 'hero', 'line'] },
    hidden: { now: ['suggest', 'sail'] },
  };
  const { html: arranged, signature } = arrangeScreen('now', now);
  expect(signature).toMatch(/^now\[\["hero","day","sail","line"/);
  expect(shown(arranged)).toEqual([
    'harbour--hero',
    'banner',
    'dayregion',
    'nowacts',
    'nowline',
    '(nowpick)',
    'nowroutines',
  ]);
  // What can be replaced by itself still can.
  expect(arranged).toContain('<!--[dayregion--><section');
});

test('who only puts something away has one column, too', () => {
  S.layout = { hidden: { now: ['line'] } };
  expect(shown(arrangeScreen('now', now).html)).toEqual([
    'harbour--hero',
    'banner',
    '(nowline)',
    'nowpick',
    'nowacts',
    'nowroutines',
    'dayregion',
  ]);
});

test('a harbour that is put away gives its place up', () => {
  S.layout = { hidden: { now: ['hero'] } };
  // The banner goes above the first section that isn't a top one, here `nowline`, so it still
  // comes after the harbour in the markup.
  const told = html`${section('harbour--hero')}${section('banner')}${section('nowline')}`;
  expect(shown(arrangeScreen('now', told).html)).toEqual(['(harbour--hero)', 'banner', 'nowline']);
});

test('orders and hidden lists from elsewhere are read for what they can mean', () => {
  const odd = {
    preset: 'custom',
    order: { now: ['week', 'hero', 'week', 'gone'] },
    hidden: { now: ['week', 'sail', 'cycle', 'x'] },
  };
  // The second `week` and the unknown `gone` drop out, leaving `week, hero`. The rest follows from
  // `line` on, and then `hero` is moved to the front.
  expect(layoutOrder('now', odd).slice(0, 4)).toEqual(['hero', 'week', 'line', 'fixed']);
  expect(layoutOrder('now', odd)).toHaveLength(sectionIds('now').length);
  expect(layoutHidden('now', odd)).toEqual(['week']);
  // Every plain object inherits a `constructor`, so this name shows that only a screen's own entry
  // counts.
  expect(layoutOrder('constructor', odd)).toEqual([]);
  const calm = presetLayout('calm');
  // Hidden lists are compared sorted: the same three ids in another order make the same layout.
  expect(layoutSame({ ...calm, hidden: { ...calm.hidden, now: ['challenge', 'week', 'load'] } }, calm)).toBe(
    true,
  );
});
