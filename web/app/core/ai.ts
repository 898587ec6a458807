// The language model: whether the person lets it read what they write, and what may be asked of it now.
import { token } from './device.ts';
import { S } from './state.ts';
import { offline } from './sync/network.ts';

export const aiOff = (): boolean => S?.aiOff === true;

/** Whether this Tolvek has one at all. */
export const modelThere = (): boolean => globalThis.TOLVEK_MODEL !== false;

/** Its answers come from the server, which answers only those it knows. */
export const modelReachable = (): boolean => !aiOff() && !offline() && !!token();
