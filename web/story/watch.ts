// One session on the harbour, from the first step to what it leaves behind. It is drawn as it stands after a few rounds;
// `watching.ts` plays one.
import { block, figure, shipMark } from '../landing/figure.ts';

/**
 * Four rounds in `watching.ts` lead from these numbers to `STANDING`: 3 coins each make 1252, and
 * the second and fourth window each take the reach one further, from 2 to 4.
 */
export const COINS = 1240;
export const REACH = 2;
export const MINUTES = 25;
/** Once round the timer. */
export const RING = 75.4;
/** Where it stands without scripts, and with motion off. */
const STANDING = { lit: 4, coins: COINS + 12, reach: 4 };

/** The cottages in the order in which they are lit, two windows each. */
const COTTAGES = [
  [58, 120, 44],
  [18, 128, 36],
  [136, 126, 30],
  [106, 134, 28],
  [0, 140, 18],
] as const;

/**
 * Both windows of a cottage come out next to each other, so a pane's place in the markup is its
 * turn to be lit: with four lit, the first two cottages are full. `paint` counts in the same
 * order.
 */
const panes = (): string =>
  COTTAGES.flatMap(([x, y, w]) => {
    // A cottage 36 wide gets panes 8 wide and 9 high; one 18 wide would get 4, and is held at 5.
    const wide = Math.max(5, Math.round(0.22 * w));
    const top = y + Math.round(0.38 * w) + 5;
    return [0.22, 0.6].map((part) => [x + part * w, top, wide] as const);
  })
    .map(([x, y, wide], i) => {
      const look = `class="pane${i < STANDING.lit ? ' on' : ''}"`;
      return block(Number(x.toFixed(1)), y, wide, Math.round(1.15 * wide), 1, look);
    })
    .join('');

/**
 * A line's place here is its step number, which `watch` marks as current, `data-step` carries and
 * `LAST` ends on. A fifth line would have to move all three.
 */
const STEPS = [
  ['Pick one thing', 'Tolvek shows the next step. Press Start.'],
  ['Focus', 'Distractions are held shut until the time is up.'],
  ['A window lights', 'Every finished session lights one in your harbour.'],
  ['It only grows', 'Coins build homes, the lighthouse reaches further, ships come in.'],
] as const;

/**
 * Moved, then halved, so the figure's own origin lands at 156, 172; the other way round it would
 * land at 78, 86.
 */
const person = (pose: 'stand' | 'wave', mood: 'flat' | 'happy') =>
  `<g class="who who--${pose}" transform="translate(156 172) scale(.5)">${figure(0, 0, pose, mood)}</g>`;

/**
 * `paint` finds its parts in here by class and data attribute, but the minutes as the first
 * `text`, so they have to stay ahead of the "+3".
 */
const picture =
  () => `<div class="harbour-pic watch-pic harbour" data-surface="harbour" data-step="3" aria-hidden="true">{{quiet}}
<svg viewBox="0 0 380 224" preserveAspectRatio="xMidYMid slice" focusable="false">
<defs><linearGradient id="watch-beam"><stop stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#fff"/></linearGradient></defs>
<path class="beam" fill="url(#watch-beam)" d="M320 87L186 125V53z" style="opacity:${(0.14 + 0.03 * STANDING.reach).toFixed(2)}"/>${panes()}
<g class="sails" style="transform:translate(-60px,168px)"><g transform="scale(.052)">${shipMark()}</g></g>
${person('stand', 'flat')}${person('wave', 'happy')}
<g class="seen seen--0">${block(178, 134, 46, 20, 10, 'fill="#13283A"')}<path fill="#fff" d="M197 139v10l9-5z"/></g>
<g class="seen seen--1"><circle cx="200" cy="138" r="17" fill="#fff"/><circle class="ring" cx="200" cy="138" r="12" transform="rotate(-90 200 138)" stroke-dasharray="${RING}"/><text x="200" y="142" text-anchor="middle">${MINUTES}</text></g>
<g class="seen seen--3"><circle cx="190" cy="136" r="9" fill="#E5A43B"/><text x="203" y="140">+3</text></g>
</svg>
<p class="watch-pills"><span><b data-lit>${STANDING.lit}</b> <span data-lights>lights</span> today</span><span><i></i><b data-coins>${STANDING.coins.toLocaleString('en-GB')}</b></span><span>Light <b data-reach>${STANDING.reach}</b></span></p></div>`;

/**
 * Nothing in here can be pressed until `startWatching` shows a button and enables the steps.
 */
export const watch = (): string =>
  `<div class="watch"><div>${picture()}<div class="btns"><button class="btn btn--secondary btn--small" type="button" id="watch-end" hidden>Skip</button><button class="btn btn--secondary btn--small" type="button" id="watch-again" hidden>Play again</button></div></div>
<ol aria-label="One session, start to finish">${STEPS.map(([title, line], i) => `<li><button type="button" disabled${i === 3 ? ' aria-current="step"' : ''}><i aria-hidden="true">${i + 1}</i><span><b>${title}</b><span>${line}</span></span></button></li>`).join('')}</ol></div>`;
