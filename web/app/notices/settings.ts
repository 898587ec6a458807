// What reaches the person, in Settings: the one switch, and below it what it lets through.
import { board } from '../base/board.ts';
import { zhm } from '../base/clock.ts';
import { icon } from '../base/icons.ts';
import { fmtHm, hoursWord, minutesWord } from '../base/lengths.ts';
import { ELEMENT, esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, type TextKey, t } from '../base/words.ts';
import { iosDevice } from '../core/device-kind.ts';
import { can, desktopApp, macDesktop } from '../core/host.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import type { ShownEntry } from '../day/shown.ts';
import { keptFree } from '../day/timetable.ts';
import { choiceField, seg, settingsField } from '../frame/choice.ts';
import { paint } from '../frame/paint.ts';
import { refreshSettings } from '../frame/settings.ts';
import { isTimed } from '../tasks/measures.ts';
import { deviceSpeaks } from './device.ts';
import { notifPathHere } from './permission.ts';
import {
  fixedStyle,
  REMIND_LEADS,
  REMIND_STYLES,
  type RemindKind,
  type RemindStyle,
  remindPrefs,
  setFixedAlert,
  taskStyle,
} from './prefs.ts';
import { canNotify, notifState } from './show.ts';
import { byBrowser, IDLE_EVERY, idleEvery, pushPlanOn, scheduleIdle, scheduleNudge } from './subscribe.ts';

/**
 * A function, so that the words are looked up at each drawing and not once when the module loads.
 */
const onOff = () =>
  [
    ['on', t('buttons.on')],
    ['off', t('buttons.off')],
  ] as const;

/** A switch as two buttons, the one that holds marked. */
export const switchField = (
  title: string,
  on: boolean,
  act: (on: boolean) => Markup,
  ...notes: string[]
): Markup => choiceField(title, onOff(), on ? 'on' : 'off', (value) => act(value === 'on'), ...notes);

/** Whether anything comes with Tolvek closed. */
function remindClosedKey(): TextKey {
  // Asked first: where the device itself can speak, a push plan makes no difference to the answer.
  if (deviceSpeaks()) return 'v2.remind.closedApp';
  return pushPlanOn() ? 'v2.remind.closedWeb' : 'v2.remind.closedNeedsPush';
}

const askHTML = (text: string): Markup =>
  html`<button type="button" class="btn btn--secondary" ${press('askNotifications', ELEMENT)}>${esc(text)}</button>`;

/** Where notices stand, with the one thing that can be done about it. */
function notifHTML(): Markup {
  const note = (text: string) => html`<p class="fnote">${esc(text)}</p>`;
  const state = notifState();
  // The four states in which there is nothing to switch return here. Below, notices are permitted,
  // and only the person's own switch is left to tell apart.
  switch (state) {
    case 'unsupported':
      return note(t('notifications.unsupported'));
    case 'needs-install':
      return html`<p>${esc(t('notifications.needsInstall'))}</p><details><summary class="fold-h"><span class="fnote">${esc(t('help.installInstructions'))}</span>${icon('caret-down', { size: 18 })}</summary>${note(t('v2.notify.install'))}</details>`;
    case 'unasked':
      return html`<p>${esc(t('notifications.unasked'))}</p>${askHTML(t('buttons.askMeNow'))}`;
    // Asking stays on offer after a refusal, with the path to the permission beneath it for when
    // the browser does not ask again.
    case 'blocked':
      return html`<p>${esc(t('notifications.blocked'))}</p>${askHTML(t('buttons.askAgain'))}${note(t('help.notificationBlockedNote', { path: notifPathHere() }))}`;
  }
  const on = state === 'on';
  const test = html`<button type="button" class="btn btn--tertiary btn--small" ${press('testLocalNote')}>${esc(t('buttons.sendTest'))}</button>`;
  // Offered only where the browser brings the notices. Elsewhere this is false and leaves no
  // button.
  const closed =
    byBrowser() &&
    html`<button type="button" class="btn btn--tertiary btn--small" ${press('testClosedNote', ELEMENT)}>${esc(t('v2.notify.closedTest'))}</button>`;
  return html`<p>${esc(t(on ? 'notifications.on' : 'notifications.allowed'))}</p>${seg(onOff(), on ? 'on' : 'off', (value) => press('setNotifOn', value === 'on'), t('settings.notifications'))}
    <div class="acts">${test}${closed}</div>${note(t('help.notificationToggleNote'))}`;
}

export const notifFieldHTML = (): Markup => html`<div class="field">${notifHTML()}</div>`;

