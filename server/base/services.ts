// What the families of routes share: one record, made once when the server starts.
import { Clock } from './clock.ts';
import type { Fields } from './fields.ts';
import { Leases } from './lease.ts';
import { Limits } from './limits.ts';
import { Live } from './live.ts';
import { type Mails, openMails } from './mails.ts';
import { Maintenance } from './maintenance.ts';
import { Notes } from './notes.ts';
import { ServerKey } from './secrets.ts';
import type { Settings } from './settings.ts';
import { Store } from './store.ts';
import type { Threads } from './thread.ts';
import { keepTidy } from './tidy.ts';
import { watchTokens } from './tokens.ts';
import { Words } from './words.ts';

export type Services = {
  settings: Settings;
  /** The build's name, on every answer. */
  build: string;
  /** The site's own address, for links in mails. */
  site: string;
  clock: Clock;
  store: Store;
  key: ServerKey;
  words: Words;
  limits: Limits;
  live: Live;
  leases: Leases;
  mails: Mails;
  maintenance: Maintenance;
  notes: Notes;
  instead: Instead;
  kept: Kept[];
  /** They end with the server. */
  threads: Threads[];
  /** Told when somebody's session has begun or ended. */
  sittings: ((account: number) => void)[];
  /** Told of each saved state, inside its write. Gives what to tell others afterwards. */
  saved: ((account: number, data: Fields) => (() => void) | undefined)[];
};

/** What a family keeps of a person. It adds itself, so that no export and no farewell leaves anything out. */
export type Kept = {
  /** As the person takes it along. */
  take: (account: number) => Fields;
  /** Inside the write that ends an account, before its rows go. Gives what to tell others afterwards. */
  part?: (account: number) => () => void;
  /** They have taken another username: whoever reads it somewhere is told. */
  renamed?: (account: number) => void;
};

/** What is said in place of the truth while things are tried. */
export type Instead = {
  build?: string;
  country?: string | null;
  /** What stands at the addresses of calendars. */
  feeds?: Record<string, string>;
  /** Laid over the answer about how everything is. */
  status?: Fields;
  /** The answer about the sky. */
  sky?: Fields;
  /** The programs' releases. */
  versions?: Fields;
  locales?: { enabled?: boolean; langs?: string[]; preview?: { token: string; langs: string[] } };
};

/** `url` is where the server listens; `catalogues` the folder of the published languages. */
export function openServices(
  settings: Settings,
  build: string,
  url: string,
  catalogues: string | null = null,
): Services {
  const clock = new Clock();
  const store = new Store(settings.data);
  const live = new Live(clock);
  const services: Services = {
    settings,
    build,
    site: settings.site || url,
    clock,
    store,
    live,
    key: new ServerKey(settings.data),
    words: new Words(catalogues),
    limits: new Limits(clock, settings.limits),
    leases: new Leases(clock, live),
    mails: openMails(settings, clock),
    maintenance: new Maintenance(clock, live),
    notes: new Notes(),
    instead: {},
    kept: [],
    threads: [],
    sittings: [],
    saved: [],
  };
  watchTokens(services);
  keepTidy(services);
  return services;
}
