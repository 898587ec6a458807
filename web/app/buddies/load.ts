// Loading the plans with others, and all that follows from them: their tasks, and the voyage that runs or begins.
import { board } from '../base/board.ts';
import { token } from '../core/device.ts';
import { buddyPlanFrom, type PlanRecord, setPlans } from '../core/plans.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { quietly } from '../frame/quietly.ts';
import { render, requestRender } from '../frame/render.ts';
import { paintSessionName } from '../session/naming.ts';
import { syncPlansToTasks } from './mirror.ts';
import { answered, asking } from './outbox.ts';
import { followVoyage, startAgreedSailNow } from './voyage.ts';

/** Without an answer the last plans stand, and so do their tasks. */
export async function loadPlans(): Promise<void> {
  if (!token() || offline()) return;
  const asked = asking();
  let list: unknown;
  try {
    list = (await api('/api/plans')).plans;
  } catch {
    return;
  }
  if (!Array.isArray(list)) return;
  setPlans(list.map(buddyPlanFrom).filter((plan): plan is PlanRecord => plan !== null));
  answered(asked);
  if (quietly(syncPlansToTasks)) {
    quietly(() => board.remindAll?.());
    requestRender();
    quietly(paintSessionName);
  }
  followVoyage();
  // Last: one that has ended must not begin again in the same pass.
  quietly(startAgreedSailNow);
}

/** After something was done to one of them here. */
export async function showPlans(): Promise<void> {
  await loadPlans();
  render();
}
