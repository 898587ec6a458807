// What stands under the timer: who looks in on this session, what they wrote, and the box to answer them in.
import { icon } from '../base/icons.ts';
import { EVENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { instantOf } from '../core/others.ts';
import { sess } from '../core/running.ts';
import { part } from '../frame/paint.ts';
import {
  type Asked,
  dropThread,
  followChecks,
  loadSessCheck,
  paintSessCheck,
  sc,
  scFor,
  scLocked,
  scReplyTo,
  scThreads,
  sessCheckOn,
} from './checks.ts';
import { chatError, chatTime, sayHTML } from './says.ts';
import { chatCleanText, chatLinkProblem } from './text.ts';
import { readThread, sendInto } from './thread.ts';

const PEOPLE_ICON = (): Markup => icon('users', { size: 15 });
/**
 * Counted over all chats together, not for each person.
 */
const SHOWN = 4;

interface Line {
  id: string;
  chat: string;
  /** Empty for the person's own. */
  name: string;
  text: string;
  at: string;
  /**
   * `at` as a number to sort by; 0 when it can't be read as an instant.
   */
  ms: number;
}

/** The newest lines of those who said yes and of this person, since each was asked. */
function scMessages(mine: readonly Asked[]): Line[] {
  // Keyed by chat and message, since two partners may share one group: this person's message 7 in
  // it is met once for each of them, yet stands in the list once.
  const lines = new Map<string, Line>();
  for (const { status, chatId: chat, partner, askedAt } of mine) {
    const held = status === 'yes' && scThreads.get(chat);
    if (!held) continue;
    for (const message of held.thread.messages) {
      const { id, at, from, sealed, text } = message;
      const ms = instantOf(at) ?? 0;
      // In a group, lines of members other than this partner are passed over. A line without a
      // readable time counts as 0 and so falls before the asking.
      if (ms < askedAt || !(message.mine || from.id === partner.id)) continue;
      const name = message.mine ? '' : partner.name;
      lines.set(`${chat} ${id}`, { id, chat, name, text: sealed ? t('v2.chat.sealed') : text, at, ms });
    }
  }
  // Sorted before it is cut, so the newest remain, oldest first. Lines of the same instant go by
  // their id as a number: 9 comes before 10, which a comparison of text would turn round.
  return [...lines.values()].sort((a, b) => a.ms - b.ms || Number(a.id) - Number(b.id)).slice(-SHOWN);
}

const WORDS = {
  yes: 'v2.sessCheck.saidYes',
  no: 'v2.sessCheck.saidNo',
  asked: 'v2.sessCheck.asked',
} as const;
const scStatusWord = (status: Asked['status']): string => t(WORDS[status]);

const chipHTML = ({ id, status, partner: { name } }: Asked): Markup =>
  html`<li class="chip">${esc(name)} <small>${esc(scStatusWord(status))}</small><button type="button" class="btn-icon" aria-label="${esc(t('v2.sessCheck.letGo', { name }))}" ${press('sessCheckStop', id)}>${icon('x', { size: 14 })}</button></li>`;

const small = (label: string, act: Markup, mark = NONE): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${act}>${mark}${esc(label)}</button>`;

/** What a reply couldn't be sent for. */
let said = '';
/**
 * One flag for every chat answered from here, apart from the set that the chat's sheet uses.
 */
let sending = false;

/**
 * The thread may not have been read yet; the partner's name then stands in the label.
 */
function replyHTML(target: Asked): Markup {
  const thread = scThreads.get(target.chatId)?.thread;
  // In a group everybody reads the answer.
  const named = t('v2.sessCheck.replyTo', { name: thread?.group ? thread.title : target.partner.name });
  return html`<form class="chatwrite" ${on('submit', 'sessCheckSend', target.chatId)}><textarea class="input" id="scText" rows="1" maxlength="1000" aria-label="${esc(named)}" aria-describedby="scsay" placeholder="${esc(named)}"></textarea>
  <button type="submit" class="btn btn--secondary" ${on('pointerdown', 'keepWriting', EVENT)}${sending && (' disabled' as Markup)}>${esc(t('v2.chat.send'))}</button></form>${sayHTML('scsay', said)}`;
}

function sessCheckBody(mine: readonly Asked[]): Markup {
  const pick = press('openSessCheckPick');
  if (!mine.length) return small(t('v2.sessCheck.button'), pick, PEOPLE_ICON());
  const yes = mine.filter(({ status }) => status === 'yes');
  const lines = scMessages(mine);
  const last = lines.filter(({ name }) => name).at(-1);
  // The chat that was picked wins as long as its partner's answer is yes. Otherwise it is the chat
  // of the newest line by somebody else: own lines have an empty name, so with lines from A, from
  // B and then an own one, the answer goes to B's chat. With neither there is no box.
  const target =
    yes.find(({ chatId }) => chatId === scReplyTo) ?? yes.find(({ chatId }) => chatId === last?.chat);
  const lineHTML = ({ id, chat, name, text, at }: Line) =>
    html`<li data-id="${esc(id)}"><button type="button" class="scline${chat === target?.chatId && (' on' as Markup)}" ${press('sessCheckReplyTo', chat)}><b>${esc(name || t('v2.sessCheck.you'))}</b> <span dir="auto">${esc(text)}</span> <time datetime="${esc(at)}">${esc(chatTime(at))}</time></button></li>`;
  return html`<ul class="scwho">${mine.map(chipHTML)}${mine.length < sc.max && html`<li>${small(t('v2.sessCheck.add'), pick, PEOPLE_ICON())}</li>`}</ul>
  ${yes.length > 0 && html`<p class="fnote">${esc(t('v2.sessCheck.why', { names: nameList(yes.map(({ partner }) => partner.name)), every: sc.every }))}</p>`}
  ${scLocked && yes.length > 0 && small(t('v2.sessCheck.unlock'), press('openMailbox'))}
  <div class="sclines" role="log"><ul>${lines.map(lineHTML)}</ul></div>
  ${target ? replyHTML(target) : NONE}`;
}

/** The region on the session's screen. */
export function sessCheckHTML(): Markup {
  if (!sessCheckOn() || !sess) return NONE;
  // What `sc` holds belongs to the session that began at `scFor`. For another session nobody is
  // shown until the checks have been followed, so that people asked for an earlier one don't
  // appear under this one.
  const known = scFor === sess.startTs;
  // Once this has been drawn.
  if (!known) setTimeout(followChecks);
  return part(
    'check',
    html`<div class="sesscheck" id="sesscheck">${sessCheckBody(known ? sc.mine : [])}</div>`,
  );
}

export async function sessCheckSend(chat: string): Promise<void> {
  const box = document.getElementById('scText') as HTMLTextAreaElement | null;
  if (!box || sending) return;
  // The raw text is kept beside the tidied one, because the box is compared with it after sending.
  const typed = box.value;
  const text = chatCleanText(typed);
  said = !text ? t('v2.chat.empty') : chatLinkProblem(text) ? t('v2.chat.linkRefused') : '';
  // Set before the first `await`, so a second submit meanwhile returns at the top. A refused text
  // leaves it false, and the box can be used again at once.
  sending = !said;
  paintSessCheck();
  if (said) return;
  try {
    // A chat not held yet is read with `peek`, so answering from the timer doesn't count its
    // messages as read.
    await sendInto(scThreads.get(chat)?.thread ?? (await readThread(chat, true)), text);
    // Looked up again, as the box may have been drawn anew during the wait. If "Hi" was sent and
    // "Hi there" stands in it now, "there" remains; a text that no longer begins with what was
    // sent is left alone.
    const now = document.getElementById('scText') as HTMLTextAreaElement | null;
    // What was written on meanwhile stays.
    if (now?.value.startsWith(typed)) now.value = now.value.slice(typed.length).trimStart();
    dropThread(chat);
  } catch (error) {
    said = t(chatError(error));
  }
  // Reached after a failure too, since the `catch` throws nothing on; otherwise the button would
  // stay disabled. The lists are loaded again only when the message went out.
  sending = false;
  paintSessCheck();
  if (!said) await loadSessCheck();
}
