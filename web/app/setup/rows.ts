// The settings that setup goes through, in its order. Each row owns one of them: how its value is said, which values there
// are, and how one is set, by the same function as in Settings. The walk and the summary are drawn from this one list.

import { board } from '../base/board.ts';
import { minutesText } from '../base/lengths.ts';
import type { Markup } from '../base/markup.ts';
import { icsDateLabel, t } from '../base/words.ts';
import { linkedBuddies } from '../buddies/people.ts';
import { nameSomebody } from '../buddies/picker.ts';
import { dev } from '../core/device.ts';
import { iosDevice } from '../core/device-kind.ts';
import { weeklyOn } from '../core/flags.ts';
import { desktopApp } from '../core/host.ts';
import { envVolume } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { type CareMode, WB_MODES, wb } from '../core/wellbeing.ts';
import {
  setCapacityMode,
  setCapHours,
  setCapMode,
  setManualCapacityHours,
  setWindow,
  type WindowMode,
  windowLabel,
} from '../day/day-pane.ts';
import { WINDOW_MODES } from '../day/day-window.ts';
import { classesInWeek } from '../day/timetable.ts';
import { setFocusPref } from '../devices/blocking.ts';
import { canHave, holdsSites } from '../devices/offers.ts';
import { focusAddHTML } from '../devices/shortcuts.ts';
import type { Option } from '../frame/choice.ts';
import { setSessPing } from '../notices/session-settings.ts';
import { setIdleNudge } from '../notices/settings.ts';
import { setWeekTarget, WEEK_TARGETS, weekTarget } from '../progress/week.ts';
import { setDefaultLen } from '../session/length.ts';
import { setEnvMode } from '../sound/choice.ts';
import { setEnvVolPct } from '../sound/player.ts';
import { setLockCard } from '../sound/settings.ts';
import { openSemesterSheet } from '../week/semester-sheet.ts';
import { openWeekSheet } from '../week/week-sheet.ts';
import { healthAsk } from '../wellbeing/consent.ts';
import { setWb, WB_LABEL } from '../wellbeing/pane.ts';
import { markLater } from './later-state.ts';

/**
 * Describes the setup settings as data: msetup reads S and the device into a list of rows, and
 * each row carries its texts, its present value and the way to change it. Rows differ in how they
 * are answered: by options, a number, a slider, a list of sites or a sheet of their own.
 * setupAccepts checks a value against the row it is meant for, and edited records that a row was
 * changed by hand. Option values travel as text, and parts of the list are a snapshot, so it has
 * to be built again after a change.
 */
export interface SetupNumber {
  label: string;
  min: number;
  max: number;
  get: () => number;
  set: (n: number) => void;
}

/**
 * Only the id, the question, its line and show are sure to be there; which of the optional parts a
 * row has tells how it is answered.
 */
export interface SetupRow {
  id: string;
  /** Its name in the summary; the question, where it has none. */
  label?: string;
  t: string;
  b: string;
  /** The value as a short phrase. */
  show: () => string;
  /** Answers to tap. A value is set as the text it stands for. */
  opts?: readonly Option<string>[];
  get?: () => string;
  set?: (value: string) => void;
  /** A number of one's own, while the answer asks for one. */
  num?: SetupNumber | false;
  /** The two ends of the working hours. */
  times?: boolean;
  /** What the answer still needs on this device. */
  extra?: Markup | false;
  /** A share of a hundred, to be moved. */
  slider?: boolean;
  /** The sites that a session holds shut. */
  sites?: boolean;
  /** What is set on a sheet of its own. */
  action?: { label: string; open: () => void };
  /** It doesn't apply here and now: neither asked nor listed. */
  skipIf?: boolean;
  skippable?: boolean;
}

/**
 * Stands in while no fixed number of hours is stored, for the phrase and the number field alike,
 * so the two agree.
 */
const CAP_HOURS = 10;

