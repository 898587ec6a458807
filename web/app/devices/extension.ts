// The browser extension that holds sites shut on a computer: it tells the page that it is there.
import { board } from '../base/board.ts';
import { isRecord } from '../base/records.ts';
import { dev, setDev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp } from '../core/host.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { isVersion } from './versions.ts';

/** It speaks every fifteen seconds. */
const HERE_MS = 120_000;
const FIRST = '1.0.0';

/** The version that is there now; empty when none is. */
export function extVersionHere(): string {
  const { extLinked, extSeen = 0, extVersion, extLine } = dev();
  if (deviceKind() !== 'desktop' || desktopApp() || !extLinked || Date.now() - extSeen > HERE_MS) return '';
  // Before the numbers began anew it said others, which mean nothing now.
  return extLine === 1 ? extVersion || FIRST : '0.0.0';
}

function announced({ origin, data }: MessageEvent<unknown>): void {
  if ((origin && origin !== location.origin) || !isRecord(data) || data['type'] !== 'tolvek.ext.here') return;
  const known = dev().extLinked;
  const { version, line } = data;
  setDev({
    extLinked: true,
    extSeen: Date.now(),
    extVersion: isVersion(version) ? version : '',
    extLine: line === 1 ? 1 : 0,
  });
  if (!known) render();
  quietly(() => board.extAnnounced?.());
}

export const hearExtension = (): void => addEventListener('message', announced);
