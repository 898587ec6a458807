// What the chat's sheet shows, and what is being written in it.
import type { ChatThread, Person } from './thread.ts';

interface Dm {
  with: Person;
  /** The two haven't talked yet. */
  fresh: boolean;
  unread: number;
}
export interface Group {
  chatId: string;
  title: string;
  members: string[];
  unread: number;
}
export interface ChatList {
  dms: Dm[];
  groups: Group[];
  unread: number;
  fresh: number;
}

/** As last read; nothing before the first answer. */
export let chatList: ChatList | null = null;
export function setChatList(list: ChatList): void {
  chatList = list;
}

/** Nothing for the list of everybody, "tolvek" for the notices, "new" for a new group, "with" while one is opened. */
export let chatOpen: string | null = null;
export let chatThread: ChatThread | null = null;

/** What stands in the view's way, as one sentence. */
export let chatSaid = '';
export function setSaid(line: string): void {
  chatSaid = line;
}

export function show(view: string | null): void {
  chatOpen = view;
  chatThread = null;
  chatSaid = '';
}
export function setThread(thread: ChatThread | null): void {
  chatThread = thread;
}

const drafts = new Map<string, string>();

/** What is being written belongs to its chat. No store holds it: it isn't sealed yet. */
export const draftOf = (id: string): string => drafts.get(id) ?? '';

export function keepDraft(id: string, text: string): void {
  if (text) drafts.set(id, text);
  else drafts.delete(id);
}
/** Chats with a message on its way. */
export const sending = new Set<string>();

/** Ids of those picked for a new group. */
export let chatGroupPick: readonly string[] = [];
export function pickForGroup(ids: readonly string[]): void {
  chatGroupPick = ids;
}
