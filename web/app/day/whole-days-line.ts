// The lines above a day: what stands over all of it, and what takes place at an hour that nobody said.
import { hhmmToMin } from '../base/clock.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { wholeDaysOn } from './whole-days.ts';

const lineHTML = (text: string): Markup =>
  html`<p class="fnote wholeday">${icon('calendar-blank', { size: 16 })}${esc(text)}</p>`;

export function wholeDaysHTML(day: Day): Markup {
  const names = wholeDaysOn(day);
  return names.length ? lineHTML(t('v2.cal.wholeDay', { names: nameList(names) })) : NONE;
}

/** An exam or a party of that day whose hour nobody said: it has no place among the hours. */
function someTimeOn(day: Day): string[] {
  const here = S.tasks.filter(
    (x) => x.kind === 'event' && x.status === 'queued' && hhmmToMin(x.at) === null && !x.recur,
  );
  return here.flatMap((x) => ((x.day || x.deadline) === day ? x.name : []));
}

/** For where the day is drawn by its hours. */
export function aboveHoursHTML(day: Day): Markup {
  const names = someTimeOn(day);
  return html`${wholeDaysHTML(day)}${names.length > 0 && lineHTML(nameList(names))}`;
}
