// What the room of places offers by name.
export { locFieldHTML } from './field.ts';
export {
  askPrecisePlace,
  setLocMode,
  startWhereabouts,
  whereaboutsVisible,
} from './position.ts';
export { placeFromHere, repaintPlace, setTaskPlace, taskPlaceHTML } from './task-place.ts';
