// What fits before the next fixed thing.
export default {
  fixedThing: 'the next fixed thing',
  nothingFits: 'Nothing fits before {name}, in {time}. Take the gap.',
  whole: 'Can it be done in parts?',
  wholeNote: 'What has to be done in one go is only offered when there is time for all of it.',
  wholeOff: 'In parts',
  wholeOn: 'In one go',
} as const;
