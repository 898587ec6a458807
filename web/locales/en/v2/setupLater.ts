// What setup left for after the first session.
import { counted } from '../../counted.ts';

export default {
  allDone: 'Everything is set up.',
  body: 'A few settings waited until you had begun. They take a minute or two.',
  care: 'Sleep, meals and energy',
  device: 'This device',
  go: 'Have a look',
  isDone: 'Done',
  left: counted('{count} thing left', '{count} things left'),
  notify: 'When Tolvek speaks',
  sheetB: 'In any order, and none of it has to be today.',
  title: 'The rest of setting up',
  todo: 'Open',
} as const;
