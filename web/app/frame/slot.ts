// The main slot: where the current screen is painted. A screen hands over its whole markup as one text.
import type { Markup } from '../base/markup.ts';
import { arrangeScreen } from './layout.ts';
import { forgetPaint, paint } from './paint.ts';

/** What the slot last wrote and for which screen, before the person's own order of sections was laid over it. */
let lastMainHTML: string | null = null;
let lastLayout = '';
let lastMainScreen: string | null = null;

const MAIN_SLOT = {
  get innerHTML(): Markup {
    return (document.getElementById('main')?.innerHTML ?? '') as Markup;
  },
  set innerHTML(markup: Markup) {
    const main = document.getElementById('main');
    if (!main) return;
    const stands = main.dataset['painted'] === '1';
    const screen = main.dataset['screen'] ?? '';
    const { html, signature } = arrangeScreen(screen, markup);
    const arranged = lastLayout === signature;
    if (stands && arranged && markup === lastMainHTML && screen === lastMainScreen) return;
    // Another screen arrives whole; and where something else replaced the content, what is remembered says nothing.
    if (!stands || screen !== lastMainScreen) forgetPaint(main);
    // The same screen painted again stands still; on another one things arrive.
    main.toggleAttribute('data-repaint', screen !== '' && screen === lastMainScreen);
    lastMainHTML = markup;
    lastMainScreen = screen;
    lastLayout = signature;
    if (signature) {
      main.dataset['layout'] = 'custom';
      main.dataset['layoutSig'] = signature;
    } else {
      delete main.dataset['layout'];
      delete main.dataset['layoutSig'];
    }
    paint(main, html);
    main.dataset['painted'] = '1';
  },
};

export const mainSlot = (): { innerHTML: Markup } => MAIN_SLOT;
