// Whether a day of something fixed was done, because somebody said so or a session timed it. It is paid once.
import { todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { type AttendanceEntry, serverKept } from '../core/records/calendar.ts';
import { ATTENDANCE_MAX } from '../core/records/history.ts';
import { present, S } from '../core/state.ts';
import { type ShownEntry, wholeMin } from './shown.ts';
import { attendanceFor, attKey } from './timetable.ts';

/** The most minutes that a session on it, or a day of it, can have. */
export const FIXED_MAX_MIN = 720;
const USUAL_MIN = 50;

/** Its length as kept, for a day that is said done. */
export const fixedLen = (e: ShownEntry): number => Math.min(FIXED_MAX_MIN, wholeMin(e)) || USUAL_MIN;

/** What the hours of it count as. */
export const fixedCat = (e: ShownEntry): 'Life' | 'Study' => (serverKept(e) ? 'Life' : 'Study');

/** The record that makes a day done. An entry that came back under another id is known by its name and start. */
export function fixedDoneRec(e: ShownEntry, day?: Day | ''): AttendanceEntry | null {
  const on = e.since ?? (day || todayStr());
  const went = S.attendance.filter((a) => a.status === 'attended' && a.key?.startsWith(`${on}|`));
  return (
    went.find((a) => a.key === attKey(e, on)) ??
    went.find((a) => a.name === e.name && (!a.start || a.start === e.start)) ??
    null
  );
}

export const fixedIsDone = (e: ShownEntry, day?: Day | ''): boolean => fixedDoneRec(e, day) !== null;

/** Done, missed or cancelled: whichever it was, nobody waits for it any more. */
export const fixedIsOver = (e: ShownEntry, day: Day): boolean =>
  S.attendance.length > 0 && (attendanceFor(e, day) !== null || fixedIsDone(e, day));

/** The caller saves. */
export function noteAttendance(entry: Omit<AttendanceEntry, 'at'>): void {
  // Records of two devices are told apart by their moment.
  const at = Math.max(present(), (S.attendance.at(-1)?.at ?? 0) + 1);
  S.attendance = [...S.attendance, { ...entry, at }].slice(-ATTENDANCE_MAX);
}
