// Crossings: a near horizon in front of the long ladder of ranks. Eight weeks that met their target reach a named
// place, and the next one sets out from the Monday after.
import { board } from '../base/board.ts';
import { addDayStr, dayDiffStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { crossingsOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { region } from '../frame/page.ts';
import { activeDays } from './series.ts';
import { weekKeyNow, weekNow, weeksMetSince } from './week.ts';

const CROSSING_WEEKS = 8;
const CROSSINGS_KEPT = 50;
/** An arrival is worth sending for a while. */
const SHARE_DAYS = 14;
const DESTS = [0, 1, 2, 3, 4, 5, 6, 7] as const;
type Dest = (typeof DESTS)[number];

const destName = (dest: number): string => t(`v2.crossing.dest.${(dest % DESTS.length) as Dest}`);

/** After the last one made: a full list no longer grows, so its length says nothing. */
const nextDest = (): number => ((S.crossings.at(-1)?.dest ?? -1) + 1) % DESTS.length;

function crossingState(): { met: number; of: number; name: string } | null {
  const { crossing } = S;
  if (!crossing) return null;
  const met = Math.min(CROSSING_WEEKS, weeksMetSince(crossing.from));
  return { met, of: CROSSING_WEEKS, name: destName(crossing.dest) };
}

export function crossingLine(): string {
  if (!crossingsOn()) return '';
  const at = crossingState();
  return at ? t('v2.crossing.position', { met: at.met, of: at.of, dest: at.name }) : t('v2.crossing.notYet');
}

/** Asked before a sitting is entered: whether it will arrive, so that its end can be held longer. */
export function crossingWouldArrive(): boolean {
  const { crossing } = S;
  if (!crossingsOn() || !crossing) return false;
  const { days, target, met } = weekNow();
  if (met || days + (activeDays().has(todayStr()) ? 0 : 1) < target) return false;
  return weeksMetSince(crossing.from) + 1 >= CROSSING_WEEKS;
}

/** The week that it begins in counts. */
function crossingBegin() {
  const begun = { from: weekKeyNow(), dest: nextDest() };
  S.crossing = begun;
  save();
  return begun;
}

/** After a sitting was entered: sets out with the first one, and notes an arrival. */
export function crossingSettle(): { dest: number; name: string; n: number } | null {
  if (!crossingsOn()) return null;
  const { from, dest } = S.crossing ?? crossingBegin();
  if (weeksMetSince(from) < CROSSING_WEEKS) return null;
  S.crossings = [...S.crossings, { dest, at: todayStr() }].slice(-CROSSINGS_KEPT);
  // The week that finished this one isn't also the first of the next.
  S.crossing = { from: addDayStr(weekKeyNow(), 7), dest: nextDest() };
  save();
  const n = S.crossings.length;
  board.track?.('milestone_reached', { crossing: n });
  return { dest, name: destName(dest), n };
}

export function progressCrossingHTML(): Markup {
  if (!crossingsOn()) return NONE;
  const at = crossingState();
  const bar =
    at &&
    html`<span class="bar" aria-hidden="true"><span style="inline-size: ${Math.round((at.met / at.of) * 100)}%"></span></span>`;
  const arrived = S.crossings.at(-1)?.at;
  const share =
    arrived &&
    dayDiffStr(arrived, todayStr()) < SHARE_DAYS &&
    html`<button type="button" class="btn btn--tertiary" ${press('shareHarbour', 'portrait')}>${esc(t('v2.crossing.share'))}</button>`;
  return region(t('v2.crossing.title'), html`<p>${esc(crossingLine())}</p>${bar}${share}`, {
    cls: 'pgcrossregion',
  });
}
