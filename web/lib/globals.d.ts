// The page-wide globals: what each page library offers to the scripts after it. Whoever uses one reads it at
// the moment of use. A global that a page may lack has `undefined` in its type.
import type { CHECKPOINT_STATES, CheckpointState } from '../../server/engine/constants.ts';
import type {
  Block,
  Context,
  FollowRule,
  Intent,
  Issue,
  Message,
  Moment,
  Operation,
  PlaceTask,
  Plan,
  Progress,
  Queue,
  RankItem,
  Relation,
  Rule,
  Span,
  Spread,
  SpreadTask,
  TaskOut,
} from '../../server/engine/types.ts';
import type { PublicKey } from './e2e/public-key.ts';
import type { FoundLink, MaskedText, MeetingInfo } from './ics/links.ts';
import type { WallReading } from './ics/wall.ts';
import type { files } from './ics-files.ts';

/** The clock the application keeps time by (clock.ts). */
export interface ClockLibrary {
  /** Storage key of the person's choice of zone. */
  readonly KEY: 'tolvek.zone';
  /** The device's own zone, empty when it cannot say. */
  readonly device: string;
  /** The zone the application keeps time in. */
  readonly zone: string;
  /** A valid zone was chosen in Settings. */
  readonly fixed: boolean;
  /** Local readings of dates have been moved to the fixed zone. */
  readonly patched: boolean;
  /** Whether the platform knows this zone name. */
  valid(zone: unknown): boolean;
  /** An instant on the device's own clock: what an operating system's alarm is set by. */
  deviceTime(ms: number): { hour: number; minute: number };
}

export interface Address {
  street: string;
  postcode: string;
  city: string;
  /** Two letters. */
  country: string;
}

/** Every product name, site address and legal detail that a person reads. */
export interface BrandRecord {
  name: string;
  domain: string;
  /** The site's name in running text; empty means the domain. */
  site: string;
  legalName: string;
  legalForm: string;
  register: string;
  address: Address;
}

export interface BrandSource {
  readonly name: string;
  readonly domain: string;
  readonly legalName: string;
  readonly street: string;
  readonly postcode: string;
  readonly city: string;
}

export type BrandParams = Record<
  'brand' | 'domain' | 'site' | 'legalName' | 'legalForm' | 'register' | 'address',
  string
>;

/** The brand record and the rewriting of displayed text to it (brand.ts). */
export interface BrandLibrary {
  /** Puts the configured name and domain into a text. What is no text comes back as it is. */
  text<T>(s: T): T;
  /** The same, and the controller's name and address. */
  legal<T>(s: T): T;
  isLegalKey(key: unknown): boolean;
  params(): BrandParams;
  get(): BrandRecord;
  configure(o: unknown): BrandRecord;
  /** Goes up with every change of the record, so that texts kept from it can be dropped. */
  readonly revision: number;
  readonly SOURCE: BrandSource;
  readonly NAME_RE: RegExp;
  readonly DOMAIN_RE: RegExp;
  readonly SITE_RE: RegExp;
}

export type LanguageCode = 'en' | 'de' | 'fr' | 'es' | 'it' | 'nl' | 'pl';

export interface Language {
  code: LanguageCode;
  locale: string;
  name: string;
}

export interface Resolution {
  language: LanguageCode;
  locale: string;
}

/** Which languages the server offers. */
export interface LocaleGate {
  known: boolean;
  enabled: boolean;
  langs: LanguageCode[];
  preview: boolean;
}

/** A nested record whose leaves are texts. */
export interface Catalogue {
  readonly [name: string]: string | Catalogue;
}

export type TextValues = Readonly<Record<string, string | number>>;

/** Texts and the language they are read in (i18n.ts). The application uses base/words.ts instead of this. */
export interface I18nLibrary {
  register(lang: string, catalogue: Catalogue | undefined): void;
  has(lang: string): boolean;
  t(key: string, values?: TextValues): string;
  /** For texts that carry markup: the values are escaped. */
  tHtml(key: string, values?: TextValues): string;
  tIn(lang: string, key: string, values?: TextValues): string;
  humanise(key: string): string;
  onChange(fn: (language: LanguageCode, locale: string) => void): void;
  getLanguage(): LanguageCode;
  getLocale(): string;
  getLanguages(): Language[];
  getSupportedLanguages(): LanguageCode[];

