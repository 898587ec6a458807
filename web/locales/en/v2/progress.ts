// Progress lines of commitments.
export default {
  ofWhich: '{done} of {total}',
} as const;
