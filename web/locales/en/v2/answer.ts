// Questions that the plan answers.
export default {
  at: '{name} is on {when}.',
  clash: '{name} is at the same time as {names}.',
  due: '{name} is still open. It is due {day}.',
  every: '{name} is every day at {time}.',
  fixed: 'Fixed {day}: {names}.',
  free: 'Nothing is fixed {day}.',
  gap: 'You are free from {from} to {to}.',
  goes: '{name} goes on. Next: {day}.',
  left: '{time} of it are left.',
  noGap: 'I found no free stretch that long {day}.',
  notTicked: 'It is not ticked off today.',
  nothing: 'Nothing is waiting for you right now.',
  open: '{name} is still open, for {day}.',
  start: 'Start with {name}, for {time}.',
  talk: 'That sounds like a lot.',
  talkAlone:
    'That sounds like a lot. Nothing in your plan has changed. If it helps, tell me "make today easier".',
  thanks: 'You are welcome.',
  ticked: 'It is ticked off today.',
  unknown: "I can't answer that. Your words are still in the box.",
  work: 'To do: {names}.',
} as const;
