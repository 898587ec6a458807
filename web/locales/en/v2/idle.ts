// The notice for a day that has drifted.
export default {
  nudgeNote2:
    'When nothing was begun for an hour and a half and you have time clear, one notice names the next step. Every three hours at most.',
} as const;
