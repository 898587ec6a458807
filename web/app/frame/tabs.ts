// The tab bar, in its two forms, and the head that the Progress screens share.
import { type FilledIcon, icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { navFourOn } from '../core/flags.ts';
import { helpMark } from './help-mark.ts';
import { nodesOf } from './paint.ts';
import { navTabOf, PROGRESS_SEGS, TAB } from './tab.ts';

interface Tab {
  tab: string;
  label: string;
  ph: FilledIcon;
}

/** Labels are looked up when drawn, so they are in the language of the moment. */
const navFourTabs = (): Tab[] => [
  { tab: 'now', label: t('nav.now'), ph: 'sun' },
  { tab: 'plan', label: t('nav.plan'), ph: 'calendar-blank' },
  { tab: 'tasks', label: t('nav.tasks'), ph: 'list-checks' },
  { tab: 'progress', label: t('v2.nav.progress'), ph: 'sun-horizon' },
];

const NAV_SIX = (): Tab[] => [
  { tab: 'now', label: t('nav.now'), ph: 'clock' },
  { tab: 'plan', label: t('nav.plan'), ph: 'calendar-blank' },
  { tab: 'tasks', label: t('nav.tasks'), ph: 'list-bullets' },
  { tab: 'insights', label: t('nav.insights'), ph: 'chart-line-up' },
  { tab: 'story', label: t('nav.story'), ph: 'book-open' },
  { tab: 'challenges', label: t('nav.challenges'), ph: 'trophy' },
];

/** The outline shows at rest and the filled icon on the current tab: that is the whole of the active look. */
const navButtonHTML = ({ tab, label, ph }: Tab): Markup =>
  html`<button type="button" data-tab="${esc(tab)}" aria-label="${esc(label)}" ${press('go', tab)}>${icon(
    ph,
    {
      size: 24,
      cls: 'nav-ic nav-ic--o',
    },
  )}${icon(ph, { size: 24, fill: true, cls: 'nav-ic nav-ic--f' })}<span>${esc(label)}</span></button>`;

const navSixHTML = (): Markup => html`${NAV_SIX().map(navButtonHTML)}`;

/** What the bar was last drawn from: its form and its labels. */
let drawn = '';

export function paintNav(): void {
  const nav = document.querySelector('#app > nav');
  if (!nav) return;
  const four = navFourOn();
  const buttons = four ? html`${navFourTabs().map(navButtonHTML)}` : navSixHTML();
  if (buttons !== drawn) {
    nav.replaceChildren(nodesOf(buttons));
    nav.toggleAttribute('data-four', four);
    drawn = buttons;
  }
  const current = navTabOf(TAB);
  for (const button of nav.querySelectorAll<HTMLElement>('[data-tab]')) {
    const on = button.dataset['tab'] === current;
    button.classList.toggle('on', on);
    if (on && four) button.setAttribute('aria-current', 'page');
    else button.removeAttribute('aria-current');
  }
}

/** On a screen of the Progress tab its title and the way to the others; else nothing. */
export function progressHead(): Markup {
  if (!navFourOn() || !PROGRESS_SEGS.includes(TAB)) return NONE;
  const title = esc(t('v2.nav.progress'));
  const labels: Record<string, string> = {
    story: t('nav.story'),
    insights: t('nav.insights'),
    challenges: t('nav.challenges'),
  };
  return html`<header class="screen-head"><div class="titled"><h1 class="screen-title">${title}</h1>${helpMark()}</div><div class="seg" role="group" aria-label="${title}">${PROGRESS_SEGS.map(
    (seg) =>
      html`<button type="button"${seg === TAB && (' class="on" aria-current="page"' as Markup)} ${press('go', seg)}>${esc(labels[seg] ?? '')}</button>`,
  )}</div></header>`;
}
