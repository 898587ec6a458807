// What every section of the front page is drawn with.
import { esc, html, type Markup } from '../app/base/markup.ts';
import { type Scene, vignette } from './scenes.ts';
import { WORDS, type Word } from './words.ts';

/** One language's copy of the page. */
export interface Copy {
  lang: string;
  /** Where Tolvek is found. */
  site: string;
  /** How this language writes dates and amounts. */
  locale: string;
  /** What it will cost, in euros; null while nothing is to be said of money. */
  prices: { month: number; year: number } | null;
  say(english: string): string;
  /** Where a link of this site leads from this copy. */
  to(address: string): string;
  /** What a deployment has filled in. */
  facts: ReadonlySet<string>;
}

export const text = ({ say }: Pick<Copy, 'say'>, word: Word): Markup => esc(say(WORDS[word]));

/** A text with what it leans on and its links. */
export const rich = (copy: Pick<Copy, 'say' | 'to'>, word: Word): Markup =>
  text(copy, word)
    .replace(/\*(.+?)\*/g, '<em>$1</em>')
    .replace(
      /\[(.+?)\]\((.+?)\)/g,
      (_, shown: string, address: string) => `<a href="${copy.to(address)}">${shown}</a>`,
    ) as Markup;

export const link = (copy: Copy, address: string, word: Word): Markup =>
  html`<a href="${esc(copy.to(address))}">${text(copy, word)}</a>`;

/** The way in: an account for a visitor, the application for whoever is signed in. */
export const wayIn = (copy: Copy): Markup =>
  html`<a class="btn btn--primary" href="${esc(copy.to('/login#register'))}"><span class="when-out">${text(copy, 'begin')}</span><span class="when-in">${text(copy, 'open')}</span></a>`;

/** The harbour as it looks by day, and by night for whoever reads in the dark. */
export const harbourPicture = (): Markup =>
  html`<div class="harbour-pic hero-pic harbour harbour--stitch" data-surface="harbour" data-season="return" aria-hidden="true">{{showcase}}{{night}}</div>`;

export const section = (
  copy: Copy,
  id: string,
  [over, title, sub]: readonly [Word, Word, Word?],
  body: Markup,
  band = false,
): Markup => html`<section id="${esc(id)}" aria-labelledby="${esc(id)}-h"${band && html` class="band"`}>
<div class="page-x">
<header><p class="over">${text(copy, over)}</p>
<h2 id="${esc(id)}-h">${rich(copy, title)}</h2>${
  sub &&
  html`
<p>${text(copy, sub)}</p>`
}</header>
${body}
</div>
</section>
`;

export const picture = (scene: Scene, more = ''): Markup => vignette(scene, more) as Markup;

/** Pictures with their names under them. */
export const pictures = (
  copy: Copy,
  items: readonly (readonly [Scene, Word])[],
  kind: string,
  heads = true,
): Markup =>
  html`<ul class="pictures pictures--${esc(kind)}">${items.map(
    ([scene, word]) =>
      html`<li>${picture(scene)}${heads ? html`<h3>${text(copy, word)}</h3>` : html`<p>${text(copy, word)}</p>`}</li>
`,
  )}</ul>`;
