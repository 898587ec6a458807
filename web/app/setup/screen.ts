// One screen of the first run: one thing asked, answers to tap, and the button that goes on always in view.
import { esc, html, type Markup } from '../base/markup.ts';
import { mountSheet, openPanel, redrawBy, repaintSheet } from '../frame/sheets.ts';

/** What setup shows: several screens share its layer. */
type SetupView = 'choice' | 'summary' | 'walk' | 'device';

export interface SetupScreen {
  view?: SetupView;
  /** Tells this screen from the last one: a new one begins at its top, and its title is read out. */
  step: string;
  /** Where this is, and a way out. */
  head: Markup;
  title: string;
  line?: string;
  body?: Markup;
  /** A dot for each screen, where a few belong together. */
  dots?: { at: number; of: number };
  /** The small print, after everything else. */
  note?: string;
  foot?: Markup;
}

type Run = 'acct' | 'ob' | 'ob2' | 'obq' | 'setup';

let view: SetupView | undefined;
export const setupView = (): SetupView | undefined => (openPanel('setup') ? view : undefined);

const shown: Partial<Record<Run, string>> = {};

/** Nothing beside it closes it: a stray press must not throw away where somebody stands. */
const stay = (): void => undefined;

/** A new screen has its buttons where the last one's were: a second tap of the same thumb answers nothing. */
const SETTLES_MS = 400;
function settle(run: Run): void {
  const panel = openPanel(run);
  if (!panel) return;
  panel.style.pointerEvents = 'none';
  setTimeout(() => {
    panel.style.pointerEvents = '';
  }, SETTLES_MS);
}

const dotsHTML = ({ at, of }: { at: number; of: number }): Markup =>
  html`<div class="dots" aria-hidden="true">${Array.from({ length: of }, (_, i) => html`<i${i === at && (' class="on"' as Markup)}></i>`)}</div>`;

/** `again` draws this screen anew: another language may come while somebody stands at it. */
export function showScreen(
  run: Run,
  again: () => void,
  { view: showing, step, head, title, line, body, dots, note, foot }: SetupScreen,
): void {
  const heading = `${run}title`;
  const inside = html`<div class="asked-head">${head}</div>
    <h2 class="asked-title" id="${esc(heading)}" tabindex="-1">${esc(title)}</h2>${line && html`<p>${esc(line)}</p>`}
    <div class="asked-body">${body}${dots && dotsHTML(dots)}${note && html`<p class="fnote">${esc(note)}</p>`}</div>${foot && html`<div class="asked-foot">${foot}</div>`}`;
  const next = shown[run] !== step;
  if (run === 'setup') view = showing;
  shown[run] = step;
  const panel = openPanel(run);
  if (!panel) {
    const id = run === 'setup' ? 'setupcard' : `${run}sheet`;
    mountSheet(
      run,
      () =>
        html`<section class="onboard" id="${esc(id)}" aria-labelledby="${esc(heading)}">${inside}</section>`,
      { onDismiss: stay },
    );
    redrawBy(run, again);
    settle(run);
    return;
  }
  repaintSheet(run, () => inside);
  redrawBy(run, again);
  if (!next) return;
  settle(run);
  panel.scrollTop = 0;
  document.getElementById(heading)?.focus({ preventScroll: true });
}
