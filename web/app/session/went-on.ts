// A session went on here after another device had ended it. What the record lacks is added: by itself where that is
// certain, else once somebody has said how long it was.
import { minutesWord } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { ENDED } from '../core/records/counted.ts';
import type { LogEntry } from '../core/records/history.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { askCalmly } from '../frame/calmly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { bookedAs, bookOn } from '../progress/book.ts';
import { earnOn } from '../rewards/earn.ts';
import { finishPay } from '../rewards/pay.ts';
import { showPaid } from '../rewards/reward.ts';
import { noteSitting } from '../tasks/day-plan.ts';
import { askWorkedOn } from './how-long.ts';
import { creditOn } from './spend.ts';

/** Less than this may be the difference of two clocks, or the way that the news took. */
export const WORTH_ASKING_MIN = 5;
/** So much more is taken for work until somebody says otherwise. */
const LIKELY_MIN = 60;
/** After that nobody knows any more. */
const KNOWN_MS = 2 * 86_400_000;

/** Adds to a session in the record, and pays it. What follows shows that. */
export function addOn(entry: LogEntry, mins: number): () => void {
  const { start = 0 } = entry;
  const more = mins - entry.mins;
  // The next thing began after it.
  const next = S.log.flatMap((other) =>
    !other.late && (other.start ?? 0) >= entry.at ? (other.start ?? 0) : [],
  );
  const until = Math.max(entry.at, Math.min(entry.at + more * 60_000, Date.now(), ...next));
  const task = S.tasks.find(({ worked }) => worked?.some(({ at }) => at === start));
  if (task) creditOn(task, start, more, until);
  noteSitting(task, 'done', start, until, mins);
  bookOn(entry, mins, until);
  const coins = earnOn(finishPay(mins), `${ENDED} ${start}`);
  S.lastSessionEnd = Math.max(S.lastSessionEnd, until);
  save();
  return () => {
    const banked = t('v2.reward.banked', { time: minutesWord(mins) });
    if (coins > 0) showPaid({ coins, msg: t('v2.session.endedElsewhere'), sub: banked });
    else toast(banked);
    render();
  };
}

/** What a session came to here, for when the record says less of it. */
export function noteWentOn(start: number, mins: number, name: string): void {
  const known = Object.entries(dev().wentOn ?? {}).filter(([began]) => Date.now() - Number(began) < KNOWN_MS);
  setDev({ wentOn: { ...Object.fromEntries(known), [start]: { mins, name } } });
}

function forget(start: string): void {
  const { [start]: _, ...others } = dev().wentOn ?? {};
  setDev({ wentOn: others });
}

/** Asked once, on the device that knows of it. What nobody answers stays as it was booked. */
export function askWentOn(): void {
  for (const [start, { mins, name }] of Object.entries(dev().wentOn ?? {})) {
    const less = (): LogEntry | undefined => {
      const entry = bookedAs(Number(start));
      return entry && mins - entry.mins >= WORTH_ASKING_MIN ? entry : undefined;
    };
    const ask = () => {
      const before = less()?.mins ?? 0;
      askWorkedOn({
        name,
        booked: before,
        minutes: mins - before > LIKELY_MIN ? before : mins,
        left: () => forget(start),
        answered: (said) => {
          const entry = bookedAs(Number(start));
          forget(start);
          if (entry && said > entry.mins) addOn(entry, said)();
        },
      });
    };
    if (less()) askCalmly(`went on ${start}`, ask, { may: () => !!less() });
  }
}
