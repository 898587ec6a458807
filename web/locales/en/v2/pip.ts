// The session in a small window above others.
export default {
  btn: 'Keep on top',
  note: 'Keep on top: the session stays in sight in a small window above others.',
  open: 'Open {brand}',
  paused: 'Paused',
} as const;
