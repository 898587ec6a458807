// The walkthrough: chapter names, one caption a step, its counter and controls.
export default {
  count: '{n} of {total}',
  done: 'Done',
  pause: 'Pause',
  planSaid: 'Lab report due on Thursday, about 3 hours',
  planMon: '1h 15',
  planTue: '30m',
  shut: 'shut',
  title: 'The walkthrough',
  play: 'Play',
  ch: {
    basics: 'The basics: Now and a session',
    plan: 'Planning your week',
    calendars: 'Calendars and your term',
    together: 'People and chat',
    progress: 'Progress and rewards',
    day: 'Your day and wellbeing',
    look: 'Your look, places and devices',
    settings: 'Settings and ways in',
    tools: 'New ways to plan and look after yourself',
  },
} as const;
