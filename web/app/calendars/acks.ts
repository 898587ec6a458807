// Changes from a connected calendar that were made here and that the server hasn't been told of yet. The device keeps them:
// until they are told, the server goes on offering them.
import { dev, setDev } from '../core/device.ts';

const ACKS_MAX = 400;

export const calAcks = (): readonly string[] => dev().calAcks ?? [];

export function calAck(key: string): void {
  const acks = calAcks();
  if (!acks.includes(key)) setDev({ calAcks: [...acks, key].slice(-ACKS_MAX) });
}

/** The server has heard of these. */
export function dropAcks(told: readonly string[]): void {
  if (told.length) setDev({ calAcks: calAcks().filter((key) => !told.includes(key)) });
}
