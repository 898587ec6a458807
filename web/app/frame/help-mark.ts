// The question mark at the end of a screen's first heading.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { TAB } from './tab.ts';

/** The screens that can be explained, in the order of the guide. */
export const TAB_HELP = ['now', 'tasks', 'plan', 'story', 'insights'] as const;
export type Helped = (typeof TAB_HELP)[number];

export const helpMark = (): Markup =>
  TAB_HELP.includes(TAB as Helped)
    ? html`<button type="button" class="btn-icon helpmark" aria-label="${esc(t('v2.guide.explain'))}" ${press('openHelp', TAB)}>${icon('question')}</button>`
    : NONE;
