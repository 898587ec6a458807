// Writing tasks into a connected calendar.
export default {
  due: 'Due: {name}',
  note: "Tolvek can put your tasks, today's and tomorrow's plan and your deadlines into a calendar of its own called Tolvek in each account, and changes nothing else there. Move one there and it keeps that time here, rename it and it is renamed here, delete it and it leaves Tolvek too.",
  removed: 'Taken out because it was deleted in your calendar',
  updated: 'Updated from your calendar',
  write: 'Put my tasks in a Tolvek calendar here',
} as const;
