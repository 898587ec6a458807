// Something newer has been published, on the server or as the page itself: the page is loaded again, but never out of
// somebody's hands. And the notice that lies over the application while the product is closed.
import { esc, html } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { API } from '../core/sync/api.ts';
import { quiet } from './busy.ts';
import { momentsAhead } from './moments.ts';
import { nodesOf } from './paint.ts';
import { quietly } from './quietly.ts';
import { toast } from './toast.ts';

const LOOK_MS = 2000;
/** Servers that disagree about their build must not make the page reload for ever. */
const AGAIN_MS = 180_000;
const RELOADED_KEY = 'tolvek.reloadedAt';
const MAINT_MS = 20_000;

let seenBuild: string | null = null;
/** Somebody was told that the page will be loaded again after their session. */
let updatePending = false;
let reloadWatch: ReturnType<typeof setInterval> | null = null;
/** Somebody has asked for it here, which no server can repeat. */
let chosen = false;

function reloaded(): boolean {
  const last = Number(quietly(() => sessionStorage.getItem(RELOADED_KEY))) || 0;
  if (!quiet() || momentsAhead() || (!chosen && Date.now() - last < AGAIN_MS)) return false;
  quietly(() => sessionStorage.setItem(RELOADED_KEY, String(Date.now())));
  location.reload();
  return true;
}

/** Loads the page again once no session runs and nothing lies over the screen: an ending is not cut short. */
export function reloadWhenQuiet(byChoice = false): void {
  chosen ||= byChoice;
  if (reloadWatch) return;
  let calm = false;
  reloadWatch = setInterval(() => {
    // At two looks running: between the parts of an ending the screen is empty for a moment.
    const still = calm;
    calm = quiet() && !momentsAhead();
    if (!still || !reloaded()) return;
    if (reloadWatch) clearInterval(reloadWatch);
    reloadWatch = null;
  }, LOOK_MS);
}

export function applyUpdate(): void {
  if (sess && !updatePending) {
    updatePending = true;
    toast(t('success.updatedRefreshOnEnd'), 6000);
  }
  if (reloadWatch || (!sess && reloaded())) return;
  reloadWhenQuiet();
}

/** Every answer names the server's build. The first one says which this page talks to. */
export function noteBuild(answer: Response): void {
  const build = answer.headers.get('X-Tolvek-Build');
  if (!build || build === seenBuild) return;
  const first = seenBuild === null;
  seenBuild = build;
  if (!first) applyUpdate();
}

let maintTimer: ReturnType<typeof setInterval> | null = null;

/** For a page that lacks its own notice. It has no button: the page comes back by itself. */
export function maintenanceLock(note = ''): void {
  const line = document.getElementById('maintnote');
  if (line) {
    line.textContent = note;
    return;
  }
  const over = document.getElementById('overlays');
  if (!over) return;
  over.append(
    nodesOf(html`<div class="scrim show" id="maintscrim"><section class="sheet show" id="maintsheet" aria-labelledby="mainth">
    <h2 id="mainth">${esc(t('maintenance.title'))}</h2><p id="maintnote">${esc(note || t('v2.maint.soon'))}</p><p>${esc(t('maintenance.body'))}</p></section></div>`),
  );
  maintTimer ??= setInterval(() => void checkMaintenance(), MAINT_MS);
}

async function checkMaintenance(): Promise<void> {
  try {
    const answer = await fetch(`${API()}/api/maintenance`, { cache: 'no-store' });
    const { on, note } = (await answer.json()) as { on?: unknown; note?: unknown };
    if (on === true) {
      maintenanceLock(typeof note === 'string' ? note : '');
      return;
    }
  } catch {
    return; // Out of reach is not open.
  }
  if (maintTimer) clearInterval(maintTimer);
  maintTimer = null;
  location.reload();
}

/** The next load asks for everything anew. */
export const flushCaches = (): void =>
  void quietly(() => navigator.serviceWorker?.controller?.postMessage('tolvek.flush'));
