// A running session: how long it holds, what it holds shut, and what the widget and the locked screen say of it.
import type { FocusStatus } from '../../web/lib/plugins.d.ts';
import { config, decide, type HoldConfig, holdable, type Memo, parseLine, respond } from '../lib/block.ts';
import { clean, isRecord } from '../lib/plain.ts';
import type { Watcher } from '../lib/watcher.ts';
import type { Program } from './program.ts';

const MINUTE = 60_000;
const USUAL = 50;
const LONGEST = 1440;
/** A session that the page never ended must not hold a computer for good. */
const OPEN_ENDED = 12 * 60 * MINUTE;
const SITES = 100;
const TOLD_MS = MINUTE;

interface FocusHold {
  cfg: HoldConfig;
  sites: string[];
  /** When it was last said of something that it stays closed. */
  told: Map<string, number>;
  memo: Memo;
  watcher: Watcher | null;
  until: number;
  stopTimer(): void;
}

export function focus(p: Program) {
  const { host } = p;
  let hold: FocusHold | null = null;

  const focusStatus = (): FocusStatus => ({
    running: !!hold,
    canSeeApps: true,
    canOverlay: true,
    canDnd: false,
    apps: p.settings.apps.length,
    appNames: p.settings.apps.slice(0, 50),
    blocks: p.watching.supported(),
    sites: hold?.watcher ? holdable(hold.sites, p.watching.seesPages) : [],
    atLogin: p.loginOn(),
    loginBlocked: p.loginBlocked(),
    version: host.version,
    widget: p.widgetSize(),
    widgetTop: p.settings.widget?.top === true,
  });

  function stopFocus(): FocusStatus {
    if (p.widget.session) {
      p.widget.session = null;
      p.paintWidget();
      p.sessionCard(false);
      p.popOut(false);
      host.after(2000, p.liveWhenFree);
    }
    hold?.stopTimer();
    hold?.watcher?.stop();
    hold = null;
    return focusStatus();
  }

  /** A line of the watcher: what is in front, and what becomes of it. */
  function heard(line: string): void {
    if (!hold) return;
    const window = parseLine(line);
    const hit = window && !host.ours(window.pid) ? decide(window, hold.cfg) : null;
    const now = host.now();
    const commands = respond(hit, window, hold.memo, now);
    if (!hit || !window || !commands.length) return;
    hold.watcher?.run(commands, window);
    const { label } = hit;
    if (now - (hold.told.get(label) ?? Number.NEGATIVE_INFINITY) <= TOLD_MS) return;
    hold.told.set(label, now);
    p.say(p.tr('v2.desktop.heldTitle'), p.tr('v2.desktop.held', { name: label }));
  }

  return {
    holdAnew(): void {
      if (hold) hold.cfg = config(p.settings.apps, hold.sites);
    },
    stopFocus,
    focusStatus,
    startFocus(how: unknown): FocusStatus {
      stopFocus();
      const { minutes, openEnded, sites, name, hush } = isRecord(how) ? how : {};
      const asked = Math.round(Number(minutes) || USUAL);
      const length = Math.min(LONGEST, Math.max(1, asked)) * MINUTE;
      const now = host.now();
      const open = openEnded === true;
      const lasts = open ? OPEN_ENDED : length;
      const held = (Array.isArray(sites) ? sites : []).slice(0, SITES).map(String);
      hold = {
        cfg: config(p.settings.apps, held),
        sites: held,
        told: new Map(),
        memo: new Map(),
        watcher: null,
        until: now + lasts,
        stopTimer: host.after(lasts, stopFocus),
      };
      p.widget.session = { name: clean(name, 80), startedAt: now, endsAt: open ? null : now + length };
      p.paintWidget();
      p.sessionCard(true, hush !== true);
      // It may have begun on a phone, or resumed, while the window is away.
      if (p.main && !p.main.visible()) p.popOut(true);
      if (host.platform === 'darwin' && held.length && !p.settings.toldBrowsers) {
        p.settings.toldBrowsers = true;
        p.saveSettings();
        p.say(p.tr('v2.desktop.macAskTitle'), p.tr('v2.desktop.macAsk'));
      }
      hold.watcher = p.watching.start(heard, { pages: held.length > 0 });
      return focusStatus();
    },
    endDueFocus(): void {
      if (hold && host.now() >= hold.until) stopFocus();
    },
  } satisfies Partial<Program>;
}
