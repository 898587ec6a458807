// The day's load band.
import { counted } from '../../counted.ts';

/**
 * light, steady, full and over run from the emptiest day to one past its limit. across needs
 * {time} in both forms, and areas says "different" only when there are several.
 */
export default {
  across: counted('{time} across {count} thing', '{time} across {count} things'),
  areas: counted('{count} area', '{count} different areas'),
  full: 'A full day. It fits, but nothing unexpected does.',
  light: 'Room to spare. A good day to start something you have been avoiding.',
  of: '{load} of 100',
  over: 'More than today can hold. Something here is not happening, and choosing which beats finding out at midnight.',
  steady: 'A reasonable day.',
} as const;
