// Wellbeing has one card on Now at a time, in the order of the day. An answered one makes room for the next.

import { board } from '../base/board.ts';
import { type Markup, NONE } from '../base/markup.ts';
import { demoOn } from '../core/demo.ts';
import { focusBusy } from '../frame/busy.ts';
import { quietly } from '../frame/quietly.ts';
import { healthAskHTML } from './consent.ts';
import { cycleBannerHTML } from './cycle.ts';
import { bedHTML, energyHTML, lateHTML } from './evening.ts';
import { clashHTML, mealHTML } from './meals.ts';
import { medBannerHTML, medRefillBannerHTML } from './med-cards.ts';
import { moveBannerHTML } from './move.ts';
import { overloadHTML } from './overload.ts';
import { recoveryBannerHTML } from './recovery.ts';
import { sleepCardHTML, sleepNightHTML } from './sleep.ts';
import { wbStartHTML } from './start-card.ts';

const CARDS: readonly (() => Markup)[] = [
  medBannerHTML,
  medRefillBannerHTML,
  sleepCardHTML,
  bedHTML,
  sleepNightHTML,
  clashHTML,
  mealHTML,
  moveBannerHTML,
  overloadHTML,
  energyHTML,
  lateHTML,
  recoveryBannerHTML,
  () => board.weekPlanBannerHTML?.() ?? NONE,
  cycleBannerHTML,
  healthAskHTML,
  wbStartHTML,
];

export function wellbeingBannerHTML(): Markup {
  // A demonstration shows the harbour and the next thing, and takes care of nobody.
  if (focusBusy() || demoOn()) return NONE;
  for (const draw of CARDS) {
    const card = quietly(draw);
    if (card) return card;
  }
  return NONE;
}
