// What a page of the program's windows gets of it: the application its plugins, the program's own pages their data, and
// every other page nothing. The program looks again at who is calling.
import { VERBS } from '../lib/verbs.ts';

/** How this side speaks with the program. */
export interface Link {
  ask(channel: string, ...given: unknown[]): Promise<unknown>;
  hear(channel: string, heard: (data: unknown) => void): void;
  /** Puts something on the page that it can't change. */
  give(name: string, value: unknown): void;
  platform: string;
  /** What the window was opened with: `--tolvek-app=https://…`. */
  args: readonly string[];
}

/** The object `page` of the program's own pages. */
export interface PageBridge {
  data(): Promise<unknown>;
  act(name: string, given?: unknown): Promise<unknown>;
  /** Hears of fresh lists, also of those that came before it asked. */
  onLists(heard: (data: unknown) => void): void;
  onWidget(heard: (data: unknown) => void): void;
}

function forOwnPage(link: Link): PageBridge {
  let lists: ((data: unknown) => void) | null = null;
  let widget: ((data: unknown) => void) | null = null;
  let held: unknown;
  link.hear('page:lists', (data) => {
    if (lists) lists(data);
    else held = data;
  });
  link.hear('page:widget', (data) => widget?.(data));
  return {
    data: () => link.ask('page:data'),
    act: (name, given) => link.ask('page:act', name, given),
    onLists(heard) {
      lists = heard;
      if (held !== undefined) heard(held);
      held = undefined;
    },
    onWidget(heard) {
      widget = heard;
    },
  };
}

export function bridge(link: Link): void {
  const arg = (name: string) =>
    link.args.find((given) => given.startsWith(`--tolvek-${name}=`))?.slice(`--tolvek-${name}=`.length) ?? '';
  const { protocol, hostname } = location;
  if (protocol === 'file:') {
    link.give('page', forOwnPage(link));
    return;
  }
  const app = arg('app');
  const hosts = [URL.canParse(app) ? new URL(app).hostname.replace(/^www\./, '') : '', arg('home')];
  const within = hosts.some((host) => host && (hostname === host || hostname.endsWith(`.${host}`)));
  if (!within || (protocol !== 'https:' && hostname !== 'localhost')) return;

  const version = arg('version');
  const plugins = Object.entries(VERBS).map(([plugin, verbs]) => {
    const calls = Object.keys(verbs).map((verb) => [
      verb,
      (given?: unknown) => link.ask('plugin', `${plugin}.${verb}`, given),
    ]);
    return [plugin, Object.fromEntries(calls)];
  });
  link.give('TolvekDesktop', {
    platform: link.platform,
    version: /^\d+(?:\.\d+){0,3}$/.test(version) ? version : '',
    selfUpdate: true,
    plugins: Object.fromEntries(plugins),
  });
  // The page takes it like a page that is looked at again.
  link.hear('app:shown', () => document.dispatchEvent(new Event('tolvek.shown')));
}
