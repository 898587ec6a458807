// What a device can't know of a session is asked before it is counted: how long it really was.
import { minutesWord } from '../base/lengths.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { MAX_SESSION_MIN } from '../progress/book.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { likelyMin, ranOn, saidLength, sleptLong } from './awake.ts';
import { minutesTyped } from './minutes-typed.ts';
import { sessTitle } from './naming.ts';

/** What follows the answer. */
let then: (minutes: number) => void = () => undefined;

interface Asked {
  name: string;
  why: string;
  /** The answer that is ready. */
  minutes: number;
  answered: (minutes: number) => void;
  /** It may stay as it is. */
  left?: () => void;
}

function ask({ name, why, minutes, answered, left }: Asked): void {
  then = answered;
  if (openPanel('howlong')) return;
  const leaves: Markup | undefined =
    left &&
    html`<button type="button" class="btn btn--tertiary btn--full" ${press('closeTop')}>${esc(t('buttons.leaveItBe'))}</button>`;
  const unanswered = () => {
    closeOverlay('howlong');
    left?.();
  };
  mountSheet(
    'howlong',
    () => html`<section class="sheet deep ask" id="howlongsheet" aria-labelledby="howlongt"><span class="grab"></span>
    <h2 id="howlongt">${esc(t('errors.howLongDidItTake'))}</h2><p><b>${nameHTML(name)}</b></p><p>${esc(why)}</p>
    <form class="field" ${on('submit', 'sayHowLong')}><label for="howlongmin">${esc(t('forms.howLongInMinutes'))}</label><input class="input" id="howlongmin" type="number" inputmode="numeric" min="0" max="${MAX_SESSION_MIN}" value="${minutes}"></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('sayHowLong')}>${esc(t('buttons.countIt'))}</button>${leaves}</div></section>`,
    left ? { unanswered } : {},
  );
}

/**
 * The device slept on past the planned end, or nobody stopped the clock for hours. True when there is something to ask
 * first; `act` follows the answer.
 */
export function askHowLong(act: () => void): boolean {
  const slept = sleptLong();
  if (!sess || !(slept || ranOn())) return false;
  ask({
    name: sessTitle(),
    why: slept
      ? t('v2.session.slept')
      : t('v2.session.ranOn', { time: minutesWord(Math.round(elapsedSec() / 60)) }),
    minutes: likelyMin(),
    answered: (minutes) => {
      saidLength(minutes);
      act();
    },
  });
  return true;
}

/** It was ended on another device after `booked` minutes, and went on here. */
export function askWorkedOn({ booked, ...asked }: Omit<Asked, 'why'> & { booked: number }): void {
  const why = booked ? t('v2.session.wentOn', { time: minutesWord(booked) }) : t('v2.session.endedElsewhere');
  ask({ ...asked, why });
}

export function sayHowLong(): void {
  const sheet = openPanel('howlong');
  if (!sheet) return;
  const field = sheet.querySelector<HTMLInputElement>('#howlongmin');
  // Who fell asleep at once says 0. An empty field is no answer.
  const typed = minutesTyped(field, field?.value.trim() ? 0 : 1);
  if (typed === null) return;
  closeOverlay('howlong');
  then(Math.min(MAX_SESSION_MIN, typed));
}
