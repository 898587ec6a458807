/*
 * Pins down how a raw text is tidied and which texts are turned back for their links. The two
 * functions are tested apart, so the link rows go in untidied.
 */
import { expect, test } from 'vitest';
import { chatCleanText, chatLinkProblem } from './text.ts';

// The wave takes two UTF-16 units, so after 999 letters it would end at 1001 and is dropped whole,
// not halved.
test.each([
  ['one\n\n\n\n\n\ntwo', 'one\n\ntwo'],
  ['one\r\n\r\n\r\ntwo', 'one\r\n\r\n\r\ntwo'],
  [' \n a\tb \u0000\u007f ', 'a\tb'],
  ['\u0007 \n', ''],
  ['x'.repeat(1200), 'x'.repeat(1000)],
  [`${'x'.repeat(999)}🌊`, 'x'.repeat(999)],
  [42, ''],
])('%j is tidied', (text, tidy) => expect(chatCleanText(text)).toBe(tidy));

// The umlaut host is caught because `URL` turns it into an `xn--` label; `%zz` doesn't parse at
// all.
test.each([
  'bit.ly',
  'See BIT.LY/abc now',
  'here: bit.ly.',
  'https://www.bit.ly/x',
  'http://2130706433',
  'http://127.0.0.1/',
  'http://[::1]/',
  'http://intranet/x',
  'https://name@example.org',
  'https://example.org:8080/',
  'ftp://example.org',
  'https://exämple.org',
  'https://%zz',
])('%s is no link to send', (text) => expect(chatLinkProblem(text)).toBe('link'));

// Port 443 is the default for https, so `URL` reports it as empty.
test.each([
  'Read https://example.org:443/a?b=c, then www.example.org.',
  'orbit.ly is a name, and so is bit.lyon',
  'at 10:30, room 4.2',
])('%s may be sent', (text) => expect(chatLinkProblem(text)).toBe(''));
