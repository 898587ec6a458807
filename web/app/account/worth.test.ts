// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test } from 'vitest';
import { setUser } from '../core/device.ts';
import { openState } from '../core/disk.ts';
import { S } from '../core/state.ts';
import { emailNagHTML } from './bar.ts';
import { rewardCardHTML } from './card.ts';
import { emailOfferHTML } from './offer.ts';
import { type AccountRecord, setAcct } from './record.ts';
import { confirmWorth, emailOfferCase, rewardOutstanding, setRewardInfo } from './worth.ts';

// The reward info lives in the module and outlasts a test. Set to null, it makes rewardOffer()
// fall back to the usual 150 and 100 coins.
beforeEach(() => {
  localStorage.clear();
  setUser({ id: 1, username: 'ana' });
  openState();
  setRewardInfo(null);
});

const email = 'a@example.org';
const [open, sure] = [
  { email, email_verified: false },
  { email, email_verified: true },
];

/**
 * `got` goes into S.rewardsGot, `now` is confirmWorth() and `all` is rewardOutstanding(). An
 * unconfirmed address without updates gives 150 now, as the link would confirm the address alone,
 * and 250 in all; once updates wait for the same link, now is 250 too. The offer follows the
 * account before the coins: no address is 'none' even when all is paid, while a confirmed address
 * gets 'updates' only if they still pay.
 */
const CASES: [
  what: string,
  account: AccountRecord,
  got: string[],
  offer: string | null,
  now: number,
  all: number,
][] = [
  ['no address', {}, [], 'none', 150, 250],
  ['no address, all paid before', {}, ['email_verified', 'email_updates'], 'none', 0, 0],
  ['unconfirmed', open, [], 'email', 150, 250],
  ['unconfirmed, updates wait', { ...open, marketing_pending: true }, [], 'both', 250, 250],
  ['another address after the first was paid', open, ['email_verified'], 'email', 0, 100],
  ['confirmed', sure, ['email_verified'], 'updates', 0, 100],
  ['confirmed, updates wait', { ...sure, marketing_pending: true }, ['email_verified'], null, 100, 100],
  ['confirmed, updates paid and off', sure, ['email_verified', 'email_updates'], null, 0, 0],
];

test.each(CASES)('%s: what is offered, and what it is worth', (_, account, got, offer, now, all) => {
  setAcct(account);
  S.rewardsGot = got;
  expect([emailOfferCase(), confirmWorth(), rewardOutstanding()]).toEqual([offer, now, all]);
  // A null offer joins as an empty text, so the offer is drawn only where there is one.
  const text = [emailNagHTML(), rewardCardHTML(), offer && emailOfferHTML(emailOfferCase()!)].join(' ');
  // Checked only in the rows where nothing is left to earn; the others may name their coins.
  if (!all) expect(text).not.toMatch(/brings|worth/);
});

test.each([open, {}, sure])(
  'rewards are hidden: nobody is paid for an address, nor for updates',
  (account) => {
    setAcct(account);
    S.rewardsHidden = true;
    const text = [emailNagHTML(), rewardCardHTML(), emailOfferHTML('none'), emailOfferHTML('email')].join(
      ' ',
    );
    expect(text).not.toMatch(/coins|title you|worth/i);
    // Hiding makes updatesWorth() 0, so the confirmed account falls through to null, while the
    // other two keep 'email' and 'none'.
    expect(emailOfferCase()).not.toBe('updates');
  },
);

test('only what the server has settled counts as paid, not what it handed out', () => {
  setAcct(open);
  // A row without acked_at was only handed out, so the address still counts as unpaid. No offer is
  // given either, so the amount stays the usual 150.
  setRewardInfo({ rewards: [{ kind: 'email_verified' }] });
  expect(confirmWorth()).toBe(150);
  setRewardInfo({ rewards: [{ kind: 'email_verified', acked_at: '2026-07-06T09:00:00Z' }] });
  expect(confirmWorth()).toBe(0);
});

test('under extra protection nothing speaks of updates or counts their coins', () => {
  // For a minor updatesWorth() is 0 and 'both' turns into 'email', even where the account has
  // updates waiting. The address itself still pays, which is why 150 is not among the forbidden
  // words below.
  setUser({ id: 1, username: 'ana', isMinor: true });
  for (const [, account] of CASES) {
    setAcct(account);
    const which = emailOfferCase();
    const text = [emailNagHTML(), rewardCardHTML(), which && emailOfferHTML(which)].join(' ');
    expect(text).not.toMatch(/updates|subscri|250|100/i);
  }
});
