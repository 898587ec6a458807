// macOS: one script says which app is in front and, where the person allows it, which page; each act is a short script of
// its own. The scripts decide nothing.
import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Host } from '../host.ts';
import { procName } from '../lib/block.ts';
import { isRecord, own } from '../lib/plain.ts';
import type { ProgramEntry } from '../lib/programs.ts';
import { askedOnce, type Watching } from '../lib/watcher.ts';

/**
 * The empty word means that the browser can't be scripted here: no page is read from it and no tab
 * is closed.
 */
type Dictionary = 'safari' | 'chrome' | '';

/** By bundle: the word that stands for the browser on every system, and the scripting dictionary it speaks. */
export const BROWSER_IDS: Readonly<Record<string, readonly [word: string, speaks: Dictionary]>> = {
  'com.apple.Safari': ['safari', 'safari'],
  'com.apple.SafariTechnologyPreview': ['safari', 'safari'],
  'com.google.Chrome': ['chrome', 'chrome'],
  'com.google.Chrome.beta': ['chrome', 'chrome'],
  'com.google.Chrome.dev': ['chrome', 'chrome'],
  'com.google.Chrome.canary': ['chrome', 'chrome'],
  'com.microsoft.edgemac': ['msedge', 'chrome'],
  'com.microsoft.edgemac.Beta': ['msedge', 'chrome'],
  'com.brave.Browser': ['brave', 'chrome'],
  'company.thebrowser.Browser': ['arc', 'chrome'],
  'com.vivaldi.Vivaldi': ['vivaldi', 'chrome'],
  'com.operasoftware.Opera': ['opera', 'chrome'],
  'org.chromium.Chromium': ['chromium', 'chrome'],
  'org.mozilla.firefox': ['firefox', ''],
  'org.mozilla.firefoxdeveloperedition': ['firefox', ''],
};
/**
 * The second way to know a browser, for when its bundle is unknown: a folder listing or a bare
 * path gives only a file name.
 */
const BROWSER_FILES: Readonly<Record<string, string>> = {
  safari: 'safari',
  'google chrome': 'chrome',
  'google chrome beta': 'chrome',
  'google chrome canary': 'chrome',
  'microsoft edge': 'msedge',
  'brave browser': 'brave',
  arc: 'arc',
  vivaldi: 'vivaldi',
  opera: 'opera',
  chromium: 'chromium',
  firefox: 'firefox',
  'firefox developer edition': 'firefox',
};

export const dictFor = (bundle: string): Dictionary => own(BROWSER_IDS, bundle)?.[1] ?? '';

/**
 * The bundle decides before the file name, so com.google.Chrome.beta is "chrome" whatever its file
 * is called. A program in neither table keeps the name that procName makes of its file.
 */
export function macName(bundle: string, file: string): string {
  const name = procName(basename(file));
  return own(BROWSER_IDS, bundle)?.[0] ?? own(BROWSER_FILES, name) ?? name;
}

/**
 * JSON is also valid JavaScript, so the table can be pasted into the script as it stands. Browsers
 * without a dictionary are in it with an empty word, which the script's test takes as no.
 */
const KINDS = JSON.stringify(Object.fromEntries(Object.keys(BROWSER_IDS).map((id) => [id, dictFor(id)])));

/** A process that is no app of its own hears of a change only while its run loop turns. */
const WATCH = `function run(args) {
  ObjC.import('AppKit');
  const kinds = ${KINDS}, asked = {};
  const flat = (x) => String(x || '').replace(/[\\t\\r\\n]/g, ' ');
  const out = $.NSFileHandle.fileHandleWithStandardOutput;
  let last = '', looks = 0;
  for (;;) {
    $.NSRunLoop.currentRunLoop.runUntilDate($.NSDate.dateWithTimeIntervalSinceNow(0.5));
    const app = $.NSWorkspace.sharedWorkspace.frontmostApplication;
    if (app.isNil() || app.terminated) continue;
    const id = ObjC.unwrap(app.bundleIdentifier) || '';
    const file = app.bundleURL.isNil() ? app.localizedName : app.bundleURL.lastPathComponent;
    let title = '', address = '';
    if (args[0] === 'pages' && kinds[id]) try {
      const browser = asked[id] = asked[id] || Application(id);
      if (browser.running()) {
        const front = browser.windows[0];
        const tab = kinds[id] === 'safari' ? front.currentTab : front.activeTab;
        const name = kinds[id] === 'safari' ? tab.name() : tab.title();
        address = tab.url();
        title = name;
      }
    } catch (e) { title = address = ''; }
    const line = [app.processIdentifier, flat(id), flat(ObjC.unwrap(file)), flat(title), flat(address).replace(/ /g, '')].join('\\t');
    looks++;
    if (line === last && looks < 5) continue;
    last = line;
    looks = 0;
    out.writeData($(line + '\\n').dataUsingEncoding($.NSUTF8StringEncoding));
  }
}`;

/**
 * Takes the verb, the pid, the bundle and the dictionary, in this order. In this scripting
 * language a method without arguments is called by naming it, so app.hide and app.terminate do act
 * without brackets. For a tab the front app is looked at once more, since another may have come
 * forward since the command was given.
 */
