// Which of the connected calendars count, whether their names are shown, and taking an account out again.
import { t } from '../base/words.ts';
import { type ApiOptions, api } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { calendarGo } from './go.ts';
import { refreshCalendars, takeInfo } from './load.ts';

/** Asks the server for a change. True when it was made, false when it wasn't or the provider has to be asked first. */
async function change(path: string, how: ApiOptions): Promise<boolean> {
  if (!guard()) return false;
  const made = await api(path, how).then(
    (answer) => {
      if (answer.needsGrant && calendarGo(answer.needsGrant)) return false;
      if (takeInfo(answer)) render();
      return true;
    },
    () => {
      toast(t('errors.couldNotChange'));
      return false;
    },
  );
  // A switch that wasn't moved goes back.
  refreshCalendars();
  return made;
}

const one = (kind: 'sources' | 'accounts', id: string) => `/api/calendar/${kind}/${encodeURIComponent(id)}`;

export async function setCalendar(id: string, which: 'include' | 'titles', on: boolean): Promise<void> {
  await change(one('sources', id), { method: 'POST', body: { [which]: on } });
}

export async function setCalWrites(id: string, writes: boolean): Promise<void> {
  await change(one('accounts', id), { method: 'POST', body: { writes } });
}

export async function disconnectCalendar(id: string): Promise<void> {
  if (await change(one('accounts', id), { method: 'DELETE' })) toast(t('v2.calendars.disconnected'));
}
