// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openState } from '../disk.ts';
import { api, failure } from './api.ts';

const sent: [string, RequestInit][] = [];
/**
 * A function, because the body of a Response can be read only once and some tests make several
 * requests.
 */
let answer: () => Response | Promise<Response>;
const left = vi.fn();

beforeEach(() => {
  sent.length = 0;
  localStorage.clear();
  localStorage.setItem('tolvek.token', 'one');
  localStorage.setItem('tolvek.user', '{"id":1}');
  openState();
  vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
    sent.push([path, init]);
    return answer();
  });
  // Both ways of leaving the page end in one mock, so a test can tell that the page was left,
  // whichever was used.
  vi.stubGlobal('location', { pathname: '/app', search: '', replace: left, reload: left });
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  left.mockReset();
  // This flag is assigned directly rather than stubbed, so `unstubAllGlobals` would not take it
  // back.
  globalThis.TOLVEK_FLAG = undefined;
});

const json = (status: number, body: unknown) => () => new Response(JSON.stringify(body), { status });

test.each([
  ['a record', json(200, { rev: 3 }), { rev: 3 }],
  ['nothing', () => new Response(''), {}],
])('an answer of %s', async (_, given, expected) => {
  answer = given;
  expect(await api('/api/state')).toEqual(expected);
});

// The first two share status 503 and differ in the body: only `maintenance` brings up the notice,
// and its note becomes the message. The 502 carries HTML, so there is no message of the server's
// to show.
test.each([
  ['closed for maintenance', json(503, { error: 'maintenance', note: 'Back at noon.' }), 'Back at noon.', 1],
  ['a feature that is off', json(503, { error: 'Not now.', code: 'off' }), 'Not now.', 0],
  ['a failure in between', () => new Response('<html>', { status: 502 }), 'v2.api.unreachable', 0],
])('%s', async (_, given, message, notices) => {
  answer = given;
  const show = vi.fn();
  globalThis.TolvekMaint = { show, check: () => undefined };
  const error = await api('/api/x').catch((e: unknown) => e);
  expect((error as Error).message).toBe(message);
  expect(failure(error).status).toBeGreaterThan(500);
  expect(show).toHaveBeenCalledTimes(notices);
  expect(left).not.toHaveBeenCalled();
});

test('a page that answers in the server’s place has saved nothing, and signs nobody out', async () => {
  const html = (status: number) => () => new Response('<!doctype html>', { status });
  // The HTML with status 200 must fail too, or the caller would take its PUT for stored. The one
  // with 401 must not end the sign-in, since it is not the API's own refusal.
  for (answer of [html(200), html(401)])
    expect(await api('/api/state', { method: 'PUT' }).catch(() => 'failed')).toBe('failed');
  expect(left).not.toHaveBeenCalled();
});

test('no request waits for ever, and a caller may be less patient', async () => {
  answer = json(200, {});
  await api('/api/a');
  const { signal } = new AbortController();
  await api('/api/b', { signal });
  // Without a signal the request gets one; a caller's own is passed on as the very same object.
  expect([sent[0]?.[1].signal instanceof AbortSignal, sent[1]?.[1].signal]).toEqual([true, signal]);
});

test('what is asked goes as JSON with the sign-in, and a caller knows better', async () => {
  answer = json(200, {});
  await api('/api/a', { method: 'POST', body: { n: 1 } });
  // A string body goes out unchanged and the caller's content type wins, but the sign-in is still
  // added.
  await api('/api/b', { method: 'POST', body: 'as it is', headers: { 'Content-Type': 'text/plain' } });
  expect(sent.map(([, { body, headers }]) => [body, headers])).toEqual([
    ['{"n":1}', { 'Content-Type': 'application/json', Authorization: 'Bearer one' }],
    ['as it is', { 'Content-Type': 'text/plain', Authorization: 'Bearer one' }],
  ]);
});

test('a refused sign-in ends it, unless it has been replaced meanwhile', async () => {
  answer = () => {
    // The token changes while the request is under way, so the 401 speaks of 'one' and must leave
    // 'two' alone. The next request is sent with 'two', and its refusal does remove the token and
    // lead to the login page.
    localStorage.setItem('tolvek.token', 'two');
    return new Response('{}', { status: 401 });
  };
  await expect(api('/api/poll')).rejects.toThrow('Signed out');
  expect([localStorage.getItem('tolvek.token'), left.mock.calls.length]).toEqual(['two', 0]);
  answer = json(401, {});
  await expect(api('/api/poll')).rejects.toThrow('Signed out');
  expect([localStorage.getItem('tolvek.token'), left.mock.calls]).toEqual([
    null,
    [['/login.html#signed-out']],
  ]);
});

test('neither the demonstration nor a page of somebody who left asks the server anything', async () => {
  // The page was opened for user 1, so another id in storage means that somebody else has signed
  // in since.
  localStorage.setItem('tolvek.user', '{"id":2}');
  await expect(api('/api/a')).rejects.toThrow();
  expect(left).toHaveBeenCalledOnce();
  localStorage.setItem('tolvek.user', '{"id":1}');
  globalThis.TOLVEK_FLAG = (flag) => flag === 'demo';
  vi.stubGlobal('location', { pathname: '/demo', search: '?tour=1' });
  expect(failure(await api('/api/a').catch((e: unknown) => e)).demo).toBe(true);
  // Both calls were refused before reaching `fetch`; an error alone would not prove that.
  expect(sent).toEqual([]);
});
