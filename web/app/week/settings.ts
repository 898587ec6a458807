// The Settings row that leads to the week and to the semester.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { settingsField } from '../frame/choice.ts';

export function yourWeekHTML(): Markup {
  // Counts the entries, not their sessions: a class that runs all term is one. Three entries give
  // " (3)" after the label, and an empty timetable gives no brackets at all.
  const count = S.timetable.length;
  // The name of the sheet is passed along with the press, so one action serves both buttons.
  const button = (sheet: 'openWeekSheet' | 'openSemesterSheet', label: string) =>
    html`<button type="button" class="btn btn--secondary" ${press('leaveSettingsFor', sheet)}>${esc(label)}</button>`;
  const week = t('v2.planTools.fixed') + (count ? ` (${count})` : '');
  return settingsField(
    t('forms.yourWeek'),
    html`<div class="pair">${button('openWeekSheet', week)}${button('openSemesterSheet', t(S.semester ? 'v2.planTools.termSet' : 'v2.planTools.term'))}</div>`,
    t('help.yourWeekPurpose'),
    t('help.timetableNote'),
  );
}
