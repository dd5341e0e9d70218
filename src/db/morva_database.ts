import { type Database, openPrepared } from '#/platform/storage/database';
import { daosOf } from './daos';
import { migrations, tables } from './schema';

const VERSION = migrations.length + 1;

/** What the app remembers from one run to the next and the server doesn't keep for it. */
export const MorvaDatabase = {
  async open(name: string) {
    const sql = await openPrepared(name, prepare);
    return { sql, ...daosOf(sql) };
  },
};

export type MorvaDatabase = Awaited<ReturnType<typeof MorvaDatabase.open>>;

let opening: Promise<MorvaDatabase> | undefined;

export const DbUtil = {
  /** The one database of the app. The first call opens it; after a failure the next call tries again. */
  get database(): Promise<MorvaDatabase> {
    opening ??= MorvaDatabase.open('morva_database.db').catch((error) => {
      opening = undefined;
      throw error;
    });
    return opening;
  },
};

/** Makes the tables of a new file and brings those of an older one up to date, as a whole or not at all. */
async function prepare(database: Database) {
  await database.execute('PRAGMA foreign_keys = ON');
  const [file] = await database.query<{ user_version: number }>('PRAGMA user_version');
  const stored = file?.user_version ?? 0;
  if (stored >= VERSION) return;
  await database.transaction(async ({ execute }) => {
    const steps = stored === 0 ? tables : migrations.slice(stored - 1).flat();
    for (const statement of steps) await execute(statement);
    await execute(`PRAGMA user_version = ${VERSION}`);
  });
}
