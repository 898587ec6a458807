// A task that keeps sliding.
export default {
  keepsSliding: 'This one keeps sliding',
} as const;
