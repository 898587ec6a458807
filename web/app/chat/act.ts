// What people do in the chat's sheet.

import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { pickBuddies } from '../buddies/draft.ts';
import { linkedBuddies } from '../buddies/people.ts';
import { bpWho, openBuddyPlan } from '../buddies/picker.ts';
import { me } from '../core/device.ts';
import { chatOn } from '../core/flags.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { netNote } from '../frame/net.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { boxOpen, mountBox, paintBox, turnBox } from './box.ts';
import { e2eLib } from './keys.ts';
import { isChat, loadChat, paintMailDot, refreshChat } from './load.ts';
import { clearNotice, turnNotice } from './notices.ts';
import { chatError } from './says.ts';
import {
  chatGroupPick,
  chatOpen,
  chatThread,
  draftOf,
  keepDraft,
  pickForGroup,
  sending,
  setSaid,
  show,
} from './state.ts';
import { chatCleanText, chatLinkProblem } from './text.ts';
import { sendInto } from './thread.ts';

/**
 * Carries out what is pressed in the chat sheet. Views are switched by putting a value into
 * chatOpen with show and repainting with turnBox: null is the list, 'tolvek', 'new' and 'with' are
 * views of their own, and anything else is the id of a chat. Requests can outlast the view they
 * began in, so sending, leaving, creating a group and looking up a direct chat compare chatOpen
 * again after the wait before they touch the view. The sending set, keyed by chat id or 'new',
 * stops a second request while the first is under way.
 */
export function openMailbox(): void {
  quietly(() => board.noteFeature?.('chat'));
  if (boxOpen()) return;
  // Old messages would look like all there are.
  if (chatOn() && offline()) {
    netNote(t('v2.chat.title'));
    return;
  }
  // Has to come before mounting: the box draws whatever chatOpen holds, which could still be the
  // thread of last time.
  show(null);
  mountBox();
  void loadChat();
}

export function openMail(id: string): void {
  turnNotice(id);
  paintMailDot();
  paintBox();
}

export function deleteMail(id: string): void {
  clearNotice(id);
  paintMailDot();
  paintBox();
}

export function openTolvekThread(): void {
  show('tolvek');
  turnBox();
}

export async function openChat(id: string): Promise<void> {
  show(id);
  turnBox();
  await refreshChat(true);
}

export async function openChatWith(buddy: string): Promise<void> {
  // 'with' stands for a chat whose id the server has yet to give. If it is no longer there when
  // the answer comes, the person has moved on and isn't pulled into the chat.
  show('with');
  turnBox();
  try {
    const { chatId } = await api('/api/chat/dm', { method: 'POST', body: { with: Number(buddy) } });
    if (chatOpen === 'with') await openChat(String(chatId));
  } catch (error) {
    if (chatOpen === 'with') say(t(chatError(error)));
  }
}

export function backToChats(): void {
  if (!boxOpen()) return;
  show(null);
  turnBox();
  void loadChat();
}

/**
 * The line goes into the state and not straight into the page, because each painting draws the box
 * anew from there. An empty line clears the last one.
 */
function say(line: string): void {
  setSaid(line);
  paintBox();
}

/** The box keeps the focus, and a phone its keyboard, when the button beside it is pressed. */
export const keepWriting = (event: Event): void => event.preventDefault();

const boxFor = (id: string) => document.getElementById(`chattext${id}`) as HTMLTextAreaElement | null;

/** What was written on while it was on its way stays. */
function sent(id: string, typed: string): void {
  const now = draftOf(id);
  // If "See you" was sent and the draft is now "See you at six", "at six" stays. If the beginning
  // was changed meanwhile, the draft no longer starts with what was sent and is kept whole.
  const rest = now.startsWith(typed) ? now.slice(typed.length).trimStart() : now;
  keepDraft(id, rest);
  const box = boxFor(id);
  if (box) box.value = rest;
}

export async function sendChat(): Promise<void> {
  const id = chatOpen;
  const thread = chatThread;
  if (!isChat(id) || !thread || sending.has(id)) return;
  const typed = boxFor(id)?.value ?? '';
  const text = chatCleanText(typed);
  if (!text) {
    say(t('v2.chat.empty'));
    return;
  }
  if (offline()) {
    netNote(t('v2.chat.title'));
    return;
  }
  if (chatLinkProblem(text)) {
    say(t('v2.chat.linkRefused'));
    return;
  }
  // Kept as typed, not as cleaned: sent() compares the draft with this very text, and after a
  // refusal nothing written is lost.
  keepDraft(id, typed);
  sending.add(id);
  say('');
  let refusal = '';
  try {
    await sendInto(thread, text);
    sent(id, typed);
  } catch (error) {
    refusal = t(chatError(error));
  }
  // Comes before the check on chatOpen. After it, a chat that was left during sending would stay
  // blocked for good.
  sending.delete(id);
  // Another chat may be open by now, and this is none of its business.
  if (chatOpen !== id) return;
  say(refusal);
  if (!refusal) await refreshChat(true);
}