  beginIn(locale: string, words: Catalogue): void;
  init(opts?: { accountLocale?: string | null }): Promise<Resolution>;
  apply(
    lang: string,
    locale?: string,
    opts?: { manual?: boolean; persist?: boolean; fromPath?: boolean },
  ): Promise<Resolution>;
  /** A person's choice. The answer is the language the page is in now, which is another one if it failed. */
  choose(lang: string): Promise<Resolution>;
  useAccountLocale(locale: string | null | undefined): Promise<Resolution>;
  reconcileAccount(
    chosen: { locale?: unknown; at?: unknown } | null | undefined,
  ): Promise<'pushed' | 'adopted' | undefined>;
  pendingChoice(): boolean;
  load(lang: string): Promise<Catalogue | undefined>;
  isManual(): boolean;
  isOffered(lang: string): boolean;
  switcherOn(): boolean;
  getOfferedLanguages(): Language[];
  loadGate(): Promise<LocaleGate>;
  getGate(): LocaleGate;
  localeAlternates(origin: string, path?: string): { lang: string; href: string }[];
  countryLang(): Promise<LanguageCode | undefined>;
  countryToLanguage(country: string): LanguageCode | undefined;

  applyTranslations(root?: ParentNode): void;
  pathLanguage(): LanguageCode | undefined;
  copyHref(lang: string): string | undefined;
}

export type FlagName =
  | 'localeGate'
  | 'sessionEndSequence'
  | 'sessionSound'
  | 'harbour'
  | 'navFour'
  | 'sheets'
  | 'rescueMode'
  | 'comebackScreen'
  | 'momentum'
  | 'ghostObject'
  | 'placement'
  | 'weeklyRhythm'
  | 'cooperativeChallenges'
  | 'tide'
  | 'discovery'
  | 'crossings'
  | 'intentEngine'
  | 'intentV2'
  | 'demo'
  | 'chat'
  | 'schedule'
  | 'calendarConnect'
  | 'calendarSync'
  | 'redesign'
  | 'onboarding2'
  | 'harbourUI';

/** The notice that lies over a page while the product is closed (maint.ts). */
export interface MaintenanceNotice {
  show(reason?: string): void;
  check(): void;
}

export type Sky = 'night' | 'dawn' | 'day' | 'dusk';
export type SkyPhase = 'midnight' | 'dawn' | 'morning' | 'day' | 'golden' | 'dusk';

/** Instants. `live`: they came from the weather, not from the fixed hours. */
export interface SunTimes {
  rise: number;
  set: number;
  live: boolean;
}

/** Between two skies: `f` of the way from `a` to `b`. */
export interface SkyMix {
  a: Sky;
  b: Sky;
  f: number;
}

export interface SkyScene extends SunTimes {
  phase: SkyPhase;
  sky: Sky;
  mix: SkyMix;
  /** 0 at night, 1 by day. */
  daylight: number;
  skyColour: string;
  glowColour: string;
  /** Minutes since midnight. */
  localMinutes: number;
}

/** The scenery's one clock (sky.ts). Moments and sun times are instants; missing ones mean now and unknown. */
export interface SkyLibrary {
  readonly SKIES: readonly Sky[];
  readonly PHASES: readonly SkyPhase[];
  scene(now?: number | null, rise?: number | null, set?: number | null): SkyScene;
  times(now: number | null | undefined, rise?: number | null, set?: number | null): SunTimes;
  keyframes(t: Pick<SunTimes, 'rise' | 'set'>): [at: number, sky: Sky][];
  mixAt(now: number, t: Pick<SunTimes, 'rise' | 'set'>): SkyMix;
  phaseAt(now: number, t: Pick<SunTimes, 'rise' | 'set'>): SkyPhase;
  /** As this device draws it: held when "Moving sky" is off, with the kept weather's sun. */
  current(rise?: number | null, set?: number | null): SkyScene;
  heldAt(): number | null;
  paint(el?: HTMLElement | null, sc?: SkyScene | null): void;
}

/**
 * The planning engine as a screen asks it: answered at once, from what is known, and drawn again when it isn't. What
 * may be null here is null until the server has answered. A flow that can wait asks `TOLVEK_ENGINE.value`.
 */
