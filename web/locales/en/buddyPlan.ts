// Planning a time with buddies.
export default {
  askThemToSailNow: 'Ask them to sail now',
  everyoneIsFree: 'Everyone is free',
  lookingAtWeek: "Looking at everyone's week.",
  nothingSuitsEveryone: 'Nothing in the next fortnight suits everyone. A shorter version might.',
  readingThat: 'Reading that...',
  sayWhatItIs: 'Say what it is',
  tapToAnswer: 'Tap to answer',
  timesThatWork: 'Times that work',
  whatDoYouWantToDo: 'What do you want to do?',
  whenSuitsYou: 'When suits you?',
  workingOutWhatAndWhen: 'Working out what and when.',
} as const;
