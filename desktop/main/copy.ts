// Opening without a network: a copy of the site answers at the site's own address, so the page has its storage and its
// sign-in. It answers only while the site doesn't.
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Asked } from '../host.ts';
import { bundledFile, headersFor, isNetDown, isSiteAnswer } from '../lib/offline.ts';
import { isAppUrl } from '../lib/urls.ts';
import { current, demote, update } from '../lib/webcache.ts';
import type { Program } from './program.ts';

const LOAD_PROBE_MS = 5000;
const LOOK_MS = 20_000;
const DEAD_AGAIN_MS = 60_000;
/** A load that another one has replaced. */
const REPLACED = -3;

export function siteCopy(p: Program) {
  const { host, app } = p;
  const base = join(host.folders.data, 'webcache');
  const site = new URL(app).origin;
  let offlineOn = false;
  /** The copy that answers. */
  let folder = '';
  let stopLooking = () => {};
  let liveOwed = false;
  let refreshing = false;
  let revivedAt = Number.NEGATIVE_INFINITY;
  let stopReviving = () => {};

  /** The number of the copy that the program came with. */
  function carried(): number {
    try {
      const { seq } = JSON.parse(readFileSync(join(host.folders.web, 'webbundle.json'), 'utf8'));
      return Number(seq) || 0;
    } catch {
      return 0;
    }
  }

  /** An older copy that was downloaded once must not stand before a newer program's own. */
  const webDir = (): string => {
    const copy = current(base);
    return copy && copy.seq > carried() ? copy.folder : host.folders.web;
  };

  async function siteAnswers(ms?: number): Promise<boolean> {
    if (!host.online()) return false;
    const stop = new AbortController();
    const calm = ms ? host.after(ms, () => stop.abort()) : () => {};
    try {
      const asked = host.fetch(app, { method: 'HEAD', signal: stop.signal });
      return (await asked).status < 500;
    } catch {
      return false;
    } finally {
      calm();
    }
  }

  function answer({ method, address }: Asked) {
    const file = method === 'GET' ? bundledFile(folder, address, app) : null;
    if (!file) return null;
    try {
      const body = readFileSync(file);
      return { headers: headersFor(file, body), body };
    } catch {
      return null;
    }
  }

  function offlineStart(): boolean {
    if (offlineOn) return true;
    folder = webDir();
    if (!existsSync(join(folder, 'app.html'))) return false;
    offlineOn = host.intercept({
      answer: (asked) => answer(asked),
      heard: (address, status) => {
        if (isSiteAnswer(address, app, status)) offlineStop();
      },
    });
    if (offlineOn)
      stopLooking = host.every(LOOK_MS, () => {
        void siteAnswers().then((there) => {
          if (there) offlineStop();
        });
      });
    return offlineOn;
  }

  function offlineStop(): void {
    if (!offlineOn) return;
    offlineOn = false;
    host.intercept(null);
    stopLooking();
    liveOwed = true;
    host.after(1500, liveWhenFree);
    host.after(5000, () => void refreshCopy());
  }

  /** The page loads itself again when nobody is in the middle of something. An older one is loaded. */
  function liveWhenFree(): void {
    if (!liveOwed || offlineOn || p.widget.session || !p.main) return;
    liveOwed = false;
    const { main } = p;
    const asked = `typeof globalThis.reloadWhenQuiet === 'function' && (reloadWhenQuiet(), true)`;
    void main
      .run(asked)
      .catch(() => false)
      .then((heard) => {
        if (heard !== true) main.load(app);
      });
  }

  async function refreshCopy(): Promise<void> {
    if (refreshing || offlineOn || !host.online()) return;
    refreshing = true;
    const get = async (address: string): Promise<Response> => {
      if (!address.startsWith(`${site}/`)) throw new Error('host');
      const answer = await host.fetch(address);
      if (!answer.ok) throw new Error(`status ${answer.status}`);
      return answer;
    };
    try {
      const io = {
        text: async (address: string) => (await get(address)).text(),
        bytes: async (address: string) => new Uint8Array(await (await get(address)).arrayBuffer()),
      };
      await update(base, site, host.version, io, carried(), host.now());
    } catch {
      // The copy that is there stays.
    }
    refreshing = false;
  }

  function offlineNotice(): void {
    const { main } = p;
    if (!main) return;
    const retry = () => {
      if (!offlineOn) stopLooking();
      main.load(app);
    };
    p.openPage(main, 'offline', {}, { retry });
    // It says that Tolvek opens by itself. The system doesn't tell of every connection that comes back.
    if (offlineOn) return;
    stopLooking();
    stopLooking = host.every(LOOK_MS, () => {
      void siteAnswers().then((there) => {
        if (there) retry();
      });
    });
  }

  return {
    liveWhenFree,
    refreshCopy,
    async firstLoad(): Promise<void> {
      await host.forgetWorkers(site).catch(() => undefined);
      if (!(await siteAnswers(LOAD_PROBE_MS))) offlineStart();
      p.main?.load(app);
    },
    loadFailed(code: number, address: string): void {
      if (code === REPLACED) return;
      if (isNetDown(code) && !offlineOn && offlineStart())
        p.main?.load(isAppUrl(address, app) ? address : app);
      else offlineNotice();
    },
    /** At most once a minute: a page that dies at once would do so for ever. */
    pageDied(): void {
      const older = offlineOn && demote(base);
      if (older) folder = webDir();
      stopReviving();
      stopReviving = host.after(Math.max(500, older ? 0 : revivedAt + DEAD_AGAIN_MS - host.now()), () => {
        revivedAt = host.now();
        p.main?.load(app);
      });
    },
  } satisfies Partial<Program>;
}
