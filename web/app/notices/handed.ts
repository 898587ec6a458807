// The lines of a session and a break while this page is put away: the server says them to this browser, and hears when
// the page is back.

import { dev, setDev, token } from '../core/device.ts';
import { uid } from '../core/ids.ts';
import { api } from '../core/sync/api.ts';
import type { Screen } from '../session/said.ts';
import { pushPlanOn } from './subscribe.ts';

const KEYS = { focus: 'sessPingKey', break: 'brkPingKey' } as const;

interface HandedLine {
  /** Minutes from now. */
  m: number;
  key: string;
}

/** One after the other: what is taken back must not be overtaken by what was handed over. */
let last: Promise<unknown> = Promise.resolve();

export function handOver(
  kind: Screen,
  plan: readonly HandedLine[],
  about: { startTs: number | null; task: string; every: unknown; openEnded: boolean },
): void {
  if (!plan.length || !pushPlanOn()) return;
  const key = `${uid()}${Date.now().toString(36)}`;
  setDev({ [KEYS[kind]]: key });
  const minutes = Math.round(Math.max(...plan.map(({ m }) => m)));
  const task = about.task.slice(0, 60);
  const body = { ...about, key, minutes, task, plan, kind, showTask: !!task };
  last = api('/api/session/reminders', { method: 'POST', body, keepalive: true }).catch(() => undefined);
}

/** Without a key nothing was handed over. */
export function takeBackHanded(kind: Screen): void {
  const key = dev()[KEYS[kind]];
  if (!key) return;
  setDev({ [KEYS[kind]]: null });
  if (!token()) return;
  const clear = () => api('/api/session/reminders/clear', { method: 'POST', body: { key }, keepalive: true });
  last = last.then(clear).catch(() => undefined);
}
