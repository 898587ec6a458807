// The front page, drawn while the site is built: whole and readable before any script runs.
import { esc, html, type Markup } from '../app/base/markup.ts';
import { ambient } from './ambient.ts';
import { whatPlay } from './cards.ts';
import { type Copy, harbourPicture, link, picture, pictures, rich, section, text, wayIn } from './draw.ts';
import { tryInside } from './inside.ts';
import { lockScreen } from './lock-screen.ts';
import { nowPreview } from './preview.ts';
import { priceAnswer, priceLine, priceSection } from './prices.ts';
import type { Scene } from './scenes.ts';
import type { Word } from './words.ts';

const EVERYDAY = [
  ['freeze', 'freeze'],
  ['time', 'time'],
  ['hungry', 'hungry'],
  ['pile', 'pile'],
  ['break', 'break'],
  ['gap', 'gap'],
] as const;

const CARE = [
  ['eat', 'eat'],
  ['sleep', 'sleep'],
  ['meds', 'meds'],
  ['rest', 'rest'],
  ['cycle', 'cycle'],
] as const;

const STEPS: readonly [Scene, Word, Word][] = [
  ['now', 'nowWhen', 'now'],
  ['later', 'laterWhen', 'later'],
  ['goal', 'goalWhen', 'goal'],
  ['week', 'weekWhen', 'week'],
];

const FOR: readonly [string, Word][] = [
  ['/tolvek-for-adhd', 'adhd'],
  ['/tolvek-for-under-18', 'young'],
  ['/tolvek-for-adults', 'adults'],
  ['/tolvek-for-work', 'work'],
  ['/tolvek-for-seniors', 'seniors'],
];

function hero(copy: Copy): Markup {
  // Whoever is signed in would open their own account where a sample is promised.
  const trial = copy.facts.has('demo')
    ? html`<a class="btn btn--secondary when-out" href="/demo">${text(copy, 'demo')}</a>`
    : html`<a class="btn btn--secondary when-out" href="#what">${text(copy, 'tryHere')}</a>`;
  return html`<section class="hero" aria-labelledby="hero-h">
<div class="page-x">
<div class="hero-say">
<p class="over">${text(copy, 'eyebrow')}</p>
<h1 id="hero-h">${rich(copy, 'headline')}</h1>
<p class="lead">${text(copy, 'sub')}</p>
<div class="btns">${wayIn(copy)}${trial}</div>
${priceLine(copy)}
<ul class="promises"><li>${text(copy, 'noStreaks')}</li><li>${text(copy, 'offline')}</li></ul>
</div>
${harbourPicture()}
${nowPreview(copy)}
</div>
</section>
`;
}

const how = (copy: Copy) =>
  html`<ol class="pictures pictures--how">${STEPS.map(
    ([scene, when, title], i) =>
      html`<li>${picture(scene)}<p class="when">${i + 1} · ${text(copy, when)}</p><h3>${text(copy, title)}</h3></li>
`,
  )}</ol>`;

function where(copy: Copy): Markup {
  // Asked for also where there is no program: a language has to know it before there is one.
  const program = html`
<p>${rich(copy, 'whereDesktop')}</p>`;
  return html`<div class="where"><div><ul class="pills">${['iPhone', 'iPad', 'Android', 'Mac', 'Windows'].map((name) => html`<li>${esc(name)}</li>`)}</ul>
<p>${rich(copy, 'whereBrowser')}</p>${copy.facts.has('desktop') && program}</div>${lockScreen(copy)}</div>`;
}

const audiences = (copy: Copy) => html`<div class="for">
<div class="card for-first"><div><h3>${link(copy, '/tolvek-for-students', 'students')}</h3><p>${text(copy, 'studentsLine')}</p></div>${picture('go')}</div>
<div><h3 class="for-also">${text(copy, 'others')}</h3><ul class="pills">${FOR.map(([address, word]) => html`<li>${link(copy, address, word)}</li>`)}</ul></div>
</div>`;

function questions(copy: Copy): Markup {
  const program = html` ${text(copy, 'deviceDesktop')}`;
  const device = html`${text(copy, 'deviceA')}${copy.facts.has('desktop') && program}`;
  const all: readonly [Word, Markup][] = [
    ['whoQ', text(copy, 'whoA')],
    ['dayQ', text(copy, 'dayA')],
    ['deviceQ', device],
    ['dataQ', text(copy, 'dataA')],
    ['freeQ', priceAnswer(copy)],
  ];
  return html`<div class="faq">${all.map(
    ([question, answer]) =>
      html`<details name="faq"><summary><h3>${text(copy, question)}</h3></summary><p>${answer}</p></details>
`,
  )}</div>
<p class="more">${link(copy, '/answers', 'moreAnswers')} ${link(copy, '/articles', 'articles')} ${link(copy, '/tolvek-vs-focus-timer', 'versus')}</p>`;
}

const end = (copy: Copy) => html`<section id="start" aria-labelledby="start-h">
<div class="page-x"><div class="end"><h2 id="start-h">${text(copy, 'end')}</h2><p>${text(copy, 'endSub')}</p>${wayIn(copy)}${priceLine(copy)}</div></div>
</section>
`;

/** What stands between the site's header and footer. */
export const frontPage = (copy: Copy): Markup => html`${ambient()}<main id="main" class="front" tabindex="-1">
${hero(copy)}${section(copy, 'everyday', ['everydayOver', 'everyday'], pictures(copy, EVERYDAY, 'six'))}${whatPlay(copy)}${tryInside(copy)}${section(copy, 'how', ['howOver', 'how'], how(copy), true)}${section(copy, 'wellbeing', ['careOver', 'care'], html`${pictures(copy, CARE, 'five', false)}<p class="note">${text(copy, 'careNote')}</p>`)}${section(copy, 'where', ['whereOver', 'where'], where(copy))}${section(copy, 'for', ['whoOver', 'who'], audiences(copy), true)}${section(copy, 'faq', ['faqOver', 'faq', 'faqSub'], questions(copy))}${priceSection(copy)}${end(copy)}</main>`;
