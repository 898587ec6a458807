// What of the account and its switches the picture shows. Every reader is safe on an empty or damaged account.
import { todayStr } from '../base/days.ts';
import { isRecord } from '../base/records.ts';
import { crossingsOn, discoveryOn, placementOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { HARBOUR_DRESS, HARBOUR_LANDMARKS, type HarbourLayout } from './world.ts';

/** The buoys to draw. They stay once made. */
export function landmarkCount(): number {
  if (!crossingsOn() || !Array.isArray(S.crossings)) return 0;
  return Math.min(HARBOUR_LANDMARKS.length, S.crossings.length);
}

/** What was bought for the harbour and is put on: the look of things, never which things are there. */
export interface HarbourDressRecord {
  boat: (typeof HARBOUR_DRESS.boat)[number] | null;
  lamp: (typeof HARBOUR_DRESS.lamp)[number] | null;
  paint: (typeof HARBOUR_DRESS.paint)[number] | null;
  jetty: (typeof HARBOUR_DRESS.jetty)[number][];
}

export function harbourDress(): HarbourDressRecord {
  const worn: Record<string, unknown> = isRecord(S.equipped) ? S.equipped : {};
  const one = <T extends string>(names: readonly T[], value: unknown) =>
    names.find((n) => n === value) ?? null;
  const jetty = Array.isArray(worn['jetty']) ? worn['jetty'] : [];
  return {
    boat: one(HARBOUR_DRESS.boat, worn['boat']),
    lamp: one(HARBOUR_DRESS.lamp, worn['lamp']),
    paint: one(HARBOUR_DRESS.paint, worn['paint']),
    jetty: jetty.flatMap((name) => one(HARBOUR_DRESS.jetty, name) ?? []),
  };
}

/** Gone at midnight: every day starts plain. */
export const discoveryToday = (): boolean =>
  discoveryOn() && isRecord(S.discovery) && S.discovery.date === todayStr();

/** Where the person put things. */
export function harbourLayout(): HarbourLayout {
  const layout = placementOn() && isRecord(S.harbour) ? S.harbour.layout : null;
  return isRecord(layout) ? (layout as HarbourLayout) : {};
}
