/**
 * Labels for noting the first and the last day of a period.
 */
export default {
  ended: 'Period ended',
  started: 'Period started',
} as const;
