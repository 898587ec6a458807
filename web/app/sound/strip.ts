// The sound on the session's screen: its name, one tap for another, and behind the name quiet, volume and mode.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { envById, envName, envVolume } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { seg } from '../frame/choice.ts';
import { envPlaying, envUserPaused } from './playing.ts';

export const volumeSlider = (step: number): Markup =>
  html`<input class="envvol" type="range" min="0" max="100" step="${step}" value="${Math.round(envVolume() * 100)}" aria-label="${esc(t('labels.soundVolume'))}" ${on('input', 'setEnvVolPct', VALUE)}>`;

const level = (by: number, name: 'speaker-low' | 'speaker-high', label: string) =>
  html`<button class="btn-icon" type="button" aria-label="${esc(label)}" ${press('nudgeEnvVol', by)}>${icon(name)}</button>`;

/** Stands at the end of the session's top row. */
export function envStrip(): Markup {
  const sounds = envPlaying !== null && !envUserPaused;
  const name = envPlaying ? envName(envById(envPlaying)) : t('settings.sound');
  const modes = [
    ['auto', t('settings.auto')],
    ['manual', t('v2.redesign.envPick')],
    ['off', t('settings.off')],
  ] as const;
  const play =
    envPlaying &&
    html`<button class="btn btn--secondary btn--full" type="button" id="envplay" ${press('toggleEnvPlayback')}>${icon(sounds ? 'pause' : 'play')}${esc(t(sounds ? 'buttons.pause' : 'buttons.play'))}</button>`;
  const volume =
    sounds &&
    html`<div class="envlevel">${level(-0.1, 'speaker-low', t('buttons.quieter'))}${volumeSlider(5)}${level(0.1, 'speaker-high', t('buttons.louder'))}</div>`;
  const skip =
    envPlaying &&
    html`<button class="btn-icon" type="button" id="envskip" aria-label="${esc(t('buttons.trySomethingElse'))}" ${press('skipEnv')}>${icon('skip-forward')}</button>`;
  return html`<div class="envstrip"><button class="btn btn--tertiary btn--small" type="button" id="envbtn" popovertarget="envmenu">${sounds && WAVE}${esc(name)}</button>${skip}
    <div class="envmenu" id="envmenu" popover>${play}${volume}${seg(modes, S.envMode, (mode) => press('setEnvMode', mode), t('settings.sound'))}</div></div>`;
}

const WAVE = html`<i class="envwave" aria-hidden="true"></i>`;
