// The doors for shortcuts, programs and assistants. Whoever has the key can add to the account and do nothing else: no
// answer says anything of what stands there.
import { asText } from '../../web/app/base/records.ts';
import { type Fields, isRecord } from '../base/fields.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import type { Ask, Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { accountOfKey } from './keys.ts';
import { type GivenTask, keepLines, type Line } from './waiting.ts';

/**
 * Both the check in linesOf and the schema that assistants are shown take this number, so the two
 * can't drift apart.
 */
const MOST_TASKS = 50;
const MOST_NAME = 200;
/**
 * A hundred hours.
 */
const MOST_MINUTES = 6000;

/** What is longer is cut where it is kept: a shortcut tells nobody that it was refused. */
function textOf(value: unknown): string {
  // What is no text becomes '' here, so a number, a missing member and mere spaces all end in the
  // same refusal.
  const said = typeof value === 'string' ? value.trim() : '';
  if (!said) throw badInput();
  return said;
}

/**
 * The form alone would let 2026-02-30 through. Such a day either can't be parsed or rolls over
 * into March, and in both cases what is written back doesn't begin with what was given. The 0
 * stands in for NaN, on which toISOString would throw.
 */
const isDay = (value: string): boolean => {
  const at = Date.parse(`${value}T00:00Z`);
  return /^\d{4}-\d\d-\d\d$/.test(value) && new Date(at || 0).toISOString().startsWith(value);
};

/** A member that may be missing, empty or null. */
const given = (value: unknown): boolean => value !== undefined && value !== null && value !== '';

/**
 * Null means that the whole task is refused. Only a name that is too long is cut; a wrong day,
 * time or length is never dropped in silence, as the plan would then hold something other than
 * what was sent.
 */
function taskOf(value: unknown): GivenTask | null {
  if (!isRecord(value)) return null;
  const { due, at, minutes } = value;
  // Line breaks count as spaces, so a name is one line: " Review PR #42,\nfix it " becomes "Review
  // PR #42, fix it".
  const name = typeof value['name'] === 'string' ? value['name'].replace(/\s+/g, ' ').trim() : '';
  if (!name) return null;
  const task: GivenTask = { name: name.slice(0, MOST_NAME) };
  if (given(due)) {
    if (typeof due !== 'string' || !isDay(due)) return null;
    task.due = due;
  }
  if (given(at)) {
    if (typeof at !== 'string' || !/^([01]?\d|2[0-3]):[0-5]\d$/.test(at)) return null;
    // The hour may come with one digit but is kept with two: "9:30" becomes "09:30".
    task.at = at.padStart(5, '0');
  }
  if (given(minutes)) {
    // The range is checked before rounding: 0.6 is refused although it would round to 1, and what
    // is kept is a whole number from 1 to 6000.
    if (typeof minutes !== 'number' || !(minutes >= 1 && minutes <= MOST_MINUTES)) return null;
    task.minutes = Math.round(minutes);
  }
  return task;
}

/** Tasks, or one text in plain words. */
function linesOf(sent: Fields): Line[] {
  // Tasks go before text: when both are sent, the text is ignored. Only a missing member counts as
  // not sent, so a null is refused as a list of the wrong form.
  const { tasks, text } = sent;
  const refused = () => new Refusal(400, 'v2.server.inboxTasks', 'badInput');
  if (tasks === undefined) {
    if (typeof text !== 'string' || !text.trim()) throw refused();
    return [{ via: 'shortcut', text: text.trim() }];
  }
  if (!Array.isArray(tasks) || !tasks.length || tasks.length > MOST_TASKS) throw refused();
  // One wrong task refuses them all. The list is read to its end before anything is kept, so a
  // sender can mend it and send it again without doubling the good ones.
  return tasks.map((each) => {
    const task = taskOf(each);
    if (!task) throw refused();
    return { via: 'shortcut', text: task.name, task };
  });
}

/* The assistants' door: the Model Context Protocol, one request and one answer at a time */

const PROTOCOLS = ['2025-11-25', '2025-06-18', '2025-03-26', '2024-11-05'];

