// What the learning record has to say to the person it is about. Nothing is said before there is enough behind it.
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { estimateBias } from '../core/learned.ts';
import { S } from '../core/state.ts';
import { catLabel } from '../core/task.ts';
import { statementHTML } from './figures.ts';
import { breakUptake, typicalSessionMin } from './learn.ts';

/** The usual length nearest to what somebody really sits. */
const nearestLength = (mins: number): number => (mins <= 37 ? 25 : mins <= 70 ? 50 : 90);

/**
 * Silent while typicalSessionMin gives null. The headline names the typical length itself, and
 * only the line below it works with the nearest usual length. With a typical 40 minutes and a
 * preference of 25, snap is 50, so the text suggests 50 over 25; with a preference of 50 the two
 * agree.
 */
function sitting(): Markup | false {
  const mins = typicalSessionMin();
  if (mins === null) return false;
  const { n } = S.learn.focus;
  const [usual, snap] = [S.prefLen || 50, nearestLength(mins)];
  const basis =
    snap === usual
      ? t('v2.learnt.lengthMatches', { n })
      : t('v2.learnt.lengthSuits', { n, mins: usual, snap });
  return statementHTML(t('v2.learnt.sitFor', { len: fmtHm(mins) }), basis);
}

function overtime(): Markup | false {
  const { n, over } = S.learn.focus;
  // A share of fewer than four sittings says too little, and a share of nothing is left out. Three
  // of eight gives 37.5, said as 38.
  if (n < 4 || !over) return false;
  const share = Math.round((over / n) * 100);
  return statementHTML(t('v2.learnt.runPast', { n: share }), t('v2.learnt.clockKeepsGoing'));
}

function estimates(): Markup | false {
  const all = estimateBias('');
  // A missing bias counts as a ratio of 1, which makes pct 0. A bias that rounds to 0% is dropped
  // the same way: 1.004 says nothing, 1.25 says 25% longer.
  const pct = Math.round(Math.abs((all?.ratio ?? 1) - 1) * 100);
  if (!all || !pct) return false;
  const said = all.ratio > 1 ? t('v2.learnt.allLonger', { pct }) : t('v2.learnt.allLess', { pct });
  return statementHTML(said, plural('v2.learnt.fromEstimated', all.n));
}

function kinds(): (Markup | false)[] {
  return Object.entries(S.learn.est.byCat).map(([name, { n, est, act }]) => {
    // Fewer than three tasks, or no estimated time to divide by, becomes 1 and falls into the
    // silent band below. 100 minutes estimated and 130 spent give 1.3, so 30% longer.
    const ratio = n >= 3 && est > 0 ? act / est : 1;
    if (ratio >= 0.9 && ratio <= 1.1) return false;
    const values = { cat: catLabel(name), pct: Math.round(Math.abs(ratio - 1) * 100) };
    const said = ratio > 1 ? t('v2.learnt.catLonger', values) : t('v2.learnt.catShorter', values);
    return statementHTML(said, t('v2.learnt.fromNOfThem', { n }));
  });
}

function breaks(): Markup | false {
  const n = breakUptake();
  if (n === null) return false;
  const basis = n >= 50 ? t('v2.learnt.breakFollowsHours') : t('v2.learnt.breaksStayOwed');
  return statementHTML(t('v2.learnt.breaksTaken', { n }), basis);
}

export function learnedHTML(): Markup {
  const said = [sitting(), overtime(), estimates(), ...kinds(), breaks()].filter(Boolean);
  return said.length ? html`<ul class="said">${said}</ul>` : html`<p>${esc(t('insights.notEnoughYet'))}</p>`;
}
