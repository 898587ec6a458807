// Things counted in a sentence.
import { counted } from '../../counted.ts';

export default {
  goals: counted('{count} goal', '{count} goals'),
  routines: counted('{count} routine', '{count} routines'),
} as const;
