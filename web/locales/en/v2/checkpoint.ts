// The states of a team goal's delivery.
export default {
  cancelled: 'cancelled',
  delayed: 'overdue',
  delivered: 'delivered',
  markNotNeeded: 'No longer needed',
  notNeeded: 'no longer needed',
} as const;
