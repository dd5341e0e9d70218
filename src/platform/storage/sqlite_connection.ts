import type { SQLiteDatabase, SQLiteStatement } from 'expo-sqlite';
import type { Sqlite } from './sqlite';

export function connection(file: SQLiteDatabase): Sqlite {
  async function within<T>(sql: string, work: (statement: SQLiteStatement) => Promise<T>): Promise<T> {
    const statement = await file.prepareAsync(sql);
    try {
      return await work(statement);
    } finally {
      await statement.finalizeAsync().catch(() => {}); // it fails again after a failure, without saying why
    }
  }
  return {
    run: (sql, args) =>
      within(sql, async (statement) => {
        const { changes, lastInsertRowId } = await statement.executeAsync(args);
        return { changes, lastId: lastInsertRowId };
      }),
    all: (sql, args) => within(sql, async (statement) => (await statement.executeAsync(args)).getAllAsync()),
    close: () => file.closeAsync(),
  };
}
