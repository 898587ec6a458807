// What to do with a break: a few small things, one at a time.
import { esc, html, type Markup } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import type { BreakRecord } from '../core/records/break.ts';

interface IdeaGroup {
  title: TextKey;
  lines: readonly TextKey[];
}

const BREAK_IDEAS: readonly IdeaGroup[] = [
  { title: 'breaks.body', lines: ['breaks.water', 'breaks.standUp', 'breaks.move', 'breaks.eat'] },
  {
    title: 'breaks.environment',
    lines: ['breaks.stepAway', 'breaks.lookFar', 'breaks.screenOff', 'breaks.clearSurface'],
  },
  { title: 'breaks.mind', lines: ['breaks.writeDown', 'breaks.decideNext', 'breaks.leaveNextAlone'] },
  {
    title: 'breaks.recovery',
    lines: ['breaks.breatheOut', 'breaks.walk', 'breaks.stretch', 'breaks.quieter'],
  },
];

/** Seconds that one idea stays. */
const BREAK_IDEA_HOLD = 45;

/** A short break has no room for everything. */
export const breakIdeaSet = (mins: number): readonly IdeaGroup[] =>
  BREAK_IDEAS.slice(0, mins <= 5 ? 2 : mins <= 15 ? 3 : 4);

/** The groups don't change together: each is one line further than the one before it. */
export function breakIdeasHTML({ mins, startTs }: BreakRecord, now = Date.now()): Markup {
  const step = Math.max(0, Math.floor((now - startTs) / 1000 / BREAK_IDEA_HOLD));
  return html`${breakIdeaSet(mins).map(({ title, lines }, i) => {
    const line = lines[(step + i) % lines.length] as TextKey;
    return html`<li><b>${esc(t(title))}</b>${esc(t(line))}</li>`;
  })}`;
}
