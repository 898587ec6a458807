// "Done with the essay": a sentence that no planner can act on is answered by the question of the task's own check.
import { nameList, t } from '../base/words.ts';
import { render } from '../frame/render.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { askMarkDone } from '../session/done-sheet.ts';
import { aiSay, keepTellDraft } from './box.ts';
import { findTargets } from './named.ts';
import { isOneThing } from './named-tasks.ts';
import { thingName } from './pieces.ts';

const FORMS = [
  /^(?:(?:i|i['’]?m|i am|i['’]?ve|i have|just|already|finally) )*(?:done with|finished(?: with)?|completed) (.+)$/i,
  /^i (?:(?:just|already|finally|have) )*(?:did|called|paid|bought|sent|submitted|handed in|went to|emailed|cleaned|wrote|read) (.+)$/i,
  /^(.+?) (?:is|are) (?:done|finished|complete)$/i,
  /^(?:tick|check) off (.+)$/i,
  /^(?:mark|tick|check) (.+?) (?:(?:as )?(?:done|finished|complete)|off)$/i,
];

const OFFERED = 5;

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

/**
 * True when it was answered. Nothing is finished before the person says so there. `reply`: what the rest of the message
 * did.
 */
export function askFinished(text: string, reply = ''): boolean {
  const found = findTargets({ target: finishedSaid(text) });
  const [task] = found;
  if (!task) return false;
  // Of work in several pieces the first is the one that was done.
  if (!isOneThing(found)) {
    const names = nameList([...new Set(found.map(thingName))].slice(0, OFFERED));
    aiSay([reply, t('v2.message.whichDone', { names })].filter(Boolean).join('\n\n'), !reply);
    return true;
  }
  keepTellDraft();
  closeOverlay('plan');
  render();
  if (reply) toast(reply);
  askMarkDone(task.id);
  return true;
}
