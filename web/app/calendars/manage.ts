// Which of the connected calendars count, whether their names are shown, and taking an account out again.
import { servedKey } from '../../../server/base/served.ts';
import { board } from '../base/board.ts';
import { esc, html, press } from '../base/markup.ts';
import type { Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { type ApiOptions, api } from '../core/sync/api.ts';
import { dropFixed } from '../day/fixed.ts';
import { fixedEdits } from '../day/fixed-edits.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { busyName } from './fold.ts';
import { calendarGo } from './go.ts';
import { accountName, type ConnectedCalendar, calAccounts } from './info.ts';
import { refreshCalendars, takeInfo } from './load.ts';

/** Asks the server for a change. Null when it wasn't made, or the provider has to be asked first. */
async function change(path: string, how: ApiOptions): Promise<Plain | null> {
  if (!guard()) return null;
  const made = await api(path, how).then(
    (answer) => {
      if (answer.needsGrant && calendarGo(answer.needsGrant)) return null;
      if (takeInfo(answer)) render();
      return answer;
    },
    () => {
      toast(t('errors.couldNotChange'));
      return null;
    },
  );
  // A switch that wasn't moved goes back.
  refreshCalendars();
  return made;
}

const READ_MS = 8000;

const one = (kind: 'sources' | 'accounts', id: string) => `/api/calendar/${kind}/${encodeURIComponent(id)}`;

/**
 * Names are off: what was named or moved by hand doesn't tell them either. That it was moved or taken out stays.
 */
function forgetNames(id: string): void {
  const ours = servedKey('calendar', id, '');
  const name = busyName(
    calAccounts().flatMap(({ calendars }) => calendars.find((x) => x.id === id)?.name ?? [])[0],
  );
  for (const edit of fixedEdits()) {
    if (!edit.key.startsWith(ours)) continue;
    delete edit.name;
    delete edit.place;
  }
  for (const moved of S.timetable) {
    if (!String(moved.movedFrom?.key).startsWith(ours)) continue;
    moved.name = name;
    delete moved.location;
  }
  save();
  render();
}

export async function setCalendar(id: string, which: 'include' | 'titles', on: boolean): Promise<void> {
  const made = await change(one('sources', id), { method: 'POST', body: { [which]: on } });
  if (made && which === 'titles' && !on) forgetNames(id);
}

export async function setCalWrites(id: string, writes: boolean): Promise<void> {
  await change(one('accounts', id), { method: 'POST', body: { writes } });
}

/** Asked once: nothing here can bring it back, and Apple wants a new password for that. */
export function askDisconnect(id: string): void {
  const account = guard() ? calAccounts().find((one) => one.id === id) : null;
  if (!account) return;
  mountSheet(
    'calrm',
    () => html`<section class="sheet" id="calrmsheet" aria-labelledby="calrmt"><span class="grab"></span><h2 id="calrmt">${esc(t('v2.calendars.disconnectTitle', { name: accountName(account) }))}</h2><p>${esc(t('v2.calendars.disconnectBody'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('disconnectCalendar', id)}>${esc(t('v2.calendars.disconnect'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'calrm')}>${esc(t('v2.cal.keep'))}</button></div></section>`,
  );
}

/** What was moved by hand leaves with its calendar. Connected again, it is back where it came from. */
function dropMoved(calendars: readonly ConnectedCalendar[]): void {
  const ours = calendars.map(({ id }) => servedKey('calendar', id, ''));
  const gone = new Set<TimetableEntry>();
  for (const moved of S.timetable) {
    const from = moved.movedFrom;
    if (!from || !ours.some((key) => from.key.startsWith(key))) continue;
    gone.add(moved);
    const edit = fixedEdits().find(({ key }) => key === from.key);
    if (!edit) continue;
    edit.at = present();
    if (edit.skip) edit.skip = edit.skip.filter((day) => day !== from.day);
    if (edit.ones) edit.ones = edit.ones.filter((one) => !one.startsWith(`${from.day}|`));
  }
  if (!gone.size) return;
  dropFixed(gone);
  followFixed();
  save();
  render();
  refreshCalendars();
  board.remindAll?.();
}

export async function disconnectCalendar(id: string): Promise<void> {
  closeOverlay('calrm');
  const calendars = calAccounts().find((account) => account.id === id)?.calendars ?? [];
  const answer = await change(one('accounts', id), { method: 'DELETE' });
  if (answer) dropMoved(calendars);
  if (answer?.left) toast(t('v2.calendars.disconnectedLeft'), READ_MS);
  else if (answer) toast(t('v2.calendars.disconnected'));
}
