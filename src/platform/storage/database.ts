import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { files } from './files';
import { openSqlite, type Sqlite, type SqlResult, type SqlValue } from './sqlite';

export type { SqlResult, SqlValue };

/** What can be done within a transaction. */
export interface Statements {
  execute(sql: string, args?: SqlValue[]): Promise<SqlResult>;
  query<T = Record<string, SqlValue>>(sql: string, args?: SqlValue[]): Promise<T[]>;
}

/** A database file. Its statements and transactions run one after the other, in the order of the calls. */
export interface Database extends Statements {
  /** Nothing more can be stored: all that changes is kept in memory until there is room. */
  readonly isFull: boolean;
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

/** The free bytes that it takes to store what has waited in memory. */
const ROOM = 16 * 2 ** 20;
/** Milliseconds between two looks for room. */
const BETWEEN_LOOKS = 30_000;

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
  const run = (sql: string) => sqlite.run(sql, []);
  const direct: Statements = {
    execute: (sql, args = []) => sqlite.run(sql, args),
    query: <T>(sql: string, args: SqlValue[] = []) => sqlite.all(sql, args) as Promise<T[]>,
  };
  /** Set while the storage is full: when the app last looked for room. */
  let lookedForRoom: number | undefined;

  const change = <T>(work: () => Promise<T>) =>
    steps.add(async () => {
      if (lookedForRoom && Date.now() - lookedForRoom > BETWEEN_LOOKS) await storeWhatWaits();
      try {
        return await work();
      } catch (error) {
        if (!/disk is full/.test(String(error))) throw error;
        emiter.emit('storage.full');
        await keepInMemory();
        return work();
      }
    });

  /** Opens a transaction that lasts until there is room: SQLite keeps its changes in memory. */
  async function keepInMemory() {
    await run('ROLLBACK').catch(() => {}); // SQLite may have given up all that waited
    await run('PRAGMA cache_spill = OFF');
    await run('BEGIN');
    lookedForRoom = Date.now();
  }

  async function storeWhatWaits() {
    lookedForRoom = (await hasRoom()) ? undefined : Date.now();
    if (!lookedForRoom) await run('COMMIT').catch((error) => Logger.error(`What waited was not stored: ${error}`));
  }

  return {
    get isFull() {
      return !!lookedForRoom;
    },
    execute: (sql, args) => change(() => direct.execute(sql, args)),
    query: (sql, args) => steps.add(() => direct.query(sql, args)),
    transaction: (work) =>
      change(async () => {
        const [begin, end, undo] = lookedForRoom
          ? ['SAVEPOINT part', 'RELEASE part', 'ROLLBACK TO part']
          : ['BEGIN', 'COMMIT', 'ROLLBACK'];
        await run(begin);
        try {
          const result = await work(direct);
          await run(end);
          return result;
        } catch (error) {
          await run(undo).catch(() => {}); // SQLite may have rolled back itself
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

/** Tries it with a file: Android's free space includes its own reserve, and a COMMIT that fails loses all that waits. */
async function hasRoom(): Promise<boolean> {
  const path = `${files.cache}/room`;
  try {
    await files.write(path, new Uint8Array(ROOM));
    await files.remove(path);
    return true;
  } catch {
    return false;
  }
}
