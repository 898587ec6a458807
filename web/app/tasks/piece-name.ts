// The name of a piece of work as a screen shows it.
import { esc, html, type Markup } from '../base/markup.ts';
import { PIECE } from './piece-names.ts';

/** "(1 of 4)" stays on one line. */
export function nameHTML(name: string): Markup {
  const [, whole, count] = PIECE.exec(name) ?? [];
  return whole && count ? html`${esc(whole)} <span class="piece">${esc(count)}</span>` : esc(name);
}
