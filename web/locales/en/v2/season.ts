// The reward season: what pays best this fortnight.
export default {
  line: '{name}. {note}',
  steady: { name: 'Steady', note: 'Ordinary weeks pay ordinarily.' },
  depth: { name: 'Deep water', note: 'Long sessions pay more this fortnight.' },
  return: { name: 'Coming about', note: 'Coming back after a gap pays double.' },
  launch: { name: 'Casting off', note: 'Starting pays more. Finishing is a bonus.' },
} as const;
