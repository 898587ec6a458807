// A task's place, and when to leave for it.
export default {
  body: 'Leave at {leave} to be there by {time}. It takes about {mins}.',
  eta: 'About {mins} from where you are. Leave at {time}. Found with OpenStreetMap.',
  finding: 'Looking for it on OpenStreetMap.',
  here: 'You are there.',
  label: 'Place',
  needLoc: 'Tolvek can tell you when to leave, once it knows where you are.',
  notFound: 'OpenStreetMap doesn’t know this place. A street and a town usually help.',
  note: 'With a time and an address, Tolvek tells you when to leave.',
} as const;
