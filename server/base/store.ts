// The database: one SQLite file. A write is answered only once it is on the disk, and writes that arrive
// together share the one wait for it.
import { chmodSync, existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { SCHEMA } from './schema.ts';
import { BadSetting } from './settings.ts';

export type Value = string | number | Buffer | null;
export type Row = Record<string, Value>;

type Waiting = { job: () => unknown; done: (value: never) => void; failed: (fault: unknown) => void };

/**
 * The driver ends the whole process over a value it doesn't know, or over a single one that isn't in a list, and
 * cuts a text at a zero character. Here it is the fault of one request, and two texts that differ stay different.
 */
function bound(value: Value): Value {
  if (typeof value === 'string') return value.includes('\0') ? value.replaceAll('\0', '\ufffd') : value;
  if (value === null || Number.isFinite(value) || Buffer.isBuffer(value)) return value;
  throw new TypeError(`The database cannot keep a value of type ${typeof value}`);
}

function openFile(folder: string): Database.Database {
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const file = join(folder, 'tolvek.db');
    const isNew = !existsSync(file);
    const db = new Database(file);
    // The log and index files beside it take their rights from this one.
    if (isNew) chmodSync(file, 0o600);
    return db;
  } catch {
    throw new BadSetting(`Tolvek cannot write to the data folder ${folder}. Choose another folder.`);
  }
}

export class Store {
  private readonly db: Database.Database;
  private readonly prepared = new Map<string, Database.Statement>();
  private waiting: Waiting[] = [];
  /** Something was written since the log was emptied. */
  isLogged = false;

  /** `folder` is where the file lies; ":memory:" keeps nothing. */
  constructor(folder: string) {
    this.db = folder === ':memory:' ? new Database(folder) : openFile(folder);
    for (const line of [
      'busy_timeout = 1000',
      // One server to a folder: what it keeps in memory would be wrong beside a second one.
      'locking_mode = exclusive',
      'journal_mode = wal',
      'synchronous = full',
      'secure_delete = on',
      'foreign_keys = on',
    ])
      this.set(line);
    this.raise();
  }

  private set(line: string): void {
    try {
      this.db.pragma(line);
    } catch (fault) {
      const { code } = fault as { code?: string };
      if (code === 'SQLITE_BUSY')
        throw new BadSetting('Another Tolvek is using this data folder. Close it, or choose another folder.');
      if (code === 'SQLITE_NOTADB' || code === 'SQLITE_CORRUPT')
        throw new BadSetting(
          'The file tolvek.db in the data folder is damaged. Put a copy of the folder back.',
        );
      throw fault;
    }
  }

  /** Brings an older file up to today's tables, one step at a time. */
  private raise(): void {
    const from = Number(this.one('pragma user_version')?.['user_version'] ?? 0);
    if (from > SCHEMA.length)
      throw new BadSetting(
        'The data folder was written by a newer Tolvek. Start that one, or choose another folder.',
      );
    for (let step = from; step < SCHEMA.length; step++)
      this.writeNow(() => {
        this.db.exec(SCHEMA[step]!);
        this.db.exec(`pragma user_version = ${step + 1}`);
      });
  }

  private statement(sql: string): Database.Statement {
    let found = this.prepared.get(sql);
    if (!found) this.prepared.set(sql, (found = this.db.prepare(sql)));
    return found;
  }

  one<T = Row>(sql: string, ...values: Value[]): T | undefined {
    const row = this.statement(sql).get(values.map(bound)) as Row | undefined;
    if (row) delete row['_metadata'];
    return row as T | undefined;
  }

  all<T = Row>(sql: string, ...values: Value[]): T[] {
    const rows = this.statement(sql).all(values.map(bound)) as Record<string, unknown>[];
    // Of several rows the driver gives bytes in another form than of one.
    for (const row of rows)
      for (const name in row) if (row[name] instanceof ArrayBuffer) row[name] = Buffer.from(row[name]);
    return rows as T[];
  }

  /** Only inside `write` or `writeNow`. Gives the number of rows it touched, and the id of a new one. */
  run(sql: string, ...values: Value[]): { changes: number; id: number } {
    const { changes, lastInsertRowid } = this.statement(sql).run(values.map(bound));
    return { changes, id: Number(lastInsertRowid) };
  }

  /**
   * Runs `job` as one transaction and settles when what it did is safe. A job that throws leaves nothing
   * behind, and the others that shared its turn stand.
   */
  write<T>(job: () => T): Promise<T> {
    return new Promise<T>((done, failed) => {
      this.waiting.push({ job, done, failed });
      if (this.waiting.length === 1) setImmediate(() => this.flush());
    });
  }

  private flush(): void {
    const jobs = this.waiting;
    this.waiting = [];
    if (!jobs.length) return;
    const after: (() => void)[] = [];
    try {
      this.writeNow(() => {
        for (const { job, done, failed } of jobs) {
          this.db.exec('savepoint job');
          try {
            const value = job() as never;
            after.push(() => done(value));
          } catch (fault) {
            // A full disk ends the whole turn, not only this job.
            if (!this.db.inTransaction) throw fault;
            this.db.exec('rollback to job');
            after.push(() => failed(fault));
          }
          this.db.exec('release job');
        }
      });
    } catch (fault) {
      for (const { failed } of jobs) failed(fault);
      return;
    }
    for (const tell of after) tell();
  }

  /** The same at once, for what has no request waiting. */
  writeNow<T>(job: () => T): T {
    this.db.exec('begin immediate');
    try {
      const value = job();
      this.db.exec('commit');
      this.isLogged = true;
      return value;
    } catch (fault) {
      if (this.db.inTransaction) this.db.exec('rollback');
      throw fault;
    }
  }

  /** What was deleted still stands in the log of writes until it is emptied into the file. */
  emptyLog(): void {
    this.db.pragma('wal_checkpoint(truncate)');
    this.isLogged = false;
  }

  /** Leaves one plain file and lets go of it at once, also while the driver still remembers its statements. */
  close(): void {
    this.flush();
    this.prepared.clear();
    try {
      for (const line of ['journal_mode = delete', 'locking_mode = normal', 'user_version'])
        this.db.pragma(line);
    } catch (fault) {
      // On a full disk the log of writes stays where it is. The next start reads it.
      console.error('The database could not be tidied up:', fault);
    }
    this.db.close();
  }
}
