// The state of the connection, as a reader says the header's dot.
export default {
  idle: 'idle',
  notSynced: 'Not synced',
  notKept:
    'Offline, and this browser has no room to keep what you add. Leave this page open until you are back online, and it is all saved.',
  refused:
    "Saving online isn't working right now. What you add stays safe on this device, and Tolvek keeps trying.",
  tooLarge:
    'There is more here than can be saved online, so what you add now stays on this device alone. Taking out a calendar you no longer need makes room.',
} as const;
