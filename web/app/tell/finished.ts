// "Done with the essay", told while no language model is there to read it: the question that the task's own check asks.
import { nameList, t } from '../base/words.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { askMarkDone } from '../session/done-sheet.ts';
import { aiSay, keepTellDraft } from './box.ts';
import { findTargets } from './named.ts';

const FORMS = [
  /^(?:(?:i|i['’]?m|i am|i['’]?ve|i have|just|already|finally) )*(?:done with|finished(?: with)?|completed) (.+)$/i,
  /^i (?:(?:just|already|finally|have) )*(?:did|called|paid|bought|sent|submitted|handed in|went to|emailed|cleaned|wrote|read) (.+)$/i,
  /^(.+?) (?:is|are) (?:done|finished|complete)$/i,
  /^(?:tick|check) off (.+)$/i,
  /^(?:mark|tick|check) (.+?) (?:(?:as )?(?:done|finished|complete)|off)$/i,
];

/** The words for what was finished. */
export function finishedSaid(text: string): string {
  const said = text
    .replace(/\s+/g, ' ')
    .trim()
    .replace(/[.!]+$/, '');
  for (const form of said.length > 200 ? [] : FORMS) {
    const name = form.exec(said)?.[1];
    if (name) return name;
  }
  return '';
}

/** True when it was answered. Nothing is finished before the person says so there. */
export function askFinished(text: string): boolean {
  const [task, ...more] = findTargets({ target: finishedSaid(text) });
  if (!task) return false;
  if (more.length) {
    aiSay(t('v2.message.whichDone', { names: nameList([task, ...more].map(({ name }) => name)) }), true);
    return true;
  }
  keepTellDraft();
  closeOverlay('plan');
  askMarkDone(task.id);
  return true;
}
