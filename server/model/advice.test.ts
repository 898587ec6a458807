import { expect, test } from 'vitest';
import { Words } from '../base/words.ts';
import { advise } from './advice.ts';

const words = new Words(null);
const sayings: Parameters<typeof advise>[2] = {
  language: 'en',
  say: (key, values) => words.say('en', `v2.advice.${key}`, values),
};

test('advice without a language model', () => {
  const open = (id: string, more: object = {}) => ({ id, name: id, priority: 2, sessionsLeft: 2, ...more });
  const queue = [
    open('Essay', { deadline: '2026-11-19' }),
    open('Garage'),
    open('Email', { sessionsLeft: 1 }),
    open('Rent', { priority: 3 }),
    open('Blog'),
  ];
  const said = (text: string) => advise(text, { today: '2026-11-17', queue }, sayings);
  expect(said('I am burnt out. Cut this week back to the minimum.')).toEqual({
    edits: ['Garage', 'Blog'].map((id) => ({ id, action: 'move', day: '2026-11-30' })),
    reply: 'This stays: Essay, Email, and Rent. This can wait until Monday 30 November: Garage and Blog.',
  });
  expect(said('Plan the coming week around what I already have on.')).toMatchObject({
    edits: [
      { id: 'Email', day: '2026-11-18' },
      { id: 'Blog', day: '2026-11-18' },
    ],
  });
  expect(said('what should I do now?')).toMatchObject({ reply: 'Start with Essay, for 50 minutes.' });
  expect(said('i have 15 minutes')).toMatchObject({ reply: 'Start with Essay, for 15 minutes.' });
  expect(said('Help me plan this whole semester.')).toMatchObject({ edits: [] });
  expect(said('buy milk')).toBeNull();
});
