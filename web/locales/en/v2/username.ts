/**
 * Tells somebody that the username they chose is refused.
 */
export default {
  notAllowed: 'That username cannot be used. Pick another one.',
} as const;