/**
 * Standard is kept at once. For the other modes healthAsk is handed the same step, and unless it
 * answers yes right away nothing is written here, so the mode stays as it was until keep is
 * called.
 */
function setCare(mode: CareMode): void {
  const keep = () => {
    setWb('mode', mode);
    markLater('care');
    // Setup waits beneath the question, and shows what became of it.
    board.paintSetup?.();
  };
  if (mode === 'standard' || healthAsk(keep)) keep();
}

/** Built anew each time: texts follow the language, and rows what was answered before. */
export function msetup(): SetupRow[] {
  // This and the values below are read once per build. Closures such as show for cap go on using
  // them, while others read S afresh, so a list kept across a change would mix old and new.
  const hours = { from: S.hours.start, to: S.hours.end };
  const fixed = S.capMode === 'fixed';
  const manual = S.capacityMode === 'manual';
  // Stored in minutes, shown in whole hours: 840 gives 14, 90 gives 2, and nothing stored or 0
  // gives 20.
  const weekHours = Math.round((S.manualCapacityMin || 1200) / 60);
  const classes = S.timetable.length;
  // Without a semester both dates are empty text, which show in the semester row reads as none.
  const { start = '', end = '' } = S.semester ?? {};
  const pace = S.sessPing;
  const linked = linkedBuddies().length;
  const { extLinked } = dev();
  const onOff = [
    ['on', t('buttons.on')],
    ['off', t('buttons.off')],
  ] as const;

  return [
    {
      id: 'window',
      label: t('setup.rows.window.label'),
      t: t('setup.rows.window.t'),
      b: t('setup.rows.window.b'),
      // Only fixed hours need their two ends in the phrase; each other mode is found by its name
      // in the text key.
      show: () =>
        S.window === 'hours'
          ? t('setup.rows.window.show.hours', hours)
          : t(`setup.rows.window.show.${S.window}`),
      opts: WINDOW_MODES.map((mode) => [mode, windowLabel(mode)] as const),
      get: () => S.window,
      set: (mode) => setWindow(mode as WindowMode),
      times: S.window === 'hours',
    },
    {
      id: 'cap',
      label: t('setup.rows.cap.label'),
      t: t('setup.rows.cap.t'),
      b: t('setup.rows.cap.b'),
      show: () =>
        fixed
          ? t('setup.rows.cap.show.fixed', { n: S.capHours || CAP_HOURS })
          : t('setup.rows.cap.show.auto'),
      opts: [
        ['auto', t('capacity.workItOut')],
        ['fixed', t('capacity.fixed')],
      ],
      get: () => S.capMode,
      // The cast is for the type checker only: 'fixed' comes through here too.
      set: (mode) => setCapMode(mode as 'auto'),
      num: fixed && {
        label: t('setup.rows.cap.num'),
        min: 1,
        max: 16,
        get: () => S.capHours || CAP_HOURS,
        set: setCapHours,
      },
    },
    {
      id: 'week',
      label: t('setup.rows.week.label'),
      t: t('setup.rows.week.t'),
      b: t('setup.rows.week.b'),
      show: () =>
        manual ? t('setup.rows.week.show.manual', { n: weekHours }) : t('setup.rows.week.show.dynamic'),
      opts: [
        ['dynamic', t('capacity.dynamic')],
        ['manual', t('capacity.manual')],
      ],
      get: () => S.capacityMode,
      set: (mode) => setCapacityMode(mode as 'manual'),
      num: manual && {
        label: t('setup.rows.week.num'),
        min: 1,
        max: 80,
        get: () => weekHours,
        set: (n) => setManualCapacityHours(String(n)),
      },
    },
    {
      id: 'days',
      label: t('v2.week.setting'),
      t: t('v2.setup.days.t'),
      b: t('v2.week.settingNote'),
      show: () => String(weekTarget()),
      opts: WEEK_TARGETS.map((n) => [String(n), String(n)] as const),
      get: () => String(weekTarget()),
      set: setWeekTarget,
      skipIf: !weeklyOn(),
    },
    {
      id: 'timetable',
      t: t('setup.rows.timetable.t'),
      b: t('setup.rows.timetable.b'),
      // The length of the timetable only chooses the wording; the number adds up what
      // classesInWeek returns for days 0 to 6.
      show: () =>
        // Of the coming week: a fortnightly seminar has an entry for each of its days.
        classes
          ? t('setup.rows.timetable.show.some', { n: [0, 1, 2, 3, 4, 5, 6].flatMap(classesInWeek).length })
          : t('setup.rows.timetable.show.none'),
      action: { label: t('setup.rows.timetable.action'), open: openWeekSheet },
      skippable: true,
    },
    {
      id: 'semester',
      t: t('setup.rows.semester.t'),
      b: t('setup.rows.semester.b'),
      show: () =>
        start && end
          ? t('setup.rows.semester.show.some', { from: icsDateLabel(start), to: icsDateLabel(end) })
          : t('setup.rows.semester.show.none'),
      action: { label: t('setup.rows.semester.action'), open: openSemesterSheet },
      skippable: true,
    },
    {
      id: 'len',
      label: t('setup.rows.len.label'),
      t: t('setup.rows.len.t'),
      b: t('setup.rows.len.b'),
      // Says the stored length as it is, so 15, which the span question can set, is told here
      // although the options begin at 25.
      show: () => t('setup.rows.len.show', { n: S.prefLen }),
      opts: ['25', '50', '90'].map((len) => [len, minutesText(Number(len))] as const),
      get: () => String(S.prefLen),
      set: (len) => setDefaultLen(Number(len)),
    },
    {
      id: 'focusAuto',
      label: t('setup.rows.focusAuto.label'),
      t: t('setup.rows.focusAuto.t'),
      b: t('setup.rows.focusAuto.b'),
      show: () => t(`setup.rows.focusAuto.show.${S.focusPref === 'never' ? 'off' : 'on'}`),
      opts: [
        ['auto', t('settings.onAutomatic')],
        ['never', t('settings.off')],
      ],
      get: () => S.focusPref,
      set: (pref) => {
        // Kept in step with the preference, true for 'auto' and false for 'never', and set first
        // so that setFocusPref already runs with it.
        S.focusAuto = pref === 'auto';
        setFocusPref(pref as 'auto');
      },
      extra: S.focusPref !== 'never' && focusAddHTML(),
      skipIf: !iosDevice(),
    },
    {
      id: 'lockCard',
      label: t('setup.rows.lockCard.label'),
      t: t('setup.rows.lockCard.t'),
      b: t('setup.rows.lockCard.b'),
      show: () => t(`setup.rows.lockCard.show.${S.lockCard}`),
      opts: [
        ['auto', t('settings.whenSoundOn')],
        ['always', t('settings.always')],
        ['never', t('settings.off')],
      ],
      get: () => S.lockCard,
      set: (value) => setLockCard(value as 'auto'),
    },
    {
      id: 'sessPing',
      label: t('setup.rows.nudgeEvery.label'),
      t: t('setup.rows.nudgeEvery.t'),
      b: t('setup.rows.nudgeEvery.b'),
      // S.sessPing is either a number or a word. 3 gives the phrase with its number, 'off' uses
      // the key 'none', and another word, such as 'end', is its own key.
      show: () =>
        typeof pace === 'number'
          ? t('setup.rows.nudgeEvery.show.every', { n: pace })
          : t(`setup.rows.nudgeEvery.show.${pace === 'off' ? 'none' : pace}`),
      opts: [
        ['3', t('settings.remindEvery3')],
        ['10', t('settings.everyTen')],
        ['end', t('settings.onlyEnd')],
      ],
      // Numbers become text here, so 10 meets the option '10'; 'end' passes unchanged.
      get: () => String(pace),
      set: setSessPing,
    },
    {
      id: 'idle',
      label: t('notifications.nudgeIfNotStarted'),
      t: t('notifications.nudgeIfNotStarted'),
      b: t('v2.idle.nudgeNote2'),
      show: () => t(S.idleNudge ? 'buttons.on' : 'buttons.off'),
      opts: onOff,
      // The setting is read as a flag, while options need text, so get and set translate between
      // the two.
      get: () => (S.idleNudge ? 'on' : 'off'),
      set: (value) => setIdleNudge(value === 'on'),
    },
    {
      id: 'care',
      label: t('v2.care.stepT'),
      t: t('v2.care.stepT'),
      b: t('v2.care.stepB'),
      show: () => t(WB_LABEL[wb().mode]),
      opts: WB_MODES.map((mode) => [mode, t(WB_LABEL[mode])] as const),
      get: () => wb().mode,
      set: (mode) => setCare(mode as CareMode),
    },
    {
      id: 'envMode',
      label: t('setup.rows.envMode.label'),
      t: t('setup.rows.envMode.t'),
      b: t('setup.rows.envMode.b'),
      show: () => t(`setup.rows.envMode.show.${S.envMode}`),
      opts: (['auto', 'manual', 'off'] as const).map(
        (mode) => [mode, t(`setup.rows.envMode.opts.${mode}`)] as const,
      ),
      get: () => S.envMode,
      set: (mode) => setEnvMode(mode as 'auto'),
    },
    {
      id: 'envVol',
      label: t('setup.rows.envVol.label'),
      t: t('setup.rows.envVol.t'),
      b: t('setup.rows.envVol.b'),
      show: () => t('setup.rows.envVol.show', { n: Math.round(envVolume() * 100) }),
      slider: true,
      // The volume is a share of one and the slider works in hundredths: 0.45 gives 45. Rounding
      // takes off what the multiplication leaves, as 0.29 times 100 falls just short of 29.
      get: () => String(Math.round(envVolume() * 100)),
      set: setEnvVolPct,
      skipIf: S.envMode === 'off',
    },
    {
      id: 'block',
      label: t('setup.rows.block.label'),
      t: t('setup.rows.block.t'),
      // The extension is named where there is one.
      b: t(!desktopApp() && (extLinked || canHave('ext')) ? 'setup.rows.block.b' : 'setup.rows.block.b2'),
      show: () => S.blockSites.join(', ') || t('setup.rows.block.show.none'),
      sites: true,
      skipIf: !holdsSites(),
      skippable: !S.blockSites.length,
    },
    {
      id: 'buddy',
      t: t('setup.rows.buddy.t'),
      b: t('setup.rows.buddy.b'),
      show: () => (linked ? t('setup.rows.buddy.show.some', { n: linked }) : t('setup.rows.buddy.show.none')),
      action: { label: t('setup.rows.buddy.action'), open: nameSomebody },
      skippable: true,
    },
  ];
}

/**
 * Finds rows that don't apply as well, since skipIf isn't looked at here; an unknown or missing id
 * gives undefined.
 */
export const rowOf = (id: string | null | undefined): SetupRow | undefined =>
  msetup().find((row) => row.id === id);

/** Whether that value was on offer: nothing else is ever set. */
export function setupAccepts(row: SetupRow | undefined, value: unknown): boolean {
  // Where a row has options they alone decide. Both sides are compared as text, so 50 and '50' are
  // the same to the len row.
  if (row?.opts) return row.opts.some(([each]) => each === String(value));
  // Empty text is turned away by itself because Number('') is 0 and would pass as silence. Text
  // that isn't a number becomes NaN, which fails both comparisons. A row with neither options nor
  // slider, or no row at all, accepts nothing.
  return !!row?.slider && String(value).trim() !== '' && Number(value) >= 0 && Number(value) <= 100;
}

/** Chosen by hand: why it was recommended is no longer of interest. */
export function edited(id: string): void {
  // The set keeps an id from being listed twice when a row is changed again, and the list may not
  // exist yet.
  S.setupEdited = [...new Set([...(S.setupEdited ?? []), id])];
  save();
}
