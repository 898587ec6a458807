/*
 * Runs typed sentences through `meetSaid` in two tables, with no page or state set up. In the
 * first the request is cut out and `said` is true; in the second the sentence names the work
 * itself and has to come back unchanged.
 */
import { expect, test } from 'vitest';
import { meetSaid } from './meet-said.ts';

// Besides the cut, the rows pin down the tidying: the double space in "call Ana  at 3" becomes
// one, and a text that is nothing but the request leaves an empty string.
test.each([
  ['Call at 3, add a Meet link', 'Call at 3'],
  ['Lunch with a friend and make a meeting link for it', 'Lunch with a friend'],
  ['Project review at 10 with a google meet link', 'Project review at 10'],
  ['Standup, please create meeting-link', 'Standup'],
  ['Call Ana at 3, send me the meeting link. Water the plants', 'Call Ana at 3. Water the plants'],
  ['Add a meet link: call Ana  at 3', 'call Ana at 3'],
  ['add meetlink', ''],
])('%s', (typed, text) => {
  expect(meetSaid(typed)).toEqual({ text, said: true });
});

// "address" must not pass for "add", a "to" before the verb or after the link keeps the text, and
// the German row has no verb the pattern knows. The double space in one row shows that nothing is
// tidied here.
test.each([
  'address meet link',
  'Send the meeting link to the team',
  'Get the meeting link from the bank before 3',
  'Remember to send the meeting link',
  'Remember to add a  meeting link',
  'Ask Ana to please send me the meeting link',
  'Add the meeting link to the invitation',
  'Call Ana and get the meeting link before 3',
  'Ana um 3 anrufen, mit Meet-Link',
])('%s is the work itself', (typed) => {
  expect(meetSaid(typed)).toEqual({ text: typed, said: false });
});
