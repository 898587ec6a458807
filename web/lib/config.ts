// The page configuration: where the server and the large files live, which downloads exist and which features
// are on. Everything is read where it is used, at that moment, so a value changed while the page runs holds from
// the next drawing on.
import type { FlagName } from './globals.d.ts';

// Empty: the page's own origin.
globalThis.TOLVEK_API = '';
globalThis.TOLVEK_ASSET_BASE = '';
// The recordings that stand beside the page, written in by the build: nothing else is asked for there.
globalThis.TOLVEK_AUDIO = '__AUDIO__';

// Whether the server has a language model to ask. Without one, nothing that only a model can do is offered.
globalThis.TOLVEK_MODEL = false;
// Whether the words that it was sent are kept, unless somebody objects. The server says both where it is otherwise.
globalThis.TOLVEK_TRAINING = false;

// A download is offered only once its file stands in the asset store.
globalThis.TOLVEK_APK = false;
globalThis.TOLVEK_EXE = false;
globalThis.TOLVEK_DMG = false;
globalThis.TOLVEK_LINUX = false;
globalThis.TOLVEK_EXTENSION = false;

// Empty: no bot check and no analytics.
globalThis.TOLVEK_TURNSTILE_KEY = '';
globalThis.TOLVEK_TURNSTILE_SRC = 'https://challenges.cloudflare.com/turnstile/v0/api.js';
globalThis.TOLVEK_GA_ID = '';

// The path of the script by which a hosting platform counts views of the public pages. Empty: nothing counts them.
globalThis.TOLVEK_VIEWS = '';

// OpenStreetMap's services: names for places, and what stands near one. Empty: nothing is looked up.
globalThis.TOLVEK_MAP_NAMES = 'https://nominatim.openstreetmap.org';
globalThis.TOLVEK_MAP_NEAR = 'https://overpass-api.de';

// What Tolvek will cost in euros once its beta is over, as in 4.99. Nought: nothing speaks of prices.
globalThis.TOLVEK_PRICE_MONTH = 0;
globalThis.TOLVEK_PRICE_YEAR = 0;

// Where people reach whoever runs this Tolvek. Empty: nobody is named.
globalThis.TOLVEK_CONTACT = '';

const flags: Record<FlagName, boolean> = {
  /** Only the languages that the server lists are offered. */
  localeGate: true,
  /** A session ends with a short sequence over the harbour. */
  sessionEndSequence: true,
  /** The setting for sound cues exists. */
  sessionSound: true,
  /** The harbour is drawn. */
  harbour: true,
  /** Four tabs instead of six. */
  navFour: true,
  /** Read by nothing. */
  sheets: false,
  rescueMode: true,
  /** A screen of its own after three days or more away. */
  comebackScreen: true,
  momentum: true,
  /** The harbour's next object is shown as a ghost. */
  ghostObject: true,
  /** Harbour objects can be arranged. */
  placement: true,
  /** A target of days a week, with shelter days. */
  weeklyRhythm: true,
  /** A joined challenge shows one shared total and nobody's own. */
  cooperativeChallenges: true,
  tide: true,
  discovery: true,
  /** Needs weeklyRhythm. */
  crossings: true,
  /** Sentences become intents that are planned against what they require. */
  intentEngine: true,
  /** The parser reads a sentence first, the language model only what is left. Needs intentEngine. */
  intentV2: true,
  /** Tolvek can be tried without an account, at /demo. */
  demo: true,
  /** Notices are a chat with the application and linked buddies. */
  chat: true,
  /** Work is placed at a real start and end. */
  schedule: true,
  calendarConnect: true,
  /** Both ways. Needs calendarConnect. */
  calendarSync: true,
  redesign: true,
  /** The redesign's first run. */
  onboarding2: false,
  /** The harbour skin over the whole page; a device can decide for itself. */
  harbourUI: true,
};
globalThis.TOLVEK_FLAGS = flags;
globalThis.TOLVEK_FLAG = (name) =>
  Object.hasOwn(globalThis.TOLVEK_FLAGS ?? {}, name) && globalThis.TOLVEK_FLAGS?.[name] === true;
