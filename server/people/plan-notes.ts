// What others hear of a plan that several people are on, when none of their pages is open to say it.
import { accountOf } from '../accounts/accounts.ts';
import { type Fields, listIn } from '../base/fields.ts';
import type { Note } from '../base/notes.ts';
import type { Services } from '../base/services.ts';
import { everybodyOn, isAsking, type Plan, peopleOn, planOf } from './plans.ts';

/** An open page shows it in its list, and says nothing of it. */
const OFF = { always: true } as const;

/** `before` is the plan as it was; nothing when it is new. */
export function tellOfPlan(services: Services, before: Plan | null, id: number, by: number): void {
  const plan = planOf(services, by, id);
  if (!plan) return;
  const people = peopleOn(services, id);
  const name = people.find(({ account }) => account === by)?.username ?? '';
  const say = (
    what: Note['name'],
    tag: string,
    which = (_: string) => true,
    how: Pick<Note, 'awaited' | 'always'> = {},
  ) =>
    services.notes.say(
      people.filter(({ account, answer }) => account !== by && which(answer)).map(({ account }) => account),
      {
        name: what,
        tag,
        values: { name, title: plan.title },
        when: plan.at,
        ...how,
      },
    );
  const isNow = plan.sail_now === 1;
  const turned = before?.state !== plan.state;
  // Pages tell of a question under the same tags.
  const asks = `p${id}@${plan.at}`;
  if (plan.state === 'sailing') turned && say('sailing', `p${id}`, undefined, { awaited: true });
  else if (plan.state === 'agreed') turned && say('agreed', `p${id}`);
  else if (plan.state !== 'open')
    turned && before && say(plan.state === 'called_off' ? 'ended' : 'off', `p${id}`, undefined, OFF);
  else if (isAsking(services, plan) && before?.at !== plan.at)
    say(
      isNow ? 'sail' : before ? 'moved' : 'plan',
      asks,
      (answer) => answer === 'pending',
      isNow ? { awaited: true } : {},
    );
}

/** It came to nothing for those who are still on it. Whose doing that was is nobody's business. */
export function tellOff(services: Services, { id, title, at }: Plan, by: number): void {
  const others = everybodyOn(services, id).filter((account) => account !== by);
  services.notes.say(others, { name: 'gone', tag: `p${id}`, values: { title }, when: at, ...OFF });
}

const SOON_MS = 15 * 60_000;

/**
 * A quarter of an hour before what was agreed. Most have it in their day by then, with reminders as they like them: only
 * who hasn't opened a page since is told from here.
 */
export function remindOfPlans(services: Services): void {
  const { store, clock, notes } = services;
  let looked = clock.now();
  const agreed = "state = 'agreed' and sail_now = 0";
  /** Plans until then have been told of. A server's clock may be put back. */
  const told = (now: number) => Math.min(looked, now) + SOON_MS;

  const knows = (account: number, plan: number): boolean => {
    const row = store.one<{ data: string }>('select data from state where account = ?', account);
    const tasks = row ? listIn(JSON.parse(row.data) as Fields, 'tasks') : [];
    return tasks.some(({ planId }) => String(planId) === String(plan));
  };

  function tell({ id, title }: Plan): void {
    const people = peopleOn(services, id);
    for (const { account } of people) {
      if (knows(account, id)) continue;
      const { locale, language } = accountOf(services, account);
      const others = people.filter((each) => each.account !== account).map(({ username }) => username);
      const names = new Intl.ListFormat(locale ?? language ?? 'en', { type: 'conjunction' }).format(others);
      notes.say(account, { name: 'soon', tag: `p${id}soon`, values: { title, names }, awaited: true });
    }
  }

  clock.on({
    at: () => {
      const next = `select min(at) as at from plan where ${agreed} and at > ?`;
      const { at } = store.one<{ at: number | null }>(next, told(clock.now()))!;
      return at === null ? null : at - SOON_MS;
    },
    run: (now) => {
      const due = `select * from plan where ${agreed} and at > ? and at <= ?`;
      // What has begun while the server was away is nothing to be told of.
      const from = Math.max(now, told(now));
      for (const plan of store.all<Plan>(due, from, now + SOON_MS)) tell(plan);
      looked = now;
    },
  });
}
