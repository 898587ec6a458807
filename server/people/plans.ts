// What several people do together: a plan that is proposed and answered, and the voyage that a "Sail now" becomes once
// everybody has said yes. Whoever asks for a plan is looked up on it: knowing its id is not enough.
import type { Fields } from '../base/fields.ts';
import type { Services } from '../base/services.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
/** So long the others may say yes to sailing now. */
const SAIL_ANSWER_MS = 15 * MIN;
/** A voyage that nobody finished is over by then: a lost request must not start a session next morning. */
const LONGEST_SAIL_MS = 8 * HOUR;

type State = 'open' | 'agreed' | 'sailing' | 'declined' | 'cancelled' | 'called_off';

/** A plan as it is kept, with the names of those who moved it. */
export type Plan = {
  id: number;
  owner: number | null;
  state: State;
  title: string;
  at: number;
  mins: number;
  sail_now: number;
  approve_by: number | null;
  started_at: number | null;
  paused_at: number | null;
  paused_ms: number;
  ended_at: number | null;
  cat: string | null;
  link: string | null;
  owner_name: string | null;
  declined_name: string | null;
  moved_name: string | null;
  paused_name: string | null;
  ended_name: string | null;
};
type Person = { account: number; username: string; answer: 'pending' | 'yes' | 'no' };

/** Who isn't on a plan any more isn't named on it either. */
const named = (column: string) =>
  `(select username from account join plan_person as there on there.account = account.id
    where there.plan = plan.id and account.id = plan.${column})`;
const PLAN = `select plan.*, ${named('owner')} as owner_name, ${named('declined_by')} as declined_name,
  ${named('moved_by')} as moved_name, ${named('paused_by')} as paused_name, ${named('ended_by')} as ended_name
  from plan join plan_person on plan_person.plan = plan.id`;

/** Nothing for a plan that the account isn't on. */
export const planOf = ({ store }: Services, account: number, id: number): Plan | undefined =>
  store.one<Plan>(`${PLAN} where account = ? and plan.id = ?`, account, id);

export const plansOf = ({ store }: Services, account: number): Plan[] =>
  store.all<Plan>(`${PLAN} where account = ? order by plan.at, plan.id`, account);

export const peopleOn = ({ store }: Services, id: number): Person[] =>
  store.all<Person>(
    `select plan_person.account, username, answer from plan_person join account on account.id = plan_person.account
     where plan = ? order by username`,
    id,
  );

export const everybodyOn = (services: Services, id: number): number[] =>
  peopleOn(services, id).map(({ account }) => account);

const instant = (ms: number | null) => (ms === null ? undefined : new Date(ms).toISOString());

/** Answers count until then. */
const deadline = ({ approve_by, at }: Plan): number => approve_by ?? at;

export const isSailing = ({ state, ended_at }: Plan): boolean => state === 'sailing' && ended_at === null;

/** Whether an answer still counts. */
export const isAsking = ({ clock }: Services, plan: Plan): boolean =>
  plan.state === 'open' && deadline(plan) > clock.now();

/** The plan as one of its people reads it. What has no value is left out. */
export function planFor(services: Services, plan: Plan, reader: number): Fields {
  const all = peopleOn(services, plan.id);
  const mine = all.find(({ account }) => account === reader)?.answer;
  const told = {
    id: plan.id,
    state: plan.state,
    title: plan.title,
    at: instant(plan.at),
    mins: plan.mins,
    people: all
      .filter(({ account }) => account !== reader)
      .map(({ username, answer }) => ({ name: username, answer })),
    owner: plan.owner_name ?? '',
    waitingOnMe: mine === 'pending' && isAsking(services, plan),
    approveBy: instant(plan.approve_by),
    declinedBy: plan.declined_name,
    rescheduledBy: plan.moved_name,
    sailNow: plan.sail_now === 1 || null,
    sailing: plan.state === 'sailing' ? plan.ended_at === null : null,
    startedAt: instant(plan.started_at),
    endedAt: instant(plan.ended_at),
    endedBy: plan.ended_name,
    pausedAt: instant(plan.paused_at),
    pausedBy: plan.paused_name,
    pausedMs: plan.started_at === null ? null : plan.paused_ms,
    cat: plan.cat,
    link: plan.link,
  };
  return Object.fromEntries(
    Object.entries(told).filter(([, value]) => value !== null && value !== undefined),
  );
}

export type NewPlan = {
  title: string;
  mins: number;
  /** Null is now: the others have a quarter of an hour to say yes. */
  at: number | null;
};

/** Inside a write. Everybody but the owner is asked. */
export function addPlan(
  { store, clock }: Services,
  owner: number,
  others: readonly number[],
  { title, mins, at }: NewPlan,
): number {
  const now = clock.now();
  const { id } = store.run(
    "insert into plan (owner, state, title, at, mins, sail_now, approve_by) values (?, 'open', ?, ?, ?, ?, ?)",
    owner,
    title,
    at ?? now,
    mins,
    at === null ? 1 : 0,
    at === null ? now + SAIL_ANSWER_MS : null,
  );
  const join = 'insert into plan_person (plan, account, answer) values (?, ?, ?)';
  store.run(join, id, owner, 'yes');
  for (const other of others) store.run(join, id, other, 'pending');
  return id;
}

/** The plan of this kind that the account has with exactly these people. */
export function planWith(
  services: Services,
  account: number,
  others: readonly number[],
  isMeant: (plan: Plan) => boolean,
): Plan | undefined {
  const wanted = new Set([account, ...others]);
  return plansOf(services, account).find((plan) => {
    if (!isAsking(services, plan) || !isMeant(plan)) return false;
    const on = everybodyOn(services, plan.id);
    return on.length === wanted.size && on.every((each) => wanted.has(each));
  });
}

