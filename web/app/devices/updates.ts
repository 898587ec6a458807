// Whether the program around the page has grown old. The page itself is always new. Whatever cannot be told shows
// nothing.

import { isRecord, own, type Plain } from '../base/records.ts';
import { token } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp, linuxDesktop, macDesktop, nativeApp } from '../core/host.ts';
import { API } from '../core/sync/api.ts';
import { appBuild } from '../frame/newer.ts';
import { quietly } from '../frame/quietly.ts';
import { extVersionHere } from './extension.ts';
import { canHave, type Program } from './offers.ts';
import { showAppUpdate } from './update-sheet.ts';
import { cmpVersion, isVersion } from './versions.ts';

type Outcome = 'required' | 'offered' | null;

/** The one shell that was built without a version. */
const UNNAMED = '0.1.0';

function desktopVersion(): string {
  if (!desktopApp()) return '';
  const version = quietly(() => globalThis.TolvekDesktop?.version);
  return isVersion(version) ? version : UNNAMED;
}

async function releases(): Promise<Plain | null> {
  try {
    const answer = await fetch(`${API()}/api/app-version`, { cache: 'no-store' });
    const said: unknown = answer.ok ? await answer.json() : null;
    return isRecord(said) ? said : null;
  } catch {
    return null;
  }
}

const UPD_OFFERED = 'tolvek.updOffered';
/** What a suggestion is kept as, before its version. */
const KEPT_AS: Record<Program, string> = {
  exe: 'win',
  dmg: 'mac',
  linux: 'linux',
  apk: 'android',
  ext: 'ext',
};

/** A suggestion comes once for each opening of the program, which is as long as this store lives. */
function offeredThisLaunch(key: string): boolean {
  return (
    quietly(() => {
      if (sessionStorage.getItem(UPD_OFFERED) === key) return true;
      sessionStorage.setItem(UPD_OFFERED, key);
      return false;
    }) ?? false
  );
}

let updateShown = false;

function offer(program: Program, latest: string | number, required: boolean, notes: unknown): Outcome {
  if (updateShown || (!required && offeredThisLaunch(`${KEPT_AS[program]}:${latest}`))) return null;
  updateShown = true;
  showAppUpdate(program, required, typeof notes === 'string' ? notes : '');
  return required ? 'required' : 'offered';
}

interface Release {
  latest: string;
  minimum: string;
  notes: unknown;
}

function releaseOf(said: Plain | null, name: string): Release | null {
  const found = said && own(said, name);
  if (!isRecord(found)) return null;
  const { latest, minimum, notes } = found;
  return isVersion(latest) && isVersion(minimum) ? { latest, minimum, notes } : null;
}

async function checkDesktopUpdate(): Promise<Outcome> {
  const [program, name] = macDesktop()
    ? (['dmg', 'mac'] as const)
    : linuxDesktop()
      ? (['linux', 'linux'] as const)
      : (['exe', 'desktop'] as const);
  const here = desktopVersion();
  if (!here || !canHave(program)) return null;
  const release = releaseOf(await releases(), name);
  if (!release || cmpVersion(here, release.latest) >= 0) return null;
  return offer(program, release.latest, cmpVersion(here, release.minimum) < 0, release.notes);
}

async function checkAndroidUpdate(): Promise<Outcome> {
  const here = appBuild();
  if (deviceKind() !== 'android' || !here) return null;
  const said = await releases();
  const found = said && (isRecord(said['android']) ? said['android'] : said);
  const { latest, minimum, notes } = found ?? {};
  if (typeof latest !== 'number' || typeof minimum !== 'number' || !(latest > 0) || here >= latest)
    return null;
  return offer('apk', latest, here < minimum, notes);
}

let extChecked = false;

/** It asks for its own updates, on a page of its own. Only one that no longer works is told of here. */
async function checkExtUpdate(): Promise<Outcome> {
  const here = extVersionHere();
  if (!here) return null;
  extChecked = true;
  const release = canHave('ext') ? releaseOf(await releases(), 'extension') : null;
  if (!release || cmpVersion(here, release.latest) >= 0) return null;
  if (cmpVersion(here, release.minimum) >= 0) return 'offered';
  return offer('ext', release.latest, true, release.notes);
}

export function checkAppUpdate(): Promise<Outcome> {
  if (desktopApp()) return checkDesktopUpdate();
  return nativeApp() ? checkAndroidUpdate() : checkExtUpdate();
}

/** The extension speaks later than the page asks. */
export function extAnnounced(): void {
  if (!extChecked && !updateShown && token() && !desktopApp() && !nativeApp()) void checkExtUpdate();
}
