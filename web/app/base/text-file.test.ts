/*
 * Checks that a file's bytes become the right text, whether a mark, the bytes themselves or the
 * reader's language settles the encoding.
 */
import { expect, test } from 'vitest';
import { textOf } from './text-file.ts';

/**
 * Numbers go in as raw bytes, characters by their code, so the texts given here have to stay
 * within ASCII.
 */
const bytes = (...all: (string | number)[]) =>
  Uint8Array.from(all.flatMap((x) => (typeof x === 'number' ? x : [...x].map((c) => c.charCodeAt(0)))));
const wide = (text: string, mark: boolean) =>
  Uint8Array.from(Buffer.from((mark ? '\ufeff' : '') + text, 'utf16le'));

// The single-byte rows aren't valid UTF-8, so their language matters: 0xf1 is "ń" only in the
// Central European table.
test.each([
  ['UTF-8', new TextEncoder().encode('Hörsaal 3'), 'de', 'Hörsaal 3'],
  ['UTF-8 with its mark', new TextEncoder().encode('\ufeffTerminée'), 'fr', 'Terminée'],
  ['Western Europe', bytes('H', 0xf6, 'rsaal 3'), 'de-AT', 'Hörsaal 3'],
  ['Western Europe, French', bytes('Termin', 0xe9, 'e'), 'fr', 'Terminée'],
  ['Central Europe', bytes('zako', 0xf1, 'czone'), 'pl-PL', 'zakończone'],
  ['UTF-16 with its mark', wide('Übung', true), 'en', 'Übung'],
  ['UTF-16 without one', wide('BEGIN', false), 'en', 'BEGIN'],
  ['nothing', bytes(), 'en', ''],
])('%s', (_, file, language, text) => {
  expect(textOf(file, language)).toBe(text);
});
