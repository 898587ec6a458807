// Everything the front page says, in English. Between stars stands what a heading leans on. Each text is looked up in a
// language by the English one, as on the other public pages.
export const WORDS = {
  title: 'Tolvek: know what to do, and get started',
  description:
    'A planner and focus timer for students with ADHD, and for everybody who finds starting hard. It shows one next step. Try it without an account.',

  eyebrow: 'An executive functioning and wellbeing companion for university students with ADHD',
  headline: "Know what you need to do, *but can't get started?*",
  sub: 'Tolvek helps you take the first step, keep going, and recover when plans change, without punishing you for difficult days.',
  begin: 'Start free beta',
  open: 'Open Tolvek',
  demo: 'Try the demo',
  tryHere: 'Try it on this page',
  noStreaks: 'No streaks to break',
  offline: 'Works offline',
  nowCaption:
    'One thing, chosen for you. No list to triage. Tolvek picks from priority, deadline, time of day and what your classes were, and shows the reason it chose.',

  everydayOver: 'Everyday challenges',
  everyday: 'When getting started is *the hardest part.*',
  freeze: 'Task paralysis',
  time: 'Time blindness',
  hungry: 'Forgotten meals',
  pile: 'Days that overflow',
  break: 'Hard transitions',
  gap: 'Guilt about what is unfinished',

  whatOver: 'What Tolvek does',
  what: 'From too much to do *to knowing where to start.*',
  start: 'Start tasks',
  plan: 'Plan realistically',
  steer: "A change of plans doesn't mean starting over",
  recover: 'Recover without guilt',
  wellbeing: 'Protect wellbeing',
  motivated: 'Stay motivated',

  timerStart: 'Start',
  timerRunning: 'Five minutes on one small thing.',
  timerPause: 'Pause',
  timerResume: 'Resume',
  timerFinish: 'Finish',
  timerDone: 'Done. In Tolvek, this lights one more window in your harbour.',
  again: 'Again',

  planLabel: 'What do you need to do?',
  planExample: 'For example: essay due Friday, gym three times a week',
  planGo: 'Plan it',
  planBusy: 'Planning',
  planNothing: 'Nothing to plan in that yet. Name a task and when it is due.',
  planTooMany: 'Too many tries in a few minutes. Wait a moment and try again.',
  planFailed: 'Tolvek could not read that. Try different words.',
  planAway: 'Could not reach Tolvek. Your text is still here. Try again in a moment.',
  planDone: 'Planned',
  planDue: 'due {day}',
  planEvery: 'every {day}',
  danger:
    'That sounded like more than a planning problem. If you are in danger, call 112 in Europe, 999 in the UK or 911 in North America. [findahelpline.com](https://findahelpline.com) names people to talk to in your country.',

  back: "I'm back",
  backDone: 'Welcome back. Everything is where you left it. Start with one small thing.',

  insideOver: 'Try it first',
  inside: 'Step inside before you sign up',
  insideSub:
    'The whole app with a sample week: start a session, plan with Tell Tolvek, open the shop. Nothing is saved to an account.',
  enter: 'Step inside',
  leave: 'Step out',
  full: 'Open it full screen',
  frame: "Tolvek's demo, with a sample week",

  howOver: 'How you use it',
  how: 'What using it *actually looks like*',
  now: 'Press Start',
  nowWhen: 'Every day',
  later: 'Press Not now',
  laterWhen: 'When you cannot face it',
  goal: 'Name an outcome',
  goalWhen: 'Once, at the start',
  week: 'Add your week',
  weekWhen: 'Once a semester',

  careOver: 'Wellbeing comes first',
  care: 'Looking after yourself *is part of the plan.*',
  eat: 'Meals on time',
  sleep: 'A bedtime that holds',
  meds: 'Medication reminders',
  rest: 'Breaks between tasks',
  cycle: 'Cycle tracking, if you want it',
  careNote:
    'All of it is optional. Meals, sleep, medication and cycle are off until you turn them on. Reminders are suggestions, never judgements, and buddies see none of it.',

  whereOver: 'Where it runs',
  where: 'Everywhere you work.',
  whereBrowser:
    'Tolvek runs in the browser of all of these, with one account and one plan. You need to install nothing. If you want an icon and a window of its own, [your browser can add them](/extension).',
  whereDesktop:
    'On a computer, [the desktop program](/downloads) can also hold chosen programs and sites shut while you work.',

  lockTask: 'Control Systems, past papers',
  lockSession: 'Session',
  lockCaption: 'The timer keeps running',

  whoOver: 'Who it is for',
  who: 'Built first for *students with ADHD.*',
  students: 'University students with ADHD',
  studentsLine:
    'Deadlines spread over the term, your timetable imported once, and one next step when starting is the hard part.',
  others: 'And for everyone else who finds starting hard',
  adhd: 'ADHD and neurodivergent minds',
  young: 'Under 18',
  adults: 'Adults',
  work: 'Working professionals',
  seniors: 'Seniors',

  faqOver: 'You might like to know',
  faq: 'Questions, *answered*',
  faqSub: 'The ones people actually ask before creating an account.',
  whoQ: 'Who is Tolvek for?',
  whoA: 'It is built first for university students with ADHD who know what to do and struggle to start. It works the same for other people, from 13 years on. You need no diagnosis. It is a planner and a focus timer, not a treatment.',
  dayQ: 'What happens when I have a bad day, or stop for a while?',
  dayA: 'Nothing decays. There is no streak to lose and no badge waiting. When you come back after a gap, the first session pays more than an ordinary one.',
  deviceQ: 'Does it work on Android and on a computer?',
  deviceA:
    'Yes, and on iPhone and iPad too. It runs in the browser, so there is nothing to install, and sessions run on all of them.',
  deviceDesktop: 'The desktop program can also hold chosen programs and sites shut during a session.',
  dataQ: 'What do you do with my data?',
  dataA:
    'Your plan is kept so that it is on all your devices. You need no real name and no email address. There is no advertising, and nothing is sold. You can download everything, and delete your account with all that is in it.',
  freeQ: 'Is it actually free?',
  freeA: 'Yes. Tolvek is in beta, and there is nothing in it to buy with money.',
  priceAnswer: 'Yes, while Tolvek is in beta. After that it costs {month} a month or {year} a year.',
  moreAnswers: 'More answers',
  articles: 'Read all the articles',
  versus: 'Tolvek or a focus timer?',

  priceLine: 'Free while Tolvek is in beta. After that {month} a month or {year} a year.',
  priceOver: 'What it costs',
  price: 'Nothing, *while it is in beta*',
  priceSub: 'Nobody pays later without having agreed to it.',
  priceNow: 'In the beta',
  priceMonth: 'Later, by the month',
  priceYear: 'Later, by the year',

  end: 'Start with one thing',
  endSub:
    'That is the whole idea. Tolvek picks the next step, you press Start, and the rest of the plan follows from there.',
} as const;

/**
 * Holds the keys alone, so renaming or removing one in WORDS turns its old uses into type errors.
 * Rewording a value passes the type check unnoticed, although the other languages are looked up by
 * that very English text and would have to be reworded along with it. The marks inside the texts
 * are not checked by this type either: {day}, {month}, {year}, the stars and the bracketed links
 * are plain characters to it, so a slip in one of them shows up on the page and not in the
 * compiler.
 */
export type Word = keyof typeof WORDS;
