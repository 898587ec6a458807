// Functions of rooms that don't stand yet and are called already. A room takes its names out when it arrives.
import type { Markup } from './base/markup.ts';
import type { TaskRecord } from './core/records/task.ts';
import type { Recogniser } from './frame/dictation.ts';
import type { CopyPlugin } from './frame/newer.ts';

/** Asked for by name and silent until their rooms exist. */
export interface Coming {
  /** Reminders are laid again after a change. */
  remindAll(): void;
  /** The state goes to the server. `leaving`: the page may be about to end. */
  pushCloud(options?: { leaving?: boolean }): void;

  /** Goals follow their tasks: steps without work go, and a goal without steps rests. */
  syncMilestones(goalId?: string): boolean;
  /** Usage events, for those who allowed them. */
  coachDefer(): void;
  pastBedtime(): boolean;
  openPlanner(text?: string): void;
  /** Tasks whose place in today's plan holds: begun, running or done. */
  lockedToday(): string[];

  /** The question whether a step that several people share was delivered. */
  askDelivered(goalId: string, stepId: string): void;
  /** Counts and pays work that no session recorded. */
  bankMinutes(name: string, cat: string, mins: number, task?: TaskRecord, payAs?: { len?: number }): void;
  // Cards on Now, in the order they stand there.
  togetherAlerts(): Markup;
  rescueBannerHTML(): Markup;
  setupLaterHTML(): Markup;
  wellbeingBannerHTML(): Markup;
  nowChipsHTML(): Markup;
  nowEdgeHTML(): Markup;
  fixedNowHTML(): Markup;
  wbHoldHTML(): Markup;
  cycleNowHTML(): Markup;
  sailWithLink(): Markup;
  calmButtonHTML(): Markup;
  calmLineHTML(): Markup;
  routinesStripHTML(): Markup;
  nowContextHTML(): Markup;
  modeNote(): Markup;
  comebackHTML(): Markup;
  /** The running session pauses or goes on, without a question. */
  togglePause(): void;

  // Strips and regions of screens.
  offlineBanner(): Markup;
  twinBanner(): Markup;
  liveBanner(): Markup;
  routinesRegionHTML(): Markup;

  // Screens. Until one stands, its tab says so.
  renderPlan(): void;
  renderInsights(): void;
  renderChallenges(): void;
  renderStory(): void;

  // Strips on every screen.
  emailNagHTML(): Markup;
  paintDemoBar(): void;
  paintModeStrip(): void;
  paintSessMini(): void;
  paintCalm(): void;
  paintCoachLine(): void;

  // Controls of the header, which show when they open something.
  openShop(): void;
  openMailbox(): void;
  mailBtnHidden(): boolean;
  syncDotHidden(): boolean;

  // Arriving on a tab.
  demoTabViewed(tab: string): void;
  gaPage(screen: string): void;
  coachForTab(screen: string): void;
  loadBuddies(): Promise<void>;
  loadPlans(): Promise<void>;

  // Keys and steps back.
  cmdkKey(event: KeyboardEvent): boolean;
  minimiseSession(): void;
  minimiseBreak(): void;

  // The boot and the visits, in the order they are called.
  demoInstall(): boolean;
  applyTheme(id: string | null): void;
  applyTex(id: string | null | undefined): void;
  initNative(): void;
  splashDone(): void;
  restoreSession(): void;
  restoreBreak(): void;
  initCloud(): Promise<void>;
  registerSW(): Promise<void>;
  ensurePush(): void;
  walkStart(): void;
  startWhereabouts(): void;
  wireLinks(): void;
  takeShared(): void;
  takeCalendarReturn(): void;
  zoneReturn(): void;
  rolloverDay(last: string): void;
  carryCheck(): boolean;
  askCarry(): void;
  rebalanceIfNeeded(): void;
  revisionTick(): void;
  floodCollect(): void;
  releaseLease(): void;
  liveVisibility(): void;
  whereaboutsVisible(hidden: boolean): void;
  syncOnOpen(): void;
  pollLive(): void;
  /** Brings a session that runs here up to the wall time; false when none runs. */
  catchUpSession(): boolean;

  // Settings and language.
  paintAccount(): void;
  showSetup(): void;
  paintAcct(): void;
  demoRelabel(): void;
  nativeLanguage(language: string): void;
  /** Notes a usage event, when the person allows it. */
  track(event: string, values?: Record<string, unknown>): void;
  gaTrack(event: string, values?: Record<string, unknown>): void;

  // Speech, on the phone.
  speechRecogniser(): (new () => Recogniser) | undefined;
  nativeMicState(): 'on' | 'blocked' | 'unasked' | undefined;
  refreshNativeMic(): Promise<void>;
  askNativeMic(): Promise<boolean>;

  // The device bridge.
  nativeApp(): boolean;
  plug(name: string): CopyPlugin | null;
  appBuild(): number;

  /** The other devices that the account's session runs on. */
  othersOn(): string[];
  /** Whether a text says that a child wrote it. */
  youthSaid(text: string): boolean;
  barColour(ground: string, dark: boolean): void;
  pushNextToWidget(): void;
  /** A calm period runs: rewards are hidden and nothing moves. */
  calmOn(): boolean;
  haptic(ms: number): void;
}
