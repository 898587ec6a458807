// The intro: what is hardest, and then a few cards that each show one part of Tolvek on invented work.
import { board } from '../base/board.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { type SetupScreen, showScreen } from '../setup/screen.ts';
import { openSheet } from '../tasks/add-sheet.ts';
import { beforeAfterHTML, tourDemo } from './samples.ts';
import { TOUR_STEPS } from './slides.ts';
import { blocks } from './there.ts';

/**
 * The rows of the question, in the order shown. An id is what S.pains stores, and it also
 * completes the keys under onboarding.pain, so changing one loses earlier picks and means renaming
 * four texts: fix, why, before and after.
 */
const PAINS = [
  { id: 'start', title: 'onboarding.startingHard', line: 'onboarding.startingDesc' },
  { id: 'quit', title: 'onboarding.oneBadDay', line: 'onboarding.oneBadDayDesc' },
  { id: 'choose', title: 'onboarding.tooMuchChoice', line: 'onboarding.tooMuchChoiceDesc' },
  { id: 'plan', title: 'onboarding.cannotPlan', line: 'onboarding.cannotPlanDesc' },
  { id: 'distract', title: 'onboarding.startThenDrift', line: 'onboarding.startThenDriftDesc' },
] as const;
type PainId = (typeof PAINS)[number]['id'];

const AFTER_MS = 260;

/** 0 is the question, from 1 on the cards. */
let introStep = 0;
/**
 * What the answer card speaks to. It is set on entering the cards, by painsDone and replayTour,
 * and stays put while they are paged through.
 */
let introPain: PainId = 'start';

/**
 * Filtered anew at each call. introStep counts within this list, not within TOUR_STEPS: if the
 * second of five steps isn't there, introStep 2 shows the third.
 */
const cards = () => TOUR_STEPS.filter(({ there }) => !there || there());
/**
 * No pick at all, or a first pick that PAINS doesn't know, falls back to 'start', as when somebody
 * who skipped the question replays the intro.
 */
const firstPain = (): PainId => PAINS.find(({ id }) => id === S.pains?.[0])?.id ?? 'start';

/** In a screen's corner: the way out, or back to the question. */
const aside = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${does}>${esc(label)}</button>`;

function introAsk(): SetupScreen {
  const picked = S.pains ?? [];
  const rows = PAINS.map(
    ({ id, title, line }) =>
      html`<li><button type="button" role="checkbox" aria-checked="${esc(String(picked.includes(id)))}" ${press('togglePain', id)}><span><b>${esc(t(title))}</b><small>${esc(t(line))}</small></span></button></li>`,
  );
  return {
    step: 'pains',
    head: html`<span></span>${aside(t('buttons.skipLookAround'), press('finishOnboard', true))}`,
    title: t('onboarding.hardestPart'),
    line: t('onboarding.hardestPartNote'),
    body: html`<ul class="setmenu pains">${rows}</ul>`,
    foot: html`<button type="button" class="btn btn--primary" ${press('painsDone')}${!picked.length && (' disabled' as Markup)}>${esc(t(picked.length ? 'buttons.next' : 'buttons.pickAtLeastOne'))}</button>`,
  };
}

/** The first card answers what was picked. Where nothing can be held shut, drifting has another answer. */
function answer(): Pick<SetupScreen, 'title' | 'line' | 'body'> {
  // 'drift' is no PainId: it is only a set of texts, chosen here and not stored. With 'distract'
  // picked and blocks() false, the title comes from onboarding.pain.drift.fix.
  const pain = introPain === 'distract' && !blocks() ? 'drift' : introPain;
  const of = (part: 'fix' | 'why' | 'before' | 'after') => t(`onboarding.pain.${pain}.${part}`);
  return {
    title: of('fix'),
    line: of('why'),
    body: html`${beforeAfterHTML(of('before'), of('after'))}<p class="fnote">${esc(t('onboarding.onePartOfIt'))}</p>`,
  };
}

function introShow(all: ReturnType<typeof cards>, card: ReturnType<typeof cards>[number]): SetupScreen {
  const first = introStep === 1;
  const { title, line, body } =
    card.id === 'answer'
      ? answer()
      : {
          title: t(`onboarding.tour.${card.id}.t`),
          line: t(`onboarding.tour.${card.id}.b`),
          body: tourDemo(card.demo),
        };
  return {
    step: card.id,
    head: html`<svg class="introic" viewBox="0 0 24 24" width="32" height="32" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${card.icon as Markup}</svg>${
      first
        ? aside(t('buttons.somethingElseIsHarder'), press('introAgain'))
        : aside(t('buttons.skipTheRest'), press('finishOnboard', true))
    }`,
    title,
    line,
    body,
    dots: { at: introStep - 1, of: all.length },
    foot: html`${!first && html`<button type="button" class="btn btn--tertiary" ${press('tourBack')}>${esc(t('buttons.back'))}</button>`}<button type="button" class="btn btn--primary" ${press('tourNext')}>${esc(t('buttons.next'))}</button>`,
  };
}

function showIntro(): void {
  const all = cards();
  // At step 0 this looks up index -1, which is undefined, so the question is shown. A step past
  // the end of the list would land there too.
  const card = all[introStep - 1];
  showScreen('ob', showIntro, card ? introShow(all, card) : introAsk());
}

export function togglePain(id: string): void {
  const picked = S.pains ?? [];
  // Order matters: a new pick goes to the end, and the first one decides the answer card. With
  // 'quit' and 'plan' picked, unticking 'quit' leaves 'plan' as the first, and S.pain follows.
  S.pains = picked.includes(id) ? picked.filter((x) => x !== id) : [...picked, id];
  S.pain = S.pains[0] ?? null;
  save();
  showIntro();
}

export function painsDone(): void {
  if (!S.pains?.length) return;
  introPain = firstPain();
  introStep = 1;
  showIntro();
}

export function tourNext(): void {
  // On the fourth of four cards this ends the intro and leaves introStep at 4. The list is counted
  // afresh, and >= also holds if it has become shorter.
  if (introStep >= cards().length) {
    finishOnboard(false);
    return;
  }
  introStep++;
  showIntro();
}

export function tourBack(): void {
  if (introStep > 1) introStep--;
  showIntro();
}

/** Back to the question. */
export function introAgain(): void {
  introStep = 0;
  showIntro();
}

/** What is left of the first run goes on after it. */
export function finishOnboard(lookAround: boolean): void {
  closeOverlay('ob');
  setTimeout(() => {
    // Read when the timer fires, not when the button is pressed. While either flag is missing,
    // lookAround makes no difference; only with both set does it decide whether openSheet runs.
    if (!S.acctSetup || !S.obqDone) board.maybeOnboard?.();
    else if (!lookAround) openSheet();
  }, AFTER_MS);
}

export function replayTour(): void {
  closeOverlay('man');
  closeOverlay('set');
  // The question is passed over: the stored picks answer it, and the cards start at the first.
  introPain = firstPain();
  introStep = 1;
  setTimeout(showIntro, AFTER_MS);
}
