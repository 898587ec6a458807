// Painting: the current screen first, then all that stands on every screen. Also the way from tab to tab.

import { board } from '../base/board.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { painting } from '../base/once.ts';
import { numberText, t } from '../base/words.ts';
import { calmOn } from '../core/calm.ts';
import { navFourOn, redesignOn } from '../core/flags.ts';
import { accountAwaited } from '../core/known.ts';
import { S } from '../core/state.ts';
import { rewardsHidden } from './appearance.ts';
import { pushTab } from './history.ts';
import { paintLangBtn } from './language.ts';
import { screenHead } from './page.ts';
import { focusIn, nodesOf } from './paint.ts';
import { quietly } from './quietly.ts';
import { mainSlot } from './slot.ts';
import { landOn, setTab, TAB } from './tab.ts';
import { paintNav } from './tabs.ts';

/** True only while a step back is putting a tab back: it must not add the entry it is using up. */
let TAB_BACK = false;

export function go(tab: string): void {
  quietly(() => board.demoTabViewed?.(tab));
  const screen = landOn(tab);
  if (screen !== TAB && !TAB_BACK) pushTab(screen);
  const arrived = screen !== TAB;
  setTab(screen);
  quietly(() => board.gaPage?.(screen));
  if (screen === 'plan') void loadTogether();
  paintNav();
  render();
  // Pressed again, the tab leads out of the one that is open.
  if (!arrived && screen === 'challenges') board.chCloseOne?.();
  if (arrived) window.scrollTo(0, 0);
  // The screen settles before it is explained.
  setTimeout(() => quietly(() => board.coachForTab?.(screen)), 420);
}

/** The Plan tab shows what was planned with others: asked for on arriving, and painted if still looked at. */
async function loadTogether(): Promise<void> {
  try {
    await board.loadBuddies?.();
    await board.loadPlans?.();
    if (TAB === 'plan') render();
  } catch {
    // The tab stands without them.
  }
}

/** Back with nothing open: shows the tab that the history entry names. */
export function tabBack(tab: string): void {
  if (tab === TAB) return;
  TAB_BACK = true;
  try {
    go(tab);
  } finally {
    TAB_BACK = false;
  }
}

const SCREENS = {
  now: 'renderNow',
  tasks: 'renderTasks',
  plan: 'renderPlan',
  insights: 'renderInsights',
  challenges: 'renderChallenges',
  story: 'renderStory',
} as const;
type Screen = keyof typeof SCREENS;

const shown = (): Screen => (Object.hasOwn(SCREENS, TAB) ? (TAB as Screen) : 'story');

/** A screen that cannot be drawn still says its name, and one honest line. */
const instead = (line: string): Markup => html`${screenHead(t(`nav.${shown()}`))}<p>${esc(line)}</p>`;

function paintScreen(): void {
  const draw = board[SCREENS[shown()]];
  if (!draw || accountAwaited()) {
    mainSlot().innerHTML = instead(t(draw ? 'common.loading' : 'v2.frame.notYet'));
    return;
  }
  try {
    draw();
  } catch (error) {
    console.error(error);
    mainSlot().innerHTML = instead(t('v2.frame.failed'));
  }
}

/** What stands on every screen, whatever the screen itself drew. One that fails takes nothing else along. */
const STRIPS: (() => void)[] = [
  paintEmailNag,
  () => board.paintDemoBar?.(),
  () => board.paintModeStrip?.(),
  () => board.paintSessMini?.(),
  () => board.paintCalm?.(),
  paintSOSLink,
  paintNav,
  paintHeadControls,
  () => board.paintCoachLine?.(),
  // Measures, so it comes when all else stands: the page is then laid out once.
  paintHarbourHead,
];

/** Repaints the screen and the frame. For what a person did; work in the background asks by `requestRender`. */
export const render = (): void => painting(paintAll);

function paintAll(): void {
  quietly(() => document.documentElement.toggleAttribute('data-redesign', redesignOn()));
  quietly(() => board.sendNextUp?.());
  const main = document.getElementById('main');
  if (main) main.dataset['screen'] = TAB;
  paintScreen();
  for (const strip of STRIPS) quietly(strip);
}

let renderQueued = false;

