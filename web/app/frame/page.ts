// The pieces that every screen is built from: a titled region, two columns, a screen's head.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { helpMark } from './help-mark.ts';
import { part } from './paint.ts';
import { progressHead } from './tabs.ts';

/** A titled group. Without a body nothing is drawn, without a title no head. Texts are plain, markup is markup. */
export function region(
  title: string,
  body: Markup,
  look: { open?: boolean; cls?: string; aside?: string; act?: Markup } = {},
): Markup {
  if (!body) return NONE;
  const cls = ['region', look.open && 'region--open', look.cls].filter(Boolean).join(' ');
  const head =
    title &&
    html`<div class="region-head"><h2 class="section-h">${esc(title)}</h2>${
      look.aside && html`<span class="region-aside">${esc(look.aside)}</span>`
    }${look.act}</div>`;
  return html`<section class="${esc(cls)}">${head}${body}</section>`;
}

/** One or two columns. On a narrow screen the second follows the first: the order written is the order read. */
export function page(main: Markup, side?: Markup): Markup {
  return html`<div class="page${side && (' page--split' as Markup)}"><div class="page-main">${part('main', main)}</div>${
    side && html`<aside class="page-side">${part('side', side)}</aside>`
  }</div>`;
}

/** A screen's title, and under it the one fact worth knowing first. */
export function screenHead(title: string, sub = ''): Markup {
  return (
    progressHead() ||
    html`<header class="screen-head"><div class="titled"><h1 class="screen-title">${esc(title)}</h1>${helpMark()}</div>${
      sub && html`<p class="region-aside">${esc(sub)}</p>`
    }</header>`
  );
}
