// The line above a day that says what stands over all of it.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { wholeDaysOn } from './whole-days.ts';

export function wholeDaysHTML(day: Day): Markup {
  const names = wholeDaysOn(day);
  return names.length
    ? html`<p class="fnote wholeday">${icon('calendar-blank', { size: 16 })}${esc(t('v2.cal.wholeDay', { names: nameList(names) }))}</p>`
    : NONE;
}
