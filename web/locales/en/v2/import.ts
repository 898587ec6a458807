// Bringing tasks along from another application.
import { counted } from '../../counted.ts';

/**
 * For one task, the first form of done and found spells out "One", so only the several form needs
 * {count}. noColumns2 answers a file in which no tasks were found, unreadable one that could not
 * be read at all. src.notion is a common noun with its article, unlike the names beside it.
 */
export default {
  done: counted('One task is in your list.', '{count} tasks are in your list.'),
  file: 'The exported file',
  found: counted('One new task from {source}.', '{count} new tasks from {source}.'),
  go: 'Add them',
  how2: 'Export your list there as a CSV file, then choose that file here. Only open tasks come along, each once.',
  noColumns2: 'No tasks were found in this file. Export the list as CSV, with its headings.',
  src: {
    jira: 'Jira',
    notion: 'a table',
    outlook: 'Outlook',
    ticktick: 'TickTick',
    todoist: 'Todoist',
  },
  title: 'Bring tasks along',
  unreadable: 'This file could not be read. Try to export it again.',
} as const;
