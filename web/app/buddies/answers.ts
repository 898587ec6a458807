// A yes or a no to a plan. Without a network it waits on this device, also when the page ends, and goes by itself.
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { id as idOf, records } from '../core/records/hold.ts';
import { api, failure } from '../core/sync/api.ts';
import { shownName } from '../core/task.ts';
import { afterMoments } from '../frame/moments.ts';
import { toast } from '../frame/toast.ts';
import { plans, ranOut } from './plans.ts';
import { whenWithin } from './when.ts';

const STORE = 'tolvek.planAnswers';
const SAID_MS = 6000;

interface PlanAnswer {
  id: string;
  answer: 'yes' | 'no';
  /** The time that was on the screen, as an instant: another one is another question. */
  at?: string;
}

/** Read anew each time: another tab may have sent them. */
function kept(): PlanAnswer[] {
  try {
    return records(JSON.parse(localStorage.getItem(STORE) ?? '[]')).flatMap(({ id, answer, at }) =>
      idOf(id) && (answer === 'yes' || answer === 'no')
        ? { id: idOf(id), answer, ...(typeof at === 'string' && { at }) }
        : [],
    );
  } catch {
    return [];
  }
}

function keep(next: readonly PlanAnswer[]): void {
  if (next.length) localStorage.setItem(STORE, JSON.stringify(next));
  else localStorage.removeItem(STORE);
}

/** What waits to be sent, as a sentence; nothing when nothing does. */
export function answerWaits(id: string): string {
  const found = kept().find((each) => each.id === id);
  return found ? t('v2.buddy.answerWaits', { answer: t(`v2.buddy.${found.answer}`) }) : '';
}

/** Gives the plan's state by then; nothing when the answer waits for a network, or with `patient` for the server. */
export async function sendAnswer(given: PlanAnswer, patient = false): Promise<string | null> {
  const others = () => kept().filter(({ id }) => id !== given.id);
  keep(others());
  try {
    return String((await api('/api/plans/answer', { method: 'POST', body: given })).state);
  } catch (error) {
    const { status = 0 } = failure(error);
    if (demoOn() || (status && !(patient && status >= 500))) throw error;
    keep([...others(), given]);
    return null;
  }
}

/** Why an answer no longer counts. One that was moved meanwhile is asked about anew. */
export function refusedAnswer(id: string, error: unknown): string {
  const plan = plans.find((each) => each.id === id);
  if (plan?.waitingOnMe && !ranOut(plan))
    return t('v2.push.movedB', { title: shownName(plan.title), when: whenWithin(plan.at) });
  return (error instanceof Error && error.message) || t('errors.couldNotAnswer');
}

/** Sends what waits. Gives what is to be said once the plans are there anew. */
export async function sendWaiting(): Promise<() => void> {
  const refused: [id: string, error: unknown][] = [];
  for (const each of kept())
    try {
      if ((await sendAnswer(each, true)) === null) break;
    } catch (error) {
      refused.push([each.id, error]);
    }
  return () => {
    for (const [id, error] of refused) {
      // It had got there before the line broke.
      if (plans.some((plan) => plan.id === id && ['agreed', 'sailing'].includes(plan.state))) continue;
      afterMoments(() => toast(refusedAnswer(id, error), SAID_MS));
    }
  };
}
