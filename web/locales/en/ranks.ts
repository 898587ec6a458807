// The six rank names.
export default {
  carrying: 'Carrying',
  farReaching: 'Far-reaching',
  firstLight: 'First light',
  guiding: 'Guiding',
  landmark: 'Landmark',
  steady: 'Steady',
} as const;
