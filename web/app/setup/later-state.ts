// What setup has put off, and how far it has come: kept with the account, so that a part is done for all devices.
import { isRecord } from '../base/records.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';

interface LaterState {
  /** The card on Now stays away until then. */
  hideUntil?: number;
  /** This device's part was opened from the list once. */
  deviceShown?: boolean;
  notify?: number;
  care?: number;
}

/** For reading: drawing a list changes nothing. */
export const later = (): Readonly<LaterState> => (isRecord(S.setupLater) ? S.setupLater : {});

export function slState(): LaterState {
  if (!isRecord(S.setupLater)) S.setupLater = {};
  return S.setupLater;
}

export function markLater(part: 'notify' | 'care'): void {
  slState()[part] = present();
  save();
}
