// Speaking into a text box. Whatever ends a dictation, the person reads a sentence about it, unless they ended it.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, press } from '../base/markup.ts';
import { type TextKey, t, uiLocale } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { haptic } from './haptic.ts';
import { quietly } from './quietly.ts';
import {
  askNativeMic,
  nativeMicState,
  type Recogniser,
  refreshNativeMic,
  speechRecogniser,
} from './speech.ts';
import { toast } from './toast.ts';

/** The longest that one dictation runs: some recognisers never say that they ended. */
const MIC_MAX_MS = 30_000;

const MIC_SAY: Readonly<Record<string, TextKey | null>> = {
  'not-allowed': 'v2.capture.denied',
  'service-not-allowed': 'v2.capture.denied',
  'audio-capture': 'v2.capture.noMic',
  'no-speech': 'v2.capture.noSpeech',
  network: 'v2.capture.network',
  aborted: null,
};

let listening: {
  recogniser: Recogniser;
  button: HTMLElement | null;
  finish: (tapped: boolean) => void;
} | null = null;

/** Drawn also where the browser cannot dictate: a tap there says so. Its box stands inside a `.plantext-wrap`. */
export const micButton = (targetId: string): Markup =>
  html`<button class="mic" type="button" aria-pressed="false" aria-label="${esc(t('v2.capture.dictate'))}" ${press('dictate', targetId, ELEMENT)}>${icon('microphone')}</button>`;

/** The one line under a box. */
function micSay(targetId: string, key: TextKey | null): void {
  const wrap = document.getElementById(targetId)?.closest('.plantext-wrap');
  if (!wrap) return;
  const next = wrap.nextElementSibling;
  let line = next?.classList.contains('mic-say') ? (next as HTMLElement) : null;
  if (!key) {
    line?.remove();
    return;
  }
  if (!line) {
    line = document.createElement('p');
    line.className = 'fnote mic-say';
    line.ariaLive = 'polite';
    wrap.after(line);
  }
  line.textContent = t(key);
}

/** Lit in three ways, never by colour alone. */
function micLive(button: HTMLElement | null, on: boolean): void {
  button?.classList.toggle('hot', on);
  button?.setAttribute('aria-pressed', String(on));
  button?.setAttribute('aria-label', on ? t('v2.capture.stop') : t('v2.capture.dictate'));
}

type Box = HTMLInputElement | HTMLTextAreaElement;

/** Writes what is heard into a box, around whatever is typed there meanwhile. */
function writerFor(box: Box): (text: string) => void {
  let said = '';
  return (text) => {
    const now = box.value;
    // Emptied since: the text was sent, and must not come back.
    if (said && !now.trim()) return;
    const at = said ? now.lastIndexOf(said) : -1;
    // Somebody edits what was heard: from here on it is theirs.
    if (said && at < 0) return;
    const before = said ? now.slice(0, at) : now.trim() && `${now.trim()} `;
    const after = said ? now.slice(at + said.length) : '';
    const caret = box.selectionStart ?? 0;
    said = text;
    box.value = before + text + after;
    if (document.activeElement === box && after && caret > before.length)
      box.setSelectionRange(box.value.length, box.value.length);
    box.dispatchEvent(new Event('input', { bubbles: true }));
  };
}

export function dictate(targetId: string, button: HTMLElement | null = null): void {
  const live = listening;
  if (live) {
    listening = null;
    quietly(() => live.recogniser.stop());
    live.finish(true);
    if (!button || !live.button || live.button === button) return;
  }
  const Type = quietly(speechRecogniser);
  const recogniser = Type && quietly(() => new Type());
  if (!recogniser) {
    micSay(targetId, 'v2.capture.unsupported');
    return;
  }
  const box = document.getElementById(targetId) as Box | null;
  if (!box) return;
  recogniser.lang = uiLocale();
  recogniser.interimResults = true;
  recogniser.continuous = false;

  const write = writerFor(box);
  let heard = false;
  let failure: TextKey | null | undefined;
  let finished = false;
  const finish = (tapped: boolean) => {
    if (finished) return;
    finished = true;
    clearTimeout(backstop);
    if (listening?.recogniser === recogniser) listening = null;
    micLive(button, false);
    micSay(targetId, failure !== undefined ? failure : heard || tapped ? null : 'v2.capture.noSpeech');
  };
  const backstop = setTimeout(() => {
    quietly(() => recogniser.stop());
    finish(false);
  }, MIC_MAX_MS);

  recogniser.onresult = ({ results }) => {
    const text = Array.from(results, (r) => r[0]?.transcript ?? '')
      .join('')
      .trim();
    if (!text || !box.isConnected) return;
    heard = true;
    write(text);
  };
  recogniser.onerror = ({ error }) => {
    failure = Object.hasOwn(MIC_SAY, error) ? MIC_SAY[error] : 'v2.capture.failed';
    finish(false);
  };
  recogniser.onend = () => finish(false);
  try {
    recogniser.start();
  } catch {
    failure = 'v2.capture.failed';
    finish(false);
    return;
  }
  if (finished) return;
  listening = { recogniser, button, finish };
  micLive(button, true);
  micSay(targetId, 'v2.capture.listening');
  haptic(8);
}

/* The permission, which setup asks for */

let micPerm: PermissionState | null = null;

const speechOK = (): boolean => Boolean(quietly(speechRecogniser));

const micSupported = (): boolean =>
  !!nativeMicState() || (speechOK() && !!navigator.mediaDevices?.getUserMedia);

export function micState(): 'on' | 'blocked' | 'unasked' | 'unsupported' {
  const native = nativeMicState();
  if (native) return native;
  if (!micSupported()) return 'unsupported';
  return micPerm === 'granted' ? 'on' : micPerm === 'denied' ? 'blocked' : 'unasked';
}

export async function refreshMicState(): Promise<void> {
  try {
    if (nativeMicState()) await refreshNativeMic();
    else if (micSupported())
      micPerm = (await navigator.permissions.query({ name: 'microphone' as PermissionName })).state;
  } catch {
    // A browser that does not answer for the microphone leaves it unasked.
  }
}

export async function askMic(button: HTMLButtonElement): Promise<void> {
  // A refusal is for good, and the demonstration's week is not theirs to refuse for.
  if (demoOn()) {
    toast(t('v2.demo.notHere'));
    return;
  }
  if (!micSupported()) {
    toast(t('v2.capture.unsupported'));
    return;
  }
  const label = button.textContent;
  button.disabled = true;
  button.textContent = t('common.asking');
  let refusal = '';
  try {
    if (nativeMicState()) {
      if (!(await askNativeMic())) refusal = 'NotAllowedError';
    } else {
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
      for (const track of stream.getTracks()) track.stop();
    }
  } catch (error) {
    refusal = (error as Error).name || 'Error';
  }
  button.textContent = label;
  button.disabled = false;
  const denied = refusal === 'NotAllowedError' || refusal === 'SecurityError';
  if (!refusal) micPerm = 'granted';
  else if (denied) micPerm = 'denied';
  toast(
    !refusal
      ? t('v2.setup.perms.micOn')
      : refusal === 'NotFoundError'
        ? t('v2.capture.noMic')
        : denied
          ? t('v2.capture.denied')
          : t('v2.capture.failed'),
  );
  board.repaintAfterAsk?.();
}
