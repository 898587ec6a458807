// The page-wide globals: what each page library offers to the scripts after it. Whoever uses one reads it at
// the moment of use. A global that a page may lack has `undefined` in its type.
import type { Moment, Queue, RankItem, Spread, SpreadTask } from '../../server/engine/types.ts';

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

/** The planning engine as a screen asks it: answered at once, from what is known, and drawn again when it isn't. */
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

declare global {
  var TOLVEK_RANK: RankLibrary | undefined;
  var TOLVEK_PLANNER:
    | {
        blockedBy(
          task: { id: string },
          tasks: readonly { id: string }[],
          checkpoints: readonly unknown[],
        ): { code: string; person: string; label: string } | null;
      }
    | undefined;
  var TOLVEK_PLACE: object | undefined;
  /** `local`: the engine runs in this page, and only tests have that. */
  var TOLVEK_ENGINE: { readonly local: boolean } | undefined;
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
  var TOLVEK_APK: boolean | undefined;
  var TOLVEK_EXE: boolean | undefined;
  var TOLVEK_DMG: boolean | undefined;
  var TOLVEK_LINUX: boolean | undefined;
  /** Public site key of the bot check. Empty: none is drawn. */
  var TOLVEK_TURNSTILE_KEY: string | undefined;
  var TOLVEK_GA_ID: string | undefined;
  var TOLVEK_FLAGS: Partial<Record<FlagName, boolean>> | undefined;
  /** The only reader of TOLVEK_FLAGS. */
  var TOLVEK_FLAG: ((name: FlagName) => boolean) | undefined;
}
