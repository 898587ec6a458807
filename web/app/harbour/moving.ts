// The moving sky: each minute the page takes on the colours of its hour.
import { board } from '../base/board.ts';
import { setDev } from '../core/device.ts';
import { quietly } from '../frame/quietly.ts';
import { harbourAmbience } from './plate.ts';
import { harbourWeather, repaintSky } from './weather.ts';

function sceneNow() {
  const sky = globalThis.TOLVEK_SKY;
  if (!sky) return null;
  const sun = quietly(harbourWeather);
  return sky.scene(sky.heldAt() ?? Date.now(), sun?.rise, sun?.set);
}

export function skyTick(): void {
  const scene = sceneNow();
  if (!scene) return;
  globalThis.TOLVEK_SKY?.paint(document.documentElement, scene);
  quietly(() => harbourAmbience(scene));
}

export function startSky(): void {
  quietly(skyTick);
  setInterval(() => {
    if (!document.hidden) quietly(skyTick);
  }, 60_000);
}

/** Turned off, the sky keeps the moment it was turned off at. */
export function setSceneryMoving(on: boolean): void {
  setDev(on ? { sceneryStill: false, sceneAt: null } : { sceneryStill: true, sceneAt: Date.now() });
  skyTick();
  quietly(repaintSky);
  board.refreshSettings?.();
}
