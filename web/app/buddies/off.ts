// Something this person counted on came to nothing, or goes on without somebody: they are told once.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { type DeviceRecord, dev, me, setDev } from '../core/device.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { shownName } from '../core/task.ts';
import { askCalmly } from '../frame/calmly.ts';
import { afterMoments } from '../frame/moments.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { isMirror } from './agreed.ts';
import { type PlanRecord, plans, ranOut } from './plans.ts';
import { whenWithin } from './when.ts';

const OFF = ['declined', 'cancelled', 'called_off'];
const SAID_MS = 6000;
const MIN_MS = 60_000;
const SAIL_AGAIN_MS = 10 * MIN_MS;

type News = NonNullable<DeviceRecord['plansOff']>[number];

const keyOf = ({ plan, how, name }: News): string => `${plan} ${how} ${name}`;

/** Noted on the device until it is read: it waits while somebody works or is away, and the page may close meanwhile. */
const unsaid = (): News[] => dev().plansOff ?? [];
const unsaidBut = (key: string): News[] => unsaid().filter((news) => keyOf(news) !== key);

const hear = (news: News): void => setDev({ plansOff: [...unsaidBut(keyOf(news)), news] });

const STANDS = ['open', 'agreed', 'sailing'];

/** Its time has gone, or it was suggested anew. */
const isOld = ({ plan, at, mins, how }: News): boolean =>
  at + mins * MIN_MS < Date.now() ||
  (how !== 'left' && plans.some(({ id, state }) => id === plan && STANDS.includes(state)));

const canRead = (): boolean => !sess && !document.hidden;

/** What has its turn already. */
const inTurn = new Set<string>();

function say(key: string): void {
  inTurn.delete(key);
  // Another tab may have said it.
  const news = unsaid().find((each) => keyOf(each) === key);
  if (!news || !canRead()) return;
  setDev({ plansOff: unsaidBut(key) });
  if (isOld(news)) return;
  const { title, at, how, name } = news;
  const what = t(`v2.push.${how}B`, { title: shownName(title), when: whenWithin(at) });
  toast(name ? `${t(`v2.push.${how}T`, { name })}. ${what}` : what, SAID_MS);
}

const saidSilent = new Set<string>();

/** Whoever asked others to sail now isn't left waiting once the time to answer is over. */
function sayUnanswered(): void {
  for (const plan of plans) {
    const { id, sailNow, owner, people, approveBy } = plan;
    const waited = sailNow && owner === me()?.username && people.every(({ answer }) => answer === 'pending');
    const isNews = ranOut(plan) && Date.now() - (approveBy ?? 0) < SAIL_AGAIN_MS && !saidSilent.has(id);
    if (!waited || !isNews) continue;
    saidSilent.add(id);
    render();
    afterMoments(() => toast(t('v2.buddy.nobodyAnswered', { when: whenWithin(approveBy) }), SAID_MS));
  }
}

/** One after the other, as soon as somebody can read it. */
export function sayUnsaid(): void {
  if (!canRead()) return;
  sayUnanswered();
  for (const key of unsaid().map(keyOf)) {
    if (inTurn.has(key)) continue;
    inTurn.add(key);
    afterMoments(() => say(key));
  }
}

/** This person asked several to sail now, and one can't. The others may still want to. */
const isRefusedSail = ({ sailNow, state, owner, people }: PlanRecord): boolean =>
  sailNow && state === 'declined' && people.length > 1 && owner === me()?.username;

/** `before` are the plans as this page last knew them. One that has only just opened knows them by their tasks. */
export function sayOff(before: readonly PlanRecord[]): void {
  const known = new Map(before.map((plan) => [plan.id, plan]));
  const inDay = new Map(S.tasks.filter(isMirror).map(({ planId, planWith }) => [planId, planWith ?? '']));
  const counted = ({ id }: PlanRecord): boolean => {
    const was = known.get(id);
    return was ? was.state === 'agreed' || (was.state === 'open' && !was.waitingOnMe) : inDay.has(id);
  };
  // Taken off it: nothing of the plan is left but what stands in the day.
  const there = new Set(plans.map(({ id }) => id));
  for (const { planId, name, dueAt, len = 0 } of S.tasks.filter(isMirror)) {
    const at = new Date(dueAt!).getTime();
    if (!there.has(String(planId)) && at + len * MIN_MS > Date.now())
      hear({ plan: String(planId), title: name, at, mins: len, how: 'off', name: '' });
  }
  const ahead = plans.filter(
    ({ people, at, mins }) => people.length > 0 && (at ?? 0) + mins * MIN_MS > Date.now(),
  );
  for (const plan of ahead) {
    const { id, title, mins } = plan;
    const tell = (how: News['how'], name: string) =>
      hear({ plan: id, title, at: plan.at ?? 0, mins, how, name });
    if (OFF.includes(plan.state) && plan.declinedBy !== me()?.username && counted(plan))
      tell(plan.state === 'called_off' ? 'ended' : 'off', plan.declinedBy);
    if (isRefusedSail(plan) && counted(plan))
      askCalmly('sail with the rest', () => board.sailWithRest?.(id), { forMs: SAIL_AGAIN_MS });
    if (plan.state !== 'agreed' && (plan.state !== 'open' || plan.waitingOnMe)) continue;
    const were = inDay.get(id)?.split(', ') ?? known.get(id)?.people.map((person) => person.name) ?? [];
    const left = were.filter((name) => !plan.people.some((person) => person.name === name));
    // With as many as before, somebody has only taken another name.
    if (were.length > plan.people.length) for (const name of left) tell('left', name);
  }
  sayUnsaid();
}
