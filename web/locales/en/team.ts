// Headings of a team goal: what the team is trying to do, who is doing what, waiting on.
export default {
  hasItArrived: 'Has it arrived?',
  oneThingSeveralPeople: 'One thing, several people',
  someoneElse: 'Someone else',
  waitingOn: 'Waiting on',
  whatIsTheTeamTryingToDo: 'What is the team trying to do?',
  whoIsDoingWhat: 'Who is doing what',
} as const;
