// Things counted in a sentence.
import { counted } from '../../counted.ts';

/**
 * Counted nouns to set into other sentences, each in a singular and a plural form: 1 gives "1
 * task", 3 gives "3 tasks". Those under thing leave {count} out, because the number already stands
 * before them, and a slot there would show it twice.
 */
export default {
  chTasksToday: counted('{count} task for today', '{count} tasks for today'),
  challenges: counted('{count} challenge', '{count} challenges'),
  checks: counted('{count} check', '{count} checks'),
  commitments: counted('{count} commitment', '{count} commitments'),
  goals: counted('{count} goal', '{count} goals'),
  hours: counted('{count} hour', '{count} hours'),
  people: counted('{count} person', '{count} people'),
  routines: counted('{count} routine', '{count} routines'),
  tasks: counted('{count} task', '{count} tasks'),
  /** What a goal counts, after its number. */
  thing: {
    books: counted('book', 'books'),
    chapters: counted('chapter', 'chapters'),
    exercises: counted('exercise', 'exercises'),
    pages: counted('page', 'pages'),
    words: counted('word', 'words'),
  },
  things: counted('{count} thing', '{count} things'),
  weeks: counted('{count} week', '{count} weeks'),
  windows: counted('{count} window', '{count} windows'),
} as const;
