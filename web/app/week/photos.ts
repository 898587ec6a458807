// What was read off photographs of a timetable or a list, as a calendar file: from there on it is imported like any other.
import type { Answer } from '../../../server/model/answers.ts';
import { isHhmm } from '../base/clock.ts';
import { nextWeekday, todayStr, validDay } from '../base/days.ts';
import { t } from '../base/words.ts';
import { icsText, oneLine, type Written } from './written.ts';

export type PhotoReading = Answer<'photos'>;

/** A class whose end isn't on the photograph runs this long. */
const PHOTO_WEEKS = 16;
const CODES = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

export function photoHash(text: string): string {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return (hash >>> 0).toString(36);
}

/** By what it says and when it is, so that the same photograph read again renews what it brought. */
const uidOf = (...what: string[]): string => `photo-${photoHash(what.join('|'))}@tolvek`;

function written(event: PhotoReading['events'][number]): Written[] {
  const { name, start, end, location, days, until, date } = event;
  if (!name || !isHhmm(start)) return [];
  const same = { name, start, end, location };
  if (days?.length) {
    const last = validDay(until) ? `UNTIL=${until.replaceAll('-', '')}T235959` : `COUNT=${PHOTO_WEEKS}`;
    // By its weekday: a week later its first day is another one.
    return CODES.flatMap((code, weekday) =>
      days.some((day) => day === code)
        ? { ...same, uid: uidOf(name, code, start, 'w'), day: nextWeekday(weekday), weekly: last }
        : [],
    );
  }
  if (!validDay(date) || date < todayStr()) return [];
  return [{ ...same, uid: uidOf(name, date, start, ''), day: date }];
}

/** Names are one line of plain text, as those of the events are. */
export const photoTasks = (tasks: PhotoReading['tasks']): PhotoReading['tasks'] =>
  tasks.map((task) => ({ ...task, name: oneLine(task.name) })).filter(({ name }) => name);

export const photoIcs = (events: PhotoReading['events']): string =>
  icsText(t('v2.photo.calName'), events.flatMap(written));
