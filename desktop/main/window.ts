// The window with the application. It shows nothing else of the web, and a close only hides it.
import { isAppUrl, mayNavigate, opensOutside } from '../lib/urls.ts';
import { pagesAt } from './pages.ts';
import type { Program } from './program.ts';

const AGAIN_MS = 500;
/** About ten seconds: a page that was just loaded has its functions by then. */
const TRIES = 21;

export function mainWindow(p: Program) {
  const { host, app } = p;
  const pages = pagesAt(host.folders.pages);
  const may = (address: string) => mayNavigate(address, app, pages);
  const openOutside = (address: string) => {
    if (opensOutside(address)) host.openOutside(address);
  };

  function closing(): boolean {
    if (p.quitting) return true;
    // Without a tray there would be no way back to it, and none to end it.
    if (!p.hasTray() && host.platform !== 'darwin') {
      p.quit();
      return true;
    }
    if (!p.settings.toldTray) {
      p.settings.toldTray = true;
      p.saveSettings();
      p.say(p.tr('v2.desktop.trayTitle'), p.tr('v2.desktop.trayRunning'));
    }
    return false;
  }

  const inApp = async (name: string): Promise<void> => {
    const call = `(() => { const go = globalThis[${JSON.stringify(name)}]; if (typeof go !== 'function') return false; go(); return true; })()`;
    for (let tries = TRIES; tries > 0 && p.main; tries--) {
      if (await p.main.run(call).catch(() => false)) return;
      await new Promise<void>((done) => host.after(AGAIN_MS, done));
    }
  };

  const showMain = (add = false): void => {
    p.main?.show();
    if (add) void inApp('openSheet');
  };

  return {
    showMain,
    sailFromWidget(): void {
      showMain();
      void inApp('sailNow');
    },
    tellPage(): void {
      const tell = '(globalThis.desktopChanged ?? globalThis.refreshFocusState)?.(), true';
      void p.main?.run(tell).catch(() => undefined);
    },
    makeWindow(): void {
      const window = host.open(
        {
          bridge: 'app',
          title: 'Tolvek',
          width: 1200,
          height: 820,
          least: { width: 360, height: 480 },
          awake: true,
        },
        {
          ready: () => {
            if (!p.hidden) window.show();
          },
          closing,
          closed: () => {
            p.main = null;
          },
          away: () => p.popOut(true),
          back: () => {
            p.popOut(false);
            // The platform calls a page visible whose timers run on.
            window.send('app:shown');
          },
          leads: (address) => {
            if (may(address)) return true;
            openOutside(address);
            return false;
          },
          saves: (address) => {
            // What the page itself has made can be had nowhere else.
            if (!opensOutside(address)) return true;
            openOutside(address);
            return false;
          },
          opens: (address) => {
            if (isAppUrl(address, app) && may(address)) window.load(address);
            else openOutside(address);
          },
          failed: p.loadFailed,
          died: p.pageDied,
        },
      );
      p.main = window;
      void p.firstLoad();
    },
  } satisfies Partial<Program>;
}
