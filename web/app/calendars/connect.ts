// Connecting a calendar: at the provider's own page, or for Apple with a password made for Tolvek alone. That password
// exists in its field and in one request.
import { board } from '../base/board.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { type TextKey, t } from '../base/words.ts';
import { token } from '../core/device.ts';
import { calendarsOn, calSyncOn } from '../core/flags.ts';
import type { CalProvider } from '../core/records/connected.ts';
import { api, failure } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { openCalendarSheet } from '../week/calendar-sheet.ts';
import { calendarGo } from './go.ts';
import { refreshCalendars, takeInfo } from './load.ts';
import { meetRefused, meetResume } from './meet.ts';

/** Which provider somebody left for, read once on the way back. */
const LEFT_KEY = 'tolvek.ga.cal';
const SETTLE_MS = 400;
const READ_MS = 5000;

/** One connection at a time. */
export let calBusy = false;

async function whileBusy(step: () => Promise<void>): Promise<void> {
  if (!guard() || calBusy) return;
  calBusy = true;
  refreshCalendars();
  try {
    await step();
  } finally {
    calBusy = false;
    refreshCalendars();
  }
}

function connected(answer: Plain, provider?: string | null): void {
  takeInfo(answer);
  render();
  toast(t('v2.calendars.connected'), READ_MS);
  board.gaTrack?.('calendar_connected', provider ? { calendar_provider: provider } : {});
}

/** The newest connection stands below everything else that brings calendars in. */
const showNewest = (): void =>
  [...document.querySelectorAll('#calsheet .calacct')].at(-1)?.scrollIntoView({ block: 'start' });

const couldNot = (): void => toast(t('v2.calendars.couldNot'), READ_MS);

export const connectCalendar = (provider: Exclude<CalProvider, 'apple'>): Promise<void> =>
  whileBusy(async () => {
    try {
      // Asked for at once, so that nobody has to agree twice.
      const body = { write: calSyncOn() };
      const { url } = await api(`/api/calendar/${provider}/start`, { method: 'POST', body });
      quietly(() => sessionStorage.setItem(LEFT_KEY, provider));
      if (!calendarGo(url)) couldNot();
    } catch {
      couldNot();
    }
  });

const APPLE_ERRORS: Readonly<Record<string, TextKey>> = {
  denied: 'v2.calendars.appleWrong',
  off: 'v2.calendars.appleOff',
};

const field = (id: string) => document.getElementById(id) as HTMLInputElement | null;

export function connectApple(): Promise<void> {
  const [id, secret] = [field('appleId'), field('applePass')];
  const [appleId, password] = [id?.value.trim(), secret?.value.trim()];
  if (secret) secret.value = '';
  if (!appleId || !password) {
    (appleId ? secret : id)?.focus();
    return Promise.resolve();
  }
  return whileBusy(async () => {
    try {
      const body = { appleId, password };
      const answer = await api('/api/calendar/apple/connect', { method: 'POST', body });
      if (id) id.value = '';
      connected(answer, 'apple');
      requestAnimationFrame(showNewest);
    } catch (error) {
      const said = failure(error).body;
      const code = isRecord(said) ? String(said.code) : '';
      const known = Object.hasOwn(APPLE_ERRORS, code) && APPLE_ERRORS[code];
      if (known) toast(t(known), READ_MS);
      else couldNot();
    }
  });
}

/** Takes the result of a consent off the address: a reload must not try it again. */
function takenOff(): { code: string | null; error: boolean } | null {
  const query = new URLSearchParams(location.search);
  const [code, error] = [query.get('calendar'), query.get('calendar_error')];
  if (code === null && error === null) return null;
  query.delete('calendar');
  query.delete('calendar_error');
  const rest = query.size ? `?${query}` : '';
  quietly(() => history.replaceState(history.state, '', location.pathname + rest + location.hash));
  return { code, error: error !== null };
}

/** Back from a provider's page. True when the address told of one. */
export function takeCalendarReturn(): boolean {
  const back = takenOff();
  if (!back) return false;
  if (!calendarsOn() || !token()) return true;
  if (back.error || !back.code) {
    if (!meetRefused()) couldNot();
  } else void complete(back.code);
  return true;
}

/** Only the account that left for the provider can take the connection: nobody is handed somebody else's calendar. */
async function complete(code: string): Promise<void> {
  try {
    const answer = await api('/api/calendar/complete', { method: 'POST', body: { code } });
    const provider = quietly(() => sessionStorage.getItem(LEFT_KEY));
    quietly(() => sessionStorage.removeItem(LEFT_KEY));
    connected(answer, provider);
    // Whoever wanted a link is back at their work.
    if (meetResume()) return;
    setTimeout(() => {
      openCalendarSheet();
      requestAnimationFrame(showNewest);
    }, SETTLE_MS);
  } catch {
    couldNot();
  }
}
