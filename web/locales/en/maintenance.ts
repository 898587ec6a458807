// The maintenance notice.
export default {
  body: 'Everything you have done is saved. This page will come back on its own the moment it is finished, so you can leave it open.',
  title: 'Tolvek is being worked on',
} as const;
