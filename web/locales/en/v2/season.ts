// The harbour's four seasons, a name and a note each, and the line under the harbour.
export default {
  steady: {
    name: 'Steady',
    note: 'Ordinary weeks pay ordinarily.',
  },
  depth: {
    name: 'Deep water',
    note: 'Long sessions pay more this fortnight.',
  },
  return: {
    name: 'Coming about',
    note: 'Coming back after a gap pays double.',
  },
  launch: {
    name: 'Casting off',
    note: 'Starting pays more. Finishing is a bonus.',
  },
  line: '{name}. {note}',
} as const;
