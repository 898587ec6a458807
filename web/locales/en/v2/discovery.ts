// The discovery line under the harbour.
export default {
  line: 'Something turned up in the harbour today.',
} as const;
