/*
 * Feeds small tables through the import and compares what comes out: the cells as they are split,
 * the source that was recognised with the names of the open tasks, and dates in their many
 * spellings. Two cases guard limits instead, the cap on a long list and the time that badly quoted
 * text may take. The last one switches the time zone, since a date with an offset depends on where
 * it is read.
 */
import { expect, test, vi } from 'vitest';
import { importCsvRows, importDay, importRead } from './csv.ts';

/**
 * The source comes first and the names after it, so a table nobody recognises gives just [null].
 */
const names = (...lines: string[]) => {
  const { source, tasks } = importRead(lines.join('\r\n'));
  return [source, ...tasks.map((task) => task.name)];
};

test('cells may hold commas, quotes and line breaks', () => {
  expect(importCsvRows('\ufeffa,"b, ""c""\nd",\r\n , \n"x",y')).toEqual([
    ['a', 'b, "c"\nd', ''],
    ['x', 'y'],
  ]);
  expect(importCsvRows('')).toEqual([]);
});

test.each([
  [
    ['Title,List Name,Due Date,Status', 'Open,Home,,0', 'Over,Home,,2'],
    ['ticktick', 'Open'],
  ],
  [
    ['Date: 2026', 'Version', 'Title,Kind,Status', 'After a preamble,TEXT,'],
    ['ticktick', 'After a preamble'],
  ],
  [
    ['TYPE,CONTENT,DATE', 'section,Home,', 'task,Buy  milk,', 'note,Soy,'],
    ['todoist', 'Buy milk'],
  ],
  [
    [
      'Issue key,Summary,Status,Resolution',
      'A-1,Open,To Do,Unresolved',
      "A-2,No,Won't Do,",
      'A-3,Over,To Do,Fixed',
    ],
    ['jira', 'Open'],
  ],
  [
    ['Subject,Due Date,Complete,Status', 'Offen,,False,', 'Fertig,,,Erledigt', 'Over,,True,'],
    ['outlook', 'Offen'],
  ],
  [
    ['Name,Done', 'Open,No', 'Over,Yes', 'Ticked,✓'],
    ['notion', 'Open'],
  ],
  [
    ['Task', 'One', 'Two'],
    ['notion', 'One', 'Two'],
  ],
  [['Colour,Size', 'red,2'], [null]],
])('%j', (lines, found) => {
  expect(names(...lines)).toEqual(found);
});

test('dates as they are exported', () => {
  const cells = [
    '12.11.2026',
    '2026/3/7',
    '12/Nov/26',
    '2026-11-12T09:00',
    'November 12, 2026',
    '',
    'Oct 20',
    'soon',
  ];
  expect(cells.map(importDay)).toEqual([
    '2026-11-12',
    '2026-03-07',
    '2026-11-12',
    '2026-11-12',
    '2026-11-12',
    null,
    null,
    null,
  ]);
});

test('a long list is cut, and a hostile one costs no time', () => {
  expect(importRead(`Task\n${'x\n'.repeat(600)}`).tasks).toHaveLength(500);
  // The first text never closes its quote, the second goes on with stray quotes after the closing
  // one. The bound is wide, to catch runaway backtracking and not a slow machine.
  const from = performance.now();
  importCsvRows(`"${'""'.repeat(200_000)}`);
  importCsvRows('"a'.repeat(100_000));
  expect(performance.now() - from).toBeLessThan(5000);
});

test('a deadline with its offset falls on the day it is here', () => {
  const midnight = ['2026-10-19T22:00:00+0000', '2026-10-19T22:00Z', '2026-10-20T03:30:00.000+05:30'];
  // The first three spellings are one instant, 22:00 UTC: midnight of the 20th in Berlin, still
  // 18:00 on the 19th in New York. The fourth has no offset and keeps its written day in both.
  for (const [zone, day] of [
    ['Europe/Berlin', '2026-10-20'],
    ['America/New_York', '2026-10-19'],
  ] as const) {
    vi.stubEnv('TZ', zone);
    expect([...midnight, '2026-10-19T22:00:00'].map(importDay)).toEqual([day, day, day, '2026-10-19']);
  }
  vi.unstubAllEnvs();
});
