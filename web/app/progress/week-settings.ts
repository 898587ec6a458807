// The weekly target in Settings.
import { type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { weeklyOn } from '../core/flags.ts';
import { choiceField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { reopenSettings } from '../frame/settings.ts';
import { setWeekTarget, WEEK_TARGETS, weekNow } from './week.ts';

/**
 * Target and bank come from one weekNow call, so the marked choice and the shelter days told below
 * it belong to the same reading.
 */
export function weekSettingsHTML(): Markup {
  if (!weeklyOn()) return NONE;
  const { target, bank } = weekNow();
  return choiceField(
    t('v2.week.setting'),
    WEEK_TARGETS.map((n) => [n, String(n)] as const),
    target,
    (n) => press('setWeekTargetUI', n),
    t('v2.week.settingNote'),
    bank ? plural('v2.week.shelters', bank) : t('v2.week.sheltersNone'),
  );
}

export function setWeekTargetUI(days: number): void {
  // Comes before the drawing, which reads the target back from the state. A number that isn't
  // offered changes nothing, yet the screen is still redrawn.
  setWeekTarget(days);
  render();
  reopenSettings();
}
