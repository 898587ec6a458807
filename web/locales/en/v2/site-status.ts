// The status page, as far as its script draws it.
export default {
  checkedAt: 'Asked at {time}',
  checking: 'Checking',
  dayNone: '{date}: nothing noted',
  dayTip: '{date}: {pct}',
  incLine: '{from}, for {duration}',
  incNone: 'Nothing was wrong.',
  incOngoing: 'Since {from}, and it goes on',
  noHistory: 'No history is kept here.',
  noneYet: 'The history has just begun.',
  offline: 'Your device is offline. Tolvek cannot be asked from here.',
  since: 'Noted since {date}.',
  uptime: 'Tolvek answered {pct} of the time.',
  inc: {
    degraded: 'Part of Tolvek did not answer',
    down: 'Tolvek did not answer',
    maintenance: 'Closed for maintenance',
    other: 'Something was wrong',
  },
  st: {
    degraded: 'In part',
    down: 'Not answering',
    maintenance: 'Closed for now',
    ok: 'Working',
  },
  state: {
    degraded: 'Part of Tolvek is not working right now.',
    down: 'Tolvek is not answering. What you have saved is safe.',
    maintenance: 'Tolvek is being worked on. It comes back by itself.',
    ok: 'Tolvek is working.',
  },
} as const;
