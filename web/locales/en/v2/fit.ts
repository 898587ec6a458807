// What fits before the next fixed thing.
export default {
  fixedThing: 'the next fixed thing',
  nothingFits: 'Nothing fits before {name}, in {time}. Take the gap.',
  whole: 'Can it be done in parts?',
  wholeNote: 'Work that needs one go is offered only when there is room for all of it.',
  wholeOff: 'In parts',
  wholeOn: 'In one go',
} as const;
