// The help lines: their labels, and what each service says of itself.
export default {
  emergency: 'Emergency number',
  youthH: 'For children and young people',
  youthNote: 'For children and young people.',
  anonFree: 'Free, anonymous, around the clock.',
  secondLine: 'The same service on a second line.',
  euNumber: 'Also reachable on the Europe-wide number.',
  govIn: 'Government helpline, free, 24/7, in English and 20 languages.',
  tollFree: 'The same service, toll free.',
  anyPhone: 'Free, around the clock, from any phone.',
  free247: 'Free, around the clock.',
  callText: 'Call or text, around the clock.',
  national: 'The national line. Free, around the clock, nurses and psychologists.',
  freephone: 'The same service, freephone.',
  aroundClock: 'Around the clock.',
} as const;
