// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { dev, setDev } from '../core/device.ts';
import { openState } from '../core/disk.ts';
import { signOutAnyway } from './sign-out.ts';

afterEach(() => vi.unstubAllGlobals());

test('nothing of the person arrives here after they signed out, even when the server could not be told', async () => {
  localStorage.setItem('tolvek.token', 't');
  localStorage.setItem('tolvek.user', '{"id":1}');
  // The token and user are stored first so that somebody is signed in when the state opens.
  openState();
  setDev({
    pushOn: true,
    pushEp: 'https://push.example/1',
    pushToldOn: '2026-07-06',
    theme: 'dark',
    deviceId: 'd',
  });
  // The request is noted before it fails, so the test sees what was asked although wayOut()
  // swallows the rejection and goes on.
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (path: string, { body }: RequestInit) => {
    asked.push(`${path} ${body}`);
    throw new TypeError('Failed to fetch');
  });
  const [close, unsubscribe, replace, sendBeacon] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  const registration = {
    getNotifications: async () => [{ close }],
    pushManager: { getSubscription: async () => ({ unsubscribe }) },
  };
  vi.stubGlobal('navigator', {
    sendBeacon,
    serviceWorker: { getRegistration: async () => registration },
  });
  vi.stubGlobal('location', { pathname: '/app', search: '', replace });
  // Nothing is returned to await, so the test polls for replace(), which comes from leave(), the
  // last step of wayOut().
  signOutAnyway('here');
  await vi.waitFor(() => expect(replace).toHaveBeenCalledWith('/login.html'));
  // The endpoint is still in the body because endSignIn() reads it before forgetAccount() runs.
  expect(asked).toEqual(['/api/auth/signout {"endpoint":"https://push.example/1"}']);
  expect(sendBeacon).toHaveBeenCalledWith('/api/state/release', expect.any(Blob));
  // The failed request doesn't stop silence(): the notice is closed and the push subscription
  // ended, once each.
  expect([close, unsubscribe].map((done) => done.mock.calls.length)).toEqual([1, 1]);
  expect(dev()).toEqual({ theme: 'dark', deviceId: 'd' });
});
