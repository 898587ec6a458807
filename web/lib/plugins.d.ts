// What the programs around the page lend it: the phone apps all of it, the desktop program the two it names. The page
// calls these verbs (core/host.ts), and a program of ours checks its own against them. An installed build may be older
// than a verb: then it lacks it, or refuses it.

export type NoticePermission = 'granted' | 'denied' | 'prompt';

export interface DeviceNotice {
  id: number;
  title: string;
  body: string;
  schedule: { at: Date; allowWhileIdle?: boolean };
  channelId?: string;
}

export interface NoticePlugin {
  /** Shown at their moment. The same id takes the place of the earlier one. */
  schedule(what: { notifications: DeviceNotice[] }): Promise<unknown>;
  cancel(what: { notifications: { id: number }[] }): Promise<unknown>;
  checkPermissions(): Promise<{ display: NoticePermission }>;
  requestPermissions(): Promise<{ display: NoticePermission }>;
  createChannel(channel: {
    id: string;
    name: string;
    description: string;
    importance: number;
    visibility: number;
    vibration: boolean;
    lights: boolean;
  }): Promise<unknown>;
}

/** What really runs, not what was asked for. */
export interface FocusStatus {
  running: boolean;
  /** False: that permission is missing. */
  canSeeApps?: boolean;
  canOverlay?: boolean;
  canDnd?: boolean;
  /** How many are chosen to be held shut. */
  apps?: number;
  appNames?: string[];
  /** Whether this computer's windows can be watched. */
  blocks?: boolean;
  /** The sites that are really held shut just now. */
  sites?: string[];
  atLogin?: boolean;
  /** The system keeps the program from starting with the computer. */
  loginBlocked?: 'mac' | 'windows' | '';
  version?: string;
  /** The desktop widget; empty when it is off. */
  widget?: WidgetSize;
  widgetTop?: boolean;
}

export type WidgetSize = 'small' | 'medium' | 'large' | '';

export interface WidgetBlock {
  /** Minutes from midnight. */
  from: number;
  to: number;
  name: string;
  kind: string;
  done: boolean;
}

/** What stands outside the page, also while it is closed. */
export interface OutsidePlugin {
  /** `until`: an instant; 0 for what has no end. */
  setNextTask(next: { name: string; lock: boolean; when: string; until: number }): Promise<unknown>;
  setHarbour(harbour: {
    built: number;
    capacity: number;
    lights: number;
    minutes: number;
    day: string;
  }): Promise<unknown>;
  setLanguage(how: { language: string }): Promise<unknown>;
  webReady(): Promise<unknown>;
  webCheck(): Promise<{ waiting?: unknown }>;
  webApply(): Promise<{ applied?: unknown }>;
}

export interface FocusPlugin extends OutsidePlugin {
  start(session: {
    minutes: number;
    openEnded: boolean;
    sites: string[];
    name: string;
    /** The name isn't for notices: others may see the screen. */
    hush?: boolean;
  }): Promise<FocusStatus>;
  stop(): Promise<FocusStatus>;
  status(): Promise<FocusStatus>;
  openSetup(): Promise<unknown>;
  pickApps(): Promise<unknown>;
  /** On the device's own clock, within the next day. */
  setAlarm(alarm: { hour: number; minutes: number; message: string }): Promise<unknown>;
  installUpdate(how: { silent?: true }): Promise<{
    needsPermission?: boolean;
    phase?: string;
    started?: boolean;
  }>;
  updateStatus(): Promise<{ percent?: number }>;

  // The phone's alone.
  pinWidget(): Promise<{ asked: boolean }>;
  shareFile(file: {
    data: string;
    name: string;
    type: string;
    text: string;
    title: string;
  }): Promise<unknown>;
  webInfo(): Promise<{ silent?: unknown }>;

  // The computer's alone.
  setDayPlan(plan: { day: string; items: WidgetBlock[] }): Promise<unknown>;
  setWidget(widget: { size?: WidgetSize; top?: boolean }): Promise<{ size: WidgetSize; top: boolean }>;
  setLogin(how: { on: boolean }): Promise<{ atLogin: boolean }>;
  /** The session in a small window above the others. */
  popOut(how: { on: boolean }): Promise<unknown>;
}

