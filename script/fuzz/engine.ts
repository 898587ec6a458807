// The planning engine, asked anything: whatever comes in, it answers, soon, and twice the same.
import fc from 'fast-check';
import { CONTEXT, createEngine, FUNCTIONS, type Takes } from '../../server/engine/index.ts';

/** So much of the processor's time one call may take: a busy machine is no fault. */
const MOST_MS = 1000;

/**
 * The bar parts the pieces, so no piece can hold one itself; the \n is a real line break. Among
 * them are names that every object inherits, such as constructor, and days that 2026 does not
 * have, such as 29 February.
 */
const SAID = (
  'buy milk|call mum|essay|gym|dentist|lecture|exam|read 12 books|the report|water the plants|pay rent|move|cancel|' +
  'tomorrow|on Friday|next week|on the 28th|by 31 January|due Monday|every Monday and Thursday|every other week|' +
  'three times a week|daily|at 3|from 10 to 1|at half past 6|in 20 minutes|tonight|for an hour|about 6 hours|1h30|' +
  'and|then|,|;|.|\n|before|after class|the day before each one|once Sam has confirmed|at most|no more than 2 hours|' +
  "urgent|someday|plan my day|I'm overwhelmed|https://meet.example.org/a|constructor|__proto__|29 February|24:00|" +
  '12/13/14|99999999999|-5 minutes|it is|¿mañana?|übermorgen|明日|🙂'
).split('|');
/**
 * Of nine texts, about six are phrases in random order, two are any characters at all, and one is
 * a single piece said over and over. That one shows work that grows too fast with length: 'gym'
 * takes 4 characters with its space, so it is repeated 1000 times, to 4000 characters.
 */
const text = fc.oneof(
  { weight: 6, arbitrary: fc.array(fc.constantFrom(...SAID), { maxLength: 14 }).map((w) => w.join(' ')) },
  { weight: 2, arbitrary: fc.string({ unit: 'binary', maxLength: 200 }) },
  {
    weight: 1,
    arbitrary: fc.constantFrom(...SAID, 'a', '9', ',').map((w) => `${w} `.repeat(4000 / (w.length + 1))),
  },
);

/**
 * Keys come from this list because random ones would hardly ever meet a field that the engine
 * reads. The last three hide what an object inherits.
 */
const FIELDS = (
  'id|name|title|kind|status|priority|created|deadline|dueAt|at|endAt|day|date|from|to|start|end|until|thru|len|size|' +
  'minutes|chunk|travel|buffer|window|busy|blocks|tasks|locked|cut|gap|chunks|travels|caps|today|now|nowMs|owed|dl|' +
  'snoozeUntil|planDay|edges|mins|others|m|energy|anchors|anchorNow|anchor|wbOn|requirement|shape|period|quantity|' +
  'unit|units|totalMinutes|occurrencesPerPeriod|minutesPerOccurrence|maxPerPeriod|recurrence|freq|interval|days|nth|' +
  'monthDay|startDate|endDate|estimateMin|windows|dependsOn|ref|label|steps|due|follow|rel|side|intent|rule|series|' +
  'skipDays|milestones|doneMinutes|doneQuantity|doneAt|spentMin|usage|amount|items|issues|op|action|target|targetDate|' +
  'quote|what|code|severity|field|options|provided|coverage|reasons|evidence|text|copies|quiet|goals|what|hours|mine|' +
  'est|act|n|dailyCapacityMin|sessionLen|weeklyCapacityMin|dateOrder|locale|unitTable|queue|v|group|key|constructor|toString|valueOf'
).split('|');
/**
 * Words that can pass for real values, mixed with some that only look right, such as 2026-02-30
 * and 7:5.
 */
const WORDS = (
  '2026-11-17|2026-11-20|2026-12-24|2025-01-01|2026-02-30|9999-12-31|2026-11-19T10:00|09:00|23:45|24:00|7:5|' +
  'task|event|project|habit|limit|outcome|learning|event_prep|total_quantity|recurring_time|recurring_frequency|' +
  'waiting|backlog|queued|done|active|pending|day|week|month|year|daily|weekly|monthly|yearly|interval|weekdays|' +
  'time|frequency|sessions|before|after|fixed|meal|bed|low|high|move|drop|resize|ask|answered|books|minutes|words|a|b'
).split('|');
const leaf = fc.oneof(
  fc.constantFrom<unknown>(...WORDS),
  fc.integer({ min: -3, max: 500 }),
  fc.constantFrom<unknown>(0, null, true, false, Number.NaN, Infinity, -1e9, 1e300, 0.1, 1_795_000_000_000),
  text,
);
/**
 * The leaf has to stay first: at the greatest depth fast-check takes only the first choice, and
 * that one must not nest any further.
 */
