// Check-ins on a session: those asked for this person's own, and those that others ask of them.
import type { Plain } from '../base/records.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { chatOn } from '../core/flags.ts';
import { instantOf } from '../core/others.ts';
import { id as idOf, list, records, whole } from '../core/records/hold.ts';
import { sess } from '../core/running.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { haptic } from '../frame/haptic.ts';
import { renderSession } from '../session/screen.ts';
import { comeUp } from './coming-up.ts';
import { type ChatThread, type Person, personFrom, readThread, titleFrom } from './thread.ts';

type Status = 'asked' | 'yes' | 'no';
export interface Asked {
  id: string;
  status: Status;
  partner: Person;
  chatId: string;
  askedAt: number;
  /** Another one means that the partner has written. */
  lastFrom: string;
}
export interface AskedOfMe {
  id: string;
  status: Status;
  user: Person;
  group: boolean;
  groupTitle: string;
  chatId: string;
  pings: number;
  seenPing: number;
  paused: boolean;
}
interface Checks {
  mine: Asked[];
  forMe: AskedOfMe[];
  /** Asks that this person said no to. */
  saidNo: string[];
  /** Minutes between two nudges. */
  every: number;
  /** How many one session may ask. */
  max: number;
}

export let sc: Checks = { mine: [], forMe: [], saidNo: [], every: 30, max: 6 };

/** The partners' chats as they were read for the timer. */
export const scThreads = new Map<string, { thread: ChatThread; lastFrom: string }>();
export let scReplyTo: string | null = null;
export let scLocked = false;
/** The start of the session that all this belongs to. */
export let scFor: number | null = null;

export const sessCheckOn = (): boolean => chatOn() && Boolean(token()) && !demoOn();

/** The timer and its controls stay as they are: only what differs is written. */
export function paintSessCheck(): void {
  if (document.getElementById('sesscheck')) renderSession();
}

export function sessCheckReplyTo(chat: string): void {
  scReplyTo = chat;
  paintSessCheck();
}

const statusOf = (value: unknown): Status => (value === 'yes' || value === 'no' ? value : 'asked');

function checksFrom({ mine, forMe, saidNo, every, max }: Plain): Checks {
  return {
    mine: records(mine).map((check) => ({
      id: idOf(check.id),
      status: statusOf(check.status),
      partner: personFrom(check.partner),
      chatId: idOf(check.chatId),
      askedAt: instantOf(check.askedAt) ?? 0,
      lastFrom: idOf(check.lastFrom),
    })),
    forMe: records(forMe).map((check) => ({
      id: idOf(check.id),
      status: statusOf(check.status),
      user: personFrom(check.user),
      group: check.group === true,
      groupTitle: titleFrom(check.groupTitle),
      chatId: idOf(check.chatId),
      pings: whole(check.pings, 0, 1000),
      seenPing: whole(check.seenPing, 0, 1000),
      paused: check.paused === true,
    })),
    saidNo: list(saidNo).map(idOf),
    every: whole(every, 0, 1440) || 30,
    max: whole(max, 0, 100) || 6,
  };
}

/** The chats of those who said yes are read when one of them has written, without counting as read. */
async function scReadThreads(): Promise<void> {
  const chats = new Map<string, string>();
  // In a group several look in, and any of them may write.
  for (const { status, chatId, lastFrom } of sc.mine)
    if (status === 'yes' && chatId && Number(lastFrom) >= Number(chats.get(chatId) ?? 0))
      chats.set(chatId, lastFrom);
  let fresh = false;
  for (const [chat, lastFrom] of chats) {
    const held = scThreads.get(chat);
    if (held?.lastFrom === lastFrom) continue;
    try {
      const thread = await readThread(chat, true);
      scThreads.set(chat, { thread, lastFrom });
      scLocked = thread.locked;
    } catch {
      continue;
    }
    if (!held?.lastFrom) continue;
    fresh = true;
    scReplyTo ??= chat;
  }
  if (fresh) haptic(20);
}

let turn = 0;

export async function loadSessCheck(): Promise<void> {
  if (!sessCheckOn() || offline()) return;
  sessCheckWatch();
  const asked = ++turn;
  let answer: Plain;
  try {
    answer = await api('/api/checkin/session');
  } catch {
    return;
  }
  // What was asked for later knows more.
  if (asked < turn) return;
  sc = checksFrom(answer);
  if (sess) await scReadThreads();
  paintSessCheck();
  comeUp();
}

/** A session begins with nobody asked. */
export function followChecks(): void {
  const start = sess?.startTs ?? null;
  if (start === scFor) return;
  scFor = start;
  sc = { ...sc, mine: [] };
  scThreads.clear();
  scReplyTo = null;
  void loadSessCheck();
}

const WATCH_MS = 20_000;
let watching = false;

function sessCheckWatch(): void {
  if (watching) return;
  watching = true;
  setInterval(() => {
    const involved = (sess && sc.mine.length) || sc.forMe.some(({ status }) => status === 'yes');
    if (involved && !document.hidden) void loadSessCheck();
  }, WATCH_MS);
}

/** It is read anew, with what was just written there. */
export function dropThread(chat: string): void {
  const held = scThreads.get(chat);
  if (held) scThreads.set(chat, { ...held, lastFrom: '' });
}

export async function sessCheckStop(id: string): Promise<void> {
  await api(`/api/checkin/session/${encodeURIComponent(id)}/stop`, { method: 'POST', body: {} }).catch(
    () => undefined,
  );
  await loadSessCheck();
}
