// The demonstration's own calendar file. A file picker would stop the walkthrough, and a visitor has nothing to pick.
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { type TextKey, t } from '../base/words.ts';

const safe = (text: string): string => text.replace(/[\\;,]/g, '\\$&');

function weekly(id: string, name: TextKey, weekday: number, from: string, to: string): string[] {
  const today = todayStr();
  const day = addDayStr(today, (weekday - weekdayOf(today) + 7) % 7).replaceAll('-', '');
  return [
    'BEGIN:VEVENT',
    `UID:${id}`,
    `SUMMARY:${safe(t(name))}`,
    `DTSTART:${day}T${from}`,
    `DTEND:${day}T${to}`,
    'RRULE:FREQ=WEEKLY;COUNT=12',
    'END:VEVENT',
  ];
}

export const demoIcs = (): string =>
  [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    `X-WR-CALNAME:${safe(t('v2.demo.icsCal'))}`,
    ...weekly('demo-lecture', 'v2.demo.icsLecture', 1, '100000', '113000'),
    ...weekly('demo-lab', 'v2.demo.icsLab', 3, '140000', '160000'),
    'END:VCALENDAR',
  ].join('\r\n');
