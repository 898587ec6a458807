// Whether this device's position may be used, in Settings and where the device is set up.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { seg } from '../frame/choice.ts';
import { askingFor, locMode } from './position.ts';

/**
 * Keyed by what locMode() returns, so a mode added there needs a note here as well.
 */
const NOTES = { live: 'v2.loc.liveNote', once: 'v2.loc.onceNote', off: 'v2.loc.offNote' } as const;

export function locFieldHTML(): Markup {
  const mode = locMode();
  const asking = askingFor();
  const title = t('v2.loc.title');
  // While askingFor() names one of these two, that option reads as locating and the other keeps
  // its name: asking for 'once' leaves 'live' as it is. Off waits for nothing, so its label below
  // is fixed.
  const label = (value: 'once' | 'live') => t(asking === value ? 'common.locating' : `v2.loc.${value}`);
  const modes = [
    ['once', label('once')],
    ['live', label('live')],
    ['off', t('v2.loc.off')],
  ] as const;
  return html`<div class="field" id="locfield"><span class="label">${esc(title)}</span>${seg(modes, mode, (value) => press('setLocMode', value), title)}
    <p class="fnote">${esc(t(NOTES[mode]))}</p><p class="fnote">${esc(t('v2.loc.private2'))}</p>
    <p role="status" data-place-problem hidden></p></div>`;
}