/** One repaint on the next frame, however often it is asked for until then. */
export function requestRender(): void {
  if (renderQueued) return;
  renderQueued = true;
  const run = () => {
    renderQueued = false;
    quietly(render);
  };
  // A hidden page has no frames.
  if (document.hidden) setTimeout(run, 16);
  else requestAnimationFrame(run);
}

/** Puts a strip's element into the slot, or takes it away; left alone while it says the same. */
export function keepStrip(
  cls: string,
  markup: Markup,
  last: string | null,
  place: (el: Element) => void,
): string | null {
  const main = document.getElementById('main');
  if (!main) return last;
  const there = main.querySelector(`:scope > .${cls}`);
  // It may have been there before the picture, which then follows it.
  const above = there?.nextElementSibling?.classList.contains('harbour--hero');
  if (there && markup && markup === last && !above) return last;
  const refocus = there?.contains(document.activeElement) ? focusIn(main) : undefined;
  for (const old of main.querySelectorAll(`.${cls}`)) old.remove();
  const el = markup && nodesOf(markup).firstElementChild;
  if (el) place(el);
  refocus?.();
  return markup || null;
}

/** A strip's place: under the harbour picture, never above it. */
export function underHarbour(el: Element): void {
  const first = document.querySelector('#main > :first-child');
  if (first?.classList.contains('harbour--hero')) first.after(el);
  else document.getElementById('main')?.prepend(el);
}

let lastNagHTML: string | null = null;

/** The bar about an address that isn't confirmed. While everything is too much, it waits. */
function paintEmailNag(): void {
  const nag = (!calmOn() && board.emailNagHTML?.()) || ('' as Markup);
  lastNagHTML = keepStrip('emailnag', nag, lastNagHTML, underHarbour);
}

let lastSOSHTML: string | null = null;

export const sosLink = (): Markup =>
  html`<button class="btn btn--tertiary sos-link sos-btn" type="button" ${press('openSOS')}>${esc(t('crisis.needHelpNow'))}</button>`;

/** The way to the help lines is the last thing on every screen, exactly once. */
function paintSOSLink(): void {
  const main = document.getElementById('main');
  if (!main) return;
  const links = main.querySelectorAll('.sos-link');
  if (links.length !== 1 || links[0] !== main.lastElementChild) lastSOSHTML = null;
  lastSOSHTML = keepStrip('sos-link', sosLink(), lastSOSHTML, (el) => main.append(el));
}

const hero = (): Element | null =>
  TAB === 'now' ? document.querySelector('#main > .harbour--hero:not([data-sec-off])') : null;

/** Over the harbour picture the header takes the picture's ground, until the picture has scrolled away. */
function paintHarbourHead(): void {
  const header = document.querySelector<HTMLElement>('#app > header');
  if (!header) return;
  if (hero()) header.dataset['surface'] = 'harbour';
  else delete header.dataset['surface'];
  // Measured when the page is laid out anyway: in the middle of a repaint that would happen twice.
  requestAnimationFrame(paintPast);
}

/** So much of the picture is land and water: dark words can't be read on it. */
const LAND = 0.45;

export function paintPast(): void {
  const header = document.querySelector('#app > header');
  const picture = window.scrollY > 0 && hero()?.getBoundingClientRect();
  const past =
    header && picture && picture.bottom - picture.height * LAND < header.getBoundingClientRect().bottom;
  header?.toggleAttribute('data-past', Boolean(past));
}

const hide = (id: string, hidden: boolean) => {
  const el = document.getElementById(id);
  if (el) el.hidden = hidden;
};

function paintHeadControls(): void {
  const coins = navFourOn() && !rewardsHidden() && !accountAwaited();
  hide('hdrcoins', !coins);
  if (coins) paintCoins(false);
  hide('pfab', !navFourOn());
  paintLangBtn();
  board.paintMailDot?.();
  board.placeSyncDot?.();
}

export function paintCoins(bump: boolean): void {
  const say = (id: string, text: string) => {
    const el = document.getElementById(id);
    if (el && el.textContent !== text) el.textContent = text;
  };
  const coins = numberText(Math.round(S.coins || 0));
  say('coinval', coins);
  say('hdrcoinsn', coins);
  if (!bump) return;
  const wallet = document.getElementById('coins');
  wallet?.classList.add('bump');
  setTimeout(() => wallet?.classList.remove('bump'), 520);
}
