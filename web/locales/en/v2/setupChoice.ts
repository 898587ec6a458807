// Recommended or manual setup.
import { counted } from '../../counted.ts';

/**
 * The two forms differ beyond the noun, "Skip it" against "Skip any of them", so each is a whole
 * text.
 */
export default {
  accept: 'Keep these settings',
  manualSteps: counted(
    '{count} short screen. Skip it if you like, and it remembers where you stopped.',
    '{count} short screens. Skip any of them, and it remembers where you stopped.',
  ),
  recommended: 'Use recommended settings',
} as const;
