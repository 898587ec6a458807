// After a class: were you there? The answer helps planning and is never a score.
import { board } from '../base/board.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { noteAttendance } from '../day/attended.ts';
import { fixedWhole } from '../day/fixed.ts';
import type { ShownEntry } from '../day/shown.ts';
import { attendanceFor, attKey, classesOnDay, keptFree } from '../day/timetable.ts';
import { focusBusy } from '../frame/busy.ts';
import { askCalmly } from '../frame/calmly.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';

/** A class is asked about this long after its end. */
const AFTER_MIN = 20;
const NEXT_MS = 400;
const CATCH_UP_MIN = 50;

type Attendance = 'attended' | 'missed' | 'cancelled';

/** What of today has ended and wasn't answered yet. */
export function classesToAsk(): ShownEntry[] {
  const today = todayStr();
  const now = nowMin();
  return classesOnDay(today).filter((e) => {
    const end = e.to > 1440 ? null : hhmmToMin(e.end);
    const asks = !keptFree(e) && e.source !== 'calendar' && !attendanceFor(e, today);
    return asks && end !== null && now - end > AFTER_MIN;
  });
}

/** At the start. */
export function offerAttendance(): void {
  const may = () => classesToAsk().length > 0;
  if (may()) askCalmly('attendance', askAttendance, { may });
}

/** The day that was asked about: the page may have been left open over night. */
let askedOn = '';
let asked: ShownEntry | null = null;

export function askAttendance(): void {
  const [e] = classesToAsk();
  if (!e || focusBusy() || openPanel('att')) return;
  askedOn = todayStr();
  asked = e;
  const answer = (status: Attendance, label: string) =>
    html`<button type="button" class="btn btn--secondary btn--full" ${press('recordAttendance', e.id, status)}>${esc(label)}</button>`;
  mountSheet(
    'att',
    () => html`<section class="sheet" id="attsheet" aria-labelledby="attt"><span class="grab"></span><h2 id="attt">${esc(e.name)}</h2>
    <p>${esc(t('v2.attend.wasDown', { time: fixedWhole(e.id, askedOn)?.start ?? e.start }))}</p>
    <div class="stack">${answer('attended', t('attendance.iWent'))}${answer('missed', t('attendance.iWasNotThere'))}${answer('cancelled', t('attendance.itWasCancelled'))}</div></section>`,
    { onDismiss: () => undefined },
  );
}

/** In the morning the hour that it names would be today's, and what was answered on the phone isn't asked here. */
const MORNING_HOUR = 5;
export function dropAttendance(): void {
  const morning = askedOn !== todayStr() && new Date().getHours() >= MORNING_HOUR;
  const answered = !!asked && !!attendanceFor(asked, askedOn);
  if ((morning || answered) && openPanel('att')) closeOverlay('att');
}

/** What was missed becomes work like any other. */
function catchUp(name: string): void {
  S.tasks.push({
    id: uid(),
    name: t('v2.attend.catchUp', { name }),
    cat: 'Study',
    priority: 2,
    deadline: null,
    len: CATCH_UP_MIN,
    status: 'queued',
    sessionsLeft: 1,
    sessionsTotal: 1,
    sessionsDone: 0,
    bucket: 'now',
    created: Date.now(),
  });
}

export function recordAttendance(id: string, status: Attendance): void {
  // A second press finds the card on its way out.
  if (!openPanel('att') || !guard()) return;
  const e = classesOnDay(askedOn).find((x) => x.id === id);
  // Another device has answered meanwhile, or taken it out of the week.
  if (!e || attendanceFor(e, askedOn)) {
    closeOverlay('att');
    return;
  }
  noteAttendance({ key: attKey(e, askedOn), classId: id, name: e.name, start: e.start, status });
  if (status === 'missed') catchUp(e.name);
  save();
  closeOverlay('att');
  board.haptic?.(10);
  if (status === 'missed') toast(t('success.catchupAdded'));
  render();
  setTimeout(() => quietly(askAttendance), NEXT_MS);
}
