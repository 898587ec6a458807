// The planner while no language model runs. It is asked for the words that the message layer left over, so its answer
// must hold them: what rules can read becomes work, and of the rest it says plainly that it did nothing.
import { asNumber, type Plain as Fields, isRecord } from '../../web/app/base/records.ts';
import { advise, asksForExams, type Sayings } from './advice.ts';

type Call = { fn: string; args: unknown[] };
/** The engine's answers in order, null where there is none. */
export type AskEngine = (calls: Call[]) => Promise<unknown[]>;

const NAME_MAX = 120;
/**
 * Tells these answers from those of a model, which the route marks `model-1`.
 */
const VERSION = 'rules-1';
/**
 * The lengths a sitting may have; another one becomes 50.
 */
const LENGTHS = [25, 50, 90];

/**
 * What isn't an array counts as empty, and entries that aren't records are dropped, so the
 * engine's answers can be read without further checks.
 */
const list = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const text = (value: unknown): string => (typeof value === 'string' ? value : '');

/** A planned task in the form of a planner's answer. */
function taskOf(task: Fields): Fields {
  const at = text(task['at']);
  // Minutes. They become hours to one decimal, at most 12: 95 gives 1.6. Work with an hour of its
  // own gets no `hours`.
  const block = asNumber(task['blockMin']) || 0;
  const recurrence = isRecord(task['intent']) ? task['intent']['recurrence'] : null;
  // Only `daily` and `weekdays` are passed on; another rhythm comes out as null.
  const freq = isRecord(recurrence) ? recurrence['freq'] : null;
  return {
    name: text(task['name']).slice(0, NAME_MAX),
    cat: task['cat'],
    priority: task['priority'],
    deadline: task['deadline'] ?? null,
    len: LENGTHS.find((len) => len === task['len']) ?? 50,
    sessions: Math.min(12, Math.max(1, asNumber(task['sessionsTotal']) || 1)),
    ...(!at && block > 0 && { hours: Math.min(12, Math.round(block / 6) / 10) }),
    anchor: task['anchor'] ?? null,
    at: at || null,
    dueAt: task['dueAt'] ?? null,
    day: task['day'] ?? task['snoozeUntil'] ?? null,
    recur: freq === 'daily' || freq === 'weekdays' ? freq : null,
  };
}

const EXAMS_MOST = 10;
/** Revision begins with the exams that stand in the plan: what prepares for them is laid where nothing does yet. */
async function forExams(context: Fields, ask: AskEngine, { say, language }: Sayings): Promise<Fields | null> {
  const moment = {
    today: text(context['today']),
    place: text(context['place']),
    locale: language,
    known: [],
  };
  const queue = list(context['queue']);
  // Days are texts like 2026-11-24, whose order as text is their order in time. An exam of today
  // is left out, as nothing can be laid before it.
  const fixed = queue.filter((task) => task['at'] && text(task['day']) > moment.today).slice(0, EXAMS_MOST);
  // The engine gets the name and day as one message, "Statistics exam 24.11.2026", hence `dmy`
  // whatever order the reader uses.
  const read = await ask(
    fixed.map(({ name, day }) => ({
      fn: 'message.fromParse',
      args: [`${text(name)} ${text(day).split('-').reverse().join('.')}`, { ...moment, dateOrder: 'dmy' }],
    })),
  );
  // `read` runs parallel to `fixed`, so the index joins them. Name, day and hour are taken from
  // the plan and override what the engine read.
  const exams = fixed.flatMap(({ name, day, at }, i) => {
    const message = read[i];
    const [item] = isRecord(message) ? list(message['items']) : [];
    const intent = item && isRecord(item['intent']) ? item['intent'] : {};
    return intent['kind'] === 'event_prep' ? [{ ...intent, title: text(name), deadline: day, at }] : [];
  });
  // Null lets `planByRules` keep the reply of `advise`.
  if (!exams.length) return null;
  // The exam itself is one match in the queue, so two or more mean that something for it is there.
  const open = exams.filter(
    ({ title }) => queue.filter((task) => text(task['name']).startsWith(title)).length < 2,
  );
  const plans = await ask(open.map((intent) => ({ fn: 'planner.planned', args: [intent, moment] })));
  // Only work without an hour is added; the exam at its hour is in the queue already.
  const tasks = plans.flatMap((plan) =>
    isRecord(plan) ? list(plan['tasks']).filter((task) => !task['at']) : [],
  );
  // Names all exams found, also those that needed nothing new.
  const names = new Intl.ListFormat(language).format(exams.map(({ title }) => title));
  return { tasks: tasks.map(taskOf), reply: say('planRevision', { names }) };
}

export async function planByRules(
  said: string,
  context: Fields,
  ask: AskEngine,
  sayings: Sayings,
): Promise<Fields> {
  const { say } = sayings;
  const moment = { today: text(context['today']), place: text(context['place']) };
  // Fills in each field of a planner's answer, so that callers get the same form whichever way it
  // was reached.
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
  const advice = advise(said, context, sayings);
  // Words that also ask for less don't count as asking for exams, so the moves of a lighter week
  // aren't replaced by revision.
  if (advice) return answer((asksForExams(said) && (await forExams(context, ask, sayings))) || { ...advice });
  const [message] = await ask([{ fn: 'message.fromParse', args: [said, { ...moment, known: [] }] }]);

  const items = isRecord(message) ? list(message['items']) : [];
  // Changes to work that is there aren't carried out here; their words end up in `unread`.
  const isChange = (item: Fields) => !!item['op'] || item['planner'] === 'edit';
  const work = items.filter((item) => !isChange(item) && item['planner'] !== 'advice');
  // `left`: what nothing was made of. It stays where it was typed.
  if (!work.length && items.some((item) => item['planner'] === 'advice'))
    return answer({ reply: say('planNoAnswer'), left: said.trim() });
  // One call for each item of `work`, in its order: the index below relies on that.
  const plans = await ask(
    work.map(({ intent }) => ({ fn: 'planner.planned', args: [intent ?? {}, moment] })),
  );
  // Takes the marks off both ends, so ", buy paint." gives "buy paint". Without evidence the
  // result is empty.
  const wordsOf = (item: Fields) =>
    text(isRecord(item['evidence']) && item['evidence']['text']).replace(/^[\s,;.]+|[\s,;.]+$/g, '');
  // An item the engine plans nothing for, or only travel, becomes a task of its own words, so that
  // they aren't lost. Only one without words is dropped.
  const tasks = work.flatMap((item, i) => {
    const plan = plans[i];
    const planned = isRecord(plan) ? list(plan['tasks']).filter((task) => task['kind'] !== 'travel') : [];
    return planned.length
      ? planned.map(taskOf)
      : [{ name: wordsOf(item).slice(0, NAME_MAX), cat: 'Other' }].filter((task) => task.name);
  });
  // The words of the changes. If there are none, the whole message counts as unread when no task
  // came of it, and nothing does when one did.
  const unread = items.filter(isChange).map(wordsOf).join('. ') || (tasks.length ? '' : said.trim());
  const reply = [tasks.length && say('planAdded'), unread && say('planUnread', { words: unread })];
  return answer({ tasks, reply: reply.filter(Boolean).join(' '), left: unread });
}
