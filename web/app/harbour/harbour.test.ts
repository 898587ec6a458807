// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S, type State } from '../core/state.ts';
import { harbourScene } from './scene.ts';
import { harbourState } from './state.ts';
import { boatTransform, HARBOUR_SLOTS, placedSlot } from './world.ts';

/**
 * Tests the harbour from stored account to finished drawing. Each case builds an account, asks for
 * the state or draws the scene into a loose element, and then reads the data attributes of what
 * was drawn. Flags, skin, clock, storage and account are shared by all of them and set afresh
 * before each test. An account must be in place before drawing, and a changed flag or skin counts
 * from the next call on.
 */
let flags: Record<string, unknown>;
const root = document.documentElement;
const slot = (id: string) => HARBOUR_SLOTS.find((s) => s.id === id)!;

/** An account with sittings on so many days, and so many today. */
function account(days: number, today: number, more: Partial<State> = {}): void {
  // Months count from 0, so 5 is June. A day below 1 rolls back into the month before: 20 days
  // back asks for June -5, which is 26 May.
  const noon = (back: number) => new Date(2026, 5, 15 - back, 12).getTime();
  const log = Array.from({ length: days }, (_, i) => ({ at: noon(i), mins: 25 }));
  // The overrides are spread last, so they can replace even the log and the day's count.
  replaceState({ ...clone(DEFAULTS), log, dayCount: { date: '2026-06-15', n: today }, ...more });
}

function draw(opts: Parameters<typeof harbourScene>[0] = {}) {
  const page = document.createElement('div');
  page.innerHTML = harbourScene(opts);
  // The element is null when the scene came out as an empty string. A slot appears in lit once for
  // each lit window, so a house with two lights is listed twice.
  return {
    page,
    harbour: page.querySelector<HTMLElement>('.harbour'),
    all: (selector: string) => [...page.querySelectorAll<SVGElement>(selector)],
    lit: () => [...page.querySelectorAll<SVGElement>('rect[data-state="lit"]')].map((w) => w.dataset['slot']),
  };
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 5, 15, 13) });
  localStorage.clear();
  root.removeAttribute('data-skin');
  const on = ['harbour', 'momentum', 'ghostObject', 'discovery', 'placement', 'crossings', 'weeklyRhythm'];
  flags = Object.fromEntries(on.map((name) => [name, true]));
  // Only the boolean true switches a flag on; the text 'true' leaves it off, which a later test
  // relies on.
  globalThis.TOLVEK_FLAG = (name) => flags[name] === true;
  account(1, 0);
});
afterEach(() => vi.useRealTimers());

// Homes and days both build, and the larger of the two counts. The need is the number of days
// still missing: the house comes at 14, so 7 days leave 7 and 1 day leaves 13. With 20 earned
// today, the lights stop at the capacity.
test.each([
  [0, 0, 1, 2, { slot: 'h_studio', need: 3 }],
  [0, 7, 3, 8, { slot: 'h_house', need: 7 }],
  [2, 1, 3, 8, { slot: 'h_house', need: 13 }],
  [4, 2, 5, 13, null],
  [0, 30, 5, 13, null],
])('home %i and %i days shown up build %i plots', (home, days, built, capacity, next) => {
  // Ordered from the first home up. A home of 0 owns nothing, since the room is never listed, and
  // 2 owns the studio and the flat.
  const ids = ['h_room', 'h_studio', 'h_flat', 'h_house', 'h_manor'];
  account(days, 20, { owned: ids.slice(1, home + 1) });
  expect(harbourState()).toMatchObject({ built, capacity, next, shown: days, lights: capacity, earned: 20 });
});

test('midnight puts the lights out and leaves the rest; without ghosts only homes build', () => {
  account(8, 3);
  expect(harbourState()).toMatchObject({ built: 3, lights: 3 });
  // The day's count still carries the date of the 15th, so it no longer gives lights, while the
  // eight days in the log stay.
  vi.setSystemTime(new Date(2026, 5, 16, 0, 1));
  expect(harbourState()).toMatchObject({ built: 3, lights: 0, earned: 0, shown: 8 });
  flags['ghostObject'] = false;
  expect(harbourState()).toMatchObject({ built: 1, next: null, shown: 0 });
});

