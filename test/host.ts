// The page's side of a device that isn't there: an Android phone, an iPhone or the desktop program as the application
// sees them. It stands ahead of the page's own scripts at /app?host=android on a server for trying things, which keeps
// what the device is told (server/host.ts). A journey sets how it is with POST /test/host.
import type { Held, HostKind, Manner } from '../server/host.ts';
import type { Lent } from '../web/lib/plugins.d.ts';

interface Call {
  plugin: string;
  verb: string;
  given: unknown;
}
interface Reply {
  answer: unknown;
  held: Held;
  lends: Record<string, string[]>;
}

const kind = new URL((document.currentScript as HTMLScriptElement).src).pathname
  .split('/')
  .at(-1) as HostKind;

/** What the device has heard while its server could not be reached. */
let owed: Call[] = [];

/** At once, for a phone has heard what it was told even if the page is gone in the next moment. */
function tell(...calls: Call[]): Reply | null {
  owed.push(...calls);
  try {
    const request = new XMLHttpRequest();
    request.open('POST', `/test/host/${kind}`, false);
    request.setRequestHeader('Content-Type', 'application/json');
    request.send(JSON.stringify({ calls: owed }));
    owed = [];
    return JSON.parse(request.responseText) as Reply;
  } catch {
    return null;
  }
}

const heard = new Map<string, Set<(event: unknown) => void>>();
const events = (plugin: string, event: string) => {
  const name = `${plugin}.${event}`;
  const all = heard.get(name) ?? new Set();
  heard.set(name, all);
  return all;
};
const HEAR = ['TolvekIOS', 'TolvekSpeech', 'TolvekShare'];

const LATE_MS = 1000;
const refused = () => Object.assign(new Error('not implemented'), { code: 'UNIMPLEMENTED' });

async function fail(manner: Manner): Promise<never> {
  if (manner === 'late') await new Promise((done) => setTimeout(done, LATE_MS));
  if (manner === 'hang') await new Promise(() => undefined);
  throw refused();
}

function verbOf(
  plugin: string,
  verb: string,
  manner: Manner | undefined,
): (given?: unknown) => Promise<unknown> {
  return (given) => {
    if (manner === 'throw') throw refused();
    if (manner) return fail(manner);
    const reply = tell({ plugin, verb, given });
    if (reply) show(reply.held);
    return Promise.resolve(reply?.answer);
  };
}

const first = tell() as Reply;
const { held } = first;
const mannerOf = (plugin: string, verb: string) => held.but[`${plugin}.${verb}`] ?? held.but[plugin];

const plugins: Record<string, Record<string, unknown>> = {};
for (const [plugin, verbs] of Object.entries(first.lends)) {
  if (held.but[plugin] === 'lack') continue;
  const lent: Record<string, unknown> = {};
  for (const verb of verbs) {
    const manner = mannerOf(plugin, verb);
    if (manner !== 'lack') lent[verb] = verbOf(plugin, verb, manner);
  }
  if (HEAR.includes(plugin) && mannerOf(plugin, 'addListener') !== 'lack')
    lent['addListener'] = async (event: string, listener: (event: unknown) => void) => {
      events(plugin, event).add(listener);
      return { remove: () => events(plugin, event).delete(listener) };
    };
  plugins[plugin] = lent;
}

const AGENTS: Record<HostKind, string> = {
  android:
    'Mozilla/5.0 (Linux; Android 15; Phone) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36',
  iphone:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
  desktop: navigator.userAgent,
};
Object.defineProperty(navigator, 'userAgent', { get: () => AGENTS[kind] });

if (kind === 'desktop')
  globalThis.TolvekDesktop = {
    platform: held.platform,
    version: held.version,
    selfUpdate: true,
    plugins: plugins as Lent,
  };
else {
  globalThis.TolvekPhone = { native: () => true, plugins: plugins as Lent };
  if (kind === 'android') globalThis.TOLVEK_APP_BUILD = held.build;
  if (held.age) globalThis.TolvekNative = { ageSignal: async () => held.age as never };
}

/** What the device says by itself: `happens('TolvekIOS', 'held', { app: 'Chess' })`. */
Object.assign(globalThis, {
  happens(plugin: string, event: string, data: unknown) {
    for (const listener of events(plugin, event)) listener(data);
  },
});

/* The strip at the foot */

const strip = document.createElement('details');
const line = document.createElement('summary');
const all = document.createElement('pre');
strip.id = 'hoststrip';
strip.ariaHidden = 'true';
strip.append(line, all);
strip.style.cssText =
  'position:fixed;inset:auto 0 0;z-index:2147483647;font:11px/14px monospace;background:#111;color:#eee;opacity:.9;pointer-events:none';
line.style.cssText = 'width:max-content;padding:0 8px;pointer-events:auto;cursor:pointer';
all.style.cssText =
  'max-height:50vh;overflow:auto;margin:0;padding:8px;pointer-events:auto;white-space:pre-wrap';

function show(now: Held): void {
  const { told, but, ...holds } = now;
  const next = String(now.next?.['name'] || 'nothing');
  const shut = now.shut ? ', holds shut' : '';
  line.textContent = `${kind}: ${now.notices.length} notices, ${now.alarms.length} alarms, next: ${next}${shut}`;
  all.textContent = JSON.stringify({ ...holds, but, calls: told.length }, null, 1);
}
show(held);
document.addEventListener('DOMContentLoaded', () => document.body.append(strip));
