// A device on which no session can run.
export default {
  androidB: 'Start it on another device. Your list and your plan work here as always.',
  androidT: 'Sessions do not run on this phone',
  desktopB: 'Start it on your phone. Your list and your plan work here as always.',
  desktopT: 'Sessions do not run on this computer',
} as const;
