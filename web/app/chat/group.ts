// A new group: its name, and who is in it.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sayHTML } from './says.ts';
import { chatGroupPick, chatList, chatSaid, sending } from './state.ts';
import type { Person } from './thread.ts';

/**
 * The pick is held as ids in `chatGroupPick`, and the row only reflects it: pressed state and chip
 * both come from that one lookup. Pressing sends the id to `chatGroupToggle`.
 */
function pickHTML({ id, name }: Person): Markup {
  const picked = chatGroupPick.includes(id);
  return html`<li><button type="button" class="togpick" aria-pressed="${esc(String(picked))}" ${press('chatGroupToggle', id)}><span class="row-name">${esc(name)}</span>${picked && html`<span class="chip on">${icon('check', { size: 16 })}${esc(t('v2.buddy.included'))}</span>`}</button></li>`;
}

/**
 * Only people with a direct chat can be picked, and a list that hasn't arrived yet gives no rows.
 * Enter in the name field and the button both lead to `createGroup`. The button is disabled while
 * nobody is picked or while `sending` holds 'new'. A missing name doesn't disable it.
 */
export const newGroupHTML = (): Markup => html`<div class="sheet-body">
  <form class="field" ${on('submit', 'createGroup')}><label for="chatgroup">${esc(t('v2.chat.groupName'))}</label><input class="input" id="chatgroup" maxlength="60" autocomplete="off" aria-describedby="chatsay"></form>
  <div class="field"><span class="label" id="chatwho">${esc(t('v2.chat.groupPick'))}</span><ul aria-labelledby="chatwho">${(chatList?.dms ?? []).map((dm) => pickHTML(dm.with))}</ul></div></div>
  <div class="sheet-foot">${sayHTML('chatsay', chatSaid)}<button type="button" class="btn btn--primary btn--full"${(!chatGroupPick.length || sending.has('new')) && (' disabled' as Markup)} ${press('createGroup')}>${esc(t('v2.chat.create'))}</button></div>`;
