// The cards of the intro, in order, each with its line drawing on a grid of 24.
import { modelThere } from '../core/ai.ts';
import type { SampleKind } from './samples.ts';
import { blocks } from './there.ts';

interface Card {
  /**
   * Only the shapes inside a drawing. There is no `svg` element around them, so whoever shows the
   * card has to supply one.
   */
  icon: string;
  /** A part that not every Tolvek has. */
  there?: () => boolean;
}
/**
 * Only the `answer` card comes without a demo. Because the union is told apart by `id`, code that
 * has ruled out `answer` may read `demo` without a further check.
 */
type Slide = Card & ({ id: 'answer' } | { id: Exclude<SampleId, 'answer'>; demo: SampleKind });
type SampleId = 'answer' | 'one' | 'start' | 'block' | 'plan' | 'miss' | 'grow' | 'know' | 'help';

/**
 * The order of the array is the order of the cards. `there` is handed over as a function and not
 * called here, so whether a card applies is decided when somebody asks, not when this module
 * loads.
 */
export const TOUR_STEPS: readonly Slide[] = [
  { id: 'answer', icon: '<path d="M4.5 12.5l5 5 10-11"/>' },
  { id: 'one', demo: 'now', icon: '<circle cx="12" cy="12" r="9"/><circle cx="12" cy="12" r="3.5"/>' },
  { id: 'start', demo: 'start', icon: '<path d="M13 2.5L5 13.5h6l-1 8 8-11h-6Z"/>' },
  {
    id: 'block',
    demo: 'block',
    icon: '<path d="M12 3l7.5 3v5.5c0 4.6-3.1 8-7.5 9.5-4.4-1.5-7.5-4.9-7.5-9.5V6Z"/>',
    there: blocks,
  },
  {
    id: 'plan',
    demo: 'plan',
    icon: '<rect x="4" y="5" width="16" height="15" rx="2.5"/><path d="M4 10h16M8.5 3v4M15.5 3v4"/>',
  },
  { id: 'miss', demo: 'miss', icon: '<path d="M19.5 12a7.5 7.5 0 1 1-2.2-5.3M19.5 3v4.5H15"/>' },
  { id: 'grow', demo: 'grow', icon: '<path d="M3.5 20.5h17M7 17v-4M12 17V9M17 17V5"/>' },
  {
    id: 'know',
    demo: 'scores',
    icon: '<path d="M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12Z"/><circle cx="12" cy="12" r="2.5"/>',
    there: modelThere,
  },
  {
    id: 'help',
    demo: 'help',
    icon: '<circle cx="12" cy="12" r="9"/><path d="M9.5 9.5a2.5 2.5 0 1 1 3.6 2.2c-.7.4-1.1.9-1.1 1.8M12 16.8v.2"/>',
  },
];
