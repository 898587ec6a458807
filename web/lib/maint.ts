// The maintenance notice: while the product is closed every page says so, and comes back by itself. It carries
// its own markup and styles, so that a page whose stylesheets failed to load can still say it.
import english from '../locales/en/v2/maint.ts';

const POLL_MS = 30_000;
const PASS_MS = 12 * 3_600_000;
const PASS_KEY = 'tolvek.maintPass';
const PASS = 'tv_[A-Za-z0-9_-]{43}';
const OVERLAY = 'tolvek-maint';
const STRIP = 'tolvek-maint-pass';
const TOP = 2_147_483_647;

const base = globalThis.TOLVEK_API ?? '';

function say(name: keyof typeof english, values?: Record<string, string>): string {
  const key = `v2.maint.${name}`;
  if (globalThis.I18N) return globalThis.I18N.t(key, values);
  return english[name].replace(/\{(\w+)\}/g, (slot, at: string) => values?.[at] ?? slot);
}

interface Pass {
  t: string;
  /** When this device stops using it. */
  until: number;
}

function forgetPass(): void {
  try {
    localStorage.removeItem(PASS_KEY);
  } catch {
    // Nothing is kept where nothing can be.
  }
}

function keptPass(): Pass | undefined {
  try {
    const kept = JSON.parse(localStorage.getItem(PASS_KEY) ?? 'null') as Partial<Pass> | null;
    if (kept?.t && typeof kept.until === 'number' && kept.until > Date.now()) return kept as Pass;
    if (kept) forgetPass();
  } catch {
    // No store, or no record.
  }
  return undefined;
}

/** An operator's pass comes in the address and leaves it at once. */
function takePass(): void {
  const token = new RegExp(`^#(?:.*&)?mpass=(${PASS})`).exec(location.hash)?.[1];
  if (!token) return;
  try {
    localStorage.setItem(PASS_KEY, JSON.stringify({ t: token, until: Date.now() + PASS_MS }));
  } catch {
    // The pass is not kept.
  }
  history.replaceState(history.state, '', location.pathname + location.search);
}

/** Whether a request goes to our server, and so may carry the pass. */
function toServer(input: RequestInfo | URL): boolean {
  try {
    const url = new URL(input instanceof Request ? input.url : String(input), location.href);
    if (base && `${url.href}/`.startsWith(`${base}/`)) return true;
    return url.origin === location.origin && url.pathname.startsWith('/api/');
  } catch {
    return false;
  }
}

function wrapRequests(): void {
  const plain = globalThis.fetch as typeof fetch & { tolvekPass?: true };
  if (!plain || plain.tolvekPass) return;
  const wrapped: typeof plain = (input, init) => {
    const pass = toServer(input) ? keptPass() : undefined;
    if (!pass) return plain.call(globalThis, input, init);
    const headers = new Headers(init?.headers ?? (input instanceof Request ? input.headers : undefined));
    headers.set('X-Tolvek-Pass', pass.t);
    return plain.call(globalThis, input, { ...init, headers });
  };
  wrapped.tolvekPass = true;
  globalThis.fetch = wrapped;
}

function make(tag: string, style: string, text = ''): HTMLElement {
  const el = document.createElement(tag);
  el.style.cssText = style;
  if (text) el.textContent = text;
  return el;
}

const FONT = 'font-family:var(--font-ui,system-ui,sans-serif);';
const INK = 'color:var(--ink,#1c2b3a);';
const SOFT = 'color:var(--ink-soft,#41525f);';

function overlay(reason: string): HTMLElement {
  const over = make(
    'div',
    `position:fixed;inset:0;z-index:${TOP};overflow:auto;display:flex;padding:24px;box-sizing:border-box;` +
      `background:var(--ground,#f8fafc);line-height:1.5;font-size:1.0625rem;${INK}${FONT}`,
  );
  over.id = OVERLAY;
  over.tabIndex = -1;
  const column = make('div', 'margin:auto;width:100%;max-width:460px;text-align:center;');
  const icon = make('img', 'width:56px;height:56px;border-radius:14px;display:block;margin:0 auto 20px;');
  icon.setAttribute('src', '/icon.png');
  icon.setAttribute('alt', '');
  const title = make(
    'p',
    'margin:0 0 12px;font-family:var(--display,system-ui,sans-serif);font-size:1.625rem;font-weight:650;line-height:1.2;',
    say('title'),
  );
  title.setAttribute('role', 'heading');
  title.setAttribute('aria-level', '1');
  column.append(icon, title, make('p', `margin:0;${SOFT}`, say('body')));
  if (reason) {
    const box = make(
      'div',
      'margin:24px 0 0;padding:16px;border-radius:14px;text-align:left;background:var(--surface-2,#eef2f6);',
    );
    const why = make('p', 'margin:0;white-space:pre-line;overflow-wrap:anywhere;', reason);
    why.setAttribute('data-why', '');
    box.append(
      make(
        'p',
        'margin:0 0 4px;font-size:.8125rem;letter-spacing:.06em;text-transform:uppercase;color:var(--ink-mute,#5b6b78);',
        say('reason'),
      ),
      why,
    );
    column.append(box);
  }
  over.append(column);
  return over;
}

