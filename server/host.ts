// What a phone or a desktop program holds that stands around the page, for trying things: the page's side of it is
// test/host.ts. It is kept here because a phone goes on when the page is gone.
import { join } from 'node:path';
import { buildSync } from 'esbuild';
import type { Context, Hono } from 'hono';
import { type Fields, isRecord } from './base/fields.ts';

export const HOSTS = ['android', 'iphone', 'desktop'] as const;
export type HostKind = (typeof HOSTS)[number];

/** What becomes of a call. "late": it is refused a second after it was made. */
export type Manner = 'lack' | 'throw' | 'refuse' | 'late' | 'hang';

export interface HeldNotice {
  id: number;
  title: string;
  body: string;
  at: string;
}

export interface Held {
  /** Laid on the device, in the order of their moments. */
  notices: HeldNotice[];
  /** In the device's clock, which the page can't take them from again. */
  alarms: { hour: number; minutes: number; message: string }[];
  /** What widget and lock screen show. */
  next: Fields | null;
  harbour: Fields | null;
  day: Fields | null;
  language: string;
  /** The iPhone's session on its lock screen. */
  session: Fields | null;
  /** What is held shut, as it was told; null when nothing is. */
  shut: Fields | null;
  status: Fields;
  hold: Fields;
  permissions: { notices: string; microphone: string };
  /** Shared into the app, until it is taken. */
  shared: Fields | null;
  /** Handed out of it, newest last. */
  sent: Fields[];
  /** Every call that reached the device. */
  told: { plugin: string; verb: string; given: unknown }[];

  // How this one is: set with POST /test/host.
  platform: string;
  version: string;
  build: number;
  age: Fields | null;
  /** By plugin, or by plugin and verb: "TolvekFocus.setAlarm". */
  but: Record<string, Manner>;
}

const fresh = (): Held => ({
  notices: [],
  alarms: [],
  next: null,
  harbour: null,
  day: null,
  language: '',
  session: null,
  shut: null,
  status: { canSeeApps: true, canOverlay: true, apps: 3, appNames: [], widget: '', widgetTop: false },
  hold: { screenTime: true, authorized: false, chosen: 0 },
  permissions: { notices: 'granted', microphone: 'prompt' },
  shared: null,
  sent: [],
  told: [],
  platform: 'win32',
  version: '0.4.0',
  build: 40,
  age: null,
  but: {},
});

const listed = (given: Fields): Fields[] =>
  Array.isArray(given['notifications']) ? given['notifications'].filter(isRecord) : [];

type Verb = (held: Held, given: Fields) => unknown;
const running = (held: Held) => ({ ...held.status, running: !!held.shut, version: held.version });

/** What each verb does to the device, and what it answers. */
const VERBS: Record<string, Record<string, Verb>> = {
  LocalNotifications: {
    schedule(held, given) {
      const laid = listed(given).map((x) => ({
        id: Number(x['id']),
        title: String(x['title']),
        body: String(x['body']),
        at: String((x['schedule'] as Fields)['at']),
      }));
      held.notices = [...held.notices.filter(({ id }) => !laid.some((x) => x.id === id)), ...laid].sort(
        (a, b) => Date.parse(a.at) - Date.parse(b.at),
      );
    },
    cancel(held, given) {
      const gone = listed(given).map((x) => Number(x['id']));
      held.notices = held.notices.filter(({ id }) => !gone.includes(id));
    },
    checkPermissions: (held) => ({ display: held.permissions.notices }),
    requestPermissions(held) {
      if (held.permissions.notices === 'prompt') held.permissions.notices = 'granted';
      return { display: held.permissions.notices };
    },
    createChannel: () => undefined,
  },
  TolvekFocus: {
    start(held, given) {
      held.shut = given;
      return running(held);
    },
    stop(held) {
      held.shut = null;
      return running(held);
    },
    status: running,
    openSetup: () => undefined,
    pickApps: () => undefined,
    setAlarm(held, { hour, minutes, message }) {
      held.alarms.push({ hour: Number(hour), minutes: Number(minutes), message: String(message) });
    },
    pinWidget: () => ({ asked: true }),
    shareFile: (held, given) => void held.sent.push(given),
    installUpdate: () => ({ started: true, phase: 'installing' }),
    updateStatus: () => ({ percent: 50 }),
    webInfo: () => ({ silent: false }),
    setDayPlan: (held, given) => void (held.day = given),
    setWidget(held, { size, top }) {
      if (size !== undefined) held.status['widget'] = size;
      if (top !== undefined) held.status['widgetTop'] = top;
      return { size: held.status['widget'], top: held.status['widgetTop'] };
    },
    setLogin: (held, { on }) => ({ atLogin: (held.status['atLogin'] = on) }),
    popOut: () => undefined,
  },
  TolvekIOS: {
    setSession: (held, given) => void (held.session = given),
    holdStatus: (held) => held.hold,
    holdAuthorize: (held) => Object.assign(held.hold, { authorized: true }),
    holdPick: (held) => Object.assign(held.hold, { chosen: 4 }),
  },
  TolvekSpeech: {
    checkPermissions: (held) => ({ microphone: held.permissions.microphone }),
    requestPermissions(held) {
      if (held.permissions.microphone === 'prompt') held.permissions.microphone = 'granted';
      return { microphone: held.permissions.microphone };
    },
    start: () => undefined,
    stop: () => undefined,
  },
  TolvekShare: {
    take(held) {
      const shared = held.shared ?? {};
      held.shared = null;
      return shared;
    },
  },
  Haptics: { impact: () => undefined },
  Share: { share: (held, given) => void held.sent.push(given) },
  StatusBar: { setBackgroundColor: () => undefined, setStyle: () => undefined },
  SplashScreen: { hide: () => undefined },
};
const OUTSIDE: Record<string, Verb> = {
  setNextTask: (held, given) => void (held.next = given),
  setHarbour: (held, given) => void (held.harbour = given),
  setLanguage: (held, { language }) => void (held.language = String(language)),
  webReady: () => undefined,
  webCheck: () => ({ waiting: 0 }),
  webApply: () => ({ applied: false }),
};
Object.assign(VERBS['TolvekFocus'] as object, OUTSIDE);
Object.assign(VERBS['TolvekIOS'] as object, OUTSIDE);

