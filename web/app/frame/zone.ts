// The time zone that this device keeps its days in: its own, or one that somebody chose and keeps wherever they are. The
// page's clock reads the choice when the page loads (lib/clock), so a new one loads it again.
import { zoneOffset } from '../base/clock.ts';
import { EVENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { sess } from '../core/running.ts';
import { flushPending } from '../core/store.ts';
import { seg } from './choice.ts';
import { quietly } from './quietly.ts';
import { openSettings, refreshSettings, setGo } from './settings.ts';
import { toast } from './toast.ts';
import { reloadWhenQuiet } from './updates.ts';

interface ZoneChoice {
  mode: 'auto' | 'fixed';
  zone?: string;
}

const KEY = 'tolvek.zone';
const BACK_KEY = 'tolvek.zone.back';
const PANE = 'you';

const platformZone = (): string => quietly(() => new Intl.DateTimeFormat().resolvedOptions().timeZone) || '';

function zoneChoice(): ZoneChoice {
  const kept: unknown = quietly(() => JSON.parse(localStorage.getItem(KEY) ?? 'null'));
  if (!isRecord(kept)) return { mode: 'auto' };
  const { mode, zone } = kept;
  return { mode: mode === 'fixed' ? mode : 'auto', ...(typeof zone === 'string' && zone && { zone }) };
}

/** The zone the application keeps time in, by the name it was chosen under. */
export function tzName(): string {
  const clock = globalThis.TOLVEK_CLOCK;
  return (clock?.fixed && clock.zone) || platformZone();
}

const zoneDevice = (): string => globalThis.TOLVEK_CLOCK?.device || platformZone();

const spaced = (zone: string): string => zone.replaceAll('_', ' ');

function zoneLabel(zone: string): string {
  const offset = zoneOffset(zone);
  return offset ? `${spaced(zone)} (${offset})` : spaced(zone);
}

let zones: string[] | undefined;

function zoneList(): string[] {
  if (zones) return zones;
  const known = quietly(() => Intl.supportedValuesOf('timeZone')) ?? [];
  const all = new Set([...known, 'UTC', zoneDevice(), zoneChoice().zone ?? '']);
  zones = [...all].filter((zone) => zone === 'UTC' || zone.indexOf('/') > 0).sort();
  return zones;
}

/**
 * On the closed list every key chooses at once, and each choice would load the page anew: what is chosen by keys counts
 * with Enter, or when the list is left.
 */
let keyed = false;

export function zoneKey(event: Event): void {
  keyed = true;
  if ((event as KeyboardEvent).key === 'Enter') zoneLeft((event.target as HTMLSelectElement).value);
}

export function zonePicked(zone: string): void {
  if (!keyed) setZone(zone);
}

export function zoneLeft(zone: string): void {
  if (zone !== zoneChoice().zone) setZone(zone);
}

/** The picker's entries. The platform takes its time over four hundred offsets, so they wait until somebody looks. */
let entries: (readonly [zone: string, label: string])[] | undefined;

export function zoneWanted(): void {
  keyed = false;
  if (entries) return;
  entries = zoneList().map((zone) => [zone, zoneLabel(zone)]);
  refreshSettings();
}

/** True when the page is loaded again, or will be: never out of a session. */
function applyZone(choice: ZoneChoice): boolean {
  const text = JSON.stringify(choice);
  try {
    if (localStorage.getItem(KEY) === text) return false;
    localStorage.setItem(KEY, text);
  } catch {
    return false;
  }
  quietly(flushPending);
  if (sess) {
    reloadWhenQuiet(true);
    refreshSettings();
    return true;
  }
  quietly(() => sessionStorage.setItem(BACK_KEY, PANE));
  location.reload();
  return true;
}

/** The demonstration stands in a browser that may be signed in, whose zone this would be. */
function onlyShown(): boolean {
  if (demoOn()) toast(t('v2.demo.notHere'));
  return demoOn();
}

export function setZoneMode(mode: 'auto' | 'fixed'): boolean {
  if (onlyShown()) return false;
  const { mode: now, zone } = zoneChoice();
  if (mode !== 'fixed') return now !== 'auto' && applyZone({ mode: 'auto' });
  return !(now === 'fixed' && zone) && applyZone({ mode, zone: zone || zoneDevice() || 'UTC' });
}

function setZone(zone: string): boolean {
  if (!zone || onlyShown() || globalThis.TOLVEK_CLOCK?.valid(zone) === false) return false;
  return applyZone({ mode: 'fixed', zone });
}

/** After the page was loaded for a new zone: back to where it was chosen. */
export function zoneReturn(): boolean {
  const pane = quietly(() => {
    const kept = sessionStorage.getItem(BACK_KEY);
    sessionStorage.removeItem(BACK_KEY);
    return kept;
  });
  if (!pane) return false;
  quietly(() => {
    openSettings();
    setGo(pane);
    // The zones to choose from stand below what was pressed.
    const field = document.getElementById('zoneField');
    field?.scrollIntoView({ block: 'center' });
    field?.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus({ preventScroll: true });
  });
  return true;
}

/**
 * The other tabs of this browser follow, each in its own time. Two that kept different days would each begin theirs anew
 * whenever they are looked at, and move the open work.
 */
export const followZone = (): void =>
  addEventListener('storage', ({ key }) => {
    if (key === KEY && !demoOn()) reloadWhenQuiet(true);
  });

function pickerHTML(chosen: string): Markup {
  const shown = entries ?? [[chosen, zoneLabel(chosen)] as const];
  const options = shown.map(
    ([zone, label]) =>
      html`<option value="${esc(zone)}"${zone === chosen && (' selected' as Markup)}>${esc(label)}</option>`,
  );
  return html`<select class="input" id="zonePick" aria-label="${esc(t('v2.zone.pick'))}" ${on('pointerdown', 'zoneWanted')} ${on('focusin', 'zoneWanted')} ${on('keydown', 'zoneKey', EVENT)} ${on('change', 'zonePicked', VALUE)} ${on('focusout', 'zoneLeft', VALUE)}>${options}</select>`;
}

export function zoneFieldHTML(): Markup {
  const { mode, zone } = zoneChoice();
  const fixed = mode === 'fixed' && zone ? zone : '';
  const device = spaced(zoneDevice() || 'UTC');
  const title = t('v2.zone.label');
  const modes = [
    ['auto', t('v2.zone.auto')],
    ['fixed', t('v2.zone.fixed')],
  ] as const;
  const act = (value: 'auto' | 'fixed') =>
    html`data-zone="${value as Markup}" ${press('setZoneMode', value)}`;
  const note = fixed
    ? t('v2.zone.fixedNote', { zone: spaced(fixed), device })
    : t('v2.zone.autoNote', { zone: device });
  const waits = (fixed || zoneDevice()) !== (globalThis.TOLVEK_CLOCK?.zone ?? '');
  return html`<div class="field" id="zoneField"><span class="label">${esc(title)}</span>${seg(modes, fixed ? 'fixed' : 'auto', act, title)}
    ${fixed ? pickerHTML(fixed) : NONE}<p class="fnote">${esc(note)}</p>${waits && html`<p>${esc(t('v2.zone.waits'))}</p>`}</div>`;
}
