// The ten easy minutes of a return.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { toast } from '../frame/toast.ts';
import { weekToFloor } from '../progress/week.ts';
import { daysSinceStart } from '../rewards/start-days.ts';
import { sail } from '../session/voyage.ts';
import { COMEBACK_MIN, comebackStep } from './comeback.ts';

export function comebackStart(): void {
  if (!guard()) return;
  if (sess) {
    comebackStep();
    toast(t('errors.sessionAlreadyRunning'));
    return;
  }
  const days = daysSinceStart() ?? 0;
  // A voyage, never the first task of the queue: finishing spends a whole sitting of its task.
  quietly(() => board.track?.('comeback_session', { days }));
  quietly(weekToFloor);
  sail(COMEBACK_MIN, false);
}
