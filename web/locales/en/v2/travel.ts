// Reminders to leave.
export default {
  back: 'Back from {place}',
  beThere: 'Be at {place}',
  leaveAt: 'Leave at {at}.',
  leaveFor: 'Leave for {place}',
  nudge: 'Leave at {at}, to be there by {time}.',
} as const;
