// The invented work on the cards of the intro.
export default {
  comebacks: 'Comebacks',
  depth: 'Depth',
  hours: 'Hours',
  level: 'Lv 9',
  momentum: 'Momentum',
  recovery: 'Recovery',
  startButton: 'Start',
  subject: 'Statistics',
  taskName: 'Write the lab report',
  taskWhy: 'It is due in 4 days.',
  xp: '+{n} XP',
} as const;
