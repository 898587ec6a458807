// The offer of the walkthrough.
import { counted } from '../../counted.ts';

/**
 * Words that offer the walkthrough, whole or by chapter. The count picks the singular or plural of
 * chSteps and fills {count} by itself.
 */
export default {
  chBody: 'Pick a part to see. Each is short, and the rest is here in Settings whenever you want it.',
  chSteps: counted('{count} step', '{count} steps'),
  devicesSub: 'The steps for each kind, on a page of their own',
  later: 'Look around myself',
  seen: 'Watched',
  title: 'Want a quick look around?',
  videos: 'A short video for each device, and a feature guide',
  watch: 'Watch the walkthrough',
} as const;