test('a damaged account draws the plain harbour', () => {
  // Every value has the wrong type or an unknown name. The cast to never below is what lets them
  // past the compiler.
  const damaged = {
    log: 'x',
    owned: 3,
    equipped: { boat: 'submarine', jetty: 'flag' },
    startDays: {},
    memory: null,
  };
  replaceState({ ...clone(DEFAULTS), ...damaged, harbour: [], crossings: 7, discovery: 'today' } as never);
  localStorage.setItem('tolvek.device.v1', '[');
  // Well-formed and fresh, so only the unknown kind can turn the weather back to clear.
  localStorage.setItem('tolvek.weather.v1', JSON.stringify({ kind: 'hail', at: Date.now() }));
  for (const skin of ['off', 'harbour']) {
    root.dataset['skin'] = skin;
    const { harbour, all } = draw();
    expect(harbour?.dataset).toMatchObject({ built: '1', lights: '0', weather: 'clear' });
    expect(all('[data-variant], [data-crossing], [data-extra]')).toHaveLength(0);
  }
});

test('lights go to the houses that show, each with its reflection', () => {
  // With the room hidden, its lights move on: two go to the studio and the third to the flat.
  account(8, 3, { harbour: { layout: { h_room: { dx: 0, flip: false, hidden: true } } } });
  const picture = draw();
  expect(picture.lit()).toEqual(['h_studio', 'h_studio', 'h_flat']);
  expect(picture.all('[data-of^="h_"]').map((r) => r.dataset['of'])).toEqual(picture.lit());
  expect(picture.all('[data-slot="h_room"]')).toHaveLength(0);
  const arranging = draw({ arrange: true });
  // Arranging shows the hidden house again, so that it can be brought back, but gives it no light.
  // Otherwise the lights would jump between the two views.
  expect(arranging.lit()).toEqual(picture.lit());
  const away = arranging.all('[data-slot="h_room"]');
  expect(away.length).toBeGreaterThan(2);
  expect(away.every((s) => s.dataset['hidden'] === 'true' && s.dataset['move'] === 'h_room')).toBe(true);
  // Thirty days build all five houses, so 13 lights fill every window and no plot is left to
  // announce.
  account(30, 13);
  expect(draw().lit()).toHaveLength(13);
  expect(draw().all('[data-state="ghost"]')).toHaveLength(0);
});

test('the next plot says what it needs, as text', () => {
  // Has characters that mean something in markup. If they were not escaped, the label would gain
  // child elements and lose its own text.
  const label = 'a < b & <b>c</b>';
  const texts = draw({ ghostLabel: label }).all('[data-part="requirement"]');
  expect(texts.map((el) => [el.dataset['slot'], el.textContent, el.children.length])).toEqual([
    ['h_studio', label, 0],
  ]);
  expect(draw().all('text')).toHaveLength(0);
});

test('switches: no harbour, rewards hidden, no sail, no arranging', () => {
  flags['momentum'] = 'true';
  expect(draw().harbour?.dataset['momentum']).toBeUndefined();
  expect(draw().all('[data-part="sail"]')).toHaveLength(0);
  flags['placement'] = false;
  // With placement switched off, the stored layout is ignored, so the room stands there although
  // it is marked hidden.
  S.harbour = { layout: { h_room: { dx: 80, flip: true, hidden: true } } };
  expect(draw({ arrange: true }).all('[data-move]')).toHaveLength(0);
  expect(draw().all('[data-slot="h_room"][data-state="built"]')).toHaveLength(1);
  S.rewardsHidden = true;
  // An empty string means no harbour at all. Force draws it in spite of hidden rewards or a flag
  // that is off.
  expect([harbourScene(), harbourScene({ force: true }) === '']).toEqual(['', false]);
  S.rewardsHidden = false;
  flags['harbour'] = false;
  expect([harbourScene(), harbourScene({ force: true }) === '']).toEqual(['', false]);
});

