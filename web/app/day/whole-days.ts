// What stands over a whole day in connected calendars, such as a holiday or a release. It takes no hour, so no plan goes
// around it: it is a line above the day. Every answer of the server brings it anew; the near days are kept for a start
// without a network.
import { addDayStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import type { Day } from '../core/plain.ts';
import { canonJSON } from '../core/stamps.ts';

type Names = Record<Day, string[]>;

export interface WholeDays {
  day: Day;
  days: number;
  title: string;
}

/** Nothing is longer, and a device keeps no more of them. */
const MOST_DAYS = 60;
const KEPT_DAYS = 14;

let known: Names | null = null;

/** Takes over what the server said. True when it says something new of the near days. */
export function keepWholeDays(all: readonly WholeDays[]): boolean {
  const names: Names = {};
  for (const { day, days, title } of all)
    for (let by = 0; by < Math.min(days, MOST_DAYS); by++) {
      const on = addDayStr(day, by);
      names[on] ??= [];
      // One that stands in two calendars is one.
      if (!names[on].includes(title)) names[on].push(title);
    }
  known = names;
  const until = addDayStr(todayStr(), KEPT_DAYS);
  const near = Object.fromEntries(Object.entries(names).filter(([day]) => day >= todayStr() && day < until));
  if (canonJSON(dev().wholeDays ?? {}) === canonJSON(near)) return false;
  setDev({ wholeDays: near });
  return true;
}

export function wholeDaysHTML(day: Day): Markup {
  const names = (known ?? dev().wholeDays)?.[day] ?? [];
  return names.length
    ? html`<p class="fnote wholeday">${icon('calendar-blank', { size: 16 })}${esc(t('v2.cal.wholeDay', { names: nameList(names) }))}</p>`
    : NONE;
}
