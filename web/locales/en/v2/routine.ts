// Routines: the examples in their sheet, what is said when one is done.
export default {
  example: 'Water the plants',
  exampleSteps: 'Morning: open the window, get dressed, breakfast',
  lunch: 'Lunch',
  logged: 'Done for today',
} as const;
