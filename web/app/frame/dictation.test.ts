// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dictate } from './dictation.ts';
import type { Recogniser } from './speech.ts';

let heard: Recogniser & { stopped: boolean };
class Fake {
  lang = '';
  interimResults = false;
  continuous = true;
  stopped = false;
  onresult = null;
  onerror = null;
  onend = null;
  constructor() {
    heard = this as unknown as typeof heard;
  }
  start() {}
  stop() {
    this.stopped = true;
  }
}

const say = (...texts: string[]) =>
  heard.onresult?.({ resultIndex: 0, results: texts.map((transcript) => [{ transcript }]) });
const box = () => document.getElementById('box') as HTMLTextAreaElement;
const button = () => document.querySelector('button') as HTMLButtonElement;
const line = () => document.querySelector('.mic-say')?.textContent;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('I18N', { getLocale: () => 'de-DE', t: (key: string) => key });
  vi.stubGlobal('SpeechRecognition', Fake);
  document.body.innerHTML =
    '<div class="plantext-wrap"><textarea id="box"></textarea><button></button></div>';
});
afterEach(() => {
  heard.onend?.();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('what is heard stands after what was typed, and words typed meanwhile stay', () => {
  box().value = 'Call mum ';
  dictate('box', button());
  expect([heard.lang, button().className, line()]).toEqual(['de-DE', 'hot', 'v2.capture.listening']);
  say('about');
  say('about ', 'Sunday');
  expect(box().value).toBe('Call mum about Sunday');
  box().value = 'Please call mum about Sunday, thanks';
  say('about ', 'Sunday lunch');
  expect(box().value).toBe('Please call mum about Sunday lunch, thanks');
  heard.onend?.();
  expect([button().className, line()]).toEqual(['', undefined]);
});

test('a box that was sent is not filled again', () => {
  dictate('box', button());
  say('Plan my week');
  box().value = '';
  say('Plan my week please');
  expect(box().value).toBe('');
});

test.each([
  ['a second tap says nothing', () => dictate('box', button()), undefined],
  ['an end without a word', () => heard.onend?.(), 'v2.capture.noSpeech'],
  ['a refusal', () => heard.onerror?.({ error: 'not-allowed' }), 'v2.capture.denied'],
  ['an unknown failure', () => heard.onerror?.({ error: 'constructor' }), 'v2.capture.failed'],
  ['a recogniser that never ends', () => vi.advanceTimersByTime(30_000), 'v2.capture.noSpeech'],
])('%s', (_, end, said) => {
  dictate('box', button());
  end();
  heard.onend?.();
  expect([line(), button().getAttribute('aria-pressed')]).toEqual([said, 'false']);
});