/** At a computer Enter sends, and with Shift it begins a new line. A phone's keyboard has only the one key for it. */
export function chatKey(event: Event): void {
  const { key, shiftKey, altKey, isComposing, repeat } = event as KeyboardEvent;
  // While an input method is composing, Enter confirms a word and must not send. A key held down
  // repeats, and counts once.
  if (key !== 'Enter' || shiftKey || altKey || isComposing || repeat || event.defaultPrevented) return;
  if (!matchMedia('(pointer: fine)').matches) return;
  event.preventDefault();
  void sendChat();
}

const SHEET_GONE_MS = 360;

export function chatPlan(): void {
  // Gathered before the sheet closes, since chatThread may have changed by the time the delayed
  // part runs.
  const others = (chatThread?.members ?? []).filter(({ id }) => id !== chatThread?.me);
  closeOverlay('mb');
  setTimeout(() => {
    void openBuddyPlan()
      .then(() => {
        const known = new Set(linkedBuddies().map(({ id }) => id));
        // Members of a group needn't be linked buddies, so only those who are get picked for the
        // plan.
        pickBuddies(others.map(({ id }) => id).filter((id) => known.has(id)));
        bpWho();
      })
      .catch(() => undefined);
  }, SHEET_GONE_MS);
}

export async function leaveChat(): Promise<void> {
  const id = chatOpen;
  if (!isChat(id)) return;
  try {
    await api(`/api/chat/${id}/leave`, { method: 'POST', body: {} });
  } catch (error) {
    if (chatOpen === id) say(t(chatError(error)));
    return;
  }
  // The draft goes only once the server has accepted the leaving; a failure returns above and
  // keeps both the draft and the view.
  keepDraft(id, '');
  if (chatOpen === id) backToChats();
}

export function openNewGroup(): void {
  pickForGroup([]);
  show('new');
  turnBox();
}

export function chatGroupToggle(id: string): void {
  pickForGroup(
    chatGroupPick.includes(id) ? chatGroupPick.filter((each) => each !== id) : [...chatGroupPick, id],
  );
  paintBox();
}

export async function createGroup(): Promise<void> {
  const field = document.getElementById('chatgroup') as HTMLInputElement | null;
  const title = field?.value.trim() ?? '';
  if (!field || !chatGroupPick.length || sending.has('new')) return;
  if (!title) {
    say(t('v2.chat.needName'));
    field.focus();
    return;
  }
  sending.add('new');
  say('');
  let made = '';
  let refusal = '';
  try {
    const body = { title, with: chatGroupPick.map(Number) };
    made = String((await api('/api/chat/group', { method: 'POST', body })).chatId);
  } catch (error) {
    refusal = t(chatError(error));
  }
  sending.delete('new');
  // If another view was opened during the wait, a group that was made isn't opened, and a refusal
  // isn't shown there.
  if (chatOpen !== 'new') return;
  if (made) await openChat(made);
  else say(refusal);
}

/** `form` holds the account's password. */
export async function unlockChat(form: HTMLElement): Promise<void> {
  const library = e2eLib();
  const field = form.querySelector<HTMLInputElement>('input');
  const line = form.querySelector<HTMLElement>('[role=status]');
  const button = form.querySelector<HTMLButtonElement>('button');
  const id = me()?.id;
  // The disabled button doubles as the lock: a second submit during the wait ends here.
  if (!library || !id || !field?.value || !line || !button || button.disabled) return;
  button.disabled = true;
  line.textContent = t('common.working');
  // The library gets its requests made through api, and a body is passed on only when there is
  // one.
  const opened = await library.afterSignIn(id, field.value, (method, path, body) =>
    api(path, { method, ...(body !== undefined && { body }) }),
  );
  button.disabled = false;
  line.textContent = opened ? '' : t('v2.chat.unlockWrong');
  if (!opened) {
    field.select();
    return;
  }
  // The password leaves the field as soon as it has worked. A wrong one stays, selected, to be
  // typed over.
  field.value = '';
  await refreshChat(true);
  void board.loadMail?.().catch(() => undefined);
}
