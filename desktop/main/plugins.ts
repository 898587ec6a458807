// What the application's page may ask the program for. What it sends is held to its limits here; the rest of the program
// does not look again.
import type { DesktopPlugins, WidgetBlock } from '../../web/lib/plugins.d.ts';
import { clean, isRecord, own, type Plain, whole } from '../lib/plain.ts';
import { addAlarm, cancelNotes, scheduleNotes } from '../lib/schedule.ts';
import { isAppUrl } from '../lib/urls.ts';
import type { Program } from './program.ts';

/**
 * What the promise of a verb resolves to. `never[]` lets a verb with any parameters match.
 */
type Answer<V> = V extends (...given: never[]) => Promise<infer A> ? A : never;
/** Whatever a page may send: the types of the verbs hold for what is answered. */
type Table = {
  /**
   * Keyed by DesktopPlugins, so a verb that is declared there but absent from the table fails the
   * type check.
   */
  [Name in keyof DesktopPlugins]: {
    [Verb in keyof DesktopPlugins[Name]]: (
      given: Plain,
    ) => Answer<DesktopPlugins[Name][Verb]> | Promise<Answer<DesktopPlugins[Name][Verb]>>;
  };
};

const KINDS = ['commitment', 'planned', 'kept', 'meal', 'live', 'trip'];
const BLOCKS = 40;
const DAY_MINUTES = 1440;

/**
 * The cut to 40 comes first, so entries that fit nothing count towards it. A block without a name
 * or with its end not after its start is dropped: one from 1380 to 60, across midnight, goes.
 */
function blocksIn(items: unknown): WidgetBlock[] {
  return (Array.isArray(items) ? items : [])
    .slice(0, BLOCKS)
    .filter(isRecord)
    .map(({ from, to, name, kind, done }) => ({
      from: whole(from, 0, DAY_MINUTES),
      to: whole(to, 0, DAY_MINUTES),
      name: clean(name, 80),
      kind: KINDS.includes(String(kind)) ? String(kind) : 'planned',
      done: done === true,
    }))
    .filter(({ from, to, name }) => name && to > from);
}

const missing = (): never => {
  throw new Error('not implemented');
};

export function plugins(p: Program): void {
  const { host } = p;
  const display = () => ({ display: host.canNotify() ? ('granted' as const) : ('denied' as const) });
  // The clock is set last because tick reads p.notes. It may at once say what is due and write the
  // shorter list again.
  const keepNotes = (notes: typeof p.notes) => {
    p.notes = notes;
    p.writeJson('notes.json', notes);
    p.tick();
  };

  const PLUGINS: Table = {
    LocalNotifications: {
      schedule({ notifications }) {
        keepNotes(scheduleNotes(p.notes, notifications, host.now()));
        // The answer repeats the ids of the request, not those of the notes that are now kept.
        const given = Array.isArray(notifications) ? notifications : [];
        return { notifications: given.filter(isRecord).map(({ id }) => ({ id })) };
      },
      cancel: ({ notifications }) => keepNotes(cancelNotes(p.notes, notifications)),
      getPending: () => ({
        notifications: p.notes.map(({ id, title, body, at }) => ({
          id,
          title,
          body,
          schedule: { at: new Date(at) },
        })),
      }),
      checkPermissions: display,
      requestPermissions: display,
    },
    TolvekFocus: {
      start: p.startFocus,
      stop: p.stopFocus,
      status: p.focusStatus,
      openSetup: async () => p.openPicker(),
      pickApps: async () => p.openPicker(),
      setAlarm(given) {
        const { alarms, made } = addAlarm(p.alarms, given, host.now());
        // When no alarm could be made, as for hour 24, nothing is written and the answer is { set:
        // false, at: null }.
        if (made) {
          p.alarms = alarms;
          p.writeJson('alarms.json', alarms);
          p.tick();
        }
        return { set: !!made, at: made?.at ?? null };
      },
      setNextTask({ name, when, until }) {
        const next = clean(name, 80);
        // A missing or unreadable `until` gives NaN, which is stored as 0. An empty name clears
        // the next task altogether.
        const ends = Number(until);
        p.widget.next = next
          ? { name: next, when: clean(when, 60), until: Number.isFinite(ends) ? ends : 0 }
          : null;
        p.paintTray();
        p.paintWidget();
      },
      setHarbour({ lights, minutes, day }) {
        p.widget.lights = whole(lights, 0, 99);
        p.widget.minutes = whole(minutes, 0, DAY_MINUTES);
        p.widget.day = clean(day, 10);
        p.paintWidget();
        return true;
      },
      setLanguage({ language }) {
        // p.lang() turns the stored wish into a language that there is, so it is read before and
        // after. The raw wish is then replaced by that result, and the file and tray are touched
        // only if the language differs.
        const before = p.lang();
        p.settings.lang = clean(language, 20);
        const lang = p.lang();
        p.settings.lang = lang;
        if (lang !== before) {
          p.saveSettings();
          p.paintTray();
        }
        return true;
      },
      setLogin({ on }) {
        // Switching off is refused while there is a widget. The answer therefore reads the state
        // afresh, and { on: false } may bring back { atLogin: true }.
        p.chooseLogin(on === true);
        p.paintTray();
        return { atLogin: p.loginOn() };
      },
      setWidget: p.setWidget,
      setDayPlan({ day, items }) {
        p.widget.plan = { day: clean(day, 10), items: blocksIn(items) };
        p.paintWidget();
        return true;
      },
      // Only an explicit false takes it away; a call without `on` pops it out.
      popOut: ({ on }) => p.popOut(on !== false),
      installUpdate: () => p.updater.install(p.quit),
      updateStatus: async () => p.updater.status(),
    },
  };

  host.serve('plugin', async (from, name, given) => {
    // This comes before the name is looked at, so another address learns nothing of which verbs
    // there are.
    if (!isAppUrl(from.address, p.app)) throw new Error('not allowed');
    // A name has exactly two parts. 'TolvekFocus' leaves the verb empty and 'a.b.c' fills `more`;
    // both end in missing().
    const [plugin = '', verb = '', ...more] = String(name).split('.');
    // Looked up with own(), so that a name such as 'constructor' doesn't reach what every object
    // inherits.
    const verbs = own(
      PLUGINS as unknown as Record<string, Record<string, (given: Plain) => unknown>>,
      plugin,
    );
    const go = more.length ? undefined : own(verbs, verb);
    return go ? await go(isRecord(given) ? given : {}) : missing();
  });
}
