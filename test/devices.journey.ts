// The application at home on a phone, an iPhone and a computer: test/host.ts stands in for them.
import { strict as assert } from 'node:assert';
import type { Held } from '../server/host.ts';
import { type Ground, journey, until } from './kit.ts';

/** What the device holds. */
const held = ({ ask }: Ground, host = 'android') => ask<Held>('GET', `/test/host?host=${host}`);

journey('a phone shows its own picture until the first screen stands', async (ground) => {
  await ground.page.goto('/app?host=android');
  await until('the picture to go', async () =>
    (await held(ground)).told.some(({ plugin, verb }) => plugin === 'SplashScreen' && verb === 'hide'),
  );
  const root = ground.page.locator('html');
  assert.equal(await root.getAttribute('data-native'), '1');
  await ground.page.goto('/app?host=');
  assert.equal(await root.getAttribute('data-native'), null);
});
