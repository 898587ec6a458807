// The daily check-in: one buddy hears when this person's day begins, and others may have chosen this person for it.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { nameOf, said } from '../core/others.ts';
import { id as idOf, padClock, records } from '../core/records/hold.ts';
import { api, failure } from '../core/sync/api.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { linkedBuddies, loadBuddies } from './people.ts';

interface CheckinRecord {
  id: string;
  name: string;
  /** A time of day. */
  by: string;
}
interface CheckinState {
  mine: CheckinRecord | null;
  withMe: readonly CheckinRecord[];
}

let checkin: CheckinState = { mine: null, withMe: [] };

const checkinsFrom = (value: unknown): CheckinRecord[] =>
  records(value)
    .map(({ id, name, by }) => ({ id: idOf(id), name: nameOf(name), by: String(padClock(said(by, 5))) }))
    .filter(({ name }) => name);

/** Without an answer the last one stands. */
export async function loadCheckin(): Promise<void> {
  try {
    const { mine, withMe } = await api('/api/checkin');
    checkin = { mine: checkinsFrom([mine])[0] ?? null, withMe: checkinsFrom(withMe) };
  } catch {
    return;
  }
  refreshSettings();
}

const PRESET = '10:00';

export async function setCheckin(): Promise<void> {
  const who = document.getElementById('checkwho') as HTMLSelectElement | null;
  const by = document.getElementById('checkby') as HTMLInputElement | null;
  if (!who?.value || !by?.value) return;
  const buddy = linkedBuddies().find(({ id }) => id === who.value);
  try {
    await api('/api/checkin', { method: 'POST', body: { buddy: Number(who.value), by: by.value } });
    toast(t('v2.checkin.setToast', { name: buddy?.name ?? '' }));
  } catch (error) {
    const gone = failure(error).body?.code === 'notLinked';
    toast(t(gone ? 'v2.checkin.notLinked' : 'errors.couldNotChange'));
  }
  await loadBuddies();
}

async function end(path: string, body: object): Promise<void> {
  try {
    await api(`/api/checkin/${path}`, { method: 'POST', body });
    toast(t('v2.checkin.stopToast'));
  } catch {
    toast(t('errors.couldNotChange'));
  }
  await loadBuddies();
}

export const stopCheckin = (): Promise<void> => end('stop', {});
export const releaseCheckin = (id: string): Promise<void> => end('release', { id: Number(id) });

const rowHTML = (line: string, label: string, act: Markup): Markup =>
  html`<li class="row"><span class="row-main">${esc(line)}</span><button type="button" class="btn btn--tertiary btn--small" ${act}>${esc(label)}</button></li>`;

function ownHTML(): Markup {
  const { mine } = checkin;
  if (mine)
    return html`<ul>${rowHTML(t('v2.checkin.mine', { name: mine.name, time: mine.by }), t('v2.checkin.stop'), press('stopCheckin'))}</ul>`;
  const linked = linkedBuddies();
  if (!linked.length) return NONE;
  return html`<div class="fieldrow"><select class="input" id="checkwho" aria-label="${esc(t('v2.checkin.who'))}">${linked.map(({ id, name }) => html`<option value="${esc(id)}">${esc(name)}</option>`)}</select>
    <input class="input" type="time" id="checkby" value="${PRESET as Markup}" aria-label="${esc(t('v2.checkin.by'))}"><button type="button" class="btn btn--secondary" ${press('setCheckin')}>${esc(t('v2.checkin.set'))}</button></div>`;
}

export function checkinHTML(): Markup {
  const own = ownHTML();
  const others = checkin.withMe.map(({ id, name, by }) =>
    rowHTML(t('v2.checkin.withMe', { name, time: by }), t('v2.checkin.release'), press('releaseCheckin', id)),
  );
  if (!own && !others.length) return NONE;
  return html`<div class="field"><span class="label">${esc(t('v2.checkin.label'))}</span>${own}${own && html`<p class="fnote">${esc(t('v2.checkin.note'))}</p>`}${others.length > 0 && html`<ul>${others}</ul>`}</div>`;
}
