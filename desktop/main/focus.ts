// A running session: how long it holds, what the widget and the locked screen say of it.
import type { FocusStatus } from '../../web/lib/plugins.d.ts';
import { clean, isRecord } from '../lib/plain.ts';
import type { Program } from './program.ts';

const MINUTE = 60_000;
const USUAL = 50;
const LONGEST = 1440;
/** A session that the page never ended must not hold a computer for good. */
const OPEN_ENDED = 12 * 60 * MINUTE;
const SITES = 100;

interface FocusHold {
  sites: string[];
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
    blocks: false,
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
    hold = null;
    return focusStatus();
  }

  return {
    stopFocus,
    focusStatus,
    startFocus(how: unknown): FocusStatus {
      stopFocus();
      const { minutes, openEnded, sites, name } = isRecord(how) ? how : {};
      const asked = Math.round(Number(minutes) || USUAL);
      const length = Math.min(LONGEST, Math.max(1, asked)) * MINUTE;
      const now = host.now();
      const open = openEnded === true;
      const lasts = open ? OPEN_ENDED : length;
      hold = {
        sites: (Array.isArray(sites) ? sites : []).slice(0, SITES).map(String),
        until: now + lasts,
        stopTimer: host.after(lasts, stopFocus),
      };
      p.widget.session = { name: clean(name, 80), startedAt: now, endsAt: open ? null : now + length };
      p.paintWidget();
      p.sessionCard(true);
      // It may have begun on a phone, or resumed, while the window is away.
      if (p.main && !p.main.visible()) p.popOut(true);
      return focusStatus();
    },
    endDueFocus(): void {
      if (hold && host.now() >= hold.until) stopFocus();
    },
  } satisfies Partial<Program>;
}