const TOOL = {
  name: 'add_tasks',
  title: 'Add tasks to Tolvek',
  description:
    "Adds tasks to the person's plan in Tolvek. Give either a list of tasks or one text in plain words, such as 'essay due Friday, dentist tomorrow at 10'. It can only add: nothing in the plan can be read, changed or removed.",
  inputSchema: {
    type: 'object',
    properties: {
      tasks: {
        type: 'array',
        maxItems: MOST_TASKS,
        items: {
          type: 'object',
          properties: {
            name: { type: 'string', maxLength: MOST_NAME },
            due: {
              type: 'string',
              description: 'The day it is due, or is on when it has a time: YYYY-MM-DD',
            },
            at: { type: 'string', description: 'The time of day it is at: HH:MM, in 24 hours' },
            minutes: { type: 'number', description: 'How long it takes' },
          },
          required: ['name'],
        },
      },
      text: { type: 'string', description: 'Instead of tasks: what there is to do, in plain words' },
    },
  },
  annotations: { readOnlyHint: false, destructiveHint: false, idempotentHint: false, openWorldHint: false },
};

/**
 * A fault of the protocol, which goes back inside a JSON-RPC answer. A Refusal that comes from
 * looking at the key stays a plain HTTP answer.
 */
class RpcError extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

export function doorRoutes(routes: Routes, services: Services): void {
  const { limits, words, build } = services;

  // The key comes first and the limit second, so a request without a valid key uses up nobody's
  // share. The doors count under one name for each account, so changing doors gains no more
  // requests.
  const whose = ({ header }: Ask): number => {
    const account = accountOfKey(services, header('authorization'));
    if (!account) throw new Refusal(401, 'v2.server.inboxKey', 'signedOut');
    limits.take('inbox', account);
    return account;
  };

  routes.open('POST', '/api/capture', async (ask) => {
    const account = whose(ask);
    await keepLines(services, account, [{ via: 'shortcut', text: textOf(ask.body['text']) }]);
    return { ok: true };
  });

  const add = async (account: number, sent: Fields): Promise<number> => {
    const lines = linesOf(sent);
    await keepLines(services, account, lines);
    return lines.length;
  };

  // The key is looked at before the body is: without one the answer is 401, however wrong the
  // tasks are.
  routes.open('POST', '/api/v1/tasks', async (ask) => ({ ok: true, added: await add(whose(ask), ask.body) }));

  /** What the tool says, also when it could not do it: the assistant then knows what to send instead. */
  async function callTool({ language }: Ask, account: number, params: Fields): Promise<Fields> {
    if (params['name'] !== TOOL.name) throw new RpcError(-32602, 'There is no such tool');
    const say = (text: string, isError = false) => ({ content: [{ type: 'text', text }], isError });
    try {
      // Missing arguments become an empty record, which linesOf refuses, so the assistant reads
      // what to send.
      const sent = isRecord(params['arguments']) ? params['arguments'] : {};
      return say(words.count(language, 'v2.server.inboxAdded', await add(account, sent)));
    } catch (fault) {
      // Only refusals have words meant for the sender. Anything else goes on up as a real failure.
      if (!(fault instanceof Refusal)) throw fault;
      return say(words.say(language, fault.words), true);
    }
  }

  async function answerTo(ask: Ask, account: number): Promise<Fields> {
    const params = isRecord(ask.body['params']) ? ask.body['params'] : {};
    switch (ask.body['method']) {
      case 'initialize': {
        const wanted = asText(params['protocolVersion']);
        // A version that is known is answered with itself, any other with the first of the list,
        // so the order of PROTOCOLS matters.
        return {
          protocolVersion: PROTOCOLS.includes(wanted) ? wanted : PROTOCOLS[0],
          capabilities: { tools: {} },
          serverInfo: { name: 'tolvek', title: 'Tolvek', version: build },
        };
      }
      case 'ping':
        return {};
      case 'tools/list':
        return { tools: [TOOL] };
      case 'tools/call':
        return callTool(ask, account, params);
      default:
        throw new RpcError(-32601, 'There is no such method');
    }
  }

  routes.open('POST', '/api/mcp', async (ask) => {
    // Outside the try, so that a bad key is answered with 401 and not with a JSON-RPC error. What
    // needs no answer also counts against the limit.
    const account = whose(ask);
    const { id } = ask.body;
    // What asks for no answer gets none.
    if (id === undefined) return new Response(null, { status: 202 });
    try {
      return { jsonrpc: '2.0', id, result: await answerTo(ask, account) };
    } catch (fault) {
      if (!(fault instanceof RpcError)) throw fault;
      return { jsonrpc: '2.0', id, error: { code: fault.code, message: fault.message } };
    }
  });

  // Nothing is ever said here unasked, and no conversation is kept that could be ended.
  for (const method of ['GET', 'DELETE'] as const)
    routes.open(method, '/api/mcp', () => new Response(null, { status: 405, headers: { Allow: 'POST' } }));
}
