// The day a piece of work is planned for.
export default {
  today: 'today',
  tomorrow: 'tomorrow',
  yesterday: 'yesterday',
} as const;