export interface RankLibrary {
  queue(items: RankItem[], moment: Moment): Queue;
  order(items: RankItem[], moment: Moment): string[];
  fits(item: RankItem, moment: Moment): boolean;
  fit(item: RankItem, moment: Moment): number;
  blocking(items: RankItem[], moment: Moment): Queue['blocking'];
  reason(item: RankItem, moment: Moment): { key: string; time?: number; mins?: number; name?: string } | null;
  friction(item: RankItem, moment: Pick<Moment, 'nowMs'>): number;
  defer(item: RankItem, moment: Pick<Moment, 'today' | 'nowMs' | 'prefLen'>): number;
  learned(
    record: { n: number; est: number; act: number },
    minutes: number,
    cat: string,
  ): { minutes: number; longer: boolean; pct: number; n: number; cat: string } | null;
  spread(ask: { today: string; tasks: SpreadTask[]; caps: Record<string, number> }): Spread | null;
}

/** The planning context. Functions stay on the page, but for the two of a day, which travel as tables. */
export interface EngineContext extends Context {
  uid?(): string;
  unitMinutes?(unit: string): number | null;
}

export interface DayToPlace {
  blocks?: Block[];
  window: { start: number; end: number };
  busy: Span[];
  from: number | null;
  gap?: number;
  tasks: PlaceTask[];
}

export interface PlaceLibrary {
  placeDay(day: DayToPlace): { blocks: Block[]; unplaced: { id: string; minutes: number }[] };
  reflowDay(day: {
    window: { start: number; end: number };
    busy: Span[];
    blocks: Block[];
    locked: string[];
    cut: number;
    from: number;
    chunks: Record<string, number>;
    travels: Record<string, number>;
    earliest: Record<string, number | null>;
    latest?: Record<string, number>;
  }): { blocks: Block[] };
  renumber(blocks: Block[]): Block[];
  /** From the first start to the last end of a task's blocks. */
  spanOf(blocks: readonly Block[], id: string | number): Span | null;
}

export interface IntentLibrary {
  readonly CHECKPOINT_STATES: typeof CHECKPOINT_STATES;
  interpret(text: string, context: EngineContext): Intent | null;
  read(
    text: string,
    context: Pick<EngineContext, 'today' | 'dateOrder'>,
  ): { dates: { day: string }[]; clock: { at: string | null; end: string | null } } | null;
  split(
    text: string,
    context: EngineContext,
  ): { text: string; clean: string; rel?: Relation; carryDay?: string }[];
  reconcile(
    answer: unknown,
    text: string,
    context: EngineContext,
  ): { intent: Intent | null; overrides: { field: string; said: unknown; model: unknown }[] } | null;
  fromRow(row: object, context: EngineContext): Intent | null;
  catFor(text: string): string | null;
}

export interface PlannerLibrary {
  readonly HORIZON_DAYS: number;
  planned(intent: Intent, context: EngineContext): Plan | null;
  plan(intents: Intent[], context: EngineContext): Plan[] | null;
  schedule(
    ask: { minutes: number; from: string; to: string; sitting?: number },
    context: EngineContext,
  ): { day: string; minutes: number }[] | null;
  topUp(commitment: object, tasks: readonly object[], context: EngineContext): TaskOut[];
  progress(
    record: object,
    about: { tasks: readonly object[]; usage: readonly object[] },
    context: EngineContext,
  ): Progress | null;
  doneMinutes(task: object, context: EngineContext): number;
  weeklyCostMin(intent: Intent, context: EngineContext): number | null;
  travelFor(timetable: readonly object[], first: string, last: string, context: EngineContext): TaskOut[];
  followFor(entries: readonly object[], first: string, last: string, context: EngineContext): TaskOut[];
  followGoal(goal: object, first: string, last: string, context: EngineContext): TaskOut[];
  followRule(relation: Relation, intent: Intent, hanging: number): FollowRule | null;
  followTask(
    id: string,
    day: string,
    at: string | null,
    end: string | null,
    rule: FollowRule,
    context: EngineContext,
  ): TaskOut | null;
  seriesThrough(rule: Rule, today: string): string;
  seriesDates(rule: Rule, from: string, to: string): string[];
  blockedBy(
    task: { id: string },
    tasks: readonly { id: string }[],
    checkpoints: readonly unknown[],
  ): { code: string; person: string; label: string } | null;
  checkpointState(
    checkpoint: { status: string; expectedDate: string | null },
    today: string,
  ): CheckpointState;
}

