// An alarm in a page: a sheet over everything that is open, and three soft tones until somebody answers.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { haptic } from '../frame/haptic.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { sailFixed } from '../session/on-fixed.ts';
import { startThis } from '../session/start.ts';
import type { ReminderItem } from './items.ts';

/**
 * From the start of one group of tones to the next. The group itself takes about half a second:
 * the last tone starts at 0.36 s and stops at 0.53 s.
 */
const BEAT_MS = 1500;
/** A minute. */
const BEATS = 40;
const TONES = [880, 660, 880];
const TONE_EVERY = 0.18;
/** A gain cannot rise from nothing. */
const SILENT = 0.0001;

/**
 * Made at the first beat and kept for later alarms, so that a page does not open a new audio
 * context for each.
 */
let sound: AudioContext | undefined;
let ringing: ReturnType<typeof setInterval> | undefined;
/**
 * What the latest alarm was about. It stays after the alarm is stopped, and ringStart reads it.
 */
let item: ReminderItem | null = null;

function ringBeat(): void {
  quietly(() => {
    sound ??= new AudioContext();
    // Browsers may hold a context suspended until the person has touched the page, so each beat
    // asks again.
    void sound.resume();
    for (const [i, pitch] of TONES.entries()) {
      // Placed on the audio clock, which keeps the gaps even when the page's own timers run late.
      const at = sound.currentTime + i * TONE_EVERY;
      // An oscillator can be started only once, so each tone needs its own.
      const tone = sound.createOscillator();
      const gain = sound.createGain();
      tone.frequency.value = pitch;
      gain.gain.setValueAtTime(SILENT, at);
      gain.gain.exponentialRampToValueAtTime(0.25, at + 0.02);
      gain.gain.exponentialRampToValueAtTime(SILENT, at + 0.16);
      tone.connect(gain).connect(sound.destination);
      tone.start(at);
      // A little after the fade has ended at 0.16 s, so that the cut is not heard as a click.
      tone.stop(at + 0.17);
    }
  });
  haptic([300, 150, 300]);
}

export function ringAlarm(about: ReminderItem, title: string, body: string): void {
  clearInterval(ringing);
  // At once: while it leaves, a new one would open beneath it.
  document.getElementById('ringscrim')?.remove();
  item = about;
  const button = (look: string, act: Markup, text: string) =>
    html`<button type="button" class="btn btn--${look as Markup} btn--full" ${act}>${esc(text)}</button>`;
  // Asked whenever the sheet is drawn: while a session runs, only stopping is offered.
  const acts = () =>
    sess
      ? button('primary', press('stopRing'), t('v2.remind.stop'))
      : html`${button('primary', press('ringStart'), t('v2.remind.start'))}${button('secondary', press('stopRing'), t('v2.remind.stop'))}`;
  mountSheet(
    'ring',
    () =>
      html`<section class="sheet ask" id="ringsheet" role="alertdialog" aria-labelledby="ringt" aria-describedby="ringb"><h2 id="ringt">${esc(title)}</h2><p id="ringb">${esc(body)}</p><div class="stack">${acts()}</div></section>`,
  );
  // The first beat rings at once and is counted here. The interval adds 39 more, and its 40th
  // turn, a minute after the start, ends the ringing. The sheet stays open.
  let beats = 1;
  ringBeat();
  ringing = setInterval(() => {
    // A sheet that was closed in some other way than by stopRing silences the alarm at the next
    // turn.
    if (!openPanel('ring') || beats++ >= BEATS) clearInterval(ringing);
    else ringBeat();
  }, BEAT_MS);
}

export function stopRing(): void {
  clearInterval(ringing);
  haptic(0);
  closeOverlay('ring');
}

/**
 * The alarm is stopped first, whether or not something can start. The session is asked about again
 * here, as one may have begun since the sheet was drawn.
 */
export function ringStart(): void {
  const about = item;
  stopRing();
  if (!about || sess) return;
  if (about.kind === 'fixed') sailFixed(about.id, about.day ?? '');
  else startThis(about.id);
}
