// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayAt } from '../base/days.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { clearOf } from './card-paint.ts';
import { cardRows, cardShown, cardShowsWhere } from './card-rows.ts';
import { shareProgressText } from './card-sheet.ts';
import { type CardFormat, cardData, shareCardSpec } from './card-spec.ts';

/**
 * Checks what the share card says and where it says it, against exact coordinates on a frozen
 * afternoon. Before each test the clock, the flags, the signed-in user and the state are set anew,
 * because the card's data is read from those shared places and not passed in.
 */
const signedIn = (user: object) => localStorage.setItem('tolvek.user', JSON.stringify(user));
const spec = (format: CardFormat) => shareCardSpec(format, {}, cardData('Thursday.\n 2 lights'), 224 / 380);

beforeEach(() => {
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  globalThis.TOLVEK_FLAG = () => true;
  signedIn({ username: 'ana' });
  replaceState(clone(DEFAULTS));
  // The categories add up to 120, so 50 is 42% and each 30 is 25%.
  S.memory = {
    ...S.memory,
    sessions: 2,
    focusMin: 90,
    returns: 1,
    byCat: { Work: 50, A: 30, B: 30, C: 10, D: 0 },
  };
});

test('every block has its place on a card that is full', () => {
  const card = spec('portrait');
  // Finds the first line with this beginning, or undefined when none has it.
  const at = (text: string) => card.lines.find((line) => line.text.startsWith(text))?.y;
  expect([card.picH, card.picH - card.fadeH, card.mark]).toEqual([586, 340, { x: 86, y: 482, r: 14 }]);
  expect([at('Tolvek'), at('18 June'), at('Hours'), at('Thursday. 2 lights'), at('Calm')]).toEqual([
    500, 494, 583, 840, 1286,
  ]);
  expect(at('1.5')).toBeCloseTo(738.92);
  expect(card.tiles.map(({ x, y, w }) => [x, y, w])).toEqual([72, 390, 708].map((x) => [x, 903, 298]));
  // C is 8% and gets no label of its own: the first line that starts with C is already Calm.
  expect([card.bar?.y, at('Work 42%'), at('A 25%'), at('B 25%'), at('C')]).toEqual([
    1092,
    1166,
    1166,
    1166,
    at('Calm'),
  ]);
  expect(spec('story').picH).toBe(713);
});

test('only what is ticked is said, and a place never of a minor', () => {
  S.place = '  Lübeck ';
  expect([cardShown('place'), cardShowsWhere()]).toEqual([false, false]);
  S.cardShow = { today: false, hours: false, sessions: false, week: false, rank: false, cats: false };
  expect(spec('portrait').lines.map((line) => line.text)).toHaveLength(3);
  S.cardShow = { name: true, place: true, country: true };
  expect([cardData('').who, cardShowsWhere()]).toEqual(['ana · Lübeck', true]);
  // The tick for the place is still set here, so being a minor has to outweigh it.
  signedIn({ username: 'ana', isMinor: true });
  expect([cardData('').who, cardShowsWhere(), cardRows().some((row) => row.where)]).toEqual([
    'ana',
    false,
    false,
  ]);
});

test('the sentence, and a colour that fades', () => {
  expect(shareProgressText()).toBe('2 sessions, 1.5h of focus, 0 tasks finished. Came back 1 time.');
  // An opacity already in the colour is replaced, not multiplied, and a hex colour falls back to
  // transparent.
  expect(['oklch(0.8 0.1 70)', 'oklch(0.8 0.1 70 / 0.18)', '#fff'].map(clearOf)).toEqual([
    'oklch(0.8 0.1 70 / 0)',
    'oklch(0.8 0.1 70 / 0)',
    'transparent',
  ]);
});
