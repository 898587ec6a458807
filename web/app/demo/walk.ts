// The walkthrough: Tolvek plays itself on the invented week, one step and one sentence at a time.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { walkOn } from '../core/demo.ts';
import { layers } from '../frame/history.ts';
import { paint } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { go } from '../frame/render.ts';
import { closeTop } from '../frame/sheets.ts';
import { closePlanMore } from '../plan/tools.ts';
import { walkEndSession } from './walk-session.ts';
import { type ChapterId, isChapter, type WalkStep, walkList } from './walk-steps.ts';

/** How long a step stays. */
const WALK_MS = 7000;
const START_MS = 600;
const OPEN_MS = 250;
const AIM_MS = 600;

let WALK: WalkStep[] = [];
let walkAt = -1;
let walkT: ReturnType<typeof setTimeout> | undefined;
let walkPaused = false;
/** What a step still has to do. Gone with it. */
let pending: ReturnType<typeof setTimeout>[] = [];

function walkChapter(): ChapterId | '' {
  const named = /[?&]ch=([a-z]+)(?:&|$)/.exec(location.search)?.[1];
  return isChapter(named) ? named : '';
}

/** Escape leaves all of it, also from a step that would stay, such as a session. */
function hearEscape(event: KeyboardEvent): void {
  if (event.key !== 'Escape') return;
  event.stopImmediatePropagation();
  walkDone();
}

export function walkStart(): void {
  if (!walkOn()) return;
  addEventListener('keydown', hearEscape, { capture: true });
  WALK = walkList(walkChapter());
  document.documentElement.setAttribute('data-tour', '1');
  setTimeout(() => walkShow(0), START_MS);
}

/** Takes away what the last step left on the screen. */
function walkClear(): void {
  for (const timer of pending) clearTimeout(timer);
  pending = [];
  quietly(walkEndSession);
  closePlanMore();
  for (let i = 0; i < 8 && closeTop(); i++);
  // What is on its way out would lie over what comes now.
  for (const layer of document.querySelectorAll('#overlays > [data-closing]')) layer.remove();
}

function walkAim(at?: string): void {
  const all = at ? [...document.querySelectorAll(at)] : [];
  // Where something has a place for each size of text, the one that shows is meant.
  const target = all.find((each) => each.checkVisibility()) ?? all[0];
  if (target) {
    target.closest('details')?.setAttribute('open', '');
    target.scrollIntoView({ block: 'center' });
  } else if (!layers().length) window.scrollTo(0, 0);
}

function walkShow(index: number): void {
  walkAt = Math.max(0, Math.min(WALK.length - 1, index));
  const step = WALK[walkAt];
  if (!step) return;
  walkClear();
  quietly(() => go(step.go));
  const { run, at } = step;
  if (run) pending.push(setTimeout(() => quietly(run), OPEN_MS));
  pending.push(setTimeout(() => walkAim(at), run ? AIM_MS : OPEN_MS));
  paintWalkBar();
  wait();
}

function wait(): void {
  clearTimeout(walkT);
  if (!walkPaused) walkT = setTimeout(walkNext, WALK_MS);
}

export function walkNext(): void {
  if (walkAt >= WALK.length - 1) walkDone();
  else walkShow(walkAt + 1);
}

export const walkBack = (): void => walkShow(walkAt - 1);

export function walkPause(): void {
  walkPaused = !walkPaused;
  wait();
  paintWalkBar();
}

/** The page around the frame closes it. Opened by itself, the walkthrough leads to the application. */
export function walkDone(): void {
  clearTimeout(walkT);
  const chapter = walkChapter();
  if (window.parent === window) location.href = '/app.html';
  else window.parent.postMessage(`tolvek-tour-done${chapter && `:${chapter}`}`, location.origin);
}

function barHTML(): Markup {
  const step = WALK[walkAt] as WalkStep;
  const last = walkAt === WALK.length - 1;
  const button = (label: string, act: Markup, cls = 'btn--tertiary') =>
    html`<button type="button" class="btn btn--small ${cls as Markup}" ${act}>${esc(label)}</button>`;
  return html`<div class="tourline"><p aria-live="polite">${esc(t(step.t))}</p><button type="button" class="btn-icon" aria-label="${esc(t('buttons.close'))}" ${press('walkDone')}>${icon('x')}</button></div>
    <div class="tourline"><span class="num">${esc(t('v2.tour.count', { n: walkAt + 1, total: WALK.length }))}</span><button type="button" class="btn btn--small btn--tertiary"${!walkAt && (' disabled' as Markup)} ${press('walkBack')}>${esc(t('buttons.back'))}</button>${button(t(walkPaused ? 'v2.tour.play' : 'v2.tour.pause'), press('walkPause'))}${
      last
        ? button(t('v2.tour.done'), press('walkDone'), 'btn--primary')
        : button(t('buttons.next'), press('walkNext'), 'btn--primary')
    }</div>`;
}

function paintWalkBar(): void {
  let bar = document.getElementById('tourbar');
  if (!bar) {
    bar = document.createElement('section');
    bar.id = 'tourbar';
    bar.className = 'deep';
    bar.dataset['beside'] = '1';
    bar.ariaLabel = t('v2.tour.title');
    document.body.append(bar);
  }
  // What the caption is about, for whoever looks whether it is there.
  bar.dataset['at'] = WALK[walkAt]?.at ?? '';
  paint(bar, barHTML());
  // Pause and Next are what somebody at a keyboard needs here, and the frame has no focus of its own.
  if (!bar.contains(document.activeElement)) bar.querySelector<HTMLElement>('.btn--primary')?.focus();
}
