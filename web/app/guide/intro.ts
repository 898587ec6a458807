// The intro: what is hardest, and then a few cards that each show one part of Tolvek on invented work.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { openSheet } from '../tasks/add-sheet.ts';
import { beforeAfterHTML, tourDemo } from './samples.ts';
import { TOUR_STEPS } from './slides.ts';
import { blocks } from './there.ts';

export const PAINS = [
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
let introPain: PainId = 'start';

const cards = () => TOUR_STEPS.filter(({ there }) => !there || there());
const firstPain = (): PainId => PAINS.find(({ id }) => id === S.pains?.[0])?.id ?? 'start';

function introAsk(): Markup {
  const picked = S.pains ?? [];
  const rows = PAINS.map(
    ({ id, title, line }) =>
      html`<li><button type="button" role="checkbox" aria-checked="${esc(String(picked.includes(id)))}" ${press('togglePain', id)}><span><b>${esc(t(title))}</b><small>${esc(t(line))}</small></span></button></li>`,
  );
  return html`<h2 id="obt">${esc(t('onboarding.hardestPart'))}</h2><p>${esc(t('onboarding.hardestPartNote'))}</p><ul class="setmenu pains">${rows}</ul>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('painsDone')}${!picked.length && (' disabled' as Markup)}>${esc(t(picked.length ? 'buttons.next' : 'buttons.pickAtLeastOne'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('finishOnboard', true)}>${esc(t('buttons.skipLookAround'))}</button></div>`;
}

/** The first card answers what was picked. Where nothing can be held shut, drifting has another answer. */
function answerHTML(): Markup {
  const pain = introPain === 'distract' && !blocks() ? 'drift' : introPain;
  return html`<h2 id="obt">${esc(t(`onboarding.pain.${pain}.fix`))}</h2><p>${esc(t(`onboarding.pain.${pain}.why`))}</p>${beforeAfterHTML(t(`onboarding.pain.${pain}.before`), t(`onboarding.pain.${pain}.after`))}<p class="fnote">${esc(t('onboarding.onePartOfIt'))}</p>`;
}

function introShow(): Markup {
  const all = cards();
  const card = all[introStep - 1];
  if (!card) return NONE;
  const first = introStep === 1;
  const body =
    card.id === 'answer'
      ? answerHTML()
      : html`<h2 id="obt">${esc(t(`onboarding.tour.${card.id}.t`))}</h2><p>${esc(t(`onboarding.tour.${card.id}.b`))}</p>${tourDemo(card.demo)}`;
  const dots = all.map((_, i) => html`<i${i === introStep - 1 && (' class="on"' as Markup)}></i>`);
  return html`<svg class="introic" viewBox="0 0 24 24" width="40" height="40" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${card.icon as Markup}</svg>
    ${body}<div class="dots" aria-hidden="true">${dots}</div>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('tourNext')}>${esc(t('buttons.next'))}</button>${
      first
        ? html`<button type="button" class="btn btn--tertiary btn--full" ${press('introAgain')}>${esc(t('buttons.somethingElseIsHarder'))}</button>`
        : html`<button type="button" class="btn btn--tertiary btn--full" ${press('tourBack')}>${esc(t('buttons.back'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('finishOnboard', true)}>${esc(t('buttons.skipTheRest'))}</button>`
    }</div>`;
}

function showIntro(): void {
  const body = () => (introStep ? introShow() : introAsk());
  const open = openPanel('ob');
  if (open) {
    repaintSheet('ob', body);
    open.scrollTop = 0;
    return;
  }
  mountSheet(
    'ob',
    () => html`<section class="sheet onboard" id="obsheet" aria-labelledby="obt">${body()}</section>`,
    {
      // Left by its own buttons alone.
      onDismiss: () => undefined,
    },
  );
}

export function togglePain(id: string): void {
  const picked = S.pains ?? [];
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
    if (!S.acctSetup || !S.obqDone) board.maybeOnboard?.();
    else if (!lookAround) openSheet();
  }, AFTER_MS);
}

export function replayTour(): void {
  closeOverlay('man');
  closeOverlay('set');
  introPain = firstPain();
  introStep = 1;
  setTimeout(showIntro, AFTER_MS);
}
