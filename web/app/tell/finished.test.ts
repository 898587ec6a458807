// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { finishedSaid } from './finished.ts';

// The two empty rows guard against orders read as reports: "finish" is not "finished", and "check"
// needs "off" or "done" after the name.
test.each([
  ['done with the history essay', 'the history essay'],
  ["I'm finally done with laundry!", 'laundry'],
  ['I have finished the report.', 'the report'],
  ['the poster is finished', 'the poster'],
  ['mark gym as done', 'gym'],
  ['tick off the dentist', 'the dentist'],
  ['I called the landlord', 'the landlord'],
  ['finish the essay tomorrow', ''],
  ['check the oven', ''],
])('%s', (said, name) => {
  expect(finishedSaid(said)).toBe(name);
});
