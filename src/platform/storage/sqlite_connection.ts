import type { SQLiteDatabase } from 'expo-sqlite';
import type { Sqlite } from './sqlite';

export const connection = (file: SQLiteDatabase): Sqlite => ({
  async run(sql, args) {
    const { changes, lastInsertRowId } = await file.runAsync(sql, args);
    return { changes, lastId: lastInsertRowId };
  },
  all: (sql, args) => file.getAllAsync(sql, args),
  close: () => file.closeAsync(),
});
