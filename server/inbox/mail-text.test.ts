/*
 * Runs whole sample mails through wordsOf and compares the exact text that is left. The samples
 * imitate forwarded mails and an answer, and the table pairs each with a subject, because the
 * subject decides how a body is read. Markup goes through shownText first and its result through
 * wordsOf. The last test checks time instead of text.
 */
import { expect, test } from 'vitest';
import { shownText, wordsOf } from './mail-text.ts';

const GMAIL = `Please plan this
--
Sam

---------- Forwarded message ---------
From: Practice <hello@practice.example>
Date: Tue, 13 Oct 2026 at 09:12
Subject: Your appointment
To: <sam@example.org>

See you on 14 October at 10:30.
--
Practice, 1 High Street`;

/**
 * The headers are quoted here, so they are found once the ">" is taken off. The line ending in a
 * colon goes first, which leaves the phone's signature last, where it can be cut.
 */
const APPLE = `

Von meinem iPhone gesendet

Anfang der weitergeleiteten Nachricht:

> Von: Praxis <hallo@praxis.example>
> Betreff: Ihr Termin
> Datum: 13. Oktober 2026 um 09:12:00 MESZ
> An: sam@example.org
>
> Bis Mittwoch um 10:30.`;

/**
 * The indented line continues the list of people. Were it not counted as a header, the search
 * would end before "Subject:" and the block would stay in as text.
 */
const OUTLOOK = `________________________________
From: Ana <ana@example.org>
Sent: Tuesday, 13 October 2026 09:12
To: Sam <sam@example.org>; Ben <ben@example.org>;
  Cem <cem@example.org>
Subject: Slides

Can you send the slides by Friday?`;

/**
 * The introduction breaks before "wrote:", so its lines must be joined before they are recognised.
 */
const ANSWER = `I'll bring the cake.

On Tue, 13 Oct 2026 at 09:12, Ana <ana@example.org>
wrote:

> Party on Friday at 19:00.
> Who brings what?`;

test.each([
  ['Fwd: Your appointment', GMAIL, 'Your appointment\nPlease plan this\n\nSee you on 14 October at 10:30.'],
  ['WG: Ihr Termin', APPLE, 'Ihr Termin\nBis Mittwoch um 10:30.'],
  ['FW: Slides', OUTLOOK, 'Slides\nCan you send the slides by Friday?'],
  ['Re: Party', ANSWER, "Party\nI'll bring the cake."],
  ['RE: Slides', `Will do.\n\n${OUTLOOK}`, 'Slides\nWill do.'],
  // Nothing was answered: then what stands below is what was sent.
  ['Re: Party', ANSWER.slice(ANSWER.indexOf('On')), 'Party\nParty on Friday at 19:00.\nWho brings what?'],
  // A table is no list of headers.
  [
    'Dentist',
    'From: 10:30\nDate: 14 October\nWhere: High Street',
    'Dentist\nFrom: 10:30\nDate: 14 October\nWhere: High Street',
  ],
  ['buy milk tomorrow', '\n\nSent from my iPhone', 'buy milk tomorrow'],
  ['', 'a\u200b\u00adb\u0007\r\n\r\n\r\n\r\nc\u00a0 d', 'ab\n\nc d'],
])('%s', (subject, body, said) => {
  expect(wordsOf(subject, body)).toBe(said);
});

test('a mail that is only markup is read as its text', () => {
  const page =
    '<!DOCTYPE html><head><title>x</title><style>p > b {}</style></head><body><!-- <p>no</p> --><p>Gr&uuml;&szlig;e&nbsp;&#x1F30A;\n an <b>Sam</b></p><table><tr><td>Date</td><td>14&nbsp;October</td></tr></table><script>if (a < b) alert("x > y")</script><br>1 &lt; 2 &unknown;';
  expect(wordsOf('', shownText(page))).toBe('Grüße 🌊 an Sam\n\nDate 14 October\n\n1 < 2 &unknown;');
});

test('however it is built, it takes no time', () => {
  const from = performance.now();
  // All eleven pieces share the one limit below. Each is repeated so often that a search starting
  // over at every piece would show in the time.
  for (const piece of [
    '<',
    '<!--',
    '<style',
    '> ',
    '> \na\n',
    'From: a\n',
    'a:\n',
    '&#',
    '--\n',
    ' \n',
    '<p><td>',
  ])
    wordsOf('Re: '.repeat(20_000), shownText(piece.repeat(300_000)));
  expect(performance.now() - from).toBeLessThan(3000);
});
