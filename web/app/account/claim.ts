// Collects what the server owes. Coins are counted once, however many tabs and devices are open and whichever of them dies
// on the way: the server hears that they are counted only when its own copy of the account holds them.
import { board } from '../base/board.ts';
import { isRecord } from '../base/records.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { catchUp } from '../core/disk.ts';
import { unsent } from '../core/known.ts';
import { lockedBy } from '../core/lease.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { pushCloud } from '../core/sync/exchange.ts';
import { offline } from '../core/sync/network.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { quietly } from '../frame/quietly.ts';
import { paintCoins, requestRender } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { earn } from '../rewards/earn.ts';
import { askWearTitle } from './title.ts';
import { rewardOffer } from './worth.ts';

interface Owed {
  kind: string;
  coins?: unknown;
  title?: unknown;
}

const isOwed = (row: unknown): row is Owed => isRecord(row) && typeof row['kind'] === 'string';
const coinsOf = ({ coins }: Owed): number => (Number.isFinite(coins) ? Math.max(0, coins as number) : 0);

const AGAIN_MS = 5000;
let claiming = false;
let again: ReturnType<typeof setTimeout> | undefined;

/** After the news of the payment. */
const askSoon = (title: string) => setTimeout(() => askWearTitle(title), 900);

/** One save holds the coins, the titles and that they were taken. */
function count(rows: readonly Owed[]): void {
  const fresh = rows.filter(({ kind }) => !S.rewardsGot.includes(kind));
  if (!fresh.length) return;
  const titles = fresh.flatMap(({ title }) => (typeof title === 'string' ? [title] : []));
  const coins = fresh.reduce((sum, row) => sum + coinsOf(row), 0);
  S.rewardsGot = [...new Set([...S.rewardsGot, ...fresh.map(({ kind }) => kind)])];
  S.owned = [...new Set([...S.owned, ...titles])];
  for (const row of fresh) earn({ coins: coinsOf(row) }, { what: `reward ${row.kind}` });
  save({ edit: false });
  quietly(() => paintCoins(true));
  quietly(() => board.track?.('coins_earned', { coins, reason: 'email' }));
  if (coins && !rewardsHidden()) toast(t('success.coinsAdded', { coins }));
  quietly(refreshSettings);
  requestRender();
  for (const title of titles) askSoon(title);
}

/**
 * Never fails: what isn't settled is owed again. While another device is in charge, that one collects, and of several tabs
 * the one that is looked at: the news of it is for somebody.
 */
export async function claimRewards(): Promise<void> {
  if (!token() || demoOn() || offline() || claiming) return;
  clearTimeout(again);
  if (lockedBy() || document.hidden) {
    again = setTimeout(() => void claimRewards(), AGAIN_MS);
    return;
  }
  claiming = true;
  try {
    const { claimed } = await api('/api/rewards/claim', { method: 'POST', body: {} });
    const rows = Array.isArray(claimed) ? claimed.filter(isOwed) : [];
    if (!rows.length) return;
    // Another tab may have counted it a moment ago.
    catchUp();
    count(rows);
    if (unsent()) await pushCloud();
    if (unsent()) return;
    await api('/api/rewards/ack', { method: 'POST', body: { kinds: rows.map(({ kind }) => kind) } });
  } catch {
    // It is offered again.
  } finally {
    claiming = false;
    // The device that was paid may have closed before it could ask.
    askSoon(rewardOffer().title);
  }
}
