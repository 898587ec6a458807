// Words that say that somebody is in danger: what the boxes they are written in do then.
import { besideDanger, crisisKind, youthSaid } from '../../../server/base/crisis.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { openSOS } from './help-sheet.ts';
import { nodesOf } from './paint.ts';
import { quietly } from './quietly.ts';

/** In place of a plan, when somebody's words say that they are in danger. */
export function crisisInstead(text?: string): void {
  quietly(() => openSOS({ youth: youthSaid(text), said: true }));
}

/** One calm sentence above the planner's reply, or under the box that the words are in. Once. */
export function showConcern(box?: Element | null): void {
  const reply = document.getElementById('planMsg');
  if (document.getElementById('concernline') || !(box ?? reply)) return;
  const line = nodesOf(
    html`<div class="notice" id="concernline" role="status"><p>${esc(t('v2.concern.line'))}</p><div class="acts"><button class="btn btn--tertiary" type="button" ${press('openSOS')}>${esc(t('crisis.needHelpNow'))}</button></div></div>`,
  );
  if (box) (box.closest('.field, form') ?? box).after(line);
  else reply?.before(line);
  document.getElementById('concernline')?.scrollIntoView({ block: 'nearest' });
}

/**
 * What every box asks before its words are split, kept, planned or sent. True when somebody is in danger: they see where
 * help is, and nothing else happens to the words.
 */
export function helpInstead(
  box: HTMLInputElement | HTMLTextAreaElement | null,
  said = box?.value ?? '',
): boolean {
  document.getElementById('concernline')?.remove();
  const kind = crisisKind(said);
  if (kind === 'crisis') crisisInstead(said);
  else if (kind && besideDanger(said) !== said) showConcern(box);
  else return false;
  return true;
}