/** What the notice closed: all of the page that was open. */
let closed: Element[] = [];

function show(reason = ''): void {
  const root = document.documentElement;
  if (root.getAttribute('data-maint') === 'open') return;
  const up = document.getElementById(OVERLAY);
  if (up) {
    const why = up.querySelector('[data-why]');
    if (why && why.textContent !== reason) why.textContent = reason;
    return;
  }
  if (!document.body) {
    document.addEventListener('DOMContentLoaded', () => show(reason), { once: true });
    return;
  }
  // Nothing beneath can be reached by keyboard either.
  closed = [...document.body.children].filter((el) => !el.hasAttribute('inert'));
  for (const el of closed) el.setAttribute('inert', '');
  const over = overlay(reason);
  document.body.append(over);
  root.style.overflow = 'hidden';
  over.focus({ preventScroll: true });
}

/** Escape would close what lies beneath, with the words in it. */
function keepKeys(event: KeyboardEvent): void {
  if (!document.getElementById(OVERLAY)) return;
  event.stopImmediatePropagation();
  if (event.key === 'Escape') event.preventDefault();
}

/** Somebody was writing when the product was closed. */
const written = (): boolean =>
  [...document.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input, textarea')].some(
    ({ value, defaultValue }) => value !== defaultValue,
  );

/** The page comes back by being loaded again, or, where words would be lost by that, as it was. */
function open(): void {
  const over = document.getElementById(OVERLAY);
  if (!over) return;
  if (!written()) {
    location.reload();
    return;
  }
  over.remove();
  for (const el of closed) el.removeAttribute('inert');
  document.documentElement.style.overflow = '';
}

function showStrip(pass: Pass): void {
  if (!document.body || document.getElementById(STRIP)) return;
  const strip = make(
    'div',
    `position:fixed;left:0;right:0;bottom:0;z-index:${TOP - 1};display:flex;gap:12px;line-height:1.35;` +
      'align-items:center;justify-content:center;padding:4px 16px calc(4px + env(safe-area-inset-bottom,0px));' +
      `background:var(--lamp-wash,#fbf0da);color:var(--lamp-ink,#6b4a12);font-size:.9375rem;${FONT}`,
  );
  strip.id = STRIP;
  strip.setAttribute('role', 'status');
  const time = new Date(pass.until).toLocaleTimeString(globalThis.I18N?.getLocale() ?? 'en-GB', {
    hour: '2-digit',
    minute: '2-digit',
  });
  const leave = make(
    'button',
    'min-height:44px;padding:0 12px;border:0;background:none;color:inherit;font:inherit;font-weight:650;' +
      'text-decoration:underline;cursor:pointer;',
    say('passLeave'),
  );
  leave.setAttribute('type', 'button');
  leave.addEventListener('click', () => {
    forgetPass();
    location.reload();
  });
  strip.append(make('span', '', say('passOn', { time })), leave);
  document.body.append(strip);
  // The page's own controls at this edge stand on the strip.
  document.documentElement.style.setProperty('--below', `${strip.offsetHeight}px`);
}

function removeStrip(): void {
  document.getElementById(STRIP)?.remove();
  document.documentElement.style.removeProperty('--below');
}

async function poll(): Promise<void> {
  let answer: { on?: unknown; pass?: unknown; note?: unknown };
  try {
    answer = await (await fetch(`${base}/api/maintenance`, { cache: 'no-store' })).json();
  } catch {
    return; // Out of reach is not closed.
  }
  if (typeof answer !== 'object' || answer === null) return;
  const on = answer.on === true;
  const pass = keptPass();
  if (on && answer.pass === true && pass) {
    showStrip(pass);
    return;
  }
  if (on && pass) forgetPass();
  removeStrip();
  if (on) show(typeof answer.note === 'string' ? answer.note : '');
  else open();
}

const check = (): void => void poll();

takePass();
wrapRequests();
// This script is the page's first: nobody hears a key before it.
for (const name of ['keydown', 'keyup', 'keypress'] as const) addEventListener(name, keepKeys, true);
globalThis.TolvekMaint = { show, check };
check();
setInterval(check, POLL_MS);
document.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible') check();
});
