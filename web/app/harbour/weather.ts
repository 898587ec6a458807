// The sky over the person's city, for the harbour and the room's window. Asked of the server now and then, kept on
// this device, and drawn only when that interrupts nobody.
import { board } from '../base/board.ts';
import { $ } from '../base/dom.ts';
import { isRecord } from '../base/records.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { S } from '../core/state.ts';
import { anyOverlayOpen } from '../frame/sheets.ts';

export const WX_KEY = 'tolvek.weather.v1';
const WX_KINDS = ['clear', 'cloudy', 'fog', 'rain', 'storm', 'snow'] as const;
export type WeatherKind = (typeof WX_KINDS)[number];

const MIN = 60_000;
/** An answer for the same place is not asked again before this. */
const WX_FRESH = 30 * MIN;
/** It stands this long while later requests fail. */
const WX_KEEP = 6 * 60 * MIN;
/** The sun moves on with it, too. */
const WX_TICK = 10 * MIN;

interface WeatherRecord {
  kind: WeatherKind;
  /** Today's sun, as instants. */
  rise: number | null;
  set: number | null;
  at: number;
  /** The place it was asked for. */
  key: string;
}

const isKind = (v: unknown): v is WeatherKind => (WX_KINDS as readonly unknown[]).includes(v);

let wxMem: WeatherRecord | null = null;
let wxAsking = false;
let wxAsked = 0;
let wxTimer: ReturnType<typeof setInterval> | undefined;

export const weatherOn = (): boolean => dev().weatherOff !== true && !demoOn();

function wxRead(): WeatherRecord | null {
  if (wxMem) return wxMem;
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(WX_KEY) ?? 'null');
    if (isRecord(kept)) wxMem = kept as unknown as WeatherRecord;
  } catch {
    // Unreadable is as good as none.
  }
  return wxMem;
}

export function harbourWeather(): Pick<WeatherRecord, 'kind' | 'rise' | 'set'> | null {
  if (!weatherOn()) return null;
  const wx = wxRead();
  if (!wx || !isKind(wx.kind) || !(Date.now() - wx.at < WX_KEEP)) return null;
  return { kind: wx.kind, rise: wx.rise || null, set: wx.set || null };
}

/** The city a zone is named after: "Asia/Kolkata" is Kolkata. */
function tzCity(): string {
  const zone = globalThis.TOLVEK_CLOCK?.zone ?? '';
  if (!/^[A-Za-z]+\/[A-Za-z_/-]+$/.test(zone) || zone.startsWith('Etc/')) return '';
  return zone.slice(zone.lastIndexOf('/') + 1).replaceAll('_', ' ');
}

const wxPlace = (): string =>
  String(S.place ?? '')
    .trim()
    .slice(0, 80);
const wxKey = (): string => `${wxPlace().toLowerCase()}|${tzCity()}`;

/** True when a new answer arrived. */
export async function refreshWeather(force = false): Promise<boolean> {
  if (!weatherOn() || wxAsking) return false;
  const old = wxRead();
  const key = wxKey();
  if (!force && old?.key === key && Date.now() - old.at < WX_FRESH) return false;
  if (!force && Date.now() - wxAsked < MIN) return false;
  wxAsking = true;
  wxAsked = Date.now();
  try {
    const query = new URLSearchParams({ place: wxPlace(), tz: tzCity() });
    // Past the request wrapper: nothing that tells who asks goes along.
    const response = await fetch(`${globalThis.TOLVEK_API ?? ''}/api/weather?${query}`, {
      cache: 'no-store',
    });
    const answer: unknown = await response.json();
    if (!isRecord(answer) || answer['ok'] !== true || !isKind(answer['kind'])) return false;
    // Switched off while the question was under way: nothing is kept.
    if (!weatherOn()) return false;
    const instant = (v: unknown) => (typeof v === 'number' && Number.isFinite(v) && v > 0 ? v : null);
    const wx: WeatherRecord = {
      kind: answer['kind'],
      rise: instant(answer['rise']),
      set: instant(answer['set']),
      at: Date.now(),
      key,
    };
    wxMem = wx;
    try {
      localStorage.setItem(WX_KEY, JSON.stringify(wx));
    } catch {
      // It lives as long as the page.
    }
    if (!old || old.kind !== wx.kind || old.key !== wx.key || old.rise !== wx.rise) repaintSky();
    return true;
  } catch {
    return false;
  } finally {
    wxAsking = false;
  }
}

/** Draws the screen again for a new sky, unless that would interrupt a session, a sheet or typing. */
export function repaintSky(): void {
  try {
    if (!$('.harbour, .room') || S.activeSess || anyOverlayOpen()) return;
    if (document.activeElement?.matches('input, textarea, select')) return;
    board.render?.();
  } catch {
    // The next minute asks again.
  }
}

async function tick(): Promise<void> {
  if (!document.hidden && !(await refreshWeather())) repaintSky();
}

export function startWeather(): void {
  if (wxTimer) return;
  void refreshWeather();
  wxTimer = setInterval(() => void tick(), WX_TICK);
}

export function setWeather(on: boolean): void {
  setDev({ weatherOff: !on });
  for (const button of document.querySelectorAll('[data-wx]')) {
    const chosen = (button.getAttribute('data-wx') === 'on') === on;
    button.classList.toggle('on', chosen);
    button.setAttribute('aria-pressed', String(chosen));
  }
  if (on) {
    void refreshWeather(true);
    return;
  }
  wxMem = null;
  try {
    localStorage.removeItem(WX_KEY);
  } catch {
    // Nothing was kept.
  }
  repaintSky();
}
