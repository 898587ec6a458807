// Calendars of a busy life: reading a large file, and living with all of it that the week takes in.
import '../../web/lib/brand.ts';
import '../../web/lib/i18n.ts';
import '../../web/lib/ics.ts';
import '../../web/locales/en/index.ts';
import { addDayStr, todayStr } from '../../web/app/base/days.ts';
import { applyCalendars } from '../../web/app/calendars/fold.ts';
import { calAccounts, keepInfo } from '../../web/app/core/calendar-info.ts';
import { coerce } from '../../web/app/core/coerce.ts';
import type { TimetableEntry } from '../../web/app/core/records/calendar.ts';
import { markClean } from '../../web/app/core/stamps.ts';
import { replaceState, S } from '../../web/app/core/state.ts';
import { yearsOfUse } from '../../web/app/core/testing/years.ts';
import { holdImport, type IcsCalendar, icsCalOf, takeIn } from '../../web/app/week/import.ts';
import { type Bench, times } from '../timing.ts';
import { pressed, tab } from './browser.ts';

const ZONES = [':', 'Z', ';TZID=Europe/Berlin:', ';TZID=America/New_York:'];

/** As other programs write them: one by one, over the months to come, each in some zone. */
function file(events: number): string {
  const today = todayStr();
  const one = (i: number) => {
    // From tomorrow on: after today's, somebody would be asked whether they went.
    const day = addDayStr(today, 1 + (i % 190)).replaceAll('-', '');
    const zone = ZONES[i % 4] as string;
    const at = (hour: number) => (zone === 'Z' ? `:${day}T${hour}1500Z` : `${zone}${day}T${hour}1500`);
    const hour = 10 + (i % 9);
    return `BEGIN:VEVENT\r\nUID:${i}@example\r\nSUMMARY:Meeting ${i % 400}\r\nLOCATION:Room ${i % 30}\r\nDTSTART${at(hour)}\r\nDTEND${at(hour + 1)}\r\nDESCRIPTION:Join at https://uni.zoom.us/j/${i}\r\nEND:VEVENT`;
  };
  return `BEGIN:VCALENDAR\r\n${Array.from({ length: events }, (_, i) => one(i)).join('\r\n')}\r\nEND:VCALENDAR`;
}

const read = (text: string) => icsCalOf(text, 'busy') as IcsCalendar;

/** The week as an import of it leaves it. */
export function imported(): { timetable: TimetableEntry[] } {
  const cal = read(file(20_000));
  holdImport([cal]);
  takeIn([cal]);
  return { timetable: S.timetable };
}

/** What the server answers for somebody with 2,000 events in their calendars; one of them is called something else each time. */
function connected(run: number): string {
  const now = Date.now();
  const entries = (calendar: number) =>
    Array.from({ length: 250 }, (_, i) => {
      const start = now + (i * 17 + calendar) * 3_600_000;
      return {
        start: new Date(start).toISOString(),
        end: new Date(start + 3_600_000).toISOString(),
        title: i ? `Meeting ${i % 40}` : `Run ${run}`,
        location: `Room ${i % 30}`,
      };
    });
  const calendars = Array.from({ length: 8 }, (_, id) => ({
    id,
    name: `Calendar ${id}`,
    include: true,
    titles: true,
    entries: entries(id),
  }));
  return JSON.stringify({
    providers: {},
    accounts: [{ id: 1, provider: 'apple', writes: false, calendars }],
  });
}

/** The week of three years of use takes them in, and is saved. */
function takenIn(): Promise<number[]> {
  const kept = new Map<string, string>();
  const store = { getItem: (key: string) => kept.get(key) ?? null, setItem: kept.set.bind(kept) };
  Object.assign(globalThis, { localStorage: store });
  replaceState(coerce(yearsOfUse({ finished: 400, open: 180 })));
  markClean();
  const answers = Array.from({ length: 30 }, (_, run) => connected(run));
  return times(27, (i) => {
    keepInfo(JSON.parse(answers[i + 3] as string));
    if (!applyCalendars(calAccounts())) throw new Error('The week stayed as it was');
  });
}

export const benches: Bench[] = [
  { name: 'Connected calendars with 2,000 events are taken in', under: 50, run: takenIn },
  {
    name: 'A calendar of 20,000 events is read',
    under: 1500,
    run: () => {
      const text = file(20_000);
      return times(5, () => holdImport([read(text)]));
    },
  },
  {
    name: 'All that an import brings: Plan opens',
    under: 50,
    run: () => pressed(tab('now'), tab('plan'), 'now', imported()),
  },
  {
    name: 'All that an import brings: Now opens',
    under: 50,
    run: () => pressed(tab('plan'), tab('now'), 'plan', imported()),
  },
];
