// Keeping a running copy current: the phone program's newer copy of the page, its quiet install of a newer build,
// and the reload into newer code when the account was saved by it. None of it is ever seen happening.
import type { OutsidePlugin } from '../../lib/plugins.d.ts';
import { todayStr } from '../base/days.ts';
import { dev, setDev } from '../core/device.ts';
import { nativeApp, plug } from '../core/host.ts';
import { focusBusy, quiet } from './busy.ts';
import { quietly } from './quietly.ts';

const AHEAD_KEY = 'tolvek.aheadAt';

/** A newer copy has been downloaded and waits for a quiet moment. */
let liveWebWaiting = false;

function liveWebPlug(): Partial<OutsidePlugin> | null {
  if (!nativeApp()) return null;
  const plugin = plug('TolvekIOS') ?? plug('TolvekFocus');
  return plugin?.webCheck ? plugin : null;
}

const liveWebQuiet = (): boolean => quietly(() => document.hidden && !focusBusy()) ?? false;

async function liveWebCheck(): Promise<number> {
  try {
    const waiting = Number((await liveWebPlug()?.webCheck?.())?.waiting) || 0;
    if (waiting > 0) {
      liveWebWaiting = true;
      void liveWebApply();
    }
    return waiting;
  } catch {
    return 0;
  }
}

async function liveWebApply(): Promise<boolean> {
  const plugin = liveWebPlug();
  if (!plugin || !liveWebWaiting || !liveWebQuiet()) return false;
  liveWebWaiting = false;
  try {
    return (await plugin.webApply?.())?.applied === true;
  } catch {
    return false;
  }
}

export function liveWebStart(): void {
  const plugin = liveWebPlug();
  if (!plugin) return;
  quietly(() => plugin.webReady?.().catch(() => undefined));
  setTimeout(() => void liveWebCheck(), 20_000);
  setInterval(() => void liveWebCheck(), 1_800_000);
}

/** The page was put away: the quiet moment. */
export function liveWebHidden(): void {
  if (!liveWebPlug()) return;
  void liveWebApply();
  void liveApkQuiet();
}

/** The Android app's build; 0 anywhere else. */
export function appBuild(): number {
  const build = Number(globalThis.TOLVEK_APP_BUILD);
  return Number.isInteger(build) && build > 0 ? build : 0;
}

/** Installs a newer build where the device allows it without asking; tried once a day. */
async function liveApkQuiet(): Promise<boolean> {
  try {
    const plugin = nativeApp() ? plug('TolvekFocus') : null;
    if (!plugin?.webInfo || !liveWebQuiet() || dev().apkTried === todayStr()) return false;
    if (!(await plugin.webInfo()).silent) return false;
    const answer = await fetch(`${globalThis.TOLVEK_API ?? ''}/api/app-version`, { cache: 'no-store' });
    if (!answer.ok) return false;
    const { android, latest } = (await answer.json()) as { android?: { latest?: unknown }; latest?: unknown };
    const here = appBuild();
    if (here <= 0 || !(Number(android?.latest ?? latest) > here)) return false;
    setDev({ apkTried: todayStr() });
    await plugin.installUpdate?.({ silent: true });
    return true;
  } catch {
    return false;
  }
}

/** The account was saved by newer code, which a reload brings: at most every ten minutes, and never into somebody's hands. */
export function stateAhead(): void {
  if (liveWebPlug()) {
    void liveWebCheck();
    return;
  }
  const last = Number(quietly(() => sessionStorage.getItem(AHEAD_KEY))) || 0;
  if (Date.now() - last < 600_000) return;
  quietly(() => sessionStorage.setItem(AHEAD_KEY, String(Date.now())));
  const reload = () => {
    if (quiet()) quietly(() => location.reload());
    else setTimeout(reload, 60_000);
  };
  reload();
}
