// Wellbeing has one card on Now at a time, in the order of the day. An answered one makes room for the next.

import { type Markup, NONE } from '../base/markup.ts';
import { focusBusy } from '../frame/busy.ts';
import { quietly } from '../frame/quietly.ts';
import { overloadHTML } from './overload.ts';
import { recoveryBannerHTML } from './recovery.ts';

const CARDS: readonly (() => Markup)[] = [overloadHTML, recoveryBannerHTML];

export function wellbeingBannerHTML(): Markup {
  if (focusBusy()) return NONE;
  for (const draw of CARDS) {
    const card = quietly(draw);
    if (card) return card;
  }
  return NONE;
}
