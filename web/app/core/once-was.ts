// What earlier versions kept and nothing reads any more, in one list. Whoever takes a feature out enters here what it
// kept: the start then removes it from the device, the repair from the account, also when an older page sends it again.
import { isRecord } from '../base/records.ts';
import { DKEY } from './keys.ts';

/** Keys of the browser's stores. */
const KEYS: readonly string[] = ['tolvek.told', 'tolvek.planAnswers', 'tolvek.chatDrafts'];

/** Members of the device record, as paths like those below. */
const ON_DEVICE: readonly string[] = ['wholeDays', 'noticesHeard', 'dayPlan.asked', 'plansOff'];

/** Parts of the account: `part`, `part.member`, and with `*` that of every record in a list or a map. */
const IN_ACCOUNT: readonly string[] = [
  'wholeDays',
  'wholeAsked',
  'timetable.*.cat',
  'dayPlan.asked',
  'wbAsk.eased',
  'medCovered',
  'log.*.said',
  'feed.*.said',
  'tasks.*.worked.*.said',
  'flags.openBefore',
];

/** Takes what these paths name out of a record, in place, and says whether anything was there. */
export function takeOut(from: unknown, paths: readonly string[]): boolean {
  let found = false;
  for (const path of paths) {
    const steps = path.split('.');
    const name = steps.pop()!;
    let holders = [from];
    for (const step of steps)
      holders = holders.flatMap((holder) => {
        if (step === '*') return typeof holder === 'object' && holder ? Object.values(holder) : [];
        return isRecord(holder) && Object.hasOwn(holder, step) ? [holder[step]] : [];
      });
    for (const holder of holders)
      if (isRecord(holder) && Object.hasOwn(holder, name)) {
        delete holder[name];
        found = true;
      }
  }
  return found;
}

/** Part of the repair, so that a copy that still has it and one that doesn't are the same to this page. */
export const forgetInAccount = (account: unknown): boolean => takeOut(account, IN_ACCOUNT);

export function forgetOnDevice(): void {
  for (const store of [localStorage, sessionStorage]) for (const key of KEYS) store.removeItem(key);
  const record: unknown = JSON.parse(localStorage.getItem(DKEY) ?? 'null');
  if (takeOut(record, ON_DEVICE)) localStorage.setItem(DKEY, JSON.stringify(record));
}
