// Buddies: people with accounts of their own who have each said yes to the other. The server keeps the list; the page has
// the last one it was given.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { token } from '../core/device.ts';
import { nameOf } from '../core/others.ts';
import { id as idOf, records } from '../core/records/hold.ts';
import { api, failure } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { setBuddyFree } from './free.ts';

export interface BuddyRecord {
  id: string;
  name: string;
  /** Pending while a request is open, whoever sent it. */
  state: 'linked' | 'pending';
  /** They asked, and this person has not answered. */
  waitingOnMe: boolean;
}

export let buddies: readonly BuddyRecord[] = [];

/** Names of those whom this person has blocked. A block outlives the link. */
export let blocked: readonly string[] = [];

export const linkedBuddies = (): BuddyRecord[] => buddies.filter((b) => b.state === 'linked');

/** What isn't answered stands as it was told last. */
export async function loadBuddies(): Promise<void> {
  if (!token() || offline()) return;
  try {
    const answer = await api('/api/buddies');
    buddies = records(answer.buddies)
      .map(({ id, name, state, waitingOnMe }) => ({
        id: idOf(id),
        name: nameOf(name),
        state: state === 'linked' ? ('linked' as const) : ('pending' as const),
        waitingOnMe: state !== 'linked' && waitingOnMe === true,
      }))
      .filter((b) => b.id && b.name);
    setBuddyFree(linkedBuddies().length ? (await api('/api/buddies/free')).buddies : []);
  } catch {
    // Blocks and check-ins are asked for all the same.
  }
  try {
    blocked = records((await api('/api/blocks')).blocks)
      .map(({ name }) => nameOf(name))
      .filter(Boolean);
  } catch {
    // As above.
  }
  refreshSettings();
  await board.loadCheckin?.();
}

const post = (path: string, body: object) => api(`/api/buddies/${path}`, { method: 'POST', body });

async function showAnew(): Promise<void> {
  closeOverlay('bp');
  await loadBuddies();
  render();
}

export async function acceptBuddy(id: string): Promise<void> {
  if (!guard()) return;
  try {
    await post('accept', { id });
    board.gaTrack?.('buddy_connected');
    await showAnew();
    toast(t('success.buddyLinked'));
  } catch (error) {
    toast((error instanceof Error && error.message) || t('errors.couldNotDoThat'));
  }
}

/** Refuses a request, takes one back, or ends a link. Each of the two can, alone. */
export async function removeBuddy(id: string): Promise<void> {
  if (!guard()) return;
  const buddy = buddies.find((b) => b.id === id);
  try {
    await post('remove', { id });
    await showAnew();
    toast(
      buddy?.state === 'linked' ? t('success.buddyUnlinked', { name: buddy.name }) : t('success.unlinked'),
    );
  } catch {
    // The list shows that they are still there.
  }
}

/** It restores nothing: a request can be sent again. */
export async function unblockBuddy(name: string): Promise<void> {
  if (!guard()) return;
  try {
    await api('/api/blocks/remove', { method: 'POST', body: { username: name } });
    await showAnew();
    toast(t('v2.buddy.unblocked', { name }));
  } catch (error) {
    toast((error instanceof Error && error.message) || t('errors.couldNotChange'));
  }
}

const usernameIn = (typed: string): string => typed.trim().toLowerCase();

export const linkedWith = (typed: string): boolean =>
  linkedBuddies().some(({ name }) => name === usernameIn(typed));

/** Linked, or asked by one of the two. */
export const knows = (typed: string): boolean => buddies.some(({ name }) => name === usernameIn(typed));

/** The server's refusals of a request, in the reader's words. */
const BUDDY_SAYS = {
  format: 'errors.checkUsername',
  notFound: 'v2.buddy.notFound',
  cannotAsk: 'v2.buddy.cannotAsk',
  youBlocked: 'v2.buddy.youBlocked',
} as const;

function buddyRefusal(error: unknown, name: string): string {
  const { code } = failure(error).body ?? {};
  if (code === 'blockedByThem') return t('v2.buddy.blockedByThem', { name });
  const key = typeof code === 'string' && Object.hasOwn(BUDDY_SAYS, code) && BUDDY_SAYS[code as 'format'];
  return key ? t(key) : (error instanceof Error && error.message) || t('errors.couldNotSend');
}

/** Asks somebody by their username. Gives what stands in the way, or nothing. */
export async function askBuddy(typed: string): Promise<string> {
  const username = usernameIn(typed);
  if (!/^[a-z\d_]{3,20}$/.test(username)) return t('errors.checkUsername');
  try {
    await post('invite', { username });
  } catch (error) {
    return buddyRefusal(error, username);
  }
  await showAnew();
  return '';
}
