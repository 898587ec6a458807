// The answers about a class: went, was not there, cancelled.
export default {
  iWasNotThere: 'I was not there',
  iWent: 'I went',
  itWasCancelled: 'It was cancelled',
} as const;
