// Sound in Settings: what plays during a session, how loud, and the short sound at its end.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { iosDevice } from '../core/device-kind.ts';
import { availableEnvs, ENVS, envHint, envName, filesPresent, type SoundEntry } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField, settingsField } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { refreshSettings } from '../frame/settings.ts';
import { refreshLockCard } from './lock-card.ts';
import { volumeSlider } from './strip.ts';

function soundRow(sound: SoundEntry): Markup {
  const on = sound.id === S.envPick;
  const tag = { studied: t('labels.studied'), untested: t('labels.notStudied'), preference: '' }[sound.ev];
  return html`<li><button class="${on && ('on' as Markup)}" type="button" aria-pressed="${esc(String(on))}" ${press('chooseEnv', sound.id)}><span><b>${esc(envName(sound))}</b><small>${esc(envHint(sound))}</small></span>${
    tag && html`<small class="envtag">${esc(tag)}</small>`
  }</button></li>`;
}

/**
 * The mode decides how much is shown: "off" leaves the choice of mode alone, "auto" adds the
 * volume, "manual" adds the volume and the list of sounds. The note on missing files can appear in
 * each of them.
 */
export function envSettingsHTML(): Markup {
  const mode = S.envMode;
  const modes = [
    ['auto', t('setup.rows.envMode.opts.auto')],
    ['manual', t('setup.rows.envMode.opts.manual')],
    ['off', t('setup.rows.envMode.opts.off')],
  ] as const;
  // Compared with `false` on purpose: a file that has not been probed yet has no entry, and must
  // not be reported as missing.
  const missing = ENVS.filter((e) => filesPresent[e.id] === false).map(envName);
  return html`<h3 class="section-h">${esc(t('settings.sound'))}</h3>
    ${choiceField(t('forms.duringASession'), modes, mode, (m) => press('setEnvMode', m), t(`help.envMode.${mode}`))}
    ${mode !== 'off' && settingsField(t('setup.rows.envVol.label'), volumeSlider(1))}
    ${
      mode === 'manual' &&
      settingsField(
        t('forms.whichOne'),
        html`<ul class="envlist">${availableEnvs().map(soundRow)}</ul>`,
        t('help.soundEvidenceNote'),
      )
    }
    ${missing.length > 0 && html`<p class="fnote">${esc(t('v2.settings.missingAudio', { names: missing.join(', ') }))}</p>`}`;
}

/**
 * Where `guard` refuses, nothing is changed or saved. Otherwise `cueSoundChosen` is set for "off"
 * as well as "on", so a deliberate "off" can be told from a setting nobody has touched.
 */
export function setCueSound(on: boolean): void {
  if (!guard()) return;
  S.cueSound = on === true;
  S.cueSoundChosen = true;
  save();
  refreshSettings();
}

/**
 * `cuesOn` asks for the same flag before a cue sounds, so without it this switch would have no
 * effect and is left out.
 */
export function cueSettingsHTML(): Markup {
  if (!globalThis.TOLVEK_FLAG?.('sessionSound')) return NONE;
  const values = [
    ['on', t('buttons.on')],
    ['off', t('buttons.off')],
  ] as const;
  // The field works with the words "on" and "off", while `setCueSound` takes a boolean: a press on
  // "off" passes `false`.
  return choiceField(
    t('v2.settings.cues'),
    values,
    S.cueSound ? 'on' : 'off',
    (v) => press('setCueSound', v === 'on'),
    t('v2.settings.cuesHelp'),
  );
}

/** Only an iPhone or iPad shows the session while it is locked by what plays. */
export function focusSettingsHTML(): Markup {
  if (!iosDevice()) return NONE;
  const values = [
    ['auto', t('settings.whenSoundOn')],
    ['always', t('settings.always')],
    ['never', t('settings.off')],
  ] as const;
  // Only "always" has a note of its own; "auto" and "never" share the other.
  const note = t(S.lockCard === 'always' ? 'help.lockCardAlways' : 'help.lockCardAuto');
  return choiceField(
    t('settings.lockScreen'),
    values,
    S.lockCard,
    (value) => press('setLockCard', value),
    `${t('help.lockCardNote')} ${note}`,
  );
}

/**
 * The new value has to be in `S` before `refreshLockCard` runs, since that reads it there: with
 * "never" it takes the card's metadata away, with the others it fills the card again for the sound
 * or the session. The settings are repainted last, from the same value.
 */
export function setLockCard(value: typeof S.lockCard): void {
  S.lockCard = value;
  save();
  quietly(refreshLockCard);
  refreshSettings();
}
