// Plans with others, as the server last told them. Nothing is ever written onto one: the next answer takes its place.
import { hasNews } from '../base/once.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { instantOf, nameOf, said } from './others.ts';
import { id as idOf, records } from './records/hold.ts';

const TITLE_MAX = 80;

interface PlanPerson {
  name: string;
  answer: string;
}

export interface PlanRecord {
  id: string;
  /** "open", "agreed", "sailing", "declined", "cancelled", "called_off" or "expired". */
  state: string;
  title: string;
  at: number | null;
  mins: number;
  /** The others on it. */
  people: PlanPerson[];
  owner: string;
  waitingOnMe: boolean;
  /** Answers count until then; until its time when it isn't said. */
  approveBy: number | null;
  declinedBy: string;
  rescheduledBy: string;
  /** An invitation to begin at once. */
  sailNow: boolean;
  sailing: boolean;
  startedAt: number | null;
  endedAt: number | null;
  endedBy: string;
  pausedAt: number | null;
  pausedBy: string;
  /** What the pauses that have ended come to. */
  pausedMs: number;
  cat: string;
  /** Where everybody on it meets. Checked where it is opened. */
  link: string;
}

const length = (value: unknown): number =>
  Number.isFinite(value) && (value as number) > 0 ? (value as number) : 0;

/** Nothing for what is no plan. */
export function buddyPlanFrom(given: unknown): PlanRecord | null {
  const plan: Plain = isRecord(given) ? given : {};
  const id = idOf(plan.id);
  if (!id) return null;
  const state = said(plan.state, 20);
  return {
    id,
    state,
    title: said(plan.title, TITLE_MAX),
    at: instantOf(plan.at),
    mins: length(plan.mins),
    people: records(plan.people).map(({ name, answer }) => ({
      name: nameOf(name),
      answer: said(answer, 20),
    })),
    owner: nameOf(plan.owner),
    waitingOnMe: plan.waitingOnMe === true,
    approveBy: instantOf(plan.approveBy),
    declinedBy: nameOf(plan.declinedBy),
    rescheduledBy: nameOf(plan.rescheduledBy),
    sailNow: plan.sailNow === true,
    sailing: plan.sailing === true || state === 'sailing',
    startedAt: instantOf(plan.startedAt),
    endedAt: instantOf(plan.endedAt),
    endedBy: nameOf(plan.endedBy),
    pausedAt: instantOf(plan.pausedAt),
    pausedBy: nameOf(plan.pausedBy),
    pausedMs: length(plan.pausedMs),
    cat: said(plan.cat, 40),
    link: said(plan.link, 500),
  };
}

export let plans: readonly PlanRecord[] = [];

export function setPlans(next: readonly PlanRecord[]): void {
  plans = next;
  hasNews();
}

/** One plan, told anew. */
export function putPlan(plan: PlanRecord): void {
  const known = plans.some((p) => p.id === plan.id);
  hasNews();
  plans = known ? plans.map((p) => (p.id === plan.id ? plan : p)) : [...plans, plan];
}

const deadline = ({ approveBy, at }: PlanRecord): number => approveBy ?? at ?? Number.POSITIVE_INFINITY;

/** Asked, and nobody's answer counts any more. */
export const ranOut = (plan: PlanRecord): boolean => plan.state === 'open' && deadline(plan) < Date.now();

/** Everybody was in, and it is over. */
export const isPast = ({ state, at, mins }: PlanRecord): boolean =>
  state === 'agreed' && at !== null && at + mins * 60_000 < Date.now();

/** Invitations that this person can still answer. The page may have heard of them long ago. */
export const waitingPlans = (): PlanRecord[] => plans.filter((plan) => plan.waitingOnMe && !ranOut(plan));

/** What everybody but this person still has to say yes to before it begins. */
export const sailWaits = (): PlanRecord | undefined =>
  plans.find((plan) => plan.sailNow && plan.state === 'open' && !plan.waitingOnMe && !ranOut(plan));

/** The others by name, as a task keeps them. */
export const withNames = ({ people }: PlanRecord): string => people.map(({ name }) => name).join(', ');
