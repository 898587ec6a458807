// Routines: the examples in their sheet, what is said when one is done, and the meals' row in Settings.
export default {
  example: 'Water the plants',
  exampleSteps: 'Morning: open the window, get dressed, breakfast',
  logged: 'Done for today',
  meals: 'Meals',
} as const;