const { value } = fc.letrec((tie) => ({
  value: fc.oneof(
    { maxDepth: 4, depthSize: 'small' },
    { weight: 3, arbitrary: leaf },
    { weight: 4, arbitrary: tie('record') },
    { weight: 2, arbitrary: fc.array(tie('value'), { maxLength: 5 }) },
  ),
  record: fc.dictionary(fc.constantFrom(...FIELDS), tie('value'), { maxKeys: 14 }),
}));
const record = fc.dictionary(fc.constantFrom(...FIELDS), value, { maxKeys: 20 });
/**
 * The fixed day and time are spread last, so they win over a random today or now; everything else
 * in the context stays random. The two agree: now is 07:30 UTC on 17 November 2026, which is 08:30
 * in Berlin.
 */
const context = record.map((more) => ({ ...more, today: '2026-11-17', now: 1_794_900_600_000 }));

/**
 * Finds out what a parameter takes by trying samples on it. What accepts both '' and [] gets any
 * value, '' alone a text, [] alone a list. What accepts neither gets the context if it is CONTEXT
 * itself, else a record, or null about one time in ten.
 */
const argument = (takes: Takes): fc.Arbitrary<unknown> => {
  if (takes.is('')) return takes.is([]) ? value : text;
  if (takes.is([])) return fc.array(fc.oneof(record, value), { maxLength: 12 });
  return takes === CONTEXT ? context : fc.oneof({ weight: 9, arbitrary: record }, fc.constant(null));
};

/**
 * The names are read from FUNCTIONS, so a function added there is tried without a change here. The
 * first item of each entry is skipped; the rest describe the parameters in order.
 */
const asked = fc.constantFrom(
  ...Object.entries(FUNCTIONS).flatMap(([family, members]) =>
    Object.entries(members).map(([name, [, ...takes]]) => ({
      fn: `${family}.${name}`,
      takes: takes as Takes[],
    })),
  ),
);
/**
 * The function is drawn first, because its parameters decide which arguments are made. One without
 * parameters gets an empty list.
 */
const call = asked.chain(({ fn, takes }) => fc.tuple(...takes.map(argument)).map((args) => ({ fn, args })));

/** A sentence on its way through the engine, as the application sends it. */
const told = text.map((said) => ({ fn: 'told', args: [said] }));

const NOW = { today: '2026-11-17', now: 1_794_900_600_000 };

/**
 * Both answers to a case must be equal as text, so each gets a new engine whose ids count from id1
 * again. JSON writes NaN and Infinity as null, so a difference between those is not seen.
 */
function answer(fn: string, args: unknown[]): string {
  let ids = 0;
  const engine = createEngine({ zone: 'Europe/Berlin', uid: () => `id${++ids}` });
  const ask = (name: string, ...given: unknown[]): unknown => {
    const from = process.cpuUsage();
    // The engine gets a copy: the same args serve for the second answer, and a call that changed
    // them would spoil the comparison.
    const result = engine.call(name, structuredClone(given));
    // cpuUsage counts in microseconds, so 1,000,000 of them are the 1000 ms of MOST_MS.
    const took = process.cpuUsage(from).user / 1000;
    // An error is a failure here however odd the arguments were: the engine has to cope with all
    // of them.
    if ('error' in result) throw new Error(`${name}: ${result.error}`);
    if (took > MOST_MS) throw new Error(`${name} took ${Math.round(took)} ms`);
    return result.value;
  };
  if (fn !== 'told') return JSON.stringify(ask(fn, ...args));
  // Each step feeds the next: the sentence is parsed, the message checked, then turned into
  // operations, and each operation with an intent is planned. All three results are compared, so a
  // difference midway counts too.
  const message = ask('message.check', ask('message.fromParse', args[0], NOW), NOW);
  const operations = ask('message.operations', message, NOW, {}) as { intent?: unknown }[];
  const plans = operations.flatMap(({ intent }) => (intent ? [ask('planner.planned', intent, NOW)] : []));
  return JSON.stringify([message, operations, plans]);
}

/** Tries for so many milliseconds; throws with the seed and the smallest case that fails. */
export function fuzz(ms: number, seed: number): number {
  // About four tries in five call one function directly; the fifth sends a sentence the whole way.
  const property = fc.property(fc.oneof({ weight: 4, arbitrary: call }, told), ({ fn, args }) => {
    const first = answer(fn, args);
    if (answer(fn, args) !== first) throw new Error(`${fn} gave two answers`);
  });
  // The number of runs is out of reach, so the time ends the search, and running out of it is no
  // failure.
  const tried = fc.check(property, {
    seed,
    numRuns: Number.MAX_SAFE_INTEGER,
    interruptAfterTimeLimit: ms,
    markInterruptAsFailure: false,
  });
  if (tried.failed) throw new Error(fc.defaultReportMessage(tried));
  return tried.numRuns;
}