export interface MessageLibrary {
  readonly REPLAN_TEXT: string;
  fromParse(text: string, context: EngineContext): Message | null;
  fromModel(reply: unknown, text: string, context: EngineContext, parse: Message): Message | null;
  check(message: Message, context: EngineContext): Message | null;
  decide(
    message: Message,
    how: { quiet?: boolean },
  ): { decision: 'ask' | 'commit' | 'commitWithNote'; question: Issue | null; pending: Issue[] } | null;
  answer(message: Message, question: Issue, choice: string): Message | null;
  operations(message: Message, context: EngineContext, how: { goals?: boolean }): Operation[] | null;
  summary(message: Message): object | null;
}

export interface EngineResult {
  value?: unknown;
  /** The arguments as the engine left them. */
  args?: unknown[];
  error?: string;
}

/** What a screen is told before the server's answer: by what it is kept, and what to make of what was kept. */
export interface EngineRule {
  id?(args: readonly unknown[]): string;
  stale?(kept: unknown, args: readonly unknown[]): unknown;
  empty?(args: readonly unknown[]): unknown;
}

/** The engine client (engine-client.ts). */
export interface EngineClient {
  /** The engine runs in this page, and only tests have that. */
  readonly local: boolean;
  readonly CONST: Readonly<Record<string, unknown>>;
  readonly NAMES: Readonly<Record<string, readonly string[]>>;
  readonly RULES: Readonly<Record<string, EngineRule>>;
  /** The server's answer. Fails with "offline", or with the engine's own words for this one call. */
  call(fn: string, args?: unknown[], wantArgs?: boolean): Promise<EngineResult>;
  value(fn: string, args?: unknown[]): Promise<unknown>;
  /** At once: the server's answer if it is known, else a guess that changes nothing. */
  sync(fn: string, args: unknown[], rule?: EngineRule): unknown;
  canon(value: unknown): string;
  pack(args: readonly unknown[]): unknown[];
  /** Only while `local`. */
  now(fn: string, args?: unknown[]): unknown;
  /** How many answers were guessed so far. Read it before asking what will be stored. */
  mark(): number;
  /** Whether an answer was guessed since: then nothing of it may be stored. */
  missed(since: number): boolean;
  /** Resolves when no question is open. */
  settled(): Promise<void>;
  /** Runs a step once more when answers have come that it had to guess. */
  again(since: number, step: () => void): void;
  onUpdate: (() => void) | undefined;
  /** After every save: what a day holds may have changed. */
  forgetDays(): void;
  /** Another account, signing out, clearing the device: everything, also what is kept in storage. */
  forget(): void;
}

type IcsFiles = typeof files;

/** Links in text and hours of other zones (ics.ts), and calendar files (ics-files.ts). */
export interface IcsLibrary extends IcsFiles {
  meetingLink(value: unknown): string | null;
  findLinks(value: unknown): { text: string; links: FoundLink[] };
  providerOf(address: string): string;
  safeLink(value: unknown): string | null;
  maskLink(value: unknown): string;
  maskForModel(value: unknown): MaskedText;
  meetingDetails(value: unknown): MeetingInfo | null;
  /** An instant on a zone's clock; on the application's own without one. */
  inZone(instant: number, zone?: string | null): WallReading;
  /** The instant that a day and clock name in a zone. */
  wallToInstant(day: unknown, clock: unknown, zone?: string | null): number | null;
}

export type KeyBytes = Uint8Array<ArrayBuffer>;

/** This device's key of one account. The private half can be used and never taken out. */
export interface KeptKey {
  privateKey: CryptoKey;
  /** Of its public half. */
  fp: string;
}

/** Sealing and opening what people write to one another (e2e.ts). */
export interface ChatKeys {
  /** Whether this page can do any of it. */
  available(): boolean;
  /** Rounds that a password is worked through. */
  readonly ITER: number;
  b64(bytes: ArrayBuffer | Uint8Array): string;
  unb64(text: string): KeyBytes;
  pubOf(key: unknown): PublicKey;
  fingerprint(key: unknown): Promise<string>;
  importPub(key: unknown): Promise<CryptoKey>;
  genIdentity(): Promise<{ privateKey: CryptoKey; pub: PublicKey; fp: string }>;
  wrapPrivate(key: CryptoKey, password: unknown, rounds?: number, label?: string): Promise<string>;
  unwrapPrivate(wrapped: string, password: unknown, canLeave?: boolean): Promise<CryptoKey>;
  newChatKey(): KeyBytes;
  sealGrant(key: KeyBytes, holder: unknown, binding: string, label?: string): Promise<string>;
  openGrant(grant: string, key: CryptoKey, binding: string): Promise<KeyBytes>;
  encryptText(key: KeyBytes, text: unknown, binding: string): Promise<string>;
  decryptText(key: KeyBytes, sealed: string, binding: string): Promise<string>;
  grantAad(chat: string | number, epoch: number, holder: string | number): string;
  msgAad(chat: string | number, epoch: number, sender: string | number): string;
  keep(id: string | number, privateKey: CryptoKey, fp: string): Promise<void>;
  kept(id: string | number): Promise<KeptKey | null>;
  /** Of every account without an id. */
  forget(id?: string | number | null): Promise<void>;
  /** Opens the account's key with its password, or makes its first one. False when it could not. */
  afterSignIn(
    id: string | number,
    password: string,
    ask: (method: string, path: string, body?: unknown) => Promise<unknown>,
  ): Promise<boolean>;
}

