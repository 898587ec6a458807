// The planning engine in a thread of its own, so that a heavy sentence never holds up a save or a stream.
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { build } from 'esbuild';
import { type Fields, isRecord } from '../base/fields.ts';

const MOST_CALLS = 40;
const MOST_MS = 2000;

/** The thread's code as one script: a thread knows nothing of how this process reads its own files. */
let script: Promise<string> | undefined;
const compiled = (): Promise<string> =>
  (script ??= build({
    entryPoints: [join(import.meta.dirname, 'engine-worker.ts')],
    bundle: true,
    write: false,
    platform: 'node',
    target: 'node20',
    format: 'cjs',
    logLevel: 'silent',
  }).then((made) => made.outputFiles[0]!.text));

export class EngineThread {
  private worker: Worker | undefined;
  private last: Promise<unknown> = Promise.resolve();
  /** Hears each result; nothing when the thread has ended. */
  private heard: (result?: string) => void = () => {};

  /** `most` is how long one call may take. */
  constructor(private readonly most = MOST_MS) {}

  /** The answer's JSON: one result for each call, in their order. Requests are taken in turn. */
  answer(body: Fields): Promise<string> {
    const answer = this.last.then(() => this.run(body));
    this.last = answer.catch(() => {});
    return answer;
  }

  private async run(body: Fields): Promise<string> {
    const calls = Array.isArray(body['calls']) ? body['calls'].slice(0, MOST_CALLS) : [];
    const results: string[] = [];
    while (results.length < calls.length) {
      const worker = (this.worker ??= await this.start());
      if (await this.ask(worker, { ...body, calls: calls.slice(results.length) }, calls.length, results))
        continue;
      void worker.terminate();
      this.worker = undefined;
      results.push('{"error":"slow"}');
    }
    return `{"results":[${results.join(',')}]}`;
  }

  /** A thread that has read its code: only then does a call's time begin. */
  private async start(): Promise<Worker> {
    const worker = new Worker(await compiled(), { eval: true });
    worker.unref();
    await new Promise<void>((ready) => {
      worker.once('message', () => ready());
      worker.once('error', () => ready());
    });
    const ended = (): void => {
      if (this.worker !== worker) return;
      this.worker = undefined;
      this.heard();
    };
    worker.on('message', (result: string) => {
      if (this.worker === worker) this.heard(result);
    });
    worker.on('error', ended);
    worker.on('exit', ended);
    return worker;
  }

  /** Adds results as they come; false when one did not come in time, or the thread ended. */
  private ask(worker: Worker, body: Fields, wanted: number, results: string[]): Promise<boolean> {
    return new Promise((resolve) => {
      const end = (all: boolean): void => {
        clearTimeout(timer);
        this.heard = () => {};
        resolve(all);
      };
      const late = (): void => end(false);
      let timer = setTimeout(late, this.most);
      this.heard = (result) => {
        if (result === undefined) return end(false);
        results.push(result);
        clearTimeout(timer);
        if (results.length === wanted) end(true);
        else timer = setTimeout(late, this.most);
      };
      worker.postMessage(body);
    });
  }
}

/** Only what the engine reads: nothing else of a request needs to travel. */
export const asked = ({ zone, tables, calls }: Fields): Fields => ({
  zone,
  tables: isRecord(tables) ? tables : {},
  calls,
});
