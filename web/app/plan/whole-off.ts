// A holiday or a fair of a calendar stands over whole days and takes no hour. Whether work stays out of them is asked once.
import { addDayStr } from '../base/days.ts';
import { type Markup, NONE, press } from '../base/markup.ts';
import { daysText, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { workDay } from '../day/day-window.ts';
import { lastingDays } from '../day/whole-days.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { oneTapOnly } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { DAYS_OFF_MAX, keepFree } from '../tell/free-days.ts';
import { planUndo, snapshotPlan, undoPlan } from '../tell/snapshot.ts';
import { wbBtn, wbCard, wbNote } from '../wellbeing/card.ts';

/** Work that is due after a holiday has to find its days before it. */
const ASKED_AHEAD = 30;
const ASKED_MAX = 60;

type Lasting = ReturnType<typeof lastingDays>[number];

/** "Sprint 12" comes every other week: whoever works in one works in the next. */
const nameOf = ({ title }: Pick<Lasting, 'title'>): string => title.replace(/\d+/g, '').trim().toLowerCase();
const onceOf = (one: Lasting): string => `${nameOf(one)}|${one.from}`;

function isOpenQuestion(one: Lasting): boolean {
  const asked = S.wholeAsked ?? [];
  if (asked.includes(nameOf(one)) || asked.includes(onceOf(one))) return false;
  if (one.last >= addDayStr(one.from, DAYS_OFF_MAX)) return false;
  for (let day = one.from; day <= one.last; day = addDayStr(day, 1)) if (workDay(day)) return true;
  return false;
}

const asking = (): Lasting | undefined => lastingDays(ASKED_AHEAD).find(isOpenQuestion);

export function wholeOffHTML(): Markup {
  const one = asking();
  if (!one) return NONE;
  const { title, from, last } = one;
  return wbCard(
    'whole-off',
    t('v2.cal.offTitle', { name: title, days: daysText(from, last) }),
    wbNote(t('v2.cal.offBody')),
    [
      wbBtn(t('v2.cal.offYes'), press('wholeOff', from, true)),
      wbBtn(t('v2.cal.offNo'), press('wholeOff', from, false)),
    ],
  );
}

export function wholeOff(from: Day, free: boolean): void {
  const one = asking();
  // Another device may have answered meanwhile.
  if (one?.from !== from || !guard()) return;
  // The next question stands where this one stood.
  oneTapOnly(true);
  const before = snapshotPlan();
  const asked = S.wholeAsked;
  S.wholeAsked = [...(asked ?? []), free ? onceOf(one) : nameOf(one)].slice(-ASKED_MAX);
  if (free) {
    keepFree(one.title, from, one.last);
    const back = planUndo(before);
    offerUndo(t('v2.cal.offDone', { days: daysText(from, one.last) }), () => {
      undoPlan(back);
      S.wholeAsked = asked ?? [];
    });
  }
  save();
  render();
}
