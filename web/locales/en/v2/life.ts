// The "life" scene: its bases, finishes, zone levels, zones and captions.
export default {
  afterHours: 'Opens after {hours} more of focus',
  allOpen: 'All of it is yours.',
  bigger: 'Make it bigger',
  buyAria: 'Buy {item} for {coins} coins',
  each: '{coins} each',
  have: '{n} of {of}',
  needs: 'Needs {place}',
  pair: '{thing}, {finish}',
  start: 'Start here',
  title: 'Your life',
  toShop: 'Add to it in the shop',
  wearAria: 'Show {item}',
} as const;
