// The notice for a day that has drifted.
export default {
  every: 'Every {time}',
  howOften: 'How often',
  note: 'In browsers, with Tolvek closed, until something is begun. After three days without a visit it stops by itself.',
  nudgeNote2:
    'When nothing was begun for an hour and a half and you have time clear, one notice names the next step. Every three hours at most.',
  once: 'Once a day',
} as const;
