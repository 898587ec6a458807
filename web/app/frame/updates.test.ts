// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { setSess } from '../core/running.ts';
import { stateAhead } from './newer.ts';
import { noteBuild } from './updates.ts';

const reload = vi.fn();
const build = (name: string) => noteBuild(new Response('', { headers: { 'X-Tolvek-Build': name } }));
const said = () => document.getElementById('toast')?.textContent;

beforeEach(() => {
  // Faked timers replace Date too, so advancing them also ages the reload time that updates.ts
  // compares with the clock.
  vi.useFakeTimers();
  // The spy is shared by both tests, and so is the modules' state, such as the build last seen;
  // only the count starts anew.
  reload.mockClear();
  vi.stubGlobal('location', { reload });
  document.body.innerHTML = '<div id="overlays"></div><input id="in">';
});

test('a newer build waits for the end of a session, for what lies over the screen and for who is writing', () => {
  build('a');
  noteBuild(new Response(''));
  expect(reload).not.toHaveBeenCalled();
  setSess({ taskId: 't' } as never);
  build('b');
  // The watch already runs, so this only moves the build last seen to "c", which makes the later
  // "b" news again.
  build('c');
  expect(said()).toBe('success.updatedRefreshOnEnd');
  const over = document.getElementById('overlays') as HTMLElement;
  over.append(document.createElement('div'));
  setSess(null);
  vi.advanceTimersByTime(60_000);
  over.replaceChildren();
  document.getElementById('in')?.focus();
  vi.advanceTimersByTime(60_000);
  expect(reload).not.toHaveBeenCalled();
  document.getElementById('in')?.blur();
  // Two looks, 2000 ms apart: the first finds calm, the second reloads.
  vi.advanceTimersByTime(4000);
  expect(reload).toHaveBeenCalledOnce();
  // Two servers that disagree.
  build('b');
  // Each look is refused, as the last reload is under 180 seconds old.
  vi.advanceTimersByTime(60_000);
  expect(reload).toHaveBeenCalledOnce();
  // 240 seconds in all; the look at 180 reloads and ends the watch.
  vi.advanceTimersByTime(180_000);
  expect(reload).toHaveBeenCalledTimes(2);
});

test('newer code that has saved the account waits for the same quiet', () => {
  document.getElementById('in')?.focus();
  stateAhead();
  vi.advanceTimersByTime(60_000);
  expect(reload).not.toHaveBeenCalled();
  document.getElementById('in')?.blur();
  vi.advanceTimersByTime(60_000);
  expect(reload).toHaveBeenCalledOnce();
});
