// Which of the connected calendars count, whether their names are shown, and taking an account out again.
import { servedKey } from '../../../server/base/served.ts';
import type { Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import { calAccounts } from '../core/calendar-info.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { type ApiOptions, api } from '../core/sync/api.ts';
import { fixedEdits } from '../day/fixed-edits.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { busyName } from './fold.ts';
import { calendarGo } from './go.ts';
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

/** What was moved by hand is the person's own entry and stays. */
export async function disconnectCalendar(id: string): Promise<void> {
  const answer = await change(one('accounts', id), { method: 'DELETE' });
  if (answer?.left) toast(t('v2.calendars.disconnectedLeft'), READ_MS);
  else if (answer) toast(t('v2.calendars.disconnected'));
}
