// A day by the hour.
export default {
  blockLabel: '{name}, {time}. Arrow keys move it, with Shift they change its length.',
  moved: '{name} is at {time} now.',
  next: 'Next day',
  noRoom: 'No room on this day for {names}.',
  note: 'Drag your own work to another time, or pull its foot to change how long it takes. The arrow keys do it too, with Shift for the length.',
  noteTouch: 'Hold your own work and move it to another time, or pull its foot to change how long it takes.',
  overlap: 'It now overlaps {name}.',
  prev: 'Previous day',
  resized: '{name} takes {time} now.',
  unpin: 'Let the plan choose its time',
  unpinNote: 'You put it at {time}, and it stays there.',
} as const;
