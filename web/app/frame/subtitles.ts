// The line under a screen's title: the one fact worth knowing before anything else.
import { fmtHm } from '../base/lengths.ts';
import { plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';

/** Work put aside is named, not counted in: the numbers agree with what the screen shows. */
export function tasksSub(inNow: number, open: number, routines: number): string {
  const aside = open - inNow;
  return [
    inNow ? t('v2.sub.inNow', { count: inNow }) : t('v2.sub.nothingNow'),
    aside > 0 && t('v2.sub.putAside', { count: aside }),
    plural('v2.unit.routines', routines),
  ]
    .filter(Boolean)
    .join(', ');
}

export function planSub(): string {
  const active = S.goals.filter((goal) => goal.status === 'active').length;
  return active ? t('v2.sub.goals', { goals: plural('v2.unit.goals', active) }) : t('v2.sub.noGoal');
}

export const storySub = (): string =>
  t('v2.sub.story', {
    time: fmtHm(S.memory.focusMin || 0),
    sessions: plural('v2.insights.sessionsN', S.memory.sessions || 0),
  });

export const insightsSub = (): string =>
  S.memory.sessions > 0 ? t('v2.sub.insights') : t('v2.sub.nothingYet');
