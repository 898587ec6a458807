// The person's light: a lighthouse that gains a piece with each rank, and the moment in which it does.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { quiet } from '../frame/busy.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { rankCheck, rankFor, rankIndex } from '../rewards/ranks.ts';
import { equippedTitle } from '../rewards/stock.ts';

const STAYS_MS = 4000;

/** From the ground up. What is drawn once is never taken away. */
const LIGHTHOUSE: readonly { shapes: readonly string[]; beam?: true }[] = [
  { shapes: ['14,74 50,74 46,68 18,68'] },
  { shapes: ['24,68 40,68 37,44 27,44'] },
  { shapes: ['25,44 39,44 39,40 25,40', '27,40 37,40 36,32 28,32'] },
  { shapes: ['29,32 35,32 34,24 30,24', '28,24 36,24 32,19'] },
  { shapes: ['36,28 62,21 62,35'], beam: true },
  { shapes: ['28,28 2,21 2,35'], beam: true },
];

const piece = ({ shapes, beam }: (typeof LIGHTHOUSE)[number]): Markup =>
  html`${shapes.map((points) => html`<polygon points="${esc(points)}"${beam && (' class="beam" opacity="0.55"' as Markup)}/>`)}`;

function lighthouseSVG(): Markup {
  const built = rankIndex(S.memory.focusMin) + 1;
  const next = LIGHTHOUSE[built];
  const label = t('v2.lighthouse.aria', { built, total: LIGHTHOUSE.length });
  return html`<svg class="lighthouse" viewBox="0 0 64 80" role="img" aria-label="${esc(label)}"><g>${LIGHTHOUSE.slice(0, built).map(piece)}</g>${
    next && html`<g class="is-next" aria-hidden="true">${piece(next)}</g>`
  }</svg>`;
}

/** Where the person's light stands. */
export function lightHTML(): Markup {
  const { name, next, toNext, pct } = rankFor(S.memory.focusMin);
  const time = fmtHm(S.memory.focusMin);
  const line = next
    ? t('v2.lighthouse.until', { time, hours: Math.round(toNext), next })
    : t('v2.lighthouse.focused', { time });
  const title = equippedTitle();
  const label = next ? t('v2.lighthouse.towards', { next }) : t('v2.lighthouse.grown');
  return html`<section class="region lightregion"><div class="region-head"><h2 class="section-h">${esc(t('labels.yourLight'))}</h2>${title && html`<span class="titlechip">${esc(title)}</span>`}</div>
    ${lighthouseSVG()}<p><b>${esc(name)}</b></p><p>${esc(line)}</p>
    <div class="bar" role="progressbar" aria-label="${esc(label)}" aria-valuemin="0" aria-valuemax="100" aria-valuenow="${pct}"><span style="inline-size: ${pct}%"></span></div></section>`;
}

/** The one large moment there is, and a silent one: somebody may be anywhere when a sitting ends. */
function showLightMoment(from: string, to: string): void {
  if (openPanel('lm')) return;
  mountSheet(
    'lm',
    () => html`<section class="lm-body deep" role="status" ${press('closeLightMoment')}><p class="fnote">${esc(t('labels.lightRange'))}</p>${lighthouseSVG()}
    <h2><span>${esc(from)}</span>${icon('arrow-right')}<span>${esc(to)}</span></h2><p>${esc(t('v2.lighthouse.keeps', { time: fmtHm(S.memory.focusMin) }))}</p>
    <button type="button" class="btn btn--secondary">${esc(t('buttons.close'))}</button></section>`,
    { scrimId: 'lightscrim' },
  );
  board.haptic?.([10, 60, 18]);
  setTimeout(closeLightMoment, STAYS_MS);
}

export function closeLightMoment(): void {
  closeOverlay('lm');
}

/** Shows a rank that was reached. Nobody is interrupted: it can wait for the next end. */
export function rankMoment(): void {
  const crossed = quiet() && rankCheck();
  if (crossed && !rewardsHidden()) showLightMoment(crossed.from, crossed.to);
}
