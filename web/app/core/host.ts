// Where the page runs: in a browser, in a phone app or in the desktop program. Nothing else knows. Whoever wants
// something of the device asks for a plugin, or for a verb of one, at the moment of use, and has the browser's way
// ready for when there is none.
import type { Plugins } from '../../lib/plugins.d.ts';
import { isRecord } from '../base/records.ts';
import { demoOn } from './demo.ts';

function known<T>(read: () => T, otherwise: T): T {
  try {
    return read();
  } catch {
    return otherwise;
  }
}

export const nativeApp = (): boolean => known(() => globalThis.TolvekPhone?.native() === true, false);

/** A whole browser with two plugins lent to it. */
export const desktopApp = (): boolean => known(() => isRecord(globalThis.TolvekDesktop?.plugins), false);

const onDesktop = (platform: string) => (): boolean =>
  desktopApp() && known(() => globalThis.TolvekDesktop?.platform === platform, false);
export const macDesktop = onDesktop('darwin');
export const linuxDesktop = onDesktop('linux');

type Name = keyof Plugins;
type Verb<N extends Name> = keyof Plugins[N] & string;
type Call<N extends Name, V extends Verb<N>> = Plugins[N][V] extends (...given: infer G) => Promise<infer A>
  ? { given: G; answer: A }
  : never;

/**
 * None in a browser, which is the ordinary case, nor in the demonstration, whose invented day would take the place of
 * the person's on their device. An installed build may lack some of its verbs.
 */
export const plug = <N extends Name>(name: N): Partial<Plugins[N]> | null =>
  known(() => {
    // The phone's opening picture goes also when what it uncovers is a demonstration.
    if (demoOn() && name !== 'SplashScreen') return null;
    const lent = nativeApp()
      ? globalThis.TolvekPhone?.plugins
      : desktopApp()
        ? globalThis.TolvekDesktop?.plugins
        : null;
    return (lent as { [K in Name]?: Partial<Plugins[K]> } | null | undefined)?.[name] ?? null;
  }, null);

export const can = <N extends Name>(name: N, verb: Verb<N>): boolean =>
  known(() => typeof plug(name)?.[verb] === 'function', false);

/**
 * Calls a verb, at once. Never fails: null when there is none, or when it refuses, be it later. A verb that has nothing
 * to say answers undefined.
 */
export async function ask<N extends Name, V extends Verb<N>>(
  name: N,
  verb: V,
  ...given: Call<N, V>['given']
): Promise<Call<N, V>['answer'] | null | undefined> {
  try {
    const plugin = plug(name) as Record<
      string,
      (...given: unknown[]) => Promise<Call<N, V>['answer']>
    > | null;
    if (typeof plugin?.[verb] !== 'function') return null;
    return (await plugin[verb](...given)) ?? undefined;
  } catch (error) {
    console.debug(error);
    return null;
  }
}

const PATIENCE_MS = 4000;

/** A device that does not answer has refused. For whatever asks no person. */
export const inTime = <T>(answer: Promise<T>, ms = PATIENCE_MS): Promise<T | null> =>
  Promise.race([answer, new Promise<null>((done) => setTimeout(done, ms, null))]);
