// All that the program asks of the platform it runs on. `main` is handed this record and `lib` decides without it, so
// that the same program runs in Electron, in a Chromium, and in a test with a clock of its own.
import type { Release } from './lib/release.ts';
import type { Table } from './lib/strings.ts';

export interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface WindowOptions {
  /** The application's page gets the plugins, the program's own pages what they show. */
  bridge: 'app' | 'page';
  title: string;
  /** Of what is inside it. */
  width: number;
  height: number;
  x?: number | undefined;
  y?: number | undefined;
  least?: { width: number; height: number };
  /** Can't be resized, minimised, maximised or fill the screen. */
  fixed?: boolean;
  /** Without a frame and a place in the task bar. */
  bare?: boolean;
  /** It belongs to this window and stays above it. */
  owner?: HostWindow | undefined;
  /** Above other windows; "all": also above one that fills the screen. */
  onTop?: boolean | 'all';
  /** What shines through a bare window. */
  glass?: 'vibrancy' | 'acrylic' | 'flat';
  /** Timers run on while it is hidden. */
  awake?: boolean;
}

export interface WindowEvents {
  /** For the first time there is something to see. */
  ready?(): void;
  /** Somebody closes it. False: it is hidden instead. */
  closing?(): boolean;
  closed?(): void;
  /** Minimised or hidden. */
  away?(): void;
  /** Restored or shown. */
  back?(): void;
  moved?(to: { x: number; y: number }): void;
  /** A link, a form or a redirect leads there. False: it stays where it is. */
  leads?(address: string): boolean;
  /** What lies at that address is about to be saved on the computer. False: it isn't. */
  saves?(address: string): boolean;
  /** The page asks for a window of its own, which it never gets. */
  opens?(address: string): void;
  /** The page could not be loaded. `code` as the web engine counts. */
  failed?(code: number, address: string): void;
  /** The page's process has died. */
  died?(): void;
}

export interface HostWindow {
  readonly id: number;
  load(address: string): void;
  /** Runs a script in the page and answers what it gives. */
  run(script: string): Promise<unknown>;
  send(channel: string, data?: unknown): void;
  /** In front and with the keyboard; quietly: neither. */
  show(how?: { quietly: boolean }): void;
  /** Asks for attention in the task bar or the Dock. */
  flash(): void;
  close(): void;
  visible(): boolean;
  area(): Area;
  resize(width: number, height: number): void;
  move(x: number, y: number): void;
  keepOnTop(on: boolean): void;
}

export interface MenuItem {
  label?: string;
  /** None: a plain item. */
  kind?: 'check' | 'radio' | 'line';
  on?: boolean;
  disabled?: boolean;
  shortcut?: string;
  choose?(): void;
  items?: MenuItem[];
}

export interface Tray {
  draw(tooltip: string, menu: MenuItem[]): void;
}

export interface Notice {
  title: string;
  body: string;
  silent?: boolean;
  /** Stays until it is answered. */
  stays?: boolean;
  /** The same as Windows reads it. */
  toast?: string;
}

export interface Asked {
  method: string;
  address: string;
}

export interface Answerer {
  /** Null: this request goes to the network. */
  answer(request: Asked): { headers: Record<string, string>; body: Uint8Array } | null;
  /** What the network answered to one that went there. */
  heard(address: string, status: number): void;
}

export interface Sender {
  /** Of the frame that speaks. */
  address: string;
  window: number;
}

/** A process that runs beside the program. */
export interface Helper {
  write(line: string): void;
  /** Its input ends at once, and it itself so long after. */
  stop(ms?: number): void;
}

export interface HostEvents {
  /** The program was started once more. */
  started(args: readonly string[]): void;
  /** The computer has woken, or its screen was unlocked. */
  woke(): void;
  /** Its screens have changed. */
  displays(): void;
  /** The Dock's icon was pressed. */
  activated(): void;
  /** The program is about to end. `system`: because the computer is. */
  leaving(system: boolean): void;
  /** It ends now. */
  gone(): void;
}

export interface Host {
  /** As Node.js names it: "win32", "darwin", "linux". */
  readonly platform: string;
  readonly systemVersion: string;
  /** The program's own. */
  readonly version: string;
  /** Not a run from the sources. */
  readonly installed: boolean;
  readonly args: readonly string[];
  readonly env: Readonly<Record<string, string | undefined>>;
  readonly executable: string;
  readonly pid: number;
  readonly release: Release;
  readonly words: Table;
  readonly folders: {
    /** What the program keeps. */
    data: string;
    /** The user's configuration. */
    config: string;
    temp: string;
    /** The program's own pages. */
    pages: string;
    /** The copy of the site that it came with. */
    web: string;
  };

  now(): number;
  /** Both answer what calls it off. */
  after(ms: number, go: () => void): () => void;
  every(ms: number, go: () => void): () => void;
  /** Seconds since the computer was started. */
  uptime(): number;
  /** Seconds since somebody touched it. */
  idle(): number;

  /** Whether this is the only one that runs. Else the other is told of this start, and `started` there. */
  alone(): Promise<boolean>;
  listen(events: HostEvents): void;
  quit(): void;
  /** Whether a page may have what it asks for: the camera, the place. */
  permit(may: (permission: string, address: string) => boolean): void;
  /** A request from a page with one answer, or a refusal with its message. */
  serve(channel: string, answer: (from: Sender, ...given: unknown[]) => unknown): void;

  open(options: WindowOptions, events: WindowEvents): HostWindow;
  /** Null where the system has none. */
  tray(pressed: () => void): Tray | null;
  /** A Mac's menu bar, with what copies and pastes by keyboard. */
  macMenu(): void;
  /** False: another program has it. */
  shortcut(keys: string, pressed: () => void): boolean;
  canNotify(): boolean;
  /** Answers what takes it down. */
  notify(notice: Notice, pressed: () => void): () => void;
  /** The work areas, that of the main display first. */
  screens(): Area[];
  openOutside(address: string): void;

  /** The system's own list of what starts with it. Not asked on Linux. */
  readonly login: {
    set(on: boolean): void;
    /** `blocked`: the person has to allow it. `byItself`: it has opened the program now. */
    state(): { on: boolean; blocked: boolean; byItself: boolean };
  };

  online(): boolean;
  /** Straight to the network and past every cache. A redirect is followed unless said. */
  fetch(address: string, how?: RequestInit): Promise<Response>;
  /** Answers the pages' requests; null: no longer. False when the platform refuses. */
  intercept(by: Answerer | null): boolean;
  /** Takes away what would answer the application's page before the program can. */
  forgetWorkers(origin: string): Promise<void>;
  /** Runs a tool once. Null when it fails, says too much or takes longer than `ms`. */
  tool(command: string, args: readonly string[], ms?: number): Promise<string | null>;
  /** Runs something that reports line by line. Null when it can't be started. */
  helper(command: string, args: readonly string[], heard: (line: string) => void): Helper | null;
  /** Whether a process is the program's own: it never shuts itself. */
  ours(pid: number): boolean;
  /** The system's dialog for opening files, with the window that asks. */
  chooseFiles(
    window: HostWindow,
    how: { title: string; from?: string; only?: { name: string; ending: string } },
  ): Promise<string[]>;
  /** Starts something that outlives the program; false when it can't be started. */
  detach(command: string, args: string[]): boolean;
}
