// Extra protection and the usage switch: their rows under Privacy.
import { $ } from '../base/dom.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t, uiLocale } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor, me, setUser } from '../core/device.ts';
import { api, failure } from '../core/sync/api.ts';
import { allowField, standing } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { gaSync } from './analytics.ts';
import { loadAccount } from './load.ts';
import { acct } from './record.ts';
import { trackingOn } from './visit.ts';

const note = (text: string): Markup => html`<p class="fnote">${esc(text)}</p>`;

/**
 * Only the first ten characters count, so a full timestamp works as well as a bare day. It is read
 * and written in UTC: midnight UTC on 1 March would otherwise show as 28 February in New York.
 */
function dayText(day: string): string {
  try {
    return new Date(`${day.slice(0, 10)}T00:00:00Z`).toLocaleDateString(uiLocale(), {
      day: 'numeric',
      month: 'long',
      year: 'numeric',
      timeZone: 'UTC',
    });
  } catch {
    return day;
  }
}

/** When protection ends by itself, or the question that lets it. */
function adultDayHTML(): Markup {
  if (!acct) return NONE;
  // Once the day is known the form is gone, and only the date is told.
  if (acct.adult_on) return note(t('v2.safe.liftOn', { date: dayText(acct.adult_on) }));
  return html`${note(t('v2.safe.dobAsk'))}<form class="pair" ${on('submit', 'saveAdultDay')}>
    <input class="input" id="adultday" type="date" aria-label="${esc(t('v2.safe.dobLabel'))}" autocomplete="bday"><button type="submit" class="btn btn--secondary" id="adultsave">${esc(t('buttons.save'))}</button></form>`;
}

export function minorSafeHTML(): Markup {
  if (demoOn()) return NONE;
  const safe = isMinor();
  // Counts only while protection is on; a leftover minorByAge alone changes nothing.
  const byAge = safe && me()?.minorByAge === true;
  const button = (on: boolean, label: string) =>
    html`<button type="button" class="btn btn--secondary" ${press('askMinorSafe', ELEMENT, on)}>${esc(label)}</button>`;
  // The value handed to askMinorSafe is the state wanted, so the button shown while protected
  // carries false.
  const control = safe ? button(false, t('v2.safe.turnOff')) : button(true, t('v2.safe.turnOn'));
  const why = safe ? (byAge ? t('v2.safe.alwaysOn') : t('v2.safe.onNote2')) : t('v2.safe.offNote');
  // Protection that follows from age has no switch: the row for the adult day stands in its place.
  // Protection that was chosen, or is off, gets the switch and no such row.
  return html`<div class="field" id="minorsafe">${standing(t('v2.safe.title'), safe)}${!byAge && control}${note(why)}${byAge && adultDayHTML()}</div>`;
}

const codeOf = (error: unknown): unknown => failure(error).body?.['code'];

export async function saveAdultDay(): Promise<void> {
  if (!guard()) return;
  const input = $<HTMLInputElement>('#adultday');
  const button = $<HTMLButtonElement>('#adultsave');
  const dob = input?.value.trim();
  // An empty date, or a save already under way, ends here without a message.
  if (!input || !dob || button?.disabled) return;
  if (button) button.disabled = true;
  try {
    await api('/api/age/dob', { method: 'POST', body: { dob } });
    input.value = '';
    // Awaited before the settings are redrawn below, so that a newly set adult_on replaces the
    // form with its date.
    await loadAccount();
    toast(t('v2.safe.dobSaved'));
  } catch (error) {
    toast(t(codeOf(error) === 'doesNotMatch' ? 'v2.safe.dobNoMatch' : 'errors.couldNotChange'));
  } finally {
    if (button) button.disabled = false;
    refreshSettings();
  }
}

export async function askMinorSafe(pressed: HTMLElement, on: boolean): Promise<void> {
  if (!guard()) return;
  const button = pressed as HTMLButtonElement;
  // Kept because the text gives way to the working notice, and is put back whether the request
  // succeeds or fails.
  const label = button.textContent;
  button.disabled = true;
  button.textContent = t('common.working');
  try {
    const { isMinor: now } = await api('/api/age/minor-safe', { method: 'POST', body: { on } });
    const user = me();
    // The server's answer decides, not the state that was asked for, and anything but true counts
    // as off.
    if (user) setUser({ ...user, isMinor: now === true });
    quietly(gaSync);
    // Not awaited: the settings are redrawn at once from the user set above, and again when the
    // account's record is in.
    void loadAccount().then(refreshSettings);
    toast(t(on ? 'v2.safe.nowOn' : 'v2.safe.nowOff'));
  } catch (error) {
    toast(t(codeOf(error) === 'under18' ? 'v2.safe.alwaysOn' : 'errors.couldNotChange'));
  } finally {
    button.disabled = false;
    button.textContent = label;
    refreshSettings();
    render();
  }
}

export function usageFieldHTML(): Markup {
  if (demoOn()) return NONE;
  const title = t('settings.howAppUsed');
  // While protected, the row shows usage tracking as off and offers no switch, whatever trackingOn
  // would say.
  if (isMinor())
    return html`<div class="field">${standing(title, false)}${note(t('v2.safe.trackingOff'))}</div>`;
  return allowField(title, trackingOn(), (on) => press('setTracking', on), t('help.trackingNote'));
}
