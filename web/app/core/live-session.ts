// The account's one running session as the server last told it.
import { deviceId } from './device-kind.ts';

export interface LiveSession {
  /** The device that lays its reminders. */
  ownerId: string;
  /** Its identity everywhere. */
  startTs: number;
  /** How far the server's clock was ahead of the one that its start was read from. */
  ahead?: number | null;
  taskId: string;
  taskName: string;
  plannedSec: number;
  openEnded: boolean;
  paused: boolean;
  pausedMs: number;
  pausedAt: number | null;
  devices: { id: string; label: string }[];
}

export let live: LiveSession | null = null;
export let liveAt = 0;

export function setLive(next: unknown): void {
  const record = next as LiveSession | null | undefined;
  live = record?.startTs ? { ...record, devices: record.devices ?? [] } : null;
  liveAt = Date.now();
}

/** The other devices of the person that are on the account's session. */
export const othersOn = (): string[] =>
  live?.devices.filter(({ id }) => id !== deviceId()).map(({ label }) => label) ?? [];
