// What an address and the updates are still worth. Every screen that speaks of coins for them asks here, so that none
// promises what has been paid, nor anything to somebody who hides rewards.
import { isRecord } from '../base/records.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor, token } from '../core/device.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { acct } from './record.ts';

export type RewardKind = 'email_verified' | 'email_updates';

interface Offer {
  emailCoins: number;
  updatesCoins: number;
  total: number;
  title: string;
}

interface RewardInfo {
  offer?: Offer;
  rewards?: { kind?: unknown; acked_at?: unknown }[];
}

/** The server's amounts, until it has said them. */
const EMAIL_REWARD_COINS = 150;
const UPDATES_REWARD_COINS = 100;
const EMAIL_REWARD_TITLE = 'ti_anchored';
const USUAL: Offer = {
  emailCoins: EMAIL_REWARD_COINS,
  updatesCoins: UPDATES_REWARD_COINS,
  total: EMAIL_REWARD_COINS + UPDATES_REWARD_COINS,
  title: EMAIL_REWARD_TITLE,
};

let rewardInfo: RewardInfo | null = null;

export function setRewardInfo(info: RewardInfo | null): void {
  rewardInfo = info;
}

/** A failed request keeps the last answer. */
export async function loadRewards(): Promise<RewardInfo | null> {
  if (!token() || demoOn() || offline()) return null;
  try {
    const answer = await api('/api/rewards');
    const { offer, rewards } = answer;
    setRewardInfo({
      ...(isRecord(offer) && { offer: { ...USUAL, ...offer } }),
      rewards: Array.isArray(rewards) ? rewards.filter(isRecord) : [],
    });
    return rewardInfo;
  } catch {
    return null;
  }
}

export const rewardOffer = (): Offer => rewardInfo?.offer ?? USUAL;

/** Counted here, or settled on the server. What was only handed to a device may never have been counted. */
export const rewardPaid = (kind: RewardKind): boolean =>
  S.rewardsGot.includes(kind) || !!rewardInfo?.rewards?.some((row) => row.kind === kind && row.acked_at);

/** Updates are on, or wait for the link. */
export const updatesAsked = (): boolean => !!(acct?.marketing || acct?.marketing_pending);

/** Coins for the address that can still be had. */
export const emailWorth = (): number =>
  rewardsHidden() || rewardPaid('email_verified') ? 0 : rewardOffer().emailCoins;

/** The same for the updates, of which nobody under extra protection hears. */
export const updatesWorth = (): number =>
  isMinor() || rewardsHidden() || rewardPaid('email_updates') ? 0 : rewardOffer().updatesCoins;

export const rewardOutstanding = (): number => emailWorth() + updatesWorth();

/** What opening the link in the mail pays now: it confirms the address, and the updates if they were asked for. */
export const confirmWorth = (): number => emailWorth() + (updatesAsked() ? updatesWorth() : 0);

export type OfferCase = 'none' | 'both' | 'email' | 'updates';

/** Which offer fits the account. Nothing when there is none, or when the account isn't known yet. */
export function emailOfferCase(): OfferCase | null {
  if (!acct) return null;
  if (!acct.email) return 'none';
  if (!acct.email_verified) return updatesAsked() && !isMinor() ? 'both' : 'email';
  return !updatesAsked() && updatesWorth() ? 'updates' : null;
}
