// The public pages, once: menus, footer, the articles' index, breadcrumbs, "Read next", structured data, sitemap and
// the summaries for language models all come from this list. A page's title, days and words stand in its own file.

/** Headings of the articles' index, in its order. */
export const SHELVES = {
  starting: 'Starting',
  everyday: 'Every day',
  study: 'Studying',
  who: 'Who it is for',
  beside: 'Beside the tools people try first',
} as const;

/** Columns of the footer, in their order. */
export const COLUMNS = ['Product', 'Learn', 'Tolvek for', 'Company', 'Legal'] as const;

export interface Page {
  /** Its address without the slash, and its file without the ending. */
  name: string;
  /** What menus and the footer call it. */
  short?: string;
  /** It stands in the header's row. */
  nav?: true;
  column?: (typeof COLUMNS)[number];
  shelf?: keyof typeof SHELVES;
  /** The language it is written in, English unless said. Such a page has no copies. */
  lang?: string;
  /** Its own script in web/site. */
  script?: string;
  /** Links that stand to its side, as in a guide. */
  contents?: true;
  /** Its steps can be filmed. */
  films?: true;
}

const shelf = (on: keyof typeof SHELVES, ...names: string[]): Page[] =>
  names.map((name) => ({ name, shelf: on }));

export const PAGES: readonly Page[] = [
  { name: 'about', short: 'How it works', nav: true, column: 'Learn' },
  { name: 'articles', short: 'Articles', nav: true, column: 'Learn' },
  { name: 'answers', short: 'Answers', nav: true, column: 'Learn' },
  { name: 'docs', short: 'User guide', nav: true, column: 'Learn', contents: true, script: 'docs' },
  { name: 'extension', short: 'For your computer', nav: true, column: 'Product' },
  { name: 'downloads', short: 'Downloads', nav: true, column: 'Product' },
  { name: 'setup', short: 'Setting up', column: 'Learn', script: 'setup', films: true },
  { name: 'changelog', short: 'Changelog', column: 'Product' },
  ...shelf('starting', 'adhd-and-starting', 'too-much-to-do', 'how-to-stop-procrastinating', 'body-doubling'),
  ...shelf('starting', 'planner-without-streaks', 'coming-back-after-a-gap', 'focus-session-length'),
  ...shelf('everyday', 'time-blindness', 'task-transitions', 'forgetting-to-eat', 'planning-around-burnout'),
  ...shelf('everyday', 'rest-and-breaks', 'sensory-load'),
  ...shelf('study', 'exam-revision-plan'),
  { name: 'tolvek-for-under-18', short: 'Under 18', column: 'Tolvek for', shelf: 'who' },
  { name: 'tolvek-for-students', short: 'Students', column: 'Tolvek for', shelf: 'who' },
  { name: 'tolvek-for-adults', short: 'Adults', column: 'Tolvek for', shelf: 'who' },
  { name: 'tolvek-for-work', short: 'Working professionals', column: 'Tolvek for', shelf: 'who' },
  { name: 'tolvek-for-seniors', short: 'Seniors', column: 'Tolvek for', shelf: 'who' },
  { name: 'tolvek-for-adhd', short: 'ADHD and neurodivergent minds', column: 'Tolvek for', shelf: 'who' },
  ...shelf('beside', 'tolvek-vs-todo-list', 'tolvek-vs-calendar', 'tolvek-vs-focus-timer'),
  ...shelf('beside', 'todo-list-alternatives', 'calendar-alternatives', 'focus-timer-alternatives'),
  { name: 'creator', short: 'Who built it', column: 'Company' },
  { name: 'status', short: 'Status', column: 'Company', script: 'status' },
  { name: 'privacy', short: 'Privacy', column: 'Legal' },
  { name: 'terms', short: 'Terms', column: 'Legal' },
  { name: 'impressum', short: 'Impressum', column: 'Legal', lang: 'de' },
];
