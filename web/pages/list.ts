// The public pages, once: the articles' index, breadcrumbs, "Read next", structured data, sitemap and the summaries for
// language models all come from this list. A page's title, days and words stand in its own file.

/** Headings of the articles' index, in its order. */
export const SHELVES = {
  starting: 'Starting',
  everyday: 'Every day',
  study: 'Studying',
  who: 'Who it is for',
  beside: 'Beside the tools people try first',
} as const;

type Links = readonly (readonly [shown: string, address: string])[];

/** The header's row. */
export const HEADER: Links = [
  ['How it works', '/about'],
  ['Articles', '/articles'],
  ['Answers', '/answers'],
  ['User guide', '/docs'],
  ['For your computer', '/extension'],
  ['Downloads', '/downloads'],
];

/** The menu of a narrow page. */
export const MENU: Links = [...HEADER.filter(([shown]) => shown !== 'Articles'), ['Changelog', '/changelog']];

/** The footer, by its columns. */
export const FOOTER: Readonly<Record<string, Links>> = {
  Product: [
    ['Open Tolvek', '/login#register'],
    ['Sign in', '/login'],
    ['For your computer', '/extension'],
    ['Downloads', '/downloads'],
    ['Changelog', '/changelog'],
  ],
  Learn: [
    ['About Tolvek', '/about'],
    ['Answers', '/answers'],
    ['User guide', '/docs'],
    ['Setup videos', '/setup'],
    ['Articles', '/articles'],
  ],
  'Tolvek for': [
    ['Under 18', '/tolvek-for-under-18'],
    ['Students', '/tolvek-for-students'],
    ['Adults', '/tolvek-for-adults'],
    ['Working professionals', '/tolvek-for-work'],
    ['Seniors', '/tolvek-for-seniors'],
    ['ADHD and neurodivergent minds', '/tolvek-for-adhd'],
  ],
  Company: [
    ['Who built it', '/creator'],
    ['Contact', '/about#contact'],
    ['Status', '/status'],
  ],
  Legal: [
    ['Privacy', '/privacy'],
    ['Terms', '/terms'],
    ['Impressum', '/impressum'],
  ],
};

export interface Page {
  /** Its address without the slash, and its file without the ending. */
  name: string;
  shelf?: keyof typeof SHELVES;
  /** The language it is written in, English unless said. Such a page has no copies. */
  lang?: string;
  /** Its own script in web/site. */
  script?: string;
  /** Links that stand to its side, as in a guide. */
  contents?: true;
  /** Its steps were filmed. */
  films?: true;
}

const shelf = (on: keyof typeof SHELVES, ...names: string[]): Page[] =>
  names.map((name) => ({ name, shelf: on }));

export const PAGES: readonly Page[] = [
  { name: 'about' },
  { name: 'articles' },
  { name: 'answers' },
  { name: 'docs', contents: true, script: 'docs' },
  { name: 'extension' },
  { name: 'downloads' },
  { name: 'setup', script: 'setup', films: true },
  { name: 'changelog' },
  ...shelf('starting', 'adhd-and-starting', 'too-much-to-do', 'how-to-stop-procrastinating', 'body-doubling'),
  ...shelf('starting', 'planner-without-streaks', 'coming-back-after-a-gap', 'focus-session-length'),
  ...shelf('everyday', 'time-blindness', 'task-transitions', 'forgetting-to-eat', 'planning-around-burnout'),
  ...shelf('everyday', 'rest-and-breaks', 'sensory-load'),
  ...shelf('study', 'exam-revision-plan'),
  ...shelf('who', 'tolvek-for-under-18', 'tolvek-for-students', 'tolvek-for-adults', 'tolvek-for-work'),
  ...shelf('who', 'tolvek-for-seniors', 'tolvek-for-adhd'),
  ...shelf('beside', 'tolvek-vs-todo-list', 'tolvek-vs-calendar', 'tolvek-vs-focus-timer'),
  ...shelf('beside', 'todo-list-alternatives', 'calendar-alternatives', 'focus-timer-alternatives'),
  { name: 'creator' },
  { name: 'status', script: 'status' },
  { name: 'privacy' },
  { name: 'terms' },
  { name: 'impressum', lang: 'de' },
];
