// The Story screen's sections.
export default {
  coins: 'Coins',
  milestones: 'Milestones',
  partial: 'partial',
  rank: 'Rank',
  recentFocus: 'Recent focus',
  room: 'Room',
  skill: 'Lv {lv} · {time}',
  skills: 'Skills',
} as const;
