// The Story screen's sections.
export default {
  coins: 'Coins',
  rank: 'Rank',
  room: 'Room',
  skills: 'Skills',
} as const;
