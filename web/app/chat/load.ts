// Fetching what others have said, and the number on the speech bubble.
import { board } from '../base/board.ts';
import { plural, t } from '../base/words.ts';
import { token } from '../core/device.ts';
import { chatOn } from '../core/flags.ts';
import { records, whole } from '../core/records/hold.ts';
import { api, failure } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { sayAloud } from '../frame/toast.ts';
import { boxOpen, paintBox } from './box.ts';
import { mailLoaded, mailUnread } from './notices.ts';
import { chatError, unreadText } from './says.ts';
import { type ChatList, chatList, chatOpen, chatThread, setChatList, setSaid, setThread } from './state.ts';
import { personFrom, readThread, titleFrom } from './thread.ts';

const COUNT_MAX = 1e6;
const count = (value: unknown): number => whole(value, 0, COUNT_MAX);

const chatCount = (): number => (chatOn() && chatList ? chatList.unread + chatList.fresh : 0);

/** With chat the way to a buddy is there from the first screen on. */
const mailBtnHidden = (): boolean => (chatOn() ? !token() : !mailLoaded);

/** What the number was. */
let counted = 0;

export function paintMailDot(): void {
  const button = document.getElementById('mailbtn');
  const mark = document.getElementById('mailnum');
  const hidden = mailBtnHidden();
  const total = mailUnread() + chatCount();
  if (button && mark) {
    // Written anew, even the same has browsers lay out the page again, at every painting.
    const said = unreadText(total);
    if (button.hidden !== hidden) button.hidden = hidden;
    if (mark.hidden !== !total) mark.hidden = !total;
    if (mark.textContent !== said) mark.textContent = said;
    const [some, none] = chatOn()
      ? (['v2.chat.unreadLabel', 'v2.chat.button'] as const)
      : (['v2.chat.noticesUnread', 'settings.notices'] as const);
    const name = total ? plural(some, total) : t(none);
    if (button.title !== name) {
      button.ariaLabel = name;
      button.title = name;
    }
    // In the open chat the message itself is said.
    if (total > counted && !boxOpen() && !document.getElementById('main')?.inert) sayAloud(name);
    counted = total;
  }
  board.paintAppBadge?.(hidden ? 0 : total);
}

let asked = 0;
let taken = 0;

/** An answer that a later one has overtaken is old. */
export async function fetchList(): Promise<ChatList | null> {
  const turn = ++asked;
  const answer = await api('/api/chat');
  if (turn < taken) return chatList;
  taken = turn;
  const list = {
    dms: records(answer.dms)
      .map((dm) => ({ with: personFrom(dm.with), fresh: dm.fresh === true, unread: count(dm.unread) }))
      .filter((dm) => dm.with.id && dm.with.name),
    groups: records(answer.groups).map((group) => ({
      chatId: personFrom({ id: group.chatId }).id,
      title: titleFrom(group.title),
      members: records(group.members).map((member) => personFrom(member).name),
      unread: count(group.unread),
    })),
    unread: count(answer.unread),
    fresh: count(answer.fresh),
  };
  setChatList(list);
  paintMailDot();
  return list;
}

export const isChat = (view: string | null): view is string => view !== null && /^\d+$/.test(view);

let reading = 0;
let read = 0;

/** Reads the open chat again. A page that nobody looks at reads nothing: that would clear the count everywhere. */
export async function refreshChat(toEnd = false): Promise<void> {
  const id = chatOpen;
  if (!isChat(id) || document.hidden || !boxOpen()) return;
  const turn = ++reading;
  try {
    const thread = await readThread(id);
    if (chatOpen !== id || turn < read) return;
    read = turn;
    // What stood in its place was why it couldn't be read.
    if (!chatThread) setSaid('');
    setThread(thread);
  } catch (error) {
    // A line that broke off for a moment takes nothing from what stands there.
    if (chatOpen !== id || (chatThread && !failure(error).status)) return;
    setThread(null);
    setSaid(t(chatError(error)));
  }
  paintBox(toEnd);
  await fetchList().catch(() => undefined);
}

export async function loadChat(): Promise<void> {
  if (!chatOn() || !token()) return;
  try {
    await fetchList();
  } catch {
    return;
  }
  if (!boxOpen()) return;
  if (isChat(chatOpen)) await refreshChat();
  else paintBox();
}

/** What was said while the page was away is read when somebody looks again. */
document.addEventListener('visibilitychange', () => {
  if (!document.hidden && !offline()) void refreshChat().catch(() => undefined);
});
