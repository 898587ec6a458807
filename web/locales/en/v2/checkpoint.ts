// The states of a team goal's delivery.
export default {
  delivered: 'delivered',
  markNotNeeded: 'No longer needed',
} as const;
