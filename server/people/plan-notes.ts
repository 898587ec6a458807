// What others hear of a plan that several people are on, when none of their pages is open to say it.
import type { Note } from '../base/notes.ts';
import type { Services } from '../base/services.ts';
import { isAsking, type Plan, peopleOn, planOf } from './plans.ts';

/** `before` is the plan as it was; nothing when it is new. */
export function tellOfPlan(services: Services, before: Plan | null, id: number, by: number): void {
  const plan = planOf(services, by, id);
  if (!plan) return;
  const people = peopleOn(services, id);
  const name = people.find(({ account }) => account === by)?.username ?? '';
  const say = (what: Note['name'], tag: string, which = (_: string) => true, awaited = false) =>
    services.notes.say(
      people.filter(({ account, answer }) => account !== by && which(answer)).map(({ account }) => account),
      {
        name: what,
        tag,
        values: { name, title: plan.title },
        when: plan.at,
        ...(awaited && { awaited: true }),
      },
    );
  const isNow = plan.sail_now === 1;
  const turned = before?.state !== plan.state;
  // Pages tell of a question under the same tags.
  const asks = `p${id}@${plan.at}`;
  if (plan.state === 'sailing') turned && say('sailing', `p${id}`, undefined, true);
  else if (plan.state === 'agreed') turned && say('agreed', `p${id}`);
  else if (plan.state !== 'open') turned && before && say('off', `p${id}`);
  else if (isAsking(services, plan) && before?.at !== plan.at)
    say(isNow ? 'sail' : before ? 'moved' : 'plan', asks, (answer) => answer === 'pending', isNow);
}