const PHONE = ['pinWidget', 'shareFile', 'webInfo', 'webReady', 'webCheck', 'webApply'];
const COMPUTER = ['setDayPlan', 'setWidget', 'setLogin', 'popOut'];

/** The verbs that each kind of device lends. */
function lends(kind: HostKind): Record<string, string[]> {
  const without = kind === 'desktop' ? PHONE : COMPUTER;
  const others = { android: ['TolvekIOS'], iphone: ['TolvekFocus', 'TolvekShare'], desktop: [] }[kind];
  const plugins = Object.entries(VERBS).filter(([name]) =>
    kind === 'desktop'
      ? name === 'LocalNotifications' || name === 'TolvekFocus'
      : !(others as string[]).includes(name),
  );
  return Object.fromEntries(
    plugins.map(([name, verbs]) => [name, Object.keys(verbs).filter((verb) => !without.includes(verb))]),
  );
}

const isKind = (value: unknown): value is HostKind => HOSTS.includes(value as HostKind);
const PAGE = join(import.meta.dirname, '../test/host.ts');

/** Around `/app?host=android` stands a phone, and around what is opened after it, until `/app?host=` ends it. */
export function hostControls(app: Hono): void {
  const devices = new Map<HostKind, Held>();
  const deviceOf = (value: unknown): [HostKind, Held] => {
    const kind = isKind(value) ? value : 'android';
    const held = devices.get(kind) ?? fresh();
    devices.set(kind, held);
    return [kind, held];
  };

  app.get('/test/host', (c) => c.json(deviceOf(c.req.query('host'))[1]));
  app.post('/test/host', async (c) => {
    const { host, ...given } = (await c.req.json()) as Fields;
    return c.json(Object.assign(deviceOf(host)[1], given));
  });
  /** The page's side asks what it is to be, and then tells what it was told. */
  app.post('/test/host/:kind', async (c) => {
    const [kind, held] = deviceOf(c.req.param('kind'));
    const { calls } = (await c.req.json()) as { calls: { plugin: string; verb: string; given: Fields }[] };
    let answer: unknown;
    for (const { plugin, verb, given } of calls) {
      held.told.push({ plugin, verb, given });
      answer = VERBS[plugin]?.[verb]?.(held, given ?? {});
    }
    return c.json({ answer, held, lends: lends(kind) });
  });
  app.get('/test/host/:kind', (c) => {
    const { outputFiles } = buildSync({ entryPoints: [PAGE], bundle: true, write: false, target: 'es2022' });
    return c.body(outputFiles[0]?.text ?? '', 200, { 'Content-Type': 'text/javascript; charset=utf-8' });
  });

  const around = async (c: Context, next: () => Promise<void>) => {
    const named = c.req.query('host');
    const kind = named ?? /\bhost=(\w+)/.exec(c.req.header('cookie') ?? '')?.[1];
    if (named !== undefined)
      c.header('Set-Cookie', `host=${isKind(named) ? named : ''}; Path=/; SameSite=Lax`);
    if (!isKind(kind)) return next();
    const page = await app.request(c.req.path, { headers: { host: c.req.header('host') ?? '' } });
    const script = `<script src="/test/host/${kind}"></script>\n`;
    const text = (await page.text()).replace('</head>', () => `${script}</head>`);
    for (const name of ['Content-Security-Policy', 'Content-Type', 'Referrer-Policy'])
      c.header(name, page.headers.get(name) ?? '');
    c.header('Cache-Control', 'no-store');
    return c.body(text);
  };
  for (const path of ['/app', '/app.html', '/login', '/login.html']) app.get(path, around);
}
