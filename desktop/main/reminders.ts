// The reminder clock: says what is due and rings alarms, whether or not a page is open.
import type { HostWindow } from '../host.ts';
import { type Alarm, due, keepAlarms, nextWait, snoozed } from '../lib/schedule.ts';
import { type Toast, xml } from '../lib/toast.ts';
import type { Program } from './program.ts';

/**
 * The shortest timer that tick sets, so that an item a few milliseconds ahead doesn't make it run
 * again and again.
 */
const LEAST_WAIT = 250;

export function reminders(p: Program) {
  const { host } = p;
  // Both start as functions that do nothing, so the first tick and the first card need no check.
  let stopClock = () => {};
  let takeCard = () => {};
  let window: HostWindow | null = null;
  /** In the window, waiting for an answer. */
  let ringing: Alarm[] = [];

  // Only Windows takes the XML. Elsewhere this is an empty object, and spreading it adds nothing
  // to the notice.
  const toast = (what: Omit<Toast, 'open'>) =>
    host.platform === 'win32' ? { toast: xml({ ...what, open: p.tr('v2.desktop.open') }) } : {};
  const show = () => p.showMain();

  function say(title: string, body: string): void {
    if (!host.canNotify()) return;
    host.notify({ title: title || 'Tolvek', body, ...toast({ scenario: 'reminder', title, body }) }, show);
  }

  function snooze(): void {
    const now = host.now();
    // The new alarms are made before the window closes, because its closed handler empties
    // `ringing`.
    p.alarms = keepAlarms([...p.alarms, ...ringing.map(({ message }) => snoozed(message, now))]);
    p.writeJson('alarms.json', p.alarms);
    window?.close();
    tick();
  }

  /** A window isn't drawn over the locked screen of Windows, and an alarm is for when nobody looks. */
  function alarmToast({ message: body }: Alarm): void {
    if (host.platform !== 'win32' || !host.canNotify()) return;
    const title = p.tr('v2.desktop.alarmTitle');
    host.notify({ title, body, ...toast({ scenario: 'alarm', title, body }) }, show);
  }

  function ring(alarm: Alarm): void {
    alarmToast(alarm);
    const title = p.tr('v2.desktop.alarmTitle');
    ringing.push(alarm);
    // With a window already open the alarm joins it, and `ringing` holds both.
    const opened =
      window ??
      host.open(
        { bridge: 'page', title, width: 420, height: 300, fixed: true, onTop: 'all' },
        {
          ready: () => {
            opened.show();
            opened.flash();
          },
          closed: () => {
            window = null;
            ringing = [];
          },
        },
      );
    // One that joins another rings anew.
    if (window) {
      // For a new window `window` is still null at this point, and its ready handler does the
      // showing.
      opened.show();
      opened.flash();
    }
    window = opened;
    const lines = ringing.map(({ at, message }) => ({ time: p.timeText(at), message }));
    // The newest alarm becomes the headline and the rest go to `others`: after 14:01 and 14:02 the
    // page shows 14:02 with 14:01 beneath. There is at least one line, as the alarm was just
    // pushed.
    const { time, message } = lines.pop() as (typeof lines)[number];
    p.openPage(opened, 'alarm', { time, message, others: lines }, { stop: () => opened.close(), snooze });
  }

  function tick(): void {
    // tick is also called from outside, after each change of notes or alarms. Without this the
    // older timer would go on beside the new one.
    stopClock();
    const now = host.now();
    const notes = due(p.notes, now);
    const alarms = due(p.alarms, now);
    // `ahead` is shorter as soon as something fell due, also when it is too old to be said. The
    // file is written before anything rings, so a new start doesn't ring it again.
    if (notes.ahead.length !== p.notes.length) {
      p.notes = notes.ahead;
      p.writeJson('notes.json', p.notes);
    }
    if (alarms.ahead.length !== p.alarms.length) {
      p.alarms = alarms.ahead;
      p.writeJson('alarms.json', p.alarms);
    }
    for (const { title, body } of notes.rings) say(title, body);
    for (const alarm of alarms.rings) ring(alarm);
    // Reckoned from what is left; null means that nothing waits, and no timer is set.
    const wait = nextWait([...p.notes, ...p.alarms], now);
    stopClock = wait === null ? () => {} : host.after(Math.max(LEAST_WAIT, wait), tick);
  }

  return {
    say,
    tick,
    sessionCard(on: boolean, named = true): void {
      // The earlier card goes first, whatever follows, so there is at most one. The new one reads
      // p.widget.session, which startFocus must therefore set before it calls this.
      takeCard();
      takeCard = () => {};
      const { session } = p.widget;
      if (!on || !session || !host.canNotify()) return;
      const { name, endsAt } = session;
      const title = name && named ? p.tr('v2.desktop.wFocusOn', { name }) : p.tr('v2.desktop.wFocus');
      const body = endsAt
        ? p.tr('v2.desktop.wEnds', { time: p.timeText(endsAt) })
        : p.tr('v2.desktop.wCounting');
      const more = toast({ scenario: 'reminder', title, body, silent: true });
      takeCard = host.notify({ title, body, silent: true, stays: true, ...more }, show);
    },
  } satisfies Partial<Program>;
}
