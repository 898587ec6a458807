// The demonstration.
export default {
  notHere: 'Not in the demonstration. It works in your own Tolvek.',
} as const;
