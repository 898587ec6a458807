// What a session and a break say on their way, in Settings.
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t, tHtml } from '../base/words.ts';
import { iosDevice } from '../core/device-kind.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField, type Option, seg, settingsField } from '../frame/choice.ts';
import { refreshSettings } from '../frame/settings.ts';
import { NUDGE_CHOICES, type NudgePace, nudgeEvery } from './moments.ts';
import { layPingsAgain, transitionOn } from './pings.ts';
import { switchField } from './settings.ts';
import { canNotify } from './show.ts';

/**
 * The minutes that "custom" begins with when the pace so far was a word or one of the offered
 * numbers.
 */
const OWN_STANDARD = 10;

/**
 * Tells a number somebody typed from an offered one. Nothing is stored to mark it, so an offered
 * number that is typed in counts as that button's choice.
 */
const isOwn = (pace: NudgePace): pace is number =>
  typeof pace === 'number' && !NUDGE_CHOICES.some((minutes) => minutes === pace);

/** "custom" is the button for a number of one's own: it keeps the one there is. */
const chosen = (value: string | number, now: NudgePace): NudgePace =>
  value === 'custom' ? (isOwn(now) ? now : OWN_STANDARD) : nudgeEvery(value);

/**
 * The setters call this after they have written to S: the pings are laid again and the settings
 * redrawn from the new values.
 */
function saveAndRepaint(): void {
  save();
  layPingsAgain();
  refreshSettings();
}

/**
 * Serves the buttons and the number field alike, so a value may come as text. From "off", "custom"
 * gives 10; from a number of one's own it changes nothing.
 */
export function setSessPing(value: string | number): void {
  S.sessPing = chosen(value, nudgeEvery(S.sessPing));
  saveAndRepaint();
}

export function setBrkPing(value: string | number): void {
  const pace = chosen(value, nudgeEvery(S.brkPing));
  // A break is offered no marks at its start and middle, so that pace is kept as its nearest, the
  // end alone.
  S.brkPing = pace === 'marks' ? 'end' : pace;
  saveAndRepaint();
}

export function setNudgeShowTask(show: boolean): void {
  // Only a real true turns it on. Any other value is stored as false.
  S.nudgeShowTask = show === true;
  saveAndRepaint();
}

export function setTransitionWarn(warn: boolean): void {
  S.transitionWarn = warn === true;
  saveAndRepaint();
}

/**
 * One choice in up to two rows of buttons, with a number field between them while the pace is
 * one's own. All three call the same setter, so whatever was pressed last holds. A note that is
 * false leaves no paragraph.
 */
function nudgeRowHTML(
  setter: 'setSessPing' | 'setBrkPing',
  title: string,
  pace: NudgePace,
  more: { named?: readonly Option<string>[]; below?: readonly Option<string>[] },
  ...notes: (Markup | false)[]
): Markup {
  const act = (value: string | number) => press(setter, value);
  // The order on screen: off, the named paces, the offered minutes, one's own.
  const options = [
    ['off', t('settings.off')] as const,
    ...(more.named ?? []),
    ...NUDGE_CHOICES.map((minutes) => [minutes, t('v2.nudge.everyN', { count: minutes })] as const),
    ['custom', t('v2.nudge.custom')] as const,
  ];
  // False unless the pace is one's own, and then no field is drawn. It sends its value on change,
  // not at each key, because the setter redraws the settings.
  const own =
    isOwn(pace) &&
    html`<label class="field"><span class="fnote">${esc(t('v2.nudge.customLabel'))}</span><input class="input" type="number" inputmode="numeric" min="1" max="120" step="1" value="${pace}" ${on('change', setter, VALUE)}></label>`;
  // A number of one's own matches no button, so "custom" is marked in its place. The lower row
  // gets the pace as it is: with "marks", only that row shows a choice.
  const rows = html`${seg<string | number>(options, own ? 'custom' : pace, act, title)}${own}${more.below && seg(more.below, pace, act, title)}`;
  return settingsField(
    title,
    html`${rows}${notes.map((note) => note && html`<p class="fnote">${note}</p>`)}`,
  );
}

/** In short, for a card that sets things up. */
export const sessPingFieldHTML = (): Markup =>
  choiceField<number | 'off'>(
    t('v2.nudge.focusLabel'),
    [
      ...NUDGE_CHOICES.map((minutes) => [minutes, t('v2.nudge.everyN', { count: minutes })] as const),
      ['off', t('settings.off')],
    ],
    nudgeEvery(S.sessPing),
    (value) => press('setSessPing', value),
  );

/**
 * What is marked comes from transitionOn and not straight from S, so the switch shows what the
 * pings go by.
 */
const transitionFieldHTML = (): Markup =>
  switchField(
    t('v2.transition.label'),
    transitionOn(),
    (warn) => press('setTransitionWarn', warn),
    t('v2.transition.note'),
  );

/**
 * The two rows differ in where the end is offered: a session has it below, next to the marks, a
 * break has it among the buttons of the first row.
 */
export function sessNudgeSettingsHTML(): Markup {
  const end = ['end', t('settings.onlyEnd')] as const;
  const marks = ['marks', t('settings.startMiddleEnd')] as const;
  // The note follows from whether notices can reach the person at all, not from the pace.
  const reaches = esc(t(canNotify() ? 'help.sessionRemindersOn' : 'help.sessionRemindersOff'));
  const offOn = [['off', t('settings.off')] as const, ['on', t('buttons.on')] as const];
  // False on other devices, and the row then leaves the note out.
  const quiet = iosDevice() && tHtml('help.iosFocusQuiet');
  return html`${nudgeRowHTML('setSessPing', t('v2.nudge.focusLabel'), nudgeEvery(S.sessPing), { below: [marks, end] }, esc(t('v2.nudge.focusNote')), quiet, reaches)}
    ${nudgeRowHTML('setBrkPing', t('v2.nudge.breakLabel'), nudgeEvery(S.brkPing), { named: [['end', t('v2.nudge.breakEnd')]] }, esc(t('v2.nudge.breakNote')))}
    ${choiceField(t('v2.nudge.showTask'), offOn, S.nudgeShowTask === true ? 'on' : 'off', (value) => press('setNudgeShowTask', value === 'on'), t('v2.nudge.showTaskNote'))}
    ${transitionFieldHTML()}`;
}
