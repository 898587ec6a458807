// Every key this application keeps in the browser's stores, and what removes it.

import { forgetLast } from './last-write.ts';

/** The account state. */
export const KEY = 'tolvek.v1';
/** The account state of the demonstration, which never touches the other. */
export const DEMO_KEY = 'tolvek.demo.v1';
export const DEMO_MARK = 'tolvek.demo.on';
/** Stored text that could not be read, put aside before anything is saved over it. */
export const ASIDE_KEY = 'tolvek.v1.aside';
/** Beside each state: a mark of the write it comes from, so that a tab notices another one's work. */
export const writeKey = (key: string): string => `${key}.write`;
/** The device record. */
export const DKEY = 'tolvek.device.v1';
export const TOKEN_KEY = 'tolvek.token';
export const USER_KEY = 'tolvek.user';
/** The last answer on the account itself. */
export const ACCT_KEY = 'tolvek.acct';

/** "1" where somebody doesn't want it noted how the application is used. */
export const TRACK_OFF_KEY = 'tolvek.notrack';

/** The engine's last answers, which its client keeps. */
export const ENGINE_KEY = 'tolvek.engine.v1';
/** The private diary of wellbeing. */
export const LOG_KEY = 'tolvek.wblog.v1';

/**
 * What removes a key:
 * - `signIn`: the end of the sign-in, whether the person signed out or the server refused the token;
 * - `account`: signing out, or another account signing in: it tells of the person;
 * - `device`: only clearing this device;
 * - `nothing`: it is no secret and belongs to the browser.
 * Each also goes with every later step of that list but the last.
 */
export type Remover = 'signIn' | 'account' | 'device' | 'nothing';

interface StoredKey {
  store: 'local' | 'session';
  goes: Remover;
}

const local = (goes: Remover): StoredKey => ({ store: 'local', goes });
const session = (goes: Remover): StoredKey => ({ store: 'session', goes });

export const STORED_KEYS: Readonly<Record<string, StoredKey>> = {
  [TOKEN_KEY]: local('signIn'),
  [USER_KEY]: local('signIn'),
  [ACCT_KEY]: local('signIn'),

  [KEY]: local('account'),
  [writeKey(KEY)]: local('account'),
  [ASIDE_KEY]: local('account'),
  [ENGINE_KEY]: local('account'),
  'tolvek.challenges': local('account'),
  'tolvek.weather.v1': local('account'),
  [LOG_KEY]: local('account'),
  'tolvek.reports': local('account'),
  'tolvek.planFrom': session('account'),
  'tolvek.planDay': session('account'),
  'tolvek.meetPending': session('account'),
  'tolvek.ga.auth': session('account'),
  'tolvek.ga.cal': session('account'),

  [DKEY]: local('device'),
  [TRACK_OFF_KEY]: local('device'),

  [DEMO_KEY]: local('nothing'),
  [writeKey(DEMO_KEY)]: local('nothing'),
  [DEMO_MARK]: local('nothing'),
  'tolvek.zone': local('nothing'),
  'tolvek.zone.back': session('nothing'),
  'tolvek.skin': local('nothing'),
  'tolvek.locale': local('nothing'),
  'tolvek.locale.manual': local('nothing'),
  'tolvek.locale.at': local('nothing'),
  'tolvek.locale.showing': local('nothing'),
  'tolvek.lang': local('nothing'),
  'tolvek.words': local('nothing'),
  'tolvek.locales': session('nothing'),
  'tolvek.country.lang': session('nothing'),
  'tolvek.langOffer.no': local('nothing'),
  'tolvek.maintPass': local('nothing'),
  'tolvek.updOffered': session('nothing'),
  'tolvek.aheadAt': session('nothing'),
  'tolvek.reloadedAt': session('nothing'),
};

const ORDER: readonly Remover[] = ['signIn', 'account', 'device'];

/**
 * Removes what goes at this step and at the steps before it, but for the sign-in when somebody else's has just taken
 * its place.
 */
export function forgetKeys(step: Exclude<Remover, 'nothing'>, keep: readonly string[] = []): void {
  const upTo = ORDER.indexOf(step);
  for (const [key, { store, goes }] of Object.entries(STORED_KEYS)) {
    const at = ORDER.indexOf(goes);
    if (at < 0 || at > upTo || keep.includes(key)) continue;
    try {
      (store === 'local' ? localStorage : sessionStorage).removeItem(key);
    } catch {
      // A refused store holds nothing to remove.
    }
  }
  if (step === 'signIn') return;
  void forgetLast();
  // The engine's last answers tell of the person too, and the page still holds them.
  globalThis.TOLVEK_ENGINE?.forget();
}
