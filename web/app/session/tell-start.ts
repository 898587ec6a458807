// Telling a friend that one has started. It needs no account of theirs and no server.

import { icon } from '../base/icons.ts';
import { minutesWord } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { shareText } from '../frame/share.ts';
import { findTask } from '../tasks/measures.ts';
import { unnamed } from './naming.ts';

export function shareStart(): void {
  const duration = minutesWord(Math.round(sess ? sess.plannedSec / 60 : S.prefLen));
  const task = findTask(sess?.taskId);
  // A name that the application gave says nothing to a friend.
  const name = task && !(task.voyage && unnamed(task)) ? task.name.trim() : '';
  void shareText(name ? t('v2.share.startOn', { duration, name }) : t('v2.share.start', { duration }));
}

export const shareStartHTML = (): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" id="sharestartbtn" ${press('shareStart')}>${icon('share-network', { size: 18 })}${esc(t('v2.redesign.shareFocus'))}</button>`;