/** Holding apps shut on an iPhone. */
export interface HoldStatus {
  /** Only some builds may. */
  screenTime: boolean;
  authorized: boolean;
  chosen: number;
}

export interface PhoneSession {
  on: boolean;
  paused?: boolean;
  name?: string;
  openEnded?: boolean;
  /** Seconds worked. */
  elapsed?: number;
  startedAt?: number;
  /** 0: it has no end. */
  endsAt?: number;
}

export interface Heard {
  addListener(event: string, heard: (event: unknown) => void): Promise<{ remove(): unknown }>;
}

export interface IPhonePlugin extends OutsidePlugin, Heard {
  setSession(session: PhoneSession): Promise<unknown>;
  holdStatus(): Promise<HoldStatus>;
  holdAuthorize(): Promise<HoldStatus>;
  holdPick(): Promise<HoldStatus>;
}

/** Its events are "result", "error" and "end", each with the `seq` of its start. */
export interface SpeechPlugin extends Heard {
  checkPermissions(): Promise<{ microphone: NoticePermission }>;
  requestPermissions(which: { permissions: ['microphone'] }): Promise<{ microphone: NoticePermission }>;
  start(how: { lang: string; partial: boolean; seq: number }): Promise<unknown>;
  stop(): Promise<unknown>;
}

/** What another app has shared into this one: the event "shared" while it is open. */
export interface SharedInPlugin extends Heard {
  take(): Promise<{ text?: unknown; subject?: unknown }>;
}

export interface Plugins {
  LocalNotifications: NoticePlugin;
  TolvekFocus: FocusPlugin;
  TolvekIOS: IPhonePlugin;
  TolvekSpeech: SpeechPlugin;
  TolvekShare: SharedInPlugin;
  Haptics: { impact(how: { style: 'LIGHT' | 'MEDIUM' | 'HEAVY' }): Promise<unknown> };
  /** Refuses with a message that holds "cancel" when somebody thought better of it. */
  Share: { share(what: { text?: string; title?: string; dialogTitle?: string }): Promise<unknown> };
  StatusBar: {
    setBackgroundColor(how: { color: string }): Promise<unknown>;
    setStyle(how: { style: 'DARK' | 'LIGHT' }): Promise<unknown>;
  };
  SplashScreen: { hide(how: { fadeOutDuration: number }): Promise<unknown> };
}

/** What the desktop program lends: its table of verbs, its bridge to the page and the page's calls all fit this. */
export interface DesktopPlugins {
  LocalNotifications: Pick<
    NoticePlugin,
    'schedule' | 'cancel' | 'checkPermissions' | 'requestPermissions'
  > & {
    getPending(): Promise<{ notifications: DeviceNotice[] }>;
  };
  TolvekFocus: Pick<
    FocusPlugin,
    | 'start'
    | 'stop'
    | 'status'
    | 'openSetup'
    | 'pickApps'
    | 'setAlarm'
    | 'setNextTask'
    | 'setHarbour'
    | 'setLanguage'
    | 'setLogin'
    | 'setWidget'
    | 'setDayPlan'
    | 'popOut'
    | 'installUpdate'
    | 'updateStatus'
  >;
}

/** The plugins as an installed build lends them. */
export type Lent = { [Name in keyof Plugins]?: Partial<Plugins[Name]> };

export interface PhoneBridge {
  native(): boolean;
  plugins: Lent;
}

export interface DesktopBridge {
  /** "darwin" on a Mac, "linux", and something else on Windows. */
  platform: string;
  version: string;
  selfUpdate: boolean;
  plugins: Pick<Lent, 'LocalNotifications' | 'TolvekFocus'>;
}

/** What the phone's store knows of a person's age, in its bands. */
export interface AgeSignal {
  source: 'play' | 'apple';
  band: 'under13' | '13to15' | '16to17' | '18plus';
  parentConsent: boolean;
}

declare global {
  /** Lent by the phone apps. */
  var TolvekPhone: PhoneBridge | undefined;
  /** Lent by the desktop program. */
  var TolvekDesktop: DesktopBridge | undefined;
  /** Lent by a phone app that can ask its store. */
  var TolvekNative: { ageSignal?(): Promise<AgeSignal | null> } | undefined;
}
