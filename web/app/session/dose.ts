// A dose that falls due while a session or a break covers everything else is asked about on its screen.
import { board } from '../base/board.ts';
import { html, type Markup } from '../base/markup.ts';
import { part } from '../frame/paint.ts';

export const doseHTML = (): Markup => part('dose', html`${board.doseHereHTML?.()}`);
