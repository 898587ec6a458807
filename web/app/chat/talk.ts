// A conversation: what was said scrolls, what it is called and the box to write in stand still.
import { icon } from '../base/icons.ts';
import { ELEMENT, EVENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { e2eLib } from './keys.ts';
import { chatTime, noteHTML, sayHTML } from './says.ts';
import { chatSaid, draftOf, sending } from './state.ts';
import type { ChatMessage, ChatThread, Person } from './thread.ts';

/**
 * Undefined for a group, but also for a two-person chat that lists nobody except `me`, so callers
 * handle both cases.
 */
const otherIn = ({ group, members, me }: ChatThread): Person | undefined =>
  group ? undefined : members.find(({ id }) => id !== me);

/**
 * A group's title is taken as it stands, even when empty. The general title appears only when a
 * two-person chat has no other member: `??` lets an empty name through.
 */
export const titleOf = (thread: ChatThread): string =>
  thread.group ? thread.title : (otherIn(thread)?.name ?? t('v2.chat.title'));

/**
 * While a message is sealed, a fixed sentence stands in for its text, which hasn't been opened
 * yet. `dir="auto"` gives each text its own reading direction, whatever the language of the page.
 */
const messageHTML = ({ id, from, mine, at, sealed, text }: ChatMessage, group: boolean): Markup =>
  // Sides say who wrote it, to those who see them.
  html`<li class="say${mine && (' say--mine' as Markup)}" data-id="${esc(id)}">${group && !mine ? html`<b>${esc(from.name)}</b>` : html`<span class="vh">${esc(mine ? t('v2.sessCheck.you') : from.name)}: </span>`}<p dir="auto"${sealed && html` class="say-sealed"`}>${esc(sealed ? t('v2.chat.sealed') : text)}</p><time datetime="${esc(at)}">${esc(chatTime(at))}</time></li>`;

/** Opens the account's key on this device. */
const chatUnlockHTML = (): Markup =>
  html`<form class="field" ${on('submit', 'unlockChat', ELEMENT)}><p>${esc(t('v2.chat.unlockBody'))}</p>
  <label for="chatpw">${esc(t('forms.password'))}</label><input class="input" id="chatpw" type="password" autocomplete="current-password">
  <p class="msg" id="chatpwsay" role="status"></p>
  <button type="submit" class="btn btn--primary btn--full">${esc(t('v2.chat.unlock'))}</button></form>`;

/**
 * `name` is for a button whose visible label says too little when heard alone, such as a bare
 * person's name in the report list. Without it no `aria-label` is written and the label itself is
 * read out.
 */
const small = (act: Markup, label: string, name = ''): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small"${name && html` aria-label="${esc(name)}"`} ${act}>${esc(label)}</button>`;

/**
 * Drawing the sheet again would empty the box, so each input goes to `keepDraft` under this chat's
 * id and the text is put back from `draftOf`. The button is disabled only while this same chat has
 * a message on its way; another chat can still send.
 */
function writeHTML({ id }: ChatThread): Markup {
  const named = t('v2.chat.placeholder');
  return html`<form class="chatwrite" ${on('submit', 'sendChat')}><textarea class="input" id="chattext${esc(id)}" rows="2" maxlength="1000" aria-label="${esc(named)}" aria-describedby="chatsay" placeholder="${esc(named)}" ${on('input', 'keepDraft', id, VALUE)} ${on('keydown', 'chatKey', EVENT)}>${esc(draftOf(id))}</textarea>
  <button type="submit" class="btn btn--primary" ${on('pointerdown', 'keepWriting', EVENT)}${sending.has(id) && (' disabled' as Markup)}>${esc(t('v2.chat.send'))}</button></form>`;
}

/**
 * The library is asked about first, because a thread can be locked without it too, when sealed
 * messages remain. The other order would then ask for a password on a device that can't use the
 * key.
 */
function footHTML(thread: ChatThread): Markup {
  if (!e2eLib()) return html`<p class="msg">${esc(t('v2.chat.noCrypto'))}</p>`;
  return thread.locked ? chatUnlockHTML() : writeHTML(thread);
}

export function chatThreadHTML(thread: ChatThread): Markup {
  const { group, members, me, messages } = thread;
  const other = otherIn(thread);
  // Stays empty for a two-person chat, which has its single report button beside the others. A
  // group gets one button for each other member, inside a fold, and no fold when nobody else is in
  // it.
  const others = group ? members.filter(({ id }) => id !== me) : [];
  const report = (name: string) => press('openReport', name, 'chat');
  return html`<div class="sheet-body" id="chatlog" tabindex="0" role="log" aria-labelledby="mbt">
    ${group && html`<p class="fnote">${esc(nameList(members.map(({ name }) => name)))}</p>`}
    ${messages.length ? html`<ol class="talk">${messages.map((message) => messageHTML(message, group))}</ol>` : html`<p class="fnote">${esc(t('v2.chat.noMessages'))}</p>`}</div>
    <div class="sheet-foot chatfoot">${footHTML(thread)}${sayHTML('chatsay', chatSaid)}
    <div class="chatmore"><div class="btns">${!thread.locked && small(press('chatPlan'), t('v2.chat.plan'))}${group ? small(press('leaveChat'), t('v2.chat.leave')) : other && small(report(other.name), t('v2.chat.report'))}</div>
    ${others.length ? html`<details class="chatreport"><summary class="fold-h">${esc(t('v2.chat.report'))}${icon('caret-down', { size: 18 })}</summary><div class="btns">${others.map(({ name }) => small(report(name), t('v2.report.title', { name })))}</div></details>` : NONE}
    ${noteHTML()}</div></div>`;
}
