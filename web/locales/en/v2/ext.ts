// What the browser extension holds shut.
import { counted } from '../../counted.ts';

export default {
  held: counted('{count} site held shut.', '{count} sites held shut.'),
} as const;
