import { shared } from '#/base/shared';
import { type Database, openDatabase } from './database';
import { setAside } from './sqlite';

/** The tables of a database. */
export interface Schema {
  /** What a new file begins with. */
  tables: readonly string[];
  /** The version that these make: the steps from there on are for new files, too. */
  version: number;
  /**
   * What brings a file from version 1 to 2, from 2 to 3, and so on. Each change is a line at the end:
   *
   *   'ALTER TABLE conversation ADD COLUMN isPinned INTEGER NOT NULL DEFAULT 0',
   *
   * Once it is published it stays as it is, since phones have done it.
   */
  steps: readonly (string | readonly string[])[];
}

/**
 * Opens a database with the tables of today. A file of a newer app stays as it is. A broken one is set aside for a new one;
 * any other failure, such as a full disk, leaves the file for the next try.
 */
export const openTables = shared(async (name: string, schema: Schema): Promise<Database> => {
  try {
    return await open(name, schema);
  } catch (error) {
    if (!BROKEN.test(String(error))) throw error;
    await setAside(name);
    return open(name, schema);
  }
});

/** What SQLite says of a file that isn't a database, or has lost pages. */
const BROKEN = /not a database|malformed/;

async function open(name: string, schema: Schema) {
  const database = await openDatabase(name);
  try {
    await bringUpToDate(database, schema);
    return database;
  } catch (error) {
    await database.close().catch(() => {}); // a broken file may refuse even that
    throw error;
  }
}

/** As a whole or not at all. */
async function bringUpToDate(database: Database, { tables, version, steps }: Schema) {
  const [file] = await database.query<{ user_version: number }>('PRAGMA user_version');
  const stored = file?.user_version ?? 0;
  const latest = steps.length + 1;
  if (stored >= latest) return;
  await database.transaction(async ({ execute }) => {
    if (!stored) for (const table of tables) await execute(table);
    for (const step of steps.slice((stored || version) - 1).flat()) await execute(step);
    await execute(`PRAGMA user_version = ${latest}`);
  });
}
