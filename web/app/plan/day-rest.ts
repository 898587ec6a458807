// What a day doesn't hold, said once, by name.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { nameList, plural, t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { planFor, unplacedNames } from './placed.ts';

const NAMES_SHOWN = 5;

/** On a day off nothing is left over. */
export function dayRestHTML(day: Day): Markup {
  const plan = scheduleOn() ? planFor(day) : null;
  const names = plan?.window.end ? [...new Set(unplacedNames(plan))] : [];
  if (!names.length) return NONE;
  const more = names.length - NAMES_SHOWN;
  const said = more > 0 ? [...names.slice(0, NAMES_SHOWN), plural('v2.planDay.more', more)] : names;
  return html`<p class="fnote">${esc(t('v2.planDay.rest', { names: nameList(said) }))}</p>`;
}
