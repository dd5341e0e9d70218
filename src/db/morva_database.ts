import { openTables } from '#/platform/storage/tables';
import { daosOf } from './daos';
import { schema } from './schema';

/** What the app remembers from one run to the next and the server doesn't keep for it. */
export const MorvaDatabase = {
  async open(name: string) {
    const sql = await openTables(name, schema);
    await sql.execute('PRAGMA foreign_keys = ON');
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
