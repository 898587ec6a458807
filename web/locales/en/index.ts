// Hands the English words to the lookup while the page loads, so that the first paint already has them.
import type { Catalogue } from '../../lib/globals.d.ts';
import { EN } from './catalogue.ts';

const catalogue: Catalogue = EN;
if (globalThis.I18N) globalThis.I18N.register('en', catalogue);
else globalThis.TOLVEK_EN = catalogue;
