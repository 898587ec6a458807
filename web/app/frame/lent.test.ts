// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Lent } from '../../lib/plugins.d.ts';
import { haptic } from './haptic.ts';
import { shareOut } from './share.ts';
import { type Recogniser, speechRecogniser } from './speech.ts';

const lend = (plugins: Lent) => vi.stubGlobal('TolvekPhone', { native: () => true, plugins });

// `void` matters: a spy is a function, and Vitest would call a function returned from this hook as
// its cleanup.
beforeEach(() => void vi.spyOn(console, 'debug').mockImplementation(() => undefined));
afterEach(() => vi.unstubAllGlobals());

test('a recogniser hears only what was said to it, and ends once', async () => {
  // A fresh row for each listener lets `remove` take away exactly that one, even if the same
  // function was added twice.
  const heard = new Set<readonly [string, (event: unknown) => void]>();
  const start = vi.fn(async () => undefined);
  lend({
    TolvekSpeech: {
      start,
      addListener: async (event, listener) => {
        const row = [event, listener] as const;
        heard.add(row);
        return { remove: () => heard.delete(row) };
      },
    },
  });
  const says = (event: string, data: object) => {
    // Goes over a copy, since a listener may remove itself or others while it is being called.
    // Both recognisers get every event of a name they listen to; only `seq` tells whose it is.
    for (const [name, listener] of [...heard]) if (name === event) listener(data);
  };
  const Type = speechRecogniser() as new () => Recogniser;
  const said: string[] = [];
  const make = (name: string) => {
    const one = new Type();
    one.onresult = ({ results }) => said.push(`${name} ${results[0]?.[0]?.transcript}`);
    one.onerror = ({ error }) => said.push(`${name} ${error}`);
    one.onend = () => said.push(`${name} ended`);
    one.start();
    // Read right after `start()`, so the plugin must have been called by then; otherwise the
    // second recogniser would get the first one's number.
    return (start.mock.lastCall as unknown as [{ seq: number }])[0].seq;
  };
  const first = make('first');
  const second = make('second');
  await Promise.resolve();
  says('result', { seq: first, text: 'half a', final: false });
  says('result', { seq: second, text: 'a word', final: true });
  says('error', { seq: first, error: 'no-speech' });
  says('end', { seq: first });
  // The unfinished `half a` is not passed on, and neither recogniser reports the other's events.
  // The second has no end because none was sent to it.
  expect(said).toEqual(['second a word', 'first no-speech', 'first ended']);
});

// Dismissing and failing both arrive as a rejected promise. Only the error's message differs, and
// the answer has to be `'cancelled'` for one and `false` for the other.
test.each<[string, () => Promise<unknown>, unknown]>([
  ['left', async () => undefined, true],
  ['was dismissed', () => Promise.reject(new Error('Share canceled')), 'cancelled'],
  ['failed', () => Promise.reject(new Error('no')), false],
])('what was shared from a phone %s', async (_, share, answer) => {
  lend({ Share: { share } });
  expect(await shareOut({ text: 'Tea at four' })).toBe(answer);
});

test('a file is handed on as text', async () => {
  const shareFile = vi.fn(async () => undefined);
  lend({ TolvekFocus: { shareFile } });
  const file = new File(['abc'], 'card.txt', { type: 'text/plain' });
  expect(await shareOut({ text: 'Mine', files: [file] })).toBe(true);
  // The content crosses to the phone as base64, and a title that wasn't given becomes an empty
  // string.
  const sent = { data: 'YWJj', name: 'card.txt', type: 'text/plain', text: 'Mine', title: '' };
  expect(shareFile).toHaveBeenCalledWith(sent);
});

test('a touch is as strong as it is long', () => {
  const styles: string[] = [];
  lend({ Haptics: { impact: async ({ style }) => styles.push(style) } });
  // The edges are 15, the last light one, and 40, the last medium one. Zero, a negative length and
  // `NaN` touch nothing, so seven calls leave four styles.
  for (const ms of [15, 16, 40, 41, 0, -5, Number.NaN]) haptic(ms);
  expect(styles).toEqual(['LIGHT', 'MEDIUM', 'MEDIUM', 'HEAVY']);
});
