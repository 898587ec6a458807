/*
 * Checks which sounds are on offer, where their files are asked for and how a stored volume is
 * read.
 */
import { expect, it } from 'vitest';
import { availableEnvs, ENV_FILE, envById, envName, envVolume, filesPresent } from './sounds.ts';
import { S } from './state.ts';

it('offers a recorded sound only once its file was found', () => {
  const ids = () => availableEnvs().map((e) => e.id);
  expect(ids()).toEqual(['pink', 'brown', 'white', 'rain']);
  // Shared by the whole module and not reset, so forest stays on offer for later tests.
  filesPresent.forest = true;
  expect(ids()).toEqual(['pink', 'brown', 'white', 'rain', 'forest']);
  expect(envName(envById('whale'))).toBe('');
});

it('asks for files at the configured host, read at each call', () => {
  expect(ENV_FILE('rain')).toBe('/audio/rain.mp3');
  globalThis.TOLVEK_ASSET_BASE = 'https://files.example';
  expect(ENV_FILE('rain')).toBe('https://files.example/audio/rain.mp3');
  globalThis.TOLVEK_ASSET_BASE = '';
});

// Text that reads as a number counts; 'loud' becomes NaN and falls back to 0.45.
it.each([
  [2, 1],
  [-1, 0],
  ['0.3', 0.3],
  ['loud', 0.45],
])('a stored volume of %s plays at %s', (stored, played) => {
  S.envVol = stored as number;
  expect(envVolume()).toBe(played);
});
