// What lies behind the front page: lines like those of a sea chart, and a few motes of light. `moving.ts` lets them
// answer to scrolling and to a pointer; by itself none of it moves.
import type { Markup } from '../app/base/markup.ts';

const LINES = 14;
const MOTES = 22;

function line(k: number): string {
  const [y, high] = [40 + 70 * k, 18 + 9 * (k % 4)];
  // The first is a wave, the others rows of scallops.
  const bow = (i: number) => (k === 0 && i % 2 === 0 ? -high : high);
  const rest = Array.from({ length: 10 }, (_, i) => `q75 ${bow(i + 1)} 150 0`).join('');
  return `<path d="M-50 ${y}Q-75 ${y + bow(0)} 0 ${y}${rest}"${k % 3 ? ' opacity=".55"' : ''}/>`;
}

/** The same place and size every time, and no two alike. */
function mote(k: number): string {
  const part = (by: number) => {
    const value = 10_000 * Math.sin((k + 1) * by);
    return value - Math.floor(value);
  };
  const place = `left:${(100 * part(12.9898)).toFixed(1)}%;top:${(100 * part(4.1414)).toFixed(1)}%`;
  const look = `--s:${(2 + 4 * part(78.233)).toFixed(1)}px;--d:${(18 + 22 * part(39.425)).toFixed(1)}`;
  return `<i class="mote" style="${place};${look};--x:${Math.round((part(9.17) - 0.5) * 120)}px"></i>`;
}

const many = (count: number, draw: (k: number) => string): string =>
  Array.from({ length: count }, (_, k) => draw(k)).join('');

export const ambient = (): Markup =>
  `<div id="ambient" aria-hidden="true"><svg viewBox="0 0 1440 1000" preserveAspectRatio="xMidYMid slice" focusable="false">${many(LINES, line)}</svg>${many(MOTES, mote)}<i class="grain"></i><i class="glow"></i></div><div id="pointer" aria-hidden="true"><i class="scrolled"></i><i class="ring"></i><i class="dot"></i></div>
` as Markup;
