/**
 * Names and one-line descriptions of five homes, going up from a room with one desk to a manor.
 */
export default {
  h_room: {
    name: 'A room',
    sub: 'One desk, one window',
  },
  h_studio: {
    name: 'A studio',
    sub: 'Your own front door',
  },
  h_flat: {
    name: 'A flat',
    sub: 'A separate room to work in',
  },
  h_house: {
    name: 'A house',
    sub: 'Stairs, and a garden',
  },
  h_manor: {
    name: 'A manor',
    sub: 'More rooms than you need',
  },
} as const;
