import { StepQueue } from '#/base/observable';
import { openSqlite, type Sqlite, type SqlResult, type SqlValue, setAside } from './sqlite';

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

/**
 * Opens a database and runs `prepare` on it. A file that turns out to be broken is set aside and made anew;
 * any other failure, such as a full disk, leaves it as it is for the next try.
 */
export async function openPrepared(name: string, prepare: (database: Database) => Promise<void>): Promise<Database> {
  try {
    return await open(name, prepare);
  } catch (error) {
    if (!BROKEN.test(String(error))) throw error;
    await setAside(name);
    return open(name, prepare);
  }
}

async function open(name: string, prepare: (database: Database) => Promise<void>) {
  const database = await openDatabase(name);
  try {
    await prepare(database);
    return database;
  } catch (error) {
    await database.close().catch(() => {}); // a broken file may refuse even that
    throw error;
  }
}

/** What SQLite says of a file that isn't a database, lost pages, or holds other tables than its version says. */
const BROKEN = /not a database|malformed|no such (table|column)|duplicate column/;

function queued(sqlite: Sqlite, onClosed: () => void): Database {
  const steps = new StepQueue();
  const direct: Statements = {
    execute: (sql, args = []) => sqlite.run(sql, args),
    query: <T>(sql: string, args: SqlValue[] = []) => sqlite.all(sql, args) as Promise<T[]>,
  };
  return {
    execute: (sql, args) => steps.add(() => direct.execute(sql, args)),
    query: (sql, args) => steps.add(() => direct.query(sql, args)),
    transaction: (work) =>
      steps.add(async () => {
        await sqlite.run('BEGIN', []);
        try {
          const result = await work(direct);
          await sqlite.run('COMMIT', []);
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
