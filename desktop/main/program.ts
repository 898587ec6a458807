// What the parts of the program know of each other. Each part is made with this record and adds its own functions.
import type { FocusStatus, WidgetBlock, WidgetSize } from '../../web/lib/plugins.d.ts';
import type { Host, HostWindow } from '../host.ts';
import type { ProgramEntry } from '../lib/programs.ts';
import type { Alarm, Note } from '../lib/schedule.ts';
import type { Updater } from '../lib/selfupdate.ts';
import type { Watching } from '../lib/watcher.ts';

export interface WidgetChoice {
  size?: string;
  top?: boolean;
  x?: number;
  y?: number;
}

/** Kept in settings.json. What this program doesn't know stays in it. */
export interface Settings {
  lang: string;
  /** Programs that are held shut during a session. */
  apps: string[];
  /** It was said that the program runs on without its window. */
  toldTray: boolean;
  /** Starting with the computer was switched on once. */
  loginAsked: boolean;
  loginOff?: boolean;
  /** A Mac's person knows why it asks about their browsers. */
  toldBrowsers?: boolean;
  widget?: WidgetChoice;
  [other: string]: unknown;
}

export interface Session {
  name: string;
  startedAt: number;
  /** Null: it has no end. */
  endsAt: number | null;
}

/** What the widget shows. The page tells it again after every start. */
export interface WidgetState {
  lights: number;
  minutes: number;
  /** The day of those two. */
  day: string;
  next: { name: string; when: string; until: number } | null;
  session: Session | null;
  plan: { day: string; items: WidgetBlock[] } | null;
}

export type Acts = Readonly<Record<string, (given: unknown) => unknown>>;

/** The programs' own pages, and the words that each shows. */
export type PageName = 'alarm' | 'offline' | 'picker' | 'widget';

export interface ProgramLists {
  open: ProgramEntry[];
  installed: ProgramEntry[];
}

export interface Program {
  readonly host: Host;
  /** The address of the application. */
  readonly app: string;
  settings: Settings;
  notes: Note[];
  alarms: Alarm[];
  /** The window isn't shown when it is ready. */
  hidden: boolean;
  quitting: boolean;
  readonly widget: WidgetState;
  /** The watcher of this computer's system. */
  readonly watching: Watching;

  // store.ts
  readJson(name: string): unknown;
  writeJson(name: string, value: unknown): void;
  saveSettings(): void;

  // words.ts
  lang(): string;
  tr(key: string, values?: Readonly<Record<string, unknown>>): string;
  timeText(at: number): string;

  // pages.ts
  openPage(window: HostWindow, name: PageName, data: object, acts: Acts): void;
  /** Fresh data for a page that is open. */
  pushPage(window: HostWindow, channel: string, data: object): void;

  // login.ts
  loginOn(): boolean;
  loginBlocked(): 'mac' | 'windows' | '';
  firstLogin(): void;
  widgetAtLogin(): boolean;
  chooseLogin(on: boolean): boolean;

  // window.ts
  main: HostWindow | null;
  makeWindow(): void;
  showMain(add?: boolean): void;
  sailFromWidget(): void;
  /** The page's settings say which programs are chosen. */
  tellPage(): void;

  // tray.ts
  /** Whether there is one to come back from. */
  hasTray(): boolean;
  makeTray(): void;
  paintTray(): void;

  // reminders.ts
  tick(): void;
  say(title: string, body: string): void;
  /** `named`: others may read on this screen what it is on. */
  sessionCard(on: boolean, named?: boolean): void;

  // widget.ts
  widgetSize(): WidgetSize;
  openWidget(): void;
  paintWidget(): void;
  setWidget(choice: unknown): { size: WidgetSize; top: boolean };
  popOut(on: boolean): { on: boolean };
  widgetOnScreen(): void;

  // focus.ts
  startFocus(how: unknown): FocusStatus;
  stopFocus(): FocusStatus;
  focusStatus(): FocusStatus;
  /** A hold past its end is over, also when timers stood still. */
  endDueFocus(): void;

  /** The chosen programs have changed: the hold goes on with them. */
  holdAnew(): void;

  // picker.ts
  lookForPrograms(): Promise<ProgramLists>;
  openPicker(): true;

  // copy.ts
  firstLoad(): Promise<void>;
  loadFailed(code: number, address: string): void;
  pageDied(): void;
  liveWhenFree(): void;
  refreshCopy(): Promise<void>;

  // start.ts
  readonly updater: Updater;
  quit(): void;
}