declare global {
  var TOLVEK_E2E: ChatKeys | undefined;
  var TOLVEK_ICS: IcsLibrary | undefined;
  var TOLVEK_ENGINE: EngineClient | undefined;
  var TOLVEK_INTENT: IntentLibrary | undefined;
  var TOLVEK_PLANNER: PlannerLibrary | undefined;
  var TOLVEK_MESSAGE: MessageLibrary | undefined;
  var TOLVEK_PLACE: PlaceLibrary | undefined;

  var TOLVEK_RANK: RankLibrary | undefined;
  /** An engine in the page itself: tests put it there before the client loads. */
  var TOLVEK_ENGINE_OPS: { call(fn: string, args?: unknown[], wantArgs?: boolean): EngineResult } | undefined;
  var TOLVEK_CLOCK: ClockLibrary;
  var TOLVEK_BRAND: BrandLibrary | undefined;
  var TOLVEK_SKY: SkyLibrary | undefined;
  var I18N: I18nLibrary | undefined;
  /** The English catalogue on a page whose lookup failed to load. Nothing reads it. */
  var TOLVEK_EN: Catalogue | undefined;
  var TolvekMaint: MaintenanceNotice | undefined;

  // The page configuration (config.ts). Each value may be changed while the page runs.
  /** Base of every request to the server, without a slash at its end. Empty: the page's own origin. */
  var TOLVEK_API: string | undefined;
  /** Base of the large files, likewise. */
  var TOLVEK_ASSET_BASE: string | undefined;
  /** File names of the recorded sounds at the page's own origin, a blank between them. */
  var TOLVEK_AUDIO: string | undefined;
  var TOLVEK_MODEL: boolean | undefined;
  var TOLVEK_TRAINING: boolean | undefined;
  var TOLVEK_APK: boolean | undefined;
  var TOLVEK_EXE: boolean | undefined;
  var TOLVEK_DMG: boolean | undefined;
  var TOLVEK_LINUX: boolean | undefined;
  var TOLVEK_EXTENSION: boolean | undefined;
  /** The Android app's build: set by the configuration that it carries. */
  var TOLVEK_APP_BUILD: number | undefined;
  /** Public site key of the bot check. Empty: none is drawn. */
  var TOLVEK_TURNSTILE_KEY: string | undefined;
  /** Address of the bot check's own script. */
  var TOLVEK_TURNSTILE_SRC: string | undefined;
  /** Base of the service that names places and finds them by name. Empty: none is asked. */
  var TOLVEK_MAP_NAMES: string | undefined;
  /** Base of the service that knows what stands near a place. */
  var TOLVEK_MAP_NEAR: string | undefined;
  /** The operator's mail address. */
  var TOLVEK_CONTACT: string | undefined;
  /** Whether somebody's words say that they are in danger: on public pages, once its script is there. */
  var TOLVEK_DANGER: ((said: string) => boolean) | undefined;
  /** The demonstration's invented week, made anew for today: on its own page, and once all of the application is there. */
  var TOLVEK_WEEK: (() => object) | undefined;
  var TOLVEK_PRICE_MONTH: number | undefined;
  var TOLVEK_PRICE_YEAR: number | undefined;
  var TOLVEK_VIEWS: string | undefined;
  var TOLVEK_GA_ID: string | undefined;
  var TOLVEK_FLAGS: Partial<Record<FlagName, boolean>> | undefined;
  /** The only reader of TOLVEK_FLAGS. */
  var TOLVEK_FLAG: ((name: FlagName) => boolean) | undefined;
  /** Gives what was pressed last while the page had no script yet. */
  var TOLVEK_EARLY: (() => HTMLElement | undefined) | undefined;
}
