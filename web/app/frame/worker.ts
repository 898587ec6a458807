// The page's side of the service worker.
import { desktopApp } from '../core/host.ts';
import { applyUpdate } from './updates.ts';

interface Addresses {
  createScriptURL(address: string): string;
}
const types = (globalThis as { trustedTypes?: { createPolicy(name: string, rules: Addresses): Addresses } })
  .trustedTypes;
let policy: Addresses | undefined;

/** The address of a script that the page loads itself. */
export function scriptURL(address: string): string {
  const own: Addresses = { createScriptURL: (text) => text };
  policy ??= types?.createPolicy('tolvek-scripts', own) ?? own;
  return policy.createScriptURL(address);
}

export let swReg: ServiceWorkerRegistration | null = null;
/** The page is about to be loaded again for a new worker. */
let swReloading = false;

/** On the first visit the words were there before the worker, which keeps only what it sees asked for. */
function keepWords(): void {
  const language = document.documentElement.lang.slice(0, 2);
  if (language && language !== 'en') void fetch(`/locales/${language}.json`).catch(() => undefined);
}

/** Never fails: without a worker everything works but opening offline. */
export async function registerSW(): Promise<ServiceWorkerRegistration | null> {
  const { serviceWorker } = navigator;
  if (!serviceWorker) return null;
  try {
    // The desktop program answers from its own copy of the site. A worker in front of it would serve older pages.
    if (desktopApp()) {
      for (const old of await serviceWorker.getRegistrations()) await old.unregister().catch(() => false);
      return null;
    }
    // A first visit already runs the code that its worker has just fetched.
    const before = serviceWorker.controller;
    serviceWorker.addEventListener('controllerchange', () => {
      if (!before) keepWords();
      if (!before || swReloading) return;
      swReloading = true;
      applyUpdate();
    });
    swReg = await serviceWorker.register(scriptURL('/sw.js'));
    // By itself the browser looks only when a page is opened, and a tab may stay open for days.
    void swReg.update().catch(() => undefined);
    return swReg;
  } catch {
    return null;
  }
}
