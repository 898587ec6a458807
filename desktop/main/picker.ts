// Choosing the programs that are held shut during a session, and the hold on them.
import type { HostWindow } from '../host.ts';
import { NEVER, procName } from '../lib/block.ts';
import { isRecord } from '../lib/plain.ts';
import { programList, skipProgram } from '../lib/programs.ts';
import type { Program, ProgramLists } from './program.ts';
import { MAX_APPS } from './store.ts';

export function picker(p: Program) {
  const { host, watching } = p;
  let window: HostWindow | null = null;
  let look: Promise<ProgramLists> | null = null;
  const mac = host.platform === 'darwin';
  const linux = host.platform === 'linux';

  async function lookOnce(): Promise<ProgramLists> {
    try {
      const [open, all] = await Promise.all([watching.openPrograms(), watching.installedPrograms()]);
      const installed = programList(all);
      // An empty result isn't written, so the list of an earlier search stays for the next
      // opening.
      if (installed.length) p.writeJson('programs.json', { installed, at: host.now() });
      return { open: programList(open), installed };
    } catch {
      // One failed search empties both lists, as Promise.all rejects as a whole. The promise
      // itself therefore doesn't reject, and openPicker can leave it without a catch.
      return { open: [], installed: [] };
    }
  }
  const lookForPrograms = (): Promise<ProgramLists> => {
    // Whoever asks while a search runs shares its promise. It is cleared at the end, so the next
    // call searches anew.
    look ??= lookOnce().finally(() => {
      look = null;
    });
    return look;
  };

  function save(given: unknown): boolean {
    const names = (Array.isArray(given) ? given : [])
      .map(procName)
      .filter((name) => name && !NEVER.has(name));
    // Duplicates go after procName has run, so two spellings that come to one name take one place
    // of MAX_APPS. Anything but an array saves an empty choice.
    p.settings.apps = [...new Set(names)].slice(0, MAX_APPS);
    p.saveSettings();
    // This has to follow the new settings: a running session rebuilds its rules from
    // p.settings.apps.
    p.holdAnew();
    p.tellPage();
    window?.close();
    return true;
  }

  async function browse(): Promise<string[]> {
    if (!window) return [];
    const title = p.tr('v2.desktop.pickBrowse');
    const where = mac
      ? { from: '/Applications', only: { name: 'Apps', ending: 'app' } }
      : linux
        ? { from: '/usr/bin' }
        : { only: { name: 'Programs', ending: 'exe' } };
    const files = await host.chooseFiles(window, { title, ...where });
    return files.map(watching.nameOfFile).filter((name) => !skipProgram(name));
  }

  const cancel = (): boolean => {
    window?.close();
    return true;
  };

  return {
    lookForPrograms,
    openPicker(): true {
      if (window) {
        window.show();
        return true;
      }
      const kept = p.readJson('programs.json');
      const opened = host.open(
        {
          bridge: 'page',
          title: p.tr('v2.desktop.pickTitle'),
          width: 480,
          height: 680,
          least: { width: 360, height: 420 },
          // A window that is away would keep its own away, too.
          owner: p.main?.visible() ? p.main : undefined,
        },
        {
          ready: () => opened.show(),
          // Without this the next openPicker would try to show a closed window. It also makes a
          // search that is still running drop its result.
          closed: () => {
            window = null;
          },
        },
      );
      window = opened;
      // The window starts with the installed programs of the last search and `loading` set; the
      // fresh lists are pushed when they are there.
      const first = {
        open: [],
        installed: programList(isRecord(kept) ? kept['installed'] : []),
        chosen: [...p.settings.apps],
        loading: true,
        mac,
        linux,
      };
      p.openPage(opened, 'picker', first, { save, browse, cancel });
      void lookForPrograms().then((lists) => {
        // The search can outlast its window, and another picker may be open by then, so the very
        // same window is asked for. That other one has its own wait on the lists.
        if (window === opened) p.pushPage(opened, 'page:lists', { ...lists, loading: false });
      });
      return true;
    },
  } satisfies Partial<Program>;
}
