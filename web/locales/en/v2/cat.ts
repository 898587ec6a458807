/**
 * Pairs capitalised keys with English labels spelled exactly the same as the keys.
 */
export default {
  Study: 'Study',
  Work: 'Work',
  Startup: 'Startup',
  Fitness: 'Fitness',
  Reading: 'Reading',
  Admin: 'Admin',
  Other: 'Other',
  Nutrition: 'Nutrition',
  Life: 'Life',
  Challenge: 'Challenge',
} as const;
