// Reminders to leave.
export default {
  back: 'Back from {place}',
  beThere: 'Be at {place}',
  leaveFor: 'Leave for {place}',
} as const;
