// Held for a moment on opening, while another device's changes arrive.
export default {
  sub: 'Another device has changed something.',
  title: 'Bringing you up to date',
} as const;