test('arranged things stay in the picture', () => {
  expect(placedSlot(slot('h_manor'), { dx: 80 }).x).toBe(342);
  // A full move to the left: 175 - 80 = 95. A dx that is no number counts as 0 and leaves the
  // house at 175.
  expect(placedSlot(slot('h_house'), { dx: -80 }).x).toBe(95);
  expect(placedSlot(slot('h_house'), { dx: 'far' as never }).x).toBe(175);
  expect(placedSlot(slot('h_flat'), { dx: 0, flip: true }).windows[0]).toEqual([35, 17, 6, 7]);
  // Mirroring turns x into 314 - x, so the boat flips about 157. Without a move or a flip there is
  // no transform, and 99 is held at 80.
  expect([boatTransform({ dx: 0, flip: true }), boatTransform({ dx: 0 }), boatTransform({ dx: 99 })]).toEqual(
    ['translate(314 0) scale(-1 1)', null, 'translate(80 0)'],
  );
});

test('under the skin the same state is drawn its own way, and to be arranged as well', () => {
  root.dataset['skin'] = 'harbour';
  // This skin's houses are counted by the colour of their windows: a rect with exactly this fill
  // is a lit one.
  const LAMP = 'oklch(0.763 0.139 75.3)';
  const windows = (picture: ReturnType<typeof draw>) =>
    picture
      .all('g[data-home]')
      .map((home) => `${home.dataset['home']} ${home.querySelectorAll(`rect[fill="${LAMP}"]`).length}`);
  account(4, 1);
  const two = draw();
  expect(two.harbour?.classList.contains('harbour--stitch')).toBe(true);
  // The order is that of the drawing, and the single light goes to the studio, not to the room.
  expect(windows(two)).toEqual(['h_studio 1', 'h_room 0']);
  account(8, 3, { harbour: { layout: { h_studio: { dx: 0, flip: false, hidden: true } } } });
  expect(windows(draw())).toEqual(['h_room 2', 'h_flat 1']);
  const arranging = draw({ arrange: true });
  expect(arranging.harbour?.classList.contains('harbour--stitch')).toBe(true);
  expect(windows(arranging)).toEqual(['h_studio 0', 'h_room 2', 'h_flat 1']);
  expect(arranging.all('[data-hidden] [data-home]').map((home) => home.dataset['home'])).toEqual([
    'h_studio',
  ]);
  expect(draw({ crop: 'thumb' }).page.querySelector('svg')?.getAttribute('viewBox')).toBe('0 74 380 150');
});

test('the drawing refers to the harbour’s own sixteen colours and nothing else', () => {
  const allowed =
    'depth water hull lamp lamp-wash signal signal-mute lamp-rose lamp-green paint-red paint-ochre card-top card-bottom card-tile card-line card-ice'.split(
      ' ',
    );
  // Wears and equips as much as it can, so that colours used only by extras turn up in the drawing
  // as well.
  const equipped = { theme: null, title: null, jetty: ['lanterns', 'flag', 'crates'] };
  const dressed = { boat: 'ketch', lamp: 'rose', paint: 'red' } as const;
  account(9, 4, { equipped: { ...equipped, ...dressed }, discovery: { date: '2026-06-15' } });
  for (const skin of ['off', 'harbour'])
    for (const hour of [1, 6, 12, 19]) {
      root.dataset['skin'] = skin;
      const svg = harbourScene({ at: new Date(2026, 5, 15, hour), force: true });
      // Takes everything up to the closing bracket, so a var() with a fallback value would not
      // match a plain name and would fail too.
      const used = [...svg.matchAll(/var\(([^)]*)\)/g)].map((m) => m[1]!.replace('--', ''));
      expect(used.filter((name) => !allowed.includes(name))).toEqual([]);
      expect(svg).not.toMatch(/NaN|undefined|Infinity/);
      // Every reference finds what it names.
      for (const [, id] of svg.matchAll(/(?:url\(|href=")#([\w-]+)/g)) expect(svg).toContain(`id="${id}"`);
    }
});