/** The same in short, as a step of setting a device up. */
export function notifAskHTML(): Markup {
  // The same states as in the full field, each with one short line or button. What gets past them
  // is permitted, and can be tried out but not switched here.
  switch (notifState()) {
    case 'unsupported':
      return html`<p class="fnote">${esc(t('notifications.unsupported'))}</p>`;
    case 'needs-install':
      return html`<p class="fnote">${esc(t('help.addToHomeFirstStep'))}</p>`;
    case 'blocked':
      return html`${askHTML(t('buttons.askAgain'))}<p class="fnote">${esc(t('help.notificationBlockedNote', { path: notifPathHere() }))}</p>`;
    case 'unasked':
      return askHTML(t('buttons.askMeNow'));
  }
  return html`<p>${esc(t('setup.device.notifOn'))} <button type="button" class="btn btn--tertiary btn--small" ${press('testLocalNote')}>${esc(t('buttons.sendATest'))}</button></p>`;
}

/**
 * Saved before the schedule is made again, so that the idle notice follows the new choice at once.
 * Settings are redrawn last.
 */
export function setIdleNudge(on: boolean): void {
  S.idleNudge = on === true;
  save();
  scheduleIdle();
  refreshSettings();
}

export function setIdleEvery(minutes: number): void {
  // Only an offered interval is taken, and anything else becomes 60. It has to be ?? and not ||,
  // because 0 is a choice of its own, "once", and would turn into 60.
  S.idleEvery = IDLE_EVERY.find((each) => each === minutes) ?? 60;
  save();
  scheduleIdle();
  refreshSettings();
}

/**
 * Full hours of the day. They are multiplied by 60 where a clock time is written: 14 becomes
 * minute 840.
 */
const NUDGE_HOURS = [8, 10, 14, 18, 20] as const;

/**
 * Takes the whole setting, not a part of it, so a caller has to pass both the switch and the hour.
 */
function setNudge(nudge: typeof S.nudge): void {
  S.nudge = nudge;
  save();
  scheduleNudge();
  refreshSettings();
}

/** The day's one notice. Off, its hour is kept for what comes back that day. */
export const toggleNudge = (): void => setNudge({ ...S.nudge, on: !S.nudge.on });
/**
 * Choosing an hour also switches the notice on. There is no way to set an hour and leave it off.
 */
export const setNudgeHour = (hour: number): void => setNudge({ on: true, hour });

/** "30 min", "2 hr". */
const span = (minutes: number): string => (minutes < 60 ? minutesWord(minutes) : hoursWord(minutes / 60));

/**
 * An interval of 0 is worded as "once", the others by their length: 30 in minutes, 60 as one hour.
 */
const idleEveryHTML = (): Markup =>
  choiceField(
    t('v2.idle.howOften'),
    IDLE_EVERY.map((n) => [n, n ? t('v2.idle.every', { time: span(n) }) : t('v2.idle.once')] as const),
    idleEvery(),
    (n) => press('setIdleEvery', n),
    t('v2.idle.note'),
  );

function planFieldHTML(...notes: string[]): Markup {
  const title = t('notifications.yourPlanForTheDay');
  const { on, hour } = S.nudge;
  const hours = NUDGE_HOURS.map((each) => [each, zhm(each * 60)] as const);
  // While the notice is off no hour is marked, though S still keeps one. The empty text matches
  // none of the buttons.
  return settingsField(
    title,
    html`<div class="chips"><button type="button" class="chip${on && (' on' as Markup)}" role="switch" aria-checked="${esc(String(on))}" aria-label="${esc(title)}" ${press('toggleNudge')}>${esc(t(on ? 'buttons.on' : 'buttons.off'))}</button></div>${seg(hours, on ? hour : '', (value) => press('setNudgeHour', value), title)}`,
    ...notes,
  );
}

/** The day's notice, and the word to who has not begun. `brief`: for a first run, without what explains it. */
export const nudgeFieldsHTML = (brief = false): Markup =>
  html`${planFieldHTML(...(brief ? [] : [t('help.morningNotificationNote')]))}
    ${switchField(
      t('notifications.nudgeIfNotStarted'),
      S.idleNudge !== false,
      (idle) => press('setIdleNudge', idle),
      ...(brief ? [] : [t('v2.idle.nudgeNote2')]),
    )}${!brief && S.idleNudge !== false && idleEveryHTML()}`;

/** A plan for notices that have nowhere to arrive is not offered. */
export const nudgeSettingsHTML = (): Markup =>
  canNotify() ? html`${nudgeFieldsHTML()}${board.lockNextFieldHTML?.()}` : NONE;

