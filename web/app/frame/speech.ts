// A phone app's recogniser in the shape of the browser's own, and the microphone that only the app may ask for.
import type { NoticePermission } from '../../lib/plugins.d.ts';
import { ask, inTime, plug } from '../core/host.ts';
import { quietly } from './quietly.ts';

/** The platform's recogniser, or the phone app's in the same shape. */
export interface Recogniser {
  lang: string;
  interimResults: boolean;
  continuous: boolean;
  onresult:
    | ((event: { resultIndex: number; results: ArrayLike<ArrayLike<{ transcript: string }>> }) => void)
    | null;
  onerror: ((event: { error: string }) => void) | null;
  onend: (() => void) | null;
  start(): void;
  stop(): void;
  abort(): void;
}

let speechSeq = 0;

class NativeRecognition implements Recogniser {
  lang = '';
  interimResults = false;
  continuous = false;
  onresult: Recogniser['onresult'] = null;
  onerror: Recogniser['onerror'] = null;
  onend: Recogniser['onend'] = null;
  /** The words of one that was replaced must not land in the next one's box. */
  private readonly seq = ++speechSeq;
  private subscribed: { remove(): unknown }[] = [];
  private over = false;

  start(): void {
    const plugin = plug('TolvekSpeech');
    if (!plugin?.start) throw new Error('no recogniser');
    this.hear('result', ({ text, final }) => {
      if (final || this.interimResults)
        this.onresult?.({ resultIndex: 0, results: [[{ transcript: String(text ?? '') }]] });
    });
    this.hear('error', ({ error }) => this.fail(error));
    this.hear('end', () => this.finish());
    const how = { lang: this.lang, partial: this.interimResults, seq: this.seq };
    plugin.start(how).catch((error) => this.fail(error?.code ?? error?.message));
  }

  stop(): void {
    void ask('TolvekSpeech', 'stop');
  }

  abort(): void {
    this.stop();
  }

  private hear(event: string, heard: (said: Record<string, unknown>) => void): void {
    void ask('TolvekSpeech', 'addListener', event, (said) => {
      const data = Object(said) as Record<string, unknown>;
      if (!this.over && Number(data['seq']) === this.seq) heard(data);
    }).then((subscription) => {
      if (!subscription) return;
      if (this.over) quietly(() => subscription.remove());
      else this.subscribed.push(subscription);
    });
  }

  private fail(error: unknown): void {
    if (this.over) return;
    this.onerror?.({ error: String(error || 'failed') });
    this.finish();
  }

  private finish(): void {
    if (this.over) return;
    this.over = true;
    for (const subscription of this.subscribed.splice(0)) quietly(() => subscription.remove());
    this.onend?.();
  }
}

export function speechRecogniser(): (new () => Recogniser) | undefined {
  if (plug('TolvekSpeech')) return NativeRecognition;
  const page = globalThis as unknown as Record<string, (new () => Recogniser) | undefined>;
  return page['SpeechRecognition'] ?? page['webkitSpeechRecognition'];
}

let micNative: NoticePermission | null = null;

/** Null in a browser, which answers for the microphone itself. */
export function nativeMicState(): 'on' | 'blocked' | 'unasked' | null {
  if (!plug('TolvekSpeech')) return null;
  return micNative === 'granted' ? 'on' : micNative === 'denied' ? 'blocked' : 'unasked';
}

export async function refreshNativeMic(): Promise<void> {
  micNative = (await inTime(ask('TolvekSpeech', 'checkPermissions')))?.microphone ?? micNative;
}

/** Raises the phone's own question: a web view can only pass on what the app may. */
export async function askNativeMic(): Promise<boolean> {
  const answer = await ask('TolvekSpeech', 'requestPermissions', { permissions: ['microphone'] });
  micNative = answer?.microphone ?? micNative;
  return micNative === 'granted';
}
