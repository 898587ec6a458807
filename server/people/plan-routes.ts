// The routes of what people do together. Each change is told to everybody on the plan.

import { accountOf, isProtected } from '../accounts/accounts.ts';
import { type Fields, flag, id as idIn, ids, instant, maybeText, number, text } from '../base/fields.ts';
import { offsetOf } from '../base/local.ts';
import { badInput, notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { areApart } from './blocks.ts';
import { areLinked, linksOf } from './buddies.ts';
import { isFree, slotsFor, weeksOf } from './free-time.ts';
import { remindOfPlans, tellOfPlan } from './plan-notes.ts';
import {
  addPlan,
  answerPlan,
  callOff,
  endForgottenSails,
  everybodyOn,
  finishPlan,
  isAsking,
  isSailing,
  movePlan,
  type Plan,
  partWays,
  pausePlan,
  planFor,
  planOf,
  plansOf,
  planWith,
} from './plans.ts';

const TITLE_MAX = 80;
const LINK_MAX = 500;
const LINK = /^https?:\/\/[^\s<>"'`]+$/i;
const MOST_PEOPLE = 10;
const MOST_PLANS = 100;
const MIN = 60_000;
const YEAR = 366 * 24 * 60 * MIN;
const MIN_MINS = 15;
const MAX_MINS = 600;

export function planRoutes(routes: Routes, services: Services): void {
  const { store, clock, live, kept } = services;
  endForgottenSails(services);
  remindOfPlans(services);

  kept.push({
    take: (account) => ({
      plans: plansOf(services, account).map((plan) => planFor(services, plan, account)),
    }),
    part: (account) => {
      const told = partWays(services, account, null);
      return () => live.hint(told, 'plans');
    },
    renamed: (account) => {
      const on = plansOf(services, account).flatMap(({ id }) => everybodyOn(services, id));
      live.hint(on, 'plans');
    },
  });

  const late = () => new Refusal(409, 'v2.server.planLate', 'late');
  const readPlan = (account: number, id: number): Plan => {
    const plan = planOf(services, account, id);
    if (!plan) throw notFound();
    return plan;
  };

  /** Those who are asked know whoever asks them, and nobody meets somebody they have blocked. */
  const checkLinked = (account: number, others: readonly number[]) => {
    if (!areLinked(services, account, others)) throw new Refusal(403, 'v2.server.notLinked', 'notLinked');
    if (areApart(services, [account, ...others])) throw new Refusal(403, 'v2.server.chatGroup', 'blocked');
  };
  const lengthOf = (body: Fields) => Math.round(number(body, 'mins', MIN_MINS, MAX_MINS));
  /** From now on, a year ahead at most. */
  const timeOf = (body: Fields) => {
    const at = instant(body, 'at');
    const now = clock.now();
    if (at < now - MIN || at > now + YEAR) throw badInput();
    return at;
  };

  /** A change of one plan by somebody on it. `work` says false when nothing changed, and then nobody is told. */
  const change = (path: string, work: (plan: Plan, account: number, body: Fields) => unknown) =>
    routes.signed('POST', `/api/plans/${path}`, async ({ account, body }) => {
      const id = idIn(body, 'id');
      const before = readPlan(account, id);
      const changed = await store.write(() => work(readPlan(account, id), account, body) !== false);
      if (changed) {
        live.hint(everybodyOn(services, id), 'plans');
        tellOfPlan(services, before, id, account);
      }
      return path === 'answer' || path === 'reschedule' ? { state: readPlan(account, id).state } : {};
    });

  routes.signed('GET', '/api/plans', ({ account }) => ({
    plans: plansOf(services, account).map((plan) => planFor(services, plan, account)),
  }));

  routes.signed('GET', '/api/plans/:id{[0-9]{1,15}}', ({ account, param }) => ({
    plan: planFor(services, readPlan(account, Number(param('id'))), account),
  }));

  /** When those whom somebody is linked with have time, and not what they do else. */
  routes.signed('GET', '/api/buddies/free', ({ account }) => ({
    buddies: linksOf(services, account)
      .filter(({ state }) => state === 'linked')
      .flatMap(({ other: id }) =>
        weeksOf(services, [id]).map(({ busy, window, clock: zone }) => ({
          id,
          spans: busy.map((span) => span.map((at) => new Date(at).toISOString())),
          window,
          tzMin: offsetOf(zone, clock.now()),
        })),
      ),
  }));

  routes.signed('POST', '/api/plans/check', ({ account, body }) => {
    const others = ids(body, 'with', MOST_PEOPLE);
    checkLinked(account, others);
    const mins = lengthOf(body);
    const tzMin = number(body, 'tzMin', -16 * 60, 16 * 60);
    const at = body['at'] === null || body['at'] === undefined ? null : timeOf(body);
    const weeks = weeksOf(services, [account, ...others]);
    const busy = at === null ? [] : weeks.filter((week) => !isFree(week, at, at + mins * MIN));
    return {
      free: at !== null && !busy.length,
      busy: busy.map(({ username }) => username),
      slots: slotsFor(weeks, clock.now(), mins, tzMin).map((slot) => new Date(slot).toISOString()),
    };
  });

  routes.signed('POST', '/api/plans', async ({ account, body }) => {
    const others = ids(body, 'with', MOST_PEOPLE);
    const title = text(body, 'title', 1, 1000).trim().slice(0, TITLE_MAX);
    const mins = lengthOf(body);
    if (!title) throw badInput();
    const at = body['sailNow'] === true ? null : timeOf(body);
    const id = await store.write(() => {
      checkLinked(account, others);
      // Two who ask each other at the same moment mean one voyage; and who heard no answer proposes the same plan again.
      const open = planWith(services, account, others, (plan) =>
        at === null
          ? plan.sail_now === 1
          : plan.owner === account && plan.title === title && plan.at === at && plan.mins === mins,
      );
      if (open) {
        answerPlan(services, open, account, true);
        return open.id;
      }
      if (plansOf(services, account).length >= MOST_PLANS) throw badInput();
      return addPlan(services, account, others, { title, mins, at });
    });
    live.hint(everybodyOn(services, id), 'plans');
    tellOfPlan(services, null, id, account);
    return { id };
  });

  change('answer', (plan, account, body) => {
    const answer = text(body, 'answer', 2, 3);
    if (answer !== 'yes' && answer !== 'no') throw badInput();
    if (!isAsking(services, plan)) throw late();
    // A page that was without a network may show the time it had before.
    if (answer === 'yes' && body['at'] !== undefined && instant(body, 'at') !== plan.at) throw late();
    answerPlan(services, plan, account, answer === 'yes');
  });

  change('reschedule', (plan, account, body) => {
    const on = everybodyOn(services, plan.id);
    if (plan.state === 'called_off' || plan.state === 'sailing' || on.length < 2) throw late();
    // Without whoever proposed it, it is the plan of whoever proposes it anew.
    const owner = on.find((each) => each === plan.owner) ?? account;
    // It may have come to nothing long ago, and the people on it may have parted since.
    checkLinked(
      owner,
      on.filter((each) => each !== owner),
    );
    movePlan(services, { ...plan, owner }, account, timeOf(body), lengthOf(body));
  });

  change('cancel', (plan, account) => {
    if (plan.state !== 'open' && plan.state !== 'agreed') return false;
    return callOff(services, plan, account);
  });

  change('pause', (plan, account, body) => {
    const paused = flag(body, 'paused');
    if (!isSailing(plan) || paused === (plan.paused_at !== null)) return false;
    return pausePlan(services, plan, account, paused);
  });

  change('finish', (plan, account) => isSailing(plan) && finishPlan(services, plan.id, account));

  change('name', (plan, _, body) => {
    const title = text(body, 'title', 0, 1000).trim().slice(0, TITLE_MAX) || plan.title;
    const cat = maybeText(body, 'cat', 40) || plan.cat;
    if (plan.state === 'called_off' || (title === plan.title && cat === plan.cat)) return false;
    store.run('update plan set title = ?, cat = ? where id = ?', title, cat, plan.id);
  });

  /** It is opened by everybody on the plan. Taking one away is open to all of them, too. */
  change('link', (plan, account, body) => {
    const link = text(body, 'link', 0, 1000).trim();
    if (link && !(link.length <= LINK_MAX && LINK.test(link)))
      throw new Refusal(400, 'v2.server.badInput', 'link');
    if (link && isProtected(accountOf(services, account), clock.now()))
      throw new Refusal(403, 'v2.server.minorSafe', 'minorSafe');
    if (link === (plan.link ?? '')) return false;
    store.run('update plan set link = ? where id = ?', link || null, plan.id);
  });
}