/**
 * The leads as chips, any number of which may be pressed. Before anyone has chosen, the standard
 * shows as pressed: 15 minutes for what has a clock time, the start itself for routines. Pressing
 * 30 then stores both 15 and 30. Once the last chip is released, an empty list is stored, which
 * means no reminder and does not bring the standard back.
 */
function remindLeadsHTML(kind: RemindKind, title: string): Markup {
  const chosen = remindPrefs(kind).leads;
  const buttons = REMIND_LEADS.map((lead) => {
    const on = chosen.includes(lead);
    // A lead of 0 has no wait to name, so it is worded as the start itself.
    const label = lead ? t('v2.remind.before', { wait: fmtHm(lead) }) : t('v2.remind.atStart');
    return html`<button type="button" class="chip" aria-pressed="${esc(String(on))}" ${press('toggleRemindLead', kind, lead)}>${esc(label)}</button>`;
  });
  const count = chosen.length ? plural('v2.remind.count', chosen.length) : t('v2.remind.none');
  return settingsField(
    title,
    html`<div class="chips leads" role="group" aria-label="${esc(title)}">${buttons}</div>`,
    count,
  );
}

/** What an alarm is on this device. */
function alarmNote(): TextKey {
  // The first that holds decides, so the order counts: the Mac is asked about before desktop apps
  // in general, and what the host can do only after both.
  if (iosDevice()) return 'v2.remind.alarmIos';
  if (macDesktop()) return 'v2.mac.alarm';
  if (desktopApp()) return 'v2.remind.alarmDesktop';
  return can('TolvekFocus', 'setAlarm') ? 'v2.remind.alarmApp' : 'v2.remind.alarmWeb';
}

/**
 * The key of each text is built from the style's name, so a style added to REMIND_STYLES needs a
 * text under that key.
 */
const styles = () => REMIND_STYLES.map((style) => [style, t(`v2.remind.style.${style}`)] as const);

/**
 * Empty when notices cannot arrive. Only what has a clock time gets a choice of style: for
 * routines, remindPrefs answers "note" whatever is stored.
 */
export const remindSettingsHTML = (): Markup =>
  canNotify()
    ? html`${remindLeadsHTML('timed', t('v2.remind.timedLabel'))}
      ${choiceField(t('v2.remind.styleLabel'), styles(), remindPrefs('timed').style, (style) => press('setRemindStyle', style), t(alarmNote()))}
      ${remindLeadsHTML('routine', t('v2.remind.routineLabel'))}<p class="fnote">${esc(t(remindClosedKey()))}</p>`
    : NONE;

/** One thing's own style. Without one it follows Settings. */
function remindPickRow(own: RemindStyle | null, act: (style: RemindStyle | null) => Markup): Markup {
  const title = t('v2.remind.thisOne');
  // "default" exists only in this row. It shows a style of null and is turned back into null when
  // pressed, which makes the setters remove the thing's own style instead of storing one.
  const options = [['default', t('v2.remind.style.default')] as const, ...styles()];
  const row = seg(options, own ?? 'default', (style) => act(style === 'default' ? null : style), title);
  return settingsField(title, row);
}

/**
 * Only a task with a moment to be reminded of gets the row, by its due time or its clock time.
 * Travel gets none. The handler is given the id, and the task is looked up again when a button is
 * pressed.
 */
export const taskRemindHTML = (task: TaskRecord): Markup =>
  (task.dueAt || isTimed(task)) && task.kind !== 'travel'
    ? remindPickRow(taskStyle(task), (style) => press('setTaskAlert', task.id, style))
    : NONE;

/**
 * Nothing for an entry without a start or for time that is kept free. The id on the wrapper is
 * what pickFixedAlert looks for to redraw the row, so the two have to agree.
 */
export const fixedRemindHTML = (e: ShownEntry, day: Day | ''): Markup =>
  e.start && !keptFree(e)
    ? html`<div id="fxalert">${remindPickRow(fixedStyle(e), (style) => press('pickFixedAlert', e.id, day, style))}</div>`
    : NONE;

/** The sheet stays as it is, with what was typed into it. */
export function pickFixedAlert(id: string, day: Day | '', style: RemindStyle | null): void {
  // Stored first, then drawn: the style is read back from S, so the row shows what was kept. The
  // answer is null when the entry is no longer found, and nothing is stored or drawn then.
  const e = setFixedAlert(id, day, style);
  const row = document.getElementById('fxalert');
  // If the sheet was closed meanwhile, the style is kept all the same and only the drawing is left
  // out. Just the content of the wrapper is replaced, so the next press finds it again.
  if (e && row)
    paint(
      row,
      remindPickRow(fixedStyle(e), (next) => press('pickFixedAlert', id, day, next)),
    );
}
