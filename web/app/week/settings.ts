// The Settings row that leads to the week and to the semester.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { settingsField } from '../frame/choice.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { openSemesterSheet } from './semester-sheet.ts';
import { openWeekSheet } from './week-sheet.ts';

/** Settings has left by then. */
const AFTER_MS = 300;

export function leaveSettingsFor(sheet: 'week' | 'semester'): void {
  closeOverlay('set');
  setTimeout(sheet === 'week' ? openWeekSheet : openSemesterSheet, AFTER_MS);
}

export function yourWeekHTML(): Markup {
  const count = S.timetable.length;
  const button = (sheet: 'week' | 'semester', label: string) =>
    html`<button type="button" class="btn btn--secondary" ${press('leaveSettingsFor', sheet)}>${esc(label)}</button>`;
  const week = t('v2.planTools.fixed') + (count ? ` (${count})` : '');
  return settingsField(
    t('forms.yourWeek'),
    html`<div class="pair">${button('week', week)}${button('semester', t(S.semester ? 'v2.planTools.termSet' : 'v2.planTools.term'))}</div>`,
    t('help.timetableNote'),
  );
}
