// Which days a piece of work is done on, and its minutes on each.
export { minutesOn, sharesOf as daysOf } from './shares.ts';
