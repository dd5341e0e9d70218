import { emiter } from '#/base/events';
import { StepQueue } from '#/base/observable';
import { openSqlite, type Sqlite, type SqlResult, type SqlValue } from './sqlite';

export type { SqlResult, SqlValue };

/** What can be done within a transaction. */
export interface Statements {
  execute(sql: string, args?: SqlValue[]): Promise<SqlResult>;
  query<T = Record<string, SqlValue>>(sql: string, args?: SqlValue[]): Promise<T[]>;
}

/** A database file. Its statements and transactions run one after the other, in the order of the calls. */
export interface Database extends Statements {
  /**
   * Runs `work` as a whole or, when it fails, not at all. It uses the statements that it is given:
   * those of the database itself wait until it is over.
   */
  transaction<T>(work: (statements: Statements) => Promise<T>): Promise<T>;
  close(): Promise<void>;
}

declare module '#/base/events' {
  interface AppEvents {
    /** Something could not be stored for want of room. */
    'storage.full': undefined;
  }
}

const opened = new Map<string, Promise<Database>>();

/** Opens the file, or makes it. Everyone who opens the same name shares one database until it is closed. */
export function openDatabase(name: string): Promise<Database> {
  const shared = opened.get(name);
  if (shared) return shared;
  const opening = openSqlite(name).then((sqlite) => queued(sqlite, () => opened.delete(name)));
  opened.set(name, opening);
  opening.catch(() => opened.delete(name));
  return opening;
}

function queued(sqlite: Sqlite, onClosed: () => void): Database {
  const steps = new StepQueue();
  const run: Sqlite['run'] = (sql, args) =>
    sqlite.run(sql, args).catch((error) => {
      if (/disk is full/.test(String(error))) emiter.emit('storage.full');
      throw error;
    });
  const direct: Statements = {
    execute: (sql, args = []) => run(sql, args),
    query: <T>(sql: string, args: SqlValue[] = []) => sqlite.all(sql, args) as Promise<T[]>,
  };
  return {
    execute: (sql, args) => steps.add(() => direct.execute(sql, args)),
    query: (sql, args) => steps.add(() => direct.query(sql, args)),
    transaction: (work) =>
      steps.add(async () => {
        await run('BEGIN', []);
        try {
          const result = await work(direct);
          await run('COMMIT', []);
          return result;
        } catch (error) {
          await sqlite.run('ROLLBACK', []).catch(() => {}); // SQLite may have rolled back itself
          throw error;
        }
      }),
    close: () =>
      steps.add(() => {
        onClosed();
        return sqlite.close();
      }),
  };
}
