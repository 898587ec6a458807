// Where lower floors, controls in markup and the desktop program reach functions by name.
import type * as Built from '../functions.ts'; // types only: no circle

/** Every function that is reached by name. main.ts fills it before anything else runs. */
export const board: Partial<typeof Built> = {};
