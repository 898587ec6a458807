// Stands in for a language model, for trying things: it speaks the same form on a port of its own, and this server asks it
// once POST /test/model has said what it answers. GET /test/model tells what it was asked.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import type { Hono } from 'hono';
import { type Fields, isRecord } from './base/fields.ts';
import type { Services } from './base/services.ts';
import { dayNumber, dayText } from './engine/days.ts';
import type { Answer, Door } from './model/answers.ts';

interface Says {
  /** By door. A text is sent as it stands, and of a list each once, the last for ever. */
  answers: Record<string, unknown>;
  status?: number;
  delayMs?: number;
}
type Asked = { door: string; said: Fields; whole: string };

/**
 * Each piece keeps its wording, since it is given back as a quote. "Buy milk, then call Anna. Ok"
 * gives "Buy milk" and "call Anna"; "Ok" is too short to count.
 */
const pieces = (words: string): string[] =>
  words
    .split(/[.;\n]+|, (?:and |then )?|\band then\b/)
    .map((piece) => piece.trim())
    .filter((piece) => piece.length > 2);
/**
 * The first sentence, at most 60 characters. The s flag lets the cut run over line breaks to the
 * end.
 */
const short = (words: string): string => words.replace(/[.!?].*$/s, '').slice(0, 60);
const task = { cat: 'Other', priority: 2, deadline: null, len: 25, sessions: 1, hours: null } as const;

/** What it says when nobody has told it anything: sound, and not clever. */
const OWN: { [D in Door]: (words: string, said: Fields) => Answer<D> } = {
  message: (words) => ({
    items: pieces(words).map((quote) => ({
      ...{ quote, what: 'task', title: null, target: null },
      ...{ day: null, at: null, end: null, due: null, minutes: null },
    })),
  }),
  plan: (words) => ({
    tasks: [
      {
        ...{ ...task, name: short(words), anchor: null, at: null, course: null },
        ...{ dueAt: null, day: null, recur: null, items: null },
      },
    ],
    ...{ edits: [], timetable: [], routines: [], context: null, reply: 'It is in your plan.' },
  }),
  steps: () => ({
    steps: ['Find out what it takes', 'Make a rough version', 'Finish it'].map((name) => ({ name })),
    total_hours: 9,
  }),
  intent: (words) => ({
    ...{ title: short(words), cat: 'Other', steps: null, estimateMin: null },
    reply: 'It is in your plan.',
  }),
  // The three stages fall due 30, 60 and 90 days from today, the last on the target date itself.
  // Each first task names its stage in `milestone`, so both lists must be made from the same
  // names. Without a readable day in the context, counting starts at day 0.
  goal(words, { context }) {
    const today = dayNumber(isRecord(context) ? context['today'] : null) ?? 0;
    const stages = ['Begin', 'Get half of the way', 'Reach it'];
    return {
      goal: {
        ...{ name: short(words), why: null, hoursPerWeek: 3, targetDate: dayText(today + 90) },
        milestones: stages.map((name, i) => ({ name, due: dayText(today + 30 * (i + 1)) })),
      },
      firstTasks: stages.map((name) => ({
        ...{ ...task, name: `Work out: ${name.toLowerCase()}`, milestone: name, bucket: 'now' },
      })),
      reply: 'Three stages, a month each. The first piece is small.',
    };
  },
  tasksteps: () => ({
    steps: ['Put it in front of you', 'Do the first two minutes', 'Decide what comes next'].map((label) => ({
      label,
    })),
    review: false,
  }),
  buddy: (words) => ({ title: short(words), mins: null, at: null }),
  insights: () => ({
    summary: 'You begin more often than you think.',
    scores: [{ label: 'Starting', score: 70, note: 'You began on most days.' }],
    boosts: [{ title: 'Begin earlier', why: 'Your mornings go well.' }],
  }),
  routine: (words) => ({ name: short(words).slice(0, 40), steps: ['Get up', 'Get dressed'] }),
  voice: () => ({ welcome: 'Good to see you.', emptyNow: null, startNudge: null, returnLine: null }),
  photos: () => ({ events: [], tasks: [] }),
};

/**
 * The server below takes its answers from `says` and notes each request in `asked`; the two routes
 * set the one and show the other.
 */
export function modelControls(app: Hono, { settings }: Services): void {
  let says: Says = { answers: {} };
  let asked: Asked[] = [];

  function answerTo(whole: string): string {
    const { messages, response_format: form } = JSON.parse(whole);
    const door: Door = form.json_schema.name;
    // The second message holds the input as JSON. Its content is plain text or a list, and of a
    // list the first part must be the text.
    const { content } = messages[1];
    const said = JSON.parse(typeof content === 'string' ? content : content[0].text) as Fields;
    asked.push({ door, said, whole });
    const told = says.answers[door];
    // A list of a and b gives a, b, b, b: the last is not taken out. An empty list gives
    // undefined, and then OWN answers.
    const one = Array.isArray(told) ? (told.length > 1 ? told.shift() : told[0]) : told;
    return typeof one === 'string'
      ? one
      : JSON.stringify(one ?? OWN[door](String(said['words'] ?? ''), said));
  }

  const server = createServer(async (request, response) => {
    const parts: Buffer[] = [];
    for await (const part of request) parts.push(part as Buffer);
    const content = answerTo(Buffer.concat(parts).toString('utf8'));
    // Read before the pause, just as the answer was chosen before it: a POST /test/model that
    // comes meanwhile doesn't change a reply under way.
    const { status = 200, delayMs = 0 } = says;
    await pause(delayMs, undefined, { ref: false });
    response.writeHead(status, { 'Content-Type': 'application/json' });
    response.end(JSON.stringify(status === 200 ? { choices: [{ message: { content } }] } : {}));
  });
  server.unref();
  // Port 0 lets the system choose a free one. Once the server listens, later calls are done at
  // once.
  const listening = (): Promise<void> =>
    new Promise((done) => (server.listening ? done() : server.listen(0, '127.0.0.1', done)));

  app.get('/test/model', (c) => c.json({ asked }));
  /** `off` ends it. */
  app.post('/test/model', async (c) => {
    const { off, ...given } = (await c.req.json()) as Partial<Says> & { off?: boolean };
    // Starts afresh: answers, status and delay of an earlier call are gone unless they are given
    // again.
    says = { answers: {}, ...given };
    asked = [];
    // There is no port to read from address() before the server listens.
    await listening();
    const { port } = server.address() as AddressInfo;
    // Changed in the shared settings, so whoever reads `settings.model` at each request, as the
    // status route does, sees it at once. With `off` the server goes on listening, but the
    // settings no longer point to it.
    settings.model = off ? null : { url: `http://127.0.0.1:${port}/v1`, name: 'stand-in', key: 'a-key' };
    return c.json({});
  });
}
