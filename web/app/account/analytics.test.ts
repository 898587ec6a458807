// @vitest-environment happy-dom
// @vitest-environment-options {"url": "https://tolvek.example/app"}
import '../../lib/brand.ts';
import { afterEach, expect, test, vi } from 'vitest';
import { setToken, setUser } from '../core/device.ts';
import { gaFromTrack, gaPage, gaSync, gaTrack } from './analytics.ts';
import { setAcct } from './record.ts';

afterEach(() => vi.unstubAllGlobals());

test('only listed events with listed values are reported, and nothing after a no', () => {
  const page = globalThis as { dataLayer?: ArrayLike<unknown>[] };
  // `gtag` queues its `arguments` objects, which aren't arrays, so each is turned into one before
  // it is taken apart. Entries such as `consent`, `set` and `config` fall out here.
  const sent = () =>
    (page.dataLayer ?? [])
      .map((args) => Array.from(args))
      .flatMap(([what, name, values]) => (what === 'event' ? [[name, values]] : []));
  const script = vi.spyOn(document.head, 'append').mockReturnValue();
  setToken('t');
  setUser({ id: 1 });
  setAcct({ ga_consent: true });
  gaSync();
  // Without an id `gaSync` returns at once: there is neither a queue nor a script.
  expect([page.dataLayer, script.mock.calls]).toEqual([undefined, []]);

  vi.stubGlobal('TOLVEK_GA_ID', 'G-ABCD1234');
  gaSync();
  gaPage('now');
  gaPage('settings');
  gaPage('plan');
  // `settings` isn't a listed screen and adds no view.
  expect(sent().map(([name]) => name)).toEqual(['page_view', 'page_view']);
  page.dataLayer = [];
  gaTrack('calendar_connected', { calendar_provider: 'my own', name: 'Anna' });
  gaTrack('hello');
  gaFromTrack('task_added', { count: 51 });
  gaFromTrack('task_added', { count: 0 });
  gaFromTrack('task_added', { manual: true, cat: 'Study' });
  // A value outside its list is dropped while its event still goes, as with `my own` and 51. A
  // count of 0 sends no event at all, and a manual task counts as 1 whatever else came with it.
  expect(sent()).toEqual([
    ['calendar_connected', { platform: 'web' }],
    ['task_created', { entry_method: 'message', platform: 'web' }],
    ['task_created', { entry_method: 'manual', count: 1, platform: 'web' }],
  ]);
  // biome-ignore lint/suspicious/noDocumentCookie: as the tag does
  document.cookie = '_ga=1; path=/';
  setAcct({ ga_consent: false });
  // With a no on record this runs `gaStop`, which expires the cookie set above and marks the tag
  // as not loaded.
  gaSync();
  page.dataLayer = [];
  gaPage('now');
  gaTrack('task_completed');
  expect([document.cookie, sent()]).toEqual(['', []]);
});
