// Calendars of a busy life: reading a large file, and living with all of it that the week takes in.
import '../../web/lib/brand.ts';
import '../../web/lib/i18n.ts';
import '../../web/lib/ics.ts';
import '../../web/locales/en/index.ts';
import { addDayStr, todayStr } from '../../web/app/base/days.ts';
import type { TimetableEntry } from '../../web/app/core/records/calendar.ts';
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
  return { timetable: takeIn([cal]).entries };
}

export const benches: Bench[] = [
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
