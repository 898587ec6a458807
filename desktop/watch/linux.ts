// Linux with X11: the X server is asked through its own tools. Wayland lets no program see another's windows.
import { readdirSync, readFileSync, readlinkSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Host } from '../host.ts';
import { procName } from '../lib/block.ts';
import { own } from '../lib/plain.ts';
import type { ProgramEntry } from '../lib/programs.ts';
import { askedOnce, onceAndAgain, type Watching } from '../lib/watcher.ts';
import { tellManager } from './x11.ts';

const LOOK_MS = 500;
/** The process table cuts names at this length. */
const CUT = 15;
const WINDOWS = 80;
/** So often, and so long apart, a program that was asked to close is looked at for what it asks back. */
const QUESTION_LOOKS = 60;
const QUESTION_MS = 250;

const words = (word: string, others: string) => others.split(' ').map((name) => [name, word] as const);
/** A browser's names here, and the word that stands for it on every system. */
export const BROWSER_NAMES: Readonly<Record<string, string>> = Object.fromEntries([
  ...words('chrome', 'chrome google-chrome google-chrome-stable google-chrome-beta'),
  ...words('chromium', 'chromium chromium-browser'),
  ...words('msedge', 'msedge microsoft-edge microsoft-edge-stable'),
  ...words('brave', 'brave brave-browser brave-browser-stable'),
  ...words('firefox', 'firefox firefox-bin firefox-esr navigator'),
  ...words('opera', 'opera'),
  ...words('vivaldi', 'vivaldi vivaldi-bin vivaldi-stable'),
  ...words('librewolf', 'librewolf'),
  ...words('waterfox', 'waterfox'),
  ...words('floorp', 'floorp'),
  ...words('zen', 'zen'),
]);

export function linuxName(process: string, cls = ''): string {
  const name = procName(process).replace(/\.(?:appimage|sh|bin)$/, '');
  const other = procName(cls);
  return own(BROWSER_NAMES, name) ?? own(BROWSER_NAMES, other) ?? (name || other);
}

export interface Facts {
  pid: number;
  inst: string;
  cls: string;
  title: string;
}

export function readActive(answer: string): string | null {
  const id = /#\s*(0x[0-9a-f]+)/i.exec(answer)?.[1];
  return id && Number(id) ? id : null;
}

const QUOTED = '"((?:[^"\\\\]|\\\\.)*)"';
const plain = (text: string) => text.replace(/\\(.)/gs, '$1').replace(/[\t\r\n]/g, ' ');

export function readWindow(answer: string): Facts {
  const [, inst = '', cls = inst] =
    new RegExp(`^WM_CLASS = ${QUOTED}(?:, ${QUOTED})?`, 'm').exec(answer) ?? [];
  const title = ['_NET_WM_NAME', 'WM_NAME']
    .map((name) => new RegExp(`^${name} = ${QUOTED}`, 'm').exec(answer)?.[1])
    .find((found) => found !== undefined);
  return {
    pid: Number(/^_NET_WM_PID = (\d+)/m.exec(answer)?.[1] ?? 0),
    inst: plain(inst),
    cls: plain(cls),
    title: plain(title ?? ''),
  };
}

const quietly = <T>(read: () => T, otherwise: T): T => {
  try {
    return read();
  } catch {
    return otherwise;
  }
};

/** A cut name is completed from the program's own file, or from how it was started. */
function nameOfProcess(pid: number): string {
  const at = `/proc/${pid}`;
  const name = quietly(() => readFileSync(`${at}/comm`, 'utf8').trim(), '');
  if (name.length < CUT) return name;
  const started = quietly(() => readFileSync(`${at}/cmdline`, 'utf8').split('\0'), []);
  const files = [quietly(() => readlinkSync(`${at}/exe`), ''), ...started].map((path) => basename(path));
  return files.find((file) => file.startsWith(name)) ?? name;
}

export function nameOf({ pid, inst, cls }: Facts, processName = nameOfProcess): string {
  const name = pid > 0 ? processName(pid) : '';
  return (
    own(BROWSER_NAMES, procName(name)) ??
    own(BROWSER_NAMES, procName(inst)) ??
    (name ? linuxName(name) : linuxName(inst, cls))
  );
}

export function toLine(id: string | null, facts: Facts | null, name = nameOf): string | null {
  if (!id || !facts || !(facts.pid || facts.inst || facts.cls)) return null;
  return [Number(id), facts.pid, name(facts), facts.title, ''].join('\t');
}

/** The words of a command as a shell would part them. */
const wordsOf = (exec: string): string[] =>
  [...exec.matchAll(/(?:"(?:[^"\\]|\\.)*"|[^\s"])+/g)].map(([word]) =>
    word.replace(/"((?:[^"\\]|\\.)*)"/g, (_, inner: string) => inner.replace(/\\(.)/g, '$1')),
  );

