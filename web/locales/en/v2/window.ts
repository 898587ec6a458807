// A hard cutoff drawing near.
export default {
  by: 'by {day} {time}',
  closed: 'its time has passed',
  hoursLeftToday: '{count} h left today',
  minLeft: '{count} min left',
} as const;
