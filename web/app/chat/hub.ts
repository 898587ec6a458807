// Everybody there is to talk to.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { mailListHTML, mailUnread } from './notices.ts';
import { chatCloud, noteHTML } from './says.ts';
import { chatList } from './state.ts';

/**
 * `act` goes in as finished markup, while `name` and `sub` are escaped here, so callers pass them
 * as plain text. An empty `sub` leaves out the second line, and a count of 0 draws no mark.
 */
const rowHTML = (act: Markup, name: string, sub: string, count: number): Markup =>
  html`<li><button type="button" class="chatrow" ${act}><span class="row-main"><span class="row-name">${esc(name)}</span>${sub && html`<span class="row-meta">${esc(sub)}</span>`}</span>${chatCloud(count)}</button></li>`;

export function chatHubHTML(): Markup {
  const { dms = [], groups = [] } = chatList ?? {};
  // A new buddy counts as exactly 1, whatever is unread: fresh with 3 unread shows 1 and the line
  // for a new buddy, while 3 unread without fresh shows 3 and no line.
  const buddies = dms.map(({ with: who, fresh, unread }) =>
    rowHTML(press('openChatWith', who.id), who.name, fresh ? t('v2.chat.newBuddy') : '', fresh ? 1 : unread),
  );
  const all = groups.map(({ chatId, title, members, unread }) =>
    rowHTML(press('openChat', chatId), title, nameList(members), unread),
  );
  // The group section needs a buddy or a group, and its button needs a buddy, because new members
  // are picked from the direct chats. Two groups without buddies give a list and no button; one
  // buddy without groups gives the button and no list.
  return html`<div class="sheet-body">
    <ul>${rowHTML(press('openTolvekThread'), t('v2.chat.tolvek'), t('v2.chat.tolvekSub'), mailUnread())}</ul>
    <section class="region"><h3 class="section-h">${esc(t('v2.chat.buddies'))}</h3>
    ${buddies.length ? html`<ul>${buddies}</ul>` : html`<p class="fnote">${esc(t('v2.chat.noBuddies'))}</p>`}</section>
    ${
      (buddies.length > 0 || all.length > 0) &&
      html`<section class="region"><h3 class="section-h">${esc(t('v2.chat.groups'))}</h3>${all.length > 0 && html`<ul>${all}</ul>`}
    ${buddies.length ? html`<button type="button" class="btn btn--secondary" ${press('openNewGroup')}>${esc(t('v2.chat.newGroup'))}</button>` : NONE}</section>`
    }
    ${noteHTML()}</div>`;
}

/** The notices as a conversation that can't be answered. */
export const tolvekThreadHTML = (): Markup =>
  html`<div class="sheet-body">${mailListHTML()}<p class="fnote">${esc(t('v2.chat.tolvekReadOnly'))}</p></div>`;