export function readDesktop(text: string): ProgramEntry | null {
  const section = /^\[Desktop Entry\][^\n]*\n([\s\S]*?)(?=^\[|(?![\s\S]))/m.exec(text)?.[1] ?? '';
  const value = (key: string) => new RegExp(`^${key}=(.*)$`, 'm').exec(section)?.[1]?.trim() ?? '';
  const yes = (key: string) => value(key).toLowerCase() === 'true';
  // What runs in a terminal has no window of its own to hold shut.
  if (yes('NoDisplay') || yes('Hidden') || yes('Terminal') || !['', 'Application'].includes(value('Type')))
    return null;
  const all = wordsOf(value('Exec').replace(/%[a-z]/gi, ''));
  if (all[0] === 'env') all.shift();
  while (/^[a-z_]\w*=/i.test(all[0] ?? '')) all.shift();
  const [first = '', ...rest] = all;
  const cls = value('StartupWMClass');
  let program = basename(first);
  if (program === 'flatpak' || program === 'snap') {
    const command = rest.find((word) => word.startsWith('--command='))?.slice('--command='.length);
    const id = rest.filter((word) => word !== 'run' && !/^[-@]/.test(word))[0] ?? '';
    program = basename(cls || command || id.slice(id.lastIndexOf('.') + 1));
  }
  const name = linuxName(program, cls);
  return name ? { name, title: value('Name').slice(0, 80) } : null;
}

export function watchLinux(host: Host): Watching {
  const { env } = host;
  const home = env['HOME'] ?? '';
  const folders = [
    '/usr/share/applications',
    '/usr/local/share/applications',
    join(home, '.local/share/applications'),
    '/var/lib/flatpak/exports/share/applications',
    join(home, '.local/share/flatpak/exports/share/applications'),
    '/var/lib/snapd/desktop/applications',
  ];
  const supported = () =>
    host.platform === 'linux' && !!env['DISPLAY'] && env['XDG_SESSION_TYPE']?.toLowerCase() !== 'wayland';
  const ask = async (...args: string[]) => (await host.tool('xprop', args)) ?? '';
  const active = async () => readActive(await ask('-root', '-notype', '_NET_ACTIVE_WINDOW'));
  const windows = async () =>
    [...(await ask('-root', '-notype', '_NET_CLIENT_LIST')).matchAll(/0x[0-9a-f]+/gi)].map(Number);
  const factsOf = async (id: number | string) =>
    readWindow(await ask('-id', String(id), '-notype', '_NET_WM_PID', 'WM_CLASS', '_NET_WM_NAME', 'WM_NAME'));

  /** The window that a dialog belongs to. None: no dialog. No answer: it can't be known. */
  const parentOf = async (id: number | string) =>
    host.tool('xprop', ['-id', String(id), '-notype', 'WM_TRANSIENT_FOR']);

  async function minimise(id: string): Promise<void> {
    // Somebody may be giving their text a name in it.
    if (!readActive((await parentOf(id)) ?? '')) await tellManager(env, 'WM_CHANGE_STATE', Number(id), 3);
  }

  async function closeTab(id: string): Promise<void> {
    if (Number(await active()) !== Number(id)) return;
    // Meant for this window alone: one that comes to the front at this very moment must not get the key.
    await host.tool('xdotool', ['key', '--clearmodifiers', '--window', id, 'ctrl+w']);
  }

  /**
   * Asked by a program whose window is away, "Save changes?" would stand behind all others. A busy computer may show it late,
   * and leave any look at it without an answer.
   */
  async function showQuestions(asked: readonly number[], known: Set<number>): Promise<void> {
    for (let looks = 0; looks < QUESTION_LOOKS; looks++) {
      await new Promise<void>((done) => host.after(QUESTION_MS, done));
      const open = await windows();
      if (open.length && !open.some((id) => asked.includes(id))) return;
      for (const id of open.filter((one) => !known.has(one))) {
        const of = await parentOf(id);
        if (of === null) continue;
        known.add(id);
        if (asked.includes(Number(readActive(of)))) await tellManager(env, '_NET_ACTIVE_WINDOW', id, 2);
      }
    }
  }

  /** As the cross on each of its windows does, so that an editor can ask about what isn't saved. */
  async function close(id: number, pid: number): Promise<void> {
    const open = await windows();
    const pids = await Promise.all(open.map(async (one) => (await factsOf(one)).pid));
    const asked = [id, ...open.filter((one, at) => one !== id && pid > 0 && pids[at] === pid)];
    for (const one of asked) await tellManager(env, '_NET_CLOSE_WINDOW', one, 0, 2);
    void showQuestions(asked, new Set(open));
  }

  return {
    supported,
    seesPages: false,
    nameOfFile: (path) => linuxName(basename(path)),
    start(heard) {
      if (!supported()) return null;
      const tell = onceAndAgain(heard);
      let looking = false;
      let over = false;
      const look = async () => {
        if (looking) return;
        looking = true;
        const id = await active();
        const line = toLine(id, id ? await factsOf(id) : null);
        if (line && !over)
          try {
            tell(line);
          } catch {
            // The next line is judged by itself.
          }
        looking = false;
      };
      const stop = host.every(LOOK_MS, () => void look());
      const gently = askedOnce();
      return {
        async run(commands, window) {
          const { hwnd, pid } = window;
          if (host.ours(pid)) return;
          for (const command of gently(commands, window))
            if (command === 'tab') await closeTab(hwnd);
            else if (command === 'min') await minimise(hwnd);
            else await close(Number(hwnd), pid);
        },
        stop() {
          over = true;
          stop();
        },
      };
    },
    async openPrograms() {
      if (!supported()) return [];
      const all = await Promise.all((await windows()).slice(0, WINDOWS).map(factsOf));
      return all
        .filter(({ pid }) => !host.ours(pid))
        .map((facts) => ({ name: nameOf(facts), title: facts.cls || facts.title.slice(0, 80) }))
        .filter(({ name }) => name);
    },
    async installedPrograms() {
      if (host.platform !== 'linux') return [];
      return folders.flatMap((folder) =>
        quietly(() => readdirSync(folder), [])
          .filter((file) => file.endsWith('.desktop'))
          .map((file) => file.slice(0, -'.desktop'.length))
          // Of two entries that start the same program, the shorter name is its own and the other its settings'.
          .sort()
          .flatMap(
            (name) =>
              quietly(() => readDesktop(readFileSync(join(folder, `${name}.desktop`), 'utf8')), null) ?? [],
          ),
      );
    },
  };
}
