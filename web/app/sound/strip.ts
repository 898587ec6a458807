// The sound on the session's screen: what plays and how loud, one tap for quiet or for another, and who chooses.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { envById, envName, envVolume } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { seg } from '../frame/choice.ts';
import { envPlaying, envUserPaused } from './playing.ts';

/**
 * The volume is kept as a fraction and shown in whole percent, so 0.35 stands at 35. `step` is how
 * many of those hundred one move of the slider takes.
 */
export const volumeSlider = (step: number): Markup =>
  html`<input class="envvol" type="range" min="0" max="100" step="${step}" value="${Math.round(envVolume() * 100)}" aria-label="${esc(t('labels.soundVolume'))}" ${on('input', 'setEnvVolPct', VALUE)}>`;

/**
 * Quieter and louder are one button; the sign of `by` gives the direction.
 */
const level = (by: number, name: 'speaker-low' | 'speaker-high', label: string) =>
  html`<button class="btn-icon" type="button" aria-label="${esc(label)}" ${press('nudgeEnvVol', by)}>${icon(name)}</button>`;

/** Stands at the end of the session's top row. */
export function envStrip(): Markup {
  // `envPlaying` can still name a sound while the person has paused it. Then the bar stays with
  // its name and a play button, but the wave and the volume go.
  const sounds = envPlaying !== null && !envUserPaused;
  const modes = [
    ['auto', t('settings.auto')],
    ['manual', t('v2.redesign.envPick')],
    ['off', t('settings.off')],
  ] as const;
  // Pausing and playing share one action, so the label and the icon have to tell which of them the
  // next press does.
  const playing =
    envPlaying &&
    html`<div class="envbar" role="group" aria-label="${esc(t('settings.sound'))}"><button class="btn-icon" type="button" id="envplay" aria-label="${esc(t(sounds ? 'buttons.pause' : 'buttons.play'))}" ${press('toggleEnvPlayback')}>${icon(sounds ? 'pause' : 'play')}</button>
      <p>${sounds && WAVE}<span>${esc(envName(envById(envPlaying)))}</span></p>
      <button class="btn-icon" type="button" id="envskip" aria-label="${esc(t('buttons.trySomethingElse'))}" ${press('skipEnv')}>${icon('skip-forward')}</button></div>`;
  const volume =
    sounds &&
    html`<div class="envlevel">${level(-0.1, 'speaker-low', t('buttons.quieter'))}${volumeSlider(5)}${level(0.1, 'speaker-high', t('buttons.louder'))}</div>`;
  // The choice of mode is drawn even when nothing plays, or there would be no way here out of
  // "off".
  return html`<div class="envstrip">${playing}${volume}${seg(modes, S.envMode, (mode) => press('setEnvMode', mode), t('settings.sound'))}</div>`;
}

/**
 * `envStrip` stands above this constant, which works because it reads it when called, not while
 * the module loads.
 */
const WAVE = html`<i class="envwave" aria-hidden="true"></i>`;
