// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

/**
 * The prefix and 43 characters, exactly the length that the pattern in maint.ts takes.
 */
const PASS = `tv_${'a'.repeat(43)}`;
let sent: { url: string; pass: string | null }[] = [];
let answer: unknown;

/**
 * The module does its work while it is imported, so the address, the base and the stubbed fetch
 * must be in place before that. Resetting the modules makes each call run it afresh.
 */
async function page(hash = '', base = 'https://api.tolvek.example'): Promise<void> {
  vi.resetModules();
  const window = globalThis as unknown as { happyDOM: { setURL(url: string): void } };
  window.happyDOM.setURL(`https://tolvek.example/about?a=1${hash}`);
  globalThis.TOLVEK_API = base;
  vi.stubGlobal('fetch', async (input: RequestInfo | URL, init?: RequestInit) => {
    sent.push({ url: String(input), pass: new Headers(init?.headers).get('X-Tolvek-Pass') });
    return new Response(JSON.stringify(answer));
  });
  await import('./maint.ts');
}
const overlay = () => document.getElementById('tolvek-maint');

beforeEach(() => {
  // Set before the import, so that the module's polling interval runs on the fake clock.
  vi.useFakeTimers();
  localStorage.clear();
  document.body.innerHTML = '<main></main>';
  document.documentElement.removeAttribute('data-maint');
  sent = [];
  answer = { on: false };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('takes a pass out of the address and shows it to our server alone', async () => {
  // The pattern stops after 43 characters, so "more" is no part of the pass that the requests
  // carry.
  await page(`#top&mpass=${PASS}more`);
  expect(location.href).toBe('https://tolvek.example/about?a=1');
  // Drops the poll that the import itself has sent.
  sent = [];
  // The third address begins with the base's text, but not with the base and a slash. The last is
  // on the page's own origin, but outside /api/.
  for (const url of [
    'https://api.tolvek.example/api/state',
    '/api/state',
    'https://api.tolvek.example.evil.example/api/state',
    'https://elsewhere.example/api/state',
    '/locales/de.json',
  ])
    await fetch(url, { headers: { 'X-Own': '1' } });
  expect(sent.map((s) => s.pass)).toEqual([PASS, PASS, null, null, null]);
  // A pass is kept for 12 hours, so at 13 it has run out.
  vi.setSystemTime(Date.now() + 13 * 3_600_000);
  await fetch('/api/state');
  expect(sent.at(-1)?.pass).toBeNull();
});

it('leaves a broken pass in the address', async () => {
  // One character short, so nothing matches and takePass returns before it stores anything or
  // rewrites the address.
  await page(`#mpass=${PASS.slice(0, -1)}`);
  expect(location.hash).toContain('mpass=');
  expect(localStorage.length).toBe(0);
});

it('closes the page with a reason set as text, and opens it again by loading it', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {});
  answer = { on: true, note: 'New <b>engine</b>' };
  await page();
  await vi.waitFor(() => expect(overlay()?.textContent).toContain('New <b>engine</b>'));
  // With the notice already up, show() only replaces the text of the reason.
  globalThis.TolvekMaint?.show('Nearly done');
  expect(overlay()?.querySelector('[data-why]')?.textContent).toBe('Nearly done');
  expect(reload).not.toHaveBeenCalled();
  answer = { on: false };
  // One polling interval: the next answer says that the product is open, and with no changed field
  // the page reloads.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(reload).toHaveBeenCalled();
});

it('takes no words from somebody who was writing', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {});
  // The attribute sets `defaultValue`, so a later change of `value` counts as writing. The second
  // element is inert beforehand and must stay so.
  document.body.innerHTML = '<main><input value="Old"></main><div inert></div>';
  answer = { on: true };
  await page();
  await vi.waitFor(() => expect(overlay()).not.toBeNull());
  (document.querySelector('input') as HTMLInputElement).value = 'Half a thought';
  // What lies beneath hears no Escape, which would close it.
  const heard = vi.fn();
  // The module listens on the window in the capture phase, and so stops the key before it gets
  // here.
  document.addEventListener('keydown', heard);
  overlay()?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  answer = { on: false };
  await vi.advanceTimersByTimeAsync(30_000);
  expect([overlay(), reload.mock.calls.length, heard.mock.calls.length]).toEqual([null, 0, 0]);
  expect([...document.body.children].map((el) => el.hasAttribute('inert'))).toEqual([false, true]);
});

it('keeps a page that must stay open usable, and says that a pass is in use', async () => {
  document.documentElement.setAttribute('data-maint', 'open');
  answer = { on: true };
  await page();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(overlay()).toBeNull();
  // The strip needs both: the server's word that the pass counts, and a pass kept on this device.
  answer = { on: true, pass: true };
  await page(`#mpass=${PASS}`);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(document.getElementById('tolvek-maint-pass')?.textContent).toContain('Your pass holds here until');
});
