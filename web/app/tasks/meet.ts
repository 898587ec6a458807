// A meeting's link: kept on a task by hand, copied, and shared as an invitation.

import { board } from '../base/board.ts';
import { isHhmm } from '../base/clock.ts';
import { validDay } from '../base/days.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { icsDateLabel, t } from '../base/words.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { shareOut } from '../frame/share.ts';
import { toast } from '../frame/toast.ts';
import { LINK_MAX, taskLink, typedLink } from './links.ts';
import { findTask } from './measures.ts';

/** Long enough to copy a link from it by hand. */
const READ_MS = 8000;

/** `when`: day and time in words, as an invitation says them. */
export const linkShareHTML = (link: string, name: string, when: string): Markup =>
  html`<div class="pair"><button type="button" class="btn btn--tertiary" ${press('copyMeetLink', link)}>${esc(t('v2.meet.copy'))}</button><button type="button" class="btn btn--tertiary" ${press('shareMeetLink', link, name, when)}>${esc(t('v2.meet.share'))}</button></div>`;

export async function copyMeetLink(text: string): Promise<void> {
  // A missing clipboard throws here just as a refused one rejects, so both end in the catch, where
  // the text itself is shown for 8 seconds.
  try {
    await navigator.clipboard.writeText(text);
    toast(t('v2.meet.copied'));
  } catch {
    toast(text, READ_MS);
  }
}

export async function shareMeetLink(link: string, name: string, when: string): Promise<void> {
  const title = name || t('v2.meet.call');
  // An empty `when` is passed on as it is, so the invitation gets no empty brackets.
  const text = t('v2.meet.invite', { name: title, when: when && ` (${when})`, link });
  // Only an exact `false` leads to copying; any other answer of `shareOut` ends it here. What is
  // copied then is the whole invitation, not the link alone.
  if ((await shareOut({ text, title })) === false) await copyMeetLink(text);
}

function taskWhen(task: TaskRecord): string {
  // Without a day of its own the task takes the date part of `dueAt`, its first ten characters.
  const day = task.day || task.dueAt?.slice(0, 10);
  // A part that isn't valid drops out with its comma. With neither, the result is an empty string,
  // which `shareMeetLink` can take.
  return [validDay(day) && icsDateLabel(day), isHhmm(task.at) && task.at].filter(Boolean).join(', ');
}

export function taskMeetHTML(task: TaskRecord): Markup {
  if (task.status === 'done' || task.kind === 'travel') return NONE;
  // The field shows `task.link` as stored, while the buttons below go by what `taskLink` gives.
  // Only without such a link does the board's own markup for making one take their place.
  const link = taskLink(task);
  return html`<div class="field"><label for="tactlink">${esc(t('v2.meet.linkLabel'))}</label><input class="input" id="tactlink" type="url" maxlength="${LINK_MAX}" autocomplete="off" autocapitalize="off" spellcheck="false" placeholder="https://" value="${esc(task.link ?? '')}" ${on('change', 'setTaskLink', task.id, VALUE)}>${link ? linkShareHTML(link, task.name, taskWhen(task)) : html`${board.taskMakeHTML?.(task.id)}`}</div>`;
}

export function setTaskLink(id: string, value: string): void {
  const task = findTask(id);
  // An emptied field and an unusable address both give an empty string here; the check on
  // `value.trim()` below tells them apart.
  const link = typedLink(value) ?? '';
  if (!task) return;
  // Returns before anything is changed or saved, so a mistyped address doesn't cost the task the
  // link it had. Spaces alone count as empty and take the link off.
  if (!link && value.trim()) {
    toast(t('v2.meet.notLink'));
    return;
  }
  if (link) task.link = link;
  else delete task.link;
  save();
  // Everybody on the plan has the same.
  if (task.planId) void board.planLinkSend?.(task.planId, link);
  board.repaintTaskSheet?.(task.id);
  render();
}
