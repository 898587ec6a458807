// The told message that is being worked through: what it says, how far it has got, and what there is to answer.
import type { Intent, Issue, Item, Message, Op } from '../../../server/engine/types.ts';
import type { EngineContext } from '../../lib/globals.d.ts';
import type { Instant } from '../core/plain.ts';
import type { Bucket } from '../core/task.ts';
import type { PlanSnapshot, WayBack } from './snapshot.ts';

/** Where a sentence came from and what may be done with it. */
export interface TellOptions {
  /** Where new work goes. Without it, where the person last chose. */
  bucket?: Bucket;
  /** Nobody is looking: no question and no undo. */
  quiet?: boolean;
  /** The door it came by: "email", "shortcut", or nothing for the sheet. */
  via?: string | null;
  door?: 'goal';
  /** A door without room for a question: what is unclear is committed as written. */
  noAsk?: boolean;
  /** Words from outside the account may add work and never change or remove any. */
  untrusted?: boolean;
  /** When it was said, if not now: "tomorrow" is the day after that. */
  saidAt?: number;
}

/** A thing a question offers: a task's id or a candidate's key, and what it is called. */
export interface Choice {
  id: string;
  name: string;
}

/** One question: the engine's own, or one about what a change is meant for. */
export interface Question extends Omit<Issue, 'options'> {
  options?: (string | Choice)[];
  /** Which thing to move, resize or link is asked: there is "none of these". */
  move?: true;
  /** The rest belong to "is this the one to move?". */
  key?: string;
  confidence?: number;
  name?: string;
  from?: string;
  to?: string;
  keep?: 'time' | 'day' | '';
}

export interface ReadFailure {
  reason: 'aiOff' | 'offline' | 'rateLimited' | 'error';
  retryAfterSec: number;
  code: string;
}

/** How a message was read. */
export interface ReadInfo {
  via: 'parser' | 'parserOnly' | 'model';
  model: string | null;
  ms: number;
  reasons: string[];
  aiFailed?: boolean;
  failure?: ReadFailure;
}

/** What could not be read as work or as a change, for the planner. */
export interface Rest {
  text: string;
  reason: string;
}

export interface PendingMessage {
  msg: Message;
  /** What the message was read with. */
  ctx: EngineContext;
  info: ReadInfo;
  opts: TellOptions;
  text: string;
  /** The plan before what is being committed. */
  before: PlanSnapshot;
  /** The way back from each round: what the person does while a question waits is theirs. */
  undos: WayBack[];
  /** What those are known by, once something has changed. */
  back: Instant | null;
  /** Items that are committed, by `ref`. */
  done: Set<string>;
  /** New pieces: tasks that aren't travel, and timetable entries. */
  added: number;
  /** Changes of existing work that succeeded. */
  changed: number;
  /** Every task made, in order. */
  ids: string[];
  /** What was made, each name once. */
  names: string[];
  /** The sentences of the reply. */
  lines: string[];
  /** What there is to say about how much it all is. */
  weighed: string;
  rest: Rest[];
  /** Words that nothing was made of: they stay in the box. */
  left: string[];
  /** Questions without an answer stay there too. */
  kept: string[];
  /** Work that is counted and paid once the offer to take the message back has passed: gives its moments in the record. */
  settled: (() => Instant | null)[];
  /** Fields the person set right by answering. */
  corrected: string[];
  /** Committed as this device read it, the model being out of reach. */
  readAlone: boolean;
  /** The question on screen. */
  question: Question | null;
  /** A question that came up while committing, asked when the round ends. */
  askLater: Question | null;
  /** Items whose target the person refused. */
  declined: Set<string>;
  /** The chosen target of each item: a candidate's key, or a task's id. */
  targets: Map<string, string>;
  crisis?: boolean;
}

/** One at a time: a new message replaces one that still waits for an answer. */
export let pending: PendingMessage | null = null;

export function setPending(next: PendingMessage | null): void {
  pending = next;
}

/** An item that changes existing work. A rename carries the new name as its intent's title. */
export type OpItem = Item & { op: Op; intent: Intent | { title: string } | null };

/** What a change answers: nothing when it is done, a list that has to be made first, or a question. */
export type OpResult = undefined | { makeList: true } | { ask: Question };
