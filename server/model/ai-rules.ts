// The planner while no language model runs. It is asked for the words that the message layer left over, so its answer
// must hold them: what rules can read becomes work, and of the rest it says plainly that it did nothing.
import { type Fields, isRecord } from '../base/fields.ts';

type Call = { fn: string; args: unknown[] };
/** The engine's answers in order, null where there is none. */
export type AskEngine = (calls: Call[]) => Promise<unknown[]>;

/** What the planner says, in the reader's language. */
export type Sayings = { added: string; unread: (words: string) => string };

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

export async function planByRules(
  said: string,
  context: Fields,
  ask: AskEngine,
  say: Sayings,
): Promise<Fields> {
  const moment = { today: text(context['today']), place: text(context['place']) };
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
  const [advice, message] = await ask([
    { fn: 'planner.advise', args: [said, context, moment] },
    { fn: 'message.fromParse', args: [said, moment] },
  ]);
  if (isRecord(advice)) return answer(advice);

  const items = isRecord(message) ? list(message['items']) : [];
  const isChange = (item: Fields) => !!item['op'] || item['planner'] === 'edit';
  const work = items.filter((item) => !isChange(item) && item['planner'] !== 'advice');
  if (!work.length && items.some((item) => item['planner'] === 'advice')) {
    // Whatever else was asked for: where to begin is an answer.
    const [next] = await ask([{ fn: 'planner.advise', args: ['what now', context, moment] }]);
    if (isRecord(next)) return answer(next);
  }
  const plans = await ask(
    work.map(({ intent }) => ({ fn: 'planner.planned', args: [intent ?? {}, moment] })),
  );
  const wordsOf = (item: Fields) =>
    text(isRecord(item['evidence']) && item['evidence']['text']).replace(/^[\s,;.]+|[\s,;.]+$/g, '');
  const tasks = work.flatMap((item, i) => {
    const plan = plans[i];
    const planned = isRecord(plan) ? list(plan['tasks']).filter((task) => task['kind'] !== 'travel') : [];
    return planned.length
      ? planned.map(taskOf)
      : [{ name: wordsOf(item).slice(0, NAME_MAX), cat: 'Other' }].filter((task) => task.name);
  });
  const unread = items.filter(isChange).map(wordsOf).join('. ') || (tasks.length ? '' : said.trim());
  const reply = [tasks.length && say.added, unread && say.unread(unread)].filter(Boolean).join(' ');
  return answer({ tasks, reply });
}
