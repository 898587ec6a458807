/*
 * Runs typed addresses through normSite and compares each with the form that is kept, or with null
 * where it is refused.
 */
import { expect, test } from 'vitest';
import { normSite, SITE_SUGGEST } from './sites.ts';

/**
 * The long path keeps 79 letters, not 80, because its leading slash counts towards PATH_MAX.
 */
const TYPED: [string, string | null][] = [
  [' HTTPS://www.YouTube.com/shorts/?x=1 ', 'youtube.com/shorts'],
  ['http://news.example#top', 'news.example'],
  ['news . example / a_b/~c/@d', 'news.example/a_b/~c/@d'],
  [`news.example/${'a'.repeat(100)}`, `news.example/${'a'.repeat(79)}`],
  ['localhost', null],
  ['javascript:alert(1)', null],
  ['<b>x</b>.example', null],
  ['under_score.example', null],
  ['news.example/"onload=', null],
  ['...', null],
  ['  ', null],
];

test.each(TYPED)('%s', (typed, site) => expect(normSite(typed)).toBe(site));

test('what is suggested is written as it would be kept', () =>
  expect(SITE_SUGGEST.map((site) => normSite(site))).toEqual([...SITE_SUGGEST]));
