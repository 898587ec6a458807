// The planner while no language model runs. It is asked for the words that the message layer left over, so its answer
// must hold them: what rules can read becomes work, and the rest becomes a task named after it.
import type { Fields } from './fields.ts';
import { isRecord } from './fields.ts';

type Call = { fn: string; args: unknown[] };
/** The engine, one question at a time. Null where it gave no answer. */
export type AskEngine = (calls: Call[]) => Promise<unknown[]>;

const NAME_MAX = 120;
const VERSION = 'rules-1';
const LENGTHS = [25, 50, 90];

const list = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const text = (value: unknown): string => (typeof value === 'string' ? value : '');

/** A planned task in the form of a planner's answer. */
function taskOf(task: Fields): Fields {
  const at = text(task['at']);
  const block = Number(task['blockMin']) || 0;
  const recurrence = isRecord(task['intent']) ? task['intent']['recurrence'] : null;
  const freq = isRecord(recurrence) ? recurrence['freq'] : null;
  return {
    name: text(task['name']).slice(0, NAME_MAX),
    cat: task['cat'],
    priority: task['priority'],
    deadline: task['deadline'] ?? null,
    len: LENGTHS.find((len) => len === task['len']) ?? 50,
    sessions: Math.min(12, Math.max(1, Number(task['sessionsTotal']) || 1)),
    ...(!at && block > 0 && { hours: Math.min(12, Math.round(block / 6) / 10) }),
    anchor: task['anchor'] ?? null,
    at: at || null,
    dueAt: task['dueAt'] ?? null,
    day: task['day'] ?? task['snoozeUntil'] ?? null,
    recur: freq === 'daily' || freq === 'weekdays' ? freq : null,
  };
}

const asWritten = (said: string): Fields => ({ name: said.trim().slice(0, NAME_MAX), cat: 'Other' });

export async function planByRules(said: string, context: Fields, ask: AskEngine): Promise<Fields> {
  const today = text(context['today']);
  const moment = { today, place: text(context['place']) };
  const answer = (more: Fields): Fields => ({
    tasks: [],
    edits: [],
    timetable: [],
    routines: [],
    context: '',
    reply: '',
    version: VERSION,
    ...more,
  });
  const [advice, split] = await ask([
    { fn: 'planner.advise', args: [said, context, moment] },
    { fn: 'intent.split', args: [said, moment] },
  ]);
  if (isRecord(advice)) return answer(advice);

  const pieces = list(split).map((piece) => text(piece['clean']) || text(piece['text']));
  const clauses = pieces.filter((piece) => piece.trim());
  if (!clauses.length) clauses.push(said);
  const read = await ask(clauses.map((clause) => ({ fn: 'intent.interpret', args: [clause, moment] })));
  const plans = await ask(read.map((intent) => ({ fn: 'planner.planned', args: [intent, moment] })));
  const tasks = clauses.flatMap((clause, i) => {
    const plan = plans[i];
    const planned = isRecord(plan) ? list(plan['tasks']).filter((task) => task['kind'] !== 'travel') : [];
    return planned.length ? planned.map(taskOf) : [asWritten(clause)];
  });
  return answer({ tasks, reply: 'Added as written. Open it to say more.' });
}
