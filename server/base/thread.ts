// Threads for what may take long: a heavy sentence or a huge calendar never holds up a save or a stream.
import { Worker } from 'node:worker_threads';
import { build } from 'esbuild';
import type { Fields } from '../base/fields.ts';

const MOST_CALLS = 40;
const MOST_MS = 2000;

/** So many people's work is done at once. */
const MOST_THREADS = 3;

const scripts = new Map<string, Promise<string>>();

/** A thread's code as one script: a thread knows nothing of how this process reads its own files. */
function compiled(file: string): Promise<string> {
  let script = scripts.get(file);
  if (!script) {
    script = build({
      entryPoints: [file],
      bundle: true,
      write: false,
      platform: 'node',
      target: 'node20',
      format: 'cjs',
      logLevel: 'silent',
    }).then((made) => made.outputFiles[0]!.text);
    scripts.set(file, script);
  }
  return script;
}

export class Thread {
  /** Requests that are in it or wait for it. */
  waiting = 0;
  private worker: Worker | undefined;
  private last: Promise<unknown> = Promise.resolve();
  /** Hears each result; nothing when the thread has ended. */
  private heard: (result?: string) => void = () => {};

  /** `file` is what runs in it: it says that it is ready, and then one result for each call. `most` is how long a call may take. */
  constructor(
    private readonly file: string,
    private readonly most = MOST_MS,
  ) {}

  /** The answer's JSON: one result for each call, in their order. Requests are taken in turn. */
  answer(body: Fields): Promise<string> {
    this.waiting++;
    const answer = this.last.then(() => this.run(body)).finally(() => this.waiting--);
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

  end(): void {
    void this.worker?.terminate();
  }

  /** A thread that has read its code: only then does a call's time begin. */
  private async start(): Promise<Worker> {
    const worker = new Worker(await compiled(this.file), { eval: true });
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

/** Threads for one kind of work. Whoever asks for much waits for it, and keeps nobody else waiting. */
export class Threads {
  private readonly all: Thread[] = [];
  private readonly last = new Map<number | string, Promise<unknown>>();

  /** `beside`: all that end with the server. */
  constructor(
    beside: Threads[],
    private readonly file: string,
    private readonly most?: number,
  ) {
    beside.push(this);
  }

  end(): void {
    for (const thread of this.all) thread.end();
  }

  answer(who: number | string, body: Fields): Promise<string> {
    const answer = (this.last.get(who) ?? Promise.resolve()).then(() => this.free().answer(body));
    const over = answer
      .catch(() => {})
      .then(() => {
        if (this.last.get(who) === over) this.last.delete(who);
      });
    this.last.set(who, over);
    return answer;
  }

  private free(): Thread {
    const [first] = this.all.sort((a, b) => a.waiting - b.waiting);
    if (first && (!first.waiting || this.all.length === MOST_THREADS)) return first;
    const more = new Thread(this.file, this.most);
    this.all.push(more);
    return more;
  }
}