/** Inside a write. The last yes makes a plan agreed; one to sail now sets off, for all at the same instant. */
function settle({ store, clock }: Services, id: number): void {
  const waits = "select 1 from plan_person where plan = ? and answer <> 'yes'";
  if (store.one(waits, id)) return;
  store.run(
    `update plan set state = iif(sail_now = 1, 'sailing', 'agreed'), started_at = iif(sail_now = 1, ?, null)
     where id = ? and state = 'open'`,
    clock.now(),
    id,
  );
}

/** Inside a write, while answers count. */
export function answerPlan(services: Services, { id }: Plan, account: number, yes: boolean): void {
  const { store } = services;
  store.run(
    'update plan_person set answer = ? where plan = ? and account = ?',
    yes ? 'yes' : 'no',
    id,
    account,
  );
  if (yes) settle(services, id);
  else store.run("update plan set state = 'declined', declined_by = ? where id = ?", account, id);
}

/** Inside a write. */
export function callOff({ store }: Services, { id }: Plan, by: number): void {
  store.run("update plan set state = 'called_off', declined_by = ? where id = ?", by, id);
}

/** Inside a write. Everybody else is asked again: a yes was to the time it had. */
export function movePlan(
  { store }: Services,
  { id, owner }: Plan,
  by: number,
  at: number,
  mins: number,
): void {
  store.run(
    `update plan set state = 'open', owner = ?, at = ?, mins = ?, moved_by = ?, declined_by = null, approve_by = null,
     sail_now = 0 where id = ?`,
    owner,
    at,
    mins,
    by,
    id,
  );
  store.run("update plan_person set answer = iif(account = ?, 'yes', 'pending') where plan = ?", by, id);
}

/** Inside a write. A pause that runs when a voyage ends belongs to it. */
const BANK = `update plan set paused_ms = paused_ms + max(0, ? - paused_at), paused_at = null, paused_by = null
  where id = ? and paused_at is not null`;

/** Inside a write. A pause by anybody holds for everybody. */
export function pausePlan({ store, clock }: Services, { id }: Plan, by: number, paused: boolean): void {
  const now = clock.now();
  if (paused) store.run('update plan set paused_at = ?, paused_by = ? where id = ?', now, by, id);
  else store.run(BANK, now, id);
}

/** Inside a write. */
export function finishPlan({ store, clock }: Services, id: number, by: number | null): void {
  const now = clock.now();
  store.run(BANK, now, id);
  store.run('update plan set ended_at = ?, ended_by = ? where id = ?', now, by, id);
}

const isLive = (plan: Plan): boolean => plan.state === 'open' || plan.state === 'agreed' || isSailing(plan);

/**
 * Inside a write. Takes somebody out of a plan. One of two people that has not begun is called off instead, so that
 * the other hears of it; on a voyage that sails already whoever stays goes on.
 */
function takeOut(services: Services, plan: Plan, leaver: number, by: number): void {
  if (!isSailing(plan) && everybodyOn(services, plan.id).length <= 2) {
    callOff(services, plan, by);
    return;
  }
  services.store.run('delete from plan_person where plan = ? and account = ?', plan.id, leaver);
  settle(services, plan.id);
}

/**
 * Inside a write: `by` no longer wants to be linked with `other`, or, without one, leaves altogether. On a plan of
 * several who were asked by somebody else, both stay. Gives everybody who has something new to see.
 */
export function partWays(services: Services, by: number, other: number | null): number[] {
  const told: number[] = [];
  for (const plan of plansOf(services, by)) {
    const on = everybodyOn(services, plan.id);
    if (!isLive(plan) || (other !== null && !on.includes(other))) continue;
    if (other !== null && on.length > 2 && plan.owner !== by && plan.owner !== other) continue;
    takeOut(services, plan, other !== null && plan.owner === by ? other : by, by);
    told.push(...on);
  }
  return told;
}

/**
 * Inside a write: `by` has blocked `other`, who loses every plan that both are on, also those that are over: nothing
 * done on one reaches the other any more. What has not begun comes to nothing. Gives everybody who was on them, and the
 * plans that came to nothing.
 */
export function parted(services: Services, by: number, other: number): { told: number[]; off: Plan[] } {
  const { store } = services;
  const told: number[] = [];
  const off: Plan[] = [];
  const now = services.clock.now();
  for (const plan of plansOf(services, by)) {
    const { id, state, at, mins } = plan;
    const on = everybodyOn(services, id);
    if (!on.includes(other)) continue;
    // What others were at, or let pass, stays as it was.
    const ahead = state === 'open' ? isAsking(services, plan) : state === 'agreed' && at + mins * MIN > now;
    if (ahead) off.push(plan);
    if (ahead || (on.length <= 2 && (state === 'open' || state === 'agreed')))
      store.run("update plan set state = 'cancelled' where id = ?", id);
    store.run('delete from plan_person where plan = ? and account = ?', id, other);
    told.push(...on);
  }
  return { told, off };
}

/** Voyages that nobody finished end by themselves. */
export function endForgottenSails(services: Services): void {
  const { store, clock, live } = services;
  const sailing = 'from plan where started_at is not null and ended_at is null';
  clock.on({
    at: () => {
      const first = store.one<{ at: number | null }>(`select min(started_at) as at ${sailing}`)?.at ?? null;
      return first === null ? null : first + LONGEST_SAIL_MS;
    },
    run: (now) => {
      const over = store.all<{ id: number }>(
        `select id ${sailing} and started_at <= ?`,
        now - LONGEST_SAIL_MS,
      );
      store.writeNow(() => {
        for (const { id } of over) finishPlan(services, id, null);
      });
      for (const { id } of over) live.hint(everybodyOn(services, id), 'plans');
    },
  });
}