const ACT = `function run(args) {
  ObjC.import('AppKit');
  const verb = args[0], pid = Number(args[1]), id = args[2], speaks = args[3];
  const app = $.NSRunningApplication.runningApplicationWithProcessIdentifier(pid);
  if (app.isNil()) return;
  if (verb === 'hide' || verb === 'quit') app.hide;
  if (verb === 'quit') app.terminate;
  if (verb !== 'tab' || !speaks) return;
  if ($.NSWorkspace.sharedWorkspace.frontmostApplication.processIdentifier !== pid) return;
  const browser = Application(id);
  if (!browser.running()) return;
  const front = browser.windows[0];
  (speaks === 'safari' ? front.currentTab : front.activeTab).close();
}`;

/**
 * Values are unwrapped into plain strings because JSON can't carry the system's own objects; what
 * is missing becomes an empty string.
 */
const LIST = `function run() {
  ObjC.import('AppKit');
  const apps = ObjC.unwrap($.NSWorkspace.sharedWorkspace.runningApplications);
  return JSON.stringify(apps.filter((app) => app.activationPolicy === 0).map((app) => ({
    id: ObjC.unwrap(app.bundleIdentifier) || '',
    file: app.bundleURL.isNil() ? '' : ObjC.unwrap(app.bundleURL.lastPathComponent),
    name: ObjC.unwrap(app.localizedName) || '',
  })));
}`;

export const SCRIPTS = { WATCH, ACT, LIST };

/** A line of the script as every system writes it. */
export function toLine(raw: string): { line: string; pid: string; bundle: string } | null {
  // The address alone has no default, which tells a line with too few fields from one whose
  // address is empty. The first is dropped, the second kept.
  const [pid = '', bundle = '', file = '', title = '', address] = raw.replace(/\r?\n$/, '').split('\t');
  if (address === undefined || !/^\d+$/.test(pid)) return null;
  // No window has a number here, so the pid stands in the window's column as well. Pid 412 with
  // Safari's bundle and the title News starts "412, 412, safari, News", parted by tabs.
  return { line: [pid, pid, macName(bundle, file), title, address].join('\t'), pid, bundle };
}

function appsIn(folder: string, deeper: boolean): ProgramEntry[] {
  let files: string[];
  try {
    files = readdirSync(folder).filter((file) => !file.startsWith('.'));
  } catch {
    // A folder that is missing or can't be read counts as empty, so the other roots are still
    // listed.
    return [];
  }
  return files.flatMap((file) => {
    // An app is itself a folder, so it is taken here and never entered. The slice cuts off the
    // four characters of ".app".
    if (/\.app$/i.test(file)) return { name: macName('', file), title: file.slice(0, -4) };
    // Goes one folder down and no further: Tools/Paint.app is found, Tools/Old/Paint.app isn't.
    // Utilities is passed over because it has its own place among the roots, and its apps would
    // otherwise be listed twice.
    return deeper && file !== 'Utilities' ? appsIn(join(folder, file), false) : [];
  });
}

export function watchMac(host: Host): Watching {
  const supported = () => host.platform === 'darwin';
  // What follows the script's text reaches its run function as args.
  const script = (text: string, ...args: string[]) => ['-l', 'JavaScript', '-e', text, ...args];
  const OSA = '/usr/bin/osascript';
  return {
    supported,
    seesPages: true,
    nameOfFile: (path) => macName('', path),
    start(heard, { pages }) {
      if (!supported()) return null;
      // A command names its window by pid, but a tab can only be closed through the bundle, so
      // each line heard leaves the bundle here for act.
      const bundles = new Map<string, string>();
      const helper = host.helper(OSA, script(WATCH, ...(pages ? ['pages'] : [])), (raw) => {
        const told = toLine(raw);
        if (!told) return;
        bundles.set(told.pid, told.bundle);
        // Keeps the map from growing for as long as the helper runs. The script repeats an
        // unchanged line at every fifth look, which fills in the front app again.
        if (bundles.size > 500) bundles.clear();
        heard(told.line);
      });
      if (!helper) return null;
      const act = (verb: string, pid: number) => {
        const bundle = bundles.get(String(pid)) ?? '';
        // Nobody waits for the result, and the tool gives up after eight seconds instead of its
        // usual three.
        void host.tool(OSA, script(ACT, verb, String(pid), bundle, dictFor(bundle)), 8000);
      };
      const gently = askedOnce();
      return {
        run(commands, window) {
          const { pid } = window;
          if (!Number.isInteger(pid) || host.ours(pid)) return;
          const left = gently(commands, window);
          // For min and close together only quit is sent, as that script hides the app itself; min
          // alone sends hide.
          for (const command of left)
            if (command === 'tab') act('tab', pid);
            else if (command === 'close') act('quit', pid);
            // Who is asked to quit is hidden first.
            else if (!left.includes('close')) act('hide', pid);
        },
        stop: () => helper.stop(),
      };
    },
    async openPrograms() {
      if (!supported()) return [];
      try {
        // No answer and an empty one both become an empty list. Text that isn't JSON throws and
        // ends in the catch below with the same result.
        const list: unknown = JSON.parse((await host.tool(OSA, script(LIST), 15_000)) || '[]');
        return (Array.isArray(list) ? list : [])
          .filter(isRecord)
          .map(({ id, file, name }) => ({
            name: macName(String(id), String(file || name)),
            title: String(name),
          }))
          .filter(({ name }) => name);
      } catch {
        return [];
      }
    },
    async installedPrograms() {
      if (!supported()) return [];
      // Within this method the name stands for a folder and covers the imported lookup function.
      const own = join(host.env['HOME'] ?? '', 'Applications');
      const roots = ['/Applications', '/Applications/Utilities', '/System/Applications', own];
      return roots.flatMap((root) => appsIn(root, true)).filter(({ name }) => name);
    },
  };
}
