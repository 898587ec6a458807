// Everything that can be decided from what somebody said, decided at once.

import { secondRunOn, weeklyOn } from '../core/flags.ts';
import { texts } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { holdsSites } from '../devices/offers.ts';
import { setWeekTarget, WEEK_FLOOR } from '../progress/week.ts';
import { peakHours } from './profile.ts';
import { answers, PULLING, spanMinutes } from './questions.ts';
import type { SummaryEntry } from './summary.ts';

/**
 * Writes a starting set of settings into S and returns the summary's entries: a row id with its
 * reason or null, or no row and only a reason. The answers and S.pains steer it, and with neither
 * it still sets defaults, such as sessions of 50 minutes. Hours, sites and the two automatic
 * helpers are left alone without a ground for them. The closing save covers the direct writes.
 */
const SHORT_MIN = 25;
const USUAL_MIN = 50;
const VOLUME = 0.45;
/** The day's last full hour. */
const LAST_HOUR = 23;
const SITES = 5;

const clock = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;

export function recommendedPlan(): SummaryEntry[] {
  const { struggle, peak, want, span, sound } = answers();
  const pains = texts(S.pains);
  const out: SummaryEntry[] = [];
  const list = (row: string, reason: SummaryEntry[1] = null) => out.push([row, reason]);

  const hours = peakHours(peak);
  if (hours.length) {
    S.window = 'hours';
    const start = Math.min(...hours.map(([from]) => from));
    // Parts of the day merge into one span, gaps included: early with evening gives 05:00 to
    // 22:00. Late runs to 29, which is held to 23:00.
    const end = Math.min(LAST_HOUR, Math.max(...hours.map(([, to]) => to)));
    S.hours = { ...S.hours, start: clock(start), end: clock(end) };
    list('window', 'peak');
  }

  S.capMode = 'auto';
  // The other first run has just asked for it.
  if (!secondRunOn()) S.capacityMode = 'dynamic';
  list('cap');
  list('week');
  if (weeklyOn()) {
    setWeekTarget(WEEK_FLOOR);
    list('days');
  }

  const short = ['big', 'pulled'].some((each) => struggle.includes(each));
  const brief = short || pains.includes('distract') || pains.includes('start');
  // A length that was named wins over all else, even 90 beside a struggle with big tasks; 0 falls
  // through to 25 or 50.
  const said = spanMinutes(span);
  // Who said that it changes from day to day was told that sessions start short.
  const len = said || (brief || span === 'varies' ? SHORT_MIN : USUAL_MIN);
  S.prefLen = len;
  S.blockCfg = { ...S.blockCfg, len, shortBreak: len <= SHORT_MIN ? 5 : 10 };
  list('len', !said && brief ? 'short' : null);

  list('sessPing');
  S.focusPref = 'auto';
  S.focusAuto = true;
  S.lockCard = 'auto';
  list('focusAuto');
  list('lockCard');

  if (sound) S.envMode = sound === 'no' ? 'off' : sound === 'pick' ? 'manual' : 'auto';
  S.envVol = VOLUME;
  list('envMode');

  const pulled = struggle.includes('pulled') || pains.includes('distract');
  if (pulled && !S.blockSites.length && holdsSites()) {
    S.blockSites = PULLING.slice(0, SITES);
    list('block', 'blockPulled');
  }

  // Once either list holds something both switches are written, so one that nothing speaks for
  // goes off.
  if (want.length || pains.length) {
    S.autoPick = want.includes('decide') || pains.includes('choose') || pains.includes('start');
    S.autoSplit = want.includes('smaller') || pains.includes('start');
    if (S.autoPick) out.push([null, 'autoPick']);
    if (S.autoSplit) out.push([null, 'autoSplit']);
  }
  save();
  return out;
}
