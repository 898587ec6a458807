// The short moment in which coins are shown. They are paid already, so nothing depends on it.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { nodesOf } from '../frame/paint.ts';
import { motionStill } from '../frame/still.ts';

const COUNT_MS = 520;
const SPARKS = 10;

/** Ten sparks that fly out in a circle, for a surprise. */
function sparkHTML(): Markup {
  const sparks = Array.from({ length: SPARKS }, (_, k) => {
    const angle = (k / SPARKS) * 2 * Math.PI;
    const far = 70 + Math.random() * 40;
    const to = `--dx: ${(Math.cos(angle) * far).toFixed(1)}px; --dy: ${(Math.sin(angle) * far).toFixed(1)}px`;
    return html`<i class="spark-fly" style="${esc(to)}; --wait: ${Math.round(Math.random() * 150)}ms"></i>`;
  });
  return html`${sparks}`;
}

function countUp(el: HTMLElement, coins: number): void {
  const from = performance.now();
  const step = () => {
    const p = Math.min(1, (performance.now() - from) / COUNT_MS);
    el.textContent = `+${Math.round(coins * (1 - (1 - p) ** 3))}`;
    if (p < 1) requestAnimationFrame(step);
  };
  step();
}

export function showReward(coins: number, msg: string, sub = '', surprise = false): void {
  if (rewardsHidden()) return;
  const layer = document.createElement('div');
  const over = document.getElementById('sessroot') && !document.querySelector('#sessroot[data-closing]');
  layer.className = ['reward', surprise && 'reward--more', over && 'deep'].filter(Boolean).join(' ');
  layer.role = 'status';
  layer.append(
    nodesOf(
      html`<div class="reward-card">${surprise ? sparkHTML() : NONE}<span class="reward-ring">${icon('coin', { fill: true, size: 32 })}</span><b class="num" aria-hidden="true">+${coins}</b><span class="vh">+${coins}</span><span>${esc(msg)}</span>${sub && html`<small>${esc(sub)}</small>`}</div>`,
    ),
  );
  // Beside the layers that can be closed: this one goes by itself.
  document.body.append(layer);
  const number = layer.querySelector<HTMLElement>('b');
  if (number && !motionStill()) countUp(number, coins);
  const stays = surprise ? 1500 : 1150;
  setTimeout(() => {
    layer.dataset['closing'] = '1';
  }, stays);
  setTimeout(() => layer.remove(), stays + 400);
}
